/*
 * Reads the tutorial scripts from JSON into a map by quest id and judges from the player's state
 * whether a sub-quest's condition is met. A condition is a plain list of numbers: the first picks
 * the TutorialCondition, the others are its parameters. Two of the conditions depend on the
 * soldiers that the kingdom favours, which are looked up in the rule tables first.
 */
#include "data/rules/tutorial_steps.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/army.h"
#include "data/rules/offers.h"
#include "data/rules/research.h"
#include "models/activity.h"
#include "models/city.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/files/resources.h"
#include "tables/rules.h"

namespace {

// Trains the soldiers that the player's kingdom is known for; 0 when there is none.
int32_t BonusSoldierResearch(const PlayerState& player) {
  // Each of these cells stands for the first research in its Child list. The one whose second
  // Effect number equals the kingdom's soldier type is taken; cells with gaps in the tables are
  // passed over.
  for (const int32_t cell : {9, 10, 11, 12, 13}) {
    const auto* place = tables::ResearchPosInfo::mapInfo.Find(cell);
    if (place == nullptr || place->Child.empty()) continue;
    const auto* research = tables::ResearchInfo::mapInfo.Find(place->Child[0]);
    if (research == nullptr || research->Effect.size() < 2) continue;
    if (research->Effect[1] == BonusSoldierType(player)) return research->id;
  }
  return 0;
}

bool IsStarted(int32_t research, const PlayerState& player) {
  return research::IsReseached(research, player) || research::IsResearching(research, player);
}

}  // namespace

std::map<int, TutorialQuestInfo> ReadTutorialQuests() {
  std::map<int, TutorialQuestInfo> quests;
  const json::Value all = resources::Json("Tutorial/tutorial_quests");
  for (const json::Value& one : all["Quests"].Items()) {
    // Ids have to be unique: a second entry with the same Id would add its steps to those of the
    // first, while RootSteps would be replaced.
    TutorialQuestInfo& quest = quests[one["Id"].Int()];
    quest.Id = one["Id"].Int();
    quest.RootSteps = one["RootSteps"].Ints();
    for (const json::Value& step : one["Steps"].Items()) {
      quest.Steps.push_back({.Type = static_cast<TutorialStepType>(step["Type"].Int()),
                             .Message = step["Message"].Int(),
                             .MsgType = static_cast<TutorialMsgType>(step["MsgType"].Int()),
                             .WaitForUI = step["WaitForUI"].Text(),
                             .IntParams = step["IntParams"].Ints()});
    }
    for (const json::Value& part : one["SubQuests"].Items()) {
      quest.SubQuests.push_back({part["ConditionParams"].Ints(), part["Steps"].Ints()});
    }
  }
  return quests;
}

int32_t BonusSoldierType(const PlayerState& player) {
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(player.Index().KingdomId());
  return kingdom == nullptr || kingdom->SoldierBonus.empty() ? 0 : kingdom->SoldierBonus[0];
}

bool IsSubQuestFinished(const std::vector<int>& condition, const PlayerState& player) {
  // Parameters that the script leaves out count as 0.
  const auto p = [&](size_t place) { return place < condition.size() ? condition[place] : 0; };
  // Tries each parameter after the first number, so one match is enough and no parameters mean
  // false. The list must not be empty when this is called, hence the check below comes before any
  // use.
  const auto any = [&](auto holds) {
    return std::any_of(condition.begin() + 1, condition.end(), holds);
  };
  if (condition.empty()) return false;
  const models::Castle& castle = player.Castle();
  // Looked up for every condition, although the first parameter may mean something else, such as a
  // place or a title. Only the building cases may rely on it, and each checks it for null.
  const models::Building* building = castle.Buildings().Find(p(1));
  const bool upgrading = building && building->FinishedUpgradeAt() > ServerNow();
  using enum TutorialCondition;
  switch (static_cast<TutorialCondition>(condition[0])) {
    case BuildingLevel:
      // The level has to be passed, not just reached: {0, 3, 4} asks for building 3 at level 5 or
      // higher.
      return building && building->Level() > p(2);
    case BuildingLand:
      // A negative place turns into a huge number here and fails the bound as well.
      return static_cast<size_t>(p(1)) < castle.Land().size() &&
             castle.Land()[static_cast<size_t>(p(1))] > p(2);
    case BuildingWorker:
      return building && building->CurWorker() > p(2);
    case BuildingStaff:
      // Counts the heroes at work that the player still has. Unlike the level and worker
      // conditions, reaching the number is enough.
      return building && std::ranges::count_if(building->Staff(), [&](int32_t hero) {
                           return hero > 0 && army::HasHero(hero, player);
                         }) >= p(2);
    case Popularity:
      return castle.Popularity() > p(1);
    case FirstCampaignBattle: {
      const auto* first = castle.Campaign().Find(1);
      return first && first->FightingIndex() > 0;
    }
    case HeroTitle:
      return army::HasHero(player.Heroes().Titles().ValueOr(p(1), 0), player);
    case BuildingUpgrading:
      if (!building || p(2) < 0) return false;
      // With 0, an upgrade must be running now, whatever the level. With {7, 3, 2}, building 3
      // must be upgrading from level 2 or already be above it, so the condition stays met after
      // the upgrade ends.
      if (p(2) == 0) return upgrading;
      return building->Level() > p(2) || (building->Level() == p(2) && upgrading);
    case StartedOneOfResearchIds:
      return any([&](int id) { return IsStarted(id, player); });
    case Researched:
      return any([&](int id) { return research::IsReseached(id, player); });
    case StartedResearchBonusSoldier:
      return IsStarted(BonusSoldierResearch(player), player);
    case ResearchedBonusSoldier:
      return research::IsReseached(BonusSoldierResearch(player), player);
    case WaitingMainQuestReward:
      return !DataHelper::CheckGotQuestDone(player.Activity().QuestMain());
    // The number comes from the script unchecked by the cast; one that names no condition counts
    // as not met.
    default:
      return false;
  }
}
