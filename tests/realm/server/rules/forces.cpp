#include <algorithm>

#include "data/rules/forces.h"
#include "realm/server/people.h"
#include "tables/rules.h"

// Armies. Soldiers on watch have left the camp; those of the armies for attacks still are there.
namespace realm {

using Army = std::map<int32_t, FormationTroop>;
enum Role { Vanguard, LeftWing, RightWing, Supply, Centre, Centre2, Centre3, kRoles };

int64_t& Camp(Player& player, int32_t kind) {
  SoldierQuantity& camp = player.Game.Soldiers;
  int64_t* const kinds[] = {&camp.Peasant,       &camp.Infantry, &camp.Archers,
                            &camp.FlailElephant, &camp.Cavalry,  &camp.Sword};
  Turn::Require(kind >= 1 && kind <= 6, "Không có loại quân này.");
  return *kinds[kind - 1];
}

namespace {

Army& OnWatch(Battle& battle) {
  return battle.SelectedDefForce == 1   ? battle.DefendForce2
         : battle.SelectedDefForce == 2 ? battle.DefendForce3
                                        : battle.DefendForce1;
}

void Move(Player& player, int from_camp) {
  for (const auto& [role, troop] : OnWatch(player.Battle)) {
    if (troop.DeployedSoldiers > 0) {
      Camp(player, troop.SoldierType) -= int64_t{from_camp} * troop.DeployedSoldiers;
    }
  }
}

// What the player has drawn up, as far as it is his.
Army Accepted(const Player& player, const Formation& asked) {
  using namespace DataHelper::troop;
  Army army;
  for (int32_t role = 0; role < kRoles; ++role) {
    FormationTroop& troop = army[role] = {.Role = role, .Tactic = 1};
    const auto found = asked.find(role);
    if (found == asked.end() || found->second[kLeaderId] <= 0) continue;
    const auto& wanted = found->second;
    const auto hero = player.Heroes.Heroes_.find(wanted[kLeaderId]);
    Turn::Require(hero != player.Heroes.Heroes_.end(), "Không có võ tướng này.");
    Turn::Require(player.Battle.UnlockRole[static_cast<size_t>(role)] != 0, "Vị trí này chưa mở.");
    const auto* kind = tables::SoldierInfo::mapInfo.Find(wanted[kSoldierType]);
    Turn::Require(kind != nullptr, "Không có loại quân này.");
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
  Move(player, -1);
  change(player.Battle);
  Move(player, 1);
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

void DrawUp(Player& player, int defences) {
  Army army;
  auto hero = player.Heroes.Heroes_.begin();
  for (const int32_t role : {Supply, Centre, Vanguard, LeftWing, RightWing, Centre2, Centre3}) {
    FormationTroop& troop = army[role] = {.Role = role, .Tactic = 1};
    if (player.Battle.UnlockRole[static_cast<size_t>(role)] == 0) continue;
    if (hero == player.Heroes.Heroes_.end()) continue;
    // The centre shares one kind of soldiers.
    const int32_t kind = defences == 1 ? 1 : role == Vanguard ? 5 : role <= RightWing ? 3 : 2;
    const auto& info = tables::SoldierInfo::mapInfo[kind];
    troop.LeaderId = hero->first;
    troop.SoldierType = kind;
    troop.DeployedSoldiers = troop.AliveSoldier = static_cast<int32_t>(
        std::min<int64_t>(hero->second.Attributes.Soldiers / info.Unit, Camp(player, kind) / 8));
    ++hero;
  }
  Battle& battle = player.Battle;
  battle.PvpAtkForce1 = battle.PvpAtkForce2 = battle.PvpAtkForce3 = battle.DefendForce1 = army;
  for (auto& [role, troop] : battle.PvpAtkForce3) troop = {.Role = role, .Tactic = 1};
  if (defences > 1) battle.DefendForce2 = army;
  Move(player, 1);
}

}  // namespace realm
