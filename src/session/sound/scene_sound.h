#pragma once

#include <map>
#include <vector>

#include "platform/sound/sound.h"

// What is heard in one part of the game: a theme with pauses, and now and then one of the effects.
struct SoundSceneConfig {
  sound::ClipPtr ThemeMusic;  // none: a scene without music
  float DelayFirstPlay = 0;
  float DelayNextPlayMin = 0, DelayNextPlayMax = 0;  // silence after each play

  std::vector<sound::ClipPtr> Sfx;
  int SfxChannels = 0;          // so many effects may sound at once
  float SfxDelayFirstPlay = 0;  // before the first one, on top of its pause
  int SfxRangeTimeMin = 0, SfxRangeTimeMax = 0;
};

// On a building's screen: what is heard inside that building.
class BuildingUISfxConfig : public Component {
 public:
  int BuildingId = 0;
  std::vector<sound::ClipPtr> Clips;
};

// All music, the sounds of places, and single effects. What a player switched off stays silent.
class SceneSound : public Component {
 public:
  static SceneSound& Instance();  // of this world, made when first asked for

  // Read from content/settings/Sounds.json.
  SoundSceneConfig homeSound, battleSound, castleSound;
  sound::ClipPtr upgradeClip, recruitClip;

  // A scene that takes over from another keeps its theme's turn, so that music runs on.
  void PlaySoundScene(const SoundSceneConfig& config);
  void PlaySoundBattle() { PlaySoundScene(battleSound); }
  void PlayCastleSfx(std::vector<sound::ClipPtr> clips);  // inside a building
  // Begins as soon as the home screen is in front and the intro over.
  void PlaySoundHome() { waits_for_home_ = true; }

  void FadeOutSound();  // a scene that is asked for meanwhile begins afterwards
  void StopAllSound();
  void StopMusic();
  void StopSfx();

  // The player's switches; they are kept.
  void ToggleMusic(bool on);
  void ToggleSfx(bool on);

  void PlaySfx(const sound::ClipPtr& clip);
  void PlayBuildingUpgradeSfx() { PlaySfx(upgradeClip); }
  void PlayRecruitSfx() { PlaySfx(recruitClip); }

  const SoundSceneConfig* CurrentSound() const { return current_; }
  bool IsPlayingMusic() const { return music_->IsPlaying(); }
  const sound::ClipPtr& LastSfx() const { return last_once_; }

  void OnCreated() override;
  void OnFrame() override;

 private:
  void SetupSoundScene();
  void PlayTheme(double now);
  void PlayChannels(double now);
  double NextEffect(double after) const;
  void PlayCue(std::string_view name);  // a touch, a reward, an error
  void StepFade();
  void SetVolumes(float volume);

  Ref<sound::AudioSource> music_, once_;
  std::vector<Ref<sound::AudioSource>> channels_;

  const SoundSceneConfig* current_ = nullptr;
  bool playing_ = false;
  bool waits_for_home_ = false;
  double next_theme_ = 0;
  std::vector<double> next_sfx_;                  // when each channel plays next
  std::map<const sound::Clip*, double> once_at_;  // when a single effect last began
  sound::ClipPtr last_once_;
  float fade_ = -1;  // seconds since the fade began; below 0 there is none
};
