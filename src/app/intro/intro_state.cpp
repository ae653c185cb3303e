// Between the login and the castle: the opening story, for those who don't know it yet.
#include "app/game_flow.h"
#include "app/intro/intro.h"
#include "framework/common_ui/game_ui.h"
#include "platform/files/resources.h"

namespace {

constexpr Color kBlack{0, 0, 0, 255};

const bool registered =
    GameFlow::RegisterState(GameFlow::Intro, [](GameFlow& game, GSMachine::StateEvent event) {
      if (event == GSMachine::StateEvent::Enter) {
        GameUI::Instance().CameraUI()->clear = kBlack;
        Intro::CheckPlayIntro(game);
      }
      if (event == GSMachine::StateEvent::Exit) resources::DropUnused();
    });

}  // namespace
