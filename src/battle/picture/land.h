#pragma once

#include "battle/picture/scenery.h"

namespace battle {

// The field itself, what grows before it, and the mist beyond.
class LandPicture {
 public:
  explicit LandPicture(Scenery& scenery) : scenery_(scenery) {}

  void Load();
  void Release();
  void DrawGround() const;
  void DrawMist();
  void DrawNearGrass(const Affine2& place, Vec2 size_of_picture) const;

 private:
  Scenery& scenery_;
  const draw::Sprite* ground_ = nullptr;
  Series grass_, mist_;
  float mist_gone_ = 1;  // 0 while it hides somebody where the player looks
};

}  // namespace battle
