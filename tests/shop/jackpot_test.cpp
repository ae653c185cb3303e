/*
 * Spends the single free draw of a jackpot window and checks that the ticket mark goes as soon as
 * the draw is paid for.
 */
#include "shop/jackpot_ui.h"

#include <gtest/gtest.h>

#include "data/player/player.h"
#include "models/activity.h"
#include "realm/messages/shops.h"
#include "realm/models/activity.h"
#include "support/feature_fixture.h"

using Jackpot = FeatureFixture;

TEST_F(Jackpot, AFreeDrawIsGoneBeforeItsResultIsSeen) {
  realm::Activity before, after;
  before.Jackpot.FreeTicket = 1;
  before.Jackpot.Rewards.resize(13);
  Fill(Player().Activity(), {}, before);
  auto* window = ui_->OpenNow<JackpotUI>();
  Frames(3);
  EXPECT_TRUE(window->objFreeTickets->IsActive());
  window->Luckyx1();
  // The player's new state arrives ahead of the answer, so the mark must follow the data and not
  // the end of the turning.
  after = before;
  after.Jackpot.FreeTicket = 0;
  Fill(Player().Activity(), before, after);
  courier.Answer(realm::BuyJackpotResponse{.Index = 5});
  Frames(10);
  EXPECT_TRUE(window->objLockOverlay->IsActive()) << "it is still turning";
  EXPECT_FALSE(window->objFreeTickets->IsActive());
}
