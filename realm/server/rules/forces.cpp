#include <algorithm>

#include "realm/messages/fights.h"
#include "realm/models/battle.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/server/people.h"
#include "tables/rules.h"

// Armies. Soldiers on watch have left the camp; those of the armies for attacks still are there.
namespace realm {

namespace {

int64_t LedBy(const Player& player, const FormationTroop& troop) {
  const auto leader = player.Heroes->Heroes_.find(troop.LeaderId);
  if (leader == player.Heroes->Heroes_.end() || troop.SoldierType <= 0) return 0;
  return LedBy(leader->second, troop.SoldierType);
}

// Who has at least so many in an attack was given all that he could lead, or all there were.
int64_t& FullAttack(Person& person, int army, const FormationTroop& troop) {
  return person.notes[fmt::format("full attack {} of {}", army, troop.LeaderId)];
}

constexpr std::map<int32_t, FormationTroop> Battle::* kAttacks[] = {
    &Battle::PvpAtkForce1, &Battle::PvpAtkForce2, &Battle::PvpAtkForce3};

void SetAttack(Turn& turn, const ask::SetupPvpAtkForces& asked) {
  Battle& battle = *turn.player().Battle;
  battle.PvpAtkForce1 = Accepted(turn.player(), asked.pvp_atk_force1);
  battle.PvpAtkForce2 = Accepted(turn.player(), asked.pvp_atk_force2);
  battle.PvpAtkForce3 = Accepted(turn.player(), asked.pvp_atk_force3);
  battle.SelectedPvpForce = std::clamp(asked.selected_force, 0, 2);
  for (int army = 0; army < std::ssize(kAttacks); ++army) {
    for (const auto& [role, troop] : battle.*kAttacks[army]) {
      if (troop.LeaderId > 0) FullAttack(turn.person(), army, troop) = LedBy(turn.player(), troop);
    }
  }
}

// Leaders of attacks whose troops were full learn to lead more. They get them from those in the
// camp who follow nobody else of their army.
void KeepAttacksFull(Realm&, Person& person, int64_t) {
  Player& player = person.player;
  if (person.session.empty()) return;
  for (int army = 0; army < std::ssize(kAttacks); ++army) {
    auto& troops = (*player.Battle).*kAttacks[army];
    for (auto& [role, troop] : troops) {
      const int64_t most = LedBy(player, troop);
      if (most == 0 || troop.DeployedSoldiers <= 0) continue;
      int64_t& full = FullAttack(person, army, troop);
      if (full == 0) full = most;
      if (troop.DeployedSoldiers < full || troop.DeployedSoldiers >= most) continue;
      int64_t free = Camp(player, troop.SoldierType);
      for (const auto& [place, other] : troops) {
        if (other.SoldierType == troop.SoldierType) free -= other.DeployedSoldiers;
      }
      troop.DeployedSoldiers +=
          static_cast<int32_t>(std::clamp<int64_t>(free, 0, most - troop.DeployedSoldiers));
      troop.AliveSoldier = troop.DeployedSoldiers;
      full = troop.DeployedSoldiers;
    }
  }
}

// Who has at least so many on watch was given all that he could lead.
int64_t& FullWatch(Person& person, const FormationTroop& troop) {
  return person.notes[fmt::format("full watch of {}", troop.LeaderId)];
}

// Leaders on watch whose troops were full learn to lead more. They get them from those in the camp
// whom the army that goes out can't take along.
void KeepWatchFull(Realm&, Person& person, int64_t) {
  Player& player = person.player;
  if (person.session.empty()) return;
  Battle& battle = *player.Battle;
  const auto& goes_out = battle.SelectedPvpForce == 1   ? battle.PvpAtkForce2
                         : battle.SelectedPvpForce == 2 ? battle.PvpAtkForce3
                                                        : battle.PvpAtkForce1;
  for (auto& [role, troop] : OnWatch(battle)) {
    const int64_t most = LedBy(player, troop);
    if (most == 0) continue;
    int64_t& full = FullWatch(person, troop);
    if (full == 0) full = most;
    if (troop.DeployedSoldiers < full || troop.DeployedSoldiers >= most) continue;
    int64_t free = Camp(player, troop.SoldierType);
    for (const auto& [place, other] : goes_out) {
      if (other.SoldierType == troop.SoldierType) free -= LedBy(player, other);
    }
    const int64_t more = std::clamp<int64_t>(free, 0, most - troop.DeployedSoldiers);
    Camp(player, troop.SoldierType) -= more;
    troop.DeployedSoldiers += static_cast<int32_t>(more);
    troop.AliveSoldier = troop.DeployedSoldiers;
    full = troop.DeployedSoldiers;
  }
}

// Those who were on watch go back to the camp first.
void ChangeWatch(Person& person, const auto& change) {
  Player& player = person.player;
  Watch(player, -1);
  change(*player.Battle);
  Watch(player, 1);
  for (int32_t kind = 1; kind <= 6; ++kind) {
    Turn::Require(
        Camp(player, kind) >= 0,
        "Trong trại không đủ quân. Ngài tuyển thêm ở Doanh trại, hoặc chọn loại quân khác.");
  }
  for (const auto& [role, troop] : OnWatch(*player.Battle)) {
    if (troop.LeaderId > 0) FullWatch(person, troop) = LedBy(player, troop);
  }
}

void SetDefence(Turn& turn, const ask::BoPhong& asked) {
  ChangeWatch(turn.person(), [&](Battle& battle) {
    battle.DefendForce1 = Accepted(turn.player(), asked.formation);
  });
}

void SetDefences(Turn& turn, const ask::BoPhong2& asked) {
  ChangeWatch(turn.person(), [&](Battle& battle) {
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

const bool kRules = Register({SetAttack, SetDefence, SetDefences}) &&
                    RegisterPassing(KeepAttacksFull) && RegisterPassing(KeepWatchFull);

}  // namespace

}  // namespace realm
