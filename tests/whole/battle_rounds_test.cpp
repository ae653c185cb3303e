/*
 * Runs the game flow in a bare world without a realm, shows the same stored battle again and again
 * and leaves it in five ways by turns. After each round the stack of states must be what it was
 * before the first battle. The numbers of objects and tasks are noted once all five ways have been
 * used, and must be the same at the end.
 */
#include <gtest/gtest.h>

#include "app/game_flow.h"
#include "battle/script_file.h"
#include "data/tables.h"
#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "platform/view/look.h"

// In and out of battles, by every door: afterwards the game is as large as after the first.
// SONHA_BATTLES=100 for a long trial.
TEST(Battles, LeaveNothingBehind) {
  files::SetFolders({BUILT_CONTENT});
  Device::Use(Device::InMemory());
  {
    World world;
    view::LoadLook();
    GameFlow& game = GameFlow::Launch();
    const auto run = [&](int frames) {
      for (int i = 0; i < frames; ++i) world.Frame(1.0f / 10);
    };
    world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
    world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
    run(60);
    const auto open = [](const char* path) { return GameUI::Instance().GetLoadedUI(path); };
    // A missing screen ends the lambda before the null pointer is used, and the failure names the
    // button.
    const auto press = [&](UIController* screen, const char* name) {
      ASSERT_NE(screen, nullptr) << name;
      screen->GetObject().FindBelow(name)->Get<ui::Button>()->Click();
    };

    enum Door { Close, BackKey, Skip, End, Report, kDoors };
    const char* wanted = std::getenv("SONHA_BATTLES");
    // Ten rounds unless told otherwise, so each door is used twice. Fewer than kDoors would never
    // reach the round that notes the numbers.
    const int rounds = wanted ? std::atoi(wanted) : 2 * kDoors;
    size_t objects = 0, tasks = 0;
    const auto stack = game.States().Stack();
    for (int round = 0; round < rounds; ++round) {
      ShowBattle(battle::ReadScript("camp"), false);
      run(40);
      ASSERT_EQ(game.CurrentState(), GameFlow::Battle);
      const int door = round % kDoors;
      if (door == Close) {
        press(open("UI/BattleUI"), "close");
      } else if (door == BackKey) {
        // The key itself would go to the error of the launch, which finds no servers here.
        open("UI/BattleUI")->OnBackKey();
      } else {
        if (door != End) press(open("UI/BattleUI"), "skip");
        // Waits for at most 200 times 20 frames of a tenth of a second, 400 seconds of game time.
        for (int i = 0; i < 200 && !open("UI/BattleRewardUI"); ++i) run(20);  // or to its own end
        run(80);
        if (door == Report) {
          press(open("UI/BattleRewardUI"), "btnReport");
          run(20);
          press(open("UI/BattleReportUI"), "close");
        } else {
          press(open("UI/BattleRewardUI"), "leave");
        }
      }
      run(60);
      ASSERT_NE(game.CurrentState(), GameFlow::Battle);
      EXPECT_EQ(game.States().Stack(), stack);
      // Round 4 is the first use of the last door: what is loaded once and kept is counted by
      // then, and rounds 5 to 9 may add nothing.
      if (round == kDoors - 1) objects = world.ObjectCount(), tasks = world.Tasks().Count();
    }
    EXPECT_EQ(world.ObjectCount(), objects);
    EXPECT_EQ(world.Tasks().Count(), tasks);
    game.GetObject().Destroy();
  }
  // The folders are set outside the world and would otherwise stay for the next test.
  files::SetFolders({});
}
