#pragma once

#include <algorithm>
#include <functional>
#include <numeric>
#include <vector>

#include "framework/table_view.h"
#include "platform/core/object.h"

// The rows of a list that a screen has counted and sorted. It holds them, also those that the
// server removes meanwhile: use Shared<const models::Hero> and the like.
//
//   ListRows<GiftPtr, GiftRow> rows;
//   rows.Bind(*list, *rowTemplate, [](GiftRow& row, const GiftPtr& gift) { row.Show(*gift); });
//   rows.Show(gifts);
template <class Item, class Cell>
class ListRows : public ITableViewDataSource {
 public:
  using Fill = std::function<void(Cell& cell, const Item& item)>;
  using Less = std::function<bool(const Item& a, const Item& b)>;

  // `empty` is there while the list has nothing to show.
  void Bind(TableView& list, Cell& sample, Fill fill, Object* empty = nullptr) {
    list_ = &list;
    sample_ = &sample;
    fill_ = std::move(fill);
    empty_ = empty;
    list.SetDataSource(this);
  }

  // From the top; or `keep` where it was.
  void Show(std::vector<Item> items, bool keep = false) {
    items_ = std::move(items);
    Order(keep);
  }
  // The first key that tells two rows apart decides; equal rows keep their order.
  void SortBy(std::vector<Less> keys) {
    keys_ = std::move(keys);
    Order(false);
  }
  void Refresh() { list_->ReloadVisible(); }

  const std::vector<Item>& Items() const { return items_; }
  const Item& At(int row) const { return items_[static_cast<size_t>(row)]; }
  std::function<float(const Item&)> height;  // none: all as tall as the sample

  int GetNumberOfRowsForTableView(TableView&) override { return static_cast<int>(items_.size()); }
  float GetHeightForRowInTableView(TableView&, int row) override {
    return height ? height(At(row)) : sample_->GetObject().Place().Height();
  }
  TableViewCell* GetCellForRowInTableView(TableView& list, int row) override {
    Cell* cell = list.GetReusableCell(*sample_);
    fill_(*cell, At(row));
    return cell;
  }

 private:
  void Order(bool keep) {
    std::vector<size_t> order(items_.size());
    std::iota(order.begin(), order.end(), size_t{0});
    std::sort(order.begin(), order.end(), [this](size_t a, size_t b) {
      for (const Less& less : keys_) {
        if (less(items_[a], items_[b])) return true;
        if (less(items_[b], items_[a])) return false;
      }
      return a < b;
    });
    std::vector<Item> sorted;
    sorted.reserve(items_.size());
    for (const size_t index : order) sorted.push_back(std::move(items_[index]));
    items_ = std::move(sorted);
    if (empty_) empty_->SetActive(items_.empty());
    if (keep) {
      list_->ReloadVisible();
    } else {
      list_->ReloadData();
    }
  }

  std::vector<Item> items_;
  std::vector<Less> keys_;
  Fill fill_;
  Ref<TableView> list_;
  Ref<Cell> sample_;
  Ref<Object> empty_;
};
