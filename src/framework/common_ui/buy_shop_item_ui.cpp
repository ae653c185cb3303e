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

std::string UseOf(const RewardTuple& reward) {
  if (const int32_t hero = UIHelper::HeroOnCards(reward)) return UIHelper::UseOfCards(hero);
  return reward.size() < 2 || reward[0] != reward::kItem ? "" : UIHelper::UseOfGoods(reward[1]);
}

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
  std::string does = UseOf(goods_.reward);
  if (GetCostCash(2) > 2 * GetCostCash(1)) {
    does += (does.empty() ? "" : "\n") + texts::DearerEachTime();
  }
  use->SetShown(!does.empty());
  use->SetText(does);
  giftView->ShowGift(goods_.reward);
  goods_.reward = {};  // others' numbers
  const int32_t most = MostCount(goods_.most, kMostCost);
  btnBuy->SetInteractable(most > 0);
  inputCount->SetRange(std::min(most, 1), most);
  inputCount->SetSliderEnd(MostCount(most, std::min(Money(), kMostCost)));
  inputCount->SetValue(1);
  RefreshCount();
}

int32_t BuyShopItemUI::MostCount(int32_t limit, int64_t money) const {
  if (goods_.prices.empty()) return 0;
  int64_t low = 0, high = limit == kNoLimit ? std::numeric_limits<int32_t>::max() : limit;
  while (low < high) {
    const int64_t middle = (low + high + 1) / 2;
    if (GetCostCash(middle) <= money) {
      low = middle;
    } else {
      high = middle - 1;
    }
  }
  return static_cast<int32_t>(low);
}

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

int64_t BuyShopItemUI::Money() {
  IBuyShopItemDataSource& purse = goods_.purse ? *goods_.purse : *this;
  return purse.GetAvailableCash(goods_.resource);
}

void BuyShopItemUI::RefreshCount() {
  itemCash->ShowResourceCost(goods_.resource, GetCostCash(inputCount->Value()), Money());
}

void BuyShopItemUI::ConfirmBuy() {
  const int64_t count = inputCount->Value();
  if (count <= 0) return;
  const OnBuyItem buy = on_buy_item_;
  const int64_t cost = GetCostCash(count);
  const NamedPrice named(cost);
  buy(*this, static_cast<int32_t>(count), static_cast<int32_t>(cost));
}
