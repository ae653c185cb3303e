/*
 * Readies players for a war, builds the army each side fights with, and sells and pays around it.
 * A player's TileBattle carries the state: KeepArmy settles Force, EnterWar copies it into
 * ForceInCombat, and ArmyInWar fights with that copy. So whoever has no army yet needs KeepArmy
 * before EnterWar. SellForWar adds to the same Items and counters that EnterWar resets.
 */
#include "realm/server/guild_wars.h"

#include <algorithm>

#include "data/rules/rewards.h"
#include "realm/models/battle.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/server/armies.h"
#include "realm/server/people.h"
#include "realm/server/rules/guild.h"
#include "tables/guild.h"

namespace realm {

// Members count as unplayed when the realm has no person for them or that person has no session.
// The list may come back shorter than count, even empty.
std::vector<GMember> Volunteers(Realm& realm, int32_t guild, size_t count) {
  std::vector<GMember> members;
  for (const auto& [id, member] : GuildOf(realm, guild).Members) {
    const Person* person = realm.Find(member.UserId);
    if (person == nullptr || person->session.empty()) members.push_back(member);
  }
  std::ranges::sort(members, std::greater(), &GMember::Power);
  members.resize(std::min(members.size(), count));
  return members;
}

// An empty session means a made-up army: the id modulo kGuests picks it, so the same id meets the
// same guest each time, under the member's own id and name.
Side ArmyInWar(Realm& realm, int32_t id, const std::string& name, TileBattle Battle::* war,
               int32_t strong) {
  const Person* person = realm.Find(fmt::to_string(id));
  Side side;
  if (person != nullptr && !person->session.empty()) {
    side = Led(person->player, ((*person->player.Battle).*war).ForceInCombat);
  } else {
    side = Guest(id % kGuests);
    side.who.UserId = fmt::to_string(id);
    side.who.UserName = name;
  }
  Thin(side, strong);
  return side;
}

void KeepArmy(const Player& player, TileBattle& state) {
  if (!HasLeader(state.Force)) state.Force = AtFullStrength(player);
  state.Power = PowerOf(player, state.Force);
}

void EnterWar(const Player& player, TileBattle& state, const std::map<int32_t, int32_t>& items) {
  state.Items = items;
  state.UseItemsDelay.clear();
  state.BoughtItems.clear();
  state.BoughtItemsWithCash.clear();
  // From here on the war has its own copy, so later changes to Force don't reach the fights.
  state.ForceInCombat = state.Force;
  state.Heroes.clear();
  for (const Hero& hero : Leaders(player, March(player, state.Force))) state.Heroes[hero.Id] = hero;
}

FightingScript SeenBy(const Person& viewer, FightingScript script) {
  const Index& own = script.IsAttacker ? script.Attacker : script.Defender;
  if (own.UserId != viewer.id) script.Reward = {};
  return script;
}

// With 250 merit a winner gets 200000 + 100 * 250 = 225000 of gold and of food, a loser 75000 of
// each.
Gift PrizeOf(bool won, int32_t merit) {
  constexpr int32_t kWinner = 200'000, kLoser = 50'000, kForMerit = 100;
  constexpr int32_t kDecree = 10, kIncense = 12;
  const int32_t harvest = (won ? kWinner : kLoser) + kForMerit * merit;
  Gift prize;
  Fill(prize, std::array{reward::kResource, resource::kGold, harvest});
  Fill(prize, std::array{reward::kResource, resource::kFood, harvest});
  Fill(prize, std::array{reward::kItem, kIncense, won ? 3 : 1});
  if (won) Fill(prize, std::array{reward::kItem, kDecree, 1});
  return prize;
}

void PayForWar(Person& person, int64_t now, std::string_view war, const Gift& prize) {
  Give(person.player, prize);
  Gift& letter = WriteTo(person, now, "Triều đình", fmt::format("Trận {} đã xong", war),
                         "Phần thưởng này đã về kho của ngài.");
  letter.Resources = prize.Resources;
  letter.Items = prize.Items;
  // The goods were given above, so the letter is marked as collected at once.
  letter.GotAt = now;
}

// The price rises each time.
static int32_t Price(const tables::Ints& ladder, int32_t bought, int32_t count) {
  int32_t cost = 0;
  for (int32_t i = bought; i < bought + count; ++i) {
    // Past the end of the ladder its last price holds: with 10, 20, 30 and two already bought,
    // three more cost 30 + 30 + 30.
    cost += ladder[std::min(static_cast<size_t>(i), ladder.size() - 1)];
  }
  return cost;
}

TdcBuyItemResponse SellForWar(Player& player, TileBattle& state, int32_t& merit, int32_t offer,
                              int32_t quantity, int32_t cash) {
  constexpr int32_t kMerit = 39, kMostAtOnce = 10;
  const auto* row = tables::TileBattleShopInfo::mapInfo.Find(offer);
  Turn::Require(row != nullptr && quantity > 0 && quantity <= kMostAtOnce, "Không bán món này.");
  // Each way of paying has its own counter, so buying with cash neither raises the other price nor
  // uses up Max. A first purchase starts from 0.
  int32_t& bought = (cash > 0 ? state.BoughtItemsWithCash : state.BoughtItems)[offer];
  const int32_t cost = Price(cash > 0 ? row->CashPrice : row->NeedResQuantity, bought, quantity);
  // A Max of 0 means no limit.
  Turn::Require(cash > 0 || row->Max == 0 || bought + quantity <= row->Max, "Đã mua đủ món này.");
  if (cash > 0) {
    PayCash(player, cost);
  } else if (row->NeedResType == kMerit) {
    PayCoins(merit, kMerit, cost);
  } else {
    Pay(player, row->NeedResType, cost);
  }
  bought += quantity;
  state.Items[row->Reward[1]] += row->Reward[2] * quantity;
  TdcBuyItemResponse answer;
  Fill(answer.Reward, {row->Reward.begin(), row->Reward.size()}, quantity);
  return answer;
}

}  // namespace realm
