#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/geometry.h"

namespace ui {

enum class Key : uint8_t {
  Back,
  Enter,
  Backspace,
  Delete,
  Left,
  Right,
  Up,
  Down,
  Home,
  End,
  Tab,
  Copy,
  Cut,
  Paste,
  SelectAll
};

// What fingers, mouse and keys did. The shell, tools and tests tell it as it happens; a frame takes
// all of it at its start, in order, so that nothing is lost in a long one; an Enter, in the next.
// Positions are pixels of the screen, y up from the lower left corner.
class Input {
 public:
  static Input& Instance();  // of this world
  static constexpr int kMouse = -1;

  void PointerDown(int id, Vec2 position);
  void PointerMove(int id, Vec2 position);
  void PointerUp(int id, Vec2 position);
  void PointerCancel(int id);  // taken away by the system: nothing was clicked
  void Wheel(Vec2 position, Vec2 steps);
  void PressKey(Key key);  // at its release; Back is the phone's back key and Escape
  void Type(std::string_view text);
  void Compose(std::string_view text);  // what an input method is still at work on

  // The running frame.
  struct Touch {
    enum class Phase : uint8_t { Began, Moved, Still, Ended, Canceled };
    int number = 0;  // 0 is the first finger on the screen
    int id = 0;
    Vec2 position;
    Vec2 delta;
    Phase phase = Phase::Began;
    bool lifted = false;
  };
  const std::vector<Touch>& Touches() const { return touches_; }
  bool HasTouchBegun() const;
  bool BackReleased() const { return back_released_; }
  Vec2 PointerPosition() const { return position_; }  // where it was last

  // Without it, fingers beside the first are not there.
  void SetMultiTouch(bool on) { multi_touch_ = on; }

  // What the on-screen keyboard shall do; text fields say it, the shell looks at it each frame.
  struct Keyboard {
    bool open = false;
    bool lines = false;   // Enter makes a new line
    bool digits = false;  // numbers only
    Rect field;           // in pixels: what it must not cover
    int turn = 0;         // another where an input method begins anew: in each field, and when
                          // what it wrote no longer stands before the caret
  };
  Keyboard keyboard;

  // In the order in which they came, for the widgets.
  struct Happening {
    enum class Kind : uint8_t { Down, Move, Up, Cancel, Wheel, Key, Text, Compose };
    Kind kind = Kind::Move;
    int id = 0;
    Vec2 position;
    Vec2 steps;
    Key key = Key::Back;
    std::string text;
    bool has_waited = false;  // a frame
  };
  const std::vector<Happening>& Happenings() const { return now_; }

  Input();

 private:
  std::ptrdiff_t Ready();
  void BeginFrame();
  bool Follow(const Happening& happening);
  Touch* FindTouch(int id);

  std::vector<Happening> coming_;
  std::vector<Happening> now_;
  std::vector<Touch> touches_;
  Vec2 position_;
  bool back_released_ = false;
  bool multi_touch_ = true;
};

}  // namespace ui
