#pragma once

#include "app/intro/intro_ui.h"

// The guide's words and its finger, over screens that stay in use.
class TutorialUI : public IntroUI {
 public:
  void ShowSlide(const Object& from, const Object& to);  // each frame: the finger shows a way
};
