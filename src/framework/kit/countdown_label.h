#pragma once

#include <cstdint>
#include <string>

#include "platform/core/event.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Beside a label: how long something still takes, by the server's clock.
class CountdownLabel : public Component {
 public:
  // Seconds since 1970. 0 stops it.
  void SetEnd(int64_t end);
  int64_t Left() const;

  Event<> finished;  // once, when the time is up

  // How it is written: hours, with days before them (the usual) or hours-alone, minutes (in the
  // last hour), days or days-early, as the forms of UIHelper::RunningTimer; `text` goes around it:
  // "Còn {0}".
  std::string format = "hours";
  std::string text = "{0}";
  int urgent = 0;  // the last so many seconds have another colour
  Color urgentColor{0xC8, 0x40, 0x2E, 0xFF};
  Maybe<Object> hides;  // what is there only while it runs

  void OnFrame() override;

 private:
  void Draw();

  int64_t end_ = 0;
  int64_t drawn_ = -1;
  Color color_;
  bool has_color_ = false;
};
