/*
 * Tests the parts that screens are built from: tabs, countdowns, model watches, questions with a
 * request, and rankings. Most tests build a small screen from a template, take the part out of it,
 * change its input and let frames pass before they read labels or counters. Answers from the
 * server are callbacks that the test keeps and calls itself, so they can come late, twice or after
 * the screen has gone. One longer test opens each dialog of the gallery in turn and looks for
 * errors in the log.
 */
#include <gtest/gtest.h>

#include <thread>

#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/message_ui.h"
#include "framework/dialogs.h"
#include "framework/gallery/kit_gallery.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/model_watch.h"
#include "framework/kit/ranking_list.h"
#include "framework/kit/tab_strip.h"
#include "framework/screens_fixture.h"
#include "models/arena.h"
#include "models/player.h"
#include "platform/core/log.h"
#include "realm/models/arena.h"
#include "realm/models/player.h"

namespace {

class KitUI : public UIController {};
UI_BIND(KitUI)

class RefreshedPanel : public UIGroup, public IRefreshUIListener {
 public:
  void OnRefreshUI(UIController&) override { ++refreshed; }
  int refreshed = 0;
};
UI_BIND(RefreshedPanel)

struct Kit : ScreensFixture {
  KitUI& Open() {
    // The strip, its three toggles and its three pages are joined by the names page and title; the
    // panels count their refreshes, which shows which page is live.
    view::SetTemplateText("KitUI",
                          "Box KitUI fill\n"
                          "  Label title\n"
                          "  Row strip\n"
                          "    + TabStrip panels=page titles=\"Một|Hai|Ba\" title=title\n"
                          "    Toggle tabs*3\n"
                          "  Box page*3\n"
                          "    + RefreshedPanel\n"
                          "  Label time\n"
                          "    + CountdownLabel text=\"Còn {0}\" format=minutes\n");
    return *ui_->OpenNow<KitUI>();
  }
};

}  // namespace

// Each dialog with the game's own texts and tables: it opens, and goes when the player has done
// with it.
TEST_F(Kit, EveryDialogComesAndGoes) {
  ui_->StartTask(KitGallery::Launch());
  // Real time has to pass as well as frames, because the tables load on the side; the bound keeps
  // a failed load from hanging the test.
  for (int i = 0; i < 5000 && ui_->GetLoadedUI("UI/KitGallery") == nullptr; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));  // tables are read beside the game
    Frames(1);
  }
  auto* gallery = static_cast<KitGallery*>(ui_->GetLoadedUI("UI/KitGallery"));
  ASSERT_NE(gallery, nullptr);
  Frames(2);
  logging::TakeRecent();
  for (const std::string& name : KitGallery::Dialogs()) {
    gallery->Open(name);
    Frames(3);
    for (int i = 0; i < 5000 && name == "help" && !ui_->GetLoadedUI("UI/HelpUI"); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));  // so are its texts
      Frames(1);
    }
    // These two dialogs are closed by pressing their button. Two words are tried, since the label
    // differs, and only active buttons are clicked.
    for (const char* yes : {"Đồng ý", "Đến xem"}) {  // those that the back key leaves open
      for (auto* button : ui_->GetObject().GetAllBelow<ui::Button>()) {
        if (name == "any-script" || name == "boss") {
          if (button->GetObject().IsActive() && button->Text() == yes) button->Click();
        }
      }
    }
    const auto alone = [&] {
      return ui_->IsActive(*gallery) && ui_->TopFrame(1).ActiveControllers.empty() &&
             ui_->TopFrame(2).ActiveControllers.empty();
    };
    for (int i = 0; i < 600 && !alone(); ++i) {
      // Presses at frames 20, 80, 140 and so on, which leaves each press 60 frames to take effect
      // and closes dialogs that lie in several layers.
      if (i % 60 == 20) ui::Input::Instance().PressKey(ui::Key::Back);
      Frames(1);
    }
    EXPECT_TRUE(alone()) << name;
    Frames(30);
    for (const logging::Line& line : logging::TakeRecent()) {
      EXPECT_NE(line.level, logging::Level::Error) << name << ": " << line.text;
    }
  }
}

TEST_F(Kit, ATabShowsItsPanel) {
  TabStrip* strip = Open().GetObject().GetBelow<TabStrip>();
  Frames(2);
  const auto refreshed = [&](int tab) {
    return strip->panels[tab]->Get<RefreshedPanel>()->refreshed;
  };
  EXPECT_EQ(strip->Current(), 0);
  strip->SetRule([](int tab) { return tab != 1; });
  // The rule refuses tab 1, so the toggle has to fall back and the first one stay lit.
  strip->tabs[1]->SetOn(true);
  EXPECT_EQ(strip->Current(), 0);
  const auto lit = [strip] {
    std::vector<bool> on;
    for (const Ref<ui::Toggle> tab : strip->tabs) on.push_back(tab->IsOn());
    return on;
  };
  EXPECT_THAT(lit(), testing::ElementsAre(true, false, false));
  strip->tabs[2]->SetOn(true);
  EXPECT_THAT(lit(), testing::ElementsAre(false, false, true));
  EXPECT_EQ(strip->title->Text(), "Ba");
  // Panel 0 is no longer shown, so three frames must leave its count alone. Panel 2 gets exactly
  // 3, one for each frame since it was chosen.
  const int first = refreshed(0);
  Frames(3);
  EXPECT_EQ(refreshed(0), first);
  EXPECT_EQ(refreshed(2), 3);
}

TEST_F(Kit, ACountdownEndsOnce) {
  auto& countdown = *Open().GetObject().GetBelow<CountdownLabel>();
  const auto* label = countdown.GetObject().Get<ui::Label>();
  int finished = 0;
  countdown.finished.Add(nullptr, [&] { ++finished; });
  // 75 seconds give 01:15. The 5400 below are an hour and a half, and the hours appear although
  // the format is minutes.
  countdown.SetEnd(ServerNow() + 75);
  EXPECT_EQ(label->Text(), "Còn 01:15");
  countdown.SetEnd(ServerNow() + 5400);
  EXPECT_EQ(label->Text(), "Còn 1:30:00");
  // An end already past shows zero, not a negative time, and reports finished once over the three
  // frames.
  countdown.SetEnd(ServerNow() - 5);
  Frames(3);
  EXPECT_EQ(label->Text(), "Còn 00:00");
  EXPECT_EQ(finished, 1);
}

TEST_F(Kit, AWatchedModelRedrawsOnceAndOnlyWhatIsSeen) {
  KitUI& screen = Open();
  int drawn = 0;
  // The first function names the objects to watch and is handed the player state, so it can be
  // asked again after Renew has replaced that state. The second redraws.
  screen.GetObject().GetOrAdd<ModelWatch>().Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Game()}; }, [&] { ++drawn; });
  const auto change = [](int64_t cash) {
    realm::Game game;
    game.Cash = cash;
    PlayerModel& player = PlayerModel::Instance();
    player.Game().Sync(wire::Value(realm::Blob(game)), &player);
    player.PublishTrackedData();
  };
  Frames(2);
  EXPECT_EQ(drawn, 1);
  change(5);
  change(6);
  Frames(2);
  EXPECT_EQ(drawn, 2);
  ShowMessage("Che", "Che");
  Frames(1);
  // The message covers the screen, so this change is only remembered; the redraw comes once the
  // back key has uncovered it.
  change(7);
  Frames(2);
  EXPECT_EQ(drawn, 2);
  PressBack();
  Frames(2);
  EXPECT_EQ(drawn, 3);
  PlayerModel::Renew();
  Frames(1);
  change(8);
  Frames(1);
  EXPECT_EQ(drawn, 5);  // the new state, then its change
}

TEST_F(Kit, AQuestionSendsOneRequestAndARefusalLeavesItOpen) {
  int sent = 0, after = 0;
  std::function<void(bool)> answer;
  AskThenRequest({.title = "Hỏi",
                  .message = "Làm chứ?",
                  .request =
                      [&](std::function<void(bool)> answered) {
                        ++sent;
                        answer = std::move(answered);
                      },
                  .after = [&] { ++after; }});
  Frames(1);
  auto* dialog = static_cast<MessageActionUI*>(ui_->GetLoadedUI("UI/MessageActionUI"));
  ASSERT_NE(dialog, nullptr);
  dialog->OnAction(0);
  // Pressed again while the first request is unanswered: nothing more is sent. After the refusal
  // below the dialog can send again.
  dialog->OnAction(0);
  EXPECT_EQ(sent, 1);
  answer(false);
  EXPECT_TRUE(ui_->IsActive(*dialog));
  dialog->OnAction(0);
  PressBack();  // the player did not wait
  // The dialog has gone, but the request had been sent and succeeded, so after still has to run.
  answer(true);
  EXPECT_EQ(sent, 2);
  EXPECT_EQ(after, 1);
  // This request lets its callback go uncalled, so no answer can ever come. The game must not go
  // on counting the question as open.
  Question lost{.request = [](const auto&) {}};  // its connection went
  AskThenRequest(lost);
  EXPECT_FALSE(IsAsking());
  EXPECT_TRUE(ui_->TopFrame(0).ActiveControllers.empty());
}

namespace {

class RankingCell : public Component {
 public:
  Ref<ui::Label> who;
};
UI_BIND(RankingCell, who)

class RankingRow : public TableViewCell {
 public:
  Refs<RankingCell> cells;
};
UI_BIND(RankingRow, cells)

class RankingUI : public UIController {
 public:
  Ref<TableView> list;
  Ref<RankingRow> row;
  RankingList<models::TopRecord> rankings;
};
UI_BIND(RankingUI, list, row)

}  // namespace

TEST_F(Kit, ARankingKeepsWhatItHoldsUntilSomethingNewerComes) {
  view::SetTemplateText("RankingUI",
                        "Box RankingUI size=400,400\n"
                        "  ScrollView.table list fill\n"
                        "    in content\n"
                        "      sample Row row size=*,50\n"
                        "        + RankingRow\n"
                        "        Box cells*2 size=100,50\n"
                        "          + RankingCell\n"
                        "          Label who fill\n");
  RankingUI& screen = *ui_->OpenNow<RankingUI>();
  auto& rankings = screen.rankings;
  using Lines = RankingList<models::TopRecord>::Lines;
  const auto lines = [](std::initializer_list<const char*> names) {
    Lines made;
    for (const char* name : names) {
      const auto record = Shared<models::TopRecord>::Make();
      Fill(*record, realm::TopRecord{.UserName = name});
      made.emplace_back(record);
    }
    return made;
  };
  const auto shown = [&] {
    Frames(2);
    std::string text;
    for (int line = 0; line < screen.list->VisibleCount(); ++line) {
      // A row holds two cells, so three records fill two rows and leave the last cell unused. That
      // cell is inactive and has to be skipped.
      for (const Ref<RankingCell> cell :
           static_cast<RankingRow*>(screen.list->CellAt(line))->cells) {
        if (cell->GetObject().IsActive()) text += cell->who->Text() + " ";
      }
    }
    return text;
  };
  struct Asked {
    int32_t ranking, version;
    RankingList<models::TopRecord>::Arrived arrived;
  };
  std::vector<Asked> asked;
  rankings.Bind(*screen.list);
  rankings.own = [](const models::TopRecord& line) { return line.UserName() == "Lê"; };
  for (const int ranking : {1, 2}) {
    rankings.Add(
        ranking, *screen.row, [](RankingCell& cell, const models::TopRecord& line, auto place) {
          cell.who->SetText(std::to_string(place.rank) + line.UserName() + (place.own ? "!" : ""));
        });
  }
  // Only writes the request down. The test calls arrived later, in the order it wants.
  rankings.fetch = [&](int32_t ranking, int32_t version, auto arrived) {
    asked.push_back({ranking, version, arrived});
  };

  rankings.Keep(1, lines({"An", "Lê", "Bá"}), 5);
  rankings.Show(1, true);
  EXPECT_EQ(shown(), "1An 2Lê! 3Bá ");
  EXPECT_EQ(rankings.OwnRank(), 2);
  EXPECT_TRUE(asked.empty());

  // No rows are kept for ranking 2 yet, so the list is empty and the request becomes asked[0].
  // Going back to 1 shows the kept rows at once and asks with their version, 5, as asked[1].
  rankings.Show(2);
  EXPECT_EQ(shown(), "");
  rankings.Show(1);
  ASSERT_EQ(asked.size(), 2U);
  EXPECT_EQ(asked[1].version, 5);
  // The rows for ranking 2 arrive while 1 is in view: they are kept, not shown, and appear on the
  // next Show(2), which then asks with version 8. The empty answer for ranking 1 must not wipe its
  // rows.
  asked[0].arrived(lines({"Tô"}), 8);  // late, for the other tab
  asked[1].arrived({}, 6);             // nothing newer
  EXPECT_EQ(shown(), "1An 2Lê! 3Bá ");
  rankings.Show(2);
  EXPECT_EQ(shown(), "1Tô ");
  EXPECT_EQ(asked[2].version, 8);
  ui_->ReleaseUI(&screen, true);
  Frames(1);
  asked[2].arrived(lines({"Ai"}), 9);  // after the screen has gone
}
