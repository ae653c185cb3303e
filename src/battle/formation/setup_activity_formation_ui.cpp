/*
 * Shows and edits the single army that an event's data source supplies. Show keeps a pointer to
 * the source, and the other methods read the army through it afresh, so no copy is held that could
 * go stale. Changes go back through SendForce. Show has to come before the calls that use the
 * source, and the source must outlive the screen.
 */
#include "battle/formation/setup_activity_formation_ui.h"

#include <utility>

#include "data/player/player.h"
#include "data/rules/army.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/heroes.h"

UI_BIND(SetupActivityFormationUI, title, totalPower)

using namespace DataHelper::troop;

namespace {

battle::Soldiers Plenty() {
  constexpr int64_t kPlenty = 900'000;
  return battle::UnlockedSoldiers([](int32_t) { return kPlenty; });
}

}  // namespace

battle::Heroes ISetupActivityFormationDataSource::GetListHeroes() {
  return Player().Heroes().Heroes_().Values();
}

void SetupActivityFormationUI::Show(ISetupActivityFormationDataSource& dataSource) {
  _dataSource = &dataSource;
  title->SetText(dataSource.ForceTitle());
  formationView->Init(*this, false);
  RefreshBattle();
}

void SetupActivityFormationUI::OnUIStart() {
  ForceScreen::OnUIStart();
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Battle()}; },
      [this] {
        // The battle model may change while no source is set, and RefreshBattle uses the pointer
        // unchecked.
        if (_dataSource) RefreshBattle();
      });
}

void SetupActivityFormationUI::RefreshBattle() {
  formationView->RefreshFormation();
  const ForceData force = GetForcesDataList().front();
  ShowOverview(force, DataHelper::NumMaxDeploySoldiers(force, GetListHeroes()));
  totalPower->SetText(StringHelper::FormatNumberDecimal(_dataSource->Power()));
}

battle::Soldiers SetupActivityFormationUI::GetTotalSoldiers() {
  return Plenty();
}

std::vector<ForceData> SetupActivityFormationUI::GetForcesDataList() {
  return {Planned(_dataSource->GetForcesData())};
}

std::optional<battle::Troop> SetupActivityFormationUI::GetTroop(int roleId) {
  const ForceData force = GetForcesDataList().front();
  const auto found = force.find(roleId);
  if (found == force.end()) return std::nullopt;
  // Returned by value, because the army searched here is a local copy.
  return found->second;
}

void SetupActivityFormationUI::AutoFillSoldierMax() {
  ForceData force = GetForcesDataList().front();
  battle::Soldiers free = Plenty();
  for (auto& [role, troop] : force) {
    const int32_t type = troop[kSoldierType];
    const models::Hero* leader = army::GetHero(troop[kLeaderId]);
    // A troop without a kind, a place or a known leader keeps the count it had.
    if (type <= 0 || troop[kRole] < 0 || leader == nullptr) continue;
    // Troops of one kind share its supply: a leader of 1,200 takes 1,200 of 900,000 and leaves
    // 898,800 to those after him.
    const int64_t count = std::min<int64_t>(DataHelper::SoldiersLedBy(*leader, type), free[type]);
    troop[kDeployedSoldiers] = static_cast<int32_t>(count);
    free[type] -= count;
  }
  _dataSource->SendForce(force, [](bool) {});
}

void SetupActivityFormationUI::Submit(const std::vector<ForceData>& data, int forceIndex,
                                      std::function<void(bool)> onSuccess) {
  _dataSource->SendForce(data[static_cast<size_t>(forceIndex)], std::move(onSuccess));
}
