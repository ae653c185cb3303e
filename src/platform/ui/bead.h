#pragma once

#include "platform/core/component.h"

namespace ui {

// An ornament at the end of a button: not there where words or a price come close to it, nor while
// the button is switched off.
class Bead : public Component {
 public:
  void OnLateFrame() override;
  int FrameOrder() const override { return 1; }  // what stands behind words has found its place

 private:
  bool IsFree() const;
};

}  // namespace ui
