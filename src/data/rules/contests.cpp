/*
 * Turns the times kept in the battle data into spans and moments for the arena, the two wars and
 * the boss. Both wars read their span through TimeOfWar, while the boss's answers also depend on
 * his state and on ServerNow.
 */
#include "data/rules/contests.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/arena.h"
#include "models/arena.h"
#include "models/battle.h"
#include "models/boss.h"
#include "models/player.h"
#include "models/tile_war.h"

namespace DataHelper {

namespace {

Span TimeOfWar(const models::TileBattle& war) {
  // Start and end are the first two entries; with fewer, the span stays empty.
  return war.Time().size() < 2 ? Span{} : Span{war.Time()[0], war.Time()[1]};
}

}  // namespace

Span TimeOfArena(const models::Battle& battle) {
  return {battle.Arena().FinishedRegisterAt(), battle.Arena().FinishedRound2At()};
}

Span TimeOfThanhDam(const models::Battle& battle) {
  return TimeOfWar(battle.Tdc());
}

Span TimeOfCoLoa(const models::Battle& battle) {
  return TimeOfWar(battle.Coloa());
}

Span TimeOfBoss(const models::Battle& battle) {
  const models::BinhLoan& boss = battle.Binhloan();
  if (boss.StartAt() <= 0 || boss.FinishedAt() != 0) return {};
  return {boss.StartAt(), boss.ExpiredAt()};
}

int64_t BossMayBeCalledUntil(const models::Battle& battle) {
  const models::BinhLoan& boss = battle.Binhloan();
  const int64_t now = ServerNow();
  // He must be neither started nor spawned, and both bounds are exclusive.
  const bool may = boss.StartAt() == 0 && boss.SpawnedAt() == 0 && boss.ActivateStartAt() < now &&
                   now < boss.ActivateEndAt();
  return may ? boss.ActivateEndAt() : 0;
}

int64_t BossReturnsFrom(const models::Battle& battle) {
  // The window's first second is itself excluded above, so calling begins one second later.
  const int64_t from = battle.Binhloan().ActivateStartAt() + 1;
  return from > ServerNow() ? from : 0;
}

}  // namespace DataHelper
