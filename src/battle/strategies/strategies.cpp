/*
 * Keeps a constant table with one row for each strategy, which says how it looks and sounds, how
 * it changes chances and which words fill its line. The id is the place in the table counted from
 * 1, so the order of the rows is part of the data. A turn goes through StrategyOf, which finds the
 * row by id and gives its duel form instead when a duel was fought. The words of the row then lead
 * through FindFigures to the keys under which the turn holds the numbers. Nothing here changes at
 * run time, so pointers and references handed out stay good.
 */
#include "battle/strategies/strategies.h"

#include <stdexcept>

namespace battle {
namespace {

using enum SoldierUnit::Mood;
using enum Word;

// For the field of_actor below. ChangesOver in the battle log compares it with the side it is
// asked for, so this flag alone decides over which of the two troops a change rises.
constexpr bool kActors = true, kTargets = false;
// A word belongs here when the turn holds two numbers for it, now and by. Its row is what makes it
// count as two arguments. Each word of kRises in the battle log needs a row here too, since
// ChangesOver uses what it finds without a test.
constexpr Figures kFigures[] = {
    {ActorSoldiers, kActors, changed::ActorSoldiers},
    {ActorHealth, kActors, changed::ActorHealth},
    {ActorArmour, kActors, changed::ActorArmour},
    {ActorSkillDefence, kActors, changed::ActorSkillDefence},
    {ActorStratagemDefence, kActors, changed::ActorStratagemDefence},
    {ActorDodge, kActors, changed::ActorDodge},
    {TargetSoldiers, kTargets, changed::TargetSoldiers},
    {TargetHealth, kTargets, changed::TargetHealth},
    {TargetArmour, kTargets, changed::TargetArmour},
    {TargetSkill, kTargets, changed::TargetSkill},
    {TargetStratagem, kTargets, changed::TargetStratagem},
    {TargetAccuracy, kTargets, changed::TargetAccuracy},
    // A duel's changes rise over who was challenged, whoever lost.
    {LoserArmour, kTargets, changed::LoserArmour},
    {LoserHealth, kTargets, changed::LoserHealth},
    {LoserSkill, kTargets, changed::LoserSkill},
};

// Five words in an array of nine: the other four places become Word::None, the zero of the enum,
// and fill nothing. A line with this list gets six arguments: actor, target, soldiers now,
// soldiers by, kind and name. TargetSoldiers among them makes Kills() true for each row that uses
// the list.
constexpr std::array<Word, 9> kLosses = {Actor, Target, TargetSoldiers, TargetKind, Name};

// What StrategyOf gives in place of row 8 after a duel. Winner among the words makes IsDuel()
// true, and that picks the duel's text. The nine words fill the array and give 13 arguments: four
// figures of two each and five single words. Sound is null and the scene empty here; FindStrategy
// and SceneOf go by the id alone and so give those of row 8.
constexpr Strategy kDuel = {.mood = Stands,
                            .words = {Actor, ActorArmour, Winner, Loser, Loser, LoserArmour,
                                      LoserHealth, LoserSkill, Name}};

// A scene keeps only the address of its volley, so these have to live as long as the table, as
// constants at this level do. Where stays is 3, one in three remains: 8 of the 24 burning arrows.
// Letters and rocks leave it at 1, so each remains. Only kArrows stick and only kRocks roll on.
// Fields named like this must keep the order of their declaration in scene.h, or the code does not
// compile.
constexpr SceneVolley kArrows{.flies = "arrow-flies",
                              .lands = "arrow-stands",
                              .count = 170,
                              .lasts = 1.1f,
                              .flight = 0.45f,
                              .way = {1.7f, -2.8f},
                              .stays = 3,
                              .sticks = true},
    kFireArrows{.flies = "fire-flies",
                .lands = "arrow-stands",
                .count = 24,
                .lasts = 0.6f,
                .flight = 0.45f,
                .way = {1.9f, -2.4f},
                .stays = 3},
    kLetters{.flies = "arrow-flies",
             .lands = "letter",
             .count = 16,
             .lasts = 0.8f,
             .flight = 0.5f,
             .way = {1.9f, -2.4f}},
    kRocks{.flies = "boulder",
           .lands = "boulder",
           .count = 7,
           .lasts = 0.8f,
           .flight = 0.6f,
           .way = {1, -1.3f},
           .size = 0.72f,
           .rolls = 1.5f,
           .uneven = 0.5f};

// Kept by address like the volleys. Rows 5, 14 and 23, which have kFlood, share the puddles, so a
// change here shows in all three; the embers belong to row 17. Puddles leave pace and shines at
// their defaults, 0 and false, and the embers do so with flat.
constexpr SceneTrace kPuddles{.ground = "soil",
                              .soil = {136, 126, 74},
                              .name = "puddle",
                              .count = 11,
                              .size = 1.1f,
                              .flat = true},
    kEmbers{
        .ground = "burnt", .name = "fire", .count = 8, .size = 0.45f, .pace = 1.3f, .shines = true};

// The raid by night, row 9, sets two things: kNight as its field and kNightSky as its night.
// Thunder, row 15, sets only the field, to kStorm, and its night stays at the default of four
// zeros. The other rows leave both alone.
constexpr Color kNight{104, 124, 158}, kNightSky{14, 30, 62, 104}, kStorm{158, 164, 186};

// Row 4 uses it three times, and the three must agree: what shows the surrender and those who
// kneel are seen for 1.2 seconds, and the spearmen come after 1.2 seconds, just as the others go.
// With different numbers both would be seen at once, or nobody for a while.
constexpr float kTrusted = 1.2f;  // so long those who surrender are believed

// Shared by rows 5, 14 and 23. Neither sets lasts, so both are seen until all go, and the wading
// stays 0.8 seconds longer. A scene has four places for things, and row 5 fills them with these
// two and two more, so one more there needs a larger array. A place that is not filled has a null
// name.
constexpr SceneThings kFlood{.name = "water", .where = Where::Under},
    kWading{.name = "wading", .where = Where::AtFeet, .pace = 1.6f, .lingers = 0.8f};

// By their ids in the tables, from 1 on.
constexpr Strategy kStrategies[] = {
    // 1 Rocks roll down
    {.show = Strategy::Stones,
     .mood = Flung,
     .words = kLosses,
     .sound = "cp1",
     .scene = {.volley = &kRocks, .falls = true}},
    // 2 Surrounded
    {.show = Strategy::TargetEnemy,
     .mood = Daunted,
     .words = {Actor, AlliesClose, Target, TargetSoldiers, TargetKind, Name},
     .sound = "cp2",
     .scene = {.guests = {.kind = kRiders, .count = 11, .where = Where::Around}}},
    // 3 The army eats and rests
    {.show = Strategy::BuffAlly,
     .mood = Cheers,
     .words = {Actor, ActorHealth, ActorSkillDefence, ActorStratagemDefence, ActorDodge, Name},
     .sound = "cp3",
     .scene = {.things = {{{.name = "cauldron",
                            .where = Where::Below,
                            .size = 0.72f,
                            .pace = 3,
                            .topples = true}}}}},
    // 4 False surrender
    {.show = Strategy::TargetEnemy,
     .mood = Lured,
     .words = kLosses,
     .sound = "cp4",
     .scene =
         {.things = {{{.name = "surrender-", .where = Where::Apart, .lasts = kTrusted},
                      {.name = "kneeler-", .where = Where::Apart, .count = 6, .lasts = kTrusted}}},
          .guests = {.kind = kSpearmen,
                     .count = 6,
                     .where = Where::Apart,
                     .ahead = -0.7f,
                     .after = kTrusted}}},
    // 5 A broken dyke
    {.show = Strategy::TargetEnemy,
     .mood = Flooded,
     .words = {Actor, Target, TargetSoldiers, TargetKind, TargetHealth, TargetArmour, TargetSkill,
               TargetStratagem, Name},
     .sound = "cp5",
     .scene =
         {.things =
              {{kFlood,
                kWading,
                {.name = "swept-", .where = Where::Afloat, .count = 7, .theirs = true},
                {.name = "breaker", .where = Where::Front, .count = 5, .size = 1.2f, .pace = 2}}},
          .trace = &kPuddles}},
    // 6 A wall of shields
    {.show = Strategy::BuffAlly,
     .mood = Stands,
     .words = {Actor, ActorArmour, ActorHealth, Name},
     .sound = "cp6",
     .scene = {.things = {{{.name = "pavise-",
                            .where = Where::Below,
                            .count = 9,
                            .size = 1.3f,
                            .topples = true}}}}},
    // 7 A rain of arrows
    {.show = Strategy::TargetEnemy,
     .mood = Pelted,
     .words = kLosses,
     .sound = "cp7",
     .scene = {.volley = &kArrows, .falls = true}},
    // 8 A challenge
    {.show = Strategy::TargetEnemy,
     .mood = Daunted,
     .words = {Actor, ActorArmour, Target, TargetArmour, Name},
     .sound = "cp8",
     .scene = {.guests = {.kind = kRiders,
                          .count = 1,
                          .where = Where::Before,
                          .ahead = 0.8f,
                          .busy = SoldierUnit::Win,
                          .size = 1.35f}},
     .duel = &kDuel},
    // 9 A camp is raided by night
    {.show = Strategy::TargetEnemy,
     .mood = Daunted,
     .words = kLosses,
     .sound = "cp9",
     .scene = {.things = {{{.name = "tent",
                            .where = Where::Camp,
                            .count = 3,
                            .size = 0.7f,
                            .pace = 3,
                            .kinds = 3,
                            .shines = true}}},
               .guests = {.kind = kSwordsmen,
                          .count = 8,
                          .where = Where::Behind,
                          .ahead = -1.1f,
                          .torches = true},
               .field = kNight,
               .night = kNightSky}},
    // 10 Poisoned water
    {.show = Strategy::TargetEnemy,
     .mood = Flooded,
     .words = {Actor, Target, TargetArmour, TargetHealth, TargetSkill, TargetStratagem, Name},
     .sound = "cp10",
     .scene = {.things = {{{.name = "venom", .where = Where::Below, .size = 0.75f, .topples = true},
                           {.name = "fumes",
                            .where = Where::Above,
                            .count = 3,
                            .size = 1.3f,
                            .pace = 0.7f,
                            .uneven = 0.6f,
                            .lingers = 0.6f}}}}},
    // 11 War drums
    {.show = Strategy::BuffAlly,
     .mood = Cheers,
     .words = {Actor, Allies, Name},
     .sound = "cp11",
     .scene = {.things = {{{.name = "great-drum-",
                            .where = Where::Below,
                            .size = 0.95f,
                            .pace = 2.2f,
                            .topples = true}}}},
     .actor_chance = 20},
    // 12 Trench and palisade
    {.show = Strategy::BuffAlly,
     .mood = Stands,
     .words = {Actor, ActorHealth, ActorArmour, Name},
     .sound = "cp12",
     .scene =
         {.things = {{{.name = "palisade", .where = Where::Below, .count = 2, .topples = true}}}}},
    // 13 Fog
    {.show = Strategy::TargetEnemy,
     .mood = Searches,
     .words = {Actor, Enemies, Name},
     .sound = "cp13",
     .scene =
         {.things =
              {{{.name = "haze", .count = 9, .size = 1.35f, .uneven = 0.4f, .lingers = 0.4f}}}},
     .target_chance = -20},
    // 14 Stakes in the river
    {.show = Strategy::TargetEnemy,
     .mood = Flooded,
     .words = {Actor, Target, TargetSoldiers, TargetKind, TargetSkill, TargetStratagem, Name},
     .sound = "cp14",
     .scene =
         {.things =
              {{kFlood,
                {.name = "iron-stake", .count = 9, .size = 0.6f, .lingers = 0.9f, .topples = true},
                kWading}},
          .trace = &kPuddles}},
    // 15 Thunder
    {.show = Strategy::TargetEnemy,
     .mood = Pelted,
     .words = {Actor, Target, TargetArmour, TargetHealth, TargetSkill, TargetStratagem,
               TargetAccuracy, Name},
     .sound = "cp15",
     .scene =
         {.things =
              {{{.name = "lightning", .count = 7, .size = 1.35f, .shines = true, .lasts = 0.45f}}},
          .field = kStorm,
          .falls = true}},
    // 16 An empty city
    {.show = Strategy::TargetEnemy,
     .mood = Daunted,
     .words = {Actor, Target, TargetAccuracy, TargetArmour, Name},
     .sound = "cp16",
     .scene = {.things = {{{.name = "city", .where = Where::Home, .size = 1.05f}}}}},
    // 17 Fire
    {.show = Strategy::FireStorm,
     .mood = Burns,
     .words = kLosses,
     .sound = "cp17",
     .scene = {.things = {{{.name = "blaze",
                            .where = Where::Above,
                            .count = 5,
                            .size = 0.85f,
                            .pace = 1.7f,
                            .shines = true,
                            .uneven = 0.5f},
                           {.name = "soot",
                            .where = Where::Above,
                            .size = 1.2f,
                            .pace = 0.6f,
                            .lingers = 0.9f},
                           {.name = "flame",
                            .where = Where::OnThem,
                            .size = 1.2f,
                            .pace = 1.9f,
                            .shines = true},
                           {.name = "fire",
                            .where = Where::Below,
                            .count = 5,
                            .pace = 1.8f,
                            .shines = true,
                            .uneven = 0.8f}}},
               .volley = &kFireArrows,
               .trace = &kEmbers,
               .falls = true}},
    // 18 Elephants charge
    {.show = Strategy::TargetEnemy,
     .mood = Flung,
     .words = kLosses,
     .sound = "cp18",
     .scene = {.charges = true}},
    // 19 An ambush
    {.show = Strategy::TargetEnemy,
     .mood = Pelted,
     .words = kLosses,
     .sound = "cp19",
     .scene =
         {.things =
              {{{.name = "reeds", .where = Where::Lair, .count = 10, .size = 0.8f, .uneven = 0.4f},
                {.name = "leaves",
                 .where = Where::Lair,
                 .count = 10,
                 .size = 1.1f,
                 .pace = 1.4f,
                 .lasts = 0.8f}}},
          .guests = {.count = 12, .where = Where::Flanks}}},
    // 20 Supplies are cut
    {.show = Strategy::TargetEnemy,
     .mood = Stands,
     .words = {Actor, Target, TargetArmour, TargetSkill, TargetStratagem, Name},
     .sound = "cp20",
     .scene = {.things = {{{.name = "cart", .where = Where::Below, .pace = 3}}},
               .guests = {.count = 4, .where = Where::Behind, .ahead = -0.8f}}},
    // 21 A call to surrender
    {.show = Strategy::Curse,
     .mood = Pelted,
     .words = {Actor, Cursed, Name},
     .sound = "cp21",
     .scene = {.things = {{{.name = "proclamation", .where = Where::Below, .topples = true}}},
               .volley = &kLetters,
               .falls = true}},
    // 22 Spies
    {.show = Strategy::Chaos,
     .mood = Quarrels,
     .words = {Actor, Confused, Name},
     .sound = "cp22",
     .scene =
         {.things = {{{.name = "treason", .where = Where::Below, .size = 1.4f, .topples = true},
                      {.name = "clash", .count = 6, .size = 0.8f, .pace = 2, .lasts = 0.5f}}}}},
    // 23 A chain across the river
    {.show = Strategy::TargetEnemy,
     .mood = Flooded,
     .words = {Actor, Target, TargetArmour, TargetHealth, Name},
     .sound = "cp23",
     .scene = {.things = {{kFlood,
                           {.name = "boom", .where = Where::Below, .size = 1.3f, .topples = true},
                           kWading}},
               .trace = &kPuddles}},
    // 24 A bribe
    {.show = Strategy::Bribe,
     .mood = Cheers,
     .words = {Actor, Actor, ActorSoldiers, ActorKind, Name},
     .sound = "cp24",
     .scene = {.things = {{{.name = "treasure",
                            .where = Where::Below,
                            .size = 1.6f,
                            .topples = true}}}}},
};

}  // namespace

// Walks through kFigures until the word is found. StrategyLine and ArgumentsOf tell by the answer
// what a word is: a row means two numbers, with the keys to read them from the turn, and null
// means a word said in one piece, or None.
const Figures* FindFigures(Word word) {
  // The last argument makes find compare the field word of each row with the word, not whole rows.
  const auto* found = std::ranges::find(kFigures, word, &Figures::word);
  // A miss is answered by find with the end of the array, which must not be read, so it becomes
  // the null that callers test for.
  return found != std::end(kFigures) ? found : nullptr;
}

// Has to agree with StrategyLine, which adds two strings for a word with figures, one for another
// and nothing for None. Summed over the words of row 5 it gives 14: five figures make 10, and
// Actor, Target, TargetKind and Name make 4.
int ArgumentsOf(Word word) {
  // None has no row in kFigures either. Without this test it would count as one, and each unused
  // place at the end of a list would add an argument that the line never gets.
  if (word == None) return 0;
  return FindFigures(word) != nullptr ? 2 : 1;
}

// Follows by itself when a row is added. A new row must go to the end: put in between, it would
// raise the ids of all rows behind it, and the ids in tables and turns would then mean a
// neighbour.
int CountStrategies() {
  return static_cast<int>(std::size(kStrategies));
}

// The id is tested before it becomes an index, so 0, a negative id or one beyond the last row
// gives null. With 24 rows, id 1 is element 0, id 24 is element 23 and id 25 gives null.
const Strategy* FindStrategy(int id) {
  return id >= 1 && id <= CountStrategies() ? &kStrategies[id - 1] : nullptr;
}

// Makes no test, unlike FindStrategy, so the caller has to know that the id lies between 1 and
// CountStrategies(). It sees no turn either: id 8 gives the scene of row 8 whether a duel was
// fought or not.
const TroopScene& SceneOf(int id) {
  return kStrategies[id - 1].scene;
}

const Strategy& StrategyOf(const SyncMapArrayPrimitive& turn) {
  const int id = turn[key::Strategy];
  const Strategy* strategy = FindStrategy(id);
  // An id without a row ends here with an exception that names it, so callers can use the
  // reference they get without a test.
  if (strategy == nullptr) throw std::out_of_range(fmt::format("there is no strategy {}", id));
  // The row's duel form is tested first, so IsDuel is read only for a strategy that has one, which
  // is row 8. With IsDuel at 1 the turn gets kDuel; at 0 it gets the row itself, whose line tells
  // the armour of both sides.
  return strategy->duel != nullptr && turn[key::IsDuel] >= 1 ? *strategy->duel : *strategy;
}

}  // namespace battle
