/*
 * Declares read-only queries on heroes, on the three attack and three defence formations, and on
 * the soldiers in the selected defence. They take the current player unless the caller passes
 * another state.
 */
#pragma once

#include <cstdint>
#include <map>

#include "data/player/player.h"
#include "models/forward/fights.h"
#include "models/forward/heroes.h"
#include "protocol/sync/sync_containers.h"

template <class T>
class SyncMapObject;

// The player's heroes and the formations that he keeps.
namespace army {

const models::Hero* GetHero(int32_t id, const PlayerState& player = Player());  // none without him
inline bool HasHero(int32_t id, const PlayerState& player = Player()) {
  return GetHero(id, player) != nullptr;
}

int32_t GetTroopSize(const PlayerState& player = Player());
// The result refers to the formation itself, so it must not outlive the player's state.
const SyncMapObject<models::FormationTroop>& GetPVPForce(int32_t forceIdx,
                                                         const PlayerState& player = Player());
const SyncMapObject<models::FormationTroop>& GetSelectedDenfendForce(
    const PlayerState& player = Player());
std::map<int32_t, int64_t> SoldiersOnWatch(const PlayerState& player = Player());  // by type
bool IsHeroInDefense(int32_t heroId, const PlayerState& player = Player());

}  // namespace army
