#pragma once

#include "platform/core/event.h"
#include "platform/ui/selectable.h"

namespace ui {

class Button : public Selectable {
 public:
  Event<> click;

  // Clicks it as a finger would, when it can be tapped.
  void Click();
  void OnPointerClick(const PointerEvent& event) override { Click(); }
};

}  // namespace ui
