/*
 * Fits objects to the room they have: AtMost limits a page's size, Enlarged scales an object up,
 * AtLeast hides a picture that is too small, and InLineWith follows the sides of a list's rows.
 * Where they write a Transform, they first compare with what is set and leave tiny differences
 * alone, so a settled layout isn't touched again.
 */
#include "platform/ui/at_most.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/core/object.h"
#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"
#include "platform/view/bind.h"

namespace ui {

void AtMost::Fit() {
  const Object* parent = GetObject().Parent();
  Transform& place = GetObject().Place();
  if (parent == nullptr) return;
  // Kept from the first call, since later the offsets are this method's own result and the margins
  // would grow with each call.
  if (!margins_) margins_ = {place.OffsetMin(), place.OffsetMax()};

  const auto [from, to] = *margins_;
  const Vec2 room = parent->Place().Size() - from + to;
  // What has to be given up. A limit of 0 or below means none, and both `highest` and HeightOfRows
  // use 0 that way.
  const auto rest = [](float has, float most) { return most > 0 ? std::max(0.0f, has - most) : 0; };
  const float highest = growsWithLists && room.y > largest.y && ListsNeedMore() ? 0 : largest.y;
  const Vec2 left = {rest(room.x, largest.x),
                     rest(room.y, endsWith ? HeightOfRows(room.y) : highest)};
  // The pivot divides the rest. With 960 of room between margins of 20, a limit of 600 leaves 360;
  // a pivot of 0.5 adds 180 to each side. For `atTop` the whole rest in height goes to `min`, and
  // `max` keeps its margin.
  const Vec2 before = {left.x * place.Pivot().x, left.y * (atTop ? 1 : place.Pivot().y)};
  const Vec2 min = from + before, max = to - (left - before);
  if ((place.OffsetMin() - min).Length() > 0.01f || (place.OffsetMax() - max).Length() > 0.01f) {
    place.SetOffsets(min, max);
  }
}

// A little room below the last row is no reason for a page to end earlier.
float AtMost::HeightOfRows(float room) const {
  constexpr float kLittle = 90;
  const float rows = endsWith->Content().Place().Height();
  // What the page needs besides the list.
  const float others = GetObject().Place().Height() - endsWith->GetObject().Place().Height();
  if (rows <= 0 && least <= 0) return 0;
  const float needed = std::max(others + rows, least);
  // In a room of 800 and without `least`, 700 becomes the limit, but 750 is within the 90 and
  // gives none.
  return needed < room - (least > 0 ? 0 : kLittle) ? needed : 0;
}

// A page whose tab is closed stays active, but can't be seen.
static bool IsSeen(const Object& object) {
  const auto* group = object.Get<CanvasGroup>();
  return object.IsActiveSelf() && (group == nullptr || group->alpha > 0);
}

// How much higher the lists that are seen in an object would have to be for all their rows.
static float MissingHeight(const Object& object) {
  // The search ends at a list, so lists inside it don't count. A negative result means spare room.
  if (const auto* list = object.Get<ScrollView>()) {
    return list->IsMap() ? 0 : list->Content().Place().Height() - object.Place().Height();
  }
  // Without any list the result stays so low that ListsNeedMore says no.
  float most = std::numeric_limits<float>::lowest();
  for (const auto& child : object.Children()) {
    if (IsSeen(*child)) most = std::max(most, MissingHeight(*child));
  }
  return most;
}

bool AtMost::ListsNeedMore() const {
  // Own height plus what is missing is the height needed. It stays the same when page and list
  // grow together, so the answer doesn't flip back.
  return GetObject().Place().Height() + MissingHeight(GetObject()) > largest.y + 1;
}

void Enlarged::Fit() {
  const Object* parent = GetObject().Parent();
  Transform& place = GetObject().Place();
  if (parent == nullptr || place.Width() <= 0 || place.Height() <= 0) return;
  const Vec2 room = parent->Place().Size();
  const auto scale_of = [&](Vec2 size) {
    const float fits = std::min(room.x / size.x, room.y / size.y);
    // Never shrinks, and the inner maximum keeps the bounds in order. In a room of 1200 by 900, an
    // object of 800 by 600 gets 1.5, or `most` if that is less.
    return std::clamp(fits, 1.0f, std::max(1.0f, most));
  };
  if (upright.x > 0 && upright.y > 0) {
    // Must be kept before the first SetSize, or the way back to the own shape would be lost.
    if (!own_) own_ = place.Size();
    const Vec2 size = scale_of(upright) > scale_of(*own_) ? upright : *own_;
    if ((place.Size() - size).Length() > 0.01f) place.SetSize(size);
  }
  const float scale = scale_of(place.Size());
  if (std::abs(place.Scale().x - scale) > 0.001f) place.SetScale(scale);
}

void AtLeast::OnLateFrame() {
  const Vec2 size = GetObject().Place().Size();
  if (auto* picture = GetObject().Get<Graphic>()) {
    // Both sides must reach their minimum; an equal size is enough.
    picture->SetEnabled(size.x >= smallest.x && size.y >= smallest.y);
  }
}

void InLineWith::OnLateFrame() {
  const Object* parent = GetObject().Parent();
  if (parent == nullptr) return;
  const Transform& rows = list->Content().Place();
  const Rect own = rows.LocalRect(), room = parent->Place().LocalRect();
  // Goes through world coordinates, because the rows and this object may have different parents
  // and scales.
  const auto across = [&](float x) {
    return parent->Place().FromWorld(rows.ToWorld() * Vec2{x, own.y}).x;
  };
  // Distances from the parent's left and right edges; `after` is negative when the rows end inside
  // it.
  const float before = across(own.x) - room.x, after = across(own.x + own.w) - room.x - room.w;
  Transform& place = GetObject().Place();
  const Vec2 min = place.OffsetMin(), max = place.OffsetMax();
  if (std::abs(min.x - before) < 0.01f && std::abs(max.x - after) < 0.01f) return;
  // Only the sides follow the rows; the height stays as it was.
  place.SetOffsets({before, min.y}, {after, max.y});
}

UI_BIND(AtMost, largest, atTop, endsWith, least, growsWithLists)
UI_BIND(Enlarged, most, upright)
UI_BIND(AtLeast, smallest)
UI_BIND(InLineWith, list)

}  // namespace ui
