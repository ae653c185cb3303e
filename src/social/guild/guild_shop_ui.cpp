/*
 * Fills a coin shop with what guild coins buy and passes each purchase on to the server. The
 * offers are built from the shop table and from what the player has bought today. The window
 * closes once he is in no guild.
 */
#include "social/guild/guild_shop_ui.h"

#include <algorithm>
#include <utility>

#include "calls/guild.h"
#include "data/rules/community.h"
#include "data/rules/resources.h"
#include "data/texts.h"
#include "messages/guild.h"
#include "social/guild/guild_view.h"
#include "tables/guild.h"

UI_BIND(GuildShopUI, shop, Close)

namespace {

std::vector<CoinOffer> Offers() {
  std::vector<const tables::LMShopInfo*> rows;
  for (const tables::LMShopInfo& row : tables::LMShopInfo::mapInfo) rows.push_back(&row);
  // Rows of the same priority are ordered by id, so their order is fixed whatever order the table
  // has them in.
  std::ranges::sort(rows, {}, [](const auto* row) { return std::pair(row->Priority, row->id); });
  return CoinShop::OffersOf(rows, [](const tables::LMShopInfo* row) {
    const int32_t bought = community::GetDailyBoughtGuildItem(row->id);
    // With a daily limit of 5 and 2 bought, 3 are left. More bought than the limit gives 0, not a
    // negative number. A limit of 0 means not for sale, not unlimited.
    return CoinOffer{.id = row->id,
                     .name = GameAssets::GetLocalizeText(row->Name),
                     .resource = resource::kGuildCoins,
                     .price = row->NeedXu,
                     .left = row->DailyLimit > 0 ? std::max(0, row->DailyLimit - bought)
                                                 : CoinOffer::kNotForSale,
                     .reward = {row->Reward.begin(), row->Reward.size()}};
  });
}

}  // namespace

void GuildShopUI::Show() {
  shop->Open({.coin = resource::kGuildCoins,
              .offers = Offers,
              .buy = [](const CoinOffer& offer, int32_t count, int32_t, CoinShop::Bought bought) {
                NET_GuildBuyShop(offer.id, count, bought);
              }});
  CloseWithoutGuild(*this);
}
