#include "events/chieuhien/chieu_hien_event_ui.h"

#include "app/game_flow.h"
#include "app/requests/account.h"
#include "app/requests/events.h"
#include "events/chieuhien/gathering.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/kit/model_watch.h"
#include "framework/windows.h"
#include "models/activity.h"
#include "models/boss.h"
#include "models/events.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"

UI_BIND(ChieuHienEventUI, tabs, tabContents, objBackgroundFull, objNotifyChest, OnTabChanged, Close)

static const bool kWindow = RegisterWindow<ChieuHienEventUI>("ChieuHienEventUI");

void ChieuHienEventUI::Show(std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  tabs->Show(IDX_EVENT);
  Follow();
  if (GameFlow* game = GameFlow::Find()) game->Rejoined.Add(this, [this] { FetchAgain(); });
}

// The server tells its news to those who have asked since they joined.
void ChieuHienEventUI::FetchAgain() {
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
      [](PlayerModel& player) {
        ModelWatch::Objects watched{&player.Game(), &player.Activity(), &gathering::Event()};
        if (player.ChieuHienSession) watched.push_back(player.ChieuHienSession.Get());
        return watched;
      },
      [this] { Refresh(); });
}

void ChieuHienEventUI::Refresh() {
  objNotifyChest->SetActive(gathering::CanOpenChest());
  if (auto* tab = dynamic_cast<ChieuHienTab*>(tabContents[tabs->Current()].Get())) tab->Refresh();
}

void ChieuHienEventUI::OnUIRemoved() {
  for (const Ref<UIGroup> tab : tabContents) {
    if (tab) tab->Clean();
  }
  NET_ListenUISync(LiveScreen::ChieuHien, false);
}
