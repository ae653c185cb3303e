#pragma once

#include "battle/picture/strategies.h"

namespace battle {

// Sparks, clouds, fires and things that are thrown.
class FlashesPicture {
 public:
  FlashesPicture(Scenery& scenery, const StrategiesPicture& strategies)
      : scenery_(scenery), strategies_(strategies) {}

  void Load();
  void Collect();

 private:
  Scenery& scenery_;
  const StrategiesPicture& strategies_;
  std::array<Series, Flash::kKinds> pictures_;
};

}  // namespace battle
