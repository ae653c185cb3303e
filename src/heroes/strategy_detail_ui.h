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

  // `level` counts from 1, `slotIdx` from 0; `full`: all three slots of the hero are taken.
  void Show(int32_t strategyId, int32_t level, int32_t levelMax, int32_t slotIdx, bool full,
            bool isViewOnly, int32_t availablePoints, std::function<void()> onRemove,
            std::function<void()> onPriority, std::function<void()> onLevelUp,
            std::function<void()> onClose);
  void Remove();
  void SetPriority();
  void LevelUp();

  Ref<ui::Label> Name, Difficulty, Description, Effect, TargetInfo, LevelBonusInfo,
      AvailablePointsText;
  Ref<ui::Image> Icon;
  Ref<Object> ObjRemove, ObjPriority, ObjLevelUp, ObjClose;

 private:
  std::function<void()> _onRemove, _onSetPriority, _onLevelUp;
  int32_t _strategyId = 0;
  int32_t _level = 0;
};

// The same in short: what it does and how hard it is.
class StrategyInfoUI : public UIController {
 public:
  static void Open(int32_t strategyId);
  void Show(int32_t strategyId, std::function<void()> onClose);

  Ref<ui::Label> Name, Difficulty, Effect;
  Ref<ui::Image> Icon;
};
