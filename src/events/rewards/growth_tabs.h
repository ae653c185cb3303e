/*
 * Declares two event pages and their cells. In both, the page decides the state of a row and hands
 * it to the cell, which just displays it and remembers an id. When the player presses a button,
 * the cell comes back to the page, which reads that id for its request.
 */
#pragma once

#include "events/rewards/event_reward_tab.h"
#include "framework/kit/list_rows.h"
#include "platform/ui/button.h"

namespace tables {
struct EventTheLucMoiInfo;
struct EventUpgradeTuongPhuInfo;
}  // namespace tables

// One of the packs for new lords: each asks for the one before it.
class EventTheLucMoiCell : public TableViewCell {
 public:
  // Worked out by the page in StatusOf; the cell shows its button for kForSale and a text for the
  // others.
  enum Status { kForSale, kNotOpen, kNeedsAnother, kBought };
  void ShowPack(const tables::EventTheLucMoiInfo& pack, int32_t saleCash, Status status);

  // Set by ShowPack. As cells are reused, it names the pack drawn last.
  int32_t Id = 0;
  Ref<ui::Label> PackName, OriginalCash, SaleOffPercent, StatusText;
  Ref<RewardStrip> Rewards;
  Ref<ItemView> CostCash;
  Ref<ui::Button> BtnBuy;
  Ref<Object> IsHot;
};

class EventTabTheLucMoi : public EventRewardTab, public IHorizontalTableViewDataSource {
 public:
  void Refresh() override;
  void BuySalePack(EventTheLucMoiCell& cell);

  Ref<HorizontalTableView> m_tableView;
  Ref<EventTheLucMoiCell> m_cellTemplate;

  void OnCreated() override;
  int GetNumberOfColsForTableView(HorizontalTableView&) override;
  float GetWidthForColInTableView(HorizontalTableView&, int) override;
  TableViewCell* GetCellForColInTableView(HorizontalTableView& list, int col) override;

 private:
  int32_t PriceOf(const tables::EventTheLucMoiInfo& pack) const;
  EventTheLucMoiCell::Status StatusOf(const tables::EventTheLucMoiInfo& pack) const;

  // Sorted by id, one per column; the rows belong to the table.
  std::vector<const tables::EventTheLucMoiInfo*> packs_;
};

// A level of the headquarters, and its gifts for who has bought the pack.
class EventUpgradeTuongPhuRow : public TableViewCell {
 public:
  // isEventActive tells whether the player has bought the card, not whether the event is running.
  void Show(const tables::EventUpgradeTuongPhuInfo& milestone, bool isEventActive, bool taken,
            bool meetRequirement);

  int32_t Id = 0;
  Ref<ui::Label> levelText, statusText;
  Ref<Object> btnReceive;
  Ref<RewardStrip> gifts;
};

class EventTabUpgradeTuongPhu : public EventRewardTab {
 public:
  void Refresh() override;
  void ActivateEvent();
  void ReceiveReward(EventUpgradeTuongPhuRow& row);

  Ref<TableView> m_tableView;
  Ref<EventUpgradeTuongPhuRow> m_cellTemplate;
  Ref<ui::Button> btnBuy;
  Ref<Object> objBought;
  Ref<ItemView> costsCash;

  void OnCreated() override;

 private:
  // Filled once in OnCreated with rows that the table owns.
  ListRows<const tables::EventUpgradeTuongPhuInfo*, EventUpgradeTuongPhuRow> milestones_;
};
