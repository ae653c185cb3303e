#pragma once

#include <string>
#include <string_view>

#include "platform/draw/sprite.h"
#include "platform/ui/graphic.h"

namespace ui {

// A sprite over the object's rectangle: in nine parts when it has a border, else stretched.
class Image : public Shape {
 public:
  // An image without a sprite draws nothing, but still takes the pointer.
  void SetSprite(const draw::Sprite* sprite);
  void SetSprite(std::string_view name);  // when it is missing, looked for again once shown
  const draw::Sprite* GetSprite() const;

  void SetNativeSize();

  using Fill = draw::Mesh::Fill;
  void SetFill(Fill fill);
  Fill GetFill() const { return look_.fill; }
  void SetFillAmount(float amount);  // limited to 0..1
  float FillAmount() const { return look_.amount; }

  void SetTiled(bool tiled);
  // Keeps the sprite's proportions inside the rectangle.
  void SetKeepsShape(bool keeps);

  void SetPlain(bool plain);  // no sprite but one colour
  void SetRound(bool round);  // only the circle in its middle

  Vec2 Preferred(std::optional<float> width) const override;
  void OnEnabled() override;
  void Draw(draw::Canvas& canvas, const Affine2& place, float alpha) override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 protected:
  void Build(draw::Mesh& mesh, const Rect& rect) override;

 private:
  struct Look {
    const draw::Sprite* sprite = nullptr;
    std::string missing;  // the name, until it is loaded
    Fill fill = Fill::All;
    float amount = 1;
    bool tiled = false;
    bool keeps_shape = false;
    bool plain = false;  // without a sprite: one colour
    bool round = false;
  };
  Look look_;
  draw::TexturePtr built_texture_;
};

// A texture, or a part of it: downloaded pictures, what a camera has drawn.
class RawImage : public Shape {
 public:
  void SetTexture(draw::TexturePtr texture);
  const draw::TexturePtr& GetTexture() const { return texture_; }
  // In parts of the texture, from its lower left corner.
  void SetPart(const Rect& part);
  const Rect& Part() const { return part_; }
  void SetNativeSize();

  void CopyFrom(const Component& sample, const Copies& copies) override;

 protected:
  void Build(draw::Mesh& mesh, const Rect& rect) override;

 private:
  draw::TexturePtr texture_;
  Rect part_{0, 0, 1, 1};
};

}  // namespace ui
