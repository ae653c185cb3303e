#pragma once

#include <functional>

#include "battle/formation/force_draft.h"
#include "framework/kit/list_rows.h"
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
  Ref<ui::Label> heroName, StatInt, StatStr, StatAgi, StatSoldier;
  Refs<ui::Image> Abilities, Generalissimos;
  Ref<Object> groupTroop;  // shown of a hero who serves
  Ref<Object> objResting;  // shown of a hero who stays at home
  Ref<Object> objTacticsNone, objSoldierNone, objPositionNone;
  Ref<Object> objFixed;  // his soldiers can't be changed
  Ref<ui::Image> TacticsIcon, SoldierIcon;
  Ref<ui::Label> TacticsName, SoldierCount, soldiersLed, SoldierLevel, BattlePosition;
  int Index = 0;

 private:
  void ShowStrategy(const models::Hero& hero);
};

// Who serves in an army, with which soldiers, where. It changes nothing by itself: whoever opened
// it gets all armies back once the player confirms.
class SetupBattleFormationUI : public UIController {
 public:
  using OnConfirm = std::function<void(SetupBattleFormationUI& editor,
                                       const std::vector<ForceData>& forces, int force)>;
  struct Armies {
    std::vector<ForceData> forces;               // as they are planned
    int chosen = 0;                              // the army to begin with
    battle::Heroes heroes;                       // who may serve
    std::function<battle::Soldiers()> soldiers;  // how many each army may have by now
    int place = battle::ForceDraft::kNowhere;    // the place for the next hero
    bool may_change_heroes = true, may_change_soldiers = true;
    bool is_defense = false;
  };
  void Show(Armies armies, OnConfirm onConfirm);

  void OnSelectedFormationChanged();
  void SelectHero(SetupBattleFormationCell& cell);
  void ChangeSoldier(SetupBattleFormationCell& cell);
  void ChangeFormation();
  void ChangeTactics(SetupBattleFormationCell& cell);
  void Auto();
  void Confirm();
  void ShowHelp();
  void Close();               // asks about what hasn't been saved
  bool OnBackKey() override;  // asks once
  bool HoldsWork() const override { return true; }

  Ref<TableView> m_tableView;
  Ref<SetupBattleFormationCell> m_cellTemplate;
  Ref<Object> objAuto;                               // exchanges soldiers, too
  Ref<Object> nobody;                                // said while no hero can be chosen
  Ref<Object> oneKind, supplyGuards, supplyMarches;  // say why other troops have changed, too
  Ref<ui::DropDown> dropdownFormations;
  Ref<ui::Label> numDeployedHeroes, numDeployedSoldiers;

 private:
  const models::Hero& HeroOf(const SetupBattleFormationCell& cell) const;
  void Redraw();
  void Explain(battle::ForceDraft::Follows follows);
  // A hero or a kind of soldiers was chosen. `before`: the armies without that choice.
  void Changed(const battle::ForceDraft& before, battle::ForceDraft::Follows follows,
               int32_t chosen_kind = 0);
  void Placed(battle::ForceDraft::Follows follows);
  void AskWhetherSupplyMarches(const battle::ForceDraft& before, int32_t chosen_kind);
  void RefreshNumDeployedUnits();

  ListRows<Shared<const models::Hero>, SetupBattleFormationCell> rows_;
  battle::ForceDraft draft_;
  std::function<battle::Soldiers()> soldiers_;
  int place_ = battle::ForceDraft::kNowhere;
  enum class Changes : uint8_t { None, Unsaved, Told };
  Changes changes_ = Changes::None;  // whether the player would lose some by closing
  bool _allowChangeHero = true;
  bool _allowChangeSoldiers = true;
  bool _isDefense = false;
  OnConfirm _onComfirm;
};
