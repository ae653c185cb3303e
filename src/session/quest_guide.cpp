/*
 * Hands out the guide in force, or a silent one, and a status event that outlives a change of
 * guide.
 */
#include "session/quest_guide.h"

namespace {
QuestGuide* the_guide = nullptr;
}

Event<>& QuestGuide::evtPlayingTutorialStatus() {
  static Event<> event;
  return event;
}

QuestGuide& QuestGuide::Instance() {
  static QuestGuide silent;
  return the_guide ? *the_guide : silent;
}

void QuestGuide::Set(QuestGuide* guide) {
  the_guide = guide;
}
