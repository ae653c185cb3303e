#pragma once

#include "app/intro/intro_ui.h"

// The guide's words and its finger, over screens that stay in use.
class TutorialUI : public IntroUI {
 public:
  void ShowTextTalk(const std::string& message);
  void ShowTouch(const Object& target, int arrowDir);  // each frame, as the target may move
  void SetDragSlider(const Object& from, const Object& to, int direction, float duration);

  Ref<Object> transArrowSlider;
  Refs<Object> slideArrows;              // to the right, to the left, up, down
  Ref<Object> fingerAbove, fingerBelow;  // for where both sides of the frame are in use
  Ref<Object> fingerWithin;              // something large
  Refs<Object> fingersOn;                // on the frame's corners, where all its sides are
  Ref<Object> around;                    // what darkens all but the target, in place of a finger

  bool waits = false;  // for a screen that the player may never open: news need not wait with him
  bool IsQuestion() const override { return !waits; }
  bool OnBackKey() override;  // goes on, as any tap does while he speaks

 private:
  void ShowArrowSlider();
  void PointAt(const Object& target, bool left);
  void ChooseFinger(const Object& target);
  Rect HandOf(const Object& finger) const;  // on the screen

  Ref<const Object> pointed_;  // the finger was chosen for it, as it stood there
  Vec2 pointed_at_;
  bool from_left_ = false;
  int64_t looked_at_ = 0;  // the second in which it was last seen what lies below
  Ref<Object> finger_;     // none where it would be in the way everywhere
  Ref<const Object> sliderFrom, sliderTo;
  int slidingDir = 0;
  float slidingDuration = 0;
  double sliding_since_ = 0;
};
