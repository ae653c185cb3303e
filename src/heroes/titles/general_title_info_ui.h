#pragma once

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A grade of the warlord, and what it gives him.
class WarlordDetailView : public Component {
 public:
  void Show(int32_t warlordId);
  Ref<ui::Label> Name, Glory, StatStr, StatInt, StatSoldier;
};

// What a title gives its holder under a warlord's bonus.
class GeneralBonusDetailView : public Component {
 public:
  void Show(int32_t generalId, int32_t bonus);
  Ref<ui::Label> Name, StatMain, StatExtra;
};

// Two titles of like weight, one of the sword and one of the brush, now and at the next grade.
class GeneralTitleBonusDetailCell : public TableViewCell {
 public:
  void Show(int32_t generalId1, int32_t generalId2, int32_t warlordId);
  Ref<GeneralBonusDetailView> CurrentStr, CurrentInt, NextStr, NextInt;
};

class GeneralTitleInfoUI : public UIController {
 public:
  void Show() override;

  Ref<WarlordDetailView> Current, Next;
  Ref<Object> objArrow;
  Ref<TableView> m_tableView;
  Ref<GeneralTitleBonusDetailCell> rowTemplate;

 private:
  ListRows<std::pair<int32_t, int32_t>, GeneralTitleBonusDetailCell> rows_;
};

// The title of one hero, with all that it gives him.
class HeroTitleDetailUI : public UIController {
 public:
  void Show(int32_t titleId, int32_t warlordId);
  Ref<ui::Label> Title, WarlordTitle, AttStr, AttInt, AttSoldier;
};
