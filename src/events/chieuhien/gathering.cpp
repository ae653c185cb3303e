/*
 * Reads the event's row and the fetched session for the gathering's pages, giving an empty session
 * or 0 where there is nothing to read.
 */
#include "events/chieuhien/gathering.h"

#include "data/live/chieu_hien.h"
#include "data/rules/events.h"
#include "models/boss.h"
#include "models/events.h"
#include "models/inventory.h"
#include "models/mail.h"

namespace gathering {

const models::EventChieuHien& Event() {
  return events::GetEventData<models::EventChieuHien>(events::kChieuHien);
}

const models::ChieuHienSession& Session() {
  static const auto kNone = Shared<models::ChieuHienSession>::Make();
  const auto& session = live::ChieuHienSession();
  return session ? *session : *kNone;
}

int32_t HeroOnOffer() {
  const auto& treasures = Session().Rewards();
  if (treasures.empty()) return 0;
  const auto& cards = treasures[treasures.size() - 1].Cards();
  return cards.empty() ? 0 : (*cards.begin()).value.HeroId();
}

int32_t CallsForChest() {
  const models::EventChieuHien& event = Event();
  // A field can be read when the row's size exceeds its index, hence the strict comparison.
  return event.size() > event.KEY_NUM_MILESTONE ? event.NumMilestone() : 0;
}

bool CanOpenChest() {
  const int32_t needed = Session().ChestMilestone();
  // Without the first test a milestone of 0 would count as reached, since 0 >= 0.
  return needed > 0 && CallsForChest() >= needed;
}

}  // namespace gathering
