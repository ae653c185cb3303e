/*
 * Sorts the heroes of a picker and lays them out in a table with several to a row. Show keeps the
 * heroes it is given in listHeroes, and SortHeroes builds listFilter from them, whose positions
 * serve drawing, touching and choosing alike. With showRemove, position 0 is an empty entry and
 * the heroes start at 1. The choice is kept as a hero and not as a position, so it outlasts
 * sorting and the reuse of cells.
 */
#include "heroes/hero_execute_list.h"

#include <algorithm>
#include <tuple>

#include "data/player/player.h"
#include "data/rules/heroes.h"
#include "data/texts.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/ui/button.h"
#include "tables/heroes.h"

UI_BIND(HeroExecuteView, heroDetail, objInfo, objEmpty, chosen, title, taskTimer)
UI_BIND(HeroExecuteRow, cells)
UI_BIND(HeroExecuteList, IgnoredSortByBusy, TellsTitles, m_tableView, rowTemplate)

namespace {

using Rank = std::pair<int64_t, int64_t>;  // what is sorted by, and what breaks a tie

// Greater ones go first.
Rank RankOf(const models::Hero& hero, int filter) {
  const int talent = tables::HeroInfo::mapInfo.OrUnknown(hero.Id()).Talent;
  if (filter == HeroExecuteList::FILTER_POWER) return {hero.Power(), talent};
  if (filter == HeroExecuteList::FILTER_LEVEL) return {talent, hero.Level()};
  const models::Attributes& has = hero.Attributes();
  // Power, talent and level don't need the attributes, so this test stands after them. A hero
  // without attributes ranks with 0 for the filters below.
  if (has.empty()) return {0, talent};
  switch (filter) {
    case HeroExecuteList::FILTER_SUM:
      return {has.Intelligence() + has.Strength(), 0};
    case HeroExecuteList::FILTER_INT:
      return {has.Intelligence(), talent};
    case HeroExecuteList::FILTER_STR:
      return {has.Strength(), talent};
    case HeroExecuteList::FILTER_AGI:
      return {has.Agility(), talent};
    case HeroExecuteList::FILTER_SOLDIER:
      return {has.Soldiers(), talent};
    default:
      return {0, 0};
  }
}

}  // namespace

std::vector<HeroPtr> HeroesByPower() {
  std::vector<HeroPtr> heroes;
  for (const auto& [id, hero] : Player().Heroes().Heroes_()) {
    if (tables::HeroInfo::mapInfo.Contains(hero.Id())) heroes.emplace_back(hero);
  }
  // The minus turns the order of power round, and the id makes it the same each time. Power 800
  // with id 9 comes first, then power 500 with id 3, then power 500 with id 7.
  std::ranges::sort(heroes, [](const HeroPtr& a, const HeroPtr& b) {
    return std::make_tuple(-a->Power(), a->Id()) < std::make_tuple(-b->Power(), b->Id());
  });
  return heroes;
}

void HeroExecuteView::ShowHero(int index, HeroPtr hero) {
  Index = index;
  _hero = std::move(hero);
  objInfo->SetActive(static_cast<bool>(_hero));
  if (_hero) heroDetail->Show(*_hero);
  // An end of 0 is set when there is no hero or no task, or a reused cell would keep the time of
  // the one before.
  taskTimer->SetEnd(_hero && _hero->TaskId() > 0 ? _hero->TaskFinishedAt() : 0);
}

void HeroExecuteView::TellTitle() {
  const auto* held = _hero ? tables::GeneralTitleInfo::mapInfo.Find(_hero->Title()) : nullptr;
  title->SetShown(held != nullptr);
  if (held) title->SetText(GameAssets::GetLocalizeText(held->Name));
}

void HeroExecuteRow::Show(int idx, HeroPtr hero) {
  // The index runs through the whole list: with 4 cells to a row, 9 lands in cell 1. A row needs
  // at least one cell.
  cells[idx % cells.Count()]->ShowHero(idx, std::move(hero));
}

void HeroExecuteList::Show(std::vector<HeroPtr> heroes, int defaultFilter, bool showRemove) {
  listHeroes = std::move(heroes);
  isShowRemove = showRemove;
  m_tableView->SetDataSource(this);
  // The refresh is forced because new heroes may arrive under the filter that is already current.
  RefreshFilter(defaultFilter, true);
}

void HeroExecuteList::RefreshFilter(int filter, bool forceRefresh) {
  if (!forceRefresh && filter == currentFilter) return;
  currentFilter = filter;
  SortHeroes(filter);
  m_tableView->ReloadData();
}

void HeroExecuteList::SortHeroes(int filter) {
  struct Ranked {
    bool busy;
    Rank rank;
    HeroPtr hero;
  };
  std::vector<Ranked> ranked;
  ranked.reserve(listHeroes.size());
  for (const HeroPtr& hero : listHeroes) {
    // Busy state and rank are worked out once for each hero, so the comparisons below see fixed
    // values.
    const bool busy = !IgnoredSortByBusy && DataHelper::IsHeroBusy(hero.Get());
    ranked.push_back({busy, RankOf(*hero, filter), hero});
  }
  // A filter outside this range leaves the heroes in the order in which they were handed in.
  if (filter >= FILTER_POWER && filter <= FILTER_SOLDIER) {
    std::ranges::sort(ranked, [](const Ranked& a, const Ranked& b) {
      if (a.busy != b.busy) return b.busy;
      return a.rank != b.rank ? a.rank > b.rank : a.hero->Id() < b.hero->Id();
    });
  }
  listFilter.clear();
  if (isShowRemove) listFilter.emplace_back();
  for (Ranked& hero : ranked) listFilter.push_back(std::move(hero.hero));
}

// Null stands for the removal entry and for any index out of range, such as the blank cells that
// end the last row.
HeroPtr HeroExecuteList::GetHero(int index) const {
  const bool known = index >= 0 && index < static_cast<int>(listFilter.size());
  return known ? listFilter[static_cast<size_t>(index)] : nullptr;
}

// The count must be the number of cells in a row: index 7 with 4 to a row is cell 3 of row 1.
HeroExecuteView* HeroExecuteList::GetHeroCellAtIndex(int index, int count) const {
  if (index < 0 || count <= 0) return nullptr;
  auto* row = dynamic_cast<HeroExecuteRow*>(m_tableView->GetCellAtRow(index / count));
  return row ? row->cells[index % count].Get() : nullptr;
}

void HeroExecuteList::Choose(HeroPtr hero) {
  chosen_ = std::move(hero);
  suggested_ = false;
  m_tableView->ReloadVisible();
}

void HeroExecuteList::ChooseBest() {
  // While sorting puts the busy last, a busy hero in this place means that nobody is free.
  const HeroPtr best = GetHero(isShowRemove ? 1 : 0);
  Choose(DataHelper::IsHeroBusy(best.Get()) ? nullptr : best);
  // Set after Choose, which clears it.
  suggested_ = true;
}

void HeroExecuteList::Touch(const HeroExecuteView& cell) {
  const HeroPtr hero = GetHero(cell.Index);
  // The first touch on a suggested hero makes him the player's own choice, and only the next one
  // takes him back.
  Choose(hero == chosen_ && !suggested_ ? nullptr : hero);
}

int HeroExecuteList::GetNumberOfRowsForTableView(TableView&) {
  const int columns = rowTemplate->cells.Count();
  // Rounds up so that a partly filled row counts: 9 entries in 4 columns give (9 + 3) / 4 = 3
  // rows.
  return (static_cast<int>(listFilter.size()) + columns - 1) / columns;
}

float HeroExecuteList::GetHeightForRowInTableView(TableView&, int) {
  return rowTemplate->GetObject().Place().Height();
}

TableViewCell* HeroExecuteList::GetCellForRowInTableView(TableView& table, int row) {
  HeroExecuteRow& cell = *table.GetReusableCell(*rowTemplate);
  const int columns = cell.cells.Count();
  for (int i = 0; i < columns; ++i) {
    const HeroPtr hero = GetHero(row * columns + i);
    cell.Show(row * columns + i, hero);
    const Ref<HeroExecuteView> view = cell.cells[i];
    if (TellsTitles) view->TellTitle();
    // The test for a hero matters when nobody is chosen: chosen_ is then null and would match
    // blank cells.
    if (view->chosen) view->chosen->SetActive(hero && hero == chosen_);
    const bool removes = isShowRemove && view->Index == 0;
    if (view->objEmpty) view->objEmpty->SetActive(removes);
    // Else a touch beside the last hero would send somebody away.
    if (auto* button = view->GetObject().Get<ui::Button>())
      button->SetInteractable(hero || removes);
  }
  return &cell;
}
