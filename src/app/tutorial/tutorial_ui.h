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
  Ref<Object> fingerBelow;   // for where both sides of the frame are written on

 private:
  void ShowArrowSlider();
  void PointAt(const Object& target, bool left);

  Ref<const Object> pointed_;  // the finger was chosen for it, as it stood there
  Vec2 pointed_at_;
  bool from_left_ = false;
  Ref<Object> finger_;
  Ref<const Object> sliderFrom, sliderTo;
  int slidingDir = 0;
  float slidingDuration = 0;
  double sliding_since_ = 0;
};
