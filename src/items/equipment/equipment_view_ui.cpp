#include "items/equipment/equipment_view_ui.h"

#include "framework/common_ui/dialog_anim.h"
#include "models/heroes.h"
#include "platform/core/object.h"

UI_BIND(EquipmentViewUI, groupToggle, pages, tabs, equipDetail, equipBreak, OnTabChanged, Close)

namespace {
enum Tab : int { kDetail, kBreak };
}  // namespace

void EquipmentViewUI::Begin(bool with_tabs, int tab, std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  groupToggle->SetActive(with_tabs);
  pages->Place().SetSizeDelta({0, with_tabs ? -groupToggle->Place().Height() : 0});
  tabs->Show(tab);
}

void EquipmentViewUI::ShowEquipment(Owned owned, std::function<void()> onClose) {
  equipment = owned.equip;
  _onBreak = std::move(owned.onBreak);
  equipDetail->ShowEquipment(owned.equip, owned.attributes, std::move(owned.setEquips),
                             owned.heroId, owned.viewOnly, std::move(owned.onReplace));
  const bool loose = !owned.viewOnly && owned.heroId == 0;
  Begin(loose, loose && owned.isTabBreak ? kBreak : kDetail, std::move(onClose));
}

void EquipmentViewUI::ShowMarketSell(const DataHelper::EquipPtr& equip,
                                     const AttributesPtr& attributes, std::function<void()> onSell,
                                     std::function<void()> onClose) {
  equipDetail->ShowMarketSell(equip, attributes, std::move(onSell));
  Begin(false, kDetail, std::move(onClose));
}

void EquipmentViewUI::ShowMarketBuy(const DataHelper::EquipPtr& equip,
                                    const AttributesPtr& attributes, int32_t price,
                                    std::function<void()> onBuy, std::function<void()> onClose) {
  equipDetail->ShowMarketBuy(equip, attributes, price, std::move(onBuy));
  Begin(false, kDetail, std::move(onClose));
}

void EquipmentViewUI::ShowOverview(const EquipFigures& piece, const PerHeroFigures& perHero,
                                   std::function<void()> onClose) {
  equipDetail->ShowOverview(piece, perHero);
  Begin(false, kDetail, std::move(onClose));
}

void EquipmentViewUI::ShowHeroEquipments(const Shared<const models::Hero>& hero) {
  equipDetail->ShowHeroEquipments(hero, [this] { Close(); });
}

void EquipmentViewUI::OnTabChanged(int tab) {
  if (tab == kBreak) equipBreak->ShowBreakEquipment(equipment, _onBreak);
  equipDetail->Switch(tab == kDetail);
  equipBreak->Switch(tab == kBreak);
  activeGroup = tab == kBreak ? static_cast<UIGroup*>(equipBreak.Get()) : equipDetail.Get();
}

void EquipmentViewUI::OnUIActive() {
  if (activeGroup) activeGroup->Switch(true);
}

void EquipmentViewUI::OnUIDeactive() {
  if (activeGroup) activeGroup->Switch(false);
}

void EquipmentViewUI::OnUIRemoved() {
  equipDetail->Clean();
  equipBreak->Clean();
  equipment = nullptr;
  _onBreak = nullptr;
  activeGroup = nullptr;
}
