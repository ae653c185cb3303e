/*
 * Keeps a constant table of 24 scenes, one for each strategy, and hands out the entry for a given
 * number. A scene is put together from things that appear, guests, a volley, a trace on the ground
 * and colours. Volleys and traces are defined once above the table and linked by address, while
 * things and guests lie in the scene itself. Only the order of the entries ties a strategy to its
 * scene.
 */
#include "battle/screens/strategy_things.h"

namespace battle {
namespace {

// Scenes hold the addresses of these four, which a constexpr table can do only if they have static
// storage. Fields left out take the defaults of SceneVolley, and those given must keep the order
// in which the type declares them.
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

// kPuddles serves scenes 5, 14 and 23, so a change to it shows in all three, while kEmbers belongs
// to scene 17 alone.
constexpr SceneTrace kPuddles{.ground = "soil",
                              .soil = {136, 126, 74},
                              .name = "puddle",
                              .count = 11,
                              .size = 1.1f,
                              .flat = true},
    kEmbers{
        .ground = "burnt", .name = "fire", .count = 8, .size = 0.45f, .pace = 1.3f, .shines = true};

// Scene 9 takes kNight as its .field together with kNightSky as its .night; scene 15 takes kStorm
// as its .field and sets no .night.
constexpr Color kNight{104, 118, 170}, kNightSky{18, 32, 92, 112}, kStorm{158, 164, 186};

// Goes into .kind for the guests of scene 4; scenes 19 and 20 leave the kind of theirs to the
// default.
constexpr int kSpearmen = 2;
// Scene 4 uses this three times: as .lasts of both its things and as .after of its guests. Keep
// them equal, so that the spearmen's turn comes at 1.2, just when the surrender is over.
constexpr float kTrusted = 1.2f;  // so long those who surrender are believed

// Scenes 5, 14 and 23 each copy both, so what is set here counts for all three. A scene that needs
// its water otherwise has to spell out its own entry.
constexpr SceneThings kFlood{.name = "water", .where = Where::Under},
    kWading{.name = "wading", .where = Where::AtFeet, .pace = 1.6f, .lingers = 0.8f};

// An entry's place is its strategy's number less one, so moving or dropping one would give those
// after it to the wrong strategies. That is why 18 stays as an empty entry: it keeps 19 to 24 in
// place. Scenes 1, 7, 17 and 21 have a volley and each sets .falls too; scene 15 sets it without a
// volley.
constexpr Scene kScenes[] = {
    // 1 Rocks roll down
    {.volley = &kRocks, .falls = true},
    // 2 Surrounded
    {.guests = {.kind = kRiders, .count = 11, .where = Where::Around}},
    // 3 The army eats and rests
    {.things = {{{.name = "cauldron",
                  .where = Where::Below,
                  .size = 0.72f,
                  .pace = 3,
                  .topples = true}}}},
    // 4 False surrender
    {.things = {{{.name = "surrender-", .where = Where::Apart, .lasts = kTrusted},
                 {.name = "kneeler-", .where = Where::Apart, .count = 6, .lasts = kTrusted}}},
     .guests =
         {.kind = kSpearmen, .count = 6, .where = Where::Apart, .ahead = -0.7f, .after = kTrusted}},
    // 5 A broken dyke
    {.things = {{kFlood,
                 kWading,
                 {.name = "swept-", .where = Where::Afloat, .count = 7, .theirs = true},
                 {.name = "breaker", .where = Where::Front, .count = 5, .size = 1.2f, .pace = 2}}},
     .trace = &kPuddles},
    // 6 A wall of shields
    {.things =
         {{{.name = "pavise-", .where = Where::Below, .count = 9, .size = 1.3f, .topples = true}}}},
    // 7 A rain of arrows
    {.volley = &kArrows, .falls = true},
    // 8 A challenge
    {.guests = {.kind = kRiders,
                .count = 1,
                .where = Where::Before,
                .ahead = 0.8f,
                .busy = SoldierUnit::Win,
                .size = 1.7f}},
    // 9 A camp is raided by night
    {.things = {{{.name = "tent",
                  .where = Where::Camp,
                  .count = 3,
                  .size = 0.8f,
                  .pace = 3,
                  .shines = true}}},
     .guests =
         {.kind = kSwordsmen, .count = 8, .where = Where::Behind, .ahead = -2.8f, .torches = true},
     .field = kNight,
     .night = kNightSky},
    // 10 Poisoned water
    {.things = {{{.name = "venom", .where = Where::Below, .topples = true},
                 {.name = "fumes",
                  .where = Where::Above,
                  .count = 3,
                  .size = 1.3f,
                  .pace = 0.7f,
                  .uneven = 0.6f,
                  .lingers = 0.6f}}}},
    // 11 War drums
    {.things = {{{.name = "great-drum-",
                  .where = Where::Below,
                  .size = 0.95f,
                  .pace = 2.2f,
                  .topples = true}}}},
    // 12 Trench and palisade
    {.things = {{{.name = "palisade", .where = Where::Below, .count = 2, .topples = true}}}},
    // 13 Fog
    {.things = {{{.name = "haze", .count = 9, .size = 1.35f, .uneven = 0.4f, .lingers = 0.4f}}}},
    // 14 Stakes in the river
    {.things = {{kFlood,
                 {.name = "iron-stake", .count = 6, .size = 0.85f, .topples = true},
                 kWading}},
     .trace = &kPuddles},
    // 15 Thunder
    {.things = {{{.name = "lightning", .count = 7, .size = 1.35f, .shines = true, .lasts = 0.45f}}},
     .field = kStorm,
     .falls = true},
    // 16 An empty city
    {.things = {{{.name = "city", .where = Where::Home, .size = 1.05f}}}},
    // 17 Fire
    {.things = {{{.name = "blaze",
                  .where = Where::Above,
                  .count = 4,
                  .size = 1.25f,
                  .pace = 1.7f,
                  .shines = true,
                  .uneven = 0.5f},
                 {.name = "soot",
                  .where = Where::Above,
                  .count = 3,
                  .size = 1.7f,
                  .pace = 1.05f,
                  .uneven = 0.6f,
                  .lingers = 0.9f},
                 {.name = "flame",
                  .where = Where::OnThem,
                  .size = 0.85f,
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
     .falls = true},
    // 18 Elephants charge: they come on their own way
    {},
    // 19 An ambush
    {.things = {{{.name = "reeds", .where = Where::Lair, .count = 10, .size = 0.8f, .uneven = 0.4f},
                 {.name = "leaves",
                  .where = Where::Lair,
                  .count = 10,
                  .size = 1.1f,
                  .pace = 1.4f,
                  .lasts = 0.8f}}},
     .guests = {.count = 12, .where = Where::Flanks}},
    // 20 Supplies are cut
    {.things = {{{.name = "cart", .where = Where::Below, .pace = 3}}},
     .guests = {.count = 4, .where = Where::Behind, .ahead = -0.8f}},
    // 21 A call to surrender
    {.things = {{{.name = "proclamation", .where = Where::Below, .topples = true}}},
     .volley = &kLetters,
     .falls = true},
    // 22 Spies
    {.things = {{{.name = "treason", .where = Where::Below, .size = 1.4f, .topples = true},
                 {.name = "clash", .count = 6, .size = 0.8f, .pace = 2, .lasts = 0.5f}}}},
    // 23 A chain across the river
    {.things = {{kFlood,
                 {.name = "boom", .where = Where::Below, .size = 1.3f, .topples = true},
                 kWading}},
     .trace = &kPuddles},
    // 24 A bribe
    {.things = {{{.name = "treasure", .where = Where::Below, .size = 1.6f, .topples = true}}}},
};
// The table takes its size from its entries, so one too many or too few stops the build here. Two
// that have changed places still make 24 and pass.
static_assert(std::size(kScenes) == 24);

}  // namespace

// The number must be from 1 to 24, as it goes straight into the index. The reference is to the
// constant table, so it stays valid and the caller frees nothing.
const Scene& SceneOf(int strategy) {
  // Strategy 1 reads kScenes[0], the rocks, and 17 reads kScenes[16], the fire.
  return kScenes[strategy - 1];
}

}  // namespace battle
