#include "realm/server/guild_wars.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "data/rules/heroes.h"
#include "data/rules/rewards.h"
#include "realm/messages/chat.h"
#include "realm/messages/common.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/people.h"
#include "realm/server/tournament.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/guild.h"
#include "tables/heroes.h"

namespace realm {

int32_t Chance(std::mt19937& random, int32_t below) {
  return std::uniform_int_distribution<int32_t>(0, below - 1)(random);
}

bool Prevails(std::mt19937& random, int64_t attacker, int64_t defender) {
  constexpr int64_t kParts = 1000;
  return Chance(random, kParts) < attacker * kParts / std::max<int64_t>(1, attacker + defender);
}

void FillPrize(Gift& prize, const Player& player, bool won, int32_t merit) {
  constexpr int64_t kWinner = 100, kLoser = 30, kMostForMerit = 60;  // minutes
  static constexpr int64_t kLeast = 20000, kMost = 20'000'000;
  constexpr int32_t kDecree = 10, kIncense = 12;
  const int64_t minutes = (won ? kWinner : kLoser) + std::min<int64_t>(merit / 10, kMostForMerit);
  const auto harvest = [minutes](int64_t an_hour) {
    return static_cast<int32_t>(std::clamp(an_hour * minutes / 60 / 1000 * 1000, kLeast, kMost));
  };
  const Resource& rate = player.Castle->Profit;
  Fill(prize, std::array{reward::kResource, resource::kGold, harvest(rate.Gold)});
  Fill(prize, std::array{reward::kResource, resource::kFood, harvest(rate.Food)});
  Fill(prize, std::array{reward::kItem, kIncense, won ? 3 : 1});
  if (won) Fill(prize, std::array{reward::kItem, kDecree, 1});
}

std::vector<GMember> Volunteers(Realm& realm, int32_t guild, int32_t count, std::mt19937& random,
                                const std::set<int32_t>& busy, int32_t level) {
  std::vector<GMember> members;
  for (const auto& [id, member] : GuildOf(realm, guild).Members) {
    const Person* person = realm.Find(member.UserId);
    const bool played = person != nullptr && !person->session.empty();
    const int32_t number = std::stoi(member.UserId);
    const bool here = AwaySince(number, realm.Clock()) == 0 && !busy.contains(number);
    if (!played && here && DataHelper::GloryLevel(member.Glory) >= level) members.push_back(member);
  }
  while (std::ssize(members) > count) {
    members.erase(members.begin() + Chance(random, static_cast<int32_t>(members.size())));
  }
  std::ranges::sort(members, std::greater(), &GMember::Power);
  return members;
}

// Whether he has drawn up an army for a war himself, and left room in it.
enum DrawnUp : int64_t { kNot, kWithRoom, kFull };
static int64_t& HasDrawnUp(Person& person, const TileBattle& state) {
  const bool tiles = &state == &person.player.Battle->Tdc;
  return person.notes[tiles ? "drew up for tile war" : "drew up for castle war"];
}

void KeepArmy(Person& person, TileBattle& state) {
  const Player& player = person.player;
  const bool fights = state.RoomId > 0 && !state.Heroes.empty();
  const bool follows = HasDrawnUp(person, state) == kNot && !fights;
  if (!HasLeader(state.Force) || (follows && HasLeader(player.Battle->PvpAtkForce1))) {
    state.Force = AtFullStrength(player);
  }
  if (HasDrawnUp(person, state) != kWithRoom) {  // its leaders learn to lead more
    state.Force = Filled(player, std::move(state.Force));
    state.ForceInCombat = Filled(player, std::move(state.ForceInCombat));
  }
  state.Power = tournament::PowerOf(player, state.Force);
  for (auto& [id, hero] : state.Heroes) {  // who fights there goes on learning
    const auto now = player.Heroes->Heroes_.find(id);
    if (now != player.Heroes->Heroes_.end()) hero = now->second;
  }
}

void DrawUpForWar(Person& person, TileBattle& state, const Formation& asked) {
  state.Force = Accepted(person.player, asked);
  HasDrawnUp(person, state) = HasRoom(person.player, state.Force) ? kWithRoom : kFull;
  KeepArmy(person, state);
}

static int64_t& BoughtOf(Person& person, int32_t item) {
  return person.notes[fmt::format("bought of war item {}", item)];
}

void EnterWar(Person& person, TileBattle& state, const std::map<int32_t, int32_t>& items) {
  const Player& player = person.player;
  for (const auto& [item, count] : items) {
    int32_t& has = state.Items[item];
    int64_t& bought = BoughtOf(person, item);
    bought = std::min<int64_t>(bought, has);  // what was given is used first
    has = std::max(has, count + static_cast<int32_t>(bought));
  }
  state.BoughtItems.clear();
  state.BoughtItemsWithCash.clear();
  state.ForceInCombat = state.Force;
  state.Heroes.clear();
  for (const auto& [role, troop] : state.Force) {
    if (troop.LeaderId > 0) {
      state.Heroes[troop.LeaderId] = player.Heroes->Heroes_.at(troop.LeaderId);
    }
  }
}

std::string GiveBack(TileBattle& state, int32_t item, const std::string& army) {
  ++state.Items[item];
  return fmt::format("Ngay sau đó quân {} rời trận, nên {} đã trả lại ngài.", army,
                     NameOf(RowOf<tables::ItemInfo>(item).Name));
}

int32_t DrawUpInWar(Person& person, TileBattle& state, const Formation& asked) {
  DrawUpForWar(person, state, asked);
  state.ForceInCombat = state.Force;
  return state.Power;
}

FightingScript SeenBy(const Person& viewer, FightingScript script) {
  const Index& own = script.IsAttacker ? script.Attacker : script.Defender;
  if (own.UserId != viewer.id) script.Reward = {};
  return script;
}

std::string GoodsOf(const Gift& gift) {
  std::vector<std::string> goods;
  for (const auto& [place, cell] : gift.Resources) {
    const int32_t name = tables::ResourceTypeInfo::mapInfo.OrUnknown(cell.ResourceType).Name;
    goods.push_back(fmt::format("{} {}", Grouped(cell.Quantity), NameOf(name)));
  }
  for (const auto& [place, cell] : gift.Items) {
    const int32_t name = tables::ItemInfo::mapInfo.OrUnknown(cell.ItemType).Name;
    goods.push_back(fmt::format("{} {}", Grouped(cell.Quantity), NameOf(name)));
  }
  for (const auto& [place, cell] : gift.Cards) {
    const int32_t name = tables::HeroInfo::mapInfo.OrUnknown(cell.HeroId).Name;
    goods.push_back(fmt::format("{} thẻ {}", cell.Quantity, NameOf(name)));
  }
  return fmt::format("{}", fmt::join(goods, ", "));
}

std::string Brought(const Gift& reward) {
  const std::string goods = GoodsOf(reward);
  return goods.empty() ? "" : fmt::format(" Đã vào kho: {}.", goods);
}

int32_t PriceInWar(const tables::Ints& ladder, int32_t bought, int32_t count) {
  int32_t cost = 0;
  for (int32_t i = bought; i < bought + count; ++i) {
    cost += ladder[std::min(static_cast<size_t>(i), ladder.size() - 1)];
  }
  return cost;
}

TdcBuyItemResponse SellForWar(Person& person, TileBattle& state, int32_t& merit, int32_t offer,
                              int32_t quantity, int32_t cash) {
  Player& player = person.player;
  constexpr int32_t kMerit = 39, kMostAtOnce = 10;
  const tables::TileBattleShopInfo* row = tables::TileBattleShopInfo::mapInfo.Find(offer);
  Turn::Require(row != nullptr && quantity > 0 && quantity <= kMostAtOnce, "Không bán món này.");
  int32_t& bought = (cash > 0 ? state.BoughtItemsWithCash : state.BoughtItems)[offer];
  if (cash > 0) {
    PayCash(player, PriceInWar(row->CashPrice, bought, quantity));
  } else {
    Turn::Require(row->Max == 0 || bought + quantity <= row->Max, "Đã mua đủ món này.");
    const int32_t cost = PriceInWar(row->NeedResQuantity, bought, quantity);
    if (row->NeedResType == kMerit) {
      PayCoins(merit, kMerit, cost);
    } else {
      Pay(player, row->NeedResType, cost);
    }
  }
  bought += quantity;
  const int32_t item = row->Reward[1];
  BoughtOf(person, item) = std::min<int64_t>(BoughtOf(person, item), state.Items[item]) +
                           int64_t{row->Reward[2]} * quantity;
  state.Items[item] += row->Reward[2] * quantity;
  TdcBuyItemResponse answer;
  Fill(answer.Reward, std::array{row->Reward[0], row->Reward[1], row->Reward[2] * quantity});
  return answer;
}

}  // namespace realm
