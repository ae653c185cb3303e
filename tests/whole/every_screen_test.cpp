#include <gtest/gtest.h>

#include <set>

#include "framework/ui_controller.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/shell/openings.h"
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
