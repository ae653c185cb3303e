#pragma once

#include "events/rewards/event_reward_tab.h"
#include "framework/kit/list_rows.h"

// A gift for having come: one of a chain, of seven days, of the week.
class RewardNewbieCell : public Component {
 public:
  void Show(int32_t index, const tables::IntLists& rewards, bool canTake, bool taken, bool gone);
  void ShowWhen(int64_t opensAt);  // counts down to it
  bool CanTake() const { return can_take_; }

  int32_t Index = 0;
  Ref<Object> ObjContent, TakenOverlay, frame, take;
  Ref<GiftView> Gift;
  Ref<ui::Label> number, state;
  Ref<CountdownLabel> opens;
  Maybe<ui::Label> whose;  // the hero on the card

 private:
  bool can_take_ = false;
};

// A page of gifts for having come. A touch takes the gift that is open; equipment in another is
// shown.
class EventLoginTab : public EventRewardTab {
 public:
  void GetReward(RewardNewbieCell& cell);

 protected:
  void ShowCell(RewardNewbieCell& cell, int32_t index, bool canTake, bool taken,
                bool gone = false) const;
  virtual void Take(int32_t index) const { Claim(); }
};

// Gifts for newcomers: one opens after another.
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
  ListRows<int32_t, RewardNewbieRow> rows_;  // each named by its first gift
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
