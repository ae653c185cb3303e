#pragma once

#include "framework/ui_controller.h"
#include "platform/ui/image.h"

// What the player sees first, and behind everything until the castle's gate opens.
class StartUI : public UIController {
 public:
  Ref<ui::RawImage> picture, logo;
  void OnFrame() override;

 protected:
  void OnUIStart() override;
  void OnUIDeactive() override;
  void OnUIRemoved() override;
};
