// A battle on top of whatever runs, and the way back from it.
#include "app/battle_state.h"

#include "app/game_flow.h"
#include "app/requests/fights.h"
#include "app/sound/scene_sound.h"
#include "framework/common_ui/game_ui.h"
#include "messages/fights.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "platform/files/resources.h"

namespace {

const BattleScreens* battle_screens = nullptr;
const SetupAttackScreen* setup_attack_screen = nullptr;

// The battle on show. One at a time.
struct Shown {
  Shared<const models::FightingScript> battleScript;
  bool battleRevenged = false;
  Ref<UIController> battleUI, rewardUI, reportUI;

  void Release() {
    for (Ref<UIController>* screen : {&reportUI, &rewardUI, &battleUI}) {
      GameUI::Instance().ReleaseUI(screen->Get(), true);
      *screen = nullptr;
    }
  }
};
Shown shown;

void Leave() {
  // One that still runs would decide itself during the fade and show its result over what comes.
  if (!battle_screens->IsBattleEnded()) battle_screens->EndBattle();
  PopBattleState([] { shown.Release(); });
}

void ShowReport() {
  GameUI::Instance().ShowUIWithOverlayBackgroundAsync<UIController>(
      "UI/BattleReportUI", [](UIController& report) {
        shown.reportUI = &report;
        battle_screens->ShowReport(
            report, !shown.battleScript->IsAttacker(), *shown.battleScript,
            shown.battleRevenged && setup_attack_screen != nullptr, Leave, [] {
              const std::string who = shown.battleScript->Attacker().UserId();
              const int script = shown.battleScript->Id();
              PopBattleState([] { shown.Release(); }, [=] { DoRevenge(who, script, nullptr); });
            });
      });
}

void ShowResult() {
  if (battle_screens->IsBattleEnded()) return;
  battle_screens->EndBattle();
  GameUI& screens = GameUI::Instance();
  screens.ShowBorderSafeAreaRects(true);
  auto* reward = screens.ShowUIOnTop<UIController>("UI/BattleRewardUI", 0);
  if (reward == nullptr) return Leave();
  shown.rewardUI = reward;
  battle_screens->ShowReward(*reward, *shown.battleScript, ShowReport, Leave);
}

void Enter() {
  GameUI& screens = GameUI::Instance();
  screens.CameraUI()->clear.reset();  // the battle's own scene lies below
  screens.ShowBorderSafeAreaRects(false);
  SceneSound::Instance().PlaySoundBattle();
  auto* battle = screens.ShowUIOnTop<UIController>("UI/BattleUI", true, 0);
  if (battle == nullptr) return PopBattleState(nullptr);
  shown.battleUI = battle;
  battle_screens->Show(*battle, *shown.battleScript, ShowResult, Leave);
}

void Exit() {
  constexpr Color kBlack{0, 0, 0, 255};
  GameUI::Instance().CameraUI()->clear = kBlack;
  GameUI::Instance().ShowBorderSafeAreaRects(true);
  shown.battleScript = nullptr;
  shown.battleRevenged = false;
  resources::DropUnused();
  SceneSound::Instance().PlaySoundHome();
}

const bool registered =
    GameFlow::RegisterState(GameFlow::Battle, [](GameFlow&, GSMachine::StateEvent event) {
      if (event == GSMachine::StateEvent::Enter) Enter();
      if (event == GSMachine::StateEvent::Exit) Exit();
    });

}  // namespace

const BattleScreens* BattleScreens::Registered() {
  return battle_screens;
}
bool BattleScreens::Register(const BattleScreens& screens) {
  battle_screens = &screens;
  return true;
}
const SetupAttackScreen* SetupAttackScreen::Registered() {
  return setup_attack_screen;
}
bool SetupAttackScreen::Register(const SetupAttackScreen& screen) {
  setup_attack_screen = &screen;
  return true;
}

void ShowBattle(Shared<const models::FightingScript> fightScript, bool isRevenged,
                std::function<void()> onStepOut) {
  if (battle_screens == nullptr || !fightScript) {
    logging::Error("Battle", "there is nothing to be shown");
    return;
  }
  shown.battleScript = std::move(fightScript);
  shown.battleRevenged = isRevenged;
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
  if (setup_attack_screen == nullptr) return;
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
