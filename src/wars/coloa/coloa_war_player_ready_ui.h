#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/kit/ranking_list.h"
#include "framework/ui_controller.h"
#include "models/forward/coloa_war.h"
#include "platform/ui/button.h"

// A warrior in reserve.
class CoLoaWarPlayerReadyCell : public Component {
 public:
  void Show(int index, const models::CLWarrior& warrior);

  Ref<ui::Label> number, leaderName, power;
  Ref<ui::Image> leaderImage;
};

class CoLoaWarPlayerReadyRow : public TableViewCell {
 public:
  Refs<CoLoaWarPlayerReadyCell> cells;
};

// A camp at the end of a road: who waits there, and the way out. Who has fallen waits until he may
// go again, or pays for it.
class CoLoaWarPlayerReadyUI : public UIController {
 public:
  using Warriors = RankingList<models::CLWarrior>;
  struct WayOut {
    int cell = 0;
    bool open = true;          // the player isn't on the map already
    int64_t locked_until = 0;  // a fallen player waits until then
    int64_t gold = 0;          // the price for going at once
    int32_t cash = 0;          // the same price in cash
  };
  void Show(const WayOut& way, Warriors::Lines listWarriors);
  void Go() { GoOut(0); }
  void RebornGold() { GoOut(0); }
  void RebornCash() { GoOut(way_.cash); }

  Ref<ui::Label> numOfPlayers, timerReborn, timerRebornCost, skipTimeMessageText;
  Ref<ItemView> costResource;
  Ref<TableView> m_tableView;
  Ref<CoLoaWarPlayerReadyRow> m_cellTemplate;
  Ref<Object> objBtnGo, objReborn, noWarriors;

 protected:
  void OnUISecond() override;

 private:
  void GoOut(int32_t cash);

  Warriors warriors;
  WayOut way_;
  bool isRunning = false;
};
