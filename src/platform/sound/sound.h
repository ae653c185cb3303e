#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/core/component.h"

// Music and effects. Without a sound card everything goes on as if there were one, only silent.
namespace sound {

// One recorded sound.
class Clip {
 public:
  virtual ~Clip() = default;
  virtual float Seconds() const = 0;
  const std::string& Name() const { return name_; }

 protected:
  std::string name_;
};
using ClipPtr = std::shared_ptr<const Clip>;

// By path without its ending, "Sounds/home"; none when there is no such sound. Loaded once.
ClipPtr Find(std::string_view path);

enum class Group { Music, Effects };
// 0 to 1, over the volumes of the sources.
void SetVolume(Group group, float volume);
float GetVolume(Group group);

// Plays one clip of its own and any number of one-shots over it, all at its volume. Falls silent
// with its object.
class AudioSource : public Component {
 public:
  ClipPtr clip;
  bool loop = false;

  void Play();  // the clip, from its start
  void PlayOneShot(const ClipPtr& once);
  void Stop();  // everything
  bool IsPlaying() const;

  float Volume() const { return volume_; }
  void SetVolume(float volume);
  Group GetGroup() const { return group_; }
  void SetGroup(Group group);

  void OnDisabled() override { Stop(); }
  void OnDestroyed() override { Stop(); }
  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  float volume_ = 1;
  Group group_ = Group::Effects;
};

}  // namespace sound
