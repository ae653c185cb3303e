#pragma once

#include "city/speed_up.h"
#include "platform/core/event.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// How long a building still grows or a research takes, with the way to hurry it: for nothing while
// so little is left, else with items. It keeps itself current.
class WorkCountdown : public Component {
 public:
  void Show(const SpeedUpTarget& target);  // one that doesn't run shows no way to hurry it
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
