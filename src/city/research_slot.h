#pragma once

#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// The countdown of a running research, and what a press on it or its slot opens.
class ResearchProgressTimer : public Component {
 public:
  static constexpr int kLocked = -1, kOpen = 0;

  void Show(int64_t timeFinished);
  void RefreshTimer();
  void Stop();
  void ShowProgressDetail();
  void FreeSkip();
  void SkipResearch();

  void OnCreated() override;

  int researchId = kOpen;  // or one of the above
  bool RunningTimer = false;

  Ref<ui::Label> timer;
  Maybe<Object> btnSkip, btnFreeSkip;

 private:
  int64_t _timeFinished = 0;
};

// A place for a research: free, taken, or still closed.
class ResearchSlot : public Component {
 public:
  void Show(int researchId, int64_t timeFinished);
  void RefreshProgressTimer();

  Ref<ui::Image> Icon;
  Ref<ui::Label> researchName;
  Ref<ResearchProgressTimer> progressTimer;
  Ref<Object> timer, btnSkip;
};
