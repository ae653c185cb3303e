/*
 * Plays battles without a screen and watches the field frame by frame: whether turns, losses and
 * survivors agree with the referee, and whether soldiers, wings and strategies are where they
 * should be. Begun sets up a world, a script, a Counting hud and a controller; tests then step the
 * world until hud.skips leaves zero, which marks the end of the battle. The Referee tests play
 * nothing: they let realm::Decide settle many battles that differ by their id and judge the turns
 * that it wrote. Luck on the field is seeded, so a run can be repeated.
 */
#include <array>
#include <cmath>
#include <random>
#include <set>

#include "battle/loaded.h"
#include "battle/playback/battle_controller.h"
#include "battle/playback/script.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "realm/models/fights.h"
#include "texts/battle.h"

using namespace battle;

namespace {

struct BattleField : Loaded {
  struct Begun {
    explicit Begun(const realm::FightingScript& sent) : script(AsSent(sent)) {
      // Seeded before Init, so that what Init draws can be repeated, too.
      chance::Seed(5);
      // The hud needs the controller before the first call reaches it, to stamp lines with frames
      // and to end the battle.
      hud.controller = &controller;
      controller.Init(*script, hud);
    }
    // The order of the members counts: the controller is made in the world's root, so the world
    // comes first, and tests unpack the four in this order.
    World world;
    Shared<models::FightingScript> script;
    Counting hud;
    BattleController& controller = Object::Create("battle", world.Root()).Add<BattleController>();
  };

  // Plays until the battle is over, and a little longer for what still runs.
  struct Played {
    Counting hud;
    float seconds = 0;
    // Copies, as the world is gone when Play returns.
    std::vector<SoldierUnit> soldiers;
    std::vector<float> bars;
  };
  static Played Play(const realm::FightingScript& sent, float rate, bool stumbles = false) {
    Begun begun(sent);
    auto& [world, script, hud, controller] = begun;
    Played played;
    for (int frame = 0; hud.skips == 0 && played.seconds < 400; ++frame) {
      // When it stumbles, frames 50, 147, 244 and so on last a whole second, as on a device that
      // hangs for a moment.
      const float seconds = stumbles && frame % 97 == 50 ? 1 : 1 / rate;
      world.Frame(seconds);
      played.seconds += seconds;
    }
    // Three more seconds, for bars and men that are still moving.
    for (int i = 0; i < static_cast<int>(3 * rate); ++i) world.Frame(1 / rate);
    played.soldiers.assign(controller.Soldiers().begin(), controller.Soldiers().end());
    for (const auto& avatar : controller.Avatars().Avatars()) played.bars.push_back(avatar->hp);
    // Sorted, as PartsLeft is, so that the two can be compared without knowing which bar belongs
    // to which troop.
    std::ranges::sort(played.bars);
    played.hud = hud;
    played.hud.controller = nullptr;  // it goes with its world
    return played;
  }
};

// How much of each troop still stands, by the generator's count.
std::vector<float> PartsLeft(const realm::Fought& battle) {
  std::vector<float> parts;
  for (int side = 0; side < 2; ++side) {
    const auto& army = side == 0 ? battle.script.AttackerArmy : battle.script.DefenderArmy;
    for (const auto& [role, troop] : army) {
      // The bars are compared with these exactly, so the quotient is made in floats: 300 left of
      // 400 give 0.75.
      parts.push_back(static_cast<float>(battle.left[side][role]) /
                      static_cast<float>(troop.DeployedSoldiers));
    }
  }
  std::ranges::sort(parts);
  return parts;
}

// Pairs of living men who stand in each other though they belong to different troops of an army.
int Touching(BattleController& controller) {
  // Two men touch when they are less than 0.2 apart in x and less than 0.15 in y.
  constexpr Vec2 kMan{0.2f, 0.15f};
  std::vector<std::pair<const SoldierGroup*, Vec2>> men;
  for (const int team : {kAttacker, kDefender}) {
    for (int id = 0; id < kGroups; ++id) {
      const auto* group = controller.GetSoldierGroup(team, static_cast<SoldierGroupId>(id));
      // An army need not have a troop for each id.
      if (group == nullptr) continue;
      for (const SoldierUnit* unit : group->AliveUnits()) {
        if (unit->shown) men.emplace_back(group, unit->at);
      }
    }
  }
  int touching = 0;
  for (const auto& [group, at] : men) {
    for (const auto& [other, place] : men) {
      const Vec2 apart = at - place;
      // Comparing the groups' addresses counts a pair once instead of twice and leaves out men of
      // the same troop.
      touching += group < other && group->Team == other->Team && std::abs(apart.x) < kMan.x &&
                  std::abs(apart.y) < kMan.y;
    }
  }
  return touching;
}

}  // namespace

struct Sample : BattleField, testing::WithParamInterface<std::string_view> {};
INSTANTIATE_TEST_SUITE_P(BattleField, Sample, testing::ValuesIn(realm::BattleNames()));

// Every turn has been shown once, and all soldiers are accounted for, at any frame rate. With
// ALL_RATES the long battles, too, are played at each.
TEST_P(Sample, IsPlayedToItsEnd) {
  const std::string_view name = GetParam();
  const realm::Fought battle = realm::Fight(name);
  // The sign is a flag: -60 means 60 frames a second with stumbles.
  for (const float rate : {5.0f, 30.0f, 60.0f, 120.0f, -60.0f}) {
    const bool is_long = name == "roles" || name == "host";
    // Unless ALL_RATES is set, the two long battles run at 5 and 30 frames only.
    if (is_long && std::abs(rate) > 30 && !std::getenv("ALL_RATES")) continue;
    SCOPED_TRACE(fmt::format("{} at {} frames a second", name, rate));
    const Played played = Play(battle.script, std::abs(rate), rate < 0);
    // One skip means that the battle ended by itself, and did so before Play gave up at 400
    // seconds.
    ASSERT_EQ(played.hud.skips, 1);
    if (name == "no-supply") continue;
    if (std::getenv("TIMES")) fmt::print("{} {}: {:.1f} s\n", name, rate, played.seconds);
    EXPECT_EQ(std::ssize(played.hud.lines), TurnCount(battle.script));
    EXPECT_EQ(played.hud.announced, played.hud.lines);  // one after the other
    // Each loss fell in the same frame as its line.
    EXPECT_EQ(played.hud.untold, 0);
    for (int side = 0; side < 2; ++side) {
      EXPECT_EQ(played.hud.lost[side], LossesOf(battle, side)) << "side " << side;
    }
    EXPECT_EQ(played.bars, PartsLeft(battle));
  }
}

// Whenever it is skipped, the field looks as after the last turn.
TEST_P(Sample, ShowsItsOutcomeWhenSkipped) {
  const realm::Fought battle = realm::Fight(GetParam());
  if (GetParam() == "no-supply") return;
  const int loser = battle.script.IsAttackerWin ? kDefender : kAttacker;
  // At once, after 7.5 seconds and after 25.
  for (const int frames : {0, 150, 500}) {
    SCOPED_TRACE(frames);
    Begun begun(battle.script);
    for (int i = 0; i < frames; ++i) begun.world.Frame(0.05f);
    // A short battle may be over by itself before that; then there is nothing left to skip.
    if (begun.hud.skips > 0) break;
    // EndBattle stops the playing, ShowOutcome then puts the field into its final state, and no
    // frame is needed between them and the checks.
    begun.controller.EndBattle();
    begun.controller.ShowOutcome();
    std::vector<float> bars;
    for (const auto& avatar : begun.controller.Avatars().Avatars()) bars.push_back(avatar->hp);
    std::ranges::sort(bars);
    EXPECT_EQ(bars, PartsLeft(battle));
    int standing[2] = {0, 0};
    // Armies are numbered from 1, the counters from 0. Of the loser's army nobody may be left
    // standing, so those who fled have to count as lost, too.
    for (const SoldierUnit& man : begun.controller.Soldiers()) standing[man.army - 1] += !man.lost;
    EXPECT_EQ(standing[loser - 1], 0);
    EXPECT_GT(standing[BattleHelper::EnemyTeamId(loser) - 1], 0);
  }
}

TEST_F(BattleField, SameSeedAndFramesGiveTheSameBattle) {
  const realm::Fought battle = realm::Fight("raid");
  const Played first = Play(battle.script, 30), second = Play(battle.script, 30);
  ASSERT_EQ(first.soldiers.size(), second.soldiers.size());
  for (size_t i = 0; i < first.soldiers.size(); ++i) {
    // Compared exactly: even a tiny difference would mean that something other than the seed and
    // the frames has a say.
    EXPECT_EQ(first.soldiers[i].at, second.soldiers[i].at);
    EXPECT_EQ(first.soldiers[i].GetState(), second.soldiers[i].GetState());
  }
  EXPECT_EQ(first.hud.lines, second.hud.lines);
}

// Troops that pass their comrades go around them: only a man here and there touches another's.
TEST_F(BattleField, TroopsOfAnArmyKeepApart) {
  for (const std::string_view name : {"ambush-won", "camp", "assault", "raid"}) {
    SCOPED_TRACE(name);
    Begun begun(realm::Fight(name).script);
    auto& [world, script, hud, controller] = begun;
    int looks = 0, touching = 0;
    for (int frame = 0; hud.skips == 0 && frame < 2000; ++frame) {
      world.Frame(1 / 20.0f);
      // A look every quarter of a second, as there are 20 frames in one. Over the battle there may
      // be fewer than two touching pairs a look.
      if (frame % 5 == 0) ++looks, touching += Touching(controller);
    }
    EXPECT_LT(touching, 2 * looks);
  }
}

// Wings that won go on fighting in the centre, wherever they are when their turn comes.
TEST_F(BattleField, EverybodyIsInTheCentreForHisTurn) {
  for (const int32_t id : {5, 8, 11}) {
    SCOPED_TRACE(id);
    realm::FightingScript opening = realm::Fight("roles").script;
    opening.Id = id;
    // The sample comes with its turns; they are cleared so that Decide starts from an opening and
    // writes new ones for this id.
    opening.Step1 = opening.Step2 = opening.Step3 = opening.Step4 = opening.Step5 = {};
    const realm::FightingScript sent = realm::Decide(opening).script;
    Begun begun(sent);
    auto& [world, script, hud, controller] = begun;
    // The number of lines told before the centre's first turn. With 12 turns in the first four
    // steps, that turn is looked at once 13 lines are out.
    size_t told = sent.Step1.size() + sent.Step2.size() + sent.Step3.size() + sent.Step4.size();
    for (const Turn* turn : SoundTurns(*script, script->Step5())) {
      ++told;
      while (hud.lines.size() < told && hud.skips == 0) world.Frame(1 / 30.0f);
      for (const bool acts : {true, false}) {
        // Whether the one looked at is of the attacking army: the actor is if the turn is the
        // attacker's, the target if it isn't.
        const bool attacks = acts == IsByAttacker(*turn);
        const SoldierGroup* group = controller.GetSoldierGroup(
            BattleHelper::GetAttackerTeamId(attacks),
            BattleHelper::ConvertSoldierGroupId((*turn)[acts ? key::Actor : key::Target], attacks));
        ASSERT_TRUE(group);
        // Both must be listed in the central field at the moment when the line of their turn
        // appears.
        EXPECT_TRUE(controller.Troops().At(Armies::Field).Has(*group)) << hud.lines.back();
      }
    }
  }
}

// A beginner's first camp.
TEST(Referee, FewEnemiesCostFewMen) {
  for (int32_t id = 1; id <= 50; ++id) {
    realm::FightingScript opening;
    opening.Id = id;
    opening.AttNhietHuyet = opening.DefNhietHuyet = 100;
    opening.AttackerArmy = {{3, {.LeaderId = 1, .SoldierType = 1, .DeployedSoldiers = 550}},
                            {4, {.LeaderId = 2, .SoldierType = 1, .DeployedSoldiers = 290}}};
    opening.DefenderArmy = {{1, {.LeaderId = 3, .SoldierType = 3, .DeployedSoldiers = 12}},
                            {3, {.LeaderId = 4, .SoldierType = 5, .DeployedSoldiers = 14}},
                            {4, {.LeaderId = 5, .SoldierType = 2, .DeployedSoldiers = 11}}};
    const realm::Fought battle = realm::Decide(std::move(opening));
    EXPECT_TRUE(battle.script.IsAttackerWin);
    // The two troops have 840 men against 37, and may lose 39 of them at most.
    EXPECT_GT(battle.left[0][3] + battle.left[0][4], 840 - 40) << id;
  }
}

// A few riders who meet a thousand don't drive them off, at a guarded camp neither: others of
// their army do, or nobody.
TEST(Referee, AHandfulBeatsNoHost) {
  constexpr int32_t kTimes = 4, kOnHorses = 5, kRounds = 600, kSupply = 3, kMarches = 1,
                    kDefends = 2;
  constexpr std::pair<int32_t, int32_t> kCamps[] = {
      {1000, kMarches}, {40, kDefends}, {2500, kDefends}};
  for (int32_t id = 1; id <= kRounds; ++id) {
    SCOPED_TRACE(id);
    // The three camps take turns: round 1 has 40 riders who defend, round 2 has 2500, round 3 has
    // 1000 who march.
    const auto& [riders, tactic] = kCamps[id % std::size(kCamps)];
    realm::FightingScript opening;
    opening.Id = id;
    opening.AttNhietHuyet = opening.DefNhietHuyet = 100;
    for (const auto& [role, kind, men] : {std::tuple(0, kOnHorses, 112),
                                          {1, 3, 387},
                                          {2, 3, 387},
                                          {3, 2, 650},
                                          {4, 2, 650},
                                          {5, 2, 650},
                                          {6, 2, 650}}) {
      opening.AttackerArmy[role] = {
          .LeaderId = 1 + role, .SoldierType = kind, .DeployedSoldiers = men};
    }
    for (const auto& [role, kind, men] :
         {std::tuple(1, 3, 1100), {kSupply, kOnHorses, riders}, {4, 2, 1300}}) {
      opening.DefenderArmy[role] = {
          .LeaderId = 11 + role, .SoldierType = kind, .DeployedSoldiers = men};
    }
    // Set after the loop, which writes whole troops and would wipe it out.
    opening.DefenderArmy[kSupply].Tactic = tactic;
    const realm::FightingScript script = realm::Decide(std::move(opening)).script;
    for (const auto* step : {&script.Step2, &script.Step4, &script.Step5}) {
      for (const auto& [number, turn] : *step) {
        if (turn.at(key::Action) != static_cast<int32_t>(Action::Melee)) continue;
        const bool attacks = turn.at(key::ByAttacker) > 0;
        // A rider weighs as much as two on foot, taken from the numbers before the blow.
        const auto weight = [&](bool attacker, int32_t role, int32_t men) {
          const auto& army = attacker ? script.AttackerArmy : script.DefenderArmy;
          return men * (army.at(role).SoldierType == kOnHorses ? 2 : 1);
        };
        const int32_t actor = weight(attacks, turn.at(key::Actor), turn.at(key::ActorBefore)),
                      target = weight(!attacks, turn.at(key::Target), turn.at(key::TargetBefore));
        const bool actor_wins = turn.at(key::TargetBeaten) > 0;
        // The loser must weigh less than four times the winner. 112 riders weigh 224, so they may
        // drive off fewer than 896 on foot, but not the 1100.
        EXPECT_LT(actor_wins ? target : actor, kTimes * (actor_wins ? actor : target));
      }
    }
  }
}

// Of equal soldiers in equal spirits, whoever is clearly more doesn't run from fewer.
TEST(Referee, TheLargerTroopSeldomFlees) {
  constexpr int32_t kBattles = 1000, kSupply = 3, kDefends = 2;
  int melees = 0, odd = 0;
  for (int32_t id = 1; id <= kBattles; ++id) {
    std::mt19937 random(id);
    const auto any = [&](int count) { return static_cast<int>(random() % count); };
    realm::FightingScript opening;
    opening.Id = id;
    opening.AttNhietHuyet = opening.DefNhietHuyet = 100;
    for (auto* army : {&opening.AttackerArmy, &opening.DefenderArmy}) {
      for (int32_t role = 0; role < 7; ++role) {
        // The supply is always there; any other role is missing in about one of three draws.
        if (role != kSupply && any(3) == 0) continue;
        (*army)[role] = {
            .LeaderId = 1 + role, .SoldierType = 2, .DeployedSoldiers = 200 + any(1000)};
      }
      if (any(4) == 0) (*army)[kSupply].Tactic = kDefends;
    }
    const realm::FightingScript script = realm::Decide(std::move(opening)).script;
    for (const auto* step :
         {&script.Step1, &script.Step2, &script.Step3, &script.Step4, &script.Step5}) {
      for (const auto& [number, turn] : *step) {
        if (turn.at(key::Action) != static_cast<int32_t>(Action::Melee)) continue;
        const int32_t actor = turn.at(key::ActorBefore), target = turn.at(key::TargetBefore);
        const bool actor_wins = turn.at(key::TargetBeaten) > 0;
        ++melees;
        // Odd is a loser with more than one and a half times the winner's men: 601 who run from
        // 400, as 1202 > 1200. Doubling and tripling keep it in whole numbers.
        odd += (actor_wins ? target : actor) * 2 > (actor_wins ? actor : target) * 3;
      }
    }
  }
  // Fewer than one melee in fifty may be odd.
  EXPECT_LT(odd * 50, melees) << odd << " of " << melees;
}

constexpr int32_t kBattles = 400;
using DrawUp = void (*)(realm::FightingScript& opening, bool attacks);

// How many battles one of two armies wins that attacks in every other one.
static int32_t WonBy(DrawUp draw_up) {
  int32_t won = 0;
  for (int32_t id = 1; id <= kBattles; ++id) {
    realm::FightingScript opening;
    opening.Id = id;
    opening.AttNhietHuyet = opening.DefNhietHuyet = 100;
    // The army in question attacks in the even battles and defends in the odd ones, so that an
    // advantage of either side cancels out.
    const bool attacks = id % 2 == 0;
    draw_up(opening, attacks);
    // It has won if it attacked and the attacker won, or if it defended and the attacker didn't.
    won += realm::Decide(std::move(opening)).script.IsAttackerWin == attacks;
  }
  return won;
}

// Who raises and arms his heroes fights better for it, whichever side he is on.
TEST(Referee, OfEqualArmiesTheBetterLedMostlyWins) {
  const int32_t won = WonBy([](realm::FightingScript& opening, bool attacks) {
    constexpr int32_t kBeginners = 1000, kRaised = 5000;
    for (const int32_t role : {0, 1, 2, 3, 4}) {
      const realm::Troop troop{.LeaderId = 1 + role, .SoldierType = 2, .DeployedSoldiers = 600};
      // Both sides get the very same troops; the leaders' Power is the one difference, and it goes
      // with the army, not with the side.
      opening.AttackerArmy[role] = opening.DefenderArmy[role] = troop;
      realm::Hero leader{.Id = troop.LeaderId};
      leader.Power = attacks ? kRaised : kBeginners;
      opening.AttackerHeroes.push_back(leader);
      leader.Power = attacks ? kBeginners : kRaised;
      opening.DefenderHeroes.push_back(leader);
    }
  });
  // Out of 400 battles more than 240 but fewer than 360.
  EXPECT_GT(won, kBattles * 6 / 10);
  EXPECT_LT(won, kBattles * 9 / 10) << "numbers, morale and luck still count";
}

// Whom the player's arrangement prefers to twice as many militia is better in battle, too.
TEST(Referee, TrainedSoldiersMostlyBeatTwiceAsManyMilitia) {
  const int32_t won = WonBy([](realm::FightingScript& opening, bool attacks) {
    // In each of two roles 300 archers meet 615 militia, slightly more than twice their number.
    for (const int32_t role : {3, 4}) {
      (attacks ? opening.AttackerArmy : opening.DefenderArmy)[role] = {
          .LeaderId = role, .SoldierType = battle::kArchers, .DeployedSoldiers = 300};
      (attacks ? opening.DefenderArmy : opening.AttackerArmy)[role] = {
          .LeaderId = role + 2, .SoldierType = battle::kMilitia, .DeployedSoldiers = 615};
    }
  });
  EXPECT_GT(won, kBattles * 6 / 10);
}

// Neither who has lost nor who was bribed, nor who has bribed him: a successful bribe sends both
// away.
TEST(Referee, WhoHasLeftTheFieldIsHeardOfNoMore) {
  constexpr int32_t kTogether = 2, kDrums = 11, kBribe = 24;
  int bribes = 0;
  for (int32_t id = 1; id <= 60; ++id) {
    SCOPED_TRACE(id);
    realm::FightingScript opening = realm::Fight("roles").script;
    opening.Id = id;
    opening.Step1 = opening.Step2 = opening.Step3 = opening.Step4 = opening.Step5 = {};
    for (auto* heroes : {&opening.AttackerHeroes, &opening.DefenderHeroes}) {
      for (realm::Hero& hero : *heroes) {
        // Each hero gets the next of the three strategies with each id, so bribes come from many
        // different hands.
        hero.Strategy.Slot1 = std::array{kTogether, kDrums, kBribe}[(hero.Id + id) % 3];
      }
    }
    const realm::FightingScript script = realm::Decide(std::move(opening)).script;
    // Who has left, as side and role; a role alone would mix up the two armies.
    std::set<std::pair<bool, int32_t>> gone;
    for (const auto* step :
         {&script.Step1, &script.Step2, &script.Step3, &script.Step4, &script.Step5}) {
      for (const auto& [number, turn] : *step) {
        const bool attacks = turn.at(key::ByAttacker) > 0;
        const std::pair actor{attacks, turn.at(key::Actor)}, target{!attacks, turn.at(key::Target)};
        // Looked up before this turn's own departures are added: the turn in which somebody goes
        // is still his.
        EXPECT_FALSE(gone.contains(actor));
        EXPECT_FALSE(gone.contains(target));
        // Such a turn names a second troop of the actor's side under the key after Allies, and it
        // must still be there as well.
        if (turn.contains(key::Allies)) {
          EXPECT_FALSE(gone.contains({attacks, turn.at(key::Allies + 1)}));
        }
        const auto action = static_cast<Action>(turn.at(key::Action));
        const bool bribed = action == Action::TacticSuccess && turn.at(key::Strategy) == kBribe;
        bribes += bribed;
        const bool beaten = turn.at(key::TargetBeaten) > 0;
        EXPECT_TRUE(beaten || !bribed);
        if (beaten) gone.insert(target);
        // In a melee one of the two always goes: if the target isn't beaten, the actor is. A bribe
        // that works takes both.
        if (bribed || (action == Action::Melee && !beaten)) gone.insert(actor);
      }
    }
  }
  // Without enough bribes the rounds would prove little about them.
  EXPECT_GT(bribes, 10);
}

// A wing lies in a thicket, all of it, and calls out as it breaks from there; the blow comes later.
TEST_F(BattleField, AmbushersBreakOutOfTheirThicket) {
  constexpr Vec2 kThicket{2, 0.6f};  // from its middle
  for (const std::string_view name : {"ambush-won", "ambush-lost"}) {
    SCOPED_TRACE(name);
    Begun begun(realm::Fight(name).script);
    auto& [world, script, hud, controller] = begun;
    const auto in_thicket = [&](const SoldierUnit& man) {
      return std::ranges::any_of(controller.Troops().Thickets(), [&](Vec2 middle) {
        const Vec2 apart = man.at - middle;
        return std::abs(apart.x) < kThicket.x && std::abs(apart.y) < kThicket.y;
      });
    };
    const auto breaks_out = [](const SoldierUnit& man) { return man.sprung < 0.1f; };
    int hidden = 0;
    // Runs up to the frame in which the first man breaks out; a line told before that would also
    // stop it, and fail below.
    while (hud.lines.empty() && std::ranges::none_of(controller.Soldiers(), breaks_out)) {
      world.Frame(1 / 30.0f);
      // Counted anew in each frame, so after the loop it holds the frame of the outbreak, when
      // nobody may hide any longer.
      hidden = 0;
      for (const SoldierUnit& man : controller.Soldiers()) {
        if (!man.Hides()) continue;
        ++hidden;
        EXPECT_TRUE(in_thicket(man)) << man.at.x << " " << man.at.y;
      }
    }
    EXPECT_EQ(hidden, 0);
    EXPECT_TRUE(hud.lines.empty());
    // They come as a body: more than five have sprung up in this same frame.
    EXPECT_GT(std::ranges::count_if(controller.Soldiers(), breaks_out), 5);
    EXPECT_TRUE(std::ranges::any_of(controller.Effects().Cries(), [](const HeroCry& cry) {
      return cry.active && cry.deed == texts::AmbushSprung();
    }));
  }
}

// What a strategy does lies over the troop that it is about when the blow falls, the enemy's or the
// own one that it helps, and not over those who have strayed from it.
TEST_F(BattleField, StrategiesAreSeenOverTheirTroop) {
  constexpr float kBlow = 1.1f, kMargin = 0.5f;
  Begun begun(realm::Fight("roles").script);
  auto& [world, script, hud, controller] = begun;
  std::set<int> seen;
  while (hud.skips == 0 && seen.size() < 10) {
    world.Frame(1 / 30.0f);
    for (const StrategyScene& scene : controller.Effects().Scenes()) {
      // The number goes into the set only after the scene has reached its blow, so each scene is
      // judged once, in the first frame from then on. Asking the set earlier would use it up too
      // soon.
      if (!scene.active || scene.time < kBlow || !seen.insert(scene.number).second) continue;
      int inside = 0, men = 0;
      for (const SoldierUnit* man : scene.troop->AliveUnits()) {
        const Vec2 apart = man->at - scene.at;
        ++men;
        inside += std::abs(apart.x) < scene.reach.x + kMargin &&
                  std::abs(apart.y) < scene.reach.y + kMargin;
      }
      // At least two thirds of the living must be under it: 20 of 30. The rest may have strayed.
      EXPECT_GE(inside * 3, men * 2) << "strategy " << scene.strategy;
      // A scene can't meet this by covering half the field.
      EXPECT_LT(scene.reach.x, 2.8) << "strategy " << scene.strategy;
    }
  }
  EXPECT_EQ(seen.size(), 10);
}

// Both armies step back from the two who fight it out between them.
TEST_F(BattleField, ADuelHasRoomBetweenTheArmies) {
  constexpr float kTwoRiders = 3;
  Begun begun(realm::Fight("roles").script);
  auto& [world, script, hud, controller] = begun;
  // Zero means that no duel has been seen yet; if none comes, the check below fails.
  float room = 0;
  while (hud.skips == 0 && room == 0) {
    world.Frame(1 / 30.0f);
    for (const StrategyScene& scene : controller.Effects().Scenes()) {
      // The armies get one second to step back before they are measured.
      if (!scene.active || !scene.duel || scene.time < 1) continue;
      room = std::abs(scene.troop->Front().x - scene.by->Front().x);
    }
  }
  EXPECT_GT(room, kTwoRiders);
}

// However many have to change places before it: nothing comes over a troop that still marches in.
TEST_F(BattleField, StrategiesWaitForTheirTroops) {
  constexpr float kStands = 2;  // from the middle of the field to its front
  for (const std::string_view name : {"host", "raid", "ambush-won"}) {
    Begun begun(realm::Fight(name).script);
    auto& [world, script, hud, controller] = begun;
    int latest = 0, seen = 0;
    while (hud.skips == 0) {
      world.Frame(1 / 30.0f);
      // The mark stays fixed while this frame's scenes are gone through. With a mark of 4 and
      // scenes 6 and 5 in the list, both are new; against the growing mark, 5 would be passed
      // over.
      const int before = latest;
      for (const StrategyScene& scene : controller.Effects().Scenes()) {
        if (scene.number <= before) continue;
        latest = std::max(latest, scene.number);
        ++seen;
        EXPECT_LT(std::abs(scene.troop->Front().x), kStands) << name << ' ' << scene.strategy;
      }
    }
    EXPECT_GT(seen, 0) << name;
  }
}

// However troops change places: neither army is missing in the middle for longer than the next ones
// need to run there.
TEST_F(BattleField, TheMiddleIsNeverLeftEmpty) {
  constexpr float kMiddle = 2.5f, kLongest = 2.2f;
  Begun begun(realm::Fight("host").script);
  auto& [world, script, hud, controller] = begun;
  const size_t turns = TurnCount(realm::Fight("host").script);
  bool met = false;
  float longest = 0, empty = 0;
  // Stops with the last line, since afterwards the loser's army is gone from the middle for good.
  while (hud.lines.size() < turns) {
    world.Frame(1 / 30.0f);
    const auto is_there = [&](int army) {
      return std::ranges::any_of(controller.Soldiers(), [&](const SoldierUnit& man) {
        return man.army == army && man.shown && !man.lost && std::abs(man.at.x) < kMiddle;
      });
    };
    const bool meet = is_there(kAttacker) && is_there(kDefender);
    met |= meet;
    // The time doesn't run while both are there, nor before they have met for the first time, as
    // the armies are still marching in then. At 30 frames a second the limit is about 66 frames.
    empty = meet || !met ? 0 : empty + 1 / 30.0f;
    longest = std::max(longest, empty);
  }
  EXPECT_LT(longest, kLongest);
}

// Wherever his first men stood when he won: a wing goes around the enemy before it strikes.
TEST_F(BattleField, AWingStrikesTheCentresBack) {
  for (const int seed : {1, 2, 4}) {
    Begun begun(realm::Fight("ambush-lost").script);
    auto& [world, script, hud, controller] = begun;
    // Begun has seeded with 5 already; this gives the fight from here on another course for each
    // pass.
    chance::Seed(seed);
    const SoldierGroupHero* wing = nullptr;
    while (hud.skips == 0 && wing == nullptr) {
      world.Frame(1 / 60.0f);
      for (const HeroCry& cry : controller.Effects().Cries()) {
        // The cry names its hero, and his place is read in the frame in which he is first heard.
        if (cry.active && cry.deed == texts::AssaultCalled()) wing = cry.hero;
      }
    }
    ASSERT_TRUE(wing);
    // He has to be past the middle and turned back toward it when he calls.
    EXPECT_GT(wing->at.x, 2) << "seed " << seed;
    EXPECT_EQ(wing->forward, -1) << "its standard would hide its own men";
  }
}

// Until it strikes, nobody sees it stand among those whom it doesn't fight yet.
TEST_F(BattleField, AWingGoesAroundTheCentreOutOfSight) {
  constexpr float kSeen = 4.5f, kAmong = 0.3f, kLongest = 0.2f;
  for (const std::string_view name : {"assault", "ambush-lost"}) {
    Begun begun(realm::Fight(name).script);
    auto& [world, script, hud, controller] = begun;
    std::vector<const SoldierUnit*> wing, centre;
    for (const SoldierGroupId id : {SoldierGroupId::TH1, SoldierGroupId::TH2}) {
      // A troop that the sample doesn't have gives null and is left out; the ASSERT below makes
      // sure that both lists have somebody.
      if (const auto* group = controller.GetSoldierGroup(kAttacker, id)) {
        wing.insert(wing.end(), group->Units.begin(), group->Units.end());
      }
    }
    for (const SoldierGroupId id :
         {SoldierGroupId::TQ1, SoldierGroupId::TQ2, SoldierGroupId::TQ3}) {
      if (const auto* group = controller.GetSoldierGroup(kDefender, id)) {
        centre.insert(centre.end(), group->Units.begin(), group->Units.end());
      }
    }
    ASSERT_FALSE(wing.empty() || centre.empty());
    const auto is_seen = [&](const SoldierUnit* man) {
      // Far out to the side nobody is looking, so the wing may pass anyone there.
      return man->shown && !man->lost && std::abs(man->at.x) < kSeen;
    };
    const auto is_among = [&](const SoldierUnit* man) {
      return is_seen(man) && std::ranges::any_of(centre, [&](const SoldierUnit* enemy) {
               return is_seen(enemy) && (enemy->at - man->at).Length() < kAmong;
             });
    };
    bool strikes = false;
    float among = 0;
    while (hud.skips == 0 && !strikes) {
      world.Frame(1 / 60.0f);
      // Adds the frame once, however many of the wing are among the enemy. Together this may come
      // to less than 0.2 seconds, about 12 frames.
      if (std::ranges::any_of(wing, is_among)) among += 1 / 60.0f;
      for (const HeroCry& cry : controller.Effects().Cries()) {
        // The call ends the watch: from then on the wing is meant to be among them.
        strikes |= cry.active && cry.deed == texts::AssaultCalled();
      }
    }
    EXPECT_TRUE(strikes) << name;
    EXPECT_LT(among, kLongest) << name;
  }
}

// Whose standard says that men fell, he has lost them.
TEST_F(BattleField, LossesAreToldAtTheTroopThatHasThem) {
  for (const std::string_view name : {"roles", "host"}) {
    Begun begun(realm::Fight(name).script);
    auto& [world, script, hud, controller] = begun;
    std::map<const SoldierGroupHero*, float> strength;
    int latest = 0, told = 0;
    while (hud.skips == 0) {
      // Taken before the frame, so that a loss told during it shows as less than this afterwards.
      for (const auto& hero : controller.Avatars().Avatars()) strength[hero.get()] = hero->hp;
      world.Frame(1 / 15.0f);
      const int before = latest;
      for (const TroopWords& effect : controller.Effects().Words()) {
        // Each text is judged in the frame in which it first appears, as later its troop may have
        // lost more.
        if (effect.number <= before) continue;
        latest = std::max(latest, effect.number);
        // Losses are told as a minus right after a tag; other words are passed over, and so are
        // troops without a hero, who have no bar to compare.
        if (effect.text.find(">-") == std::string::npos || effect.troop->Hero == nullptr) continue;
        EXPECT_LT(effect.troop->Hero->hp, strength[effect.troop->Hero]) << name << effect.text;
        ++told;
      }
    }
    EXPECT_GT(told, 10) << name;
  }
}

// Few of them are in the picture: not all of those fall.
TEST_F(BattleField, BeatenElephantsAreSeenToFlee) {
  Begun begun(realm::Fight("host").script);
  auto& [world, script, hud, controller] = begun;
  std::set<const SoldierGroup*> fled;
  while (hud.skips == 0) {
    world.Frame(1 / 15.0f);
    for (const int team : {kAttacker, kDefender}) {
      for (int id = 0; id < kGroups; ++id) {
        const auto* troop = controller.GetSoldierGroup(team, static_cast<SoldierGroupId>(id));
        if (troop == nullptr || troop->SoldierType != kElephants) continue;
        // A troop enters the set once it has fled, so it is looked at in the first frame after
        // that, while those who leave can still be seen.
        if (!troop->fled || !fled.insert(troop).second) continue;
        EXPECT_TRUE(std::ranges::any_of(
            troop->Units, [](const SoldierUnit* man) { return man->leaves && !man->aside; }))
            << "team " << team << ", troop " << id;
      }
    }
  }
  // Two beaten troops of elephants at least, or the loop would have had little to check.
  EXPECT_GE(fled.size(), 2u);
}

// Elephants toss those whom they reach, and nobody who stands firm: he laughs.
TEST_F(BattleField, AChargeTossesMenOnlyWhenItWorks) {
  constexpr int kCharge = 18;
  // The charge needs some time to reach them, and 0.6 seconds later those whom it hits are in the
  // air.
  constexpr float kAmongThem = kChargeReaches + 0.6f;
  std::ptrdiff_t laughing = 0;
  Begun begun(realm::Fight("roles").script);
  auto& [world, script, hud, controller] = begun;
  std::map<bool, std::ptrdiff_t> tossed;  // by whether it works
  // Goes on until there was a charge that worked and one that failed, and somebody has laughed.
  while (hud.skips == 0 && (tossed.size() < 2 || laughing == 0)) {
    world.Frame(1 / 30.0f);
    for (const StrategyScene& scene : controller.Effects().Scenes()) {
      if (!scene.active || scene.strategy != kCharge || scene.time < kAmongThem) continue;
      // Only the first count for each outcome is kept; later frames, in which men have landed
      // again, don't change it.
      tossed.try_emplace(scene.works,
                         std::ranges::count(scene.troop->Units, SoldierUnit::Tossed,
                                            [](const SoldierUnit* man) { return man->clip; }));
      if (scene.works) continue;
      // The laugh may come later than the first count, so the highest number over the frames is
      // kept.
      laughing = std::max(laughing, std::ranges::count(scene.troop->Units, SoldierUnit::Cheers,
                                                       &SoldierUnit::GetMood));
    }
  }
  EXPECT_GT(tossed[true], 3);
  EXPECT_EQ(tossed[false], 0);
  EXPECT_GT(laughing, 0);
}

// Nobody wavers between two steps and standing still.
TEST_F(BattleField, WhoSetsOutWalksOn) {
  constexpr float kFrame = 1 / 30.0f, kWavers = 0.1f;
  Begun begun(realm::Fight("host").script);
  struct Man {
    bool walks = false;
    // Starts at a full second, so that a man's first step is never taken for wavering.
    float since = 1;
  };
  std::map<const SoldierUnit*, Man> men;
  int wavers = 0, sets_out = 0;
  for (float time = 0; time < 60; time += kFrame) {
    begun.world.Frame(kFrame);
    for (const SoldierUnit& unit : begun.controller.Soldiers()) {
      Man& man = men[&unit];
      man.since += kFrame;
      const bool seen = std::abs(unit.at.x) < FocusCamera::mapW / 2;
      // The clock above runs for everyone, but a change counts only for those who are in the
      // picture and not lost.
      if (unit.lost || !seen || unit.IsWalking() == man.walks) continue;
      man.walks = unit.IsWalking();
      sets_out += man.walks;
      // Setting out and stopping both count if the last change was less than 0.1 seconds ago, as
      // with a man who takes a step for one or two frames.
      wavers += man.since < kWavers;
      man.since = 0;
    }
  }
  EXPECT_GT(sets_out, 500);
  // Some wavering is allowed: less than one change for every four times that somebody sets out.
  EXPECT_LT(wavers, sets_out / 4);
}
