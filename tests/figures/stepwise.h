#pragma once

#include <cstdint>

// A slow number for the rules: each step of a formula is rounded to single precision and stored
// before the next begins. No compiler and no processor can take two steps at once, and nothing can
// be computed in double precision.
class Stepwise {
 public:
  constexpr Stepwise(float value) : value_(value) {}
  constexpr Stepwise(int32_t value) : value_(static_cast<float>(value)) {}
  constexpr Stepwise(int64_t value) : value_(static_cast<float>(value)) {}
  Stepwise(double) = delete;

  explicit operator float() const { return value_; }

  friend Stepwise operator+(Stepwise a, Stepwise b) { return Stored(a.value_ + b.value_); }
  friend Stepwise operator-(Stepwise a, Stepwise b) { return Stored(a.value_ - b.value_); }
  friend Stepwise operator*(Stepwise a, Stepwise b) { return Stored(a.value_ * b.value_); }
  friend Stepwise operator/(Stepwise a, Stepwise b) { return Stored(a.value_ / b.value_); }
  friend bool operator<(Stepwise a, Stepwise b) { return a.value_ < b.value_; }
  friend bool operator<=(Stepwise a, Stepwise b) { return a.value_ <= b.value_; }

 private:
  static Stepwise Stored(float step) {
    const volatile float stored = step;
    return stored;
  }

  float value_;
};
