/*
 * Uses items and watches whether a request leaves at once or a dialog comes first. The player
 * starts with 60000 of at most 100000 gold, so there is room for only 40000 more.
 */
#include "items/inventory/item_use.h"

#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "tables/equipment.h"

namespace {

struct ItemUse : FeatureFixture {
  ItemUse() {
    realm::Game game;
    game.Resource.Gold = 60000;
    game.MaxResource.Gold = 100000;
    game.Turn = 340;
    Fill(Player().Game(), game);
  }
};

}  // namespace

TEST_F(ItemUse, AChestAsksFirstWhenPartOfItWouldBeLost) {
  constexpr int32_t kChestOfGold = 23, kMarches = 69;
  // True means that no request was sent within three frames. Older requests are cleared first so
  // that they can't be counted.
  const auto asks = [this](int32_t item, int32_t count) {
    courier.asked.clear();
    item_use::UseItem(item, count);
    Frames(3);
    return courier.asked.empty();
  };
  EXPECT_TRUE(asks(kChestOfGold, 1));
  EXPECT_FALSE(asks(kMarches, 1)) << "no store holds them, so none can be full";
}

TEST_F(ItemUse, PrivilegesBeginWithTheirFirstPoints) {
  constexpr int32_t kVipPoints = 1;
  const auto& items = tables::ItemInfo::mapInfo;
  // The item is looked up by its handler, so the test does not depend on a fixed id in the table.
  const auto item = std::find_if(items.begin(), items.end(), [](const tables::ItemInfo& each) {
    return each.UseHandler == kVipPoints && each.Usable > 0;
  });
  ASSERT_NE(item, items.end());
  PlayerModel::Renew();  // of whom nothing is known yet
  item_use::UseItem(item->id, 1);
  Frames(3);
  EXPECT_NE(ui_->GetLoadedUI("UI/VipUseExpItemUI"), nullptr);
}
