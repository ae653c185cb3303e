/*
 * Runs screen fades through the one SceneDirector frame by frame and reads their progress from a
 * string that the callbacks write to. A fade tells when the screen is covered, when the new scene
 * is ready and when the view is open again, and the tests compare the order of these words.
 */
#include "framework/scene_director.h"

#include <gtest/gtest.h>

#include "platform/core/world.h"
#include "platform/view/templates.h"

namespace {

// The callbacks hold `told` by reference, so it must outlive the fade; `name` is copied into each.
std::shared_ptr<TransitionFade> Fade(float seconds, std::string name, std::string& told) {
  auto fade = std::make_shared<TransitionFade>(seconds);
  fade->onStepOutDidFinish = [&told, name] { told += name + " covered, "; };
  fade->onStepInEnter = [&told, name] { told += name + " ready, "; };
  fade->onStepInDidFinish = [&told, name] { told += name + " open. "; };
  return fade;
}

}  // namespace

TEST(SceneDirector, TransitionsFollowEachOtherAndEndWhateverFails) {
  World world;
  std::string told;
  SceneDirector& director = SceneDirector::Instance();
  auto first = Fade(0.66f, "one", told);
  first->onStepInEnter = [] { throw std::runtime_error("lost"); };
  // The second fade is handed over while the first still runs, so it has to wait.
  director.Transtion(first);
  director.Transtion(Fade(0, "two", told));
  // 20 frames are 0.333 s, just past half of 0.66 s.
  for (int i = 0; i < 20; ++i) world.Frame(1.0f / 60);
  EXPECT_EQ(told, "one covered, ");
  // After 44 frames, 0.733 s, the first is over despite its exception and the second has run too.
  for (int i = 0; i < 24; ++i) world.Frame(1.0f / 60);
  EXPECT_EQ(told, "one covered, one open. two covered, two ready, two open. ");
  EXPECT_FALSE(director.IsRunningTransition());
  EXPECT_TRUE(director.GetObject().Children().empty());
}

TEST(SceneDirector, AScenesChangeIsNeverSeen) {
  World world;
  view::SetTemplateText("meadow", "Box meadow");
  std::string told;
  auto fade = Fade(0.2f, "in", told);
  fade->sceneLoader = std::make_shared<SceneFileLoader>("meadow");
  fade->onStepOutDidFinish = [&] { EXPECT_EQ(world.FindScene("meadow"), nullptr); };
  fade->onStepInEnter = [&] { EXPECT_NE(world.FindScene("meadow"), nullptr); };
  SceneDirector::Instance().Transtion(fade);
  for (int i = 0; i < 20; ++i) world.Frame(1.0f / 60);
}
