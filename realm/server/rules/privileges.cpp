#include <algorithm>
#include <array>

#include "realm/models/activity.h"
#include "realm/models/player.h"
#include "realm/server/realm.h"

// What the levels of a privilege promise, in VipInfo.
namespace realm {
namespace {

enum Bonus : int32_t {
  kPeople = 1,
  kFood,
  kGold,
  kPeasants,
  kDamage,
  kHitPoints,
  kBuilding = 8,
  kStudy
};
struct Step {
  int32_t level;
  Bonus bonus;
  int32_t percent;  // in place of what a lower level brought
};
constexpr Step kSteps[] = {
    {4, kBuilding, 3}, {5, kBuilding, 5},   {5, kStudy, 5},      {6, kDamage, 2},
    {7, kDamage, 3},   {8, kHitPoints, 3},  {9, kBuilding, 8},   {9, kStudy, 8},
    {10, kDamage, 5},  {10, kHitPoints, 5}, {12, kBuilding, 10}, {12, kStudy, 10},
    {13, kDamage, 7},  {13, kHitPoints, 7}, {15, kDamage, 10},   {15, kHitPoints, 10}};
constexpr std::array kGrowth = {5, 8, 10, 12, 15, 17, 20, 22, 25, 28, 31, 34, 37, 40, 45};

// The bonuses themselves count only while it runs.
void Grant(Realm&, Person& person, int64_t now) {
  constexpr int32_t kForPeople = 2, kForPatience = 11;
  constexpr int32_t kMinute = 60;
  Game& game = *person.player.Game;
  const int32_t level = std::clamp(game.Vip.Level, 1, static_cast<int32_t>(kGrowth.size()));
  const int32_t growth = kGrowth[static_cast<size_t>(level - 1)];
  game.VipBonus = {{kFood, growth}, {kGold, growth}};
  if (level >= kForPeople) game.VipBonus[kPeople] = game.VipBonus[kPeasants] = growth;
  for (const Step& step : kSteps) {
    if (level >= step.level) game.VipBonus[step.bonus] = step.percent;
  }
  const bool runs = static_cast<uint32_t>(game.Vip.ExpireAt) > now;
  game.FreeSkipDuration = (runs && level >= kForPatience ? 10 : 5) * kMinute;
  person.player.Activity->ResearchSlotNum = runs ? 2 : 1;
}

const bool kPassing = RegisterPassing(Grant);

}  // namespace
}  // namespace realm
