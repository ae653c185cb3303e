#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "framework/opening.h"
#include "platform/core/object.h"
#include "platform/core/world.h"

// `open NAME` in tools/drive: every screen by the name of its template, with whatever the player
// has for it. The files beside this one have a line for each:
//
//   To<AddHeroExpUI>(AHero),                  as Open<AddHeroExpUI>(AHero()) would open it
//   Press("TileBattleShopUI", "TileBattleUI", &TileBattleUI::ShowShop),    as a button over there
//   does
//
// tests/whole/every_screen_test.cpp names a screen that has none.
namespace ways {

struct Way {
  std::string screen;
  std::function<void()> open;
  std::string from = {};  // the screen that must be in front, if any
};
using Ways = std::vector<Way>;

// As a button of the castle opens it.
Way FromCastle(const char* screen, const char* button);

Ways CityWays();
Ways HeroWays();
Ways ItemWays();
Ways PeopleWays();
Ways WarWays();
Ways ShopWays();

// What the player lacks for it.
struct Lack : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// What stands for a callback that nobody waits for.
struct Nothing {
  template <class... Arguments>
  void operator()(Arguments&&...) const {}
};

// Functions without arguments are asked when the screen opens.
template <class Argument>
auto ValueOf(const Argument& argument) {
  if constexpr (std::is_invocable_v<const Argument&>) {
    if constexpr (!std::is_void_v<std::invoke_result_t<const Argument&>>) {
      return argument();
    } else {
      return argument;
    }
  } else {
    return argument;
  }
}

template <class Screen, class... Arguments>
Way To(Arguments... arguments) {
  return {std::string(Kind::Of<Screen>().name),
          [arguments...] { OpenScreen<Screen>(ValueOf(arguments)...); }};
}
template <class Screen, class... Arguments>
Way To(Template from, Arguments... arguments) {
  return {from.name, [from, arguments...] { OpenScreen<Screen>(from, ValueOf(arguments)...); }};
}

template <class Part, class... Parameters, class... Arguments>
Way Press(std::string screen, std::string from, void (Part::*press)(Parameters...),
          Arguments... arguments) {
  return {std::move(screen),
          [press, arguments...] {
            Part* part = World::Instance().Find<Part>();
            if (part == nullptr) throw Lack("what leads there is hidden");
            (part->*press)(ValueOf(arguments)...);
          },
          std::move(from)};
}

}  // namespace ways
