#include "battle/formation/setup_defense_ui.h"

#include "calls/fights.h"
#include "data/player/player_model.h"
#include "data/rules/army.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/kit/model_watch.h"
#include "models/battle.h"
#include "models/player.h"
#include "session/requests/fights.h"

UI_BIND(SetupDefenseUI)

using namespace DataHelper::troop;

void SetupDefenseUI::ShowDefense(std::function<void()> onClose) {
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  formationView->Init(*this, true);
  ShowForces(SelectedOnServer());
}

void SetupDefenseUI::OnUIStart() {
  PlayerForceScreen::OnUIStart();
  ModelWatch::On(*this).Watch(
      [](PlayerModel& player) { return ModelWatch::Objects{&player.Battle()}; },
      [this] { OnSelectedFormationChanged(); });
}

// Those on watch are soldiers, too.
battle::Soldiers SetupDefenseUI::AvailableSoldiers() const {
  const PlayerModel& player = Player();
  battle::Soldiers soldiers = battle::UnlockedSoldiers(
      [&](int32_t type) { return player.Game().Soldiers()[static_cast<size_t>(type)]; });
  for (const auto& [role, troop] : army::GetSelectedDenfendForce(player)) {
    if (troop.empty() || troop.LeaderId() <= 0 || troop.DeployedSoldiers() <= 0) continue;
    const auto kind = soldiers.find(troop.SoldierType());
    if (kind != soldiers.end()) kind->second += troop.DeployedSoldiers();
  }
  return soldiers;
}

std::vector<ForceData> SetupDefenseUI::GetForcesDataList() {
  const models::Battle& own = Player().Battle();
  const battle::Heroes heroes = GetListHeroes();
  std::vector<ForceData> forces;
  for (const auto* force : {&own.DefendForce1(), &own.DefendForce2(), &own.DefendForce3()}) {
    if (!forces.empty() && force->Count() == 0) continue;
    battle::Soldiers stock = AvailableSoldiers();
    forces.push_back(DataHelper::MakeForceData(*force, heroes, stock));
  }
  return forces;
}

void SetupDefenseUI::Send(const std::vector<ForceData>& data, int forceIndex,
                          std::function<void(bool)> onResponse) {
  if (data.size() == 1) return NET_BoPhong(data.front(), std::move(onResponse));
  NET_BoPhong_Forces(data, forceIndex, std::move(onResponse));
}

int SetupDefenseUI::SelectedOnServer() const {
  return Player().Battle().SelectedDefForce();
}
