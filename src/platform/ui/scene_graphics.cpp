/*
 * Draws one sprite around its pivot, mirrored on request, and gives its bounds by the same rule.
 */
#include "platform/ui/scene_graphics.h"

#include "platform/view/bind.h"
#include "platform/view/properties.h"

namespace ui {

Rect SpriteRenderer::Unflipped() const {
  if (sprite_ == nullptr) return {};
  const Vec2 size = sprite_->size, pivot = sprite_->pivot;
  // A pivot.y of 0 is the upper edge: 100 by 40 with pivot {0.5, 0.25} gives x from -50 to 50 and
  // y from -30 to 10.
  return {-pivot.x * size.x, (pivot.y - 1) * size.y, size.x, size.y};
}

Rect SpriteRenderer::Place() const {
  Rect rect = Unflipped();
  // From -20 to 80 becomes -80 to 20.
  if (flipped_) rect.x = -rect.x - rect.w;
  return rect;
}

void SpriteRenderer::Draw(draw::Canvas& canvas, const Affine2& place, float alpha) {
  if (sprite_ == nullptr) return;
  // The matrix mirrors both the picture and its place around the pivot; with Place() the place
  // would be turned twice.
  canvas.Draw(*sprite_, Unflipped(), flipped_ ? place * Affine2{-1, 0, 0, 1} : place,
              ColorAt(alpha), GetMaterial());
}

Rect SpriteRenderer::Reach() const {
  constexpr float kOutside = 24;
  const Rect rect = Place();
  return {rect.x - kOutside, rect.y - kOutside, rect.w + 2 * kOutside, rect.h + 2 * kOutside};
}

void SpriteRenderer::CopyFrom(const Component& sample, const Copies& copies) {
  Graphic::CopyFrom(sample, copies);
  sprite_ = static_cast<const SpriteRenderer&>(sample).sprite_;
  flipped_ = static_cast<const SpriteRenderer&>(sample).flipped_;
}

static const bool scene_graphics_words = view::AddProperties<SpriteRenderer>({
    {"sprite",
     [](Component& renderer, std::string_view value) {
       static_cast<SpriteRenderer&>(renderer).SetSprite(value);
       return true;
     }},
    {"flipped", view::SetBy<&SpriteRenderer::SetFlipped>},
});

UI_BIND(SpriteRenderer)

}  // namespace ui
