#include "city/upgrade_cost.h"

#include "data/rules/stock.h"
#include "framework/string_helper.h"

UI_BIND(UpgradeCost, price, owned)

void UpgradeCost::Show(int32_t resource, int64_t cost) {
  SetShown(cost > 0);
  const int64_t there = stock::GetResource(resource);
  price->ShowResourceCost(resource, cost, there);
  owned->SetText(StringHelper::FormatNumber(there));
}
