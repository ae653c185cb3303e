#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <string>
#include <string_view>

namespace realm {

// Whose portrait goes with a name, a hero's or a player's.
inline bool IsWomansName(std::string_view name) {
  constexpr std::string_view kWords[] = {"Cô",  "Bà",   "Chị", "Nàng", "Thị", "Nguyệt",
                                         "Lan", "Ngọc", "Nga", "Trắc", "Nhị"};
  const std::string words = fmt::format(" {} ", name);
  return std::ranges::any_of(kWords, [&words](std::string_view word) {
    return words.find(fmt::format(" {} ", word)) != std::string::npos;
  });
}

}  // namespace realm
