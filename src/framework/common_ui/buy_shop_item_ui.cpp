/*
 * Asks how many pieces of an offer to buy and hands the number and the whole price to a callback.
 * The Show overloads end in the one that takes Goods, which limits the entry and draws; later
 * choices of the player pass through RefreshCount. An offer given as a function is asked again on
 * refresh, so that the price follows what has been bought.
 */
#include "framework/common_ui/buy_shop_item_ui.h"

#include <algorithm>
#include <limits>

#include "data/rules/resources.h"
#include "data/rules/rewards.h"
#include "data/rules/stock.h"
#include "data/texts.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "platform/core/object.h"
#include "tables/shops.h"
#include "texts/common.h"

UI_BIND(BuyShopItemUI, itemName, use, itemCash, giftView, inputCount, btnBuy, ConfirmBuy)

namespace {
constexpr int64_t kMostCost = std::numeric_limits<int32_t>::max();  // that a request can name

}  // namespace

void BuyShopItemUI::OnCreated() {
  inputCount->change.Add(this, [this](int64_t) { RefreshCount(); });
}

void BuyShopItemUI::Show(int32_t shopId, OnBuyItem onBuyItem) {
  const tables::ShopInfo& shop = tables::ShopInfo::mapInfo.OrUnknown(shopId);
  const tables::Ints reward = shop.Reward.empty() ? tables::Ints() : shop.Reward[0];
  Show({.name = GameAssets::GetLocalizeText(shop.Name),
        .reward = {reward.begin(), reward.size()},
        .resource = resource::kCash,
        .prices = {shop.Cash}},
       std::move(onBuyItem));
}

void BuyShopItemUI::Show(Goods goods, OnBuyItem onBuyItem) {
  on_buy_item_ = std::move(onBuyItem);
  goods_ = std::move(goods);
  itemName->SetText(goods_.name);
  const RewardTuple brings = std::exchange(goods_.reward, {});  // others' numbers
  std::string does;
  if (brings.size() > 1 && brings[0] == reward::kItem) does = UIHelper::UseOfGoods(brings[1]);
  // With prices {10, 15} two pieces cost 25, more than twice 10, so the hint appears; with {10}
  // alone it doesn't.
  if (GetCostCash(2) > 2 * GetCostCash(1)) {
    does += (does.empty() ? "" : "\n") + texts::DearerEachTime();
  }
  use->SetShown(!does.empty());
  use->SetText(does);
  giftView->ShowGift(brings);
  const int32_t most = MostCount(goods_.most);
  btnBuy->SetInteractable(most > 0);
  // With nothing to buy the range is 0 to 0, and ConfirmBuy stops at that 0.
  inputCount->SetRange(std::min(most, 1), most);
  inputCount->SetValue(1);
  RefreshCount();
}

void BuyShopItemUI::Show(std::function<Goods()> offer, OnBuyItem onBuyItem) {
  offer_ = std::move(offer);
  Show(offer_(), std::move(onBuyItem));
}

// The number that he has chosen stays.
void BuyShopItemUI::OnUIRefresh() {
  if (!offer_ || AwaitedAnswers > 0) return;
  Goods now = offer_();
  if (now.bought == goods_.bought && now.most == goods_.most) return;
  // Show sets the number back to 1, so it is kept here and put back within the new range.
  const int64_t count = inputCount->Value();
  Show(std::move(now), on_buy_item_);
  inputCount->SetValue(count);
  RefreshCount();
}

// Halves the range to find the largest count whose cost fits, which needs prices that aren't
// negative. The middle rounds up, so that low = middle makes progress. At 1,000,000,000 each and a
// limit of 10 it tries 5, 2 and 3 and returns 2.
int32_t BuyShopItemUI::MostCount(int32_t limit) const {
  if (goods_.prices.empty()) return 0;
  int64_t low = 0, high = limit == kNoLimit ? std::numeric_limits<int32_t>::max() : limit;
  while (low < high) {
    const int64_t middle = (low + high + 1) / 2;
    if (GetCostCash(middle) <= kMostCost) {
      low = middle;
    } else {
      high = middle - 1;
    }
  }
  return static_cast<int32_t>(low);
}

// With prices {10, 20, 30}, one piece bought and a count of 4, it is 20 + 3 * 30 = 110.
int64_t BuyShopItemUI::GetCostCash(int64_t count) const {
  if (count <= 0 || goods_.prices.empty()) return 0;
  int64_t cost = 0;
  const auto size = static_cast<int64_t>(goods_.prices.size());
  int64_t at = std::max(goods_.bought, 0);
  for (; at < size - 1 && count > 0; ++at, --count) cost += goods_.prices[static_cast<size_t>(at)];
  return cost + count * goods_.prices.back();
}

int64_t BuyShopItemUI::GetAvailableCash(int32_t costType) {
  return stock::GetResourceAvailable(costType);
}

void BuyShopItemUI::RefreshCount() {
  IBuyShopItemDataSource& purse = goods_.purse ? *goods_.purse : *this;
  const int64_t cost = GetCostCash(inputCount->Value());
  const int64_t owned = purse.GetAvailableCash(goods_.resource);
  itemCash->ShowResourceCost(goods_.resource, cost, owned);
  btnBuy->SetTooDear(cost > owned);
}

void BuyShopItemUI::ConfirmBuy() {
  const int64_t count = inputCount->Value();
  if (count <= 0) return;
  const OnBuyItem buy = on_buy_item_;
  const int64_t cost = GetCostCash(count);
  const NamedPrice named(cost);
  buy(*this, static_cast<int32_t>(count), static_cast<int32_t>(cost));
}
