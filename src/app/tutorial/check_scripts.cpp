/*
 * Checks the guide's quests without playing them and returns one line of text for each problem.
 * CheckScripts puts each step through ProblemOf, which holds it against the texts, the screen
 * prototypes and the places on them. It then checks that the step numbers listed by the quest and
 * its sub-quests exist.
 */
#include "app/tutorial/check_scripts.h"

#include "data/texts.h"
#include "heroes/tutorial_click_ui.h"
#include "platform/view/library.h"
#include "session/tutorial_targets.h"
#include "tables/city.h"

namespace {

// Gives the first problem found, or an empty text when there is none. The order matters: the
// screen is known to exist before its places are looked up.
std::string ProblemOf(const TutorialQuestStepInfo& step) {
  const bool talks = step.Type == TutorialStepType::Talk;
  // A missing text shows its number.
  if (talks && GameAssets::GetClientText(step.Message).ends_with(fmt::format("_{}", step.Message)))
    return fmt::format("there is no text {}", step.Message);
  const Object* screen = view::Library::Instance().Prototype(step.WaitForUI);
  // A talk may name no screen. Then screen stays null, which is harmless because talks return
  // before it is used.
  if (screen == nullptr && !(talks && step.WaitForUI.empty())) {
    return fmt::format("there is no screen {}", step.WaitForUI);
  }
  if (talks) return "";
  // The first parameter is the kind of target, the second says which one, and 0 stands in for a
  // missing second.
  const int type = step.IntParams.empty() ? -1 : step.IntParams[0];
  const int which = step.IntParams.size() > 1 ? step.IntParams[1] : 0;
  if (FinderOf(static_cast<TutorialClickType>(type)) == nullptr) {
    return fmt::format("the guide can't point at {}", type);
  }
  const auto* places = screen->Get<TutorialClickUI>();
  // Buttons and buildings alone are looked up here; other kinds pass once they have a finder.
  const bool is_there = type == static_cast<int>(TutorialClickType::Button)
                            ? places != nullptr && places->regionRects[which]
                        : type == static_cast<int>(TutorialClickType::HomeBuilding)
                            ? tables::BuildingInfo::mapInfo.Contains(which)
                            : true;
  return is_there ? "" : fmt::format("{} has no place {} for the guide", step.WaitForUI, which);
}

}  // namespace

std::vector<std::string> CheckScripts(const std::map<int, TutorialQuestInfo>& quests) {
  std::vector<std::string> problems;
  for (const auto& [_, quest] : quests) {
    const auto count = static_cast<int>(quest.Steps.size());
    const auto report = [&](int step, const std::string& problem) {
      if (!problem.empty())
        problems.push_back(fmt::format("quest {}, step {}: {}", quest.Id, step, problem));
    };
    for (int i = 0; i < count; ++i) report(i, ProblemOf(quest.Steps[static_cast<size_t>(i)]));
    // These are positions in quest.Steps: with 3 steps, 2 is the last good one and 3 is reported.
    // Playing the quest reads them with at(), which throws on a bad one.
    std::vector<int> played = quest.RootSteps;
    for (const TutorialSubQuestInfo& part : quest.SubQuests) {
      played.insert(played.end(), part.Steps.begin(), part.Steps.end());
    }
    for (const int step : played) {
      if (step < 0 || step >= count) report(step, "there is no such step; they count from 0");
    }
  }
  return problems;
}
