/*
 * Holds down the button of a guild research and follows the player's points as they flow into it,
 * until nothing is left and one request stands for the whole gift. The fixture fills the guild and
 * the player's ties, shows the window on top and keeps the cell and its holding button at hand.
 */
#include "social/guild/guild_research_ui.h"

#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "framework/screens_fixture.h"
#include "models/guild.h"
#include "support/answers.h"

namespace {

struct GuildResearch : ScreensFixture {
  static void SetUpTestSuite() { LoadContent(); }
  GuildResearch() {
    PlayerModel::Renew();
    guild.Id = 7;
    guild.ResearchLevel = {{1, 3}};
    Sync(realm::Guild(), realm::Communication());
    window = ui_->ShowUIOnTop<GuildResearchUI>("UI/GuildResearchUI", 0);
    window->Show([] {});
    Frames(3);
    // Of the second research the guild has nothing yet.
    cell = static_cast<GuildResearchCell*>(window->m_tableView->GetCellAtRow(1));
    hold = cell->GetObject().Get<FastUseExpItemsUI>();
  }

  // The models are told the step from an earlier state to the present one, so a test copies the
  // guild before it changes it.
  void Sync(const realm::Guild& before, const realm::Communication& tiesBefore) {
    PlayerModel& player = PlayerModel::Instance();
    ::Fill(player.GuildData(), before, guild);
    ::Fill(player.Communication(), tiesBefore, ties);
  }

  Courier courier;
  realm::Guild guild;
  realm::Communication ties{.GuildId = 7, .GuildPoint = {.Point = 40, .Coin = 5}};
  GuildResearchUI* window = nullptr;
  GuildResearchCell* cell = nullptr;
  FastUseExpItemsUI* hold = nullptr;
};

}  // namespace

TEST_F(GuildResearch, AHeldButtonGivesWhatThePlayerHasAndNoMore) {
  hold->UseStart(cell->GetObject());
  Frames(60);
  const int32_t left = window->Points();
  EXPECT_LT(left, 39) << "all that has flowed counts, not the last of it";

  // Somebody else gives, too.
  const realm::Guild before = guild;
  // News of the guild redraws the window in the middle of the hold, and the points already given
  // must not come back with it.
  guild.ResearchExp = {{3, 20}};
  Sync(before, ties);
  Frames(2);
  EXPECT_LE(window->Points(), left);

  Frames(1200);
  EXPECT_EQ(window->Points(), 0);
  // The 40 points have become coins on top of the 5.
  EXPECT_EQ(window->guildCoins->Quanlity->Text(), "45");
  EXPECT_FALSE(hold->IsHolding());
  ASSERT_EQ(courier.asked.size(), 1u);
  // Nothing was taken for good before the answer, so all 40 return.
  courier.Refuse();
  EXPECT_EQ(window->Points(), 40) << "a refusal gives them back";
}
