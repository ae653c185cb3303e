#include "data/rules/features.h"

#include <algorithm>

#include "data/player/player.h"
#include "models/player.h"
#include "tables/rules.h"

bool feature::IsGameFeatureLocked(int32_t feature, const PlayerState& player) {
  constexpr int32_t kAlwaysOpen = 512;
  return feature != kAlwaysOpen && (feature & player.Game().GameFeature()) == 0;
}

int32_t feature::OpensAtLevel(int32_t unlock) {
  for (const tables::WarlordTitleInfo& title : tables::WarlordTitleInfo::mapInfo) {
    if (std::ranges::count(title.UnlockFeature, unlock) > 0) return title.id;
  }
  return 0;
}
