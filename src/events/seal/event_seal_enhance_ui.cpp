/*
 * Runs the seal festival's window with its quest tab and its pack tab. EventSealEnhanceUI watches
 * the player's Activity, and its Refresh closes the window once the event is over or redraws the
 * tab in view. Each tab builds a fresh, sorted list from the models and hands it to its rows. The
 * row buttons find their entry through that list, send a request and show the rewards of a
 * successful reply; they change no model themselves.
 */
#include "events/seal/event_seal_enhance_ui.h"

#include <algorithm>

#include "calls/events.h"
#include "calls/quests.h"
#include "data/player/player.h"
#include "data/rules/events.h"
#include "data/rules/quests.h"
#include "data/rules/resources.h"
#include "data/texts.h"
#include "events/festival_parts.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/story_texts.h"
#include "framework/ui_helper.h"
#include "messages/events.h"
#include "messages/quests.h"
#include "models/activity.h"
#include "models/events.h"
#include "models/mail.h"
#include "models/quests.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/quests.h"
#include "tables/shops.h"
#include "texts/events.h"

UI_BIND(EventSealQuestRow, questName, description, progress, rewardViews, objGetReward,
        objNotFinished)
UI_BIND(EventSealTabMain, eventTimer, m_tableView, m_cellTemplate, empty, GetRewards)
UI_BIND(EventSealShopRow, shopName, shopCount, costSaleOff, rewardViews, costCash, objPaid,
        objFreeAvailable, objFreeReceived, buy)
UI_BIND(EventSealTabShop, eventTimer, eventInfo, m_tableView, m_cellTemplate, BuyShop)
UI_BIND(EventSealEnhanceUI, tabs, tabMain, tabShop, objNotifyShop, Close)

using tables::ShopSealEventInfo;

namespace {

constexpr int32_t kDailyPack = 1;  // the free one

const models::EventEnhanceSeal& Festival() {
  return Player().Activity().EventEnhanceSeal();
}

bool IsFinished(const models::Quest& quest) {
  return quest.Done() >= quest.Need();
}

}  // namespace

// --- Quests ---

void EventSealQuestRow::Show(const models::Quest& quest) {
  const tables::QuestInfo& info = tables::QuestInfo::mapInfo.OrUnknown(quest.QuestId());
  questName->SetText(GameAssets::GetLocalizeText(info.Name));
  description->SetText(UIHelper::GetSealEventQuestDesc(quest));
  progress->SetText(text::Format("{0}/{1}", quest.Done(), quest.Need()));
  objGetReward->SetActive(IsFinished(quest));
  objNotFinished->SetActive(!IsFinished(quest));
  rewardViews->Show(info.Reward);
}

void EventSealTabMain::OnCreated() {
  listQuestActions.roomiest = 230;
  listQuestActions.Bind(
      *m_tableView, *m_cellTemplate,
      [](EventSealQuestRow& row, const auto& quest) { row.Show(*quest); }, empty.Get());
}

void EventSealTabMain::Refresh() {
  eventTimer->SetEnd(Festival().ExpiredAt());
  std::vector<Shared<const models::Quest>> quests;
  for (const auto& [group, quest] : Player().Activity().QuestDaily().ActiveGroups()) {
    // Quests without a table row are left out, as are those with another action than enchanting.
    const auto* info = tables::QuestInfo::mapInfo.Find(quest.QuestId());
    if (info != nullptr && info->Action == quest_action::kEnchanting) quests.emplace_back(quest);
  }
  // False sorts before true, so the negated test puts finished quests first, and the id orders
  // each half: finished 9 comes before unfinished 3.
  std::ranges::sort(quests, {}, [](const auto& quest) {
    return std::pair(!IsFinished(*quest), quest->QuestId());
  });
  listQuestActions.Show(std::move(quests), true);
}

void EventSealTabMain::GetRewards(EventSealQuestRow& row) {
  // The row leads to its quest in the list, and the table supplies the line, group and id that the
  // request needs.
  const tables::QuestInfo& quest =
      tables::QuestInfo::mapInfo.OrUnknown(listQuestActions.Of(row)->QuestId());
  NET_GetQuestReward(quest.Line, quest.Group, quest.id, [](const auto& reply) {
    if (reply->Success()) ShowRewards(reply->Reward);
  });
}

// --- Packs ---

void EventSealShopRow::Show(int32_t packId) {
  // Either lookup may find nothing. Without price data, price, former price and limit all count as
  // 0; the shop tab lists only packs that have it.
  const auto* pack = Festival().InfoPacks().Find(packId);
  const auto* gift = Festival().GiftPacks().Find(packId);
  const int32_t bought = Festival().BoughtPacks().ValueOr(packId, 0);
  const int32_t price = pack ? pack->RealCash() : 0;
  const int32_t before = pack ? pack->OriginalCash() : 0;
  const int32_t limit = pack ? pack->Max() : 0;
  const bool free = price == 0;
  // The daily pack goes by a flag that is true while its reward can still be taken, hence the
  // negation. Other packs count as received after one purchase.
  const bool received = packId == kDailyPack ? !Festival().DailyShopReward() : bought > 0;
  shopName->SetText(GameAssets::GetLocalizeText(ShopSealEventInfo::mapInfo.OrUnknown(packId).Des));
  objPaid->SetActive(!free);
  objFreeAvailable->SetActive(free && !received);
  objFreeReceived->SetActive(free && received);
  shopCount->GetObject().Parent()->SetActive(!free);
  shopCount->SetShown(limit > 0);
  // A limit of 5 with 2 bought leaves 3. A limit of 0 also leaves 0, which is why the button below
  // tests for it separately.
  const int32_t left = std::max(0, limit - bought);
  const std::string count = text::Format("{0}", left);
  shopCount->SetText(
      texts::RemainingOf(left > 0 ? UIHelper::Colored("gain", count) : count, limit));
  // A limit of 0 means that the number of purchases is not restricted.
  buy->SetInteractable(limit == 0 || left > 0);
  costCash->ShowPrice(resource::kCash, price);
  costSaleOff->GetObject().Parent()->SetActive(!free && price < before);
  // Guards the division. A price of 150 instead of 200 gives 50 * 100 / 200 = 25, and the 64-bit
  // start keeps the product from overflowing for large prices.
  if (before > 0) {
    costSaleOff->SetText(text::Format("-{0}%", (int64_t{before} - price) * 100 / before));
  }
  rewardViews->SetShown(gift != nullptr);
  if (gift != nullptr) rewardViews->Show(*gift);
}

void EventSealTabShop::OnCreated() {
  shopIds.Bind(*m_tableView, *m_cellTemplate);
  shopIds.roomiest = 172;
}

void EventSealTabShop::Refresh() {
  eventTimer->SetEnd(Festival().ExpiredAt());
  eventInfo->SetText(texts::SealEventInfo(Festival().BonusEnhancePercent()));
  std::vector<int32_t> packs;
  // A pack is offered only if its row does not hide it and the festival has a price for it.
  for (const ShopSealEventInfo& pack : ShopSealEventInfo::mapInfo) {
    const bool priced = Festival().InfoPacks().Find(pack.id) != nullptr;
    if (pack.Hide <= 0 && priced) packs.push_back(pack.id);
  }
  std::ranges::sort(packs);
  shopIds.Show(std::move(packs), true);
}

void EventSealTabShop::BuyShop(EventSealShopRow& row) {
  const int32_t pack = shopIds.Of(row);
  NET_EventSealBuyItem(pack, 1, ShopSealEventInfo::mapInfo.OrUnknown(pack).RealCash,
                       [](const auto& reply) {
                         if (reply->Success()) ShowRewards(reply->Reward);
                       });
}

// --- The window ---

void EventSealEnhanceUI::Show() {
  tabs->Show(kShop);
  // Activity holds both the festival and the daily quests, so watching this one object covers both
  // tabs.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Activity()}; },
      [this] { Refresh(); });
}

void EventSealEnhanceUI::Refresh() {
  // Has to come first: once the window is closing, nothing below should be drawn.
  if (CloseIfOver(*this, events::kEnhanceSeal)) return;
  // Set whichever tab is open, so the free daily pack is announced from the quest tab too.
  objNotifyShop->SetActive(Festival().DailyShopReward());
  // The tab out of view is skipped; its OnSwitch refreshes it when it becomes active.
  if (tabs->Current() == kMain) tabMain->Refresh();
  if (tabs->Current() == kShop) tabShop->Refresh();
}
