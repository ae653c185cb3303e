/*
 * Leads from the choice of an army to the battle on screen. MarchOut opens the army's screen,
 * passes the chosen forces to the march's own attack function and waits for its answer;
 * AttackPlayer supplies one that asks the server for a fight with another player, and DoRevenge is
 * a short way into that.
 */
#include "battle/march.h"

#include "battle/formation/setup_attack_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/opening.h"
#include "messages/fights.h"
#include "models/fights.h"
#include "session/game_states.h"
#include "session/requests/fights.h"

void MarchOut(March march) {
  // Read before the march is moved into the lambda below.
  const bool over_picture = march.over_picture;
  const auto fight = [march = std::move(march)](SetupAttackUI& setup, const ForceData& forces,
                                                int32_t formationIndex) {
    // The march is copied, not moved, because the player may attack again from the same screen
    // after a refusal.
    const auto fought = [march, shown = Ref(&setup), army = lost_answers::Await(&setup),
                         way = lost_answers::Await(march.closes.Get())](
                            const Shared<models::FightingScript>& script) {
      // Nothing is closed here, so the army's screen stays for another try.
      if (!script) {
        if (march.on_refused) march.on_refused();
        return;
      }
      ShowBattle(script, false, [march, shown] {
        if (shown) shown->Close();
        if (march.closes) march.closes->Close();
        if (march.on_begin) march.on_begin();
      });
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
                    // A failed reply becomes an empty script, which MarchOut takes for a refusal.
                    fought(reply->Success() ? reply->Script : nullptr);
                  });
                },
            .over_picture = raid.over_picture,
            .closes = raid.closes,
            .on_begin = std::move(raid.on_begin),
            .on_refused = std::move(raid.on_refused)});
}

void DoRevenge(const std::string& opponentId, int scriptId, std::function<void()> onCb) {
  AttackPlayer({.opponent_id = opponentId, .revenge = scriptId, .on_begin = std::move(onCb)});
}
