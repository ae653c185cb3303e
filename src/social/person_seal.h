#pragma once

#include <string>

#include "platform/core/component.h"
#include "platform/ui/image.h"
#include "platform/view/bind.h"

// Who speaks or did something: his lord's face, or a common one while the client doesn't know that.
class PersonSeal : public Component {
 public:
  void Show(int32_t warlord, const std::string& name);
  void ShowPicture(const draw::Sprite* picture);

  Ref<ui::Image> face;
};
