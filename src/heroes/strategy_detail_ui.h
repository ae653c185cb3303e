#pragma once

#include <functional>

#include "framework/ui_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A strategy's card. What its buttons lead to is up to the caller.
class StrategyDetailUI : public UIController {
 public:
  // For lists to choose from: how it is learnt, at its first level.
  static void ShowReadOnly(int32_t strategyId);

  struct Card {
    int32_t strategyId = 0;
    int32_t level = 1;
    bool isViewOnly = true;
    // Of the hero who knows it.
    int slot = 0;  // 0 has the one that he begins with
    bool slotsAreFull = false;
    int32_t availablePoints = 0;
    std::function<void()> onRemove = {}, onPriority = {}, onLevelUp = {};
  };
  void Show(Card card, std::function<void()> onClose);
  void Remove();
  void SetPriority();
  void LevelUp();

  Ref<ui::Label> Name, Difficulty, Description, Effect, TargetInfo, LevelBonusInfo,
      AvailablePointsText;
  Ref<ui::Image> Icon;
  Ref<Object> ObjRemove, ObjPriority, ObjLevelUp, ObjClose;

 private:
  Card card_;
};

// The same in short: what it does and how hard it is.
class StrategyInfoUI : public UIController {
 public:
  static void Open(int32_t strategyId);
  void Show(int32_t strategyId, std::function<void()> onClose);

  Ref<ui::Label> Name, Difficulty, Effect;
  Ref<ui::Image> Icon;
};
