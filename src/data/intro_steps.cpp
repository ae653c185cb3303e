/*
 * Turns the story resource into a map of steps, from which a step's NextStep or ReplayStep can be
 * looked up by id. Each entry is copied field by field, with no check that the ids it points to
 * exist.
 */
#include "data/intro_steps.h"

#include "platform/files/resources.h"

std::map<int, IntroStepInfo> ReadIntroSteps() {
  std::map<int, IntroStepInfo> steps;
  const json::Value story = resources::Json("Intro/steps");
  for (const json::Value& step : story["Steps"].Items()) {
    // Of two entries with the same Id the later one replaces the earlier. Type and MsgType are
    // plain numbers cast to their enums, so 0 is Talk and 2 is Overlay: moving an enumerator would
    // change what existing story data means.
    steps[step["Id"].Int()] = {.Id = step["Id"].Int(),
                               .Type = static_cast<IntroStepType>(step["Type"].Int()),
                               .NeedSave = step["NeedSave"].Bool(),
                               .ReplayParentSteps = step["ReplayParentSteps"].Ints(),
                               .ReplayStep = step["ReplayStep"].Int(),
                               .NextStep = step["NextStep"].Int(),
                               .HeroId = step["HeroId"].Int(),
                               .NPC = step["NPC"].Text(),
                               .NPCName = step["NPCName"].Int(),
                               .IsRight = step["IsRight"].Bool(),
                               .IntroBkg = step["IntroBkg"].Text(),
                               .HideBkg = step["HideBkg"].Bool(),
                               .Message = step["Message"].Int(),
                               .MsgType = static_cast<IntroMsgType>(step["MsgType"].Int()),
                               .MsgParams = step["MsgParams"].Ints(),
                               .WaitForUI = step["WaitForUI"].Text(),
                               .ClickRectIdx = step["ClickRectIdx"].Int(),
                               .GameState = step["GameState"].Int(),
                               .IntroEventName = step["IntroEventName"].Text()};
  }
  return steps;
}
