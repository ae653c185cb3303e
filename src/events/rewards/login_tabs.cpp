/*
 * Draws gifts for coming back, on three pages: a chain, seven days and a week. Each page works out
 * from its event which gift can be taken, is taken or is gone, and passes this through ShowCell to
 * the cell, which remembers whether it can be taken. A touch ends in GetReward, which claims such
 * a gift through Take and otherwise shows the equipment in it.
 */
#include "events/rewards/login_tabs.h"

#include "data/player/server_clock.h"
#include "events/festival_parts.h"
#include "framework/common_ui/name_on_hold.h"
#include "framework/item_texts.h"
#include "models/events.h"
#include "platform/core/object.h"
#include "platform/ui/canvas.h"
#include "tables/events.h"
#include "tables/heroes.h"
#include "texts/events.h"

UI_BIND(RewardNewbieCell, ObjContent, TakenOverlay, frame, take, Gift, number, state, opens, whose)
UI_BIND(RewardNewbieRow, Cells)
UI_BIND(EventLoginTab, GetReward)
UI_BIND(EventRewardTabNewbie, m_tableView, m_cellTemplate)
UI_BIND(EventRewardTab7Days, Rewards)
UI_BIND(EventRewardTabWeek, Rewards)

void RewardNewbieCell::Show(int32_t index, const tables::IntLists& rewards, bool canTake,
                            bool taken, bool gone) {
  Index = index;
  // A cell without rewards can never be taken, whatever the page says.
  can_take_ = canTake && !rewards.empty();
  ObjContent->SetActive(!rewards.empty());
  ObjContent->Get<ui::CanvasGroup>()->alpha = gone ? 0.5f : 1.0f;
  TakenOverlay->SetActive(taken);
  frame->SetActive(can_take_);
  take->SetActive(can_take_);
  state->SetShown(!can_take_ && !rewards.empty());
  // Taken goes before gone, and what is neither is still to come.
  state->SetText(taken ? texts::Taken() : gone ? texts::DayGone() : texts::DayToCome());
  number->SetText(fmt::format("{}", index + 1));
  // The lines below read the first reward, which an empty set doesn't have.
  if (rewards.empty()) return;
  const RewardTuple gift{rewards[0].begin(), rewards[0].size()};
  Gift->ShowGift(gift);
  NameOnHold::Set(*this, UIHelper::NameAndUse(gift));
  if (!whose) return;
  const int32_t hero = UIHelper::HeroOnCards(gift);
  whose->SetShown(hero > 0);
  whose->SetText(hero > 0 ? GameAssets::NameOf<tables::HeroInfo>(hero) : "");
}

// Must follow Show, which decides whether the state is seen; a running countdown takes its place.
// Pages pass 0 for no countdown.
void RewardNewbieCell::ShowWhen(int64_t opensAt) {
  opens->SetEnd(opensAt);
  if (opens->Left() > 0) state->SetShown(false);
}

void EventLoginTab::ShowCell(RewardNewbieCell& cell, int32_t index, bool canTake, bool taken,
                             bool gone) const {
  cell.Show(index, RewardSet(static_cast<size_t>(index)), canTake, taken, gone);
}

void EventLoginTab::GetReward(RewardNewbieCell& cell) {
  if (cell.CanTake()) return Take(cell.Index);
  const tables::IntLists rewards = RewardSet(static_cast<size_t>(cell.Index));
  if (!rewards.empty()) ShowEquip(rewards[0]);
}

// --- The newcomer's chain ---

void EventRewardTabNewbie::OnCreated() {
  rows_.Bind(*m_tableView, *m_cellTemplate, [this](RewardNewbieRow& row, int32_t first) {
    const auto& event = Data<models::EventNewBie>();
    const int64_t opens = EventTime(event.NextOpenGift());
    const bool open = ServerNow() >= opens;
    for (int32_t i = 0; i < row.Cells.Count(); ++i) {
      const int32_t gift = first + i;
      // Gifts below GiftIndex are taken, the one at GiftIndex can be taken once its time has come,
      // and later ones wait.
      ShowCell(*row.Cells[i], gift, open && gift == event.GiftIndex(), gift < event.GiftIndex());
      row.Cells[i]->ShowWhen(gift == event.GiftIndex() ? opens : 0);
      // Replaces the text that Show has set. Gifts count from 0 but are numbered from 1, so gift 4
      // bears the number 5 and its text names 4, the one before it.
      if (gift > event.GiftIndex()) row.Cells[i]->state->SetText(texts::AfterGift(gift));
    }
  });
}

void EventRewardTabNewbie::Refresh() {
  CountTo(EventTime(Data<models::EventNewBie>().NextOpenGift()));
  std::vector<int32_t> firsts;
  const auto gifts = static_cast<int32_t>(Info().Rewards.size());
  // Steps by the cells of a row, of which the template needs at least one for the loop to end.
  // With 7 gifts and 3 cells the rows start at 0, 3 and 6; the last two cells find no reward set
  // and hide their content.
  for (int32_t gift = 0; gift < gifts; gift += m_cellTemplate->Cells.Count()) {
    firsts.push_back(gift);
  }
  rows_.Show(std::move(firsts), true);
}

// --- Days ---

void EventRewardTab7Days::Refresh() {
  enum State { kClaimable = 1, kClaimed = 2 };
  const auto& event = Data<models::Event7Days>();
  for (int32_t day = 0; day < Rewards.Count(); ++day) {
    // The states of the days lie side by side from KEY_DAY_1, so day 2 is two fields further.
    // Values other than the two named show a day to come.
    const int32_t state = event[size_t{models::Event7Days::KEY_DAY_1} + static_cast<size_t>(day)];
    ShowCell(*Rewards[day], day, state == kClaimable, state == kClaimed);
  }
  CountTo(EventTime(event.NextOpenGift()));
}

void EventRewardTab7Days::Take(int32_t day) const {
  // The server is asked by the field's index, while the logged name counts days from 0.
  Claim({models::Event7Days::KEY_DAY_1 + day}, {fmt::format("login_reward_day_{}", day)});
}

void EventRewardTabWeek::Refresh() {
  constexpr int64_t kDay = 86400;
  // NameOfDay knows no time zones, so the shift is added here.
  const int64_t today = ServerNow() + server_clock::TimeZoneShiftSeconds;
  const auto& event = Data<models::EventWeek>();
  for (int32_t day = 0; day < Rewards.Count(); ++day) {
    // The event tells just of today's gift, so earlier days appear as gone even if they were
    // taken.
    const bool open = day == event.DayOfWeek();
    ShowCell(*Rewards[day], day, open && event.TodayGot() == 0, open && event.TodayGot() == 1,
             day < event.DayOfWeek());
    // Has to come after ShowCell, which writes a plain number there. If today is day 3, day 1 is
    // named from the time two days ago.
    Rewards[day]->number->SetText(NameOfDay(today + (day - event.DayOfWeek()) * kDay));
  }
}
