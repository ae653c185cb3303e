#pragma once

#include <cmath>
#include <cstdint>
#include <limits>

// The rules compute as the server does: in single precision, each step in the written order, each
// rounding where it stands. A term that slips into double precision gives other figures, so the
// compiler refuses it from here on.
#pragma clang diagnostic error "-Wdouble-promotion"
#pragma clang diagnostic error "-Wfloat-conversion"

namespace DataHelper {

// Whole numbers of floats, limited to the range of the result.
template <class Int>
Int Whole(float value) {
  constexpr auto kMin = std::numeric_limits<Int>::min();
  constexpr auto kMax = std::numeric_limits<Int>::max();
  if (std::isnan(value)) return 0;
  if (value >= static_cast<float>(kMax)) return kMax;
  if (value <= static_cast<float>(kMin)) return kMin;
  return static_cast<Int>(value);
}
inline int64_t Ceil(float value) {
  return Whole<int64_t>(std::ceil(value));
}
inline int64_t Floor(float value) {
  return Whole<int64_t>(std::floor(value));
}
inline int32_t Ceil32(float value) {
  return Whole<int32_t>(std::ceil(value));
}
inline int32_t Trunc32(float value) {
  return Whole<int32_t>(value);
}

// A share of a base, rounded up: of a thousand, as the staff's bonuses are; or of a hundred, where
// the product is exact first.
inline int64_t PerMille(int64_t base, int32_t bonus) {
  return Ceil(static_cast<float>(base) / 1000 * static_cast<float>(bonus));
}
inline int64_t Percent(int64_t base, int32_t percent) {
  return Ceil(static_cast<float>(base * percent) / 100);
}

}  // namespace DataHelper
