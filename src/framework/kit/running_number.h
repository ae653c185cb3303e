#pragma once

#include <cstdint>

#include "framework/string_helper.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

// What there is of something: the label counts up or down to a new number. The first one is there
// at once.
void ShowNumber(ui::Label& label, int64_t number,
                std::string (*words)(int64_t) = StringHelper::FormatNumberDecimal);

// The same for a picture that is filled so far: 0 to 1. With less than before, such as after a new
// level, it begins anew.
void ShowPart(ui::Image& bar, float part);
