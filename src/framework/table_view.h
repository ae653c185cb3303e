#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/event.h"
#include "platform/ui/graphic.h"
#include "platform/ui/scroll_view.h"

class HorizontalTableView;
class TableView;

// A row of a list: takes the finger over its whole place.
class TableViewCell : public ui::TouchArea {
 public:
  // Cells of one kind serve each other's rows. An empty one is never used again.
  virtual std::string_view reuseIdentifier() const;
  virtual void OnCellActive(bool active) {}
};

// Whoever shows a list says how long it is and fills its cells:
//
//   TableViewCell* GetCellForRowInTableView(TableView& list, int row) {
//     auto* line = list.GetReusableCell<GiftRow>(*rowTemplate);
//     line->Show(gifts[row]);
//     return line;
//   }
class ITableViewDataSource {
 public:
  virtual ~ITableViewDataSource() = default;
  virtual int GetNumberOfRowsForTableView(TableView& tableView) = 0;
  virtual float GetHeightForRowInTableView(TableView& tableView, int row) = 0;
  virtual TableViewCell* GetCellForRowInTableView(TableView& tableView, int row) = 0;
};
class IHorizontalTableViewDataSource {
 public:
  virtual ~IHorizontalTableViewDataSource() = default;
  virtual int GetNumberOfColsForTableView(HorizontalTableView& tableView) = 0;
  virtual float GetWidthForColInTableView(HorizontalTableView& tableView, int col) = 0;
  virtual TableViewCell* GetCellForColInTableView(HorizontalTableView& tableView, int col) = 0;
};

// The base of both lists. Only the lines within the view have cells; a cell that leaves it is
// filled anew for the next line that comes.
class RecyclingView : public Component {
 public:
  // A line's cell has gone (false) or was added by scrolling (true); a cell was filled.
  Event<int, bool> onCellVisibilityChanged;
  Event<int> onCellContentChanged;

  void ReloadData();  // other lines, from the beginning: they come in one by one
  void ReloadAtScroll(float normalized);  // 0 is the beginning, 1 the end
  void ReloadVisible();                   // stays where it is
  bool IsReloading() const { return reload_due_; }
  bool isEmpty() const { return lengths_.empty(); }

  void SetScroll(float offset);
  float Scroll() const { return scroll_; }
  float ScrollableLength() const;

  TableViewCell* CellAt(int line) const;  // none when it is out of view
  int LineOf(const TableViewCell& cell) const;
  float LengthAt(int line) const { return lengths_[static_cast<size_t>(line)]; }
  int FirstVisible() const { return first_; }
  int VisibleCount() const { return static_cast<int>(cells_.size()); }

  // A cell that has left the view, or a copy of the sample.
  template <class Cell>
  Cell* GetReusableCell(const Cell& sample) {
    return static_cast<Cell*>(Reuse(sample));
  }

  void OnCreated() override;
  void OnFrame() override;
  void OnLateFrame() override;
  int FrameOrder() const override { return 1; }  // after the scroll view

  float spacing = 0;
  // Lines that are all alike grow a little, or shrink by next to nothing, where that ends the view
  // with a whole one.
  bool wholeLines = false;

 protected:
  explicit RecyclingView(bool vertical) : vertical_(vertical) {}
  virtual int Count() = 0;
  virtual float Length(int line) = 0;
  virtual TableViewCell* Fill(int line) = 0;
  void RequireReload() { reload_due_ = true; }
  void ScrollToLine(int line);

 private:
  TableViewCell* Reuse(const TableViewCell& sample);
  void Measure();
  void MakeWhole();
  void FadeCutLines();
  bool FitsAnew();
  void ShowLines(bool all_new);
  void FadeInLines();  // one after the other
  void Place(TableViewCell& cell, int line);
  void Park(TableViewCell& cell);
  int LineAt(float offset) const;
  float ViewLength() const;
  float Begin(int line) const { return line == 0 ? 0 : ends_[static_cast<size_t>(line) - 1]; }

  const bool vertical_;
  Ref<ui::ScrollView> view_;
  std::vector<float> lengths_;
  std::vector<float> ends_;  // where each line ends, spacing included
  int first_ = 0;
  // Vectors, so that scrolling asks for no memory.
  std::vector<Ref<TableViewCell>> cells_;  // from `first_` on
  std::map<std::string, std::vector<Ref<TableViewCell>>, std::less<>> parked_;
  Ref<TableViewCell> unplaced_;  // being filled; it stays when that fails
  float scroll_ = 0;
  float measured_for_ = 0;  // the view's length
  bool reload_due_ = false;
};

class TableView : public RecyclingView {
 public:
  TableView() : RecyclingView(true) {}
  // Another source means a reload, at the next frame unless somebody reloads before.
  void SetDataSource(ITableViewDataSource* source);
  TableViewCell* GetCellAtRow(int row) const { return CellAt(row); }
  void ScrollToRow(int row) { ScrollToLine(row); }

 protected:
  int Count() override { return source_ ? source_->GetNumberOfRowsForTableView(*this) : 0; }
  float Length(int row) override { return source_->GetHeightForRowInTableView(*this, row); }
  TableViewCell* Fill(int row) override { return source_->GetCellForRowInTableView(*this, row); }

 private:
  ITableViewDataSource* source_ = nullptr;
};

class HorizontalTableView : public RecyclingView {
 public:
  HorizontalTableView() : RecyclingView(false) {}
  void SetDataSource(IHorizontalTableViewDataSource* source);

 protected:
  int Count() override { return source_ ? source_->GetNumberOfColsForTableView(*this) : 0; }
  float Length(int col) override { return source_->GetWidthForColInTableView(*this, col); }
  TableViewCell* Fill(int col) override { return source_->GetCellForColInTableView(*this, col); }

 private:
  IHorizontalTableViewDataSource* source_ = nullptr;
};
