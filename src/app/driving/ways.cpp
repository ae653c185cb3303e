/*
 * Lets the shell list the screens and open one by its name. The lists of ways are merged on first
 * use into one map, which Names reads and Open searches. Open throws Lack for an unknown name or a
 * player not yet in the castle, returns the name of a screen that must be in front first, or opens
 * the screen and returns an empty string.
 */
#include "app/driving/ways.h"

#include <map>

#include "app/game_flow.h"
#include "city/home_entry.h"
#include "framework/common_ui/game_ui.h"
#include "platform/shell/openings.h"

namespace ways {
namespace {

const std::map<std::string, Way>& All() {
  static const std::map<std::string, Way> all = [] {
    std::map<std::string, Way> ways;
    for (const auto& of : {CityWays, HeroWays, ItemWays, PeopleWays, WarWays, ShopWays}) {
      for (Way& way : of()) {
        // Copied first, because the way is moved into the map; of two ways with one name the first
        // stays.
        const std::string screen = way.screen;
        ways.emplace(screen, std::move(way));
      }
    }
    return ways;
  }();
  return all;
}

bool IsInFront(const std::string& screen) {
  const UIController* shown =
      GameUI::Exists() ? GameUI::Instance().GetLoadedUI("UI/" + screen) : nullptr;
  return shown != nullptr && GameUI::Instance().IsActive(*shown);
}

std::vector<std::string> Names() {
  std::vector<std::string> names;
  for (const auto& [name, way] : All()) names.push_back(name);
  return names;
}

std::string Open(const std::string& screen) {
  const auto found = All().find(screen);
  if (found == All().end()) throw Lack("no way is known to a screen " + screen);
  const GameFlow* game = GameFlow::Find();
  if (game == nullptr || !game->IsRoleLoaded() || game->CurrentState() < GameFlow::Home) {
    throw Lack("the player is not in the game yet: wait HomeUI 30");
  }
  const Way& way = found->second;
  if (!way.from.empty() && !IsInFront(way.from)) return way.from;
  way.open();
  return "";
}

const bool kScreens = shell::RegisterScreens({.names = Names, .open = Open});

}  // namespace

Way FromCastle(const char* screen, const char* button) {
  return {screen, [button] { HomeEntry::Enter(button); }, "HomeUI"};
}

}  // namespace ways
