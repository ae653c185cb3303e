#pragma once

#include <string>

#include "platform/core/component.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Who speaks or did something: his lord's face, or his first letter while the client doesn't know
// that.
class PersonSeal : public Component {
 public:
  void Show(int32_t warlord, const std::string& name);
  void ShowPicture(const draw::Sprite* picture);

  Ref<ui::Image> face;
  Ref<ui::Label> initial;
};
