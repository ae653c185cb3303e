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
  Ref<Object> fingerAbove, fingerBelow;  // when both sides of the frame are in use
  Ref<Object> fingerWithin;              // for a large target
  Refs<Object> fingersOn;                // on the frame's corners, when its sides are in use
  Ref<Object> around;                    // what darkens all but the target, in place of a finger

  bool waits = false;  // for a screen that the player may never open: news need not wait with him
  bool IsQuestion() const override { return !waits; }
  bool OnBackKey() override;  // goes on, as any tap does, while the guide speaks

 private:
  void ShowArrowSlider();
  void PointAt(const Object& target, bool left);
  void ChooseFinger(const Object& target);
  Rect HandOf(const Object& finger) const;  // on the screen

  Ref<const Object> pointed_;  // the target that the finger was chosen for
  Vec2 pointed_at_;
  bool from_left_ = false;
  int64_t looked_at_ = 0;  // the second of the last check what the finger hides
  Ref<Object> finger_;     // null: a finger would be in the way everywhere
  Ref<const Object> sliderFrom, sliderTo;
  int slidingDir = 0;
  float slidingDuration = 0;
  double sliding_since_ = 0;
};
