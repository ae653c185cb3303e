/*
 * Finds the scroll offset by taking the object's position in the content's own coordinates and
 * limiting the result to the room there is to scroll.
 */
#include "framework/kit/center_on.h"

#include <algorithm>

#include "platform/core/object.h"
#include "platform/ui/scroll_view.h"

Vec2 OffsetToCenter(const ui::ScrollView& view, const Object& object) {
  const Transform& content = view.Content().Place();
  const Rect all = content.LocalRect();
  const Vec2 at = content.FromWorld(object.Place().WorldPosition());
  // The offset counts down from the top edge while y grows upwards. With all.y -500, height 500,
  // at.y -200 and scale 1, the object is 200 below the top; a view 100 high then stands at 150.
  const Vec2 corner = Vec2{at.x - all.x, all.y + all.h - at.y} * content.Scale().x -
                      view.GetObject().Place().Size() / 2;
  const Vec2 room = view.Room();
  return {std::clamp(corner.x, 0.0f, room.x), std::clamp(corner.y, 0.0f, room.y)};
}
