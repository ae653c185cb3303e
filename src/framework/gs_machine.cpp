/*
 * Moves control between states by sending events to the current state's handler. A change puts its
 * target in new_state_, sends Exit to the old state, and lets Enter fetch the new handler and send
 * it the first event. Tell catches what a handler throws and reports it as false, which Enter uses
 * to fall back.
 */
#include "framework/gs_machine.h"

#include "platform/core/guard.h"
#include "platform/core/log.h"

bool GSMachine::Tell(StateEvent event) {
  const UpdateStateDelegate handler = handler_;  // the event may put another in its place
  // Read before the call, since the handler may change state_ or shut the machine down.
  const std::string_view name = name_of_(*state_);
  try {
    if (handler) handler(event);
    return true;
  } catch (...) {
    // The bare throw passes the exception being handled on to Guarded. The flag stays set until
    // the next Enter, so an Execute that fails in each frame is logged once.
    if (!std::exchange(failing_, true)) Guarded(name, [] { throw; });
    return false;
  }
}

void GSMachine::Enter(StateEvent event) {
  const State entered = *new_state_;
  state_ = entered;
  handler_ = on_state_changed_ ? on_state_changed_(entered) : nullptr;
  logging::Info("GSMachine", "{}: {}", event == StateEvent::Enter ? "Enter" : "EnterPop",
                name_of_(entered));
  failing_ = false;
  // If state_ differs from the local copy, the handler has already moved on by itself, and falling
  // back would undo that.
  if (Tell(event) || state_ != entered) return;
  if (!stack_.empty()) return PopState();
  // The refuge is not tried in place of itself, or one that fails to begin would be entered again
  // without end.
  if (refuge_ && refuge_ != entered) ChangeState(*refuge_);
}

void GSMachine::Exit() {
  if (!state_) return;
  logging::Info("GSMachine", "Exit: {}", name_of_(*state_));
  Tell(StateEvent::Exit);
}

void GSMachine::Init(OnStateChanged on_state_changed, State first) {
  if (initialized_) {
    logging::Info("GSMachine", "[GSMachine] Init: only called one time!");
    return;
  }
  on_state_changed_ = std::move(on_state_changed);
  initialized_ = true;
  new_state_ = first;
  Enter(StateEvent::Enter);
}

void GSMachine::StateUpdate() {
  if (!initialized_) return;
  // Changing to the state that is already current therefore sends Execute, not Exit and Enter.
  if (state_ && state_ == new_state_) {
    Tell(StateEvent::Execute);
    return;
  }
  Exit();
  Enter(StateEvent::Enter);
}

void GSMachine::ChangeState(State state) {
  new_state_ = state;
  StateUpdate();
}

void GSMachine::PushState(State state) {
  if (state_) stack_.push_back(*state_);
  new_state_ = state;
  StateUpdate();
}

void GSMachine::PopState() {
  Exit();
  if (stack_.empty()) return;
  new_state_ = stack_.back();
  stack_.pop_back();
  Enter(StateEvent::EnterPop);
}

// No Exit is sent. Clearing initialized_ lets Init run again.
void GSMachine::Shutdown() {
  state_.reset();
  new_state_.reset();
  handler_ = nullptr;
  on_state_changed_ = nullptr;
  initialized_ = false;
}

bool GSMachine::IsStateInStack(State state) const {
  return std::find(stack_.begin(), stack_.end(), state) != stack_.end();
}
