/*
 * Lists the ways to open the shop, payment, VIP and event screens. Offers, sales and pieces to
 * sell are picked from the current data when a way is taken. The summons event differs from the
 * others: its data is fetched first, and its two further screens start from the event's own
 * screen.
 */
#include "app/driving/ways.h"
#include "data/player/player.h"
#include "data/rules/equipment.h"
#include "data/rules/events.h"
#include "data/rules/offers.h"
#include "events/anhhunghoitu/anh_hung_hoi_tu_event_ui.h"
#include "events/apricot/apricot_blossom_event_ui.h"
#include "events/chieuhien/chieu_hien_card_calendar_ui.h"
#include "events/chieuhien/chieu_hien_event_ui.h"
#include "events/chieuhien/chieu_hien_tabs.h"
#include "events/rewards/event_reward_ui.h"
#include "events/rewards/vip_tab.h"
#include "events/seal/event_seal_enhance_ui.h"
#include "framework/common_ui/buy_shop_item_ui.h"
#include "framework/opening.h"
#include "models/activity.h"
#include "models/inventory.h"
#include "session/requests/events.h"
#include "shop/market.h"
#include "shop/payment_ui.h"
#include "shop/shop_tab_sale_off.h"
#include "shop/shop_ui.h"
#include "shop/vip_ui.h"

namespace ways {
namespace {

int32_t AnOffer() {
  return DataHelper::ShopSpecialItems().at(0);
}

// Takes the first sale of the day; the loop stands in for a test whether the list is empty.
int32_t ASale() {
  for (const int32_t sale : Player().Activity().DailySaleOff().SaleOffListId()) return sale;
  throw Lack("nothing is on sale");
}

// The first piece in the order of the store, with no sorting by level. Seals lie in the same map
// and may be picked too.
DataHelper::EquipPtr SomethingToSell() {
  for (const auto& [id, piece] : Player().Inventory().Equips()) {
    return DataHelper::EquipPtr(piece);
  }
  throw Lack("the store has no equipment");
}

// The screen opens only from the reply, so it may not be there yet when this returns. After a
// failed reply it isn't opened here at all, and the ways that start from it have nothing to start
// from.
void OpenSummons() {
  NET_FetchChieuHien(
      0,
      [](bool success) {
        if (success) OpenScreen<ChieuHienEventUI>();
      },
      true);
}

}  // namespace

// VipUseItemUI is listed twice with different templates. The flag must agree with the template:
// true for VipUseExpItemUI, false for VipUseTimeItemUI.
Ways ShopWays() {
  constexpr int64_t kPrice = 100;
  return {
      To<ShopUI>(),
      To<BuyShopItemUI>(AnOffer, Nothing()),
      To<ConfirmBuySaleOffUI>(ASale, kPrice),
      To<ConfirmSellToMarketUI>(SomethingToSell, Ref<UIController>()),
      FromCastle("JackpotUI", "ShowJackpot"),
      To<PaymentUI>(),
      To<HungBaoCashExchangeUI>(),
      To<VipUI>(),
      To<VipUseItemUI>(Template{"VipUseExpItemUI"}, true),
      To<VipUseItemUI>(Template{"VipUseTimeItemUI"}, false),

      To<EventRewardUI>(-1),
      To<EventVipRewardUI>(),
      To<EventSealEnhanceUI>(),
      To<ApricotBlossomEventUI>(),
      To<AnhHungHoiTuEventUI>(),
      {"ChieuHienEventUI", OpenSummons},
      {"ChieuHienCardCalendarUI", ChieuHienCardCalendarUI::Open, "ChieuHienEventUI"},
      {"ChieuHienRewardBonusUI", [] { OpenScreen<ChieuHienRewardBonusUI>(); }, "ChieuHienEventUI"},
  };
}

}  // namespace ways
