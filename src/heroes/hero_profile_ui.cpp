/*
 * Shows a kind of hero from the tables, found by id alone, without reading what the player owns.
 * ShowHero has to come first, because it sets the pointer that ShowKingdom dereferences.
 */
#include "heroes/hero_profile_ui.h"

#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/heroes.h"

UI_BIND(HeroProfileUI, Image, KingdomIcon, Name, Talent, growth, story, ShowKingdom)

void HeroProfileUI::ShowHero(int32_t heroId) {
  // This points into the table and copies nothing. An id that the table lacks gets its entry for
  // unknown heroes, so the pointer is set either way.
  _heroInfo = &tables::HeroInfo::mapInfo.OrUnknown(heroId);
  Image->SetSprite(GameAssets::GetHeroImage(heroId));
  Name->SetText(UIHelper::HeroName(*_heroInfo));
  KingdomIcon->SetSprite(GameAssets::GetKingdomIcon(_heroInfo->Kingdom));
  Talent->SetText(text::WriteNumber(int64_t{_heroInfo->Talent}));
  story->Show(*_heroInfo);
  growth->Show(*_heroInfo);
}

void HeroProfileUI::ShowKingdom() {
  ShowKingdomOf(*_heroInfo);
}

void OpenHeroProfile(int32_t heroId) {
  OpenScreen<HeroProfileUI>(&HeroProfileUI::ShowHero, heroId);
}

void ShowKingdomOf(const tables::HeroInfo& hero) {
  constexpr float kWidth = 650;
  const std::string name = GameAssets::NameOf<tables::KingdomInfo>(hero.Kingdom);
  ShowInfo(texts::HeroKingdomTitle(name), texts::HeroKingdom(name), text::Side::Start, kWidth);
}
