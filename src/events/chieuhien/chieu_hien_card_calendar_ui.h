#pragma once

#include <vector>

#include "framework/common_ui/reward_views.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"

// Two days of the calendar: from when on, and whose cards, in the column of his kingdom.
class ChieuHienHeroCardCalendarRow : public TableViewCell {
 public:
  // `dayOffset`: below 0 when they have passed, 0 when it is now.
  void Show(const std::string& date, int32_t heroId, int kingdomIdx, int dayOffset);

  Ref<ui::Label> dateText, heroName;
  Refs<HeroCardView> cardViews;
};

// Whose cards the gathering offers, one hero after the other: the last, the present and all that
// come until the round begins again.
class ChieuHienCardCalendarUI : public UIController {
 public:
  // Needs the event's data, which must have been fetched.
  static void Open();
  void Show(int32_t currentHeroId);

  void OnCreated() override;

  Ref<TableView> m_tableView;
  Ref<ChieuHienHeroCardCalendarRow> m_cellTemplate;
  Refs<ui::Image> kingdoms;  // signs above the columns

 private:
  void ShowTurn(ChieuHienHeroCardCalendarRow& row, int offset) const;
  int EventIndex(int32_t heroId) const;
  int KingdomIndex(int32_t kingdomId) const;

  ListRows<int, ChieuHienHeroCardCalendarRow> turns_;  // in rounds of two days from now
  std::vector<int32_t> listId;  // in the order in which the heroes take turns
  int idOffset = -1;
  int64_t currentEventStartDate = 0;  // seconds of the server's local time
};
