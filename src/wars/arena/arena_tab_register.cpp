#include "wars/arena/arena_tab_register.h"

#include "calls/arena.h"
#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "data/rules/arena.h"
#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "framework/string_helper.h"
#include "models/battle.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "wars/arena/arena_fights.h"

UI_BIND(ArenaTabRegister, tabStrip, registerStatus, numOfRegister, closes, btnRegister,
        objNotifyForce, leaderImage, m_tableView, m_cellTemplate, playerRank, Register, SetupForces,
        OnTabChanged)

namespace {

const models::Arena& Own() {
  return PlayerModel::Instance().Battle().Arena();
}

}  // namespace

void ArenaTabRegister::OnCreated() {
  topPlayers.Bind(*m_tableView);
  topPlayers.Add(0, *m_cellTemplate,
                 [](ArenaTopCell& cell, const models::TopRecord& champion, auto place) {
                   cell.Show(place.rank, champion);
                 });
}

// --- Registration ---

void ArenaTabRegister::RefreshRegister() {
  leaderImage->SetSprite(GameAssets::GetHeroImage(PlayerModel::Instance().Index().Warlord()));
  RefreshStatus();
  RefreshNumRegistered();
  RefreshForces();
}

void ArenaTabRegister::RefreshStatus() {
  constexpr int32_t kHighestTooLow = 5;
  const models::ArenaSession& session = ArenaNow();
  arenaSessionId = session.Id();
  statusVersion = Own().Version();
  const int64_t end = DataHelper::ArenaRegistrationCloses(session);
  const bool in_time = PlayerModel::ServerNow() < end;
  const ClientText<0>* status = in_time ? &texts::ArenaOpen : &texts::ArenaClosed;
  if (PlayerModel::Instance().Game().Level() <= kHighestTooLow) status = &texts::ArenaLevelLow;
  if (Own().DailyRegistered()) status = &texts::ArenaRegistered;
  if (DataHelper::RunningRound(session) < 0) status = &texts::ArenaOver;
  registerStatus->SetText((*status)());
  closes->SetEnd(status == &texts::ArenaOpen ? end : 0);
  btnRegister->SetEnableButton(status == &texts::ArenaOpen);
}

void ArenaTabRegister::RefreshNumRegistered() {
  numRegistered = ArenaNow().NumOfRegister();
  numOfRegister->SetText(StringHelper::FormatNumberDecimal(numRegistered));
}

void ArenaTabRegister::RefreshForces() {
  objNotifyForce->SetActive(DataHelper::CheckNotifyForces(Own().Force()) != 0);
}

void ArenaTabRegister::Register() {
  if (DataHelper::CheckNotifyForces(Own().Force()) >= 0) {
    return NET_ArenaRegister(WhileAlive(this, [this](bool) { RefreshStatus(); }));
  }
  GameUI::Instance().ShowMessageAction(
      texts::Register(), texts::WarNeedsForce(),
      [](MessageActionUI& dialog) {
        dialog.SetNameCancel(texts::Cancel());
        dialog.SetNameActions({texts::ArrangeForce()});
      },
      [tab = Ref(this)](MessageActionUI& dialog, int) {
        dialog.Cancel();
        if (tab) tab->SetupForces();
      });
}

void ArenaTabRegister::SetupForces() {
  GameUI::Instance().Open<SetupActivityFormationUI>(
      "UI/SetupActivityFormationUI",
      [tab = Ref(this)](SetupActivityFormationUI& setup, std::function<void()> close) {
        if (!tab) return close();
        const auto submit = [tab](const std::vector<ForceData>& forces, int index,
                                  const std::function<void(bool)>& onSuccess) {
          NET_ArenaSetupForce(forces[static_cast<size_t>(index)], [tab, onSuccess](bool success) {
            if (success && tab) tab->RefreshForces();
            onSuccess(success);
          });
        };
        setup.Show(*tab, submit, std::move(close));
      });
}

int32_t ArenaTabRegister::Power() {
  return Own().Power();
}
const DataHelper::Force& ArenaTabRegister::GetForcesData() {
  return Own().Force();
}
battle::Heroes ArenaTabRegister::GetListHeroes() {
  return PlayerModel::Instance().Heroes().Heroes_().Values();
}

// --- Champions ---

void ArenaTabRegister::RefreshLeaderboard() {
  arenaSessionVersion = ArenaNow().Version();
  topPlayers.Keep(0, LinesOf(ArenaNow().TopChampion()));
  topPlayers.Show(0, true);
}

void ArenaTabRegister::RefreshPlayerRank() {
  const models::Index& player = PlayerModel::Instance().Index();
  arenaDataVersion = Own().Version();
  playerRank->Show(-1, player.Warlord(), player.UserName(), player.UserId(), Own().ChampionCount());
}

// --- Tabs ---

void ArenaTabRegister::OnTabChanged(int tab) {
  if (tab == kRegister) RefreshRegister();
  if (tab != kLeaderboard) return;
  if (arenaSessionVersion != ArenaNow().Version()) RefreshLeaderboard();
  if (arenaDataVersion != Own().Version()) RefreshPlayerRank();
}

void ArenaTabRegister::OnSwitch(bool active) {
  if (active && tabStrip->Current() >= 0) OnTabChanged(tabStrip->Current());
}

void ArenaTabRegister::Clean() {
  topPlayers.cache->clear();
  arenaSessionId = 0;
  arenaSessionVersion = arenaDataVersion = -1;
  timeupForRegister = false;
}

void ArenaTabRegister::OnRefreshUI(UIController&) {
  if (tabStrip->Current() != kRegister) return;
  const models::ArenaSession& session = ArenaNow();
  if (session.Id() != arenaSessionId) {
    timeupForRegister = false;
    RefreshStatus();
    return RefreshNumRegistered();
  }
  if (!timeupForRegister &&
      PlayerModel::ServerNow() >= DataHelper::ArenaRegistrationCloses(session)) {
    timeupForRegister = true;
    return RefreshStatus();
  }
  // A new tournament is told first, and only then that he has yet to register for it.
  if (Own().Version() != statusVersion) RefreshStatus();
  if (session.NumOfRegister() != numRegistered) RefreshNumRegistered();
}
