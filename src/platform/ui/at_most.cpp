#include "platform/ui/at_most.h"

#include <algorithm>
#include <cmath>

#include "platform/core/object.h"
#include "platform/ui/label.h"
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

void Underline::OnLateFrame() {
  const Object* parent = GetObject().Parent();
  const Label* words = parent != nullptr ? parent->GetBelow<Label>() : nullptr;
  if (words == nullptr) return;
  const Rect text = words->Layout().Bounds(), box = words->GetObject().Place().LocalRect();
  Transform& place = GetObject().Place();
  const Vec2 at = place.AnchoredPosition();
  const float middle = text.x + text.w / 2 - (box.x + box.w / 2);
  if (std::abs(place.Width() - text.w) < 0.5f && std::abs(at.x - middle) < 0.5f) return;
  place.SetWidth(text.w);
  place.SetAnchoredPosition({middle, at.y});
}

UI_BIND(AtMost, largest)
UI_BIND(AtLeast, smallest)
UI_BIND(Underline)

}  // namespace ui
