#pragma once

#include "data/player/player.h"
#include "models/forward.h"

// What the castle's dots point at. Those of events are in events.h.
namespace notices {

bool IsNotifyMailBox(const PlayerModel& player = Player());
bool IsNotifyCampaignReward(const PlayerModel& player = Player());
bool IsNotifyFriends(const PlayerModel& player = Player());
bool IsNotifyRecruitSoldiers(const PlayerModel& player = Player());

// The latest attack on the player's castle, unless he has seen on this device who attacks him
// since.
const models::CombatReport* NewRaid(const PlayerModel& player = Player());
void SeeRaids();

}  // namespace notices
