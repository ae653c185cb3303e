/*
 * Supplies battles for the game in three ways: scripted ones by name, random ones by seed, and
 * openings that a caller brings. A scripted battle places its troops with a Referee, plays blows
 * into the steps of the script and ends with Finish, which is given whether the attacking side
 * wins. AnyBattle only draws an opening and hands it to Decide, where the Referee fights it out by
 * itself. Troops have to be placed before the blows that name them.
 */
#include "realm/battles.h"

#include "realm/models/fights.h"
#include "realm/referee.h"

namespace realm {
namespace {

using Step = Referee::Step;

// The arguments after the role are the leader, the kind of soldiers and their number. Kind 4 comes
// in small troops, 60 and 48 here, where the others have 540 and more.
void FullArmies(Referee& referee) {
  referee.Troop(Attacker, Vanguard, 5, 5, 620);
  referee.Troop(Attacker, LeftWing, 7, 6, 900);
  referee.Troop(Attacker, RightWing, 12, 3, 760);
  referee.Troop(Attacker, Supply, 15, 1, 1200);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Attacker, Centre2, 22, 4, 60);
  referee.Troop(Attacker, Centre3, 24, 3, 980);
  referee.Troop(Defender, Vanguard, 30, 5, 540);
  referee.Troop(Defender, LeftWing, 33, 2, 1000);
  referee.Troop(Defender, RightWing, 36, 6, 840);
  referee.Troop(Defender, Supply, 140, 1, 1400);
  referee.Troop(Defender, Centre, 41, 4, 48);
  referee.Troop(Defender, Centre2, 44, 6, 1300);
  referee.Troop(Defender, Centre3, 47, 3, 1100);
}

// Goes through the strategies 1 to 24, each played twice: once with success and once without. They
// are spread over steps 1, 2 and 5.
Fought Roles() {
  Referee referee(1);
  FullArmies(referee);
  FightingScript& script = referee.script();
  // Each works for one side and fails for the other.
  const auto show = [&](Step& step, int id, Role attacker, Role defender,
                        std::vector<Role> hits = {}) {
    // Odd ids succeed for the attacker, even ones for the defender. Id 7 thus works for the
    // attacker first and then fails for the defender; with id 6 it is the other way round.
    const Side works = id % 2 == 1 ? Attacker : Defender;
    const Side fails = works == Attacker ? Defender : Attacker;
    const auto by = [&](Side side, bool success) {
      // The acting side's own role goes first and its target second, so the two swap with the
      // side. A failure is passed no list of those hit.
      referee.Strategy(step, side, side == Attacker ? attacker : defender,
                       side == Attacker ? defender : attacker, id, success,
                       success ? hits : std::vector<Role>());
    };
    by(works, true);
    by(fails, false);
  };
  for (const int id : {1, 3, 4, 7, 6}) show(script.Step1, id, Vanguard, Vanguard);
  referee.Duel(script.Step1, Attacker, Vanguard, Vanguard, 8, true);
  referee.Melee(script.Step1, Attacker, Vanguard, Vanguard, true);
  for (const int id : {8, 9, 10, 12, 14}) show(script.Step2, id, LeftWing, RightWing);
  referee.Melee(script.Step2, Defender, RightWing, LeftWing, false);
  for (const int id : {5, 15, 16, 17, 18}) show(script.Step2, id, RightWing, LeftWing);
  referee.Melee(script.Step2, Attacker, RightWing, LeftWing, false);

  Step& centre = script.Step5;
  referee.Strike(centre, Attacker, LeftWing, Centre2, false, false);
  referee.Strike(centre, Defender, LeftWing, Centre3, false, false);
  show(centre, 2, Centre, Centre, {Centre2, Centre3});
  show(centre, 11, Centre, Centre2, {Centre2, Centre3, Supply});
  show(centre, 13, Centre2, Centre2, {Centre, Centre2, Centre3});
  for (const int id : {19, 20, 23}) show(centre, id, Centre3, Centre2);
  show(centre, 21, Centre, Centre, {Centre, Centre3});
  show(centre, 22, Centre2, Centre3, {Centre, Centre2, Centre3});
  show(centre, 24, Centre, Centre);
  // The lists leave out the troops beaten in steps 1 and 2: the attacker's RightWing and the
  // defender's Vanguard and RightWing.
  referee.FightOut(centre, {Centre, Centre2, Centre3, Supply, Vanguard, LeftWing},
                   {Centre, Centre2, Centre3, Supply, LeftWing}, Attacker);
  return referee.Finish(true);
}

// Serves two battles, which get the ids 2 and 3. Only one wing lies in ambush, the attacker's
// LeftWing or the defender's RightWing, and the attacker wins both times.
Fought Ambushed(Side hides) {
  Referee referee(hides == Attacker ? 2 : 3);
  referee.Troop(Attacker, LeftWing, 7, 6, 900, hides == Attacker ? Ambush : March);
  referee.Troop(Attacker, Supply, 15, 1, 800);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Attacker, Centre3, 24, 3, 980);
  referee.Troop(Defender, RightWing, 36, 5, 700, hides == Defender ? Ambush : March);
  referee.Troop(Defender, Supply, 38, 1, 900);
  referee.Troop(Defender, Centre2, 44, 6, 1300);
  Step& lane = referee.script().Step3;
  // The hidden wing strikes before the strategy and the melee of the same lane.
  referee.Strike(lane, hides, hides == Attacker ? LeftWing : RightWing,
                 hides == Attacker ? RightWing : LeftWing, true, false);
  referee.Strategy(lane, Attacker, LeftWing, RightWing, 7, true);
  referee.Melee(lane, Attacker, LeftWing, RightWing, true);
  Step& centre = referee.script().Step5;
  // Only after the defender's ambush does the attacker's wing go on to strike in the centre.
  if (hides == Defender) referee.Strike(centre, Attacker, LeftWing, Centre2, false, false);
  referee.Strategy(centre, Defender, Centre2, Centre, 18, true);
  referee.FightOut(centre, {Centre, Centre3, Supply}, {Centre2, Supply}, Attacker);
  return referee.Finish(true);
}

// The attacker's wing beats the one opposite in step 2 and then takes the defended Supply in step
// 4. That decides the battle, so step 5 stays without a blow.
Fought Camp() {
  Referee referee(4);
  referee.Troop(Attacker, LeftWing, 7, 5, 600);
  referee.Troop(Attacker, Supply, 15, 1, 800);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Defender, RightWing, 36, 6, 500);
  referee.Troop(Defender, Supply, 38, 1, 900, Defend);
  referee.Troop(Defender, Centre, 41, 2, 1300);
  FightingScript& script = referee.script();
  // Each leader has one trick: it is the one that the report names.
  referee.Strategy(script.Step2, Defender, RightWing, LeftWing, 19, false);
  referee.Melee(script.Step2, Attacker, LeftWing, RightWing, true);
  referee.Strategy(script.Step4, Attacker, LeftWing, Supply, 17, true);
  referee.Melee(script.Step4, Attacker, LeftWing, Supply, true);
  return referee.Finish(true);
}

Fought Assault() {
  Referee referee(5);
  referee.Troop(Attacker, RightWing, 12, 5, 600);
  referee.Troop(Attacker, Supply, 15, 1, 800);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Defender, LeftWing, 36, 3, 500);
  referee.Troop(Defender, Supply, 38, 1, 900);
  referee.Troop(Defender, Centre2, 44, 6, 1000);
  FightingScript& script = referee.script();
  referee.Melee(script.Step2, Attacker, RightWing, LeftWing, true);
  // This strike has its last flag set, unlike those of the other battles, and Finish follows at
  // once without FightOut.
  referee.Strike(script.Step5, Attacker, RightWing, Centre2, false, true);
  return referee.Finish(true);
}

// The defender has a centre but no Supply, and the battle is finished without a single blow.
Fought NoSupply() {
  Referee referee(6);
  referee.Troop(Attacker, Supply, 15, 1, 800);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Defender, Centre, 41, 2, 1300);
  return referee.Finish(true);
}

// The player's castle is attacked and holds.
Fought Raid() {
  Referee referee(7);
  // The player is the defender here, so the two persons in the script have to change places as
  // well.
  referee.script().IsAttacker = false;
  std::swap(referee.script().Attacker, referee.script().Defender);  // he keeps his name
  referee.Troop(Attacker, Vanguard, 5, 5, 620);
  referee.Troop(Attacker, Supply, 15, 1, 900);
  referee.Troop(Attacker, Centre, 21, 2, 1200);
  referee.Troop(Attacker, Centre3, 24, 3, 900);
  referee.Troop(Defender, Vanguard, 30, 6, 800);
  referee.Troop(Defender, Supply, 38, 1, 1000);
  referee.Troop(Defender, Centre, 41, 4, 60);
  referee.Troop(Defender, Centre2, 44, 2, 1300);
  FightingScript& script = referee.script();
  referee.Strategy(script.Step1, Attacker, Vanguard, Vanguard, 4, false);
  referee.Melee(script.Step1, Defender, Vanguard, Vanguard, true);
  referee.Strategy(script.Step5, Defender, Centre, Centre, 18, true);
  // The defender's Vanguard won in step 1 and joins the centre; the attacker's lost and is missing
  // from the list.
  referee.FightOut(script.Step5, {Centre, Centre3, Supply}, {Centre, Centre2, Vanguard, Supply},
                   Defender);
  return referee.Finish(false);
}

// Full armies of all kinds, all at once: nobody decides anything before the centre does.
Fought Host() {
  Referee referee(8);
  // Both tables are read by side and then by role, so the sides must count as 0 and 1, and the
  // columns follow the numbers of the roles from 0 to 6.
  constexpr int kHeroes[2][7] = {{5, 7, 12, 15, 21, 22, 24}, {30, 33, 36, 38, 41, 44, 47}};
  constexpr int kKinds[2][7] = {{5, 6, 3, 1, 2, 4, 5}, {5, 2, 3, 1, 4, 6, 2}};
  for (const Side side : {Attacker, Defender}) {
    for (int role = 0; role < 7; ++role) {
      const int kind = kKinds[side][role];
      // The kind sets the base and the role adds five each: the attacker's role 5 has kind 4 and
      // gets 50 + 25 = 75 soldiers.
      const int soldiers = kind == 4 ? 50 : kind == 5 ? 560 : 900;
      referee.Troop(side, static_cast<Role>(role), kHeroes[side][role], kind, soldiers + 5 * role);
    }
  }
  Step& centre = referee.script().Step5;
  // Both sides play each of the six strategies with success, which makes twelve in a row before
  // the fight goes on.
  for (const int id : {18, 19, 17, 4, 16, 5}) {
    referee.Strategy(centre, Attacker, Centre, Centre2, id, true);
    referee.Strategy(centre, Defender, Centre3, Centre, id, true);
  }
  referee.FightOut(centre, {Centre, Centre2, Centre3, Supply, Vanguard, LeftWing},
                   {Centre, Centre2, Centre3, Supply, Vanguard, RightWing}, Defender);
  return referee.Finish(false);
}

// The enemy's wing has its way free and takes the player's own camp.
Fought OwnCamp() {
  Referee referee(10);
  referee.Troop(Attacker, Supply, 15, 1, 800, Defend);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Attacker, Centre2, 22, 3, 900);
  referee.Troop(Defender, LeftWing, 33, 6, 900);
  referee.Troop(Defender, Supply, 38, 1, 900);
  referee.Troop(Defender, Centre, 41, 2, 1300);
  referee.Troop(Defender, Centre2, 44, 6, 1000);
  // Step 4 holds the fight for a camp whichever side owns it: in Camp the attacker's wing comes to
  // the enemy's, here the defender's wing comes to the player's.
  Step& camp = referee.script().Step4;
  referee.Strategy(camp, Defender, LeftWing, Supply, 7, true);
  referee.Melee(camp, Defender, LeftWing, Supply, true);
  return referee.Finish(false);
}

// A wing that meets nobody strikes the centre's back.
Fought LoneWing() {
  Referee referee(9);
  referee.Troop(Attacker, LeftWing, 7, 6, 900);
  referee.Troop(Attacker, Supply, 15, 1, 800);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Defender, Supply, 38, 1, 900);
  referee.Troop(Defender, Centre, 41, 2, 1300);
  Step& centre = referee.script().Step5;
  // There is no wing to meet, so the earlier steps stay without blows and this strike opens step
  // 5.
  referee.Strike(centre, Attacker, LeftWing, Centre, false, false);
  referee.FightOut(centre, {Centre, Supply}, {Centre, Supply}, Attacker);
  return referee.Finish(true);
}

// Holds functions, so no battle is fought before it is asked for. The lambdas capture nothing and
// so turn into plain function pointers; they give Ambushed its side. Names must differ, as Fight
// takes the first that matches.
constexpr std::pair<std::string_view, Fought (*)()> kBattles[] = {
    {"roles", Roles},
    {"ambush-won", [] { return Ambushed(Attacker); }},
    {"ambush-lost", [] { return Ambushed(Defender); }},
    {"camp", Camp},
    {"assault", Assault},
    {"no-supply", NoSupply},
    {"raid", Raid},
    {"host", Host},
    {"own-camp", OwnCamp},
    {"lone-wing", LoneWing},
};

}  // namespace

// The views point at string literals and stay valid for as long as the program runs.
std::vector<std::string_view> BattleNames() {
  std::vector<std::string_view> names;
  for (const auto& [name, fight] : kBattles) names.push_back(name);
  return names;
}

// An unknown name is no error: it gives an empty Fought, which the caller has to tell apart.
Fought Fight(std::string_view wanted) {
  for (const auto& [name, fight] : kBattles) {
    if (name == wanted) return fight();
  }
  return {};
}

// The same seed and the same full give the same opening, as every choice comes from one generator.
// Adding a draw or moving one changes all battles after it. With full set, both sides have all
// seven roles and simply march.
Fought AnyBattle(uint32_t seed, bool full) {
  constexpr int kHeroes[2][7] = {{5, 7, 12, 15, 21, 22, 24}, {30, 33, 36, 38, 41, 44, 47}};
  constexpr int kMost[] = {1500, 1500, 1200, 60, 700, 1300};  // by kind of soldiers
  const int strategies = battle::CountStrategies();
  std::mt19937 random(seed);
  const auto any = [&](int count) { return static_cast<int>(random() % count); };
  Referee armies(seed);
  armies.script().IsAttacker = any(2) == 0;
  for (const Side side : {Attacker, Defender}) {
    // Some march without supplies and centre; a defender who lacks them is never seen fighting.
    const int last = !full && side == Attacker && any(4) == 0 ? RightWing : Centre3;
    // This role is never skipped, so a side has at least one troop besides Supply. An army that
    // ends at RightWing gets one of roles 0 to 2, any other one of the three centres.
    const int first = last == RightWing ? any(3) : Centre + any(3);  // there must be one
    for (int role = Vanguard; role <= last; ++role) {
      if (!full && role != Supply && role != first && any(2) == 0) continue;
      const bool wing = role == LeftWing || role == RightWing;
      // Only wings hide, one time in four, and only Supply defends, one time in three. With full
      // set nothing is drawn here.
      const Tactic tactic = full                            ? March
                            : wing && any(4) == 0           ? Ambush
                            : role == Supply && any(3) == 0 ? Defend
                                                            : March;
      const int kind = any(6);
      // The kind counts from 0 for kMost but from 1 for the referee. The number runs from half the
      // most to one below it: 60 gives 30 to 59.
      armies.Troop(side, static_cast<Role>(role), kHeroes[side][role], kind + 1,
                   kMost[kind] / 2 + any(kMost[kind] / 2), tactic);
      auto& script = armies.script();
      // The leader is read as the last hero of his side, so this has to come right after Troop has
      // placed him.
      Hero& leader = (side == Attacker ? script.AttackerHeroes : script.DefenderHeroes).back();
      leader.Strategy = {.Slot1 = 1 + any(strategies), .Slot2 = 1 + any(strategies)};
    }
  }
  return Decide(armies.script());
}

// Takes the opening by value and moves it into the Referee, so the caller's script stays as it was
// unless it was moved in.
Fought Decide(FightingScript opening, ChanceOf chance) {
  return Referee(std::move(opening), chance).FightAll();
}

}  // namespace realm
