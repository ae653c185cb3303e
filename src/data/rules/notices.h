#pragma once

#include "data/player/player.h"

// What the castle's dots point at. Those of events are in events.h.
namespace notices {

bool IsNotifyMailBox(const PlayerState& player = Player());
bool IsNotifyCampaignReward(const PlayerState& player = Player());
bool IsNotifyFriends(const PlayerState& player = Player());
bool IsNotifyRecruitSoldiers(const PlayerState& player = Player());

}  // namespace notices
