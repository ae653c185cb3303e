/*
 * Drives the screens for fighting other players and checks what they show, what they allow and
 * what they ask of the server. A test first syncs realm states into the shared PlayerModel, then
 * opens a screen through GameUI, calls its methods directly and reads its widgets back. Requests
 * gather in the courier, and a test answers them by hand, so it decides when a page arrives and
 * what stands in it. Time passes only where a test runs frames, which is why closings are followed
 * by some.
 */
#include "battle/pvp/black_list_ui.h"
#include "battle/pvp/fighting_ui.h"
#include "battle/pvp/opponent_info_ui.h"
#include "battle/screens/battle_report_ui.h"
#include "battle/script_file.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/guild.h"
#include "platform/core/clock.h"
#include "platform/ui/button.h"
#include "platform/view/templates.h"
#include "realm/messages/fights.h"
#include "realm/models/activity.h"
#include "realm/models/battle.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "texts/battle.h"

namespace {

// The owner is looked up at each call, because SetPlayer renews the PlayerModel between cases.
template <class State>
void Sync(SyncClientObject& model, const State& now) {
  realm::Fill(model, now, &PlayerModel::Instance());
}

// A player of level 10 without a guild, and what the server answers him.
struct Fighting : FeatureFixture {
  Fighting() { SetPlayer(10, 0); }

  // Renewing comes first, so that nothing of an earlier case is left in the model. The id "own" is
  // the one that tests use for the player himself.
  static void SetPlayer(int level, int guild) {
    PlayerModel::Renew();
    Sync(Player().Index(), realm::Index{.UserId = "own", .UserName = "Lê Minh"});
    Sync(Player().Game(), realm::Game{.Turn = 100, .Level = level});
    Sync(Player().Communication(), realm::Communication{.GuildId = guild});
  }
  static Shared<const models::Index> Opponent(const realm::Index& is) {
    auto index = Shared<models::Index>::Make();
    Sync(*index, is);
    return index;
  }
  // Makes one person of each letter, with the letter as his id, so that a page can be written as a
  // word: "bc" gives two people, b and c. Shown reads a list back in the same form.
  static std::vector<realm::Index> Named(std::string_view letters) {
    std::vector<realm::Index> people;
    for (const char letter : letters) people.push_back({.UserId = std::string(1, letter)});
    return people;
  }
  static FightingUI& Show(const FightingUI::Opponents& opponents) {
    return *GameUI::Instance().OpenNow<FightingUI>(&FightingUI::ShowFighting, opponents);
  }
  static std::string Shown(const FightingUI& screen) {
    std::string letters;
    for (int i = 0; i < screen.opponentCells.Count(); ++i) {
      const FightingOpponentCell& cell = *screen.opponentCells[i];
      // Cells out of use stay in the list but are switched off, so they must not be read as
      // people.
      if (cell.GetObject().IsActiveSelf()) letters += cell.opponentInfo->UserId();
    }
    return letters;
  }
};

}  // namespace

// Each case opens the card of one opponent and compares the button, the three hints and the effect
// of an attack. A null hint means that none of the three may be seen.
TEST_F(Fighting, OnlyEqualsCanBeFought) {
  const int64_t now = ServerNow();
  struct Case {
    const char* what;
    int level, guild;
    realm::Index other;
    bool allowed;
    Ref<Object> OpponentInfoUI::* hint;
  };
  // For a player of level 10 the levels 10 and 11 are allowed, 9 and 12 are not. The beginner
  // shares a guild with his opponent as well, yet is told about his level, so that reason goes
  // before the guild.
  const Case cases[] = {
      {"an equal", 10, 0, {.Level = 10}, true, nullptr},
      {"one higher", 10, 0, {.Level = 11}, true, nullptr},
      {"two higher", 10, 0, {.Level = 12}, false, &OpponentInfoUI::objRequireGloryLevel},
      {"one lower", 10, 0, {.Level = 9}, false, &OpponentInfoUI::objRequireGloryLevel},
      {"the same guild", 10, 4, {.GuildId = 4, .Level = 10}, false, &OpponentInfoUI::objSameGuild},
      {"a beginner",
       2,
       4,
       {.GuildId = 4, .Level = 2},
       false,
       &OpponentInfoUI::objRequireGloryLevel2},
      {"a shield", 10, 0, {.ProtectTo = now + 60, .Level = 10}, true, nullptr},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    SetPlayer(one.level, one.guild);
    int attacks = 0;
    auto* card = GameUI::Instance().OpenNow<OpponentInfoUI>(Opponent(one.other),
                                                            [&](OpponentInfoUI&) { ++attacks; });
    EXPECT_EQ(card->btnAtk->GetObject().Get<ui::Button>()->IsInteractable(), one.allowed);
    for (const auto hint :
         {&OpponentInfoUI::objRequireGloryLevel, &OpponentInfoUI::objRequireGloryLevel2,
          &OpponentInfoUI::objSameGuild}) {
      EXPECT_EQ((card->*hint)->IsActiveSelf(), hint == one.hint);
    }
    // This goes past the button, so it also runs where the button is off. The callback is expected
    // in each case but the shield's, which leaves the button on and stops the attack here, as it
    // lasts 60 seconds beyond now.
    card->DoAttack();
    EXPECT_EQ(attacks, one.other.ProtectTo > now ? 0 : 1);
    card->Close();
    world.Frame(0.02f);
  }
}

TEST_F(Fighting, ReportsOfOthersNameWhoWon) {
  const auto script = battle::ReadScript("raid");
  const std::string& winner =
      (script->IsAttackerWin() ? script->Attacker() : script->Defender()).UserName();
  for (const bool own : {false, true}) {
    // With the defender's id the player reads a report of his own battle; as "own" he is a
    // stranger to both sides.
    Sync(Player().Index(), realm::Index{.UserId = own ? script->Defender().UserId() : "own"});
    BattleReportUI::OpenOfEvent(script, own, true);
    Frames(5);
    auto& report = *world.Find<BattleReportUI>();
    const std::string told = report.achieved->Text();
    // The winner's name has to be there for a stranger and has to be absent in the player's own
    // report.
    EXPECT_EQ(told.find(winner) != told.npos, !own) << told;
    report.Close();
    Frames(40);
  }
}

TEST_F(Fighting, TurnsThatCameWhileWaitingCount) {
  // Gives the cost as the card writes it for a player who has 2 turns stored and last got one the
  // given number of seconds ago.
  const auto shown_cost = [this](int waited) {
    Sync(Player().Game(),
         realm::Game{
             .Turn = 2, .LastUpdateTurn = static_cast<int32_t>(ServerNow()) - waited, .Level = 10});
    auto* card =
        GameUI::Instance().OpenNow<OpponentInfoUI>(Opponent({.Level = 10}), [](OpponentInfoUI&) {});
    const std::string text = card->costAttack->Quanlity->Text();
    card->Close();
    world.Frame(0.02f);
    return text;
  };
  EXPECT_NE(shown_cost(60), "10") << "red: there are 2";
  // Eight times 180 seconds bring eight turns, and 2 + 8 = 10 just covers the cost, so the number
  // stands there without colour. After 60 seconds the 2 are still too few.
  EXPECT_EQ(shown_cost(8 * 180), "10");
}

TEST_F(Fighting, PagesJoinWithoutShowingAnybodyTwice) {
  FightingUI::Opponents first;
  for (const realm::Index& person : Named("cdefghijklmn")) first.push_back(Opponent(person));
  auto& screen = Show(first);
  EXPECT_EQ(Shown(screen), "cdefghijklmn");
  screen.Next();
  // The answer overlaps the list in m and n. Joined they are c to q, fifteen people, and the last
  // twelve of them stay: f to q.
  courier.Answer(realm::FetchOpponensResponse{.Opponents = Named("mnopq")});
  EXPECT_EQ(Shown(screen), "fghijklmnopq");
  screen.Prev();
  // Going back keeps the other end: b to q would be sixteen, and the first twelve, b to m, are
  // shown.
  courier.Answer(realm::FetchOpponensResponse{.Opponents = Named("bcdef")});
  EXPECT_EQ(Shown(screen), "bcdefghijklm");
  screen.Prev();
  // An empty answer means that nobody stands further up, and the page stays as it is.
  courier.Answer(realm::FetchOpponensResponse{});
  EXPECT_EQ(Shown(screen), "bcdefghijklm");
}

// Twelve stand above him, more than are seen at once.
TEST_F(Fighting, ThePlayerIsBroughtIntoView) {
  FightingUI::Opponents around;
  for (const realm::Index& person : Named("abcdefghijkl")) around.push_back(Opponent(person));
  around.push_back(Opponent({.UserId = "own"}));
  for (const realm::Index& person : Named("mnopqrstuvwx")) around.push_back(Opponent(person));
  auto& screen = Show(around);
  ASSERT_NE(screen.GetStrongerOpponent(), nullptr);
  // The stronger opponent is the one directly above the player: l, the last of the twelve.
  EXPECT_EQ(screen.GetStrongerOpponent()->Get<FightingOpponentCell>()->opponentInfo->UserId(), "l");
  const float window = screen.list->GetObject().Place().Height();
  // Cells hang below the top of the list with a negative y, so the sign is turned to compare it
  // with the scroll offset. Index 12 is the player, after a to l at 0 to 11.
  const float below = -screen.opponentCells[12]->GetObject().Place().AnchoredPosition().y;
  EXPECT_GT(screen.list->Offset().y + window, below);
  EXPECT_LT(screen.list->Offset().y, below);
}

TEST_F(Fighting, OwnAttacksAreKnownWhateverThePlayerWasCalled) {
  realm::Battle battle;
  // The id is the player's but the name is not, so a comparison by name would take this for
  // somebody else's attack.
  battle.CombatReports[1] = {
      .Id = 1, .AttackerId = "own", .AttackerName = "An earlier name", .DefenderName = "Thanh"};
  Sync(Player().Battle(), battle);
  auto& screen = Show({});
  EXPECT_NE(screen.reportText->Text().find("Thanh"), std::string::npos);
}

TEST_F(Fighting, AReportLeavesThePageThatIsRead) {
  auto& screen = Show({Opponent({.UserId = "a"}), Opponent({.UserId = "b"})});
  Frames(2);
  realm::Battle battle;
  battle.CombatReports[1] = {.Id = 1, .AttackerId = "c", .AttackerName = "Trần Lam"};
  Sync(Player().Battle(), battle);
  // The screen is already open here, so the change has to be published to reach it.
  PlayerModel::Instance().PublishTrackedData();
  Frames(2);
  EXPECT_NE(screen.reportText->Text().find("Trần Lam"), std::string::npos);
  // The new report must not make the screen fetch its opponents again, as that could move the page
  // under the reader.
  EXPECT_TRUE(courier.asked.empty());
  EXPECT_EQ(Shown(screen), "ab");
}

TEST_F(Fighting, AFullListAsksNobody) {
  realm::Activity activity;
  for (int i = 0; i < 31; ++i) {
    activity.BookmarkedOpponents.push_back(fmt::to_string(i));
    activity.BookmarkedOpponents.push_back("Người " + fmt::to_string(i));
  }
  // Bookmarks are a flat list of id and name in turn. The odd entry at the end must not count, so
  // 63 entries are 31 people.
  activity.BookmarkedOpponents.push_back("half a pair");
  Sync(Player().Activity(), activity);
  BlackListUI::OpenBookmarks();
  for (int i = 0; i < 40; ++i) world.Frame(0.02f);
  auto* list = world.Find<BlackListUI>();
  ASSERT_TRUE(list);
  EXPECT_EQ(list->currentCount->Text(), "31/30");
  list->inputNewUser->SetValue("31");
  list->AddBlacklist();
  EXPECT_TRUE(courier.asked.empty());
  // 58 entries are 29 people, one below the limit of 30, and now the request goes out. The model
  // is renewed before the shorter list is synced, so nothing of the longer one remains.
  activity.BookmarkedOpponents.resize(58);
  SetPlayer(10, 0);
  Sync(Player().Activity(), activity);
  list->AddBlacklist();
  EXPECT_EQ(courier.asked.size(), 1u);
}
