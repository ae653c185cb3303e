#pragma once

#include <functional>

#include "data/rules/equipment.h"
#include "framework/ui_controller.h"
#include "items/equipment/equip_detail_view.h"
#include "items/inventory_equip_view.h"

class EnchantSealResponse;
class SealEnchantUI;

// One seal, in the store or in a hero's hand: what it gives, and all that can be made of it.
class SealViewUI : public UIController {
 public:
  using HeroPtr = Shared<const models::Hero>;

  // Without `onReplace` it can't be exchanged; `hero` is none for a seal in the store.
  void ShowSeal(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes,
                const HeroPtr& hero, bool viewOnly, std::function<void()> onReplace,
                std::function<void()> onClose);
  void RefreshSeal(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes);

  void UpgradeLevel();
  void UpgradeQuality();
  void Fusion();
  void Enchant();
  void ChangeKingdom();
  void UnlockExtra(int index);
  void ChangeExtra();
  void Replace() { _onReplace(); }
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
  void ShowExtraAttribute(int row, int32_t extraId);
  void ShowEnchantSale();
  int32_t HeroId() const;
  int32_t HeroKingdom() const;
  void ShowEnchanted(const EnchantSealResponse& reply, bool freeFailure, SealEnchantUI& dialog);
  // Below its quality's highest level it can't get a better one; it says so.
  bool MayGrowInQuality() const;
  std::function<void(bool success)> Done(std::function<void()> then = nullptr);

  DataHelper::EquipPtr equipment;
  AttributesPtr attributes;
  HeroPtr _hero;
  bool isViewOnly = false;
  std::function<void()> _onReplace;
};

// The kingdom whose seals serve a hero better; 0 for nobody.
int32_t KingdomOfHero(int32_t heroId);
