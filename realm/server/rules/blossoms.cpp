#include "ids/events.h"
#include "realm/messages/events.h"
#include "realm/models/activity.h"
#include "realm/models/events.h"
#include "realm/models/mail.h"
#include "realm/models/quests.h"
#include "realm/server/people.h"
#include "realm/server/rules/festivals.h"
#include "tables/events.h"
#include "tables/shops.h"

// Apricot blossoms: five days to pick them, two more to exchange them.
namespace realm {
namespace {

constexpr int32_t kBlossom = 84, kPetal = 85;

// What has to be done, by quest. To come is enough for the first, every day anew.
constexpr int32_t kToCome = 1;
constexpr const char* kErrands[] = {"",      "", "victories", "UpgradeBuilding", "invitations",
                                    "Patrol"};

EventApricotBlossom& BlossomsOf(Turn& turn, bool picking) {
  EventApricotBlossom& event = turn.player().Activity->EventApricotBlossom;
  Turn::Require(event.Id != 0 && !event.Hide, "Hội hoa mai chưa mở.");
  Turn::Require(!picking || turn.realm.Clock() < event.EventExpiredAt, "Hội hoa mai đã tan.");
  return event;
}

// They lie with the festival, not in the store.
Gift Pick(EventApricotBlossom& event, int32_t petals, int32_t blossoms) {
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
  ++bought;
  turn.Answer(PurchaseBlossomResponse{Pick(event, pack->Petal, pack->Blossom)});
}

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

const bool kRules = Register({FinishErrand, BuyBlossoms, ExchangePetals, ExchangeBlossoms});

}  // namespace

// It begins when he first hears of it, so that he has all its days.
void HoldBlossoms(Person& person, int64_t now) {
  EventApricotBlossom& event = person.player.Activity->EventApricotBlossom;
  if (event.ExchangeExpiredAt <= now) {
    const int64_t picked = NextMidnight(now) + 4 * kDay;
    event = {.Id = events::kApricotBlossom,
             .EventExpiredAt = picked,
             .ExchangeExpiredAt = picked + 2 * kDay,
             .Petal = 45,
             .Blossom = 12};
  }
  const bool picking = now < event.EventExpiredAt;
  if (!picking) event.Quests.clear();  // nobody is rewarded any more
  if (picking && event.NextDailyRewardAt <= now) {
    event.NextDailyRewardAt = NextMidnight(now);
    event.Quests[kToCome] = 1;
  }
  for (const auto& quest : tables::EventApricotBlossomQuestInfo::mapInfo) {
    const auto at = static_cast<size_t>(quest.id);
    if (quest.id == kToCome || at >= std::size(kErrands)) continue;
    // What is done while they are only exchanged isn't left for the next festival.
    const int32_t more = NewDeeds(person, "blossoms", kErrands[at]);
    const auto progress = event.Quests.find(quest.id);
    const bool rewarded = progress != event.Quests.end() && progress->second == 0;
    if (picking && more > 0 && !rewarded) event.Quests[quest.id] += more;
  }
}

}  // namespace realm
