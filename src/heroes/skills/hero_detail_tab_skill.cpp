/*
 * Draws the shown hero's strategies, soldier commands and abilities place by place, and leads a
 * chosen place on to the dialog that fits it. A filled place of strategies or commands opens its
 * card. A vacant one opens a list of the books or tallies in stock, unless the tab is view-only,
 * and the chosen item is sent by the callback that Teach makes. Places are counted from 0
 * throughout; Teach and Opens add 1 for the request and the rebirth rule.
 */
#include "heroes/skills/hero_detail_tab_skill.h"

#include "calls/inventory.h"
#include "data/rules/books.h"
#include "data/rules/heroes.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/opening.h"
#include "heroes/skills/ability_dialogs.h"
#include "heroes/skills/generalissimo_dialogs.h"
#include "heroes/skills/hero_learn_strategy_ui.h"
#include "heroes/strategy_detail_ui.h"
#include "messages/inventory.h"
#include "models/heroes.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroAbilityCell, Background, Name)
UI_BIND(HeroDetailTabSkill, StrategySkills, SoldierSkills, Abilities, StrategyPointsText,
        ShowStrategyDetail, GeneralissimoDetail, ChangeSkill)

using DataHelper::InPlace;

namespace {

constexpr int kSkills = 3;
std::vector<int32_t> Owned(std::vector<int32_t> items) {
  // Items that have run out are dropped here, so the lists opened below start with things that can
  // be used.
  std::erase_if(items, [](int32_t id) { return stock::GetItemCount(id) <= 0; });
  return items;
}
const std::vector<int32_t> kTallies = {87, 88, 89, 90, 91};  // of commands

// What a list of books or tallies does with the one that was chosen.
auto Teach(const HeroPtr& hero, int place) {
  // The callback keeps the hero's id and the place by value, since it runs after the method that
  // opened the list has returned. Place 0 is sent as 1, and one item is used.
  return [hero = hero->Id(), place](UIController& list, int32_t item) {
    NET_UseItemParams(item, {hero, place + 1}, 1, CloseOnSuccess(list));
  };
}

// What opens a place for strategies that is still closed.
std::string Opens(const models::Hero& hero, int place) {
  // The third place, 2 here, is looked up as 3. An empty answer means the place is open, and
  // ShowCell relies on that.
  const int32_t needed = DataHelper::RebirthsForPlace(place + 1);
  return hero.RebornCount() < needed ? texts::PlaceFromRebirth(needed) : "";
}

void ShowCell(HeroTacticsCell& cell, int32_t id, const draw::Sprite* icon, const std::string& name,
              int32_t level) {
  constexpr float kFree = 0.4f;
  cell.Show(icon, name, level);
  cell.Icon->SetAlpha(id > 0 ? 1 : kFree);
  // The name doubles as the sign of a taken or closed place: a strategy's name or the text from
  // Opens hides the plus, though in the second case id is still 0 and the icon stays dimmed.
  if (!name.empty()) cell.plus->SetActive(false);  // he knows something, or it is closed
}

}  // namespace

void HeroAbilityCell::Show(int32_t ability) {
  constexpr float kClosed = 0.5f;
  const auto* info = tables::HAbilityInfo::mapInfo.Find(ability);
  Name->SetText(info ? GameAssets::GetLocalizeText(info->Name) : "");
  const draw::Sprite* icon = GameAssets::GetHeroAbilityIcon(ability);
  Background->SetAlpha(icon ? 1 : kClosed);
  // An ability without an icon, as in an empty place, gets the lock at half strength.
  if (icon) return Background->SetSprite(icon);
  Background->SetSprite("skill_bg_lock");
}

void HeroDetailTabSkill::Draw() {
  const models::Hero& hero = *shown_.hero;
  for (int i = 0; i < kSkills; ++i) {
    const int32_t id = InPlace(hero.Strategy(), i);
    const auto* strategy = tables::StrategyInfo::mapInfo.Find(id);
    // A hero's strategy levels are stored from 0, so a stored 2 is shown as 3. A place with no
    // known strategy passes 0.
    ShowCell(*StrategySkills[i], id, GameAssets::GetStrategyIcon(id),
             strategy ? GameAssets::GetLocalizeText(strategy->Name) : Opens(hero, i),
             strategy ? InPlace(hero.StrategyLevel(), i) + 1 : 0);
  }
  for (int i = 0; i < kSkills; ++i) {
    const int32_t id = InPlace(hero.Generalissimo(), i);
    const auto* command = tables::GeneralissimoInfo::mapInfo.Find(id);
    // A command names its type, and the type names the soldiers whose icon and name are shown. The
    // level comes from the command's own row, so nothing is added to it.
    const int32_t soldiers =
        command ? tables::GeneralissimoTypeInfo::mapInfo.OrUnknown(command->Type).SoldierType : 0;
    const auto* kind = tables::SoldierInfo::mapInfo.Find(soldiers);
    ShowCell(*SoldierSkills[i], id, GameAssets::GetGeneralissimoIcon(soldiers),
             kind ? GameAssets::GetLocalizeText(kind->Name) : "", command ? command->Level : 0);
  }
  for (int i = 0; i < Abilities.Count(); ++i) Abilities[i]->Show(InPlace(hero.Ability(), i));
  const int32_t points = DataHelper::AvailableBinhPhapPoints(hero);
  StrategyPointsText->SetShown(points > 0);
  StrategyPointsText->SetText(text::Format("({0})", points));
}

// What a place leads to, from 0: to what he knows there, or to what he may learn.
void HeroDetailTabSkill::ShowStrategyDetail(int index) {
  if (InPlace(shown_.hero->Strategy(), index) > 0) {
    return OpenScreen<StrategyDetailUI>(ClosesWith(this), shown_.hero, index, shown_.viewOnly);
  }
  if (!shown_.viewOnly) {
    OpenScreen<HeroLearnStrategyUI>(ClosesWith(this), Owned(DataHelper::StrategyBooks()),
                                    Teach(shown_.hero, index), shown_.hero);
  }
}

void HeroDetailTabSkill::GeneralissimoDetail(int index) {
  if (InPlace(shown_.hero->Generalissimo(), index) > 0) {
    return OpenScreen<GeneralissimoDetailUI>(ClosesWith(this), shown_.hero, index, shown_.viewOnly);
  }
  if (!shown_.viewOnly) {
    OpenScreen<HeroLearnGeneralissimoUI>(ClosesWith(this), Owned(kTallies),
                                         Teach(shown_.hero, index), shown_.hero);
  }
}

void HeroDetailTabSkill::ChangeSkill(int index) {
  // An empty ability place leads nowhere, even for a user who may change the hero.
  if (AbilityIn(*shown_.hero, index) <= 0) return;
  if (shown_.viewOnly) return OpenScreen<HeroAbilityUI>(ClosesWith(this), shown_.hero, index);
  OpenScreen<HeroLearnAbilityUI>(ClosesWith(this), shown_.hero, index);
}
