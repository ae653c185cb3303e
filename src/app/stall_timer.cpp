/*
 * Adds up the time in which nothing goes on.
 */
#include "app/stall_timer.h"

#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/loading_ui.h"
#include "framework/scene_director.h"
#include "framework/whereabouts.h"
#include "platform/core/clock.h"

namespace {

bool IsAtRest() {
  return !IsInBattle() && !SceneDirector::Instance().IsRunningTransition() &&
         GameUI::Instance().loadingUI->IsInvisile();
}

}  // namespace

bool StallTimer::IsUp() {
  // One busy frame starts the count again: with a limit of 10, nine seconds of rest and then a
  // fade give 0.
  rested_ = IsAtRest() ? rested_ + clocks::FrameSeconds() : 0;
  return rested_ > seconds_;
}
