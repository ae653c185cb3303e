#pragma once

#include <cstdint>

// What a reward gives: the first of its numbers. The second says which one, the third how many, or
// of what quality.
namespace reward {

inline constexpr int32_t kResource = 1, kItem = 2, kEquipment = 3, kGem = 5, kHero = 6;
inline constexpr int32_t kRandomSeal = 10, kCard = 11;

}  // namespace reward
