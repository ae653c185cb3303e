/*
 * Fills a shop screen from the Goods passed to Open and sells from it. Open binds the table and
 * registers Refresh with a ModelWatch, which then redraws the player's coins, the timer and the
 * offers as the player's models change. A cell keeps just the id of its offer, so ShowBuyItem
 * finds the offer again by that id and opens the question how many. The answer goes through
 * goods_.buy together with a Bought, which shows the reward and closes the question on success.
 */
#include "framework/kit/coin_shop.h"

#include <algorithm>
#include <utility>

#include "data/player/player.h"
#include "data/rules/stock.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/guild.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/text/format.h"
#include "platform/ui/selectable.h"

UI_BIND(GuildShopCell, goods, numPurchaseAvailable, cost, item)
UI_BIND(GuildShopRow, cells)
UI_BIND(CoinShop, coins, timer, m_tableView, m_cellTemplate, threes, ShowBuyItem)

void GuildShopCell::Show(const CoinOffer& offer) {
  ShopId = offer.id;
  goods->SetText(offer.name);
  // Both negative values, kNoLimit and kNotForSale, hide the count. At 0 it stays visible as 0
  // while the cell is switched off below.
  numPurchaseAvailable->GetObject().Parent()->SetActive(offer.left >= 0);
  numPurchaseAvailable->SetText(text::Format("{0}", offer.left));
  GetObject().Get<ui::Selectable>()->SetInteractable(offer.CanBeBought());
  cost->ShowPrice(offer.resource, offer.price);
  item->ShowGift(offer.reward);
}

void CoinShop::Open(Goods goods) {
  goods_ = std::move(goods);
  if (threes) offers_.SetThrees(*threes);
  offers_.Bind(*m_tableView, *m_cellTemplate,
               [](GuildShopCell& cell, const CoinOffer& offer) { cell.Show(offer); });
  // Open doesn't call Refresh itself: Watch marks its entry as changed, so the first redraw comes
  // with a later frame. goods_ must be set by then.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Game(), &player.Communication(), &player.Battle(),
                                   &player.Activity(), &player.Inventory()};
      },
      [this] { Refresh(); });
}

void CoinShop::Refresh() {
  const PlayerState& player = Player();
  coins->ShowResource(goods_.coin, stock::GetResourceAvailable(goods_.coin, player));
  if (timer) timer->SetEnd(player.Game().NextMidnightAt());
  // The second argument is false while offers_ holds nothing, as on the first fill, and true once
  // it has items.
  offers_.Show(goods_.offers(), !offers_.Items().empty());
}

void CoinShop::ShowBuyItem(GuildShopCell& shopItem) {
  const auto found = std::ranges::find(offers_.Items(), shopItem.ShopId, &CoinOffer::id);
  // The offers may have been replaced since the cell was filled, so the id may be gone or its
  // limit used up.
  if (found == offers_.Items().end() || !found->CanBeBought()) return;
  const CoinOffer& offer = *found;
  OpenScreen<BuyShopItemUI>(
      BuyShopItemUI::Goods{.name = offer.name,
                           .reward = offer.reward,
                           .resource = offer.resource,
                           .prices = {offer.price},
                           .most = offer.left},
      [offer, buy = goods_.buy](BuyShopItemUI& question, int32_t count, int32_t cost) {
        // offer and buy are copies, because a Refresh behind the open question replaces the items
        // that found points into.
        buy(offer, count, cost, Bought{Ref(&question)});
      });
}

void CoinShop::Bought::Done(const Shared<const models::Gift>& reward) const {
  ShowRewards(reward);
  // The question may have gone before the answer came; the reward is shown all the same.
  if (question) question->Close();
}
