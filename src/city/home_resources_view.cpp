#include "city/home_resources_view.h"

#include "data/player/player_model.h"
#include "framework/kit/running_number.h"

UI_BIND(HomeResourcesView, Gold, GoldInc, Food, FoodInc, Peasant, PeasantInc, Cash, HungBao, turn,
        turnTimer, seasonIcon)

using StringHelper::FormatNumber, StringHelper::FormatNumberDecimal;

namespace {

constexpr int64_t kMostTurns = 600;
constexpr int64_t kSecondsPerTurn = 180;

}  // namespace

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
  const int64_t stored = player.Game().Turn();
  const int64_t turns = player.RealTurns();
  turn->SetText(FormatNumberDecimal(turns));
  if (turns >= kMostTurns) return turnTimer->SetText("--:--");
  const int64_t seconds = player.Game().LastUpdateTurn() + (turns - stored + 1) * kSecondsPerTurn -
                          PlayerModel::ServerNow();
  turnTimer->SetText(text::Format("{0}:{1:00}", seconds / 60, seconds % 60));
}
