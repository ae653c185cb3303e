/*
 * Draws letters as small pictures and remembers where they lie on the shared glyph page. FindGlyph
 * packs the wanted glyph, size and style into one number and looks it up; only for a new one does
 * Make have FreeType draw the shape and add it to the page. All that is remembered goes when the
 * page has a new generation or the fonts have changed, since places and face numbers then mean
 * something else.
 */
#include "platform/text/glyphs.h"

#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include "platform/draw/glyph_page.h"

namespace text {
namespace {

constexpr float kLargest = 400;  // pixels; beyond it a letter would take a page for itself

struct Cache {
  std::unordered_map<uint64_t, Glyph> glyphs;
  int generation = 0;
  int fonts = 0;
  std::vector<uint8_t> pixels;
};

// Each part has bits of its own, so whatever changes the picture must be in here, or two pictures
// would share an entry. Sizes count in sixteenths and outlines in eighths of a pixel: 12.5 is 200.
// The largest size, 400, is 6400 and fits its 14 bits.
uint64_t Packed(const GlyphKey& key) {
  const auto part = [](float value, float steps) {
    return static_cast<uint64_t>(std::lround(value * steps));
  };
  return (static_cast<uint64_t>(key.face->number) & 0x3F) | (key.glyph & 0xFFFFull) << 6 |
         (part(key.size, 16) & 0x3FFF) << 22 | (static_cast<uint64_t>(key.quarter) & 3) << 36 |
         (part(key.outline, 8) & 0x3FF) << 38 | static_cast<uint64_t>(key.bold) << 48 |
         static_cast<uint64_t>(key.italic) << 49;
}

Glyph Make(const GlyphKey& key, std::vector<uint8_t>& pixels) {
  FT_Face face = key.face->shapes;
  // FreeType counts in 64ths, and at 72 dots an inch a point is a pixel.
  FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(std::lround(key.size * 64)), 72, 72);
  if (FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
  FT_Outline& shape = face->glyph->outline;
  if (key.bold) {
    const auto growth = static_cast<FT_Pos>(key.size * 64 * kBolder);
    FT_Outline_Embolden(&shape, growth);
    // The shape has grown upwards from its lower edge; half of that goes back down to spread it
    // evenly.
    FT_Outline_Translate(&shape, 0, -growth / 2);
  }
  if (key.italic) {
    // In 65536ths: each point moves right by about 0.21 of its height.
    const FT_Matrix lean{0x10000, 0x3500, 0, 0x10000};
    FT_Outline_Transform(&shape, &lean);
  }
  // 16 of 64 is a quarter of a pixel, so `quarter` 3 shifts by 0.75.
  FT_Outline_Translate(&shape, FT_Pos{key.quarter} * 16, 0);

  FT_Glyph picture = nullptr;
  if (FT_Get_Glyph(face->glyph, &picture) != 0) return {};
  if (key.outline > 0) {
    FT_Stroker stroker = nullptr;
    FT_Stroker_New(face->glyph->library, &stroker);
    FT_Stroker_Set(stroker, std::lround(key.outline * 64), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    // Takes the outer border alone, which gives the whole letter, grown on all sides, and frees
    // the old shape.
    FT_Glyph_StrokeBorder(&picture, stroker, false, true);
    FT_Stroker_Done(stroker);
  }
  Glyph glyph;
  if (FT_Glyph_To_Bitmap(&picture, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
    const auto* made = reinterpret_cast<FT_BitmapGlyph>(picture);
    const FT_Bitmap& bitmap = made->bitmap;
    // A space has no picture and keeps an empty Glyph.
    if (bitmap.width > 0 && bitmap.rows > 0) {
      pixels.resize(static_cast<size_t>(bitmap.width) * bitmap.rows);
      for (unsigned row = 0; row < bitmap.rows; ++row) {
        // FreeType's rows may be padded to `pitch`; the page gets them without gaps.
        std::copy_n(bitmap.buffer + static_cast<ptrdiff_t>(row) * bitmap.pitch, bitmap.width,
                    &pixels[static_cast<size_t>(row) * bitmap.width]);
      }
      const auto spot = draw::GlyphPage::Instance().Add(
          static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), pixels.data());
      if (spot) {
        glyph.left = static_cast<int16_t>(made->left);
        glyph.top = static_cast<int16_t>(made->top);
        glyph.width = static_cast<uint16_t>(bitmap.width);
        glyph.height = static_cast<uint16_t>(bitmap.rows);
        glyph.x = static_cast<uint16_t>(spot->x);
        glyph.y = static_cast<uint16_t>(spot->y);
      }
    }
  }
  FT_Done_Glyph(picture);
  return glyph;
}

}  // namespace

const Glyph& FindGlyph(const GlyphKey& key) {
  static Cache cache;
  static const Glyph kBlank;
  const int generation = draw::GlyphPage::Instance().Generation();
  if (cache.generation != generation || cache.fonts != FontRevision()) {
    cache.generation = generation;
    cache.fonts = FontRevision();
    cache.glyphs.clear();
  }
  // Written this way round so that NaN is refused too.
  if (!(key.size > 0) || key.size > kLargest) return kBlank;
  const auto [found, is_new] = cache.glyphs.try_emplace(Packed(key));
  // An empty result is kept as well, so a glyph that cannot be drawn is not tried at each call.
  if (is_new) found->second = Make(key, cache.pixels);
  return found->second;
}

}  // namespace text
