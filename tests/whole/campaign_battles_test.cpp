/*
 * Fights battles of the campaign through a local realm and looks at the scripts that come back.
 * The realm is first told where the player stands, then the client sends the request with an army
 * made here, and the callback checks the script or shows it. The tests cover the defenders along
 * the campaign, the chance of a trained strategy, and a reward that has to wait until the battle
 * on the screen is over.
 */
#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "battle/playback/script.h"
#include "data/player/player_model.h"
#include "data/rules/army.h"
#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "framework/common_ui/game_ui.h"
#include "messages/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "platform/ui/input.h"
#include "platform/view/look.h"
#include "session/requests/fights.h"
#include "support/formations.h"
#include "tables/battles.h"

namespace {

// Takes the heroes and their places from the player's own PVP force 0, but the numbers of soldiers
// are fixed here and not read from his stock.
ForceData Army() {
  std::map<int32_t, int64_t> soldiers{{2, 100'000}, {3, 100'000}, {5, 100'000}};
  const PlayerModel& player = PlayerModel::Instance();
  return DataHelper::MakeForceData(DataHelper::RecordsOf(army::GetPVPForce(0, player)),
                                   player.Heroes().Heroes_().Values(), soldiers);
}

// Gives the player 300 turns and sets which force of the castle he faces. Doubled braces are fmt's
// way to write one: castle 1 and force 0 end in "Castle": {"Campaign": {"1": {"FightingIndex":
// 0}}}.
void StandBefore(const LocalRealm& realm, int32_t castle, int32_t force) {
  realm.Tell(fmt::format(R"(player {} {{"Game": {{"Turn": 300}}, )"
                         R"("Castle": {{"Campaign": {{"{}": {{"FightingIndex": {}}}}}}}}})",
                         Player().Index().UserId(), castle, force));
}

}  // namespace

// Whoever guards a castle of the campaign can be shown in a battle: he has a rear and a centre. The
// player's men are as keen as his camp says.
TEST(CampaignBattles, CanAllBeShown) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const ForceData army = Army();
  for (const tables::PvECastleInfo& castle : tables::PvECastleInfo::mapInfo) {
    if (castle.CampForces.empty()) continue;  // nobody to fight
    const auto last = static_cast<int32_t>(castle.CampForces.size()) - 1;
    // First, middle and last: of five forces these are 0, 2 and 4. A castle with a single force is
    // fought three times at 0.
    for (const int32_t force : {0, last / 2, last}) {
      SCOPED_TRACE(fmt::format("castle {}, force {}", castle.id, force));
      StandBefore(realm, castle.id, force);
      // Empty means no answer yet, false a refusal or a defender who cannot be shown; so the wait
      // ends in both cases and the check after it tells them apart from silence.
      std::optional<bool> shown;
      NET_PvE(castle.id, army, force, 0, [&](const auto& reply) {
        shown = reply->Success() && battle::IsDefenderValid(*reply->Script);
        if (!*shown) return;
        EXPECT_EQ(reply->Script->AttNhietHuyet(), Player().Game().NhietHuyet());
        ExpectOneBlock(reply->Script->DefenderArmy());
      });
      ASSERT_TRUE(player.RunUntil([&] { return shown.has_value(); }));
      EXPECT_TRUE(*shown);
    }
  }
}

// Whoever looks at a leader's page knows how often his strategy works in battle.
TEST(CampaignBattles, ChancesAreThoseOfTheLeadersPages) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  constexpr int32_t kFalseRetreat = 4, kTrained = 3;
  // Builds one JSON member for each hero, with a comma before all but the first, so that whoever
  // fights has the same strategy at the same level.
  std::string heroes;
  for (const auto& [id, hero] : Player().Heroes().Heroes_()) {
    heroes +=
        fmt::format(R"({}"{}": {{"Strategy": {{"Slot1": {}}}, "StrategyLevel": {{"Slot1": {}}}}})",
                    heroes.empty() ? "" : ", ", id, kFalseRetreat, kTrained);
  }
  realm.Tell(fmt::format(R"(player {} {{"Heroes": {{"Heroes_": {{{}}}}}}})",
                         Player().Index().UserId(), heroes));
  // The stored level counts from 0 and the chance from 1: a stored 3 has the chance of 4. It must
  // exceed that of level 1, or a level that is ignored would go unnoticed.
  const int32_t trained = DataHelper::StrategyChance(kFalseRetreat, kTrained + 1);
  EXPECT_GT(trained, DataHelper::StrategyChance(kFalseRetreat, 1));
  int used = 0;
  for (int battle = 0; battle < 5; ++battle) {
    StandBefore(realm, 1, 0);
    bool fought = false;
    NET_PvE(1, Army(), 0, 0, [&](const auto& reply) {
      // Set before the checks, so that a refusal shows as a failed reply and not as a wait without
      // end.
      fought = true;
      ASSERT_TRUE(reply->Success());
      for (const auto* step :
           {&reply->Script->Step1(), &reply->Script->Step2(), &reply->Script->Step5()}) {
        for (const battle::Turn* turn : battle::SoundTurns(*reply->Script, *step)) {
          // The defender's leaders have not been given this level, so their turns say nothing
          // about it.
          if (!battle::IsByAttacker(*turn) || !turn->ContainsKey(battle::key::Chance)) continue;
          ++used;
          EXPECT_EQ((*turn)[battle::key::Chance], trained);
        }
      }
    });
    ASSERT_TRUE(player.RunUntil([&] { return fought; }));
  }
  // Without a single use in the five battles the comparison above would never have run.
  EXPECT_GT(used, 0);
}

// The battle would go on unseen behind it.
TEST(CampaignBattles, AreSeenToTheEndBeforeWhatTheRebelsLeft) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto is_in = [&](GameFlow::GameState state) {
    return player.RunUntil([=] { return GameFlow::Instance().CurrentState() == state; });
  };
  const auto reward = [] {
    return GameUI::Instance().GetLoadedUI("UI/BinhLoanAttackBossRewardUI") != nullptr;
  };
  StandBefore(realm, 1, 0);
  NET_PvE(1, Army(), 0, 0, [](const auto& reply) { ShowBattle(reply->Script, false); });
  ASSERT_TRUE(is_in(GameFlow::Battle));
  realm.Tell(R"(push 196 BinhLoanFinishedResponse {"IsWin": true, "Reward": {"Title": "Thắng"}})");
  // Two seconds in which the reward could show itself, were it not held back.
  player.Run(2);
  EXPECT_FALSE(reward());
  ui::Input::Instance().PressKey(ui::Key::Back);
  ASSERT_TRUE(is_in(GameFlow::Home));
  EXPECT_TRUE(player.RunUntil(reward));
}
