#include "platform/net/threads.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace threads {
namespace {

struct Count {
  std::mutex mutex;
  std::condition_variable changed;
  int running = 0;

  void Add(int change) {
    const std::lock_guard lock(mutex);
    running += change;
    changed.notify_all();
  }
};

// Never destroyed: a late thread may still count itself out while the program ends.
Count& TheCount() {
  static auto* const count = new Count;
  return *count;
}

}  // namespace

void Start(std::function<void()> work) {
  Count& count = TheCount();
  count.Add(1);
  try {
    std::thread([&count, work = std::move(work)]() mutable {
      work();
      work = nullptr;  // what it owns goes before it counts as ended
      count.Add(-1);
    }).detach();
  } catch (...) {
    count.Add(-1);
    throw;
  }
}

int Running() {
  Count& count = TheCount();
  const std::lock_guard lock(count.mutex);
  return count.running;
}

bool WaitForAll(double seconds) {
  Count& count = TheCount();
  std::unique_lock lock(count.mutex);
  return count.changed.wait_for(lock, std::chrono::duration<double>(seconds),
                                [&] { return count.running == 0; });
}

}  // namespace threads
