#pragma once

#include <string>
#include <string_view>

#include "platform/anim/player.h"

namespace anim {

// An effect or figure made of parts: plays one of its clips a number of times, then stays as it
// ended. Effects come from pools, so a new play forgets all of the last one at once.
class SkeletalAnimation final : public Player {
 public:
  static constexpr int kForever = 0;

  // Plays a clip `times` times, from `from` (0..1 of it) on.
  void Play(std::string_view clip, int times = 1, float from = 0);
  void Play(int times = 1);  // the first clip

  bool IsCompleted() const;
  float Time() const;      // seconds in the running round
  float Duration() const;  // of one round
  const std::string& LastName() const { return name_; }

  void CopyFrom(const Component& sample, const Copies& copies) override;

  // The clip that plays for ever when the object is switched on; empty: none.
  std::string idle;

 protected:
  void OnActivated() override;
  bool Repeats(int rounds) const override { return times_ == kForever || rounds < times_; }

 private:
  std::string name_;
  int times_ = 1;
};

}  // namespace anim
