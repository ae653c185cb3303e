/*
 * Each late frame the bead's picture is switched on or off by whether it has room among its
 * siblings in the button. Only the Image is switched, so the bead goes on looking and can come
 * back.
 */
#include "platform/ui/bead.h"

#include "platform/core/object.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/layout.h"
#include "platform/ui/selectable.h"
#include "platform/view/bind.h"

namespace ui {

void Bead::OnLateFrame() {
  if (auto* picture = GetObject().Get<Image>()) picture->SetEnabled(IsFree());
}

bool Bead::IsFree() const {
  constexpr float kRoom = 14;
  const Object* parent = GetObject().Parent();
  if (parent == nullptr) return true;
  const auto* button = parent->Get<Selectable>();
  if (button != nullptr && button->GetState() == Selectable::State::Disabled) return false;

  const auto left_of = [parent](const Object& object, const Rect& part) {
    return parent->Place().FromWorld(object.Place().WorldPosition()).x + part.x;
  };
  const Rect own = GetObject().Place().LocalRect();
  // Compares spans along x, in the parent's units, with 14 to spare on both sides. A bead from 90
  // to 110 needs 76 to 124 free: words that begin at 120 hide it, those that begin at 124 do not.
  const float from = left_of(GetObject(), own) - kRoom, to = from + own.w + 2 * kRoom;
  for (const auto& other : parent->Children()) {
    if (!other->IsActiveSelf()) continue;
    const auto* words = other->Get<Label>();
    if (words == nullptr && other->Get<LayoutGroup>() == nullptr) continue;
    const Rect taken = words != nullptr ? words->Layout().Bounds() : other->Place().LocalRect();
    const float begin = left_of(*other, taken);
    if (taken.w > 0 && begin < to && begin + taken.w > from) return false;
  }
  return true;
}

UI_BIND(Bead)

}  // namespace ui
