/*
 * Declares the dialog that tries to raise a seal by one enchant level, and the screen that shows
 * the outcome. The dialog keeps the piece, the hero and the counts it will send, while the screen
 * gets a plain Result and keeps nothing of its own. Refresh redraws everything, and RefreshCost
 * only what the toggles affect.
 */
#pragma once

#include <string>

#include "data/rules/equipment.h"
#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "items/inventory_equip_view.h"
#include "platform/anim/skeletal_animation.h"
#include "platform/ui/toggle.h"

class EnchantSealResponse;
namespace tables {
struct SealEnchantInfo;
}

// Enchants a seal, which may fail. A charm then keeps its level.
class SealEnchantUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equip, int32_t heroId);
  void Refresh();
  void RefreshCost();
  void Confirm();
  bool HoldsWork() const override { return true; }

  Ref<InventoryEquipView> cellFrom, cellTo;
  Ref<ui::Toggle> toggleBinhAn, toggleTinhThiet;
  Ref<ItemView> offerBinhAn, offerTinhThiet;  // shown until the charm is chosen, then its cost
  Ref<ItemView> costBinhAn, costTinhThiet, costCuongHoaThach, costGold;
  Ref<ui::Label> successRate, bonusRate, saleOffCuongHoaThach, safeFailedCount;
  Ref<Object> safeLevel;

 protected:
  void OnUIRefresh() override;

 private:
  // Null when there is no further level, so callers test it before reading.
  const tables::SealEnchantInfo* Next() const;
  void ShowResult(const EnchantSealResponse& reply, bool free_failure,
                  const std::shared_ptr<const void>& held);

  DataHelper::EquipPtr equipment;
  int32_t _heroId = 0, _bonusPercent = 0;
  // Written by RefreshCost and sent by Confirm; zero while the toggle is off.
  int32_t _numBinhAn = 0, _numTinhThiet = 0;
  // True when the event was hidden at the last Refresh, so false means that it is running.
  bool eventStatus = false;
};

class SealEnchantResultUI : public UIController {
 public:
  struct Result {
    bool is_success = false;
    int32_t level_from = 0, level_to = 0;
    // Taken from the event before the try, so it can be true after a success as well. It has a
    // meaning only together with is_success.
    bool safe_failed = false;  // a failure cost nothing
  };
  void Show(const DataHelper::EquipPtr& equip, int32_t heroId, const Result& result);

  Ref<anim::SkeletalAnimation> objEffectSuccess, objEffectFailed;
  Ref<Object> sealFreeFailedEvent;
  Ref<ui::Image> arrow;
  Ref<ui::Label> levelOld, levelNew;
  Ref<InventoryEquipView> cellEquip;

 private:
  Task ShowIdleEffect(Ref<anim::SkeletalAnimation> armature);
};

// What the event takes off the price in stones: "-25%".
std::string SealSale(const tables::SealEnchantInfo& row);
