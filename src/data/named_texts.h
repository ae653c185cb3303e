#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace GameAssets {

// A text by the name under which templates know it: "heroes/might" for one of a screen, without
// arguments; "SoldierInfo/2" for the name of a table's row. None when there is no such text.
std::optional<std::string> TextNamed(std::string_view name);

}  // namespace GameAssets
