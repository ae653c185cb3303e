#pragma once

#include <span>
#include <utility>
#include <vector>

#include "framework/kit/list_rows.h"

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
    columns_ = static_cast<size_t>(sample.cells.Count());
    rows_.Bind(
        list, sample,
        [fill](Row& row, const std::span<const Item>& items) {
          for (int i = 0; i < row.cells.Count(); ++i) {
            const bool taken = std::cmp_less(i, items.size());
            row.cells[i]->SetShown(taken);
            if (taken) fill(*row.cells[i], items[static_cast<size_t>(i)]);
          }
        },
        empty);
  }

  // From the top; or `keep` where it was.
  void Show(std::vector<Item> items, bool keep = false) {
    items_ = std::move(items);
    std::vector<std::span<const Item>> rows;
    for (size_t at = 0; at < items_.size(); at += columns_) {
      rows.push_back(std::span(items_).subspan(at, std::min(columns_, items_.size() - at)));
    }
    rows_.Show(std::move(rows), keep);
  }
  const std::vector<Item>& Items() const { return items_; }

 private:
  size_t columns_ = 1;
  std::vector<Item> items_;
  ListRows<std::span<const Item>, Row> rows_;
};
