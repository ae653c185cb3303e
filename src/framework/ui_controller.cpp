/*
 * Takes a screen through its life as UIManager calls the methods for its steps, and passes the
 * steps on to the parts that registered with it. Hooks and listeners run through Step, which
 * catches what they throw, so that the parts and flags that come after them still get their turn.
 * Closing begins in Close, which leaves the moving out to DialogAnim, and is completed by Leave,
 * which hands the screen back to the manager. UIGroup hides panels within a screen and looks at
 * `leaving` to learn whether the whole screen is being covered.
 */
#include "framework/ui_controller.h"

#include "data/player/server_clock.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_manager.h"
#include "platform/core/guard.h"
#include "platform/core/object.h"
#include "platform/ui/input_field.h"
#include "platform/ui/pointers.h"
#include "platform/ui/stage.h"
#include "platform/view/bind.h"

UI_BIND(UIController, Close)
UI_BIND(UIGroup)

static const UIController* leaving = nullptr;  // the screen that is just being covered

// --- Its steps ---

template <class Run>
void UIController::Step(std::string_view step, Run run) {
  try {
    run();
  } catch (...) {
    Fails(step);
  }
}

// One that fails in each frame is told once.
void UIController::Fails(std::string_view step) {
  if (failed_ == step) return;
  failed_ = step;
  // The bare throw raises again the exception that Step has just caught, so Fails may be called
  // from within a catch block only.
  Guarded(fmt::format("{} of {}", step, GetKind().name), [] { throw; });
}

void UIController::UIOpen(std::optional<RefBase> asker, std::function<void(UIController&)> leave) {
  SetAsker(std::move(asker));
  leave_ = std::move(leave);
  failed_.clear();
}

void UIController::UIActive(int layer) {
  UILayer = layer;
  Step("activation", [this] { OnUIActive(); });
  // Set after the hook: if the screen was inactive before, a part that registers within OnUIActive
  // is told by the loop below and not by its registration as well.
  IsActive = true;
  for (const auto& listener : std::vector(active_listeners_)) {
    if (!listener.IsGone()) Step("activation", [&] { listener.part->OnActiveUI(*this); });
  }
}

void UIController::UIShow(const std::function<void(UIController&)>& show) {
  Step("opening", [&] { show(*this); });
}

void UIController::UIStart() {
  Step("start", [this] { OnUIStart(); });
  IsStarted = true;
  TellParts(&IActiveUIListener::OnStartUI);
}

void UIController::UIDeactive() {
  IsActive = false;
  // Set for the length of the hook alone: a UIGroup switched off in it takes no more touches but
  // keeps its alpha of 1.
  leaving = this;
  Step("deactivation", [this] { OnUIDeactive(); });
  leaving = nullptr;
  TellParts(&IActiveUIListener::OnDeactiveUI);
}

// The last first. One may take itself off the list, or others.
void UIController::TellParts(void (IActiveUIListener::*step)(UIController&)) {
  for (size_t i = active_listeners_.size(); i-- > 0;) {
    // Counting down, an entry taken off shifts just those that had their turn; the size is tested
    // again for a part that takes off several.
    if (i >= active_listeners_.size() || active_listeners_[i].IsGone()) continue;
    IActiveUIListener* part = active_listeners_[i].part;
    Step("a part", [&] { (part->*step)(*this); });
  }
}

void UIController::UIRefresh() {
  const int64_t now = ServerNow();  // what countdowns are reckoned from: all change at once
  Step("refresh", [&] {
    // Stored before the call and starting at -1: the first refresh counts as a new second, and a
    // jump from 100 to 103 makes one call, not three.
    if (std::exchange(second_, now) != now) OnUISecond();
    OnUIRefresh();
  });
  // The last first. One may take itself off the list, or others.
  for (size_t i = refresh_listeners_.size(); i-- > 0;) {
    if (i >= refresh_listeners_.size()) continue;
    // Written into the list before the listener is called, as it may remove or move its entry
    // during the call.
    const bool second = std::exchange(refresh_listeners_[i].second, now) != now;
    const auto listener = refresh_listeners_[i];
    if (listener.IsGone()) continue;
    Step("refresh", [&] {
      if (second) listener.part->OnUISecond();
      listener.part->OnRefreshUI(*this);
    });
  }
}

void UIController::UIRemoved() {
  // What is being written is handed over while the whole screen is there to take it.
  ui::InputField* field = ui::InputField::Focused();
  if (field != nullptr && field->GetObject().IsBelow(GetObject())) field->Unfocus();
  TellParts(&IActiveUIListener::OnRemoveUI);
  active_listeners_.clear();
  refresh_listeners_.clear();
  Step("removal", [this] { OnUIRemoved(); });
  closed.Clear();
  leave_ = nullptr;
  IsActive = false;
  IsStarted = false;
}

void UIController::RegisterActiveListener(IActiveUIListener& listener) {
  active_listeners_.emplace_back(listener);
  if (IsActive) Step("activation", [&] { listener.OnActiveUI(*this); });
}

void UIController::RegisterRefreshListener(IRefreshUIListener& listener) {
  refresh_listeners_.emplace_back(listener);
}

template <class Heard, class Part>
static void TakeOff(std::vector<Heard>& listeners, const Part& listener) {
  const auto at = std::ranges::find(listeners, &listener, &Heard::part);
  if (at != listeners.end()) listeners.erase(at);
}

void UIController::UnregisterActiveListener(const IActiveUIListener& listener) {
  TakeOff(active_listeners_, listener);
}

void UIController::UnregisterRefreshListener(const IRefreshUIListener& listener) {
  TakeOff(refresh_listeners_, listener);
}

// --- Closing ---

void UIController::Close() {
  if (auto* dialog = GetObject().Get<DialogAnim>()) dialog->Close();
}

void UIController::End() {
  constexpr float kLate = 0.8f;
  const Object* board = GetObject().FindBelow("frame");
  if (IsStarted && board != nullptr) {
    const Rect pixels = ui::Stage::Instance().ScreenRectOf(*board);
    ui::Pointers::Instance().Deafen(GetObject().Parent(), pixels, kLate);
  }
  Close();
}

void UIController::Leave() {
  // A copy is called, because releasing the screen empties leave_ in UIRemoved, which would
  // destroy the function while it runs.
  if (const auto leave = leave_) return leave(*this);
  // Moved out first, since UIRemoved clears `closed` and the release may destroy the screen; after
  // that only this local is touched.
  const Event<> heard = std::exchange(closed, {});
  if (auto* manager = GetObject().GetAbove<UIManager>()) manager->Release(*this);
  heard();
}

bool UIController::OnBackKey() {
  if (const MenuShade* shade = MenuShade::Shown(GetObject())) {
    shade->close();
    return true;
  }
  auto* dialog = GetObject().Get<DialogAnim>();
  if (dialog == nullptr || !dialog->CanClose()) return false;
  dialog->Close();
  return true;
}

void UIGroup::Switch(bool active) {
  Object& panel = GetObject();
  if (active && !panel.IsActiveSelf()) panel.SetActive(true);
  // The group is added when the panel is first hidden. A panel that is inactive itself needs none,
  // as it isn't drawn anyway.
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
