/*
 * Does the work that event pages have in common: finding the event's table row and reward sets,
 * running the countdown, and claiming or buying. Lookups and requests go by ThisEvent, so it must
 * be set before a page draws or asks for anything. Claims and confirmed purchases meet in ClaimOf,
 * while Activate sends a request of its own.
 */
#include "events/rewards/event_reward_tab.h"

#include "calls/events.h"
#include "data/player/server_clock.h"
#include "data/rules/resources.h"
#include "data/rules/rewards.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "items/equipment/equipment_view_ui.h"
#include "messages/events.h"
#include "platform/core/object.h"
#include "session/game_analytics.h"
#include "tables/events.h"

UI_BIND(EventRewardTab, Timer, ShowEquipReward)

namespace {

void Log(const std::vector<std::string>& names) {
  for (const std::string& name : names) GameAnalytics::Log(name);
}

// Takes the event by value and keeps nothing of the page, so the reply can be handled whatever the
// page shows by then. A refused claim shows no reward and logs nothing.
void ClaimOf(int32_t event, const std::vector<int32_t>& params, std::vector<std::string> names) {
  NET_ReceiveEventReward(event, params, [names = std::move(names)](const auto& reply) {
    if (!reply->Success()) return;
    ShowRewards(reply->Reward);
    Log(names);
  });
}

}  // namespace

void EventRewardTab::OnStart() {
  if (Timer) Timer->finished.Add(this, [this] { time_up(); });
}

const tables::EventInfo& EventRewardTab::Info() const {
  return tables::EventInfo::mapInfo.OrUnknown(ThisEvent);
}

void EventRewardTab::CountTo(int64_t end) {
  if (Timer) Timer->SetEnd(end > ServerNow() ? end : 0);
}

tables::IntLists EventRewardTab::RewardSet(size_t index) const {
  const tables::Ints& sets = Info().Rewards;
  // The event's row holds ids of reward sets, not the rewards themselves. An index past the end
  // and an id without a row both give an empty list, so callers test for empty.
  const auto* set =
      index < sets.size() ? tables::EventRewardInfo::mapInfo.Find(sets[index]) : nullptr;
  return set ? set->Reward : tables::IntLists();
}

void EventRewardTab::ShowEquipReward(int32_t index) {
  const tables::IntLists rewards = RewardSet();
  if (index >= 0 && static_cast<size_t>(index) < rewards.size()) {
    ShowEquip(rewards[static_cast<size_t>(index)]);
  }
}

void EventRewardTab::ShowEquip(const tables::Ints& reward) {
  // Equipment is written as type, id, quality, level and star. A shorter list or another type of
  // reward opens nothing.
  if (reward.size() < 5 || reward[0] != reward::kEquipment) return;
  const EquipFigures piece{
      .equip_id = reward[1], .quality = reward[2], .level = reward[3], .star = reward[4]};
  OpenScreen<EquipmentViewUI>(&EquipmentViewUI::ShowOverview, piece, PerHeroFigures());
}

void EventRewardTab::Claim(const std::vector<int32_t>& params, Names names) const {
  ClaimOf(ThisEvent, params, std::move(names));
}

// The page may show another event before the player has answered.
void EventRewardTab::Buy(int32_t price, Names names) const {
  constexpr int32_t kAction = 129;
  RequestSender::Get().ShowCheckUsingCash(
      price, IsInCash(), kAction,
      [event = ThisEvent, price, names = std::move(names)] { ClaimOf(event, {price}, names); });
}

void EventRewardTab::Activate(Names names) const {
  NET_ActivateEvent(
      ThisEvent, Info().NeedCash, IsInCash(),
      [names = std::move(names)](bool success) {
        // No reward is shown here, unlike in ClaimOf; success just logs the names.
        if (success) Log(names);
      },
      true);
}

bool EventRewardTab::IsInCash() const {
  return Info().UseCashOrHungBao > 0;
}

int32_t EventRewardTab::Currency() const {
  return IsInCash() ? resource::kCash : resource::kHungBao;
}
