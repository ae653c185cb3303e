/*
 * Turns distances between rectangles into an opacity from 0 to 1. PartIn brings the sign's part
 * into the other transform's coordinates, and Faded scales the room left over 24 units: 12 give
 * 0.5, none or less gives 0.
 */
#include "framework/kit/fade_at_edge.h"

#include <algorithm>

#include "platform/core/object.h"

namespace {

// A part of a sign in the coordinates of something else.
Rect PartIn(const Transform& other, const Transform& sign, const Rect& part) {
  const Vec2 low = other.FromWorld(sign.ToWorld() * Vec2{part.x, part.y});
  const Vec2 high = other.FromWorld(sign.ToWorld() * Vec2{part.x + part.w, part.y + part.h});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

float Faded(float room) {
  constexpr float kFade = 24;
  return std::clamp(room / kFade, 0.0f, 1.0f);
}

}  // namespace

float FadeAtEdge(const Transform& sign, const Rect& part, const Transform& view) {
  const Rect window = view.LocalRect(), at = PartIn(view, sign, part);
  // The nearest of the four edges decides, so the smallest distance counts.
  return Faded(std::min({at.x - window.x, at.y - window.y, window.x + window.w - at.x - at.w,
                         window.y + window.h - at.y - at.h}));
}

float FadeBelow(const Transform& sign, const Rect& part, const Transform& cover) {
  const Rect board = cover.LocalRect(), at = PartIn(cover, sign, part);
  // Being clear of the cover on one side is enough, so the largest gap counts; where they overlap,
  // all four are negative.
  return Faded(std::max({at.x - board.x - board.w, at.y - board.y - board.h, board.x - at.x - at.w,
                         board.y - at.y - at.h}));
}
