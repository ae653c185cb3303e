/*
 * Checks the armies a player draws up and stores them in his Battle state. The handlers pass each
 * formation through Accepted; attack armies are then simply replaced, while a new watch goes
 * through ChangeWatch, which takes the old one back before it sends out the new. The code relies
 * on Turn::Require not returning when its condition fails, since what was looked up is used right
 * after it.
 */
#include <algorithm>

#include "data/rules/forces.h"
#include "realm/server/people.h"
#include "tables/rules.h"

// Armies. Soldiers on watch have left the camp; those of the armies for attacks still are there.
namespace realm {

using Army = std::map<int32_t, FormationTroop>;

namespace {

// What the player has drawn up, as far as it is his.
Army Accepted(const Player& player, const Formation& asked) {
  using namespace DataHelper::troop;
  Army army;
  for (int32_t role = 0; role < kArmyRoles; ++role) {
    // Every role gets an entry, if only with its number and tactic 1, so an accepted army is not
    // an empty map. SetDefences tells existing armies from missing ones by that.
    FormationTroop& troop = army[role] = {.Role = role, .Tactic = 1};
    const auto found = asked.find(role);
    if (found == asked.end() || found->second[kLeaderId] <= 0) continue;
    const auto& wanted = found->second;
    const auto hero = player.Heroes.Heroes_.find(wanted[kLeaderId]);
    Turn::Require(hero != player.Heroes.Heroes_.end(), "Không có võ tướng này.");
    Turn::Require(player.Battle.UnlockRole[static_cast<size_t>(role)] != 0, "Vị trí này chưa mở.");
    const auto* kind = tables::SoldierInfo::mapInfo.Find(wanted[kSoldierType]);
    Turn::Require(kind != nullptr, "Không có loại quân này.");
    // Room counts, not heads: 300 soldiers of Unit 2 need a hero whose Soldiers is at least 600.
    // The 64-bit product cannot overflow past this check.
    Turn::Require(
        wanted[kDeployedSoldiers] >= 0 &&
            int64_t{wanted[kDeployedSoldiers]} * kind->Unit <= hero->second.Attributes.Soldiers,
        "Võ tướng không cầm nổi chừng ấy quân.");
    troop.LeaderId = wanted[kLeaderId];
    troop.SoldierType = wanted[kSoldierType];
    troop.DeployedSoldiers = troop.AliveSoldier = wanted[kDeployedSoldiers];
    troop.Tactic = std::max(1, wanted[kTactic]);
  }
  return army;
}

void SetAttack(Turn& turn, const ask::SetupPvpAtkForces& asked) {
  Battle& battle = turn.player().Battle;
  battle.PvpAtkForce1 = Accepted(turn.player(), asked.pvp_atk_force1);
  battle.PvpAtkForce2 = Accepted(turn.player(), asked.pvp_atk_force2);
  battle.PvpAtkForce3 = Accepted(turn.player(), asked.pvp_atk_force3);
  battle.SelectedPvpForce = std::clamp(asked.selected_force, 0, 2);
}

// Those who were on watch go back to the camp first.
void ChangeWatch(Player& player, const auto& change) {
  Watch(player, -1);
  change(player.Battle);
  Watch(player, 1);
  // Checked after both steps, because soldiers just sent back may serve in the new army too.
  for (int32_t kind = 1; kind <= 6; ++kind) {
    Turn::Require(Camp(player, kind) >= 0, "Trong trại không đủ quân.");
  }
}

void SetDefence(Turn& turn, const ask::BoPhong& asked) {
  ChangeWatch(turn.player(), [&](Battle& battle) {
    battle.DefendForce1 = Accepted(turn.player(), asked.formation);
  });
}

void SetDefences(Turn& turn, const ask::BoPhong2& asked) {
  ChangeWatch(turn.player(), [&](Battle& battle) {
    battle.DefendForce1 = Accepted(turn.player(), asked.pvp_atk_force1);
    if (!battle.DefendForce2.empty()) {
      battle.DefendForce2 = Accepted(turn.player(), asked.pvp_atk_force2);
    }
    if (!battle.DefendForce3.empty()) {
      battle.DefendForce3 = Accepted(turn.player(), asked.pvp_atk_force3);
    }
    battle.SelectedDefForce = std::clamp(asked.selected_force, 0, 2);
  });
}

const bool kRules = Register({SetAttack, SetDefence, SetDefences});

}  // namespace

}  // namespace realm
