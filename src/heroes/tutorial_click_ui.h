#pragma once

#include "heroes/hero_execute_list.h"
#include "platform/ui/button.h"
#include "platform/ui/slider.h"

// Beside a screen's controller: what the guide through the first quests may point at there. Fixed
// places are all called `regionRects`, or the one that the template names.
class TutorialClickUI : public Component {
 public:
  Refs<Object> regionRects;
  Maybe<HeroExecuteList> heroSelectList;
  Maybe<ui::Slider> slider;
  Refs<Object> sliderTargets;  // where its way begins and ends
};

// Beside a screen's controller: the places on it that the opening story may point at. Each is a
// button.
class IntroClickUI : public Component {
 public:
  Refs<ui::Button> regionRects;
};
