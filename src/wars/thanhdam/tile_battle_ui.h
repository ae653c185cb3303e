#pragma once

#include <map>
#include <memory>

#include "framework/kit/ranking_list.h"
#include "models/forward/guild.h"
#include "models/forward/tile_war.h"
#include "wars/thanhdam/tile_battle_items.h"
#include "wars/tiles/war_screen.h"

// The ThanhDam war while it runs: its board, how both guilds stand, and what the player can do.
// Every outcome is the server's.
class TileBattleUI : public TileWarScreen {
 public:
  void Show() override;  // the war that the server has told last

  void ShowShop();
  void ShowHelp();
  void ShowRank();
  void ShowLog();
  void ShowBase(bool teamA);
  void ShowSetupForces();

  // What its dialogs ask.
  GameAssets::Sprite LogIcon(int32_t myGuildId, const models::TileBattleLog& logData) override;
  std::string LogText(int32_t myGuildId, const models::TileBattleLog& logData) override;
  int32_t MyTeamId() const override { return dataSource->TeamId(); }
  std::string ForceTitle() override;

  void OnCreated() override;

  Ref<ui::RawImage> ground;
  Ref<TileBoard> mapRect;
  Ref<TileBattleItems> items;
  Ref<ui::Label> winPoints, losePoints, waitMoveTimer;
  Ref<ui::Image> winTeamIcon, loseTeamIcon, AIcon, BIcon;
  Ref<Object> winners, losers, frameFever, timeFireFever, btnSetupTeam;
  Ref<Object> waits, beaten;  // why the player waits: a move, or a defeat

 protected:
  void OnUISecond() override;

 private:
  void Listen();
  void RefreshPlayerInfo();
  void UpdatePlayerPos();
  void RefreshTimer();
  void RefreshWaiting();

  // What the player does on the board.
  void Touch(int tile);
  void TouchAsPlayer(int tile);
  bool WasBeaten() const;  // the player waits after a defeat
  void ShowTile(int tile);
  void MoveToCell(int tile, bool isSkip, int32_t costCash, std::function<void()> onSuccess);
  void ShowSkipMove(int tile);
  bool IsFever() const;

  using OnTile = std::function<void(const Shared<models::Tile>& data)>;
  Shared<models::Tile>& GetTile(int tileId);
  void FetchTile(int tile, int64_t version, OnTile then);
  template <class Dialog>
  void OpenTile(const char* name, const Shared<models::Tile>& data, bool teamA);

  Shared<models::TileMap> battleData;
  bool playerIsTeamA = true;
  std::map<int, Shared<models::Tile>> tilesData;  // tiles that the player has looked at
  std::shared_ptr<RankingList<models::GMember>::Cache> rankings_ =
      std::make_shared<RankingList<models::GMember>::Cache>();

  int currentPlayerPos = -1;
  bool isPlayerSelected = false;
};
