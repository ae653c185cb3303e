/*
 * Shows a price next to either the stock or the time until production covers it.
 */
#include "city/upgrade_cost.h"

#include "data/player/player_model.h"
#include "data/rules/production.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"

UI_BIND(UpgradeCost, price, has, enoughIn, owned)

// Until the castle has made what is missing; 0 for what it doesn't make or has no room for.
static int64_t SecondsUntil(int32_t resource, int64_t cost) {
  constexpr int64_t kHour = 3600;
  // Anything but gold and food is reckoned as stone.
  const auto good = resource == resource::kGold   ? DataHelper::Good::Gold
                    : resource == resource::kFood ? DataHelper::Good::Food
                                                  : DataHelper::Good::Stone;
  const int64_t per_hour = DataHelper::PerHour(good, Player().Castle(), Player());
  const int64_t missing = cost - stock::GetResource(resource);
  // Waiting can't help when the store holds less than the cost.
  if (missing <= 0 || per_hour <= 0 || cost > stock::GetMaxResource(resource)) return 0;
  // Rounds up, so that the wait doesn't end a moment short: 1 missing at 7 an hour gives 3606 / 7
  // = 515 seconds, not 514.
  return (missing * kHour + per_hour - 1) / per_hour;
}

void UpgradeCost::Show(int32_t resource, int64_t cost) {
  SetShown(cost > 0);
  const int64_t there = stock::GetResource(resource);
  price->ShowResourceCost(resource, cost, there);
  const int64_t wait = SecondsUntil(resource, cost);
  // Also when something is missing that waiting won't bring: then the stock is shown.
  has->SetActive(wait == 0);
  enoughIn->SetActive(wait > 0);
  owned->SetText(wait > 0 ? UIHelper::RunningTimerWithDays(wait)
                          : StringHelper::FormatNumber(there));
}
