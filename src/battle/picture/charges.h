/*
 * Shows a charge of elephants with the dust behind them. Collect works everything out from the
 * scene's time and keeps nothing between calls, so it can be called for any moment of the scene.
 */
#pragma once

#include "battle/picture/soldier_pictures.h"

namespace battle {

// Elephants that run over a troop, before everybody else.
class ChargesPicture {
 public:
  ChargesPicture(Scenery& scenery, const SoldierPictures& soldiers)
      : scenery_(scenery), soldiers_(soldiers) {}

  // Until this has run the series is empty, and the elephants raise no dust.
  void Load() { dust_ = FindSeries("effect-dust"); }
  void Collect(const StrategyScene& effect);

 private:
  struct Charge;
  void CollectElephant(const StrategyScene& effect, const Charge& charge, float behind, float y);
  void CollectDust(const Charge& charge, float time, float behind, Vec2 up_to);

  Scenery& scenery_;
  const SoldierPictures& soldiers_;
  Series dust_;
};

}  // namespace battle
