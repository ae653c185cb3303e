/*
 * Keeps a chosen index into the entries and shows that entry as the field's text. Open puts a
 * blocker over the root canvas, clones a sample row for each entry, places the list below or above
 * the field and scrolls to the chosen row. A tap on a row sets the value and closes; a tap on the
 * blocker only closes. Both objects live just while the list is open, and list_ tells whether it
 * is.
 */
#include "platform/ui/drop_down.h"

#include "platform/core/object.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/layout.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"
#include "platform/view/source.h"
#include "platform/view/templates.h"

namespace ui {

namespace {

// Above everything else that is sorted.
constexpr int kBlockerSorting = 29999;
// One above the blocker, so the rows are hit first and the blocker gets only the taps beside the
// list.
constexpr int kListSorting = 30000;
constexpr float kMostRows = 5.7f;  // a row that is cut says that there are more

Ref<DropDown> open_one;  // an open list covers all others

// The sample of the list: the child "Template", the template of this name, or a plain one.
Object& MakeList(const Object& drop_down, Object& parent) {
  if (const Object* own = drop_down.FindChild("Template")) return own->Clone(parent);
  if (view::Prepare("UI/DropDownList")) return *view::Instantiate("UI/DropDownList", parent);
  Object& list = Object::Create("Dropdown List", parent);
  Image& ground = list.Add<Image>();
  ground.SetPlain(true);
  ground.SetColor({0x2F, 0x1D, 0x15, 255});
  // Open finds viewport, content and sample by going to the first child each time, so any list
  // made here must keep this nesting.
  Object& viewport = Object::Create("Viewport", list);
  viewport.Place().Stretch();
  Object& content = Object::Create("Content", viewport);
  Object& item = Object::Create("Item", content);
  item.Place().SetHeight(56);
  item.Add<Toggle>().SetText("");
  return list;
}

}  // namespace

void DropDown::Set(int value, bool tell) {
  // With three entries, 7 becomes 2 and -4 becomes 0; without entries it is -1. The check for an
  // equal value comes after this, so a value clamped to the present one tells nobody.
  value = entries_.empty() ? -1 : std::clamp(value, 0, static_cast<int>(entries_.size()) - 1);
  if (value == value_) return;
  // Value and text are both new before `change` is raised, so listeners that ask the field get the
  // new state.
  value_ = value;
  ShowValue();
  if (tell) change(value);
}

void DropDown::ShowValue() {
  SetText(value_ < 0 ? std::string_view() : entries_[static_cast<size_t>(value_)]);
}

void DropDown::SetEntries(std::vector<std::string> entries) {
  const bool as_many = entries.size() == entries_.size();
  entries_ = std::move(entries);
  const int count = static_cast<int>(entries_.size());
  if (IsOpen() && as_many) {
    const Object& content = *list_->Child(0)->Child(0);
    for (int i = 0; i < count; ++i) {
      const auto row = static_cast<size_t>(i);
      // Child 0 is the hidden sample, so entry 0 stands in child 1. Only the texts change; rows
      // and their listeners stay.
      content.Child(row + 1)->Get<Toggle>()->SetText(entries_[row]);
    }
  } else {
    Close();
  }
  // The order matters: with entries a value out of range or -1 ends as 0, and without entries the
  // last line puts -1 back. So value 4 with three entries becomes 0, and `change` is not raised.
  if (value_ >= count) value_ = 0;
  if (value_ < 0 && count > 0) value_ = 0;
  if (count == 0) value_ = -1;
  ShowValue();
}

void DropDown::OnPointerClick(const PointerEvent&) {
  if (!CanBeTapped()) return;
  if (IsOpen()) {
    Close();
  } else {
    Open();
  }
}

void DropDown::Open() {
  // Past this line there is at least one entry, which the scrolling to value_ + 1 at the end
  // relies on.
  if (IsOpen() || entries_.empty() || !GetObject().IsActive()) return;
  const Canvas* canvas = Canvas::RootOf(GetObject());
  open_one = this;
  // Hangs below the root canvas to cover all of it, not just the field. PutList later finds that
  // canvas as the blocker's parent.
  Object& blocker = Object::Create("Blocker", canvas ? canvas->GetObject() : GetObject());
  blocker.Place().Stretch();
  blocker.Place().SetIgnored(true);
  blocker.Add<Canvas>().SetSorting(kBlockerSorting);
  blocker.Add<TouchArea>();
  blocker.Add<Button>().click.Add(this, [this] { Close(); });
  blocker_ = &blocker;

  Object& list = MakeList(GetObject(), GetObject());
  list_ = &list;
  list.SetName("Dropdown List");
  list.SetActive(true);
  list.GetOrAdd<Canvas>().SetSorting(kListSorting);
  list.Place().SetIgnored(true);
  Object& content = *list.Child(0)->Child(0);
  Object& sample = *content.Child(0);
  const float row = sample.Place().Height();
  FillList(content, sample);

  const int rows = static_cast<int>(entries_.size());
  Column& column = content.GetOrAdd<Column>();
  column.SetFitsHeight(true);
  Transform& inner = content.Place();
  inner.SetPivot({0.5f, 1});
  inner.SetAnchors({0, 1}, {1, 1});
  // Hangs from the top edge with room for every row: ten rows of 56 reach from -560 to 0.
  inner.SetOffsets({0, -row * static_cast<float>(rows)}, {0, 0});
  ScrollView& scroll = list.Child(0)->GetOrAdd<ScrollView>();
  scroll.SetContent(content);

  // Three rows of 56 make 168; ten are cut at 5.7 rows, 319.2, and the rest is scrolled.
  PutList(list, row * std::min(static_cast<float>(rows), kMostRows));
  // The rows need their final places before Show can scroll to the chosen one.
  column.SettleNow();
  scroll.Show(*content.Child(static_cast<size_t>(value_) + 1));
}

void DropDown::FillList(Object& content, Object& sample) {
  for (int i = 0; i < static_cast<int>(entries_.size()); ++i) {
    const std::string& entry = entries_[static_cast<size_t>(i)];
    Object& item = sample.Clone(content);
    item.SetName("Item " + std::to_string(i) + ": " + entry);
    Toggle& toggle = item.GetOrAdd<Toggle>();
    toggle.SetText(entry);
    // The rows leave any group the sample belonged to, so each can be set without regard to the
    // others.
    toggle.SetGroup(nullptr);
    // Set silently and before the listener is added, so filling the list does not choose an entry.
    toggle.SetOnSilently(i == value_);
    item.SetActive(true);
    // Also the one that is chosen already closes the list.
    toggle.change.Add(this, [this, i](bool) {
      // A listener of `change` may destroy this drop-down. The Ref shows that, and Close is then
      // not called on a dead object.
      const Ref<DropDown> self = this;
      SetValue(i);
      if (self) Close();
    });
  }
  // Hidden only after cloning, and kept as child 0, which the + 1 elsewhere counts on.
  sample.SetActive(false);
}

// Below the field, or above it where there is more room.
void DropDown::PutList(Object& list, float height) {
  constexpr float kAir = 6;  // between the two
  Transform& place = list.Place();
  // What the viewport leaves free above and below it: offsets of 8 and -8 add 16, so that the rows
  // still get the height asked for.
  const float margin = list.Child(0)->Place().OffsetMin().y - list.Child(0)->Place().OffsetMax().y;
  height += margin;
  const auto corners = GetObject().Place().WorldCorners();
  const float scale = std::abs(GetObject().Place().ToWorld().d);
  const Object* canvas = blocker_ ? blocker_->Parent() : nullptr;
  bool above = false;
  if (canvas != nullptr) {
    const auto screen = canvas->Place().WorldCorners();
    // Corners are in the world's units, so the wanted height is scaled before the two are
    // compared.
    const float room_below = corners[0].y - screen[0].y, room_above = screen[1].y - corners[1].y;
    above = room_below < (height + kAir) * scale && room_above > room_below;
    // With scale 1, a height of 300, 200 below and 250 above, the list goes above and is cut to
    // 244. The larger room is the right limit: a list goes to the smaller side only where it fits
    // there.
    height = std::min(height, std::max(room_below, room_above) / std::max(scale, 0.001f) - kAir);
  }
  place.SetPivot({0.5f, above ? 0.0f : 1.0f});
  place.SetAnchors({0, above ? 1.0f : 0.0f}, {1, above ? 1.0f : 0.0f});
  // Offsets count from the field's edge that the anchors chose: 6 to height + 6 above its top, or
  // -height - 6 to -6 below its bottom.
  place.SetOffsets({0, above ? kAir : -height - kAir}, {0, above ? height + kAir : -kAir});
}

void DropDown::Close() {
  if (list_) list_->Destroy();
  if (blocker_) blocker_->Destroy();
}

bool DropDown::CloseOpenOne() {
  // open_one is not reset by Close, so it may still name a drop-down whose list is gone; hence the
  // second question.
  if (!open_one || !open_one->IsOpen()) return false;
  open_one->Close();
  return true;
}

void DropDown::OnDisabled() {
  // The blocker hangs below the root canvas, not the field, so it would stay and take taps if it
  // were not closed here.
  Close();
  Selectable::OnDisabled();
}

void DropDown::CopyFrom(const Component& sample, const Copies& copies) {
  Selectable::CopyFrom(sample, copies);
  const auto& other = static_cast<const DropDown&>(sample);
  // list_ and blocker_ are left out: they belong to the sample's own open list, and the copy
  // starts closed.
  entries_ = other.entries_;
  value_ = other.value_;
}

namespace {

bool ReadEntries(Component& drop_down, std::string_view value) {
  std::vector<std::string> entries;
  for (const std::string_view entry : view::SplitList(value, '|')) entries.emplace_back(entry);
  static_cast<DropDown&>(drop_down).SetEntries(std::move(entries));
  return true;
}

}  // namespace

static const bool drop_down_words = view::AddProperties<DropDown>({
    {"entries", ReadEntries},  // "Một|Hai|Ba"
    {"value", view::SetBy<&DropDown::SetValueSilently>},
});

UI_BIND(DropDown, change)

}  // namespace ui
