#pragma once

#include <functional>

#include "framework/kit/tab_strip.h"
#include "items/equipment/equip_break_view.h"
#include "items/equipment/equip_detail_view.h"

// The window of one piece of equipment. Whoever opens it says what for.
class EquipmentViewUI : public UIController {
 public:
  struct Owned {
    DataHelper::EquipPtr equip;
    AttributesPtr attributes;
    DataHelper::Equips setEquips;  // what counts for its set; none: only itself
    int32_t heroId = 0;            // who wears it
    bool viewOnly = false;
    EquipDetailView::OnReplace onReplace;
    EquipBreakView::OnBreak onBreak;
    bool isTabBreak = false;  // opens where it is broken down
  };
  void ShowEquipment(Owned owned, std::function<void()> onClose);
  void ShowMarketSell(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes,
                      std::function<void()> onSell, std::function<void()> onClose);
  void ShowMarketBuy(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes,
                     int32_t price, std::function<void()> onBuy, std::function<void()> onClose);
  void ShowOverview(const EquipFigures& piece, const PerHeroFigures& perHero,
                    std::function<void()> onClose);

  void ShowHeroEquipments(const Shared<const models::Hero>& hero);
  void ShowNextHeroEquipment(int32_t slot) { equipDetail->ShowNextHeroEquipment(slot); }
  void OnTabChanged(int tab);

  Ref<Object> groupToggle, pages;
  Ref<TabStrip> tabs;
  Ref<EquipDetailView> equipDetail;
  Ref<EquipBreakView> equipBreak;

 protected:
  void OnUIActive() override;
  void OnUIDeactive() override;
  void OnUIRemoved() override;

 private:
  void Begin(bool with_tabs, int tab, std::function<void()> onClose);

  DataHelper::EquipPtr equipment;
  EquipBreakView::OnBreak _onBreak;
  Ref<UIGroup> activeGroup;
};
