/*
 * Plays scenes, switches and cues against a world that moves only when told to, and checks what
 * can be heard. `Run` advances the time, and `Now` puts the current scene and its music into a few
 * words. Between the two, a test can tell what happens at once from what needs frames to pass.
 */
#include "session/sound/scene_sound.h"

#include <gtest/gtest.h>

#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/game_control.h"
#include "platform/core/random.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/files/files.h"
#include "platform/sound/cues.h"
#include "platform/view/templates.h"

namespace {

// Is the test's game control as well, so a test can hold the intro back through `intro_finished`.
struct Music : testing::Test, GameControl {
  Music() {
    // A fixed seed makes the random choices the same on each run.
    chance::Seed(7);
    GameControl::Set(this);
  }
  ~Music() override {
    GameControl::Set(nullptr);
    files::SetFolders({});
  }
  bool IsIntroFinished() const override { return intro_finished; }

  // Steps of 0.05 seconds until nothing is left. A remainder, even one from rounding, costs a
  // whole further frame.
  void Run(float seconds) {
    for (float left = seconds; left > 0; left -= 0.05f) world.Frame(0.05f);
  }
  // Scenes are told apart by address; one that is neither home nor battle counts as the castle.
  std::string Now() {
    const SoundSceneConfig* scene = scenes.CurrentSound();
    const std::string name = scene == nullptr               ? "none"
                             : scene == &scenes.homeSound   ? "home"
                             : scene == &scenes.battleSound ? "battle"
                                                            : "castle";
    return name + (scenes.IsPlayingMusic() ? " with music" : "");
  }

  // Sets up folders and device while the members are being initialised, which is before the
  // constructor's body and before `scenes` is fetched. That is why `world` has to stay declared
  // ahead of `scenes`.
  static World& Open(World& world) {
    files::SetFolders({CONTENT_FOLDER});
    Device::Use(Device::InMemory());
    return world;
  }

  World own_world;
  World& world = Open(own_world);
  SceneSound& scenes = SceneSound::Instance();
  bool intro_finished = true;
};

}  // namespace

TEST_F(Music, OneSceneFollowsAnother) {
  scenes.PlaySoundScene(scenes.homeSound);
  EXPECT_EQ(Now(), "home");
  Run(2);
  EXPECT_EQ(Now(), "home with music");
  scenes.PlayCastleSfx({});  // a building without sounds of its own
  Run(1);
  EXPECT_EQ(Now(), "castle with music");  // the theme runs on

  scenes.FadeOutSound();
  scenes.PlaySoundBattle();
  Run(0.2f);
  scenes.FadeOutSound();  // a second one that would end later
  scenes.PlaySoundBattle();
  EXPECT_EQ(Now(), "battle with music");  // still the old theme, more and more softly
  // Half a second after the first fade-out began the old theme is gone, so the second one did not
  // prolong it.
  Run(0.3f);
  EXPECT_EQ(Now(), "battle");
  Run(0.6f);
  EXPECT_EQ(Now(), "battle with music");

  scenes.FadeOutSound();
  Run(1);
  // Fading out ends the music but keeps the scene, and asking for the same scene again has to
  // start its music anew.
  EXPECT_EQ(Now(), "battle");
  scenes.PlaySoundBattle();  // the next one
  Run(1);
  EXPECT_EQ(Now(), "battle with music");
  scenes.StopAllSound();
  Run(1);
  EXPECT_EQ(Now(), "none");
}

TEST_F(Music, TheCityIsHeardOnceItIsInFrontAndTheStoryTold) {
  GameUI& screens = GameUI::Create();
  view::SetTemplateText("HomeUI", "Box HomeUI fill\n  + UIController");
  intro_finished = false;
  // Asked for before the screen is open and while the intro still runs. Nothing repeats the
  // request below, so it has to be remembered until both are settled.
  scenes.PlaySoundHome();
  UIController* home = screens.OpenNow(Template{"HomeUI"}, Stays{.alone = true});
  ASSERT_NE(home, nullptr);
  Run(1);
  EXPECT_EQ(Now(), "none");
  intro_finished = true;
  Run(0.1f);
  EXPECT_EQ(Now(), "home");
}

TEST_F(Music, SwitchesActAtOnceAndAreKept) {
  scenes.PlaySoundScene(scenes.homeSound);
  Run(2);
  scenes.ToggleMusic(false);
  EXPECT_EQ(Now(), "home");
  EXPECT_FALSE(PlayerSettings::MusicOn);
  // Time alone must not bring the music back.
  Run(3);
  EXPECT_EQ(Now(), "home");
  scenes.ToggleMusic(true);
  Run(2);
  EXPECT_EQ(Now(), "home with music");
  scenes.ToggleSfx(false);
  EXPECT_FALSE(PlayerSettings::SfxOn);
}

TEST_F(Music, TouchesAndRewardsAreHeardUnlessEffectsAreOff) {
  // Has to come before the first cue, as the counts below rely on the recording.
  sound::StartRecording();
  const auto heard = [](std::string_view name) {
    return std::ranges::count(sound::RecordedClips(), name, &sound::Begun::clip);
  };
  sound::Cues()("tap");
  sound::Cues()("tap");  // two at once are one
  view::SetTemplateText("Prize", "Box Prize hidden\n  + Cue sound=gift");
  // The template is hidden, so its cue stays silent until the object is made active.
  Object* prize = view::Instantiate("UI/Prize", world.Root());
  ASSERT_NE(prize, nullptr);
  EXPECT_EQ(heard("Sounds/gift"), 0);
  prize->SetActive(true);
  EXPECT_EQ(heard("Sounds/tap"), 1);
  EXPECT_EQ(heard("Sounds/gift"), 1);

  scenes.ToggleSfx(false);
  // Lets the earlier taps pass, so that the next one is not dropped merely for coming at the same
  // time as them.
  Run(1);
  sound::Cues()("tap");
  EXPECT_EQ(heard("Sounds/tap"), 1);
}
