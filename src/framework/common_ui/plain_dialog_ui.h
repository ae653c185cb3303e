#pragma once

#include <functional>

#include "framework/ui_controller.h"

// A dialog that needs to know nothing but what closing does: all of it may stand in its template.
// The floors below a feature open the feature's own dialogs as this.
class PlainDialogUI : public UIController {
 public:
  virtual void Show(std::function<void()> onClose);
};
