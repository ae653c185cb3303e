/*
 * Opens the VIP window with a chosen level and end of the privileges, then moves the clock or
 * reads the header to see what it makes of them.
 */
#include <gtest/gtest.h>

#include "data/player/player.h"
#include "platform/core/clock.h"
#include "realm/models/player.h"
#include "shop/vip_ui.h"
#include "support/feature_fixture.h"
#include "texts/common.h"

namespace {

struct Vip : FeatureFixture {
  VipUI& Open(int32_t end, int32_t level = 3) {
    Fill(Player().Game(), realm::Game{.Vip = {.Level = level, .ExpireAt = end}});
    auto* window = ui_->OpenNow<VipUI>();
    Frames(2);
    return *window;
  }
};

}  // namespace

TEST_F(Vip, PrivilegesEndWhileOneLooksAndStayEnded) {
  VipUI& window = Open(kNow + 2);
  EXPECT_TRUE(window.header->objGroupActive->IsActive());
  // The clock stands at the very second of the end, which already counts as ended.
  clocks::Freeze(1002, kNow + 2);
  Frames(2);
  EXPECT_FALSE(window.header->objGroupActive->IsActive());
  EXPECT_TRUE(window.header->objGroupDisable->IsActive());

  VipUI& later = Open(kNow - 100);
  EXPECT_TRUE(later.header->objGroupDisable->IsActive());
}

TEST_F(Vip, TheHighestLevelCountsDaysButNoPoints) {
  // Three days and two hours are left, and the two hours are dropped: the label says 3.
  const VipHeader& header = *Open(kNow + 3 * 86400 + 7200, 15).header;
  EXPECT_EQ(header.vipTimer->GetObject().Get<ui::Label>()->Text(), texts::DaysLeft(3));
  EXPECT_FALSE(header.vipExp->GetObject().Parent()->IsActive());
}
