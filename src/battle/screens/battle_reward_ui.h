#pragma once

#include <functional>

#include "framework/common_ui/dialog_anim.h"
#include "framework/ui_controller.h"
#include "models/fights.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Something that a battle brought: a hero's experience, or a resource.
class BattleGain : public Component {
 public:
  void Show(const draw::Sprite* picture, const std::string& text);
  Ref<ui::Image> Icon;
  Ref<ui::Label> Quanlity;
};

// How a battle ended, and what it brought.
class BattleRewardUI : public UIController {
 public:
  void Show(const models::FightingScript& results, std::function<void()> onReport,
            std::function<void()> onExit);
  void ShowReport();
  void Exit();
  void SetShowReport(bool show) { btnReport->SetActive(show); }

  Ref<BattleGain> heroTemplate, giftItem;
  Ref<anim::SkeletalAnimation> objWin, objLose;
  Ref<Object> btnReport;

  void OnCreated() override { dialogAnim = &DialogAnim::Of(*this); }

 private:
  Task WaitAnimEnd(Ref<anim::SkeletalAnimation> animation);
  Ref<DialogAnim> dialogAnim;
  std::function<void()> _onReport;
};
