#pragma once

#include "data/rules/equipment.h"
#include "framework/ui_controller.h"
#include "items/equipment/equip_detail_view.h"
#include "items/inventory_equip_view.h"
#include "models/forward/heroes.h"

// One seal, in the store or in a hero's hand: what it gives, and all that can be made of it.
class SealViewUI : public UIController {
 public:
  using HeroPtr = Shared<const models::Hero>;

  void ShowSeal(const DataHelper::EquipPtr& seal);  // in the store
  void ShowHeroSeal(const HeroPtr& hero, bool viewOnly);

  void UpgradeLevel();
  void UpgradeQuality();
  void Fusion();
  void Enchant();
  void ChangeKingdom();
  void UnlockExtra(int index);
  void ChangeExtra();
  void Replace();
  void ShowHelpSeal();
  void ShowHelpExtra();

  Ref<InventoryEquipView> equipCell;
  Ref<ui::Label> equipmentLevel, equipKingdomEffect, equipQualityLevel;
  Ref<ui::Image> equipKingdom, equipQuality;
  Ref<Object> objQualityMax;
  Refs<Object> extraLocks, extraOpens;
  Refs<ui::Label> extraNames, extraValues;
  Ref<Object> objBtnChangeKingdom, objBtnReplace, objBtnEnhance, objBtnUpgradeLevel,
      objBtnUpgradeQuality, objBtnFusion, objBtnChangeExtra;
  Ref<ui::Label> saleOffCuongHoaThach;

 private:
  void Refresh();
  void ShowExtraAttribute(int row, int32_t extraId, int32_t engraved);
  void ShowEnchantSale();
  int32_t HeroId() const;
  int32_t HeroKingdom() const;
  // Only a seal at its quality's highest level gets a better one; else a message says so.
  bool MayGrowInQuality() const;
  void ShowMerged(int32_t sealId);
  void TakeFromHero();  // without a seal, the window closes
  void Follow();        // redraws when the server changes the seal

  DataHelper::EquipPtr equipment;
  int32_t drawn_ = 0;  // the version of `equipment`
  AttributesPtr attributes;
  HeroPtr _hero;
  bool isViewOnly = false;
};

// The kingdom whose seals serve a hero better; 0 for nobody.
int32_t KingdomOfHero(int32_t heroId);
