#pragma once

#include <cstdint>

// The numbers by which tables, servers and pictures know the resources.
namespace resource {

inline constexpr int32_t kTurns = 2, kFood = 3, kGold = 4, kCash = 5;
inline constexpr int32_t kPeasants = 24;
inline constexpr int32_t kShields = 30, kBows = 31, kElephants = 32, kHorses = 33, kSwords = 34;
inline constexpr int32_t kMerit = 39, kGuildPoints = 40, kGuildCoins = 41, kArenaCoins = 42;
inline constexpr int32_t kHoaCuong = 44, kChieuHienCoins = 45, kInvitations = 46;
inline constexpr int32_t kHungBao = 47, kBinhLoanCoins = 48;

}  // namespace resource
