/*
 * Turns an experience total into slider fractions and labels: Part scales it within one level, and
 * ShowGained first walks up the levels that the total already covers.
 */
#include "items/growth_bar.h"

#include <algorithm>

#include "platform/core/object.h"
#include "platform/text/format.h"

// How much of the way to the next level.
float GrowthBar::Part(int32_t at, int32_t experience) const {
  const int32_t from = begins(at), to = begins(at + 1);
  // With begins(3) = 100 and begins(4) = 300, 150 experience gives 0.25. A next level that doesn't
  // begin higher, such as 0 past the top, gives a full bar.
  return to > from ? static_cast<float>(experience - from) / static_cast<float>(to - from) : 1;
}

void GrowthBar::ShowPresent(int32_t at, int32_t experience) const {
  present.SetValueSilently(Part(at, experience));
}

int32_t GrowthBar::ShowGained(int32_t from, int32_t last, int32_t experience, bool chosen) const {
  int32_t reached = from;
  while (chosen && reached < last && experience >= begins(reached + 1)) ++reached;
  present.SetShown(reached == from);
  gained.SetShown(chosen);
  gained.SetValueSilently(Part(reached, experience));
  exp.SetShown(reached < last);
  const int32_t way = begins(reached + 1) - begins(reached);
  exp.SetText(
      text::Format("{0}/{1}", std::max(0, std::min(experience - begins(reached), way)), way));
  level.SetText(text::Format(reached > from ? "<color=gain>{0}</color>" : "{0}", reached));
  return reached;
}
