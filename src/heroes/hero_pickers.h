#pragma once

#include <functional>

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "heroes/hero_equip_slot.h"
#include "heroes/hero_execute_list.h"

// Chooses a hero, or nobody. It stays open until its user closes it.
class HeroSelectListUI : public UIController {
 public:
  using OnConfirm = std::function<void(const HeroPtr& hero)>;
  void Show(std::vector<HeroPtr> heroes, int filter, bool showRemove, OnConfirm onConfirm,
            std::function<void()> onClose);
  void SetRemoveText(const std::string& text);
  void SelectHeroCell(HeroExecuteView& view);

  Ref<HeroExecuteList> heroSelectList;
  Ref<ui::Label> removeText;

 private:
  OnConfirm _onSelectHero;
};

// The same among all heroes, with what they wear. The first row is nobody.
class SelectHeroListUI : public UIController {
 public:
  void Show(HeroSelectListUI::OnConfirm onSelectHero, std::function<void()> onClose);
  void SelectHero(HeroTabEquipCell& cell);

  void OnCreated() override;

  Ref<TableView> m_tableView;
  Ref<HeroTabEquipCell> rowTemplate;

 private:
  ListRows<HeroPtr, HeroTabEquipCell> heroes_;
  HeroSelectListUI::OnConfirm _onSelectHero;
};
