/*
 * Reads the end of a building's or a research's work from the player's state, and sends or opens
 * what shortens it.
 */
#include "city/speed_up.h"

#include "calls/city.h"
#include "city/skip_time_item_ui.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/research.h"
#include "framework/opening.h"
#include "models/city.h"
#include "models/player.h"

int64_t SpeedUpTarget::FinishedAt() const {
  const PlayerState& player = Player();
  // A research id wins when set; a building that isn't found gives 0 and so counts as not running.
  if (research_id > 0) return research::ResearchingTime(research_id, player);
  const models::Building* building = player.Castle().Buildings().Find(building_id);
  return building ? building->FinishedUpgradeAt() : 0;
}

bool SpeedUpTarget::IsRunning() const {
  return FinishedAt() > ServerNow();
}

bool SpeedUpTarget::IsFree() const {
  const int64_t rest = FinishedAt() - ServerNow();
  // With a free span of 300 seconds, 299 left are free and 300 are not.
  return rest > 0 && rest < Player().Game().FreeSkipDuration();
}

void FreeSkip(const SpeedUpTarget& target, std::function<void()> done) {
  NET_BuyReduceCooldown(0, 0, target.research_id, target.building_id, 0, 0,
                        [done = std::move(done)](bool) {
                          if (done) done();
                        });
}

void OpenSpeedUp(const SpeedUpTarget& target) {
  OpenScreen<SkipTimeItemUI>(target);
}
