/*
 * Plays the arena from the client's side against a realm started for the test. One test registers,
 * challenges with a restart of the realm halfway and reads back the reports; the other goes
 * through the final and compares champion, rewards and replayed battles. Replies come later
 * through callbacks, so these set a captured flag or string and the client runs until it is set.
 */
#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "calls/arena.h"
#include "data/live/arena.h"
#include "data/player/server_clock.h"
#include "messages/arena.h"
#include "messages/fights.h"
#include "models/arena.h"
#include "models/fights.h"
#include "platform/view/look.h"
#include "session/requests/events.h"
#include "session/requests/fights.h"
#include "support/formations.h"

// Also when the realm has ended meanwhile: no later fight takes the place of an earlier one.
TEST(Arena, RemembersItsFights) {
  constexpr int kFights = 4;
  LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // Looked up anew at each use, so that nothing points into the model from before the restart.
  const auto own = []() -> const models::Arena& { return Player().Battle().Arena(); };
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_ArenaRegister(told); }));
  constexpr float kToTheGroups = 90;
  player.Sleep(static_cast<float>(own().FinishedRegisterAt() - ServerNow()) + kToTheGroups);
  for (int fight = 0; fight < kFights; ++fight) {
    // With four fights this comes before the third: two reports must outlive the restart, two are
    // added after it.
    if (fight == kFights / 2) {
      realm.Restart();
      ClientSettings::Instance().ServerListAPI = realm.ServerList();
      player.Start();
    }
    ASSERT_EQ(player.Play(), "castle");
    // Puts the next permitted challenge at 0, long past, so that the coming fight need not wait.
    realm.Tell(fmt::format(R"(player {} {{"Battle": {{"Arena": {{"CanChallengeAt": 0}}}}}})",
                           Player().Index().UserId()));
    bool fought = false;
    NET_ArenaChallenge([&fought](const auto& reply) { fought = reply->Success(); });
    ASSERT_TRUE(player.RunUntil([&fought] { return fought; }));
  }
  int attacks = 0;
  for (const auto& [id, report] : own().ChallengeReports()) {
    std::string defender;
    // A refused script leaves the name empty, and the wait below then fails.
    NET_ArenaLoadDuelScript(0, 0, report.AttackerId(), id, [&defender](const auto& reply) {
      if (!reply->Success()) return;
      defender = reply->Script->Defender().UserId();
      ExpectNoMoreThanPlayersLead(reply->Script->DefenderArmy(), reply->Script->DefenderHeroes());
    });
    EXPECT_TRUE(player.RunUntil([&defender] { return !defender.empty(); }));
    EXPECT_EQ(defender, report.DefenderId());
    // A report in which someone else attacked is checked like the others but does not count.
    attacks += report.AttackerId() == Player().Index().UserId() ? 1 : 0;
  }
  EXPECT_EQ(attacks, kFights);
}

TEST(Arena, GoesOnToItsChampion) {
  constexpr int32_t kFinal = 1;
  const LocalRealm realm(REALM_PROGRAM, "finalist");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto fetch = [](const auto& told) { NET_FetchArena(0, told, true); };
  ASSERT_TRUE(player.Ask(fetch));
  const auto last = []() -> const models::ArenaDuel& { return live::ArenaSession()->Round2()[0]; };
  const std::string id = Player().Index().UserId();
  ASSERT_TRUE(last().TeamA() == id || last().TeamB() == id);
  EXPECT_TRUE(
      player.Ask([&](const auto& told) { NET_ArenaVote(id, kFinal, last().Id(), 0, told); }));
  EXPECT_TRUE(
      player.Ask([&](const auto& told) { NET_ArenaActiveMorale(id, kFinal, last().Id(), told); }));

  const models::Arena& own = Player().Battle().Arena();
  player.Sleep(static_cast<float>(own.FinishedRound2At() - ServerNow()) + 1);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(player.Ask(fetch));
  const bool won = live::ArenaSession()->Champion() == id;
  EXPECT_EQ(live::ArenaSession()->Champion(), last().Winner());
  EXPECT_EQ(own.ChampionCount(), won ? 1 : 0);
  // Coins are expected for winning the final or for being the lucky voter; without either there
  // must be none.
  EXPECT_EQ(own.DailyCoinFromVote() > 0, won || live::ArenaSession()->LuckyVoter() == id);
  int victories = 0;  // as the four battles of the duel show them
  for (int32_t fight = 0; fight < 4; ++fight) {
    bool seen = false;
    NET_ArenaLoadDuelScript(last().Id(), fight, "", 0, [&](const auto& reply) {
      seen = reply->Success();
      if (!seen) return;
      const models::FightingScript& script = *reply->Script;
      const bool a_attacks = script.Attacker().UserId() == last().TeamA();
      // Counts for team A on whichever side it fought: if A defends (false) and the attacker loses
      // (false), the two are equal and A has won.
      victories += script.IsAttackerWin() == a_attacks ? 1 : 0;
    });
    EXPECT_TRUE(player.RunUntil([&seen] { return seen; }));
  }
  EXPECT_EQ(victories, last().TeamAWin());
}
