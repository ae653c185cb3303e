#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>

#include "framework/ui_controller.h"
#include "platform/core/object.h"

// What may stand before the arguments of OpenScreen, in any order:
//
//   OpenScreen<MessageUI>(Template{"InfoUI"}, title, text);

// Another template than the one that is named like the class.
struct Template {
  std::string name;
};

// The screen acts for another one, or for a part of it: it closes with that, so that what it was
// given may use it, and doesn't open any more once that has gone.
struct ClosesWith {
  explicit ClosesWith(const Watched* asker) : asker(asker) {}
  RefBase asker;
};

// Runs once, when the screen is closed.
struct WhenClosed {
  std::function<void()> act;
};

// Another layer than that of the screens: what must be seen over them all.
struct OnLayer {
  int layer = 0;
};

// A screen without a way out: whoever opened it takes it away, and a step that fails ends only
// itself. `alone` hides what was there meanwhile.
struct Stays {
  bool alone = false;
};

// What closing does in place of taking the screen away: the screen of a game's state leads to
// another state.
struct LeavesBy {
  std::function<void(UIController&)> act;
};

// A screen that has been asked for and doesn't exist yet.
struct Opening {
  std::string path;
  UIController* (*find)(const Object& object) = nullptr;  // the class that was asked for
  std::function<void(UIController&)> show;
  std::optional<RefBase> asker;
  std::function<void()> closed;
  std::function<void(UIController&)> leave;
  int layer = 0;
  std::optional<Stays> stays;
};

namespace screen_call {

inline void Take(Opening& opening, Template from) {
  opening.path = "UI/" + from.name;
}
inline void Take(Opening& opening, ClosesWith with) {
  opening.asker = std::move(with.asker);
}
inline void Take(Opening& opening, WhenClosed closed) {
  opening.closed = std::move(closed.act);
}
inline void Take(Opening& opening, LeavesBy leaves) {
  opening.leave = std::move(leaves.act);
}
inline void Take(Opening& opening, OnLayer on) {
  opening.layer = on.layer;
}
inline void Take(Opening& opening, Stays stays) {
  opening.stays = stays;
}
template <class T>
concept Word =
    std::same_as<T, Template> || std::same_as<T, ClosesWith> || std::same_as<T, WhenClosed> ||
    std::same_as<T, LeavesBy> || std::same_as<T, OnLayer> || std::same_as<T, Stays>;

// Arguments are kept by value; so is what a string only points to.
template <class T>
using Kept =
    std::conditional_t<std::is_convertible_v<T, std::string_view> && !std::is_null_pointer_v<T>,
                       std::string, T>;
template <class T>
constexpr bool kMayBeGone = std::is_pointer_v<T> && std::is_convertible_v<T, const Watched*>;

template <class Screen, class... Arguments>
void Call(Screen& screen, Arguments&&... arguments) {
  screen.Show(std::forward<Arguments>(arguments)...);
}
template <class Screen, class Class, class... Parameters, class... Arguments>
void Call(Screen& screen, void (Class::*show)(Parameters...), Arguments&&... arguments) {
  (screen.*show)(std::forward<Arguments>(arguments)...);
}

template <class Screen, class... Arguments>
void Ask(Opening& opening, Arguments&&... arguments) {
  static_assert((!kMayBeGone<std::decay_t<Arguments>> && ...),
                "it may be gone when the screen opens: hand in a Ref");
  static_assert((std::is_copy_constructible_v<std::decay_t<Arguments>> && ...),
                "it is kept until the screen opens: hand in a Shared or a Ref");
  opening.show = [kept = std::tuple<Kept<std::decay_t<Arguments>>...>(
                      std::forward<Arguments>(arguments)...)](UIController& screen) mutable {
    std::apply([&](auto&... values) { Call(static_cast<Screen&>(screen), std::move(values)...); },
               kept);
  };
}
template <class Screen, Word First, class... Rest>
void Ask(Opening& opening, First word, Rest&&... rest) {
  Take(opening, std::move(word));
  Ask<Screen>(opening, std::forward<Rest>(rest)...);
}

template <class Screen, class... Arguments>
Opening Of(Arguments&&... arguments) {
  Opening opening{
      .path = "UI/" + std::string(Kind::Of<Screen>().name),
      .find = [](const Object& object) -> UIController* { return object.Get<Screen>(); }};
  Ask<Screen>(opening, std::forward<Arguments>(arguments)...);
  return opening;
}

}  // namespace screen_call

// At the end of this frame, over a picture of the present view: makes the screen from the template
// named like its class and calls its Show with the arguments, or the operation that stands before
// them (&EquipmentViewUI::ShowOverview). Arguments are kept by value until then. A screen that
// fails to open is taken away. A dialog over what goes on (UIController::GoesOn) leaves that in
// view, and goes with it.
//
//   OpenScreen<PhatChanUI>(popularity, most);
void OpenScreenOf(Opening opening);
template <class Screen = UIController, class... Arguments>
void OpenScreen(Arguments&&... arguments) {
  OpenScreenOf(screen_call::Of<Screen>(std::forward<Arguments>(arguments)...));
}
