/*
 * Draws the window of a festival with three tabs: errands, packs for cash, and exchanges of petals
 * or blossoms for rewards. Helpers at the top read tables and the player's event model into plain
 * row data, the row classes draw it, and the window chooses which list to feed. The flag
 * `picking_` tells the errand phase from the exchange phase; Show sets it, OnUIRefresh turns it
 * over, and Refresh draws by it. Presses go out as server calls whose replies merely show rewards,
 * while the lists are redrawn through the watch on the event model.
 */
#include "events/apricot/apricot_blossom_event_ui.h"

#include <algorithm>

#include "calls/events.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/events.h"
#include "data/rules/resources.h"
#include "data/rules/rewards.h"
#include "data/texts.h"
#include "events/festival_parts.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/kit/model_watch.h"
#include "messages/events.h"
#include "models/activity.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/events.h"
#include "texts/common.h"
#include "texts/events.h"

UI_BIND(ApricotBlossomQuestRow, questGroupName, questName, questDone, objReward, objNotFinished,
        petals, blossoms)
UI_BIND(ApricotBlossomShopRow, shopName, boughtCount, costCash, petals, blossoms, buy)
UI_BIND(ApricotBlossomExchangeRow, reward, costItem, rewardName, exchangedCount, exchange)
UI_BIND(ApricotBlossomEventUI, tabs, toggleQuest, objNotifyExchange, objDaily, empty, tabName,
        timer, dailyTimer, flowerCount, petalCount, m_tableView, rowQuest, rowShop, rowExchange,
        OnTabChanged, ShowRule, GetQuestReward, BuyShop, Exchange, Close)

using tables::EventApricotBlossomQuestInfo;
using tables::PurchaseBlossomShopInfo;

namespace {

// Item ids. Besides choosing the picture, the id in a BlossomTrade tells Exchange which server
// call to send.
constexpr int32_t kBlossom = 84, kPetal = 85;

const models::EventApricotBlossom& Festival() {
  return Player().Activity().EventApricotBlossom();
}

// A quest without an entry counts as 0 here, just like one whose entry is 0. IsClaimedQuest has to
// tell these two apart and so doesn't use this.
int32_t Progress(int32_t quest) {
  return Festival().Quests().ValueOr(quest, 0);
}

bool IsFinished(int32_t quest) {
  return Progress(quest) >= EventApricotBlossomQuestInfo::mapInfo.OrUnknown(quest).NEED;
}

// It stays in the server's list with nothing done.
bool IsClaimedQuest(int32_t quest) {
  // The fallback must differ from 0. With entries {7: 0}, quest 7 is claimed, while quest 8 has no
  // entry, yields -1 and stays in the list as not begun.
  constexpr int32_t kNotBegun = -1;
  return Festival().Quests().ValueOr(quest, kNotBegun) == 0;
}

// Hides the view when the count is 0, so a row that brings or costs just one kind of flower shows
// one picture. The array is the usual reward triple: kind, item, count.
void ShowFlowers(GiftView& view, int32_t item, int32_t count) {
  view.SetShown(count > 0);
  const int32_t reward[] = {reward::kItem, item, count};
  view.ShowGift(reward);
}

// Collects the ids of a table in ascending order, so that the rows on screen don't depend on the
// order in which the table is walked.
template <class Info>
std::vector<int32_t> IdsOf() {
  std::vector<int32_t> ids;
  for (const Info& row : Info::mapInfo) ids.push_back(row.id);
  std::ranges::sort(ids);
  return ids;
}

// Drops claimed quests and puts those with a reward waiting on top. False sorts before true, so
// the key is `!IsFinished`, then the id: if 2 and 3 are finished and 1 is not, the order is 2, 3,
// 1.
std::vector<int32_t> OpenQuests() {
  std::vector<int32_t> quests = IdsOf<EventApricotBlossomQuestInfo>();
  std::erase_if(quests, IsClaimedQuest);
  std::ranges::sort(quests, {}, [](int32_t quest) { return std::pair(!IsFinished(quest), quest); });
  return quests;
}

// Those for petals come first.
std::vector<BlossomTrade> Trades() {
  std::vector<BlossomTrade> trades;
  // Shared by both tables, which differ in the currency, the price field and the map of exchanges
  // done. A row without rewards is skipped, since Reward[0] is read next; further rewards of a row
  // are not shown. What is left never falls below 0: a limit of 5 with 7 done gives 0.
  const auto add = [&](const auto& row, int32_t item, int32_t price, const SyncIntMap& done) {
    if (row.Reward.empty()) return;
    const tables::Ints reward = row.Reward[0];
    trades.push_back({.id = row.id,
                      .item = item,
                      .price = price,
                      .left = std::max(0, row.Limit - done.ValueOr(row.id, 0)),
                      .reward = {reward.begin(), reward.size()}});
  };
  for (const int32_t id : IdsOf<tables::ExchangePetalShopInfo>()) {
    const auto& row = tables::ExchangePetalShopInfo::mapInfo.OrUnknown(id);
    add(row, kPetal, row.NeedPetal, Festival().ExchangedPetalPacks());
  }
  // Exchanges for blossoms are counted in a map of their own, so an id has a meaning only together
  // with its item. Keep the right map beside the right table.
  for (const int32_t id : IdsOf<tables::ExchangeBlossomShopInfo>()) {
    const auto& row = tables::ExchangeBlossomShopInfo::mapInfo.OrUnknown(id);
    add(row, kBlossom, row.NeedBlossom, Festival().ExchangedBlossomPacks());
  }
  return trades;
}

// Answers quest claims, purchases and exchanges alike. It captures nothing, so it does not depend
// on the window still being there when the reply comes. A reply without success shows nothing
// here.
constexpr auto kShowRewards = [](const auto& reply) {
  if (reply->Success()) ShowRewards(reply->Reward);
};

}  // namespace

// --- Rows ---

void ApricotBlossomQuestRow::Show(int32_t questId) {
  const EventApricotBlossomQuestInfo& quest =
      EventApricotBlossomQuestInfo::mapInfo.OrUnknown(questId);
  const bool finished = IsFinished(questId);
  // A group name of 0 means that the quest has none. The label is switched both ways because a row
  // may have shown another quest before.
  questGroupName->SetShown(quest.GroupName != 0);
  if (quest.GroupName != 0) questGroupName->SetText(GameAssets::GetLocalizeText(quest.GroupName));
  questName->SetText(GameAssets::GetLocalizeText(quest.Name));
  // Progress may run past the goal, so it is capped for display: 7 of 5 reads "5/5".
  questDone->SetText(text::Format("{0}/{1}", std::min(Progress(questId), quest.NEED), quest.NEED));
  objReward->SetActive(finished);
  objNotFinished->SetActive(!finished);
  ShowFlowers(*petals, kPetal, quest.RewardPetal);
  ShowFlowers(*blossoms, kBlossom, quest.RewardBlossom);
}

void ApricotBlossomShopRow::Show(int32_t packId) {
  const PurchaseBlossomShopInfo& pack = PurchaseBlossomShopInfo::mapInfo.OrUnknown(packId);
  // Purchases left, at least 0, even if more were bought than the table now allows. The same
  // number feeds the label and locks the button.
  const int32_t left = std::max(0, pack.Limit - Festival().BoughtBlossomPacks().ValueOr(packId, 0));
  shopName->SetText(GameAssets::GetLocalizeText(pack.Name));
  boughtCount->SetText(texts::RemainingOf(left, pack.Limit));
  costCash->ShowPrice(resource::kCash, pack.NeedJade);
  ShowFlowers(*blossoms, kBlossom, pack.Blossom);
  ShowFlowers(*petals, kPetal, pack.Petal);
  buy->SetInteractable(left > 0);
}

// Draws from the prepared trade alone, without going back to the tables; Trades has already worked
// out the price and what is left.
void ApricotBlossomExchangeRow::Show(const BlossomTrade& trade) {
  reward->ShowGift(trade.reward);
  rewardName->SetText(UIHelper::GetRewardName(trade.reward));
  ShowFlowers(*costItem, trade.item, trade.price);
  exchangedCount->SetText(texts::ExchangesLeft(trade.left));
  exchange->SetInteractable(trade.left > 0);
}

// --- The window ---

void ApricotBlossomEventUI::Show() {
  // The last second of the errands still counts as picking. OnUIRefresh must use the same
  // comparison, or the window would change phase right after opening.
  picking_ = ServerNow() <= Festival().EventExpiredAt();
  tabs->Show(picking_ ? kQuests : kExchange);
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Activity().EventApricotBlossom()};
      },
      [this] { Refresh(); });
  // Draws the window once at the start; later changes of the event model come through the watch
  // above.
  Refresh();
}

void ApricotBlossomEventUI::Refresh() {
  // Has to come first: once the event is over the window closes, and nothing below may draw it any
  // more.
  if (CloseIfOver(*this, events::kApricotBlossom)) return;
  const models::EventApricotBlossom& event = Festival();
  flowerCount->ShowItem(kBlossom, event.Blossom());
  petalCount->ShowItem(kPetal, event.Petal());
  toggleQuest->SetActive(picking_);
  objNotifyExchange->SetActive(!picking_);
  // Counts down to the end of the phase that is running: first that of the errands, then that of
  // the exchange.
  timer->SetEnd(picking_ ? event.EventExpiredAt() : event.ExchangeExpiredAt());
  dailyTimer->SetEnd(event.NextDailyRewardAt());
  // Passes true because the data changed under a list that is already open. OnTabChanged passes
  // false, as the table then gets another list.
  ShowRows(true);
}

// Notices the end of the errands by the clock, since no change of the model needs to go with it.
// As long as the phase agrees with `picking_`, it returns at once and redraws nothing.
void ApricotBlossomEventUI::OnUIRefresh() {
  if (picking_ == (ServerNow() <= Festival().EventExpiredAt())) return;
  // The two flags are known to differ here, so turning it over gives the new phase without reading
  // the clock again. It must happen before Refresh, which picks timer and signs by it.
  picking_ = !picking_;
  // Whoever is looking at the errands when they end is moved to the exchange; the other two tabs
  // stay open.
  if (!picking_ && tabs->Current() == kQuests) tabs->Show(kExchange);
  Refresh();
}

void ApricotBlossomEventUI::OnTabChanged(int tab) {
  // In the order of the Tab enum, because `tab` is the index. A new tab needs its title at the
  // same position.
  const std::string titles[] = {texts::BlossomQuestsTitle(), texts::BlossomShopTitle(),
                                texts::BlossomExchangeTitle()};
  tabName->SetText(titles[tab]);
  objDaily->SetActive(tab == kQuests);
  quests_.roomiest = trades_.roomiest = 150;
  packs_.roomiest = 230;
  // The three lists share one table view and one sign for emptiness, so just the list of the
  // chosen tab is bound, and ShowRows may fill it only afterwards.
  if (tab == kQuests) quests_.Bind(*m_tableView, *rowQuest, empty.Get());
  if (tab == kShop) packs_.Bind(*m_tableView, *rowShop, empty.Get());
  if (tab == kExchange) trades_.Bind(*m_tableView, *rowExchange, empty.Get());
  ShowRows(false);
}

// Goes by the strip's current tab, not by an argument. When OnTabChanged calls it, the strip must
// therefore already stand on the new tab, or a list that isn't bound would be filled.
void ApricotBlossomEventUI::ShowRows(bool keep) {
  if (tabs->Current() == kQuests) quests_.Show(OpenQuests(), keep);
  if (tabs->Current() == kShop) packs_.Show(IdsOf<PurchaseBlossomShopInfo>(), keep);
  if (tabs->Current() == kExchange) trades_.Show(Trades(), keep);
}

void ApricotBlossomEventUI::ShowRule() {
  constexpr float kWidth = 1000;
  ShowInfo(texts::Help(), texts::BlossomHelp(), text::Side::Start, kWidth);
}

// The list finds the quest id that belongs to the pressed row; the row itself keeps none.
void ApricotBlossomEventUI::GetQuestReward(ApricotBlossomQuestRow& row) {
  NET_GetApricotEventQuestReward(quests_.Of(row), kShowRewards);
}

void ApricotBlossomEventUI::BuyShop(ApricotBlossomShopRow& row) {
  const int32_t id = packs_.Of(row);
  // Sends the price along with the pack. It comes from the same table field that the row shows as
  // its cost.
  NET_PurchaseApricotShop(id, PurchaseBlossomShopInfo::mapInfo.OrUnknown(id).NeedJade,
                          kShowRewards);
}

void ApricotBlossomEventUI::Exchange(ApricotBlossomExchangeRow& row) {
  const BlossomTrade& trade = trades_.Of(row);
  // Petal and blossom exchanges have separate calls, and the id doesn't say which is meant, so the
  // trade's item decides.
  if (trade.item == kPetal) return NET_ExchangePetalFlower(trade.id, kShowRewards);
  NET_ExchangeTetFlower(trade.id, kShowRewards);
}
