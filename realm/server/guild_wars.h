#pragma once

#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "data/tables/row.h"
#include "realm/messages/common.h"
#include "realm/models/guild.h"
#include "realm/models/mail.h"
#include "realm/models/tile_war.h"

// What both guild wars have in common: the player's army, and a shop.
namespace realm {

class Realm;
struct Person;

// Some members of a guild who are here, of this level at least, and come of themselves, the
// strongest first. Whoever is `busy` in the other war doesn't.
std::vector<GMember> Volunteers(Realm& realm, int32_t guild, int32_t count, std::mt19937& random,
                                const std::set<int32_t>& busy, int32_t level = 1);
int32_t Chance(std::mt19937& random, int32_t below);
// Who wins a fight that nobody sees, by what both armies are worth.
bool Prevails(std::mt19937& random, int64_t attacker, int64_t defender);
// What a war pays whoever was there to its end: hours of his own harvest, more to who has won and
// for each merit.
void FillPrize(Gift& prize, const Player& player, bool won, int32_t merit);

// It is worth more with new gear, or better soldiers, and its heroes are seen as they are now. Who
// has never drawn up an army for this war comes with his first one, as that is by then.
void KeepArmy(Person& person, TileBattle& state);
void DrawUpForWar(Person& person, TileBattle& state, const Formation& asked);
// The army and its heroes come as they are now; nothing is bought yet. Of each item he has
// what everybody begins with, and besides what he bought for an earlier war and didn't use.
void EnterWar(Person& person, TileBattle& state, const std::map<int32_t, int32_t>& items);

// In a war, on somebody who may be gone before it has served.
struct UsedItem {
  int32_t item = 0, by = 0;  // whom
  int64_t at = 0;
};
// Whoever used it on that army has it again. Returns what he is told.
std::string GiveBack(TileBattle& state, int32_t item, const std::string& army);

// Changes the army within a war, and with it the one for the next. Returns what it is worth.
int32_t DrawUpInWar(Person& person, TileBattle& state, const Formation& asked);

// A fight as somebody sees it: only who was in it has earned what it brought.
FightingScript SeenBy(const Person& viewer, FightingScript script);

// What a war has brought, for the letter of whoever was away at its end.
std::string Brought(const Gift& reward);

// Of so many more, for who has bought some: the price rises each time.
int32_t PriceInWar(const tables::Ints& ladder, int32_t bought, int32_t count);
// `cash` 0 pays with the offer's resource, or with `merit`, as often as the offer allows.
TdcBuyItemResponse SellForWar(Person& person, TileBattle& state, int32_t& merit, int32_t offer,
                              int32_t quantity, int32_t cash);

}  // namespace realm
