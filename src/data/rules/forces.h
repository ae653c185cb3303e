#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "models/forward/fights.h"
#include "models/forward/heroes.h"
#include "protocol/messages/message.h"

class PlayerState;

// Formations as screens edit them, and how strong their soldiers are.
namespace DataHelper {

// Places in a troop's record; the same as in the server's FormationTroop.
namespace troop {
enum {
  kId,
  kLeaderId,
  kSoldierType = 3,
  kSoldierLevel,
  kDeployedSoldiers,
  kAliveSoldier,
  kRole,
  kTactic
};

// The places of an army, and how wings and supply may fight.
enum Role { kVanguard, kLeftWing, kRightWing, kSupply, kCentre, kLastCentre = 6 };
enum Tactic { kMarch = 1, kDefendCamp, kAmbush };
}  // namespace troop
using Force = SyncMapObject<models::FormationTroop>;

// To be edited.
ForceData::mapped_type RecordOf(const models::FormationTroop& from);
ForceData RecordsOf(const Force& force);  // without places that nothing is said of

// Roles in the order in which they are given soldiers: supply and centre first.
inline constexpr int32_t kServingOrder[] = {
    troop::kSupply,   troop::kCentre,   troop::kCentre + 1, troop::kLastCentre,
    troop::kVanguard, troop::kLeftWing, troop::kRightWing};
// How many of a kind a hero can lead: large ones count for several men.
int32_t SoldiersLedBy(const models::Hero& hero, int32_t type);

// A formation with no more soldiers than its leaders and `soldiers` (by type) allow. What it places
// is taken out of `soldiers`; who gets none keeps his place.
ForceData MakeForceData(ForceData force, const std::vector<Shared<const models::Hero>>& heroes,
                        std::map<int32_t, int64_t>& soldiers);

// With a player, only troops whose leader he has count.
int32_t NumDeployHeroes(const ForceData& forcesData, const PlayerState* client);
int64_t NumDeploySoldiers(const ForceData& forcesData);  // weighted by their kind
int64_t NumMaxDeploySoldiers(const ForceData& forcesData, const PlayerState& client);
int64_t NumMaxDeploySoldiers(const ForceData& forcesData,
                             const std::vector<Shared<const models::Hero>>& listHeroes);
// Whether a leader could have more of his kind: what is left over of a large one is no room.
bool HasRoomForSoldiers(const ForceData& forcesData,
                        const std::vector<Shared<const models::Hero>>& heroes);
bool HasRoomForSoldiers(const ForceData& forcesData, const PlayerState& client);
// -1 when nobody is placed, else how many unlocked roles are free.
int32_t CheckNotifyForces(const Force& force);
int32_t CheckNotifyForces(const ForceData& forces);

int32_t FindSoldierDetailId(int32_t soldierId, int32_t soldierLevel);
// What the player's soldiers of a kind have beyond the table: points from studies, then percent.
struct SoldierBonus {
  int64_t studied = 0;
  int64_t kingdom = 0, season = 0, vip = 0, guild = 0;
};
SoldierBonus DamageBonus(int32_t soldierId, const PlayerState& player);
SoldierBonus HealthBonus(int32_t soldierId, const PlayerState& player);
int32_t SoldierDmg(int32_t soldierId, int32_t soldierLevel, const PlayerState& player);
int32_t SoldierHP(int32_t soldierId, int32_t soldierLevel, const PlayerState& player);

}  // namespace DataHelper
