#pragma once

#include <optional>
#include <vector>

#include "platform/ui/input.h"
#include "platform/ui/pointer.h"

namespace ui {

// Turns what fingers did into events for the objects under them, once a frame.
class Pointers {
 public:
  static Pointers& Instance();  // of this world
  Pointers();

  // `changed` shows something new, or has only just come: where the finger was last it hears no
  // touch for so long, as that was meant for what was there before. Counted from the next picture,
  // however long that takes. None: everything.
  void Deafen(Object* changed, float seconds = 0.3f);
  void Deafen(Object* changed, const Rect& pixels, float seconds);
  bool IsDeaf(const Object& touched, Vec2 position) const;
  // Nobody has touched anything else since, nor pressed a key.
  bool WasLastOn(const Object& object) const;

  // What fingers rest on now keeps them: no list may take them.
  void KeepPressed();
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

  struct DeafSpot {
    bool everywhere;
    Ref<Object> changed;
    Rect pixels;
    float left;      // seconds
    int unseen = 2;  // frames until those of its first picture are over
  };

  void RunFrame();
  void HearAgain();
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
  std::vector<DeafSpot> deaf_;
  std::optional<Vec2> last_touch_;  // none before the first, and after a key
};

}  // namespace ui
