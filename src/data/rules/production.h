#pragma once

#include <cstdint>
#include <optional>

#include "models/forward/city.h"

class PlayerState;

// What the castle makes in an hour. The server credits it; these are its figures to the last digit.
namespace DataHelper {

// The ten goods, by the building that makes them.
enum class Good {
  Food = 2,
  Gold = 3,
  Pop = 4,
  Peasant = 5,
  Stone = 6,
  Shield = 14,
  Bow = 15,
  Elephant = 16,
  Horse = 17,
  Sword = 18
};

// What an hour brings, and how that comes about.
struct Production {
  struct Term {
    int32_t bonus = 0;   // per mille of staff, else percent
    int64_t amount = 0;  // added to the base
  };
  int64_t base = 0;
  Term chief;         // the hero who leads the headquarters
  Term staff, level;  // the building's own
  Term research;
  Term vip;
  Term other;              // the kingdom's
  int32_t popularity = 0;  // percent of the sum that the people's mood leaves
  int64_t per_hour = 0;
};

// With the building's present workers, or with `workers`. Houses count their land instead.
Production ProductionOf(Good good, const models::Castle& castle, const PlayerState& player,
                        std::optional<int64_t> workers = std::nullopt);
inline int64_t PerHour(Good good, const models::Castle& castle, const PlayerState& player,
                       std::optional<int64_t> workers = std::nullopt) {
  return ProductionOf(good, castle, player, workers).per_hour;
}
// By resource: 30 shields, 31 bows, 32 elephants, 33 horses, 34 swords.
int64_t MilitaryEquipPerHour(int32_t type, const PlayerState& player);

// Percent that the player's kingdom adds; see KingdomInfo.BonusIds.
int32_t KingdomResourceBonus(const PlayerState& player, int32_t resourceType);

}  // namespace DataHelper
