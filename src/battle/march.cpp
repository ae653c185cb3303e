#include "battle/march.h"

#include "battle/formation/setup_attack_ui.h"
#include "framework/common_ui/game_ui.h"
#include "messages/fights.h"
#include "session/game_states.h"
#include "session/requests/fights.h"

void MarchOut(March march) {
  const bool over_picture = march.overPicture;
  const auto show = [march = std::move(march)](SetupAttackUI& setup) {
    const Ref shown = &setup;
    const auto fight = [=](const ForceData& forces, int32_t formationIndex) {
      march.attack(forces, formationIndex, [=](const Shared<models::FightingScript>& script) {
        if (!script) {
          if (march.onRefused) march.onRefused();
          return;
        }
        ShowBattle(script, false, [=] {
          if (shown) shown->Close();
          if (march.onBegin) march.onBegin();
        });
      });
    };
    setup.ShowAttack(AttackForceFormationIndex(), fight,
                     [shown] { GameUI::Instance().ReleaseUI(shown.Get(), true); });
  };
  constexpr const char* kScreen = "UI/SetupAttackUI";
  if (over_picture) {
    return GameUI::Instance().ShowUIWithOverlayBackgroundAsync<SetupAttackUI>(kScreen, show);
  }
  if (auto* setup = GameUI::Instance().ShowUIOnTop<SetupAttackUI>(kScreen, 0)) show(*setup);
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
