#pragma once

#include <functional>
#include <vector>

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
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
class HeroLearnStrategyUI : public UIController {
 public:
  void Show(std::vector<int32_t> items, std::function<void(int32_t itemId)> onLearnStrategy,
            std::function<void()> onClose);
  void Learn(HeroLearnStrategyCell& cell);
  void ShowDetail(HeroLearnStrategyCell& cell);

  Ref<TableView> m_tableView;
  Ref<HeroLearnStrategyCell> rowTemplate;
  Ref<Object> emptyText;

 private:
  ListRows<int32_t, HeroLearnStrategyCell> listItems;
  std::function<void(int32_t)> _onLearnStrategy;
};
