/*
 * Measures and places the children of Row, Column and Grid objects. Enabled groups register with
 * Layouts, whose step in the Layout phase calls PlaceAll on those that NeedsPlacing reports, round
 * after round until nothing is left to do. Preferred asks children from the inside out what size
 * they would take, and Place hands out positions and sizes from the outside in. A change of
 * content marks the group and the unbroken chain of groups above it as stale, which the next
 * settling picks up. Property words at the end call the same setters as code.
 */
#include "platform/ui/layout.h"

#include "platform/core/world.h"
#include "platform/ui/graphic.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"
#include "platform/view/source.h"

namespace ui {

// Settles all groups that something has changed for, outer ones first.
class Layouts {
 public:
  // One per World, made at the first use; its constructor adds the step that settles the groups.
  static Layouts& Instance() { return World::Instance().Part<Layouts>(); }
  Layouts() {
    World::Instance().AddStep(Phase::Layout, [this] { Settle(); });
  }

  // The pointers are not owned: OnDisabled has to take a group out before it goes away.
  void Add(LayoutGroup& group) { groups_.push_back(&group); }
  void Remove(const LayoutGroup& group) { std::erase(groups_, &group); }

  // Placing one group changes the size of those in it, and of those that it stands in: a few rounds
  // for trees of any depth that have an answer.
  void Settle() {
    // Bounds the work when groups keep changing each other's size; what is still unsettled after
    // 12 rounds waits for the next Settle. A round that places nothing ends it early, so even one
    // stale group takes two rounds.
    constexpr int kRounds = 12;
    for (int round = 0; round < kRounds; ++round) {
      bool placed = false;
      // Groups come in the order in which they were enabled. Placing must not enable or disable a
      // group, as Add and Remove change the vector that is walked here.
      for (LayoutGroup* group : groups_) {
        if (!group->NeedsPlacing()) continue;
        group->PlaceAll();
        placed = true;
      }
      if (!placed) return;
    }
  }

 private:
  std::vector<LayoutGroup*> groups_;
};

void LayoutGroup::SetGap(float gap) {
  if (gap == gap_) return;
  gap_ = gap;
  // The gap is part of the preferred size, so the groups around this one have to measure again as
  // well.
  ContentChanged(GetObject());
}

void LayoutGroup::SetPadding(const Padding& padding) {
  if (padding == padding_) return;
  padding_ = padding;
  ContentChanged(GetObject());
}

void LayoutGroup::SetAlign(Align align) {
  align_ = align;
  // Alignment moves the children but leaves Preferred as it is, so only this group is marked.
  stale_ = true;
}

void LayoutGroup::SetFitsWidth(bool fits) {
  fits_width_ = fits;
  stale_ = true;
}

void LayoutGroup::SetFitsHeight(bool fits) {
  fits_height_ = fits;
  stale_ = true;
}

void LayoutGroup::OnEnabled() {
  // Changes made while the group was off were not settled, so it is placed anew.
  stale_ = true;
  Layouts::Instance().Add(*this);
}

void LayoutGroup::OnDisabled() {
  Layouts::Instance().Remove(*this);
}

void LayoutGroup::CopyFrom(const Component& sample, const Copies&) {
  const auto& other = static_cast<const LayoutGroup&>(sample);
  gap_ = other.gap_;
  padding_ = other.padding_;
  align_ = other.align_;
  fits_width_ = other.fits_width_;
  fits_height_ = other.fits_height_;
}

// Marks the group that the object stands in, and those around it whose size may follow from it.
void LayoutGroup::ContentChanged(const Object& object) {
  if (auto* own = object.Get<LayoutGroup>()) own->stale_ = true;
  for (const Object* at = object.Parent(); at != nullptr; at = at->Parent()) {
    auto* group = at->Get<LayoutGroup>();
    // The chain ends at the first parent without a group. For a Row in a Column in a plain object,
    // the Row and the Column are marked and nothing above them.
    if (group == nullptr) return;
    group->stale_ = true;
  }
}

bool LayoutGroup::NeedsPlacing() const {
  // Besides explicit marks, two changes are found by comparison: another children revision, and a
  // size other than at the last placing, as when an outer group has just resized this one. The
  // initial size of -1, -1 matches no ordinary one.
  return stale_ || placed_children_ != GetObject().ChildrenRevision() ||
         placed_size_ != GetObject().Place().Size();
}

void LayoutGroup::PlaceAll() {
  Transform& place = GetObject().Place();
  // Nobody else reports added or removed children here, so the groups above learn of them now and
  // measure again.
  if (placed_children_ != GetObject().ChildrenRevision()) ContentChanged(GetObject());
  if (fits_width_ || fits_height_) {
    // When only the height fits, it is measured at the present width, so that texts break as they
    // will be shown; when the width fits too, there is no width to hold to.
    const Vec2 wanted = Preferred(fits_width_ ? std::nullopt : std::optional(place.Width()));
    const Vec2 more = {fits_width_ ? wanted.x - place.Width() : 0,
                       fits_height_ ? wanted.y - place.Height() : 0};
    // Corrects by the difference instead of setting a size: at a width of 200 with 260 wanted, the
    // delta grows by 60, whatever it was before.
    place.SetSizeDelta(place.SizeDelta() + more);
  }
  Place(place.Size());
  // Cleared after placing, because ContentChanged above marks this group as well. Size and
  // revision are also noted only now, so that its own resizing does not count as a new change.
  stale_ = false;
  placed_children_ = GetObject().ChildrenRevision();
  placed_size_ = place.Size();
}

void LayoutGroup::SettleNow() {
  // Settles the stale groups of the whole World, not just this one, since the size may depend on
  // those around it.
  Layouts::Instance().Settle();
}

std::vector<Object*> LayoutGroup::Placed() const {
  std::vector<Object*> placed;
  for (const auto& child : GetObject().Children()) {
    // Looks at the child's own switch only, so a group below an inactive parent can still be
    // measured.
    if (child->IsActiveSelf() && !child->Place().Wish().ignored) placed.push_back(child.get());
  }
  return placed;
}

Vec2 LayoutGroup::PreferredOf(const Object& child, std::optional<float> width) {
  using Side = LayoutWish::Side;
  const LayoutWish& wish = child.Place().Wish();
  // A fixed width takes the place of the one offered, so the height is measured for it: a text of
  // fixed width 200 breaks at 200 even when 300 is on offer.
  if (wish.width == Side::Fixed) width = wish.size.x;
  Vec2 likes{0, 0};
  if (wish.width != Side::Fixed || wish.height != Side::Fixed) {
    // A group on the child speaks for it alone; otherwise the largest width and height among its
    // graphics count. A child without either likes 0 by 0.
    if (const auto* group = child.Get<LayoutGroup>()) {
      likes = group->Preferred(width);
    } else {
      for (const auto& component : child.Components()) {
        const auto* graphic = dynamic_cast<const Graphic*>(component.get());
        if (graphic == nullptr) continue;
        const Vec2 one = graphic->Preferred(width);
        likes = {std::max(likes.x, one.x), std::max(likes.y, one.y)};
      }
    }
  }
  if (wish.width == Side::Fixed) likes.x = wish.size.x;
  if (wish.height == Side::Fixed) likes.y = wish.size.y;
  return likes;
}

namespace {

// Children one after the other: where the first begins, how long each is, and what lies between.
struct Line {
  float start = 0;
  float gap = 0;
  std::vector<float> lengths;
};

// What their lengths leave of the room goes to those that grow, or else beside them all.
template <class Length>
Line Spread(const std::vector<Object*>& children, float gap, float room, LayoutGroup::Align align,
            const Length& length) {
  Line line{.gap = gap};
  line.lengths.reserve(children.size());
  // Needs at least one child, since size() - 1 would wrap around at zero; both callers return
  // early when there are none.
  float left = room - gap * static_cast<float>(children.size() - 1);
  float grow = 0;
  for (const Object* child : children) {
    left -= line.lengths.emplace_back(length(*child));
    grow += child->Place().Wish().grow;
  }
  if (grow > 0) {
    // With room 320, gap 10 and lengths 60, 0 and 0, 240 is left. Grow values of 0, 1 and 2 make a
    // share of 80 and lengths of 60, 80 and 160. When the children already take more than the
    // room, nothing is shared and nobody shrinks.
    const float share = std::max(0.0f, left) / grow;
    for (size_t i = 0; i < children.size(); ++i) {
      line.lengths[i] += share * children[i]->Place().Wish().grow;
    }
  } else if (left > 0) {
    switch (align) {
      case LayoutGroup::Align::Start:
        break;
      case LayoutGroup::Align::Middle:
        line.start = left / 2;
        break;
      case LayoutGroup::Align::End:
        line.start = left;
        break;
      case LayoutGroup::Align::Answers:
        line.start = children.size() == 1 ? left / 2 : left;
        break;
      case LayoutGroup::Align::Spread:
        // With 90 left and two children, 30 goes before the first, 30 is added to the gap between
        // them and 30 remains at the end.
        line.start = left / static_cast<float>(children.size() + 1);
        line.gap += line.start;
        break;
    }
  }
  return line;
}

struct Span {
  float start, length;
};

// Across the group: its own size in the middle, or all there is.
Span Across(LayoutWish::Side side, float wished, float room) {
  if (side == LayoutWish::Side::Content) return {0, room};
  // For Parent the wish is a difference to the room: -20 in a room of 100 gives a length of 80
  // starting at 10. A fixed length beyond the room starts below zero and sticks out equally on
  // both sides.
  const float length = side == LayoutWish::Side::Fixed ? wished : room + wished;
  return {(room - length) / 2, length};
}

}  // namespace

void Row::Place(Vec2 size) {
  using Side = LayoutWish::Side;
  const std::vector<Object*> children = Placed();
  if (children.empty()) return;
  const float width = size.x - padding_.left - padding_.right;
  const float height = size.y - padding_.top - padding_.bottom;
  const auto length = [&](const Object& child) {
    const LayoutWish& wish = child.Place().Wish();
    if (wish.width == Side::Parent) return width + wish.size.x;
    // What grows begins with nothing, unless it has a size: columns of a table stay in line.
    if (wish.grow > 0 && wish.width == Side::Content) return 0.0f;
    // Measured without a width, so a text that doesn't grow counts with its full line.
    return PreferredOf(child, std::nullopt).x;
  };
  const Line line = Spread(children, gap_, width, align_, length);
  float x = padding_.left + line.start;
  for (size_t i = 0; i < children.size(); ++i) {
    const LayoutWish& wish = children[i]->Place().Wish();
    const Span across = Across(wish.height, wish.size.y, height);
    children[i]->Place().PlaceInGroup({x, padding_.top + across.start},
                                      {line.lengths[i], across.length});
    x += line.lengths[i] + line.gap;
  }
}

Vec2 Row::Preferred(std::optional<float> width) const {
  const std::vector<Object*> children = Placed();
  Vec2 size{0, 0};
  float grow = 0;
  for (const Object* child : children) {
    const LayoutWish& wish = child->Place().Wish();
    const Vec2 likes = PreferredOf(*child, std::nullopt);
    size.x += likes.x;
    grow += wish.grow;
    // With a width given, the height of a child that grows depends on its share, so it is left to
    // the second pass below.
    if (wish.grow == 0 || !width) size.y = std::max(size.y, likes.y);
  }
  // The max keeps the unsigned subtraction from wrapping around when there are no children.
  const float gaps = gap_ * static_cast<float>(std::max<size_t>(1, children.size()) - 1);
  // Follows how Place shares the room: at width 300 without padding, a gap of 10 and a fixed child
  // of 40, a growing text is measured at 250. The width returned remains the sum of the unbroken
  // widths.
  if (width && grow > 0) {
    // Texts that grow break their lines at what the others leave.
    float left = *width - padding_.left - padding_.right - gaps;
    for (const Object* child : children) {
      const LayoutWish& wish = child->Place().Wish();
      if (wish.grow == 0 || wish.width == LayoutWish::Side::Fixed) {
        left -= PreferredOf(*child, std::nullopt).x;
      }
    }
    for (const Object* child : children) {
      const float share = child->Place().Wish().grow;
      if (share == 0) continue;
      size.y = std::max(size.y, PreferredOf(*child, std::max(0.0f, left) * share / grow).y);
    }
  }
  return {size.x + gaps + padding_.left + padding_.right, size.y + padding_.top + padding_.bottom};
}

void Column::Place(Vec2 size) {
  using Side = LayoutWish::Side;
  const std::vector<Object*> children = Placed();
  if (children.empty()) return;
  const float width = size.x - padding_.left - padding_.right;
  const float height = size.y - padding_.top - padding_.bottom;
  const auto length = [&](const Object& child) {
    const LayoutWish& wish = child.Place().Wish();
    if (wish.height == Side::Parent) return height + wish.size.y;
    if (wish.grow > 0 && wish.height == Side::Content) return 0.0f;
    // The width across is worked out first, because a text's height follows from where its lines
    // break.
    return PreferredOf(child, Across(wish.width, wish.size.x, width).length).y;
  };
  const Line line = Spread(children, gap_, height, align_, length);
  float y = padding_.top + line.start;
  for (size_t i = 0; i < children.size(); ++i) {
    const LayoutWish& wish = children[i]->Place().Wish();
    const Span across = Across(wish.width, wish.size.x, width);
    children[i]->Place().PlaceInGroup({padding_.left + across.start, y},
                                      {across.length, line.lengths[i]});
    y += line.lengths[i] + line.gap;
  }
}

Vec2 Column::Preferred(std::optional<float> width) const {
  const std::vector<Object*> children = Placed();
  Vec2 size{0, 0};
  std::optional<float> inner;
  if (width) inner = *width - padding_.left - padding_.right;
  for (const Object* child : children) {
    const LayoutWish& wish = child->Place().Wish();
    // The same width that Place will give the child, so that measured and placed heights agree.
    // Without a width, children are measured unbroken.
    const std::optional<float> own =
        inner ? std::optional(Across(wish.width, wish.size.x, *inner).length) : std::nullopt;
    const Vec2 likes = PreferredOf(*child, own);
    size.x = std::max(size.x, likes.x);
    size.y += likes.y;
  }
  const float gaps = gap_ * static_cast<float>(std::max<size_t>(1, children.size()) - 1);
  return {size.x + padding_.left + padding_.right, size.y + gaps + padding_.top + padding_.bottom};
}

void Grid::SetCell(Vec2 size) {
  cell_ = size;
  ContentChanged(GetObject());
}

void Grid::SetColumns(int columns) {
  columns_ = columns;
  ContentChanged(GetObject());
}

void Grid::SetRowGap(float gap) {
  row_gap_ = gap;
  ContentChanged(GetObject());
}

void Grid::SetStretch(bool on) {
  stretch_ = on;
  ContentChanged(GetObject());
}

int Grid::ColumnsAt(float width, int count) const {
  if (columns_ > 0) return columns_;
  // The extra gap stands in for the one that the last column lacks. With width 430, no padding,
  // cells of 100 and a gap of 10, it is 440 / 110 = 4 columns; the 0.01 keeps rounding from making
  // that 3.
  const float room = width - padding_.left - padding_.right + gap_;
  const int fitting = static_cast<int>((room + 0.01f) / std::max(1.0f, cell_.x + gap_));
  return std::clamp(fitting, 1, std::max(1, count));
}

void Grid::Place(Vec2 size) {
  const std::vector<Object*> children = Placed();
  const int count = static_cast<int>(children.size());
  // Rows that are not full stand at the left like the others, but a few cells alone in the middle.
  const bool are_few = align_ == Align::Middle && !stretch_;
  // The cap on columns lets a short row be centred: two cells of 100 with a gap of 10 in 430 take
  // 210 and start at 110. Otherwise the cap is out of reach and columns stay where a full row has
  // them. An empty grid still gets one column, so the division below holds.
  const int columns = ColumnsAt(size.x, are_few ? count : 1 << 20);
  const float room = size.x - padding_.left - padding_.right;
  const auto across = static_cast<float>(columns);
  // Room 470 with four columns and a gap of 10 gives 480 / 4 - 10 = 110 each. Cells never get
  // narrower than asked, and their height stays.
  const Vec2 cell{stretch_ ? std::max(cell_.x, (room + gap_) / across - gap_) : cell_.x, cell_.y};
  const float left = room - (across * (cell.x + gap_) - gap_);
  // Spread and Answers are treated like Middle here. Columns wider than the room start at the left
  // padding and run over on the right.
  const float start = padding_.left + (align_ == Align::Start ? 0
                                       : align_ == Align::End ? std::max(0.0f, left)
                                                              : std::max(0.0f, left / 2));
  for (int i = 0; i < count; ++i) {
    const int row = i / columns, column = i % columns;
    const float x = start + static_cast<float>(column) * (cell.x + gap_);
    const float y = padding_.top + static_cast<float>(row) * (cell.y + RowGap());
    children[static_cast<size_t>(i)]->Place().PlaceInGroup({x, y}, cell);
  }
}

Vec2 Grid::Preferred(std::optional<float> width) const {
  const int count = static_cast<int>(Placed().size());
  const int columns = width ? ColumnsAt(*width, count) : columns_ > 0 ? columns_ : count;
  // Rounds up, so seven children in three columns take three rows; no children take none.
  const int rows = columns > 0 ? (count + columns - 1) / columns : 0;
  const auto length = [](int n, float cell, float gap) {
    return n > 0 ? static_cast<float>(n) * (cell + gap) - gap : 0;
  };
  return {length(columns, cell_.x, gap_) + padding_.left + padding_.right,
          length(rows, cell_.y, RowGap()) + padding_.top + padding_.bottom};
}

void Grid::CopyFrom(const Component& sample, const Copies& copies) {
  LayoutGroup::CopyFrom(sample, copies);
  const auto& other = static_cast<const Grid&>(sample);
  cell_ = other.cell_;
  columns_ = other.columns_;
  row_gap_ = other.row_gap_;
  stretch_ = other.stretch_;
}

namespace {

// "16", or "left,top,right,bottom".
bool ReadPadding(Component& group, std::string_view value) {
  const std::vector<std::string_view> parts = view::SplitList(value);
  if (parts.size() != 1 && parts.size() != 4) return false;
  float edges[4];
  for (size_t i = 0; i < 4; ++i) {
    // A single number is read for all four edges. The group is touched only after each edge has
    // been read.
    if (!view::ReadText(parts[parts.size() == 1 ? 0 : i], edges[i])) return false;
  }
  static_cast<LayoutGroup&>(group).SetPadding({edges[0], edges[1], edges[2], edges[3]});
  return true;
}

// "fit" for both sides, or "fit=width", "fit=height".
bool ReadFit(Component& component, std::string_view value) {
  auto& group = static_cast<LayoutGroup&>(component);
  if (value != "yes" && value != "no" && value != "width" && value != "height") return false;
  // Both sides are set each time: "width" also turns off fitting the height, and "no" turns off
  // both.
  group.SetFitsWidth(value == "yes" || value == "width");
  group.SetFitsHeight(value == "yes" || value == "height");
  return true;
}

bool ReadGroupAlign(Component& group, std::string_view value) {
  using Align = LayoutGroup::Align;
  constexpr view::Named<Align> kNames[] = {{"start", Align::Start},
                                           {"middle", Align::Middle},
                                           {"end", Align::End},
                                           {"spread", Align::Spread},
                                           {"answers", Align::Answers}};
  Align align{};
  if (!view::ReadNamed(value, kNames, align)) return false;
  static_cast<LayoutGroup&>(group).SetAlign(align);
  return true;
}

}  // namespace

static const bool group_words = view::AddProperties<LayoutGroup>({
    {"gap", view::SetBy<&LayoutGroup::SetGap>},
    {"pad", ReadPadding},
    {"fit", ReadFit},
    {"align", ReadGroupAlign},
});
static const bool grid_words = view::AddProperties<Grid>({
    {"cell", view::SetBy<&Grid::SetCell>},
    {"columns", view::SetBy<&Grid::SetColumns>},
    {"row-gap", view::SetBy<&Grid::SetRowGap>},
    {"stretch", view::SetBy<&Grid::SetStretch>},
});

UI_BIND(Row)
UI_BIND(Column)
UI_BIND(Grid)

}  // namespace ui
