#pragma once

#include <vector>

#include "battle/turn_keys.h"
#include "models/forward/fights.h"
#include "protocol/sync/sync_containers.h"

// What a fighting script says, turn by turn.
namespace battle {

using Turn = SyncMapArrayPrimitive;
using Step = SyncMapObject<Turn>;

// The turns of a step in the order in which they were fought. One that lacks something it needs, or
// names what does not exist, is left out, here and everywhere.
using Turns = std::vector<const Turn*>;
Turns SoundTurns(const models::FightingScript& script, const Step& step);

// A troop that somebody leads. One that a server has told only in part counts for none, here and
// everywhere.
bool IsLed(const models::Troop& troop);

bool IsByAttacker(const Turn& turn);
const models::Troop& ActorOf(const models::FightingScript& script, const Turn& turn);
const models::Troop& TargetOf(const models::FightingScript& script, const Turn& turn);
const SyncMapObject<models::Troop>& ArmyOf(const models::FightingScript& script, bool attacker);

}  // namespace battle
