/*
 * Works out a hero's figures at a fixed level from his table entry and the number of rebirths in
 * the dropdown. Show and a new choice in the dropdown both lead to RefreshStatsDetails, which
 * rewrites labels, graph and growth together.
 */
#include "heroes/hero_growth_view.h"

#include <algorithm>

#include "data/rules/heroes.h"
#include "framework/string_helper.h"
#include "heroes/hero_figures.h"
#include "platform/text/format.h"
#include "tables/heroes.h"

UI_BIND(HeroGrowthView, GraphStats, GraphRebornDropdown, StatInt, StatStr, StatAgi, StatSoldier,
        StatDevInt, StatDevStr, StatDevAgi, StatDevSoldier, OnSelectHeroReborn)

using DataHelper::Stat;

void HeroGrowthView::Show(const tables::HeroInfo& hero) {
  // Only the address is kept, so the entry must outlive its use here.
  _heroInfo = &hero;
  RefreshStatsDetails();
}

void HeroGrowthView::RefreshStatsDetails() {
  constexpr int32_t kLevel = 100, kSoldiersPerLevel = 10;
  // What nobody exceeds.
  constexpr float kMostWits = 558.38f, kMostAgility = 512.82f, kMostSoldiers = 2200;
  // The dropdown may report a choice before any hero was shown.
  if (_heroInfo == nullptr) return;
  const int32_t reborn = std::max(0, GraphRebornDropdown->Value());
  const auto at = [&](Stat stat) {
    return DataHelper::HeroBaseStat(*_heroInfo, stat, kLevel, reborn);
  };
  const float wits = at(Stat::Intelligence), strength = at(Stat::Strength),
              agility = at(Stat::Agility);
  const int32_t soldiers = DataHelper::HeroLevelSoldiers(*_heroInfo, kLevel, reborn);
  // The cast cuts the fraction off, so 431.9 reads 431, while the graph uses the full value.
  StatInt->SetText(text::WriteNumber(static_cast<int64_t>(wits)));
  StatStr->SetText(text::WriteNumber(static_cast<int64_t>(strength)));
  StatAgi->SetText(text::WriteNumber(static_cast<int64_t>(agility)));
  StatSoldier->SetText(StringHelper::FormatNumberDecimal(soldiers));
  // Agility comes before strength here, unlike in the labels. Strength shares the maximum of
  // intelligence: 279.19 / 558.38 gives 0.5 for either.
  GraphStats->Setup(wits / kMostWits, agility / kMostAgility, strength / kMostWits,
                    static_cast<float>(soldiers) / kMostSoldiers);

  ShowGrowth(*StatDevInt, _heroInfo->DevIntel, reborn);
  ShowGrowth(*StatDevStr, _heroInfo->DevStr, reborn);
  ShowGrowth(*StatDevAgi, _heroInfo->DevAgi, reborn);
  StatDevSoldier->SetText(text::Format("+{0}", kSoldiersPerLevel));
}
