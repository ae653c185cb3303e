/*
 * Works out a text in steps and keeps each result until something it rests on changes: the shaped
 * paragraph, its lines in the box, and the meshes for one scale. The setters just mark results as
 * stale; the const methods catch up through Shaped and Placed, and Draw calls Build when the
 * meshes no longer fit. Questions about links, carets and bounds walk the same lines with the same
 * pen as the drawing does. Since y points up, lines are counted down from the upper edge of the
 * box.
 */
#include "platform/text/layout.h"

#include "platform/draw/glyph_page.h"
#include "platform/text/glyphs.h"
#include "platform/text/paragraph.h"

namespace text {
namespace {

// How much a drawn scale may differ while it keeps changing, before the letters are made anew.
constexpr float kTooSmall = 0.6f, kTooLarge = 1.3f;

}  // namespace

// What was worked out, each step from the one before.
struct Layout::Work {
  Paragraph paragraph;
  int fonts = 0;  // 0: nothing is up to date

  // Broken for the width of the box; they hold while `placed` is true.
  Paragraph::Lines lines;
  bool placed = false;

  // Limits are 0 or more, so -1 matches none and forces a new measurement.
  float measured_width = -1;
  Vec2 measured;

  // One mesh, and one more for each further picture that inline sprites come from.
  std::vector<draw::Mesh> meshes;
  float sharp = 0;  // pixels per unit for which the letters were made; 0: none were
  float last_scale = 0;
  // The generation of the glyph page that the meshes' picture coordinates belong to.
  int generation = 0;

  float LeftOf(const Paragraph::Line& line, const Rect& box, Side across) const {
    return box.x + Offset(across, box.w - line.width);
  }
  // The upper edge of the block of lines; a line's baseline is subtracted from it.
  float Top(const Rect& box, Side down) const {
    return box.y + box.h - Offset(down, box.h - lines.size.y);
  }
};

Layout::Layout() = default;
// The copy starts without work and shapes its text when first asked.
Layout::Layout(const Layout& other) : text_(other.text_), style_(other.style_), box_(other.box_) {}
Layout::~Layout() = default;
// Goes through the setters, so that whatever is equal on both sides keeps its work.
Layout& Layout::operator=(const Layout& other) {
  SetText(other.text_);
  SetStyle(other.style_);
  SetBox(other.box_);
  return *this;
}

void Layout::SetText(std::string_view text) {
  if (text == text_) return;
  text_ = text;
  // Shaped will see a different revision and shape anew, which makes Placed break the lines anew,
  // which in turn makes Draw build new meshes.
  if (work_) work_->fonts = 0;
}

void Layout::SetStyle(const Style& style) {
  if (style == style_) return;
  style_ = style;
  if (work_) work_->fonts = 0;
}

void Layout::SetBox(const Rect& box) {
  if (box == box_) return;
  if (work_) {
    const bool same_size = box.w == box_.w && box.h == box_.h;
    // Moving the box leaves the line breaks as they are. The meshes hold places that include the
    // box's corner, so they are given up in either case.
    work_->placed = work_->placed && same_size;
    work_->sharp = 0;
  }
  box_ = box;
}

Layout::Work& Layout::Shaped() const {
  if (!work_) work_ = std::make_unique<Work>();
  if (work_->fonts != FontRevision()) {
    work_->fonts = FontRevision();
    Shape(text_, style_, work_->paragraph);
    // Lines and measurement both come from the paragraph just replaced.
    work_->placed = false;
    work_->measured_width = -1;
  }
  return *work_;
}

Layout::Work& Layout::Placed() const {
  Work& work = Shaped();
  if (!work.placed) {
    work.placed = true;
    // Meshes of the former lines must not be drawn again.
    work.sharp = 0;
    work.paragraph.BreakFor(style_, box_.w, work.lines);
  }
  return work;
}

Vec2 Layout::Preferred(std::optional<float> width) const {
  Work& work = Shaped();
  // A limit of 0 stands for one piece: without wrapping, without a width, or with one of 0 or
  // less. The greatest number of lines counts just when there is a limit.
  const float limit = style_.wrap ? std::max(width.value_or(0), 0.0f) : 0;
  if (work.measured_width != limit) {
    // Separate from the lines in the box, which a measurement must not disturb. All layouts share
    // it, so the size is copied out before another one measures.
    static Paragraph::Lines lines;  // keeps its room
    work.paragraph.Break(limit, limit > 0 ? style_.max_lines : 0, lines);
    work.measured_width = limit;
    work.measured = lines.size;
  }
  return work.measured;
}

Rect Layout::Bounds() const {
  const Work& work = Placed();
  const Vec2 size = work.lines.size;
  // A rectangle starts at its lower left corner, hence the height is taken off the top.
  return {box_.x + Offset(style_.across, box_.w - size.x), work.Top(box_, style_.down) - size.y,
          size.x, size.y};
}

int Layout::Lines() const {
  return static_cast<int>(Placed().lines.list.size());
}

std::optional<std::string> Layout::LinkAt(Vec2 point) const {
  const Work& work = Placed();
  const Paragraph& paragraph = work.paragraph;
  if (paragraph.marked.links.empty()) return std::nullopt;
  const float top = work.Top(box_, style_.down);
  for (const Paragraph::Line& line : work.lines.list) {
    const float baseline = top - line.baseline;
    if (point.y > baseline + line.ascent || point.y < baseline - line.descent) continue;
    float pen = work.LeftOf(line, box_, style_.across);
    for (size_t i = line.from; i < line.to; ++i) {
      const Paragraph::Letter& letter = paragraph.letters[i];
      const int link = paragraph.SpanOf(letter).look.link;
      // The right edge belongs to the next letter, so that a point between two letters hits one of
      // them.
      if (link >= 0 && point.x >= pen && point.x < pen + letter.advance) {
        return paragraph.marked.links[static_cast<size_t>(link)];
      }
      pen += letter.advance;
    }
  }
  return std::nullopt;
}

// Finds the line whose bytes hold the position, then adds the advances of the letters before it.
// In "ab\ncd" position 2 stands behind the "b", and position 3 at the start of the second line.
// The result has no width and is as high as its line.
Rect Layout::CaretAt(size_t position) const {
  const Work& work = Placed();
  const auto& letters = work.paragraph.letters;
  const float top = work.Top(box_, style_.down);
  const auto& lines = work.lines.list;
  for (size_t n = 0; n < lines.size(); ++n) {
    const Paragraph::Line& line = lines[n];
    const bool is_last = n + 1 == lines.size();
    // The last line can be an empty one, behind all letters.
    const size_t next = is_last ? letters.size() : lines[n + 1].from;
    const size_t end = next < letters.size() ? letters[next].begin : text_.size();
    // Behind a line's end the caret stands at the start of the next one.
    if (position >= end && !is_last) continue;
    float pen = work.LeftOf(line, box_, style_.across);
    for (size_t i = line.from; i < line.to && letters[i].begin < position; ++i) {
      if (!letters[i].new_line) pen += letters[i].advance;
    }
    return {pen, top - line.baseline - line.descent, 0, line.ascent + line.descent};
  }
  return {};
}

// The reverse of CaretAt. Points above the first line count for the first, points below the last
// line for the last.
size_t Layout::PositionAt(Vec2 point) const {
  const Work& work = Placed();
  const auto& letters = work.paragraph.letters;
  const float top = work.Top(box_, style_.down);
  const auto& lines = work.lines.list;
  size_t n = 0;
  while (n + 1 < lines.size() && point.y < top - lines[n].baseline - lines[n].descent) ++n;
  const Paragraph::Line& line = lines[n];
  float pen = work.LeftOf(line, box_, style_.across);
  for (size_t i = line.from; i < line.to; ++i) {
    // The position behind the last letter of a line is the start of the next line, where the caret
    // would jump. So the last letter gives its own beginning, wherever it is hit.
    const bool ends_line = letters[i].new_line || (i + 1 == line.to && n + 1 < lines.size());
    // The nearer edge wins: for a letter 10 wide at 20, a point at 24 gives its beginning, one at
    // 26 goes on to the next letter.
    if (point.x < pen + letters[i].advance / 2 || ends_line) return letters[i].begin;
    pen += letters[i].advance;
  }
  return text_.size();
}

// Puts the pictures of a layout's letters into its meshes, sharp for one scale.
class Layout::Writer {
 public:
  // Needs lines that are placed and a `sharp` above 0. It holds references into the layout and
  // must not outlive the call to Build.
  Writer(const Layout& layout, float sharp)
      : layout_(layout),
        style_(layout.style_),
        work_(*layout.work_),
        paragraph_(work_.paragraph),
        sharp_(sharp),
        pixel_(1 / sharp) {}

  void Write() {
    // From back to front: shadow, outline, then the letters themselves. The shadow is also widened
    // by the outline.
    if (style_.shadow != Vec2{} && style_.shadow_color.a > 0) {
      WriteBehind(style_.shadow, style_.shadow_color);
    }
    if (style_.outline > 0) WriteBehind({}, style_.outline_color);
    EachLetter([this](const Paragraph::Letter& letter, Vec2 pen) {
      const Span& span = paragraph_.SpanOf(letter);
      if (span.sprite >= 0) return AddSprite(span, pen);
      // Shade changes the last four vertices of the first mesh, so it must follow at once, and
      // just when AddGlyph has added some.
      if (AddGlyph(letter, pen, 0, span.look.color) && style_.gradient) Shade(letter, pen);
      if (span.look.underline && !letter.new_line) Underline(letter, pen);
    });
  }

 private:
  // Calls `write(letter, pen)` for all letters in their places; the pen stands on the baseline.
  template <class F>
  void EachLetter(const F& write) const {
    const float top = work_.Top(layout_.box_, style_.down);
    for (const Paragraph::Line& line : work_.lines.list) {
      // Baselines are set on whole pixels: at 2 pixels a unit, 10.3 becomes 20.6, then 21, and so
      // 10.5 units.
      Vec2 pen{work_.LeftOf(line, layout_.box_, style_.across),
               std::round((top - line.baseline) * sharp_) * pixel_};
      for (size_t i = line.from; i < line.to; ++i) {
        write(paragraph_.letters[i], pen);
        pen.x += paragraph_.letters[i].advance;
      }
      if (line.shortened) {
        Paragraph::Letter points = paragraph_.ellipsis;
        // The ellipsis looks like the last letter that was kept; on a line without letters it
        // takes the first span.
        points.span = line.to > line.from ? paragraph_.letters[line.to - 1].span : 0;
        write(points, pen);
      }
    }
  }

  void WriteBehind(Vec2 shift, Color color) {
    EachLetter([&](const Paragraph::Letter& letter, Vec2 pen) {
      if (paragraph_.SpanOf(letter).sprite < 0) AddGlyph(letter, pen, style_.outline, color, shift);
    });
  }

  // False when there is nothing to be seen of the letter.
  bool AddGlyph(const Paragraph::Letter& letter, Vec2 pen, float outline, Color color,
                Vec2 shift = {}) {
    if (letter.space || letter.glyph == 0 || !paragraph_.default_face) return false;
    const Look& look = paragraph_.SpanOf(letter).look;
    const Face* face = FaceByNumber(letter.face);
    // The pen is rounded to quarters of a pixel, so that one letter needs at most four pictures
    // for its places. 20.6 pixels make 82 quarters: 20 whole and quarter 2. Rounding down keeps
    // the quarter between 0 and 3 left of zero, too: -1 gives -1 whole and quarter 3.
    const float quarters = std::round((pen.x + letter.shift.x) * sharp_ * 4);
    const float whole = std::floor(quarters / 4);
    GlyphKey key;
    key.face = face;
    key.glyph = letter.glyph;
    key.size = look.size * sharp_;
    key.quarter = static_cast<int>(quarters - whole * 4);
    key.outline = outline * sharp_;
    // A face that is bold or italic by itself must not be made so twice.
    key.bold = look.bold && !face->bold;
    key.italic = look.italic && !face->italic;
    const Glyph& glyph = FindGlyph(key);
    if (glyph.width == 0) return false;
    const float x = whole + glyph.left + shift.x * sharp_;
    const float y = std::round((pen.y + letter.shift.y) * sharp_) + glyph.top + shift.y * sharp_;
    const float left = x * pixel_, right = (x + glyph.width) * pixel_;
    const float high = y * pixel_, low = (y - glyph.height) * pixel_;
    const float u = glyph.x, v = glyph.y, u2 = u + glyph.width, v2 = v + glyph.height;
    draw::Mesh& mesh = work_.meshes.front();
    mesh.has_shapes = true;
    // Shade counts on this order: lower left, upper left, upper right, lower right. The picture's
    // v grows downwards while y grows upwards.
    mesh.vertices.push_back({{left, low}, {u, v2}, color, 0, 0, 255});
    mesh.vertices.push_back({{left, high}, {u, v}, color, 0, 255, 255});
    mesh.vertices.push_back({{right, high}, {u2, v}, color, 255, 255, 255});
    mesh.vertices.push_back({{right, low}, {u2, v2}, color, 255, 0, 255});
    return true;
  }

  // The gradient over the last letter: from the foot to the head of a capital, so that all letters
  // of a line change alike.
  void Shade(const Paragraph::Letter& letter, Vec2 pen) {
    const Gradient& g = *style_.gradient;
    const float height = FaceByNumber(letter.face)->capitals * paragraph_.SpanOf(letter).look.size;
    draw::Vertex* corner = &work_.meshes.front().vertices.back() - 3;
    for (const auto& [low, high] : {std::pair(g.lower_left, g.upper_left),
                                    {g.lower_left, g.upper_left},
                                    {g.lower_right, g.upper_right},
                                    {g.lower_right, g.upper_right}}) {
      // 0 on the baseline, 1 at the height of a capital: with the pen at 100 and capitals 20 high,
      // a corner at 115 gets 0.75. Corners beyond either end keep the colour of that end.
      const float share = std::clamp((corner->at.y - pen.y) / height, 0.0f, 1.0f);
      corner->color = corner->color * Mix(low, high, share);
      ++corner;
    }
  }

  void Underline(const Paragraph::Letter& letter, Vec2 pen) {
    if (!paragraph_.default_face) return;
    // Letters may come from other faces; the default face keeps the line at one height and
    // thickness across them. Each letter draws the piece under its own advance.
    const Face& face = *paragraph_.default_face;
    const Look& look = paragraph_.SpanOf(letter).look;
    // Never thinner than a pixel: 0.4 would round to 0 and vanish.
    const float width = std::max(std::round(face.line_width * look.size * sharp_), 1.0f);
    const float high = std::round((pen.y + face.underline * look.size) * sharp_);
    Color faint = look.color;  // beside the letters, not as strong as they are
    faint.a = static_cast<uint8_t>(faint.a * 0.35f);
    work_.meshes.front().AddSolid({pen.x, (high - width) * pixel_, letter.advance, width * pixel_},
                                  faint);
  }

  void AddSprite(const Span& span, Vec2 pen) {
    const draw::Sprite* sprite = InlineSprite(span.sprite);
    if (sprite == nullptr) return;
    std::vector<draw::Mesh>& meshes = work_.meshes;
    // Looks for the mesh that already uses this sprite's picture, or one that has none yet; a mesh
    // can hold just one.
    size_t n = 0;
    while (n < meshes.size() && meshes[n].texture && meshes[n].texture != sprite->texture) ++n;
    if (n == meshes.size()) meshes.emplace_back();
    Rect place = SpritePlace(*sprite, span.look.size);
    place.x += pen.x;
    place.y += pen.y;
    // White passes on no tint, just the alpha of the label's own colour.
    meshes[n].AddSprite(*sprite, place, {255, 255, 255, style_.color.a});
  }

  const Layout& layout_;
  const Style& style_;
  Work& work_;
  const Paragraph& paragraph_;
  const float sharp_, pixel_;  // pixels a unit, units a pixel
};

// Called by Draw after Placed, so the work exists and its lines are up to date.
void Layout::Build(float sharp) const {
  Work& work = *work_;
  work.sharp = sharp;
  // Noted before any letter is looked up: if the page moves on while the meshes are written, the
  // next Draw sees the difference and builds again.
  work.generation = draw::GlyphPage::Instance().Generation();
  // Letters and underlines go to the first mesh, so there must be one.
  if (work.meshes.empty()) work.meshes.emplace_back();
  for (draw::Mesh& mesh : work.meshes) mesh.Clear();
  Writer(*this, sharp).Write();
}

bool Layout::Draw(draw::Canvas& canvas, const Affine2& place, Color color,
                  const draw::Material* material) const {
  if (text_.empty() || color.a == 0) return true;
  Work& work = Placed();
  const Affine2 to_pixels = canvas.View() * place;
  // The root of the determinant is the mean of both directions: 2 across and 8 up give 4. A
  // mirrored place has a negative one, hence abs.
  const float scale = std::sqrt(std::abs(to_pixels.a * to_pixels.d - to_pixels.b * to_pixels.c));
  // Written this way round to catch NaN as well as 0.
  if (!(scale > 0)) return true;
  // While a label grows or shrinks its letters are stretched; once it rests they are made sharp.
  const bool rests = scale == work.last_scale;
  work.last_scale = scale;
  // At rest the scale must match to a thousandth. While it changes, letters made for 2 serve from
  // 1.2 to 2.6, which spares new pictures in each frame.
  const bool fits =
      work.sharp > 0 && (rests ? std::abs(scale - work.sharp) < scale * 0.001f
                               : scale > work.sharp * kTooSmall && scale < work.sharp * kTooLarge);
  if (!fits || work.generation != draw::GlyphPage::Instance().Generation()) Build(scale);
  for (const draw::Mesh& mesh : work.meshes) {
    canvas.DrawSharp(mesh, place, work.sharp, color, material);
  }
  // False while the letters are stretched. Another Draw at the same scale counts as rest and makes
  // them sharp.
  return std::abs(scale - work.sharp) < scale * 0.001f;
}

}  // namespace text
