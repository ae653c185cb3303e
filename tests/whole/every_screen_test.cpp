#include <gtest/gtest.h>

#include <cstdlib>
#include <set>

#include "app/launch_player.h"
#include "framework/ui_controller.h"
#include "platform/core/log.h"
#include "platform/shell/finder.h"
#include "platform/shell/openings.h"
#include "platform/ui/input.h"
#include "platform/view/library.h"
#include "platform/view/look.h"

// Each screen of the game opens by its name in tools/drive: src/app/open has a line for it.
TEST(EveryScreen, HasAWayThatOpensIt) {
  const std::set<std::string> elsewhere = {
      // What others are made of.
      "UIController", "BusyBuildingUI", "WorkedLandUI", "SendHeroUI", "CoLoaRankings",
      "TileBattleRankings", "WarShop",
      // What is always there, and the ways into the game.
      "LoadingUI", "ReceiveRewardUI", "Message_SystemFontUI", "MessageAction_SystemFontUI",
      "IntroUI", "TutorialUI", "StartUI", "LoginMasterAccountUI", "SelectCharacterUI",
      "SelectKingdomUI", "LoginUI", "SelectServerUI", "CreateRoleUI",
      // tools/drive kit
      "KitGallery", "KitShopUI", "KitRankingUI", "GiftsUI"};
  files::SetFolders({BUILT_CONTENT});
  World world;
  view::LoadLook();
  const std::vector<std::string> names = shell::AllScreens().names();
  const std::set<std::string> known(names.begin(), names.end());
  view::Library& library = view::Library::Instance();
  for (const std::string& name : library.AllNames()) {
    if (elsewhere.contains(name)) continue;
    const Object* made = library.Prototype(name);
    ASSERT_NE(made, nullptr) << name;
    EXPECT_EQ(made->Get<UIController>() != nullptr, known.contains(name)) << name;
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

// Says why not.
std::string Open(LaunchPlayer& player, const std::string& screen) {
  constexpr int kPatience = 50;
  try {
    const std::string before = shell::AllScreens().open(screen);
    if (!before.empty()) {
      const std::string trouble = Open(player, before);
      if (!trouble.empty()) return trouble;
      shell::AllScreens().open(screen);
    }
  } catch (const std::exception& lack) {
    return lack.what();
  }
  for (int i = 0; i < kPatience && !shell::FindVisible(screen); ++i) player.Run(0.2);
  player.Run(0.5);
  return shell::FindVisible(screen) ? "" : screen + " has not opened";
}

void GoHome(LaunchPlayer& player) {
  const auto is_home = [&] {
    const auto& frame = GameUI::Instance().TopFrame(UIManager::UI_LAYER_NORMAL);
    return player.InCastle() && !LaunchPlayer::IsWaiting() && LaunchPlayer::Message() == nullptr &&
           !frame.ActiveControllers.empty() &&
           frame.ActiveControllers.back().Controller->GetObject().Name() == "HomeUI";
  };
  for (int i = 0; i < 100 && !is_home(); ++i) {
    player.AnswerWhatIsShown();
    ui::Input::Instance().PressKey(ui::Key::Back);
    player.Run(0.5);
  }
  ASSERT_TRUE(is_home());
}

}  // namespace

// SONHA_SCREENS=president, or whoever else the realm knows: all that he can open opens and closes
// without a word in the log. What he lacks for the others is printed.
TEST(EveryScreen, OpensAndClosesInSilence) {
  const char* who = std::getenv("SONHA_SCREENS");
  if (who == nullptr) GTEST_SKIP() << "takes long: SONHA_SCREENS=president";
  const LocalRealm realm(REALM_PROGRAM, who);
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  Troubles();
  for (const std::string& screen : shell::AllScreens().names()) {
    SCOPED_TRACE(screen);
    const std::string lack = Open(player, screen);
    if (!lack.empty()) std::printf("%s: %s\n", screen.c_str(), lack.c_str());
    ASSERT_NO_FATAL_FAILURE(GoHome(player));
    EXPECT_EQ(Troubles(), "");
  }
}
