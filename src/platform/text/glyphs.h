#pragma once

#include <cstdint>

#include "platform/text/face.h"

namespace text {

// A letter's picture on the page of letters, in pixels. `left` and `top` count from the pen.
struct Glyph {
  int16_t left = 0, top = 0;
  uint16_t width = 0, height = 0;
  uint16_t x = 0, y = 0;
};

struct GlyphKey {
  const Face* face = nullptr;
  uint32_t glyph = 0;
  float size = 0;     // pixels
  int quarter = 0;    // how many quarters of a pixel the pen stands to the right of a whole one
  float outline = 0;  // how far the letter is made to reach beyond its shape, pixels
  bool bold = false, italic = false;  // where the font has no such cut
};

// Made when first asked for. Without an extent when it is blank or there is no room left.
const Glyph& FindGlyph(const GlyphKey& key);

}  // namespace text
