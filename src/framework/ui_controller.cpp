#include "framework/ui_controller.h"

#include "framework/common_ui/dialog_anim.h"
#include "platform/core/object.h"
#include "platform/ui/input_field.h"
#include "platform/view/bind.h"

UI_BIND(UIController, Close)
UI_BIND(UIGroup)

static const UIController* leaving = nullptr;  // the screen that is just being covered

void UIController::RegisterActiveListener(IActiveUIListener& listener) {
  active_listeners_.Add(listener);
  if (IsActive) listener.OnActiveUI(*this);
}

void UIController::UnregisterActiveListener(const IActiveUIListener& listener) {
  active_listeners_.Remove(listener);
}

void UIController::RegisterRefreshListener(IRefreshUIListener& listener) {
  refresh_listeners_.Add(listener);
}

void UIController::UnregisterRefreshListener(const IRefreshUIListener& listener) {
  refresh_listeners_.Remove(listener);
}

void UIController::UIActive(int layer) {
  UILayer = layer;
  OnUIActive();
  IsActive = true;
  active_listeners_.FirstToLast([this](IActiveUIListener& part) { part.OnActiveUI(*this); });
}

void UIController::UIStart() {
  OnUIStart();
  IsStarted = true;
  active_listeners_.LastToFirst([this](IActiveUIListener& part) { part.OnStartUI(*this); });
}

void UIController::UIDeactive() {
  IsActive = false;
  leaving = this;
  OnUIDeactive();
  leaving = nullptr;
  active_listeners_.LastToFirst([this](IActiveUIListener& part) { part.OnDeactiveUI(*this); });
}

void UIController::UIRefresh() {
  OnUIRefresh();
  refresh_listeners_.LastToFirst([this](IRefreshUIListener& part) { part.OnRefreshUI(*this); });
}

void UIController::UIRemoved() {
  // What is being written is handed over while the whole screen is there to take it.
  ui::InputField* field = ui::InputField::Focused();
  if (field != nullptr && field->GetObject().IsBelow(GetObject())) field->Unfocus();
  active_listeners_.LastToFirst([this](IActiveUIListener& part) { part.OnRemoveUI(*this); });
  active_listeners_.Clear();
  refresh_listeners_.Clear();
  OnUIRemoved();
  IsActive = false;
  IsStarted = false;
}

void UIController::Close() {
  if (auto* dialog = GetObject().Get<DialogAnim>()) dialog->Close();
}

bool UIController::OnBackKey() {
  auto* dialog = GetObject().Get<DialogAnim>();
  if (dialog == nullptr || !dialog->CanClose()) return false;
  dialog->Close();
  return true;
}

void UIGroup::Switch(bool active) {
  Object& panel = GetObject();
  if (active && !panel.IsActiveSelf()) panel.SetActive(true);
  if (!active && panel.IsActiveSelf() && !canvas_group_) {
    canvas_group_ = &panel.GetOrAdd<ui::CanvasGroup>();
  }
  if (canvas_group_) {
    // What goes with its whole screen keeps its look: pictures of that may still be taken.
    const bool seen = active || (leaving != nullptr && panel.GetAbove<UIController>() == leaving);
    canvas_group_->alpha = seen ? 1 : 0;
    canvas_group_->interactable = active;
    canvas_group_->blocks_pointer = active;
  }
  SetEnabled(active);
  OnSwitch(active);
}
