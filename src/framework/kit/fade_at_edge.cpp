#include "framework/kit/fade_at_edge.h"

#include <algorithm>

#include "platform/core/object.h"

float FadeAtEdge(const Transform& sign, const Rect& part, const Transform& view) {
  constexpr float kFade = 24;
  const Rect window = view.LocalRect();
  const Vec2 low = view.FromWorld(sign.ToWorld() * Vec2{part.x, part.y});
  const Vec2 high = view.FromWorld(sign.ToWorld() * Vec2{part.x + part.w, part.y + part.h});
  const float inside = std::min({low.x - window.x, low.y - window.y, window.x + window.w - high.x,
                                 window.y + window.h - high.y});
  return std::clamp(inside / kFade, 0.0f, 1.0f);
}
