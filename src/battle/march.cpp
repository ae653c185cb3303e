#include "battle/march.h"

#include "battle/formation/setup_attack_ui.h"
#include "framework/common_ui/game_ui.h"
#include "messages/fights.h"
#include "session/game_states.h"
#include "session/requests/fights.h"

void MarchOut(March march) {
  const bool over_picture = march.overPicture;
  const auto fight = [march = std::move(march)](SetupAttackUI& setup, const ForceData& forces,
                                                int32_t formationIndex) {
    const auto fought = [march, shown = Ref(&setup)](const Shared<models::FightingScript>& script) {
      if (!script) {
        if (march.onRefused) march.onRefused();
        return;
      }
      ShowBattle(script, false, [march, shown] {
        if (shown) shown->Close();
        if (march.onBegin) march.onBegin();
      });
    };
    march.attack(forces, formationIndex, fought);
  };
  GameUI& screens = GameUI::Instance();
  const int chosen = AttackForceFormationIndex();
  if (over_picture) {
    return screens.Open<SetupAttackUI>(&SetupAttackUI::ShowAttack, chosen, fight);
  }
  screens.OpenNow<SetupAttackUI>(&SetupAttackUI::ShowAttack, chosen, fight);
}

void AttackPlayer(Raid raid) {
  MarchOut({.attack =
                [opponent = raid.opponentId, revenge = raid.revenge](
                    const ForceData& forces, int32_t formationIndex, const March::Fought& fought) {
                  NET_PvP(opponent, forces, revenge, formationIndex, [fought](const auto& reply) {
                    fought(reply->Success() ? reply->Script : nullptr);
                  });
                },
            .overPicture = raid.overPicture,
            .onBegin = std::move(raid.onBegin),
            .onRefused = std::move(raid.onRefused)});
}

void DoRevenge(const std::string& opponentId, int scriptId, std::function<void()> onCb) {
  AttackPlayer({.opponentId = opponentId, .revenge = scriptId, .onBegin = std::move(onCb)});
}
