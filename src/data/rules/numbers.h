#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

#include "data/rules/real.h"

// The rules compute as the server does: in single precision, each step in the written order, each
// rounding where it stands. A term that slips into double precision gives other figures, so the
// compiler refuses it from here on.
#pragma clang diagnostic error "-Wdouble-promotion"
#pragma clang diagnostic error "-Wfloat-conversion"

namespace DataHelper {

inline Real RoundedUp(Real value) {
  return std::ceil(static_cast<float>(value));
}
inline Real RoundedDown(Real value) {
  return std::floor(static_cast<float>(value));
}

// Whole numbers of others, limited to the range of the result.
template <class Int>
Int Whole(Real real) {
  constexpr auto kMin = std::numeric_limits<Int>::min();
  constexpr auto kMax = std::numeric_limits<Int>::max();
  const auto value = static_cast<float>(real);
  if (std::isnan(value)) return 0;
  if (value >= static_cast<float>(kMax)) return kMax;
  if (value <= static_cast<float>(kMin)) return kMin;
  return static_cast<Int>(value);
}
inline int64_t Ceil(Real value) {
  return Whole<int64_t>(RoundedUp(value));
}
inline int64_t Floor(Real value) {
  return Whole<int64_t>(RoundedDown(value));
}
inline int32_t Ceil32(Real value) {
  return Whole<int32_t>(RoundedUp(value));
}
inline int32_t Trunc32(Real value) {
  return Whole<int32_t>(value);
}
inline int32_t Limited32(int64_t value) {
  using Limits = std::numeric_limits<int32_t>;
  return static_cast<int32_t>(std::clamp<int64_t>(value, Limits::min(), Limits::max()));
}

// A share of a base, rounded up: of a thousand, as the staff's bonuses are; or of a hundred, where
// the product is exact first.
inline int64_t PerMille(int64_t base, int32_t bonus) {
  return Ceil(static_cast<Real>(base) / 1000 * static_cast<Real>(bonus));
}
inline int64_t Percent(int64_t base, int32_t percent) {
  int64_t product;
  if (__builtin_mul_overflow(base, percent, &product)) {
    return Ceil(static_cast<Real>(base) / 100 * static_cast<Real>(percent));
  }
  return Ceil(static_cast<Real>(product) / 100);
}

}  // namespace DataHelper
