/*
 * Shows the daily VIP reward and a list of what each level gives. RewardVipRow serves both: once
 * in the tab for the player's level, and as the row template of the full list that ShowVipAll
 * opens.
 */
#include "events/rewards/vip_tab.h"

#include <algorithm>
#include <numeric>

#include "data/rules/offers.h"
#include "data/rules/vip.h"
#include "framework/opening.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "tables/events.h"
#include "texts/events.h"

UI_BIND(RewardVipRow, VipLevel, Gifts)
UI_BIND(EventRewardTabVip, Status, BtnReceiveReward, BtnStatus, CurrentReward, GetReward,
        ShowVipAll)
UI_BIND(EventVipRewardUI, m_tableView, m_cellTemplate)

namespace {

int32_t OwnLevel() {
  return vip::VipLevel();
}

}  // namespace

void RewardVipRow::ShowVip(int32_t vipId, bool isCurrent) {
  const std::string level = fmt::format("VIP {}", vipId);
  VipLevel->SetText(isCurrent ? fmt::format("{} {}", level, texts::YourLevel()) : level);
  const tables::Ints& sets = tables::EventInfo::mapInfo[events::kVip].Rewards;
  // Level 1 reads entry 0. Level 0 wraps to a huge unsigned number, so the size test rejects it
  // like a level past the end, and the row shows an empty list.
  const auto at = static_cast<size_t>(vipId - 1);
  const auto* set = at < sets.size() ? tables::EventRewardInfo::mapInfo.Find(sets[at]) : nullptr;
  Gifts->Show(set ? set->Reward : tables::IntLists());
}

// Who has no level yet sees what the first one would give.
void EventRewardTabVip::Refresh() {
  enum Today { kNone, kClaimable, kClaimed };
  const int32_t today = Data<models::EventVip>().TodayStatus();
  Status->SetActive(today == kNone);
  BtnReceiveReward->SetEnableButton(today == kClaimable);
  BtnStatus->SetText(today == kClaimed ? texts::Taken() : texts::Take());
  CurrentReward->ShowVip(std::max(1, OwnLevel()), false);
}

void EventRewardTabVip::ShowVipAll() {
  OpenScreen<EventVipRewardUI>();
}

void EventVipRewardUI::Show() {
  levels_.Bind(*m_tableView, *m_cellTemplate,
               [](RewardVipRow& row, int32_t level) { row.ShowVip(level, level == OwnLevel()); });
  std::vector<int32_t> levels(vip::kTopVipLevel);
  std::iota(levels.begin(), levels.end(), 1);
  levels_.Show(std::move(levels));
  // Level 5 stands in row 4, as the list starts at level 1. Without the lower bound, level 0 would
  // ask for row -1.
  m_tableView->ScrollToRow(std::max(1, OwnLevel()) - 1);
}
