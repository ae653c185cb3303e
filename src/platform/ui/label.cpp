/*
 * Shows a text as a Graphic and lets named properties set its text and style. One text::Layout
 * holds text, style and box; the setters write to it and then call Changed and ResizeGroups, so
 * that groups around the label can follow its size. The box is fetched from the object's Transform
 * just before drawing, link lookups and bounds. The style words read into a copy of the style and
 * hand it to SetStyle, the same way that code takes.
 */
#include "platform/ui/label.h"

#include "platform/core/object.h"
#include "platform/ui/pointer.h"
#include "platform/ui/stage.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"
#include "platform/view/source.h"

namespace ui {

void Label::SetText(std::string_view text) {
  if (text == layout_.Text()) return;
  layout_.SetText(text);
  Changed();
  ResizeGroups();
}

// A colour in `style` does not last: OnHue puts the graphic's own colour back over it.
void Label::SetStyle(const text::Style& style) {
  if (style == layout_.GetStyle()) return;
  layout_.SetStyle(style);
  Changed();
  OnHue();
  ResizeGroups();
}

void Label::SetGradient(const std::optional<text::Gradient>& gradient) {
  text::Style style = Style();
  style.gradient = gradient;
  SetStyle(style);
}

// Outlines and little pictures keep their colours: only the letters take the graphic's.
void Label::OnHue() {
  Color color = GetColor();
  // Alpha stays out of the style, since Draw takes it from ColorAt; a change of alpha alone ends
  // at the comparison below.
  color.a = 255;
  if (color == layout_.GetStyle().color) return;
  text::Style style = layout_.GetStyle();
  style.color = color;
  // Goes straight to the layout: SetStyle itself calls OnHue, and a colour changes no sizes that
  // groups would have to follow.
  layout_.SetStyle(style);
}

Vec2 Label::Preferred(std::optional<float> width) const {
  return layout_.Preferred(width);
}

// Const, with a mutable layout_, because queries such as Reach need the current box too. Call it
// before reading anything from the layout that depends on the box.
void Label::FitBox() const {
  layout_.SetBox(GetObject().Place().LocalRect());
}

const text::Layout& Label::Layout() const {
  FitBox();
  return layout_;
}

std::optional<std::string> Label::LinkAt(Vec2 screen_position) const {
  PointerEvent event;
  event.position = screen_position;
  event.camera = Stage::Instance().CameraOf(GetObject());
  const bool on_canvas = GetObject().GetAbove<Canvas>() != nullptr;
  return Layout().LinkAt(event.In(GetObject()) / (on_canvas ? 1 : SceneUnit()));
}

void Label::Draw(draw::Canvas& canvas, const Affine2& place, float alpha) {
  FitBox();
  Color color;
  color.a = ColorAt(alpha).a;
  if (layout_.Draw(canvas, place, color, GetMaterial())) Stays();
}

// Texts may be longer than their box.
Rect Label::Reach() const {
  FitBox();
  const Rect box = GetObject().Place().LocalRect();
  const Rect text = layout_.Bounds();
  // The union of box and text with 8 to spare on each side. A box from 0 to 100 with a text from
  // -5 to 115 gives left -13 and a width of 115 + 8 + 13 = 136.
  const float left = std::min(box.x, text.x) - 8, low = std::min(box.y, text.y) - 8;
  return {left, low, std::max(box.x + box.w, text.x + text.w) + 8 - left,
          std::max(box.y + box.h, text.y + text.h) + 8 - low};
}

void Label::CopyFrom(const Component& sample, const Copies& copies) {
  Graphic::CopyFrom(sample, copies);
  const auto& other = static_cast<const Label&>(sample);
  layout_.SetStyle(other.layout_.GetStyle());
  layout_.SetText(other.layout_.Text());
}

namespace {

// A word for one value of the style.
template <auto Member>
bool SetStyleValue(Component& component, std::string_view value) {
  auto& label = static_cast<Label&>(component);
  text::Style style = label.Style();
  // `style` is a copy, so a value that can't be read leaves the label as it was.
  if (!view::ReadText(value, style.*Member)) return false;
  label.SetStyle(style);
  return true;
}

template <auto Set>
bool ChangeStyle(Component& component, std::string_view value) {
  auto& label = static_cast<Label&>(component);
  text::Style style = label.Style();
  if (!Set(style, value)) return false;
  label.SetStyle(style);
  return true;
}

// "left", "top-left", "center", "bottom-right": what is not said is in the middle.
bool ReadAlign(text::Style& style, std::string_view value) {
  using text::Side;
  // Both start in the middle and each word moves one of them: "top-left" sets both to Start, while
  // "left" alone leaves `down` in the middle.
  style.across = style.down = Side::Middle;
  for (const std::string_view side : view::SplitList(value, '-')) {
    if (side == "left" || side == "right") {
      style.across = side == "left" ? Side::Start : Side::End;
    } else if (side == "top" || side == "bottom") {
      style.down = side == "top" ? Side::Start : Side::End;
    } else if (side != "center") {
      return false;
    }
  }
  return true;
}

bool ReadGradient(text::Style& style, std::string_view value) {
  const std::vector<std::string_view> colors = view::SplitList(value);
  Color c[4];
  if (colors.size() != 2 && colors.size() != 4) return false;
  for (size_t i = 0; i < colors.size(); ++i) {
    if (!view::ReadText(colors[i], c[i])) return false;
  }
  // Two colours are doubled, the first for the first pair and the second for the last; four are
  // taken in the order given.
  style.gradient = colors.size() == 2 ? text::Gradient{c[0], c[0], c[1], c[1]}
                                      : text::Gradient{c[0], c[1], c[2], c[3]};
  return true;
}

}  // namespace

static const bool label_words = view::AddProperties<Label>({
    {"text", view::SetBy<&Label::SetText>},
    {"font", SetStyleValue<&text::Style::font>},
    {"font-size", SetStyleValue<&text::Style::size>},
    {"bold", SetStyleValue<&text::Style::bold>},
    {"italic", SetStyleValue<&text::Style::italic>},
    {"rich", SetStyleValue<&text::Style::rich>},
    {"wrap", SetStyleValue<&text::Style::wrap>},
    {"line-height", SetStyleValue<&text::Style::line_height>},
    {"lines", SetStyleValue<&text::Style::max_lines>},
    {"full-lines", SetStyleValue<&text::Style::full_lines>},
    {"outline", SetStyleValue<&text::Style::outline>},
    {"outline-color", SetStyleValue<&text::Style::outline_color>},
    {"shadow", SetStyleValue<&text::Style::shadow>},
    {"shadow-color", SetStyleValue<&text::Style::shadow_color>},
    {"align", ChangeStyle<ReadAlign>},
    {"gradient", ChangeStyle<ReadGradient>},
});

UI_BIND(Label)

}  // namespace ui
