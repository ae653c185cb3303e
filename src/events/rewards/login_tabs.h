#pragma once

#include "events/rewards/event_reward_tab.h"
#include "framework/kit/list_rows.h"

// A gift for having come: one of a chain, of seven days, of the week.
class RewardNewbieCell : public Component {
 public:
  void Show(int32_t index, const tables::IntLists& rewards, bool canTake, bool taken, bool gone);
  void ShowWhen(int64_t opensAt);  // in place of that it is still to come
  bool CanTake() const { return can_take_; }

  int32_t Index = 0;
  Ref<Object> ObjContent, TakenOverlay, frame, take;
  Ref<GiftView> Gift;
  Ref<ui::Label> number, state;
  Ref<CountdownLabel> opens;
  Maybe<ui::Label> whose;  // card it is

 private:
  bool can_take_ = false;
};

// What the three pages have in common. A touch takes the gift that waits; of the others it shows
// equipment.
class EventLoginTab : public EventRewardTab {
 public:
  void GetReward(RewardNewbieCell& cell);

 protected:
  void ShowCell(RewardNewbieCell& cell, int32_t index, bool canTake, bool taken,
                bool gone = false) const;
  virtual void Take(int32_t index) const { Claim(); }
};

// One gift opens after another.
class RewardNewbieRow : public TableViewCell {
 public:
  Refs<RewardNewbieCell> Cells;
};
class EventRewardTabNewbie : public EventLoginTab {
 public:
  void Refresh() override;

  Ref<TableView> m_tableView;
  Ref<RewardNewbieRow> m_cellTemplate;

  void OnCreated() override;

 private:
  ListRows<int32_t, RewardNewbieRow> rows_;  // the first gift of each
};

class EventRewardTab7Days : public EventLoginTab {
 public:
  void Refresh() override;
  Refs<RewardNewbieCell> Rewards;

 protected:
  void Take(int32_t day) const override;
};

class EventRewardTabWeek : public EventLoginTab {
 public:
  void Refresh() override;
  Refs<RewardNewbieCell> Rewards;
};
