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
  void ShowReward(int place);  // opens the hero or the equipment there

  Ref<ItemView> luckyx1Price, luckyx10Price, refreshCash;
  Ref<CountdownLabel> nextRefreshTimer;
  Ref<Object> objFreeTickets, objRewardBigCash, objLockOverlay, tens;
  Ref<ui::Label> freeCount, accumDraw10, lastDraw10At;
  Ref<Treasures> gifts;
  Refs<Object> overlayBorders;  // one round each place, the last for the great prize
  Ref<anim::SkeletalAnimation> dust;
  Ref<NumberRun> numberRun;

 private:
  void Refresh();
  void RefreshBigCash();
  void RefreshNextDraw();
  void ShowHeroReward(const models::Hero& hero);
  void ShowEquipReward(const models::Equip& equip);
  Task PlayResult(int index,
                  Shared<const models::Gift> sum);  // `sum`: the great prize, if it was won

  bool showingResult = false;  // the light still runs
  bool initialized = false;    // the great prize counts up from now on
  int currentSelectedIdx = 0;
};
