#include "battle/formation/setup_attack_ui.h"

#include "app/battle_state.h"
#include "app/requests/fights.h"
#include "data/player/player_model.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/string_helper.h"
#include "models/battle.h"
#include "models/player.h"

UI_BIND(SetupAttackUI, btnAttack, btnConfirm, groupEdit, close, Confirm)

namespace {

const bool registered = SetupAttackScreen::Register(
    {.ShowAttack =
         [](UIController& screen, int32_t formationIndex, SetupAttackScreen::OnConfirm onConfirm,
            std::function<void()> onClose) {
           static_cast<SetupAttackUI&>(screen).ShowAttack(formationIndex, std::move(onConfirm),
                                                          std::move(onClose));
         },
     .ShowViewOnly =
         [](UIController& screen, const ForceData& forces, std::function<void()> onConfirm,
            std::function<void()> onClose) {
           static_cast<SetupAttackUI&>(screen).ShowViewOnly(
               forces, [onConfirm](const ForceData&, int32_t) { onConfirm(); }, std::move(onClose));
         },
     .Close = [](UIController& screen) { static_cast<SetupAttackUI&>(screen).Close(); }});

}  // namespace

void SetupAttackUI::ShowAttack(int forceIndex, OnConfirm onConfirm, std::function<void()> onClose) {
  _onConfirm = std::move(onConfirm);
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  formationView->Init(*this, false);
  ShowForces(forceIndex);
}

void SetupAttackUI::ShowViewOnly(const ForceData& forcesData, OnConfirm onConfirm,
                                 std::function<void()> onClose) {
  for (const Ref<Object>& change :
       {groupEdit, close, formationView->edit, Ref<Object>(&dropdownFormations->GetObject())}) {
    change->SetActive(false);
  }
  _onConfirm = std::move(onConfirm);
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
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
  btnConfirm->SetActive(showConfirm);
  btnAttack->SetActive(!showConfirm);
}

void SetupAttackUI::Confirm() {
  const OnConfirm confirm = _onConfirm;
  if (confirm) confirm(_forcesData, GetSelectedForceIndex());
}

battle::Soldiers SetupAttackUI::AvailableSoldiers() const {
  return battle::UnlockedSoldiers([](int32_t type) {
    return PlayerModel::Instance().Game().Soldiers()[static_cast<size_t>(type)];
  });
}

std::vector<ForceData> SetupAttackUI::GetForcesDataList() {
  const battle::Heroes heroes = GetListHeroes();
  std::vector<ForceData> forces;
  for (int32_t i = 0; i < 3; ++i) {
    battle::Soldiers stock = AvailableSoldiers();
    forces.push_back(
        DataHelper::MakeForceData(PlayerModel::Instance().GetPVPForce(i), heroes, stock));
  }
  return forces;
}

void SetupAttackUI::Send(const std::vector<ForceData>& data, int forceIndex,
                         std::function<void(bool)> onResponse) {
  NET_Setup_PVP_Forces(data, forceIndex, std::move(onResponse));
}

int SetupAttackUI::SelectedOnServer() const {
  return PlayerModel::Instance().Battle().SelectedPvpForce();
}
