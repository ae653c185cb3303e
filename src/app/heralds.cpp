/*
 * Announces a new level and a great prize when the player's news reports them, and puts the
 * finished-quest notice into the game's UI.
 */
#include "app/heralds.h"

#include "city/level_up_ui.h"
#include "data/player/news.h"
#include "framework/common_ui/game_ui.h"
#include "platform/view/templates.h"
#include "shop/great_prize.h"

void PlaceHeralds(const Component& game) {
  news::level_reached.Add(&game, [](int32_t) { LevelUpUI::Announce(); });
  news::great_prize_won.Add(&game, [](int32_t won) { BigJackpot::Celebrate(won); });
  view::Instantiate("UI/FinishedQuestNotiGroup", *GameUI::Instance().gameRect);
}
