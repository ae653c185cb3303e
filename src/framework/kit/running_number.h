#pragma once

#include <cstdint>

#include "framework/string_helper.h"
#include "platform/ui/label.h"

// What there is of something: the label counts up or down to a new number. The first one is there
// at once.
void ShowNumber(ui::Label& label, int64_t number,
                std::string (*words)(int64_t) = StringHelper::FormatNumberDecimal);
