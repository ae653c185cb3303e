/*
 * Writes the player's stocks, hourly gains, turns and season into the labels of the home screen.
 * Show draws them once and then watches the game, its resources and the castle, so that a change
 * in one of these draws everything again through Refresh. The turns depend on the clock too, which
 * is why HomeUI also calls RefreshTurns every second.
 */
#include "city/home_resources_view.h"

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/capacities.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/rules/turns.h"
#include "framework/kit/model_watch.h"
#include "framework/kit/running_number.h"
#include "framework/ui_helper.h"
#include "models/city.h"
#include "models/player.h"
#include "platform/text/format.h"
#include "texts/city.h"

UI_BIND(HomeResourcesView, Gold, GoldInc, Food, FoodInc, Peasant, PeasantInc, Cash, HungBao, turn,
        turnTimer, seasonIcon)

using StringHelper::FormatNumber, StringHelper::FormatNumberDecimal;

void HomeResourcesView::Show() {
  Refresh();
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Game(), &player.Game().Resource(), &player.Castle()};
      },
      [this] { Refresh(); });
}

void HomeResourcesView::Refresh() {
  const models::Game& game = Player().Game();
  // While the resources are empty the labels keep what they had, instead of showing zeros.
  if (const models::Resource& held = game.Resource(); !held.empty()) {
    ShowNumber(*Gold, held.Gold(), FormatNumber);
    ShowNumber(*Food, held.Food(), FormatNumber);
    ShowNumber(*Peasant, held.Peasant(), FormatNumber);
  }
  if (const models::Resource& profit = Player().Castle().Profit(); !profit.empty()) {
    const int64_t room =
        DataHelper::CapacityOf(DataHelper::Capacity::Warehouse, Player().Castle(), Player()).total;
    // With room for 5000, a stock of 5000 shows the text for a full store, 4999 still the hourly
    // gain.
    const auto brings = [room](int64_t held, int64_t an_hour) {
      return held >= room ? UIHelper::Colored("gold-light", texts::StoreFull())
                          : text::Format("+{0}/h", FormatNumber(an_hour));
    };
    const models::Resource& held = game.Resource();
    GoldInc->SetText(brings(held.empty() ? 0 : held.Gold(), profit.Gold()));
    FoodInc->SetText(brings(held.empty() ? 0 : held.Food(), profit.Food()));
    // Peasants aren't measured against the warehouse; a rule of their own says when they are full.
    PeasantInc->SetText(stock::Fills(resource::kPeasants, 0)
                            ? texts::PeasantsFull()
                            : text::Format("+{0}/h", FormatNumber(profit.Peasant())));
  }
  ShowNumber(*Cash, game.Cash());
  ShowNumber(*HungBao, game.HungBao());
  seasonIcon->SetSprite(fmt::format("season_{}", game.Season()));
  RefreshTurns();
}

void HomeResourcesView::RefreshTurns() {
  const PlayerState& player = Player();
  const int64_t held = turns::RealTurns(player);
  turn->SetText(FormatNumberDecimal(held));
  // At the most there is no next turn to count down to.
  if (held >= turns::kMost) return turnTimer->SetText("--:--");
  // The time until one turn more is held: 125 seconds left give 2:05.
  const int64_t seconds = turns::HeldAt(held + 1, player) - ServerNow();
  turnTimer->SetText(text::Format("{0}:{1:00}", seconds / 60, seconds % 60));
}
