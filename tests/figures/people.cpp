/*
 * Supplies the players and numbers that the test and the printer go through. Prepare comes first:
 * it reads the tables, then initialises DataHelper, then freezes the clock at kNow. ForEach
 * settles three known people, adds players drawn from seeded generators, and shows each to the
 * visitor through the model of a realm::Figures, with a number that rises by one at every call.
 * The draws depend on nothing but their seed, so a number stands for the same random player in
 * each run.
 */
#include <fstream>

#include "data/player/player.h"
#include "data/rules/indexes.h"
#include "data/tables/table_file.h"
#include "figures/figures.h"
#include "platform/core/clock.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "realm/player.h"
#include "realm/server/figures.h"
#include "realm/server/rules/strengths.h"
#include "realm/server/settlers.h"

// The rules compute heroes' strengths here, not the realm.
void realm::Reckon(Player&) {}

namespace figures {
namespace {

// Shared by the frozen clock, the settled people and the expiry of Vip, so these agree whatever
// the day of the run.
constexpr int64_t kNow = 1'800'000'000;

// Braced initialisers are evaluated from left to right, so the order of the draws is fixed; moving
// or adding a field changes all that is drawn after it.
realm::Attributes RandomAttributes(Draws& draws) {
  return {.Strength = draws.Int(0, 4000),
          .Agility = draws.Int(0, 4000),
          .Intelligence = draws.Int(0, 4000),
          .Soldiers = draws.Int(0, 9000)};
}

realm::Equip RandomEquip(Draws& draws, int32_t id) {
  return {.Id = id,
          .EquipId = draws.Int(1, 100),
          .Gem1 = draws.Int(-1, 60),
          .Gem2 = draws.Int(-1, 1),
          .Gem3 = draws.Int(-1, 1),
          .Quality = draws.Int(0, 7),
          .Star = draws.Int(0, 7),
          .Level = draws.Int(0, 61),
          .PerHeroId = draws.Int(0, 1),
          .PerEffectId = draws.Int(0, 9),
          .PerEffectValue = draws.Int(0, 30),
          .BreakThroughExp = static_cast<int32_t>(draws.Wide(24)),
          .PerLevel = draws.Int(0, 30),
          .SealKingdom = draws.Int(0, 5)};
}

// Levels that no table has, heroes in two places and guilds of others are all possible.
realm::Player RandomPlayer(Draws draws) {
  realm::Player player;
  *player.Index = {.KingdomId = draws.Int(0, 6)};
  *player.Game = {.Season = draws.Int(0, 4), .Level = draws.Int(1, 20)};
  // From kNow - 1 to kNow + 2, so the limit itself and both sides of it are drawn.
  player.Game->Vip = {.Level = 1, .ExpireAt = static_cast<int32_t>(kNow + draws.Int(-1, 2))};
  for (int32_t id = 1; id <= 30; ++id) {
    // About one id in three gets no entry, so the formulas also meet missing ones.
    if (draws.Int(0, 2) > 0) player.Game->ResearchEffects[id] = draws.Int(0, 70);
    if (draws.Int(0, 2) > 0) player.Game->VipBonus[id] = draws.Int(0, 40);
  }
  for (int32_t id = 1; id <= 12; ++id) {
    realm::Hero& hero = player.Heroes->Heroes_[id];
    hero = {.Id = id,
            .Exp = draws.Wide(40),
            .Level = draws.Int(0, 120),
            .Ability = {.Slot1 = draws.Int(18, 33), .Slot2 = draws.Int(18, 33)},
            .Attributes = RandomAttributes(draws),
            .Job = {.Id = draws.Int(0, 1), .Proficiency = draws.Int(0, 100)}};
    for (realm::Equip* place : {&hero.Helmet, &hero.Armor, &hero.Weapon, &hero.Seal}) {
      if (draws.Int(0, 1) == 1) *place = RandomEquip(draws, id);
    }
    // Drawn apart from what the hero wears, yet under the same id.
    player.Inventory->Equips[id] = RandomEquip(draws, id);
  }
  player.Castle->Pop = draws.Wide(44);
  player.Castle->Popularity = draws.Int(0, 130);
  for (int32_t id = 1; id <= 18; ++id) {
    if (draws.Int(0, 9) == 0) continue;  // not built
    player.Castle->Buildings[id] = {.Id = id,
                                    .Staff = {draws.Int(0, 13), draws.Int(0, 13)},
                                    .Level = draws.Int(0, 31),
                                    .CurWorker = draws.Wide(40)};
  }
  // Each is drawn by itself: the parts need not add up to the total and may exceed it.
  player.Castle->Land = {.LandTotal = draws.Wide(44),
                         .LandFarm = draws.Wide(43),
                         .LandWorkshop = draws.Wide(43),
                         .LandPresident = draws.Wide(43),
                         .LandWaste = draws.Wide(43)};
  player.Battle->SoldierLevel = {.Peasant = draws.Int(0, 30),
                                 .Infantry = draws.Int(0, 30),
                                 .Archers = draws.Int(0, 30),
                                 .FlailElephant = draws.Int(0, 30),
                                 .Cavalry = draws.Int(0, 30),
                                 .Sword = draws.Int(0, 30)};
  return player;
}

}  // namespace

// Only the addition changes the state, the mixing works on a copy. Both count on unsigned overflow
// wrapping around.
uint64_t Draws::Next() {
  // SplitMix64: equal on every processor.
  uint64_t bits = state_ += 0x9E3779B97F4A7C15;
  bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
  bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
  return bits ^ (bits >> 31);
}

// Needs from <= to. Int(-1, 1) has a width of 3 and gives -1 plus 0, 1 or 2.
int32_t Draws::Int(int32_t from, int32_t to) {
  return from + static_cast<int32_t>(Next() % static_cast<uint64_t>(int64_t{to} - from + 1));
}

// Keeps the top 1 to bits bits, so small numbers come as often as large ones. With bits from 1 to
// 63 the shift stays below 64 and the result is not negative. The left side of the shift is drawn
// first.
int64_t Draws::Wide(int bits) {
  return static_cast<int64_t>(Next() >> (64 - Int(1, bits)));
}

void Prepare(const std::string& content) {
  for (const tables::Table& table : tables::All()) {
    if (!table.loaded) continue;
    std::ifstream file(fmt::format("{}/Excels/{}.bytes", content, table.name), std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(file), {}};
    tables::ReadFile(table, {reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
  }
  DataHelper::Init();
  clocks::Freeze(0, static_cast<double>(kNow));
}

void ForEach(const std::function<void(const PlayerState& player, int number)>& visit) {
  constexpr int kRandomPeople = 1000, kTimes = 100;
  std::vector<realm::Player> people;
  for (const char* kind : {"newcomer", "lord", "king"}) {
    realm::Person person{.id = "100001"};
    realm::Settle(person, kind, kNow);
    people.push_back(person.player);
  }
  // Visit numbers stay far below 2^32, so no player's seed equals one of them.
  for (int i = 1; i <= kRandomPeople; ++i) people.push_back(RandomPlayer(Draws(uint64_t(i) << 32)));
  int number = 0;
  for (const realm::Player& person : people) {
    // One state serves all hundred visits of a person; only the number differs between them.
    const realm::Figures state(person, kNow);
    for (int i = 0; i < kTimes; ++i) visit(state.model, ++number);
  }
}

}  // namespace figures
