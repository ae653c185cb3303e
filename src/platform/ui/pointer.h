#pragma once

#include <string_view>
#include <vector>

#include "platform/core/component.h"
#include "platform/core/event.h"
#include "platform/core/geometry.h"
#include "platform/ui/camera.h"

namespace ui {

struct PointerEvent {
  int pointer = 0;  // the finger's id, or Input::kMouse
  Vec2 position;    // pixels of the screen
  Vec2 press_position;
  Vec2 delta;           // since the last event
  Vec2 wheel;           // steps
  Ref<Camera> camera;   // that shows what was pressed; none in a world without cameras
  Ref<Object> pressed;  // what took the finger down
  Ref<Object> dragged;
  Ref<Object> over;  // the front-most under the pointer now
  bool dragging = false;

  Vec2 WorldPosition() const;
  Vec2 In(const Object& object) const;  // relative to its pivot
};

// What a component overrides to hear of the pointer. An event goes to the nearest object, from the
// front-most graphic under the pointer upwards, on which an enabled component takes its kind.
class PointerTarget {
 public:
  enum Kind : unsigned {
    Press = 1,  // down, and up: also when the finger has moved off
    Click = 2,  // down and up on the same object
    Hover = 4,  // enter, exit: also of everything below the object
    Drag = 8,
    Wheel = 16,
  };
  virtual unsigned Takes() const = 0;
  // Follows the finger from its first step; others let it wander a little before it is a drag.
  virtual bool DragsAtOnce() const { return false; }
  // Moves on its own: a finger only stops it, and touches nothing that slides past.
  virtual bool IsSliding() const { return false; }
  // The sound of a click on it; none where a click does nothing.
  virtual std::string_view ClickSound() const { return "tap"; }

  virtual void OnPointerDown(const PointerEvent&) {}
  virtual void OnPointerUp(const PointerEvent&) {}
  virtual void OnPointerClick(const PointerEvent&) {}
  virtual void OnPointerEnter(const PointerEvent&) {}
  virtual void OnPointerExit(const PointerEvent&) {}
  virtual void OnGrip(const PointerEvent&) {}  // down where a drag may begin
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent&) {}
  virtual void OnEndDrag(const PointerEvent&) {}
  virtual void OnWheel(const PointerEvent&) {}

 protected:
  ~PointerTarget() = default;
};

// The pointer's events of any object, for templates and code. It takes only what somebody listens
// to.
class EventTrigger : public Component, public PointerTarget {
 public:
  Event<const PointerEvent&> click, down, up, enter, exit, begin_drag, drag, end_drag;

  unsigned Takes() const override;
  void OnPointerDown(const PointerEvent& event) override { down(event); }
  void OnPointerUp(const PointerEvent& event) override { up(event); }
  void OnPointerClick(const PointerEvent& event) override { click(event); }
  void OnPointerEnter(const PointerEvent& event) override { enter(event); }
  void OnPointerExit(const PointerEvent& event) override { exit(event); }
  void OnBeginDrag(const PointerEvent& event) override { begin_drag(event); }
  void OnDrag(const PointerEvent& event) override { drag(event); }
  void OnEndDrag(const PointerEvent& event) override { end_drag(event); }
};

// While one exists and none is active, widgets hear of no pointer.
class EventSystem : public Component {
 public:
  static bool IsListening();
  void OnCreated() override;
};

// Everything under a point of the screen that takes the pointer, front first.
struct Hit {
  Object* object = nullptr;
  Camera* camera = nullptr;
};
std::vector<Hit> HitsAt(Vec2 screen_position);

// The nearest object from here upwards on which somebody takes one of these kinds; none when nobody
// does.
Object* FindTarget(Object* from, unsigned kinds);

}  // namespace ui
