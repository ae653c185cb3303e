#pragma once

#include "framework/ui_controller.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// The player has risen: his new title, and what it opens to him.
class LevelUpUI : public UIController {
 public:
  // When the player has time to look.
  static void Announce();
  void Show() override;
  void Tap();  // closes it, once it has been seen

  Maybe<anim::SkeletalAnimation> Effect;
  Ref<ui::Label> Level;
  Ref<Object> GroupUnlock, UnlockItemSample;
  // By how much the lord himself grows.
  Maybe<Object> gains;
  Maybe<ui::Label> might, wits, men;
  float DelayDuration = 1;

  bool OnBackKey() override {
    Tap();
    return true;
  }

 protected:
  void OnUIRefresh() override;

 private:
  Task PlayEffect();
  void Refresh();
  void ShowGains(int32_t level);

  std::vector<Ref<Object>> unlocked_;

  float showing_time_ = 0;
};
