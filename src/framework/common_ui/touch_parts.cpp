/*
 * Helpers that decide what a touch does: reporting a link in a label, leaving a hole in a covering
 * area, finding the shade of an open menu, and greying a button.
 */
#include "framework/common_ui/touch_parts.h"

#include "platform/core/object.h"
#include "platform/ui/canvas.h"
#include "platform/ui/selectable.h"

UI_BIND(RichTextHyperLink, onHrefClick)
UI_BIND(UIGraphicsRaycastClipRect, m_clipRect)
UI_BIND(MenuShade, close)
UI_BIND(GrayscaleButton, interactableInDisabled)

ui::Label& RichTextHyperLink::Label() const {
  return *GetObject().Get<ui::Label>();
}

void RichTextHyperLink::OnPointerClick(const ui::PointerEvent& event) {
  if (const auto link = Label().LinkAt(event.position)) onHrefClick(*link);
}

bool UIGraphicsRaycastClipRect::Contains(Vec2 point) const {
  if (!TouchArea::Contains(point)) return false;
  if (!m_clipRect) return true;
  const Vec2 world = GetObject().Place().ToWorld() * point;
  // True means the touch is caught here. The point goes through world space, as the hole has its
  // own coordinates.
  return !m_clipRect->Place().LocalRect().Contains(m_clipRect->Place().FromWorld(world));
}

const MenuShade* MenuShade::Shown(const Object& screen) {
  for (const MenuShade* shade : screen.GetAllBelow<MenuShade>()) {
    // A shade may exist while its menu is invisible, so its alpha decides.
    if (ui::CanvasGroup::AlphaOf(shade->GetObject()) > 0) return shade;
  }
  return nullptr;
}

void GrayscaleButton::SetEnableButton(bool enable) {
  auto* button = GetObject().Get<ui::Selectable>();
  if (button == nullptr) return;
  button->SetGreyed(!enable);
  button->SetInteractable(enable || interactableInDisabled);
}
