#pragma once

#include <functional>

#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/reward_views.h"
#include "framework/ui_controller.h"
#include "models/fights.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/view/bind.h"

// How a battle ended, and what it brought.
class BattleRewardUI : public UIController {
 public:
  void Show(Shared<const models::FightingScript> script, std::function<void()> onReport,
            std::function<void()> onExit);
  void ShowReport();
  void Exit();
  void Hurry() { hurried_ = true; }  // a touch: all stands there at once

  Ref<RewardHeroExpView> heroTemplate;
  Ref<ItemView> giftItem;
  Ref<anim::SkeletalAnimation> objWin, objLose;
  Ref<Object> nothing;   // there when it brought nothing
  Refs<Object> endings;  // what decided it, in the order of battle::Ending
  Ref<Object> losses;    // of the player's own soldiers, and how many he has now
  Ref<ui::Label> fallen, camp;

  void OnCreated() override { dialogAnim = &DialogAnim::Of(*this); }

 private:
  void ShowHeroes(const models::Gift& reward, float delay);
  void ShowLosses();
  Task Wait(Ref<Object> thing, float delay);  // nobody sees it meanwhile
  Task Arrive(Ref<Object> thing, float delay);
  Task Learn(Ref<RewardHeroExpView> hero, const models::UpdateHeroCell& gained, float delay);
  Task WaitAnimEnd(Ref<anim::SkeletalAnimation> animation);
  Ref<DialogAnim> dialogAnim;
  std::function<void()> _onReport;
  Shared<const models::FightingScript> script_;
  bool hurried_ = false;
};
