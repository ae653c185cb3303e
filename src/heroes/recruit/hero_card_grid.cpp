/*
 * Keeps a list of hero ids, shows them as cards in a table with several cells to a row, and
 * remembers which one is chosen. Init has to run first, because Show ends by calling the selection
 * callback and rows are filled through the fill callback. The table pulls its rows from here and
 * gives each cell an index into the list; a touch brings that index back to SelectCell.
 */
#include "heroes/recruit/hero_card_grid.h"

#include <algorithm>

#include "data/sprites.h"
#include "framework/ui_helper.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"

UI_BIND(HeroCardCell, TalentBg, Image, Name, Talent, Quanlity)
UI_BIND(HeroSummonCell, NotiCompose, NotiSummon, NotiOwning, NotiDecompose, chosen)
UI_BIND(HeroSummonRow, Cells)
UI_BIND(HeroCardGrid, m_tableView, rowTemplate, emptyText, SelectCell)

int32_t CardsNeeded(const tables::HeroInfo& hero) {
  // Read by SubID, so heroes that share one need the same number of cards.
  return tables::HeroSubIDInfo::mapInfo.OrUnknown(hero.SubID).NeedCard;
}

std::string NameOnCard(const tables::HeroInfo& hero) {
  const auto* person = tables::HeroSubIDInfo::mapInfo.Find(hero.SubID);
  const bool event = person && std::ranges::find(person->ThamGiaSuKien, kCallOfHeroes) !=
                                   person->ThamGiaSuKien.end();
  // Beside the mark there is no room for more than the last word.
  return event ? UIHelper::HeroName(hero) + kCallMark : UIHelper::HeroNameOnTwoLines(hero);
}

std::vector<int32_t> HeroesOfKingdom(int32_t kingdomId,
                                     const std::function<bool(const tables::HeroInfo&)>& fits) {
  std::vector<int32_t> heroes;
  // `fits` is asked last, about heroes who have cards and belong to the kingdom.
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    const bool called =
        tables::HeroSubIDInfo::mapInfo.Contains(hero.SubID);  // others have no cards
    if (called && hero.Kingdom == kingdomId && fits(hero)) heroes.push_back(hero.id);
  }
  return heroes;
}

void HeroCardCell::Show(const tables::HeroInfo& hero, const std::string& quantity) {
  TalentBg->SetSprite(GameAssets::GetHeroCardTalentBg(hero.Talent));
  Image->SetSprite(GameAssets::GetHeroAvatar(hero.id));
  Name->SetText(UIHelper::HeroNameOnTwoLines(hero));
  Talent->SetText(text::Format("{0}", hero.Talent));
  Quanlity->SetText(quantity);
}

void HeroCardGrid::Init(Fill fill, OnSelect on_select) {
  fill_ = std::move(fill);
  on_select_ = std::move(on_select);
  m_tableView->SetDataSource(this);
}

void HeroCardGrid::Show(std::vector<int32_t> heroes, bool keep) {
  // The place has to be taken from the old list before it is replaced. With {5, 8, 9} and 8 chosen
  // it is 1: a new list {5, 9} then chooses 9, and {5} is cut back to place 0 and chooses 5.
  const auto place = keep ? std::ranges::find(heroes_, chosen_) - heroes_.begin() : 0;
  heroes_ = std::move(heroes);
  if (!keep || std::ranges::find(heroes_, chosen_) == heroes_.end()) {
    // Signed, so an empty list gives -1 and the choice becomes 0.
    const auto last = std::ssize(heroes_) - 1;
    chosen_ = last < 0 ? 0 : heroes_[static_cast<size_t>(std::min(place, last))];
  }
  emptyText->SetActive(heroes_.empty());
  if (keep) {
    m_tableView->ReloadVisible();
  } else {
    m_tableView->ReloadData();
  }
  on_select_(Chosen());
}

const tables::HeroInfo* HeroCardGrid::Chosen() const {
  return tables::HeroInfo::mapInfo.Find(chosen_);
}

void HeroCardGrid::SelectCell(HeroSummonCell& cell) {
  // Cells that fill up the last row carry an index past the list.
  if (cell.Index >= static_cast<int>(heroes_.size())) return;
  const int32_t hero = heroes_[static_cast<size_t>(cell.Index)];
  // The choice stays as it was when on_press takes the touch.
  if (on_press) return on_press(hero);
  chosen_ = hero;
  Refresh();
  on_select_(Chosen());
}

HeroSummonCell* HeroCardGrid::GetCellOfHeroSubId(int32_t subId) const {
  // With 3 columns, place 7 is cell 1 of row 2.
  const int columns = rowTemplate->Cells.Count(), place = PlaceOf(subId);
  auto* row = place < 0 ? nullptr
                        : dynamic_cast<HeroSummonRow*>(m_tableView->GetCellAtRow(place / columns));
  return row ? row->Cells[place % columns].Get() : nullptr;
}

void HeroCardGrid::ScrollToHero(int32_t subId) {
  if (const int place = PlaceOf(subId); place >= 0) {
    m_tableView->ScrollToRow(place / rowTemplate->Cells.Count());
  }
}

int HeroCardGrid::PlaceOf(int32_t subId) const {
  const auto found = std::ranges::find_if(heroes_, [subId](int32_t id) {
    const auto* hero = tables::HeroInfo::mapInfo.Find(id);
    return hero != nullptr && hero->SubID == subId;
  });
  return found == heroes_.end() ? -1 : static_cast<int>(found - heroes_.begin());
}

int HeroCardGrid::GetNumberOfRowsForTableView(TableView&) {
  const int columns = rowTemplate->Cells.Count();
  // Rounds up: 7 heroes in 3 columns give (7 + 2) / 3 = 3 rows, and none give 0.
  return (static_cast<int>(heroes_.size()) + columns - 1) / columns;
}

float HeroCardGrid::GetHeightForRowInTableView(TableView&, int) {
  return rowTemplate->GetObject().Place().Height();
}

TableViewCell* HeroCardGrid::GetCellForRowInTableView(TableView& table, int row) {
  HeroSummonRow& cells = *table.GetReusableCell(*rowTemplate);
  for (int i = 0; i < cells.Cells.Count(); ++i) {
    HeroSummonCell& cell = *cells.Cells[i];
    cell.Index = row * cells.Cells.Count() + i;
    const auto at = static_cast<size_t>(cell.Index);
    const auto* hero = at < heroes_.size() ? tables::HeroInfo::mapInfo.Find(heroes_[at]) : nullptr;
    // Rows are reused, so a cell hidden for one row must be shown again for another.
    cell.SetShown(hero != nullptr);
    if (hero == nullptr) continue;
    if (cell.chosen) cell.chosen->SetActive(hero->id == chosen_);
    fill_(cell, *hero);
  }
  return &cells;
}
