#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/number_run.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/treasures.h"
#include "framework/ui_controller.h"
#include "models/forward/heroes.h"
#include "models/forward/inventory.h"
#include "models/forward/mail.h"
#include "platform/anim/skeletal_animation.h"

// The lucky draw: a light runs round fourteen places and stays at what the server has drawn.
class JackpotUI : public UIController {
 public:
  void Show() override;
  void Luckyx1();
  void Luckyx10();
  void RefreshRewards();
  void ShowReward(int place);  // what a hero or a piece of equipment can do

  Ref<ItemView> luckyx1Price, luckyx10Price, refreshCash;
  Ref<CountdownLabel> nextRefreshTimer;
  Ref<Object> objFreeTickets, objRewardBigCash, objLockOverlay, tens;
  Ref<ui::Label> freeCount, accumDraw10, lastDraw10At;
  Ref<Treasures> gifts;
  Refs<Object> overlayBorders;  // round the places, the great prize last
  Ref<anim::SkeletalAnimation> dust;
  Ref<NumberRun> numberRun;

 private:
  void Refresh();
  void RefreshBigCash();
  void RefreshNextDraw();
  void ShowHeroReward(const models::Hero& hero);
  void ShowEquipReward(const models::Equip& equip);
  Task PlayResult(int index, Shared<const models::Gift> sum);  // `sum`: of the great prize

  bool showingResult = false;  // drawn, but not yet shown
  bool initialized = false;    // from then on the prize counts up
  int currentSelectedIdx = 0;
};
