#include "items/equipment/equipment_gem_dialogs.h"

#include "framework/common_ui/dialog_anim.h"
#include "platform/core/object.h"
#include "tables/equipment.h"

UI_BIND(EquipmentMakeHoleUI, itemView, Confirm, Close)
UI_BIND(EquipmentAttachGemUI, objUpgrade, gridGem, UpgradeGem, Close)

void EquipmentMakeHoleUI::ShowMakeSlot(int32_t socketId, int32_t owned,
                                       std::function<void()> onClose,
                                       std::function<void()> onConfirm) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onConfirm = std::move(onConfirm);
  itemView->ShowItemCost(kDrill, tables::GemSocketInfo::mapInfo.OrUnknown(socketId).NeedDui, owned);
}

void EquipmentAttachGemUI::Show(int32_t gemId, StoreGrid::OnSelect onSelectGem,
                                std::function<void()> onUpgradeGem, std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onUpgradeGem = std::move(onUpgradeGem);
  objUpgrade->SetActive(gemId > 0);
  gridGem->InitGems(gemId, std::move(onSelectGem));
  gridGem->Reload(false);
}
