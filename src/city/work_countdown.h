#pragma once

#include "city/speed_up.h"
#include "platform/core/event.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Counts down the growth of a building or a research, with a button that hurries it: free near the
// end, else with items.
class WorkCountdown : public Component {
 public:
  void Show(const SpeedUpTarget& target);  // without buttons when the work has ended
  void Hurry();
  bool IsRunning() const { return running_; }
  bool IsFree() const { return free_; }
  const SpeedUpTarget& Target() const { return target_; }

  Event<> finished;
  Ref<ui::Label> timer;
  Maybe<Object> btnSkip, btnFreeSkip;

  void OnFrame() override;

 private:
  void Draw();

  SpeedUpTarget target_;
  int64_t second_ = 0;
  bool running_ = false, free_ = false;
};
