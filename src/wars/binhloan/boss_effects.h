#pragma once

#include <map>
#include <vector>

#include "framework/object_pool.h"
#include "models/forward/boss.h"
#include "models/forward/mail.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/slider.h"
#include "platform/view/bind.h"

// The boss's hit points. What everybody did to him since the last news runs down blow by blow, with
// a number that floats up for each.
class BossHealth : public Component {
 public:
  void Show(const models::BossBinhLoanSession& boss);

  Color hpColorNormal{0x20, 0x8D, 0x25, 0xFF};
  Color hpColor50{0xFF, 0xC1, 0x03, 0xFF};  // at half
  Color hpColor10{0xA5, 0x07, 0x07, 0xFF};  // at a tenth
  Ref<ui::Slider> bossHP;
  Ref<ui::Image> hpBar;
  Ref<ui::Label> damageHpTextSample;
  Ref<Object> hpLeftAnchorTransform;  // where the floating numbers begin

  void OnCreated() override;

 protected:
  void OnDisabled() override;

 private:
  void ShowHp(int64_t hp, int64_t max);
  void RefreshBossHpColor(int percent);
  Task PlayDmageHpEffect(std::vector<int32_t> losses, int64_t left, int64_t max);
  Task PlayDmgAnim(std::string text, Vec2 position);

  ObjectPool<ui::Label> poolHpDamage;
  TaskHandle playDmgEffectCoroutine;
  int32_t versionDecHp = 0;
  int64_t told_left_ = 0, told_max_ = 0;
};

// Pictures of what an attack has earned fly into the chest.
class RewardFlight : public Component {
 public:
  void PlayCollectRewardEffects(const models::Gift& gift);

  // Gold, food, coins, two invitations, two chests of gems.
  Refs<ui::Image> listRewardSamples;
  Ref<Object> transChestReward;

  void OnCreated() override;

  static std::vector<int> SampleRewardByReward(
      const models::Gift& gift);  // indices of `listRewardSamples`
  // The point at `t` of the quadratic curve from `from` to `to`.
  static Vec2 BezierPoint(Vec2 from, Vec2 to, Vec2 mid, float t);
  // A point about half way, pushed to the left.
  static Vec2 RandomMidPoint(Vec2 from, Vec2 to);

 private:
  Task PlayCollectReward(int sample, float delay);

  std::vector<ObjectPool<ui::Image>> pools_;
};
