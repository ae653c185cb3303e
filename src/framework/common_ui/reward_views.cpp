/*
 * Fills the cells in which rewards are shown: equipment, hero cards, and the experience a hero
 * gained. The first two only write pictures and texts from tables and arguments. The experience
 * view keeps a state: Show splits the hero's former total into level_ and value_ and puts the gain
 * into gain_, and Learn moves the gain over in small steps. BonusExp paces those steps over
 * frames, while Finish takes them all at once; both draw through ShowBar.
 */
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

UI_BIND(EquipCell, border, icon, level, enchant, stars)
UI_BIND(HeroCardView, TalentBg, Avatar, Quanlity)
UI_BIND(RewardHeroExpView, avatar, heroExpBar, heroName, heroLevel, expBonus, loyal, risen)

void EquipCell::ShowEquipOverview(const models::Equip& equip) {
  const auto* row = tables::EquipInfo::mapInfo.Find(equip.EquipId());
  // An id without a table row is treated as ordinary equipment. Seals have their own border and an
  // enchantment in place of stars.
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
                                 int32_t enchant_level) {
  border->SetSprite(GameAssets::GetSealBorder(quality));
  Show(equipId, sealLevel, 0, enchant_level);
}

void EquipCell::Show(int32_t equipId, int32_t equipLevel, int32_t star, int32_t enchant_level) {
  icon->SetSprite(GameAssets::GetEquipIcon(equipId));
  level->SetText(std::to_string(equipLevel));
  enchant->SetShown(enchant_level > 0);
  enchant->SetText(fmt::format("+{}", enchant_level));
  // A star count of 3 lights the first three objects; one above the number of objects lights them
  // all.
  for (int i = 0; i < stars.Count(); ++i) stars[i]->SetActive(i < star);
}

void HeroCardView::ShowHero(int32_t heroId) {
  const auto* hero = tables::HeroInfo::mapInfo.Find(heroId);
  // An unknown hero gets the background for talent 0.
  TalentBg->SetSprite(GameAssets::GetHeroCardTalentBg(hero ? hero->Talent : 0));
  Avatar->SetSprite(GameAssets::GetHeroHead(heroId));
}
void HeroCardView::Show(int32_t heroId, int64_t quantity) {
  ShowHero(heroId);
  Quanlity->SetText(StringHelper::FormatNumberDecimal(quantity));
}
void HeroCardView::ShowCost(int32_t heroId, int64_t quantity, int64_t total) {
  ShowHero(heroId);
  Quanlity->SetText(UIHelper::RequireMaterialCount(quantity, total));
}

// --- Experience ---

namespace {

// The table holds running totals: the experience at which a level begins, not what it takes. A
// missing level gives 0.
int64_t ExpAt(int32_t level) {
  const auto* row = tables::HeroExpInfo::mapInfo.Find(level);
  return row ? row->Exp : 0;
}
// That a level takes; 0 at the highest.
int64_t SpanOf(int32_t level) {
  // Past the last row ExpAt gives 0, so the difference turns negative and is raised to 0, which
  // the callers take as the highest level.
  return std::max<int64_t>(0, ExpAt(level + 1) - ExpAt(level));
}

}  // namespace

void RewardHeroExpView::Show(const models::UpdateHeroCell& updateInfo) {
  const auto heroId = static_cast<int32_t>(updateInfo.HeroType());
  const auto* hero = tables::HeroInfo::mapInfo.Find(heroId);
  avatar->SetSprite(GameAssets::GetHeroAvatar(heroId));
  heroName->SetText(hero ? GameAssets::GetLocalizeText(hero->Name) : "");
  expBonus->SetShown(updateInfo.GainExp() > 0);
  expBonus->SetText(fmt::format("EXP: +{}", StringHelper::FormatNumber(updateInfo.GainExp())));
  if (loyal) {
    const int32_t change = updateInfo.GainLoyal();
    loyal->GetObject().Parent()->SetActive(change != 0);
    loyal->SetText(UIHelper::Colored(change < 0 ? UIHelper::kShort : UIHelper::kGain,
                                     fmt::format("{:+}", change)));
  }
  level_ = DataHelper::HeroLevelFromExp(updateInfo.BeforeExp());
  // A total of 350 in a level that begins at 300 leaves 50 within it.
  value_ = updateInfo.BeforeExp() - ExpAt(level_);
  gain_ = updateInfo.GainExp();
  // A run still going for an earlier reward would otherwise eat into the new gain beside the new
  // run.
  running_.Stop();
  if (risen) risen->SetActive(false);
  ShowBar();
  // While hidden no run starts here; OnEnabled starts it, provided some gain is left.
  if (GetObject().IsActive()) running_ = StartTask(BonusExp());
}

void RewardHeroExpView::OnEnabled() {
  if (gain_ > 0) running_ = StartTask(BonusExp());
}

// A hundred steps fill a level; more than one may fall into a frame. Who rises by several levels
// runs through them as quickly.
Task RewardHeroExpView::BonusExp() {
  const int32_t reached = DataHelper::HeroLevelFromExp(ExpAt(level_) + value_ + gain_);
  // Rising by two levels divides the pause by three, so the steps come three times as fast.
  const float pause = 0.01f / static_cast<float>(1 + reached - level_);
  float ahead = 0;
  while (Learn()) {
    ShowBar();
    // `ahead` is the time the steps are in advance of the frames. With a pause of 0.01 and frames
    // of 0.033 s, one wait brings it to -0.023; the next two steps need no wait, and the third
    // makes it 0.007 and waits again.
    for (ahead += pause; ahead > 0; ahead -= clocks::FrameSeconds()) co_await NextFrame();
  }
}

void RewardHeroExpView::Finish() {
  running_.Stop();
  while (Learn()) continue;
  ShowBar();
}

// False when nothing is left to be learnt.
bool RewardHeroExpView::Learn() {
  constexpr int64_t kSteps = 100;
  const int64_t span = SpanOf(level_);
  if (gain_ <= 0 || span <= 0) return false;
  // Rounded up, so a span of 250 gives steps of 3 and a small span still moves by 1. The other two
  // limits keep a step from using more than the gain or crossing into the next level: at 249 of
  // 250 it is 1, and the rest counts from 0 in the new level.
  const int64_t step = std::min({(span + kSteps - 1) / kSteps, gain_, span - value_});
  value_ += step;
  gain_ -= step;
  if (value_ >= span) {
    value_ = 0;
    ++level_;
    if (risen) risen->SetActive(true);
  }
  return true;
}

void RewardHeroExpView::ShowBar() {
  const int64_t span = SpanOf(level_);
  heroLevel->SetText(std::to_string(level_));
  // At the highest level there is no span to divide by, and the bar is full.
  heroExpBar->SetFillAmount(span > 0 ? static_cast<float>(value_) / static_cast<float>(span) : 1);
}
