/*
 * Lists the ways to open the castle's screens one by one: buildings, research, resources, quests.
 * Each way pairs a screen's name with what opens it, and To also takes the arguments of the
 * screen. Where an argument depends on the player's present state, a function is passed uncalled,
 * so building the list reads nothing of the player. Such a function picks something fitting when
 * the way is taken, or throws Lack with the reason why the screen can't be shown.
 */
#include "models/city.h"
#include "app/driving/ways.h"
#include "city/building_dialogs.h"
#include "city/building_rows.h"
#include "city/building_screens.h"
#include "city/building_ui.h"
#include "city/building_views.h"
#include "city/errands.h"
#include "city/level_up_ui.h"
#include "city/quests/daily_reward_bonus_ui.h"
#include "city/quests/quest_ui.h"
#include "city/quests/time_limit_quests.h"
#include "city/research_categories_ui.h"
#include "city/research_dialogs.h"
#include "city/resource_dialogs.h"
#include "city/skip_time_item_ui.h"
#include "data/player/player.h"
#include "data/rules/buildings.h"
#include "data/rules/research.h"
#include "framework/opening.h"
#include "models/activity.h"
#include "models/mail.h"
#include "models/player.h"

namespace ways {
namespace {

using namespace DataHelper::building;

int32_t LevelOfTheSpies() {
  return DataHelper::LevelOf(Player().Castle(), kSpyCentre);
}

// Buildings come before research, and only one of the two ids is set in the target, which tells
// the screen what is to be sped up.
SpeedUpTarget SomethingSlow() {
  std::vector<int32_t> ids;
  DataHelper::FillUpgradingIds(ids);
  if (!ids.empty()) return {.building_id = ids.front()};
  // The list is still empty here, since a building would have been returned above, so what it now
  // holds can only be research.
  research::FillResearchingIds(ids);
  if (!ids.empty()) return {.research_id = ids.front()};
  throw Lack("nothing is being built or studied");
}

int32_t AStudy() {
  std::vector<int32_t> ids;
  research::FillResearchingIds(ids);
  if (ids.empty()) throw Lack("nothing is being studied");
  return ids.front();
}

// Opens the dialog for the first active quest that also has its gift among the rewards of the
// line. The two lists are joined by id, and a quest without a gift is passed over.
void SendSomebodyOnAQuest() {
  constexpr int kLine = 5;
  const models::QuestLine& line = Player().Activity().QuestDelay();
  for (const auto& [group, quest] : line.ActiveGroups()) {
    for (const models::Gift& gift : line.Rewards()) {
      if (gift.Id() != quest.QuestId()) continue;
      return OpenScreen<QuestAssignHeroUI>(QuestPtr(quest), GiftPtr(gift), kLine);
    }
  }
  throw Lack("there is no such quest");
}

}  // namespace

Ways CityWays() {
  constexpr int32_t kOnFoot = 1, kSome = 100;
  Ways ways = {
      {"HomeUI", [] { throw Lack("go back to the castle first: key back"); }},
      To<BuildingUpgradeUI>(kFarm),
      To<BuildingInfoDetailUI>(kFarm),
      To<BuildingExploreLandUI>(kFarm),
      To<SpyCenterBenefitUI>(LevelOfTheSpies),
      To<RecruitSoldierUI>(kOnFoot, kSome),
      To<TrainSoldierMoraleUI>([] { return Player().Game().NhietHuyet(); }, kSome),
      To<PhatChanUI>([] { return Player().Castle().Popularity(); },
                     [] { return Player().Castle().MaxPopularity(); }),
      To<SkipTimeItemUI>(SomethingSlow),
      To<ResearchCategoriesUI>(building_screens::kArmy),
      To<ResearchUpgradeDetailUI>(1, 0),
      To<ResearchUpgradeProgressUI>(AStudy),
      To<ResourcesDetailUI>(),
      To<TurnDetailUI>(),
      To<SeasonUI>(),
      To<LevelUpUI>(),
      To<QuestUI>(),
      To<DailyRewardBonusUI>(kDailyChests[0], true),
      {"QuestAssignHeroUI", SendSomebodyOnAQuest},
  };
  // The building screens come from the table of buildings, so a row added there gets its way
  // without a change here. The class is the same for all rows; the template and the id differ.
  for (const buildings::Row& row : buildings::All()) {
    ways.push_back(To<BuildingUI>(Template{row.screen}, row.id));
  }
  return ways;
}

}  // namespace ways
