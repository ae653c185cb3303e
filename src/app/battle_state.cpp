// A battle on top of whatever runs, and the way back from it.
#include "app/battle_state.h"

#include "battle/battle_scene.h"
#include "battle/march.h"
#include "data/rules/army.h"
#include "framework/common_ui/game_ui.h"
#include "framework/scene_director.h"
#include "framework/whereabouts.h"
#include "models/fights.h"
#include "models/player.h"
#include "platform/core/world.h"
#include "platform/files/resources.h"
#include "session/sound/scene_sound.h"

namespace {

constexpr const char* kScene = "battle";

struct ShownBattle {
  Shared<models::FightingScript> script;
  bool is_revenged = false;  // the report may offer revenge
};
ShownBattle on_show;
std::weak_ptr<const ShownBattle> coming;  // while a fade leads to it, which brings it along
std::vector<std::function<void()>> after_battle;

// `onStepInEnter` runs before the state below is seen again.
void PopBattleState(std::function<void()> onStepInEnter = nullptr) {
  SceneSound::Instance().FadeOutSound();
  const auto fade = std::make_shared<TransitionFade>(0.5f);
  fade->tweenOut = fade->tweenIn = TweenFunc::Cubic_EaseOut;
  // The next touch may still be meant for the report, and must not march from the map below.
  fade->answers_at_once = false;
  fade->settles = 0.15f;
  fade->onStepOutDidFinish = [] { GameFlow::Instance().States().PopState(); };
  fade->onStepInEnter = std::move(onStepInEnter);
  SceneDirector::Instance().Transtion(fade);
}

void LeaveForRevenge() {
  PopBattleState(
      [script = on_show.script] { DoRevenge(script->Attacker().UserId(), script->Id(), nullptr); });
}

void Enter() {
  GameUI& screens = GameUI::Instance();
  screens.CameraUI()->clear.reset();  // the battle's own scene lies below
  screens.ShowBorderSafeAreaRects(false);
  BattleScene::Ways ways{.leave = [] { PopBattleState(); }};
  if (on_show.is_revenged) ways.revenge = LeaveForRevenge;
  BattleScene::Play(on_show.script, std::move(ways));
}

// Also when the login was lost: nothing of the battle may play on behind the next one.
void Exit() {
  constexpr Color kBlack{0, 0, 0, 255};
  BattleScene::Release();
  World::Instance().RemoveScene(kScene);
  GameUI::Instance().CameraUI()->clear = kBlack;
  GameUI::Instance().ShowBorderSafeAreaRects(true);
  on_show = {};
  resources::DropUnused();
  const auto waiting = std::exchange(after_battle, {});
  if (!GameFlow::Instance().IsRoleLoaded()) return;  // it was for another login
  for (const auto& act : waiting) act();
}

}  // namespace

void GameBattle(GameFlow&, GSMachine::StateEvent event) {
  if (event == GSMachine::StateEvent::Enter) Enter();
  if (event == GSMachine::StateEvent::Exit) Exit();
}

void GameFlow::ShowBattle(Shared<models::FightingScript> fightScript, bool isRevenged,
                          Step onStepOut) {
  if (!fightScript) return logging::Error("Battle", "there is nothing to be shown");
  const auto battle =
      std::make_shared<const ShownBattle>(ShownBattle{std::move(fightScript), isRevenged});
  coming = battle;
  SceneSound::Instance().FadeOutSound();
  PushGameState(Battle, std::make_shared<SceneFileLoader>(kScene), false,
                [battle, onStepOut = std::move(onStepOut)] {
                  on_show = *battle;
                  if (onStepOut) onStepOut();
                });
}

void GameFlow::AfterBattle(Step act) {
  if (IsInBattle() || !coming.expired()) {
    after_battle.push_back(std::move(act));
  } else {
    act();
  }
}
