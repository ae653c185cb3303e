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
  // Revenge leaves the battle; without it the report does not offer any.
  void Show(Shared<models::FightingScript> script, std::function<void()> take_revenge);
  void ShowReport();
  void Exit() { Close(); }
  void Hurry();  // a touch: all stands there at once, and nothing counts any more

  Ref<RewardHeroExpView> heroTemplate;
  Ref<ItemView> giftItem;
  Ref<anim::SkeletalAnimation> objWin, objLose;
  Ref<ui::Label> nothing;  // there when it brought nothing; or what the beaten have lost or earned
  Ref<ui::Label> reason;   // what decided it
  Ref<Object> ways;        // out of here
  Ref<ui::Label> losses;   // of the player's own soldiers, how many he has now, and his glory

 private:
  float ShowBooty(const models::Gift& reward, float delay);
  void ShowHeroes(const models::Gift& reward, float delay);
  void ShowLosses();
  Task Wait(Ref<Object> thing, float delay);  // nobody sees it meanwhile
  Task Arrive(Ref<Object> thing, float delay);
  Task Learn(Ref<RewardHeroExpView> hero, const models::UpdateHeroCell& gained, float delay);
  Task OpenWays();
  Task WaitAnimEnd(Ref<anim::SkeletalAnimation> animation);
  std::function<void()> take_revenge_;
  Shared<models::FightingScript> script_;
  bool hurried_ = false;
};
