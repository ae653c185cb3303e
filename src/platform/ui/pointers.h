#pragma once

#include <vector>

#include "platform/ui/input.h"
#include "platform/ui/pointer.h"

namespace ui {

// Turns what fingers did into events for the objects under them, once a frame.
class Pointers {
 public:
  Pointers();
  // What fingers rest on now was looked at: lifting them is no tap.
  void ForgetClicks() {
    for (const auto& finger : fingers_) finger->click_target = nullptr;
  }

 private:
  struct Finger {
    PointerEvent event;
    Ref<Object> click_target;  // took the finger down; none once it was dragged away
    Ref<Object> drag_target;
    std::vector<Ref<Object>> inside;  // entered, inner ones first
    bool down = false;
  };

  void RunFrame();
  void Handle(const Input::Happening& happening);
  void Down(Finger& finger);
  void Move(Finger& finger);
  void Up(Finger& finger, bool canceled);
  void Look(Finger& finger);  // what is under it
  void Enter(Finger& finger, Object* over);
  void BeginDrag(Finger& finger);
  Finger& FingerOf(int id);

  std::vector<std::unique_ptr<Finger>> fingers_;
  std::vector<Hit> hits_;
};

}  // namespace ui
