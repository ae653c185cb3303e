#pragma once

#include <cstdint>

#include "data/player/player.h"

// The parts of the game that research or a lord's level opens, as the server's flags name them.
namespace feature {

inline constexpr int32_t kEquipLevel = 1, kEquipStar = 2, kEquipQuality = 4, kGems = 8;
inline constexpr int32_t kEquipRefine = 16, kSpies = 32, kEquipBreakthrough = 64;
inline constexpr int32_t kThanhDamWar = 256, kArena = 512, kCoLoaWar = 1024, kBinhLoan = 2048;

// Of the lord, when he may fight others, and send patrols.
inline constexpr int32_t kFightsFromLevel = 3, kPatrolsFromLevel = 6;

bool IsGameFeatureLocked(int32_t feature, const PlayerState& player = Player());

}  // namespace feature
