#include "wars/arena/arena_tab_register.h"

#include "calls/arena.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/arena.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "texts/wars.h"
#include "wars/arena/arena_fights.h"
#include "wars/arena/arena_ui.h"

UI_BIND(ArenaTabRegister, tabStrip, registerStatus, forcesName, numOfRegister, closes, next,
        btnRegister, objNotifyForce, m_tableView, m_cellTemplate, playerRank, Register, SetupForces,
        OnTabChanged)

namespace {

// Where the player stands, and until when; 0 when nothing comes by itself.
struct Status {
  const ClientText<0>& text;
  int64_t until = 0;
};

Status StatusNow() {
  using namespace DataHelper;
  const models::ArenaSession& session = ArenaNow();
  const int64_t now = ServerNow();
  if (RunningRound(session) < 0) return {texts::ArenaOver};
  if (OwnArena().DailyRegistered()) {
    if (now < ArenaGroupsOpen(session)) return {texts::ArenaGroupsSoon, ArenaGroupsOpen(session)};
    if (now < ArenaGroupsClose(session)) return {texts::ArenaGroupsNow, ArenaGroupsClose(session)};
    return {texts::ArenaRegistered};
  }
  if (Player().Game().Level() <= kTooLowForArena) return {texts::ArenaLevelLow};
  const int64_t closes = ArenaRegistrationCloses(session);
  if (now < closes) return {texts::ArenaOpen, closes};
  return {texts::ArenaClosed, StopTimeOfRound(session, 1)};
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
  const Status status = StatusNow();
  until_ = status.until;
  registerStatus->SetText(status.text());
  closes->SetEnd(until_);
  btnRegister->SetEnableButton(&status.text == &texts::ArenaOpen);
  const int64_t opens = DataHelper::NextArenaOpens(ArenaNow());
  next->SetShown(opens > 0 && ServerNow() >= DataHelper::ArenaRegistrationCloses(ArenaNow()));
  next->SetText(texts::ArenaNext(UIHelper::LocalHour(opens)));
}

void ArenaTabRegister::RefreshNumRegistered() {
  numOfRegister->SetText(StringHelper::FormatNumberDecimal(ArenaNow().NumOfRegister()));
}

void ArenaTabRegister::RefreshForces() {
  const bool may_fight = Player().Game().Level() > DataHelper::kTooLowForArena;
  objNotifyForce->SetActive(may_fight && DataHelper::CheckNotifyForces(OwnArena().Force()) != 0);
  forcesName->SetText(ForcesAction());
}

void ArenaTabRegister::Register() {
  if (DataHelper::CheckNotifyForces(OwnArena().Force()) >= 0) {
    return NET_ArenaRegister(WhileAlive(this, [this](bool success) {
      RefreshStatus();
      GetObject().GetAbove<ArenaUI>()->RefreshClock();  // before a question covers both
      if (success) OfferStronger(*this, [this] { OfferSoldiers(*this); });
    }));
  }
  Ask({.title = texts::Register(), .message = texts::WarNeedsForce(), .yes = texts::ArrangeForce()},
      WhileAlive(this, [this] { SetupForces(); }));
}

void ArenaTabRegister::SetupForces() {
  SetupActivityFormationUI::Open(*this);
}

void ArenaTabRegister::SendForce(const ForceData& force, OnSuccess sent) {
  NET_ArenaSetupForce(force, WhileAlive(this, [this, sent](bool success) {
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

void ArenaTabRegister::RefreshLeaderboard() {
  topPlayers.Keep(0, LinesOf(ArenaNow().TopChampion()));
  topPlayers.Show(0, true);
}

void ArenaTabRegister::RefreshPlayerRank() {
  const models::Index& player = Player().Index();
  playerRank->Show(-1, player.Warlord(), player.UserName(), player.UserId(),
                   OwnArena().ChampionCount());
}

// --- Tabs ---

void ArenaTabRegister::OnTabChanged(int tab) {
  if (tab == kRegister) RefreshRegister();
  if (tab != kLeaderboard) return;
  RefreshLeaderboard();
  RefreshPlayerRank();
}

void ArenaTabRegister::OnSwitch(bool active) {
  if (!active) return;
  ModelWatch::On(*this).Watch(
      [](PlayerModel&) { return ModelWatch::Objects{&ArenaNow(), &OwnArena()}; },
      [this] {
        if (tabStrip->Current() >= 0) OnTabChanged(tabStrip->Current());
      });
}

void ArenaTabRegister::Clean() {
  topPlayers.cache->clear();
}

void ArenaTabRegister::OnUISecond() {
  if (tabStrip->Current() == kRegister && until_ > 0 && ServerNow() >= until_) RefreshStatus();
}
