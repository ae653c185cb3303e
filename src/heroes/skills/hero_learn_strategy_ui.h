#pragma once

#include <functional>
#include <vector>

#include "framework/ui_controller.h"
#include "heroes/skills/teaching_items.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

class HeroLearnStrategyCell : public TableViewCell {
 public:
  void Show(int index, int32_t strategyId, int32_t quanlity);

  int Index = 0;
  Ref<ui::Image> Icon;
  Ref<ui::Label> Name, Type, Effect, Quanlity;
};

// Books of strategies: to teach a hero, or to choose from a pack.
class HeroLearnStrategyUI : public TeachingItemsUI<HeroLearnStrategyCell> {
 public:
  void ShowDetail(HeroLearnStrategyCell& cell);
};
