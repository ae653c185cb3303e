/*
 * Prints lines to stderr and keeps the latest for TakeRecent, with one mutex around all shared
 * state. Write doesn't ask whether a tag is on: the Info and Warning templates do that first, and
 * Error skips the question.
 */
#include "platform/core/log.h"

#include <cstdio>
#include <deque>
#include <mutex>
#include <set>

namespace logging {
namespace {

constexpr size_t kKeptLines = 10'000;

// The mutex guards both containers. The transparent comparison lets a string_view be looked up
// without building a string.
struct State {
  std::mutex mutex;
  std::set<std::string, std::less<>> off;
  std::deque<Line> recent;
};

State& Shared() {
  static State* state = new State;  // outlives every thread that may still write at exit
  return *state;
}

}  // namespace

void Write(Level level, std::string_view tag, std::string text) {
  // Indexed by Level, so the order must follow that enum.
  static constexpr const char* kMarks[] = {"", "warning: ", "error: "};
  State& state = Shared();
  std::lock_guard lock(state.mutex);
  // A view needn't end in a zero byte, hence the explicit length. The text is moved away only
  // after printing.
  std::fprintf(stderr, "[%.*s] %s%s\n", static_cast<int>(tag.size()), tag.data(),
               kMarks[static_cast<int>(level)], text.c_str());
  state.recent.push_back({level, std::string(tag), std::move(text)});
  if (state.recent.size() > kKeptLines) state.recent.pop_front();
}

void SetEnabled(std::string_view tag, bool on) {
  State& state = Shared();
  std::lock_guard lock(state.mutex);
  if (on) {
    if (auto found = state.off.find(tag); found != state.off.end()) state.off.erase(found);
  } else {
    state.off.emplace(tag);
  }
}

bool IsEnabled(std::string_view tag) {
  State& state = Shared();
  std::lock_guard lock(state.mutex);
  return state.off.find(tag) == state.off.end();
}

std::vector<Line> TakeRecent() {
  State& state = Shared();
  std::lock_guard lock(state.mutex);
  std::vector<Line> lines(std::make_move_iterator(state.recent.begin()),
                          std::make_move_iterator(state.recent.end()));
  state.recent.clear();
  return lines;
}

}  // namespace logging
