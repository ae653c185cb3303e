#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "battle/script_file.h"
#include "city/home_entry.h"
#include "data/live/thanh_dam.h"
#include "framework/common_ui/game_ui.h"
#include "framework/windows.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/log.h"
#include "platform/ui/input.h"
#include "platform/view/look.h"
#include "session/requests/events.h"
#include "wars/binhloan/binh_loan_ui.h"

namespace {

// A way out of the castle, and whether the server sends news while its screen is open.
struct Way {
  const char* entry;
  GameFlow::GameState state;
  bool live;
};
constexpr Way kWays[] = {{"ShowListHeroes", GameFlow::ListHeroes, false},
                         {"ShowFighting", GameFlow::Fighting, false},
                         {"ShowGuild", GameFlow::Guild, true},
                         {"ShowCampaign", GameFlow::Campaign, false},
                         {"ShowActivity", GameFlow::Activity, false},
                         {"ShowArena", GameFlow::Arena, true},
                         {"ShowBinhLoan", GameFlow::BinhLoan, true}};

struct FeatureStates : testing::Test {
  FeatureStates() { EXPECT_EQ(player.Play(), "castle"); }

  bool Reaches(GameFlow::GameState state) {
    const bool reached =
        player.RunUntil([&] { return GameFlow::Instance().CurrentState() == state; });
    player.Run(1.5);  // until the fade is over
    return reached;
  }
  void Leave() {
    ui::Input::Instance().PressKey(ui::Key::Back);
    player.Run(1.5);
  }

  const LocalRealm realm{REALM_PROGRAM, "president"};
  LaunchPlayer player{realm, CONTENT_FOLDER, view::LoadLook};
};

}  // namespace

TEST_F(FeatureStates, OpenFromTheCastleAndCloseToIt) {
  for (const Way& way : kWays) {
    SCOPED_TRACE(way.entry);
    Object* entry = player.TheWorld().Root().FindBelow(way.entry);
    ASSERT_NE(entry, nullptr);
    entry->Get<HomeEntry>()->Open();
    ASSERT_TRUE(Reaches(way.state));
    realm.Tell("heard");
    Leave();
    EXPECT_TRUE(Reaches(GameFlow::Home));
    const std::string heard = " " + realm.Tell("heard") + " ";
    EXPECT_EQ(heard.find(" 111 ") != std::string::npos, way.live) << heard;
  }
}

TEST_F(FeatureStates, CloseToWhatTheyWereOpenedFrom) {
  GameFlow& game = GameFlow::Instance();
  EnterFromHome(GameFlow::Activity);
  ASSERT_TRUE(Reaches(GameFlow::Activity));
  game.PushGameState(GameFlow::BinhLoan);
  ASSERT_TRUE(Reaches(GameFlow::BinhLoan));
  Leave();
  EXPECT_TRUE(Reaches(GameFlow::Activity));

  // Or over it, without leaving it.
  OpenStateScreen(GameFlow::BinhLoan);
  player.Run(1.5);
  EXPECT_EQ(game.CurrentState(), GameFlow::Activity);
  EXPECT_NE(GameUI::Instance().GetLoadedUI("UI/BinhLoanUI"), nullptr);
  Leave();
  EXPECT_EQ(GameUI::Instance().GetLoadedUI("UI/BinhLoanUI"), nullptr);
  Leave();
  ASSERT_TRUE(Reaches(GameFlow::Home));

  // The castle, which makes room for a battle, is there again after it.
  ShowBattle(battle::ReadScript("camp"), false);
  ASSERT_TRUE(Reaches(GameFlow::Battle));
  Leave();
  ASSERT_TRUE(Reaches(GameFlow::Home));
  EXPECT_NE(GameUI::Instance().GetLoadedUI("UI/HomeUI"), nullptr);
}

// From the map to a lobby over it, and from there on: the last one leads back to the castle, and
// the server need send none of them anything any more.
TEST_F(FeatureStates, CloseAllThatLedToThem) {
  for (int time = 0; time < 2; ++time) {
    EnterFromHome(GameFlow::Campaign);
    ASSERT_TRUE(Reaches(GameFlow::Campaign));
    OpenStateScreen(GameFlow::Arena);
    player.Run(1.5);
    GameFlow::Instance().PushGameState(GameFlow::BinhLoan);
    ASSERT_TRUE(Reaches(GameFlow::BinhLoan));
    realm.Tell("heard");
    Leave();
    ASSERT_TRUE(Reaches(GameFlow::Home));
    EXPECT_EQ(GameUI::Instance().GetLoadedUI("UI/ArenaUI"), nullptr);
    EXPECT_EQ(realm.Tell("heard"), "111 111");
  }
}

// What the castle's ways lead to asks for its news itself.
TEST_F(FeatureStates, AskOnceAfterALineThatWasLostInTheCastle) {
  realm.Tell("cut");
  player.Run(1);
  ASSERT_TRUE(player.Play().ends_with("castle"));
  realm.Tell("heard");
  player.TheWorld().Root().FindBelow("ShowArena")->Get<HomeEntry>()->Open();
  ASSERT_TRUE(Reaches(GameFlow::Arena));
  const std::string heard = realm.Tell("heard");
  constexpr const char* kFetchArena = "131";
  EXPECT_NE(heard.find(kFetchArena), std::string::npos) << heard;
  EXPECT_EQ(heard.find(kFetchArena), heard.rfind(kFetchArena)) << heard;
}

// Whoever has called the rebels' leader goes to fight him from the castle, without leaving it.
TEST_F(FeatureStates, OverTheCastleHaveTheNewsUntilTheyGiveWay) {
  const auto hears = [this](const char* command) {
    return player.RunUntil([&] {
      player.AnswerWhatIsShown();
      return (" " + realm.Tell("heard") + " ").find(command) != std::string::npos;
    });
  };
  NET_FetchBinhLoan(0, [](bool) { OpenStateScreen(GameFlow::BinhLoan); }, true);
  ASSERT_TRUE(player.RunUntil([] { return GameUI::Instance().GetLoadedUI("UI/BinhLoanUI"); }));
  player.Run(1.5);
  realm.Tell("heard");
  realm.Tell("cut");
  EXPECT_TRUE(hears(" 194 ")) << "after a lost line";
  EnterFromHome(GameFlow::Fighting);
  EXPECT_TRUE(hears(" 111 "));
  EXPECT_EQ(GameUI::Instance().GetLoadedUI("UI/BinhLoanUI"), nullptr);
}

// One press of the key answers the message, and no more.
TEST_F(FeatureStates, ALostLineDoesNotEndABattle) {
  ShowBattle(battle::ReadScript("camp"), false);
  ASSERT_TRUE(Reaches(GameFlow::Battle));
  realm.Tell("cut");
  ASSERT_TRUE(player.RunUntil([] { return LaunchPlayer::Message() != nullptr; }));
  Leave();
  EXPECT_EQ(LaunchPlayer::Message(), nullptr);
  EXPECT_TRUE(player.RunUntil([] { return GameFlow::Instance().Net().NetClient()->Connected(); }));
  EXPECT_EQ(GameFlow::Instance().CurrentState(), GameFlow::Battle);
}

TEST_F(FeatureStates, ABattleFollowsRightAfterAnother) {
  ShowBattle(battle::ReadScript("camp"), false);
  ASSERT_TRUE(Reaches(GameFlow::Battle));
  ui::Input::Instance().PressKey(ui::Key::Back);
  player.Run(0.1);
  logging::TakeRecent();
  ShowBattle(battle::ReadScript("raid"), false);
  player.Run(3);
  for (const logging::Line& line : logging::TakeRecent()) {
    EXPECT_NE(line.level, logging::Level::Error) << line.text;
  }
  EXPECT_EQ(GameFlow::Instance().CurrentState(), GameFlow::Battle);
  Leave();
  EXPECT_TRUE(Reaches(GameFlow::Home));
}

// It would pop the battle's state in place of its own, and never open again.
TEST_F(FeatureStates, AScreenThatClosesWhileABattleOpensIsLeftAfterIt) {
  EnterFromHome(GameFlow::Activity);
  ASSERT_TRUE(Reaches(GameFlow::Activity));
  for (int time = 0; time < 2; ++time) {
    GameFlow::Instance().PushGameState(GameFlow::BinhLoan);
    ASSERT_TRUE(Reaches(GameFlow::BinhLoan));
    auto* boss = player.TheWorld().Find<BinhLoanUI>();
    ASSERT_NE(boss, nullptr) << time;
    ShowBattle(battle::ReadScript("camp"), false);
    player.Run(0.1);
    boss->Close();
    ASSERT_TRUE(Reaches(GameFlow::Battle));
    Leave();
    EXPECT_TRUE(Reaches(GameFlow::Activity));
    EXPECT_EQ(GameUI::Instance().GetLoadedUI("UI/BinhLoanUI"), nullptr);
  }
}

namespace {

// The screens of the lowest layer, frame by frame from the top.
std::string Standing() {
  std::string all;
  const auto* frame = &GameUI::Instance().TopFrame(UIManager::UI_LAYER_NORMAL);
  for (; frame != nullptr; frame = frame->HiddenData.get()) {
    for (const ActiveControllerData& shown : frame->ActiveControllers) {
      all += (all.empty() || all.ends_with('/') ? "" : " ") + shown.Controller->GetObject().Name();
    }
    if (frame->HiddenData) all += '/';
  }
  return all;
}

}  // namespace

// A talk or a letter leads to a battle from a window over the castle.
TEST_F(FeatureStates, ABattleGivesBackTheWindowFromWhichItWasWatched) {
  OpenWindow("QuestUI");
  player.Run(1);
  EXPECT_EQ(Standing(), "QuestUI/HomeUI");
  ShowBattle(battle::ReadScript("camp"), false);
  ASSERT_TRUE(Reaches(GameFlow::Battle));
  Leave();
  ASSERT_TRUE(Reaches(GameFlow::Home));
  EXPECT_EQ(Standing(), "QuestUI/HomeUI");
  Leave();
  EXPECT_EQ(Standing(), "HomeUI");
  const UIController* castle = GameUI::Instance().GetLoadedUI("UI/HomeUI");
  EXPECT_EQ(ui::CanvasGroup::AlphaOf(castle->GetObject()), 1);
  EnterFromHome(GameFlow::Fighting);
  ASSERT_TRUE(Reaches(GameFlow::Fighting));
  EXPECT_EQ(Standing(), "FightingUI");
}

// After a lost connection, say. What was opened meanwhile gives way.
TEST_F(FeatureStates, StandAloneWhenTheirAnswerWasLate) {
  for (const auto& [state, screen] : {std::pair(GameFlow::Fighting, "FightingUI"),
                                      std::pair(GameFlow::ListHeroes, "HeroListUI")}) {
    OpenWindow("QuestUI");
    player.Run(1);
    EnterFromHome(state);
    ASSERT_TRUE(Reaches(state));
    EXPECT_EQ(Standing(), screen);
    Leave();
    ASSERT_TRUE(Reaches(GameFlow::Home));
    EXPECT_EQ(Standing(), "HomeUI");
  }
}

// Else what a war has brought takes the touch that was meant for them.
TEST_F(FeatureStates, NewsWaitsUntilTheirWindowIsClosed) {
  EnterFromHome(GameFlow::Fighting);
  ASSERT_TRUE(Reaches(GameFlow::Fighting));
  bool told = false;
  GameUI::Instance().SeeAtLeisure([&told] { told = true; });
  player.Run(3);
  EXPECT_FALSE(told);
  Leave();
  EXPECT_TRUE(player.RunUntil([&told] { return told; }));
}

// From the castle, its lobby is a window over it and no state of its own.
TEST_F(FeatureStates, TheTileWarLeavesNoLobbyBehind) {
  NET_TDCFetchRooms([](const auto&) { OpenWindow("ThanhDamWarUI"); }, true);
  const auto lobby = [] { return GameUI::Instance().GetLoadedUI("UI/ThanhDamWarUI"); };
  ASSERT_TRUE(player.RunUntil(lobby));
  NET_ViewTDCMap(
      5, 0, [](bool) { GameFlow::Instance().PushGameState(GameFlow::ThanhDamWar); }, true);
  ASSERT_TRUE(Reaches(GameFlow::ThanhDamWar));
  Leave();
  ASSERT_TRUE(Reaches(GameFlow::Home));
  EXPECT_EQ(Standing(), "HomeUI");
}

// Its map would be refused, and the castle would show that.
TEST_F(FeatureStates, AWarThatEndedWhileTheLineWasLostIsClosedWithoutAFetch) {
  NET_ViewTDCMap(
      5, 0, [](bool) { GameFlow::Instance().PushGameState(GameFlow::ThanhDamWar); }, true);
  ASSERT_TRUE(Reaches(GameFlow::ThanhDamWar));
  realm.Tell("heard");
  realm.Tell("cut");
  player.Sleep(TDCMatchData::kSeconds + 60);
  EXPECT_TRUE(player.Play().ends_with("castle"));
  const std::string heard = " " + realm.Tell("heard") + " ";
  EXPECT_EQ(heard.find(" 181 "), std::string::npos) << heard;
}
