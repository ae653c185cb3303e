#pragma once

#include "platform/core/component.h"

// Rain and rays over every screen: somebody has won the great prize. It goes by itself.
class BigJackpot : public Component {
 public:
  static void Celebrate();

  void OnEnabled() override;
  void OnFrame() override;

  float duration = 4;

 private:
  float left_ = 0;
};
