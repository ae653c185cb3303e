/*
 * Two dialogs work on one socket of a piece: the first opens it, the second changes what sits in
 * it. Both store piece, hero and socket before they hand FollowPiece a callback, because the
 * callback draws from those fields. Each choice leaves as a NET_ request that carries
 * CloseOnSuccess.
 */
#include "items/equipment/equipment_gem_dialogs.h"

#include "calls/equipment.h"
#include "data/rules/stock.h"
#include "framework/dialogs.h"
#include "items/equip_marks.h"
#include "items/piece_watch.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "session/requests/equipment.h"
#include "tables/equipment.h"
#include "texts/items.h"

UI_BIND(EquipmentMakeHoleUI, itemView, Confirm)
UI_BIND(EquipmentAttachGemUI, objUpgrade, present, gridGem, UpgradeGem)

namespace {

constexpr int32_t kDrill = 7;

}  // namespace

void EquipmentMakeHoleUI::ShowMakeSlot(const DataHelper::EquipPtr& equip, int32_t heroId,
                                       int32_t socket) {
  equip_ = equip;
  hero_ = heroId;
  socket_ = socket;
  FollowPiece(*this, equip_, hero_, [this] {
    itemView->ShowItemCost(kDrill, tables::GemSocketInfo::mapInfo.OrUnknown(socket_).NeedDui,
                           stock::GetItemCount(kDrill));
  });
}

void EquipmentMakeHoleUI::Confirm() {
  NET_EquipmentUnlockSocket(equip_->Id(), socket_, hero_, CloseOnSuccess(*this));
}

void EquipmentAttachGemUI::Show(const DataHelper::EquipPtr& equip, int32_t heroId, int32_t socket) {
  equip_ = equip;
  hero_ = heroId;
  socket_ = socket;
  FollowPiece(*this, equip_, hero_, [this] { Refresh(); });
}

void EquipmentAttachGemUI::Refresh() {
  // Sockets count from 1 and the array from 0, so socket 3 reads gems[2]; socket_ must be at least
  // 1. A gem_ of 0 means an empty socket.
  gem_ = EquipFigures::Of(*equip_).gems[static_cast<size_t>(socket_) - 1];
  objUpgrade->SetActive(gem_ > 0);
  present->SetShown(gem_ > 0);
  if (gem_ > 0) present->ShowGem(gem_, 1);
  gridGem->InitGems(gem_, [this](int32_t chosen) {
    NET_EquipmentPlaceGem(equip_->Id(), chosen, hero_, socket_, CloseOnSuccess(*this));
  });
  gridGem->Reload(true);
}

void EquipmentAttachGemUI::UpgradeGem() {
  // A count of 1 ends in the message and sends nothing; 2 is enough.
  if (stock::GetGemCount(gem_) < 2) {
    return ShowMessage(texts::GemUpgradeTitle(), texts::GemNeedsMore());
  }
  NET_LevelUpGem(gem_, 1, hero_, equip_->Id(), CloseOnSuccess(*this));
}
