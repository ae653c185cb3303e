#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/text/layout.h"
#include "platform/ui/graphic.h"

namespace ui {

// A text in its rectangle; see text::Layout for the tags that it may hold.
class Label : public Graphic {
 public:
  void SetText(std::string_view text);
  const std::string& Text() const { return layout_.Text(); }

  // Font, size, alignment, outline ... Its colour is the graphic's.
  const text::Style& Style() const { return layout_.GetStyle(); }
  void SetStyle(const text::Style& style);
  void SetGradient(const std::optional<text::Gradient>& gradient);

  // The room that the text takes at a width, or on one line; also of a label that is not shown.
  Vec2 Preferred(std::optional<float> width) const override;
  float PreferredWidth() const { return Preferred(std::nullopt).x; }
  float PreferredHeight(float width) const { return Preferred(width).y; }

  // The id of the link under a point of the screen; none where there is none.
  std::optional<std::string> LinkAt(Vec2 screen_position) const;

  // In the label's own coordinates, for carets and effects.
  const text::Layout& Layout() const;

  void Draw(draw::Canvas& canvas, const Affine2& place, float alpha) override;
  Rect Reach() const override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 protected:
  void OnHue() override;

 private:
  void FitBox() const;
  mutable text::Layout layout_;
};

}  // namespace ui
