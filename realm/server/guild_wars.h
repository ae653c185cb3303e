#pragma once

#include "realm/messages/common.h"
#include "realm/models/guild.h"
#include "realm/models/mail.h"
#include "realm/models/tile_war.h"
#include "realm/server/guests.h"
#include "realm/server/realm.h"

// What both guild wars have in common: armies, prizes and a shop.
namespace realm {

// The strongest members of a guild whom nobody plays.
std::vector<GMember> Volunteers(Realm& realm, int32_t guild, size_t count);
// The army of somebody in a war, as his strength has left it: a player comes with the one that he
// has drawn up for it.
Side ArmyInWar(Realm& realm, int32_t id, const std::string& name, TileBattle Battle::* war,
               int32_t strong);

// Who has never drawn up an army for this war comes with his first one.
void KeepArmy(const Player& player, TileBattle& state);
// He begins the war with his army as it is now and the usual items, and has bought nothing.
void EnterWar(const Player& player, TileBattle& state, const std::map<int32_t, int32_t>& items);

// What a player knows of himself in either war.
template <class Fighter>
void ShowHimself(const Fighter& fighter, TileBattle& own) {
  own.Strong = fighter.strong;
  own.MaxStrong = kFresh;
  own.CongHuan = fighter.merit;
  own.PeakCongHuan = fighter.peak;
}

// A fight as somebody sees it: only who was in it has earned what it brought.
FightingScript SeenBy(const Person& viewer, FightingScript script);
// What a war pays whoever was there, more to who has won and for each merit.
Gift PrizeOf(bool won, int32_t merit);
// Hands over a prize, and a letter that names the war.
void PayForWar(Person& person, int64_t now, std::string_view war, const Gift& prize);

// `cash` 0 pays with the offer's resource, or with `merit`, as often as the offer allows.
TdcBuyItemResponse SellForWar(Player& player, TileBattle& state, int32_t& merit, int32_t offer,
                              int32_t quantity, int32_t cash);

}  // namespace realm
