/*
 * Gives the plane's basic values and their arithmetic: points, rectangles, directions, affine maps
 * and colours. Everything is a small value without shared state. An angle becomes a unit vector in
 * Direction, Place builds a map from it, and maps are chained by multiplication and undone by
 * Inverse. Colours are read from hex text and blended byte by byte.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <optional>
#include <string_view>

// Plain figures of the plane. y is up, turns are counter-clockwise.

struct Vec2 {
  float x = 0;
  float y = 0;

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
  friend Vec2 operator*(float s, Vec2 a) { return a * s; }
  friend Vec2 operator/(Vec2 a, float s) { return {a.x / s, a.y / s}; }
  Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  friend bool operator==(Vec2 a, Vec2 b) = default;

  float Length() const { return std::sqrt(x * x + y * y); }
};

// Lower left corner and size.
struct Rect {
  float x = 0;
  float y = 0;
  float w = 0;
  float h = 0;

  // All four edges count as inside, so a point on the common edge of two neighbours lies in both.
  bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x <= x + w && p.y <= y + h; }
  Vec2 Center() const { return {x + w / 2, y + h / 2}; }
  // Figures that don't meet give size 0, never a negative one: x 0 to 10 against x 15 to 20 has
  // left 15, and 10 - 15 is raised to 0.
  Rect Intersect(const Rect& o) const {
    const float left = std::max(x, o.x), low = std::max(y, o.y);
    return {left, low, std::max(0.0f, std::min(x + w, o.x + o.w) - left),
            std::max(0.0f, std::min(y + h, o.y + o.h) - low)};
  }
  friend bool operator==(const Rect& a, const Rect& b) = default;
};

// One unit long, counter-clockwise from the right. Quarter turns are exact.
[[gnu::always_inline]] inline Vec2 Direction(float degrees) {
  // Written as a negation so that NaN comes in here, too. NaN and infinity become 0, huge angles
  // are brought to -180 to 180, and the cast to int below stays in range.
  if (!(std::abs(degrees) < 1e6f)) {
    degrees = std::isfinite(degrees) ? std::remainder(degrees, 360.0f) : 0;
  }
  // Rounds to the nearest quarter turn, halves away from zero. 100 degrees give 1 quarter and a
  // rest of 10; -100 give -1 and -10.
  const int quarters = static_cast<int>(degrees * (1 / 90.0f) + (degrees < 0 ? -0.5f : 0.5f));
  const float rest = (degrees - static_cast<float>(quarters) * 90) * 0.0174532925f;
  // Taylor's series: from -45 to 45 degrees it is right to a float's last digits.
  const float q = rest * rest;
  const float s = rest * (1 + q * (-1 / 6.0f + q * (1 / 120.0f + q * (-1 / 5040.0f))));
  const float c = 1 + q * (-1 / 2.0f + q * (1 / 24.0f + q * (-1 / 720.0f + q * (1 / 40320.0f))));
  constexpr float kWays[] = {1, 0, -1, 0, 1};  // of a quarter turn; no branch: they come at random
  // The mask also works for negative counts: -1 & 3 is 3. `along` is the cosine of the quarter
  // turns and `up` their negated sine. For 100 degrees they are 0 and -1, so the result is (-s,
  // c), about (-0.17, 0.98).
  const float along = kWays[quarters & 3], up = kWays[(quarters & 3) + 1];
  return {c * along + s * up, s * along - c * up};
}

// x' = a x + c y + tx,  y' = b x + d y + ty
struct Affine2 {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  // Scales first, then turns, then moves. With position (5, 0), 90 degrees and scale (2, 3), the
  // point (1, 0) goes to (2, 0), (0, 2) and at last (5, 2).
  [[gnu::always_inline]] static Affine2 Place(Vec2 position, float degrees, Vec2 scale) {
    if (degrees == 0) return {scale.x, 0, 0, scale.y, position.x, position.y};
    const Vec2 way = Direction(degrees);
    return {way.x * scale.x, way.y * scale.x, -way.y * scale.y,
            way.x * scale.y, position.x,      position.y};
  }

  friend Vec2 operator*(const Affine2& m, Vec2 p) {
    return {m.a * p.x + m.c * p.y + m.tx, m.b * p.x + m.d * p.y + m.ty};
  }
  // The right one acts first: (m * n) * p is m * (n * p) up to rounding, so an outer map stands on
  // the left.
  friend Affine2 operator*(const Affine2& m, const Affine2& n) {
    return {m.a * n.a + m.c * n.b, m.b * n.a + m.d * n.b,          m.a * n.c + m.c * n.d,
            m.b * n.c + m.d * n.d, m.a * n.tx + m.c * n.ty + m.tx, m.b * n.tx + m.d * n.ty + m.ty};
  }
  // Of a flattened figure (scale 0) the inverse is flat, too.
  Affine2 Inverse() const {
    const float det = a * d - b * c;
    // Avoids the division by zero; the result sends every point to (0, 0).
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    const float i = 1 / det;
    // The last two parts send the old translation back to the origin. For scale 2 and tx 10 the
    // inverse has scale 0.5 and tx -5, so 12 returns to 1.
    return {d * i, -b * i, -c * i, a * i, (c * ty - d * tx) * i, (b * tx - a * ty) * i};
  }
  friend bool operator==(const Affine2& m, const Affine2& n) = default;
};

struct Color {
  uint8_t r = 255, g = 255, b = 255, a = 255;

  // "#RRGGBB" or "#RRGGBBAA", with or without the sign.
  static std::optional<Color> Parse(std::string_view text) {
    if (!text.empty() && text.front() == '#') text.remove_prefix(1);
    if (text.size() != 6 && text.size() != 8) return std::nullopt;
    uint32_t value = 0;
    for (const char c : text) {
      const int digit = c >= '0' && c <= '9'   ? c - '0'
                        : c >= 'a' && c <= 'f' ? c - 'a' + 10
                        : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                               : -1;
      if (digit < 0) return std::nullopt;
      value = value << 4 | static_cast<uint32_t>(digit);
    }
    // Six digits leave the alpha byte open, and it is filled as opaque: FF8000 becomes FF8000FF.
    if (text.size() == 6) value = value << 8 | 0xFF;
    return Color{static_cast<uint8_t>(value >> 24), static_cast<uint8_t>(value >> 16),
                 static_cast<uint8_t>(value >> 8), static_cast<uint8_t>(value)};
  }
  friend bool operator==(const Color& a, const Color& b) = default;
};

// Part by part, as light through two panes.
inline Color operator*(Color one, Color other) {
  // Adding 127 rounds to the nearest. 255 leaves the other part as it is, and 128 with 128 gives
  // 64.
  const auto part = [](int x, int y) { return static_cast<uint8_t>((x * y + 127) / 255); };
  return {part(one.r, other.r), part(one.g, other.g), part(one.b, other.b), part(one.a, other.a)};
}
// A share of 0 gives `from`, 1 gives `to`. Halfway from 0 to 255 is 127.5, which rounds to 128.
inline Color Mix(Color from, Color to, float share) {
  const auto part = [share](uint8_t x, uint8_t y) {
    const float begin = x, end = y;
    return static_cast<uint8_t>(std::lround(begin + (end - begin) * share));
  };
  return {part(from.r, to.r), part(from.g, to.g), part(from.b, to.b), part(from.a, to.a)};
}
