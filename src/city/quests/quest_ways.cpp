#include "city/quests/quest_ways.h"

#include <algorithm>
#include <string_view>
#include <variant>

#include "city/building_screens.h"
#include "city/home_entry.h"
#include "data/rules/buildings.h"
#include "framework/windows.h"
#include "tables/quests.h"

namespace {

using namespace DataHelper::building;

struct Window {
  std::string_view name;
};
struct Way {
  int32_t action;
  std::variant<std::string_view, Window, int32_t> to;  // an entry of the castle, or a building
  int32_t counted = 0;                                 // what an achievement counts
};

constexpr int32_t kAchieve = 31;

constexpr Way kWays[] = {
    {24, "ShowRecruitHero"},
    {25, kBarracks},
    {27, "ShowCampaign"},
    {kAchieve, "ShowRecruitHero", 1},
    {kAchieve, "ShowCampaign", 2},
    {kAchieve, "ShowFighting", 3},
    {kAchieve, kBarracks, 4},
    {kAchieve, "ShowInventory", 5},
    {32, kHouse},
    {34, Window{"HeroRecruitUI.patrol"}},
    {35, "ShowInventory"},
    {36, "ShowGuild"},
    {37, "ShowChat"},
    {38, "ShowFighting"},
    {39, "ShowFriends"},
    {40, kHeadquarters},
    {41, kLab},
    {42, "ShowListHeroes"},
    {43, Window{"ShopUI.market"}},
    {44, "ShowCampaign"},
    {45, "ShowInventory"},
};

const Way* Find(const tables::QuestInfo& quest) {
  const auto* way = std::ranges::find_if(kWays, [&](const Way& one) {
    return one.action == quest.Action &&
           (one.counted == 0 || (!quest.Params.empty() && quest.Params[0] == one.counted));
  });
  return way == std::end(kWays) ? nullptr : way;
}

}  // namespace

bool HasWay(const tables::QuestInfo& quest) {
  return Find(quest) != nullptr;
}

void GoTo(const tables::QuestInfo& quest) {
  const Way* way = Find(quest);
  if (way == nullptr) return;
  if (const auto* building = std::get_if<int32_t>(&way->to)) {
    building_screens::VisitBuilding(*building);
  } else if (const auto* window = std::get_if<Window>(&way->to)) {
    OpenWindow(window->name);
  } else {
    HomeEntry::Enter(std::get<std::string_view>(way->to));
  }
}
