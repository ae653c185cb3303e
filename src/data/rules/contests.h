#pragma once

#include <cstdint>

#include "models/forward/battle.h"

// When the contests take place, by the server's clock.
namespace DataHelper {

struct Span {  // both 0: nothing is ahead
  int64_t start = 0, end = 0;
};

Span TimeOfArena(const models::Battle& battle);
Span TimeOfThanhDam(const models::Battle& battle);
Span TimeOfCoLoa(const models::Battle& battle);
constexpr int64_t kCoLoaGatesOpen = 300;                     // seconds before the war begins
Span TimeOfBoss(const models::Battle& battle);               // none once he is beaten
int64_t BossMayBeCalledUntil(const models::Battle& battle);  // 0: not now
int64_t BossReturnsFrom(const models::Battle& battle);       // 0: unknown

}  // namespace DataHelper
