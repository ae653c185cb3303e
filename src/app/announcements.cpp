#include "app/announcements.h"

#include "city/level_up_ui.h"
#include "data/player/news.h"
#include "framework/common_ui/game_ui.h"
#include "platform/view/templates.h"
#include "session/game_states.h"
#include "shop/great_prize.h"

// The answer that tells of a new level opens the battle in which it was won.
static Task TellOfLevel() {
  co_await NextFrame();
  AfterBattle(LevelUpUI::Announce);
}

void AnnounceNews(Component& game) {
  news::level_reached.Add(&game, [&game](int32_t) { game.StartTask(TellOfLevel()); });
  news::great_prize_won.Add(&game, [](int32_t won) { BigJackpot::PlayBigJackpotEffect(won); });
  view::Instantiate("UI/FinishedQuestNotiGroup", *GameUI::Instance().gameRect);
}
