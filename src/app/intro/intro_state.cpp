// Between the login and the castle: those who know the story go on at once.
#include "app/game_flow.h"

namespace {

const bool registered =
    GameFlow::RegisterState(GameFlow::Intro, [](GameFlow& game, GSMachine::StateEvent event) {
      if (event != GSMachine::StateEvent::Enter) return;
      game.SetIntroFinished(true);
      game.States().ChangeState(GameFlow::Home);
    });

}  // namespace
