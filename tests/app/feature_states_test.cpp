#include "app/feature_states.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/guild_state.h"
#include "app/requests/request_road.h"
#include "framework/common_ui/game_ui.h"
#include "models/arena.h"
#include "models/boss.h"
#include "models/coloa_war.h"
#include "models/guild.h"
#include "models/tile_war.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "platform/view/look.h"
#include "platform/view/templates.h"
#include "protocol/messages/catalogue.h"

namespace {

// Any feature's screen, before it has one of its own.
class PlainScreen : public UIController {
 public:
  std::function<void()> close;
};
UI_BIND(PlainScreen)

// Writes down what is asked; nobody answers.
struct Road : RequestRoad {
  void SendRequest(Request request, Response (*)(), std::function<void(const Response&)>,
                   Way) override {
    asked.push_back(request.Cmd);
  }
  bool CheckCash(int32_t) override { return true; }
  void ConfirmCash(int32_t, int32_t, int32_t, std::function<void()>) override {}
  void ShowCheckUsingCash(int32_t, bool, int32_t, std::function<void()>) override {}
  bool IsForDevelopers() override { return false; }
  std::vector<int> asked;
};

struct Row {
  GameFlow::GameState state;
  const char* screen;
  std::vector<int> on_close;  // commands
};
const Row kRows[] = {{GameFlow::ListHeroes, "HeroListUI", {}},
                     {GameFlow::Fighting, "FightingUI", {}},
                     {GameFlow::Campaign, "CampaignUI", {}},
                     {GameFlow::Activity, "ActivityUI", {}},
                     {GameFlow::Arena, "ArenaUI", {111}},
                     {GameFlow::ThanhDamWar, "TileBattleUI", {111}},
                     {GameFlow::CoLoaWar, "CoLoaWarBattleUI", {111}},
                     {GameFlow::CoLoaCastle, "ColoaWarRegisterUI", {111}},
                     {GameFlow::BinhLoan, "BinhLoanUI", {111}}};

}  // namespace

TEST(FeatureStates, OpenTheirScreenAndCloseToWhereTheyCameFrom) {
  files::SetFolders({CONTENT_FOLDER});
  Device::Use(Device::InMemory());
  {
    World world;
    view::LoadLook();
    GameFlow& game = GameFlow::Launch();
    view::SetTemplateText("HomeUI", "Box HomeUI fill\n  + PlainScreen");
    const auto run = [&] {
      for (int i = 0; i < 30; ++i) world.Frame(0.1f);
    };
    run();
    Road road;
    RequestRoad::Set(&road);
    Ref<PlainScreen> shown;
    for (const Row& row : kRows) {
      view::SetTemplateText(row.screen, fmt::format("Box {} fill\n  + PlainScreen", row.screen));
      RegisterStateScreen<PlainScreen>(row.state, [&](PlainScreen& screen, auto close) {
        shown = &screen;
        screen.close = std::move(close);
      });
      game.States().ChangeState(GameFlow::Home);
      game.HomeShowGameState(row.state);
      run();
      EXPECT_EQ(game.CurrentState(), row.state);
      ASSERT_TRUE(shown) << row.screen;
      road.asked.clear();
      std::exchange(shown, nullptr)->close();
      run();
      EXPECT_EQ(game.CurrentState(), GameFlow::Home) << row.screen;
      EXPECT_EQ(road.asked, row.on_close) << row.screen;
    }
    // One screen for the player's guild and for all of them.
    view::SetTemplateText("GuildSceneUI", "Box GuildSceneUI fill\n  + PlainScreen");
    size_t guilds = 0;
    RegisterGuildScreen({.ShowGuild = nullptr,
                         .ShowGuildList = [&](UIController& screen, const auto& first, auto close) {
                           guilds = first.guilds.size();
                           shown = static_cast<PlainScreen*>(&screen);
                           shown->close = std::move(close);
                         }});
    game.HomeShowGameState(GameFlow::Guild);
    run();
    EXPECT_THAT(road.asked, testing::Contains(101)) << "nobody has fetched them before";
    game.FirstGuilds = GameFlow::GuildPage{.guilds = {Shared<models::Guild>::Make()}, .count = 1};
    RefreshGuildUI();
    EXPECT_EQ(guilds, 1U);
    std::exchange(shown, nullptr)->close();
    run();
    EXPECT_EQ(game.CurrentState(), GameFlow::Home);

    // From a list of activities, back to it.
    game.HomeShowGameState(GameFlow::Activity);
    run();
    game.PushGameState(GameFlow::Arena);
    run();
    EXPECT_EQ(game.CurrentState(), GameFlow::Arena);
    shown->close();
    run();
    EXPECT_EQ(game.CurrentState(), GameFlow::Activity);

    // Or over it, without leaving it.
    OpenStateScreen(GameFlow::Arena);
    run();
    EXPECT_EQ(game.CurrentState(), GameFlow::Activity);
    ASSERT_TRUE(shown);
    road.asked.clear();
    shown->close();
    run();
    EXPECT_FALSE(shown);
    EXPECT_EQ(road.asked, std::vector{111});

    // A war that was entered from the campaign leads to the castle, and leaves nothing below it.
    game.HomeShowGameState(GameFlow::Campaign);
    run();
    OpenStateScreen(GameFlow::CoLoaCastle);
    run();
    game.PushGameState(GameFlow::CoLoaWar);
    run();
    shown->close();
    run();
    EXPECT_EQ(game.CurrentState(), GameFlow::Home);
    for (const char* left : {"UI/CampaignUI", "UI/ColoaWarRegisterUI", "UI/CoLoaWarBattleUI"}) {
      EXPECT_EQ(GameUI::Instance().GetLoadedUI(left), nullptr) << left;
    }
    game.GetObject().Destroy();
    RequestRoad::Set(nullptr);
  }
  files::SetFolders({});
}
