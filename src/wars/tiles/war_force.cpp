#include "wars/tiles/war_force.h"

#include "calls/coloa_war.h"
#include "calls/tile_war.h"
#include "data/player/player_model.h"
#include "models/battle.h"
#include "models/heroes.h"
#include "models/tile_war.h"
#include "texts/battle.h"
#include "texts/wars.h"

WarForce& WarForce::ThanhDam() {
  static WarForce force(texts::TileWarForce, &models::Battle::Tdc, NET_SetupTDCWarForce);
  return force;
}
WarForce& WarForce::CoLoa() {
  static WarForce force(texts::CastleWarForce, &models::Battle::Coloa, NET_COLOA_SetupForces);
  return force;
}

const models::TileBattle& WarForce::State() const {
  return (Player().Battle().*state_)();
}
std::string WarForce::ForceTitle() {
  return title_();
}
std::string WarForce::BeforeItGoes() {
  return texts::WarForceIsLast();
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

// Of a war that he hasn't seen yet he has neither a room nor heroes there.
bool WarForce::HasEntered() const {
  return State().RoomId() > 0 && State().Heroes().Count() > 0;
}

void WarForce::Enter(std::function<void()> on) {
  if (HasEntered()) return on();
  OfferStronger(GameUI::Instance(),
                [this, on = std::move(on)] { OfferSoldiers(GameUI::Instance(), on); });
}
