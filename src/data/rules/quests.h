#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "data/rules/resources.h"
#include "data/rules/rewards.h"

// What a quest asks for: the column Action of the table. Params say of what, Need how many.
namespace quest_action {
enum : int32_t {
  kBuildingLevel = 21,  // of the building Params[0]
  kWorkers = 22,        // on the building Params[0]
  kAtWork = 23,         // heroes in an office
  kRecruitHero = 24,
  kSoldiers = 25,
  kStudy = 26,
  kVictories = 27,
  kHero = 28,  // of the person Params[0]
  kInGuild = 29,
  kGoal = 31,  // of an achievement, Params[0]
  kPopularSupport = 32,
  kRelief = 33,  // for the poor
  kPatrols = 34,
  kPieces = 35,  // of equipment, made better
  kDonations = 36,
  kWorldChat = 37,
  kSpying = 38,
  kGifts = 39,  // to students
  kUpgrades = 40,
  kResearch = 41,
  kAbilities = 42,
  kPurchases = 43,
  kTurns = 44,
  kEnchanting = 45,  // of seals, as the festival asks for it
  kChests = 46,      // of the campaign
  kErrands = 47,     // that a hero is sent on
  kOwnErrand = 51,
  kGuildErrand = 52
};
// From the first to the last of each run.
inline constexpr std::pair<int32_t, int32_t> kAll[] = {
    {kBuildingLevel, kInGuild}, {kGoal, kErrands}, {kOwnErrand, kGuildErrand}};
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
