/*
 * Scrolls an object's content by finger, wheel or code. All of them work through an offset: {0, 0}
 * has the content's upper left corner at the view's, and it grows towards the content's end.
 * Offset reads it from the transforms, and SetOffset moves the content by the difference. In the
 * late frame Glide measures a dragging finger's speed, or lets the list run on and return from
 * beyond its ends. Then, if offset or room differ from what was last told, the bar and the edges
 * follow and `change` is sent.
 */
#include "platform/ui/scroll_view.h"

#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"

namespace ui {

namespace {

constexpr float kSlowing = 3.0f;     // a second: how fast a swiped list comes to rest
constexpr float kCrawl = 60;         // units a second: slower than that it stands
constexpr float kReturning = 12.0f;  // how fast it comes back from beyond its ends
constexpr float kOver = 8;           // what rows may wear over the edges of their list

}  // namespace

void ScrollView::OnCreated() {
  GetObject().GetOrAdd<Clip>();
  // Fingers are found through graphics, so without one of its own the view would miss those that
  // land between rows.
  if (GetObject().Get<Graphic>() == nullptr) GetObject().Add<TouchArea>();
}

Object& ScrollView::Content() const {
  if (content_) return *content_;
  Object* found = GetObject().FindBelow("content");
  if (found == nullptr) {
    found = &Object::Create("content", GetObject());
    Transform& place = found->Place();
    place.SetPivot({0, 1});
    // Vertical lists hang from the upper edge at full width, horizontal ones from the left edge at
    // full height, and with both axes from the corner. SetAxes doesn't change these anchors later.
    place.SetAnchors({0, vertical_ ? 1.0f : 0.0f}, {horizontal_ ? 0.0f : 1.0f, 1});
    place.SetOffsets({0, 0}, {0, 0});
  }
  content_ = found;
  return *found;
}

void ScrollView::SetAxes(bool horizontal, bool vertical) {
  horizontal_ = horizontal;
  vertical_ = vertical;
}

// The content's rectangle around the view's own pivot.
Rect ScrollView::ContentRect() const {
  const Transform& place = Content().Place();
  const Rect rect = place.LocalRect();
  const Vec2 at = GetObject().Place().FromWorld(place.WorldPosition());
  const Vec2 scale = place.Scale();
  return {at.x + rect.x * scale.x, at.y + rect.y * scale.y, rect.w * scale.x, rect.h * scale.y};
}

Vec2 ScrollView::Offset() const {
  const Rect view = GetObject().Place().LocalRect();
  const Rect content = ContentRect();
  return {view.x - content.x, content.y + content.h - view.y - view.h};
}

void ScrollView::SetOffset(Vec2 offset) {
  const Vec2 more = offset - Offset();
  if (more == Vec2{0, 0}) return;
  Transform& place = Content().Place();
  place.SetAnchoredPosition(place.AnchoredPosition() + Vec2{-more.x, more.y});
}

Vec2 ScrollView::Room() const {
  const Rect view = GetObject().Place().LocalRect();
  const Rect content = ContentRect();
  return {std::max(0.0f, content.w - view.w), std::max(0.0f, content.h - view.h)};
}

// What is shorter than the view stands where its own pivot says: at the start, or in the middle.
static Vec2 Rest(const Rect& view, const Rect& content, Vec2 pivot) {
  // A view 300 high with content of 200 gives -100 * (1 - pivot.y): 0 for a pivot at the top, and
  // -50, the middle, for one of 0.5.
  return {std::min(0.0f, content.w - view.w) * pivot.x,
          std::min(0.0f, content.h - view.h) * (1 - pivot.y)};
}

Vec2 ScrollView::Normalized() const {
  const Vec2 room = Room(), offset = Offset();
  // Vertically 1 is the start: with a room of 400, an offset of 100 gives 0.75. Without room it is
  // 0 across and 1 down.
  return {room.x > 0 ? offset.x / room.x : 0, room.y > 0 ? 1 - offset.y / room.y : 1};
}

void ScrollView::SetVertical(float position) {
  if (!std::isfinite(position)) return;
  // Not clamped: from a position outside 0 to 1 Glide brings the list back.
  SetOffset({Offset().x, (1 - position) * Room().y});
}

void ScrollView::Show(const Object& object) {
  const Rect view = GetObject().Place().LocalRect();
  const auto corners = object.Place().WorldCorners();
  const Vec2 low = GetObject().Place().FromWorld(corners[0]);
  const Vec2 high = GetObject().Place().FromWorld(corners[2]);
  Vec2 offset = Offset();
  // Moves just as far as needed: an object that ends 40 units below the view adds 40, one in full
  // sight changes nothing.
  if (horizontal_ && high.x > view.x + view.w) offset.x += high.x - view.x - view.w;
  if (horizontal_ && low.x < view.x) offset.x -= view.x - low.x;
  if (vertical_ && low.y < view.y) offset.y += view.y - low.y;
  if (vertical_ && high.y > view.y + view.h) offset.y -= high.y - view.y - view.h;
  Stop();
  SetOffset(offset);
}

// One that shows all it has leaves the finger to the list that it stands in.
unsigned ScrollView::Takes() const {
  return Room() == Vec2{} ? 0 : Drag | Wheel;
}

// A row that creeps is still under the finger that was meant for it.
bool ScrollView::IsSliding() const {
  constexpr float kCreeps = 150;  // units a second
  // Between kCrawl and this speed it still moves, but its rows can be pressed.
  return !IsMap() && !dragging_ && velocity_.Length() > kCreeps;
}

void ScrollView::OnGrip(const PointerEvent&) {
  Stop();
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
  dragging_ = true;
  // Measured in the view, which stays while the content moves. OnDrag counts from here and not
  // from the last event, so the halving beyond the ends doesn't add up.
  grip_ = Offset();
  finger_ = event.In(GetObject());
}

// Beyond its ends the list follows half as far.
void ScrollView::OnDrag(const PointerEvent& event) {
  if (!dragging_) return;
  const Vec2 moved = event.In(GetObject()) - finger_;
  const Vec2 room = Room();
  const auto pull = [](float offset, float end) {
    // With a room of 400, 460 becomes 430 and -40 becomes -20.
    return offset < 0 ? offset / 2 : offset > end ? end + (offset - end) / 2 : offset;
  };
  Vec2 offset = Offset();
  if (horizontal_) offset.x = pull(grip_.x - moved.x, room.x);
  if (vertical_) offset.y = pull(grip_.y + moved.y, room.y);
  SetOffset(offset);
}

void ScrollView::OnEndDrag(const PointerEvent&) {
  dragging_ = false;
}

void ScrollView::OnWheel(const PointerEvent& event) {
  constexpr float kStep = 60;
  const Vec2 room = Room();
  Vec2 offset = Offset();
  if (vertical_) {
    offset.y = std::clamp(offset.y - event.wheel.y * kStep, 0.0f, room.y);
  } else {
    offset.x = std::clamp(offset.x - event.wheel.y * kStep, 0.0f, room.x);
  }
  Stop();
  SetOffset(offset);
}

void ScrollView::OnEnabled() {
  if (Object* bar = GetObject().FindChild("bar")) bar->SetSiblingIndex(-1);
  last_offset_ = Offset();
}

void ScrollView::OnDisabled() {
  dragging_ = false;
  Stop();
}

void ScrollView::Glide(float seconds) {
  if (seconds <= 0) return;
  const Vec2 offset = Offset(), room = Room();
  if (dragging_) {
    // What the finger did lately counts most.
    const Vec2 now = (offset - last_offset_) / seconds;
    // The weight follows the frame's length: about 0.15 at 1/60 second, 0.63 at 0.1. A finger that
    // rests before it lifts brings the speed down.
    const float weight = 1 - std::exp(-10 * seconds);
    velocity_ = velocity_ + (now - velocity_) * weight;
    return;
  }
  const Vec2 rest = Rest(GetObject().Place().LocalRect(), ContentRect(), Content().Place().Pivot());
  const auto glide = [seconds](float at, float start, float room, float& velocity) {
    // Without room start and end are the same, so short content is drawn to its rest from both
    // sides.
    const float end = start + room;
    if (at < start || at > end) {
      const float home = std::clamp(at, start, end);
      velocity = 0;
      // At 1/60 second about 82 of 100 units remain; within half a unit it snaps, since the curve
      // alone never arrives.
      const float next = home + (at - home) * std::exp(-kReturning * seconds);
      return std::abs(next - home) < 0.5f ? home : next;
    }
    if (velocity == 0) return at;
    const float next = at + velocity * seconds;
    // From 600 units a second it takes ln(10) / 3, about 0.77 seconds, to fall to kCrawl.
    velocity *= std::exp(-kSlowing * seconds);
    if (std::abs(velocity) < kCrawl) velocity = 0;
    return next;
  };
  SetOffset({horizontal_ ? glide(offset.x, rest.x, room.x, velocity_.x) : offset.x,
             vertical_ ? glide(offset.y, rest.y, room.y, velocity_.y) : offset.y});
}

void ScrollView::OnLateFrame() {
  Glide(clocks::FrameSeconds());
  last_offset_ = Offset();
  const Vec2 room = Room();
  if (last_offset_ == told_offset_ && room == told_room_) return;
  told_offset_ = last_offset_;
  told_room_ = room;
  // Both read the told values set above. The bar goes first, since it may shift the content, and
  // `change` last, when all is in place.
  ShowBar();
  FadeEdges();
  change(Normalized());
}

void ScrollView::LimitFade(Vec2 most) {
  if (most == most_fade_) return;
  most_fade_ = most;
  FadeEdges();
}

void ScrollView::FadeEdges() {
  const auto length = [&](float beyond, float most) {
    // The fade grows with what is hidden: with fade_ at 30 and 12 units hidden it is 12 long.
    // `most.x` limits the left and upper edges, `most.y` the right and lower.
    return std::clamp(beyond, 0.0f, std::min(fade_, most));
  };
  const Vec2 after = told_room_ - told_offset_, most = most_fade_;
  auto& clip = GetObject().GetOrAdd<Clip>();
  clip.fade = {length(told_offset_.x, most.x), length(told_offset_.y, most.x),
               length(after.x, most.y), length(after.y, most.y)};
  // Where nothing more lies beyond an edge, what its rows cast and wear over it is seen whole.
  if (IsMap()) return;
  const auto over = [](float hidden) { return std::clamp(kOver - hidden, 0.0f, kOver); };
  clip.beyond = {over(told_offset_.x), over(told_offset_.y), over(after.x), over(after.y)};
}

// The object "bar" is there while there is something to scroll; "grip" in it shows where one is.
// Without it the content stands in the middle of the room that was left for both, or fills it.
void ScrollView::ShowBar() {
  Object* bar = GetObject().FindChild("bar");
  Object* grip = bar ? bar->FindBelow("grip") : nullptr;
  if (grip == nullptr) return;
  const Rect view = GetObject().Place().LocalRect();
  const float room = vertical_ ? told_room_.y : told_room_.x;
  const float seen = vertical_ ? view.h : view.w;
  bar->SetActive(room > 0.5f);
  if (fills_) {
    // Content that already fills the view leaves no gap to measure, so the widest one seen is
    // kept.
    beside_ = std::max(beside_, view.w - ContentRect().w);
    Transform& place = Content().Place();
    place.SetOffsets({0, place.OffsetMin().y}, {room > 0.5f ? -beside_ : 0, place.OffsetMax().y});
  } else if (vertical_ && !horizontal_) {
    const float beside = std::max(0.0f, view.w - ContentRect().w);
    SetOffset({room > 0.5f ? 0 : -beside / 2, told_offset_.y});
    // Read again, or the next late frame would take this shift for scrolling.
    told_offset_ = last_offset_ = Offset();
  }
  if (room <= 0.5f) return;
  // A view of 300 with 900 more gives a grip of 0.25; at an offset of 450 it starts at 0.5 * 0.75
  // = 0.375. The 0.1 keeps it visible in long lists.
  const float length = std::max(0.1f, seen / (seen + room));
  const float start =
      std::clamp((vertical_ ? told_offset_.y : told_offset_.x) / room, 0.0f, 1.0f) * (1 - length);
  if (vertical_) {
    grip->Place().SetAnchors({0, 1 - start - length}, {1, 1 - start});
  } else {
    grip->Place().SetAnchors({start, 0}, {start + length, 1});
  }
}

void ScrollView::CopyFrom(const Component& sample, const Copies& copies) {
  const auto& other = static_cast<const ScrollView&>(sample);
  // Speed, drag and what was last told aren't taken over.
  content_ = copies(other.content_);
  horizontal_ = other.horizontal_;
  vertical_ = other.vertical_;
  fade_ = other.fade_;
  fills_ = other.fills_;
}

static const bool scroll_view_words = view::AddProperties<ScrollView>({
    {"fade", view::SetBy<&ScrollView::SetFade>},
    {"fills", view::SetBy<&ScrollView::SetFills>},
    {"axes",
     [](Component& view, std::string_view value) {
       const bool both = value == "both";
       if (!both && value != "horizontal" && value != "vertical") return false;
       static_cast<ScrollView&>(view).SetAxes(both || value == "horizontal",
                                              both || value == "vertical");
       return true;
     }},
});

UI_BIND(ScrollView, change)

}  // namespace ui
