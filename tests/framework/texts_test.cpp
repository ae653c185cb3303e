/*
 * Checks the texts that UIHelper makes, mostly as tables of inputs and expected strings: waits,
 * typed text, set effects, mail titles and chat lines. The last test opens the real help dialog
 * through ScreensFixture and reads its sections from the content folder.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "data/player/player_model.h"
#include "framework/common_ui/help_ui.h"
#include "framework/effect_texts.h"
#include "framework/item_texts.h"
#include "framework/screens_fixture.h"
#include "framework/story_texts.h"
#include "framework/ui_helper.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "realm/models/mail.h"
#include "tables/equipment.h"
#include "texts/common.h"

TEST(UIHelper, WritesWaitsInTheFormThatSuitsThem) {
  using Write = std::string (*)(int64_t);
  // Units are cut, not rounded, and some begin late: OfflineTime still says 24h a second before 25
  // hours, and 7d a second before 8 days. 2678400 is 31 days, and 951782400 is midnight UTC on a
  // leap day.
  const struct {
    Write write;
    int64_t seconds;
    const char* text;
  } cases[] = {
      {UIHelper::RunningTimer0, 725, "12:05"},
      {UIHelper::RunningTimer, 90061, "25:01:01"},
      {UIHelper::RunningTimer3, 89999, "24:59:59"},
      {UIHelper::RunningTimer4, 3599, "0:59:59"},
      {UIHelper::OfflineTime, 59, "59s"},
      {UIHelper::OfflineTime, 3599, "59m"},
      {UIHelper::OfflineTime, 89999, "24h"},
      {UIHelper::OfflineTime, 90000, "1d"},
      {UIHelper::OfflineTime, 691199, "7d"},
      {UIHelper::OfflineTime, 691200, "1w"},
      {UIHelper::OfflineTime, 2678400, "1M"},
      {UIHelper::LocalTime, 951782400, "00:00:00 29/02/2000"},
  };
  for (const auto& one : cases) EXPECT_EQ(one.write(one.seconds), one.text);
  // 90061 is a day, an hour, a minute and a second; from this form the last two are dropped.
  EXPECT_EQ(UIHelper::RunningTimer4(90061), texts::DaysAndHours(1, 1));
}

TEST(UIHelper, TakesTagsOutOfWhatPlayersType) {
  // A `<` without its `>` is plain text and stays, but in `<<b>` both signs go with the tag.
  const std::pair<const char*, const char*> cases[] = {
      {"<b>hi</b> < 3", "hi < 3"}, {"<size=99>to", "to"}, {"a > b", "a > b"}, {"<<b>x", "x"}};
  for (const auto& [typed, plain] : cases) {
    EXPECT_EQ(UIHelper::RemoveRichTextFormat(typed), plain);
  }
}

TEST(UIHelper, ASetOfAnUnknownQualityHasNoEffect) {
  // 1000 is 125 times 8, and 8 times 2^29 is 2^32, so an id reckoned this way in 32 bits would be
  // that of quality 0, whose effect exists.
  constexpr int32_t kSet = 907, kRound = 536'870'912;  // a thousand of them are 0 in 32 bits
  tables::SetEquipInfo::mapInfo.Add({.id = kSet, .MuuLuoc = 5});
  EXPECT_NE(UIHelper::SetEquipmentEffectInfo(kSet, 0), "");
  EXPECT_EQ(UIHelper::SetEquipmentEffectInfo(kSet, kRound), "");
}

TEST(UIHelper, CountsAnswersInTheTitlesOfMails) {
  // Only what follows the last bar counts, and all of it has to be a number that fits 32 bits:
  // 2147483648 is one too many. With -1 the number is returned but the title is left whole.
  const struct {
    const char* title;
    int count;
    const char* plain;
  } cases[] = {{"Hello|3", 3, "Hello"},
               {"Hello|", 0, "Hello|"},
               {"Hello", 0, "Hello"},
               {"a|b|2", 2, "a|b"},
               {"a|2x", 0, "a|2x"},
               {"a|-1", -1, "a|-1"},
               {"a|2147483648", 0, "a|2147483648"}};
  for (const auto& one : cases) {
    std::string plain;
    EXPECT_EQ(UIHelper::ProcessMailTitle(one.title, plain), one.count) << one.title;
    EXPECT_EQ(plain, one.plain);
  }
  EXPECT_EQ(UIHelper::ReplyMailTitle("Hello", 3), "Hello|3");
}

TEST(UIHelper, NobodyPosesAsSomebodyElseInChat) {
  const PlayerModel player;  // it filters bad words
  realm::ChatRecord state;
  state.UserId = "7";
  // The name is written inside the link's quotes and again as visible text. A quote or `>` would
  // end the link early and a bar would add a field to it, so these are dropped, while `<` turns
  // into a harmless look-alike.
  state.UserName = "Lê\"><b>|8";
  state.ChatContent = "chào";
  models::ChatRecord record;
  record.Sync(wire::Value(realm::Blob(state)), nullptr);
  EXPECT_EQ(UIHelper::ChatLineContent(record, false),
            "<b><link=\"7|Lê‹b8\"><color=other>Lê‹b8</color></link></b>: chào");
}

namespace {
struct Help : ScreensFixture {};
}  // namespace

TEST_F(Help, ShowsTheParagraphsOfASection) {
  OpenHelp();
  // Gives up after 2000 tries, so a dialog that doesn't load fails the check below instead of
  // hanging the test.
  for (int i = 0; i < 2000 && ui_->GetLoadedUI("UI/HelpUI") == nullptr; ++i) {
    Frames(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));  // its texts are being read
  }
  auto* help = static_cast<HelpUI*>(ui_->GetLoadedUI("UI/HelpUI"));
  ASSERT_NE(help, nullptr);
  Frames(2);
  EXPECT_EQ(help->Texts().size(), 3u);
  auto* third = dynamic_cast<HelpSectionCell*>(help->m_tableViewSections->GetCellAtRow(2));
  ASSERT_NE(third, nullptr);
  // The contents are those of the selected section, so they are counted anew.
  help->SelectSection(*third);
  EXPECT_EQ(help->Texts().size(), 2u);  // one of its three is kept back
  const auto* first = dynamic_cast<HelpContentCell*>(help->m_tableViewContents->GetCellAtRow(0));
  ASSERT_NE(first, nullptr);
  EXPECT_GT(first->Content->Text().size(), 50u);
}
