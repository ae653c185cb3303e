#pragma once

#include <cstdint>

#include "framework/tween.h"
#include "models/forward/heroes.h"
#include "models/forward/inventory.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A piece of equipment among rewards, in short: icon, quality, level, and stars or enchantment.
class EquipCell : public Component {
 public:
  void ShowEquipOverview(const models::Equip& equip);
  void ShowEquipOverview(int32_t equipId, int32_t level, int32_t quality, int32_t star);
  void ShowSealOverview(int32_t equipId, int32_t level, int32_t quality, int32_t enchant_level);

  Ref<ui::Image> border, icon;
  Ref<ui::Label> level, enchant;
  Refs<Object> stars;

 private:
  void Show(int32_t equipId, int32_t equipLevel, int32_t star, int32_t enchant_level);
};

// Cards of a hero, with their number.
class HeroCardView : public Component {
 public:
  void Show(int32_t heroId, int64_t quantity);
  void ShowCost(int32_t heroId, int64_t quantity, int64_t total);

  Ref<ui::Image> TalentBg, Avatar;
  Ref<ui::Label> Quanlity;

 private:
  void ShowHero(int32_t heroId);
};

// What a hero has learnt and how his loyalty changed; his bar runs from level to level.
class RewardHeroExpView : public Component {
 public:
  void Show(const models::UpdateHeroCell& updateInfo);
  void Finish();              // fills the bar at once
  void OnEnabled() override;  // runs what was filled while it was hidden

  Ref<ui::Image> avatar, heroExpBar;
  Ref<ui::Label> heroName, heroLevel, expBonus;
  Maybe<ui::Label> loyal;
  Maybe<Object> risen;  // shown from his first new level on

 private:
  Task BonusExp();
  bool Learn();
  void ShowBar();

  int32_t level_ = 0;
  int64_t value_ = 0, gain_ = 0;  // within the level; still to come
  TaskHandle running_;
};
