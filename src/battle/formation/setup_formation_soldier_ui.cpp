/*
 * Lets the player pick one kind of soldiers for a troop and set their number with a slider. Show
 * turns the remaining soldiers into rows, and the table then asks this object for its cells. The
 * selected row and currentSoldiersCount are the shared state: tapping a row changes both, the
 * slider only the count, and the cells are drawn from them. Confirm passes the selected type and
 * count on.
 */
#include "battle/formation/setup_formation_soldier_ui.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/sprites.h"
#include "framework/string_helper.h"
#include "platform/core/object.h"
#include "tables/rules.h"
#include "texts/battle.h"

UI_BIND(SetupFormationSoldierCell, toggle, soldierIcon, soldierName, soldierLevel, effectText, atk,
        hp, amount, maxUsable, currentUsed, slider, use, line)
UI_BIND(SetupFormationSoldierUI, m_tableView, m_cellTemplate, ChooseRow, SelectSoldierCell,
        OnSliderValueChanged, Confirm, Close)

using StringHelper::FormatNumber;
using StringHelper::FormatNumberDecimal;

void SetupFormationSoldierCell::Show(int index, int32_t soldierId, int32_t level, int64_t num,
                                     bool selected, bool showLine) {
  // Cells are reused for other rows, so the row is noted anew each time; SelectSoldierCell reads
  // it to learn which row was meant.
  Index = index;
  Refresh(soldierId, level, num, selected);
  line->SetActive(showLine);
}

void SetupFormationSoldierCell::Refresh(int32_t soldierId, int32_t level, int64_t num,
                                        bool selected) {
  const tables::SoldierInfo& info = tables::SoldierInfo::mapInfo.OrUnknown(soldierId);
  const PlayerState& player = Player();
  soldierIcon->SetSprite(GameAssets::GetSoldierIcon(soldierId));
  soldierName->SetText(GameAssets::GetLocalizeText(info.Name));
  soldierLevel->SetText(StringHelper::FormatLevel(level));
  amount->SetText(FormatNumber(num));
  atk->SetText(FormatNumberDecimal(DataHelper::SoldierDmg(soldierId, level, player)));
  hp->SetText(FormatNumberDecimal(DataHelper::SoldierHP(soldierId, level, player)));
  const tables::Ints& beats = info.GiveMoreDamageTo;
  // The list holds a soldier type first and the number for the text second. With fewer than two
  // entries there is nothing to say, and the label is hidden.
  effectText->SetShown(beats.size() >= 2);
  if (beats.size() >= 2) {
    effectText->SetText(
        texts::SoldiersBeat(beats[1], GameAssets::NameOf<tables::SoldierInfo>(beats[0])));
  }
  ShowSelected(selected);
}

void SetupFormationSoldierCell::ShowSelected(bool isSelected) {
  use->SetActive(isSelected);
  toggle->SetOnSilently(isSelected);
}

void SetupFormationSoldierCell::ShowCurrentUsed(float f, int64_t current, int64_t max) {
  slider->SetValueSilently(f);
  maxUsable->SetText(FormatNumber(max));
  currentUsed->SetText(fmt::format("{}/{}", FormatNumber(current), FormatNumber(max)));
}

// --- The dialog ---------------------------------------------------------------------------------

void SetupFormationSoldierUI::Show(int32_t selectedSoldierId, int32_t selectedSoldiersCount,
                                   battle::Soldiers soldiersRemain, int32_t maxUsable,
                                   OnConfirm onConfirm) {
  _onConfirm = std::move(onConfirm);
  totalSoldiers = std::move(soldiersRemain);
  maxUsableUnits = maxUsable;
  for (const auto& [type, count] : totalSoldiers) {
    // The size before push_back is the row that this type is about to get. With types 3, 5 and 8
    // and 5 selected, the index is 1; a type that is not there leaves it at -1.
    if (type == selectedSoldierId) selectedSoldierIdx = static_cast<int>(listSoldiers.size());
    listSoldiers.push_back(type);
  }
  currentSoldiersCount = selectedSoldiersCount;
  // Comes after the rows and the selection are filled in, because the table reads them through
  // this object.
  m_tableView->SetDataSource(this);
  if (selectedSoldierIdx >= 0) StartTask(ScrollToSelected());
}

// Scrolling has to wait until the table has finished reloading, so the task looks again each
// frame.
Task SetupFormationSoldierUI::ScrollToSelected() {
  while (m_tableView->IsReloading()) co_await NextFrame();
  m_tableView->ScrollToRow(std::max(0, selectedSoldierIdx - 1));  // the list fades at its edge
}

int64_t SetupFormationSoldierUI::Most(int32_t type) const {
  const int32_t unit = tables::SoldierInfo::mapInfo.OrUnknown(type).Unit;
  // Whole soldiers only: room for 100 with a Unit of 3 gives 33. A Unit of 0 gives 0 instead of a
  // division by zero.
  return unit > 0 ? maxUsableUnits / unit : 0;
}

void SetupFormationSoldierUI::ShowUsed(SetupFormationSoldierCell& cell) {
  // Needs a selected row, since Type cannot take -1. If the troop can take none of this type, the
  // slider stands at 0.
  const int64_t most = Most(Type(selectedSoldierIdx));
  const float part =
      most > 0 ? static_cast<float>(currentSoldiersCount) / static_cast<float>(most) : 0;
  cell.ShowCurrentUsed(part, currentSoldiersCount, most);
}

// As many as the troop can take.
void SetupFormationSoldierUI::SelectSoldierCell(SetupFormationSoldierCell& cell) {
  // Switching the selected row off, or on again, changes no selection. Reloading sets the toggles
  // back to match it, so one row stays chosen.
  if (!cell.IsToggleOn() || cell.Index == selectedSoldierIdx) return m_tableView->ReloadVisible();
  selectedSoldierIdx = cell.Index;
  const int32_t type = Type(cell.Index);
  currentSoldiersCount = std::min(Most(type), totalSoldiers[type]);
  m_tableView->ReloadVisible();
}

void SetupFormationSoldierUI::OnSliderValueChanged(SetupFormationSoldierCell& cell) {
  const int32_t type = Type(selectedSoldierIdx);
  // The slider spans what the troop can take, not what is left. At 0.5 with room for 40 it asks
  // for 20; with 12 left the count is 12, and ShowUsed moves the slider back to 0.3.
  const auto wanted = static_cast<int64_t>(cell.slider->Value() * static_cast<float>(Most(type)));
  currentSoldiersCount = std::min(wanted, totalSoldiers[type]);
  ShowUsed(cell);
}

void SetupFormationSoldierUI::Confirm() {
  // Without a selected row the callback is not called and the dialog just closes.
  if (selectedSoldierIdx >= 0) {
    _onConfirm(Type(selectedSoldierIdx), static_cast<int32_t>(currentSoldiersCount));
  }
  Close();
}

int SetupFormationSoldierUI::GetNumberOfRowsForTableView(TableView&) {
  return static_cast<int>(listSoldiers.size());
}

float SetupFormationSoldierUI::GetHeightForRowInTableView(TableView&, int) {
  return m_cellTemplate->GetObject().Place().Height();
}

TableViewCell* SetupFormationSoldierUI::GetCellForRowInTableView(TableView& tableView, int row) {
  auto* cell = tableView.GetReusableCell(*m_cellTemplate);
  const int32_t type = Type(row);
  const bool selected = row == selectedSoldierIdx;
  // The last argument draws the line under each row but the last: with 3 rows, under rows 0 and 1.
  cell->Show(row, type, battle::SoldierLevel(type), totalSoldiers[type], selected,
             row + 1 < static_cast<int>(listSoldiers.size()));
  if (selected) ShowUsed(*cell);
  return cell;
}
