#pragma once

#include "events/chieuhien/chieu_hien_event_ui.h"
#include "events/festival_parts.h"
#include "framework/common_ui/item_view.h"
#include "framework/kit/countdown_label.h"

// Where heroes are called: one by one or ten at once.
class ChieuHienTabEvent : public ChieuHienTab {
 public:
  void Refresh() override;
  void Chieux1() { Call(1); }
  void Chieux10() { Call(10); }
  void ShowCalendar();

  Ref<CountdownLabel> timer;
  Ref<ui::Label> heroGoalCardText;
  Ref<ui::Image> heroGoalCardImage;
  Ref<ItemView> itemCard, costx1, costx10;
  Ref<Treasures> gifts;  // the card of the hero on offer is the last

 private:
  void Call(int32_t count);
};
