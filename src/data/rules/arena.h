#pragma once

#include <cstdint>
#include <string_view>

#include "data/player/player.h"
#include "models/arena.h"

// The arena's knockout rounds have numbers, from 6 for the last 64 warriors down to 1 for the
// final.
namespace DataHelper {

inline constexpr int32_t kFirstArenaRound = 6;
constexpr int32_t WarriorsOfRound(int32_t round) {
  return 1 << round;
}

// None for a number that no round has.
const SyncArrayObject<models::ArenaDuel>* GetRound(const models::ArenaSession& session,
                                                   int32_t round);
// The latest that was drawn; 0 before the first, -1 once there is a champion.
int32_t RunningRound(const models::ArenaSession& session);

inline constexpr int32_t kTooLowForArena = 5;  // the highest level that may not enter

// The tournament's hours, by the server's clock; 0 for one that it has not told.
int64_t ArenaRegistrationCloses(const models::ArenaSession& session);
int64_t ArenaGroupsOpen(const models::ArenaSession& session);
int64_t ArenaGroupsClose(const models::ArenaSession& session);
int64_t StartTimeOfRound(const models::ArenaSession& session, int32_t round);
int64_t StartVoteTimeOfRound(const models::ArenaSession& session, int32_t round);
int64_t StopVoteTimeOfRound(const models::ArenaSession& session, int32_t round);
int64_t StopTimeOfRound(const models::ArenaSession& session, int32_t round);

// How much stronger a warrior is in the round for which he keeps his cheers: later ones give more.
int32_t FindMoraleBonusPercentOfActiveRound(int32_t round);

// The round in which the player has cheered for a warrior today; 0 for none, -1 for no warrior.
int32_t FindVotedRound(std::string_view warriorId, const PlayerState& player = Player());
constexpr int32_t kVotesADay = 3;
inline constexpr int32_t kLevelToVote = 5;
bool CanVote(std::string_view warriorId, const PlayerState& player = Player());
int32_t GetDailyBoughtArenaItem(int32_t itemId, const PlayerState& player = Player());

}  // namespace DataHelper
