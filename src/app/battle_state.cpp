// A battle on top of whatever runs, and the way back from it.
#include "app/battle_state.h"

#include "app/battle_scene.h"
#include "app/game_flow.h"
#include "app/requests/fights.h"
#include "app/sound/scene_sound.h"
#include "framework/common_ui/game_ui.h"
#include "messages/fights.h"
#include "platform/files/resources.h"

namespace {

std::optional<SetupAttackScreen> setup_attack_screen;

// The battle on show. One at a time.
Shared<models::FightingScript> battleScript;

void Enter() {
  GameUI& screens = GameUI::Instance();
  screens.CameraUI()->clear.reset();  // the battle's own scene lies below
  screens.ShowBorderSafeAreaRects(false);
  SceneSound::Instance().PlaySoundBattle();
  BattleScene::Play(battleScript, [] { PopBattleState(BattleScene::Release); });
}

void Exit() {
  constexpr Color kBlack{0, 0, 0, 255};
  GameUI::Instance().CameraUI()->clear = kBlack;
  GameUI::Instance().ShowBorderSafeAreaRects(true);
  battleScript = nullptr;
  resources::DropUnused();
  SceneSound::Instance().PlaySoundHome();
}

const bool registered =
    GameFlow::RegisterState(GameFlow::Battle, [](GameFlow&, GSMachine::StateEvent event) {
      if (event == GSMachine::StateEvent::Enter) Enter();
      if (event == GSMachine::StateEvent::Exit) Exit();
    });

}  // namespace

const SetupAttackScreen* SetupAttackScreen::Registered() {
  return setup_attack_screen ? &*setup_attack_screen : nullptr;
}
bool SetupAttackScreen::Register(const SetupAttackScreen& screen) {
  setup_attack_screen = screen;
  return true;
}

bool CanShowBattles() {
  return BattleScene::Play != nullptr;
}

// Whether revenge may be taken is asked by the report, which no battle has yet.
void ShowBattle(Shared<models::FightingScript> fightScript, bool, std::function<void()> onStepOut) {
  if (!CanShowBattles() || !fightScript) {
    logging::Error("Battle", "there is nothing to be shown");
    return;
  }
  battleScript = std::move(fightScript);
  SceneSound::Instance().FadeOutSound();
  GameFlow::Instance().PushGameState(GameFlow::Battle, std::make_shared<SceneFileLoader>("battle"),
                                     false, std::move(onStepOut));
}

void PopBattleState(std::function<void()> onStepOut, std::function<void()> onStepInEnter) {
  GameFlow& game = GameFlow::Instance();
  if (game.CurrentState() == GameFlow::Battle) SceneSound::Instance().FadeOutSound();
  const auto fade = std::make_shared<TransitionFade>(0.5f);
  fade->tweenOut = fade->tweenIn = TweenFunc::Cubic_EaseOut;
  fade->sceneLoader = std::make_shared<UnloadSceneFileLoader>("battle");
  fade->onStepOutDidFinish = [onStepOut = std::move(onStepOut)] {
    if (onStepOut) onStepOut();
    GameFlow::Instance().States().PopState();
  };
  fade->onStepInEnter = std::move(onStepInEnter);
  SceneDirector::Instance().Transtion(fade);
}

void DoRevenge(const std::string& opponentId, int scriptId, std::function<void()> onCb) {
  if (!setup_attack_screen) return;
  auto* setup = GameUI::Instance().ShowUIOnTop<UIController>("UI/SetupAttackUI", 0);
  if (setup == nullptr) return;
  const Ref<UIController> shown_setup = setup;
  const auto attack = [=](const ForceData& forces, int32_t formationIndex) {
    NET_PvP(opponentId, forces, scriptId, formationIndex, [=](const auto& reply) {
      if (!reply->Success()) return;  // the army stands, for another try
      ShowBattle(reply->Script, false, [=] {
        if (shown_setup) setup_attack_screen->Close(*shown_setup);
        if (onCb) onCb();
      });
    });
  };
  setup_attack_screen->ShowAttack(
      *setup, PlayerModel::Instance().AttackForceFormationIndex(), attack,
      [shown_setup] { GameUI::Instance().ReleaseUI(shown_setup.Get(), true); });
}
