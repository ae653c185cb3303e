#include "framework/common_ui/reward_views.h"

#include <algorithm>

#include "data/rules/equipment.h"
#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "platform/core/clock.h"
#include "tables/equipment.h"
#include "tables/heroes.h"

UI_BIND(EquipOverview)
UI_BIND(EquipCell, border, icon, level, enchant, stars)
UI_BIND(HeroCardView, TalentBg, Avatar, Quanlity)
UI_BIND(RewardHeroExpView, avatar, expBar, heroName, level, gain, loyal)

void EquipCell::ShowEquipOverview(const models::Equip& equip, int32_t ownerHeroId) {
  const auto* row = tables::EquipInfo::mapInfo.Find(equip.EquipId());
  if (row != nullptr && row->Type == static_cast<int32_t>(DataHelper::Slot::Seal)) {
    return ShowSealOverview(equip.EquipId(), equip.Level(), equip.Quality(),
                            equip.SealEnchantLevel());
  }
  ShowEquipOverview(equip.EquipId(), equip.Level(), equip.Quality(), equip.Star());
}

void EquipCell::ShowEquipOverview(int32_t equipId, int32_t equipLevel, int32_t quality,
                                  int32_t star) {
  border->SetSprite(GameAssets::GetEquipBorder(quality));
  Show(equipId, equipLevel, star, 0);
}

void EquipCell::ShowSealOverview(int32_t equipId, int32_t sealLevel, int32_t quality,
                                 int32_t enchantLevel) {
  border->SetSprite(GameAssets::GetSealBorder(quality));
  Show(equipId, sealLevel, 0, enchantLevel);
}

void EquipCell::Show(int32_t equipId, int32_t equipLevel, int32_t star, int32_t enchantLevel) {
  icon->SetSprite(GameAssets::GetEquipIcon(equipId));
  level->SetText(std::to_string(equipLevel));
  enchant->GetObject().SetActive(enchantLevel > 0);
  enchant->SetText(fmt::format("+{}", enchantLevel));
  for (int i = 0; i < stars.Count(); ++i) stars[i]->SetActive(i < star);
}

void HeroCardView::ShowHero(int32_t heroId) {
  const auto* hero = tables::HeroInfo::mapInfo.Find(heroId);
  TalentBg->SetSprite(GameAssets::GetHeroCardTalentBg(hero ? hero->Talent : 0));
  Avatar->SetSprite(GameAssets::GetHeroAvatar(heroId));
}
void HeroCardView::Show(int32_t heroId, int64_t quantity) {
  ShowHero(heroId);
  Quanlity->SetText(StringHelper::FormatNumberDecimal(quantity));
}
void HeroCardView::ShowCost(int32_t heroId, int64_t quantity, int64_t total) {
  ShowHero(heroId);
  Quanlity->SetText(UIHelper::RequireMaterialCount(quantity, total));
}

void RewardHeroExpView::Show(const models::UpdateHeroCell& gained) {
  const auto heroId = static_cast<int32_t>(gained.HeroType());
  const auto* hero = tables::HeroInfo::mapInfo.Find(heroId);
  avatar->SetSprite(GameAssets::GetHeroAvatar(heroId));
  heroName->SetText(hero ? GameAssets::GetLocalizeText(hero->Name) : "");
  gain->SetText(fmt::format("+{} exp", StringHelper::FormatNumberDecimal(gained.GainExp())));
  loyal->GetObject().Parent()->SetActive(gained.GainLoyal() != 0);
  loyal->SetText(fmt::format("{:+}", gained.GainLoyal()));
  running_.Stop();
  ShowExp(gained.BeforeExp());
  running_ = StartTask(RunBar(gained.BeforeExp(), gained.BeforeExp() + gained.GainExp()));
}

Task RewardHeroExpView::RunBar(int64_t from, int64_t to) {
  ActionEaseInverval run(0.8f, TweenFunc::Cubic_EaseOut);
  while (!run.IsFinished()) {
    const double part = std::clamp(run.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    ShowExp(from + static_cast<int64_t>(static_cast<double>(to - from) * part));
    co_await NextFrame();
  }
  ShowExp(to);
}

void RewardHeroExpView::ShowExp(int64_t exp) {
  const int32_t now = DataHelper::HeroLevelFromExp(exp);
  const auto* begin = tables::HeroExpInfo::mapInfo.Find(now);
  const auto* end = tables::HeroExpInfo::mapInfo.Find(now + 1);
  const bool grows = begin != nullptr && end != nullptr && end->Exp > begin->Exp;
  level->SetText(std::to_string(now));
  expBar->SetFillAmount(
      grows ? static_cast<float>(exp - begin->Exp) / static_cast<float>(end->Exp - begin->Exp) : 1);
}
