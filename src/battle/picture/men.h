#pragma once

#include "battle/picture/fallen.h"
#include "battle/picture/strategies.h"
#include "battle/picture/thickets.h"

namespace battle {

// The living men, darker while the turn is not about them, with their dust and their arrows.
class MenPicture {
 public:
  MenPicture(Scenery& scenery, const SoldierPictures& soldiers, const StrategiesPicture& strategies,
             const ThicketsPicture& thickets, FallenPicture& fallen)
      : scenery_(scenery),
        soldiers_(soldiers),
        strategies_(strategies),
        thickets_(thickets),
        fallen_(fallen) {}

  void Load();
  void Collect();

 private:
  float Told() const;  // 1 while the turn is about somebody who is seen, 0 else
  void CollectMan(const SoldierUnit& unit, int number, float told);
  void CollectDust(const SoldierUnit& unit, int number);
  void CollectArrow(const SoldierUnit& archer, float since, float aside);

  Scenery& scenery_;
  const SoldierPictures& soldiers_;
  const StrategiesPicture& strategies_;
  const ThicketsPicture& thickets_;
  FallenPicture& fallen_;
  Series dust_, arrows_;
};

}  // namespace battle
