#pragma once

#include <string_view>

#include "framework/ui_controller.h"
#include "platform/core/object.h"
#include "platform/ui/button.h"

struct TDCMatchData;

// A button that leads out of the castle. The table in home_entry.cpp says by its name where to; the
// button goes when nothing is there.
class HomeEntry : public Component {
 public:
  void Open() { Enter(GetObject().Name()); }
  bool IsKnown() const;
  void OnCreated() override;

  static bool IsThere(std::string_view entry);
  static void Enter(std::string_view entry);

  // The next room of the ThanhDam war that can be watched, if there is one.
  static const TDCMatchData* RoomToWatch();
};
