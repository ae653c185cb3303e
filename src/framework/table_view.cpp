/*
 * Shows long lists with cells for just the lines in view. Measure asks the source for count and
 * lengths and adds them up; ShowLines compares the range in view with the cells at hand, parks
 * those that left and has the source fill others, which Reuse takes from the parked ones or
 * clones. Each late frame reads the scroll view's offset and runs this again. A new source merely
 * marks a reload, which OnFrame carries out before lines are touched again.
 */
#include "framework/table_view.h"

#include "platform/core/object.h"
#include "platform/ui/canvas.h"
#include "platform/ui/layout.h"
#include "platform/ui/movements.h"
#include "platform/view/bind.h"
#include "platform/view/theme.h"

namespace {
constexpr int kMostSteps = 5;         // the rest comes with the last of them
constexpr float kHardlySeen = 0.01f;  // but there for whoever looks for something to touch

// The object "drum" stands in what few lines leave free, never behind them.
void FillRest(const Object& list, float rest) {
  constexpr float kLeast = 200, kMost = 360, kMargin = 24;
  Object* drum = list.FindChild("drum");
  if (drum == nullptr) return;
  drum->SetActive(rest >= kLeast);
  // With 300 left over and a list 600 wide, the side is 300 - 48 = 252 and the centre lies 150
  // above the lower edge.
  const float side = std::min({rest - 2 * kMargin, list.Place().Width() - 2 * kMargin, kMost});
  Transform& place = drum->Place();
  place.SetPivot({0.5f, 0.5f});
  place.SetAnchors({0.5f, 0}, {0.5f, 0});
  place.SetSize({side, side});
  place.SetAnchoredPosition({0, rest / 2});
}

}  // namespace

UI_BIND(TableViewCell)
UI_BIND(TableView, spacing, wholeLines)
UI_BIND(HorizontalTableView, spacing)

std::string_view TableViewCell::reuseIdentifier() const {
  // typeid looks at the actual class of the cell, so every subclass that doesn't override this is
  // a kind of its own.
  return typeid(*this).name();
}

void RecyclingView::OnCreated() {
  view_ = &GetObject().GetOrAdd<ui::ScrollView>();
  view_->SetAxes(!vertical_, vertical_);
  // The list places its lines itself, and knows how long they are together.
  if (auto* group = view_->Content().Get<ui::LayoutGroup>()) group->Destroy();
}

float RecyclingView::ViewLength() const {
  const Vec2 size = GetObject().Place().Size();
  return vertical_ ? size.y : size.x;
}

float RecyclingView::ScrollableLength() const {
  return ends_.empty() ? 0 : std::max(0.0f, ends_.back() - ViewLength());
}

// The spacing before a line counts as part of its length, except for the first. Three lines of 100
// with a spacing of 10 have lengths 100, 110, 110 and ends 100, 210, 320. Begin, LineAt and Place
// all rely on this.
void RecyclingView::Measure() {
  constexpr int kMost = 100'000;  // whatever size a server gives a store
  const int count = std::min(Count(), kMost);
  lengths_.clear();
  ends_.clear();
  for (int line = 0; line < count; ++line) {
    lengths_.push_back(Length(line) + (line > 0 ? spacing : 0));
  }
  // Must come before the sums, as it changes the lengths.
  if (wholeLines) MakeWhole();
  float end = 0;
  for (const float length : lengths_) {
    end += length;
    ends_.push_back(end);
  }
  Transform& content = view_->Content().Place();
  if (vertical_) {
    content.SetHeight(end);
  } else {
    content.SetWidth(end);
  }
  // Cleared here, so that any way of reloading settles a waiting request.
  reload_due_ = false;
  measured_for_ = ViewLength();
  FillRest(GetObject(), ends_.empty() ? 0 : ViewLength() - ends_.back());
}

// Ten lines of 110 in a view of 500: four fit and leave 60, which is 15 for each. As 60 is over
// half a line, the limit is a sixth, 18.3, so all lines grow to 125 and four fill the view. In a
// view of 530 five lines count as fitting, since 550 * 0.96 is 528, and all shrink by 4.
void RecyclingView::MakeWhole() {
  constexpr float kLittle = 1 / 6.0f, kMuch = 1 / 4.0f, kHardlyLess = 0.96f;
  size_t whole = 0;
  float end = 0;
  while (whole < lengths_.size() && (end + lengths_[whole]) * kHardlyLess <= ViewLength()) {
    end += lengths_[whole++];
  }
  if (whole == 0) return;
  const auto lines = static_cast<float>(whole);
  const float more = (ViewLength() - end) / lines;
  const float line = end / lines, next = more * lines;
  if (more > line * (next > line / 2 ? kLittle : kMuch)) return;  // enough is seen of the next one
  if (whole == lengths_.size() && more > 0) return;               // they fit as they are
  for (float& length : lengths_) length += more;
}

// A line that is cut by the view's edge thins out towards it, whole ones don't.
void RecyclingView::FadeCutLines() {
  const auto most = [this](float edge, bool after) {
    const int line = LineAt(edge);
    const float before = edge - Begin(line), behind = LengthAt(line) - before;
    const float seen = after ? before : behind, cut = after ? behind : before;
    // Twice the hidden part, but no more than the visible one. Of a line of 100 with 20 beyond the
    // edge, 40 fade; with 90 beyond it, the remaining 10 do; a whole line gives 0.
    return std::max(0.0f, std::min(seen, 2 * cut));
  };
  view_->LimitFade({most(scroll_, false), most(scroll_ + ViewLength(), true)});
}

// The phone was unfolded, say, and few lines share the view's length. True: they are longer now.
bool RecyclingView::FitsAnew() {
  if (measured_for_ == ViewLength()) return false;
  const std::vector<float> before = lengths_;
  Measure();
  scroll_ = std::clamp(scroll_, 0.0f, ScrollableLength());
  // Equal lengths mean that the cells still fit, and the caller need only add or remove some at
  // the edges.
  return lengths_ != before;
}

void RecyclingView::ReloadData() {
  ReloadAtScroll(0);
  FadeInLines();
}

void RecyclingView::ReloadAtScroll(float normalized) {
  // Before OnCreated there is no view to fill. A waiting request stays marked, because Measure is
  // not reached.
  if (!view_) return;
  Measure();
  scroll_ = ScrollableLength() * normalized;
  view_->Stop();
  view_->SetOffset(vertical_ ? Vec2{0, scroll_} : Vec2{scroll_, 0});
  ShowLines(true);
}

void RecyclingView::ReloadVisible() {
  if (!view_) return;
  const bool was_empty = cells_.empty();
  Measure();
  // The list may have become shorter than the place it was scrolled to.
  scroll_ = std::clamp(scroll_, 0.0f, ScrollableLength());
  ShowLines(true);
  if (was_empty) FadeInLines();
}

void RecyclingView::FadeInLines() {
  ui::Movements& movements = ui::Movements::Instance();
  const float fade = view::ThemeTime("page"), step = view::ThemeTime("row-step");
  for (int i = 0; i < VisibleCount(); ++i) {
    auto& group = cells_[static_cast<size_t>(i)]->GetObject().GetOrAdd<ui::CanvasGroup>();
    if (movements.IsRunning(group)) continue;  // read anew while it comes
    const float wait = step * static_cast<float>(std::min(i, kMostSteps));
    movements.RunAfter(wait, group, fade, [&group](float part) {
      const float left = 1 - part;
      // Fast at first, then slower: halfway through the time the line is already at 0.75.
      group.alpha = std::max(kHardlySeen, 1 - left * left);
    });
  }
}

void RecyclingView::SetScroll(float offset) {
  if (isEmpty()) return;
  const float last = Begin(static_cast<int>(lengths_.size()) - 1);
  // A last line longer than the view stops at its beginning: if it runs from 300 to 1000 in a view
  // of 500, the limit is 300, not 500.
  scroll_ = std::clamp(offset, 0.0f, std::min(last, ScrollableLength()));
  view_->SetOffset(vertical_ ? Vec2{0, scroll_} : Vec2{scroll_, 0});
}

// To the nearest that there is: servers know levels and days beyond the last line.
void RecyclingView::ScrollToLine(int line) {
  if (isEmpty()) return;
  SetScroll(Begin(std::clamp(line, 0, static_cast<int>(lengths_.size()) - 1)));
  ShowLines(false);
}

void RecyclingView::OnFrame() {
  if (reload_due_) ReloadData();
}

void RecyclingView::OnLateFrame() {
  // While a reload is due, the measured lines may belong to the former source, so none is filled
  // from the new one.
  if (reload_due_ || isEmpty()) return;
  const Vec2 offset = view_->Offset();
  scroll_ = vertical_ ? offset.y : offset.x;
  ShowLines(FitsAnew());
  FadeCutLines();
}

int RecyclingView::LineAt(float offset) const {
  const auto at = std::lower_bound(ends_.begin(), ends_.end(), offset);
  const auto line = static_cast<int>(at - ends_.begin());
  return std::min(line, static_cast<int>(ends_.size()) - 1);
}

// Brings the cells to the lines from `from` up to, not including, `behind`. With all_new every
// cell is parked and filled again, even for lines that stay.
void RecyclingView::ShowLines(bool all_new) {
  const int from = isEmpty() ? 0 : LineAt(scroll_);
  const int behind = isEmpty() ? 0 : LineAt(scroll_ + ViewLength()) + 1;
  const auto end = [this] { return first_ + static_cast<int>(cells_.size()); };
  if (!all_new && from == first_ && behind == end()) return;

  // Lines that come back at once, in the cells that they had, have not gone.
  const bool stays = all_new && from == first_;
  const auto hide = [&](bool last) {
    const int line = last ? first_ + static_cast<int>(cells_.size()) - 1 : first_;
    const Ref<TableViewCell> cell = last ? cells_.back() : cells_.front();
    if (last) {
      cells_.pop_back();
    } else {
      cells_.erase(cells_.begin());
      ++first_;
    }
    if (cell) Park(*cell);
    // On a reload from the same first line, only lines past the new end are reported as gone.
    if (!stays || line >= behind) onCellVisibilityChanged(line, false);
  };
  // Parking from the end puts the first line's cell on top of its pile, where Reuse takes it
  // first.
  if (all_new || from >= end() || behind <= first_) {
    while (!cells_.empty()) hide(true);  // the same cells for the same lines, if they are alike
    first_ = from;
  }
  while (!cells_.empty() && first_ < from) hide(false);
  while (!cells_.empty() && end() > behind) hide(true);

  const ui::Movements::Still filling;
  // Both events come before the cell enters cells_, so CellAt still gives none for this line while
  // they run.
  const auto show = [this, all_new](int line) {
    TableViewCell* cell = Fill(line);
    if (cell == nullptr) throw std::logic_error("a list got no cell for a line that it counts");
    onCellContentChanged(line);
    Place(*cell, line);
    if (!all_new) onCellVisibilityChanged(line, true);
    return Ref<TableViewCell>(cell);
  };
  while (first_ > from) {
    cells_.insert(cells_.begin(), show(first_ - 1));
    // Moved after the cell is in, so that a failing fill leaves first_ matching cells_.
    --first_;
  }
  while (end() < behind) cells_.push_back(show(end()));
}

void RecyclingView::Place(TableViewCell& cell, int line) {
  // From here on the cell belongs to a line, and the next Reuse must not park it.
  unplaced_ = nullptr;
  const float gap = line > 0 ? spacing : 0;
  const float begin = Begin(line) + gap, length = LengthAt(line) - gap;
  Object& object = cell.GetObject();
  if (object.Parent() != &view_->Content()) object.SetParent(view_->Content());
  Transform& place = object.Place();
  place.SetIgnored(true);
  if (vertical_) {
    place.SetAnchors({0, 1}, {1, 1});
    place.SetOffsets({0, -begin - length}, {0, -begin});
  } else {
    place.SetAnchors({0, 0}, {0, 1});
    place.SetOffsets({begin, 0}, {begin + length, 0});
  }
  if (!object.IsActiveSelf()) object.SetActive(true);
  if (!cell.IsEnabled()) cell.SetEnabled(true);
  cell.OnCellActive(true);
}

// Out of everybody's sight and reach, but in the tree: taking it up again costs no more than
// filling and placing it.
void RecyclingView::Park(TableViewCell& cell) {
  const std::string_view kind = cell.reuseIdentifier();
  cell.OnCellActive(false);
  if (kind.empty()) return cell.GetObject().Destroy();
  constexpr Vec2 kAway{9000, 9000};
  cell.GetObject().Place().SetAnchoredPosition(kAway);
  cell.SetEnabled(false);
  auto place = parked_.find(kind);
  // Looking up by view needs no string; one is built just for the first cell of a kind.
  if (place == parked_.end()) place = parked_.try_emplace(std::string(kind)).first;
  place->second.emplace_back(&cell);
}

// Gives a waiting cell of the sample's kind, or clones the sample. GetReusableCell casts the
// result without a check, so classes that share an identifier must be castable to the sample's
// class.
TableViewCell* RecyclingView::Reuse(const TableViewCell& sample) {
  // A cell that was handed out but not placed, because filling failed, goes back to its pile. It
  // also means that one fill can hold just one cell: asking again takes back the first. This comes
  // before the lookup, as it may add the kind.
  if (unplaced_) Park(*unplaced_);
  const auto waiting = parked_.find(sample.reuseIdentifier());
  while (waiting != parked_.end() && !waiting->second.empty()) {
    const Ref<TableViewCell> cell = waiting->second.back();  // the one that left last
    waiting->second.pop_back();
    if (cell) return (unplaced_ = cell).Get();
  }
  Object& made = sample.GetObject().Clone(view_->Content());
  made.SetActive(true);
  for (const auto& component : made.Components()) {
    if (&component->GetKind() != &sample.GetKind()) continue;
    unplaced_ = Ref(static_cast<TableViewCell*>(component.get()));
    return unplaced_.Get();
  }
  return nullptr;
}

TableViewCell* RecyclingView::CellAt(int line) const {
  const int index = line - first_;
  return index >= 0 && index < static_cast<int>(cells_.size())
             ? cells_[static_cast<size_t>(index)].Get()
             : nullptr;
}

// For a cell that is not shown, the result is the line just behind the last visible one.
int RecyclingView::LineOf(const TableViewCell& cell) const {
  return first_ + static_cast<int>(std::find(cells_.begin(), cells_.end(), &cell) - cells_.begin());
}

// The bare pointer is kept and called on later frames, so the source has to live as long as it is
// set here.
void TableView::SetDataSource(ITableViewDataSource* source) {
  if (source_ == source) return;
  source_ = source;
  if (source != nullptr) RequireReload();
}

void HorizontalTableView::SetDataSource(IHorizontalTableViewDataSource* source) {
  if (source_ == source) return;
  source_ = source;
  if (source != nullptr) RequireReload();
}
