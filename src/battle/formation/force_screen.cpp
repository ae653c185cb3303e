#include "battle/formation/force_screen.h"

#include <algorithm>
#include <limits>

#include "battle/formation/force_counts.h"
#include "data/player/player_model.h"
#include "data/rules/army.h"
#include "framework/common_ui/dialog_anim.h"
#include "models/heroes.h"
#include "platform/core/while_alive.h"

UI_BIND(ForceScreen, numHeroes, numSoldiers, formationView, notifyFillSoldierMax,
        AutoFillSoldierMax, EditFormation, Close)
UI_BIND(PlayerForceScreen, dropdownFormations, OnSelectedFormationChanged)

using namespace DataHelper::troop;

namespace {

const models::Hero* LeaderOf(const battle::Troop& troop) {
  const bool placed = troop[kSoldierType] > 0 && troop[kRole] >= 0;
  return placed ? army::GetHero(troop[kLeaderId]) : nullptr;
}

// The most numerous kind; this one when all are gone.
int32_t MostFree(const battle::Soldiers& free, int32_t type) {
  int64_t most = 0;
  for (const auto& [other, count] : free) {
    if (count <= most) continue;
    most = count;
    type = other;
  }
  return type;
}

}  // namespace

battle::Soldiers battle::UnlockedSoldiers(const std::function<int64_t(int32_t type)>& count) {
  Soldiers soldiers;
  for (int32_t type = 1; type <= 6; ++type) {
    if (SoldierLevel(type) >= 1) soldiers[type] = count(type);
  }
  return soldiers;
}

void ForceScreen::ShowOverview(const ForceData& force, int64_t most) {
  force_counts::ShowHeroes(*numHeroes, force);
  const int64_t deployed = DataHelper::NumDeploySoldiers(force);
  notifyFillSoldierMax->SetActive(force_counts::ShowSoldiers(*numSoldiers, deployed, most));
}

void PlayerForceScreen::ShowForces(int forceIndex) {
  const size_t count = GetForcesDataList().size();
  dropdownFormations->SetEntries(force_counts::Names(count));
  dropdownFormations->SetShown(count > 1);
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
  const battle::Heroes heroes = GetListHeroes();
  std::vector<ForceData> forces;
  for (const DataHelper::Force* stored : StoredForces()) {
    battle::Soldiers plenty;
    for (int32_t type = 1; type <= 6; ++type) plenty[type] = std::numeric_limits<int64_t>::max();
    forces.push_back(DataHelper::MakeForceData(DataHelper::RecordsOf(*stored), heroes, plenty));
  }
  return forces;
}

ForceData PlayerForceScreen::Served(const ForceData& planned) {
  battle::Soldiers soldiers = GetTotalSoldiers();
  return DataHelper::MakeForceData(planned, GetListHeroes(), soldiers);
}

void PlayerForceScreen::RefreshBattle(const ForceData& force) {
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
  if (found == _forcesData.end() || found->second[kDeployedSoldiers] <= 0) return std::nullopt;
  return found->second;
}

void PlayerForceScreen::AutoFillSoldierMax() {
  std::vector<ForceData> forces = GetForcesDataList();
  const int index = GetSelectedForceIndex();
  battle::Soldiers free = GetTotalSoldiers();
  ForceData& force = forces[static_cast<size_t>(index)];
  for (const int32_t role : DataHelper::kServingOrder) {
    const auto found = force.find(role);
    const models::Hero* leader = found == force.end() ? nullptr : LeaderOf(found->second);
    if (leader == nullptr) continue;
    int32_t& type = found->second[kSoldierType];
    if (free[type] <= 0) type = MostFree(free, type);
    const int64_t count = std::min<int64_t>(DataHelper::SoldiersLedBy(*leader, type),
                                            std::max<int64_t>(free[type], 0));
    found->second[kDeployedSoldiers] = static_cast<int32_t>(count);
    free[type] -= count;
  }
  Submit(forces, index, [](bool) {});
}

void PlayerForceScreen::Submit(const std::vector<ForceData>& data, int forceIndex,
                               std::function<void(bool)> onSuccess) {
  Send(data, forceIndex, WhileAlive(this, [this, onSuccess = std::move(onSuccess)](bool success) {
         if (!success) return;
         ShowForces(SelectedOnServer());  // there may be more of them now
         onSuccess(true);
       }));
}
