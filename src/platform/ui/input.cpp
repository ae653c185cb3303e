/*
 * Gathers what pointers and keys did and hands it out once a frame. The calls from outside append
 * to one queue; at the input step BeginFrame takes the part that is ready, lets Follow bring the
 * touches up to date and passes on what Follow accepts. Widgets can then read the happenings in
 * order, or the state of the touches, for the whole frame. What is not ready stays queued for a
 * later frame.
 */
#include "platform/ui/input.h"

#include <algorithm>

#include "platform/core/world.h"
#include "platform/ui/screen.h"

namespace ui {

Screen& Screen::Instance() {
  return World::Instance().Part<Screen>();
}

Input& Input::Instance() {
  return World::Instance().Part<Input>();
}

Input::Input() {
  // The step holds this object's address, so the object must not move while the step can run.
  World::Instance().AddStep(Phase::Input, [this] { BeginFrame(); });
}

void Input::PointerDown(int id, Vec2 position) {
  coming_.push_back({Happening::Kind::Down, id, position});
}

void Input::PointerMove(int id, Vec2 position) {
  coming_.push_back({Happening::Kind::Move, id, position});
}

void Input::PointerUp(int id, Vec2 position) {
  coming_.push_back({Happening::Kind::Up, id, position});
}

void Input::PointerCancel(int id) {
  coming_.push_back({Happening::Kind::Cancel, id});
}

void Input::Wheel(Vec2 position, Vec2 steps) {
  coming_.push_back({Happening::Kind::Wheel, kMouse, position, steps});
}

void Input::PressKey(Key key) {
  Happening happening{Happening::Kind::Key};
  happening.key = key;
  coming_.push_back(std::move(happening));
}

void Input::Type(std::string_view text) {
  // What is pasted comes in pieces; a line may end between two of them.
  if (!coming_.empty() && coming_.back().kind == Happening::Kind::Text) {
    coming_.back().text += text;
    return;
  }
  Happening happening{Happening::Kind::Text};
  happening.text = text;
  coming_.push_back(std::move(happening));
}

void Input::Compose(std::string_view text) {
  Happening happening{Happening::Kind::Compose};
  happening.text = text;
  coming_.push_back(std::move(happening));
}

bool Input::HasTouchBegun() const {
  return std::ranges::any_of(touches_,
                             [](const Touch& touch) { return touch.phase == Touch::Phase::Began; });
}

// How many of those that are coming. A phone's keyboard tells the ends of pasted lines as Enter
// before it tells the text, which may be a frame late: so long an Enter waits, and all behind it.
std::ptrdiff_t Input::Ready() {
  const auto is_enter = [](const Happening& happening) {
    return happening.kind == Happening::Kind::Key && happening.key == Key::Enter;
  };
  const auto has_lines = [](const Happening& happening) {
    return happening.text.find_first_of("\r\n") != std::string::npos;
  };
  // The text brings the line ends itself; keeping the Enters as well would count them twice.
  if (std::ranges::any_of(coming_, has_lines)) std::erase_if(coming_, is_enter);
  const auto waiting = std::ranges::find_if(coming_, [&](const Happening& happening) {
    return is_enter(happening) && !happening.has_waited;
  });
  // With a letter, Enter and Down queued, the first frame gets 1. The other two are marked now and
  // pass in the next frame, unless a text with line ends removes the Enter.
  for (auto late = waiting; late != coming_.end(); ++late) late->has_waited = true;
  return waiting - coming_.begin();
}

void Input::BeginFrame() {
  using Phase = Touch::Phase;
  // Ended and cancelled touches stay for one whole frame, so that everybody can see them, and go
  // here.
  std::erase_if(touches_, [](const Touch& touch) {
    return touch.phase == Phase::Ended || touch.phase == Phase::Canceled;
  });
  // A finger that came and went within one frame begins in it and ends in the next.
  for (Touch& touch : touches_) {
    touch.phase = touch.lifted ? Phase::Ended : Phase::Still;
    touch.delta = {0, 0};
  }
  back_released_ = false;
  now_.clear();
  const std::ptrdiff_t ready = Ready();
  for (std::ptrdiff_t i = 0; i < ready; ++i) {
    // Refused happenings are dropped for good; they are erased below with the accepted ones.
    if (Follow(coming_[i])) now_.push_back(std::move(coming_[i]));
  }
  coming_.erase(coming_.begin(), coming_.begin() + ready);
}

Input::Touch* Input::FindTouch(int id) {
  for (Touch& touch : touches_) {
    // A lifted touch may still be listed when the same id comes down again; it must not receive
    // the new finger's moves.
    if (touch.id == id && !touch.lifted) return &touch;
  }
  return nullptr;
}

// False for what widgets must not hear of: fingers that don't count.
bool Input::Follow(const Happening& happening) {
  using Kind = Happening::Kind;
  Touch* touch = FindTouch(happening.id);
  const auto is_down = [](const Touch& other) { return !other.lifted; };
  const auto down = std::count_if(touches_.begin(), touches_.end(), is_down);
  switch (happening.kind) {
    case Kind::Down:
      // A second Down of an id that is already down is refused as well.
      if (touch != nullptr || (!multi_touch_ && down > 0)) return false;
      position_ = happening.position;
      touches_.push_back({static_cast<int>(down), happening.id, happening.position});
      return true;
    case Kind::Move:
      // Without a touch this is a hovering mouse, which counts while nothing is down. Moves of
      // refused fingers end here.
      if (touch == nullptr && (happening.id != kMouse || down > 0)) return false;
      position_ = happening.position;
      if (touch == nullptr) return true;
      // Adds up over the frame: from 10 to 14 to 20 gives 10.
      touch->delta += happening.position - touch->position;
      touch->position = happening.position;
      // A touch that began in this frame stays Began even if it moves, or HasTouchBegun would miss
      // it.
      if (touch->phase == Touch::Phase::Still) touch->phase = Touch::Phase::Moved;
      return true;
    case Kind::Up:
    case Kind::Cancel:
      if (touch == nullptr) return false;
      touch->lifted = true;
      if (happening.kind == Kind::Up) {
        position_ = touch->position = happening.position;
        // One that began in this frame keeps Began; BeginFrame turns it into Ended because it is
        // lifted.
        if (touch->phase != Touch::Phase::Began) touch->phase = Touch::Phase::Ended;
      } else {
        // A cancel brings no position, so the last one stands.
        touch->phase = Touch::Phase::Canceled;
      }
      return true;
    case Kind::Key:
      // Later keys of the same frame must not wipe out an earlier Back.
      back_released_ = back_released_ || happening.key == Key::Back;
      return true;
    default:
      return true;
  }
}

}  // namespace ui
