#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <set>
#include <sstream>

#include "app/launch_player.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/ui_controller.h"
#include "models/tile_war.h"
#include "platform/core/log.h"
#include "platform/shell/finder.h"
#include "platform/shell/openings.h"
#include "platform/ui/input.h"
#include "platform/ui/screen.h"
#include "platform/view/library.h"
#include "platform/view/look.h"
#include "protocol/messages/catalogue.h"
#include "whole/requests_of_screens.h"

// Each screen of the game opens by its name in tools/drive: src/app/driving has a line for it.
TEST(Screens, HaveWaysThatOpenThem) {
  const std::set<std::string> elsewhere = {
      // What others are made of.
      "UIController", "BuildingUI", "CalmBuildingUI", "WorkedLandUI", "SendHeroUI", "CheerUI",
      "CoLoaRankings", "TileBattleRankings", "WarShop",
      // What is always there, and the ways into the game.
      "LoadingUI", "ReceiveRewardUI", "Message_SystemFontUI", "MessageAction_SystemFontUI",
      "IntroUI", "TutorialUI", "StartUI", "LoginMasterAccountUI", "SelectCharacterUI",
      "SelectKingdomUI", "LoginUI", "SelectServerUI", "CreateRoleUI",
      // tools/drive kit
      "KitGallery", "KitShopUI", "KitRankingUI", "GiftsUI"};
  files::SetFolders({BUILT_CONTENT});
  World world;
  const std::vector<std::string> names = shell::AllScreens().names();
  const std::set<std::string> known(names.begin(), names.end());
  const auto is_screen = [](const view::Part& part) {
    return part.kind && dynamic_cast<UIController*>(part.kind->make().get());
  };
  view::Library& library = view::Library::Instance();
  for (const std::string& name : library.AllNames()) {
    if (elsewhere.contains(name)) continue;
    view::Design design;
    ASSERT_TRUE(library.Read(name, design)) << name;
    EXPECT_EQ(std::ranges::any_of(design.root.parts, is_screen), known.contains(name)) << name;
  }
}

namespace {

std::string Troubles() {
  std::string troubles;
  for (const logging::Line& line : logging::TakeRecent()) {
    if (line.level == logging::Level::Info) continue;
    troubles += fmt::format("{}: {}\n", line.tag, line.text);
  }
  return troubles;
}

// And stays there: an answer that comes late may still lead away.
void GoHome(LaunchPlayer& player) {
  const auto is_home = [&] {
    const auto& frame = GameUI::Instance().TopFrame(UIManager::UI_LAYER_NORMAL);
    return player.InCastle() && !LaunchPlayer::IsWaiting() && LaunchPlayer::Message() == nullptr &&
           !frame.ActiveControllers.empty() &&
           frame.ActiveControllers.back().Controller->GetObject().Name() == "HomeUI";
  };
  constexpr int kLong = 3;
  int there = 0;
  for (int i = 0; i < 100 && there < kLong; ++i) {
    there = is_home() ? there + 1 : 0;
    if (there == 0) {
      player.AnswerWhatIsShown();
      ui::Input::Instance().PressKey(ui::Key::Back);
    }
    player.Run(there == 0 ? 0.5 : 0.2);
  }
  ASSERT_EQ(there, kLong);
}

// What can be touched on a screen that is shown: its name, and where. Of a list the first two.
std::map<std::string, Vec2> ButtonsOf(const std::string& screen) {
  std::map<std::string, Vec2> buttons;
  const Object* shown = shell::FindVisible(screen);
  if (shown == nullptr) return buttons;
  const auto height = static_cast<float>(ui::Screen::Instance().height);
  for (const json::Value& thing : shell::Describe(shown)) {
    if (!thing["tap"].Bool()) continue;
    const std::vector<int> at = thing["at"].Ints();
    const Vec2 middle{static_cast<float>(at[0]) + static_cast<float>(at[2]) / 2,
                      height - static_cast<float>(at[1]) - static_cast<float>(at[3]) / 2};
    const std::string name = thing["name"].Text();
    if (!buttons.emplace(name, middle).second) buttons.emplace(name + " #2", middle);
  }
  return buttons;
}

void Touch(LaunchPlayer& player, Vec2 place) {
  ui::Input::Instance().PointerDown(0, place);
  player.Run(0.1);
  ui::Input::Instance().PointerUp(0, place);
  player.Run(0.8);
}

// Says yes to whatever is asked, but for leaving the game.
void Agree(LaunchPlayer& player) {
  constexpr int kQuestions = 4;
  for (int i = 0; i < kQuestions; ++i) {
    if (shell::FindVisible("exitGameUI") || !shell::FindVisible("agree")) return;
    const shell::Spot answer = shell::SpotFor("agree");
    if (!answer.trouble.empty()) return;
    Touch(player, answer.position);
  }
}

// What has been asked of the realm since the last time, by the names of the schema.
std::multiset<std::string_view> Asked(const LocalRealm& realm) {
  std::istringstream heard(realm.Tell("heard"));
  std::multiset<std::string_view> asked;
  for (int32_t id = 0; heard >> id;) {
    std::string_view name = messages::FindCommand(id)->name;
    name.remove_suffix(std::string_view("Request").size());
    asked.insert(name);
  }
  return asked;
}

// Without what the rows of these screens have.
std::string Unexplained(std::multiset<std::string_view> asked,
                        std::string_view RequestsOfScreen::* when,
                        const std::vector<std::string>& screens) {
  for (const RequestsOfScreen& row : kRequestsOfScreens) {
    if (std::ranges::find(screens, row.screen) == screens.end()) continue;
    std::istringstream words{std::string(row.*when)};
    for (std::string word; words >> word;) {
      const auto found = asked.find(word);
      if (found != asked.end()) asked.erase(found);
    }
  }
  return fmt::format("{}", fmt::join(asked, " "));
}

struct Visitor {
  explicit Visitor(const std::string& who) : realm(REALM_PROGRAM, who) {
    EXPECT_EQ(player.Play(), "castle");
    Troubles();
  }
  LocalRealm realm;
  LaunchPlayer player{realm, BUILT_CONTENT, view::LoadLook};
};

constexpr int kParts = 4;  // side by side

}  // namespace

// All that he can open opens and closes without a word in the log, and asks for nothing but what
// requests_of_screens.h has. What he lacks for the others is printed.
class EveryScreen : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Part, EveryScreen, testing::Range(0, kParts));

TEST_P(EveryScreen, OpensAndClosesInSilence) {
  Visitor visitor("defender");
  LaunchPlayer& player = visitor.player;
  constexpr float kIntoTheWars = 5;
  player.Sleep(static_cast<float>(Player().Battle().Tdc().Time()[0] - ServerNow()) + kIntoTheWars);
  ASSERT_TRUE(player.Play().ends_with("castle"));
  Troubles();
  const std::vector<std::string> screens = shell::AllScreens().names();
  for (size_t i = static_cast<size_t>(GetParam()); i < screens.size(); i += kParts) {
    const std::string& screen = screens[i];
    SCOPED_TRACE(screen);
    Asked(visitor.realm);
    std::vector<std::string> way = {screen, "HomeUI"};
    const std::string lack = player.Open(screen, &way);
    if (!lack.empty()) std::printf("%s: %s\n", screen.c_str(), lack.c_str());
    EXPECT_EQ(Unexplained(Asked(visitor.realm), &RequestsOfScreen::opens, way), "") << kWhatToDo;
    ASSERT_NO_FATAL_FAILURE(GoHome(player));
    EXPECT_EQ(Unexplained(Asked(visitor.realm), &RequestsOfScreen::closes, way), "") << kWhatToDo;
    EXPECT_EQ(Troubles(), "");
  }
}

// So does whatever a button leads to, and what he agrees to there; and each time is a way home.
TEST(EveryButton, LeadsOnAndBack) {
  const char* who = std::getenv("SONHA_SCREENS");
  if (who == nullptr) GTEST_SKIP() << "takes long: SONHA_SCREENS=president, or whoever else";
  Visitor visitor(who);
  LaunchPlayer& player = visitor.player;
  for (const std::string& screen : shell::AllScreens().names()) {
    const bool ends_it = screen == "ResetAccountUI" || screen == "DeleteAccountUI";
    const bool opens = !ends_it && player.Open(screen).empty();
    const std::map<std::string, Vec2> buttons =
        opens ? ButtonsOf(screen) : std::map<std::string, Vec2>();
    ASSERT_NO_FATAL_FAILURE(GoHome(player)) << screen;
    for (const auto& [button, place] : buttons) {
      SCOPED_TRACE(button);
      if (!player.Open(screen).empty()) break;  // it was for once
      Touch(player, place);
      Agree(player);
      ASSERT_NO_FATAL_FAILURE(GoHome(player));
      EXPECT_EQ(Troubles(), "");
    }
  }
}
