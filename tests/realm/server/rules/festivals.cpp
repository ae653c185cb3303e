/*
 * Keeps four recurring festivals going for each player of a realm and answers the requests made in
 * them. The function registered at kPassing calls the Hold functions, which compare the end of the
 * stored round with the one RoundAt computes from the clock and start the festival afresh when
 * they differ. The handlers registered at kRules check and change that stored state in
 * Player.Activity, so a passing has to come before them. Deeds arrive as "did" counters in
 * Person.notes, which NewDeeds turns into invitations and quest progress. Draws are picked by
 * Chance, and rewards for goals and ranks go out through SendGift.
 */
#include <algorithm>
#include <array>
#include <random>

#include "data/rules/indexes.h"
#include "realm/server/people.h"
#include "tables/events.h"
#include "tables/heroes.h"
#include "tables/shops.h"

// The festivals: the gathering of heroes, the heroes of a kingdom, apricot blossoms, the engravers'
// fair. Each comes again by itself; who has just founded his castle hears of none.
namespace realm {
namespace {

constexpr int64_t kHour = 3600, kDay = 86400, kZone = 7 * kHour;
constexpr int32_t kGathering = 14, kSealFair = 16, kBlossoms = 17, kKingdomsHeroes = 38;
constexpr int32_t kFromLevel = 3;
constexpr int32_t kCash = 5, kCoins = 45;
constexpr int32_t kBlossom = 84, kPetal = 85;

using Reward = std::vector<int32_t>;
// The first number of a Reward; the type or hero and then the quantity follow, so {kItem, 9, 1} is
// one of item 9.
enum Kind : int32_t { kResource = 1, kItem = 2, kCard = 11 };

// One of a festival's rounds. They follow each other, each ending at eleven in the evening; those
// of a week on Sunday.
struct Round {
  // The end is exclusive: that second already belongs to the next round. Festivals store it and
  // compare it to tell one round from another.
  int64_t number, begin, end;
};
Round RoundAt(int64_t now, int64_t days) {
  // Day 0 of the clock is a Thursday in UTC. The zone and the extra hour move the border to 23:00
  // local time, the three days move it to Sunday. With days = 7 and now = 0 the shift is 288000,
  // the number 0 and the end 316800, which is Sunday 16:00 UTC or 23:00 at UTC+7.
  constexpr int64_t kShift = kZone + kHour + 3 * kDay;
  const int64_t length = days * kDay, number = (now + kShift) / length;
  return {number, number * length - kShift, (number + 1) * length - kShift};
}

Gift GiftOf(std::initializer_list<Reward> rewards) {
  Gift gift;
  for (const Reward& reward : rewards) Fill(gift, reward);
  return gift;
}

// The keys of the maps are passed over and each cell is filled in again by its content, since the
// same place in two gifts may hold different things.
void Add(Gift& all, const Gift& more) {
  for (const auto& [place, cell] : more.Resources) {
    Fill(all, Reward{kResource, cell.ResourceType, cell.Quantity});
  }
  for (const auto& [place, cell] : more.Items)
    Fill(all, Reward{kItem, cell.ItemType, cell.Quantity});
  for (const auto& [place, cell] : more.Cards) Fill(all, Reward{kCard, cell.HeroId, cell.Quantity});
}

void SendGift(Player& player, int64_t now, const std::string& title, const std::string& says,
              const Gift& gift) {
  // The counter is raised before use, so each letter gets an id of its own. The gift is copied
  // first and the letter's own fields are set over it afterwards.
  const int32_t id = ++player.Inbox.GenId;
  Gift& letter = player.Inbox.Inbox_[id] = gift;
  letter.Id = id;
  letter.CreateAt = now;
  // Counts from the time passed in, not from the clock. RewardRank passes the end of the round, so
  // a player who comes back late has less than 14 days left.
  letter.ExpireAt = now + 14 * kDay;
  letter.Title = title;
  letter.Description = says;
  letter.IsNew = true;
  letter.SenderName = "Ban lễ hội";
}

// Which of so many a draw brings: by chance, but always the same for the same draw.
size_t Chance(const Person& person, int64_t draw, size_t of) {
  // The number of the draw is mixed with the player's id to seed a fresh generator, and its first
  // value is taken. No generator state is kept, so callers must pass another draw number each time
  // or the same treasure comes again.
  return std::mt19937_64(static_cast<uint64_t>(draw) ^ std::hash<std::string>()(person.id))() % of;
}

// --- The gathering of heroes ---

enum Gathered : size_t {
  // Places in the vector of numbers stored for the gathering. HoldGathering writes them in this
  // order, so its list and this enum must change together.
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

// Walks through the calendar by round number, starting over after the last row. Sorting by id
// makes the order independent of how the table is iterated. The calendar must not be empty, and
// each row must name a hero that exists, because at(0) throws otherwise.
int32_t HeroOf(const Round& round) {
  std::vector<const tables::ChieuHienInfo*> calendar;
  for (const tables::ChieuHienInfo& row : tables::ChieuHienInfo::mapInfo) calendar.push_back(&row);
  std::ranges::sort(calendar, {}, &tables::ChieuHienInfo::id);
  const auto* row = calendar[static_cast<size_t>(round.number) % calendar.size()];
  return DataHelper::GetHeroesBySubId(row->KingDom, row->SubID).at(0);
}

// The hero's card is the last.
std::vector<Gift> Treasures(int32_t hero) {
  // Gather picks among these with equal weight, so the hero's card comes about once in nine draws.
  // Adding or removing an entry changes the odds of all the others.
  return {GiftOf({{kResource, 4, 40000}}), GiftOf({{kItem, 9, 1}}),
          GiftOf({{kItem, 12, 2}}),        GiftOf({{kResource, kCoins, 30}}),
          GiftOf({{kResource, 3, 40000}}), GiftOf({{kItem, 13, 1}}),
          GiftOf({{kItem, 10, 1}}),        GiftOf({{kItem, 66, 3}}),
          GiftOf({{kCard, hero, 1}})};
}

// How often somebody has called in this round or, once the next has begun for him, the one before.
constexpr const char *kLastRound = "last gathering", *kLastCalls = "calls in the last gathering";
// Players are carried over to a new round one by one. Whoever has been carried over already has an
// empty count in his event, so his calls are read from the notes instead; without them he would be
// missing from the ranking of those who come later. Only one round back is kept.
int32_t CallsOf(const Person& person, const Round& round) {
  const auto event = person.player.Activity.Events.find(kGathering);
  if (event != person.player.Activity.Events.end() && event->second.size() > kMilestone &&
      event->second[kEnds] == round.end) {
    return event->second[kDraws];
  }
  const auto last = person.notes.find(kLastRound);
  if (last == person.notes.end() || last->second != round.end) return 0;
  return static_cast<int32_t>(person.notes.at(kLastCalls));
}

// Others take part, too, some more eagerly than others.
std::vector<TopRecord> Ranking(Realm& realm, const Round& round, int64_t now) {
  struct Guest {
    const char* name;
    int32_t warlord, kingdom, a_day;
  };
  static constexpr Guest kGuests[] = {{"Bến Nghé", 49, 5, 66}, {"Cô Lựu", 12, 2, 54},
                                      {"Đồ Gàn", 31, 4, 41},   {"Phố Hiến", 7, 1, 33},
                                      {"Lý Toét", 24, 3, 27},  {"Bà Chằn", 18, 3, 20},
                                      {"Chú Cuội", 40, 4, 14}, {"Ông Đò", 9, 1, 9},
                                      {"Kẻ Mơ", 15, 2, 6},     {"Mõ Làng", 52, 5, 3}};
  std::vector<TopRecord> all;
  for (const Guest& guest : kGuests) {
    // Guests gain calls steadily with time. One with 66 a day has 66 * 1.5 = 99 after a day and a
    // half and is shown with 100; the added one keeps everybody above zero from the start.
    const auto done = static_cast<int32_t>((now - round.begin) * guest.a_day / kDay);
    // The guest's id is made from his daily number, so two guests must not share the same a_day.
    all.push_back({.UserId = fmt::format("{}", 700 + guest.a_day),
                   .UserName = guest.name,
                   .WarlordId = guest.warlord,
                   .KingdomId = guest.kingdom,
                   .Power = done + 1});
  }
  for (const auto& [id, person] : realm.people) {
    const int32_t calls = CallsOf(person, round);
    if (calls == 0) continue;
    all.push_back({.UserId = id,
                   .UserName = person.player.Index.UserName,
                   .WarlordId = person.player.Index.Warlord,
                   .KingdomId = person.player.Index.KingdomId,
                   .Power = calls});
  }
  // Most calls first. Equal calls are ordered by id, so that the ranking, and with it the reward,
  // does not depend on the order of realm.people.
  std::ranges::sort(all, {},
                    [](const TopRecord& one) { return std::pair(-one.Power, one.UserId); });
  return all;
}

// Goals count from 0 and the gift grows evenly: goal 2 has grade 3 and brings 120 coins, 3 of item
// 9 and 6 cards.
Gift GoalGift(int32_t hero, size_t goal) {
  const auto grade = static_cast<int32_t>(goal) + 1;
  return GiftOf({{kResource, kCoins, 40 * grade}, {kItem, 9, grade}, {kCard, hero, 2 * grade}});
}

// Everything follows from the number of cards: tier 0 brings 40 cards, 400 cash and 600 coins.
// Tiers past the fifth get what the fifth gets, 4 cards, instead of reading beyond the array.
Gift TierGift(int32_t hero, size_t tier) {
  constexpr std::array<int32_t, 5> kCards = {40, 25, 15, 8, 4};
  const int32_t cards = kCards[std::min(tier, kCards.size() - 1)];
  return GiftOf(
      {{kResource, kCash, cards * 10}, {kResource, kCoins, cards * 15}, {kCard, hero, cards}});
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
  // Shown by position, whereas GrantGoals and RewardRank go by the id of the row. What is shown is
  // what is granted as long as the ids in both tables count up from 0.
  for (size_t goal = 0; goal < tables::ChieuHienGoalRewardInfo::mapInfo.size(); ++goal) {
    session.GoalRewards.push_back(GoalGift(hero, goal));
  }
  for (size_t tier = 0; tier < tables::ChieuHienTopRewardInfo::mapInfo.size(); ++tier) {
    session.TopRewards.push_back(TierGift(hero, tier));
  }
  return session;
}

// Hands out the stored vector itself, so that what the handlers change in it stays changed. The
// size is tested before any place is read, which also turns away a player for whom HoldGathering
// has not run yet.
std::vector<int32_t>& GatheringOf(Turn& turn) {
  auto& events = turn.player().Activity.Events;
  Turn::Require(events.contains(kGathering) && events[kGathering].size() > kMilestone &&
                    events[kGathering][kHide] == 0,
                "Hội chiêu hiền chưa mở.");
  return events[kGathering];
}

void LookAtGathering(Turn& turn, const ask::ChieuhienFetchData&) {
  // Called only for its check; the answer is built from the realm, not from the event.
  GatheringOf(turn);
  turn.Answer(ChieuhienFetchDataResponse{Blob(Gathering(turn.realm, turn.realm.Clock()))});
}

// Those that were reached are sent by letter.
void GrantGoals(Player& player, int32_t draws, int32_t hero, int64_t now) {
  std::vector<int32_t>& granted = player.Activity.ChieuHienGoals;
  for (const auto& goal : tables::ChieuHienGoalRewardInfo::mapInfo) {
    const auto at = static_cast<size_t>(goal.id);
    // Each goal is granted once a round, for which granted keeps a mark. A call for ten can step
    // over several goals at once, hence "at least" and not "exactly".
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
  Turn::Require(player.Game.ChieuHienCard >= price, "Không đủ thiếp chiêu hiền.");
  player.Game.ChieuHienCard -= price;
  const int64_t now = turn.realm.Clock();
  const int32_t hero = HeroOf(RoundAt(now, 2));
  const std::vector<Gift> treasures = Treasures(hero);
  ChieuhienResponse answer;
  for (int32_t i = 0; i < asked.quantity; ++i) {
    // Counted before the pick, so the first draw of a round is number 1. The end of the round is
    // added to it, which gives the same draw number another seed in the next round.
    ++event[kDraws];
    ++event[kMilestone];
    Add(answer.Reward,
        treasures[Chance(turn.person(), event[kEnds] + event[kDraws], treasures.size())]);
  }
  Give(player, answer.Reward);
  // After the loop, when the count is final; the goals' gifts travel as letters and are not part
  // of the answer.
  GrantGoals(player, event[kDraws], hero, now);
  turn.Answer(answer);
  turn.realm.Push(push::kGatheringChanged, {Blob(Gathering(turn.realm, now))});
}

void OpenGatheringChests(Turn& turn, const ask::OpenChieuHienChest& asked) {
  std::vector<int32_t>& event = GatheringOf(turn);
  // With 27 draws saved up, two chests may be opened and 7 draws remain towards the next. The
  // upper bound also keeps the multiplication below from overflowing.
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
  // Computed in 64 bits: 50 coins times 100,000,000 is 5,000,000,000, which in 32 bits would wrap
  // round to a wrong price and pass the check.
  const int64_t price = int64_t{offer->NeedChieuHienCoin} * asked.quantity;
  Player& player = turn.player();
  Turn::Require(player.Game.ChieuHienCoin >= price, "Không đủ xu chiêu hiền.");
  player.Game.ChieuHienCoin -= static_cast<int32_t>(price);
  const Gift gift = Promised(player, offer->Reward, asked.quantity);
  Give(player, gift);
  turn.Answer(ChieuhienBuyItemResponse{gift});
}

// What earns invitations, in the order of the table.
constexpr const char* kDeeds[] = {"Patrol", "PveCampaign", "UpgradeBuilding", "RecruitHero",
                                  "DonateGuild"};

// How often it was done since this was last asked.
int32_t NewDeeds(Person& person, const std::string& for_whom, const char* request) {
  const int64_t done = person.notes[fmt::format("did {}", request)];
  // On the first question the present count is stored and 0 comes back, so deeds from before do
  // not count. After that, with 5 seen and 8 done the answer is 3, and 0 if asked again. Each
  // asker has a mark under his own name, so the gathering and the blossoms can both count the same
  // deed.
  const auto seen =
      person.notes.try_emplace(fmt::format("{} saw {}", for_whom, request), done).first;
  return static_cast<int32_t>(done - std::exchange(seen->second, done));
}

void EarnInvitations(Person& person, const std::vector<int32_t>& event, int64_t now) {
  std::vector<int32_t>& earned = person.player.Activity.ChieuHienActions;
  for (const auto& action : tables::ChieuHienActionInfo::mapInfo) {
    const auto at = static_cast<size_t>(action.id);
    if (at >= std::size(kDeeds) || at >= earned.size()) continue;
    // Asked before the time is looked at, because asking moves the mark on. Deeds of the last hour
    // are thus used up and do not turn into invitations in the next round.
    int32_t more = NewDeeds(person, "gathering", kDeeds[at]);
    if (now > event[kCollectUntil]) more = 0;
    // A limit of 0 or less means none. With a limit of 10, 8 earned and 5 new deeds, 2 invitations
    // are given and the other 3 deeds are lost.
    if (action.MaxAction > 0) more = std::min(more, action.MaxAction - earned[at]);
    earned[at] += more;
    person.player.Game.ChieuHienCard += more;
  }
}

void RewardRank(Realm& realm, Person& person, const std::vector<int32_t>& event) {
  // The end belongs to the next round, so one second less is needed to get the round that has just
  // finished.
  const Round round = RoundAt(event[kEnds] - 1, 2);
  if (event[kDraws] == 0 || event[kEnds] != round.end) return;
  // Ranked as of the end of the round, so the guests' scores are final and the same no matter how
  // late the player comes.
  const std::vector<TopRecord> ranking = Ranking(realm, round, round.end);
  const auto place = std::ranges::find(ranking, person.id, &TopRecord::UserId);
  // The player is in the list because he has calls and his event still holds the old round. This
  // is why HoldGathering must not renew the event before calling this.
  const auto rank = static_cast<int32_t>(place - ranking.begin()) + 1;
  for (const auto& tier : tables::ChieuHienTopRewardInfo::mapInfo) {
    if (rank < tier.RankMin || rank > tier.RankMax) continue;
    SendGift(person.player, round.end, "Bảng chiêu hiền",
             fmt::format("Hội đã tan, ngài đứng hạng {}.", rank),
             TierGift(HeroOf(round), static_cast<size_t>(tier.id)));
  }
}

void HoldGathering(Realm& realm, Person& person, int64_t now) {
  const Round round = RoundAt(now, 2);
  Activity& activity = person.player.Activity;
  std::vector<int32_t>& event = activity.Events[kGathering];
  // A vector too short means the player has never taken part; another end means his round is over.
  // Only in the second case is there a rank to reward.
  if (event.size() <= kMilestone || event[kEnds] != round.end) {
    if (event.size() > kMilestone) {
      RewardRank(realm, person, event);
      // Must be saved before the event is overwritten, since CallsOf has no other source for the
      // finished round.
      person.notes[kLastRound] = event[kEnds];
      person.notes[kLastCalls] = event[kDraws];
    }
    const auto end = static_cast<int32_t>(round.end);
    // In the order of Gathered: collecting stops an hour before the end, and the draws and the
    // milestone begin at 0. Chests not opened by then are gone, while invitations lie in
    // player.Game and are left alone.
    event = {kGathering, 0, 0, 0, 0, 0, end - static_cast<int32_t>(kHour), end, 0, kOne, kTen, 0};
    activity.ChieuHienGoals.assign(tables::ChieuHienGoalRewardInfo::mapInfo.size(), 0);
    activity.ChieuHienActions.assign(tables::ChieuHienActionInfo::mapInfo.size(), 0);
  }
  EarnInvitations(person, event, now);
}

// --- The heroes of a kingdom ---

constexpr int32_t kSureCards = 2, kDrawsForSureCards = 10, kMostDraws = 150;

// All heroes of the kingdom, the highest Talent first and the lower id first among equals, so that
// the choice is the same for everybody.
std::vector<int32_t> GreatHeroes(int32_t kingdom) {
  std::vector<const tables::HeroInfo*> heroes;
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    if (hero.Kingdom == kingdom) heroes.push_back(&hero);
  }
  std::ranges::sort(heroes, {},
                    [](const auto* hero) { return std::pair(-hero->Talent, hero->id); });
  std::vector<int32_t> ids;
  for (const auto* hero : heroes) ids.push_back(hero->id);
  return ids;
}

void HoldKingdomsHeroes(Realm&, Person& person, int64_t now) {
  constexpr int64_t kKingdoms = 5;
  const Round round = RoundAt(now, 3);
  EventAnhHungHoiTu& event = person.player.Activity.EventAnhHungHoiTu;
  // The round is already set up. Going on would wipe out the player's draws and discounts.
  if (event.ExpiredAt == round.end) return;
  // Kingdoms 1 to 5 take turns, so each returns after 15 days; round number 7 gives 7 % 5 + 1 = 3.
  // The kingdom must have at least three heroes, as the first three are read below.
  const auto kingdom = static_cast<int32_t>(round.number % kKingdoms) + 1;
  const std::vector<int32_t> heroes = GreatHeroes(kingdom);
  event = {.Id = kKingdomsHeroes,
           .NumDrawsGetGoalCards = kDrawsForSureCards,
           .GoalCard = heroes[0],
           .NumGoalCardsSureDraw = kSureCards,
           .Kingdom = kingdom,
           .PriceChieuX1 = 20,
           .PriceChieuX10 = 180,
           .PromotionSubIds = {heroes[0], heroes[1], heroes[2]},
           .ExpiredAt = round.end,
           .MaxChieuHien = kMostDraws,
           .Chieu10SaleoffPercent = 50,
           .Chieu10SaleoffCash = 90,
           .Chieu10SaleoffInc = 1,
           .Chieu10SaleoffRemain = 1};
  event.Rewards = {GiftOf({{kCard, heroes[1], 2}}), GiftOf({{kItem, 20, 1}}),
                   GiftOf({{kItem, 10, 1}}),        GiftOf({{kCard, heroes[2], 2}}),
                   GiftOf({{kItem, 55, 2}}),        GiftOf({{kItem, 66, 5}}),
                   GiftOf({{kResource, 4, 80000}}), GiftOf({{kCard, heroes[0], 1}})};
  // Appended in the order of the table but read by goal.id in CallKingdomsHeroes, so the ids must
  // count up from 0. Goal 0 brings one of item 10 and 3 cards, goal 2 three and 9.
  for (const auto& goal : tables::AnhHungHoiTuGoalRewardInfo::mapInfo) {
    event.GoalRewards.push_back(
        GiftOf({{kItem, 10, goal.id + 1}, {kCard, heroes[0], 3 * (goal.id + 1)}}));
  }
}

void CallKingdomsHeroes(Turn& turn, const ask::AhhtChieuHien& asked) {
  Player& player = turn.player();
  EventAnhHungHoiTu& event = player.Activity.EventAnhHungHoiTu;
  Turn::Require(event.Id != 0 && !event.Hide, "Hội chưa mở.");
  Turn::Require(asked.quantity == 1 || asked.quantity == 10, "Không có cách chiêu hiền này.");
  Turn::Require(event.NumDidChieuHien + asked.quantity <= event.MaxChieuHien,
                "Kỳ này ngài đã chiêu hiền đủ số lần.");
  // The first ten of a round cost 90 and use up the discount. The next ten cost 180 and earn a new
  // one, so the two prices alternate.
  const bool cheaper = asked.quantity == 10 && event.Chieu10SaleoffRemain > 0;
  const int32_t price = asked.quantity == 1 ? event.PriceChieuX1
                        : cheaper           ? event.Chieu10SaleoffCash
                                            : event.PriceChieuX10;
  // The client names the price it showed. If the discount has changed in the meantime, the player
  // is asked to look again rather than charged another sum.
  Turn::Require(asked.cash == price, "Giá đã đổi, xin xem lại.");
  PayCash(player, price);
  if (cheaper) --event.Chieu10SaleoffRemain;
  AhhtChieuHienResponse answer;
  for (int32_t i = 0; i < asked.quantity; ++i) {
    const int32_t draw = ++event.NumDidChieuHien;
    Add(answer.Reward,
        event.Rewards[Chance(turn.person(), event.ExpiredAt + draw, event.Rewards.size())]);
    // On top of the random treasure, not in its place: draws 10, 20, 30 and so on each add two
    // cards of the kingdom's first hero.
    if (draw % event.NumDrawsGetGoalCards == 0) {
      Fill(answer.Reward, Reward{kCard, event.GoalCard, event.NumGoalCardsSureDraw});
    }
    for (const auto& goal : tables::AnhHungHoiTuGoalRewardInfo::mapInfo) {
      // The count rises by one at a time and never falls within a round, so equality is met once
      // per goal and no mark of granted goals is needed.
      if (draw != goal.NumOfExec) continue;
      SendGift(player, turn.realm.Clock(), "Anh hùng hội tụ",
               fmt::format("Ngài đã chiêu hiền đủ {} lần, xin nhận chút quà.", draw),
               event.GoalRewards[static_cast<size_t>(goal.id)]);
    }
  }
  // Uses the value taken before the discount was reduced. Otherwise a cheap call for ten would
  // earn the next discount itself.
  if (asked.quantity == 10 && !cheaper) {
    answer.NumIncChieu10Saleoff = event.Chieu10SaleoffInc;
    event.Chieu10SaleoffRemain += event.Chieu10SaleoffInc;
  }
  Give(player, answer.Reward);
  turn.Answer(answer);
}

// --- Apricot blossoms: five days to pick them, two more to exchange them ---

// What has to be done, by quest. To come is enough for the first, every day anew.
constexpr int32_t kToCome = 1;
// The place in this list is the id of the quest: 2 counts "PveCampaign", 5 counts "Patrol". Quests
// with an id past the end have no progress.
constexpr const char* kErrands[] = {"",      "", "PveCampaign", "UpgradeBuilding", "RecruitHero",
                                    "Patrol"};

void HoldBlossoms(Realm&, Person& person, int64_t now) {
  const Round round = RoundAt(now, 7);
  EventApricotBlossom& event = person.player.Activity.EventApricotBlossom;
  // A new round replaces everything, including leftover petals, blossoms and the counts of packs
  // bought or exchanged.
  if (event.ExchangeExpiredAt != round.end) {
    event = {.Id = kBlossoms,
             .EventExpiredAt = round.end - 2 * kDay,
             .ExchangeExpiredAt = round.end,
             .Petal = 45,
             .Blossom = 12};
  }
  if (now >= event.EventExpiredAt) return event.Quests.clear();  // nobody is rewarded any more
  // In a new festival this time is still unset, so the first visit counts at once. Progress is set
  // to 1, not raised, so days missed or rewards not fetched do not pile up.
  if (event.NextDailyRewardAt <= now) {
    event.NextDailyRewardAt = NextMidnight(now);
    event.Quests[kToCome] = 1;
  }
  for (const auto& quest : tables::EventApricotBlossomQuestInfo::mapInfo) {
    const auto at = static_cast<size_t>(quest.id);
    if (quest.id == kToCome || at >= std::size(kErrands)) continue;
    // Asked even if the quest has been rewarded, so that the mark keeps up with the deeds.
    const int32_t more = NewDeeds(person, "blossoms", kErrands[at]);
    const auto progress = event.Quests.find(quest.id);
    // An entry of 0 means the reward has been fetched. That is why nothing is added when more is
    // 0: the operator[] would create such an entry, and the quest would be closed before it was
    // begun.
    const bool rewarded = progress != event.Quests.end() && progress->second == 0;
    if (more > 0 && !rewarded) event.Quests[quest.id] += more;
  }
}

// Picking ends two days before the festival does. Only errands ask for it; buying and exchanging
// go on until the round is replaced.
EventApricotBlossom& BlossomsOf(Turn& turn, bool picking) {
  EventApricotBlossom& event = turn.player().Activity.EventApricotBlossom;
  Turn::Require(event.Id != 0 && !event.Hide, "Hội hoa mai chưa mở.");
  Turn::Require(!picking || turn.realm.Clock() < event.EventExpiredAt, "Hội hoa mai đã tan.");
  return event;
}

// They lie with the festival, not in the store.
Gift Pick(EventApricotBlossom& event, int32_t petals, int32_t blossoms) {
  // The balances are changed here already. The returned gift only tells the client what came in
  // and must not be passed to Give.
  event.Petal += petals;
  event.Blossom += blossoms;
  Gift gift;
  if (petals > 0) Fill(gift, Reward{kItem, kPetal, petals});
  if (blossoms > 0) Fill(gift, Reward{kItem, kBlossom, blossoms});
  return gift;
}

void FinishErrand(Turn& turn, const ask::GetApricotQuestReward& asked) {
  EventApricotBlossom& event = BlossomsOf(turn, true);
  const auto* quest = tables::EventApricotBlossomQuestInfo::mapInfo.Find(asked.quest_id);
  const auto progress = event.Quests.find(asked.quest_id);
  Turn::Require(quest && progress != event.Quests.end() && progress->second >= quest->NEED,
                "Việc này chưa xong.");
  // Set to 0 rather than erased: HoldBlossoms reads 0 as rewarded and stops counting, and a second
  // request falls short of NEED. Only the daily quest is opened again, at midnight.
  progress->second = 0;
  turn.Answer(GetApricotQuestRewardResponse{Pick(event, quest->RewardPetal, quest->RewardBlossom)});
}

void BuyBlossoms(Turn& turn, const ask::PurchaseBlossom& asked) {
  EventApricotBlossom& event = BlossomsOf(turn, false);
  const auto* pack = tables::PurchaseBlossomShopInfo::mapInfo.Find(asked.shop_id);
  Turn::Require(pack != nullptr, "Món này không bán.");
  int32_t& bought = event.BoughtBlossomPacks[pack->id];
  Turn::Require(bought < pack->Limit, "Món này đã hết lượt mua.");
  PayCash(turn.player(), pack->NeedJade);
  // Counted only after PayCash, like the other changes that follow a payment here.
  ++bought;
  turn.Answer(PurchaseBlossomResponse{Pick(event, pack->Petal, pack->Blossom)});
}

// Serves petals and blossoms alike. stock and done refer to the festival's own numbers, so both
// changes stay. With 45 in stock, a price of 20 and a limit of 2, two trades leave 5 and the third
// is refused. Both checks stand before the first change.
Gift Trade(Player& player, int64_t& stock, int32_t price, int32_t& done, int32_t limit,
           const tables::IntLists& reward) {
  Turn::Require(done < limit, "Món này đã hết lượt đổi.");
  Turn::Require(stock >= price, "Chưa đủ hoa để đổi.");
  stock -= price;
  ++done;
  const Gift gift = Promised(player, reward);
  Give(player, gift);
  return gift;
}

void ExchangePetals(Turn& turn, const ask::ExchangePetal& asked) {
  EventApricotBlossom& event = BlossomsOf(turn, false);
  const auto* offer = tables::ExchangePetalShopInfo::mapInfo.Find(asked.shop_id);
  Turn::Require(offer != nullptr, "Không đổi được món này.");
  turn.Answer(ExchangePetalResponse{Trade(turn.player(), event.Petal, offer->NeedPetal,
                                          event.ExchangedPetalPacks[offer->id], offer->Limit,
                                          offer->Reward)});
}

void ExchangeBlossoms(Turn& turn, const ask::ExchangeBlossom& asked) {
  EventApricotBlossom& event = BlossomsOf(turn, false);
  const auto* offer = tables::ExchangeBlossomShopInfo::mapInfo.Find(asked.shop_id);
  Turn::Require(offer != nullptr, "Không đổi được món này.");
  turn.Answer(ExchangeBlossomResponse{Trade(turn.player(), event.Blossom, offer->NeedBlossom,
                                            event.ExchangedBlossomPacks[offer->id], offer->Limit,
                                            offer->Reward)});
}

// --- The engravers' fair ---

constexpr int32_t kFreePack = 1;

void HoldSealFair(Realm&, Person& person, int64_t now) {
  const Round round = RoundAt(now, 4);
  EventEnhanceSeal& event = person.player.Activity.EventEnhanceSeal;
  if (event.ExpiredAt != round.end) {
    // Written only when the round changes, so the packs bought count for the whole four days and
    // not by the day.
    event = {.Id = kSealFair,
             .ExpiredAt = round.end,
             .FreeFailedCount = 2,
             .GiftPacks = {{1, GiftOf({{kItem, 76, 2}})},
                           {2, GiftOf({{kItem, 76, 12}, {kItem, 78, 2}})},
                           {3, GiftOf({{kItem, 76, 40}, {kItem, 78, 6}, {kItem, 77, 1}})},
                           {4, GiftOf({{kItem, 76, 120}, {kItem, 78, 20}, {kItem, 77, 5}})}},
             .InfoPacks = {{1, {.Max = 1}},
                           {2, {.Max = 5, .OriginalCash = 80, .RealCash = 50}},
                           {3, {.Max = 3, .OriginalCash = 300, .RealCash = 150}},
                           {4, {.Max = 1, .OriginalCash = 1000, .RealCash = 400}}},
             .BonusEnhancePercent = 10};
  }
  // Also reached right after a renewal, when the time is unset, so the free pack is there on the
  // first day. It is a flag and not a count: a pack not fetched is not saved for the next day.
  if (event.NextDailyRewardAt > now) return;
  event.NextDailyRewardAt = NextMidnight(now);
  event.DailyShopReward = true;
}

void BuyFromEngravers(Turn& turn, const ask::BuyShopSealEvent& asked) {
  EventEnhanceSeal& event = turn.player().Activity.EventEnhanceSeal;
  Turn::Require(event.Id != 0 && !event.Hide, "Hội khắc ấn chưa mở.");
  // The id is tested before InfoPacks is read with operator[], which would otherwise add an empty
  // pack that costs nothing.
  Turn::Require(event.InfoPacks.contains(asked.shop_id) && asked.quantity == 1,
                "Món này không bán.");
  const SealEventShopReward& pack = event.InfoPacks[asked.shop_id];
  // The free pack goes by the daily flag alone; its Max is not looked at. The others go by how
  // many were bought in this round.
  if (asked.shop_id == kFreePack) {
    Turn::Require(event.DailyShopReward, "Quà hôm nay đã nhận rồi.");
    event.DailyShopReward = false;
  } else {
    int32_t& bought = event.BoughtPacks[asked.shop_id];
    Turn::Require(bought < pack.Max, "Món này đã hết lượt mua.");
    PayCash(turn.player(), pack.RealCash);
    ++bought;
  }
  const Gift gift = event.GiftPacks[asked.shop_id];
  Give(turn.player(), gift);
  turn.Answer(BuyShopSealEventResponse{gift});
}

// Initialising this constant is what registers the handlers, before any code uses it. A new
// request needs its function added to this list.
const bool kRules =
    Register({LookAtGathering, Gather, OpenGatheringChests, BuyForCoins, CallKingdomsHeroes,
              FinishErrand, BuyBlossoms, ExchangePetals, ExchangeBlossoms, BuyFromEngravers});

// Keeps each player's festivals up to date; without it no round would begin or be renewed.
const bool kPassing = RegisterPassing([](Realm& realm, Person& person, int64_t now) {
  Activity& activity = person.player.Activity;
  const bool invited = person.player.Game.Level >= kFromLevel;
  // The two other festivals need no hiding below this level: the gathering has no stored vector
  // yet, and the Id of the kingdom's heroes is still 0, so their handlers refuse.
  activity.EventEnhanceSeal.Hide = activity.EventApricotBlossom.Hide = !invited;
  if (!invited) return;
  HoldGathering(realm, person, now);
  HoldKingdomsHeroes(realm, person, now);
  HoldBlossoms(realm, person, now);
  HoldSealFair(realm, person, now);
});

}  // namespace
}  // namespace realm
