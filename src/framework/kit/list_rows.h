#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <ranges>
#include <vector>

#include "framework/table_view.h"
#include "platform/core/object.h"

// The rows of a list that a screen has counted, filtered and sorted. It holds them, also those that
// the server removes meanwhile: use Shared<const models::Hero> and the like.
//
//   ListRows<DailyGift, GiftRow> rows;
//   rows.Bind(*list, *rowTemplate, empty.Get());  // each row shows its gift: row.Show(gift)
//   rows.Show(gifts);
template <class Item, class Cell>
class ListRows : public ITableViewDataSource {
 public:
  using Less = std::function<bool(const Item& a, const Item& b)>;

  // `fill` gets the cell, its item and, if it likes, the row. `empty` is there while the list has
  // nothing to show.
  template <class Fill>
    requires std::invocable<Fill, Cell&, const Item&> ||
             std::invocable<Fill, Cell&, const Item&, int>
  void Bind(TableView& list, Cell& sample, Fill fill, Object* empty = nullptr) {
    list_ = &list;
    sample_ = &sample;
    empty_ = empty;
    if constexpr (std::invocable<Fill, Cell&, const Item&, int>) {
      fill_ = std::move(fill);
    } else {
      fill_ = [fill](Cell& cell, const Item& item, int) { fill(cell, item); };
    }
    list.SetDataSource(this);
  }
  void Bind(TableView& list, Cell& sample, Object* empty = nullptr) {
    Bind(list, sample, [](Cell& cell, const Item& item) { cell.Show(item); }, empty);
  }

  // Other cells from the next Show on; the class tells them apart by its reuseIdentifier.
  void SetSample(Cell& sample) { sample_ = &sample; }

  // Shows them from the top; with `keep`, from where the list stands.
  void Show(std::vector<Item> items, bool keep = false) {
    items_ = std::move(items);
    Order(keep);
  }
  // The first key that tells two rows apart decides; equal rows keep their order.
  void SortBy(std::vector<Less> keys) {
    keys_ = std::move(keys);
    Order(false);
  }
  void Filter(std::function<bool(const Item& item)> shown) {
    filter_ = std::move(shown);
    Order(false);
  }
  void Refresh() { list_->ReloadVisible(); }

  int Count() const { return static_cast<int>(rows_.size()); }
  Item& At(int row) { return items_[rows_.at(static_cast<size_t>(row))]; }
  Item& Of(const Cell& cell) { return At(list_->LineOf(cell)); }  // the item that this cell shows
  auto Shown() {
    return std::views::iota(0, Count()) |
           std::views::transform([this](int row) -> Item& { return At(row); });
  }
  std::function<float(const Item&)> height;  // none: all as tall as the sample
  float roomiest = 0;                        // how tall a few rows may grow to fill the list

  int GetNumberOfRowsForTableView(TableView&) override { return Count(); }
  float GetHeightForRowInTableView(TableView&, int row) override {
    const float own = height ? height(At(row)) : sample_->GetObject().Place().Height();
    if (roomiest <= own) return own;
    const float share = list_->GetObject().Place().Height() / static_cast<float>(Count());
    return std::clamp(share, own, roomiest);
  }
  TableViewCell* GetCellForRowInTableView(TableView& list, int row) override {
    Cell* cell = list.GetReusableCell(*sample_);
    fill_(*cell, At(row), row);
    return cell;
  }

 private:
  void Order(bool keep) {
    rows_.clear();
    for (size_t i = 0; i < items_.size(); ++i) {
      if (!filter_ || filter_(items_[i])) rows_.push_back(i);
    }
    std::ranges::sort(rows_, [this](size_t a, size_t b) {
      for (const Less& less : keys_) {
        if (less(items_[a], items_[b])) return true;
        if (less(items_[b], items_[a])) return false;
      }
      return a < b;
    });
    if (empty_) empty_->SetActive(rows_.empty());
    if (keep) {
      list_->ReloadVisible();
    } else {
      list_->ReloadData();
    }
  }

  std::vector<Item> items_;
  std::vector<size_t> rows_;  // places in items_
  std::vector<Less> keys_;
  std::function<bool(const Item&)> filter_;
  std::function<void(Cell&, const Item&, int)> fill_;
  Ref<TableView> list_;
  Ref<Cell> sample_;
  Ref<Object> empty_;
};
