/*
 * Draws the count of gifts left, the jade bought and the end of the golden hours. With 5 gifts and
 * 2 opened it reads 3/5, the 3 in colour, and the button is shown; with none left the status text
 * takes the button's place.
 */
#include "events/rewards/golden_time_tab.h"

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/activity.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "texts/events.h"

UI_BIND(EventRewardTabGoldenTime, purchasedCash, numOfGifts, status, gifts, objGetReward, GetReward)

void EventRewardTabGoldenTime::Refresh() {
  const auto& event = Data<models::EventGoldenTime>();
  const int32_t left = event.NumOfGift() - event.NumOfOpenedGift();
  const std::string count = fmt::format("{}", std::max(0, left));
  numOfGifts->SetText(fmt::format(
      "{}/{}", left > 0 ? UIHelper::Colored(UIHelper::kGain, count) : count, event.NumOfGift()));
  purchasedCash->SetText(StringHelper::FormatNumberDecimal(event.PurchaseCash()));
  objGetReward->SetActive(left > 0);
  status->SetShown(left <= 0);
  const int64_t end = EventTime(event.ExpiredAt());
  // Chosen by time alone; the text is seen just when no gift is left.
  status->SetText(ServerNow() >= end ? texts::EventOver() : texts::NothingToOpen());
  CountTo(end);
  gifts->Show(Player().Activity().GoldenTimeSaleOffGift());
}
