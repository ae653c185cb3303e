/*
 * Declares the registration page, which is both a group of tabs and the data source for the army's
 * setup screen. The tab strip decides which part a refresh touches, and the overrides for the
 * setup screen read and send the player's own arena force.
 */
#pragma once

#include "battle/formation/setup_activity_formation_ui.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/ranking_list.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "models/forward/arena.h"
#include "wars/arena/arena_top_row.h"

// Who wants to fight enters his name and draws up his army here; rules, prizes and the champions of
// all tournaments lie beside it.
class ArenaTabRegister : public UIGroup,
                         public IRefreshUIListener,
                         public ISetupActivityFormationDataSource {
 public:
  void Register();
  void SetupForces();
  void OnTabChanged(int tab);

  void OnCreated() override;
  void OnSwitch(bool active) override;
  void Clean() override;
  void OnUISecond() override;

  std::string ForceTitle() override;
  int32_t Power() override;
  const DataHelper::Force& GetForcesData() override;
  void SendForce(const ForceData& force, OnSuccess sent) override;

  Ref<TabStrip> tabStrip;
  Ref<ui::Label> registerStatus, numOfRegister;
  Ref<GrayscaleButton> btnRegister;
  Ref<Object> objNotifyForce;
  Ref<TableView> m_tableView;
  Ref<ArenaTopRow> m_cellTemplate;
  Ref<ArenaTopCell> playerRank;

 private:
  // The values are compared with the tab strip's current index, so their order has to match the
  // order of its tabs.
  enum Tab : int { kRegister, kInstruction, kReward, kLeaderboard };
  void Refresh();
  void RefreshRegister();
  void RefreshStatus();
  void RefreshNumRegistered();
  void RefreshForces();
  void RefreshLeaderboard();
  void RefreshPlayerRank();

  RankingList<models::TopRecord> topPlayers;
  // Whether registration was over when the status was last drawn; a difference from the clock
  // triggers the next drawing.
  bool timeupForRegister = false;
};
