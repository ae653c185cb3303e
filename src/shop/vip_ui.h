#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "platform/ui/slider.h"

// The player's privileges: their level, what is missing to the next, how long they last.
class VipHeader : public Component {
 public:
  void Refresh();
  void OnCreated() override;

  Ref<ui::Label> vipLevel, vipExp;
  Ref<ui::Image> vipImage, vipBarBG;
  Ref<ui::Slider> vipBar;
  Ref<Object> objGroupActive, objGroupDisable;
  Ref<CountdownLabel> vipTimer;
};

// Something that a level brings, with its picture.
class VipBonus : public Component {
 public:
  void Show(int line, int32_t level, std::string_view text);

  Ref<ui::Image> sign;
  Ref<ui::Label> words;
};

class VipUI : public UIController {
 public:
  void Show() override;
  void NextVip() { ShowVipBonus(selectedLevel + 1); }
  void PrevVip() { ShowVipBonus(selectedLevel - 1); }
  void AddVIPTime();
  void AddVIPPoint();

  Ref<VipHeader> header;
  Ref<ui::Label> selectedVipLevel;
  Refs<VipBonus> benefits;
  Ref<Object> objNext, objPrev, objBtnAddExp;

 private:
  void Refresh();
  void ShowVipBonus(int32_t level);

  int32_t selectedLevel = 0;
  int32_t levelVip = -1;
};

class VipUseItemCell : public TableViewCell {
 public:
  void Show(int32_t shopId);

  int32_t ShopId = 0;
  Ref<ui::Image> itemIcon;
  Ref<ui::Label> itemName, description, quanlity, saleOffPercent;
  Ref<ItemView> cash;
  Ref<Object> objBtnBuy;
  Ref<GrayscaleButton> objBtnUse;
};

// Items that add time or points to privileges. Who has none buys them.
class VipUseItemUI : public UIController {
 public:
  static void OpenPoints();
  static void OpenTime();
  void Show(bool isExpItem);  // false: items that add time
  void UseVip(VipUseItemCell& cell);
  void BuyVip(VipUseItemCell& cell);
  void OnCreated() override;

  Ref<VipHeader> header;
  Ref<TableView> m_tableView;
  Ref<VipUseItemCell> m_cellTemplate;

 private:
  void Refresh();

  ListRows<int32_t, VipUseItemCell> rows_;
  bool _isItemExp = false;
};
