#include "wars/tiles/war_force.h"

#include "calls/coloa_war.h"
#include "calls/tile_war.h"
#include "data/player/player_model.h"
#include "models/battle.h"
#include "models/heroes.h"
#include "models/tile_war.h"
#include "texts/wars.h"

WarForce& WarForce::ThanhDam() {
  static WarForce force([] { return std::string(texts::TileWarForce()); },
                        []() -> const models::TileBattle& { return Player().Battle().Tdc(); },
                        [](const ForceData& troops, OnSuccess sent) {
                          NET_SetupTDCWarForce(troops, std::move(sent));
                        });
  return force;
}

WarForce& WarForce::CoLoa() {
  static WarForce force([] { return std::string(texts::CastleWarForce()); },
                        []() -> const models::TileBattle& { return Player().Battle().Coloa(); },
                        [](const ForceData& troops, OnSuccess sent) {
                          NET_COLOA_SetupForces(troops, std::move(sent));
                        });
  return force;
}

int32_t WarForce::Power() {
  return state_().Power();
}
const DataHelper::Force& WarForce::GetForcesData() {
  return state_().Force();
}
battle::Heroes WarForce::GetListHeroes() {
  return Player().Heroes().Heroes_().Values();
}
void WarForce::SendForce(const ForceData& force, OnSuccess sent) {
  send_(force, std::move(sent));
}

// Of a war that he hasn't seen yet he has neither a room nor heroes there.
void WarForce::Enter(std::function<void()> on) {
  const bool came = state_().RoomId() > 0 && state_().Heroes().Count() > 0;
  came ? on() : OfferSoldiers(GameUI::Instance(), std::move(on));
}
