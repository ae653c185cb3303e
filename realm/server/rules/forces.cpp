#include <algorithm>

#include "realm/messages/fights.h"
#include "realm/models/battle.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/server/armies.h"
#include "tables/rules.h"

// Armies. Soldiers on watch have left the camp; those of the armies for attacks still are there.
namespace realm {

namespace {

void SetAttack(Turn& turn, const ask::SetupPvpAtkForces& asked) {
  Battle& battle = *turn.player().Battle;
  battle.PvpAtkForce1 = Accepted(turn.player(), asked.pvp_atk_force1);
  battle.PvpAtkForce2 = Accepted(turn.player(), asked.pvp_atk_force2);
  battle.PvpAtkForce3 = Accepted(turn.player(), asked.pvp_atk_force3);
  battle.SelectedPvpForce = std::clamp(asked.selected_force, 0, 2);
}

// Those who were on watch go back to the camp first.
void ChangeWatch(Player& player, const auto& change) {
  Watch(player, -1);
  change(*player.Battle);
  Watch(player, 1);
  for (int32_t kind = 1; kind <= 6; ++kind) {
    Turn::Require(
        Camp(player, kind) >= 0,
        "Trong trại không đủ quân. Ngài tuyển thêm ở Doanh trại, hoặc chọn loại quân khác.");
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
