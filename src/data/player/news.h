#pragma once

#include <cstdint>

#include "platform/core/event.h"

// What has just happened to the player, told once to whoever wants to know: screens, sounds, the
// guide. A state that is loaded, or told again after a lost connection, is no news.
//
//   news::level_reached.Add(this, [](int32_t level) { ... });
//
// A listener ends with its owner, and sees the player's state as it is afterwards.
namespace news {

inline Event<int32_t> level_reached;    // the lord's new level
inline Event<int32_t> questDone;        // the quest, whose reward can now be had
inline Event<int32_t> great_prize_won;  // the cash that somebody has got

}  // namespace news
