#pragma once

#include "framework/ui_controller.h"
#include "heroes/hero_execute_list.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A line such as "Damage: 75%", with its ends apart.
class StrategyFigure : public Component {
 public:
  void Show(std::string_view line);

  Ref<ui::Label> what, figure;
};

// A strategy's card.
class StrategyDetailUI : public UIController {
 public:
  // A strategy as it is learnt, at its first level.
  void Show(int32_t strategyId);
  // The strategy that a hero knows in a place, counted from 0.
  void Show(HeroPtr hero, int slot, bool viewOnly);
  void Remove();
  void SetPriority();
  void LevelUp();

  Ref<ui::Label> Name, Difficulty, Description, Effect, TargetInfo, AvailablePointsText;
  Ref<StrategyFigure> chance, damage, now, highest;
  Ref<ui::Image> Icon;
  Ref<Object> ObjRemove, ObjPriority, ObjLevelUp, objClose;

 private:
  void Draw(int32_t strategyId, int32_t level);

  HeroPtr hero_;
  int slot_ = 0;
  int32_t strategy_ = 0, level_ = 1;
};

// A strategy in short: what it does and how hard it is.
class StrategyInfoUI : public UIController {
 public:
  void Show(int32_t strategyId);

  Ref<ui::Label> Name, Difficulty, Effect;
  Ref<ui::Image> Icon;
};
