/*
 * Sets the place's height to one to five rows, then refits the board: 0 rows count as 1, 8 as 5.
 */
#include "framework/kit/fit_list.h"

#include <algorithm>

#include "framework/common_ui/dialog_anim.h"
#include "platform/core/object.h"

void FitList(const UIController& dialog, Object& place, int rows, float row_height) {
  constexpr int kMost = 5;
  place.Place().SetWish({.height = LayoutWish::Side::Fixed,
                         .size = {0, static_cast<float>(std::clamp(rows, 1, kMost)) * row_height}});
  FitBoard(dialog);
}
