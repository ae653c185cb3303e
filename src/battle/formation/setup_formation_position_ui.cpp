/*
 * Hands out the seven places of an army to heroes and sets how the wings and supply fight. Show
 * splits the given selection into placed troops in _forcesData and unplaced heroes in _listHeroes.
 * Taps and drops both end in Choose, which goes on to Put at once or after a question, and Put
 * redraws the dialog through Refresh. The changes stay in this dialog's own members until Confirm
 * hands _forcesData to the callback.
 */
#include "battle/formation/setup_formation_position_ui.h"

#include <algorithm>

#include "battle/playback/script.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "models/heroes.h"
#include "platform/core/while_alive.h"
#include "platform/ui/input.h"
#include "platform/ui/layout.h"
#include "tables/rules.h"
#include "texts/battle.h"
#include "texts/common.h"

UI_BIND(SetupFormationPositionUI, soldierSamples, troops, heroRoles, heroNones, removeRoles,
        lockedRoleTexts, togglesTaQ, togglesHuQ, togglesVL, listHeroCells, frameSelected, allPlaced,
        draggingCell, SelectHeroList, SelectRole, Remove, TaQTacticsChanged, HuQTacticsChanged,
        VLTacticsChanged, OnBeginDragList, OnBeginDrag, OnDrag, OnEndDrag, Confirm, Close)

using namespace DataHelper::troop;

void SetupFormationPositionUI::Show(const battle::ForceDraft::Selection& selectedHeroes,
                                    battle::Heroes availableHeroes, OnConfirm onConfirm) {
  _onConfirm = std::move(onConfirm);
  _selectedHeroes = selectedHeroes;
  _availableHeroes = std::move(availableHeroes);
  figures_.Copy(soldierSamples);
  // A negative kRole means that the hero has no place yet. His troop stays in _selectedHeroes,
  // where Lead finds his soldiers later.
  for (const auto& [hero, troop] : _selectedHeroes) {
    if (troop[kRole] >= 0) {
      _forcesData[troop[kRole]] = troop;
    } else {
      _listHeroes.push_back(hero);
    }
  }
  // Gives each role from 0 to 6 an entry, so that the other methods can use _forcesData.at(role)
  // without checking.
  for (int role = 0; role < kRoles; ++role) {
    if (!_forcesData.contains(role)) {
      battle::Troop& empty = _forcesData[role];
      empty[kRole] = role;
      empty[kTactic] = kMarch;
    }
    lockedRoleTexts[role]->GetObject().Parent()->SetActive(!battle::IsRoleOpen(role));
    if (const auto* info = tables::CBRoleInfo::mapInfo.Find(role)) {
      lockedRoleTexts[role]->SetText(texts::RoleUnlocksAt(info->UnlockLevel));
    }
  }
  Refresh();
}

const models::Hero* SetupFormationPositionUI::FindHero(int32_t id) const {
  const auto found =
      std::ranges::find(_availableHeroes, id, [](const auto& hero) { return hero->Id(); });
  // An id of 0 or less stands for nobody. The pointer is borrowed from _availableHeroes and must
  // not outlive it.
  return id <= 0 || found == _availableHeroes.end() ? nullptr : found->Get();
}

const models::Hero* SetupFormationPositionUI::LeaderOf(int roleId) const {
  return FindHero(_forcesData.at(roleId)[kLeaderId]);
}

void SetupFormationPositionUI::Refresh() {
  for (int role = 0; role < kRoles; ++role) {
    const models::Hero* hero = LeaderOf(role);
    heroRoles[role]->SetShown(hero != nullptr);
    removeRoles[role]->SetActive(hero != nullptr);
    heroNones[role]->SetActive(hero == nullptr);
    if (hero) heroRoles[role]->Show(*hero);
    ShowMen(role);
  }
  ShowTactics(kLeftWing, togglesTaQ);
  ShowTactics(kRightWing, togglesHuQ);
  ShowTactics(kSupply, togglesVL);
  for (int i = 0; i < listHeroCells.Count(); ++i) {
    const auto at = static_cast<size_t>(i);
    const models::Hero* hero = at < _listHeroes.size() ? FindHero(_listHeroes[at]) : nullptr;
    listHeroCells[i]->SetShown(hero != nullptr);
    if (hero) listHeroCells[i]->Show(*hero);
  }
  allPlaced->SetActive(_listHeroes.empty());
  // Comes last because the frame depends on whether _listHeroes is empty and hangs on one of the
  // cells just filled.
  SelectHeroList(selectedHeroIdx);
}

// As many as have room beside their leader, on the plate with the name of the place.
void SetupFormationPositionUI::ShowMen(int roleId) {
  constexpr float kRoom = 1.5f, kSize = 0.68f, kTall = 0.5f;
  const battle::Troop& troop = _forcesData.at(roleId);
  Standing& standing = standing_[static_cast<size_t>(roleId)];
  // The old men go first, under the type they were lined up with. The troop may carry another type
  // by now, so that type is kept in standing.
  figures_.Dismiss(standing.type, standing.men);
  const int32_t type = troop[kSoldierType];
  if (LeaderOf(roleId) == nullptr || type <= 0) return;
  const auto& formation = battle::BattleConfigs::Instance().GetFormation(type);
  // Whole columns that fit into kRoom, at least one, times the lanes. With Size.x 0.4 and 2 lanes,
  // 1.5 / 0.4 gives 3 columns and so 6 men at most; with Size.x 2 the division gives 0, which
  // becomes 1 column.
  const int most = std::max(static_cast<int>(kRoom / formation.Size.x), 1) * formation.Lanes;
  const int figures = battle::BattleHelper::ConvertBattleSoldiers(troop[kDeployedSoldiers], type);
  standing = {type, figures_.LineUp(*troops[roleId], type, std::min(figures, most))};
  troops[roleId]->Place().SetScale(type == battle::kElephants ? kTall : kSize);
  // Starting from 0, this can only raise the men. If the lowest stands at -0.3, all go up by 0.3
  // and keep their distances; if none is below 0, nobody moves.
  float lowest = 0;
  for (const Ref<Object>& man : standing.men)
    lowest = std::min(lowest, man->Place().AnchoredPosition().y);
  for (const Ref<Object>& man : standing.men) {
    man->Place().SetAnchoredPosition(man->Place().AnchoredPosition() - Vec2{0, lowest});
  }
}

void SetupFormationPositionUI::ShowTactics(int roleId, const Refs<ui::Toggle>& toggles) {
  toggles[0]->GetObject().Parent()->SetActive(LeaderOf(roleId) != nullptr);
  // Whatever lies above kMarch counts as the other way, so one method serves the wings and the
  // supply although their second tactics differ.
  const bool other = _forcesData.at(roleId)[kTactic] > kMarch;
  toggles[0]->SetOnSilently(!other);
  toggles[1]->SetOnSilently(other);
}

// The index must belong to an existing cell even when the list is empty, because the frame is hung
// there in that case too, only hidden.
void SetupFormationPositionUI::SelectHeroList(int index) {
  selectedHeroIdx = index;
  frameSelected->SetActive(!_listHeroes.empty());
  frameSelected->SetParent(listHeroCells[index]->GetObject());
  frameSelected->SetSiblingIndex(0);
}

void SetupFormationPositionUI::Remove(int roleId) {
  int32_t& leader = _forcesData.at(roleId)[kLeaderId];
  // The id is copied into the list before the reference is set to 0; the other way round, the hero
  // would be lost. The troop keeps its soldiers, but ShowMen draws none without a leader.
  _listHeroes.insert(_listHeroes.begin(), leader);
  leader = 0;
  Refresh();
}

// --- Placing ------------------------------------------------------------------------------------

// His soldiers come with him.
void SetupFormationPositionUI::Lead(battle::Troop& troop, int32_t heroId) {
  troop[kLeaderId] = heroId;
  const battle::Troop* own = _selectedHeroes.Find(heroId);
  // A hero whom the selection does not know takes over the soldiers that the place already has.
  if (own == nullptr) return;
  troop[kSoldierType] = (*own)[kSoldierType];
  troop[kDeployedSoldiers] = (*own)[kDeployedSoldiers];
}

void SetupFormationPositionUI::Put(int32_t heroId, int roleId) {
  // Clears his old place before he gets the new one, so no hero leads two troops. If he already
  // stands at roleId, he is taken off and set again.
  for (auto& [role, troop] : _forcesData) {
    if (troop[kLeaderId] == heroId) troop[kLeaderId] = 0;
  }
  Lead(_forcesData.at(roleId), heroId);
  std::erase(_listHeroes, heroId);
  // The list may have become shorter. With index 2 and two heroes left it becomes 1; with an empty
  // list it becomes 0.
  selectedHeroIdx =
      std::clamp(selectedHeroIdx, 0, std::max(0, static_cast<int>(_listHeroes.size()) - 1));
  Refresh();
}

void SetupFormationPositionUI::SelectRole(int roleId) {
  if (!_listHeroes.empty()) Choose(roleId, _listHeroes[static_cast<size_t>(selectedHeroIdx)]);
}

void SetupFormationPositionUI::DragSelectRole(int roleId, int32_t heroId) {
  if (battle::IsRoleOpen(roleId)) Choose(roleId, heroId);
}

// Who stands there already goes where the other one comes from.
void SetupFormationPositionUI::Choose(int roleId, int32_t heroId) {
  const int32_t leader = _forcesData.at(roleId)[kLeaderId];
  // Nobody has to give way here, so no question is needed. Only this path raises evtRoleSelected;
  // a confirmed replacement does not.
  if (leader == heroId || LeaderOf(roleId) == nullptr) {
    Put(heroId, roleId);
    return evtRoleSelected(*this, roleId);
  }
  const auto replace = [this, roleId, heroId, leader] {
    // Must be looked up before Put, which wipes heroId from his old place. If he has one, the two
    // leaders swap places, each with his own soldiers.
    const auto from = std::ranges::find_if(
        _forcesData, [&](const auto& entry) { return entry.second[kLeaderId] == heroId; });
    if (from != _forcesData.end()) {
      Lead(from->second, leader);
    } else {
      // The replaced leader takes the selected spot in the list. With {11, 12, 13}, index 1 and
      // hero 12 replacing 20, the list becomes {11, 20, 12, 13}, and after Put {11, 20, 13}.
      _listHeroes.insert(_listHeroes.begin() + selectedHeroIdx, leader);
    }
    _forcesData.at(roleId)[kLeaderId] = 0;
    Put(heroId, roleId);
  };
  Ask({.title = texts::ReplaceLeaderTitle(),
       .message = texts::ReplaceLeaderQuestion(),
       .grave = true},
      WhileAlive(this, replace));
}

// --- Dragging -----------------------------------------------------------------------------------

void SetupFormationPositionUI::OnBeginDragList(int index) {
  BeginDrag(_listHeroes[static_cast<size_t>(index)]);
}

void SetupFormationPositionUI::OnBeginDrag(int roleId) {
  BeginDrag(_forcesData.at(roleId)[kLeaderId]);
}

void SetupFormationPositionUI::BeginDrag(int32_t heroId) {
  const models::Hero* hero = FindHero(heroId);
  // Dragging from an empty place leaves 0 here, and OnEndDrag then places nobody.
  draggingHeroId = hero ? heroId : 0;
  if (hero == nullptr) return;
  draggingCell->Show(*hero);
  draggingCell->SetShown(true);
  OnDrag();
}

void SetupFormationPositionUI::OnDrag() {
  draggingCell->GetObject().Place().SetWorldPosition(
      GameUI::Instance().CameraUI()->ToWorld(ui::Input::Instance().PointerPosition()));
}

void SetupFormationPositionUI::OnEndDrag() {
  draggingCell->SetShown(false);
  // Read and reset in one step, so that one drag places a hero at most once.
  const int32_t hero = std::exchange(draggingHeroId, 0);
  if (hero == 0) return;
  // A place is hit through its hero cell or its empty marker. The first match ends the search; a
  // drop elsewhere leaves everything as it was.
  for (const ui::Hit& hit : ui::HitsAt(ui::Input::Instance().PointerPosition())) {
    for (int role = 0; role < kRoles; ++role) {
      if (hit.object == &heroRoles[role]->GetObject() || hit.object == heroNones[role].Get()) {
        return DragSelectRole(role, hero);
      }
    }
  }
}

// --- Tactics ------------------------------------------------------------------------------------

void SetupFormationPositionUI::TaQTacticsChanged() {
  _forcesData.at(kLeftWing)[kTactic] = togglesTaQ[0]->IsOn() ? kMarch : kAmbush;
}
void SetupFormationPositionUI::HuQTacticsChanged() {
  _forcesData.at(kRightWing)[kTactic] = togglesHuQ[0]->IsOn() ? kMarch : kAmbush;
}
void SetupFormationPositionUI::VLTacticsChanged() {
  _forcesData.at(kSupply)[kTactic] = togglesVL[0]->IsOn() ? kMarch : kDefendCamp;
}

void SetupFormationPositionUI::Confirm() {
  // Places without a leader are handed over as well, since Show made an entry for each role.
  _onConfirm(_forcesData);
  Close();
}
