#pragma once

#include <map>

#include "battle/picture/scenery.h"

namespace battle {

// The camps that men build, and the fires before those at the sides of the field.
class CampsPicture {
 public:
  explicit CampsPicture(Scenery& scenery) : scenery_(scenery) {}

  void Load();
  void Collect();

 private:
  void CollectTents();
  void CollectFires();
  bool IsClear(Vec2 fire) const;

  struct Standing {
    bool stands = false;
    float since = 1;  // seconds since it was built or taken down
  };

  Scenery& scenery_;
  const draw::Sprite* camps_[2] = {nullptr, nullptr};  // by army colour
  Series dust_, fire_, smoke_;
  std::map<const Camp*, Standing> stand_;
  float burns_[2] = {1, 1};  // how high the left and the right fire burn
};

}  // namespace battle
