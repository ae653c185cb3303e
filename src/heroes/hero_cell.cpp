/*
 * Fills a hero's cell, either from the model or from single values, so that a hero without a model
 * object can be shown too. The overload for a model only unpacks it, and both set the same parts.
 */
#include "heroes/hero_cell.h"

#include <algorithm>

#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "framework/string_helper.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"

UI_BIND(HeroCell, TalentBg, Image, ExpBar, Power, Level, Stars)

namespace {

// The experience counts from the hero's beginning, so the level's own start is taken off: with
// 150, in a level from 100 to 300, the bar stands at 0.25. At the highest level, or where the
// table gives no span, it is full.
float LevelProgress(int level, int64_t exp) {
  if (level >= DataHelper::kHighestHeroLevel) return 1;
  const auto& levels = tables::HeroExpInfo::mapInfo;
  const int64_t begin = levels.OrUnknown(level).Exp, end = levels.OrUnknown(level + 1).Exp;
  return end > begin ? static_cast<float>(exp - begin) / static_cast<float>(end - begin) : 1;
}

}  // namespace

void HeroCell::ShowWho(const tables::HeroInfo& heroInfo, int level) {
  TalentBg->SetSprite(GameAssets::GetHeroTalentBg(heroInfo.Talent));
  Image->SetSprite(GameAssets::GetHeroAvatar(heroInfo.id));
  Level->SetText(text::WriteNumber(int64_t{level}));
}

void HeroCell::Show(const models::Hero& hero) {
  Show(tables::HeroInfo::mapInfo.OrUnknown(hero.Id()), hero.Power(), hero.Level(), hero.Exp(),
       hero.RebornCount());
}

void HeroCell::Show(const tables::HeroInfo& heroInfo, int power, int level, int64_t exp,
                    int rebornCount) {
  level = std::max(level, 1);
  ShowWho(heroInfo, level);
  Power->SetText(StringHelper::FormatNumberDecimal(power));
  ExpBar->SetFillAmount(LevelProgress(level, exp));
  // The first star must exist: its parent is the row, and further stars are cloned from it.
  Object& row = *Stars[0]->Parent();
  row.SetActive(rebornCount > 0);
  if (rebornCount <= 0) return;
  while (Stars.Count() < DataHelper::kMostRebirths) Stars.Add(Stars[0]->Clone(row));
  for (int i = 0; i < DataHelper::kMostRebirths; ++i) Stars[i]->SetActive(i < rebornCount);
}
