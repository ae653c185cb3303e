#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/reward_views.h"
#include "framework/ui_controller.h"
#include "models/forward/fights.h"
#include "models/forward/heroes.h"
#include "models/forward/mail.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_object.h"

// How a battle ended, and what it brought.
class BattleRewardUI : public UIController {
 public:
  // `take_revenge` leaves the battle. Without it the report offers no revenge.
  void Show(Shared<models::FightingScript> script, std::function<void()> take_revenge);
  void ShowReport();
  void Exit() { Close(); }
  void Hurry();  // shows everything at once

  Ref<RewardHeroExpView> heroTemplate;
  Ref<ItemView> giftItem;
  Ref<anim::SkeletalAnimation> objWin, objLose;
  Ref<ui::Label> nothing;  // says that it brought nothing, or what the loser lost or earned
  Ref<ui::Label> reason;   // why it ended
  Ref<Object> ways;        // the buttons that lead out of here

 private:
  float ShowBooty(const models::Gift& reward, float delay);
  void ShowHeroes(const models::Gift& reward, float delay);
  Task Wait(Ref<Object> thing, float delay);  // hides the thing meanwhile
  Task Arrive(Ref<Object> thing, float delay);
  Task Learn(Ref<RewardHeroExpView> hero, const models::UpdateHeroCell& gained, float delay);
  Task OpenWays();
  Task WaitAnimEnd(Ref<anim::SkeletalAnimation> animation);
  std::function<void()> take_revenge_;
  Shared<models::FightingScript> script_;
  bool hurried_ = false;
};
