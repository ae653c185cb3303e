/*
 * Two pickers that list heroes and hand the chosen one to the callback given to Show. The first
 * passes itself along and leaves closing to the callback, while the second closes itself
 * afterwards.
 */
#include "heroes/hero_pickers.h"

#include "models/heroes.h"
#include "platform/core/object.h"

UI_BIND(HeroSelectListUI, heroSelectList, removeText, SelectHeroCell)
UI_BIND(SelectHeroListUI, m_tableView, rowTemplate, SelectHero)

void HeroSelectListUI::Show(std::vector<HeroPtr> heroes, int filter, const std::string& nobody,
                            OnConfirm onConfirm) {
  _onSelectHero = std::move(onConfirm);
  removeText->SetText(nobody);
  // An empty `nobody` turns off the choice of no hero.
  heroSelectList->Show(std::move(heroes), filter, !nobody.empty());
}

void HeroSelectListUI::SelectHeroCell(HeroExecuteView& view) {
  _onSelectHero(*this, heroSelectList->GetHero(view.Index));
}

void SelectHeroListUI::OnCreated() {
  heroes_.Bind(*m_tableView, *rowTemplate,
               [](HeroTabEquipCell& cell, const HeroPtr& hero) { cell.Show(hero.Get()); });
}

void SelectHeroListUI::Show(OnSelect onSelectHero) {
  _onSelectHero = std::move(onSelectHero);
  std::vector<HeroPtr> heroes = HeroesByPower();
  // The null hero goes before the strongest one, so row 0 hands the callback a null HeroPtr.
  heroes.insert(heroes.begin(), HeroPtr());
  heroes_.Show(std::move(heroes));
}

void SelectHeroListUI::SelectHero(HeroTabEquipCell& cell) {
  _onSelectHero(heroes_.Of(cell));
  Close();
}
