#pragma once

#include <atomic>

namespace net {

// Ends whatever other threads wait for in sockets and pauses that were given it: at once, for good.
class StopSignal {
 public:
  StopSignal();  // raises std::system_error when the system has no descriptor left
  ~StopSignal();
  StopSignal(const StopSignal&) = delete;
  StopSignal& operator=(const StopSignal&) = delete;

  void Raise();  // never waits
  bool IsRaised() const { return raised_; }

  // Waits for `seconds`, or less when the system interrupts it; false when the signal was raised.
  bool Pause(double seconds) const;

  int Descriptor() const { return descriptor_; }  // readable once raised

 private:
  std::atomic<bool> raised_ = false;
  int descriptor_;
};

}  // namespace net
