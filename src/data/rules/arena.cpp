/*
 * Answers questions about an arena session and the player's votes by reading the models, without
 * changing them. Round numbers fall as play goes on: 6 picks Round64 and 1 picks Round2. A
 * session's times stand in one array, and the place of each is worked out from the round.
 */
#include "data/rules/arena.h"

#include <algorithm>

#include "data/player/player.h"
#include "models/battle.h"
#include "models/player.h"

namespace DataHelper {

namespace {

// A place before the start or past the end of the array gives 0 instead of a time.
int64_t At(const models::ArenaSession& session, int32_t moment) {
  const auto& times = session.Time();
  const auto at = static_cast<size_t>(moment);
  return moment >= 0 && at < times.size() ? times[at] : 0;
}

}  // namespace

const SyncArrayObject<models::ArenaDuel>* GetRound(const models::ArenaSession& session,
                                                   int32_t round) {
  switch (round) {
    case 1:
      return &session.Round2();
    case 2:
      return &session.Round4();
    case 3:
      return &session.Round8();
    case 4:
      return &session.Round16();
    case 5:
      return &session.Round32();
    case 6:
      return &session.Round64();
    default:
      return nullptr;
  }
}

// Searches from Round2 upwards, so the latest round with duels wins: with Round64 and Round32
// filled the answer is 5. A champion gives -1, no duels at all 0. kFirstArenaRound must not exceed
// 6, as GetRound returns null beyond it.
int32_t RunningRound(const models::ArenaSession& session) {
  if (!session.Champion().empty()) return -1;
  for (int32_t round = 1; round <= kFirstArenaRound; ++round) {
    if (!GetRound(session, round)->empty()) return round;
  }
  return 0;
}

int64_t ArenaRegistrationCloses(const models::ArenaSession& session) {
  return At(session, 3);
}
int64_t ArenaGroupsOpen(const models::ArenaSession& session) {
  return At(session, 4);
}
int64_t ArenaGroupsClose(const models::ArenaSession& session) {
  return At(session, 5);
}
// A round spans four places and shares its last with the start of the next: round 6 has 5 to 8,
// round 5 has 8 to 11, round 1 ends at 23.
int64_t StartTimeOfRound(const models::ArenaSession& session, int32_t round) {
  return At(session, 23 - 3 * round);
}
int64_t StartVoteTimeOfRound(const models::ArenaSession& session, int32_t round) {
  return At(session, 24 - 3 * round);
}
int64_t StopVoteTimeOfRound(const models::ArenaSession& session, int32_t round) {
  return At(session, 25 - 3 * round);
}
int64_t StopTimeOfRound(const models::ArenaSession& session, int32_t round) {
  return At(session, 26 - 3 * round);
}

int32_t FindMoraleBonusPercentOfActiveRound(int32_t round) {
  constexpr int32_t kBonus[] = {31, 31, 30, 28, 24, 18, 10};
  // Negative rounds, such as RunningRound's -1, use place 0 and give 31; round 6 gives 10. A
  // higher kFirstArenaRound would need a longer table.
  return round > kFirstArenaRound ? 0 : kBonus[std::max(0, round)];
}

int32_t FindVotedRound(std::string_view warriorId, const PlayerState& player) {
  if (warriorId.empty()) return -1;
  const auto& voted = player.Battle().Arena().DailyVoteUserId();
  const auto& rounds = player.Battle().Arena().DailyVoteRound();
  // The two lists are paired by place, so the shorter one sets the limit.
  for (size_t i = 0; i < voted.size() && i < rounds.size(); ++i) {
    if (voted[i].Value() == warriorId) return rounds[i];
  }
  return 0;
}

// An empty id is refused too, because FindVotedRound gives -1 for it and not 0.
bool CanVote(std::string_view warriorId, const PlayerState& player) {
  return player.Game().Level() >= kLevelToVote &&
         player.Battle().Arena().DailyVoteCount() < kVotesADay &&
         FindVotedRound(warriorId, player) == 0;
}

int32_t GetDailyBoughtArenaItem(int32_t itemId, const PlayerState& player) {
  return player.Battle().Arena().DailyBoughtItems().ValueOr(itemId, 0);
}

}  // namespace DataHelper
