/*
 * Serves the formation screen for two kinds of war through one class, which differ in title,
 * battle state and the call that sends the army.
 */
#include "wars/tiles/war_force.h"

#include "calls/coloa_war.h"
#include "calls/tile_war.h"
#include "data/player/player.h"
#include "models/battle.h"
#include "models/tile_war.h"
#include "texts/wars.h"

WarForce& WarForce::ThanhDam() {
  // Built on the first call and kept until the program ends.
  static WarForce force(texts::TileWarForce, &models::Battle::Tdc, NET_SetupTDCWarForce);
  return force;
}
WarForce& WarForce::CoLoa() {
  static WarForce force(texts::CastleWarForce, &models::Battle::Coloa, NET_COLOA_SetupForces);
  return force;
}

const models::TileBattle& WarForce::State() const {
  // Looked up anew on every call, so no copy goes stale.
  return (Player().Battle().*state_)();
}
std::string WarForce::ForceTitle() {
  return title_();
}
int32_t WarForce::Power() {
  return State().Power();
}
const DataHelper::Force& WarForce::GetForcesData() {
  return State().Force();
}
void WarForce::SendForce(const ForceData& force, OnSuccess sent) {
  send_(force, std::move(sent));
}
