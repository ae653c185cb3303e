/*
 * Plays one scene at a time, its theme and its random effects, by comparing due times with the
 * game clock in each frame. Asking for a scene only sets state: current_ points at its config and
 * playing_ says that it should sound, and OnFrame then starts whatever has come due. A fade goes
 * first: while fade_ is 0 or more nothing new is started from the scene, and one asked for
 * meanwhile is set up when the fade ends. Single effects bypass this and go straight to a source
 * of their own.
 */
#include "session/sound/scene_sound.h"

#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/game_control.h"
#include "framework/whereabouts.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "platform/core/world.h"
#include "platform/files/settings.h"
#include "platform/shell/openings.h"
#include "platform/sound/cues.h"
#include "platform/view/bind.h"

UI_BIND(BuildingUISfxConfig, BuildingId, Clips)

namespace {

constexpr float kFadeSeconds = 0.3f;

// Designated initialisers must keep the order in which the struct declares its fields. Sfx lies
// between them and is filled afterwards.
SoundSceneConfig ReadScene(const resources::Settings& scene) {
  SoundSceneConfig config{.ThemeMusic = sound::Find(scene["ThemeMusic"].Text()),
                          .DelayFirstPlay = scene["DelayFirstPlay"].Number(),
                          .DelayNextPlayMin = scene["DelayNextPlayMin"].Number(),
                          .DelayNextPlayMax = scene["DelayNextPlayMax"].Number(),
                          .SfxChannels = scene["SfxChannels"].Int(),
                          .SfxDelayFirstPlay = scene["SfxDelayFirstPlay"].Number(),
                          .SfxRangeTimeMin = scene["SfxRangeTimeMin"].Int(),
                          .SfxRangeTimeMax = scene["SfxRangeTimeMax"].Int()};
  for (const std::string& clip : scene["Sfx"].Texts()) config.Sfx.push_back(sound::Find(clip));
  return config;
}

// Looks the component up with Find rather than Instance, so that asking for a report never creates
// one. The scene is told by its address; with no current scene the name is empty.
const bool report = shell::RegisterReport("sound", [] {
  json::Value state;
  const auto* scenes = World::Instance().Find<SceneSound>();
  if (scenes == nullptr) return state;
  const SoundSceneConfig* scene = scenes->CurrentSound();
  state.Set("scene", scene == &scenes->homeSound     ? "home"
                     : scene == &scenes->battleSound ? "battle"
                     : scene == &scenes->castleSound ? "castle"
                                                     : "");
  state.Set("music", scenes->IsPlayingMusic());
  if (const sound::ClipPtr& clip = scenes->LastSfx()) state.Set("last", clip->Name());
  return state;
});

}  // namespace

SceneSound& SceneSound::Instance() {
  World& world = World::Instance();
  if (auto* scenes = world.Find<SceneSound>()) return *scenes;
  return Object::Create("SceneSound", world.Root()).Add<SceneSound>();
}

void SceneSound::OnCreated() {
  music_ = &GetObject().Add<sound::AudioSource>();
  music_->music = true;
  once_ = &GetObject().Add<sound::AudioSource>();
  sound::Cues().Add(this, [this](std::string_view name) { PlayCue(name); });
  // Battle begins at once. Any other place only sets the wait for the home screen, so the old
  // scene plays on until OnFrame sees that screen.
  Whereabouts::Instance().changed.Add(this, [this](Whereabouts::Place place) {
    place == Whereabouts::Battle ? PlaySoundBattle() : PlaySoundHome();
  });
  Guarded("sounds", [this] {
    const resources::Settings sounds("Settings/Sounds");
    homeSound = ReadScene(sounds["homeSound"]);
    battleSound = ReadScene(sounds["battleSound"]);
    castleSound = ReadScene(sounds["castleSound"]);
    upgradeClip = sound::Find(sounds["upgradeClip"].Text());
    recruitClip = sound::Find(sounds["recruitClip"].Text());
  });
}

void SceneSound::PlayCue(std::string_view name) {
  PlaySfx(sound::Find(fmt::format("Sounds/{}", name)));
}

// Only the address of `config` is kept and compared, so it must outlive its turn, as the member
// scenes do.
void SceneSound::PlaySoundScene(const SoundSceneConfig& config) {
  // One that was faded out begins anew, such as the battle after a battle.
  if (&config == current_ && playing_) return;
  waits_for_home_ = false;
  current_ = &config;
  // Only a start from silence sets new times. If a running scene has its theme due at second 120
  // and another takes over, that one's theme comes at 120.
  if (!std::exchange(playing_, true)) SetupSoundScene();
}

// If the castle is already playing, the new list is simply drawn from at the next due effect.
void SceneSound::PlayCastleSfx(std::vector<sound::ClipPtr> clips) {
  castleSound.Sfx = std::move(clips);
  PlaySoundScene(castleSound);
}

void SceneSound::SetupSoundScene() {
  const double now = clocks::GameSeconds();
  next_theme_ = now + current_->DelayFirstPlay;
  // With the list empty, PlayChannels deals every channel a new first time.
  next_sfx_.clear();
}

double SceneSound::NextEffect(double after) const {
  return after + chance::Int(current_->SfxRangeTimeMin, current_->SfxRangeTimeMax);
}

void SceneSound::OnFrame() {
  // Tested before the fade, so the home scene can be asked for during one. StepFade then starts
  // it.
  if (waits_for_home_ && GameUI::Exists() && GameControl::Instance().IsIntroFinished()) {
    const UIController* home = GameUI::Instance().GetLoadedUI("UI/HomeUI");
    if (home != nullptr && home->IsActive) {
      waits_for_home_ = false;
      PlaySoundScene(homeSound);
    }
  }
  if (fade_ >= 0) return StepFade();
  if (!playing_) return;
  const double now = clocks::GameSeconds();
  PlayTheme(now);
  PlayChannels(now);
}

void SceneSound::PlayTheme(double now) {
  const SoundSceneConfig& scene = *current_;
  if (!scene.ThemeMusic || now <= next_theme_) return;
  music_->clip = scene.ThemeMusic;
  music_->volume = 1;
  // The next turn is set even with music off, so the rhythm runs on unheard. A theme of 60 seconds
  // begun at 10, with a pause of 5 to 15, is due again between 75 and 85.
  if (PlayerSettings::MusicOn) music_->Play();
  next_theme_ = now + scene.ThemeMusic->Seconds() +
                chance::Real(scene.DelayNextPlayMin, scene.DelayNextPlayMax);
}

void SceneSound::PlayChannels(double now) {
  const SoundSceneConfig& scene = *current_;
  // Sources are only ever added; a scene with fewer channels leaves the rest idle.
  const auto count = static_cast<size_t>(std::max(0, scene.SfxChannels));
  while (channels_.size() < count) channels_.emplace_back(&GetObject().Add<sound::AudioSource>());
  while (next_sfx_.size() < count) next_sfx_.push_back(NextEffect(now + scene.SfxDelayFirstPlay));
  if (scene.Sfx.empty()) return;
  for (size_t i = 0; i < count; ++i) {
    if (now <= next_sfx_[i]) continue;
    const auto drawn = chance::Int(0, static_cast<int>(scene.Sfx.size()));
    const sound::ClipPtr& clip = scene.Sfx[static_cast<size_t>(drawn)];
    channels_[i]->volume = 1;
    if (PlayerSettings::SfxOn) channels_[i]->PlayOneShot(clip);
    // The pause counts from the end of the clip, and an empty clip counts as 0 seconds.
    next_sfx_[i] = NextEffect(now + (clip ? clip->Seconds() : 0));
  }
}

void SceneSound::FadeOutSound() {
  playing_ = false;
  // A second call doesn't restart a fade under way, but it does call off a scene asked for since.
  if (fade_ < 0) fade_ = 0;
}

void SceneSound::StepFade() {
  // Taken before the time is added: with frames of 0.2 seconds the second one reaches volume 0,
  // and the third stops the sources.
  const bool silent = fade_ >= kFadeSeconds;
  fade_ += clocks::FrameSeconds();
  SetVolumes(std::max(0.0f, 1 - fade_ / kFadeSeconds));
  if (!silent) return;
  // A frame after the last bit was heard, so that nothing clicks.
  music_->Stop();
  once_->Stop();
  StopSfx();
  fade_ = -1;
  // Set up again so that the first delay counts from the end of the fade. The volumes stay at 0
  // until the next play sets them to 1.
  if (playing_) SetupSoundScene();
}

void SceneSound::SetVolumes(float volume) {
  music_->volume = once_->volume = volume;
  for (const auto& channel : channels_) channel->volume = volume;
}

void SceneSound::StopAllSound() {
  music_->Stop();
  once_->Stop();
  StopSfx();
  // current_ may be null only while playing_ is false, since the players dereference it unchecked.
  playing_ = waits_for_home_ = false;
  current_ = nullptr;
}

void SceneSound::StopMusic() {
  // The due time stays, so the theme returns at its next turn.
  music_->Stop();
}

void SceneSound::StopSfx() {
  for (const auto& channel : channels_) channel->Stop();
}

void SceneSound::ToggleMusic(bool on) {
  PlayerSettings::MusicOn = on;
  if (!on) {
    music_->Stop();
  } else if (current_ != nullptr) {
    // Without this the theme could wait out a whole turn that was counted while music was off.
    next_theme_ = clocks::GameSeconds() + current_->DelayFirstPlay;
  }
}

void SceneSound::ToggleSfx(bool on) {
  PlayerSettings::SfxOn = on;
  if (!on) {
    StopSfx();
  } else {
    next_sfx_.clear();
  }
}

void SceneSound::PlaySfx(const sound::ClipPtr& clip) {
  constexpr double kEcho = 0.15;  // the same again so soon would only be louder
  const double now = clocks::GameSeconds();
  // A clip not heard before is entered with the present time, and `first` lets it through. One
  // played at 10.00 is dropped at 10.10 without moving the time, and plays again at 10.16.
  const auto [last, first] = once_at_.try_emplace(clip.get(), now);
  if (!PlayerSettings::SfxOn || (!first && now - last->second < kEcho)) return;
  last->second = now;
  once_->volume = 1;
  once_->PlayOneShot(clip);
  last_once_ = clip;
}
