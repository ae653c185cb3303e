#include "session/quest_guide.h"

namespace {
QuestGuide* current = nullptr;
}

Event<>& QuestGuide::evtPlayingTutorialStatus() {
  static Event<> event;
  return event;
}

QuestGuide& QuestGuide::Instance() {
  static QuestGuide silent;
  return current ? *current : silent;
}

void QuestGuide::Set(QuestGuide* guide) {
  current = guide;
}
