#pragma once

#include <cstdint>

#include "models/forward/battle.h"

// When the contests take place, as far as the player's own data tells. By the server's clock; both
// 0 when nothing is ahead.
namespace DataHelper {

struct Span {
  int64_t start = 0, end = 0;
};

Span TimeOfArena(const models::Battle& battle);
Span TimeOfThanhDam(const models::Battle& battle);
Span TimeOfCoLoa(const models::Battle& battle);
constexpr int64_t kCoLoaGatesOpen = 300;  // seconds before it begins
// A boss who has been fought down is gone, though his time is not.
Span TimeOfBoss(const models::Battle& battle);
int64_t BossMayBeCalledUntil(const models::Battle& battle);  // 0: not now
int64_t BossReturnsFrom(const models::Battle& battle);       // 0: nobody knows

}  // namespace DataHelper
