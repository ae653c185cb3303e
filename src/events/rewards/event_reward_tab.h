#pragma once

#include <string>
#include <vector>

#include "data/rules/events.h"
#include "framework/common_ui/item_view.h"
#include "framework/dialogs.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/reward_strip.h"
#include "framework/ui_controller.h"

namespace tables {
struct EventInfo;
}

// The page of an event. It is drawn when the event is chosen, and again whenever the server has
// changed something.
class EventRewardTab : public UIGroup {
 public:
  virtual void Refresh() = 0;
  void ShowEquipReward(int32_t index);  // of the event's reward set

  int32_t ThisEvent = 0;
  Maybe<CountdownLabel> Timer;
  Event<> time_up;

  void OnStart() override;

 protected:
  const tables::EventInfo& Info() const;
  template <class Model>
  const Model& Data() const {
    return events::GetEventData<Model>(ThisEvent);
  }
  void CountTo(int64_t end);  // a time that has passed hides the countdown
  // What the event gives; some have a set for each day or level.
  tables::IntLists RewardSet(size_t index = 0) const;
  static void ShowEquip(const tables::Ints& reward);

  // Asks for a reward and shows it. Analytics hear `names` when it was granted.
  using Names = std::vector<std::string>;
  void Claim(const std::vector<int32_t>& params = {}, Names names = {}) const;
  void Buy(int32_t price, Names names) const;  // asks the player first
  void Activate(Names names) const;            // buys a card or pack that pays out later
  template <class Reply>
  static void ShowReward(const std::shared_ptr<Reply>& reply) {
    if (reply->Success()) ShowRewards(reply->Reward);
  }

  bool IsInCash() const;  // false: in red envelopes
  int32_t Currency() const;
};

using events::EventTime;
