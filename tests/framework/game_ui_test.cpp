#include "framework/common_ui/game_ui.h"

#include <gtest/gtest.h>

#include "framework/common_ui/loading_ui.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/ui/input.h"
#include "platform/view/templates.h"

namespace {

// A screen that writes down what happens to it.
class DiaryUI : public UIController {
 public:
  static inline std::string diary;

 protected:
  void OnUIStart() override { diary += "start "; }
  void OnUIActive() override { diary += "active "; }
  void OnUIDeactive() override { diary += "covered "; }
  void OnUIRemoved() override { diary += "removed "; }
};
UI_BIND(DiaryUI)

class OtherUI : public UIController {};
UI_BIND(OtherUI)

struct ScreensOfTheGame : testing::Test {
  ScreensOfTheGame() {
    files::SetFolders({CONTENT_FOLDER});
    view::SetTemplateFolder(std::string(CONTENT_FOLDER) + "/ui");
    view::SetTemplateText("DiaryUI", "Box DiaryUI fill");
    view::SetTemplateText("OtherUI", "Box OtherUI fill");
    ui_ = &GameUI::Create();
    DiaryUI::diary.clear();
  }
  ~ScreensOfTheGame() override { files::SetFolders({}); }

  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Frame(1.0f / 60);
  }
  std::string Read() { return std::exchange(DiaryUI::diary, ""); }
  void PressBack() {
    ui::Input::Instance().PressKey(ui::Key::Back);
    Frames(1);
  }

  World world;
  GameUI* ui_;
};

}  // namespace

TEST_F(ScreensOfTheGame, OneCoversAnotherAndGivesItBack) {
  for (const char* path : {"UI/DiaryUI", "UI/OtherUI"}) ui_->PreloadUI(path);
  const size_t objects = world.ObjectCount();
  ui_->ShowUIWithOverlayBackgroundAsync<DiaryUI>("UI/DiaryUI", [](DiaryUI&) {});
  Frames(1);
  EXPECT_EQ(Read(), "active start ");
  Ref<OtherUI> other;
  ui_->ShowUIWithOverlayBackgroundAsync<OtherUI>("UI/OtherUI", [&](OtherUI& o) { other = &o; });
  Frames(1);
  EXPECT_EQ(Read(), "covered ");
  UIController* diary = ui_->GetLoadedUI("UI/DiaryUI");
  EXPECT_EQ(ui::CanvasGroup::AlphaOf(diary->GetObject()), 0);
  ui_->ReleaseUI(other.Get(), true);
  EXPECT_EQ(Read(), "active ");
  EXPECT_EQ(ui::CanvasGroup::AlphaOf(diary->GetObject()), 1);
  ui_->ReleaseUI(diary, true);
  EXPECT_EQ(Read(), "removed ");
  Frames(2);
  // Only the two pictures stay, for those who come next.
  EXPECT_EQ(ui_->PooledBackgrounds(), 2u);
  EXPECT_EQ(world.ObjectCount(), objects + 2);
}

TEST_F(ScreensOfTheGame, OpeningTwiceShowsOneOnItsOldPicture) {
  for (int i = 0; i < 2; ++i) {
    ui_->ShowUIWithOverlayBackgroundAsync<DiaryUI>("UI/DiaryUI", nullptr);
  }
  Frames(1);
  EXPECT_EQ(Read(), "active start active ");
  EXPECT_EQ(ui_->TopFrame(0).ActiveControllers.size(), 1u);
  EXPECT_EQ(ui_->PooledBackgrounds(), 1u);
}

TEST_F(ScreensOfTheGame, AMissingScreenLeavesTheViewAsItWas) {
  ui_->ShowUIOnTop<DiaryUI>("UI/DiaryUI", 0);
  Read();
  EXPECT_EQ(ui_->ShowUIOnTop<OtherUI>("UI/NobodyUI", true, 0), nullptr);
  EXPECT_EQ(ui_->ShowUIOnTop<OtherUI>("UI/MessageUI", true, 0), nullptr);
  EXPECT_EQ(Read(), "");
}

TEST_F(ScreensOfTheGame, TheBackKeyClosesOneDialogAPress) {
  int confirmed = 0;
  ui_->ShowMessage("Tin", "Một", [&](MessageUI& message) {
    ++confirmed;
    ui_->ReleaseUI(&message, true);
  });
  Frames(1);
  ui_->ShowInfo("Tin", "Hai");
  Frames(1);
  PressBack();
  EXPECT_EQ(ui_->TopFrame(0).ActiveControllers.size(), 1u);
  EXPECT_EQ(confirmed, 0);
  PressBack();
  EXPECT_EQ(confirmed, 1);
  EXPECT_TRUE(ui_->TopFrame(0).ActiveControllers.empty());
}

TEST_F(ScreensOfTheGame, AShortWaitIsNeverSeenAndALongOneStaysAWhile) {
  LoadingUI& loading = *ui_->loadingUI;
  ui_->ShowLoading("...");
  Frames(5);
  EXPECT_EQ(loading.AlphaGroup->alpha, 0);
  ui_->HideLoading();
  EXPECT_TRUE(loading.IsInvisile());
  EXPECT_FALSE(loading.GetObject().IsActive());

  ui_->ShowLoading("...");
  Frames(20);
  ui_->HideLoading();
  EXPECT_FALSE(loading.IsInvisile());
  bool gone = false;
  ui_->HideLoading([&] { gone = true; });
  Frames(40);
  EXPECT_TRUE(gone);
}
