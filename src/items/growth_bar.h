#pragma once

#include <cstdint>

#include "platform/ui/label.h"
#include "platform/ui/slider.h"

// The way of a piece from level to level, while others are chosen to be used up for it.
struct GrowthBar {
  int32_t (*begins)(int32_t level);  // the experience at which a level begins; 0: there is none
  ui::Slider& present;
  ui::Slider& gained;  // with the chosen pieces
  ui::Label& exp;
  ui::Label& level;

  void ShowPresent(int32_t at, int32_t experience) const;
  // Returns the level that the piece would reach, at most `last`. It rises by chosen pieces alone,
  // whatever experience it has.
  int32_t ShowGained(int32_t from, int32_t last, int32_t experience, bool chosen) const;

 private:
  float Part(int32_t at, int32_t experience) const;
};
