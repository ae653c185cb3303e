/*
 * Checks how heroes are drawn up into armies, from the rules of ForceDraft and battle::Filled to
 * the screens that edit, fill and send a force. Tests change the fixture's server-side state (own,
 * game, heroes) and call Show(), which carries it into PlayerModel, where the helpers and screens
 * read it. Drafts are tested as plain values. Screen tests open a dialog through GameUI, let
 * frames pass, find rows and questions in world, and act as the player would. Where a request goes
 * to the server, it waits in courier.asked until the test answers or refuses it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "battle/formation/setup_activity_formation_ui.h"
#include "battle/formation/setup_attack_ui.h"
#include "battle/formation/setup_battle_formation_ui.h"
#include "battle/formation/setup_defense_ui.h"
#include "battle/formation/setup_formation_position_ui.h"
#include "battle/formation/setup_formation_soldier_ui.h"
#include "battle/formation/setup_formation_strategy_ui.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/text/unicode.h"
#include "platform/view/templates.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "tables/rules.h"
#include "texts/battle.h"
#include "texts/city.h"

using namespace DataHelper::troop;
using battle::ForceDraft;

namespace {

// Peasants are type 1, written as a plain number in most tests. An elephant counts for five men,
// so a leader of 1000 takes at most 200 of them.
constexpr int32_t kFoot = 2, kArchers = 3, kElephants = 4;

// Seven heroes of whom number 1 is the strongest; each leads a thousand men.
struct Armies : FeatureFixture {
  // Sets up the same start for each test: all seven places open, a camp of four kinds and seven
  // heroes. Power falls with the id (999, 998, down to 993), so "strongest first" is the same as
  // ascending id. A test that needs something else overwrites the fields and calls Show() again.
  Armies() {
    own.SoldierLevel = {.Peasant = 1, .Infantry = 3, .Archers = 2, .FlailElephant = 1};
    own.UnlockRole = {1, 1, 1, 1, 1, 1, 1};
    game.Soldiers = {.Peasant = 300, .Infantry = 5000, .Archers = 1500, .FlailElephant = 400};
    for (int32_t id = 1; id <= 7; ++id) {
      heroes.Heroes_[id] = {.Id = id,
                            .Level = 10,
                            .Generalissimo = {.Slot1 = 11},  // of foot soldiers
                            .Power = 1000 - id,
                            .Attributes = {.Soldiers = 1000}};
    }
    index = {.UserId = "1", .KingdomId = 1};
    Show();
  }

  // Brings the player model to the state in the public fields. Fill gets the state shown last
  // beside the new one, so the copies in shown_* may be renewed only after the fills; renewed
  // earlier, old and new would be equal. The index is compared with an empty one each time. A
  // change to own, game or heroes stays unseen until this is called.
  void Show() {
    PlayerModel& player = PlayerModel::Instance();
    Fill(player.Battle(), shown_own_, own);
    Fill(player.Game(), shown_game_, game);
    Fill(player.Heroes(), shown_heroes_, heroes);
    Fill(player.Index(), realm::Index(), index);
    player.PublishTrackedData();
    shown_own_ = own;
    shown_game_ = game;
    shown_heroes_ = heroes;
  }

  // Takes heroes from the player model, not from the field heroes, so a changed hero is seen here
  // only after Show(). Ids run from 1, hence count is also the highest id returned.
  static battle::Heroes Serving(int count) {
    battle::Heroes serving;
    for (const auto& [id, hero] : Player().Heroes().Heroes_()) {
      if (id <= count) serving.emplace_back(hero);
    }
    return serving;
  }
  // Must hold the same numbers as game.Soldiers in the constructor, since drafts are given this
  // camp while some screens read the model.
  static battle::Soldiers Camp() {
    return {{1, 300}, {kFoot, 5000}, {kArchers, 1500}, {kElephants, 400}};
  }
  // Gives a draft of empty armies with the first one on view; armies must be at least 1 for that
  // index to exist.
  static ForceDraft Draft(int count, int armies = 1) {
    return {std::vector<ForceData>(static_cast<size_t>(armies)), 0, Serving(count), Camp()};
  }
  // The hero must be among the chosen, for the result of Find is dereferenced unchecked. What
  // comes back is a copy: later changes of the draft don't reach it, and changing it does nothing
  // until it is handed to Place.
  static battle::Troop TroopOf(const ForceDraft& draft, int32_t hero) {
    return *draft.Chosen().Find(hero);
  }

  // For tests that confirm the same dialog several times and go on reading it afterwards.
  template <class Screen>
  Screen& Stay(Screen* dialog) {
    DialogAnim::Of(*dialog).SetClose(true);
    return *dialog;
  }

  // The state as the server would have it. Edit these, then call Show().
  realm::Battle own;
  realm::Game game;
  realm::Heroes heroes;
  realm::Index index;

 private:
  // What the model was last filled with, needed by the next Fill as the old state.
  realm::Battle shown_own_;
  realm::Game shown_game_;
  realm::Heroes shown_heroes_;
};

}  // namespace

TEST_F(Armies, FewHeroesGuardSupplyAndCentreFirst) {
  // Maps the number of heroes to the roles expected in order of hero id. Role 3 is the supply, 4
  // to 6 are the centre and 0 is the vanguard. With three heroes the strongest goes to 0, the next
  // to 3 and the last to 4, so places are decided by the number of heroes first and then handed
  // out in ascending order.
  const std::map<int, std::vector<int32_t>> roles = {
      {1, {3}}, {2, {3, 4}}, {3, {0, 3, 4}}, {4, {0, 1, 3, 4}}, {7, {0, 1, 2, 3, 4, 5, 6}}};
  for (const auto& [count, expected] : roles) {
    ForceDraft draft = Draft(count);
    draft.Auto();
    std::vector<int32_t> placed;
    for (const auto& [hero, troop] : draft.Chosen()) {
      placed.push_back(troop[kRole]);
      // Roles 1 to 3 start with tactic 1, the others with 0.
      EXPECT_EQ(troop[kTactic], troop[kRole] >= 1 && troop[kRole] <= 3 ? 1 : 0);
    }
    EXPECT_EQ(placed, expected) << count << " heroes, the strongest first";
  }
}

// Men are moved between camp and troops, and none is made.
TEST_F(Armies, NobodyLeadsMoreThanThereAre) {
  // Two armies, so that the end of the test can turn to the second and find the camp untouched by
  // the first.
  ForceDraft draft = Draft(6, 2);
  draft.Auto();
  EXPECT_EQ(TroopOf(draft, 1)[kDeployedSoldiers], 1000);
  // Three leaders ahead of them can take 1000 each of the 5000 foot soldiers; the remaining 2000
  // are shared by three, which makes about 667.
  for (const int32_t hero : {4, 5, 6}) {  // supply and centre fight as one
    EXPECT_EQ(TroopOf(draft, hero)[kSoldierType], kFoot);
    EXPECT_NEAR(TroopOf(draft, hero)[kDeployedSoldiers], 667, 1) << "the front has chosen first";
  }

  // Place names the whole order anew: hero 3, who isn't in the map, loses his role but stays among
  // the chosen, which is why TroopOf can still find him.
  draft.Place({{3, TroopOf(draft, 1)}, {4, TroopOf(draft, 2)}, {5, TroopOf(draft, 6)}});
  EXPECT_EQ(TroopOf(draft, 3)[kRole], ForceDraft::kNowhere);
  EXPECT_EQ(TroopOf(draft, 6)[kSoldierType], kFoot) << "the centre fights as one";

  const int32_t camp_kind = TroopOf(draft, 1)[kSoldierType];
  // Giving elephants to one leader of the centre changes the others there as well. Hero 6 gets his
  // full 200, since 1000 / 5 = 200 and the camp has 400 - 150 = 250 left.
  draft.SetSoldiers(2, kElephants, 150);
  EXPECT_EQ(TroopOf(draft, 6)[kDeployedSoldiers], 200) << "an elephant counts for five men";
  EXPECT_EQ(TroopOf(draft, 1)[kSoldierType], camp_kind)
      << "the supply guards its camp with its own";
  draft.MarchTogether(kElephants);
  const auto expect_elephants = [&](const std::map<int32_t, int>& counts, const char* why) {
    for (const auto& [hero, count] : counts) {
      EXPECT_EQ(TroopOf(draft, hero)[kSoldierType], kElephants) << why;
      EXPECT_NEAR(TroopOf(draft, hero)[kDeployedSoldiers], count, 1) << why;
    }
  };
  // Hero 1 joins with what is over: 400 - 150 - 200 = 50. The numbers the others already have stay
  // as they are.
  expect_elephants({{1, 50}, {2, 150}, {6, 200}}, "nobody loses what he was given");
  // Now 190 + 200 are taken and just 10 elephants would be over for the supply. That is too few to
  // march with, so TooFewToMarch reports the whole stock of 400, and MarchTogether divides it
  // evenly: 400 / 3 = 133.
  draft.SetSoldiers(1, kFoot, 500);
  draft.SetSoldiers(2, kElephants, 190);
  EXPECT_EQ(draft.TooFewToMarch(kElephants), 400) << "and he is told that they must share";
  draft.MarchTogether(kElephants);
  expect_elephants({{1, 133}, {2, 133}, {6, 133}}, "but nobody goes with a handful");

  // The supply gets tactic 2 before it is placed again. From then on a new kind for the centre no
  // longer pulls it along, so hero 1 keeps his elephants while hero 2 changes to archers.
  battle::Troop camp = TroopOf(draft, 1);
  camp[kTactic] = 2;
  draft.Place({{3, camp}, {4, TroopOf(draft, 2)}});
  draft.SetSoldiers(2, kArchers, 100);
  EXPECT_EQ(TroopOf(draft, 1)[kSoldierType], kElephants) << "who defends the camp chooses himself";

  // No hero has the id 0. What is free together with what the troops hold must give the camp back
  // exactly, after all the changes above.
  battle::Soldiers all = draft.FreeFor(0);
  for (const auto& [hero, troop] : draft.Chosen())
    all[troop[kSoldierType]] += troop[kDeployedSoldiers];
  EXPECT_EQ(all, Camp());

  // Each army is counted against the full camp by itself, so the men of the first are free again
  // for the second.
  draft.Turn(1);  // marches another day
  EXPECT_EQ(draft.FreeFor(0), Camp());
}

// Who can have a thousand men gets those of his first command, unless there are more of others.
TEST_F(Armies, DrawingUpFollowsTheLeadersCommands) {
  // Each case gives one hero a camp and expects the kind and number he draws. In "large ones" 200
  // elephants weigh 1000 men and beat 900 peasants. In "others alike" peasants and archers could
  // both fill him up, and archers win. In "few peasants" he keeps to his 5 peasants although 900
  // archers wait, so the larger number doesn't win over peasants whom he prefers.
  const struct {
    const char* when;
    int32_t foot_level;  // 0: he prefers peasants
    battle::Soldiers camp;
    int32_t type, count;
  } cases[] = {
      {"as many", 3, {{1, 5000}, {kFoot, 1000}, {kArchers, 5000}}, kFoot, 1000},
      {"fewer", 3, {{1, 0}, {kFoot, 400}, {kArchers, 900}}, kArchers, 900},
      {"others alike", 3, {{1, 5000}, {kFoot, 0}, {kArchers, 5000}}, kArchers, 1000},
      {"large ones", 3, {{1, 900}, {kFoot, 800}, {kElephants, 200}}, kElephants, 200},
      {"few peasants", 0, {{1, 5}, {kArchers, 900}}, 1, 5},
      {"no peasants", 0, {{1, 0}, {kArchers, 900}}, kArchers, 900},
  };
  for (const auto& [when, foot_level, camp, type, count] : cases) {
    SCOPED_TRACE(when);
    // The level decides whether he may prefer foot soldiers at all, and the draft reads it from
    // the model, hence Show() before the draft is made.
    own.SoldierLevel.Infantry = foot_level;
    Show();
    ForceDraft draft({{}}, 0, Serving(1), camp);
    draft.Auto();
    EXPECT_EQ(TroopOf(draft, 1)[kSoldierType], type);
    EXPECT_EQ(TroopOf(draft, 1)[kDeployedSoldiers], count);
  }
}

TEST_F(Armies, NobodyIsDrawnUpWithoutMen) {
  // Camps too small for seven leaders of 1000: one kind that doesn't suffice, a few peasants
  // beside 1000 foot soldiers, and two elephants beside many peasants. A hero for whom nothing is
  // left must be missing from the chosen rather than stand there with zero men.
  for (const battle::Soldiers& camp :
       {battle::Soldiers{{kFoot, 1500}}, {{1, 40}, {kFoot, 1000}}, {{1, 3000}, {kElephants, 2}}}) {
    ForceDraft draft({{}}, 0, Serving(7), camp);
    draft.Auto();
    std::set<int32_t> of_centre;
    for (const auto& [hero, troop] : draft.Chosen()) {
      EXPECT_GT(troop[kDeployedSoldiers], 0) << hero;
      // Roles from kSupply upwards are the supply and the centre. The set must end with one kind,
      // which also proves that somebody stands there.
      if (troop[kRole] >= kSupply) of_centre.insert(troop[kSoldierType]);
    }
    EXPECT_EQ(of_centre.size(), 1u);
  }
}

// No archers are left: whoever changes one army loses neither the others' plans nor its own.
TEST_F(Armies, PlansOutliveTheirSoldiers) {
  // The values are positional, in the order that kLeaderId, kSoldierType, kRole and the other
  // indices expect.
  const auto troop = [](int32_t leader, int32_t type, int32_t role) {
    return battle::Troop{0, leader, 0, type, 3, 500, 500, role, 1, 0};
  };
  const ForceData planned = {
      {3, troop(1, kFoot, 3)}, {4, troop(2, kFoot, 4)}, {0, troop(3, kArchers, 0)}};
  // Makes a fresh draft for each use, so that the unchanged one and the changed one start from the
  // same plans. The camp has fewer foot soldiers (800) than one army plans (1000) and no archers.
  const auto draft = [&] {
    return ForceDraft({planned, planned}, 0, Serving(6), {{1, 300}, {kFoot, 800}, {kArchers, 0}});
  };
  EXPECT_EQ(draft().Finished(), (std::vector{planned, planned})) << "nothing was changed";

  ForceDraft changed = draft();
  // Hero 3 is left out of the chosen for want of archers, yet his plan is kept aside and comes
  // back from Finished.
  EXPECT_EQ(changed.Chosen().size(), 2u);
  changed.SetSoldiers(2, kFoot, 100);
  const std::vector<ForceData> saved = changed.Finished();
  EXPECT_EQ(saved[0].at(4)[kDeployedSoldiers], 100);
  EXPECT_EQ(saved[0].at(0), planned.at(0)) << "he waits for archers";
  EXPECT_EQ(saved[1], planned);

  // Adding and then removing him is a decision of the player, unlike his absence before, and it
  // drops the kept plan for role 0.
  changed.Add(*changed.Candidate(3));
  changed.Remove(3);
  EXPECT_FALSE(changed.Finished()[0].contains(0)) << "the player sent him home";
}

// A new player's: one leads the supply, one the centre.
TEST_F(Armies, TwoHeroesCanHaveDifferentSoldiers) {
  // Both march with elephants at first. The camp's 80 are fewer than one leader could take, while
  // 760 peasants are enough for the 500 asked for below.
  const auto two = [] {
    ForceDraft draft({{}}, 0, Serving(2), {{1, 760}, {kElephants, 80}});
    draft.Auto();
    draft.MarchTogether(kElephants);
    return draft;
  };
  ForceDraft draft = two();

  // Both orders are tried because the supply's tactic must change whichever of the two gets other
  // soldiers. 3 - first is the other hero.
  for (const int32_t first : {1, 2}) {  // the supply's leader, the centre's
    draft = two();
    const battle::Troop other = TroopOf(draft, 3 - first);
    // Two kinds can't march as one, so the supply turns to guarding the camp. The return value
    // tells the caller what followed from the change, and the other hero's kind and number stay.
    EXPECT_EQ(draft.SetSoldiers(first, 1, 500), ForceDraft::Follows::SupplyGuards);
    EXPECT_EQ(TroopOf(draft, first)[kDeployedSoldiers], 500);
    EXPECT_EQ(TroopOf(draft, 3 - first)[kSoldierType], other[kSoldierType]);
    EXPECT_EQ(TroopOf(draft, 3 - first)[kDeployedSoldiers], other[kDeployedSoldiers]);
    EXPECT_EQ(TroopOf(draft, 1)[kTactic], kDefendCamp);
    EXPECT_EQ(draft.FindLack(), ForceDraft::Lack::None);

    // A copy, so that marching together can be tried while draft keeps its two kinds for the next
    // step.
    ForceDraft together = draft;
    together.MarchTogether(1);
    EXPECT_EQ(TroopOf(together, 3 - first)[kSoldierType], 1) << "whoever chose first";
    EXPECT_EQ(TroopOf(together, 1)[kTactic], kMarch);

    // With the same kind again on both sides the supply goes back to marching by itself.
    EXPECT_EQ(draft.SetSoldiers(first, other[kSoldierType], 20),
              ForceDraft::Follows::SupplyMarches);
    EXPECT_EQ(TroopOf(draft, 1)[kTactic], kMarch) << "nothing parts them any more";
  }
}

// Foot soldiers lead the centre, and there are swords for two of its three heroes.
TEST_F(Armies, WhoeverIsGivenSoldiersHasThem) {
  // Each hero starts with 500 foot soldiers, which uses up the camp's 2000.
  const auto troop = [](int32_t leader, int32_t role) {
    return battle::Troop{0, leader, 0, kFoot, 3, 500, 500, role, 1, 0};
  };
  const ForceData planned = {
      {3, troop(1, 3)}, {4, troop(2, 4)}, {5, troop(3, 5)}, {6, troop(4, 6)}};
  ForceDraft draft({planned}, 0, Serving(4), {{kFoot, 2000}, {kArchers, 1800}});
  // Hero 3 takes 1000 of 1800 archers and his neighbours in the centre share the rest: 800 / 2 =
  // 400 each. The supply isn't drawn into the change, so it keeps its foot soldiers and guards.
  EXPECT_EQ(draft.SetSoldiers(3, kArchers, 1000), ForceDraft::Follows::SupplyGuards);
  EXPECT_EQ(TroopOf(draft, 1)[kSoldierType], kFoot);
  EXPECT_EQ(TroopOf(draft, 3)[kDeployedSoldiers], 1000);
  for (const int32_t other : {2, 4}) {
    EXPECT_EQ(TroopOf(draft, other)[kSoldierType], kArchers);
    EXPECT_EQ(TroopOf(draft, other)[kDeployedSoldiers], 400);
  }
  // First back to foot soldiers, to have the centre change its kind once more. Asking for all 1800
  // archers would leave heroes 2 and 4 with none, so the three share them: 1800 / 3 = 600.
  draft.SetSoldiers(3, kFoot, 1000);
  draft.SetSoldiers(3, kArchers, 1800);
  for (const int32_t hero : {2, 3, 4}) {
    EXPECT_EQ(TroopOf(draft, hero)[kDeployedSoldiers], 600) << "nobody marches without soldiers";
  }
}

TEST_F(Armies, AnArmyMarchesOnlyWhenItIsWhole) {
  using Lack = ForceDraft::Lack;
  // Lacks are reported one at a time: first the supply, then the centre, and after that heroes who
  // have been chosen but aren't ready.
  ForceDraft draft = Draft(3);
  EXPECT_EQ(draft.FindLack(), Lack::Supply);
  for (const auto& hero : draft.Candidates()) EXPECT_TRUE(draft.Add(*hero));
  draft.Place({{3, TroopOf(draft, 1)}});
  EXPECT_EQ(draft.FindLack(), Lack::Centre);
  draft.Place({{3, TroopOf(draft, 1)}, {4, TroopOf(draft, 2)}});
  EXPECT_EQ(draft.FindLack(), Lack::Incomplete) << "the third has no place";
  EXPECT_EQ(draft.Incomplete().size(), 1u);
  // The hero without a place is left out of what would be saved, although he is still in the
  // draft.
  EXPECT_EQ(draft.Finished()[0].size(), 2u);
  draft.Remove(3);
  EXPECT_EQ(draft.FindLack(), Lack::None);

  // Only roles 3 and 4 are open now. Add refuses a third hero and says so by returning false; the
  // draft is made after Show() because open places come from the model.
  own.UnlockRole = {0, 0, 0, 1, 1, 0, 0};
  Show();
  ForceDraft small = Draft(3);
  EXPECT_TRUE(small.Add(*small.Candidates()[0]) && small.Add(*small.Candidates()[1]));
  EXPECT_FALSE(small.Add(*small.Candidates()[2])) << "two places are open";
}

// Also of those who stay at home.
TEST_F(Armies, TheEditorShowsWhatEachHeroIsWorth) {
  constexpr int32_t kOffice = 20;
  // Three abilities, of which the one in Slot1 is an office and gets no picture, so two remain to
  // be counted.
  heroes.Heroes_[1].Ability = {.Slot1 = kOffice, .Slot3 = 4, .Slot6 = 9};
  // The whole struct is replaced, so Soldiers must be given again or the hero could lead nobody.
  // The two values differ by just 2: labels that showed the same attribute, or lost the last
  // digits, would read alike.
  heroes.Heroes_[1].Attributes = {.Agility = 9003, .Intelligence = 9001, .Soldiers = 1000};
  Show();
  GameUI::Instance().OpenNow<SetupBattleFormationUI>(
      SetupBattleFormationUI::Armies{.forces = {{}}, .heroes = Serving(1), .soldiers = Camp},
      [](auto&, auto&, int) {});
  Frames(5);
  const auto& row = *world.Find<SetupBattleFormationCell>();
  EXPECT_NE(row.StatInt->Text(), row.StatAgi->Text());
  // Counts the pictures that are switched on; unused ones stay in the list, inactive.
  const auto shown = [](const Refs<ui::Image>& pictures) {
    int count = 0;
    for (const Ref<ui::Image> picture : pictures) count += picture->GetObject().IsActive();
    return count;
  };
  EXPECT_EQ(shown(row.Abilities), 2) << "not for offices";
  EXPECT_EQ(shown(row.Generalissimos), 1);
}

TEST_F(Armies, AStrategyIsChosenInTheEditor) {
  heroes.Heroes_[1].Strategy = {.Slot1 = 5, .Slot2 = 9};
  Show();
  auto& editor = *GameUI::Instance().OpenNow<SetupBattleFormationUI>(
      SetupBattleFormationUI::Armies{.forces = {{}}, .heroes = Serving(1), .soldiers = Camp},
      [](auto&, auto&, int) {});
  // Puts the hero into the army, so that his row has a troop whose tactics can be changed.
  editor.Auto();
  Frames(5);
  editor.ChangeTactics(*world.Find<SetupBattleFormationCell>());
  Frames(5);
  auto& strategies = *world.Find<SetupFormationStrategyUI>();
  // A loose cell is enough here, as Select is told by it which strategy was tapped. The value 9 is
  // the hero's second one.
  SetupFormationStrategyCell cell;
  cell.strategy = 9;
  strategies.Select(cell);
  // Choosing sends one request at once, and the dialog closes when the server agrees.
  ASSERT_EQ(courier.asked.size(), 1u);
  EXPECT_EQ(courier.asked[0].command, 50);
  Answer(true);
  EXPECT_EQ(world.Find<SetupFormationStrategyUI>(), nullptr);

  // In a war he has gone out with it.
  auto& shown = *GameUI::Instance().OpenNow<SetupFormationStrategyUI>(
      std::cref(*Player().Heroes().Heroes_().Find(1)), false);
  Frames(5);
  EXPECT_FALSE(shown.everywhere->IsActiveSelf());
  EXPECT_FALSE(world.Find<SetupFormationStrategyCell>()->btnSelect->IsActiveSelf());
}

TEST_F(Armies, NoChangeIsLostByClosingTheEditor) {
  // Counts calls of the confirm callback, which is the one place where the editor hands over its
  // forces.
  int saved = 0;
  const auto open = [&]() -> SetupBattleFormationUI& {
    auto* editor = GameUI::Instance().OpenNow<SetupBattleFormationUI>(
        SetupBattleFormationUI::Armies{.forces = {{}}, .heroes = Serving(3), .soldiers = Camp},
        [&](SetupBattleFormationUI& shown, auto&, int) {
          ++saved;
          // Closes through the base class, past the editor's own Close, which is the one that asks
          // about changes.
          shown.UIController::Close();
        });
    Frames(5);
    return *editor;
  };
  // With nothing changed, Close goes through without a question and without calling back.
  open().Close();
  Frames(40);
  EXPECT_EQ(world.Find<SetupBattleFormationUI>(), nullptr) << "nothing was changed";
  // Action 1 throws the changes away and 0 saves them. The discarding round comes first, so the
  // count must still be 0 after it and 1 after the second.
  for (const int answer : {1, 0}) {
    auto& editor = open();
    editor.Auto();
    // True means that the key was used up here; the editor stays open behind its question.
    EXPECT_TRUE(editor.OnBackKey());
    Frames(5);
    auto* question = world.Find<MessageActionUI>();
    ASSERT_NE(question, nullptr);
    question->OnAction(answer);
    Frames(40);
    EXPECT_EQ(saved, answer == 0 ? 1 : 0);
    EXPECT_EQ(world.Find<SetupBattleFormationUI>(), nullptr);
  }
}

// Whether the supply guards the camp or marches with the centre; who goes back has chosen nothing.
TEST_F(Armies, SoldiersOfAnotherKindAreChosenOnlyWithAnAnswer) {
  // 0 and 1 are the question's two actions; -1 stands for none of them and is turned into the back
  // key below.
  constexpr int kGoesBack = -1, kMarches = 0, kGuards = 1;
  // Each case names the answer, then the kinds that heroes 1 and 2 must have afterwards. Both
  // begin with foot soldiers, and the supply is given peasants: going back leaves both alone,
  // marching turns the centre to peasants too, guarding lets the two differ.
  for (const auto& [answer, supply, centre] :
       {std::tuple(kGoesBack, kFoot, kFoot), {kMarches, 1, 1}, {kGuards, 1, kFoot}}) {
    ForceDraft draft = Draft(2);
    for (const auto& hero : draft.Candidates()) draft.Add(*hero);
    draft.Stand(1, kSupply);
    draft.Stand(2, kCentre);
    // Both must share one kind beforehand, for the question comes up when a change would part
    // them.
    draft.MarchTogether(kFoot);
    std::vector<ForceData> told;
    auto& editor = *GameUI::Instance().OpenNow<SetupBattleFormationUI>(
        SetupBattleFormationUI::Armies{
            .forces = draft.Finished(), .heroes = Serving(2), .soldiers = Camp},
        [&](auto&, const std::vector<ForceData>& forces, int) { told = forces; });
    Frames(5);
    SetupBattleFormationCell cell;
    cell.Index = 0;  // leads the supply
    editor.ChangeSoldier(cell);
    Frames(5);
    auto* soldiers = world.Find<SetupFormationSoldierUI>();
    ASSERT_NE(soldiers, nullptr);
    // Rows follow the order of the soldier types, so row 0 is the peasants.
    static_cast<SetupFormationSoldierCell*>(soldiers->m_tableView->GetCellAtRow(0))
        ->toggle->SetOn(true);
    soldiers->Confirm();
    Frames(5);
    auto* question = world.Find<MessageActionUI>();
    ASSERT_NE(question, nullptr);
    answer == kGoesBack ? void(question->OnBackKey()) : question->OnAction(answer);
    Frames(5);
    editor.Confirm();
    // Keyed by leader instead of role, to be compared hero by hero.
    std::map<int32_t, int32_t> kinds;
    for (const auto& [role, troop] : told.at(0)) kinds[troop[kLeaderId]] = troop[kSoldierType];
    EXPECT_EQ(kinds[1], supply);
    EXPECT_EQ(kinds[2], centre);
    // The callback merely notes the forces and leaves the editor open. It has to be gone before
    // the next round, or Find could return the old one.
    editor.UIController::Close();
    Frames(30);
  }
}

// The question concerns only the soldiers.
TEST_F(Armies, NewPlacesStayWhenThePlayerGoesBackFromTheQuestionAfterThem) {
  ForceDraft draft = Draft(3);
  for (const auto& hero : draft.Candidates()) draft.Add(*hero);
  draft.Stand(1, kSupply);
  draft.Stand(2, kCentre);
  draft.Stand(3, kVanguard);
  draft.MarchTogether(kFoot);
  // Hero 3 has peasants while the other two have foot soldiers. That is allowed in the vanguard,
  // but once he leads the supply his kind differs from the centre's, and this is what raises the
  // question.
  draft.SetSoldiers(3, 1, 300);
  ForceData told;
  auto& editor = *GameUI::Instance().OpenNow<SetupBattleFormationUI>(
      SetupBattleFormationUI::Armies{
          .forces = draft.Finished(), .heroes = Serving(3), .soldiers = Camp},
      [&](auto&, const std::vector<ForceData>& forces, int) { told = forces.at(0); });
  editor.ChangeFormation();
  Frames(5);
  auto* places = world.Find<SetupFormationPositionUI>();
  ASSERT_NE(places, nullptr);
  // Both places are emptied first and then filled in the same order. The hero freed last is set
  // first: 3 goes to the supply and 1 to the vanguard, so the two have changed places.
  for (const int32_t role : {kSupply, kVanguard}) places->Remove(role);
  for (const int32_t role : {kSupply, kVanguard}) places->SelectRole(role);  // the last one first
  places->Confirm();
  Frames(40);
  auto* question = world.Find<MessageActionUI>();
  ASSERT_NE(question, nullptr);
  // Going back refuses a change of soldiers, while the places confirmed before it stay as they
  // are.
  question->OnBackKey();
  Frames(5);
  editor.Confirm();
  EXPECT_EQ(told[kSupply][kLeaderId], 3);
  EXPECT_EQ(told[kVanguard][kLeaderId], 1);
}

TEST_F(Armies, TheEditorKnowsTheTappedPlaceAndWhoHasBeenTrained) {
  constexpr int32_t kVanguard = 0;
  // The editor gets a function that reads this variable by reference, so it can ask again at any
  // time. It must outlive the editor's use of it.
  battle::Soldiers camp = {{1, 300}, {kFoot, 0}};
  std::vector<ForceData> told;
  auto& editor = *GameUI::Instance().OpenNow<SetupBattleFormationUI>(
      SetupBattleFormationUI::Armies{.forces = {{}},
                                     .heroes = Serving(3),
                                     .soldiers = [&] { return camp; },
                                     .place = kVanguard,
                                     .is_defense = true},
      [&](auto&, const std::vector<ForceData>& forces, int) { told = forces; });
  Frames(5);
  // Sixty are trained while the editor is already open. The hero chosen afterwards gets all of
  // them, which shows that the camp isn't remembered from the opening.
  camp[kFoot] = 60;
  // The editor was opened for one place. The first tap fills it and the second hero finds no room.
  for (int row = 0; row < 2; ++row) {
    SetupBattleFormationCell cell;
    cell.Index = row;
    editor.SelectHero(cell);
  }
  editor.Confirm();
  ASSERT_EQ(told.at(0).size(), 1u) << "one place, one hero";
  EXPECT_EQ(told[0][kVanguard][kLeaderId], 1);
  EXPECT_EQ(told[0][kVanguard][kDeployedSoldiers], 60);

  // Tapping the first again takes him out, and the third then gets the vanguard that became free.
  for (const int row : {0, 2}) {  // the third instead of the first
    SetupBattleFormationCell cell;
    cell.Index = row;
    editor.SelectHero(cell);
  }
  editor.Confirm();
  EXPECT_EQ(told[0][kVanguard][kLeaderId], 3) << "has the place of whom he relieves";
}

// Who stands guard can't march: the player hears of it before, and only when somebody is missed.
TEST_F(Armies, TheGuardTakesNobodyFromTheAttackUnasked) {
  // The guard's leader has 9 men and can take 1000. Out of 5000 that leaves 4000, plenty for the
  // attack, so nothing is asked; out of 1000 it leaves none, and the player is asked whether the
  // attack had 800 men or 9.
  own.DefendForce1[3] = {.LeaderId = 1, .SoldierType = kFoot, .DeployedSoldiers = 9, .Role = 3};
  // Also those are missed with whom it could yet be filled up.
  for (const auto& [camp, marching] : {std::pair(5000, 800), {1000, 800}, {1000, 9}}) {
    own.PvpAtkForce1[3] = {
        .LeaderId = 2, .SoldierType = kFoot, .DeployedSoldiers = marching, .Role = 3};
    game.Soldiers.Infantry = camp;
    Show();
    auto& screen = *GameUI::Instance().OpenNow<SetupDefenseUI>(&SetupDefenseUI::ShowDefense);
    Frames(2);
    screen.AutoFillSoldierMax();
    Frames(5);
    auto* question = world.Find<MessageActionUI>();
    ASSERT_EQ(question != nullptr, camp == 1000);
    if (question != nullptr) {
      // Nothing may be sent before the answer; action 0 agrees and sends the one request.
      EXPECT_TRUE(courier.asked.empty());
      question->OnAction(0);
      Frames(5);
    }
    ASSERT_EQ(courier.asked.size(), 1u);
    Answer(true);
  }
}

TEST_F(Armies, HeroesTakePlacesByTapAndByQuestion) {
  ForceDraft draft = Draft(3);
  // Added but not placed: the dialog starts with three heroes who have no role, and each tap on a
  // free place sets the next of them there.
  for (const auto& hero : draft.Candidates()) draft.Add(*hero);
  ForceData placed;
  auto& dialog = Stay(GameUI::Instance().OpenNow<SetupFormationPositionUI>(
      Template{"SetupAtkFormationPositionUI"}, draft.Chosen(), draft.Candidates(),
      [&](const ForceData& roles) { placed = roles; }));
  std::vector<int> told;
  dialog.SubscribeRoleSelectedEvent(&dialog, [&](auto&, int role) { told.push_back(role); });
  // Confirms and returns the leader at each role from 0 to 6, with 0 for an empty place. It also
  // refills placed, which the last check relies on.
  const auto leaders = [&] {
    dialog.Confirm();
    std::vector<int32_t> ids;
    for (const auto& [role, troop] : placed) ids.push_back(troop[kLeaderId]);
    return ids;
  };
  // Answers the question for replacing somebody; action 0 agrees.
  const auto agree = [&] {
    Frames(5);
    world.Find<MessageActionUI>()->OnAction(0);
    Frames(5);
  };

  dialog.SelectRole(4);
  dialog.SelectRole(3);
  EXPECT_EQ(leaders(), (std::vector<int32_t>{0, 0, 0, 2, 1, 0, 0}));
  dialog.SelectRole(4);  // somebody stands there
  EXPECT_EQ(leaders()[4], 1) << "nothing happens before the answer";
  agree();
  EXPECT_EQ(leaders(), (std::vector<int32_t>{0, 0, 0, 2, 3, 0, 0}));
  EXPECT_EQ(told, (std::vector<int>{4, 3})) << "only for places taken without a question";
  // Hero 1, who lost his place to hero 3, is the last one free and goes to role 1. After that a
  // tap on a free place has nobody to set, so the order stays the same.
  dialog.SelectRole(1);
  EXPECT_FALSE(dialog.frameSelected->IsActiveSelf()) << "everybody has a place";
  dialog.SelectRole(2);
  EXPECT_EQ(leaders(), (std::vector<int32_t>{0, 1, 0, 2, 3, 0, 0}));
  // The second toggle of role 1 stands for tactic 3, so its position in the list isn't the
  // tactic's number.
  dialog.togglesTaQ[1]->SetOn(true);
  leaders();
  EXPECT_EQ(placed[1][kTactic], 3);
}

TEST_F(Armies, SoldiersAreLimitedByLeaderAndCamp) {
  std::pair<int32_t, int32_t> taken;
  auto& dialog = Stay(GameUI::Instance().OpenNow<SetupFormationSoldierUI>(
      0, 0, battle::Soldiers{{kFoot, 5000}, {kElephants, 120}}, 1000,
      [&](int32_t type, int32_t count) { taken = {type, count}; }));
  Frames(3);
  // Looks the cell up anew each time. The foot soldiers are row 0 and the elephants row 1, by
  // ascending type.
  const auto row = [&](int at) {
    return static_cast<SetupFormationSoldierCell*>(dialog.m_tableView->GetCellAtRow(at));
  };
  row(1)->toggle->SetOn(true);
  dialog.Confirm();
  // The smaller limit counts: the leader's 1000 / 5 = 200 against the 120 in the camp.
  EXPECT_EQ(taken, std::pair(kElephants, 120)) << "he could lead 200";
  dialog.ChooseRow(*row(0));
  EXPECT_TRUE(row(0)->maxUsable->GetObject().IsActive());
  EXPECT_FALSE(row(1)->maxUsable->GetObject().IsActive()) << "a number of what he no longer takes";
  // The slider's full length is the most he can take, here 1000 and not the camp's 5000, so a
  // quarter gives 250.
  row(0)->slider->SetValue(0.25f);
  dialog.Confirm();
  EXPECT_EQ(taken, std::pair(kFoot, 250));
}

TEST_F(Armies, MenStandInRanks) {
  const battle::SoldierFormationConfig five{.Lanes = 5, .Size = {0.3f, 0.2f}};
  // Counts men by their rounded x, as unrounded floats would be poor keys. Twelve men in five
  // lanes make ranks of 5, 5 and 2, thirty apart and centred on zero.
  std::map<int, int> columns;
  for (const auto& place : battle::StandingPlaces(12, five))
    ++columns[static_cast<int>(std::lround(place.at.x))];
  EXPECT_EQ(columns, (std::map<int, int>{{-30, 5}, {0, 5}, {30, 2}}));
}

// From the picture of an army into the editor and back, with a refusal on the way.
TEST_F(Armies, AnArmyIsChangedOnceTheServerAgrees) {
  // The server's form of an army without anybody: all seven roles are present, and none has a
  // leader.
  for (auto* force : {&own.PvpAtkForce1, &own.PvpAtkForce2, &own.PvpAtkForce3}) {
    for (int32_t role = 0; role < 7; ++role) (*force)[role] = {.Role = role, .Tactic = 1};
  }
  own.PvpAtkForce1[3] = {.LeaderId = 1, .SoldierType = kFoot, .DeployedSoldiers = 800, .Role = 3};
  // Nobody among the seven has the id 99. His troop stays in the data but no figure is drawn for
  // it.
  own.PvpAtkForce1[4] = {.LeaderId = 99, .SoldierType = kFoot, .DeployedSoldiers = 800, .Role = 4};
  Show();
  auto& screen = *GameUI::Instance().OpenNow<SetupAttackUI>(&SetupAttackUI::ShowAttack, 0,
                                                            SetupAttackUI::OnConfirm());
  // The number of figures drawn for a role, or 0 if it has no group. It isn't the number of
  // soldiers: 800 men give 20 figures, whereas 7 men give 7.
  const auto men = [&](int role) {
    for (const Ref<SoldierFormationGroupView> group : screen.formationView->Troops) {
      if (group->Role == role) return group->Units.size();
    }
    return size_t{0};
  };
  EXPECT_EQ(men(3), 20u);
  EXPECT_EQ(men(4), 0u) << "its leader has left";

  screen.EditFormation();
  Frames(40);
  auto& editor = *world.Find<SetupBattleFormationUI>();
  editor.Auto();
  editor.Confirm();
  ASSERT_EQ(courier.asked.size(), 1u);
  EXPECT_EQ(courier.asked[0].command, 178);
  Answer(false);
  ASSERT_NE(world.Find<SetupBattleFormationUI>(), nullptr) << "for another try";
  // The refused changes are still in the editor and can be sent again as they are.
  editor.Confirm();
  // New data arrives before the answer. Its 7 men differ from what the editor drew up, so the
  // final count shows that the picture follows the model and not the editor.
  own.PvpAtkForce1[4] = {.LeaderId = 2, .SoldierType = kFoot, .DeployedSoldiers = 7, .Role = 4};
  Show();
  Answer(true);
  EXPECT_EQ(world.Find<SetupBattleFormationUI>(), nullptr);
  EXPECT_EQ(men(4), 7u);

  // Hidden objects are counted as well, so figures that were merely switched off and replaced by
  // new ones at each refresh would be noticed.
  const size_t objects =
      world.Root().GetAllBelow<anim::SkeletalAnimation>(Object::Inactive::Include).size();
  for (int i = 0; i < 5; ++i) screen.formationView->RefreshFormation();
  EXPECT_EQ(world.Root().GetAllBelow<anim::SkeletalAnimation>(Object::Inactive::Include).size(),
            objects);
}

// Whom the camp can't give the centre's kind gets none that the editor would take from him again.
TEST_F(Armies, AFilledArmyIsTheSameInTheEditor) {
  ForceData planned;
  for (const int32_t role : {0, 3, 4, 5}) {
    // The leader is role + 1. The plan has just 10 men in each troop, so whatever is found above
    // that was added by filling.
    planned[role] = {0, role + 1, 0, role == 0 ? kArchers : kFoot, 1, 10, 10, role, 1, 0};
  }
  // Within this test the name means this struct and hides the fixture's function Camp().
  struct Camp {
    battle::Soldiers soldiers;
    int32_t centre;
    int64_t each;
  };
  // With 4000 foot soldiers three leaders get 1000 each, with 1500 they get 500 each. Ten are too
  // few for three, and none at all is the same case: then all three change to peasants, of whom
  // there are enough for 1000 each.
  for (const Camp& camp : {Camp{{{1, 5000}, {kFoot, 4000}, {kArchers, 900}}, kFoot, 1000},
                           Camp{{{1, 5000}, {kFoot, 1500}, {kArchers, 900}}, kFoot, 500},
                           Camp{{{1, 5000}, {kFoot, 10}, {kArchers, 900}}, 1, 1000},
                           Camp{{{1, 5000}, {kFoot, 0}, {kArchers, 900}}, 1, 1000}}) {
    const ForceData filled = battle::Filled(planned, camp.soldiers);
    for (const int32_t role : {3, 4, 5}) {
      EXPECT_EQ(filled.at(role)[kSoldierType], camp.centre);
      EXPECT_EQ(filled.at(role)[kDeployedSoldiers], camp.each);
    }
    EXPECT_EQ(filled.at(0)[kDeployedSoldiers], 900);
    ForceDraft draft({filled}, 0, Serving(7), camp.soldiers);
    // The editor applies its own rule to the filled army. Nobody has to follow anybody and the
    // total is unchanged, so the two ways of drawing up agree.
    EXPECT_EQ(draft.UniteCentre(), ForceDraft::Follows::Nobody);
    EXPECT_EQ(DataHelper::NumDeploySoldiers(draft.Counted()),
              DataHelper::NumDeploySoldiers(filled));
  }
}

// A few riders were trained: neither button gives them to who has more men of another kind.
TEST_F(Armies, FewNewSoldiersReplaceNobody) {
  constexpr int32_t kPeasants = 1;
  own.UnlockRole = {0, 0, 0, 1, 1, 0, 0};
  Show();
  // The 120 elephants weigh 600 men, less than the 900 peasants either hero already leads, so
  // changing would weaken him.
  const battle::Soldiers camp = {{kPeasants, 1900}, {kElephants, 120}};
  ForceData planned;
  for (const int32_t role : {3, 4}) {
    planned[role] = {0, role - 2, 0, kPeasants, 1, 900, 900, role, 1, 0};
  }
  ForceDraft draft({planned}, 0, Serving(7), camp);
  draft.Auto();
  const ForceData filled = battle::Filled(planned, camp);
  for (const int32_t hero : {1, 2}) {
    // The same hero as seen by the draft and by Filled; role is hero + 2 here. How the 1900
    // peasants are divided is left open, provided that nobody falls below his 900.
    for (const battle::Troop& troop : {TroopOf(draft, hero), filled.at(hero + 2)}) {
      EXPECT_EQ(troop[kSoldierType], kPeasants);
      EXPECT_GE(troop[kDeployedSoldiers], 900);
    }
  }

  // Who was told to have others than the centre keeps them, too.
  planned[3][kSoldierType] = kElephants;
  // Now the plan itself gives the supply elephants. Filling raises them from 90 to all 120 and
  // makes the supply guard, as its kind differs from the centre's.
  planned[3][kDeployedSoldiers] = 90;
  const ForceData mixed = battle::Filled(planned, camp);
  EXPECT_EQ(mixed.at(3)[kSoldierType], kElephants);
  EXPECT_EQ(mixed.at(3)[kDeployedSoldiers], 120);
  EXPECT_EQ(mixed.at(3)[kTactic], kDefendCamp);
}

// All foot soldiers serve already, and leaders of more men don't get those of others.
TEST_F(Armies, FillingTakesNobodyFromAnother) {
  // Hero 2 could lead 2000, but just 900 archers exist. The 1950 foot soldiers are exactly the 3 *
  // 650 already serving, so he must get all the archers and the others must come out unchanged.
  heroes.Heroes_[2].Attributes.Soldiers = 2000;
  Show();
  ForceData planned;
  for (const int32_t role : {0, 1, 4, 5}) {
    planned[role] = {0, role + 1, 0, role == 1 ? kArchers : kFoot, 1, 650, 650, role, 1, 0};
  }
  const ForceData filled = battle::Filled(planned, {{kFoot, 1950}, {kArchers, 900}});
  for (const int32_t role : {0, 4, 5}) EXPECT_EQ(filled.at(role), planned.at(role));
  EXPECT_EQ(filled.at(1)[kDeployedSoldiers], 900);
}

// An elephant counts for five: three men more are no room for one.
TEST_F(Armies, AnArmyIsFullWhenNobodyElseFits) {
  heroes.Heroes_[1].Attributes.Soldiers = 1003;
  Show();
  // With 199 elephants 1003 - 995 = 8 men of room are left, enough for one more. With 200 it is
  // 1003 - 1000 = 3, so the army counts as full although the limit isn't reached.
  const auto has_room = [](int32_t elephants) {
    const battle::Troop troop{0, 1, 0, kElephants, 1, elephants, elephants, 4, 1, 0};
    return DataHelper::HasRoomForSoldiers({{4, troop}}, Player());
  };
  EXPECT_TRUE(has_room(199));
  EXPECT_FALSE(has_room(200));
}

TEST_F(Armies, AGuardThatTheServerDissolvesIsNoLongerShown) {
  own.DefendForce1[3] = {.LeaderId = 1, .SoldierType = kFoot, .DeployedSoldiers = 9, .Role = 3};
  own.DefendForce2 = own.DefendForce1;
  own.SelectedDefForce = 1;
  Show();
  auto& screen = *GameUI::Instance().OpenNow<SetupDefenseUI>(&SetupDefenseUI::ShowDefense);
  Frames(2);
  EXPECT_EQ(screen.GetSelectedForceIndex(), 1);
  // The selected guard disappears while the screen is open, and the selection falls back to the
  // first.
  own.DefendForce2.clear();
  Show();
  Frames(2);
  EXPECT_EQ(screen.GetSelectedForceIndex(), 0);
  own.DefendForce3 = own.DefendForce1;
  Show();
  // Positions in the list are fixed: the empty second force isn't skipped, so index 2 is still the
  // third.
  EXPECT_EQ(screen.GetForcesDataList()[2].size(), 1u) << "the third stays the third";
}

// The one that is shown when the screen closes goes on watch.
TEST_F(Armies, AGuardThatTheServerRefusesKeepsNobody) {
  own.DefendForce1[3] = {.LeaderId = 1, .SoldierType = kFoot, .DeployedSoldiers = 9, .Role = 3};
  own.DefendForce2 = own.DefendForce1;
  // 999 is the number of no force. In both rounds the dropdown ends on a force other than the one
  // on watch, so that closing has something to send.
  for (const int32_t on_watch : {0, 999}) {
    own.SelectedDefForce = on_watch;
    Show();
    // Held as a Ref because the screen may be destroyed by the end, which the last check tests
    // before using it.
    const Ref screen = GameUI::Instance().OpenNow<SetupDefenseUI>(&SetupDefenseUI::ShowDefense);
    Frames(2);
    screen->dropdownFormations->SetValue(on_watch == 0 ? 1 : 0);
    screen->Close();
    // After a refusal the screen is still there, and the second Close must get the player out.
    courier.Refuse();
    Frames(30);
    ASSERT_TRUE(screen && screen->GetObject().IsActive());
    screen->Close();
    Frames(30);
    ASSERT_FALSE(screen && screen->GetObject().IsActive());
  }
}

// An event's own army: its soldiers are not taken from the camp.
struct Tournament : ISetupActivityFormationDataSource {
  std::string ForceTitle() override { return "Võ đài"; }
  bool IsAllowChangeSoldiers() override { return false; }
  bool IsAllowChangeHero() override { return true; }
  int32_t Power() override { return 12345; }
  // Taken from the first guard, so tests set this army through own.DefendForce1 and Show().
  const DataHelper::Force& GetForcesData() override { return Player().Battle().DefendForce1(); }
  battle::Heroes GetListHeroes() override { return Armies::Serving(2); }
  // Keeps the force and agrees at once within the call, so no request goes through courier and no
  // answer has to be given.
  void SendForce(const ForceData& force, OnSuccess answered) override {
    sent = force;
    answered(true);
  }
  ForceData sent;
};

TEST_F(Armies, AnEventAnswersForItsArmy) {
  Tournament event;
  own.DefendForce1[4] = {
      .LeaderId = 1, .SoldierType = kElephants, .DeployedSoldiers = 3, .Role = 4};
  Show();
  // std::ref hands over the object itself rather than a copy, so the sent force can be read from
  // event afterwards.
  auto& screen = *GameUI::Instance().OpenNow<SetupActivityFormationUI>(
      std::ref<ISetupActivityFormationDataSource>(event));
  EXPECT_EQ(screen.totalPower->Text(), "12,345");
  // Three elephants stand where 1000 / 5 = 200 would fit, so the hint to fill up is on.
  EXPECT_TRUE(screen.notifyFillSoldierMax->IsActiveSelf());
  screen.AutoFillSoldierMax();
  EXPECT_EQ(event.sent[4][kDeployedSoldiers], 200);

  // SendForce doesn't change the model, so the filled army is written here by hand. With the
  // leader's limit lowered to 900 the screen gives 900 / 5 = 180, although 200 are stored.
  own.DefendForce1[4].DeployedSoldiers = 200;
  heroes.Heroes_[1].Attributes.Soldiers = 900;  // a title was taken from him
  Show();
  EXPECT_EQ(screen.GetForcesDataList()[0][4][kDeployedSoldiers], 180);
}
