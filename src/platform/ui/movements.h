#pragma once

#include <functional>
#include <list>

#include "platform/core/component.h"

namespace ui {

// Short movements of what stands on the screen: a page fades in, a bar runs to its new value. A
// touch ends them all before any widget hears of it, so that it meets everything at its place.
class Movements {
 public:
  static Movements& Instance();  // of this world
  Movements();

  // `show` gets how much is over, from 0 to 1. In place of what `owner` was still at. The frame in
  // which something begins is often a long one: its time doesn't count.
  using Show = std::function<void(float part)>;
  void Run(Component& owner, float seconds, Show show) {
    RunAfter(0, owner, seconds, std::move(show));
  }
  // Like Run, after a wait: rows come one after the other.
  void RunAfter(float wait, Component& owner, float seconds, Show show);
  void End(const Component& owner);   // as if its time were up
  void Stop(const Component& owner);  // where it is
  bool IsRunning(const Component& owner) const;

  // While one of these lives, values are shown at once: a list fills its rows with other things.
  class Still {
   public:
    Still() : before_(std::exchange(Instance().still_, true)) {}
    ~Still() { Instance().still_ = before_; }
    Still(const Still&) = delete;
    Still& operator=(const Still&) = delete;

   private:
    bool before_;
  };
  bool IsStill() const { return still_; }

 private:
  struct Running {
    Ref<Component> owner;
    float seconds;
    Show show;
    float passed;  // below 0 while it waits
    bool fresh = true;
    bool over = false;
  };
  void Step();
  void EndAll();
  void Finish(Running& running);

  std::list<Running> running_;  // stays in place while a `show` starts others
  bool still_ = false;
};

}  // namespace ui
