#pragma once

#include "platform/core/geometry.h"

namespace ui {

// The device's screen in pixels, y up from the lower left corner. The shell keeps it; both may
// change while the game runs.
struct Screen {
  static Screen& Instance();  // of this world

  int width = 1280;
  int height = 720;
  Rect safe_area{0, 0, 1280, 720};  // free of notches and rounded corners

  void Set(int new_width, int new_height) {
    width = new_width;
    height = new_height;
    safe_area = {0, 0, static_cast<float>(width), static_cast<float>(height)};
  }
};

// What a whole screen is designed for, in UI units.
inline constexpr Vec2 kReferenceSize{1280, 720};

}  // namespace ui
