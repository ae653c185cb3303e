/*
 * Gives each world its own event, through which sounds are asked for by name.
 */
#include "platform/sound/cues.h"

#include "platform/core/world.h"
#include "platform/view/bind.h"

namespace sound {

Event<std::string_view>& Cues() {
  struct Heard {
    Event<std::string_view> cues;
  };
  return World::Instance().Part<Heard>().cues;
}

UI_BIND(Cue, sound)

}  // namespace sound
