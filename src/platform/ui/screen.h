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
  float keyboard = 0;               // so much from below lies under the on-screen keyboard

  Vec2 units{1280, 720};  // the same in UI units; kept by the canvas
  float raised = 0;       // so far the canvases stand above their place, for the keyboard

  // From pixels to UI units around the middle of the screen.
  Vec2 ToUnits(Vec2 pixels) const {
    return {(pixels.x / static_cast<float>(width) - 0.5f) * units.x,
            (pixels.y / static_cast<float>(height) - 0.5f) * units.y};
  }
  Vec2 ToPixels(Vec2 in_units) const {
    return {(in_units.x / units.x + 0.5f) * static_cast<float>(width),
            (in_units.y / units.y + 0.5f) * static_cast<float>(height)};
  }

  void Set(int new_width, int new_height) {
    width = new_width;
    height = new_height;
    safe_area = {0, 0, static_cast<float>(width), static_cast<float>(height)};
  }
};

// What a whole screen is designed for, in UI units.
inline constexpr Vec2 kReferenceSize{1280, 720};

}  // namespace ui
