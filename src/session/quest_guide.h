#pragma once

#include "models/forward/quests.h"
#include "platform/core/event.h"

// The guide through the first quests, for those who send the player to him. The application has
// him; without one he is silent.
class QuestGuide {
 public:
  virtual ~QuestGuide() = default;
  virtual bool IsPlayingTutorial() const { return false; }
  virtual bool KnowsWayTo(const models::Quest& quest) const { return false; }  // for main quests
  virtual void PlayTutorialQuest() {}  // the next one of the guide's own quests
  virtual void PlayHintMainQuest(const models::Quest& quest) {
  }  // shows where to begin with `quest`
  virtual void EndTutorial() {}  // the player has turned to something else

  // Raised when he begins and ends, and once the server knows that the opening story is over.
  static Event<>& evtPlayingTutorialStatus();

  static QuestGuide& Instance();
  static void Set(QuestGuide* guide);  // none: he is silent
};
