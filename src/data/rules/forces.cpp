/*
 * Turns formations into plain records that can be edited, limits and counts the soldiers in them,
 * and works out one soldier's damage and hit points. A record is a row of numbers read through the
 * places in `troop`; a positive leader, kind and count together make a deployed troop. Counts come
 * in two measures: soldiers of a kind, as the record holds them, and men, which are soldiers times
 * the kind's Unit. Strength starts from the detail table, and Raised adds what DamageBonus or
 * HealthBonus has gathered.
 */
#include "data/rules/forces.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/capacities.h"
#include "data/rules/numbers.h"
#include "data/rules/vip.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/player.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace DataHelper {
namespace {

using Record = ForceData::mapped_type;

// The pointer is borrowed from the list's shared hero; null when the id is not there.
const models::Hero* FindHero(const std::vector<Shared<const models::Hero>>& heroes, int32_t id) {
  for (const auto& hero : heroes) {
    if (hero->Id() == id) return hero.Get();
  }
  return nullptr;
}

// In men, not yet divided by a kind's Unit; 0 without a hero or his attributes.
int32_t SoldiersOf(const models::Hero* hero) {
  return hero == nullptr || hero->Attributes().empty() ? 0 : hero->Attributes().Soldiers();
}

bool IsDeployed(const Record& record) {
  return record[troop::kDeployedSoldiers] > 0 && record[troop::kLeaderId] > 0 &&
         record[troop::kSoldierType] > 0;
}

// A kind past the end of the list has gained nothing.
int64_t GainOf(const models::SoldierQuantity& gains, int32_t type) {
  const auto index = static_cast<size_t>(type);
  return type >= 0 && index < gains.size() ? gains[index] : 0;
}

// Points come first, and the percentages are summed, not applied one after another: 200 with 10
// studied and 5 + 5 percent becomes 210, then 231.
int32_t Raised(int64_t value, const SoldierBonus& bonus) {
  value += bonus.studied;
  const int64_t percent = bonus.kingdom + bonus.season + bonus.vip + bonus.guild;
  return Limited32(value + Whole<int64_t>(static_cast<Real>(value * percent) / 100));
}

}  // namespace

// Places that a short row lacks stay 0.
Record RecordOf(const models::FormationTroop& from) {
  Record record{};
  for (size_t i = 0; i < record.size() && i < from.size(); ++i) record[i] = from[i];
  return record;
}

// Division drops the remainder: 1000 men with a Unit of 3 make 333 soldiers. An unknown kind gives
// 0.
int32_t SoldiersLedBy(const models::Hero& hero, int32_t type) {
  const auto* soldier = tables::SoldierInfo::mapInfo.Find(type);
  return soldier == nullptr || soldier->Unit <= 0 ? 0 : SoldiersOf(&hero) / soldier->Unit;
}

ForceData RecordsOf(const Force& force) {
  ForceData records;
  for (const auto& [role, troop] : force) {
    if (!troop.empty()) records[role] = RecordOf(troop);
  }
  return records;
}

// Roles draw in turn on one shared stock, so an earlier role can leave a later one of the same
// kind with nothing. Places without a leader or kind are returned untouched.
ForceData MakeForceData(ForceData force, const std::vector<Shared<const models::Hero>>& heroes,
                        std::map<int32_t, int64_t>& soldiers) {
  for (const int32_t role : kServingOrder) {
    const auto found = force.find(role);
    if (found == force.end()) continue;
    Record& record = found->second;
    const int32_t type = record[troop::kSoldierType];
    if (record[troop::kLeaderId] <= 0 || type <= 0) continue;
    if (const models::Hero* leader = FindHero(heroes, record[troop::kLeaderId])) {
      // A reference, so that the subtraction below reaches the caller's map; a kind missing there
      // is added with 0.
      int64_t& left = soldiers[type];
      int32_t& placed = record[troop::kDeployedSoldiers];
      // The smallest of wish, leader's limit and stock wins: asked for 300, with 250 led and 200
      // left, he gets 200 and the stock falls to 0. A negative stock counts as 0.
      placed = static_cast<int32_t>(
          std::min<int64_t>({placed, SoldiersLedBy(*leader, type), std::max<int64_t>(left, 0)}));
      left -= placed;
    } else {
      // A leader who is not in the list frees the place, and his soldiers are not taken from the
      // stock.
      record[troop::kLeaderId] = record[troop::kSoldierType] = 0;
      record[troop::kDeployedSoldiers] = 0;
    }
  }
  return force;
}

int32_t NumDeployHeroes(const ForceData& forcesData, const PlayerState* client) {
  int32_t count = 0;
  for (const auto& [role, record] : forcesData) {
    if (IsDeployed(record) &&
        (client == nullptr || army::GetHero(record[troop::kLeaderId], *client))) {
      ++count;
    }
  }
  return count;
}

int64_t NumDeploySoldiers(const ForceData& forcesData) {
  int64_t count = 0;
  for (const auto& [role, record] : forcesData) {
    const auto* soldier = tables::SoldierInfo::mapInfo.Find(record[troop::kSoldierType]);
    if (!IsDeployed(record) || soldier == nullptr) continue;
    count += int64_t{record[troop::kDeployedSoldiers]} * soldier->Unit;
  }
  return count;
}

// In men, like NumDeploySoldiers, so the two can be compared. A leader counts here once he has at
// least one soldier placed.
int64_t NumMaxDeploySoldiers(const ForceData& forcesData, const PlayerState& client) {
  int64_t count = 0;
  for (const auto& [role, record] : forcesData) {
    if (record[troop::kLeaderId] <= 0 || record[troop::kDeployedSoldiers] <= 0) continue;
    count += SoldiersOf(army::GetHero(record[troop::kLeaderId], client));
  }
  return count;
}

// Unlike the overload above, this also counts leaders whose troop is still empty.
int64_t NumMaxDeploySoldiers(const ForceData& forcesData,
                             const std::vector<Shared<const models::Hero>>& listHeroes) {
  int64_t count = 0;
  for (const auto& [role, record] : forcesData) {
    if (record[troop::kLeaderId] > 0) {
      count += SoldiersOf(FindHero(listHeroes, record[troop::kLeaderId]));
    }
  }
  return count;
}

bool HasRoomForSoldiers(const ForceData& forcesData,
                        const std::vector<Shared<const models::Hero>>& heroes) {
  return std::ranges::any_of(forcesData, [&](const auto& placed) {
    const Record& record = placed.second;
    const models::Hero* leader = FindHero(heroes, record[troop::kLeaderId]);
    return leader != nullptr &&
           record[troop::kDeployedSoldiers] < SoldiersLedBy(*leader, record[troop::kSoldierType]);
  });
}

bool HasRoomForSoldiers(const ForceData& forcesData, const PlayerState& client) {
  std::vector<Shared<const models::Hero>> heroes;
  for (const auto& [id, hero] : client.Heroes().Heroes_()) heroes.emplace_back(hero);
  return HasRoomForSoldiers(forcesData, heroes);
}

int32_t CheckNotifyForces(const Force& force) {
  return CheckNotifyForces(RecordsOf(force));
}

// Asks about the current player: with five roles unlocked and three troops deployed it gives 2. A
// leader he does not have is not counted as deployed.
int32_t CheckNotifyForces(const ForceData& forces) {
  const PlayerState& player = Player();
  const int32_t deployed = NumDeployHeroes(forces, &player);
  return deployed == 0 ? -1 : army::GetTroopSize(player) - deployed;
}

// The fallback id is looked up like any other, so callers still test for a missing row.
int32_t FindSoldierDetailId(int32_t soldierId, int32_t soldierLevel) {
  constexpr int32_t kUnknown = 62;
  for (const auto& row : tables::SoldierDetailInfo::mapInfo) {
    if (row.Type == soldierId && row.Level == soldierLevel) return row.id;
  }
  return kUnknown;
}

SoldierBonus DamageBonus(int32_t soldierId, const PlayerState& player) {
  constexpr int32_t kVipDamage = 5;
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(player.Index().KingdomId());
  // The kingdom's pair is a soldier kind and its percentage; a shorter list gives nothing.
  const bool is_known_for_them = kingdom != nullptr && kingdom->SoldierBonus.size() >= 2 &&
                                 kingdom->SoldierBonus[0] == soldierId;
  return {.studied = GainOf(player.Battle().ResearchSoldierDmg(), soldierId),
          .kingdom = is_known_for_them ? kingdom->SoldierBonus[1] : 0,
          .vip = vip::GetVIPBonus(kVipDamage, player),
          .guild = GuildResearchEffect(player, soldierId)};
}

// Guild research has health five numbers after damage: kind 2 reads 2 for damage and 7 for health.
SoldierBonus HealthBonus(int32_t soldierId, const PlayerState& player) {
  constexpr int32_t kVipHitPoints = 6, kSpring = 1, kSpringBonus = 15;
  return {.studied = GainOf(player.Battle().ResearchSoldierHp(), soldierId),
          .season = player.Game().Season() == kSpring ? kSpringBonus : 0,
          .vip = vip::GetVIPBonus(kVipHitPoints, player),
          .guild = GuildResearchEffect(player, soldierId + 5)};
}

int32_t SoldierDmg(int32_t soldierId, int32_t soldierLevel, const PlayerState& player) {
  const auto* row =
      tables::SoldierDetailInfo::mapInfo.Find(FindSoldierDetailId(soldierId, soldierLevel));
  // Without a row the base is 0, but studied points are still added.
  return Raised(row ? row->Dmg : 0, DamageBonus(soldierId, player));
}

int32_t SoldierHP(int32_t soldierId, int32_t soldierLevel, const PlayerState& player) {
  const auto* row =
      tables::SoldierDetailInfo::mapInfo.Find(FindSoldierDetailId(soldierId, soldierLevel));
  return Raised(row ? row->HP : 0, HealthBonus(soldierId, player));
}

}  // namespace DataHelper
