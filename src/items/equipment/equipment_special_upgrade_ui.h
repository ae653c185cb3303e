#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "items/equipment/equip_detail_view.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/toggle.h"

// Fits a piece to one hero. What comes of it is chance, and stands beside what was until the player
// has taken one of the two.
class EquipmentSpecialUpgradeUI : public UIController {
 public:
  using OnChanged = std::function<void(bool success)>;
  void Show(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes, int32_t heroId,
            OnChanged onChanged, std::function<void()> onClose);
  void RefreshOptions();
  void ShowSelectHero();
  void Upgrade();
  void ConfirmResult() { Settle(false); }
  void ConfirmRevert() { Settle(true); }
  void LevelUp();
  void ShowHelp();

  Ref<Object> Content;  // lower while there is nothing to choose
  Ref<Object> beforeNone, afterNone;
  Ref<PerHeroEquipView> beforeStat, afterStat;
  Ref<ui::Label> equipPerLevel, selectedHeroName, successPercent, freeCost;
  Ref<ui::Toggle> toggleNewHero, toggleKeepHero, toggleKeepAttrType, toogleUseCash;
  Ref<ui::DropDown> filterAttrValue;
  Ref<GrayscaleButton> buttonSelectHero, btnLevelUp;
  Ref<ItemView> materialCost, costCash;
  Ref<Object> objOptions, objBtnUpgrade, objConfirmRevert, objGroupButtons;

 private:
  bool IsPending() const { return equip->PerCanNext() > 0; }
  void Refresh();
  void Send();
  void Settle(bool isRevert);

  DataHelper::EquipPtr equip;
  AttributesPtr attr;
  int32_t _heroId = 0;
  int32_t _perHeroId = 0;  // for whom it is to be
  int32_t _materialCost = 0, _totalCash = 0;
  OnChanged _onChanged;
};

class EquipmentSpecialLevelUpUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes, int32_t heroId,
            int32_t nextWithHero, int32_t nextWithoutHero, std::function<void()> onLevelUp,
            std::function<void()> onClose);
  void Refresh(int32_t nextWithHero, int32_t nextWithoutHero);
  void LevelUp();

  Ref<ItemView> materialsCost;
  Ref<ui::Label> prevLevel, nextLevel;
  Ref<PerHeroEquipView> beforeStat, afterStat;
  Ref<Object> objGroupAfter, objNextMax;

 private:
  DataHelper::EquipPtr equipment;
  AttributesPtr attributes;
  int32_t _heroId = 0;
  std::function<void()> _onLevelUp;
};
