#include "ids/events.h"
#include "realm/messages/events.h"
#include "realm/models/activity.h"
#include "realm/models/events.h"
#include "realm/models/mail.h"
#include "realm/server/people.h"
#include "realm/server/rules/festivals.h"

// The engravers' fair.
namespace realm {
namespace {

constexpr int32_t kFreePack = 1;

void BuyFromEngravers(Turn& turn, const ask::BuyShopSealEvent& asked) {
  EventEnhanceSeal& event = turn.player().Activity->EventEnhanceSeal;
  Turn::Require(event.Id != 0 && !event.Hide, "Hội khắc ấn chưa mở.");
  Turn::Require(event.InfoPacks.contains(asked.shop_id) && asked.quantity == 1,
                "Món này không bán.");
  const SealEventShopReward& pack = event.InfoPacks[asked.shop_id];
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

const bool kRules = Register({BuyFromEngravers});

}  // namespace

void HoldSealFair(Person& person, int64_t now) {
  const Round round = RoundAt(now, 4);
  EventEnhanceSeal& event = person.player.Activity->EventEnhanceSeal;
  if (event.ExpiredAt != round.end) {
    event = {.Id = events::kEnhanceSeal,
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
  if (event.NextDailyRewardAt > now) return;
  event.NextDailyRewardAt = NextMidnight(now);
  event.DailyShopReward = true;
}

}  // namespace realm
