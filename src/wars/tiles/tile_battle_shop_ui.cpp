/*
 * Sells war items, either for a resource with a limited number of purchases or for cash. Show
 * keeps the source and watches the player's war state, so that each change leads to Refresh, which
 * fills the purses and all offers. A tap on a price goes through one of the two BuyShopItem
 * methods, which tell Buy how to work out the current price, and Buy opens the question about the
 * amount. Prices rise along a ladder with the number already bought, counted separately for
 * resource and cash.
 */
#include "wars/tiles/tile_battle_shop_ui.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/kit/running_number.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/common.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "platform/text/unicode.h"
#include "tables/guild.h"
#include "texts/wars.h"

UI_BIND(TileBattleShopItem, shopId, itemImage, itemName, itemDescription, limitBuyTimes, cashCost,
        resourceCost, btnBuyResource)
UI_BIND(TileBattleShopUI, shopItems, gold, food, point, cash, BuyShopItemLimit, BuyShopItemCash,
        Close)

using StringHelper::FormatNumberDecimal;
using tables::TileBattleShopInfo;

namespace {

// Beyond its end the ladder stays on the last step: with prices 10, 20, 40 and five bought, min(5,
// 2) gives step 2, so 40. An empty ladder gives -1, which is why PriceAt tests for that first.
int32_t StepAt(const tables::Ints& ladder, int32_t bought) {
  return std::min(bought, static_cast<int32_t>(ladder.size()) - 1);
}
int32_t PriceAt(const tables::Ints& ladder, int32_t bought) {
  return ladder.empty() ? 0 : ladder[static_cast<size_t>(StepAt(ladder, bought))];
}

int64_t Held(int32_t resource, const ITileBattleShopDataSource& source) {
  // Merit belongs to the war and comes from its source; other resources come from the player's
  // stock.
  return resource == resource::kMerit ? source.CongHuan() : stock::GetResourceAvailable(resource);
}

}  // namespace

void TileBattleShopItem::Show(int32_t resBoughtTimes, int32_t cashBoughtTimes,
                              IBuyShopItemDataSource& dataSource) {
  const TileBattleShopInfo& offer = TileBattleShopInfo::mapInfo.OrUnknown(shopId);
  // A `Max` of 0 means no limit, so such an offer is never sold out.
  const bool sold_out = offer.Max > 0 && resBoughtTimes >= offer.Max;
  itemName->SetText(offer.Name);
  const int32_t price = PriceAt(offer.NeedResQuantity, resBoughtTimes);
  const int32_t next = PriceAt(offer.NeedResQuantity, resBoughtTimes + 1);
  const std::string does = GameAssets::GetLocalizeText(offer.Des);
  // The next price is announced only if it is higher and one more purchase will still be allowed
  // after this one. With prices 10, 20 and `Max` 2, that is so at none bought, but not at one.
  const bool climbs = next > price && resBoughtTimes + 1 < offer.Max;
  itemDescription->SetText(climbs ? does + " " + texts::PriceClimbs(FormatNumberDecimal(next))
                                  : does);
  itemImage->SetSprite(GameAssets::GetItemIcon(offer.Reward.ValueOr(1, 0)));
  limitBuyTimes->SetShown(offer.Max > 0);
  // Jade buys as many as one likes.
  limitBuyTimes->SetText(
      texts::BoughtFor(text::Lower(UIHelper::ResourceName(offer.NeedResType))) + " " +
      texts::BoughtTimes(sold_out ? "short" : "gain", resBoughtTimes, offer.Max));
  cashCost->SetText(FormatNumberDecimal(PriceAt(offer.CashPrice, cashBoughtTimes)));
  resourceCost->ShowResourceCost(offer.NeedResType, price,
                                 dataSource.GetAvailableCash(offer.NeedResType));
  // Only the resource button is locked; the limit doesn't count for cash.
  btnBuyResource->SetEnableButton(!sold_out);
}

void TileBattleShopUI::Show(ITileBattleShopDataSource& source) {
  // Only the address is kept, so the source has to live as long as this dialog uses it.
  dataSource = &source;
  ModelWatch::On(*this).Watch(
      [this](PlayerState&) { return ModelWatch::Objects{&dataSource->Own()}; },
      [this] { Refresh(); });
  // The watch reports later changes; this fills the dialog for the first time.
  Refresh();
}

void TileBattleShopUI::Refresh() {
  for (const auto& [label, resource] : {std::pair(gold, resource::kGold),
                                        {food, resource::kFood},
                                        {point, resource::kMerit},
                                        {cash, resource::kCash}}) {
    ShowNumber(*label, GetAvailableCash(resource));
  }
  for (const auto item : shopItems) {
    // An offer that the table lacks is hidden. It is still filled, from the entry that OrUnknown
    // gives.
    item->SetShown(TileBattleShopInfo::mapInfo.Contains(item->shopId));
    item->Show(DataHelper::GetBoughtItemResCount(item->shopId, *dataSource),
               DataHelper::GetBoughtItemCashCount(item->shopId, *dataSource), *this);
  }
}

int64_t TileBattleShopUI::GetAvailableCash(int32_t costType) {
  return Held(costType, *dataSource);
}

void TileBattleShopUI::BuyShopItemLimit(TileBattleShopItem& shopItem) {
  const TileBattleShopInfo& offer = TileBattleShopInfo::mapInfo.OrUnknown(shopItem.shopId);
  Buy(offer, [this, &offer]() -> Price {
    const int32_t bought = DataHelper::GetBoughtItemResCount(offer.id, *dataSource);
    // With `Max` 5 and 3 bought, up to 2 can be chosen. Without a limit the difference is 0 or
    // less, and max makes it one at a time.
    return {offer.NeedResType, offer.NeedResQuantity, bought, std::max(1, offer.Max - bought)};
  });
}

void TileBattleShopUI::BuyShopItemCash(TileBattleShopItem& shopItem) {
  constexpr int32_t kMostAtOnce = 10;
  const TileBattleShopInfo& offer = TileBattleShopInfo::mapInfo.OrUnknown(shopItem.shopId);
  Buy(offer, [this, &offer]() -> Price {
    const int32_t bought = DataHelper::GetBoughtItemCashCount(offer.id, *dataSource);
    // Cash has no limit in the table, so the number for one purchase is capped here.
    return {resource::kCash, offer.CashPrice, bought, kMostAtOnce};
  });
}

void TileBattleShopUI::Buy(const TileBattleShopInfo& offer,
                           const std::function<Price()>& price_now) {
  // The kind of resource is fixed when the question opens, while the amount and cost come from the
  // question when the player agrees.
  const auto buy = [this, id = offer.id, resource = price_now().resource](
                       BuyShopItemUI& question, int32_t count, int32_t cost) {
    const bool with_cash = resource == resource::kCash;
    // The request itself asks for missing cash.
    if (!with_cash && cost > 0 &&
        !UIHelper::CheckRequireResources(cost, GetAvailableCash(resource), resource, true)) {
      // The question stays open, so the player can choose a smaller amount.
      return;
    }
    const auto show = [this](const auto& reply) {
      ShowRewards(reply->Reward);
      Refresh();
    };
    // The cost is sent only for cash; a purchase with a resource sends 0. If the shop has been
    // closed before the answer comes, WhileAlive skips the rewards and the refresh.
    dataSource->BuyItem(id, count, with_cash ? cost : 0,
                        CloseOnSuccess(question, WhileAlive(this, show)));
  };
  // A function rather than a fixed value, so that each call reads the number bought and the price
  // anew. `bought` is the step on the ladder, not the true count: after five purchases on three
  // steps it is 2.
  const auto goods_now = [this, &offer, price_now] {
    const Price price = price_now();
    return BuyShopItemUI::Goods{
        .name = std::string(offer.Name),
        .reward = {offer.Reward.begin(), std::min<size_t>(offer.Reward.size(), 3)},
        .resource = price.resource,
        .prices = {price.ladder.begin(), price.ladder.end()},
        .bought = StepAt(price.ladder, price.bought),
        .most = price.most,
        .purse = this};
  };
  OpenScreen<BuyShopItemUI>(ClosesWith(this), goods_now, buy);
}
