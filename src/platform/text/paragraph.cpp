/*
 * Turns a text into glyphs with lengths, and those into lines. Shape comes first: it reads the
 * markup, divides the text into runs of one face and span, has HarfBuzz shape them, and marks
 * where a line may begin. Break then cuts the letters greedily and gives each line its height and
 * baseline. Balance, GatherLast and BreakFor only call it again with other widths, so one shaped
 * text serves many boxes. Letters point into `marked` by byte and by span number, so the two must
 * be replaced together.
 */
#include "platform/text/paragraph.h"

#include <hb.h>

#include "platform/text/unicode.h"

namespace text {
namespace {

constexpr float kSpriteHeight = 1.2f, kSpriteDepth = 0.25f;  // of the text's size
constexpr float kAfterSprite = 0.15f;
constexpr float kNoFontAdvance = 0.5f;

// The no-break space is not among them: it counts as a letter, so it gives no break and adds to a
// line's width.
bool IsSpace(char32_t c) {
  return c == ' ' || c == '\t' || c == 0x3000 || c == 0x200B;
}

// Kana and Chinese characters, which may part anywhere. Hangul syllables lie outside both ranges,
// so Korean breaks at its spaces.
bool IsIdeograph(char32_t c) {
  return (c >= 0x3040 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF);
}

bool HoldsToLetterBefore(char32_t c) {
  return std::u32string_view(U"、。，．！？：；）」』】〉》…,.!?:;)]}%").find(c) !=
         std::u32string_view::npos;
}

bool MayBreakBetween(char32_t before, char32_t after) {
  // Asked first, so that several spaces stay together on the line they end: in "a  b" the only
  // break is before b.
  if (IsSpace(after)) return false;
  if (IsSpace(before)) return true;
  // A number keeps its sign, a date and a count stay whole.
  if (before == '-' || before == 0x2013 || before == '/') return after < '0' || after > '9';
  // Must precede the ideograph test, which would let a line begin with the full stop after a
  // Chinese character.
  if (HoldsToLetterBefore(after)) return false;
  return IsIdeograph(before) || IsIdeograph(after);
}

// The brackets around a guild's name, where a font lacks them: its own quotation marks, as one
// writes them here, look better than another font's brackets.
char32_t DrawnAs(char32_t c, const Face* face) {
  // Divide asks this to choose a face, and ShapeRun asks it again to change the code. Both must
  // get the same answer, or the face would be searched for a sign it lacks.
  const char32_t own = c == U'《' ? U'“' : c == U'》' ? U'”' : c;
  return own != c && face != nullptr && !face->Has(c) && face->Has(own) ? own : c;
}

// Letters of one face and one span.
struct Run {
  // Bytes of the marked text, `end` excluded. A null face means that none was found for these
  // letters.
  size_t begin, end;
  uint32_t span;
  const Face* face;
};

const Face* FaceOf(const Span& span, const Style& style) {
  return FindFace(style.font, span.look.bold, span.look.italic);
}

// Walks the text once and starts a new run where the span or the face changes. Spans must be
// sorted by their beginnings, as the walk never goes back to an earlier one.
std::vector<Run> Divide(const Marked& marked, const Style& style) {
  std::vector<Run> runs;
  const std::string& text = marked.text;
  uint32_t span = 0;
  const Face* wanted = nullptr;
  for (size_t at = 0; at < text.size();) {
    const size_t begin = at;
    const char32_t code = Next(text, at);
    const bool first = begin == 0;
    const uint32_t old = span;
    while (span + 1u < marked.spans.size() && marked.spans[span + 1].begin <= begin) ++span;
    // The face is looked up again only when the span changes, not for each letter.
    if (first || span != old) wanted = FaceOf(marked.spans[span], style);
    // Combining marks, the joiner and the emoji selector stay in the face of what they follow: in
    // a run of their own they could not be joined to it. At the start of a text there is nothing
    // to follow, so a face is sought for them.
    const bool is_mark = (code >= 0x300 && code < 0x370) || code == 0x200D || code == 0xFE0F;
    // These need no glyph of their own, so they must not split a run by calling for another face.
    const bool plain = code < 0x20 || code == 0xFFFC || IsSpace(code);
    const Face* face = plain                      ? wanted
                       : is_mark && !runs.empty() ? runs.back().face
                                                  : FaceWith(DrawnAs(code, wanted), wanted);
    if (!runs.empty() && runs.back().span == span && runs.back().face == face) {
      runs.back().end = at;
    } else {
      runs.push_back({begin, at, span, face});
    }
  }
  return runs;
}

// Appends the letters of one run in one of three ways: a sprite, blanks where there is no face, or
// shaped glyphs. Runs must come in text order, because the later steps compare neighbours.
void ShapeRun(const Run& run, Paragraph& paragraph, hb_buffer_t* buffer) {
  const std::string& text = paragraph.marked.text;
  const Span& span = paragraph.marked.spans[run.span];
  const float size = span.look.size;
  Paragraph::Letter letter;
  letter.span = run.span;
  // The whole run becomes a single letter, however many bytes it has. A sprite that isn't found
  // takes no room.
  if (span.sprite >= 0) {
    const draw::Sprite* sprite = InlineSprite(span.sprite);
    letter.begin = static_cast<uint32_t>(run.begin);
    letter.advance = sprite ? SpritePlace(*sprite, size).w + kAfterSprite * size : 0;
    paragraph.letters.push_back(letter);
    return;
  }
  // Each code point gets half the size as its length, 10 at size 20, and keeps glyph 0.
  if (!run.face) {
    for (size_t at = run.begin; at < run.end;) {
      letter.begin = static_cast<uint32_t>(at);
      Next(text, at);
      letter.advance = size * kNoFontAdvance;
      paragraph.letters.push_back(letter);
    }
    return;
  }
  letter.face = static_cast<uint8_t>(run.face->number);
  hb_buffer_clear_contents(buffer);
  // HarfBuzz gets the whole text and the run's place in it. So it sees the letters around the run,
  // and its clusters count from the start of the text, as `begin` must.
  hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()),
                     static_cast<unsigned>(run.begin), static_cast<int>(run.end - run.begin));
  unsigned codes = 0;
  hb_glyph_info_t* letters = hb_buffer_get_glyph_infos(buffer, &codes);
  // Before shaping these are still code points, afterwards glyph numbers, so the exchange must
  // happen here. Clusters stay, and `begin` still points at the bracket in the text.
  for (unsigned i = 0; i < codes; ++i) {
    letters[i].codepoint = DrawnAs(letters[i].codepoint, run.face);
  }
  // Set before the guess, which fills in only what is unset. With the direction fixed, clusters
  // ascend, and MarkBreaks depends on that.
  hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
  hb_buffer_guess_segment_properties(buffer);
  // Figures of one height, where a font would let them dance on the line.
  constexpr hb_feature_t kFigures{HB_TAG('l', 'n', 'u', 'm'), 1, HB_FEATURE_GLOBAL_START,
                                  HB_FEATURE_GLOBAL_END};
  hb_shape(run.face->metrics, buffer, &kFigures, 1);
  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  const float scale = size * run.face->unit;
  // A bold look in a face that isn't bold is thickened, and its letters need that much more room.
  const float growth = span.look.bold && !run.face->bold ? size * kBolder : 0;
  for (unsigned i = 0; i < count; ++i) {
    letter.glyph = glyphs[i].codepoint;
    letter.begin = glyphs[i].cluster;
    letter.advance = static_cast<float>(places[i].x_advance) * scale;
    // Marks without a length of their own must keep 0, or they would push the next letter away.
    if (letter.advance > 0) letter.advance += growth;
    // What no font has leaves no gap, and no box.
    const bool control = static_cast<unsigned char>(text[letter.begin]) < 0x20;
    // Control codes are left out, because MarkBreaks multiplies a tab's length and 0 would stay 0.
    if (letter.glyph == 0 && !control) letter.advance = 0;
    letter.shift = {static_cast<float>(places[i].x_offset) * scale,
                    static_cast<float>(places[i].y_offset) * scale};
    paragraph.letters.push_back(letter);
  }
}

// What each letter means for the lines.
void MarkBreaks(Paragraph& paragraph) {
  // A pass over all letters after shaping, since whether a line may break can depend on a letter
  // of the run before.
  const std::string& text = paragraph.marked.text;
  char32_t before = 0;
  for (size_t i = 0; i < paragraph.letters.size(); ++i) {
    Paragraph::Letter& letter = paragraph.letters[i];
    // Further glyphs of the same letter keep their flags false, so no line begins inside it.
    if (i > 0 && paragraph.letters[i - 1].begin == letter.begin) continue;
    size_t at = letter.begin;
    const char32_t code = Next(text, at);
    letter.new_line = code == '\n';
    letter.space = IsSpace(code);
    letter.breaks_before = before != 0 && MayBreakBetween(before, code);
    // A tab is four times as long as the font's glyph for it.
    if (code == '\t') letter.advance *= 4;
    if (code < 0x20 && code != '\t') letter.advance = 0;
    // As spaces, control codes never count in a line's width and never push a line over its limit.
    if (code < 0x20) letter.glyph = 0, letter.space = true;
    // The last code of the letter decides whether a line may end behind it.
    const size_t end = i + 1 < paragraph.letters.size() ? paragraph.letters[i + 1].begin : 0;
    // For a ligature "fi" at byte 3 with the next letter at 5, this moves on from f to i. The last
    // letter of all has nothing behind it, so its `end` of 0 skips the loop.
    before = code;
    while (at < end) before = Next(text, at);
  }
}

// As many letters as fit. `more`: another line follows, be it an empty one.
Paragraph::Line TakeLine(const Paragraph& paragraph, size_t from, float limit, bool& more) {
  const std::vector<Paragraph::Letter>& letters = paragraph.letters;
  Paragraph::Line line;
  // With `from` at the end of the letters the line stays empty and `more` becomes false.
  line.from = line.to = from;
  float pen = 0;
  size_t last_break = from;
  float width_at_break = 0;
  bool ended = false;
  for (size_t i = from; i < letters.size(); ++i) {
    const Paragraph::Letter& letter = letters[i];
    // A break at the line's own start doesn't count: going back to it would give an empty line,
    // and Break would never end.
    if (letter.breaks_before && i > from) {
      last_break = i;
      width_at_break = line.width;
    }
    const bool is_start = i == from || letters[i - 1].begin != letter.begin;
    // Spaces may hang over the edge. The first letter is taken even if it is too wide, so that
    // each line moves on, and the glyphs of one letter are not torn apart.
    if (!letter.space && pen + letter.advance > limit && i > from && is_start) {
      // With letters of 10 and a limit of 50, "aaa bbb" overflows at its second last letter and
      // goes back to the first b: `to` is 4, the width 30. Without a break, the word is cut where
      // it overflows.
      if (last_break > from) {
        line.to = last_break;
        line.width = width_at_break;
      }
      ended = true;
      break;
    }
    pen += letter.advance;
    line.to = i + 1;
    if (!letter.space) line.width = pen;
    if (letter.new_line) {
      ended = true;
      break;
    }
  }
  // A newline as the last letter still opens an empty line: "a\n" has two.
  more = ended && (line.to < letters.size() || letters[line.to - 1].new_line);
  return line;
}

// Letters make room for the three points, and so do spaces before them. Half a syllable says less
// than none, as long as most of the line stays.
void Shorten(const Paragraph& paragraph, float limit, Paragraph::Line& line) {
  const std::vector<Paragraph::Letter>& letters = paragraph.letters;
  const float points = paragraph.ellipsis.advance;
  float pen = 0;
  for (size_t i = line.from; i < line.to; ++i) pen += letters[i].advance;
  // Stops at an empty line if even the points are too wide.
  while (line.to > line.from && (letters[line.to - 1].space || pen + points > limit)) {
    pen -= letters[--line.to].advance;
  }
  constexpr float kMostOfIt = 0.6f;
  // Goes back until the cut lies before a space. With letters of 10, points of 5 and a limit of
  // 100, nine letters remain. If the cut word follows one of seven letters, 70 is more than 60 and
  // the whole word goes; after one of five letters, 50 is too little and the half word stays. A
  // text without spaces keeps its first cut.
  size_t whole = line.to;
  float width = pen;
  const auto is_broken = [&] { return whole < letters.size() && !letters[whole].space; };
  while (whole > line.from && is_broken()) width -= letters[--whole].advance;
  if (whole > line.from && width > limit * kMostOfIt) line.to = whole, pen = width;
  line.width = pen + points;
  line.shortened = true;
}

// As high as its highest letters. Returns the room that their font wants above the line.
float MeasureHeight(const Paragraph& paragraph, Paragraph::Line& line) {
  const std::vector<Paragraph::Letter>& letters = paragraph.letters;
  const Face* usual = paragraph.default_face;
  float gap = 0;
  const auto include = [&](const Face* face, float size) {
    line.ascent = std::max(line.ascent, (face ? face->ascent : 1.0f) * size);
    line.descent = std::max(line.descent, (face ? face->descent : 0.3f) * size);
    gap = std::max(gap, (face ? face->gap : 0.0f) * size);
  };
  // A line without visible letters takes its height from its newline's span, or from the last span
  // at the end of the text, so `marked` needs at least one span.
  const bool is_empty =
      line.from == line.to || (line.to == line.from + 1 && letters[line.from].new_line);
  if (is_empty) {
    const Span& span = line.from < letters.size() ? paragraph.SpanOf(letters[line.from])
                                                  : paragraph.marked.spans.back();
    include(usual, span.look.size);
  }
  for (size_t i = line.from; i < line.to; ++i) {
    if (letters[i].new_line) continue;
    const Span& span = paragraph.SpanOf(letters[i]);
    // A sprite counts as a letter of the usual face, so it doesn't push the lines apart.
    include(span.sprite < 0 && usual ? FaceByNumber(letters[i].face) : usual, span.look.size);
  }
  return gap;
}

}  // namespace

// At size 20 the rectangle is 24 high and begins 5 below the line; a sprite of 64 by 32 becomes 48
// wide. One without height is made square. ShapeRun takes its length from here, so room and
// picture agree.
Rect SpritePlace(const draw::Sprite& sprite, float size) {
  const float height = size * kSpriteHeight;
  const float width = sprite.size.y > 0 ? height * sprite.size.x / sprite.size.y : height;
  return {0, -size * kSpriteDepth, width, height};
}

void Shape(std::string_view text, const Style& style, Paragraph& paragraph) {
  Look base;
  base.color = OwnColor(style.color, style.outline > 0);
  base.bold = style.bold;
  base.italic = style.italic;
  base.size = style.size;
  base.line_height = style.line_height;
  paragraph.marked = style.rich ? ReadMarkup(text, base) : WithoutMarkup(text, base);
  paragraph.letters.clear();
  paragraph.default_size = style.size;
  paragraph.default_face = FindFace(style.font, style.bold, style.italic);

  // One buffer serves all calls and is never freed, so two calls must not run at the same time.
  static hb_buffer_t* const buffer = hb_buffer_create();
  for (const Run& run : Divide(paragraph.marked, style)) ShapeRun(run, paragraph, buffer);
  MarkBreaks(paragraph);

  // The points are measured only for a style with a limit of lines, in its own face and size,
  // whatever the spans say.
  paragraph.ellipsis = {};
  if (const Face* face = FaceWith(0x2026, paragraph.default_face); face && style.max_lines > 0) {
    paragraph.ellipsis.face = static_cast<uint8_t>(face->number);
    paragraph.ellipsis.glyph = FT_Get_Char_Index(face->shapes, 0x2026);
    paragraph.ellipsis.advance =
        static_cast<float>(hb_font_get_glyph_h_advance(face->metrics, paragraph.ellipsis.glyph)) *
        face->unit * style.size;
  }
}

void Paragraph::Break(float width, int max_lines, Lines& lines) const {
  // Lengths add up with small errors: a text must fit into the width that it asked for.
  const float limit = width > 0 ? width + 0.01f : 1e9f;
  lines.list.clear();
  // Runs at least once: an empty text has one line, and so a height.
  for (bool more = true; more;) {
    const size_t from = lines.list.empty() ? 0 : lines.list.back().to;
    Line line = TakeLine(*this, from, limit, more);
    // A `max_lines` of 0 never matches, which means no limit. If only a closing newline was left
    // over, nothing is lost and no points appear.
    if (more && static_cast<int>(lines.list.size()) + 1 == max_lines) {
      if (line.to < letters.size()) Shorten(*this, limit, line);
      more = false;
    }
    lines.list.push_back(line);
  }

  lines.size = {0, 0};
  float baseline = 0, spacing = 1, descent = 0;
  for (Line& line : lines.list) {
    const float gap = MeasureHeight(*this, line);
    // The first letter decides for its line; an empty line at the end keeps the spacing of the one
    // before.
    if (line.from < letters.size()) spacing = SpanOf(letters[line.from]).look.line_height;
    if (&line == &lines.list.front()) {
      baseline = line.ascent;
    } else {
      // With a descent of 6, a gap of 2 and an ascent of 20, a spacing of 1.5 moves the baseline
      // by 42. A negative spacing is a fixed distance: -30 moves it by 30, whatever the letters.
      const float natural = descent + gap + line.ascent;
      baseline += spacing < 0 ? -spacing : natural * spacing;
    }
    line.baseline = baseline;
    descent = line.descent;
    lines.size.x = std::max(lines.size.x, line.width);
  }
  lines.size.y = baseline + descent;
}

bool Paragraph::HasStragglers(const Lines& lines) const {
  constexpr float kFew = 0.3f;  // of the longest line
  for (size_t i = 1; i < lines.list.size(); ++i) {
    const Line& line = lines.list[i];
    // Lines that begin a paragraph are passed over: a short paragraph of one line is no straggler.
    if (line.from == line.to || letters[line.from - 1].new_line) continue;
    const bool ends = line.to >= letters.size() || letters[line.to - 1].new_line;
    if (ends && line.width < lines.size.x * kFew) return true;
  }
  return false;
}

void Paragraph::Balance(float width, Lines& lines) const {
  constexpr int kSteps = 6;
  const size_t count = lines.list.size();
  // A shortened text must stay as it is, since breaking without a limit of lines would bring back
  // what was cut.
  if (count < 2 || lines.list.back().shortened) return;
  // The longest piece without a break is the lower bound, because a narrower line would tear it.
  float word = 0, longest_word = 0;
  for (const Letter& letter : letters) {
    word = letter.breaks_before || letter.new_line ? 0 : word;
    if (!letter.space) longest_word = std::max(longest_word, word += letter.advance);
  }
  float too_narrow = longest_word, enough = lines.size.x;
  // Halves the range between a width that may need more lines and one that keeps the count. Six
  // steps narrow a range of 64 to 1.
  for (int step = 0; step < kSteps && too_narrow < enough; ++step) {
    const float tried = (too_narrow + enough) / 2;
    Break(tried, 0, lines);
    (lines.list.size() > count ? too_narrow : enough) = tried;
  }
  // The last width tried may have been too narrow, so the lines are made again with the best one.
  Break(std::min(enough, width), 0, lines);
}

void Paragraph::GatherLast(float width, Lines& lines) const {
  constexpr float kStep = 0.02f, kNarrowest = 0.84f;
  const size_t count = lines.list.size();
  for (float part = 1 - kStep; part > kNarrowest; part -= kStep) {
    Break(width * part, 0, lines);
    // More lines than before: still narrower ones won't help.
    if (lines.list.size() > count) break;
    if (!HasStragglers(lines)) return;
  }
  // Balance takes the count and the longest line from `lines`, so they must first be those of the
  // full width again.
  Break(width, 0, lines);
  Balance(width, lines);
}

void Paragraph::BreakFor(const Style& style, float width, Lines& lines) const {
  constexpr size_t kMostOfCaption = 4;
  const bool limited = style.wrap || style.max_lines > 0;
  // A limit of lines makes the width count even where the style doesn't wrap.
  Break(limited ? width : 0, style.max_lines, lines);
  if (!limited || style.full_lines) return;
  const bool caption =
      (style.across == Side::Middle || style.max_lines == 2) && lines.list.size() <= kMostOfCaption;
  // What is being typed stays where it is.
  if (caption) {
    Balance(width, lines);
  } else if (style.rich && HasStragglers(lines)) {
    // Two lines are made even; with more, a slightly narrower block is tried first.
    lines.list.size() > 2 ? GatherLast(width, lines) : Balance(width, lines);
  }
}

float Offset(Side side, float room) {
  return side == Side::Start ? 0 : side == Side::Middle ? room / 2 : room;
}

}  // namespace text
