#pragma once

#include <cstdint>

#include "platform/core/event.h"

// What has just happened to the player, told once to whoever wants to know: screens, sounds, the
// guide. A state that is loaded, or told again after a lost connection, is no news.
//
//   news::research_finished.Add(this, [](int32_t research) { ... });
//
// A listener ends with its owner, and sees the player's state as it is afterwards.
namespace news {

inline Event<int32_t> level_reached;            // the lord's new level
inline Event<int32_t, int32_t> building_grown;  // the building and its new level
inline Event<int32_t> research_finished;        // the research
inline Event<int32_t> questDone;                // the quest, whose reward can now be had
inline Event<int32_t> great_prize_won;          // the cash that somebody has got

}  // namespace news
