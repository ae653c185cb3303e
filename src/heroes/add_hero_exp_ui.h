#pragma once

#include <map>
#include <vector>

#include "framework/common_ui/fast_use_exp_items_ui.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "heroes/hero_cell.h"
#include "heroes/hero_execute_list.h"
#include "models/heroes.h"

// An item that teaches a hero something: used one by one or held down, or bought for the purpose.
class AddExpCell : public TableViewCell {
 public:
  void Show(int32_t shopId, int32_t count);
  int32_t ItemId() const { return item_; }

  int32_t ShopId = 0;
  Ref<ui::Image> itemIcon;
  Ref<ui::Label> itemName, quanlity, description;
  Ref<ItemView> cash;
  Ref<Object> objBtnBuy;
  Ref<GrayscaleButton> objBtnUse;

 private:
  int32_t item_ = 0;
};

// Feeds experience to one hero.
class AddHeroExpUI : public UIController, public FastUseExpItemsDelegate {
 public:
  void Show(HeroPtr hero);
  void Refresh();
  void UseExp(AddExpCell& cell);
  void BuyExp(AddExpCell& cell);
  void OnCreated() override;

  int Level() override { return _hero->Level(); }
  int LevelMax() override;
  int64_t ExpSum() override { return _hero->Exp(); }
  int64_t ExpOfLevel(int level) override;
  int ExpPerItem(int itemId) override;
  int GetItemCount(int itemId) override { return inventory[itemId]; }
  int StartUseItem(Object& button) override;
  void EndUseItem(int itemId, int count) override;
  void RefreshUsed(int itemId, int count) override;
  void RefreshShowLevelExp(int level, int64_t exp, int64_t exp_of_level) override;

  Ref<HeroCell> hero;
  Ref<ui::Label> heroName, level, exp;
  Ref<ui::Label> used;  // how many went while the button was held
  Ref<ui::Image> expBar;
  Ref<TableView> m_tableView;
  Ref<AddExpCell> rowTemplate;

 private:
  bool CanLearn();  // tells the player when not
  void Use(int32_t itemId, int count);

  ListRows<int32_t, AddExpCell> listShopItems;
  int32_t held_ = 0;                     // items used since the finger came down
  std::map<int32_t, int32_t> inventory;  // as the player sees it while he holds an item
  HeroPtr _hero;
};
