#pragma once

#include <optional>
#include <string_view>

#include "platform/core/component.h"
#include "platform/core/geometry.h"
#include "platform/draw/texture.h"

namespace ui {

inline constexpr uint32_t LayerMask(int layer) {
  return 1u << (static_cast<uint32_t>(layer) % 32);
}

// Shows the objects of its layers on the screen or in a texture. Its place is the middle of what it
// sees. Cameras draw in the order of their depth; a world without one shows its canvases anyway.
class Camera : public Component {
 public:
  float orthographic_size = 3.6f;  // half the height that it sees
  float depth = 0;
  uint32_t mask = ~0u;
  std::optional<Color> clear;  // none: what lies below stays
  draw::TexturePtr target;     // none: the screen

  // Draws once, at once, also while the camera is disabled.
  void Render();

  Vec2 ToWorld(Vec2 screen) const;
  Vec2 ToScreen(Vec2 world) const;
  Vec2 ViewSize() const;  // in the world's units
  Affine2 View() const;   // from the world to pixels

  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  int PixelWidth() const;
  int PixelHeight() const;
};

}  // namespace ui
