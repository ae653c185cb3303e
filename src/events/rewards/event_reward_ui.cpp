/*
 * Lists the events of a group and shows the page of the chosen one. EventsOf picks the ids,
 * events_ draws them and selected_ holds the chosen row, which ShowSelected turns into an event
 * whose page redraws itself. Tab changes, touched cells, changes in the watched models and a
 * page's finished countdown all lead there. Pages are made on first use and kept in tabs_, so
 * events with the same template share one.
 */
#include "events/rewards/event_reward_ui.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/rules/events.h"
#include "data/rules/offers.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/windows.h"
#include "models/activity.h"
#include "models/city.h"
#include "models/player.h"
#include "platform/core/guard.h"
#include "platform/core/object.h"
#include "platform/view/templates.h"
#include "tables/events.h"

UI_BIND(EventRewardCell, background, eventName, objNotify)
UI_BIND(EventRewardUI, groups, groupDots, EventName, PopularRibbon, RootEventTabContent, empty,
        m_tableView, m_cellTemplate, OnTabChanged, SelectEventCell)

namespace {

// The order matters: these values are compared with the Group column of the table and also index
// the tabs, their dots and kToClaim.
enum Group { kRewards, kPaid, kSpecial, kMonthly };

// What the dots of the tabs tell of.
constexpr bool (*kToClaim[])(const PlayerState& player) = {
    events::IsNotifyGetRewardEvents, events::IsNotifyGetPaidEvents,
    events::IsNotifyGetSpecialEvents, events::IsNotifyGetMonthlyEvents};

// The server may know events that this client has no page for.
bool HasPage(int32_t eventId) {
  static std::map<std::string, bool> known;
  // Keyed by page and not by event, so a template is prepared once however many events use it. A
  // new entry starts as false and gets its answer on the next line; a failure is remembered too.
  const auto [screen, is_new] = known.try_emplace(events::PageOf(eventId));
  if (is_new) screen->second = view::Prepare("UI/" + screen->first);
  return screen->second;
}

std::vector<int32_t> EventsOf(int group) {
  std::vector<const tables::EventInfo*> events;
  for (const tables::EventInfo& event : tables::EventInfo::mapInfo) {
    const bool listed = event.HideInEventList <= 0 && event.Group == group;
    if (listed && !events::IsEventDeactived(event.id) && HasPage(event.id)) {
      events.push_back(&event);
    }
  }
  // The negated priority puts higher ones first, and equal ones go by rising id. Priorities 5 and
  // 2 become -5 and -2, so the 5 leads.
  std::ranges::sort(events, {}, [](const tables::EventInfo* event) {
    return std::pair(-event->Priority, event->id);
  });
  std::vector<int32_t> ids;
  ids.reserve(events.size());
  for (const tables::EventInfo* event : events) ids.push_back(event->id);
  return ids;
}

const bool kWindow = RegisterWindow("EventRewardUI", [](int64_t eventId) {
  OpenScreen<EventRewardUI>(static_cast<int32_t>(eventId));
});

}  // namespace

void EventRewardCell::Show(int32_t eventId, bool selected, bool notify) {
  const GameAssets::Shared& look = GameAssets::Instance();
  background->SetSprite(selected ? "event_tab_on" : "event_tab_of");
  eventName->SetText(GameAssets::NameOf<tables::EventInfo>(eventId));
  eventName->SetColor(selected ? look.EventColorTabOn : look.EventColorTabOff);
  objNotify->SetActive(notify);
}

void EventRewardUI::OnCreated() {
  events_.Bind(
      *m_tableView, *m_cellTemplate,
      [this](EventRewardCell& cell, int32_t eventId, int row) {
        // The highlight depends on selected_ at the time of drawing, so selected_ has to be set
        // before the list is redrawn.
        cell.Show(eventId, row == selected_, events::IsNotifyGetReward(eventId));
      },
      empty.Get());
}

void EventRewardUI::Show(int32_t eventId) {
  const auto* event = tables::EventInfo::mapInfo.Find(eventId);
  // An unknown event leads to the rewards, and a group outside the four tabs to the nearest of
  // them.
  groups->Show(event ? std::clamp<int32_t>(event->Group, kRewards, kMonthly) : kRewards);
  const auto events = events_.Shown();
  const auto row = std::ranges::find(events, eventId);
  if (row != events.end()) {
    selected_ = static_cast<int>(row - events.begin());
    m_tableView->ScrollToRow(selected_);
    ShowSelected();
  }
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Activity(), &player.Game(), &player.Castle()};
      },
      [this] { Refresh(); });
}

// --- The list ---

void EventRewardUI::OnTabChanged(int) {
  // ReloadEvents(false) leaves selected_ alone, so the first row is chosen here, before the list
  // is drawn.
  selected_ = 0;
  RefreshGroups();
  ReloadEvents(false);
  ShowSelected();
}

void EventRewardUI::ReloadEvents(bool keep) {
  // The chosen event is remembered by id before the list is replaced, as its row may move when
  // others come or go.
  const int32_t chosen = selected_ < events_.Count() ? events_.At(selected_) : 0;
  std::vector<int32_t> events = EventsOf(groups->Current());
  const auto same = std::ranges::find(events, chosen);
  // The one above takes the place of an event that is over.
  if (keep) {
    // If the event in row 3 is gone, row 2 is chosen; row 0 stays 0. Should that still lie past
    // the end of the new list, ShowSelected takes it as no event.
    selected_ =
        same != events.end() ? static_cast<int>(same - events.begin()) : std::max(0, selected_ - 1);
  }
  events_.Show(std::move(events), keep);
}

void EventRewardUI::SelectEventCell(EventRewardCell& cell) {
  selected_ = m_tableView->LineOf(cell);
  events_.Refresh();
  ShowSelected();
}

// Nobody looks for special and paid events while there are none.
void EventRewardUI::RefreshGroups() {
  for (const int group : {kPaid, kSpecial}) {
    const bool any = !EventsOf(group).empty();
    groups->tabs[group]->SetShown(any);
    // A hidden tab must not stay the current one, or the list would belong to a group the player
    // can't see.
    if (!any && groups->Current() == group) groups->Show(kRewards);
  }
  for (int i = 0; i < groupDots.Count(); ++i) groupDots[i]->SetActive(kToClaim[i](Player()));
}

void EventRewardUI::Refresh() {
  RefreshGroups();
  ReloadEvents(true);
  ShowSelected();
}

// --- The page ---

void EventRewardUI::ShowSelected() {
  const int32_t eventId = selected_ < events_.Count() ? events_.At(selected_) : 0;
  // The page is changed when the event differs, but redrawn every time, since the data of the same
  // event may have changed.
  if (eventId != shown_) TurnTo(eventId);
  if (!current_) return;
  // What the server tells of an event may be less than its page shows; else another's stays there.
  const bool drawn = Guarded("event page", [this] { current_->Refresh(); });
  current_->SetShown(drawn);
}

void EventRewardUI::TurnTo(int32_t eventId) {
  // Set even when no page can be made, so a failing event is not tried again until another has
  // been chosen.
  shown_ = eventId;
  if (current_) current_->Switch(false);
  current_ = nullptr;
  const auto* event = tables::EventInfo::mapInfo.Find(eventId);
  EventName->SetText(event ? GameAssets::GetLocalizeText(event->Name) : "");
  PopularRibbon->SetActive(event && event->Popular > 0);
  if (event == nullptr) return;
  current_ = GetTab(eventId);
  if (!current_) return;
  // A shared page still carries the id of its last event. It must get the new one before
  // ShowSelected calls Refresh, which reads its data through it.
  current_->ThisEvent = eventId;
  current_->Switch(true);
}

EventRewardTab* EventRewardUI::GetTab(int32_t eventId) {
  const std::string page = events::PageOf(eventId);
  // The reference points into the map, so filling it stores the page. If making it fails, the
  // entry stays empty and the next call tries again.
  Ref<EventRewardTab>& tab = tabs_[page];
  if (tab) return tab.Get();
  Object* made = view::Instantiate("UI/" + page, *RootEventTabContent);
  tab = made ? made->Get<EventRewardTab>() : nullptr;
  if (!tab) return nullptr;
  // Connected just once, when the page is made; doing it at each visit would pile up refreshes.
  tab->time_up.Add(this, [this] { Refresh(); });
  return tab.Get();
}
