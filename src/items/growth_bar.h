#pragma once

#include <cstdint>

#include "platform/ui/label.h"
#include "platform/ui/slider.h"

// The way of a piece from level to level, while others are chosen to be used up for it.
struct GrowthBar {
  int32_t (*begins)(int32_t level);  // with which experience; 0 when there is no such level
  ui::Slider& present;
  ui::Slider& gained;  // with what was chosen
  ui::Label& exp;
  ui::Label& level;

  void ShowPresent(int32_t at, int32_t experience) const;
  // Returns the level that it would reach, at most the last.
  int32_t ShowGained(int32_t from, int32_t last, int32_t experience, bool chosen) const;

 private:
  float Part(int32_t at, int32_t experience) const;
};
