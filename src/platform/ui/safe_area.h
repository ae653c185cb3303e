#pragma once

#include "platform/core/component.h"

namespace ui {

// Keeps its object within what notches and round corners leave free of its parent.
class SafeArea : public Component {
 public:
  void OnEnabled() override { Fit(); }
  void OnLateFrame() override { Fit(); }

 private:
  void Fit();
};

}  // namespace ui
