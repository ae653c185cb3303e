#include <algorithm>
#include <array>

#include "data/rules/indexes.h"
#include "ids/events.h"
#include "realm/messages/common.h"
#include "realm/messages/events.h"
#include "realm/models/activity.h"
#include "realm/models/arena.h"
#include "realm/models/boss.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "realm/server/rules/festivals.h"
#include "tables/events.h"
#include "tables/shops.h"

// The gathering of heroes: calls, goals, and a ranking of all who call.
namespace realm {
namespace {

constexpr int32_t kCoins = resource::kChieuHienCoins;
constexpr int64_t kHour = 3600;

enum Gathered : size_t {
  kHide = 4,
  kCollectUntil = 6,
  kEnds,
  kDraws,
  kPriceOne,
  kPriceTen,
  kMilestone
};
constexpr int32_t kOne = 1, kTen = 9;  // ten at once cost nine invitations
constexpr int32_t kDrawsForChest = 10;

int32_t HeroOf(const Round& round) {
  std::vector<const tables::ChieuHienInfo*> calendar;
  for (const tables::ChieuHienInfo& row : tables::ChieuHienInfo::mapInfo) calendar.push_back(&row);
  std::ranges::sort(calendar, {}, &tables::ChieuHienInfo::id);
  const auto* row = calendar[static_cast<size_t>(round.number) % calendar.size()];
  return DataHelper::GetHeroesBySubId(row->KingDom, row->SubID).at(0);
}

// The hero's card is the last.
std::vector<Gift> Treasures(int32_t hero) {
  return {GiftOf({{kResource, 4, 40000}}), GiftOf({{kItem, 9, 1}}),
          GiftOf({{kItem, 12, 2}}),        GiftOf({{kResource, kCoins, 30}}),
          GiftOf({{kResource, 3, 40000}}), GiftOf({{kItem, 13, 1}}),
          GiftOf({{kItem, 10, 1}}),        GiftOf({{kItem, 66, 3}}),
          GiftOf({{kCard, hero, 1}})};
}

// How often somebody has called in this round or, once the next has begun for him, the one before.
constexpr const char *kLastRound = "last gathering", *kLastCalls = "calls in the last gathering";
int32_t CallsOf(const Person& person, const Round& round) {
  const auto event = person.player.Activity->Events.find(events::kChieuHien);
  if (event != person.player.Activity->Events.end() && event->second.size() > kMilestone &&
      event->second[kEnds] == round.end) {
    return event->second[kDraws];
  }
  const auto last = person.notes.find(kLastRound);
  if (last == person.notes.end() || last->second != round.end) return 0;
  return static_cast<int32_t>(person.notes.at(kLastCalls));
}

// Others take part, too, some more eagerly than others.
std::vector<TopRecord> Ranking(Realm& realm, const Round& round, int64_t now) {
  static constexpr int32_t kCallsADay[] = {66, 54, 41, 33, 27, 20, 14, 9, 6, 3};
  std::vector<TopRecord> all;
  for (const int32_t a_day : kCallsADay) {
    const Index who = Guest(a_day).who;
    all.push_back({.UserId = who.UserId,
                   .UserName = who.UserName,
                   .WarlordId = who.Warlord,
                   .KingdomId = who.KingdomId,
                   .Power = static_cast<int32_t>((now - round.begin) * a_day / kDay) + 1});
  }
  for (const auto& [id, person] : realm.people) {
    const int32_t calls = CallsOf(person, round);
    if (calls == 0) continue;
    all.push_back({.UserId = id,
                   .UserName = person.player.Index->UserName,
                   .WarlordId = person.player.Index->Warlord,
                   .KingdomId = person.player.Index->KingdomId,
                   .Power = calls});
  }
  std::ranges::sort(all, {},
                    [](const TopRecord& one) { return std::pair(-one.Power, one.UserId); });
  return all;
}

Gift GoalGift(int32_t hero, size_t goal) {
  const auto grade = static_cast<int32_t>(goal) + 1;
  return GiftOf({{kResource, kCoins, 40 * grade}, {kItem, 9, grade}, {kCard, hero, 2 * grade}});
}

Gift TierGift(int32_t hero, size_t tier) {
  constexpr std::array<int32_t, 5> kCards = {40, 25, 15, 8, 4};
  const int32_t cards = kCards[std::min(tier, kCards.size() - 1)];
  return GiftOf({{kResource, resource::kCash, cards * 10},
                 {kResource, kCoins, cards * 15},
                 {kCard, hero, cards}});
}

ChieuHienSession Gathering(Realm& realm, int64_t now) {
  const Round round = RoundAt(now, 2);
  const int32_t hero = HeroOf(round);
  ChieuHienSession session;
  session.Id = static_cast<int32_t>(round.number);
  session.Rewards = Treasures(hero);
  session.TopList = Ranking(realm, round, now);
  session.DataVersion = now;
  session.PriceChieuX1 = kOne;
  session.PriceChieuX10 = kTen;
  session.ChestRewards = GiftOf({{kItem, 20, 1}});
  session.ChestMilestone = kDrawsForChest;
  for (size_t goal = 0; goal < tables::ChieuHienGoalRewardInfo::mapInfo.size(); ++goal) {
    session.GoalRewards.push_back(GoalGift(hero, goal));
  }
  for (size_t tier = 0; tier < tables::ChieuHienTopRewardInfo::mapInfo.size(); ++tier) {
    session.TopRewards.push_back(TierGift(hero, tier));
  }
  return session;
}

std::vector<int32_t>& GatheringOf(Turn& turn) {
  auto& events = turn.player().Activity->Events;
  Turn::Require(events.contains(events::kChieuHien) &&
                    events[events::kChieuHien].size() > kMilestone &&
                    events[events::kChieuHien][kHide] == 0,
                "Hội chiêu hiền chưa mở.");
  return events[events::kChieuHien];
}

void LookAtGathering(Turn& turn, const ask::ChieuhienFetchData&) {
  GatheringOf(turn);
  turn.Answer(ChieuhienFetchDataResponse{Blob(Gathering(turn.realm, turn.realm.Clock()))});
}

// Those that were reached are sent by letter.
void GrantGoals(Player& player, int32_t draws, int32_t hero, int64_t now) {
  std::vector<int32_t>& granted = player.Activity->ChieuHienGoals;
  for (const auto& goal : tables::ChieuHienGoalRewardInfo::mapInfo) {
    const auto at = static_cast<size_t>(goal.id);
    if (at >= granted.size() || granted[at] != 0 || draws < goal.NumOfExec) continue;
    granted[at] = 1;
    SendGift(player, now, "Quà chiêu hiền",
             fmt::format("Ngài đã chiêu hiền đủ {} lần, xin nhận chút quà.", goal.NumOfExec),
             GoalGift(hero, at));
  }
}

void Gather(Turn& turn, const ask::Chieuhien& asked) {
  std::vector<int32_t>& event = GatheringOf(turn);
  Turn::Require(asked.quantity == 1 || asked.quantity == 10, "Không có cách chiêu hiền này.");
  Player& player = turn.player();
  const int32_t price = asked.quantity == 1 ? kOne : kTen;
  PayCoins(player.Game->ChieuHienCard, resource::kInvitations, price);
  const int64_t now = turn.realm.Clock();
  const int32_t hero = HeroOf(RoundAt(now, 2));
  const std::vector<Gift> treasures = Treasures(hero);
  ChieuhienResponse answer;
  for (int32_t i = 0; i < asked.quantity; ++i) {
    ++event[kDraws];
    ++event[kMilestone];
    Add(answer.Reward,
        treasures[Chance(turn.person(), event[kEnds] + event[kDraws], treasures.size())]);
  }
  Give(player, answer.Reward);
  GrantGoals(player, event[kDraws], hero, now);
  turn.Answer(answer);
  turn.realm.Push(push::kGatheringChanged, {Blob(Gathering(turn.realm, now))});
}

void OpenGatheringChests(Turn& turn, const ask::OpenChieuHienChest& asked) {
  std::vector<int32_t>& event = GatheringOf(turn);
  Turn::Require(asked.num_chest > 0 && asked.num_chest <= event[kMilestone] / kDrawsForChest,
                "Rương chưa mở được.");
  event[kMilestone] -= asked.num_chest * kDrawsForChest;
  Gift gift = GiftOf({{kItem, 20, asked.num_chest}});
  Give(turn.player(), gift);
  turn.Answer(GiftResponse{gift});
}

void BuyForCoins(Turn& turn, const ask::ChieuhienBuyItem& asked) {
  const auto* offer = tables::ChieuHienShopInfo::mapInfo.Find(asked.shop_id);
  Turn::Require(offer != nullptr && asked.quantity > 0, "Món này không bán.");
  Player& player = turn.player();
  PayCoins(player.Game->ChieuHienCoin, resource::kChieuHienCoins,
           int64_t{offer->NeedChieuHienCoin} * asked.quantity);
  const Gift gift = Promised(player, offer->Reward, asked.quantity);
  Give(player, gift);
  turn.Answer(ChieuhienBuyItemResponse{gift});
}

// What earns invitations, in the order of the table.
constexpr const char* kDeeds[] = {"Patrol", "victories", "UpgradeBuilding", "invitations",
                                  "DonateGuild"};

void EarnInvitations(Person& person, const std::vector<int32_t>& event, int64_t now) {
  std::vector<int32_t>& earned = person.player.Activity->ChieuHienActions;
  for (const auto& action : tables::ChieuHienActionInfo::mapInfo) {
    const auto at = static_cast<size_t>(action.id);
    if (at >= std::size(kDeeds) || at >= earned.size()) continue;
    int32_t more = NewDeeds(person, "gathering", kDeeds[at]);
    if (now > event[kCollectUntil]) more = 0;
    if (action.MaxAction > 0) more = std::min(more, action.MaxAction - earned[at]);
    earned[at] += more;
    person.player.Game->ChieuHienCard += more;
  }
}

void RewardRank(Realm& realm, Person& person, const std::vector<int32_t>& event) {
  const Round round = RoundAt(event[kEnds] - 1, 2);
  if (event[kDraws] == 0 || event[kEnds] != round.end) return;
  const std::vector<TopRecord> ranking = Ranking(realm, round, round.end);
  const auto place = std::ranges::find(ranking, person.id, &TopRecord::UserId);
  const auto rank = static_cast<int32_t>(place - ranking.begin()) + 1;
  for (const auto& tier : tables::ChieuHienTopRewardInfo::mapInfo) {
    if (rank < tier.RankMin || rank > tier.RankMax) continue;
    SendGift(person.player, round.end, "Bảng chiêu hiền",
             fmt::format("Hội đã tan, ngài đứng hạng {}.", rank),
             TierGift(HeroOf(round), static_cast<size_t>(tier.id)));
  }
}

const bool kRules = Register({LookAtGathering, Gather, OpenGatheringChests, BuyForCoins});

}  // namespace

void HoldGathering(Realm& realm, Person& person, int64_t now) {
  const Round round = RoundAt(now, 2);
  Activity& activity = *person.player.Activity;
  std::vector<int32_t>& event = activity.Events[events::kChieuHien];
  if (event.size() <= kMilestone || event[kEnds] != round.end) {
    int32_t to_chest = 0;
    if (event.size() > kMilestone) {
      RewardRank(realm, person, event);
      person.notes[kLastRound] = event[kEnds];
      person.notes[kLastCalls] = event[kDraws];
      to_chest = event[kMilestone] / kDrawsForChest * kDrawsForChest;  // full ones wait
    }
    const auto end = static_cast<int32_t>(round.end);
    const int32_t collected = end - static_cast<int32_t>(kHour);
    event = {events::kChieuHien, 0, 0, 0, 0, 0, collected, end, 0, kOne, kTen, to_chest};
    activity.ChieuHienGoals.assign(tables::ChieuHienGoalRewardInfo::mapInfo.size(), 0);
    activity.ChieuHienActions.assign(tables::ChieuHienActionInfo::mapInfo.size(), 0);
    realm.Push(push::kGatheringChanged, {Blob(Gathering(realm, now))}, &person);
  }
  EarnInvitations(person, event, now);
}

}  // namespace realm
