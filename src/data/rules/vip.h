#pragma once

#include <cstdint>

#include "data/player/player.h"

// The privileges that money buys.
namespace vip {

inline constexpr int32_t kTopVipLevel = 15;
int32_t VipLevel(const PlayerState& player = Player());  // 0 without any privilege
// 0 also when its time is over.
int32_t GetVIPBonus(int32_t bonusId, const PlayerState& player = Player());

}  // namespace vip
