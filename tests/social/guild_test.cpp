/*
 * Puts a player into a guild, changes the guild or his membership as the server would, and watches
 * the open windows follow. The fixture keeps both states, and a test copies one, alters it and
 * syncs the difference. With the research window the points flow while a button is held and are
 * settled by the courier's answer. With the others the questions, messages, rows and rankings must
 * fit what the server told last.
 */
#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "framework/common_ui/message_ui.h"
#include "framework/dialogs.h"
#include "models/guild.h"
#include "realm/models/guild.h"
#include "social/guild/guild_donation_ui.h"
#include "social/guild/guild_research_ui.h"
#include "social/guild/guild_scene_ui.h"
#include "support/feature_fixture.h"
#include "texts/social.h"

namespace {

struct GuildWindows : FeatureFixture {
  GuildWindows() {
    guild.Id = 7;
    guild.ResearchLevel = {{1, 3}};
    Sync(realm::Guild(), realm::Communication());
  }

  // Both models get the difference between the state before and the one in the fixture, so the
  // earlier state has to be copied before a field is changed.
  void Sync(const realm::Guild& before, const realm::Communication& ties_before) {
    PlayerModel& player = PlayerModel::Instance();
    ::Fill(player.GuildData(), before, guild);
    ::Fill(player.Communication(), ties_before, ties);
  }
  template <class Window>
  Window* Open() {
    auto* window = ui_->OpenNow<Window>();
    Frames(3);
    return window;
  }

  realm::Guild guild;
  realm::Communication ties{.GuildId = 7, .GuildPoint = {.Point = 40, .Coin = 5}};
};

struct GuildResearch : GuildWindows {
  GuildResearch() {
    window = Open<GuildResearchUI>();
    // Of the second research the guild has nothing yet.
    cell = static_cast<GuildResearchCell*>(window->m_tableView->GetCellAtRow(1));
    hold = cell->GetObject().Get<FastUseExpItemsUI>();
  }

  GuildResearchUI* window = nullptr;
  GuildResearchCell* cell = nullptr;
  FastUseExpItemsUI* hold = nullptr;
};

}  // namespace

TEST_F(GuildResearch, AHeldButtonGivesWhatThePlayerHasAndNoMore) {
  hold->UseStart(cell->GetObject());
  Frames(60);
  // After three seconds or so of holding more than one point must be gone, and the number on show
  // already lacks them, though no answer has come.
  const int32_t left = window->Points();
  EXPECT_LT(left, 39) << "all that has flowed counts, not the last of it";

  // Somebody else gives, too.
  const realm::Guild before = guild;
  // The sync touches the guild and leaves the player's 40 points as they were, so the window must
  // go on subtracting what has flowed.
  guild.ResearchExp = {{3, 20}};
  Sync(before, ties);
  Frames(2);
  EXPECT_LE(window->Points(), left);

  Frames(1200);
  EXPECT_EQ(window->Points(), 0);
  EXPECT_EQ(window->guildCoins->Quanlity->Text(), "45");
  EXPECT_FALSE(hold->IsHolding());
  // The whole hold ends in one request, not one for each point.
  ASSERT_EQ(courier.asked.size(), 1u);
  courier.Refuse();
  EXPECT_EQ(window->Points(), 40) << "a refusal gives them back";
}

TEST_F(GuildResearch, OneThatCantGrowNowSaysWhy) {
  const realm::Guild before = guild;
  // The second research has caught up with the first, both at 3, and cannot grow for now.
  guild.ResearchLevel = {{1, 3}, {cell->Type(), 3}};
  Sync(before, ties);
  Frames(2);
  hold->UseStart(cell->GetObject());
  Frames(3);
  // The hold ends by itself, and a message gives the reason instead of a button that does nothing.
  EXPECT_FALSE(hold->IsHolding());
  EXPECT_TRUE(ui_->GetLoadedUI("UI/MessageUI"));
}

TEST_F(GuildResearch, WhatWasAcceptedStandsUntilTheServerTellsMore) {
  hold->UseStart(cell->GetObject());
  Frames(1200);
  // The gift is accepted, but the player's data still say 40 until the next sync. The window must
  // keep to 0 in between, and then take the server's 3 as it is, even though that is not what it
  // had reckoned.
  courier.Agree();
  Frames(2);
  EXPECT_EQ(window->Points(), 0) << "as if the gift were lost";
  const realm::Communication before = ties;
  ties.GuildPoint = {.Point = 3, .Coin = 45};
  Sync(guild, before);
  Frames(2);
  EXPECT_EQ(window->Points(), 3);
}

TEST_F(GuildWindows, WhoIsNoMemberIsNotAskedWhetherToLeave) {
  auto* scene = ui_->OpenNow<GuildSceneUI>(&GuildSceneUI::ShowGuild);
  Frames(3);
  scene->tabGuild->ExitGuild();
  Frames(3);
  EXPECT_TRUE(ui_->GetLoadedUI("UI/MessageActionUI"));
  const realm::Communication before = ties;
  // Empty ties mean that he belongs to no guild, so the question whether to leave has lost its
  // sense and closes.
  ties = {};
  Sync(guild, before);
  Frames(3);
  EXPECT_FALSE(ui_->GetLoadedUI("UI/MessageActionUI"));
}

TEST_F(GuildWindows, JoiningIsToldOnlyWhileItIsNews) {
  // Tells whether a message is on show and closes it, so that it cannot be taken for the next one.
  // A closed window may still be loaded, hence the look at its state too.
  const auto told = [this] {
    Frames(5);
    auto* message = ui_->GetLoadedUI("UI/MessageUI");
    const bool shown = message != nullptr && message->IsActive;
    if (shown) message->Close();
    Frames(30);
    return shown;
  };
  // In the first round another message covers the scene while he is let in, and by the time it
  // closes the joining is no longer news. In the second nothing lies above, and he is told.
  for (const bool covered : {true, false}) {
    realm::Communication before = ties;
    ties = {};
    Sync(guild, before);
    auto* scene = ui_->OpenNow<GuildSceneUI>(&GuildSceneUI::ShowGuildList, GuildPage());
    Frames(3);
    if (covered) ShowMessage("Thư", "Hội đã nhận ngài.");
    Frames(3);
    // The exchange hands back the old ties for the sync and leaves the new ones in the fixture.
    before = std::exchange(ties, {.GuildId = 7});
    Sync(guild, before);
    Frames(3);
    if (covered) ui_->GetLoadedUI("UI/MessageUI")->Close();
    Frames(30);
    EXPECT_EQ(told(), !covered);
    // Told or not, the scene has turned from the list to the guild's own page.
    EXPECT_TRUE(scene->tabGuild->GetObject().IsActive());
    scene->Close();
    Frames(400);
  }
  // He is let in while he is elsewhere, and the page waits for his next visit.
  realm::Communication before = std::exchange(ties, {});
  Sync(guild, before);
  auto* scene = ui_->OpenNow<GuildSceneUI>(&GuildSceneUI::ShowGuildList, GuildPage());
  Frames(3);
  // The scene is put away but kept, as the same one returns below. It learns of the joining while
  // nobody sees it, and must not report it on the next visit.
  ui_->ReleaseUI(scene, false);
  before = std::exchange(ties, {.GuildId = 7});
  Sync(guild, before);
  Frames(3);
  EXPECT_EQ(ui_->OpenNow<GuildSceneUI>(), scene);
  EXPECT_FALSE(told());
}

// Another guild may have refused him meanwhile.
TEST_F(GuildWindows, ARowFollowsTheApplicationsThatTheServerTells) {
  // He has applied to guild 9 and to no other, so its row offers to withdraw.
  realm::Communication before = std::exchange(ties, {.JoinGuildRequests = {9}});
  Sync(guild, before);
  const auto other = Shared<models::Guild>::Make();
  ::Fill(*other, {}, realm::Guild{.Id = 9});
  auto* scene = ui_->OpenNow<GuildSceneUI>(&GuildSceneUI::ShowGuildList,
                                           GuildPage{.guilds = {other}, .count = 1});
  Frames(5);
  const auto* row = static_cast<GuildRow*>(scene->tabGuildList->m_tableView->GetCellAtRow(0));
  EXPECT_EQ(row->joinStatus->Text(), texts::WithdrawApplication());
  // The application is gone without a tap or a new list, and the row that is already on show has
  // to change its words.
  before = std::exchange(ties, {});
  Sync(guild, before);
  Frames(3);
  EXPECT_EQ(row->joinStatus->Text(), texts::Apply());
}

TEST_F(GuildWindows, WhoLeavesTakesHisPointsAlong) {
  auto* scene = ui_->OpenNow<GuildSceneUI>(&GuildSceneUI::ShowGuild);
  Frames(3);
  // The level on show is that of research 1, the only one this guild has.
  EXPECT_EQ(scene->tabGuild->guilLevel->Text(), "Lv.3");
  // Empties the log, so that what is read below was written while he left.
  logging::TakeRecent();
  const realm::Communication before = ties;
  ties = {};
  Sync(guild, before);
  // The page is still open when its guild is dropped, and it must get through the next frames
  // without an error in the log.
  PlayerModel::Instance().QuitQuild();
  Frames(3);
  for (const logging::Line& line : logging::TakeRecent()) {
    EXPECT_NE(line.level, logging::Level::Error) << line.text;
  }
}

TEST_F(GuildWindows, TheRankingOfThoseWhoGiveFollowsTheGuild) {
  const auto change = [this](std::map<int32_t, realm::GMember> members) {
    const realm::Guild before = guild;
    guild.Members = std::move(members);
    Sync(before, ties);
  };
  // The ranking goes by the points given: An leads with 50 to 20, until Bình comes to 120.
  change({{1, {.Id = 1, .UserId = "801", .UserName = "An", .GuildPoint = 50}},
          {2, {.Id = 2, .UserId = "802", .UserName = "Bình", .GuildPoint = 20}}});
  auto* window = Open<GuildMembersDonateUI>();
  const auto first = [window] {
    return static_cast<GuildMemberRow*>(window->m_tableView->GetCellAtRow(0))
        ->person->personName->Text();
  };
  EXPECT_EQ(first(), "An");
  change({{1, {.Id = 1, .UserId = "801", .UserName = "An", .GuildPoint = 50}},
          {2, {.Id = 2, .UserId = "802", .UserName = "Bình", .GuildPoint = 120}}});
  // The window stays open, so it has to sort its rows anew by itself.
  Frames(2);
  EXPECT_EQ(first(), "Bình");
}
