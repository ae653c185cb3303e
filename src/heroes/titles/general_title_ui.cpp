/*
 * Shows the warlord and the holder of each title, and opens the pickers that appoint others. Show
 * sets a watch on the player's data, and Refresh redraws the whole screen from it. The pickers
 * send their requests without touching the cells, so a new appointment is drawn from the watched
 * data. Whether a title is open is read from the same map of titles in Refresh and in ChangeHero.
 */
#include "heroes/titles/general_title_ui.h"

#include "calls/heroes.h"
#include "city/building_screens.h"
#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/research.h"
#include "data/sprites.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "heroes/hero_pickers.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/heroes.h"

UI_BIND(GeneralTitleCell, titleId, objNone, objLocked, heroDetailCell)
UI_BIND(GeneralTitleUI, heroDetailCell, warlordName, warlordTitle, titleCells, ChangeWarlord,
        ChangeHero, ShowDetail)

namespace {

// May be null, so the caller checks before drawing.
const models::Hero* Warlord() {
  const PlayerState& player = Player();
  return army::GetHero(player.Index().Warlord(), player);
}

}  // namespace

// A cell is locked, open but vacant, or held; the sign for a vacant title needs it to be open.
void GeneralTitleCell::ShowHolder(bool active, const models::Hero* hero) {
  objNone->SetActive(active && hero == nullptr);
  objLocked->SetActive(!active);
  heroDetailCell->SetShown(hero != nullptr);
  if (hero) heroDetailCell->Show(*hero);
}

void GeneralTitleUI::Show() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        // Refresh reads these three: the index for the warlord, the game for his grade, the heroes
        // for the titles. Data newly used there has to be added here.
        return ModelWatch::Objects{&player.Index(), &player.Game(), &player.Heroes()};
      },
      [this] { Refresh(); });
}

void GeneralTitleUI::Refresh() {
  const PlayerState& player = Player();
  const models::Hero* warlord = Warlord();
  heroDetailCell->SetShown(warlord != nullptr);
  if (warlord) {
    heroDetailCell->Show(*warlord);
    warlordName->SetText(UIHelper::HeroName(warlord->Id()));
  }
  const auto* grade = tables::WarlordTitleInfo::mapInfo.Find(player.Game().Level());
  warlordTitle->SetText(grade ? GameAssets::GetLocalizeText(grade->Name) : "");
  const auto& titles = player.Heroes().Titles();
  for (const Ref<GeneralTitleCell> cell : titleCells) {
    cell->Show(cell->titleId, grade ? grade->Bonus : 0);
    // A key in the map means the title is open, and its value is the holder's id. A title that is
    // missing falls back to 0 and is shown as locked.
    cell->ShowHolder(titles.ContainsKey(cell->titleId),
                     army::GetHero(titles.ValueOr(cell->titleId, 0), player));
  }
}

void GeneralTitleUI::ChangeWarlord() {
  std::vector<HeroPtr> heroes = HeroesByPower();
  const int32_t kingdom = Player().Index().KingdomId();
  // The choice is kept to heroes of the player's own kingdom.
  std::erase_if(heroes, [kingdom](const HeroPtr& hero) {
    return tables::HeroInfo::mapInfo.OrUnknown(hero->Id()).Kingdom != kingdom;
  });
  OpenScreen<HeroSelectListUI>(std::move(heroes), HeroExecuteList::FILTER_POWER, "",
                               [](UIController& picker, const HeroPtr& hero) {
                                 NET_AssignWarlord(hero->Id(), CloseOnSuccess(picker));
                               });
}

void GeneralTitleUI::ChangeHero(GeneralTitleCell& cell) {
  const PlayerState& player = Player();
  const auto& titles = player.Heroes().Titles();
  const int32_t title = cell.titleId;
  // A locked title has no holder to choose, so the research that opens it is offered in place of
  // the picker.
  if (!titles.ContainsKey(title)) {
    return building_screens::OfferResearch(texts::TitleLockedTitle(), texts::TitleLocked(),
                                           building_screens::kOffices, research::OpensTitle(title));
  }
  const tables::GeneralTitleInfo& info = tables::GeneralTitleInfo::mapInfo.OrUnknown(title);
  std::vector<HeroPtr> heroes = HeroesByPower();
  // The warlord is left out, so he cannot be picked for a general's title as well.
  std::erase_if(heroes, [warlord = player.Index().Warlord()](const HeroPtr& hero) {
    return hero->Id() == warlord;
  });
  const bool taken = army::HasHero(titles.ValueOr(title, 0), player);
  // The list is sorted out by the attribute that the title raises more; when both are equal,
  // strength is taken. The text for taking the title away is passed if someone holds it now.
  OpenScreen<HeroSelectListUI>(
      std::move(heroes),
      info.Strength < info.Intelligence ? HeroExecuteList::FILTER_INT : HeroExecuteList::FILTER_STR,
      taken ? texts::TakeTitleAway() : "", [title](UIController& picker, const HeroPtr& hero) {
        // A null hero means that the title is taken away: it sends id 0 and true. Choosing hero 12
        // sends 12 and false.
        NET_AssignGeneralTitle(hero ? hero->Id() : 0, title, !hero, CloseOnSuccess(picker));
      });
}

void GeneralTitleUI::ShowDetail() {
  OpenScreen<GeneralTitleInfoUI>();
}
