/*
 * Runs a battle from its opening to its report and clears it away. Play wraps the ways out, opens
 * the battle's screen and starts the controller in the scene; skipping ends the playback and opens
 * the report through ShowResult. The two screens are kept in file-wide references, so one battle
 * can run at a time and Release can find what to close. OpenSample repeats the same cycle in an
 * endless task, without the game around it.
 */
#include "battle/battle_scene.h"

#include "battle/playback/battle_controller.h"
#include "battle/screens/battle_reward_ui.h"
#include "battle/screens/battle_ui.h"
#include "battle/script_file.h"
#include "data/tables.h"
#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "framework/scene_director.h"
#include "framework/whereabouts.h"
#include "models/fights.h"
#include "platform/core/world.h"
#include "platform/draw/context.h"
#include "platform/files/files.h"
#include "platform/ui/input.h"
#include "session/sound/scene_sound.h"

using battle::BattleController;

namespace {

using Script = Shared<models::FightingScript>;

Ref<BattleUI> battle_ui;
Ref<BattleRewardUI> result_ui;

void ShowResult(const Script& script, const BattleScene::Ways& ways) {
  draw::DropPictures();  // what strategies brought along makes room for the feast
  const LeavesBy leaves{[leave = ways.leave](UIController&) { leave(); }};
  result_ui = GameUI::Instance().OpenNow<BattleRewardUI>(leaves, script, ways.revenge);
  // Without a report there is nothing to press, so the battle is left at once.
  if (!result_ui) ways.leave();
}

}  // namespace

void BattleScene::Release() {
  Whereabouts::Instance().Enter(Whereabouts::Lands);
  for (UIController* screen :
       {static_cast<UIController*>(result_ui.Get()), static_cast<UIController*>(battle_ui.Get())}) {
    // Either may be null, for example when the battle is left before its report.
    if (screen != nullptr) GameUI::Instance().ReleaseUI(screen, true);
  }
  ui::Input::Instance().SetMultiTouch(false);
}

void BattleScene::Play(const Script& script, Ways ways) {
  Whereabouts::Instance().Enter(Whereabouts::Battle);
  Object* scene = World::Instance().FindScene("battle");
  const Ref<BattleController> controller = scene ? scene->GetBelow<BattleController>() : nullptr;
  // Both ways share this flag: after leave was called, revenge does nothing, and the reverse. The
  // wrapping comes before skip copies ways, so the report gets the guarded ones.
  const auto left = std::make_shared<bool>(false);
  for (std::function<void()>* way : {&ways.leave, &ways.revenge}) {
    // A missing way stays empty, so the report can still tell that there is no revenge.
    if (!*way) continue;
    *way = [go = std::move(*way), left] {
      if (!std::exchange(*left, true)) go();
    };
  }
  const auto skip = [controller, script, ways] {
    // A second skip finds the battle ended and does not open another report.
    if (!controller || controller->IsBattleEnded()) return;
    controller->EndBattle();
    controller->ShowOutcome();
    GameUI::Instance().ShowBorderSafeAreaRects(true);
    battle_ui->SetShown(false);  // its numbers would shine through the result
    ShowResult(script, ways);
  };
  battle_ui = GameUI::Instance().OpenNow<BattleUI>(Stays{.alone = true}, script, skip, ways.leave);
  // With no scene, controller or screen the caller still gets its leave call and is not left
  // waiting.
  if (!controller || !battle_ui) return ways.leave();
  ui::Input::Instance().SetMultiTouch(true);
  draw::DropPictures();  // a battle needs much room, and none of the castle's
  controller->Init(*script, *battle_ui);
}

namespace {

// The name is taken by value because the task runs on after OpenSample has returned.
Task PlaySample(std::string name) {
  co_await GameAssets::ReadAllTexts();
  co_await GameAssets::ReadAllExcels();
  SceneSound::Instance();  // hears where the player is
  while (true) {
    SceneFileLoader scene("battle");
    scene.PreLoad();
    scene.PreLoadDone();
    auto left = std::make_shared<bool>(false);
    // Leaving only sets a flag. The screens and the scene are removed by this loop, not inside the
    // call that comes from one of them.
    BattleScene::Play(battle::ReadScript(name), {.leave = [left] { *left = true; }});
    co_await Until([left] { return *left; });
    BattleScene::Release();
    World::Instance().RemoveScene("battle");
  }
}

}  // namespace

void BattleScene::OpenSample(const std::vector<std::string>& words) {
  const std::string name = words.empty() ? "roles" : words.front();
  // Checked before the task starts, so a mistyped name reaches the caller as an exception. No
  // words at all means "roles".
  if (!files::Exists(fmt::format("Battles/{}.json", name))) {
    throw std::invalid_argument(
        fmt::format("there is no battle \"{}\"; content/battles has them", name));
  }
  if (!GameUI::Exists()) GameUI::Create();
  World& world = World::Instance();
  world.Tasks().Start(world.Root(), PlaySample(name));
}
