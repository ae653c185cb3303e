#pragma once

#include "platform/draw/sprite.h"
#include "platform/ui/graphic.h"

namespace ui {

// A sprite in a scene: in its natural size around its own pivot, whatever its object's rectangle.
// For what moves all the time.
class SpriteRenderer : public Graphic {
 public:
  void SetSprite(const draw::Sprite* sprite) { sprite_ = sprite; }
  void SetSprite(std::string_view name) { sprite_ = draw::FindSprite(name); }
  const draw::Sprite* GetSprite() const { return sprite_; }
  void SetFlipped(bool flipped) { flipped_ = flipped; }  // left is right

  void Draw(draw::Canvas& canvas, const Affine2& place, float alpha) override;
  Rect Reach() const override;
  bool Contains(Vec2 point) const override { return Place().Contains(point); }
  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  Rect Unflipped() const;
  Rect Place() const;
  const draw::Sprite* sprite_ = nullptr;
  bool flipped_ = false;
};

}  // namespace ui
