#pragma once

#include "framework/ui_controller.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Tells of the player's new level: his title, and what it opens.
class LevelUpUI : public UIController {
 public:
  // Opens the window once no other screen needs the player.
  static void Announce();
  void Show() override;
  void Tap();  // closes the window, once it has been seen

  Maybe<anim::SkeletalAnimation> Effect;
  Ref<ui::Label> Level;
  Ref<Object> GroupUnlock, UnlockItemSample;
  // How much the lord's own strength grows.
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
