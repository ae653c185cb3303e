#pragma once

#include "events/chieuhien/chieu_hien_event_ui.h"
#include "framework/common_ui/item_view.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/ranking_list.h"
#include "framework/kit/treasures.h"
#include "models/forward/arena.h"
#include "wars/arena/arena_top_row.h"

// Somebody in the ranking of those who call the most.
class ChieuHienTopCell : public TableViewCell {
 public:
  Ref<ArenaTopCell> content;
};

// Where heroes are called: one by one or ten at once.
class ChieuHienTabEvent : public ChieuHienTab {
 public:
  void Refresh() override;
  void Chieux1() { Call(1); }
  void Chieux10() { Call(10); }
  void ShowCalendar();
  void OnCreated() override;

  Ref<CountdownLabel> timer;
  Ref<ui::Label> heroGoalCardText;
  Ref<ui::Image> heroGoalCardImage;
  Ref<ItemView> itemCard, costx1, costx10;
  Ref<Treasures> gifts;  // the card of the hero on offer is the last
  Ref<TableView> m_tableView;
  Ref<ChieuHienTopCell> m_cellTemplate;
  Ref<ArenaTopCell> myInfo;

 private:
  void ShowRanking();
  void Call(int32_t count);

  RankingList<models::TopRecord> ranking_;
};
