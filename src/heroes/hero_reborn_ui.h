#pragma once

#include <array>
#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/reward_views.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "heroes/hero_cell.h"
#include "heroes/hero_execute_list.h"
#include "models/forward/heroes.h"

// A hero before or after his rebirth.
class HeroRebonInfo : public Component {
 public:
  void Show(const tables::HeroInfo& heroInfo, int power, int level, int64_t exp, int rebornCount);
  void MarkChanges(const HeroRebonInfo& before);  // for better or worse

  Ref<HeroCell> hero;
  Ref<ui::Label> StatDevInt, StatDevStr, StatDevAgi, Soldiers, Strategy, Generalissimo, Skill;

 private:
  std::array<int64_t, 4> figures_{};  // of the last four
};

// Behind the dialog a drum turns; a rebirth speeds it up until light covers everything.
class RebornEffect : public Component {
 public:
  Task Idle();
  Task Play(float duration, std::function<void()> onFinished);

  Ref<Object> transRotateObject, content;
  Ref<ui::CanvasGroup> groupOverlay;
  float SpeedIdle = 6, Acc = 240;  // degrees a second, and how they grow

 private:
  void Rotate(float dt, float speed);

  bool IsPlaying = false;
  float PlayingSpeed = 0;
};

// What a rebirth changes, and what it costs.
class HeroRebornUI : public UIController {
 public:
  // `reborn` runs once it is done.
  void Show(HeroPtr hero, int rebornLevel, int64_t rebornExp, int rebornPower,
            std::function<void()> reborn);
  void Confirm();

  Ref<HeroRebonInfo> CurrentInfo, NextInfo;
  Ref<Object> asks, happens;  // the question, then the rebirth
  Ref<HeroCardView> costHeroCard;
  Ref<ItemView> costGold, costGoldCard;
  Ref<ui::Image> figure;
  Ref<GrayscaleButton> confirm;
  Ref<RebornEffect> rebornEffect;

 protected:
  void OnUIStart() override;

 private:
  void PlayResult();

  std::function<void()> reborn_;
  HeroPtr _hero;
};

bool HasMeansToBeReborn(const models::Hero& hero);  // cards and gold, whatever his level

// Asks the server what a rebirth would bring, then the player.
void OpenHeroReborn(const HeroPtr& hero, std::function<void()> reborn);
