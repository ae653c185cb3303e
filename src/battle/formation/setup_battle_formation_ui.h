#pragma once

#include <functional>

#include "battle/formation/force_draft.h"
#include "framework/kit/cell_rows.h"
#include "framework/table_view.h"
#include "framework/ui_controller.h"
#include "heroes/hero_cell.h"
#include "models/forward/heroes.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/toggle.h"

// A hero who may serve, and his troop when he does.
class SetupBattleFormationCell : public TableViewCell {
 public:
  // Without a troop he stays at home.
  void Show(int index, const models::Hero& hero, bool may_choose, const battle::Troop* troop);
  void ShowWhetherSoldiersChange(bool may_change);

  Ref<ui::Toggle> toggleSelected;
  Ref<HeroCell> Hero;
  Ref<ui::Label> heroName;
  Ref<Object> groupTroop;  // all that only a chosen one has
  Ref<Object> objResting;  // what is said of the others
  Ref<Object> objTacticsNone, objSoldierNone, objPositionNone;
  Ref<Object> objFixed;  // his soldiers
  Ref<ui::Image> TacticsIcon, SoldierIcon;
  Ref<ui::Label> TacticsName, SoldierCount, soldiersLed, SoldierLevel, BattlePosition;
  int Index = 0;

 private:
  void ShowStrategy(const models::Hero& hero);
};

// Heroes beside each other, so that a whole army is seen at once.
class SetupBattleFormationRow : public TableViewCell {
 public:
  Refs<SetupBattleFormationCell> cells;
};

// Who serves in an army, with which soldiers, where. It changes nothing by itself: whoever opened
// it gets all armies back once the player confirms.
class SetupBattleFormationUI : public UIController {
 public:
  using OnConfirm = std::function<void(SetupBattleFormationUI& editor,
                                       const std::vector<ForceData>& forces, int force)>;
  struct Armies {
    std::vector<ForceData> forces;               // as they are planned
    int chosen = 0;                              // of them
    battle::Heroes heroes;                       // who may serve
    std::function<battle::Soldiers()> soldiers;  // that each army may have by now
    int place = battle::ForceDraft::kNowhere;    // where somebody is wanted
    bool may_change_heroes = true, may_change_soldiers = true;
    bool is_defense = false;
  };
  void Show(Armies armies, OnConfirm onConfirm);

  void OnSelectedFormationChanged();
  void SelectHero(SetupBattleFormationCell& cell);
  void ExplainHero(const SetupBattleFormationCell& cell);
  void ChangeSoldier(SetupBattleFormationCell& cell);
  void ChangeFormation();
  void ChangeTactics(SetupBattleFormationCell& cell);
  void Auto();
  void Confirm();
  void ShowHelp();
  void Close();               // asks about what hasn't been saved
  bool OnBackKey() override;  // asks once

  SetupBattleFormationCell* CellOf(int hero) const;  // none when it is out of view

  Ref<TableView> m_tableView;
  Ref<SetupBattleFormationRow> m_cellTemplate;
  Ref<Object> objAuto;                               // exchanges soldiers, too
  Ref<Object> nobody;                                // said while no hero can be chosen
  Ref<Object> oneKind, supplyGuards, supplyMarches;  // why others change, too
  Ref<ui::DropDown> dropdownFormations;
  Ref<ui::Label> numDeployedHeroes, numDeployedSoldiers;

 private:
  const models::Hero& HeroOf(const SetupBattleFormationCell& cell) const;
  void Redraw();
  void Explain(battle::ForceDraft::Follows follows);
  // By somebody who was chosen, or a kind of soldiers.
  void Changed(const battle::ForceDraft& before, battle::ForceDraft::Follows follows,
               int32_t chosen_kind = 0);
  void Placed(battle::ForceDraft::Follows follows);
  void AskWhetherSupplyMarches(const battle::ForceDraft& before, int32_t chosen_kind);
  void Refuse(const std::string& why);  // offers places to those who have none
  void RefreshNumDeployedUnits();

  void ShowHeroes();  // from the top

  CellRows<int, SetupBattleFormationRow> rows_;  // of the candidates
  battle::ForceDraft draft_;
  std::function<battle::Soldiers()> soldiers_;
  int place_ = battle::ForceDraft::kNowhere;
  enum class Changes : uint8_t { None, Unsaved, Told };
  Changes changes_ = Changes::None;  // since it was opened
  bool _allowChangeHero = true;
  bool _allowChangeSoldiers = true;
  bool _isDefense = false;
  OnConfirm _onComfirm;
};
