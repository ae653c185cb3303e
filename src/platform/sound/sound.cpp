/*
 * Plays clips through SDL_mixer on 48 channels and the library's single music stream, which counts
 * here as voice 48. The free functions and the sources' methods go to one Mixer held by the World;
 * it opens the device, keeps loaded clips by path, and notes which source and clip each voice
 * played last. A step late in the frame applies changed volumes and forgets voices that have
 * ended. Recording hooks into the finished mix: the hook runs on the audio thread and shares the
 * samples with the game under a lock.
 */
#include "platform/sound/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "platform/core/log.h"
#include "platform/core/world.h"
#include "platform/device/durable_file.h"
#include "platform/files/files.h"
#include "platform/files/resources.h"
#include "platform/view/bind.h"
#include "platform/view/source.h"

namespace sound {
namespace {

constexpr const char* kTag = "Sound";
constexpr int kRate = 44'100;
constexpr int kOutputs = 2;
constexpr int kBuffer = 1024;
constexpr int kVoices = 48;
constexpr int kMusicVoice = kVoices;  // the library plays streamed sounds apart from the others

struct FreeChunk {
  void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};
struct CloseFile {
  void operator()(SDL_RWops* file) const { SDL_RWclose(file); }
};
struct FreeMusic {
  void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};

struct LoadedClip : Clip {
  // Either all of it, or what it is read from while it plays.
  std::unique_ptr<Mix_Chunk, FreeChunk> whole;
  // Declared in this order because members go in reverse: first the stream, then the file that it
  // reads, last the bytes under that file.
  std::string bytes;
  std::unique_ptr<SDL_RWops, CloseFile> file;
  std::unique_ptr<Mix_Music, FreeMusic> stream;

  void Describe(std::string_view name, double seconds) {
    name_ = name;
    // The library gives a negative length when it knows none; that becomes 0.
    seconds_ = static_cast<float>(std::max(0.0, seconds));
  }
};

// The first ending that exists wins: with both an .ogg and a .wav, the .ogg is read.
std::optional<std::string> ReadSound(std::string_view path) {
  for (const char* ending : {".ogg", ".wav", ".mp3"}) {
    const std::string file = std::string(path) + ending;
    if (files::Exists(file)) return files::Read(file);
  }
  return std::nullopt;
}

// 44,100 frames of two 16-bit samples make 176,400 bytes, so 441,000 bytes last 2.5 seconds.
constexpr double kBytesASecond = double{kRate} * kOutputs * sizeof(int16_t);

// The hook on the audio thread touches only `samples`, which is what the lock is for; `runs` and
// `begun` belong to the game's side.
struct Recording {
  std::mutex lock;
  std::string samples;
  bool runs = false;
  std::vector<Begun> begun;

  // Takes the lock itself, so a caller must not hold it already.
  double Seconds() {
    const std::lock_guard guard(lock);
    return static_cast<double>(samples.size()) / kBytesASecond;
  }
};
Recording& TheRecording() {
  static Recording recording;
  return recording;
}

// The device's sound output and who plays on it.
class Mixer {
 public:
  Mixer() {
    if (!Open()) {
      logging::Warning(kTag, "silent, as there is no sound card: {}", SDL_GetError());
      // A card that nobody hears keeps the time of all that plays.
      SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
      while (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);  // of the real driver
      // SDL counts the starts of its audio and picks a driver only at the first, so all of them
      // had to be undone before this attempt. A failure here is final and leaves the constructor
      // as an exception.
      if (!Open()) throw std::runtime_error(SDL_GetError());
    }
    Mix_AllocateChannels(kVoices);
    World::Instance().AddStep(Phase::LateSteps, [this] { FollowVolumes(); });
    resources::WhenDroppingUnused([this] {
      // A count of 1 is this map's own reference. A clip in `voices_` has one more and stays; a
      // path that was not found is held as null, counts 0, and is looked for again after this.
      std::erase_if(clips_, [](const auto& clip) { return clip.second.use_count() <= 1; });
    });
  }
  ~Mixer() {
    // Members are destroyed only after this body, when the library would be closed already, so
    // clips and voices are emptied by hand between the halt and the close.
    Mix_HaltChannel(-1);
    Mix_HaltMusic();
    clips_.clear();
    voices_ = {};
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  ClipPtr Find(std::string_view path) {
    if (const auto found = clips_.find(path); found != clips_.end()) return found->second;
    std::shared_ptr<LoadedClip> clip = Load(path);
    // A failure is kept as well, as null, so that asking again for a missing sound does not search
    // the files again.
    return clips_.emplace(path, std::move(clip)).first->second;
  }

  // `own` marks the source's main clip, the only kind that may loop; one-shots play once. A null
  // clip ends here quietly.
  void Play(AudioSource& source, const ClipPtr& clip, bool own) {
    const auto loaded = std::dynamic_pointer_cast<const LoadedClip>(clip);
    if (!loaded) return;
    const int loops = own && source.loop ? -1 : 0;
    const bool streamed = loaded->stream != nullptr;
    // There is one music stream for everybody, so a new one ends that of any other source.
    if (streamed) Mix_HaltMusic();
    const int voice = streamed ? kMusicVoice : Mix_GroupAvailable(-1);
    if (voice < 0) return;          // so many sounds at once that nobody misses one more
    SetVoiceVolume(voice, source);  // before it begins: it still has that of its last sound
    if (streamed ? Mix_PlayMusic(loaded->stream.get(), loops) != 0
                 : Mix_PlayChannel(voice, loaded->whole.get(), loops) < 0) {
      return;
    }
    // Only now is the clip that this voice played before let go, as the voice has already turned
    // to the new one.
    voices_[static_cast<size_t>(voice)] = {&source, loaded, own};
    Recording& recording = TheRecording();
    // The length recorded so far serves as the clock: after 88,200 bytes a clip is noted as begun
    // at 0.5.
    if (recording.runs) recording.begun.push_back({loaded->Name(), recording.Seconds()});
  }

  // Runs for the voices that this source has now.
  template <class F>
  void ForEachVoice(const AudioSource& source, F&& run) const {
    for (int voice = 0; voice <= kMusicVoice; ++voice) {
      const Voice& playing = voices_[static_cast<size_t>(voice)];
      // An ended voice keeps its entry until FollowVolumes clears it, hence the question whether
      // it is busy. Paused voices count as busy, so OnPause finds them again to resume them.
      if (playing.source == &source && IsBusy(voice)) run(voice, playing);
    }
  }

  static void Halt(int voice) { voice == kMusicVoice ? Mix_HaltMusic() : Mix_HaltChannel(voice); }
  static void Hold(int voice, bool paused) {
    if (voice == kMusicVoice) {
      paused ? Mix_PauseMusic() : Mix_ResumeMusic();
    } else {
      paused ? Mix_Pause(voice) : Mix_Resume(voice);
    }
  }

  // By the order of Group: 0 is music, 1 effects. The source's `music` flag chooses between them,
  // not whether the clip is streamed.
  float volumes[2] = {1, 1};  // of each group

 private:
  struct Voice {
    Ref<AudioSource> source;
    std::shared_ptr<const LoadedClip> clip;  // lives at least as long as it sounds
    bool own = false;                        // the source's clip, no one-shot
  };

  static bool Open() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    if (Mix_OpenAudio(kRate, AUDIO_S16SYS, kOutputs, kBuffer) == 0) return true;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);  // else the next attempt would ask the same driver
    return false;
  }

  static bool IsBusy(int voice) {
    return (voice == kMusicVoice ? Mix_PlayingMusic() : Mix_Playing(voice)) != 0;
  }

  static std::shared_ptr<LoadedClip> Load(std::string_view path) {
    std::optional<std::string> bytes = ReadSound(path);
    if (!bytes) return nullptr;
    auto clip = std::make_shared<LoadedClip>();
    clip->bytes = std::move(*bytes);
    // The file reads the clip's own bytes in place, so they are moved into the clip first and must
    // not change while it is open.
    clip->file.reset(SDL_RWFromConstMem(clip->bytes.data(), static_cast<int>(clip->bytes.size())));
    if (path.starts_with("Music/")) {
      // The 0 leaves closing the file to the clip, as the stream goes on reading from it.
      clip->stream.reset(Mix_LoadMUS_RW(clip->file.get(), 0));
      if (clip->stream) clip->Describe(path, Mix_MusicDuration(clip->stream.get()));
    } else {
      // Decoded as a whole into memory of its own, after which neither the file nor its bytes are
      // needed.
      clip->whole.reset(Mix_LoadWAV_RW(clip->file.get(), 0));
      clip->file.reset();
      clip->bytes = {};
      if (clip->whole) clip->Describe(path, clip->whole->alen / kBytesASecond);
    }
    if (clip->stream || clip->whole) return clip;
    logging::Error(kTag, "{} is no sound: {}", path, Mix_GetError());
    return nullptr;
  }

  void SetVoiceVolume(int voice, const AudioSource& source) const {
    const float share = volumes[source.music ? 0 : 1] * std::clamp(source.volume, 0.0f, 1.0f);
    // Music at 0.5 and a source at 0.5 give a share of 0.25, which is 32 of the library's 128.
    const int volume = static_cast<int>(std::lround(share * MIX_MAX_VOLUME));
    voice == kMusicVoice ? Mix_VolumeMusic(volume) : Mix_Volume(voice, volume);
  }

  // Clearing an ended voice also gives up its hold on the clip. A voice whose source is gone but
  // which still sounds keeps its last volume.
  void FollowVolumes() {
    for (int voice = 0; voice <= kMusicVoice; ++voice) {
      Voice& playing = voices_[static_cast<size_t>(voice)];
      if (!playing.clip) continue;
      if (!IsBusy(voice)) {
        playing = {};
      } else if (const AudioSource* source = playing.source.Get()) {
        SetVoiceVolume(voice, *source);
      }
    }
  }

  std::map<std::string, std::shared_ptr<LoadedClip>, std::less<>> clips_;
  // One more than the channels, for the music voice at the end.
  std::array<Voice, kVoices + 1> voices_;
};

Mixer& TheMixer() {
  return World::Instance().Part<Mixer>();
}

template <class T>
void AppendNumber(std::string& bytes, T value) {
  // Lowest byte first, as WAV files want it on any machine: 44,100 is 0xAC44 and becomes 44 AC 00
  // 00.
  for (size_t i = 0; i < sizeof value; ++i) bytes += static_cast<char>(value >> 8 * i & 0xFF);
}

}  // namespace

ClipPtr Find(std::string_view path) {
  return TheMixer().Find(path);
}

bool ReadText(std::string_view text, ClipPtr& clip) {
  clip = Find(text);
  return clip != nullptr;
}
bool ReadText(std::string_view text, std::vector<ClipPtr>& clips) {
  for (const std::string_view name : view::SplitList(text)) {
    // Stops at the first unknown name, whose null clip is then the last in the list.
    if (!ReadText(name, clips.emplace_back())) return false;
  }
  return true;
}

void SetVolume(Group group, float volume) {
  // Voices that already sound take this up at the next FollowVolumes.
  TheMixer().volumes[static_cast<int>(group)] = std::clamp(volume, 0.0f, 1.0f);
}

void AudioSource::Play() {
  Mixer& mixer = TheMixer();
  mixer.ForEachVoice(*this, [](int voice, const auto& playing) {
    // Only the source's own clip starts over; its one-shots sound on.
    if (playing.own) Mixer::Halt(voice);
  });
  mixer.Play(*this, clip, true);
}

void AudioSource::PlayOneShot(const ClipPtr& once) {
  TheMixer().Play(*this, once, false);
}

void AudioSource::Stop() {
  TheMixer().ForEachVoice(*this, [](int voice, const auto&) { Mixer::Halt(voice); });
}

bool AudioSource::IsPlaying() const {
  bool playing = false;
  TheMixer().ForEachVoice(*this, [&](int, const auto&) { playing = true; });
  return playing;
}

void AudioSource::OnPause(bool paused) {
  TheMixer().ForEachVoice(*this, [&](int voice, const auto&) { Mixer::Hold(voice, paused); });
}

UI_BIND(AudioSource, clip, loop, volume, music)

void StartRecording() {
  // Asked for only so that the sound output is there before its hook is set.
  TheMixer();
  TheRecording().samples.clear();
  TheRecording().begun.clear();
  TheRecording().runs = true;
  // Called on the audio thread with each finished buffer, after all voices have been mixed.
  Mix_SetPostMix(
      [](void*, Uint8* bytes, int size) {
        Recording& recording = TheRecording();
        const std::lock_guard lock(recording.lock);
        recording.samples.append(reinterpret_cast<const char*>(bytes), static_cast<size_t>(size));
      },
      nullptr);
}

bool StopRecording(const std::string& path) {
  // Unhooked first, so that no samples are added while the file is put together.
  Mix_SetPostMix(nullptr, nullptr);
  Recording& recording = TheRecording();
  recording.runs = false;
  const std::lock_guard lock(recording.lock);
  constexpr uint16_t kFrameBytes = kOutputs * sizeof(int16_t);
  const auto size = static_cast<uint32_t>(recording.samples.size());
  std::string file = "RIFF";
  // What follows this number: 4 bytes for "WAVE", 24 for the format, 8 for the head of the data,
  // and the samples.
  AppendNumber<uint32_t>(file, 36 + size);
  file += "WAVEfmt ";
  AppendNumber<uint32_t>(file, 16);
  AppendNumber<uint16_t>(file, 1);  // plain samples
  AppendNumber<uint16_t>(file, kOutputs);
  AppendNumber<uint32_t>(file, kRate);
  AppendNumber<uint32_t>(file, kRate * kFrameBytes);
  AppendNumber<uint16_t>(file, kFrameBytes);
  AppendNumber<uint16_t>(file, 16);  // bits
  file += "data";
  AppendNumber<uint32_t>(file, size);
  // Takes the samples away, so RecordedSeconds is 0 afterwards, while RecordedClips keeps its
  // list.
  return durable::Write(path, file + std::exchange(recording.samples, {}));
}

double RecordedSeconds() {
  return TheRecording().Seconds();
}

const std::vector<Begun>& RecordedClips() {
  return TheRecording().begun;
}

}  // namespace sound
