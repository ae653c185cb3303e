/*
 * Measures unbroken rest: a battle, a scene transition or a visible loading screen sets the count
 * back to zero.
 */
#include "app/patience.h"

#include "app/game_flow.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/loading_ui.h"
#include "platform/core/clock.h"

namespace {

bool IsAtRest() {
  const GameFlow* game = GameFlow::Find();
  return (game == nullptr || game->CurrentState() != GameFlow::Battle) &&
         !SceneDirector::Instance().IsRunningTransition() &&
         GameUI::Instance().loadingUI->IsInvisile();
}

}  // namespace

bool Patience::IsUp() {
  // Adds one frame's time per call, so it has to be asked once a frame.
  rested_ = IsAtRest() ? rested_ + clocks::FrameSeconds() : 0;
  return rested_ > seconds_;
}
