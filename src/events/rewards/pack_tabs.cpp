/*
 * Fills the tabs that sell a discounted pack. Each Refresh turns its own model into an Offer,
 * directly or through ShowUsual, and Show draws it and keeps its price in price_. BuySalePack pays
 * with that kept price, so Show must have run before a purchase makes sense. BoughtNames lets each
 * kind of pack pass its own names along with the purchase.
 */
#include "events/rewards/pack_tabs.h"

#include "data/rules/rewards.h"
#include "data/rules/stock.h"
#include "data/texts.h"
#include "framework/string_helper.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "tables/events.h"
#include "texts/events.h"

UI_BIND(EventPackTab, words, OriginalPrice, SalePercent, CostCash, Rewards, BtnBuy, BuySalePack)
UI_BIND(EventRewardTabGoldEquip)
UI_BIND(EventRewardTabLevel)
UI_BIND(EventRewardTabLevelSpecial, SaleOffMsg, RequireMsg)

using StringHelper::FormatNumberDecimal;

namespace {

// An event without a row gives an empty name, so callers need no check of their own.
std::string NameOf(int32_t event) {
  const auto* info = tables::EventInfo::mapInfo.Find(event);
  return info ? GameAssets::GetLocalizeText(info->Name) : "";
}

// Of the first piece; 0: there is none.
int32_t EquipmentLevel(const tables::IntLists& rewards) {
  constexpr int32_t kLevel = 3;
  for (const tables::Ints& reward : rewards) {
    // The size is tested first because both index 0 and index 3 are read; a reward of three
    // numbers or fewer is skipped even if it is equipment.
    if (reward.size() > kLevel && reward[0] == reward::kEquipment) return reward[kLevel];
  }
  return 0;
}

}  // namespace

void EventPackTab::Show(const Offer& offer) {
  // Kept for BuySalePack, so that the price asked is the one last drawn.
  price_ = offer.price;
  // A price of 0 or less keeps the button off even when the model allows buying.
  BtnBuy->SetEnableButton(offer.can_buy && offer.price > 0);
  const tables::IntLists rewards = RewardSet();
  Rewards->Show(rewards);
  const int32_t level = EquipmentLevel(rewards);
  words->SetText(level > 0 ? texts::PackWithEquipment(level) : texts::PackHolds());
  const bool cheaper = Info().BeforeSaleoff > 0;  // without a price before, than what?
  OriginalPrice->SetShown(cheaper);
  SalePercent->SetShown(cheaper);
  OriginalPrice->SetText(texts::OriginalPrice(FormatNumberDecimal(Info().BeforeSaleoff)));
  SalePercent->SetText(texts::SalePercent(FormatNumberDecimal(offer.sale_off)));
  CostCash->ShowPrice(Currency(), offer.price);
  CountTo(offer.end);
}

// Works for any model with CanBuy and ExpiredAt. The body stands in this .cpp, so the calls that
// instantiate it belong here too.
template <class Event>
void EventPackTab::ShowUsual(const Event& event) {
  Show({.can_buy = event.CanBuy() > 0,
        .end = EventTime(event.ExpiredAt()),
        .price = Info().NeedCash,
        .sale_off = Info().SaleoffPercent});
}

void EventPackTab::BuySalePack() {
  Buy(price_, BoughtNames());
}

void EventRewardTabGoldEquip::Refresh() {
  ShowUsual(Data<models::EventGoldEquip>());
}

void EventRewardTabLevel::Refresh() {
  ShowUsual(Data<models::EventLevel>());
}

EventRewardTab::Names EventRewardTabLevel::BoughtNames() const {
  return {fmt::format("purchase_pack_level_{}", Info().NeedLevel), "purchase_pack_level"};
}

// --- Level packs that depend on each other ---

void EventRewardTabLevelSpecial::Refresh() {
  const auto& event = Data<models::EventLevelSpecial>();
  const auto& pack = tables::LevelEventSpecialInfo::mapInfo.OrUnknown(event.SpecialEventId());
  const tables::EventInfo& info = Info();
  // Checked apart from the lookup above, which yields a row to read either way; a pack without a
  // real row cannot be bought.
  const bool known = tables::LevelEventSpecialInfo::mapInfo.Contains(event.SpecialEventId());
  const bool can_buy = known && event.CanBuy() > 0, sale = event.SaleOffActive() > 0;
  // At least 1, because the next step divides by it.
  const float full = static_cast<float>(std::max(1, info.BeforeSaleoff));
  // Discount of the pack's default price against the full one: 150 instead of 200 gives (1 - 0.75)
  // * 100 = 25. A default price above the full one would turn negative and is held at 0.
  const float usual =
      std::max(0.0f, (1 - static_cast<float>(pack.DefaultSaleOffCash) / full) * 100);
  // With the extra sale active, price and percentage both come from the event's row; otherwise
  // both follow the pack's default price. They have to switch together to match.
  Show({.can_buy = can_buy,
        .end = EventTime(event.ExpiredAt()),
        .price = sale ? info.NeedCash : pack.DefaultSaleOffCash,
        .sale_off = sale ? info.SaleoffPercent : static_cast<int64_t>(usual)});
  BtnBuy->SetShown(can_buy);
  RequireMsg->SetShown(!can_buy);
  RequireMsg->SetText(texts::NeedsPack(NameOf(pack.RequireShopEventId)));
  // The hint needs both another pack that unlocks the sale and a model that says it can still be
  // activated.
  SaleOffMsg->SetShown(pack.NeedSaleOffLevelEventId > 0 && event.CanActiveSaleOff() > 0);
  SaleOffMsg->SetText(texts::ExtraSale(FormatNumberDecimal(info.NeedCash), info.SaleoffPercent,
                                       NameOf(pack.NeedSaleOffLevelEventId)));
}

EventRewardTab::Names EventRewardTabLevelSpecial::BoughtNames() const {
  return {fmt::format("purchase_pack_level_special{}", Info().NeedLevel),
          "purchase_pack_level_special"};
}
