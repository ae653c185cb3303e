#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb.h>

#include <memory>
#include <string>
#include <string_view>

namespace draw {
struct Sprite;
}

// Inside of the text library: loaded fonts.
namespace text {

// Lengths are parts of the font's size.
struct Face {
  std::string family;
  bool bold = false;
  bool italic = false;
  int number = 0;
  std::string file;  // its bytes, in use as long as the face
  FT_Face shapes = nullptr;
  hb_font_t* metrics = nullptr;
  float unit = 1;  // of the metrics
  float ascent = 1, descent = 0.3f, gap = 0;
  float capitals = 0.7f;                        // height of a capital letter
  float underline = -0.1f, line_width = 0.05f;  // its upper edge

  Face() = default;
  ~Face();
  Face(const Face&) = delete;
  Face& operator=(const Face&) = delete;
  bool Has(char32_t letter) const { return FT_Get_Char_Index(shapes, letter) != 0; }
};

// Letters of a font without a bold cut grow by this part of their size.
inline constexpr float kBolder = 1.0f / 28;

// The nearest to what is wanted; none only when there are no fonts at all.
const Face* FindFace(std::string_view family, bool bold, bool italic);
// For a letter that `wanted` lacks; `wanted` when nobody has it.
const Face* FaceWith(char32_t letter, const Face* wanted);
const Face* FaceByNumber(int number);
// Another number whenever fonts or inline sprites have changed.
int FontRevision();

const draw::Sprite* InlineSprite(int number);

}  // namespace text
