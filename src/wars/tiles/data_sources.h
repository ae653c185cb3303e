#pragma once

#include <string>
#include <vector>

#include "data/rules/forces.h"
#include "data/rules/offers.h"
#include "data/sprites.h"
#include "models/forward.h"
#include "session/requests/ask.h"
#include "session/requests/fights.h"

class TdcGetTileResponse;
class TdcMoveResponse;
class TdcPullTopResponse;

// What the dialogs and widgets of both guild wars know of a war. None of them reads its state or
// sends its requests; each war's screen hands them one of these. Every answer is read afresh.

// The notices that drop in from above the map.
class ITileBattleNotifyMsgDataSource {
 public:
  virtual ~ITileBattleNotifyMsgDataSource() = default;
  // Takes the oldest; the number of those left. Without any, `msg` is empty and 0 comes back.
  virtual size_t PopBattleNotifyMsg(std::string& msg) = 0;
};

// The player's own part in one war, and all that can be asked of its server.
class ITileBattleDataSource : public ITileBattleShopDataSource,
                              public ITileBattleNotifyMsgDataSource {
 public:
  virtual const SyncClientObject& Own() const = 0;  // as a whole, to be watched
  virtual int32_t TeamId() const = 0;               // the guild on whose side the player is
  virtual bool ViewOnly() const = 0;                // only watches; merit and strengths are 0 then
  virtual int32_t Strong() const = 0;
  virtual int32_t MaxStrong() const = 0;
  virtual int32_t PeakCongHuan() const = 0;
  virtual int32_t Position() const = 0;
  virtual int32_t Title() const = 0;  // of TileBattleTitleInfo; 1 and 2 may set missions

  // Until LockTo the player waits: after a defeat (LastAction 0), a move (1) or anything else.
  virtual int32_t LastAction() const = 0;
  virtual int64_t LockTo() const = 0;
  virtual int64_t DiedAt() const = 0;

  virtual const DataHelper::Force& WarForce() const = 0;
  virtual std::vector<Shared<const models::Hero>> WarHeroes() const = 0;
  virtual int32_t Power() const = 0;

  virtual const SyncMapPrimitive& DelayItems() const = 0;  // when an item can be used again
  virtual const SyncMapPrimitive& Items() const = 0;       // how many are there

  virtual void PullScript(int32_t scriptId, int32_t roomId, OnScript onResponse) = 0;
  virtual void SetupBattleForce(int32_t roomId, const ForceData& forcesData,
                                OnSuccess onResponse) = 0;
  // `options` has the tile that the item is aimed at; none for an item used at once.
  virtual void UseItem(int32_t itemId, const std::vector<int32_t>& options,
                       OnSuccess onResponse) = 0;
  virtual void PullTop(int32_t roomId, int32_t guildId, int32_t version,
                       OnReply<TdcPullTopResponse> onResponse) = 0;
  virtual void GetTile(int32_t roomId, int32_t tileId, int64_t version,
                       OnReply<TdcGetTileResponse> onResponse) = 0;
  // Also attacks who holds the tile. `skipCash` 0 pays for skipping the wait with the resource.
  virtual void MoveTile(int32_t roomId, int32_t tileId, bool isSkip, int32_t skipCash,
                        OnReply<TdcMoveResponse> onResponse) = 0;
  virtual void MakeMission(int32_t roomId, int32_t missionId, int32_t tileId,
                           OnSuccess onResponse) = 0;

  virtual GameAssets::Sprite GetTeamAIcon(const models::TileMap& battleData) const = 0;
  virtual GameAssets::Sprite GetTeamBIcon(const models::TileMap& battleData) const = 0;
};
