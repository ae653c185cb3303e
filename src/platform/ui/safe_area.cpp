/*
 * Stretches the object over its parent with insets that keep it within the screen's safe area,
 * worked out anew when it is enabled and in each late frame.
 */
#include "platform/ui/safe_area.h"

#include "platform/core/object.h"
#include "platform/ui/canvas.h"
#include "platform/ui/screen.h"
#include "platform/view/bind.h"

namespace ui {

void SafeArea::Fit() {
  const Object* parent = GetObject().Parent();
  const Canvas* canvas = Canvas::RootOf(GetObject());
  if (parent == nullptr || canvas == nullptr) return;

  // From pixels to the sheet, which is as large as the screen, and on to the parent.
  const Screen& screen = Screen::Instance();
  const Transform& sheet = canvas->GetObject().Place();
  const Rect whole = sheet.LocalRect();
  const auto to_parent = [&](float x, float y) {
    return parent->Place().FromWorld(
        sheet.ToWorld() * Vec2{whole.x + whole.w * x / static_cast<float>(screen.width),
                               whole.y + whole.h * y / static_cast<float>(screen.height)});
  };
  const Rect& safe = screen.safe_area;
  const Vec2 low = to_parent(safe.x, safe.y), high = to_parent(safe.x + safe.w, safe.y + safe.h);
  const Rect room = parent->Place().LocalRect();
  // Only what the safe area cuts off the parent counts: if its left edge lies 60 units inside the
  // parent, from.x is 60; if it lies outside, 0.
  const Vec2 from{std::max(0.0f, low.x - room.x), std::max(0.0f, low.y - room.y)};
  const Vec2 to{std::min(0.0f, high.x - room.x - room.w), std::min(0.0f, high.y - room.y - room.h)};

  Transform& place = GetObject().Place();
  const auto differs = [](Vec2 a, Vec2 b) { return (a - b).Length() > 0.01f; };
  // Within 0.01 units the place is left untouched, so a frame without a change writes nothing.
  if (!differs(place.OffsetMin(), from) && !differs(place.OffsetMax(), to) &&
      place.AnchorMin() == Vec2{0, 0} && place.AnchorMax() == Vec2{1, 1}) {
    return;
  }
  place.Stretch();
  place.SetOffsets(from, to);
}

UI_BIND(SafeArea)

}  // namespace ui
