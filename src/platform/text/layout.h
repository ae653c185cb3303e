#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/core/geometry.h"
#include "platform/draw/canvas.h"

namespace text {

enum class Side : uint8_t { Start, Middle, End };  // left and top, middle, right and bottom

// Over each letter; multiplied with its colour.
struct Gradient {
  Color upper_left, upper_right, lower_left, lower_right;
  friend bool operator==(const Gradient&, const Gradient&) = default;
};

// How a label is written, before its tags say otherwise.
struct Style {
  std::string font = "body";
  float size = 22;
  Color color;
  bool bold = false;
  bool italic = false;
  bool rich = true;  // without: tags are text like any other
  bool wrap = true;
  Side across = Side::Start;
  Side down = Side::Start;
  float line_height = 1;    // of the font's own
  int max_lines = 0;        // 0: any; else the last one ends with "…" when there is more
  bool full_lines = false;  // also when that leaves a word alone on the last one
  float outline = 0;        // how far it reaches beyond the letters
  Color outline_color{0x23, 0x14, 0x0F, 255};
  Vec2 shadow;  // distance, y up; 0 is none
  Color shadow_color{0x23, 0x14, 0x0F, 160};
  std::optional<Gradient> gradient;
  friend bool operator==(const Style&, const Style&) = default;
};

// A text in its place. A label keeps one, sets it as often as it likes (what has not changed costs
// nothing) and draws it every frame. A copy is set anew.
//
// Tags: <color=#RRGGBB|#RRGGBBAA|name>, <b>, <i>, <u>, <size=n|n%|+n>, <sprite=n>, <link="id">,
// <line-height=n|n%>, <br>. They nest; broken and unclosed ones never fail and hold to the end.
class Layout {
 public:
  Layout();
  Layout(const Layout& other);
  Layout& operator=(const Layout& other);
  ~Layout();

  void SetText(std::string_view text);
  void SetStyle(const Style& style);
  void SetBox(const Rect& box);  // in the label's own coordinates; lines wrap at its width
  const std::string& Text() const { return text_; }
  const Style& GetStyle() const { return style_; }

  // The room that the text would like: in one piece, or wrapped at `width`. Needs no box.
  Vec2 Preferred(std::optional<float> width = std::nullopt) const;
  // The room that the text takes in its box.
  Rect Bounds() const;
  int Lines() const;

  // The id of the link there; none when there is none.
  std::optional<std::string> LinkAt(Vec2 point) const;

  // Where a caret stands; `position` is in bytes of a text that is not rich.
  Rect CaretAt(size_t position) const;
  size_t PositionAt(Vec2 point) const;

  // False when the next picture of the same will look better.
  bool Draw(draw::Canvas& canvas, const Affine2& place, Color color = {},
            const draw::Material* material = nullptr) const;

 private:
  struct Work;
  class Writer;
  Work& Shaped() const;
  Work& Placed() const;
  void Build(float sharp) const;

  std::string text_;
  Style style_;
  Rect box_;
  mutable std::unique_ptr<Work> work_;
};

// A rich text without its tags.
std::string PlainText(std::string_view rich);

}  // namespace text
