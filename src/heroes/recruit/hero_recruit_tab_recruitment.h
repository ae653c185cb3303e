#pragma once

#include <memory>

#include "framework/common_ui/gift_view.h"
#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "platform/anim/animator.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"

namespace models {
class Gift;
}

// Whether an invitation costs nothing now.
bool HasFreeInvitation();

// What an invitation has brought: a hero stands there himself, all else lies on a cell.
class RecruitAnswer : public Component {
 public:
  void Show(const models::Gift& gift);

  Ref<ui::Image> figure;
  Ref<GiftView> gift;
  Ref<ui::Label> name, talent, won;
  Ref<anim::SkeletalAnimation> dust;
};

// One way to invite: the invitations held, the prices, and where the answer appears.
class RecruitView : public Component {
 public:
  Ref<Object> freeLook;
  Ref<anim::Animator> crowd;  // who may come
  Ref<ui::Label> free, brings, forTen;
  Ref<ItemView> held, costx1, costx10;
  Ref<RecruitAnswer> answer;
  Ref<anim::SkeletalAnimation> effect;
};

// Invites heroes, one or ten at a time, in the usual way or in a special one.
class HeroRecruitTabRecruitment : public UIGroup {
 public:
  void Normalx1() { Recruit(0, false); }
  void Normalx10() { Recruit(0, true); }
  void Specialx1() { Recruit(1, false); }
  void Specialx10() { Recruit(1, true); }

  bool IsRevealing() const { return static_cast<bool>(revealing_); }
  void EndReveal();   // the answer stays
  void SkipReveal();  // by a touch

  void OnSwitch(bool active) override;
  void Clean() override { reveal_.Stop(); }
  void OnCreated() override;

  Refs<RecruitView> views;  // the usual one, the special one
  Ref<ui::Image> overlay;

 private:
  void Refresh();
  void Recruit(int kind, bool ten);
  void ShowAnswer(RecruitView& view, bool shown);
  Task ShowRewardEffect(Ref<RecruitView> view);

  TaskHandle reveal_;
  Ref<RecruitView> revealing_;
};
