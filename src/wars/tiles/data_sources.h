#pragma once

#include <string>
#include <vector>

#include "data/player/player.h"
#include "data/rules/forces.h"
#include "data/rules/offers.h"
#include "data/sprites.h"
#include "models/battle.h"
#include "models/forward/tile_war.h"
#include "models/heroes.h"
#include "protocol/sync/sync_object.h"
#include "session/requests/ask.h"
#include "session/requests/fights.h"

class TdcGetTileResponse;
class TdcMoveResponse;
class TdcPullTopResponse;

// The notices that drop in from above the map.
class ITileBattleNotifyMsgDataSource {
 public:
  virtual ~ITileBattleNotifyMsgDataSource() = default;
  // Takes the oldest notice, or an empty text. Returns how many are left.
  virtual size_t PopBattleNotifyMsg(std::string& msg) = 0;
};

// The player's own part in a guild war, and its requests. Screens and dialogs of both wars know a
// war only by this. What a war hasn't got does nothing.
class ITileBattleDataSource : public ITileBattleShopDataSource,
                              public ITileBattleNotifyMsgDataSource {
 public:
  const SyncClientObject& Own() const override { return State(); }
  int32_t TeamId() const { return State().Team(); }  // the guild on whose side the player is
  // The player only watches: his merit and strength read 0.
  virtual bool ViewOnly() const { return State().ViewOnly(); }
  int32_t CongHuan() const override { return OfFighter(State().CongHuan()); }
  int32_t Strong() const { return OfFighter(State().Strong()); }
  int32_t MaxStrong() const { return OfFighter(State().MaxStrong()); }
  int32_t PeakCongHuan() const { return OfFighter(State().PeakCongHuan()); }
  int32_t Position() const { return State().Position(); }
  // Leaders may: titles 1 and 2 of TileBattleTitleInfo.
  bool MaySetMissions() const { return State().Title() == 1 || State().Title() == 2; }

  // Until LockTo the player waits: after a defeat (LastAction 0), a move (1) or anything else.
  int32_t LastAction() const { return State().LastAction(); }
  int64_t LockTo() const { return State().LockTo(); }
  int64_t DiedAt() const { return State().DiedAt(); }  // when his army was last beaten

  const DataHelper::Force& WarForce() const { return State().ForceInCombat(); }
  std::vector<Shared<const models::Hero>> WarHeroes() const { return State().Heroes().Values(); }
  int32_t Power() const { return State().Power(); }

  const SyncMapPrimitive& ResBoughtItems() const override { return State().BoughtItems(); }
  const SyncMapPrimitive& CashBoughtItems() const override { return State().BoughtItemsWithCash(); }
  // From when on each item can be used again.
  const SyncMapPrimitive& DelayItems() const { return State().UseItemsDelay(); }
  const SyncMapPrimitive& Items() const { return State().Items(); }  // how many of each item he has

  virtual void PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) = 0;
  virtual void SetupBattleForce(int32_t roomId, const ForceData& forcesData,
                                OnSuccess onResponse) = 0;
  // `options` has the tile that the item is aimed at; none for an item used at once.
  virtual void UseItem(int32_t itemId, const std::vector<int32_t>& options,
                       OnSuccess onResponse) = 0;
  virtual void PullTop(int32_t roomId, int32_t guildId, int32_t version,
                       OnReply<TdcPullTopResponse> onResponse) {}
  virtual void GetTile(int32_t roomId, int32_t tileId, int64_t version,
                       OnReply<TdcGetTileResponse> onResponse) {}
  // Attacks whoever holds the tile. `isSkip` pays for the wait: with `skipCash`, or the resource if
  // 0.
  virtual void MoveTile(int32_t roomId, int32_t tileId, bool isSkip, int32_t skipCash,
                        OnReply<TdcMoveResponse> onResponse) {}
  virtual void MakeMission(int32_t roomId, int32_t missionId, int32_t tileId,
                           OnSuccess onResponse) {}

  static GameAssets::Sprite GetTeamAIcon(const models::TileMap& battleData) {
    return GameAssets::GetKingdomIcon(battleData.TeamAIcon() > 0 ? battleData.TeamAIcon() : 1);
  }
  static GameAssets::Sprite GetTeamBIcon(const models::TileMap& battleData) {
    return GameAssets::GetKingdomIcon(battleData.TeamBIcon() > 0 ? battleData.TeamBIcon() : 4);
  }

 protected:
  explicit ITileBattleDataSource(PlayerState& player) : player_(player) {}
  virtual const models::TileBattle& State() const = 0;

  PlayerState& player_;

 private:
  int32_t OfFighter(int32_t number) const { return ViewOnly() ? 0 : number; }
};
