/*
 * Reads plain values from the text of templates, and takes the content of a Value out as the C++
 * type that an operation wants. The ReadText functions here build on one another, from single
 * numbers to points to lists of points. They and the To... functions share one rule: when they
 * return false, the caller's variable is unchanged, so a default set before survives.
 */
#include "platform/view/value.h"

#include <charconv>
#include <cstdlib>

#include "platform/view/names.h"

namespace view {

namespace {

template <class T>
bool ReadWhole(std::string_view text, T& value) {
  T read{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  // The number has to fill the whole text: "12px" and " 12" are refused, and so is a number too
  // large for T.
  if (error != std::errc() || end != text.data() + text.size()) return false;
  value = read;
  return true;
}

}  // namespace

bool ReadText(std::string_view text, bool& value) {
  if (text != "yes" && text != "no") return false;
  value = text == "yes";
  return true;
}

bool ReadText(std::string_view text, int& value) {
  return ReadWhole(text, value);
}

bool ReadText(std::string_view text, int64_t& value) {
  return ReadWhole(text, value);
}

bool ReadText(std::string_view text, double& value) {
  // Not every library reads reals with from_chars; the copy ends the text for strtod.
  const std::string copy(text);
  char* end = nullptr;
  const double read = std::strtod(copy.c_str(), &end);
  // Empty text would otherwise pass as 0, and strtod also takes "inf" and "nan", which are refused
  // here.
  if (copy.empty() || end != copy.c_str() + copy.size() || !std::isfinite(read)) return false;
  value = read;
  return true;
}

bool ReadText(std::string_view text, float& value) {
  double read = 0;
  if (!ReadText(text, read)) return false;
  value = static_cast<float>(read);
  return true;
}

bool ReadText(std::string_view text, std::string& value) {
  value = text;
  return true;
}

bool ReadText(std::string_view text, Vec2& value) {
  const size_t comma = text.find(',');
  Vec2 read;
  // Only the first comma divides, so "1,2,3" fails: "2,3" is no number.
  if (comma == std::string_view::npos || !ReadText(text.substr(0, comma), read.x) ||
      !ReadText(text.substr(comma + 1), read.y)) {
    return false;
  }
  value = read;
  return true;
}

bool ReadText(std::string_view text, std::vector<Vec2>& value) {
  std::vector<Vec2> read;
  while (!text.empty()) {
    const size_t comma = text.find(',');
    // Every second comma ends a point. "1,2,3,4" is cut into "1,2" and "3,4"; "1,2,3" fails at the
    // lone "3". Empty text gives an empty list.
    const size_t end = comma == text.npos ? text.npos : text.find(',', comma + 1);
    if (!ReadText(text.substr(0, end), read.emplace_back())) return false;
    text = end == text.npos ? std::string_view() : text.substr(end + 1);
  }
  value = std::move(read);
  return true;
}

Object* ObjectOf(const Value& value) {
  const auto* reference = std::get_if<RefBase>(&value);
  if (reference == nullptr) return nullptr;
  // A null target passes through both casts and comes out as null.
  Watched* target = reference->Target();
  if (auto* component = dynamic_cast<Component*>(target)) return &component->GetObject();
  return dynamic_cast<Object*>(target);
}

// Numbers are not taken for yes or no, nor does ToInt take a bool.
bool ToBool(const Value& value, bool& result) {
  const auto* flag = std::get_if<bool>(&value);
  if (flag != nullptr) result = *flag;
  return flag != nullptr;
}

bool ToInt(const Value& value, int64_t& result) {
  if (const auto* whole = std::get_if<int64_t>(&value)) {
    result = *whole;
    return true;
  }
  const auto* real = std::get_if<double>(&value);
  // NaN can't be limited to a range, so it is refused. Other reals lose their fraction: 2.9
  // becomes 2 and -2.9 becomes -2.
  if (real == nullptr || std::isnan(*real)) return false;
  // The largest 64-bit number is no double: the limit is the one below it.
  result = static_cast<int64_t>(std::clamp(*real, -9223372036854775808.0, 9223372036854774784.0));
  return true;
}

bool ToReal(const Value& value, double& result) {
  // Whole numbers fit here too, though beyond 2^53 they may be rounded.
  if (const auto* whole = std::get_if<int64_t>(&value)) {
    result = static_cast<double>(*whole);
    return true;
  }
  const auto* real = std::get_if<double>(&value);
  if (real != nullptr) result = *real;
  return real != nullptr;
}

bool ToText(const Value& value, std::string& result) {
  const auto* text = std::get_if<std::string>(&value);
  if (text != nullptr) result = *text;
  return text != nullptr;
}

// Argument::Accepts catches std::invalid_argument to answer false; an exception of an unrelated
// type would pass through it.
void ThrowUnfit(const std::type_info& wanted) {
  throw std::invalid_argument("an operation was called without the " + NameOf(wanted) +
                              " that it takes");
}

}  // namespace view
