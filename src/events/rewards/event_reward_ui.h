#pragma once

#include <map>

#include "events/rewards/event_reward_tab.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/tab_strip.h"

// An event in the list.
class EventRewardCell : public TableViewCell {
 public:
  void Show(int32_t eventId, bool selected, bool notify);

  Ref<ui::Image> background;
  Ref<ui::Label> eventName;
  Ref<Object> objNotify;
};

// All events that are claimed or bought through a page of their own: their list by groups, and the
// page of the chosen one.
class EventRewardUI : public UIController {
 public:
  // Chooses this event; -1: the first of the rewards.
  void Show(int32_t eventId);
  void OnTabChanged(int group);
  void SelectEventCell(EventRewardCell& cell);

  Ref<TabStrip> groups;
  Refs<Object> groupDots;
  Ref<ui::Label> EventName;
  Ref<Object> PopularRibbon, RootEventTabContent, empty;
  Ref<TableView> m_tableView;
  Ref<EventRewardCell> m_cellTemplate;

  void OnCreated() override;

 private:
  void Refresh();
  void ReloadEvents(bool keep);
  void RefreshGroups();
  void ShowSelected();
  void TurnTo(int32_t eventId);
  EventRewardTab* GetTab(int32_t eventId);

  ListRows<int32_t, EventRewardCell> events_;
  int selected_ = 0;                                 // row of the list
  std::map<std::string, Ref<EventRewardTab>> tabs_;  // by template: events share them
  Ref<EventRewardTab> current_;
  int32_t shown_ = 0;  // the event whose page is shown
};
