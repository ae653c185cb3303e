#pragma once

#include "data/player/player_model.h"
#include "models/battle.h"
#include "models/tile_war.h"
#include "wars/tiles/data_sources.h"

// The ThanhDam war as its player's server tells it.
class TDCBattleDataSource : public ITileBattleDataSource {
 public:
  explicit TDCBattleDataSource(PlayerModel& player) : client(player) {}

  int32_t Version() const override { return Tdc().Version(); }
  int32_t TeamId() const override { return Tdc().Team(); }
  bool ViewOnly() const override { return Tdc().ViewOnly() || client.IsViewTDC; }
  int32_t CongHuan() const override { return OfFighter(Tdc().CongHuan()); }
  int32_t Strong() const override { return OfFighter(Tdc().Strong()); }
  int32_t MaxStrong() const override { return OfFighter(Tdc().MaxStrong()); }
  int32_t PeakCongHuan() const override { return OfFighter(Tdc().PeakCongHuan()); }
  int32_t Position() const override { return Tdc().Position(); }
  int32_t Title() const override { return Tdc().Title(); }
  int32_t LastAction() const override { return Tdc().LastAction(); }
  int64_t LockTo() const override { return Tdc().LockTo(); }
  int64_t DiedAt() const override { return Tdc().DiedAt(); }

  const DataHelper::Force& WarForce() const override { return Tdc().ForceInCombat(); }
  std::vector<Shared<const models::Hero>> WarHeroes() const override;
  int32_t Power() const override { return Tdc().Power(); }

  const SyncMapPrimitive& ResBoughtItems() const override { return Tdc().BoughtItems(); }
  const SyncMapPrimitive& CashBoughtItems() const override { return Tdc().BoughtItemsWithCash(); }
  const SyncMapPrimitive& DelayItems() const override { return Tdc().UseItemsDelay(); }
  const SyncMapPrimitive& Items() const override { return Tdc().Items(); }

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

  GameAssets::Sprite GetTeamAIcon(const models::TileMap& battleData) const override;
  GameAssets::Sprite GetTeamBIcon(const models::TileMap& battleData) const override;
  size_t PopBattleNotifyMsg(std::string& msg) override { return client.PopTDCNotifyMessage(msg); }

 private:
  const models::TileBattle& Tdc() const { return client.Battle().Tdc(); }
  int32_t OfFighter(int32_t number) const { return ViewOnly() ? 0 : number; }

  PlayerModel& client;
};
