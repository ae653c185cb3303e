/*
 * Runs timed movements for components by calling their `show` with a progress from 0 to 1.
 * RunAfter starts one, Step advances them in the Animation phase, and EndAll jumps to their ends
 * when a touch begins. Ended entries are only marked `over`; Step removes them after its loop.
 */
#include "platform/ui/movements.h"

#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/world.h"
#include "platform/ui/input.h"

namespace ui {

Movements& Movements::Instance() {
  return World::Instance().Part<Movements>();
}

Movements::Movements() {
  Input::Instance();  // its step comes before
  World::Instance().AddStep(Phase::HandIn, [this] { EndAll(); });
  World::Instance().AddStep(Phase::Animation, [this] { Step(); });
}

void Movements::RunAfter(float wait, Component& owner, float seconds, Show show) {
  // A component has one movement at a time; the old one stops where it is, without show(1).
  Stop(owner);
  // Waiting is negative time, while show(0) below already sets the first state.
  running_.push_back({&owner, seconds, std::move(show), -wait});
  running_.back().show(0);
}

void Movements::Stop(const Component& owner) {
  for (Running& running : running_) {
    if (running.owner == &owner) running.over = true;
  }
}

void Movements::End(const Component& owner) {
  for (Running& running : running_) {
    if (running.owner == &owner) Finish(running);
  }
}

bool Movements::IsRunning(const Component& owner) const {
  return std::ranges::any_of(
      running_, [&](const Running& running) { return !running.over && running.owner == &owner; });
}

void Movements::Finish(Running& running) {
  // Marked before the call, so that a `show` that ends its owner again doesn't run twice.
  if (std::exchange(running.over, true) || !running.owner) return;
  Guarded("movement", [&] { running.show(1); });
}

void Movements::EndAll() {
  if (running_.empty() || !Input::Instance().HasTouchBegun()) return;
  for (Running& running : running_) Finish(running);
}

// What was switched off is at its end when it comes back.
void Movements::Step() {
  for (Running& running : running_) {
    if (running.over) continue;
    if (!std::exchange(running.fresh, false)) running.passed += clocks::FrameSeconds();
    if (!running.owner || !running.owner->IsActiveAndEnabled() ||
        running.passed >= running.seconds) {
      Finish(running);
    } else if (running.passed >= 0) {
      Guarded("movement", [&] { running.show(running.passed / running.seconds); });
    }
  }
  running_.remove_if([](const Running& running) { return running.over; });
}

}  // namespace ui
