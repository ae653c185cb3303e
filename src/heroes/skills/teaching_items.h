#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "data/rules/stock.h"
#include "framework/kit/fit_list.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "heroes/follow_hero.h"
#include "tables/equipment.h"

// A list of items, each of which teaches something: what, is its first parameter.
template <class Cell>
class TeachingItemsUI : public UIController {
 public:
  // It stays open until its user closes it.
  using OnLearn = std::function<void(UIController& list, int32_t itemId)>;
  // `learner`: who is to learn it, if that is settled.
  void Show(std::vector<int32_t> items, OnLearn on_learn, const HeroPtr& learner = {});
  void Learn(Cell& cell) { on_learn_(*this, listItems.At(cell.Index)); }

  Ref<TableView> m_tableView;
  Ref<Cell> rowTemplate;
  Ref<Object> emptyText;
  Maybe<Object> hint;  // for who learns: what is to be known first

 protected:
  static int32_t TaughtBy(int32_t item) {
    return tables::ItemInfo::mapInfo.OrUnknown(item).Params.ValueOr(0, 0);
  }

  ListRows<int32_t, Cell> listItems;

 private:
  OnLearn on_learn_;
};

template <class Cell>
void TeachingItemsUI<Cell>::Show(std::vector<int32_t> items, OnLearn on_learn,
                                 const HeroPtr& learner) {
  constexpr int kFewest = 2, kMost = 4;  // rows seen at once
  on_learn_ = std::move(on_learn);
  listItems.Bind(
      *m_tableView, *rowTemplate,
      [](Cell& cell, int32_t item, int row) {
        cell.Show(row, TaughtBy(item), stock::GetItemCount(item));
      },
      emptyText.Get());
  listItems.Show(std::move(items));
  if (hint) hint->SetActive(learner && listItems.Count() > 0);
  FitList(*this, m_tableView->GetObject(), std::clamp(listItems.Count(), kFewest, kMost),
          rowTemplate->GetObject().Place().Height());
  if (learner) FollowHero(*this, learner, [this] { listItems.Refresh(); });
}
