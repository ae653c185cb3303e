#pragma once

#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Rain and rays over every screen: somebody has won the great prize. It goes by itself.
class BigJackpot : public Component {
 public:
  static void PlayBigJackpotEffect(int64_t won);

  void OnEnabled() override;
  void OnFrame() override;

  float duration = 4;
  Ref<ui::Label> sum;  // how much jade was won

 private:
  float left_ = 0;
};
