#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "framework/ui_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"
#include "tables/rules.h"

// One of the five kingdoms with its leader.
class SelectKingdomItem : public Component {
 public:
  int Id = 0;
  void Show(int kingdomId);

  Ref<ui::Image> Leader, KingdomIcon;
  Maybe<ui::Label> LeaderName;
  Maybe<Object> chosen;
};

// Something that a kingdom has more of: "Lương thực +10%", with its picture.
class KingdomBonusView : public Component {
 public:
  void Show(std::string_view bonus, const draw::Sprite* picture);

  Ref<ui::Image> sign;
  Ref<ui::Label> what, share;
};

// Where a new lord founds his realm; once, for good.
class SelectKingdomUI : public UIController {
 public:
  using OnChosen = std::function<void(SelectKingdomUI& choice, int kingdomId)>;
  void Show(OnChosen onConfirm);
  void Refresh();
  void SelectKingdomItem(::SelectKingdomItem& item);
  void Confirm();

  Refs<::SelectKingdomItem> selectItems;
  Ref<::SelectKingdomItem> selectedItem;
  Refs<KingdomBonusView> KingdomBonus;
  Ref<ui::Label> KingdomName, Quote, statInt, statStr, statAgi;

 private:
  void ShowBonuses(const tables::KingdomInfo& kingdom);

  int selectedId = 0;
  std::vector<int> listKingdoms;
  OnChosen _onConfirm;
};
