#include <gtest/gtest.h>

#include "app/battle_state.h"
#include "app/game_flow.h"
#include "battle/script_file.h"
#include "data/tables.h"
#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "platform/view/look.h"

// In and out of battles, by every door: afterwards the game is as large as after the first.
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
    const auto press = [&](UIController* screen, const char* name) {
      ASSERT_NE(screen, nullptr) << name;
      screen->GetObject().FindBelow(name)->Get<ui::Button>()->Click();
    };

    constexpr int kRounds = 6;
    size_t objects = 0, tasks = 0;
    const auto stack = game.States().Stack();
    for (int round = 0; round < kRounds; ++round) {
      ShowBattle(battle::ReadScript("camp"), false);
      run(40);
      ASSERT_EQ(game.CurrentState(), GameFlow::Battle);
      if (round % 3 == 0) {
        press(open("UI/BattleUI"), "close");
      } else {
        if (round % 3 == 1) press(open("UI/BattleUI"), "skip");
        for (int i = 0; i < 200 && !open("UI/BattleRewardUI"); ++i) run(20);  // or to its own end
        run(80);
        press(open("UI/BattleRewardUI"), "leave");
      }
      run(60);
      ASSERT_NE(game.CurrentState(), GameFlow::Battle);
      EXPECT_EQ(game.States().Stack(), stack);
      if (round == 2) objects = world.ObjectCount(), tasks = world.Tasks().Count();
    }
    EXPECT_EQ(world.ObjectCount(), objects);
    EXPECT_EQ(world.Tasks().Count(), tasks);
    game.GetObject().Destroy();
  }
  files::SetFolders({});
}
