/*
 * Fills the view from the values given to Show, taking the title and the hero's talent from the
 * tables.
 */
#include "app/screens/character_info_view.h"

#include "data/sprites.h"
#include "data/texts.h"
#include "platform/view/bind.h"
#include "tables/heroes.h"
#include "tables/rules.h"

UI_BIND(CharacterInfoView, TalentBg, warlord, roleNameText, roleIdText, roleLevelText)

void CharacterInfoView::Show(int index, int warlordId, const std::string& roleName,
                             const std::string& roleId, int roleLevel) {
  Index = index;
  roleNameText->SetText(roleName);
  roleIdText->SetText(fmt::format("({})", roleId));
  const auto* title = tables::WarlordTitleInfo::mapInfo.Find(roleLevel);
  // A level without a table entry still shows its number: 99 would then read " (99)".
  roleLevelText->SetText(
      fmt::format("{} ({})", title ? GameAssets::GetLocalizeText(title->Name) : "", roleLevel));
  const auto* hero = tables::HeroInfo::mapInfo.Find(warlordId);
  // Talent 1 stands in where the hero isn't in the table; the avatar is asked for by id either
  // way.
  TalentBg->SetSprite(GameAssets::GetHeroTalentBg(hero ? hero->Talent : 1));
  warlord->SetSprite(GameAssets::GetHeroAvatar(warlordId));
}
