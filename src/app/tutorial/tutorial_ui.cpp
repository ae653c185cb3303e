#include "app/tutorial/tutorial_ui.h"

#include <cmath>

#include "platform/core/clock.h"

UI_BIND(TutorialUI)

void TutorialUI::ShowSlide(const Object& from, const Object& to) {
  constexpr double kSlide = 0.75, kRest = 0.65;
  const double part = std::fmod(clocks::ScaledSeconds(), kSlide + kRest) / kSlide;
  const Vec2 begin = from.Place().WorldPosition(), end = to.Place().WorldPosition();
  objGroupTouch->SetActive(true);
  touchSpot->Place().SetSize({64, 64});
  touchSpot->Place().SetWorldPosition(begin +
                                      (end - begin) * static_cast<float>(std::min(1.0, part)));
  objArrow->SetActive(part <= 1);
}
