/*
 * Shows the chosen hero, or an empty place, and arranges the parts by the height at hand. ShowHero
 * fills in the texts, while OnLateFrame chooses between the large and the compact layout. Both end
 * in ShowPortrait, because the picture depends on the hero and on the layout.
 */
#include "heroes/hero_assign_view.h"

#include <algorithm>

#include "data/sprites.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(HeroAssignView, onCard, large, portrait, seat, heroDetail, heroName, Strength, Intelligence,
        Agility, Soldier, proficiency, crafts, craftsBeside, craftsBelow, objHeroDetail,
        objHeroEmpty, figures)

void HeroAssignView::ShowHero(const models::Hero* hero) {
  objHeroDetail->SetActive(hero != nullptr);
  objHeroEmpty->SetActive(hero == nullptr);
  hero_ = hero == nullptr ? 0 : hero->Id();
  // Comes before the early return, so that with nobody chosen the last hero's picture is hidden
  // too.
  ShowPortrait();
  if (hero == nullptr) return;
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(hero->Id());
  heroName->SetText(UIHelper::HeroName(info));
  heroDetail->Show(*hero);
  HeroFigures{Intelligence.Get(), Strength.Get(), Agility.Get(), Soldier.Get()}.Show(*hero);
  for (const Ref<HeroCrafts> signs : crafts) signs->Show(*hero);
}

void HeroAssignView::SetProficiency(int prof) {
  if (proficiency) proficiency->SetText(text::Format("{0} {1}%", texts::Proficiency(), prof));
}

void HeroAssignView::ShowPortrait() {
  // In the compact layout no picture is set; OnLateFrame calls again once the large one is on.
  if (!large->IsActiveSelf()) return;
  portrait->GetObject().SetActive(hero_ > 0);
  if (hero_ > 0) portrait->SetSprite(GameAssets::GetHeroImage(hero_));
}

void HeroAssignView::OnLateFrame() {
  constexpr float kLeast = 220, kMost = 320;  // the portrait's height
  constexpr float kShape = 0.8f;              // its width to that
  constexpr float kAir = 6;                   // above and below it
  const float height = std::min(GetObject().Place().Height(), kMost);
  // Heights above 320 count as 320, so growing beyond that arranges nothing anew.
  if (height == height_) return;
  height_ = height;
  const bool roomy = height >= kLeast;
  // At a height of 320 the portrait becomes 308 high and 246.4 wide.
  if (roomy) large->Place().SetSize(Vec2{kShape, 1} * (height - 2 * kAir));
  large->SetActive(roomy);
  heroDetail->SetShown(onCard && !roomy);
  seat->SetActive(!roomy);
  seat->Place().SetSize(Vec2{kShape, 1} * std::min(height, 160.f));
  figures->SetColumns(roomy ? 1 : 2);
  craftsBeside->SetActive(!roomy);
  craftsBelow->SetActive(roomy);
  // Two by two, an empty one keeps its place.
  if (proficiency) proficiency->GetObject().SetActive(!roomy || !proficiency->Text().empty());
  ShowPortrait();
}
