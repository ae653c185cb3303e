/*
 * Each late frame, fits the line to the text of a label found below its parent: as wide as the
 * text, and shifted by the distance between the centres of text and parent.
 */
#include "platform/ui/underline.h"

#include <cmath>

#include "platform/core/object.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

namespace ui {

void Underline::OnLateFrame() {
  const Object* parent = GetObject().Parent();
  const Label* words = parent != nullptr ? parent->GetBelow<Label>() : nullptr;
  if (words == nullptr) return;
  const Rect text = words->Layout().Bounds(), button = parent->Place().LocalRect();
  const float start = parent->Place().FromWorld(words->GetObject().Place().WorldPosition()).x;
  Transform& place = GetObject().Place();
  const Vec2 at = place.AnchoredPosition();
  const float middle = start + text.x + text.w / 2 - (button.x + button.w / 2);
  // Differences under half a unit are left alone, so a settled line isn't placed anew each frame.
  if (std::abs(place.Width() - text.w) < 0.5f && std::abs(at.x - middle) < 0.5f) return;
  place.SetWidth(text.w);
  place.SetAnchoredPosition({middle, at.y});
}

UI_BIND(Underline)

}  // namespace ui
