/*
 * Fills two event tabs for cards that run for a month, a plain one and one with chests and a last
 * gift. Both use ShowCard for price, discount and rewards, then compare the model's TodayStatus
 * with the Today values to choose their buttons and texts. Refresh only reads models and tables
 * and draws. Buying goes through Activate, the daily reward through Claim, and chests and the last
 * gift through network calls of their own, whose replies go to ShowReward.
 */
#include "events/rewards/month_tabs.h"

#include "calls/events.h"
#include "data/sprites.h"
#include "framework/string_helper.h"
#include "messages/events.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "tables/events.h"
#include "texts/common.h"
#include "texts/events.h"

UI_BIND(EventMonthCardTab, OriginalPrice, SalePercent, RemainDay, CostCash, Rewards)
UI_BIND(EventRewardTabMonth, picture, BtnText, days, BtnReceive, GetReward)
UI_BIND(EventRewardTabMonthlyMilestone, BtnActivate, BtnReceiveDaily, BtnOpenChest,
        BtnReceiveFinalReward, DailyStatus, NumChestText, ChestStatus, FinalRewardStatus,
        ChestRewards, FinalRewards, ActivateEvent, GetReward, OpenChest, GetFinalReward)

using StringHelper::FormatNumberDecimal;

// What a card is about; those without a picture look like the first.
static constexpr GameAssets::Family kPictures{"month-card"};
// Key of the picture that Refresh falls back on when the event's own id has none.
static constexpr int32_t kFirstCard = 7;

void EventMonthCardTab::ShowCard() {
  const tables::EventInfo& card = Info();
  Rewards->Show(RewardSet());
  CostCash->ShowPrice(Currency(), card.NeedCash);
  OriginalPrice->SetText(FormatNumberDecimal(card.BeforeSaleoff));
  SalePercent->SetText(texts::Worth(FormatNumberDecimal(card.SaleoffPercent)));
}

// --- The plain card ---

void EventRewardTabMonth::Refresh() {
  const auto& event = Data<models::Event30Days>();
  const int32_t today = event.TodayStatus();
  const GameAssets::Sprite own = kPictures(ThisEvent);
  picture->SetSprite(own ? own : kPictures(kFirstCard));
  ShowCard();
  // One button does two jobs. On an inactive card it buys, so it needs a price above 0; later it
  // claims, and is off once today's reward is taken.
  BtnReceive->SetEnableButton(today == kInactive ? Info().NeedCash > 0 : today != kClaimed);
  BtnText->SetText(today == kClaimed     ? texts::Taken()
                   : today == kClaimable ? texts::Take()
                                         : texts::Activate());
  RemainDay->SetText(today == kInactive ? texts::CardNotActive()
                                        : texts::DaysRemain(event.RemainDay()));
  constexpr float kMonth = 30;
  days->SetShown(today != kInactive);
  // The slider gets the share of 30 days that is left: 15 days give 0.5.
  days->SetValue(today == kInactive ? 0 : static_cast<float>(event.RemainDay()) / kMonth);
}

void EventRewardTabMonth::GetReward() {
  // Must tell the two jobs of the button apart by the same status as Refresh, or its text and its
  // effect would disagree.
  if (Data<models::Event30Days>().TodayStatus() != kInactive) return Claim();
  Activate({fmt::format("purchase_pack_month{}", ThisEvent)});
}

// --- The card with chests ---

void EventRewardTabMonthlyMilestone::Refresh() {
  const auto& event = Data<models::Event30Days2>();
  const int32_t today = event.TodayStatus();
  const bool active = today != kInactive;
  ShowCard();
  BtnActivate->SetShown(!active);
  BtnActivate->SetInteractable(Info().NeedCash > 0);
  BtnReceiveDaily->SetActive(today == kClaimable);
  DailyStatus->SetShown(today != kInactive && today != kClaimable);
  DailyStatus->SetText(texts::TakenToday());
  RemainDay->SetText(active ? texts::DaysRemain(event.RemainDay()) : texts::CardNotActive());

  const auto& chest = tables::ChestEventInfo::mapInfo.OrUnknown(event.ChestEventId());
  const int32_t chests = event.NumChest();
  ChestRewards->Show(chest.ChestReward);
  NumChestText->SetShown(active);
  // The total is opened plus waiting chests: with 3 opened and 2 waiting, the numbers passed are 2
  // and 5.
  NumChestText->SetText(texts::ChestsToOpen(chests, event.OpenedChest() + chests));
  BtnOpenChest->SetActive(chests > 0);
  ChestStatus->SetShown(chests <= 0);
  ChestStatus->SetText(active ? texts::DaysToChest(event.DaysReceiveChest())
                              : texts::CardNotActive());

  // The last gift has its own status, compared with the same Today values as the daily one.
  const int32_t last = event.FinalGiftStatus();
  FinalRewards->Show(chest.FinalReward);
  BtnReceiveFinalReward->SetActive(last == kClaimable);
  FinalRewardStatus->SetShown(last != kClaimable);
  // The inactive card is tested first, so the days until the last gift appear only while a card
  // runs and that gift is not yet taken.
  FinalRewardStatus->SetText(!active            ? texts::CardNotActive()
                             : last == kClaimed ? texts::AlreadyTaken()
                                                : texts::FinalGiftIn(event.RemainDay()));
}

void EventRewardTabMonthlyMilestone::ActivateEvent() {
  Activate({fmt::format("purchase_pack_month2_{}", ThisEvent)});
}

void EventRewardTabMonthlyMilestone::OpenChest() {
  NET_OpenChestMilestoneEvent(ThisEvent, {}, ShowReward<OpenDaysMilestoneEventChestResponse>);
}
void EventRewardTabMonthlyMilestone::GetFinalReward() {
  NET_ReceiveFinalRewardMilestoneEvent(ThisEvent, {}, ShowReward<ReceiveFinalChestOfEventResponse>);
}
