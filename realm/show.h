#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <string>
#include <vector>

// Writes content down to be compared: the same content gives the same text in the client and in the
// realm. What is 0 or empty is left out.
namespace realm {

inline std::string ShowInt(int64_t number) {
  return fmt::to_string(number);
}
inline std::string Quoted(std::string_view text) {
  return text.empty() ? std::string() : fmt::format("\"{}\"", text);
}

template <class List>
std::string ShowList(const List& list) {
  return std::size(list) == 0 ? "" : fmt::format("[{}]", fmt::join(list, " "));
}

// In the order of the keys.
template <class Map, class ShowValue>
std::string ShowMap(const Map& map, ShowValue show) {
  std::vector<std::pair<int64_t, std::string>> entries;
  for (const auto& [key, value] : map) entries.emplace_back(key, show(value));
  std::ranges::sort(entries);
  std::string text;
  for (const auto& [key, value] : entries) {
    text += fmt::format("{}{}: {}", text.empty() ? "" : ", ", key, value);
  }
  return text.empty() ? text : "{" + text + "}";
}

// Maps of numbers never lose a key; one that is 0 counts as missing.
template <class Map>
std::string ShowNumbers(const Map& map) {
  std::vector<std::pair<int32_t, int32_t>> entries;
  for (const auto& [key, value] : map) {
    if (value != 0) entries.emplace_back(key, value);
  }
  return ShowMap(entries, ShowInt);
}

// An object's fields, by key.
inline std::string ShowObject(std::vector<std::pair<int32_t, std::string>> fields) {
  std::erase_if(fields, [](const auto& field) { return field.second.empty(); });
  return ShowMap(fields, [](const std::string& text) { return text; });
}

}  // namespace realm
