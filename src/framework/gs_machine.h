#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

// Runs the game's states: one is current, a pushed one covers it until it is popped. The owner maps
// each state to the handler of its events and calls StateUpdate once a frame. A handler may change
// the state from inside its own event; the nested change is complete when the call returns. One
// that fails is logged, once while it runs; a state that can't begin gives way to the one below it,
// or to the refuge.
class GSMachine {
 public:
  enum class StateEvent { Enter, Execute, Exit, EnterPop };
  using State = int;
  using UpdateStateDelegate = std::function<void(StateEvent)>;
  using OnStateChanged = std::function<UpdateStateDelegate(State)>;
  using NameOf = std::function<std::string_view(State)>;

  explicit GSMachine(NameOf name_of) : name_of_(std::move(name_of)) {}

  void Init(OnStateChanged on_state_changed, State first);  // only the first call counts
  void SetRefuge(State state) { refuge_ = state; }
  void StateUpdate();
  void ChangeState(State state);
  void PushState(State state);
  void PopState();  // the state below hears EnterPop; with none below the current one stays
  void ForgetStack() { stack_.clear(); }  // PopState has nowhere to go then
  void Shutdown();

  bool IsStateInStack(State state) const;
  std::optional<State> CurrentState() const { return state_; }
  const std::vector<State>& Stack() const { return stack_; }

 private:
  void Enter(StateEvent event);
  void Exit();
  bool Tell(StateEvent event);

  NameOf name_of_;
  OnStateChanged on_state_changed_;
  UpdateStateDelegate handler_;
  std::optional<State> state_;
  std::optional<State> new_state_;
  std::vector<State> stack_;
  std::optional<State> refuge_;
  bool failing_ = false;
  bool initialized_ = false;
};
