#include "platform/ui/at_most.h"

#include "platform/core/object.h"
#include "platform/ui/graphic.h"
#include "platform/view/bind.h"

namespace ui {

void AtMost::Fit() {
  const Object* parent = GetObject().Parent();
  Transform& place = GetObject().Place();
  if (parent == nullptr) return;
  if (!margins_) margins_ = {place.OffsetMin(), place.OffsetMax()};

  const auto [from, to] = *margins_;
  const Vec2 room = parent->Place().Size() - from + to;
  const auto rest = [](float has, float most) { return most > 0 ? std::max(0.0f, has - most) : 0; };
  const Vec2 left = {rest(room.x, largest.x), rest(room.y, largest.y)};
  const Vec2 before = {left.x * place.Pivot().x, left.y * place.Pivot().y};
  const Vec2 min = from + before, max = to - (left - before);
  if ((place.OffsetMin() - min).Length() > 0.01f || (place.OffsetMax() - max).Length() > 0.01f) {
    place.SetOffsets(min, max);
  }
}

void AtLeast::OnLateFrame() {
  const Vec2 size = GetObject().Place().Size();
  if (auto* picture = GetObject().Get<Graphic>()) {
    picture->SetEnabled(size.x >= smallest.x && size.y >= smallest.y);
  }
}

UI_BIND(AtMost, largest)
UI_BIND(AtLeast, smallest)

}  // namespace ui
