#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "platform/core/watched.h"

class Object;

// Work that another part of the client carries on: a load, a download, an answer.
class Operation {
 public:
  virtual ~Operation() = default;
  virtual bool IsDone() const = 0;
};

// Long work as a coroutine that waits for frames. Started with Component::StartTask; runs up to its
// first wait at once. Pass what it needs as parameters by value: a lambda's captures are gone by
// the second step.
//
//   Task Blink(Ref<ui::Image> image) {
//     for (int i = 0; i < 3; ++i) {
//       image->SetAlpha(0);
//       co_await Seconds(0.2f);
//       image->SetAlpha(1);
//       co_await NextFrame();
//     }
//   }
class [[nodiscard]] Task {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Task(Task&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Task() {
    if (handle_) handle_.destroy();
  }

 private:
  friend class TaskRunner;
  explicit Task(Handle handle) : handle_(handle) {}
  Handle handle_;
};

// What a task waits for; `until` is in seconds of the game.
struct Wait {
  enum class Kind { Frame, Seconds, EndOfFrame, Condition, Child };
  Kind kind = Kind::Frame;
  double until = 0;
  std::function<bool()> condition;
};

struct Task::promise_type {
  Wait wait;
  std::unique_ptr<Task> child;
  std::exception_ptr error;

  Task get_return_object() { return Task(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { error = std::current_exception(); }

  // Another task: runs now up to its first wait; this one goes on in the frame after its end.
  auto await_transform(Task task) {
    child = std::make_unique<Task>(std::move(task));
    wait = {Wait::Kind::Child};
    return std::suspend_always();
  }
  auto await_transform(Wait next) {
    wait = std::move(next);
    return std::suspend_always();
  }
  auto await_transform(std::shared_ptr<const Operation> operation) {
    wait = {Wait::Kind::Condition, 0, [operation] { return !operation || operation->IsDone(); }};
    return std::suspend_always();
  }
};

inline Wait NextFrame() {
  return {Wait::Kind::Frame};
}
// Waits for so many seconds of the game's time; 0 is the next frame.
Wait Seconds(float seconds);
// Waits until this frame is drawn: layouts are measured, the picture is finished.
inline Wait EndOfFrame() {
  return {Wait::Kind::EndOfFrame};
}
// Waits until `condition` holds. It is asked once a frame, from the next one on.
inline Wait Until(std::function<bool()> condition) {
  return {Wait::Kind::Condition, 0, std::move(condition)};
}

// A started task. Copies name the same one; it may have ended long ago.
class TaskHandle {
 public:
  bool IsRunning() const { return state_ && !state_->ended; }
  void Stop() const {
    if (state_) state_->ended = true;
  }

 private:
  friend class TaskRunner;
  struct State {
    bool ended = false;
  };
  std::shared_ptr<State> state_;
};

// Runs the tasks of one world in the order in which they were started.
class TaskRunner {
 public:
  TaskHandle Start(Object& owner, Task task);
  void StopAllOf(const Object& owner);
  void RunFrame();
  void RunEndOfFrame();
  size_t Count() const;
  ~TaskRunner();

 private:
  struct Running;
  void Step(const std::shared_ptr<Running>& running);
  void Run(bool end_of_frame);

  std::vector<std::shared_ptr<Running>> running_;
};
