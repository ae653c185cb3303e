/*
 * Turns the frame's input happenings into calls on the components under each finger. RunFrame
 * hands them one by one to Handle, which updates the finger's event and goes on to Down, Move or
 * Up. These use Look to find the front-most object, FindTarget to climb to whoever takes a kind,
 * and Send to call the handlers. Down picks the targets for press, click and drag, and Move and Up
 * work with those. Handlers may destroy objects, so targets are held as Refs.
 */
#include "platform/ui/pointers.h"

#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/world.h"
#include "platform/sound/cues.h"
#include "platform/ui/input_field.h"
#include "platform/ui/screen.h"
#include "platform/ui/stage.h"

namespace ui {

namespace {

using Kind = PointerTarget::Kind;
using Handler = void (PointerTarget::*)(const PointerEvent&);

bool Hears(const Component& component, unsigned kinds) {
  if (!component.IsActiveAndEnabled()) return false;
  const auto* target = dynamic_cast<const PointerTarget*>(&component);
  return target != nullptr && (target->Takes() & kinds) != 0;
}

// A handler may destroy the object, its components or others.
void Send(const Ref<Object>& to, Kind kind, Handler handler, const PointerEvent& event) {
  if (!to) return;
  // Gathered before the first handler runs, as a handler may change the component list under the
  // loop.
  std::vector<Ref<Component>> hearers;
  for (const auto& component : to->Components()) {
    if (Hears(*component, kind)) hearers.emplace_back(component.get());
  }
  for (const Ref<Component>& hearer : hearers) {
    if (!hearer) continue;
    auto& target = dynamic_cast<PointerTarget&>(*hearer);
    Guarded("pointer", [&] { (target.*handler)(event); });
  }
}

// Before the click is heard, as that may close the screen.
void Sound(const Object& clicked) {
  for (const auto& component : clicked.Components()) {
    if (!Hears(*component, Kind::Click)) continue;
    const std::string_view name = dynamic_cast<const PointerTarget&>(*component).ClickSound();
    if (!name.empty()) return sound::Cues()(name);
  }
}

}  // namespace

Object* FindTarget(Object* from, unsigned kinds) {
  for (Object* at = from; at != nullptr; at = at->Parent()) {
    for (const auto& component : at->Components()) {
      if (Hears(*component, kinds)) return at;
    }
  }
  return nullptr;
}

Pointers& Pointers::Instance() {
  return World::Instance().Part<Pointers>();
}

Pointers::Pointers() {
  Input::Instance();
  World::Instance().AddStep(Phase::Events, [this] { RunFrame(); });
}

// Each Finger has its own allocation, so a reference stays good while the list grows.
Pointers::Finger& Pointers::FingerOf(int id) {
  for (const auto& finger : fingers_) {
    if (finger->event.pointer == id) return *finger;
  }
  fingers_.push_back(std::make_unique<Finger>());
  fingers_.back()->event.pointer = id;
  return *fingers_.back();
}

void Pointers::RunFrame() {
  for (const Input::Happening& happening : Input::Instance().Happenings()) Handle(happening);
  HearAgain();
  // Handle drops happenings while nobody listens, so a lift could be missed. Fingers still down
  // are canceled here: their objects hear the up and the end of a drag, but no click.
  if (EventSystem::IsListening()) return;
  for (const auto& finger : fingers_) {
    if (finger->down) Up(*finger, true);
  }
}

void Pointers::Deafen(Object* changed, float seconds) {
  constexpr float kFinger = 120;  // UI units that two quick taps may lie apart
  if (!last_touch_) return;
  const Screen& screen = Screen::Instance();
  // From UI units to pixels: with a screen 1440 pixels high and 720 units, 120 units make a square
  // of 240 pixels, 120 to each side of the touch.
  const float size = kFinger * static_cast<float>(screen.height) / screen.units.y;
  Deafen(changed, {last_touch_->x - size / 2, last_touch_->y - size / 2, size, size}, seconds);
}

// What has come since then has its own time.
void Pointers::Deafen(Object* changed, const Rect& pixels, float seconds) {
  // Spots of objects that stand above `changed` go, so that a longer time of theirs doesn't
  // outlast the new one. With no object given, nothing is dropped.
  std::erase_if(deaf_, [changed](const DeafSpot& spot) {
    return changed != nullptr && spot.changed && changed->IsBelow(*spot.changed);
  });
  // `everywhere` is kept apart from `changed`: a Ref whose object is gone is empty too, and must
  // not make everything deaf.
  deaf_.push_back({changed == nullptr, changed, pixels, seconds});
}

bool Pointers::IsDeaf(const Object& touched, Vec2 position) const {
  return std::ranges::any_of(deaf_, [&](const DeafSpot& spot) {
    const Object* changed = spot.changed.Get();
    return spot.pixels.Contains(position) &&
           (spot.everywhere || &touched == changed || (changed && touched.IsBelow(*changed)));
  });
}

// A touch that is heard in this frame came in the last one: its time counts afterwards.
void Pointers::HearAgain() {
  // The first two calls only count `unseen` down. With 0.3 seconds and frames of 0.125, the third
  // leaves 0.175, the fourth 0.05, and the fifth removes the spot.
  std::erase_if(deaf_, [](DeafSpot& spot) {
    if (spot.unseen > 0) {
      --spot.unseen;
    } else {
      spot.left -= clocks::FrameSeconds();
    }
    return spot.left <= 0;
  });
}

bool Pointers::WasLastOn(const Object& object) const {
  return last_touch_ && Stage::Instance().ScreenRectOf(object).Contains(*last_touch_);
}

void Pointers::KeepPressed() {
  for (const auto& finger : fingers_) {
    // Without a drag target Move begins no drag. One that has begun goes on.
    if (finger->event.pressed && !finger->event.dragging) finger->drag_target = nullptr;
  }
}

void Pointers::Handle(const Input::Happening& happening) {
  using What = Input::Happening::Kind;
  // Noted even while nobody listens. After a key there is no last touch, so the Deafen without a
  // rectangle does nothing.
  if (happening.kind == What::Key) last_touch_.reset();
  if (happening.kind == What::Down || happening.kind == What::Move || happening.kind == What::Up) {
    last_touch_ = happening.position;
  }
  if (!EventSystem::IsListening()) return;
  if (happening.kind == What::Key || happening.kind == What::Text ||
      happening.kind == What::Compose) {
    if (InputField* field = InputField::Focused()) field->Hear(happening);
    return;
  }
  Finger& finger = FingerOf(happening.id);
  if (happening.kind != What::Cancel) {
    finger.event.delta = happening.position - finger.event.position;
    finger.event.position = happening.position;
  }
  switch (happening.kind) {
    case What::Down:
      return Down(finger);
    case What::Move:
      return Move(finger);
    case What::Up:
    case What::Cancel:
      return Up(finger, happening.kind == What::Cancel);
    case What::Wheel:
      Look(finger);
      finger.event.wheel = happening.steps;
      Send(FindTarget(finger.event.over.Get(), Kind::Wheel), Kind::Wheel, &PointerTarget::OnWheel,
           finger.event);
      // Cleared, as the same event is sent on for later moves and presses.
      finger.event.wheel = {0, 0};
      return;
    default:
      return;
  }
}

void Pointers::Look(Finger& finger) {
  Stage::Instance().FindHits(finger.event.position, hits_);
  Object* over = hits_.empty() ? nullptr : hits_.front().object;
  // While the finger is down the camera of the press stays, so that a drag is measured in one
  // world even when it passes over another camera's objects.
  if (!finger.down) finger.event.camera = hits_.empty() ? nullptr : hits_.front().camera;
  finger.event.over = over;
  Enter(finger, over);
}

// Exits from the inside out, then enters from the inside out what was not entered yet.
void Pointers::Enter(Finger& finger, Object* over) {
  const auto is_around = [over](const Ref<Object>& object) {
    return over != nullptr && (object == over || over->IsBelow(*object));
  };
  if (over == (finger.inside.empty() ? nullptr : finger.inside.front().Get())) return;
  std::vector<Ref<Object>> left;
  // `inside` runs from the inner object outwards. From {icon, button, panel} to a label in the
  // panel: icon and button leave, the label enters, and {label, panel} remains. Destroyed objects
  // drop out unheard.
  std::erase_if(finger.inside, [&](const Ref<Object>& object) {
    if (!object) return true;
    if (is_around(object)) return false;
    left.push_back(object);
    return true;
  });
  std::vector<Ref<Object>> entered;
  for (Object* at = over; at != nullptr; at = at->Parent()) {
    const auto known = std::find(finger.inside.begin(), finger.inside.end(), at);
    if (known != finger.inside.end()) break;
    entered.emplace_back(at);
  }
  finger.inside.insert(finger.inside.begin(), entered.begin(), entered.end());
  for (const auto& object : left) {
    Send(object, Kind::Hover, &PointerTarget::OnPointerExit, finger.event);
  }
  for (const auto& object : entered) {
    Send(object, Kind::Hover, &PointerTarget::OnPointerEnter, finger.event);
  }
}

void Pointers::Down(Finger& finger) {
  finger.event.press_position = finger.event.position;
  finger.event.delta = {0, 0};
  Look(finger);
  // Only after Look, which takes the camera of this press while the finger still counts as up.
  finger.down = true;
  finger.event.dragging = false;
  Object* over = finger.event.over.Get();
  // A deaf finger is down without targets, so apart from hover its moves and its lift reach
  // nobody.
  if (over != nullptr && IsDeaf(*over, finger.event.position)) return;
  // Whoever was being written in hears that it is over before anything else is pressed.
  InputField* field = InputField::Focused();
  if (field != nullptr && over != &field->GetObject() &&
      (over == nullptr || !over->IsBelow(field->GetObject()))) {
    field->Unfocus();
    // Unfocus may have led to the object's end; the Ref then gives none.
    over = finger.event.over.Get();
  }
  finger.event.pressed = FindTarget(over, Kind::Press);
  finger.click_target = FindTarget(over, Kind::Click);
  finger.drag_target = FindTarget(over, Kind::Drag);
  const auto* list = finger.drag_target ? finger.drag_target->GetAbove<PointerTarget>() : nullptr;
  // Asked before OnGrip is sent, since a list stops at the grip and would no longer be sliding.
  // The finger then only holds the list.
  if (list != nullptr && list->IsSliding()) finger.event.pressed = finger.click_target = nullptr;
  Send(finger.drag_target, Kind::Drag, &PointerTarget::OnGrip, finger.event);
  Send(finger.event.pressed, Kind::Press, &PointerTarget::OnPointerDown, finger.event);
}

void Pointers::BeginDrag(Finger& finger) {
  finger.event.dragging = true;
  finger.event.dragged = finger.drag_target;
  // A list that is swiped takes the finger from the button on which it began.
  if (finger.event.pressed && finger.event.pressed != finger.drag_target) {
    const Ref<Object> pressed = finger.event.pressed;
    finger.event.pressed = nullptr;
    Send(pressed, Kind::Press, &PointerTarget::OnPointerUp, finger.event);
  }
  // An object that takes both drags and clicks keeps its click, if the finger is lifted over it.
  if (finger.click_target != finger.drag_target) finger.click_target = nullptr;
  Send(finger.event.dragged, Kind::Drag, &PointerTarget::OnBeginDrag, finger.event);
}

void Pointers::Move(Finger& finger) {
  Look(finger);
  if (!finger.down || !finger.drag_target) return;
  if (!finger.event.dragging) {
    constexpr float kSlack = 10;  // UI units that a tap may wander
    const Screen& screen = Screen::Instance();
    // Distance from the press, not the path: on a screen 1440 pixels high with 720 units, 16
    // pixels are 8 units and still a tap, 20 are 10 and begin a drag.
    const float moved = (finger.event.position - finger.event.press_position).Length() *
                        screen.units.y / static_cast<float>(screen.height);
    const auto* target = finger.drag_target->GetAbove<PointerTarget>();
    if (moved < kSlack && !(target != nullptr && target->DragsAtOnce())) return;
    BeginDrag(finger);
  }
  Send(finger.event.dragged, Kind::Drag, &PointerTarget::OnDrag, finger.event);
}

void Pointers::Up(Finger& finger, bool canceled) {
  if (!canceled) Look(finger);
  if (!finger.down) return;
  finger.down = false;
  const Ref<Object> pressed = std::exchange(finger.event.pressed, nullptr);
  const Ref<Object> clicked = std::exchange(finger.click_target, nullptr);
  // Found before OnPointerUp is sent, whose handler may change what lies under the finger.
  Object* under = FindTarget(finger.event.over.Get(), Kind::Click);
  finger.event.pressed = pressed;
  Send(pressed, Kind::Press, &PointerTarget::OnPointerUp, finger.event);
  // `clicked` is tested by itself, as two empty ones would be equal; it is also empty when the up
  // handler has destroyed the object.
  if (!canceled && clicked && clicked == under) {
    Sound(*clicked);
    Send(clicked, Kind::Click, &PointerTarget::OnPointerClick, finger.event);
  }
  if (finger.event.dragging) {
    Send(finger.event.dragged, Kind::Drag, &PointerTarget::OnEndDrag, finger.event);
  }
  finger.event.dragging = false;
  finger.event.pressed = finger.event.dragged = finger.drag_target = nullptr;
  // A finger is nowhere once it is lifted; a mouse still is.
  if (finger.event.pointer != Input::kMouse || canceled) Enter(finger, nullptr);
}

namespace {
struct EventSystems {
  std::vector<Ref<EventSystem>> all;
};
}  // namespace

void EventSystem::OnCreated() {
  World::Instance().Part<EventSystems>().all.emplace_back(this);
}

bool EventSystem::IsListening() {
  bool any = false;
  // Refs of destroyed systems stay in the list and don't count. Without any system the pointer is
  // heard; with only inactive ones it is not.
  for (const Ref<EventSystem>& system : World::Instance().Part<EventSystems>().all) {
    if (!system) continue;
    if (system->IsActiveAndEnabled()) return true;
    any = true;
  }
  return !any;
}

}  // namespace ui
