/*
 * Shows one of the player's armies and sends changes to it. StoredForces gives the armies as kept,
 * Planned rebuilds them without a limit from the stock, and Served cuts the selected one to the
 * men there are; RefreshBattle keeps that result in _forcesData for the field and the counts.
 * Changes start from the planned armies, not the shown one, and go through Submit, which reloads
 * the screen once they succeed.
 */
#include "battle/formation/force_screen.h"

#include <algorithm>
#include <limits>

#include "battle/formation/force_counts.h"
#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/texts.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/string_helper.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "tables/rules.h"
#include "texts/battle.h"

UI_BIND(ForceScreen, numHeroes, numSoldiers, formationView, notifyFillSoldierMax,
        AutoFillSoldierMax, EditFormation, Close)
UI_BIND(PlayerForceScreen, dropdownFormations, OnSelectedFormationChanged)

using namespace DataHelper::troop;

battle::Soldiers battle::UnlockedSoldiers(const std::function<int64_t(int32_t type)>& count) {
  Soldiers soldiers;
  for (int32_t type = 1; type <= 6; ++type) {
    // A locked kind gets no entry at all, and `count` isn't called for it. An unlocked kind with
    // nobody left stays in with 0.
    if (SoldierLevel(type) >= 1) soldiers[type] = count(type);
  }
  return soldiers;
}

battle::Soldiers battle::SoldiersOfCamp() {
  return UnlockedSoldiers(
      [](int32_t type) { return Player().Game().Soldiers()[static_cast<size_t>(type)]; });
}

void ForceScreen::ShowOverview(const ForceData& force, int64_t most) {
  force_counts::ShowHeroes(*numHeroes, force);
  notifyFillSoldierMax->SetActive(
      force_counts::ShowSoldiers(*numSoldiers, force, most, GetListHeroes()));
}

ForceData ForceScreen::Planned(const DataHelper::Force& stored) {
  battle::Soldiers plenty;
  // The largest number for every kind keeps the stock from limiting the plan, so a passing
  // shortage doesn't shrink what is sent back later.
  for (int32_t type = 1; type <= 6; ++type) plenty[type] = std::numeric_limits<int64_t>::max();
  return DataHelper::MakeForceData(DataHelper::RecordsOf(stored), GetListHeroes(), plenty);
}

void PlayerForceScreen::ShowForces(int forceIndex) {
  const size_t count = GetForcesDataList().size();
  dropdownFormations->SetEntries(force_counts::Names(count, AreGuards()));
  dropdownFormations->SetShown(count > 1);
  // Set silently because the call below does the refresh itself. The entries must be in place
  // before one is selected.
  dropdownFormations->SetValueSilently(std::clamp(forceIndex, 0, static_cast<int>(count) - 1));
  OnSelectedFormationChanged();
}

void PlayerForceScreen::OnSelectedFormationChanged() {
  const std::vector<ForceData> forces = GetForcesDataList();
  const auto chosen = static_cast<size_t>(GetSelectedForceIndex());
  if (chosen >= forces.size()) return ShowForces(0);  // the server has dissolved it
  RefreshBattle(Served(forces[chosen]));
}

std::vector<ForceData> PlayerForceScreen::GetForcesDataList() {
  std::vector<ForceData> forces;
  for (const DataHelper::Force* stored : StoredForces()) forces.push_back(Planned(*stored));
  return forces;
}

ForceData PlayerForceScreen::Served(const ForceData& planned) {
  battle::Soldiers soldiers = GetTotalSoldiers();
  return DataHelper::MakeForceData(planned, GetListHeroes(), soldiers);
}

void PlayerForceScreen::RefreshBattle(const ForceData& force) {
  // Stored before the view refreshes, as GetTroop answers from it.
  _forcesData = force;
  formationView->RefreshFormation();
  ShowOverview(_forcesData, DataHelper::NumMaxDeploySoldiers(_forcesData, Player()));
}

battle::Heroes PlayerForceScreen::GetListHeroes() {
  battle::Heroes heroes;
  for (const auto& [id, hero] : Player().Heroes().Heroes_()) heroes.emplace_back(hero);
  return heroes;
}

std::optional<battle::Troop> PlayerForceScreen::GetTroop(int roleId) {
  const auto found = _forcesData.find(roleId);
  // A planned troop that got no men from the stock counts as absent.
  if (found == _forcesData.end() || found->second[kDeployedSoldiers] <= 0) return std::nullopt;
  return found->second;
}

std::string battle::Listed(const Soldiers& soldiers) {
  std::string told;
  for (const auto& [type, count] : soldiers) {
    told += fmt::format("{}{} {}", told.empty() ? "" : ", ", StringHelper::FormatNumber(count),
                        GameAssets::NameOf<tables::SoldierInfo>(type));
  }
  return told;
}

void PlayerForceScreen::AutoFillSoldierMax() {
  std::vector<ForceData> forces = GetForcesDataList();
  const int index = GetSelectedForceIndex();
  ForceData& force = forces[static_cast<size_t>(index)];
  force = battle::Filled(std::move(force), GetTotalSoldiers());
  // Measured against the army as shown, not as planned: if 800 were shown and 1000 serve now, 200
  // were added. It has to be worked out before Submit, whose answer replaces _forcesData before
  // the toast appears.
  const int64_t added =
      DataHelper::NumDeploySoldiers(force) - DataHelper::NumDeploySoldiers(_forcesData);
  Submit(forces, index, [this, added](bool) {
    GameUI::Instance().ShowToast(
        added > 0 ? texts::SoldiersAdded(StringHelper::FormatNumberDecimal(added))
                  : texts::SoldiersUsedUp(),
        formationView->GetObject().Place().WorldPosition());
  });
}

void PlayerForceScreen::Submit(const std::vector<ForceData>& data, int forceIndex,
                               std::function<void(bool)> onSuccess) {
  Send(data, forceIndex, WhileAlive(this, [this, onSuccess = std::move(onSuccess)](bool success) {
         // On failure the screen stays as it is and `onSuccess` isn't called, so it only ever
         // hears true.
         if (!success) return;
         // Reloads before `onSuccess` runs, which therefore finds the new armies on screen.
         ShowForces(SelectedOnServer());  // there may be more of them now
         onSuccess(true);
       }));
}
