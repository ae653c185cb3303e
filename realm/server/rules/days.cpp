/*
 * Clears a player's daily purchases and guild donation once his stored midnight has passed.
 */
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/server/realm.h"

// At midnight, what is counted by the day begins anew.
namespace realm {
namespace {

void Count(Realm&, Person& person, int64_t now) {
  constexpr int64_t kDay = 86400;
  Player& player = person.player;
  int64_t& midnight = player.Game->NextMidnightAt;
  if (midnight == 0 || now < midnight) return;
  // Missed days are skipped in one step: from 86400 with now at 260000, the division gives 2,
  // three days are added, and the next midnight is 345600.
  midnight += ((now - midnight) / kDay + 1) * kDay;
  player.Communication->DailyBoughtGuildShop.clear();
  player.Communication->GuildPoint.DailyDonated = 0;
  player.Battle->Arena.DailyBoughtItems.clear();
}

const bool kPassing = RegisterPassing(Count);

}  // namespace
}  // namespace realm
