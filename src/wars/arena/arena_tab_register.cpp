/*
 * Runs the arena's registration page: a state line with its button, the number of entrants, a mark
 * about the player's army, and the list of champions. OnSwitch starts a watch on the shared arena
 * data and the player's own, and its news goes to Refresh, which redraws only the tab now open.
 * OnUISecond handles the one change that comes from the clock and not from the data. For the
 * army's setup screen this object is the data source.
 */
#include "wars/arena/arena_tab_register.h"

#include "calls/arena.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/arena.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "texts/wars.h"
#include "wars/arena/arena_fights.h"

UI_BIND(ArenaTabRegister, tabStrip, registerStatus, numOfRegister, btnRegister, objNotifyForce,
        m_tableView, m_cellTemplate, playerRank, Register, SetupForces, OnTabChanged)

namespace {

bool IsTimeUp() {
  return ServerNow() >= DataHelper::ArenaRegistrationCloses(ArenaNow());
}

// The order decides. Without a running round the arena counts as over even for a registered
// player, and a registered player still reads as registered once the time is up.
const ClientText<0>& StatusNow() {
  if (DataHelper::RunningRound(ArenaNow()) < 0) return texts::ArenaOver;
  if (OwnArena().DailyRegistered()) return texts::ArenaRegistered;
  if (Player().Game().Level() <= DataHelper::kTooLowForArena) return texts::ArenaLevelLow;
  return IsTimeUp() ? texts::ArenaClosed : texts::ArenaOpen;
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
  RefreshStatus();
  RefreshNumRegistered();
  RefreshForces();
}

void ArenaTabRegister::RefreshStatus() {
  const ClientText<0>& status = StatusNow();
  // Remembers what this drawing was based on, so that OnUISecond redraws when the time runs out
  // and not every second.
  timeupForRegister = IsTimeUp();
  registerStatus->SetText(status());
  // Compares addresses, not wording: the button works only for the object ArenaOpen itself, so
  // StatusNow has to return a reference and not a copy.
  btnRegister->SetEnableButton(&status == &texts::ArenaOpen);
}

void ArenaTabRegister::RefreshNumRegistered() {
  numOfRegister->SetText(StringHelper::FormatNumberDecimal(ArenaNow().NumOfRegister()));
}

void ArenaTabRegister::RefreshForces() {
  const bool may_fight = Player().Game().Level() > DataHelper::kTooLowForArena;
  // Any result but 0 shows the mark, while Register turns back only a negative one. With 1 the
  // player sees the mark and can still enter.
  objNotifyForce->SetActive(may_fight && DataHelper::CheckNotifyForces(OwnArena().Force()) != 0);
}

void ArenaTabRegister::Register() {
  if (DataHelper::CheckNotifyForces(OwnArena().Force()) >= 0) {
    // The success flag is ignored because StatusNow reads the state afresh either way.
    return NET_ArenaRegister(WhileAlive(this, [this](bool) { RefreshStatus(); }));
  }
  Ask({.title = texts::Register(), .message = texts::WarNeedsForce(), .yes = texts::ArrangeForce()},
      WhileAlive(this, [this] { SetupForces(); }));
}

void ArenaTabRegister::SetupForces() {
  SetupActivityFormationUI::Open(*this);
}

void ArenaTabRegister::SendForce(const ForceData& force, OnSuccess sent) {
  NET_ArenaSetupForce(force, WhileAlive(this, [this, sent](bool success) {
                        // The mark is redrawn before the caller hears of the success. A failure is
                        // passed on too, but leaves the mark as it was.
                        if (success) RefreshForces();
                        sent(success);
                      }));
}

std::string ArenaTabRegister::ForceTitle() {
  return texts::ArenaForce();
}

int32_t ArenaTabRegister::Power() {
  return OwnArena().Power();
}
const DataHelper::Force& ArenaTabRegister::GetForcesData() {
  return OwnArena().Force();
}

// --- Champions ---

// News leaves whoever reads the list where he is.
void ArenaTabRegister::RefreshLeaderboard() {
  topPlayers.Keep(0, LinesOf(ArenaNow().TopChampion()));
  m_tableView->ReloadVisible();
  RefreshPlayerRank();
}

void ArenaTabRegister::RefreshPlayerRank() {
  const models::Index& player = Player().Index();
  // A rank of -1 hides the badge and writes "--", so the player's own cell shows his count without
  // a place.
  playerRank->Show(-1, player.Warlord(), player.UserName(), player.UserId(),
                   OwnArena().ChampionCount());
}

// --- Tabs ---

void ArenaTabRegister::OnTabChanged(int tab) {
  if (tab == kLeaderboard) topPlayers.Show(0);  // from the top
  Refresh();
}

// Rules and prizes match neither test, so news changes nothing while one of them is open.
void ArenaTabRegister::Refresh() {
  if (tabStrip->Current() == kRegister) RefreshRegister();
  if (tabStrip->Current() == kLeaderboard) RefreshLeaderboard();
}

void ArenaTabRegister::OnSwitch(bool active) {
  if (!active) return;
  ModelWatch::On(*this).Watch(
      [](PlayerState&) { return ModelWatch::Objects{&ArenaNow(), &OwnArena()}; },
      [this] { Refresh(); });
}

void ArenaTabRegister::Clean() {
  topPlayers.cache->clear();
}

void ArenaTabRegister::OnUISecond() {
  if (tabStrip->Current() == kRegister && IsTimeUp() != timeupForRegister) RefreshStatus();
}
