#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "models/forward/activity.h"
#include "models/forward/mail.h"
#include "models/forward/quests.h"
#include "protocol/sync/sync_containers.h"

class TdcBuyItemResponse;

// A guild war's own shop: what was bought there by offer, the merit that pays, and the buying.
// `cash` 0 pays with the offer's resource.
class ITileBattleShopDataSource {
 public:
  using OnBought = std::function<void(const std::shared_ptr<TdcBuyItemResponse>& reply)>;

  virtual ~ITileBattleShopDataSource() = default;
  virtual const SyncClientObject& Own() const = 0;  // all of the player's part, to be watched
  virtual const SyncMapPrimitive& ResBoughtItems() const = 0;
  virtual const SyncMapPrimitive& CashBoughtItems() const = 0;
  virtual int32_t CongHuan() const = 0;
  virtual void BuyItem(int32_t shopId, int32_t quantity, int32_t cash, OnBought onResponse) = 0;
};

// Quests, gifts, shops, sales and the server's calendar.
namespace DataHelper {

bool CheckGotQuestDone(const models::QuestLine& quest);  // a reward to collect
// The same for the daily line, which alone has chests.
bool CheckGotDailyDone(const models::QuestLine& daily);
bool IsFinishedQuest(const models::QuestLine& quest);
// A reward of the main quests, or of the guide's, which stand on their page until he has no more.
bool MainRewardWaits(const models::Activity& activity);
bool IsDelayQuestAvailable(const models::QuestLine& questDelay);

bool IsMonthlyMilestoneEvent(int32_t eventId);
int32_t GetConstValue(int32_t constId);

bool IsEmptyGift(const models::Gift& gift);
bool InboxGotNewGift(const SyncMapObject<models::Gift>& inbox);

// Ids of ShopInfo. Those of the shop's tabs come from the table, the dialogs' are fixed.
std::vector<int32_t> ShopSpecialItems();
std::vector<int32_t> ShopResourceItems();
std::vector<int32_t> ShopUpgradeItems();
std::vector<int32_t> VipAddTimeItems();
std::vector<int32_t> VipAddExpItems();
std::vector<int32_t> SkipTimeItems();
std::vector<int32_t> HeroAddExpItems();
int32_t ItemOfOffer(int32_t shopId);  // what such a dialog sells; 0 for anything but an item
constexpr bool PlayerCanSellEquipToMarket(int32_t level) {
  return level >= 10;
}

int32_t GetBoughtItemResCount(int32_t shopId, const ITileBattleShopDataSource& dataSource);
int32_t GetBoughtItemCashCount(int32_t shopId, const ITileBattleShopDataSource& dataSource);

struct Sale {
  int64_t price = 0;
  int64_t percent = 0;  // off
};
Sale GetSaleOffInfo(int32_t saleId, int64_t priceOff);
int64_t GetMaxSaleOfPercent(const SyncArrayPrimitive<int32_t>& saleIds,
                            const SyncArrayPrimitive<int32_t>& saleOffListPrice);

// The tile war's missions 0 to 3 stand as 1, 2, 3, 0.
constexpr int32_t TileBattleMissionIdx(int32_t missionId) {
  return (missionId + 3) % 4;
}
constexpr int32_t TileBattleMission(int32_t missionIdx) {
  return (missionIdx + 1) % 4;
}

// Days as the server counts them, in its own zone.
int64_t findServerDay(int64_t time);
int64_t secondsOfDay(int64_t day);  // when it begins

}  // namespace DataHelper
