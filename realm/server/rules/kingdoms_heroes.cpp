/*
 * Holds a festival in rounds, where players pay to draw rewards built around the heroes of one
 * kingdom. HoldKingdomsHeroes sets up the player's event once for each round, with prices, limits
 * and rewards. CallKingdomsHeroes then reads all of these from that event, counts the draws in it,
 * and gives what was drawn, so the setting up has to come first.
 */
#include <algorithm>

#include "ids/events.h"
#include "realm/messages/events.h"
#include "realm/models/activity.h"
#include "realm/models/events.h"
#include "realm/server/people.h"
#include "realm/server/rules/festivals.h"
#include "tables/events.h"
#include "tables/heroes.h"

// The heroes of a kingdom, a different one each time.
namespace realm {
namespace {

constexpr int32_t kSureCards = 2, kDrawsForSureCards = 10, kMostDraws = 150;

std::vector<int32_t> GreatHeroes(int32_t kingdom) {
  std::vector<const tables::HeroInfo*> heroes;
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    if (hero.Kingdom == kingdom) heroes.push_back(&hero);
  }
  // Highest talent first, and among equals the lowest id. The order is thus fixed, and the first
  // three can serve as the heroes of the round.
  std::ranges::sort(heroes, {},
                    [](const auto* hero) { return std::pair(-hero->Talent, hero->id); });
  std::vector<int32_t> ids;
  for (const auto* hero : heroes) ids.push_back(hero->id);
  return ids;
}

void CallKingdomsHeroes(Turn& turn, const ask::AhhtChieuHien& asked) {
  Player& player = turn.player();
  EventAnhHungHoiTu& event = player.Activity->EventAnhHungHoiTu;
  Turn::Require(event.Id != 0 && !event.Hide && !event.Rewards.empty(), "Hội chưa mở.");
  Turn::Require(asked.quantity == 1 || asked.quantity == 10, "Không có cách chiêu hiền này.");
  // The whole request must fit: with 145 of 150 done, ten at once are refused, though single draws
  // still pass.
  Turn::Require(event.NumDidChieuHien + asked.quantity <= event.MaxChieuHien,
                "Kỳ này ngài đã chiêu hiền đủ số lần.");
  // Only ten at once can be cheaper, and only while a sale remains.
  const bool cheaper = asked.quantity == 10 && event.Chieu10SaleoffRemain > 0;
  const int32_t price = asked.quantity == 1 ? event.PriceChieuX1
                        : cheaper           ? event.Chieu10SaleoffCash
                                            : event.PriceChieuX10;
  Turn::Require(asked.cash == price, "Giá đã đổi, xin xem lại.");
  PayCash(player, price);
  if (cheaper) --event.Chieu10SaleoffRemain;
  AhhtChieuHienResponse answer;
  for (int32_t i = 0; i < asked.quantity; ++i) {
    const int32_t draw = ++event.NumDidChieuHien;
    // The number handed to Chance is the round's end plus the draw's count, so it differs for each
    // draw of a round.
    Add(answer.Reward,
        event.Rewards[Chance(turn.person(), event.ExpiredAt + draw, event.Rewards.size())]);
    // Counted over the whole round, not by request: draws 10, 20 and so on add the sure cards to
    // what was drawn. Ten at once therefore always meet one of these.
    if (draw % event.NumDrawsGetGoalCards == 0) {
      Fill(answer.Reward, Reward{kCard, event.GoalCard, event.NumGoalCardsSureDraw});
    }
    // Looked up for every single draw, so ten at once can't leap over a goal that lies among them.
    // Its gift goes by letter, apart from the answer.
    for (const auto& goal : tables::AnhHungHoiTuGoalRewardInfo::mapInfo) {
      if (draw != goal.NumOfExec) continue;
      SendGift(player, turn.realm.Clock(), "Anh hùng hội tụ",
               fmt::format("Ngài đã chiêu hiền đủ {} lần, xin nhận chút quà.", draw),
               event.GoalRewards.at(static_cast<size_t>(goal.id)));
    }
  }
  // A full-priced ten earns the next sale. Starting with one sale, tens cost 90, 180, 90, 180 in
  // turn.
  if (asked.quantity == 10 && !cheaper) {
    answer.NumIncChieu10Saleoff = event.Chieu10SaleoffInc;
    event.Chieu10SaleoffRemain += event.Chieu10SaleoffInc;
  }
  Give(player, answer.Reward);
  turn.Answer(answer);
}

const bool kRules = Register({CallKingdomsHeroes});

}  // namespace

void HoldKingdomsHeroes(Person& person, int64_t now) {
  constexpr int64_t kKingdoms = 5;
  const Round round = RoundAt(now, 3);
  EventAnhHungHoiTu& event = person.player.Activity->EventAnhHungHoiTu;
  // The end of the round marks an event already set up, which keeps the draws made so far when
  // this is called again.
  if (event.ExpiredAt == round.end) return;
  // Kingdoms go around from 1 to 5: round 7 leaves 2 and so gives kingdom 3.
  const auto kingdom = static_cast<int32_t>(round.number % kKingdoms) + 1;
  const std::vector<int32_t> heroes = GreatHeroes(kingdom);
  // Replaces the whole event, so fields not named here lose what the last round left in them. At
  // least three heroes of the kingdom are needed, as the first three are read without a check.
  event = {.Id = events::kAnhHungHoiTu,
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
  for (const auto& goal : tables::AnhHungHoiTuGoalRewardInfo::mapInfo) {
    // Grows with the goal: id 0 gives 1 item and 3 cards, id 2 gives 3 and 9. These are stored in
    // table order but read by goal id, so the ids must count from 0 in that order.
    event.GoalRewards.push_back(
        GiftOf({{kItem, 10, goal.id + 1}, {kCard, heroes[0], 3 * (goal.id + 1)}}));
  }
}

}  // namespace realm
