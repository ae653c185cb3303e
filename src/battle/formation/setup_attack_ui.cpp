/*
 * Shows the three stored armies for attacks and hands the selected one to a callback, or displays
 * one given army without the controls for changing it. ShowAttack stores the callback and watches
 * the three models, so a change to one of them refreshes the selection. ShowViewOnly sets neither,
 * and Confirm does nothing as long as no callback was given.
 */
#include "battle/formation/setup_attack_ui.h"

#include "data/player/player.h"
#include "data/rules/army.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "models/battle.h"
#include "models/player.h"
#include "session/requests/fights.h"

UI_BIND(SetupAttackUI, btnAttack, btnConfirm, groupEdit, close, Confirm)

void SetupAttackUI::ShowAttack(int forceIndex, OnConfirm onConfirm) {
  _onConfirm = std::move(onConfirm);
  formationView->Init(*this, false);
  ShowForces(forceIndex);
  ModelWatch::On(*this).Also(
      [](PlayerState& player) {
        const models::Battle& own = player.Battle();
        return ModelWatch::Objects{&own.PvpAtkForce1(), &own.PvpAtkForce2(), &own.PvpAtkForce3()};
      },
      [this] { OnSelectedFormationChanged(); });
}

void SetupAttackUI::ShowViewOnly(const ForceData& forcesData) {
  for (const Ref<Object>& change :
       {groupEdit, close, formationView->edit, Ref<Object>(&dropdownFormations->GetObject())}) {
    change->SetActive(false);
  }
  formationView->Init(*this, false);
  RefreshBattle(forcesData);
  for (const Ref<SoldierFormationGroupView> group : formationView->Troops) {
    group->objNone->SetActive(false);  // nobody can be called there
  }
  // Its leaders are not the player's: nobody knows what else they could lead.
  numHeroes->SetText(fmt::format("{}", DataHelper::NumDeployHeroes(forcesData, nullptr)));
  numSoldiers->SetText(StringHelper::FormatNumber(DataHelper::NumDeploySoldiers(forcesData)));
}

void SetupAttackUI::SetShowConfirm(bool showConfirm) {
  // Exactly one of the two buttons is visible after this call.
  btnConfirm->SetActive(showConfirm);
  btnAttack->SetActive(!showConfirm);
}

void SetupAttackUI::Confirm() {
  // The callback receives the screen and may close it or call ShowAttack again. The copy keeps the
  // running function alive when _onConfirm is replaced or destroyed.
  const OnConfirm confirm = _onConfirm;
  if (confirm) confirm(*this, _forcesData, GetSelectedForceIndex());
}

battle::Soldiers SetupAttackUI::GetTotalSoldiers() {
  return battle::SoldiersOfCamp();
}

std::vector<const DataHelper::Force*> SetupAttackUI::StoredForces() const {
  const models::Battle& own = Player().Battle();
  // These point to the model's own armies, not to copies, and their order is that of the armies'
  // numbers.
  return {&own.PvpAtkForce1(), &own.PvpAtkForce2(), &own.PvpAtkForce3()};
}

void SetupAttackUI::Send(const std::vector<ForceData>& data, int forceIndex,
                         std::function<void(bool)> onResponse) {
  NET_Setup_PVP_Forces(data, forceIndex, std::move(onResponse));
}

int SetupAttackUI::SelectedOnServer() const {
  return Player().Battle().SelectedPvpForce();
}
