#pragma once

#include <functional>
#include <span>
#include <utility>
#include <vector>

#include "framework/kit/list_rows.h"
#include "platform/ui/screen.h"

// Whether so many things are shown larger, by three: on a tablet, in up to three full rows.
inline bool StandByThree(size_t things) {
  constexpr float kTablet = 900;
  return ui::Screen::Instance().units.y >= kTablet && things > 0 && things <= 9 && things % 3 == 0;
}

// A list whose rows hold several things beside each other, as many as the sample has `cells`.
//
//   CellRows<CoinOffer, GuildShopRow> offers;
//   offers.Bind(*list, *rowTemplate, [](GuildShopCell& cell, const CoinOffer& offer) { ... });
//   offers.Show(all);
template <class Item, class Row>
class CellRows {
 public:
  template <class Fill>
  void Bind(TableView& list, Row& sample, Fill fill, Object* empty = nullptr) {
    sample_ = &sample;
    take_ = [this, &list, fill, empty](Row& rows) {
      columns_ = static_cast<size_t>(rows.cells.Count());
      rows_.Bind(
          list, rows,
          [fill](Row& row, const std::span<const Item>& items) {
            for (int i = 0; i < row.cells.Count(); ++i) {
              const bool taken = std::cmp_less(i, items.size());
              row.cells[i]->SetShown(taken);
              if (taken) fill(*row.cells[i], items[static_cast<size_t>(i)]);
            }
          },
          empty);
    };
    by_three_ = false;
    take_(sample);
  }
  // Rows of three in place of the sample, wherever things stand by three. They need a reuse
  // identifier of their own, and `FitScreen` in each late frame.
  void SetThrees(Row& threes) { threes_ = &threes; }
  void FitScreen() {
    if (threes_ != nullptr && by_three_ != StandByThree(items_.size())) Show(std::move(items_));
  }

  // Shows them from the top; with `keep`, from where the list stands.
  void Show(std::vector<Item> items, bool keep = false) {
    items_ = std::move(items);
    const bool by_three = threes_ != nullptr && StandByThree(items_.size());
    if (std::exchange(by_three_, by_three) != by_three) take_(by_three ? *threes_ : *sample_);
    std::vector<std::span<const Item>> rows;
    for (size_t at = 0; at < items_.size(); at += columns_) {
      rows.push_back(std::span(items_).subspan(at, std::min(columns_, items_.size() - at)));
    }
    rows_.Show(std::move(rows), keep);
  }
  const std::vector<Item>& Items() const { return items_; }

 private:
  std::function<void(Row& rows)> take_;
  Row* sample_ = nullptr;
  Row* threes_ = nullptr;
  bool by_three_ = false;
  size_t columns_ = 1;
  std::vector<Item> items_;
  ListRows<std::span<const Item>, Row> rows_;
};
