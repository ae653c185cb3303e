#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "items/equipment/equip_detail_view.h"
#include "models/inventory.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/toggle.h"

// A piece that is fitted to a hero, and who wears it.
struct RefinedPiece {
  DataHelper::EquipPtr equip;
  AttributesPtr attributes;
  int32_t hero_id = 0;
};

// Fits a piece to one hero. What comes of it is chance, and stands beside what was until the player
// has taken one of the two.
class EquipmentSpecialUpgradeUI : public UIController {
 public:
  void Show(RefinedPiece piece);
  void RefreshOptions();
  void ShowSelectHero();
  void Upgrade();
  void ConfirmResult() { Settle(false); }
  void ConfirmRevert() { Settle(true); }
  void LevelUp();
  void ShowHelp();

  Ref<InventoryEquipView> present;
  Ref<ui::Label> pieceName;
  Ref<Object> fresh, sides;  // nobody's yet; what it is, and what may take its place
  Ref<Object> beforeNone, afterNone;
  Ref<PerHeroEquipView> beforeStat, afterStat;
  Ref<ui::Label> equipPerLevel, selectedHeroName, successPercent, freeCost;
  Ref<ui::Toggle> toggleNewHero, toggleKeepHero, toggleKeepAttrType, toogleUseCash;
  Ref<ui::DropDown> filterAttrValue;
  Ref<GrayscaleButton> buttonSelectHero, btnLevelUp;
  Ref<ItemView> materialCost, costCash;
  Ref<ItemView> priceNewHero, priceKeepHero, priceKeepType, priceSure;  // of each wish
  Ref<Object> onlyWay;  // in place of a choice of one
  Ref<Object> objOptions, objBtnUpgrade, objConfirmRevert, objGroupButtons;

 private:
  bool IsPending() const { return piece_.equip->PerCanNext() > 0; }
  void Refresh();
  void Send();
  void Settle(bool isRevert);

  RefinedPiece piece_;
  int32_t _perHeroId = 0;  // for whom it is to be
  int32_t _materialCost = 0, _totalCash = 0;
};

class EquipmentSpecialLevelUpUI : public UIController {
 public:
  // `next`: what the next level would give, of which the server tells the two values.
  void Show(RefinedPiece piece, const PerHeroFigures& next);
  void Refresh(PerHeroFigures next);
  void LevelUp();

  Ref<ItemView> materialsCost;
  Ref<ui::Label> prevLevel, nextLevel;
  Ref<PerHeroEquipView> beforeStat, afterStat;
  Ref<Object> objGroupAfter, objNextMax;

 private:
  RefinedPiece piece_;
};
