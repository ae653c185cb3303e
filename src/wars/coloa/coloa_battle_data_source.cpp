/*
 * Gives the battle screens the castle war's state out of the player's own model and turns each
 * order into its NET_COLOA call, moving the callback on.
 */
#include "wars/coloa/coloa_battle_data_source.h"

#include "calls/coloa_war.h"
#include "data/player/player.h"

const models::TileBattle& CoLoaBattleDataSource::State() const {
  return player_.Battle().Coloa();
}

void CoLoaBattleDataSource::PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) {
  NET_COLOA_PullScript(scriptId, roomId, std::move(onResponse));
}
// The interface passes a room number first; it stays unnamed because this war's call takes the
// forces alone.
void CoLoaBattleDataSource::SetupBattleForce(int32_t, const ForceData& forcesData,
                                             OnSuccess onResponse) {
  NET_COLOA_SetupCombatForces(forcesData, std::move(onResponse));
}
void CoLoaBattleDataSource::UseItem(int32_t itemId, const std::vector<int32_t>& options,
                                    OnSuccess onResponse) {
  NET_COLOA_UseItem(itemId, options, std::move(onResponse));
}
void CoLoaBattleDataSource::BuyItem(int32_t shopId, int32_t quantity, int32_t cash,
                                    OnBought onResponse) {
  NET_COLOA_BuyItem(shopId, quantity, cash, std::move(onResponse));
}
