/*
 * Answers questions about quests, gifts, shop offers, sales and calendar days from the loaded
 * tables and the synced models. Nothing is cached: each call looks again, so an answer is as fresh
 * as the state it was given. The item lists come either from a scan of the shop table by handler
 * or from fixed ids that are checked against it. Ids unknown to a table yield a neutral result
 * such as 0 or the price handed in.
 */
#include "data/rules/offers.h"

#include <set>

#include "data/player/server_clock.h"
#include "data/rules/quests.h"
#include "data/rules/rewards.h"
#include "models/activity.h"
#include "models/mail.h"
#include "models/quests.h"
#include "tables/events.h"
#include "tables/rules.h"
#include "tables/shops.h"

namespace DataHelper {
namespace {

constexpr int64_t kDay = 86400;

std::vector<int32_t> ShopItems(int32_t handler) {
  constexpr int32_t kNotSold = -2;
  std::vector<int32_t> ids;
  for (const auto& row : tables::ShopInfo::mapInfo) {
    if (row.Handler == handler && row.Cash != kNotSold) ids.push_back(row.id);
  }
  return ids;
}

// Of these, what the shop has.
std::vector<int32_t> Sold(std::vector<int32_t> ids) {
  // Drops ids without a row in the shop table and keeps the order of the rest, so callers can look
  // up each id they get.
  std::erase_if(ids, [](int32_t id) { return !tables::ShopInfo::mapInfo.Contains(id); });
  return ids;
}

}  // namespace

std::vector<int32_t> VipAddTimeItems() {
  return Sold({6, 7, 8, 9, 10, 11});
}
std::vector<int32_t> VipAddExpItems() {
  return Sold({2, 3, 4, 5});
}
std::vector<int32_t> SkipTimeItems() {
  return Sold({49, 50, 51, 52});
}
std::vector<int32_t> HeroAddExpItems() {
  return Sold({42, 43, 44, 55});
}

int32_t ItemOfOffer(int32_t shopId) {
  const auto* offer = tables::ShopInfo::mapInfo.Find(shopId);
  if (offer == nullptr || offer->Reward.empty()) return 0;
  // Only the first reward of the offer is read. {2, 9, 3} is an item, so the result is 9; a first
  // number other than 2 gives 0, as does a reward of fewer than two numbers.
  const tables::Ints reward = offer->Reward[0];
  return reward.size() > 1 && reward[0] == reward::kItem ? reward[1] : 0;
}

bool CheckGotQuestDone(const models::QuestLine& quest) {
  for (const auto& [group, active] : quest.ActiveGroups()) {
    if (active.Done() >= active.Need()) return true;
  }
  return false;
}

bool CheckGotDailyDone(const models::QuestLine& daily) {
  const auto& finished = daily.ListFinishedQuestId();
  // The set counts a quest once even if its id is listed twice: 3, 3, 7 make two finished quests.
  const auto count = std::ssize(std::set<int32_t>(finished.begin(), finished.end()));
  const auto chest_waits = [&](const BonusChest& chest) {
    return count >= chest.needed && !daily.ListOpenedChestId().Contains(chest.id);
  };
  return CheckGotQuestDone(daily) || chest_waits(kDailyChests[0]) || chest_waits(kDailyChests[1]);
}

bool IsFinishedQuest(const models::QuestLine& quest) {
  return quest.ActiveGroups().empty();
}

bool MainRewardWaits(const models::Activity& activity) {
  const models::QuestLine& guided = activity.QuestTutor();
  return CheckGotQuestDone(activity.QuestMain()) ||
         (!IsFinishedQuest(guided) && CheckGotQuestDone(guided));
}

bool IsDelayQuestAvailable(const models::QuestLine& questDelay) {
  return !questDelay.ActiveGroups().empty() && ServerNow() >= questDelay.FinishedDelayQuestAt();
}

bool IsMonthlyMilestoneEvent(int32_t eventId) {
  const auto& rows = tables::ChestEventInfo::mapInfo;
  // Several rows may share an event and the event isn't the row's key, hence the search through
  // all rows instead of a Find.
  return std::any_of(rows.begin(), rows.end(),
                     [eventId](const auto& row) { return row.EventId == eventId; });
}

int32_t GetConstValue(int32_t constId) {
  const auto* row = tables::GameConstValuesInfo::mapInfo.Find(constId);
  return row ? row->Value : 0;
}

bool IsEmptyGift(const models::Gift& gift) {
  return gift.Resources().empty() && gift.Items().empty() && gift.Equips().empty() &&
         gift.UpdatedHeroes().empty() && gift.Gems().empty() && gift.Heroes().empty() &&
         gift.Cards().empty();
}

bool InboxGotNewGift(const SyncMapObject<models::Gift>& inbox) {
  for (const auto& [id, gift] : inbox) {
    if (gift.IsNew()) return true;
  }
  return false;
}

std::vector<int32_t> ShopSpecialItems() {
  return ShopItems(4);
}
std::vector<int32_t> ShopResourceItems() {
  return ShopItems(3);
}
std::vector<int32_t> ShopUpgradeItems() {
  return ShopItems(2);
}

int32_t GetBoughtItemResCount(int32_t shopId, const ITileBattleShopDataSource& dataSource) {
  return dataSource.ResBoughtItems().ValueOr(shopId, 0);
}
int32_t GetBoughtItemCashCount(int32_t shopId, const ITileBattleShopDataSource& dataSource) {
  return dataSource.CashBoughtItems().ValueOr(shopId, 0);
}

Sale GetSaleOffInfo(int32_t saleId, int64_t priceOff) {
  const auto* row = tables::SaleOffInfo::mapInfo.Find(saleId);
  if (row == nullptr) return {priceOff, 0};
  Sale sale;
  // A price of 0 means that none was given: the table's own price is taken, and at least 1.
  sale.price = priceOff != 0 ? priceOff : std::max(row->RealCash, 1);
  const int64_t original = row->OriginalCash;
  // Whole-number division drops the fraction: 200 instead of 300 is 33 percent off. The check for
  // 0 avoids a division by zero, and a price above the original gives a negative percent.
  if (original != 0) sale.percent = (original - sale.price) * 100 / original;
  return sale;
}

int64_t GetMaxSaleOfPercent(const SyncArrayPrimitive<int32_t>& saleIds,
                            const SyncArrayPrimitive<int32_t>& saleOffListPrice) {
  int64_t most = 0;
  for (size_t i = 0; i < saleIds.size(); ++i) {
    // The two lists go by the same index. Where the price list is shorter, 0 makes GetSaleOffInfo
    // fall back on the table's price.
    const int32_t price = i < saleOffListPrice.size() ? saleOffListPrice[i] : 0;
    most = std::max(most, GetSaleOffInfo(saleIds[i], price).percent);
  }
  return most;
}

int64_t findServerDay(int64_t time) {
  // The shift moves midnight of the server's zone onto a multiple of 86400, and secondsOfDay takes
  // it back. With a shift of 3600, time 82800 falls on day 1, and day 1 begins at 82800.
  return (time + server_clock::TimeZoneShiftSeconds) / kDay;
}
int64_t secondsOfDay(int64_t day) {
  return day * kDay - server_clock::TimeZoneShiftSeconds;
}

}  // namespace DataHelper
