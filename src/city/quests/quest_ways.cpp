/*
 * Links a task's action to the place where the player can work on it, and words what is required
 * beforehand. A fixed table is searched for the first entry that fits the quest; HasWay reports
 * whether there is one and GoTo follows it. WhatItNeeds works apart from that table, straight from
 * the action.
 */
#include "city/quests/quest_ways.h"

#include <algorithm>
#include <string_view>
#include <variant>

#include "city/building_screens.h"
#include "city/home_entry.h"
#include "data/player/player_model.h"
#include "data/rules/buildings.h"
#include "data/rules/equipment.h"
#include "data/rules/features.h"
#include "data/rules/quests.h"
#include "data/rules/research.h"
#include "data/sprites.h"
#include "framework/windows.h"
#include "models/player.h"
#include "tables/city.h"
#include "tables/quests.h"
#include "tables/rules.h"
#include "texts/city.h"

namespace {

using namespace DataHelper::building;
using namespace quest_action;

// A type of its own, so that the variant can tell a window's name from a castle entry's, both
// being string views.
struct Window {
  std::string_view name;
};
struct Way {
  int32_t action;
  std::variant<std::string_view, Window, int32_t> to;  // an entry of the castle, or a building
  int32_t counted = 0;                                 // what an achievement counts
};

// An action may stand here several times only if `counted` tells its entries apart, because the
// search stops at the first match.
constexpr Way kWays[] = {
    {kRecruitHero, "ShowRecruitHero"},
    {kSoldiers, kBarracks},
    {kVictories, "ShowCampaign"},
    {kAchievement, "ShowRecruitHero", 1},
    {kAchievement, "ShowCampaign", 2},
    {kAchievement, "ShowFighting", 3},
    {kAchievement, kBarracks, 4},
    {kAchievement, "ShowInventory", 5},
    {kPopularSupport, kHouse},
    {kPatrols, Window{"HeroRecruitUI.patrol"}},
    {kPieces, "ShowInventory"},
    {kDonations, "ShowGuild"},
    {kWorldChat, "CallWorld"},
    {kSpying, "ShowFighting"},
    {kGifts, "ShowFriends"},
    {kUpgrades, kHeadquarters},
    {kResearch, kLab},
    {kAbilities, Window{"HeroDetailUI.skills"}},
    {kPurchases, "ShowShop"},
    {kTurns, "ShowCampaign"},
    {kEnchanting, "ShowInventory"},
};

const Way* Find(const tables::QuestInfo& quest) {
  const auto* way = std::ranges::find_if(kWays, [&](const Way& one) {
    // A `counted` of 0 fits whatever the parameters are. Otherwise the first parameter has to
    // match: kAchievement with {4} leads to kBarracks, and with {6} or no parameters it finds
    // nothing.
    return one.action == quest.Action &&
           (one.counted == 0 || (!quest.Params.empty() && quest.Params[0] == one.counted));
  });
  return way == std::end(kWays) ? nullptr : way;
}

std::string NeedsBuilding(int32_t building) {
  return texts::TaskNeedsBuilding(GameAssets::NameOf<tables::BuildingInfo>(building));
}
std::string NeedsStudy(int32_t feature) {
  // The feature is first turned into the research that opens it, and that research gives the name.
  return texts::TaskNeedsStudy(
      GameAssets::NameOf<tables::ResearchPosInfo>(research::OpensFeature(feature)));
}

}  // namespace

bool HasWay(const tables::QuestInfo& quest) {
  return Find(quest) != nullptr;
}

void GoTo(const tables::QuestInfo& quest) {
  const Way* way = Find(quest);
  // Without a way this quietly does nothing, so a caller that offers a button can ask HasWay
  // first.
  if (way == nullptr) return;
  if (const auto* building = std::get_if<int32_t>(&way->to)) {
    building_screens::VisitBuilding(*building);
  } else if (const auto* window = std::get_if<Window>(&way->to)) {
    OpenWindow(window->name);
  } else {
    // Only the entry name is left of the three alternatives, so this get cannot throw.
    HomeEntry::Enter(std::get<std::string_view>(way->to));
  }
}

// Names the requirement without testing whether it is met; only kEnchanting looks at the player,
// to choose its wording.
std::string WhatItNeeds(const tables::QuestInfo& quest) {
  switch (quest.Action) {
    case kSoldiers:
      return NeedsBuilding(kBarracks);
    case kPatrols:
      return texts::TaskNeedsLevel(feature::kPatrolsFromLevel);
    case kPieces:
      return NeedsStudy(feature::kEquipLevel);
    case kDonations:
      return texts::TaskNeedsGuild();
    case kSpying:
      return NeedsStudy(feature::kSpies);
    case kGifts:
      return texts::TaskNeedsStudents();
    case kResearch:
      return NeedsBuilding(kLab);
    case kAbilities:
      return texts::TaskNeedsCharms(quest.Need);
    case kEnchanting:
      // The level is asked for first, and the seal only once the player is at kSealsFromLevel or
      // above.
      return Player().Game().Level() < DataHelper::kSealsFromLevel
                 ? texts::TaskNeedsLevel(DataHelper::kSealsFromLevel)
                 : texts::TaskNeedsSeal();
    default:
      return "";
  }
}
