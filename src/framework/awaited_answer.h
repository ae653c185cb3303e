#pragma once

#include <memory>

// An answer of the server that somebody waits for. Who asked is never called back when the request
// went with its connection: then the answer is lost.
//
//   NET_OpenUpgradeSlot(price, [this, held = answer_.Await()](bool success) {
//     answer_.Forget();
//     ...
//   });
class AwaitedAnswer {
 public:
  // For the callback to hold: as long as it lives, it may still be called.
  std::shared_ptr<const void> Await() {
    const auto held = std::make_shared<const char>();
    held_ = held;
    asked_ = true;
    return held;
  }
  // When it has come, or nobody wants to hear that it was lost.
  void Forget() {
    held_.reset();
    asked_ = false;
  }
  bool IsAwaited() const { return !held_.expired(); }
  bool IsLost() const { return asked_ && held_.expired(); }

 private:
  std::weak_ptr<const void> held_;
  bool asked_ = false;
};
