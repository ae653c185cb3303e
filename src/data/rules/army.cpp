/*
 * Answers questions about the player's heroes and formations by reading PlayerState, without
 * changing it. The defence queries go through GetSelectedDenfendForce, so they see the one
 * defending formation that is selected now and ignore the other two. An index that is neither 1
 * nor 2 falls back to the first formation.
 */
#include "data/rules/army.h"

#include "data/player/player.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/heroes.h"

namespace army {

const models::Hero* GetHero(int32_t id, const PlayerState& player) {
  return player.Heroes().Heroes_().Find(id);
}

// Counts the roles whose unlock entry isn't 0, wherever they stand in the list.
int32_t GetTroopSize(const PlayerState& player) {
  const auto& roles = player.Battle().UnlockRole();
  return static_cast<int32_t>(
      std::count_if(roles.begin(), roles.end(), [](int32_t open) { return open != 0; }));
}

// The index starts from 0: 1 gives the second force, 2 the third.
const SyncMapObject<models::FormationTroop>& GetPVPForce(int32_t forceIdx,
                                                         const PlayerState& player) {
  switch (forceIdx) {
    case 1:
      return player.Battle().PvpAtkForce2();
    case 2:
      return player.Battle().PvpAtkForce3();
    default:
      return player.Battle().PvpAtkForce1();
  }
}

const SyncMapObject<models::FormationTroop>& GetSelectedDenfendForce(const PlayerState& player) {
  switch (player.Battle().SelectedDefForce()) {
    case 1:
      return player.Battle().DefendForce2();
    case 2:
      return player.Battle().DefendForce3();
    default:
      return player.Battle().DefendForce1();
  }
}

std::map<int32_t, int64_t> SoldiersOnWatch(const PlayerState& player) {
  std::map<int32_t, int64_t> on_watch;
  for (const auto& [role, troop] : GetSelectedDenfendForce(player)) {
    // A troop counts when it has both a leader and soldiers; types without such a troop get no
    // entry in the map.
    if (troop.empty() || troop.LeaderId() <= 0 || troop.DeployedSoldiers() <= 0) continue;
    on_watch[troop.SoldierType()] += troop.DeployedSoldiers();
  }
  return on_watch;
}

bool IsHeroInDefense(int32_t heroId, const PlayerState& player) {
  for (const auto& [role, troop] : GetSelectedDenfendForce(player)) {
    if (!troop.empty() && troop.LeaderId() == heroId) return true;
  }
  return false;
}

}  // namespace army
