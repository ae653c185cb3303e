#pragma once

#include <string_view>

#include "platform/core/geometry.h"

// Named values of content/ui/Theme.view, for the few places where code draws or moves by itself.
// Templates use the same names: color=gold-light.
namespace view {

// An unknown name is logged and gives white, or no time.
Color ThemeColor(std::string_view name);
float ThemeTime(std::string_view name);  // seconds

}  // namespace view
