#pragma once

#include <functional>
#include <vector>

#include "framework/ui_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// One of the five kingdoms with its leader.
class SelectKingdomItem : public Component {
 public:
  int Id = 0;
  void Show(int kingdomId);

  Ref<ui::Image> Leader, KingdomIcon;
  Maybe<ui::Label> LeaderName;
  Maybe<Object> chosen;
};

// Where a new lord founds his realm; once, for good.
class SelectKingdomUI : public UIController {
 public:
  void Show(std::function<void(int kingdomId)> onConfirm);
  void Refresh();
  void SelectKingdomItem(::SelectKingdomItem& item);
  void Confirm();

  Refs<::SelectKingdomItem> selectItems;
  Ref<::SelectKingdomItem> selectedItem;
  Ref<ui::Label> KingdomName, Quote, KingdomBonus, statInt, statStr, statAgi;

 private:
  int selectedId = 0;
  std::vector<int> listKingdoms;
  std::function<void(int)> _onConfirm;
};
