#pragma once

#include <functional>

#include "data/rules/equipment.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/item_texts.h"
#include "framework/ui_controller.h"
#include "heroes/hero_equip_slot.h"
#include "items/inventory_equip_view.h"
#include "models/forward/heroes.h"

// One piece of equipment with all that is known of it, and all that can be done with it.
class EquipDetailView : public UIGroup {
 public:
  // A piece out of the player's store.
  void ShowEquipment(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes);
  // All that a hero wears, to go through. `viewOnly`: nothing can be changed.
  void ShowHeroEquipments(const Shared<const models::Hero>& hero, int32_t slot, bool viewOnly);

  using OnTrade = std::function<void(UIController& window)>;
  void ShowMarketSell(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes,
                      OnTrade onSell);
  void ShowMarketBuy(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes,
                     int32_t price, OnTrade onBuy);
  // A piece known by its figures alone, such as a reward.
  void ShowOverview(const EquipFigures& piece, const PerHeroFigures& per_hero);

  void RefreshEquipment(const DataHelper::EquipPtr& equip, const AttributesPtr& attributes,
                        DataHelper::Equips setEquips = {});
  void Refresh();
  // Shows the hero's first piece from this place on; without any, the window closes.
  void ShowNextHeroEquipment(int32_t slot);
  void ShowSlot(int32_t slot);

  // The buttons.
  void ShowUpgradeLevel();
  void ShowEnhanceQuality();
  void ShowUpgradeStar();
  void ShowAttachGem(int index);
  void ShowLimitBreak();
  void ShowSpecialHeroUpgrade();
  void ShowQualityEquipmentInfo();
  void ShowReplace();
  void ConfirmSell();
  void ConfirmBuy();
  void ShareChat();

  void OnSwitch(bool active) override;
  void Clean() override;

  Ref<InventoryEquipView> equipCell;
  Ref<ui::Label> equipSetName, equipSetEffect, equipSetAll;
  Refs<ui::Image> setPieces;  // beside their names
  Ref<ui::Image> equipQuality;
  Ref<ui::Label> equipQualityLevel, equipmentLevel;
  Ref<Object> objQualityMax;
  Refs<ui::Image> equipGemSlots, equipGems;
  std::string spriteSlotLocked, spriteSlotUnlocked;
  Ref<Object> objGemNone, howToOpen;
  Ref<Object> objHeroNone, objHeroEquip;
  Ref<ui::Label> equipPerfectLevel;
  Ref<PerHeroEquipView> equipPerHeroDetail;
  Ref<Object> ways, objButtonUpgradeLevel, objButtonEnhance, objButtonUpgradeStar,
      objButtonLimitBreak;
  Ref<Object> upgradeLevelLocked, enhanceLocked, upgradeStarLocked, limitBreakLocked,
      upgradeHeroLocked, placeGemLocked;
  Ref<Object> objButtonReplace, objShareChat, objButtonBuy, objSellRequireLevel;
  Ref<GrayscaleButton> buttonSell;
  Ref<ItemView> itemPrice;
  Ref<Object> objGroupEquipments, objArrowSelect;
  Refs<HeroEquipSlot> slots;  // from helmet to boots

 private:
  static constexpr int32_t kRefinedFrom = 31, kBreaksThroughFrom = 50;  // levels
  enum class Mode { Owned, Sell, Buy, Overview };

  void Begin(Mode mode);
  void Draw(const EquipFigures& piece, const PerHeroFigures& per_hero);
  void ShowSet(const EquipFigures& piece);
  void ShowWaysToGrow(const EquipFigures& piece);
  void ShowLocks();
  void ShowSockets(const std::array<int32_t, 3>& gems);
  void RefreshHeroEquipments();
  bool Wears(int32_t slot) const;
  void ShowWorn(int32_t slot);
  void Exchange(int32_t slot);
  void Follow();  // redraws when the server changes the piece
  bool Editable() const { return mode_ == Mode::Owned && !isViewOnly; }
  int32_t HeroId() const;
  UIController& Window() const { return *GetObject().GetAbove<UIController>(); }

  Mode mode_ = Mode::Owned;
  DataHelper::EquipPtr equipment;
  int32_t drawn_ = 0;  // the version of `equipment`
  AttributesPtr attributes;
  DataHelper::Equips setEquips;
  bool isViewOnly = false;
  int32_t _overviewEquipId = 0;
  Shared<const models::Hero> _hero;  // who wears it
  int32_t slot_ = 0;                 // of the piece that is shown
  OnTrade on_trade_;
};
