/*
 * Drives the market tab and the sale dialog of the shop against a courier that the test answers by
 * hand. A call on the tab leaves a request behind, and the page number and the rows change when
 * the answer comes. The tests therefore play through answers, refusals and lost requests in turn.
 * The last one opens the dialog of every sale in the tables and measures its text.
 */
#include "shop/market.h"

#include <gtest/gtest.h>

#include "data/player/player.h"
#include "models/inventory.h"
#include "platform/text/sample_fonts.h"
#include "realm/messages/shops.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "shop/shop_tab_sale_off.h"
#include "shop/shop_ui.h"
#include "support/feature_fixture.h"
#include "tables/equipment.h"
#include "tables/shops.h"

namespace {

struct Market : FeatureFixture {
  Market() { Fill(Player().Game(), realm::Game{.Level = 10}); }

  // The first page has been asked for when this returns but not yet answered, so a test begins
  // with its own answer.
  ShopTabMarket& Open() {
    auto* shop = ui_->OpenNow<ShopUI>(&ShopUI::ShowTab, ShopUI::kMarket);
    Frames(2);
    return static_cast<ShopTabMarket&>(*shop->tabMarket);
  }
  // A page of a board of so many offers.
  static realm::FetchFromMarketResponse Page(int32_t offers, int32_t board) {
    // The offers of a page are copies of one record, since the tests look at how many there are.
    const realm::TradeRecord offer{.Id = 1, .Price = 20, .Equip = {.Id = 1, .EquipId = 31}};
    // The number of pages comes from the board, at six offers a page: 7 make two pages, 20 make
    // four, and 0 are shown as dashes.
    return {.ListRecord = std::vector(static_cast<size_t>(offers), offer),
            .KindSummary = std::vector<int32_t>(10, board),
            .BoardSize = board,
            .GroupSummary = std::vector<int32_t>(6, board)};
  }
};

}  // namespace

TEST_F(Market, PagesAreTurnedByAnswers) {
  ShopTabMarket& market = Open();
  courier.Answer(Page(6, 7));
  EXPECT_EQ(market.pager->pageText->Text(), "1/2");
  // The number turns with the answer and not with the tap. When the request is lost, page one
  // stays and the same tap can be made again.
  market.NextPage();
  courier.asked.clear();  // with the connection
  EXPECT_EQ(market.pager->pageText->Text(), "1/2");
  market.NextPage();
  courier.Answer(Page(1, 7));
  EXPECT_EQ(market.pager->pageText->Text(), "2/2");
  // A row holds two offers: one offer still needs a row, and six need three.
  EXPECT_EQ(market.GetNumberOfRowsForTableView(*market.m_tableView), 1);
  market.NextPage();
  EXPECT_TRUE(courier.asked.empty()) << "there is no third";
  market.PrevPage();
  courier.Answer(Page(6, 7));
  EXPECT_EQ(market.pager->pageText->Text(), "1/2");
  market.NextPage();
  // Page two comes back empty because the board has shrunk to 6. The market then asks for the page
  // that is now the last, and the second answer fills it.
  courier.Answer(Page(0, 6));
  courier.Answer(Page(6, 6));
  EXPECT_EQ(market.pager->pageText->Text(), "1/1") << "its only offer has been bought";
  EXPECT_EQ(market.GetNumberOfRowsForTableView(*market.m_tableView), 3);
  market.RefreshCurrent();
  courier.Answer(Page(0, 0));
  EXPECT_EQ(market.pager->pageText->Text(), "--/--");
  EXPECT_TRUE(market.empty->GetObject().IsActiveSelf());
}

TEST_F(Market, OtherOffersBeginAtTheirFirstPageAlsoAfterALostLine) {
  ShopTabMarket& market = Open();
  courier.Answer(Page(6, 20));
  market.NextPage();
  courier.Answer(Page(6, 20));
  // The change of tab must put the page back to one at once, not when its answer comes, or the
  // refresh would ask for page two of the new offers.
  market.tabToggles[2]->SetOn(true);
  courier.asked.clear();  // with the connection
  market.RefreshCurrent();
  courier.Answer(Page(6, 20));
  EXPECT_EQ(market.pager->pageText->Text(), "1/4");
}

TEST_F(Market, OfAPageThatCouldNotBeFetchedNothingIsShown) {
  ShopTabMarket& market = Open();
  courier.Answer(Page(6, 7));
  market.RefreshCurrent();
  // The rows of the earlier answer are taken away, but the page number stays, so that it is known
  // what to ask for again.
  courier.Refuse();
  EXPECT_EQ(market.GetNumberOfRowsForTableView(*market.m_tableView), 0);
  EXPECT_FALSE(market.typeSummary[0]->GetObject().IsActiveSelf());
  EXPECT_TRUE(market.typeSummary[1]->GetObject().IsActiveSelf());
  EXPECT_EQ(market.pager->pageText->Text(), "1/2");
}

// The longest words are those of goods that he has many of.
TEST_F(Market, EveryBargainIsDescribedWithinItsFrame) {
  LoadSampleFonts();
  realm::Inventory inventory;
  for (const tables::ItemInfo& item : tables::ItemInfo::mapInfo) inventory.Items[item.id] = 987654;
  Fill(Player().Inventory(), inventory);
  for (const tables::SaleOffInfo& sale : tables::SaleOffInfo::mapInfo) {
    auto* question = ui_->OpenNow<ConfirmBuySaleOffUI>(sale.id, int64_t{sale.RealCash});
    Frames(3);
    const ui::Label& words = *question->itemUse;
    if (words.GetObject().IsActive()) {
      const Transform& lines = words.GetObject().Place();
      const Transform& paper = words.GetObject().Parent()->Place();
      // Each rectangle is in its own local space, so the corners of the text go through the world
      // into that of the paper.
      const Rect room = paper.LocalRect(), taken = lines.LocalRect();
      // Two corners of one side are enough, as height alone is compared.
      for (const Vec2 corner : {Vec2{taken.x, taken.y}, {taken.x, taken.y + taken.h}}) {
        const float at = paper.FromWorld(lines.ToWorld() * corner).y;
        EXPECT_GE(at, room.y) << sale.id << ": " << words.Text();
        EXPECT_LE(at, room.y + room.h) << sale.id << ": " << words.Text();
      }
    }
    question->Close();
    Frames(40);
  }
}
