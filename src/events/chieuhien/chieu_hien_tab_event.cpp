/*
 * Shows the page where invitations are spent on draws: the hero on offer, the prices, the possible
 * gifts and the ranking of callers. OnCreated sets up the ranking list once, and Refresh fills
 * everything from the live session and the player's data. A draw changes nothing on the page
 * itself; the new numbers arrive through the window's watch, which calls Refresh.
 */
#include "events/chieuhien/chieu_hien_tab_event.h"

#include "calls/events.h"
#include "data/player/player.h"
#include "data/rules/events.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "events/chieuhien/chieu_hien_card_calendar_ui.h"
#include "events/chieuhien/gathering.h"
#include "events/festival_parts.h"
#include "framework/dialogs.h"
#include "messages/events.h"
#include "models/arena.h"
#include "models/boss.h"
#include "models/events.h"
#include "models/player.h"
#include "platform/core/object.h"

UI_BIND(ChieuHienTopCell, content)
UI_BIND(ChieuHienTabEvent, timer, heroGoalCardText, heroGoalCardImage, itemCard, costx1, costx10,
        gifts, m_tableView, m_cellTemplate, myInfo, Chieux1, Chieux10, ShowCalendar)

static constexpr int32_t kMostCalls = 0;  // the one ranking

void ChieuHienTabEvent::OnCreated() {
  // The player is recognised by user id, which is how the list can find the rank that `myInfo`
  // shows.
  ranking_.own = [](const models::TopRecord& record) {
    return record.UserId() == Player().Index().UserId();
  };
  ranking_.Bind(*m_tableView);
  ranking_.Add(kMostCalls, *m_cellTemplate,
               [](ChieuHienTopCell& row, const models::TopRecord& record, auto place) {
                 row.content->Show(place.rank, record.WarlordId(), record.UserName(),
                                   record.UserId(), record.Power());
               });
}

void ChieuHienTabEvent::Refresh() {
  const models::ChieuHienSession& session = gathering::Session();
  // Read once, so that the stock and both prices are drawn against the same number of invitations.
  const int32_t invitations = Player().Game().ChieuHienCard();
  // The calendar reckons its dates from this same moment, so the end of the countdown and the next
  // date belong together.
  timer->SetEnd(events::EventTime(gathering::Event().ExpiredAt()));
  itemCard->ShowResource(resource::kInvitations, invitations);
  costx1->ShowResourceCost(resource::kInvitations, session.PriceChieuX1(), invitations);
  costx10->ShowResourceCost(resource::kInvitations, session.PriceChieuX10(), invitations);
  gifts->Show(session.Rewards());
  const int32_t hero = gathering::HeroOnOffer();
  heroGoalCardText->SetText(HeroAndLand(hero));
  heroGoalCardImage->SetSprite(GameAssets::GetHeroImage(hero));
  ShowRanking();
}

void ChieuHienTabEvent::ShowRanking() {
  // The records must be stored before the list is shown, and OwnRank is asked after that so that
  // it fits the records just kept.
  ranking_.Keep(kMostCalls, LinesOf(gathering::Session().TopList()));
  ranking_.Show(kMostCalls);
  const models::Index& player = Player().Index();
  // The last argument is the score: the player's own line gives the number of draws where the
  // lines of the list give the record's Power.
  myInfo->Show(ranking_.OwnRank(), player.Warlord(), player.UserName(), player.UserId(),
               gathering::Event().NumOfDidChieuHien());
}

// Both buttons end here with 1 or 10. The callback captures nothing of the page, so it doesn't
// matter whether that is still open when the reply comes; without success no rewards are shown.
void ChieuHienTabEvent::Call(int32_t count) {
  NET_ChieuHien(count, [](const auto& reply) {
    if (reply->Success()) ShowRewards(reply->Reward);
  });
}

void ChieuHienTabEvent::ShowCalendar() {
  ChieuHienCardCalendarUI::Open();
}
