#pragma once

#include "platform/text/face.h"
#include "platform/text/layout.h"
#include "platform/text/markup.h"

namespace text {

// A shaped text: letters with their lengths, not yet in lines. Lengths are the label's units.
struct Paragraph {
  struct Letter {
    uint32_t glyph = 0;
    uint32_t begin = 0;  // in the text; several glyphs can share a letter, and the other way round
    float advance = 0;
    Vec2 shift;
    uint32_t span = 0;
    uint8_t face = 0;
    bool space = false;
    bool breaks_before = false;  // a line may begin here
    bool new_line = false;       // the end of a line, by the text's will
  };
  struct Line {
    size_t from = 0, to = 0;  // letters
    float width = 0;          // without spaces at its end
    float ascent = 0, descent = 0;
    float baseline = 0;  // below the upper edge of the first line
    bool shortened = false;
  };
  struct Lines {
    std::vector<Line> list;
    Vec2 size;
  };

  Marked marked;
  std::vector<Letter> letters;
  float default_size = 0;
  const Face* default_face = nullptr;
  Letter ellipsis;

  const Span& SpanOf(const Letter& letter) const { return marked.spans[letter.span]; }
  // `width` 0 or below: lines end only where the text says so.
  void Break(float width, int max_lines, Lines& lines) const;
  // Whether a paragraph ends with a word or two on a line of their own.
  bool HasStragglers(const Lines& lines) const;
  // Makes the lines that were broken at `width` equally long: no last word stands alone.
  void Balance(float width, Lines& lines) const;
  // Makes the lines a little shorter than `width`, so that the last one is no longer nearly empty.
  void GatherLast(float width, Lines& lines) const;
  // Breaks it into lines as a label of this style does, in a box of this width.
  void BreakFor(const Style& style, float width, Lines& lines) const;
};

void Shape(std::string_view text, const Style& style, Paragraph& paragraph);
float Offset(Side side, float room);  // of what leaves so much room on its line, or in its box

// How an inline sprite stands on the line: its rectangle from the pen.
Rect SpritePlace(const draw::Sprite& sprite, float size);

}  // namespace text
