#pragma once

#include "data/live/coloa.h"
#include "models/forward/tile_war.h"
#include "wars/tiles/data_sources.h"

// The war for the castle as its player's server tells it. It has no tiles to go to, no missions and
// no rankings by side.
class CoLoaBattleDataSource : public ITileBattleDataSource {
 public:
  explicit CoLoaBattleDataSource(PlayerState& player) : ITileBattleDataSource(player) {}

  void PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) override;
  void SetupBattleForce(int32_t roomId, const ForceData& forcesData, OnSuccess onResponse) override;
  void UseItem(int32_t itemId, const std::vector<int32_t>& options, OnSuccess onResponse) override;
  void BuyItem(int32_t shopId, int32_t quantity, int32_t cash, OnBought onResponse) override;
  size_t PopBattleNotifyMsg(std::string& msg) override {
    return live::CoLoa(player_).PopCoLoaWarNotifyMessage(msg);
  }

 private:
  const models::TileBattle& State() const override;
};
