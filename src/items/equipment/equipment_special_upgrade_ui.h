#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "items/equipment/equip_detail_view.h"
#include "models/inventory.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/toggle.h"

// A piece to refine, and who wears it.
struct RefinedPiece {
  DataHelper::EquipPtr equip;
  AttributesPtr attributes;
  int32_t hero_id = 0;
};

// Refines a piece for one hero. The result is chance: it stands beside the old effect until the
// player has taken one of the two.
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
  Ref<Object> fresh, sides;  // before the first refinement; the old effect beside the new one
  Ref<Object> beforeNone, afterNone;
  Ref<PerHeroEquipView> beforeStat, afterStat;
  Ref<ui::Label> equipPerLevel, selectedHeroName, successPercent, freeCost;
  Ref<ui::Toggle> toggleNewHero, toggleKeepHero, toggleKeepAttrType, toogleUseCash;
  Ref<ui::DropDown> filterAttrValue;
  Ref<GrayscaleButton> buttonSelectHero, btnLevelUp;
  Ref<ItemView> materialCost, costCash;
  Ref<ItemView> priceNewHero, priceKeepHero, priceKeepType, priceSure;  // what each wish costs
  Ref<Object> onlyWay;  // in place of the wishes, before the first refinement
  Ref<Object> objOptions, objBtnUpgrade, objConfirmRevert, objGroupButtons;

 private:
  bool IsPending() const { return piece_.equip->PerCanNext() > 0; }
  void Refresh();
  void Send();
  void Settle(bool isRevert);

  RefinedPiece piece_;
  int32_t _perHeroId = 0;  // the hero to refine it for
  int32_t _materialCost = 0, _totalCash = 0;
};

class EquipmentSpecialLevelUpUI : public UIController {
 public:
  // `next`: what the next level would give.
  void Show(RefinedPiece piece, const PerHeroFigures& next);
  void Refresh();
  void LevelUp();
  bool HoldsWork() const override { return true; }

  Ref<ItemView> materialsCost;
  Ref<ui::Label> prevLevel, nextLevel;
  Ref<PerHeroEquipView> beforeStat, afterStat;
  Ref<Object> objGroupAfter, objNextMax;

 private:
  void TakeNext(const PerHeroFigures& next);
  auto Answered();  // takes what the answer says of the next level

  RefinedPiece piece_;
  PerHeroFigures next_;  // of the level after `level_`
  int32_t level_ = 0;
};
