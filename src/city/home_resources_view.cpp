#include "city/home_resources_view.h"

#include "data/player/player_model.h"
#include "data/rules/turns.h"
#include "framework/kit/running_number.h"

UI_BIND(HomeResourcesView, Gold, GoldInc, Food, FoodInc, Peasant, PeasantInc, Cash, HungBao, turn,
        turnTimer, seasonIcon)

using StringHelper::FormatNumber, StringHelper::FormatNumberDecimal;

void HomeResourcesView::RefreshResources(const models::Resource& resources) {
  if (resources.empty()) return;
  ShowNumber(*Gold, resources.Gold(), FormatNumber);
  ShowNumber(*Food, resources.Food(), FormatNumber);
  ShowNumber(*Peasant, resources.Peasant(), FormatNumber);
}

void HomeResourcesView::RefreshResourcesProfit(const models::Resource& profit) {
  if (profit.empty()) return;
  GoldInc->SetText(text::Format("+{0}/h", FormatNumber(profit.Gold())));
  FoodInc->SetText(text::Format("+{0}/h", FormatNumber(profit.Food())));
  PeasantInc->SetText(text::Format("+{0}/h", FormatNumber(profit.Peasant())));
}

void HomeResourcesView::RefreshCash(const models::Game& game) {
  ShowNumber(*Cash, game.Cash());
}

void HomeResourcesView::RefreshHungBao(const models::Game& game) {
  ShowNumber(*HungBao, game.HungBao());
}

void HomeResourcesView::RefreshSeason(const models::Game& game) {
  seasonIcon->SetSprite(fmt::format("season_{}", game.Season()));
}

void HomeResourcesView::RefreshTurns() {
  const PlayerModel& player = PlayerModel::Instance();
  const int64_t held = player.RealTurns();
  turn->SetText(FormatNumberDecimal(held));
  if (held >= turns::kMost) return turnTimer->SetText("--:--");
  const int64_t seconds = turns::HeldAt(held + 1, player.Game()) - PlayerModel::ServerNow();
  turnTimer->SetText(text::Format("{0}:{1:00}", seconds / 60, seconds % 60));
}
