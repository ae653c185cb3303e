/*
 * Measures where the letters of a text can be seen, line by line, without a kept layout. InkOf
 * shapes and breaks the text, then moves a pen along each line by the advances of its letters;
 * InkAt gives the ink at the pen and Extent unites it. Lines without ink are left out, so an index
 * in the result need not be the line's number.
 */
#include "platform/text/ink.h"

#include <hb.h>

#include "platform/draw/sprite.h"
#include "platform/text/paragraph.h"

namespace text {
namespace {

struct Extent {
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  void Include(const Rect& rect) {
    low = {std::min(low.x, rect.x), std::min(low.y, rect.y)};
    high = {std::max(high.x, rect.x + rect.w), std::max(high.y, rect.y + rect.h)};
  }
};

Rect InkAt(const Paragraph& paragraph, const Paragraph::Letter& letter, Vec2 pen) {
  const Span& span = paragraph.SpanOf(letter);
  if (const draw::Sprite* sprite = span.sprite < 0 ? nullptr : InlineSprite(span.sprite)) {
    const Rect place = SpritePlace(*sprite, span.look.size);
    return {pen.x + place.x, pen.y + place.y, place.w, place.h};
  }
  const Face* face = FaceByNumber(letter.face);
  hb_glyph_extents_t ink;
  if (letter.space || span.sprite >= 0 || face == nullptr ||
      hb_font_get_glyph_extents(face->metrics, letter.glyph, &ink) == 0) {
    return {};
  }
  const float unit = face->unit * span.look.size;
  // HarfBuzz counts upwards and gives the height as negative: with a unit of 0.02, a y_bearing of
  // 700 and a height of -900 the ink reaches from 14 down to -4, so it is 18 high.
  const float height = -static_cast<float>(ink.height) * unit;
  return {pen.x + letter.shift.x + static_cast<float>(ink.x_bearing) * unit,
          pen.y + letter.shift.y + static_cast<float>(ink.y_bearing) * unit - height,
          static_cast<float>(ink.width) * unit, height};
}

}  // namespace

std::vector<InkLine> InkOf(std::string_view text, const Style& style, const Rect& box) {
  Paragraph paragraph;
  Paragraph::Lines lines;
  Shape(text, style, paragraph);
  if (paragraph.letters.empty() || paragraph.default_face == nullptr) return {};
  paragraph.BreakFor(style, box.w, lines);
  const float top = box.y + box.h - Offset(style.down, box.h - lines.size.y);
  std::vector<InkLine> seen;
  for (const Paragraph::Line& line : lines.list) {
    Vec2 pen{box.x + Offset(style.across, box.w - line.width), top - line.baseline};
    Extent extent;
    for (size_t i = line.from; i < line.to; ++i) {
      const Rect ink = InkAt(paragraph, paragraph.letters[i], pen);
      // An empty rectangle would pull the extent towards the origin.
      if (ink.w > 0) extent.Include(ink);
      pen.x += paragraph.letters[i].advance;
    }
    // Still inside out, as it began: nothing was included.
    if (extent.low.x > extent.high.x) continue;
    InkLine& one = seen.emplace_back();
    one.ink = {extent.low.x, extent.low.y, extent.high.x - extent.low.x,
               extent.high.y - extent.low.y};
    one.shortened = line.shortened;
    if (line.shortened || line.to <= line.from || line.to >= paragraph.letters.size()) continue;
    const Paragraph::Letter& next = paragraph.letters[line.to];
    // A word is cut when the break had neither a place to break, nor a space, nor a line's end to
    // go by.
    one.cuts_word = !next.breaks_before && !next.space && !paragraph.letters[line.to - 1].new_line;
  }
  return seen;
}

}  // namespace text
