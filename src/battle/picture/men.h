#pragma once

#include "battle/picture/fallen.h"
#include "battle/picture/strategies.h"
#include "battle/picture/thickets.h"

namespace battle {

// Those who live: darker while the turn is not about them, in the dust that they raise, and the
// arrows that they let fly.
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
  float Told() const;  // 0..1: the script's turn is about somebody who is seen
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
