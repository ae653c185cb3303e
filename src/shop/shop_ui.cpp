/*
 * Runs the shop window, whose six tabs are served by four groups. TabStrip reports a tab to
 * OnTabChanged, which sets the title, loads the list if the tab has fixed prices, and switches the
 * groups on or off. Special offers, upgrades and resources share ShopTabSystem and differ only in
 * the ids given to it. Buying goes from a cell's ShopId through BuyShopItemUI to the request, and
 * the reply's rewards are shown.
 */
#include "shop/shop_ui.h"

#include <fmt/format.h>

#include "calls/shops.h"
#include "data/player/player.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/rules/rewards.h"
#include "framework/common_ui/buy_shop_item_ui.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/windows.h"
#include "messages/shops.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/draw/sprite.h"
#include "tables/shops.h"
#include "texts/common.h"
#include "texts/shop.h"

UI_BIND(ShopItemCell, itemName, itemDescription, itemCash, item)
UI_BIND(ShopItemRow, cells)
UI_BIND(ShopTabSystem, m_tableView, m_cellTemplate, threes, BuyItemCell)
UI_BIND(ShopUI, title, tabs, tabSaleOff, tabMarket, tabMerchant, tabSystem, OnTabChanged, Close)

static bool RegisterTab(const char* name, ShopUI::Tab tab) {
  // The tab is captured by value, since the function is called long after RegisterTab has
  // returned.
  return RegisterWindow(name, [tab] { OpenScreen<ShopUI>(&ShopUI::ShowTab, tab); });
}
// Initialising this constant is what registers the windows. The chain stops at the first
// registration that returns false.
static const bool kWindows = RegisterTab("ShopUI.special", ShopUI::kSpecial) &&
                             RegisterTab("ShopUI.upgrade", ShopUI::kUpgrade) &&
                             RegisterTab("ShopUI.resources", ShopUI::kResource) &&
                             RegisterTab("ShopUI.market", ShopUI::kMarket);

void ShopItemCell::ShowItemShop(int32_t shopId) {
  // Kept for BuyItemCell, which knows the offer only by its cell.
  ShopId = shopId;
  const tables::ShopInfo& offer = tables::ShopInfo::mapInfo.OrUnknown(shopId);
  itemName->SetText(GameAssets::GetLocalizeText(offer.Name));
  itemDescription->SetText(GameAssets::GetLocalizeText(offer.Des));
  itemCash->ShowPrice(resource::kCash, offer.Cash);
  const tables::Ints reward = offer.Reward.empty() ? tables::Ints() : offer.Reward[0];
  if (reward.size() < 3) return;
  if (reward[0] == reward::kResource) item->ShowResource(reward[1], reward[2]);
  if (reward[0] == reward::kItem) item->ShowItem(reward[1], reward[2]);
  // A chest of gold is more than its coins.
  if (const draw::Sprite* own = draw::FindSprite(fmt::format("offer{}", shopId))) {
    item->Icon->SetSprite(own);
  }
}

void ShopTabSystem::OnCreated() {
  offers_.SetThrees(*threes);
  offers_.Bind(*m_tableView, *m_cellTemplate,
               [](ShopItemCell& cell, int32_t shopId) { cell.ShowItemShop(shopId); });
  // A change in the player's game data draws the same offers again; the list itself stays as
  // Refresh last set it.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Game()}; },
      [this] { offers_.Show(offers_.Items(), true); });
}

void ShopTabSystem::BuyItemCell(ShopItemCell& cell) {
  // Copies the id rather than the cell, which may show another offer by the time the player
  // answers.
  const auto buy = [id = cell.ShopId](BuyShopItemUI& question, int32_t count, int32_t cash) {
    NET_BuyShopItem(id, count, cash, CloseOnSuccess(question, [](const auto& reply) {
                      ShowRewards(reply->Reward);
                    }));
  };
  OpenScreen<BuyShopItemUI>(cell.ShopId, buy);
}

// --- The window ---

void ShopUI::OnTabChanged(int tab) {
  // Indexed by ShopUI::Tab, so the order must match the enum: kMarket is 4 and takes the fifth
  // title. A new tab needs its title at the same place, and tab must lie within the array.
  constexpr const ClientText<0>* kTitles[] = {&texts::SaleTitle,         &texts::SpecialOffersTitle,
                                              &texts::UpgradeLevelTitle, &texts::ResourcesTitle,
                                              &texts::MarketBuyTitle,    &texts::MarketTitle};
  title->SetText((*kTitles[tab])());
  if (tab == kSpecial) tabSystem->Refresh(DataHelper::ShopSpecialItems());
  if (tab == kUpgrade) tabSystem->Refresh(DataHelper::ShopUpgradeItems());
  if (tab == kResource) tabSystem->Refresh(DataHelper::ShopResourceItems());
  // Moving between two of these three tabs leaves the group switched on, so only the Refresh above
  // changes what it lists.
  const bool system = tab == kSpecial || tab == kUpgrade || tab == kResource;
  tabSaleOff->Switch(tab == kSaleOff);
  tabSystem->Switch(system);
  tabMarket->Switch(tab == kMarket);
  tabMerchant->Switch(tab == kMerchant);
}

void ShopUI::OnUIRemoved() {
  tabMarket->Clean();
  tabMerchant->Clean();
}
