/*
 * One window serves several callers: each Show method fills the detail page and calls Begin to set
 * up the tabs. Only ShowEquipment shows the tab strip. OnTabChanged remembers the visible page in
 * activeGroup, which the activation hooks switch on and off.
 */
#include "items/equipment/equipment_view_ui.h"

#include "models/forward/heroes.h"
#include "models/inventory.h"
#include "platform/core/object.h"

UI_BIND(EquipmentViewUI, groupToggle, pages, tabs, equipDetail, equipBreak, OnTabChanged)

namespace {
enum Tab : int { kDetail, kBreak };
}  // namespace

void EquipmentViewUI::Begin(bool with_tabs, int tab) {
  groupToggle->SetActive(with_tabs);
  // Gives the strip's height back when it is hidden: a strip 60 high makes -60, none makes 0.
  pages->Place().SetSizeDelta({0, with_tabs ? -groupToggle->Place().Height() : 0});
  tabs->Show(tab);
}

void EquipmentViewUI::ShowEquipment(const DataHelper::EquipPtr& equip, bool isTabBreak) {
  // Set before Begin, because OnTabChanged passes it to the break page.
  equipment = equip;
  equipDetail->ShowEquipment(equip, AttributesOf(*equip));
  Begin(true, isTabBreak ? kBreak : kDetail);
}

void EquipmentViewUI::ShowHeroEquipments(const Shared<const models::Hero>& hero, int32_t slot,
                                         bool viewOnly) {
  Begin(false, kDetail);
  equipDetail->ShowHeroEquipments(hero, slot, viewOnly);
}

void EquipmentViewUI::ShowMarketSell(const DataHelper::EquipPtr& equip, OnTrade onSell) {
  equipDetail->ShowMarketSell(equip, AttributesOf(*equip), std::move(onSell));
  Begin(false, kDetail);
}

void EquipmentViewUI::ShowMarketBuy(const DataHelper::EquipPtr& equip,
                                    const AttributesPtr& attributes, int32_t price, OnTrade onBuy) {
  equipDetail->ShowMarketBuy(equip, attributes, price, std::move(onBuy));
  Begin(false, kDetail);
}

void EquipmentViewUI::ShowOverview(const EquipFigures& piece, const PerHeroFigures& per_hero) {
  equipDetail->ShowOverview(piece, per_hero);
  Begin(false, kDetail);
}

void EquipmentViewUI::OnTabChanged(int tab) {
  if (tab == kBreak) equipBreak->ShowBreakEquipment(equipment);
  equipDetail->Switch(tab == kDetail);
  equipBreak->Switch(tab == kBreak);
  // The cast gives both branches one type, as the two pages are different classes.
  activeGroup = tab == kBreak ? static_cast<UIGroup*>(equipBreak.Get()) : equipDetail.Get();
}

void EquipmentViewUI::OnUIActive() {
  // Null before a tab was shown and after removal.
  if (activeGroup) activeGroup->Switch(true);
}

void EquipmentViewUI::OnUIDeactive() {
  if (activeGroup) activeGroup->Switch(false);
}

void EquipmentViewUI::OnUIRemoved() {
  equipDetail->Clean();
  equipBreak->Clean();
  // Lets go of the piece, so a closed window does not hold on to it.
  equipment = nullptr;
  activeGroup = nullptr;
}
