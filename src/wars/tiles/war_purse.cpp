#include "wars/tiles/war_purse.h"

#include "data/player/player_model.h"
#include "framework/kit/running_number.h"
#include "models/player.h"

UI_BIND(WarPurse, cash, gold, food, turn)

namespace {

std::string InSevenFigures(int64_t amount) {
  return amount < 10'000'000 ? StringHelper::FormatNumberDecimal(amount)
                             : StringHelper::FormatNumber(amount);
}

}  // namespace

void WarPurse::OnCreated() {
  PlayerModel& player = PlayerModel::Instance();
  player.SubscribeTrackingListener(player.Game(), this,
                                   [this](const auto&, const auto&) { Refresh(); });
  Refresh();
}

void WarPurse::Refresh() {
  const PlayerModel& player = PlayerModel::Instance();
  const models::Game& game = player.Game();
  ShowNumber(*cash, game.Cash(), InSevenFigures);
  ShowNumber(*gold, game.Resource().Gold(), InSevenFigures);
  ShowNumber(*food, game.Resource().Food(), InSevenFigures);
  turn->SetText(fmt::to_string(player.RealTurns()));
}
