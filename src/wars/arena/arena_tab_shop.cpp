/*
 * Connects the arena's shop table and its buying call to the general coin shop. Each table row
 * becomes an offer that takes the player's purchases of the day into account, and a purchase comes
 * back through Buy with the shop's own callback.
 */
#include "wars/arena/arena_tab_shop.h"

#include "calls/arena.h"
#include "data/rules/arena.h"
#include "data/rules/resources.h"
#include "data/texts.h"
#include "messages/arena.h"
#include "tables/battles.h"

UI_BIND(ArenaTabShop, shop)

namespace {

CoinOffer OfferOf(const tables::ArenaShopInfo& row) {
  const int32_t bought = DataHelper::GetDailyBoughtArenaItem(row.id);
  return {.id = row.id,
          .name = GameAssets::GetLocalizeText(row.Name),
          .resource = row.NeedResType,
          .price = row.NeedResQuantity,
          .left = CoinOffer::Left(row.Max, bought),
          .reward = {row.Reward.begin(), row.Reward.size()}};
}

void Buy(const CoinOffer& offer, int32_t count, int32_t cost, const CoinShop::Bought& bought) {
  // Only a price in cash is sent along; for any other resource the call gets 0.
  NET_ArenaBuyItem(offer.id, count, offer.resource == resource::kCash ? cost : 0, bought);
}

}  // namespace

void ArenaTabShop::OnSwitch(bool active) {
  // Opens the shop on the first activation only. An inactive switch returns before the exchange,
  // so it doesn't use up that first time.
  if (!active || std::exchange(opened_, true)) return;
  shop->Open({.coin = resource::kArenaCoins,
              .offers = [] { return CoinShop::OffersOf(tables::ArenaShopInfo::mapInfo, OfferOf); },
              .buy = Buy});
}
