#pragma once

#include "battle/picture/fallen.h"

namespace battle {

// The reeds where wings lie in wait, and those who break out of them.
class ThicketsPicture {
 public:
  ThicketsPicture(Scenery& scenery, const SoldierPictures& soldiers, const FallenPicture& fallen)
      : scenery_(scenery), soldiers_(soldiers), fallen_(fallen) {}

  void Load();
  void Collect();
  void CollectHidden(const SoldierUnit& unit, const draw::Sprite* stands, int number) const;

 private:
  void CollectReeds(Vec2 middle, size_t number);
  float Trodden(Vec2 reeds) const;
  void CollectLeaves(Item plant, float outward, float part);

  Scenery& scenery_;
  const SoldierPictures& soldiers_;
  const FallenPicture& fallen_;
  Series reeds_, leaves_;
  const draw::Sprite* floor_ = nullptr;
  std::vector<Vec2> middles_;
};

}  // namespace battle
