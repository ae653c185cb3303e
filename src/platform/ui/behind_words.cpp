/*
 * Keeps a label and the row behind it centered as one block. Both widths are measured anew each
 * late frame, so changed words or a changed row move the two again.
 */
#include "platform/ui/behind_words.h"

#include <cmath>

#include "platform/core/object.h"
#include "platform/ui/label.h"
#include "platform/ui/layout.h"
#include "platform/view/bind.h"

namespace ui {

namespace {

void MoveTo(Transform& place, float x) {
  const Vec2 at = place.AnchoredPosition();
  // Steps under half a unit are left out, so tiny changes in the measured width do not move the
  // place.
  if (std::abs(at.x - x) >= 0.5f) place.SetAnchoredPosition({x, at.y});
}

Label* WordsBeside(const Object& object) {
  return object.Parent() != nullptr ? object.Parent()->GetBelow<Label>() : nullptr;
}

}  // namespace

void BehindWords::OnEnabled() {
  Transform& place = GetObject().Place();
  place.SetPivot({0.5f, place.Pivot().y});
  place.SetAnchors({0.5f, place.AnchorMin().y}, {0.5f, place.AnchorMax().y});
}

void BehindWords::OnLateFrame() {
  Label* label = WordsBeside(GetObject());
  const auto* row = GetObject().Get<LayoutGroup>();
  if (label == nullptr || row == nullptr) return;
  const float words = label->PreferredWidth();
  const float own = row->Preferred(std::nullopt).x;
  // Each one moves by half of what the other takes. With gap 10, words 100 and a row of 30,
  // centers at -20 and 55 give spans -70 to 30 and 40 to 70.
  MoveTo(label->GetObject().Place(), -(gap + own) / 2);
  MoveTo(GetObject().Place(), (gap + words) / 2);
}

void BehindWords::OnDisabled() {
  if (Label* label = WordsBeside(GetObject())) MoveTo(label->GetObject().Place(), 0);
}

UI_BIND(BehindWords, gap)

}  // namespace ui
