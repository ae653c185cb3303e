/*
 * Checks that the battles which the realm writes are read, told, counted and laid out by the
 * client without loss. A script comes from realm::Fight, realm::AnyBattle or a Referee, is altered
 * if a test needs that, and goes through AsSent, which gives the client's form of it. That form
 * feeds the log and statistics of UIHelper, the grounds of BattleHelper and the verdict of
 * HowItEnded. Changes have to be made on the realm's script before AsSent.
 */
#include "battle/playback/script.h"

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "battle/loaded.h"
#include "battle/script_file.h"
#include "battle/texts/battle_log.h"
#include "battle/texts/ending.h"
#include "battle/texts/labels.h"
#include "battle/texts/statistics.h"
#include "data/player/player.h"
#include "data/rules/forces.h"
#include "framework/ui_helper.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/text/layout.h"
#include "realm/models/fights.h"
#include "realm/referee.h"

using namespace battle;
using enum SoldierGroupId;

namespace {

struct Script : Loaded {};

// Tells the whole battle as one text, step by step in the order of the fight. It takes the turns
// from SoundTurns, so damaged ones leave no line, and each turn ends with a line break that other
// tests can count.
std::string Told(const models::FightingScript& script) {
  std::string text;
  for (const Step* step :
       {&script.Step1(), &script.Step2(), &script.Step3(), &script.Step4(), &script.Step5()}) {
    for (const Turn* turn : SoundTurns(script, *step)) {
      // The log is written on at the end of text, which therefore grows over all five steps.
      UIHelper::GetTurnLog(script, *turn, text, true);
      text += '\n';
    }
  }
  return text;
}

}  // namespace

// What stands in content/battles is what the realm fights today; see realm/write_battles.cpp.
TEST_F(Script, SampleFilesAreTheRealmsBattles) {
  for (const std::string_view name : realm::BattleNames()) {
    const realm::Fought battle = realm::Fight(name);
    // The comparison is of the exact text, so a change of spacing or of the order of fields fails
    // it too.
    EXPECT_EQ(files::Read(fmt::format("Battles/{}.json", name)), realm::WriteBattle(battle))
        << "write it again: build/test/write_battles content/battles";
    // The stored file and the battle as sent reach the client by different ways; equal logs show
    // that both are read alike.
    EXPECT_EQ(Told(*ReadScript(name)), Told(*AsSent(battle.script))) << name;
  }
}

// For each troop the men deployed, less all the statistics say have died and less the bribes, must
// equal what the realm has left. Side 0 is the attacker in both arrays.
TEST_F(Script, LosesNoSoldier) {
  for (const std::string_view name : realm::BattleNames()) {
    const realm::Fought battle = realm::Fight(name);
    const auto script = AsSent(battle.script);
    Statictics sides[2];
    UIHelper::GetSoldierStatictics(sides[0], sides[1], *script);
    for (int side = 0; side < 2; ++side) {
      for (const auto& [role, count] : sides[side]) {
        const models::Troop* troop = ArmyOf(*script, side == 0).Find(role);
        // The statistics can hold a role for which this side has no troop, and then there is
        // nothing to compare.
        if (troop == nullptr) continue;
        int bribes = 0;  // what they cost stands in no count
        for (const Turn* turn : SoundTurns(*script, script->Step5())) {
          // A turn need not hold a strategy, hence ValueOr. The other keys are read after that
          // test has passed, and the side and role have to match because the loss falls on the one
          // who acts.
          if (turn->ValueOr(key::Strategy, 0) == 24 && (*turn)[key::Action] == 1 &&
              IsByAttacker(*turn) == (side == 0) && (*turn)[key::Actor] == role) {
            bribes += (*turn)[key::ActorLost];
          }
        }
        const int died = count.DiedTacticsSoldiers + count.DiedMeleeSoldiers +
                         count.DiedAmbushSoldiers + count.DiedSwoopSoldiers + bribes;
        EXPECT_EQ(troop->DeployedSoldiers() - died, battle.left[side][role])
            << name << " side " << side << " role " << role;
      }
    }
  }
}

TEST_F(Script, IsToldWithoutGaps) {
  const auto script = AsSent(realm::Fight("roles").script);
  const std::string text = Told(*script);
  // With TOLD set to a file name the log is also written there, to be read by a person.
  if (const char* file = std::getenv("TOLD")) std::ofstream(file) << text;
  // A brace left in the text would be a slot of a format that nobody filled.
  EXPECT_EQ(text.find('{'), std::string::npos);
  EXPECT_EQ(text.find("Text_"), std::string::npos);
  EXPECT_NE(text.find("<color=ours>"), std::string::npos);
  EXPECT_NE(text.find("<color=theirs>"), std::string::npos);
}

// Who still has many men left wants to know why he has lost.
TEST_F(Script, TellsWhatDecidedIt) {
  // These are battles whose ending is known by name; the loop over seeds below checks the rule
  // itself on battles nobody has chosen.
  const std::pair<const char*, Ending> samples[] = {
      {"roles", Ending::CentreFell},   {"camp", Ending::CampLost},
      {"own-camp", Ending::CampLost},  {"assault", Ending::CentreFell},
      {"no-supply", Ending::Unfought}, {"raid", Ending::CentreFell}};
  for (const auto& [name, ending] : samples) {
    EXPECT_EQ(HowItEnded(*AsSent(realm::Fight(name).script)), ending) << name;
  }
  std::set<Ending> met;
  for (uint32_t seed = 1; seed <= 300; ++seed) {
    realm::FightingScript own = realm::AnyBattle(seed).script;
    // The attacker becomes the player, so that each of these battles is his own.
    own.Attacker.UserId = Player().Index().UserId();
    const auto script = AsSent(own);
    const bool fought_out = script->Step5().size() > 0;
    const Ending ending = HowItEnded(*script);
    // This asks for the loser's army: if the attacker has won, the argument is false and the
    // defender's is taken.
    const bool had_camp =
        ArmyOf(*script, !script->IsAttackerWin()).Find(DataHelper::troop::kSupply) != nullptr;
    // Turns in the last step go before the camp: a battle with both must end with the centre. With
    // neither, the ending is not checked for the single seed.
    if (fought_out || had_camp) {
      EXPECT_EQ(ending, fought_out ? Ending::CentreFell : Ending::CampLost) << seed;
    }
    met.insert(ending);
  }
  // The seeds have to reach all three endings and no other, otherwise the loop would have proved
  // less than it seems.
  EXPECT_EQ(met, (std::set{Ending::Unfought, Ending::CentreFell, Ending::CampLost}));
}

TEST_F(Script, TurnsGoToTheirGrounds) {
  // The two sides count these grounds from opposite ends. Number 1 of the attacker and number 2 of
  // the defender meet on TH1, and the defender's number 1 stands on TH2.
  EXPECT_EQ(BattleHelper::ConvertSoldierGroupId(1, true), TH1);
  EXPECT_EQ(BattleHelper::ConvertSoldierGroupId(2, false), TH1);
  EXPECT_EQ(BattleHelper::ConvertSoldierGroupId(1, false), TH2);
  EXPECT_EQ(BattleHelper::ConvertSoldierGroupId(9, true), TQ3);

  const auto script = AsSent(realm::Fight("roles").script);
  const Teams teams{BattleHelper::LoadTeam(*script, true), BattleHelper::LoadTeam(*script, false)};
  const BattleResult result = BattleHelper::LoadBattleResult(*script, teams);
  // Each turn of the first step has to land in one of the two lists, so their sizes add up to the
  // step's.
  EXPECT_EQ(result.TP->TacticsResult.size() + result.TP->CombatResult.size(),
            script->Step1().Count());
  EXPECT_EQ(result.TH1->CombatResult.size(), 1u);
  EXPECT_EQ(result.TH2->CombatResult.size(), 1u);
  EXPECT_EQ(result.TH1->CombatResult[0].WinTeamId, kAttacker);
  EXPECT_EQ(result.Assault.size(), 2u);
  EXPECT_FALSE(result.TH1_AmbushAtk);
  EXPECT_FALSE(result.VLDef);

  const auto ambushed = AsSent(realm::Fight("ambush-lost").script);
  const Teams sides{BattleHelper::LoadTeam(*ambushed, true),
                    BattleHelper::LoadTeam(*ambushed, false)};
  EXPECT_TRUE(sides[1].TH1->IsAmbush);
  const BattleResult surprise = BattleHelper::LoadBattleResult(*ambushed, sides);
  // This must end the test when it is empty, because the next line reads through it.
  ASSERT_TRUE(surprise.TH1_AmbushDef);
  EXPECT_EQ(surprise.TH1_AmbushDef->Ambush->TeamId, kAttacker);
  EXPECT_FALSE(surprise.TH1_AmbushAtk);

  EXPECT_TRUE(IsDefenderValid(*script));
  EXPECT_FALSE(IsDefenderValid(*AsSent(realm::Fight("no-supply").script)));
}

TEST_F(Script, LossesAreScaledToFigures) {
  BattleTeamData team;
  // Twenty figures stand for 300 men, so one figure falls for each 15. A loss of 150 takes 10, a
  // loss of 100 gives 6.67 and is cut to 6, and a million can't take more than the 20 there are. A
  // ground without a troop loses none.
  team.TP = BattleTroop{.HeroId = 1, .SoldierType = 1, .NumUnits = 20, .NumUnits2 = 300};
  EXPECT_EQ(BattleHelper::ShownLosses(team, TP, 150), 10);
  EXPECT_EQ(BattleHelper::ShownLosses(team, TP, 100), 6);
  EXPECT_EQ(BattleHelper::ShownLosses(team, TP, 1'000'000), 20);
  EXPECT_EQ(BattleHelper::ShownLosses(team, TQ1, 100), 0);
}

// Such a turn is in no record, no line and no count.
TEST_F(Script, DamagedTurnsAreLeftOutWhole) {
  const realm::Fought battle = realm::Fight("raid");
  // Applies one kind of damage to a fresh copy of the battle and returns how many lines are told
  // and how many melees the attacker's role 0 has counted.
  const auto lines = [&](const std::function<void(realm::FightingScript&)>& damage) {
    realm::FightingScript script = battle.script;
    damage(script);
    const auto sent = AsSent(script);
    Statictics attacker, defender;
    UIHelper::GetSoldierStatictics(attacker, defender, *sent);
    const std::string told = Told(*sent);
    return std::pair(std::ranges::count(told, '\n'), attacker[0].TotalMelee);
  };
  const auto whole = lines([](auto&) {});
  // The script without turn 2 is the measure: a turn with a missing key, an unknown target or an
  // unknown action must give the same two numbers as no turn at all.
  const auto without = lines([](auto& script) { script.Step1.erase(2); });
  EXPECT_EQ(whole.second, 1);
  EXPECT_LT(without.first, whole.first);
  EXPECT_EQ(lines([](auto& script) { script.Step1[2].erase(key::TargetLeft); }), without);
  EXPECT_EQ(lines([](auto& script) { script.Step1[2][key::Target] = 5000; }), without);
  EXPECT_EQ(lines([](auto& script) { script.Step1[2][key::Action] = 6; }), without);
  EXPECT_EQ(lines([](auto& script) { script.AttackerArmy[0].LeaderId = 999'999; }), whole)
      << "a hero of newer tables fights, too";
}

// Also one that only helps its own men counts for who stands opposite.
TEST_F(Script, EveryStrategyIsCountedOnBothSides) {
  constexpr int32_t kRest = 3, kArrows = 7;
  // Plays a single strategy from the attacker's centre against the defender's. It returns four
  // counts: successes and uses for the attacker, then successes and uses for the defender. A
  // failed one raises the uses but not the successes, on both sides.
  const auto met = [](int32_t strategy, bool works) {
    realm::Referee referee(1);
    for (const realm::Side side : {realm::Attacker, realm::Defender}) {
      referee.Troop(side, realm::Supply, 1 + side, 2, 500);
      referee.Troop(side, realm::Centre, 3 + side, 2, 500);
    }
    referee.Strategy(referee.script().Step5, realm::Attacker, realm::Centre, realm::Centre,
                     strategy, works);
    Statictics attacker, defender;
    UIHelper::GetSoldierStatictics(attacker, defender, *AsSent(referee.script()));
    const auto &used = attacker[realm::Centre], &against = defender[realm::Centre];
    return std::array<int64_t, 4>{used.NumAtkTacticsSuccess, used.TotalAtkTactics,
                                  against.NumDefTacticsSuccess, against.TotalDefTactics};
  };
  EXPECT_EQ(met(kRest, true), (std::array<int64_t, 4>{1, 1, 1, 1}));
  EXPECT_EQ(met(kRest, false), (std::array<int64_t, 4>{0, 1, 0, 1}));
  EXPECT_EQ(met(kArrows, true), (std::array<int64_t, 4>{1, 1, 1, 1}));
  EXPECT_EQ(met(kArrows, false), (std::array<int64_t, 4>{0, 1, 0, 1}));
}

// What the fuzzers once found: scripts that are cut anywhere.
TEST_F(Script, APartOfOneIsReadAllTheSame) {
  // The path is relative, so the tests have to run from the top of the source tree.
  for (const auto& file : std::filesystem::directory_iterator("tests/fuzz/corpus/scripts")) {
    SCOPED_TRACE(file.path());
    std::ifstream stored(file.path(), std::ios::binary);
    // This iterator takes each byte as it is; one that reads with >> would skip those that look
    // like white space.
    const wire::Bytes bytes{std::istreambuf_iterator<char>(stored), {}};
    models::FightingScript script;
    // A cut script may throw while it is read. What was read until then stays in script, and
    // laying out that part must not throw.
    try {
      script.Sync(wire::Value(bytes), nullptr);
    } catch (const std::exception&) {
    }
    EXPECT_NO_THROW(BattleHelper::LoadBattleResult(
        script, {BattleHelper::LoadTeam(script, true), BattleHelper::LoadTeam(script, false)}));
  }
}

TEST_F(Script, LossesBeyondThirtyTwoBitsAreCounted) {
  realm::FightingScript script = realm::Fight("raid").script;
  constexpr int32_t kMost = std::numeric_limits<int32_t>::max();
  // The loss is the difference, 2147483647 - (-2147483647) = 4294967294, which is more than 32
  // bits with a sign can hold.
  script.Step1[2][key::TargetBefore] = kMost;
  script.Step1[2][key::TargetLeft] = -kMost;
  Statictics attacker, defender;
  UIHelper::GetSoldierStatictics(attacker, defender, *AsSent(script));
  // Either side may have dealt the blow, so the larger count is taken, and other melees may add to
  // it.
  EXPECT_GE(std::max(attacker[0].KillMeleeSoldiers, defender[0].KillMeleeSoldiers),
            int64_t{kMost} * 2);
}

TEST_F(Script, ChangesAreToldWithTheirSign) {
  EXPECT_NE(UIHelper::BattleEffectSinhLuc(5).find("white>Sinh lực +5"), std::string::npos);
  EXPECT_NE(UIHelper::BattleEffectSinhLuc(-5).find("missing>Sinh lực -5"), std::string::npos);
  EXPECT_EQ(UIHelper::GetBattleRole(0), "Tiên Phong");
  EXPECT_EQ(UIHelper::GetBattleRole(7, 1), "");
  // The second argument adds a line of its own below the role; a role without a name stays empty
  // whatever it is.
  EXPECT_EQ(UIHelper::GetBattleRole(3, 2), "Hậu cần\n<color=gold-light>Phòng thủ</color>");
}
