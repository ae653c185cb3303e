#pragma once

#include "framework/ui_controller.h"
#include "platform/ui/button.h"

// A button that leads out of the castle. Its name is a row of the table in home_entry.cpp, which
// knows the window or the state behind it; while neither is there, there is no button either.
class HomeEntry : public Component {
 public:
  void Open();
  bool IsKnown() const;
  void OnCreated() override;
};
