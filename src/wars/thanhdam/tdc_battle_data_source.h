/*
 * Declares the source from which the tile battle screens get their data and through which they
 * send the player's actions in this war. The base class is given the player, and the overrides
 * supply the requests, the notices and the battle state that belong to this war.
 */
#pragma once

#include "data/live/thanh_dam.h"
#include "models/forward/tile_war.h"
#include "wars/tiles/data_sources.h"

// The ThanhDam war as its player's server tells it.
class TDCBattleDataSource : public ITileBattleDataSource {
 public:
  explicit TDCBattleDataSource(PlayerState& player) : ITileBattleDataSource(player) {}

  // Either reason is enough: what the base class finds, or the flag in the live data that this war
  // is being viewed.
  bool ViewOnly() const override {
    return ITileBattleDataSource::ViewOnly() || live::ThanhDam(player_).IsViewTDC;
  }

  void PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) override;
  void SetupBattleForce(int32_t roomId, const ForceData& forcesData, OnSuccess onResponse) override;
  void UseItem(int32_t itemId, const std::vector<int32_t>& options, OnSuccess onResponse) override;
  void PullTop(int32_t roomId, int32_t guildId, int32_t version,
               OnReply<TdcPullTopResponse> onResponse) override;
  void GetTile(int32_t roomId, int32_t tileId, int64_t version,
               OnReply<TdcGetTileResponse> onResponse) override;
  void MoveTile(int32_t roomId, int32_t tileId, bool isSkip, int32_t skipCash,
                OnReply<TdcMoveResponse> onResponse) override;
  void BuyItem(int32_t shopId, int32_t quantity, int32_t cash, OnBought onResponse) override;
  void MakeMission(int32_t roomId, int32_t missionId, int32_t tileId,
                   OnSuccess onResponse) override;
  // The text comes back through `msg`, and the result is passed on as the live data gives it.
  size_t PopBattleNotifyMsg(std::string& msg) override {
    return live::ThanhDam(player_).PopTDCNotifyMessage(msg);
  }

 private:
  // Private here, yet still reached through the base class, as access doesn't hinder a virtual
  // call. It returns a reference, not a copy of the battle.
  const models::TileBattle& State() const override;
};
