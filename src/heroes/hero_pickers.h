#pragma once

#include <functional>
#include <string>

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "heroes/hero_equip_slot.h"
#include "heroes/hero_execute_list.h"

// Chooses a hero, or nobody if there is a word for that. It stays open until its user closes it.
class HeroSelectListUI : public UIController {
 public:
  using OnConfirm = std::function<void(UIController& picker, const HeroPtr& hero)>;
  void Show(std::vector<HeroPtr> heroes, int filter, const std::string& nobody,
            OnConfirm onConfirm);
  void SelectHeroCell(HeroExecuteView& view);

  Ref<HeroExecuteList> heroSelectList;
  Ref<ui::Label> removeText;

 private:
  OnConfirm _onSelectHero;
};

// Chooses among all heroes by what they wear, and closes. The first row is nobody.
class SelectHeroListUI : public UIController {
 public:
  using OnSelect = std::function<void(const HeroPtr& hero)>;
  void Show(OnSelect onSelectHero);
  void SelectHero(HeroTabEquipCell& cell);

  void OnCreated() override;

  Ref<TableView> m_tableView;
  Ref<HeroTabEquipCell> rowTemplate;

 private:
  ListRows<HeroPtr, HeroTabEquipCell> heroes_;
  OnSelect _onSelectHero;
};
