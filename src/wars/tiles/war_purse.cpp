/*
 * Shows cash, gold, food and the turn count of the player in four labels. Creation sets a watch on
 * the player's Game object and then fills the labels once; a change seen by the watch goes through
 * the same Refresh.
 */
#include "wars/tiles/war_purse.h"

#include "data/player/player.h"
#include "data/rules/turns.h"
#include "framework/kit/model_watch.h"
#include "framework/kit/running_number.h"
#include "models/player.h"

UI_BIND(WarPurse, cash, gold, food, turn)

namespace {

// 9,999,999 still goes to FormatNumberDecimal; 10,000,000 is the first amount that goes to
// FormatNumber.
std::string InSevenFigures(int64_t amount) {
  return amount < 10'000'000 ? StringHelper::FormatNumberDecimal(amount)
                             : StringHelper::FormatNumber(amount);
}

}  // namespace

void WarPurse::OnCreated() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Game()}; },
      [this] { Refresh(); });
  Refresh();
}

void WarPurse::Refresh() {
  const PlayerState& player = Player();
  const models::Game& game = player.Game();
  ShowNumber(*cash, game.Cash(), InSevenFigures);
  ShowNumber(*gold, game.Resource().Gold(), InSevenFigures);
  ShowNumber(*food, game.Resource().Food(), InSevenFigures);
  turn->SetText(fmt::to_string(turns::RealTurns(player)));
}
