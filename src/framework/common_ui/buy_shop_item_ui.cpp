#include "framework/common_ui/buy_shop_item_ui.h"

#include <algorithm>
#include <limits>

#include "data/player/player_model.h"
#include "data/rules/resources.h"
#include "data/texts.h"
#include "framework/common_ui/dialog_anim.h"
#include "tables/shops.h"

UI_BIND(BuyShopItemUI, itemName, itemCash, giftView, inputCount, btnBuy, ConfirmBuy)

namespace {
constexpr int64_t kMostCost = std::numeric_limits<int32_t>::max();
}  // namespace

void BuyShopItemUI::OnCreated() {
  inputCount->change.Add(this, [this](int64_t) { RefreshCount(); });
}

void BuyShopItemUI::ShowBuyItem(int32_t shopId, OnBuyItem onBuyItem,
                                std::function<void()> onClose) {
  const tables::ShopInfo& shop = tables::ShopInfo::mapInfo[shopId];
  const tables::Ints reward = shop.Reward.empty() ? tables::Ints() : shop.Reward[0];
  ShowBuyItem(GameAssets::GetLocalizeText(shop.Name), {shop.Cash}, 0, resource::kCash, kNoLimit,
              *this, std::move(onBuyItem), std::move(onClose), {reward.begin(), reward.size()});
}

void BuyShopItemUI::ShowBuyItem(const std::string& name, std::vector<int32_t> unitCash,
                                int32_t startCashIdx, int32_t costType, int32_t maxAmount,
                                IBuyShopItemDataSource& source, OnBuyItem onBuyItem,
                                std::function<void()> onClose, RewardTuple reward) {
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  on_buy_item_ = std::move(onBuyItem);
  source_ = &source;
  cash_per_unit_ = std::move(unitCash);
  start_cash_ = std::max(startCashIdx, 0);
  cost_type_ = costType;
  itemName->SetText(name);
  giftView->ShowGift(reward);
  const int32_t most = MostCount(maxAmount);
  btnBuy->SetInteractable(most > 0);
  inputCount->SetRange(std::min(most, 1), most);
  inputCount->SetValue(1);
  RefreshCount();
}

// The price must fit into the request.
int32_t BuyShopItemUI::MostCount(int32_t limit) const {
  if (cash_per_unit_.empty()) return 0;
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

int64_t BuyShopItemUI::GetCostCash(int64_t count) const {
  if (count <= 0 || cash_per_unit_.empty()) return 0;
  int64_t cost = 0;
  const auto size = static_cast<int64_t>(cash_per_unit_.size());
  int64_t at = start_cash_;
  for (; at < size - 1 && count > 0; ++at, --count) cost += cash_per_unit_[static_cast<size_t>(at)];
  return cost + count * cash_per_unit_.back();
}

int64_t BuyShopItemUI::GetAvailableCash(int32_t costType) {
  return PlayerModel::Instance().GetResourceAvailable(costType);
}

void BuyShopItemUI::RefreshCount() {
  itemCash->ShowResourceCost(cost_type_, GetCostCash(inputCount->Value()),
                             source_->GetAvailableCash(cost_type_));
}

void BuyShopItemUI::ConfirmBuy() {
  const int64_t count = inputCount->Value();
  if (count <= 0) return;
  const OnBuyItem buy = on_buy_item_;
  buy(static_cast<int32_t>(count), static_cast<int32_t>(GetCostCash(count)));
}
