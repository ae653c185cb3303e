#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/dialogs.h"
#include "framework/kit/list_rows.h"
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
  GameAssets::Sprite sign_a, sign_b;  // of both guilds
};

// A tile of the war's map, looked at closely: as it was when it was tapped, but for a boss who has
// fallen or come back since. Leaders give their guild's mission for it here.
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
  int32_t currentMission = 0;  // its place in the list
};

// What holding a tile brings.
class TileWithBonus : public TileDialog {
 public:
  Ref<ui::Image> specialTileImage;
  Ref<ui::Label> numMembers;
  Maybe<ui::Label> kindName, tileBonus, teamBonus;
  Maybe<ui::Image> teamBonusIcon;
  Maybe<Object> teamBonusGroup;

 protected:
  void ShowBase();
  void ShowBonus(const ShownTileWar& war, bool playerIsTeamA);
};

// Held by the player's own guild: who stands there.
class TileBattlePlayerUI : public TileWithBonus {
 public:
  void Show(const ShownTileWar& war, const Shared<models::Tile>& tileData, bool isPlayerTeamA);

  Ref<TableView> m_tableView;
  Ref<TileBattleTileWarriorRow> m_cellTemplate;
  Ref<Object> nobody;

 private:
  void ShowWarriors(TileBattleTileWarriorRow& row, int first) const;
  ListRows<int, TileBattleTileWarriorRow> rows_;  // of the first warrior in each
};

// Held by the enemy, or by troops of the land.
class TileBattleEnemyUI : public TileWithBonus {
 public:
  void Show(const ShownTileWar& war, const Shared<models::Tile>& tileData, bool isEnemyTeamA);

  Maybe<Object> objFlagEnemy, objFlagNPC;
};

// Held by a boss: how strong he still is, and what he leaves behind.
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

// The player has to wait, after a defeat or a move, and may pay instead.
class TileBattleSkipMoveUI : public UIController {
 public:
  // It stays open until the server has agreed.
  using OnConfirm = std::function<void(TileBattleSkipMoveUI& dialog, bool isCash)>;
  struct Wait {
    int64_t until = 0;
    bool defeated = false;
    int64_t price = 0;  // in gold after a defeat, else in turns
    int64_t cash = 0;   // instead
  };
  void Show(const Wait& wait, OnConfirm onConfirm);
  void Confirm(bool isCash) { _onConfirm(*this, isCash); }

  Ref<ui::Label> title, textTimer;
  Ref<ItemView> costResource, costCash;
  Ref<Object> objRests, objDefeated;  // what the player waits for
  Ref<Object> objNewbie;

 protected:
  void OnUISecond() override;

 private:
  int64_t stopAt = 0;
  OnConfirm _onConfirm;
};
