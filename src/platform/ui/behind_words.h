#pragma once

#include "platform/core/component.h"

namespace ui {

// A row that stands behind the words of its button, both together in the middle of it.
class BehindWords : public Component {
 public:
  float gap = 10;

  void OnEnabled() override;  // wherever its template has put it
  void OnLateFrame() override;
  void OnDisabled() override;  // the words have the middle for themselves again
};

}  // namespace ui
