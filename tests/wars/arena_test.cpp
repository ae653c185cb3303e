/*
 * Drives the arena's window through a schedule of minutes and checks what its tabs say and offer
 * at each. A test changes the fixture's session, battle and game, sets the clock, and calls Show
 * or Open, which bring these to the player's models as messages would and run a few frames for the
 * screens to follow. Changes to those fields reach no screen before that. The last test checks the
 * rules for rounds without a window.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "data/live/arena.h"
#include "data/player/player_model.h"
#include "data/rules/arena.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/message_ui.h"
#include "messages/arena.h"
#include "models/battle.h"
#include "models/boss.h"
#include "models/fights.h"
#include "models/tile_war.h"
#include "platform/core/clock.h"
#include "platform/ui/selectable.h"
#include "platform/ui/stage.h"
#include "platform/view/look.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "texts/wars.h"
#include "wars/arena/arena_tab_fighting.h"
#include "wars/arena/arena_tab_register.h"
#include "wars/arena/arena_ui.h"

namespace {

constexpr const char* kMe = "100001";

struct ArenaWindow : FeatureFixture {
  // Only the index is sent here. The other states wait for Show, so a test can still change them
  // before the window opens.
  ArenaWindow() {
    PlayerModel& player = PlayerModel::Instance();
    Fill(player.Index(), realm::Index{.UserId = kMe, .UserName = "Lê Minh", .Warlord = 5});
    game.Level = 7;
    session.Id = 1;
    // Moment i of the schedule lies i minutes after the beginning.
    for (int64_t i = 0; i < 25; ++i) session.Time.push_back(kNow + 60 * i);
  }

  // Both values move by the same time: Clock(3) gives 1180 and kNow + 180. It sends nothing, so a
  // screen notices only when it looks at the clock itself.
  void Clock(int64_t minutes) { clocks::Freeze(1000 + minutes * 60.0, kNow + 60 * minutes); }
  // Makes a round of one duel without a winner, with the player as team A. It also replaces the
  // list of warriors, so changes to that list must come after the last Draw.
  void Draw(std::vector<realm::ArenaDuel>& round, int id, std::string other = "2") {
    round = {{.Id = id, .TeamA = kMe, .TeamB = std::move(other)}};
    session.ListWarrior = {{.UserId = kMe, .UserName = "Lê Minh"},
                           {.UserId = "2", .UserName = "Hồ Sơn"},
                           {.UserId = "3", .UserName = "Vũ Lâm"}};
  }

  // What messages of the server bring.
  void Show() {
    PlayerModel& player = PlayerModel::Instance();
    Fill(player.Game(), game);
    ::Fill(player.Battle(), told, battle);
    told = battle;
    if (!live::ArenaSession()) live::ArenaSession() = Shared<models::ArenaSession>::Make();
    player.Merge(*live::ArenaSession(), wire::Value(realm::Blob(session)));
    // Fill publishes what it brings, but Merge is called directly here, so the session's changes
    // are published by hand.
    player.PublishTrackedData();
    Frames(2);
  }
  ArenaUI& Open(int tab) {
    // The data comes first, so that the window finds a session when it opens.
    Show();
    auto* window = ui_->OpenNow<ArenaUI>();
    window->tabStrip->Show(tab);
    Frames(3);
    return *window;
  }
  static bool IsEnabled(const Component& button) {
    return button.GetObject().Get<ui::Selectable>()->IsInteractable();
  }

  realm::ArenaSession session;
  realm::Battle battle, told;
  realm::Game game;
};

// Looks the first row up anew on each call, so that a test needn't hold a row while the table
// changes.
ArenaDuelRow& Duel(const ArenaTabFighting& tab) {
  return *static_cast<ArenaDuelRow*>(tab.m_tableView->GetCellAtRow(0));
}

}  // namespace

TEST_F(ArenaWindow, SaysWhoMayRegister) {
  struct Case {
    int level;
    bool registered;
    int64_t minutes;
    const char* champion;
    std::string says;
  };
  // Level 6 is enough and 5 is not. The lists are open at minute 2 and closed at minute 3, but
  // whoever is registered is told so even at minute 9, until a champion is known.
  const Case cases[] = {
      {6, false, 2, "", texts::ArenaOpen()},      {5, false, 2, "", texts::ArenaLevelLow()},
      {6, false, 3, "", texts::ArenaClosed()},    {6, true, 2, "", texts::ArenaRegistered()},
      {6, true, 9, "", texts::ArenaRegistered()}, {6, true, 9, "2", texts::ArenaOver()}};
  auto& tab = *Open(0).GetObject().GetBelow<ArenaTabRegister>();
  for (const Case& one : cases) {
    SCOPED_TRACE(one.says);
    Clock(one.minutes);
    game.Level = one.level;
    battle.Arena.DailyRegistered = one.registered;
    session.Champion = one.champion;
    ++session.Id;
    Show();
    EXPECT_EQ(tab.registerStatus->Text(), one.says);
    // The button works in the first case only: those who are registered can't press it again
    // either.
    EXPECT_EQ(IsEnabled(*tab.btnRegister), one.says == texts::ArenaOpen());
  }
}

TEST_F(ArenaWindow, ClosesTheListsWhileOneLooks) {
  auto& tab = *Open(0).GetObject().GetBelow<ArenaTabRegister>();
  EXPECT_TRUE(IsEnabled(*tab.btnRegister));
  // Nothing is sent after this, so only the tab's own look at the clock can change the text.
  Clock(3);
  Frames(61);  // it looks at the clock once a second
  EXPECT_EQ(tab.registerStatus->Text(), texts::ArenaClosed());
}

TEST_F(ArenaWindow, OpensTheListsAgainForTheNextTournament) {
  battle.Arena.DailyRegistered = true;
  auto& tab = *Open(0).GetObject().GetBelow<ArenaTabRegister>();
  // The tab is open already and has shown him as registered, so this checks that it goes back, not
  // just that it begins well.
  battle.Arena.DailyRegistered = false;
  ++session.Id;
  Show();
  EXPECT_EQ(tab.registerStatus->Text(), texts::ArenaOpen());
}

TEST_F(ArenaWindow, LetsThoseFightWhoAreRegisteredAndRested) {
  struct Case {
    bool registered;
    int64_t minutes, rests_until;
    bool qualified;
    std::string says;  // none while he rests
    bool fights;
  };
  // The groups fight from minute 4 to minute 5. A rest until 5 ends a minute after Clock(4), while
  // 0 lies in the past. Being among the last 64 is said even while he rests, and at minute 5 the
  // end of the groups is said though his rest lasts until 6.
  const Case cases[] = {{false, 4, 0, false, texts::ArenaNotRegistered(), false},
                        {true, 3, 0, false, texts::ArenaGroupsOpenIn("0:01:00"), false},
                        {true, 4, 0, false, texts::ArenaCanFight(), true},
                        {true, 4, 5, false, "", false},
                        {true, 4, 0, true, texts::ArenaInLast64(), false},
                        {true, 4, 5, true, texts::ArenaInLast64(), false},
                        {true, 5, 6, false, texts::ArenaGroupsOver(), false}};
  auto& tab = *Open(1).GetObject().GetBelow<ArenaTabGroupStage>();
  for (const Case& one : cases) {
    SCOPED_TRACE(one.says);
    Clock(one.minutes);
    battle.Arena = {.DailyRegistered = one.registered,
                    .IsInsideRound64 = one.qualified,
                    .CanChallengeAt = kNow + 60 * one.rests_until};
    Show();
    // Frames move the clock on, so it is set back after each one. Otherwise the wait of "0:01:00"
    // would have grown shorter by the time the tab looks.
    for (int i = 0; i < 61; ++i) {  // it looks at the clock once a second
      Frames(1);
      Clock(one.minutes);
    }
    EXPECT_EQ(tab.StatusText->GetObject().IsActiveSelf(), !one.says.empty());
    if (!one.says.empty()) EXPECT_EQ(tab.StatusText->Text(), one.says);
    EXPECT_EQ(IsEnabled(*tab.BtnFight), one.fights);
  }
  // The clock is still near minute 5 and he is not registered, yet his level is the reason that
  // must be named.
  battle.Arena = {};
  game.Level = 5;
  Show();
  EXPECT_EQ(tab.StatusText->Text(), texts::ArenaLevelLow()) << "he couldn't register either";
}

TEST_F(ArenaWindow, TellsTheNewestThirtyFights) {
  for (int32_t i = 1; i <= 45; ++i) {
    // A higher number is an older fight, so 1 is the newest of the 45 and the thirty to be kept
    // are 1 to 30.
    session.ChallengeReports[i] = {
        .Id = i, .AttackerName = std::to_string(i), .CreateAt = kNow - i, .DefenderName = "x"};
  }
  auto& tab = *Open(1).GetObject().GetBelow<ArenaTabGroupStage>();
  EXPECT_EQ(tab.GetNumberOfRowsForTableView(*tab.m_tableView), 30);
  // The list must open at its end: the last row in sight is row 29, the last of thirty.
  const int last = tab.m_tableView->FirstVisible() + tab.m_tableView->VisibleCount() - 1;
  EXPECT_EQ(last, 29);
  auto* row = static_cast<ArenaGroupStageLogRow*>(tab.m_tableView->GetCellAtRow(last));
  // The newest fight stands at the bottom. The brackets around the name keep 10 or 21 from passing
  // for 1.
  EXPECT_NE(row->textLine->Text().find(">1<"), std::string::npos);
}

TEST_F(ArenaWindow, OpensOnWhatIsRunning) {
  // Writes down the rounds whose buttons work, in their order, with "!" after the chosen one. So
  // "0 6 5 4! " means that four can be opened and round 4 is shown.
  const auto open = [](const ArenaTabFighting& tab) {
    std::string rounds;
    for (const Ref<ArenaPhase> phase : tab.phases) {
      if (IsEnabled(*phase))
        rounds += fmt::format("{}{} ", phase->round, phase->IsChosen() ? "!" : "");
    }
    return rounds;
  };
  auto& tab = *Open(1).GetObject().GetBelow<ArenaTabFighting>();
  EXPECT_EQ(open(tab), "0! ");

  ++session.Id;
  // Round 6 is that of the last 64, 5 that of 32 and 4 that of 16. The newest round drawn is the
  // one chosen.
  Draw(session.Round64, 600);
  Draw(session.Round32, 500);
  Draw(session.Round16, 400);
  Show();
  EXPECT_EQ(open(tab), "0 6 5 4! ");

  ++session.Id;
  // With a champion every round can be opened, also 3, 2 and 1, for which no duels were sent, and
  // the result, -1, is chosen.
  session.Champion = kMe;
  Show();
  EXPECT_EQ(open(tab), "0 6 5 4 3 2 1 -1! ");
  EXPECT_EQ(tab.tabResult->champion->LeaderName->Text(), "Lê Minh");
}

TEST_F(ArenaWindow, OffersVotesAndCheersUntilTheVoteCloses) {
  Draw(session.Round16, 400);
  // Round 4, that of the last 16, begins at minute 11, so votes and cheers for it are open.
  Clock(11);
  auto& tab = *Open(1).GetObject().GetBelow<ArenaTabFighting>();
  EXPECT_TRUE(IsEnabled(*Duel(tab).warriorB->btnVote));
  EXPECT_TRUE(IsEnabled(*Duel(tab).btnActivateMyMorale));
  EXPECT_EQ(Duel(tab).myMoraleBonus->Text(), "+24%");

  EXPECT_TRUE(Duel(tab).btnReports->IsActive()) << "though nobody has won yet";

  // The time is changed without a message. The vote button must stay in sight and only stop
  // working.
  Clock(14);
  Frames(61);
  EXPECT_TRUE(Duel(tab).warriorB->btnVote->GetObject().IsActive());
  EXPECT_FALSE(IsEnabled(*Duel(tab).warriorB->btnVote));
  EXPECT_FALSE(IsEnabled(*Duel(tab).btnActivateMyMorale));
}

TEST_F(ArenaWindow, AsksCoinsForTheSecondVoteAndTakesNoFourth) {
  Draw(session.Round16, 400);
  Clock(12);
  game.ArenaCoin = 40;
  auto& tab = *Open(1).GetObject().GetBelow<ArenaTabFighting>();
  // Votes for the opponent and returns the question about the cost, or null if none came up.
  const auto asked = [&]() -> ConfirmCostUI* {
    tab.VoteB(Duel(tab));
    Frames(3);
    return static_cast<ConfirmCostUI*>(ui_->GetLoadedUI("UI/ConfirmCostUI"));
  };
  ConfirmCostUI* question = asked();
  ASSERT_TRUE(question);
  EXPECT_TRUE(question->objFree->IsActiveSelf());
  question->Confirm();
  // The vote is sent only once the question is confirmed; opening it asks the server nothing.
  ASSERT_EQ(courier.asked.size(), 1U);
  EXPECT_EQ(courier.asked[0].command, 138);
  Answer(true);
  EXPECT_FALSE(ui_->GetLoadedUI("UI/ConfirmCostUI"));

  // The answer above carries no new state, so the count of votes is raised by hand. The first vote
  // was free, and this one is not.
  battle.Arena.DailyVoteCount = 1;
  Show();
  question = asked();
  ASSERT_TRUE(question);
  EXPECT_FALSE(question->objFree->IsActiveSelf());
  // The question must be gone before the next try, or GetLoadedUI would find this old one.
  ui_->ReleaseUI(question, true);
  Frames(2);

  // Two reasons to refuse: three votes are used up, or the one vote given was for this same
  // warrior, "2", in round 5. Either way a message comes instead of the question.
  for (const auto& [votes, voted] : {std::pair(3, "3"), {1, "2"}}) {
    battle.Arena.DailyVoteCount = votes;
    battle.Arena.DailyVoteUserId = {voted};
    battle.Arena.DailyVoteRound = {5};
    ++session.Id;
    Show();
    EXPECT_FALSE(asked());
    UIController* why_not = ui_->GetLoadedUI("UI/MessageUI");
    ASSERT_TRUE(why_not);
    ui_->ReleaseUI(why_not, true);
    Frames(2);
  }
}

TEST_F(ArenaWindow, SaysWhatHoldsFromAnEarlierRound) {
  Draw(session.Round32, 500);
  Draw(session.Round16, 400);
  // His vote for himself dates from round 5, while round 4 is running. It still holds, so it is
  // marked as an earlier vote and another one for him is refused without a request.
  battle.Arena.DailyVoteCount = 1;
  battle.Arena.DailyVoteUserId = {kMe};
  battle.Arena.DailyVoteRound = {5};
  Clock(12);
  auto& tab = *Open(1).GetObject().GetBelow<ArenaTabFighting>();
  EXPECT_TRUE(Duel(tab).warriorA->objVotedBefore->IsActive());
  tab.VoteA(Duel(tab));
  Frames(3);
  UIController* why_not = ui_->GetLoadedUI("UI/MessageUI");
  ASSERT_TRUE(why_not);
  EXPECT_TRUE(courier.asked.empty());
  ui_->ReleaseUI(why_not, true);
  Frames(2);
  EXPECT_FALSE(Duel(tab).warriorA->objVoted->IsActive());
  EXPECT_FALSE(Duel(tab).warriorA->powerNow->IsActive());

  // The power of now stays hidden while the duel is open and appears once it has a winner.
  session.Round16[0].Winner = kMe;
  Show();
  EXPECT_TRUE(Duel(tab).warriorA->powerNow->IsActive());
}

TEST_F(ArenaWindow, TellsWhatCheersAreWorthInTheRunningRoundAndTheOneLookedAt) {
  Clock(12);
  Draw(session.Round64, 600);
  Draw(session.Round32, 500);
  Draw(session.Round16, 400, "3");
  // The duel of round 4 is now "2" against "3", without the player, who still has his duels in
  // rounds 6 and 5.
  session.Round16[0].TeamA = "2";  // the player has lost
  auto& tab = *Open(1).GetObject().GetBelow<ArenaTabFighting>();
  for (const int looked_at : {4, 6, 0}) {
    // These are the rounds that show a bonus, not the battle that the fixture's `told` holds.
    std::vector<int> told;
    for (const Ref<ArenaPhase> phase : tab.phases) {
      if (phase->round == looked_at) phase->Choose();
    }
    for (const Ref<ArenaPhase> phase : tab.phases) {
      if (phase->bonusMorale->IsActiveSelf()) told.push_back(phase->round);
    }
    // Round 4 is running and always shows its bonus. Looking at round 6 adds that one, which comes
    // first because the phases run from 6 down; looking at the groups, 0, adds nothing.
    EXPECT_EQ(told, looked_at == 6 ? (std::vector{6, 4}) : std::vector{4}) << looked_at;
  }
}

TEST_F(ArenaWindow, KeepsCheersOfOthersSecretUntilTheirRoundIsOver) {
  struct Case {
    int32_t cheered;
    int shown;  // round that is looked at, while the 4th is running
    bool marked, known;
  };
  Draw(session.Round32, 500);
  Draw(session.Round16, 400);
  Clock(12);
  auto& tab = *Open(1).GetObject().GetBelow<ArenaTabFighting>();
  // The first two cases must look alike, or one could see that the opponent has cheered in the
  // running round. Having cheered in 5, he has no mark in 4. In round 5, which is over, his cheer
  // is shown openly, but one given in 4 leaves no mark there.
  const Case cases[] = {{0, 4, true, false},
                        {4, 4, true, false},
                        {5, 4, false, false},
                        {5, 5, true, true},
                        {4, 5, false, false}};
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("cheered in {}, seen in {}", one.cheered, one.shown));
    // Warrior 1 of the list is "2", who stands on side B of both duels.
    session.ListWarrior[1].ActiveMoraleRound = one.cheered;
    Show();
    for (const Ref<ArenaPhase> phase : tab.phases) {
      if (phase->round == one.shown) tab.OnTabChanged(*phase);
    }
    Frames(2);
    const ArenaWarriorDuel& other = *Duel(tab).warriorB;
    EXPECT_EQ(other.objMoraleEffect->IsActiveSelf(), one.marked);
    if (one.marked) EXPECT_EQ(other.objMoraleActivated->IsActiveSelf(), one.known);
  }
}

// Two duels of a round have larger rows than more of them.
TEST_F(ArenaWindow, KeepsLongNamesAndFiguresOffFacesAndButtons) {
  view::LoadLook();  // words are as wide as their font makes them
  Draw(session.Round16, 400);
  for (realm::Warrior& one : session.ListWarrior) {
    one.UserName = "Nguyễn Văn Thàn";
    one.Power = 123456;
    one.Strong = 12345;
  }
  Clock(11);
  auto& tab = *Open(1).GetObject().GetBelow<ArenaTabFighting>();
  constexpr float kRim = 4;  // of a button
  const auto box = [](const Component& part) {
    return ui::Stage::Instance().ScreenRectOf(part.GetObject());
  };
  for (const size_t duels : {2, 3}) {
    for (const char* winner : {"", kMe}) {
      SCOPED_TRACE(fmt::format("{} duels, won by '{}'", duels, winner));
      // Copies of the first duel fill the round up to two and then three, so both sizes of rows
      // are measured.
      session.Round16.resize(duels, session.Round16[0]);
      for (realm::ArenaDuel& duel : session.Round16) duel.Winner = winner;
      Show();
      const ArenaDuelRow& row = Duel(tab);
      const ArenaWarriorDuel &own = *row.warriorA, &other = *row.warriorB;
      for (const auto& words : {other.warriorName, other.warriorId, other.power}) {
        const Rect written = box(*words);
        // The right end of the words may touch the face's left edge but not pass it.
        EXPECT_LE(written.x + written.w, box(*other.warriorLeader).x) << words->Text();
      }
      // The cheer button is measured only while the duel has no winner.
      if (*winner != 0) continue;
      const Rect covered = box(*row.btnActivateMyMorale).Intersect(box(*own.power));
      // An overlap counts only if it is deep both ways: one that is 30 wide and 3 high has 3 as
      // its smaller side and stays within the rim.
      EXPECT_LT(std::min(covered.w, covered.h), kRim) << own.power->Text();
    }
  }
}

TEST_F(ArenaWindow, ShowsAnOddChampionAlone) {
  // Two champions share a row, so five make three rows and the last holds the fifth alone. The
  // player is not among them, so his own rank is hidden.
  for (int32_t i = 0; i < 5; ++i) {
    session.TopChampion.push_back({.UserId = "8001", .UserName = "x", .Power = 9 - i});
  }
  auto& tab = *Open(0).GetObject().GetBelow<ArenaTabRegister>();
  tab.tabStrip->Show(3);
  Frames(3);
  ASSERT_EQ(tab.m_tableView->VisibleCount(), 3);
  const auto& row = *static_cast<ArenaTopRow*>(tab.m_tableView->GetCellAtRow(2));
  EXPECT_EQ(row.cells[0]->rank->Text(), "5");
  EXPECT_FALSE(row.cells[1]->GetObject().IsActiveSelf());
  EXPECT_FALSE(tab.playerRank->rank->GetObject().Parent()->IsActiveSelf());

  ArenaTopCell& cell = *row.cells[0];
  cell.formatRankColor = true;
  // With the flag set, rank 7 gets a colour and 21 stays plain.
  EXPECT_EQ(cell.RankText(7), "<color=indigo>7</color>");
  EXPECT_EQ(cell.RankText(21), "21");
}

TEST_F(ArenaWindow, LeavesWhoeverReadsOfChampionsWhereHeIs) {
  // Forty champions fill twenty rows, enough to scroll to the middle.
  session.TopChampion.resize(40, {.UserId = "8001", .UserName = "x"});
  auto& tab = *Open(0).GetObject().GetBelow<ArenaTabRegister>();
  tab.tabStrip->Show(3);
  Frames(3);
  TableView& list = *tab.m_tableView;
  list.ScrollToRow(10);
  const float read = list.Scroll();
  EXPECT_GT(read, 0);
  // New figures arrive while the champions stay the same. The count of wins must change without
  // moving the list.
  ++session.NumOfRegister;
  battle.Arena.ChampionCount = 3;
  Show();
  EXPECT_EQ(list.Scroll(), read);
  EXPECT_EQ(tab.playerRank->winCount->Text(), "3");
  tab.tabStrip->Show(0);
  tab.tabStrip->Show(3);
  EXPECT_EQ(list.Scroll(), 0) << "who comes back begins at the top";
}

TEST(ArenaRounds, HaveTheirHoursAndCheers) {
  const auto session = Shared<models::ArenaSession>::Make();
  realm::ArenaSession sent;
  // Each moment equals its own index, so the results below name the entry of the schedule that was
  // used: round 4 begins at entry 11, and the last round ends at 23, the last entry.
  for (int64_t i = 0; i < 24; ++i) sent.Time.push_back(i);
  session->Sync(wire::Value(realm::Blob(sent)), nullptr);
  using namespace DataHelper;
  EXPECT_EQ(StartTimeOfRound(*session, 4), 11);
  EXPECT_EQ(StopTimeOfRound(*session, 4), StartTimeOfRound(*session, 3));
  EXPECT_EQ(StopTimeOfRound(*session, 1), 23);
  EXPECT_EQ(StartTimeOfRound(*session, 6), ArenaGroupsClose(*session));
  EXPECT_EQ(StopTimeOfRound(*session, 0), 0);  // there is no such hour
  // Rounds run from 6 down to 1. Outside them there is no list of duels, and below no bonus.
  EXPECT_EQ(GetRound(*session, 7), nullptr);
  EXPECT_EQ(FindMoraleBonusPercentOfActiveRound(1), 31);
  EXPECT_EQ(FindMoraleBonusPercentOfActiveRound(6), 10);
  EXPECT_EQ(FindMoraleBonusPercentOfActiveRound(7), 0);
}
