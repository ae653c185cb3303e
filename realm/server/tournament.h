#pragma once

#include "data/rules/arena.h"
#include "realm/models/arena.h"
#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"
#include "realm/server/people.h"

// The arena: a tournament that can be played to its end in an hour, then the next. Most of its
// warriors are made up; those who live in the realm fight with the army that they have drawn up.
namespace realm::tournament {

// Places in its list of hours. A round begins, then its vote opens, closes, and the round ends.
enum Moment { kCloses = 3, kGroupsOpen, kGroupsClose, kFinalEnds = 23, kNextBegins };
struct RoundHours {
  int64_t begins, vote_opens, vote_closes, ends;
};
RoundHours HoursOf(const ArenaSession& arena, int32_t round);

// Plays it up to now, and tells those who look on.
void Hold(Realm& realm, int64_t now);
void Tell(Realm& realm, const ArenaSession& before);

// Who begins a new life. Once rounds are drawn his army stays in them, but nobody writes to him.
void Forget(Realm& realm, const std::string& person);

// Lets a tournament have come to its final, with this person in it.
void SendToFinal(Realm& realm, Person& person);

int32_t Running(ArenaSession& arena);  // -1 once it is over, 0 before the first knockout round
std::vector<ArenaDuel>& DuelsOf(ArenaSession& arena, int32_t round);
Warrior* Find(ArenaSession& arena, const std::string& id);

int32_t PowerOf(const Player& player, const std::map<int32_t, FormationTroop>& drawn_up);
Warrior Listed(const Index& who, int32_t power);
// A guest leads the heroes and kinds of soldiers at home with which he has come to the arena.
void LeadAtHome(Realm& realm, Person& guest);

// A fight of the groups in which somebody who lives here takes part.
const FightingScript& Challenge(Realm& realm, Warrior& attacker, Warrior& defender, int64_t now);
FightingScript Challenged(const Realm& realm, int32_t id);
// Whom he has met last in the groups: he meets somebody else next.
std::string LastMet(const Person& person);

// In the first half one of them attacks, in the second the other.
constexpr int32_t kFightsOfDuel = 4;
const FightingScript& FightOf(Realm& realm, const ArenaDuel& duel, int32_t index);

}  // namespace realm::tournament
