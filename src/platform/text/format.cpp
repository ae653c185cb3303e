/*
 * Writes numbers by patterns and puts arguments into the places of a text. Split turns a number
 * into decimal digits, RoundTo shortens them, and Shape lays them out as the pattern asks.
 * FormatList finds the places and has each Argument write itself, which leads numbers back to
 * WriteNumber. The marks for groups and decimals are shared by all calls and stay as
 * WriteNumbersIn last set them.
 */
#include "platform/text/format.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace text {
namespace {

constexpr int kMostDecimals = 15;

char group_mark = ',', decimal_mark = '.';

// A number as its digits: 0.digits times 10 to the power of `point`.
struct Digits {
  bool negative = false;
  std::string digits;
  // 12.5 is "125" with the point at 2, and 0.05 is "5" with the point at -1.
  int point = 0;

  // No digits at all are zero too, as RoundTo may leave none.
  bool IsZero() const { return digits.find_first_not_of('0') == std::string::npos; }

  // Half and more goes up, by the digits that a person sees.
  void RoundTo(int decimals) {
    // How many digits stay: 12.345 with two decimals keeps four, and the 5 behind them makes it
    // 12.35.
    const int kept = point + decimals;
    if (kept >= static_cast<int>(digits.size())) return;
    // The number is less than a tenth of the last place, so nothing is left: 0.004 with one
    // decimal. At exactly 0 the first digit still decides: 0.07 becomes 0.1.
    if (kept < 0) {
      digits.clear();
      return;
    }
    const bool up = digits[kept] >= '5';
    digits.resize(kept);
    if (!up) return;
    int i = kept - 1;
    while (i >= 0 && digits[i] == '9') digits[i--] = '0';
    if (i >= 0) {
      ++digits[i];
    } else {
      // Only nines were kept: 9.99 with one decimal turns to "00", gets its 1 in front, and is
      // 10.0.
      digits.insert(digits.begin(), '1');
      ++point;
    }
  }
};

Digits Split(int64_t value) {
  Digits number;
  number.negative = value < 0;
  // Negated without a sign, as the smallest int64_t has no positive counterpart.
  const uint64_t size = value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value);
  number.digits = fmt::format("{}", size);
  number.point = static_cast<int>(number.digits.size());
  return number;
}

Digits Split(double value) {
  Digits number;
  number.negative = std::signbit(value);
  // 15 digits are what a double holds for sure: 0.145 is "145", not "14499999".
  const std::string written = fmt::format("{:.14e}", std::abs(value));
  // 12.5 is written as 1.25000000000000e+01: the first digit, the 14 behind the point, and an
  // exponent one less than `point`. NaN and infinity have no such form; WriteNumber answers them
  // before.
  number.digits = written.substr(0, 1) + written.substr(2, 14);
  number.point = std::atoi(written.c_str() + written.find('e') + 1) + 1;
  return number;
}

std::string Shape(Digits number, std::string_view pattern) {
  // What the pattern asks for.
  constexpr std::string_view kPlaces = "0#,.";
  const size_t first = pattern.find_first_of("0#");
  // Without a place for digits the pattern itself is the result, and the number does not appear.
  if (first == std::string_view::npos) return std::string(pattern);
  size_t end = first;
  while (end < pattern.size() && kPlaces.find(pattern[end]) != std::string_view::npos) ++end;
  const std::string_view places = pattern.substr(first, end - first);
  const size_t dot = std::min(places.find('.'), places.size());
  int whole_min = 0, decimals_min = 0, decimals_max = 0;
  bool groups = false;
  for (size_t i = 0; i < places.size(); ++i) {
    if (i < dot) {
      if (places[i] == ',') groups = true;
      // Behind a 0 every further whole place must stand, so "0##" asks for three digits.
      if (places[i] == '0' || (whole_min > 0 && places[i] == '#')) ++whole_min;
    } else if (places[i] != '.' && places[i] != ',') {
      ++decimals_max;
      // The last 0 decides: "0.0#" asks for one decimal and allows two.
      if (places[i] == '0') decimals_min = decimals_max;
    }
  }
  // Before the length is taken, since rounding can add a digit: 999.5 by "0" is 1000.
  number.RoundTo(std::min(decimals_max, kMostDecimals));

  const auto digit = [&](int place) {  // place 0 is the first behind the point
    const int i = number.point + place;
    // Places outside the digits read as 0, which fills up both ends: 5 by "000" is 005.
    return i >= 0 && i < static_cast<int>(number.digits.size()) ? number.digits[i] : '0';
  };
  std::string whole;
  int length = std::max(number.point, 0);
  while (length > 0 && digit(-length) == '0') --length;
  // Leading zeros are gone by now, so 0 has no whole digits unless the pattern demands one: "0" by
  // "0", nothing by "#".
  length = std::max(length, whole_min);
  for (int left = length; left > 0; --left) {
    whole += digit(-left);
    // `left` counts down to the point: in 1234567 a mark follows the digits at 7 and 4, but none
    // comes after the last.
    if (groups && left > 1 && left % 3 == 1) whole += group_mark;
  }
  std::string decimals;
  for (int i = 0; i < decimals_max; ++i) decimals += digit(i);
  while (static_cast<int>(decimals.size()) > decimals_min && decimals.back() == '0') {
    decimals.pop_back();
  }
  std::string result;
  // Asked after rounding, so -0.001 by "0.00" has no minus. The sign goes before the pattern's own
  // letters: -5 by "$0" is -$5.
  if (number.negative && !number.IsZero()) result += '-';
  result += pattern.substr(0, first);
  result += whole;
  if (!decimals.empty()) result += decimal_mark + decimals;
  result += pattern.substr(end);
  return result;
}

}  // namespace

void WriteNumbersIn(std::string_view language) {
  constexpr std::string_view kPointsGroup[] = {"vi", "id", "de", "es", "it", "nl", "pt", "tr"};
  const bool points = std::ranges::find(kPointsGroup, language) != std::end(kPointsGroup);
  group_mark = points ? '.' : ',';
  decimal_mark = points ? ',' : '.';
}

std::string WriteNumber(int64_t value, std::string_view pattern) {
  return pattern.empty() ? fmt::format("{}", value) : Shape(Split(value), pattern);
}

std::string WriteNumber(double value, std::string_view pattern) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value < 0 ? "-∞" : "∞";
  if (!pattern.empty()) return Shape(Split(value), pattern);
  constexpr int kDigits = 7;
  Digits number = Split(value);
  // Seven digits counted from the first that is not zero: 1234.56789 has four before the point,
  // keeps three behind it, and becomes 1234.568.
  number.RoundTo(std::clamp(kDigits - number.point, 0, kMostDecimals));
  return Shape(std::move(number), "0.###############");
}

std::string Argument::Write(std::string_view pattern) const {
  switch (kind_) {
    case Kind::Whole:
      return WriteNumber(whole_, pattern);
    case Kind::Real:
      return WriteNumber(real_, pattern);
    default:
      // A text takes no notice of the pattern.
      return std::string(text_);
  }
}

std::string FormatList(std::string_view format, std::span<const Argument> arguments) {
  std::string result;
  result.reserve(format.size() + 16);
  for (size_t at = 0; at < format.size();) {
    const char c = format[at];
    if ((c == '{' || c == '}') && at + 1 < format.size() && format[at + 1] == c) {
      result += c;
      at += 2;
      continue;
    }
    const size_t end = c == '{' ? format.find('}', at) : std::string_view::npos;
    // A single closing brace, or an opening one that is never closed, is a letter like others.
    if (end == std::string_view::npos) {
      result += c;
      ++at;
      continue;
    }
    const std::string_view place = format.substr(at + 1, end - at - 1);
    const size_t colon = std::min(place.find(':'), place.size());
    const std::string_view number = place.substr(0, colon);
    size_t index = 0;
    // At most three digits, which keeps the index small; it is used only if all of them were
    // digits.
    const bool is_place = !number.empty() && number.size() < 4 &&
                          std::all_of(
                              number.begin(), number.end(),
                              [&](char digit) {
                                index = index * 10 + static_cast<size_t>(digit - '0');
                                return digit >= '0' && digit <= '9';
                              });
    if (is_place && index < arguments.size()) {
      // "{1:00}" passes "00" on, so a 7 comes out as 07.
      result += arguments[index].Write(colon < place.size() ? place.substr(colon + 1) : "");
    } else {
      result += format.substr(at, end + 1 - at);
    }
    at = end + 1;
  }
  return result;
}

}  // namespace text
