/*
 * Holds the gathering's pages together and keeps the open one up to date. Show picks the first
 * tab, then Follow watches the player's data, the event and its live session, and a change in them
 * leads to Refresh. Refresh closes the window when the event is over, and otherwise redraws the
 * current page alone; a page that was hidden draws itself when it is switched to. After the
 * connection has been rejoined, the data is fetched and the watch set up again.
 */
#include "events/chieuhien/chieu_hien_event_ui.h"

#include "data/live/chieu_hien.h"
#include "data/player/player.h"
#include "data/rules/events.h"
#include "events/chieuhien/gathering.h"
#include "events/festival_parts.h"
#include "framework/kit/model_watch.h"
#include "models/activity.h"
#include "models/boss.h"
#include "models/events.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "session/connection.h"
#include "session/requests/account.h"
#include "session/requests/events.h"

UI_BIND(ChieuHienEventUI, tabs, tabContents, objBackgroundFull, objNotifyChest, OnTabChanged, Close)

void ChieuHienEventUI::Show() {
  // The tab is chosen before the watch starts, because Refresh asks the strip for the current one.
  tabs->Show(IDX_EVENT);
  Follow();
  if (Connection* line = Connection::Find()) line->rejoined.Add(this, [this] { FetchAgain(); });
}

// The server tells its news to those who have asked since they joined.
void ChieuHienEventUI::FetchAgain() {
  // Follows anew after a successful fetch, so that the watch is on the objects that are there now.
  // The reply may come after the window has gone, hence WhileAlive around a callback that uses
  // `this`.
  const auto follow = [this](bool success) {
    if (success) Follow();
  };
  NET_FetchChieuHien(0, WhileAlive(this, follow), true);
}

void ChieuHienEventUI::OnTabChanged(int tab) {
  objBackgroundFull->SetActive(tab != IDX_EVENT);
}

void ChieuHienEventUI::Follow() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        // Game holds the invitations and Activity what the errands have earned. The event is added
        // while it is active and the session once it exists, so the list can be shorter than four.
        ModelWatch::Objects watched{&player.Game(), &player.Activity()};
        if (!events::IsEventDeactived(events::kChieuHien)) watched.push_back(&gathering::Event());
        if (live::ChieuHienSession(player)) watched.push_back(live::ChieuHienSession(player).Get());
        return watched;
      },
      [this] { Refresh(); });
}

void ChieuHienEventUI::Refresh() {
  if (CloseIfOver(*this, events::kChieuHien)) return;
  objNotifyChest->SetActive(gathering::CanOpenChest());
  // The shop page is a plain UIGroup without Refresh; the cast then gives null and the page is
  // left alone.
  if (auto* tab = dynamic_cast<ChieuHienTab*>(tabContents[tabs->Current()].Get())) tab->Refresh();
}

void ChieuHienEventUI::OnUIRemoved() {
  for (const Ref<UIGroup> tab : tabContents) {
    // A tab may have no content, so empty entries are passed over.
    if (tab) tab->Clean();
  }
  NET_ListenUISync(LiveScreen::ChieuHien, false);
}
