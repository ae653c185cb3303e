#pragma once

#include <functional>

#include "framework/object_pool.h"
#include "framework/ui_controller.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// The player has risen: his new title, and what it opens to him.
class LevelUpUI : public UIController {
 public:
  void Show(std::function<void()> onClose);
  void Tap();  // closes it, once it has been seen

  Maybe<anim::SkeletalAnimation> Effect;
  Ref<ui::Label> Level;
  Ref<Object> GroupUnlock, UnlockItemSample;
  float DelayDuration = 1;

  void OnCreated() override { items_ = ObjectPool<Object>(*UnlockItemSample); }
  bool OnBackKey() override {
    Tap();
    return true;
  }

 protected:
  void OnUIRefresh() override;

 private:
  Task PlayEffect();

  ObjectPool<Object> items_;
  std::vector<Ref<Object>> shown_;
  std::function<void()> on_close_;
  float showing_time_ = 0;
};
