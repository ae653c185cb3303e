/*
 * Fills the tabs for the first-purchase gift and for bonuses on bought jade. The two bonus tabs
 * hand their models to one shared Show, which draws the sums and keeps the amount to collect in
 * waiting_. EventTopUpTab::GetReward relies on that amount and does nothing until Show has found
 * one above 0.
 */
#include "events/rewards/top_up_tabs.h"

#include "data/rules/resources.h"
#include "framework/string_helper.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "texts/events.h"

UI_BIND(EventRewardTab1stPurchase, TextStatus, BtnReceive, Rewards, GetReward)
UI_BIND(EventTopUpTab, EventDetailText, TopUpText, AppliedText, ReceivedText, CashReward,
        BtnReceive, EventStatus, GetReward)
UI_BIND(EventTabTopUpPromotion)
UI_BIND(EventTabNap1Tang1)

using StringHelper::FormatNumberDecimal;

void EventRewardTab1stPurchase::Refresh() {
  const auto& event = Data<models::EventFirstPurchase>();
  const bool waits = event.Status() != 0;
  TextStatus->SetActive(!waits);
  BtnReceive->SetEnableButton(waits);
  Rewards->Show(RewardSet());
  // A waiting gift passes 0 instead of the event's end.
  CountTo(waits ? 0 : EventTime(event.ExpiredAt()));
}

// --- On top of all jade ---

template <class Event>
void EventTopUpTab::Show(const Event& event, const ClientText<3>& detail) {
  const int64_t milestone = event.NeedMilestoneCash();
  // The second number is the bonus for one milestone: 1000 at 20 percent gives 1000 * 20 / 100 =
  // 200.
  EventDetailText->SetText(detail(milestone, milestone * event.PercentPromotion() / 100,
                                  FormatNumberDecimal(event.MaxCashPromotion())));
  TopUpText->SetText(FormatNumberDecimal(event.PurchaseCash()));
  AppliedText->SetText(FormatNumberDecimal(event.ProceedCash()));
  ReceivedText->SetText(FormatNumberDecimal(event.PromotionCash()));
  waiting_ = event.CurrentRewardCash();
  CashReward->ShowResource(resource::kHungBao, waiting_);
  BtnReceive->SetActive(waiting_ > 0);
  EventStatus->SetActive(waiting_ <= 0);
}

void EventTopUpTab::GetReward() {
  // Guards the claim itself, besides the button that Show hides.
  if (waiting_ > 0) Claim();
}

void EventTabTopUpPromotion::Refresh() {
  const auto& event = Data<models::EventTopUpPromotion>();
  Show(event, texts::TopUpInfo);
  CountTo(EventTime(event.ExpiredAt()));
}

void EventTabNap1Tang1::Refresh() {
  Show(Data<models::EventNap1Tang1>(), texts::OneForOneInfo);
}
