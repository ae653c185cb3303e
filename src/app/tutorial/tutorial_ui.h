#pragma once

#include "app/intro/intro_ui.h"

// The guide's words and its finger, over screens that stay in use.
class TutorialUI : public IntroUI {
 public:
  void ShowTextTalk(const std::string& message);
  void ShowTouch(const Object& target, int arrowDir);  // each frame, as the target may move
  void SetDragSlider(const Object& from, const Object& to, int direction, float duration);

  Ref<Object> transArrowSlider;
  Refs<Object> slideArrows;  // to the right, to the left, up, down

 private:
  void ShowArrowSlider();

  Ref<const Object> sliderFrom, sliderTo;
  int slidingDir = 0;
  float slidingDuration = 0;
  double sliding_since_ = 0;
};
