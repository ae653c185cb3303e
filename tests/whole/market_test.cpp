#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "calls/shops.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/opening.h"
#include "messages/shops.h"
#include "models/activity.h"
#include "platform/view/look.h"
#include "shop/market.h"
#include "shop/shop_ui.h"

// Who sells what he has bought there earns nothing by it, whatever he asks.
TEST(Market, PaysNoMoreThanItAsks) {
  constexpr int32_t kOffer = 5004;
  constexpr float kDay = 86400;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  int32_t price = 0;
  NET_FetchMarket(0, 0, 0, 100, [&price](const auto& reply) {
    for (const auto& offer : *reply->ListRecord) {
      if (offer.Id() == kOffer) price = offer.Price();
    }
  });
  ASSERT_TRUE(player.RunUntil([&price] { return price > 0; }));
  const auto& pieces = Player().Inventory().Equips();
  const size_t before = pieces.size();
  NET_BuyFromMarket(kOffer, "", price, 0, {}, false);
  ASSERT_TRUE(player.RunUntil([&] { return pieces.size() > before; }));
  int32_t bought = 0;
  for (const auto& [id, piece] : pieces) bought = std::max(bought, id);
  const auto& offered = Player().Trade().Records();
  const size_t others = offered.size();
  NET_AddToMarket(bought, 2 * price);
  ASSERT_TRUE(player.RunUntil([&] { return offered.size() > others; }));
  player.Sleep(kDay + 60);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(player.RunUntil([&] { return offered.size() <= others; }));
  bool back = false;
  for (const auto& [id, letter] : Player().Inbox().Inbox_()) back |= !letter.Equips().empty();
  EXPECT_TRUE(back) << "nobody has bought it";
}

// Nothing else would ask for it again.
TEST(Market, ShowsAPageThatWasLostWithTheLine) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  realm.Tell("at 37 cut");
  OpenScreen<ShopUI>(&ShopUI::ShowTab, ShopUI::kMarket);
  ASSERT_TRUE(player.RunUntil([] { return LaunchPlayer::Message() != nullptr; }));
  player.AnswerWhatIsShown();
  const auto* shop = static_cast<ShopUI*>(GameUI::Instance().GetLoadedUI("UI/ShopUI"));
  ASSERT_NE(shop, nullptr);
  const TableView& offers = *static_cast<ShopTabMarket&>(*shop->tabMarket).m_tableView;
  EXPECT_TRUE(player.RunUntil([&offers] { return !offers.isEmpty(); }));
}

TEST(LuckyDraw, ChangesItsGiftsWhenTheTimeIsUp) {
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::Jackpot& draw = Player().Activity().Jackpot();
  NET_FetchJackpot([](bool) {});
  ASSERT_TRUE(player.RunUntil([&draw] { return draw.Rewards().Length() > 0; }));
  int32_t cards = 0;  // the page of cards says that some come from here
  for (const models::Gift& gift : draw.Rewards()) cards += gift.Cards().empty() ? 0 : 1;
  EXPECT_GT(cards, 0);
  const int64_t soon = ServerNow() + 3;
  realm.Tell(
      fmt::format(R"(player 100001 {{"Activity": {{"Jackpot": {{"NextRefreshAt": {}}}}}}})", soon));
  ASSERT_TRUE(player.RunUntil([&] { return draw.NextRefreshAt() == soon; }));
  EXPECT_TRUE(player.RunUntil([&] { return draw.NextRefreshAt() > soon; }));
}
