#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/anim/player.h"
#include "platform/ui/clips.h"

namespace anim {

// Plays the named states of an object: the first when the object is switched on, others when code
// asks or a parameter changes. A state runs on, or stays at its end, until another one begins.
class Animator final : public Player, public ui::Clips {
 public:
  // Begins at `from`, 0..1 of the clip; also when that state runs already.
  void Play(std::string_view state, float from = 0);
  void PlayState(std::string_view state) override { Play(state); }
  bool HasClip(std::string_view name) const override { return Player::HasClip(name); }
  void SetBool(std::string_view parameter, bool value);
  bool GetBool(std::string_view parameter) const;

  std::string_view State() const override;
  // How often its clip has run: 1 is once. Belongs to a new state as soon as that was asked for.
  float Progress() const;

  void CopyFrom(const Component& sample, const Copies& copies) override;

 protected:
  void OnActivated() override;
  bool Repeats(int) const override { return Now()->loops; }

 private:
  std::map<std::string, bool, std::less<>> parameters_;
};

}  // namespace anim
