#pragma once

#include <memory>

#include "data/player/server_clock.h"
#include "models/forward/coloa_war.h"
#include "models/forward/tile_war.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/slider.h"
#include "wars/coloa/coloa_war_items.h"
#include "wars/tiles/war_screen.h"

// The war for the castle while it runs: the map, how both sides stand, what the player can do.
// Whoever belongs to the guild that holds the castle defends it, all others attack or watch.
class CoLoaWarBattleUI : public TileWarScreen {
 public:
  void Show() override;  // the war that the server has told last

  void Go(int cellId);
  void CastItemOnPlayer(CoLoaBattlePlayer& player) { items->CastItemOnPlayer(player); }
  void SetupForces();
  void ShowShop();
  void ShowRank();
  void ShowLog();
  void ShowHelp();

  // What its dialogs ask.
  GameAssets::Sprite LogIcon(int32_t myGuildId, const models::TileBattleLog& logData) override;
  std::string LogText(int32_t myGuildId, const models::TileBattleLog& logData) override;
  std::string ForceTitle() override;
  int32_t MyTeamId() const override;

  Ref<ui::ScrollView> field;
  Ref<CoLoaWarMap> map;
  Ref<CoLoaWarItems> items;
  Ref<ui::Image> _1stGuildIcon, _2ndGuildIcon;
  Ref<ui::Label> _1stGuildPoints, _2ndGuildPoints;
  Ref<ui::Label> online;
  Refs<ui::Image> defGuildIcon;
  Ref<ui::Slider> defHPBar;
  Ref<ui::Label> defHP;
  Refs<ui::Label> hpDLMBonus;
  Ref<Object> leadersRow;
  Ref<Object> strengthPlate;  // the player's strength and his side's bonus
  Ref<ui::Label> rebornTimerDef, rebornTimerAtk;
  Ref<Object> crest;  // the holder's sign, before the castle's gate
  Ref<Object> objBtnSetupTeamDef, objBtnSetupTeamAtk, objHintMoveStartDef, objHintMoveStartAtk;

  void OnFrame() override;

 protected:
  void OnUISecond() override;
  void OnUIRefresh() override;

 private:
  void ShowSides();
  void FitMap();
  void Listen();
  void RefreshTimer();
  void RefreshWaitingReborn(int64_t now);
  void UpdatePlayerPos();
  void RefreshPlayerInfo();
  void RefreshBattle2TopPoints();
  void RefreshHpCastle(int32_t hp);

  void ShowReserves(int32_t cellId, std::vector<Shared<const models::CLWarrior>> warriors);
  bool IsWaitingReborn() const { return dataSource->LockTo() >= ServerNow(); }

  Shared<models::CoLoaSession> _battleData;
  Vec2 view_;  // the field's size, to which the map was fitted
  bool playerIsDef = false;
};
