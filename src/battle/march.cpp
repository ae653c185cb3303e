#include "battle/march.h"

#include "battle/formation/setup_attack_ui.h"
#include "data/player/player.h"
#include "data/rules/army.h"
#include "framework/common_ui/game_ui.h"
#include "framework/opening.h"
#include "messages/fights.h"
#include "models/fights.h"
#include "models/player.h"
#include "session/game_states.h"
#include "session/requests/fights.h"

static BeforeBattle last_march;

const BeforeBattle* Before(const models::FightingScript& script) {
  return last_march.script != 0 && last_march.script == script.Id() ? &last_march : nullptr;
}

int64_t SoldiersInCamp() {
  constexpr size_t kFirst = 1, kLast = 6;
  const auto& camp = Player().Game().Soldiers();
  int64_t soldiers = 0;
  for (size_t kind = kFirst; !camp.empty() && kind <= kLast; ++kind) soldiers += camp[kind];
  return soldiers;
}

int64_t SoldiersAlive() {
  int64_t soldiers = SoldiersInCamp();
  for (const auto& [role, troop] : army::GetSelectedDenfendForce(Player())) {
    if (!troop.empty()) soldiers += troop.DeployedSoldiers();
  }
  return soldiers;
}

bool AreAllBack(const models::FightingScript& script) {
  if (Before(script) == nullptr) return false;
  if (!last_march.all_back) last_march.all_back = SoldiersAlive() >= last_march.soldiers;
  return *last_march.all_back;
}

void MarchOut(March march) {
  const bool over_picture = march.over_picture;
  const auto fight = [march = std::move(march)](SetupAttackUI& setup, const ForceData& forces,
                                                int32_t formationIndex) {
    const BeforeBattle before{.soldiers = SoldiersAlive(), .glory = Player().Game().Glory()};
    const auto fought = [march, before,
                         shown = Ref(&setup)](const Shared<models::FightingScript>& script) {
      if (!script) {
        if (march.on_refused) march.on_refused();
        return;
      }
      last_march = before;
      last_march.script = script->Id();
      ShowBattle(script, false, [march, shown] {
        if (shown) shown->Close();
        if (march.on_begin) march.on_begin();
      });
      AfterBattle([script] { AreAllBack(*script); });  // he may have left before its result
    };
    march.attack(forces, formationIndex, fought);
  };
  GameUI& screens = GameUI::Instance();
  const int chosen = AttackForceFormationIndex();
  if (over_picture) {
    return OpenScreen<SetupAttackUI>(&SetupAttackUI::ShowAttack, chosen, fight);
  }
  screens.OpenNow<SetupAttackUI>(&SetupAttackUI::ShowAttack, chosen, fight);
}

void AttackPlayer(Raid raid) {
  MarchOut({.attack =
                [opponent = raid.opponent_id, revenge = raid.revenge](
                    const ForceData& forces, int32_t formationIndex, const March::Fought& fought) {
                  NET_PvP(opponent, forces, revenge, formationIndex, [fought](const auto& reply) {
                    fought(reply->Success() ? reply->Script : nullptr);
                  });
                },
            .over_picture = raid.over_picture,
            .on_begin = std::move(raid.on_begin),
            .on_refused = std::move(raid.on_refused)});
}

void DoRevenge(const std::string& opponentId, int scriptId, std::function<void()> onCb) {
  AttackPlayer({.opponent_id = opponentId, .revenge = scriptId, .on_begin = std::move(onCb)});
}
