#pragma once

#include "data/rules/arena.h"
#include "realm/models/arena.h"
#include "realm/models/fights.h"
#include "realm/models/player.h"
#include "realm/server/realm.h"

// The arena: a tournament that can be played to its end in an hour, then the next. Players meet
// guests there, each with the army that he has drawn up.
namespace realm::tournament {

// Places in the tournament's list of hours.
enum Moment { kCloses = 3, kGroupsOpen, kGroupsClose, kFinalEnds = 23, kNextBegins };
struct RoundHours {
  int64_t begins, vote_opens, vote_closes, ends;
};
RoundHours HoursOf(const ArenaSession& arena, int32_t round);

// Plays the tournament up to now.
void Hold(Realm& realm, int64_t now);
void Tell(Realm& realm,
          const ArenaSession& before);  // tells who looks at the arena what has changed

void Enter(Realm& realm, Person& person);
void Forget(Realm& realm, const std::string& person);  // he begins a new life
// Begins at the final of a tournament, with this person in it.
void SendToFinal(Realm& realm, Person& person);

int32_t Running(ArenaSession& arena);  // -1 once it is over, 0 before the first knockout round
std::vector<ArenaDuel>& DuelsOf(ArenaSession& arena, int32_t round);
Warrior* Find(ArenaSession& arena, const std::string& id);

// A fight of the groups, and how it went if a player was in it.
std::optional<FightingScript> Challenge(Realm& realm, Warrior& attacker, Warrior& defender,
                                        int64_t now);
FightingScript Challenged(const Realm& realm, int32_t id);

// One of the two attacks in the first half of these fights, the other in the second.
constexpr int32_t kFightsOfDuel = 4;
FightingScript FightOf(Realm& realm, const ArenaDuel& duel, int32_t index);

}  // namespace realm::tournament
