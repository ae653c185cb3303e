/*
 * Shows discounted offers in three groups and asks before one is bought. A change in the watched
 * models runs ShopTabSaleOff::Refresh, which turns each sale list into Offer records and passes
 * them to its group. The group draws them in a pool of cells, and a cell's Index leads back to its
 * offer when it is chosen. A price of 0 travels along as "use the table's price" until
 * DataHelper::GetSaleOffInfo resolves it, so the confirming dialog receives a definite price.
 */
#include "shop/shop_tab_sale_off.h"

#include <algorithm>

#include "calls/shops.h"
#include "data/player/player.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/rules/rewards.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "messages/shops.h"
#include "models/activity.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "platform/ui/button.h"
#include "tables/shops.h"
#include "texts/shop.h"

UI_BIND(SaleOffItemCell, saleName, itemView, basePrice, saleoffPrice, saleoffPercent, press,
        objSold)
UI_BIND(ShopSaleOffGroup, refreshTimer, cell, cells, empty, SelectCell)
UI_BIND(ShopTabSaleOff, groupTimeLimit, groupDaily, groupWeekly)
UI_BIND(ConfirmBuySaleOffUI, itemCell, itemName, itemDescription, itemUse, Buy, Close)

namespace {

// Only the first reward of a sale is used. A sale without rewards gives an empty list, so callers
// check the size before they index it.
tables::Ints RewardOf(int32_t saleId) {
  const tables::SaleOffInfo& sale = tables::SaleOffInfo::mapInfo.OrUnknown(saleId);
  return sale.Reward.empty() ? tables::Ints() : sale.Reward[0];
}

}  // namespace

void SaleOffItemCell::Show(int saleIdx, int32_t saleId, int64_t priceOff, bool isSold) {
  Index = saleIdx;
  const tables::SaleOffInfo& info = tables::SaleOffInfo::mapInfo.OrUnknown(saleId);
  const tables::Ints reward = RewardOf(saleId);
  // Three numbers are needed: the first chooses between resource and item, the other two go to the
  // view.
  if (reward.size() > 2) {
    if (reward[0] == reward::kResource) {
      itemView->ShowResource(reward[1], reward[2]);
    } else {
      itemView->ShowItem(reward[1], reward[2]);
    }
  }
  if (saleName) saleName->SetText(UIHelper::GetGoodsName({reward.begin(), reward.size()}));
  const int32_t currency = info.UseHungBaoOrCash > 0 ? resource::kHungBao : resource::kCash;
  const DataHelper::Sale sale = DataHelper::GetSaleOffInfo(saleId, priceOff);
  // The old price comes from the table even when the server has sent its own new price.
  basePrice->ShowResource(currency, info.OriginalCash);
  saleoffPrice->ShowPrice(currency, sale.price);
  saleoffPercent->SetText(text::Format("-{0}%", sale.percent));
  // An offer whose price comes out as 0 cannot be pressed.
  if (auto* button = GetObject().Get<ui::Button>()) button->SetInteractable(sale.price > 0);
  if (press) press->SetActive(!isSold);
  if (objSold) objSold->SetActive(isSold);
}

// --- The groups ---

void ShopSaleOffGroup::Show(int64_t nextRefreshAt, std::vector<Offer> offers) {
  refreshTimer->SetEnd(nextRefreshAt);
  offers_ = std::move(offers);
  empty->SetActive(offers_.empty());
  // The pool starts with the template cell and only grows. Going from five offers to three hides
  // two cells, and they are used again when the list gets longer.
  while (cells_.size() < offers_.size()) {
    cells_.emplace_back(cell->GetObject().Clone(*cells).Get<SaleOffItemCell>());
  }
  for (size_t i = 0; i < cells_.size(); ++i) {
    cells_[i]->SetShown(i < offers_.size());
    if (i < offers_.size()) {
      cells_[i]->Show(static_cast<int>(i), offers_[i].id, offers_[i].price, offers_[i].sold);
    }
  }
}

void ShopSaleOffGroup::SelectCell(SaleOffItemCell& chosen) {
  // Index is the position that Show gave the cell, so it is valid for the offers_ of that same
  // call.
  const Offer offer = offers_[static_cast<size_t>(chosen.Index)];
  if (offer.sold) return;
  const int64_t price = DataHelper::GetSaleOffInfo(offer.id, offer.price).price;
  OpenScreen<ConfirmBuySaleOffUI>(offer.id, price);
}

void ShopTabSaleOff::OnSwitch(bool active) {
  if (!active) return;
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        const models::Activity& activity = player.Activity();
        return ModelWatch::Objects{&activity.HourlySaleOff(), &activity.DailySaleOff(),
                                   &activity.WeeklySaleOff(), &player.Game()};
      },
      [this] { Refresh(); });
}

void ShopTabSaleOff::Refresh() {
  const models::Activity& activity = Player().Activity();
  const auto show = [](ShopSaleOffGroup& group, const auto& sales, const auto& price) {
    std::vector<ShopSaleOffGroup::Offer> offers;
    int at = 0;
    for (const int32_t id : sales.SaleOffListId()) {
      // The place is counted before unknown ids are skipped, because prices are matched by
      // position in the full list. With ids 11, 12 and 13, where 12 is not in the table, 13 still
      // takes the price at place 2.
      const int place = at++;
      if (!tables::SaleOffInfo::mapInfo.Contains(id)) continue;
      const bool sold =
          std::ranges::find(sales.BoughtList(), id) != std::ranges::end(sales.BoughtList());
      offers.push_back({id, price(place), sold});
    }
    group.Show(sales.NextRefreshAt(), std::move(offers));
  };
  const auto& prices = activity.HourlySaleOff().SaleOffListPrice();
  // Only this group has a price list of its own. If that is shorter than the list of ids, the
  // remaining offers get 0 and so the table's price.
  show(*groupTimeLimit, activity.HourlySaleOff(),
       [&](int at) { return at < static_cast<int>(prices.size()) ? int64_t{prices[at]} : 0; });
  const auto by_table = [](int) { return int64_t{0}; };
  show(*groupDaily, activity.DailySaleOff(), by_table);
  show(*groupWeekly, activity.WeeklySaleOff(), by_table);
}

// --- The question ---

void ConfirmBuySaleOffUI::Show(int32_t saleId, int64_t price) {
  sale_ = saleId;
  price_ = price;
  // The cell only displays here, so it gets a dummy index and counts as not sold.
  itemCell->Show(0, saleId, price, false);
  const tables::Ints reward = RewardOf(saleId);
  // Only an item has a description and a use to show. Anything else gets the general sale title,
  // with the resource's name if the reward has one.
  const bool item = reward.size() > 1 && reward[0] == reward::kItem;
  if (item) {
    UIHelper::SetItemInfo(reward[1], {itemName.Get(), itemDescription.Get()});
    itemUse->SetText(UIHelper::UseOfGoods(reward[1]));
  } else {
    itemName->SetText(texts::SaleTitle());
    itemDescription->SetText(reward.size() > 1 ? UIHelper::ResourceName(reward[1]) : "");
    itemUse->SetShown(false);
  }
}

void ConfirmBuySaleOffUI::Buy() {
  const bool cash = tables::SaleOffInfo::mapInfo.OrUnknown(sale_).UseHungBaoOrCash == 0;
  const auto bought = [](const auto& reply) { ShowRewards(reply->Reward); };
  // A named local lives until Buy ends and so spans the request; an unnamed temporary would be
  // gone before it.
  const NamedPrice named(price_);
  NET_BuySaleOff(sale_, static_cast<int32_t>(price_), CloseOnSuccess(*this, bought), cash, true);
}
