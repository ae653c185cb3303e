/*
 * Plays the server of a boss fight: it sends the boss's states one after another, runs frames
 * between them, and checks what the open window shows of hit points, buttons and dialogs. A test
 * copies the fixture's `boss`, changes the copy and hands it to Tell, which sends the difference
 * and remembers the new state. The last tests check how troops are filled, which rewards fly and
 * when the spoils' window opens.
 */
#include "messages/boss.h"
#include "data/live/binh_loan.h"
#include "data/player/player_model.h"
#include "data/rules/forces.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "models/battle.h"
#include "models/boss.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "platform/core/clock.h"
#include "platform/ui/button.h"
#include "platform/view/templates.h"
#include "realm/models/battle.h"
#include "realm/models/boss.h"
#include "realm/models/heroes.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "wars/binhloan/binh_loan_dialogs.h"
#include "wars/binhloan/binh_loan_ui.h"

namespace {

// A boss who has stood for a while, and a player who looks at him.
struct Boss : FeatureFixture {
  Boss() {
    // Tell merges into this session, so it must exist first. A new one for each test keeps the
    // boss of the test before out of it.
    live::BinhLoanSession() = Shared<models::BossBinhLoanSession>::Make();
    Fill(Player().Game(), realm::Game{}, realm::Game{.Soldiers = {.Infantry = 500}});
    Tell({.Id = 3,
          .HealOfBoss = 2000,
          .MaxHp = 2000,
          .StartAt = kNow - 60,
          .ExpiredAt = kNow + 600});
  }

  void Tell(const realm::BossBinhLoanSession& now) {
    // The first state goes whole and later ones as changes, so the blob must be made before `boss`
    // is replaced.
    const wire::Bytes blob = told_ ? realm::Blob(boss, now) : realm::Blob(now);
    told_ = true;
    boss = now;
    PlayerModel::Instance().Merge(*live::BinhLoanSession(), wire::Value(blob));
  }
  BinhLoanTabEvent& Open() {
    auto& window = *GameUI::Instance().OpenNow<BinhLoanUI>();
    Run(0.1f);
    return *window.GetObject().GetBelow<BinhLoanTabEvent>();
  }
  // Frames of 0.01 seconds: Run(0.1f) is about ten of them.
  void Run(float seconds) {
    for (float passed = 0; passed < seconds; passed += 0.01f) world.Frame(0.01f);
  }

  realm::BossBinhLoanSession boss;

 private:
  bool told_ = false;
};

// The bar holds a share from 0 to 1, and 2000 is the MaxHp of each boss told here.
float Hp(const BinhLoanTabEvent& tab) {
  return tab.health->bossHP->Value() * 2000;
}

}  // namespace

TEST_F(Boss, HitPointsRunDownBlowByBlow) {
  BinhLoanTabEvent& tab = Open();
  EXPECT_FLOAT_EQ(Hp(tab), 2000);
  realm::BossBinhLoanSession struck = boss;
  struck.HealOfBoss = 1000;
  // The named blows make 180 of the 1000 lost, so the bar drops at once to 1180 and then takes
  // them in turn: 1080, 1030, 1000.
  struck.DecBossHp = {100, 50, 30};
  Tell(struck);
  Run(0.05f);
  EXPECT_NEAR(Hp(tab), 1080, 1) << "all that was lost before is shown at once";
  Run(0.15f);
  EXPECT_NEAR(Hp(tab), 1030, 1);
  Run(0.15f);
  EXPECT_NEAR(Hp(tab), 1000, 1);
  EXPECT_EQ(tab.health->hpBar->GetColor(), tab.health->hpColor50) << "half, not more than half";
  realm::BossBinhLoanSession quiet = struck;
  quiet.HealOfBoss = 700;
  quiet.DecBossHp = {};
  Tell(quiet);
  Run(0.05f);
  EXPECT_NEAR(Hp(tab), 700, 1) << "also when no blow is named";
  struck.HealOfBoss = 190;
  // 190 + 810 is 1000, from where the single blow leads down to 190 of 2000, or 9.5 percent, and
  // so to the colour for the last tenth.
  struck.DecBossHp = {810};
  Tell(struck);
  Run(0.05f);
  EXPECT_EQ(tab.health->hpBar->GetColor(), tab.health->hpColor10);
}

TEST_F(Boss, AFightThatIsOverStaysAsItEnded) {
  BinhLoanTabEvent& tab = Open();
  const auto may_attack = [&] {
    return tab.btnAttack->GetObject().Get<ui::Button>()->IsInteractable();
  };
  EXPECT_TRUE(may_attack());
  // He must wait 90 more seconds, so attacking opens the dialog for skipping the wait. It has to
  // close by itself when the boss falls.
  Fill(Player().Battle(), realm::Battle{}, realm::Battle{.Binhloan = {.AtkCooldownAt = kNow + 90}});
  tab.AttackBoss();
  Run(0.5f);
  EXPECT_NE(world.Find<BinhLoanSkipAttackCooldownUI>(), nullptr);
  realm::BossBinhLoanSession fallen = boss;
  fallen.HealOfBoss = 0;
  fallen.FinishedAt = kNow;
  fallen.SpawnerName = "Lê Sơn";
  Tell(fallen);
  Run(0.5f);
  EXPECT_EQ(world.Find<BinhLoanSkipAttackCooldownUI>(), nullptr) << "nobody is left to be attacked";
  EXPECT_FALSE(may_attack());
  EXPECT_TRUE(tab.objEventEnded->GetObject().IsActiveSelf());
  // The next boss has already begun, but whoever saw the last one fall keeps that end in view,
  // with the name of its spawner.
  Tell({.Id = 4, .HealOfBoss = 2000, .MaxHp = 2000, .StartAt = kNow - 1, .SpawnerName = "Hồ Vân"});
  Run(0.5f);
  EXPECT_FALSE(may_attack());
  EXPECT_NE(tab.spawnerBossText->Text().find("Lê Sơn"), std::string::npos);
}

TEST_F(Boss, WhoComesAfterAFightSeesTheNextOne) {
  realm::BossBinhLoanSession gone = boss;
  // This fight was over before the window opened, so unlike above the window moves on to the next
  // boss: first it waits for him, then lets the player attack.
  gone.FinishedAt = kNow - 1;
  Tell(gone);
  BinhLoanTabEvent& tab = Open();
  EXPECT_TRUE(tab.objEventEnded->GetObject().IsActive());
  Tell({.Id = 4, .HealOfBoss = 2000, .MaxHp = 2000, .StartAt = kNow + 60});
  Run(0.1f);
  EXPECT_TRUE(tab.objGroupWaiting->IsActive());
  Tell({.Id = 4, .HealOfBoss = 2000, .MaxHp = 2000, .StartAt = kNow - 1});
  Run(0.1f);
  EXPECT_TRUE(tab.btnAttack->GetObject().IsActive());
  EXPECT_FALSE(tab.objEventEnded->GetObject().IsActive());
}

TEST_F(Boss, OnceHeIsGoneItIsSaidWhenHeMayReturn) {
  // The player's battle names a time to return but no blow, so the window tells of the return and
  // offers no spoils.
  Fill(Player().Battle(), realm::Battle{},
       realm::Battle{.Binhloan = {.ActivateStartAt = kNow + 900}});
  BinhLoanTabEvent& tab = Open();
  realm::BossBinhLoanSession gone = boss;
  gone.FinishedAt = kNow;
  Tell(gone);
  Run(0.5f);
  EXPECT_TRUE(tab.mayReturn[1]->GetObject().IsActive());
  EXPECT_FALSE(tab.btnSpoils->IsActive()) << "he has struck no blow";
}

// In the order in which they were drawn up, however many their leaders could have.
TEST_F(Boss, TroopsAreServedInTheirOrder) {
  constexpr int32_t kFoot = 2;
  realm::Battle army;
  int32_t role = 0;
  for (const int32_t wanted : {800, 500, 100}) {
    army.PvpAtkForce1[role] = {
        .LeaderId = role + 1, .SoldierType = kFoot, .DeployedSoldiers = wanted, .Role = role};
    ++role;
  }
  // Leader 99 is not among the heroes below, and his men are of another kind than the first three
  // troops.
  army.PvpAtkForce1[3] = {.LeaderId = 99, .SoldierType = 1, .DeployedSoldiers = 5, .Role = 3};
  realm::Heroes heroes;
  for (int32_t id = 1; id <= 3; ++id) {
    heroes.Heroes_[id] = {.Id = id, .Attributes = {.Soldiers = 700}};
  }
  Fill(Player().Battle(), realm::Battle{}, army);
  Fill(Player().Heroes(), realm::Heroes{}, heroes);
  // The state before is the one that the fixture has sent, so that the difference fits what the
  // model holds.
  Fill(Player().Game(), realm::Game{.Soldiers = {.Infantry = 500}},
       realm::Game{.Soldiers = {.Peasant = 50, .Infantry = 1000}});
  std::vector<std::pair<int, int>> served;  // leader, soldiers
  for (const auto& [at, troop] : BinhLoanTabEvent::RefreshAttackForce()) {
    served.emplace_back(troop[DataHelper::troop::kLeaderId],
                        troop[DataHelper::troop::kDeployedSoldiers]);
  }
  // Of 1000 men the first asks for 800 but can lead 700; the second gets the 300 left of his 500.
  // Nobody remains for the third, who loses his leader too. The fourth loses his unknown leader
  // but keeps his 5 men, as 50 of their kind are there.
  EXPECT_EQ(served, (std::vector<std::pair<int, int>>{{1, 700}, {2, 300}, {0, 0}, {0, 5}}));
}

TEST_F(Boss, RewardsThatCanBeSeenFlyInTheirOrder) {
  realm::Gift earned;
  earned.Resources = {{0, {4, 500}}, {1, {7, 1}}, {2, {48, 20}}};
  earned.Items = {{0, {22, 1}}, {1, {60, 1}}};
  auto gift = Shared<models::Gift>::Make();
  realm::Fill(*gift, earned);
  // Five rewards go in and three entries come out: those that can't be seen are left out and leave
  // no gap.
  EXPECT_EQ(RewardFlight::SampleRewardByReward(*gift), (std::vector{0, 2, 5}));
}

TEST_F(Boss, NoSpoilsNoWindow) {
  const auto end = [this](const char* title) {
    const auto push = std::make_shared<BinhLoanFinishedResponse>();
    push->Reward = Shared<models::Gift>::Make();
    // With an empty title the gift stays as it was made, with nothing in it.
    if (*title) push->Reward->Sync(wire::Value(realm::Blob(realm::Gift{.Title = title})), nullptr);
    HearThatItIsOver(push);
    Run(0.1f);
    return ui_->GetLoadedUI("UI/BinhLoanAttackBossRewardUI") != nullptr;
  };
  // The empty gift must come first, since a window opened by the other would still be loaded and
  // be found here.
  EXPECT_FALSE(end(""));
  EXPECT_TRUE(end("Thắng"));
}
