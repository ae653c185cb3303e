#pragma once

#include <cstdint>

#include "framework/string_helper.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

// The label counts up or down to a new number; the first one is there at once.
void ShowNumber(ui::Label& label, int64_t number,
                std::string (*words)(int64_t) = StringHelper::FormatNumberDecimal);

// The bar fills up to a new part, 0 to 1. With less than before, such as after a new level, it
// begins anew.
void ShowPart(ui::Image& bar, float part);
