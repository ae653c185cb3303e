#pragma once

#include <optional>
#include <vector>

#include "battle/playback/config.h"
#include "framework/object_pool.h"
#include "platform/draw/sprite.h"

namespace battle {

// Soldiers who stand in ranks on a screen, copied from a sample of each kind: SoldierSamples.view.
class SoldierFigures {
 public:
  void Copy(const Refs<Object>& samples);  // by type, from 1 on
  // Lines up this many figures of a kind around the middle of their troop.
  std::vector<Ref<Object>> LineUp(Object& troop, int32_t type, int figures);
  void Dismiss(int32_t type, std::vector<Ref<Object>>& units);

 private:
  std::optional<draw::SharedAtlases> atlases_;
  std::vector<ObjectPool<Object>> pools_;
};

// Where so many figures of a kind stand around the middle of their troop, the hindmost first.
struct StandingPlace {
  Vec2 at;
  int lane;
};
std::vector<StandingPlace> StandingPlaces(int figures, const SoldierFormationConfig& formation);

}  // namespace battle
