#pragma once

#include <array>
#include <functional>
#include <vector>

#include "battle/formation/force_draft.h"
#include "battle/formation/soldier_figures.h"
#include "framework/ui_controller.h"
#include "heroes/hero_cell.h"
#include "models/forward/heroes.h"
#include "platform/core/event.h"
#include "platform/ui/toggle.h"

// Who stands where in an army, and how wings and supply fight. A hero is chosen in the list and put
// on a place by a tap, or dragged there from anywhere.
class SetupFormationPositionUI : public UIController {
 public:
  using OnConfirm = std::function<void(const ForceData& roles)>;
  void Show(const battle::ForceDraft::Selection& selectedHeroes, battle::Heroes availableHeroes,
            OnConfirm onConfirm);

  void SelectHeroList(int index);
  void SelectRole(int roleId);
  void Remove(int roleId);
  void TaQTacticsChanged();
  void HuQTacticsChanged();
  void VLTacticsChanged();
  void OnBeginDragList(int index);
  void OnBeginDrag(int roleId);
  void OnDrag();
  void OnEndDrag();
  void Confirm();

  // A hero was put on a place without a question being asked.
  using OnRoleSelected = std::function<void(SetupFormationPositionUI& dialog, int roleId)>;
  ListenerId SubscribeRoleSelectedEvent(const Watched* owner, OnRoleSelected onRoleSelected) {
    return evtRoleSelected.Add(owner, std::move(onRoleSelected));
  }
  void UnsubscribeRoleSelectedEvent(ListenerId listener) { evtRoleSelected.Remove(listener); }

  Refs<Object> soldierSamples;  // by type, from 1 on
  // By role.
  Refs<Object> troops;  // where each hero's men stand
  Refs<HeroCell> heroRoles;
  Refs<Object> heroNones, removeRoles;
  Refs<ui::Label> lockedRoleTexts;
  // Pairs: the usual way to fight, and the other one.
  Refs<ui::Toggle> togglesTaQ, togglesHuQ, togglesVL;
  Refs<HeroCell> listHeroCells;  // those without a place
  Ref<Object> frameSelected, allPlaced;
  Ref<HeroCell> draggingCell;

 private:
  static constexpr int kRoles = 7;
  const models::Hero* FindHero(int32_t id) const;
  const models::Hero* LeaderOf(int roleId) const;
  void Refresh();
  void ShowMen(int roleId);
  void ShowTactics(int roleId, const Refs<ui::Toggle>& toggles);
  void BeginDrag(int32_t heroId);
  void DragSelectRole(int roleId, int32_t heroId);
  // Gives a hero this troop or place, and takes him from where he was.
  void Lead(battle::Troop& troop, int32_t heroId);
  void Put(int32_t heroId, int roleId);
  // Puts a hero there, after a question when somebody else stands there.
  void Choose(int roleId, int32_t heroId);

  struct Standing {
    int32_t type = 0;
    std::vector<Ref<Object>> men;
  };
  battle::SoldierFigures figures_;
  std::array<Standing, kRoles> standing_;
  ForceData _forcesData;
  std::vector<int32_t> _listHeroes;
  int selectedHeroIdx = 0;
  battle::ForceDraft::Selection _selectedHeroes;
  battle::Heroes _availableHeroes;
  int32_t draggingHeroId = 0;
  OnConfirm _onConfirm;
  Event<SetupFormationPositionUI&, int> evtRoleSelected;
};
