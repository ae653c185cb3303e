/*
 * Lets one formation data source serve two wars: each instance holds a title, a getter for its
 * battle state and a send function, and the overrides forward to these.
 */
#pragma once

#include "battle/formation/setup_activity_formation_ui.h"
#include "data/client_text.h"
#include "models/forward/battle.h"
#include "models/forward/tile_war.h"

// The army for the next ThanhDam or CoLoa war.
class WarForce : public ISetupActivityFormationDataSource {
 public:
  static WarForce& ThanhDam();
  static WarForce& CoLoa();

  std::string ForceTitle() override;
  int32_t Power() override;
  const DataHelper::Force& GetForcesData() override;
  void SendForce(const ForceData& force, OnSuccess sent) override;

 private:
  using OwnState = const models::TileBattle& (models::Battle::*)() const;
  using Send = void (*)(const ForceData& force, OnSuccess sent);
  // Private, so that instances come from ThanhDam and CoLoa.
  WarForce(ClientText<0> title, OwnState state, Send send)
      : title_(title), state_(state), send_(send) {}
  const models::TileBattle& State() const;

  ClientText<0> title_;
  OwnState state_;
  Send send_;
};
