#pragma once

#include <memory>
#include <vector>

#include "framework/common_ui/gift_view.h"
#include "framework/dialogs.h"
#include "framework/object_pool.h"
#include "framework/ui_controller.h"
#include "models/forward/mail.h"
#include "platform/anim/animator.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/ui/button.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/toggle.h"

// Presents what the player was given: one thing after the other, each with its burst, then the
// button that closes it.
class ReceiveRewardUI : public UIController {
 public:
  void Show(const models::Gift* gift, const std::string& title, std::optional<bool> plays,
            const RewardMark& besides = {});
  void HideGiftRewards();
  void ToggleSkipPlayAnimValueChanged();

  Ref<ui::CanvasGroup> canvasGroup;
  Ref<ui::Label> giftTitle;
  Ref<Object> btnConfirm, groupAllowSkip;
  Ref<ui::Toggle> toggleSkipPlayAnimVfx;
  Maybe<anim::Animator> animBGVFX;
  // Samples, one for each kind of thing.
  Ref<GiftView> giftHero;
  Ref<ItemView> giftItem;
  Ref<HeroCardView> giftCard;
  Ref<EquipCell> giftEquip;
  Ref<RewardHeroExpView> giftExpHero;
  Ref<Object> giftMark;
  Maybe<anim::SkeletalAnimation> effectReward;
  Maybe<ui::ScrollView> list;

  void OnCreated() override;
  void OnFrame() override;
  bool OnBackKey() override;

 protected:
  void OnUIRemoved() override;  // also in the middle of the show

 private:
  template <class View>
  class Cells {  // the cells for one kind of reward
   public:
    void Begin(View& sample) { pool_ = ObjectPool<View>(sample); }
    View& Take();
    void StoreAll();

   private:
    ObjectPool<View> pool_;
    std::vector<Ref<View>> shown_;
  };
  void Fill(const models::Gift& gift);
  static void Arrange(const Component& sample);
  void FitList();
  void Add(Object& shown, const std::string& name = "");
  void TurnIn(Object& shown, int place);
  void RaiseDust(const Object& from);
  Task Reveal(Ref<Object> shown, bool last);
  void EndReveal();
  Task FadeOut();
  void StoreRewards();

  Cells<GiftView> heroes_;
  Cells<ItemView> items_;
  Cells<HeroCardView> cards_;
  Cells<EquipCell> equips_;
  Cells<RewardHeroExpView> experience_;
  Cells<Object> marks_;
  Cells<anim::SkeletalAnimation> dust_;
  std::vector<Ref<Object>> entries_;  // the rewards in their order; none for one without a burst
  float most_height_ = 0;             // that the list may have
  bool allow_skip_ = false;
  bool showing_rewards_ = false;
  bool hiding_rewards_ = false;
};
