/*
 * Keeps a name for a picture and has the shared tip show it while a finger rests there.
 */
#include "framework/common_ui/name_on_hold.h"

#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/gift_view.h"
#include "platform/core/object.h"
#include "platform/ui/image.h"
#include "platform/ui/selectable.h"
#include "platform/view/bind.h"

UI_BIND(NameOnHold, says)

void NameOnHold::Set(const Component& picture, std::string name) {
  // Pictures without this component are passed over, so callers needn't check.
  if (auto* hold = picture.GetObject().Get<NameOnHold>()) hold->says = std::move(name);
}

void NameOnHold::OnStart() {
  const auto* button = GetObject().GetAbove<ui::Selectable>();
  in_button_ = button != nullptr && &button->GetObject() != &GetObject();
  auto* picture = GetObject().GetBelow<ui::Image>();
  // With no button above to take the touch, the picture has to take it itself.
  if (button == nullptr && picture != nullptr) picture->SetTakesPointer(true);
}

void NameOnHold::OnPointerDown(const ui::PointerEvent&) {
  if (!GameUI::Exists()) return;
  held_ = true;
  GameUI::Instance().tipController->OnHoldBegin(says);
}

void NameOnHold::End() {
  // Clearing the flag while testing it tells the end only once, and only after a begin.
  if (!std::exchange(held_, false) || !GameUI::Exists()) return;
  GameUI::Instance().tipController->OnHoldEnd();
}
