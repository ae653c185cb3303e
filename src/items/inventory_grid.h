/*
 * Declares a table of equipment cells and two screens that fill it, one for choosing a single
 * piece and one for choosing several. A screen hands its list to the grid with Reload, and the
 * grid turns to IEquipGridViewFilter for the order and for which pieces are marked. A choice comes
 * back through the OnSelect callback. What is chosen is therefore kept by the filter, not by the
 * grid, which has to be refreshed when it changes.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/ui_controller.h"
#include "items/inventory_equip_cell.h"
#include "platform/ui/button.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/toggle.h"

// Who shows a grid says how it is sorted and what is chosen.
class IEquipGridViewFilter {
 public:
  virtual ~IEquipGridViewFilter() = default;
  // The list comes by reference and is put in order in place. An empty body, as in MaterialChoice,
  // keeps the order it was given.
  virtual void Sort(DataHelper::Equips& equips, int mode) = 0;
  virtual bool IsEquipSelected(const DataHelper::EquipPtr& equip) const = 0;
};

// Equipment in rows of cells, with as many places as the store has.
class InventoryGridEquipView : public UIGroup, public ITableViewDataSource {
 public:
  using OnSelect = std::function<void(const DataHelper::EquipPtr& equip)>;
  void Init(OnSelect onSelectEquip, IEquipGridViewFilter* filter);
  void Reload(DataHelper::Equips equips, bool visibleOnly, bool sort, int mode);
  void Refresh(bool visibleOnly, bool sort, int mode);
  void SortEquipment(int mode);
  void ShowSelectedEquip(InventoryEquipCell& cell);
  DataHelper::EquipPtr First() const { return At(0); }
  void Clean() override;

  // These three count in rows, not in pieces: one row holds Columns() places.
  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  Ref<TableView> listView;
  Ref<InventoryEquipRow> rowTemplate;
  Maybe<Object> nothing;  // stands in place of a grid without any piece

 private:
  // First() passes 0 without looking whether the list holds a piece, so the bounds are left to
  // this method.
  DataHelper::EquipPtr At(int index) const;
  // Taken from the template row, so a template with another number of cells changes the width of
  // the grid. The template has to be bound before this is called.
  int Columns() const { return rowTemplate->Cells.Count(); }

  int numSlots = 0;
  // Not owned. It has to live for as long as the grid may ask it.
  IEquipGridViewFilter* filterDelegate = nullptr;
  DataHelper::Equips listEquipments;
  bool has_list_ = false;
  OnSelect _onSelectEquip;
};

// Chooses one piece. It stays open until its user closes it.
class InventoryGridUI : public UIController, public IEquipGridViewFilter {
 public:
  using OnChoose = std::function<void(UIController& picker, const DataHelper::EquipPtr& equip)>;
  void Show(const std::string& name, DataHelper::Equips equips, OnChoose on_choose);
  void OnFilterChanged();

  void Sort(DataHelper::Equips& equips, int mode) override;
  // No piece is marked here, unlike in InventoryGridBreakUI, which keeps a list of its choice.
  bool IsEquipSelected(const DataHelper::EquipPtr&) const override { return false; }

  Ref<ui::Label> title;
  Ref<ui::DropDown> filter;
  Ref<InventoryGridEquipView> gridEquip;

 private:
  int activeFilter = 0;
};

// Chooses pieces to be broken down.
class InventoryGridBreakUI : public UIController, public IEquipGridViewFilter {
 public:
  using OnSelectEquips = std::function<void(const DataHelper::Equips& equips)>;
  void Show(int max_slots, DataHelper::Equips equips, OnSelectEquips on_select_equips);
  void OnTabChanged(ui::Toggle& toggle);
  int FilterByToggle(const ui::Toggle& toggle) const;
  void Confirm();

  void Sort(DataHelper::Equips& equips, int mode) override;
  bool IsEquipSelected(const DataHelper::EquipPtr& equip) const override;

  Ref<InventoryGridEquipView> gridEquip;
  Refs<ui::Toggle> tabToggles;
  Ref<ui::ToggleGroup> toggleGroup;
  Ref<ui::Button> choose;

 private:
  void SelectedEquip(const DataHelper::EquipPtr& equip);

  int MaxSlots = 0;
  int activeFilter = 0;
  DataHelper::Equips _listSelected;  // in the order of choice
  OnSelectEquips _onSelectEquips;
};
