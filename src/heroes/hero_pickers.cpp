#include "heroes/hero_pickers.h"

#include "framework/common_ui/dialog_anim.h"
#include "platform/core/object.h"

UI_BIND(HeroSelectListUI, heroSelectList, removeText, SelectHeroCell, Close)
UI_BIND(SelectHeroListUI, m_tableView, rowTemplate, SelectHero, Close)

void HeroSelectListUI::Show(std::vector<HeroPtr> heroes, int filter, bool showRemove,
                            OnConfirm onConfirm, std::function<void()> onClose) {
  _onSelectHero = std::move(onConfirm);
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  heroSelectList->Show(std::move(heroes), filter, false, showRemove);
}

void HeroSelectListUI::SetRemoveText(const std::string& text) {
  removeText->SetText(text);
}

void HeroSelectListUI::SelectHeroCell(HeroExecuteView& view) {
  const OnConfirm select = _onSelectHero;
  select(heroSelectList->GetHero(view.Index));
}

void SelectHeroListUI::Show(HeroSelectListUI::OnConfirm onSelectHero,
                            std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onSelectHero = std::move(onSelectHero);
  _listHeroes = HeroesByPower();
  _listHeroes.insert(_listHeroes.begin(), HeroPtr());
  m_tableView->SetDataSource(this);
}

void SelectHeroListUI::SelectHero(HeroTabEquipCell& cell) {
  const auto select = _onSelectHero;
  select(_listHeroes[static_cast<size_t>(cell.Index)]);
}

int SelectHeroListUI::GetNumberOfRowsForTableView(TableView&) {
  return static_cast<int>(_listHeroes.size());
}

float SelectHeroListUI::GetHeightForRowInTableView(TableView&, int) {
  return rowTemplate->GetObject().Place().Height();
}

TableViewCell* SelectHeroListUI::GetCellForRowInTableView(TableView& table, int row) {
  HeroTabEquipCell& cell = *table.GetReusableCell(*rowTemplate);
  cell.Show(row, _listHeroes[static_cast<size_t>(row)].Get());
  return &cell;
}
