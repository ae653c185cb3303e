#pragma once

#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"

// A page of the gathering's window, drawn anew whenever the event has changed.
class ChieuHienTab : public UIGroup {
 public:
  virtual void Refresh() = 0;
  void OnSwitch(bool active) override {
    if (active) Refresh();
  }
};

// The gathering of heroes (event 14): invitations bring treasures and the cards of one hero, who
// changes every two days.
class ChieuHienEventUI : public UIController {
 public:
  enum Tab : int { IDX_EVENT, IDX_REWARD, IDX_CHIEUHIEN_CARD, IDX_SHOP, IDX_HELP };
  void Show() override;
  void OnTabChanged(int tab);

  Ref<TabStrip> tabs;
  Refs<UIGroup> tabContents;
  Ref<Object> objBackgroundFull;  // hides the painting behind lists
  Ref<Object> objNotifyChest;

 protected:
  void OnUIRemoved() override;

 private:
  void Follow();
  void FetchAgain();
  void Refresh();
};
