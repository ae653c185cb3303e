#pragma once

#include "framework/common_ui/gift_view.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"
#include "platform/ui/slider.h"

// The example of docs/screens.md: today's gifts, taken one by one or all at once.
struct DailyGift {
  int tab = 0;
  std::string name, reason;
  std::vector<int32_t> reward;
  int done = 0, need = 0;  // of the task that it is given for
  bool taken = false;
  bool Waits() const { return done >= need && !taken; }
};

class GiftRow : public TableViewCell {
 public:
  void Show(const DailyGift& shown);

  Ref<GiftView> gift;
  Ref<ui::Label> giftName, hint;
  Ref<ui::Button> take;
  Ref<ui::Slider> progress;
  Ref<Object> tick;
};

class GiftsUI : public UIController {
 public:
  void Show(std::vector<DailyGift> gifts, int64_t until);
  void ShowTab(int tab);
  void Take(GiftRow& row);
  void TakeAll();

  Ref<TableView> list;
  Ref<GiftRow> rowTemplate;
  Ref<CountdownLabel> time;
  Ref<ui::Button> takeAll;
  Ref<Object> empty;

 private:
  void Refresh();
  ListRows<DailyGift, GiftRow> rows_;
};
