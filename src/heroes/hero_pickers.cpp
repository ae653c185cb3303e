#include "heroes/hero_pickers.h"

#include "framework/common_ui/dialog_anim.h"
#include "platform/core/object.h"

UI_BIND(HeroSelectListUI, heroSelectList, removeText, SelectHeroCell, Close)
UI_BIND(SelectHeroListUI, m_tableView, rowTemplate, SelectHero, Close)

void HeroSelectListUI::Show(std::vector<HeroPtr> heroes, int filter, bool showRemove,
                            OnConfirm onConfirm, std::function<void()> onClose) {
  _onSelectHero = std::move(onConfirm);
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  heroSelectList->Show(std::move(heroes), filter, showRemove);
}

void HeroSelectListUI::SetRemoveText(const std::string& text) {
  removeText->SetText(text);
}

void HeroSelectListUI::SelectHeroCell(HeroExecuteView& view) {
  const OnConfirm select = _onSelectHero;
  select(heroSelectList->GetHero(view.Index));
}

void SelectHeroListUI::OnCreated() {
  heroes_.Bind(*m_tableView, *rowTemplate,
               [](HeroTabEquipCell& cell, const HeroPtr& hero) { cell.Show(hero.Get()); });
}

void SelectHeroListUI::Show(HeroSelectListUI::OnConfirm onSelectHero,
                            std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onSelectHero = std::move(onSelectHero);
  std::vector<HeroPtr> heroes = HeroesByPower();
  heroes.insert(heroes.begin(), HeroPtr());
  heroes_.Show(std::move(heroes));
}

void SelectHeroListUI::SelectHero(HeroTabEquipCell& cell) {
  const auto select = _onSelectHero;
  select(heroes_.Of(cell));
}
