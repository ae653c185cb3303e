#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/dialogs.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/purse_coins.h"
#include "framework/ui_controller.h"
#include "models/forward/tile_war.h"
#include "platform/ui/drop_down.h"
#include "protocol/sync/sync_object.h"
#include "wars/tiles/data_sources.h"
#include "wars/tiles/people_rows.h"

namespace tables {
struct TileInfo;
}

// The war that a tile belongs to. `source` and `map` outlive the dialogs.
struct ShownTileWar {
  int32_t room_id;
  ITileBattleDataSource& source;
  const models::TileMap& map;
  GameAssets::Sprite sign_a, sign_b;  // the emblems of both guilds
};

// A dialog about a tile, as it was when it was tapped. Leaders set their guild's mission for it
// here.
class TileDialog : public UIController {
 public:
  void OnMissionValueChanged(int val);

  Ref<ui::Label> tileName;
  Maybe<ui::DropDown> filterMission;  // the bases have no mission

 protected:
  const tables::TileInfo& Begin(const ShownTileWar& war, const Shared<models::Tile>& tileData);
  void ShowMission(bool playerIsTeamA);
  std::string KindName() const;

  Shared<models::Tile> _tileData;
  ITileBattleDataSource* dataSource = nullptr;

 private:
  int32_t battleId = 0;
  int32_t currentMission = 0;  // the chosen entry of `filterMission`
};

// A dialog that also tells what holding the tile brings.
class TileWithBonus : public TileDialog {
 public:
  Ref<ui::Image> specialTileImage;
  Ref<ui::Label> numMembers;
  Maybe<ui::Label> kindName, tileBonus, teamBonus;
  Maybe<ui::Image> teamBonusIcon;
  Maybe<Object> teamBonusGroup;

 protected:
  void ShowBase(bool own);
  void ShowBonus(const ShownTileWar& war, bool playerIsTeamA);
};

// A tile that the player's own guild holds, and who stands there.
class TileBattlePlayerUI : public TileWithBonus {
 public:
  void Show(const ShownTileWar& war, const Shared<models::Tile>& tileData, bool isPlayerTeamA);

  Ref<TableView> m_tableView;
  Ref<TileBattleTileWarriorRow> m_cellTemplate;
  Ref<Object> nobody;

 private:
  void ShowWarriors(TileBattleTileWarriorRow& row, int first) const;
  ListRows<int, TileBattleTileWarriorRow> rows_;  // the index of each row's first warrior
};

// A tile that the enemy or troops of the land hold.
class TileBattleEnemyUI : public TileWithBonus {
 public:
  void Show(const ShownTileWar& war, const Shared<models::Tile>& tileData, bool isEnemyTeamA);

  Maybe<Object> objFlagEnemy, objFlagNPC;
};

// A boss's tile: how strong he still is, when he returns, and what he leaves behind.
class TileBattleBossUI : public TileDialog {
 public:
  void Show(const ShownTileWar& war, const Shared<models::Tile>& tileData, bool playerIsTeamA);

  Ref<ui::Label> bossTimer, strength;
  Ref<Object> timerGroup, objHasReturned, objBig, objSmall, rectStrong;
  Ref<ItemView> personalReward, teamReward;

 protected:
  void OnUISecond() override;

 private:
  void ShowRewards(ItemView& sample, int32_t type);
  void ShowStrength(int32_t strong);
  int64_t ReturnsAt() const;

  const models::TileMap* map_ = nullptr;
  float full_width_ = 0;
};

// After a defeat or a move the player has to wait; here he may pay instead.
class TileBattleSkipMoveUI : public UIController {
 public:
  // The dialog stays open until the server has agreed.
  using OnConfirm = std::function<void(TileBattleSkipMoveUI& dialog, bool isCash)>;
  struct Wait {
    int64_t until = 0;
    bool defeated = false;
    int64_t price = 0;  // in gold after a defeat, else in turns
    int64_t cash = 0;   // the price in cash
  };
  void Show(const Wait& wait, OnConfirm onConfirm);
  void Confirm(bool isCash) { _onConfirm(*this, isCash); }

  Ref<ui::Label> title, textTimer;
  Ref<PurseCoins> purse;  // of what is paid with, beside cash
  Ref<ItemView> costResource, costCash;
  Ref<Object> objRests, objDefeated;  // after a move, or after a defeat
  Ref<Object> objNewbie;

 protected:
  void OnUISecond() override;

 private:
  int64_t stopAt = 0;
  OnConfirm _onConfirm;
};
