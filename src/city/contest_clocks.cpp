/*
 * Decides which moment a contest's clock counts to and which words name it. ArenaClock splits the
 * tournament into before, during and after; while it runs, NextStep goes through the phases in
 * order of time and stops at the first that has not passed. An empty clock means that there is
 * nothing to count to. ArenaClock uses the fetched session only after KnowsArenaHours has said
 * yes.
 */
#include "city/contest_clocks.h"

#include <algorithm>

#include "data/live/arena.h"
#include "data/live/thanh_dam.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/arena.h"
#include "data/rules/contests.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "texts/wars.h"

using DataHelper::Span;

namespace {

// Who has come among the last 64 fights in their round, also while its pairs are still unknown.
bool FightsInRound(const models::ArenaSession& session, int32_t round) {
  const auto& duels = *DataHelper::GetRound(session, round);
  // While the pairs are unknown, the player's own record answers for the first round; for later
  // ones the answer is no.
  if (duels.empty()) {
    return round == DataHelper::kFirstArenaRound && Player().Battle().Arena().IsInsideRound64();
  }
  const std::string& own = Player().Index().UserId();
  return duels.Find([&own](const models::ArenaDuel& duel) {
    return duel.TeamA() == own || duel.TeamB() == own;
  }) != nullptr;
}

struct Step {
  int64_t until;
  const ClientText<0>& words;
};

// Who missed the lists can only vote, and waits for nothing else.
Step NextStep(const models::ArenaSession& session, int64_t now) {
  using namespace DataHelper;
  const int64_t open = ArenaGroupsOpen(session), close = ArenaGroupsClose(session);
  const int64_t votes = StartVoteTimeOfRound(session, kFirstArenaRound);
  const models::Arena& own = Player().Battle().Arena();
  if (!own.DailyRegistered() && now < votes) {
    return {votes, texts::ArenaClockVoteSoon};
  }
  if (now < open) return {open, texts::ArenaClockGroupsSoon};
  if (now < close) {
    // No fight is offered to one already among the 64, or before the next challenge is allowed.
    const bool may_fight = !own.IsInsideRound64() && own.CanChallengeAt() <= now;
    return {close, may_fight ? texts::ArenaClockFight : texts::ArenaClockGroups};
  }
  // Rounds count down to the final, 1. A round is over when the loop comes to the next, and within
  // one the own fight is asked about before the vote, so a fighter is not told to vote.
  for (int32_t round = kFirstArenaRound; round >= 1; --round) {
    const int64_t fights = StopVoteTimeOfRound(session, round);
    const int64_t vote = StartVoteTimeOfRound(session, round);
    if (now < fights) {
      if (FightsInRound(session, round)) return {fights, texts::ArenaClockOwnFight};
      if (now < vote) return {vote, texts::ArenaClockVoteSoon};
      return {fights, texts::ArenaClockVote};
    }
    const int64_t ends = StopTimeOfRound(session, round);
    if (now < ends) return {ends, round > 1 ? texts::ArenaClockNextRound : texts::ArenaClockEnds};
  }
  return {0, texts::ArenaClockEnds};
}

}  // namespace

// A session fetched for another tournament must not lend its hours to this one, so its closing of
// registration has to match the player's.
bool KnowsArenaHours() {
  const auto& session = live::ArenaSession();
  return session && DataHelper::ArenaRegistrationCloses(*session) ==
                        Player().Battle().Arena().FinishedRegisterAt();
}

ContestClock RebelsClock() {
  const models::Battle& battle = Player().Battle();
  const int64_t until = DataHelper::BossMayBeCalledUntil(battle);
  if (until > 0) return {{until, until}, texts::RebelsCallable()};
  return {DataHelper::TimeOfBoss(battle)};
}

ContestClock ArenaClock() {
  const Span whole = DataHelper::TimeOfArena(Player().Battle());
  const int64_t now = ServerNow();
  if (now >= whole.end) return {};
  if (now < whole.start) {
    if (!Player().Battle().Arena().DailyRegistered()) return {whole, texts::ArenaClockEnrol()};
    if (!KnowsArenaHours()) return {whole, texts::ArenaClockListsClose()};
    const int64_t opens = DataHelper::ArenaGroupsOpen(*live::ArenaSession());
    return {{opens, whole.end}, texts::ArenaClockGroupsSoon()};
  }
  if (!KnowsArenaHours()) return {whole, texts::ArenaClockEnds()};
  const Step next = NextStep(*live::ArenaSession(), now);
  // The start is already past here, so the next step takes the place of the end.
  return {{whole.start, next.until}, next.words()};
}

// Others begin while it runs: its hour tells whose clock this is.
ContestClock ThanhDamClockToJoin(int64_t start) {
  const int64_t end = start + TDCMatchData::kSeconds;
  return {{end, end}, texts::WarClockJoinOf(UIHelper::LocalHour(start))};
}

ContestClock FreeThanhDamClock() {
  if (Player().Battle().Tdc().RoomId() > 0) return {};
  const TDCMatchData* room = live::ThanhDam().TDCMatchInfo.BestFree();
  if (room == nullptr) return {};
  // A war that has begun counts to its end, one to come to its start.
  if (room->StartAt <= ServerNow()) return ThanhDamClockToJoin(room->StartAt);
  return {{room->StartAt, room->StartAt}, texts::WarClockEnrol()};
}
