/*
 * Shows the armies for defense and settles which of them is on watch. The selection may differ
 * from the server's until Close sends it, and the screen stays open if the server refuses. Submit
 * first works out whom the army for attacks would miss, asks the player, and only then lets the
 * base class go on. Indexes refer to the list from StoredForces, which can be shorter than three.
 */
#include "battle/formation/setup_defense_ui.h"

#include <algorithm>

#include "calls/fights.h"
#include "data/player/player.h"
#include "data/rules/army.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "session/requests/fights.h"
#include "texts/battle.h"

UI_BIND(SetupDefenseUI, Close)

using namespace DataHelper::troop;

void SetupDefenseUI::ShowDefense() {
  formationView->Init(*this, true);
  ShowForces(SelectedOnServer());
}

void SetupDefenseUI::OnUIStart() {
  PlayerForceScreen::OnUIStart();
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Battle()}; },
      [this] { OnSelectedFormationChanged(); });
}

// Those on watch are soldiers, too.
battle::Soldiers SetupDefenseUI::GetTotalSoldiers() {
  battle::Soldiers soldiers = battle::SoldiersOfCamp();
  for (const auto& [type, count] : army::SoldiersOnWatch()) {
    // Only kinds that the camp's list already contains are raised; others on watch are left out.
    if (const auto kind = soldiers.find(type); kind != soldiers.end()) kind->second += count;
  }
  return soldiers;
}

// As many of those in the camp as its leaders can lead: it may yet be filled up.
battle::Soldiers SetupDefenseUI::NeededElsewhere() {
  const PlayerState& player = Player();
  battle::Soldiers needed;
  for (const auto& [role, troop] : army::GetPVPForce(player.Battle().SelectedPvpForce(), player)) {
    const models::Hero* leader = troop.empty() ? nullptr : army::GetHero(troop.LeaderId());
    if (leader == nullptr || troop.SoldierType() <= 0) continue;
    // Leaders of the same kind add up: 1,000 and 1,200 need 2,200. If the camp has 1,500 of them,
    // the loop below lowers that to 1,500.
    needed[troop.SoldierType()] += DataHelper::SoldiersLedBy(*leader, troop.SoldierType());
  }
  for (auto& [type, men] : needed) {
    men = std::min<int64_t>(men, player.Game().Soldiers()[static_cast<size_t>(type)]);
  }
  return needed;
}

battle::Soldiers SetupDefenseUI::TakenFromAttack(const ForceData& watch) {
  battle::Soldiers left = GetTotalSoldiers(), taken;
  // The total includes those on watch now, so this leaves what the camp would have after the
  // exchange. With 1,000 in the camp, 500 on watch and 900 to go on watch, 600 are left; if 800
  // are needed, 200 are taken.
  for (const auto& [role, troop] : watch) left[troop[kSoldierType]] -= troop[kDeployedSoldiers];
  for (const auto& [type, needed] : NeededElsewhere()) {
    if (left[type] < needed) taken[type] = needed - left[type];
  }
  return taken;
}

void SetupDefenseUI::Submit(const std::vector<ForceData>& data, int forceIndex,
                            std::function<void(bool)> onSuccess) {
  const ForceData watch = Served(data[static_cast<size_t>(forceIndex)]);
  const battle::Soldiers taken = TakenFromAttack(watch);
  const std::string question = taken.empty() ? "" : texts::GuardsFromAttack(battle::Listed(taken));
  // The lambda copies the armies, because the reference may be gone when the player answers. They
  // are passed on untrimmed, as Send applies Served itself.
  Ask({.title = texts::GuardsTitle(), .message = question},
      WhileAlive(this, [=, this] { PlayerForceScreen::Submit(data, forceIndex, onSuccess); }));
}

// The server knows them by their places: an empty second one stays before a third.
std::vector<const DataHelper::Force*> SetupDefenseUI::StoredForces() const {
  const models::Battle& own = Player().Battle();
  std::vector<const DataHelper::Force*> forces = {&own.DefendForce1(), &own.DefendForce2(),
                                                  &own.DefendForce3()};
  while (forces.size() > 1 && forces.back()->Count() == 0) forces.pop_back();
  // Counts of 3, 0 and 2 keep all three armies; 3, 0 and 0 leave one. The first stays even when it
  // is empty.
  return forces;
}

// Who goes on watch leaves the camp, so he can't be more than there are.
void SetupDefenseUI::Send(const std::vector<ForceData>& data, int forceIndex,
                          std::function<void(bool)> onResponse) {
  std::vector<ForceData> forces = data;
  ForceData& watch = forces[static_cast<size_t>(forceIndex)];
  watch = Served(watch);
  // A single army needs no index, so it has its own request.
  if (forces.size() == 1) return NET_BoPhong(watch, std::move(onResponse));
  NET_BoPhong_Forces(forces, forceIndex, std::move(onResponse));
}

// Whoever was chosen goes on watch, unless the server refuses.
void SetupDefenseUI::Close() {
  const int chosen = GetSelectedForceIndex();
  if (chosen == SelectedOnServer()) return UIController::Close();
  Send(GetForcesDataList(), chosen, WhileAlive(this, [this](bool success) {
         if (success) return UIController::Close();
         // After a refusal the selection returns to the army that the server still has on watch.
         ShowForces(SelectedOnServer());
       }));
}

bool SetupDefenseUI::OnBackKey() {
  Close();
  // The key counts as handled even while Close waits for the server, so nothing else reacts to it.
  return true;
}

int SetupDefenseUI::SelectedOnServer() const {
  // Never below 0, since StoredForces keeps at least one army; clamp needs that. A stored choice
  // of 2 becomes 0 when only one army is left in the list.
  const int last = static_cast<int>(StoredForces().size()) - 1;
  return std::clamp(Player().Battle().SelectedDefForce(), 0, last);
}
