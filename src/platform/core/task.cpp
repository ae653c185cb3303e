/*
 * Keeps each started task as a stack of coroutines and resumes only the innermost. Start takes the
 * first step at once; after that Run looks at every task twice a frame, once for ordinary waits
 * and once for the end of the frame, and steps those that are due. Stopping only sets a flag in
 * the state shared with the handles; Step and Run act on it later.
 */
#include "platform/core/task.h"

#include <limits>

#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/object.h"

Wait Seconds(float seconds) {
  return {Wait::Kind::Seconds, clocks::GameSeconds() + static_cast<double>(seconds)};
}

// A task with the tasks it waits for: the last of `stack` is the one that goes on.
struct TaskRunner::Running {
  Ref<Object> owner;
  std::shared_ptr<TaskHandle::State> state = std::make_shared<TaskHandle::State>();
  std::vector<Task> stack;
  int64_t stepped_in = -1;
  bool inside = false;

  // The owner's death sets no flag by itself, so Step and Run copy it into the state, where
  // handles see it.
  bool Ended() const { return state->ended || !owner; }
};

TaskRunner::~TaskRunner() = default;

TaskHandle TaskRunner::Start(Object& owner, Task task) {
  auto running = std::make_shared<Running>();
  running->owner = &owner;
  running->stack.push_back(std::move(task));
  TaskHandle handle;
  handle.state_ = running->state;
  running_.push_back(running);
  Step(running);
  return handle;
}

void TaskRunner::StopAllOf(const Object& owner) {
  // Only marked here, because the call may come from inside one of these very tasks, whose frame
  // must not be destroyed while it runs.
  for (auto& running : running_) {
    if (running->owner == &owner) running->state->ended = true;
  }
}

void TaskRunner::Step(const std::shared_ptr<Running>& running) {
  running->inside = true;
  running->stepped_in = clocks::FrameNumber();
  // Goes round again only when the task has awaited another one, so a child takes its first step
  // in the same frame.
  while (!running->Ended()) {
    const Task::Handle handle = running->stack.back().handle_;
    handle.resume();
    if (handle.done()) {
      if (handle.promise().error) {
        const std::string whose = running->owner ? running->owner->Name() : "what has gone";
        Guarded("task of " + whose, [&] { std::rethrow_exception(handle.promise().error); });
      }
      running->stack.pop_back();
      if (running->stack.empty()) {
        running->state->ended = true;
      } else {
        // The outer task still says Child; a plain frame wait lets Run pick it up next frame, also
        // when the child ended with an error.
        running->stack.back().handle_.promise().wait = NextFrame();
      }
      break;
    }
    if (handle.promise().wait.kind != Wait::Kind::Child) break;
    running->stack.push_back(std::move(*handle.promise().child));
    handle.promise().child.reset();
  }
  running->inside = false;
  if (running->Ended()) {
    running->state->ended = true;
    // The innermost goes first: its frame may refer to what the outer ones hold.
    while (!running->stack.empty()) running->stack.pop_back();
  }
}

void TaskRunner::Run(bool end_of_frame) {
  // Tasks started during the loop are appended and have had their first step already. They may
  // also move the vector's memory, hence the copied pointer below.
  const size_t count = running_.size();
  for (size_t i = 0; i < count; ++i) {
    const std::shared_ptr<Running> running = running_[i];
    if (running->inside) continue;
    if (running->Ended()) {
      running->state->ended = true;
      while (!running->stack.empty()) running->stack.pop_back();
      continue;
    }
    const Wait& wait = running->stack.back().handle_.promise().wait;
    if ((wait.kind == Wait::Kind::EndOfFrame) != end_of_frame) continue;
    // One ordinary step a frame: a task started earlier in this frame is not resumed again by it.
    if (!end_of_frame && running->stepped_in == clocks::FrameNumber()) continue;
    bool due = true;
    if (wait.kind == Wait::Kind::Seconds) due = clocks::GameSeconds() >= wait.until;
    if (wait.kind == Wait::Kind::Condition) {
      // A condition that fails counts as met: the task goes on and meets the fault itself.
      Guarded("task's condition", [&] { due = wait.condition(); });
    }
    if (due) Step(running);
  }
  std::erase_if(running_,
                [](const auto& running) { return running->state->ended && !running->inside; });
}

void TaskRunner::RunFrame() {
  Run(false);
}
void TaskRunner::RunEndOfFrame() {
  Run(true);
}

size_t TaskRunner::Count() const {
  size_t count = 0;
  for (const auto& running : running_) count += running->Ended() ? 0 : 1;
  return count;
}
