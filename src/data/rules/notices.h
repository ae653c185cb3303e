#pragma once

#include "data/player/player.h"
#include "models/forward/fights.h"

// What the castle's dots point at. Those of events are in events.h.
namespace notices {

bool IsNotifyMailBox(const PlayerModel& player = Player());
bool IsNotifyCampaignReward(const PlayerModel& player = Player());
bool IsNotifyFriends(const PlayerModel& player = Player());
bool IsNotifyRecruitSoldiers(const PlayerModel& player = Player());

}  // namespace notices
