#pragma once

#include <string>

#include "platform/core/component.h"

// Beside a RawImage: a picture that is too large for an atlas, such as "Festival/heroes".
class Painting : public Component {
 public:
  std::string picture;
  void OnCreated() override;
};
