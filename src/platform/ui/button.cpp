/*
 * Listeners of `click` hear of it only while CanBeTapped holds.
 */
#include "platform/ui/button.h"

#include "platform/view/bind.h"

namespace ui {

void Button::Click() {
  if (CanBeTapped()) click();
}

UI_BIND(Button, click)

}  // namespace ui
