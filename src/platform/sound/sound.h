#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/component.h"

// Music and effects. Without a sound card all goes on as if there were one, only silent.
namespace sound {

// One recorded sound.
class Clip {
 public:
  virtual ~Clip() = default;
  const std::string& Name() const { return name_; }
  float Seconds() const { return seconds_; }

 protected:
  std::string name_;
  float seconds_ = 0;
};
using ClipPtr = std::shared_ptr<const Clip>;

// By path without its ending, "Sounds/recruit"; none when there is no such sound. Those below
// "Music/" are read while they play, and only one of them plays at a time.
ClipPtr Find(std::string_view path);
// For templates; several are separated by commas.
bool ReadText(std::string_view text, ClipPtr& clip);
bool ReadText(std::string_view text, std::vector<ClipPtr>& clips);

enum class Group { Music, Effects };
// 0 to 1, over the volumes of the sources.
void SetVolume(Group group, float volume);

// Plays one clip of its own and any number of one-shots over it, all at its volume. Waits while the
// game is paused, and falls silent with its object.
class AudioSource : public Component {
 public:
  ClipPtr clip;
  bool loop = false;
  float volume = 1;
  bool music = false;  // under the volume of music, else of effects

  void Play();  // the clip, from its start
  void PlayOneShot(const ClipPtr& once);
  void Stop();  // everything
  bool IsPlaying() const;

  void OnDisabled() override { Stop(); }
  void OnPause(bool paused) override;
};

// What is heard from here to StopRecording, as a WAV file: for measuring without a loudspeaker.
void StartRecording();
bool StopRecording(const std::string& path);
double RecordedSeconds();
struct Begun {  // a clip, and the second of the recording in which it began
  std::string clip;
  double at;
};
const std::vector<Begun>& RecordedClips();  // of the last recording, too

}  // namespace sound
