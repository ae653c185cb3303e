#include "framework/common_ui/age_sign.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <vector>

#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/tween.h"
#include "platform/core/clock.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"

UI_BIND(AgeSign, group18Sign, group18SignDetail, Toggle18Sign, OnDragGroup, OnEndDrag)
UI_BIND(AgePlace)

namespace {

std::vector<const AgePlace*> places;  // those of open screens, the last one opened last

// Screens below the one in view stay active, but are not seen.
const Object* PlaceInView() {
  for (const AgePlace* place : std::views::reverse(places)) {
    if (ui::CanvasGroup::AlphaOf(place->GetObject()) > 0) return &place->GetObject();
  }
  return nullptr;
}

// A dialog dims what it lies over, the sign as well, and its board hides it.
float AlphaOn(const Object& place) {
  constexpr float kDimmed = 0.4f;
  const auto* screen = place.GetAbove<UIController>();
  if (screen == nullptr || !GameUI::Exists()) return 1;
  const auto& shown = GameUI::Instance().TopFrame(screen->UILayer).ActiveControllers;
  const Ref<UIController> front = shown.empty() ? nullptr : shown.back().Controller;
  if (!front || front == screen || front->GetObject().Get<DialogAnim>() == nullptr) return 1;
  const Object* board = front->GetObject().FindBelow("frame");
  if (board == nullptr) return kDimmed;
  const auto own = place.Place().WorldCorners(), over = board->Place().WorldCorners();
  const bool hidden =
      own[0].x < over[2].x && over[0].x < own[2].x && own[0].y < over[2].y && over[0].y < own[2].y;
  return hidden ? 0 : kDimmed;
}

}  // namespace

void AgePlace::OnEnabled() {
  const bool wanted =
      GameUI::Exists() && GameUI::Instance().ageSign && GameUI::Instance().ageSign->IsActive();
  if (wanted) places.push_back(this);
  if (!wanted) GetObject().SetActive(false);
}

void AgePlace::OnDisabled() {
  std::erase(places, this);
}

void AgeSign::OnLateFrame() {
  const Object* in_view = PlaceInView();
  CloseWhenRead(in_view);
  const Object* place = was_moved_ ? nullptr : in_view;
  if (was_moved_) KeepOnScreen(*group18Sign);  // the phone may have been folded
  auto& sheet = GetObject().GetOrAdd<ui::CanvasGroup>();
  sheet.alpha = place != nullptr ? AlphaOn(*place) : was_moved_ ? 1 : 0;
  sheet.blocks_pointer = sheet.alpha == 1;
  if (place == nullptr) return;
  LieOver(*place);
  const auto corners = place->Place().WorldCorners();
  const Vec2 at = (corners[0] + corners[2]) * 0.5f;
  if (at != stands_at_) StandAt(at);
}

void AgeSign::CloseWhenRead(const Object* place_in_view) {
  constexpr float kRead = 6;
  if (!group18SignDetail->IsActive()) {
    open_for_ = 0;
    return;
  }
  // The touch that has opened it may have begun in this very frame.
  const bool opened_now = open_for_ == 0;
  if (opened_now) opened_at_ = place_in_view;
  open_for_ += clocks::FrameSeconds();
  if (opened_now) return;
  const bool goes_on = GameUI::Exists() && GameUI::Instance().IsTouchedBeside(*group18SignDetail);
  if (open_for_ > kRead || place_in_view != opened_at_ || goes_on) Toggle18Sign(false);
}

// In full it lies beside its place, towards the screen's middle: over it, it would cover what
// stands around.
void AgeSign::StandAt(Vec2 at) {
  stands_at_ = at;
  const bool full = group18SignDetail->IsActive();
  Object& shown = full ? *group18SignDetail : *group18Sign;
  Transform& place = shown.Place();
  place.SetWorldPosition(at);
  if (full) {
    constexpr float kGap = 6;
    const Vec2 middle = place.Position(), own = place.Size(), sign = group18Sign->Place().Size();
    place.SetPosition({middle.x - std::copysign((own.x - sign.x) / 2, middle.x),
                       middle.y - std::copysign((own.y + sign.y) / 2 + kGap, middle.y)});
  }
  KeepOnScreen(shown);
}

// Right over the layer of the screen that keeps the place: what comes above that covers both.
void AgeSign::LieOver(const Object& place) {
  Object& own = GetObject();
  const Object* layer = &place;
  while (layer != nullptr && layer->Parent() != own.Parent()) layer = layer->Parent();
  if (layer == nullptr || own.SiblingIndex() == layer->SiblingIndex() + 1) return;
  own.SetSiblingIndex(-1);
  own.SetSiblingIndex(layer->SiblingIndex() + 1);
}

void AgeSign::Toggle18Sign(bool detail) {
  if (is_dragging_) return;
  Object& shown = detail ? *group18SignDetail : *group18Sign;
  Object& other = detail ? *group18Sign : *group18SignDetail;
  const Vec2 place = other.Place().WorldPosition();
  other.SetActive(false);
  shown.SetActive(true);
  shown.Place().SetWorldPosition(place);
  KeepOnScreen(shown);
  if (!was_moved_) StandAt(stands_at_);
  if (!detail) StartTask(Dim(&shown));  // in full it lies over other words
}

Task AgeSign::Dim(Ref<Object> sign) {
  constexpr float kLeft = 0.6f;
  const Ref<ui::CanvasGroup> group = &sign->GetOrAdd<ui::CanvasGroup>();
  group->alpha = 1;
  co_await Seconds(1);
  ActionEaseInverval fade(0.15f, TweenFunc::Circ_EaseOut);
  while (group && group->GetObject().IsActive() && !fade.IsFinished()) {
    group->alpha = 1 + (kLeft - 1) * std::clamp(fade.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    co_await NextFrame();
  }
}

void AgeSign::OnDragGroup(Object& dragged) {
  is_dragging_ = was_moved_ = true;
  const ui::Camera* camera = GameUI::Exists() ? GameUI::Instance().CameraUI() : nullptr;
  if (camera == nullptr) return;
  dragged.Place().SetWorldPosition(camera->ToWorld(ui::Input::Instance().PointerPosition()));
  KeepOnScreen(dragged);
}

// The tap that ends a drag comes in this frame and must not switch the sign.
void AgeSign::OnEndDrag() {
  if (is_dragging_) StartTask(EndDrag());
}

Task AgeSign::EndDrag() {
  co_await EndOfFrame();
  is_dragging_ = false;
}

void AgeSign::KeepOnScreen(Object& sign) {
  const Vec2 room = (sign.Parent()->Place().Size() - sign.Place().Size()) * 0.5f;
  const Vec2 at = sign.Place().Position();
  sign.Place().SetPosition({std::clamp(at.x, -std::max(room.x, 0.0f), std::max(room.x, 0.0f)),
                            std::clamp(at.y, -std::max(room.y, 0.0f), std::max(room.y, 0.0f))});
}
