#pragma once

#include <cstdint>
#include <vector>

#include "data/rules/resources.h"
#include "data/rules/rewards.h"

// The tasks of quests that the client treats in their own way: the column Action of their table.
namespace quest_action {
enum : int32_t {
  kBuildingLevel = 21,  // of the building Params[0]
  kWorkers = 22,        // on the building Params[0]
  kRecruitHero = 24,
  kEnchanting = 45  // of seals, as the festival asks for it
};
}  // namespace quest_action

// The lines of quests: the column Line.
namespace quest_line {
enum : int32_t {
  kTutorial = 1,
  kMain = 2,
  kAchievements = 3,
  kDaily = 4,
  kTimed = 5,  // the player's errands for heroes
  kGuild = 6   // the guild's errands for heroes
};
}  // namespace quest_line
inline constexpr int32_t kTutorialGroup = 1;  // of the guide's own quests

// A chest for so many of a day's quests. Servers know the third one as number 6.
struct BonusChest {
  int32_t id;
  int needed;
  std::vector<std::vector<int32_t>> rewards;
};
inline const BonusChest kDailyChests[] = {
    {1, 5, {{reward::kResource, resource::kTurns, 50}, {reward::kItem, 9, 3}}},
    {2, 10, {{reward::kResource, resource::kTurns, 100}, {reward::kItem, 10, 1}}},
    {6, 15, {{reward::kResource, resource::kTurns, 150}, {reward::kItem, 10, 2}}}};
