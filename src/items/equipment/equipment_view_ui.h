#pragma once

#include <functional>

#include "framework/kit/tab_strip.h"
#include "items/equipment/equip_break_view.h"
#include "items/equipment/equip_detail_view.h"
#include "models/forward/heroes.h"

// The window of one piece of equipment. Whoever opens it says what for.
class EquipmentViewUI : public UIController {
 public:
  // A piece out of the store; `isTabBreak`: opens where it is broken down.
  void ShowEquipment(const DataHelper::EquipPtr& equip, bool isTabBreak);
  // All that a hero wears, beginning with the piece in this place.
  void ShowHeroEquipments(const Shared<const models::Hero>& hero, int32_t slot, bool viewOnly);

  // For the market, which decides what the button does.
  using OnTrade = EquipDetailView::OnTrade;
  void ShowMarketSell(const DataHelper::EquipPtr& equip, OnTrade onSell);
  void ShowMarketBuy(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes,
                     int32_t price, OnTrade onBuy);

  // A piece known by its figures alone, such as a reward.
  void ShowOverview(const EquipFigures& piece, const PerHeroFigures& per_hero);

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
  void Begin(bool with_tabs, int tab);

  DataHelper::EquipPtr equipment;
  Ref<UIGroup> activeGroup;
};
