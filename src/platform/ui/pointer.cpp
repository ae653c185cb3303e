/*
 * Turns a pointer's pixels into world and object coordinates, and tells which kinds of event a
 * trigger takes by asking which of its events have listeners.
 */
#include "platform/ui/pointer.h"

#include "platform/core/object.h"
#include "platform/ui/screen.h"
#include "platform/view/bind.h"

namespace ui {

Vec2 PointerEvent::WorldPosition() const {
  if (camera) return camera->ToWorld(position);
  return Screen::Instance().ToUnits(position);  // the canvas lies on the screen itself
}

Vec2 PointerEvent::In(const Object& object) const {
  return object.Place().FromWorld(WorldPosition());
}

unsigned EventTrigger::Takes() const {
  // Asked anew at each call, so a trigger whose last listener leaves lets the event go to an
  // object above.
  const auto any = [](const auto&... events) { return (events.HasListeners() || ...); };
  return (any(click) ? Click : 0u) | (any(down, up) ? Press : 0u) |
         (any(enter, exit) ? Hover : 0u) | (any(begin_drag, drag, end_drag) ? Drag : 0u);
}

UI_BIND(EventTrigger, click, down, up, enter, exit, begin_drag, drag, end_drag)
UI_BIND(EventSystem)

}  // namespace ui
