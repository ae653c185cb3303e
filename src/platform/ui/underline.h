#pragma once

#include "platform/core/component.h"

namespace ui {

// A line below the words beside it, as long as they are.
class Underline : public Component {
 public:
  void OnLateFrame() override;
};

}  // namespace ui
