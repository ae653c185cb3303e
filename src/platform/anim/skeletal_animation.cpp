/*
 * Plays a clip for a number of rounds on top of the base player, which keeps the time. Play stores
 * the name and the rounds and leaves the start to Begin; the queries work from Seconds() and the
 * clip's length.
 */
#include "platform/anim/skeletal_animation.h"

#include "platform/core/object.h"
#include "platform/view/bind.h"

namespace anim {

void SkeletalAnimation::Play(std::string_view clip, int times, float from) {
  name_ = clip;
  times_ = times;
  if (!Begin(clip, from)) {
    logging::Warning("Anim", "{} has no clip \"{}\"", GetObject().Name(), clip);
  }
}

void SkeletalAnimation::Play(int times) {
  const Motions* motions = GetMotions();
  if (motions != nullptr && !motions->clips.empty()) Play(motions->clips.front().name, times);
}

bool SkeletalAnimation::IsCompleted() const {
  if (Now() == nullptr || times_ == kForever) return false;
  return Seconds() >= static_cast<double>(Now()->length) * times_;
}

float SkeletalAnimation::Time() const {
  if (Now() == nullptr) return 0;
  // After 2 rounds of 3 s fmod would give 0, so a completed clip reports its full 3 s. A length of
  // 0 must not reach fmod either.
  if (IsCompleted() || Now()->length <= 0) return Now()->length;
  return static_cast<float>(std::fmod(Seconds(), Now()->length));
}

float SkeletalAnimation::Duration() const {
  return Now() ? Now()->length : 0;
}

void SkeletalAnimation::OnActivated() {
  if (!idle.empty() && !IsFresh()) Play(idle, kForever);
}

void SkeletalAnimation::CopyFrom(const Component& sample, const Copies& copies) {
  Player::CopyFrom(sample, copies);
  idle = static_cast<const SkeletalAnimation&>(sample).idle;
}

UI_BIND(SkeletalAnimation, speed, idle)

}  // namespace anim
