#pragma once

#include "data/live/coloa.h"
#include "wars/tiles/player_war_source.h"

// The war for the castle as its player's server tells it. It has no tiles to go to, no missions and
// no rankings by side: what asks for those does nothing here.
class CoLoaBattleDataSource : public PlayerWarSource {
 public:
  explicit CoLoaBattleDataSource(PlayerModel& player) : PlayerWarSource(player) {}

  void PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) override;
  void SetupBattleForce(int32_t roomId, const ForceData& forcesData, OnSuccess onResponse) override;
  void UseItem(int32_t itemId, const std::vector<int32_t>& options, OnSuccess onResponse) override;
  void BuyItem(int32_t shopId, int32_t quantity, int32_t cash, OnBought onResponse) override;
  size_t PopBattleNotifyMsg(std::string& msg) override {
    return live::CoLoa(player_).PopCoLoaWarNotifyMessage(msg);
  }

  void PullTop(int32_t, int32_t, int32_t, OnReply<TdcPullTopResponse>) override {}
  void GetTile(int32_t, int32_t, int64_t, OnReply<TdcGetTileResponse>) override {}
  void MoveTile(int32_t, int32_t, bool, int32_t, OnReply<TdcMoveResponse>) override {}
  void MakeMission(int32_t, int32_t, int32_t, OnSuccess) override {}

 private:
  const models::TileBattle& State() const override;
};
