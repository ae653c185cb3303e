/*
 * Show takes a work, and OnFrame redraws its countdown when the server's second changes, until it
 * ends.
 */
#include "city/work_countdown.h"

#include "data/player/server_clock.h"
#include "framework/ui_helper.h"

UI_BIND(WorkCountdown, timer, btnSkip, btnFreeSkip, finished, Hurry)

void WorkCountdown::Show(const SpeedUpTarget& target) {
  target_ = target;
  running_ = target_.IsRunning();
  Draw();
}

void WorkCountdown::Draw() {
  second_ = ServerNow();
  free_ = running_ && target_.IsFree();
  if (running_) timer->SetText(UIHelper::RunningTimerSkip(target_.FinishedAt() - second_));
  if (btnSkip) btnSkip->SetActive(running_ && !free_);
  if (btnFreeSkip) btnFreeSkip->SetActive(free_);
}

void WorkCountdown::OnFrame() {
  if (!running_ || ServerNow() == second_) return;
  running_ = target_.IsRunning();
  Draw();
  // The ended state is drawn first; the event then fires once, as the test above stops later
  // frames.
  if (!running_) finished();
}

void WorkCountdown::Hurry() {
  // Asks the target afresh, since free_ is only as new as the last drawing.
  if (target_.IsFree()) return FreeSkip(target_);
  if (target_.IsRunning()) OpenSpeedUp(target_);
}
