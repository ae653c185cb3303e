#pragma once

#include <string_view>

#include "framework/ui_controller.h"
#include "platform/core/object.h"
#include "platform/ui/button.h"

struct TDCMatchData;

// A button that leads out of the castle. Its name is a row of the table in home_entry.cpp, which
// knows the window or the state behind it; while neither is there, there is no button either.
class HomeEntry : public Component {
 public:
  void Open() { Enter(GetObject().Name()); }
  bool IsKnown() const;
  void OnCreated() override;

  static bool IsThere(std::string_view entry);
  static void Enter(std::string_view entry);

  // The next room of the ThanhDam war in which others fight; none when there is none to watch.
  static const TDCMatchData* RoomToWatch();
};
