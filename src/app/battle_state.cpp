// A battle on top of whatever runs, and the way back from it.
#include "app/battle_state.h"

#include "app/battle_scene.h"
#include "app/game_flow.h"
#include "app/requests/fights.h"
#include "app/sound/scene_sound.h"
#include "framework/common_ui/game_ui.h"
#include "messages/fights.h"
#include "models/player.h"
#include "platform/files/resources.h"

namespace {

constexpr const char* kScene = "battle";

std::optional<SetupAttackScreen> setup_attack_screen;

// The battle on show. One at a time.
Shared<models::FightingScript> battleScript;
bool battleRevenged = false;  // the report may offer revenge
std::vector<std::function<void()>> after_battle;

// `onStepInEnter` runs before the state below is seen again.
void PopBattleState(std::function<void()> onStepInEnter = nullptr) {
  SceneSound::Instance().FadeOutSound();
  const auto fade = std::make_shared<TransitionFade>(0.5f);
  fade->tweenOut = fade->tweenIn = TweenFunc::Cubic_EaseOut;
  fade->onStepOutDidFinish = [] { GameFlow::Instance().States().PopState(); };
  fade->onStepInEnter = std::move(onStepInEnter);
  SceneDirector::Instance().Transtion(fade);
}

void LeaveForRevenge() {
  PopBattleState([attacker = battleScript->Attacker().UserId(), script = battleScript->Id()] {
    DoRevenge(attacker, script, nullptr);
  });
}

void Enter() {
  GameUI& screens = GameUI::Instance();
  screens.CameraUI()->clear.reset();  // the battle's own scene lies below
  screens.ShowBorderSafeAreaRects(false);
  SceneSound::Instance().PlaySoundBattle();
  BattleScene::Ways ways{.leave = [] { PopBattleState(); }};
  if (battleRevenged) ways.revenge = LeaveForRevenge;
  BattleScene::Play(battleScript, std::move(ways));
}

// Also when the login was lost: nothing of the battle may play on behind the next one.
void Exit() {
  constexpr Color kBlack{0, 0, 0, 255};
  BattleScene::Release();
  UnloadSceneFileLoader(kScene).Load();
  GameUI::Instance().CameraUI()->clear = kBlack;
  GameUI::Instance().ShowBorderSafeAreaRects(true);
  battleScript = nullptr;
  battleRevenged = false;
  resources::DropUnused();
  SceneSound::Instance().PlaySoundHome();
  const auto waiting = std::exchange(after_battle, {});
  if (!GameFlow::Instance().IsRoleLoaded()) return;  // it was for another login
  for (const auto& act : waiting) act();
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

void ShowBattle(Shared<models::FightingScript> fightScript, bool isRevenged,
                std::function<void()> onStepOut) {
  if (!CanShowBattles() || !fightScript) {
    logging::Error("Battle", "there is nothing to be shown");
    return;
  }
  battleScript = std::move(fightScript);
  battleRevenged = isRevenged;
  SceneSound::Instance().FadeOutSound();
  GameFlow::Instance().PushGameState(GameFlow::Battle, std::make_shared<SceneFileLoader>(kScene),
                                     false, std::move(onStepOut));
}

void AfterBattle(std::function<void()> act) {
  if (!battleScript) return act();
  after_battle.push_back(std::move(act));
}

void MarchOut(March march) {
  if (!setup_attack_screen) return;
  const bool over_picture = march.overPicture;
  const auto show = [march = std::move(march)](UIController& setup) {
    const Ref shown = &setup;
    const auto fight = [=](const ForceData& forces, int32_t formationIndex) {
      march.attack(forces, formationIndex, [=](const Shared<models::FightingScript>& script) {
        if (!script) {
          if (march.onRefused) march.onRefused();
          return;
        }
        ShowBattle(script, false, [=] {
          if (shown) setup_attack_screen->Close(*shown);
          if (march.onBegin) march.onBegin();
        });
      });
    };
    setup_attack_screen->ShowAttack(setup, PlayerModel::Instance().AttackForceFormationIndex(),
                                    fight,
                                    [shown] { GameUI::Instance().ReleaseUI(shown.Get(), true); });
  };
  constexpr const char* kScreen = "UI/SetupAttackUI";
  if (over_picture) {
    return GameUI::Instance().ShowUIWithOverlayBackgroundAsync<UIController>(kScreen, show);
  }
  if (auto* setup = GameUI::Instance().ShowUIOnTop<UIController>(kScreen, 0)) show(*setup);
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
