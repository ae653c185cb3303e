/*
 * Maps a click type to one finder; registering a type again replaces it.
 */
#include "session/tutorial_targets.h"

#include <map>

namespace {

// Built at the first call, so registrations during static initialisation find it ready.
std::map<TutorialClickType, FindTutorialTarget>& Finders() {
  static std::map<TutorialClickType, FindTutorialTarget> finders;
  return finders;
}

}  // namespace

bool RegisterTutorialTarget(TutorialClickType type, FindTutorialTarget find) {
  Finders()[type] = std::move(find);
  return true;
}

const FindTutorialTarget* FinderOf(TutorialClickType type) {
  const auto found = Finders().find(type);
  return found == Finders().end() ? nullptr : &found->second;
}
