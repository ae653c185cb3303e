#pragma once

#include <string>
#include <string_view>

#include "platform/core/component.h"
#include "platform/core/event.h"

namespace sound {

// What the interface wants to be heard, by the sound's name: touches, rewards, errors. Whoever
// knows the player's switches plays it.
Event<std::string_view>& Cues();  // of this world

// In a template: heard whenever what it stands on comes to sight.
class Cue : public Component {
 public:
  std::string sound;
  void OnEnabled() override { Cues()(sound); }
};

}  // namespace sound
