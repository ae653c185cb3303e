/*
 * Answers the player's VIP level and bonuses. The level is given even after expiry, while bonuses
 * fall to 0 from the second that ExpireAt names.
 */
#include "data/rules/vip.h"

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "models/player.h"

namespace vip {

int32_t VipLevel(const PlayerState& player) {
  const models::Vip& vip = player.Game().Vip();
  return vip.empty() ? 0 : vip.Level();
}

int32_t GetVIPBonus(int32_t bonusId, const PlayerState& player) {
  const models::Vip& vip = player.Game().Vip();
  if (vip.empty() || static_cast<uint32_t>(vip.ExpireAt()) <= ServerNow()) return 0;
  return player.Game().VipBonus().ValueOr(bonusId, 0);
}

}  // namespace vip
