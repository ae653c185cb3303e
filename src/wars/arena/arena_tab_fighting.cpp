/*
 * Leads through the phases of the tournament: groups, knockout rounds and result. `latestRoundId`
 * is the running round and `selectedRoundId` the one looked at, 0 for groups and result. A chosen
 * phase goes through OnTabChanged to one of three groups and then to RefreshCurrentRound, which
 * rebuilds the warriors and the duels. Each second the running round is worked out again, and the
 * duels are redrawn only when the round or the right to vote changes. Votes and cheers ask first
 * and then send a request.
 */
#include "wars/arena/arena_tab_fighting.h"

#include <algorithm>

#include "calls/arena.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/arena.h"
#include "data/rules/resources.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/ui/toggle.h"
#include "texts/common.h"
#include "texts/wars.h"
#include "wars/arena/arena_duel_report_ui.h"
#include "wars/arena/arena_fights.h"

UI_BIND(ArenaPhase, round, timer, bonusMorale)
UI_BIND(ArenaTabFighting, phases, tabGroupStage, tabRound, tabResult, m_tableView, m_cellTemplate,
        lastDuels, yard, OnTabChanged, VoteA, VoteB, ActivateMorale, ShowBattleReports)

// --- One phase ---

void ArenaPhase::SetOpen(bool open) {
  GetObject().Get<GrayscaleButton>()->SetEnableButton(open);
}
bool ArenaPhase::IsChosen() const {
  return GetObject().Get<ui::Toggle>()->IsOn();
}
void ArenaPhase::Choose() {
  GetObject().Get<ui::Toggle>()->SetOn(true);
}

// --- The way through them ---

void ArenaTabFighting::OnCreated() {
  // The row looks up its warriors while it is drawn, so `listWarriors` must be filled before the
  // duels are shown.
  duels_.Bind(*m_tableView, *m_cellTemplate, [this](ArenaDuelRow& row, const Duel& duel) {
    row.Show(*duel, Find(duel->TeamA()), Find(duel->TeamB()),
             {selectedRoundId, latestRoundId, IsVoteTimeUp(ServerNow())});
  });
}

// Speaks of the selected round, not the running one. At the very second of the stop one may still
// vote.
bool ArenaTabFighting::IsVoteTimeUp(int64_t at) const {
  return DataHelper::StopVoteTimeOfRound(ArenaNow(), selectedRoundId) < at;
}

// Null if the id isn't in the list. The list is rebuilt by each RefreshCurrentRound, so don't keep
// the result.
const models::Warrior* ArenaTabFighting::Find(const std::string& id) const {
  const auto found = listWarriors.find(id);
  return found == listWarriors.end() ? nullptr : found->second.Get();
}

void ArenaTabFighting::ShowLatestResult() {
  arenaSessionId = ArenaNow().Id();
  // This sets `latestRoundId`, by which the loop below finds the phase to open.
  RefreshRunningRoundTimer();
  for (const Ref<ArenaPhase> phase : phases) {
    if (phase->round != latestRoundId) continue;
    // A phase that is already on wouldn't change by being chosen, so its tab is refreshed
    // directly.
    phase->IsChosen() ? OnTabChanged(*phase) : phase->Choose();
  }
}

void ArenaTabFighting::RefreshRunningRoundTimer() {
  const models::ArenaSession& session = ArenaNow();
  const int64_t now = ServerNow();
  const int32_t running = DataHelper::RunningRound(session);
  const bool goes_on = running != latestRoundId;
  latestRoundId = running;
  if (goes_on) RefreshRoundsStatus();
  // Compares the last tick with this one, so the duels are redrawn once when voting ends: with a
  // stop at 1000, the tick at 1001 sees false become true. `preServerTime` may therefore be
  // renewed only afterwards.
  const bool vote_changes = IsVoteTimeUp(preServerTime) != IsVoteTimeUp(now);
  if (selectedRoundId >= 1 && (goes_on || vote_changes)) RefreshCurrentRound(false);
  preServerTime = now;

  int64_t left = DataHelper::StopTimeOfRound(session, latestRoundId) - now;
  if (latestRoundId == ArenaPhase::kGroups) {
    const bool begun = now >= DataHelper::ArenaGroupsOpen(session);
    // Before the groups open there is nothing to count down, and 0 hides the timer.
    left = begun ? DataHelper::ArenaGroupsClose(session) - now : 0;
  }
  for (const Ref<ArenaPhase> phase : phases) {
    const bool counts = phase->round == latestRoundId && latestRoundId >= 0 && left > 0;
    phase->timer->SetShown(counts);
    if (counts) phase->timer->SetText(texts::ArenaPhaseEnds(UIHelper::RunningTimer(left)));
  }
}

// Rounds that were drawn can be looked at; the result, once there is one.
void ArenaTabFighting::RefreshRoundsStatus() {
  const bool over = latestRoundId < 0;
  for (const Ref<ArenaPhase> phase : phases) {
    // Rounds count down, so with round 8 running 16 and 8 are open and 4 is closed. The result has
    // a negative number and opens only when the tournament is over.
    const bool drawn = latestRoundId >= 1 && phase->round >= latestRoundId;
    phase->SetOpen(phase->round == ArenaPhase::kGroups || over || drawn);
  }
  RefreshMoraleBadges();
}

void ArenaTabFighting::RefreshMoraleBadges() {
  for (const Ref<ArenaPhase> phase : phases) {
    // The badge is on the running round and on the one looked at, so it must be refreshed when
    // either changes.
    const bool seen = phase->round == latestRoundId || phase->round == selectedRoundId;
    phase->bonusMorale->SetActive(phase->round >= 1 && seen);
  }
}

// `activeGroup` remembers the choice, so that OnSwitch can return to it when the player comes
// back.
void ArenaTabFighting::OnTabChanged(const ArenaPhase& phase) {
  const bool groups = phase.round == ArenaPhase::kGroups, result = phase.round < 0;
  activeGroup = tabRound;
  if (groups) activeGroup = tabGroupStage.Get();
  if (result) activeGroup = tabResult.Get();
  tabRound->Switch(!groups && !result);
  tabGroupStage->Switch(groups);
  tabResult->Switch(result);
  RefreshRound(groups || result ? 0 : phase.round);
  // Comes after RefreshRound, which has just rebuilt the `listWarriors` passed here.
  if (result) tabResult->Show(ArenaNow(), listWarriors, OwnArena());
}

// --- Duels ---

void ArenaTabFighting::RefreshRound(int32_t round) {
  selectedRoundId = round;
  RefreshCurrentRound(true);
}

// `reload` is true when a phase was chosen, and false when only the data of the shown round
// changed.
void ArenaTabFighting::RefreshCurrentRound(bool reload) {
  listWarriors.clear();
  for (const models::Warrior& warrior : ArenaNow().ListWarrior()) {
    listWarriors.emplace(warrior.UserId(), warrior);
  }
  const auto* round = DataHelper::GetRound(ArenaNow(), selectedRoundId);
  const std::vector<Duel> drawn = round == nullptr ? std::vector<Duel>() : round->CopyValues();
  // With two duels or fewer the rows are made from `lastDuels`, if the view has it. The yard is
  // shown for a single duel.
  duels_.SetSample(lastDuels && drawn.size() <= 2 ? *lastDuels : *m_cellTemplate);
  duels_.Show(drawn, !reload);
  if (yard) yard->SetActive(drawn.size() == 1);
  RefreshMoraleBadges();
}

void ArenaTabFighting::VoteA(ArenaDuelRow& duelRow) {
  const Duel& duel = duels_.Of(duelRow);
  Vote(*duel, duel->TeamA());
}
void ArenaTabFighting::VoteB(ArenaDuelRow& duelRow) {
  const Duel& duel = duels_.Of(duelRow);
  Vote(*duel, duel->TeamB());
}

// The checks go from the general to the particular, and the first that fails gives the message. An
// earlier vote for this warrior is looked for before CanVote, so the player reads that it holds
// and not that his votes are spent. An unknown warrior ends it without a word.
void ArenaTabFighting::Vote(const models::ArenaDuel& duel, const std::string& warriorId) {
  constexpr int32_t kCost = 25;
  const PlayerState& player = Player();
  if (player.Game().Level() < DataHelper::kLevelToVote) {
    return ShowMessage(texts::VoteTitle(), texts::VoteLevelLow());
  }
  const models::Warrior* warrior = Find(warriorId);
  if (warrior != nullptr && DataHelper::FindVotedRound(warriorId, player) > 0) {
    return ShowMessage(texts::VoteTitle(), texts::VoteHolds(warrior->UserName()));
  }
  if (warrior == nullptr) return;
  if (!DataHelper::CanVote(warriorId, player)) {
    return ShowMessage(texts::VoteTitle(), texts::VotesSpent(DataHelper::kVotesADay));
  }
  // The first vote of the day is free, each later one costs 25.
  const int32_t cost = player.Battle().Arena().DailyVoteCount() == 0 ? 0 : kCost;
  AskThenRequest(
      {.title = texts::VoteTitle(),
       .message = texts::VoteQuestion(warrior->UserName()),
       .yes = texts::VoteTitle(),
       .cost = cost,
       .resource = resource::kArenaCoins,
       .request = [warriorId, cost, round = selectedRoundId, id = duel.Id()](auto answered) {
         NET_ArenaVote(warriorId, round, id, cost, answered);
       }});
}

void ArenaTabFighting::ActivateMorale(ArenaDuelRow& duelRow) {
  const Duel& duel = duels_.Of(duelRow);
  // An empty id means that a side has no warrior yet, and then there is no duel to cheer in.
  if (duel->TeamA().empty() || duel->TeamB().empty()) {
    return ShowMessage(texts::Notice(), texts::DuelNotDrawn());
  }
  AskThenRequest({.title = texts::Notice(),
                  .message = texts::EncourageQuestion(DataHelper::WarriorsOfRound(latestRoundId)),
                  .yes = texts::Encourage(),
                  .request = [round = selectedRoundId, id = duel->Id()](auto answered) {
                    NET_ArenaActiveMorale(Player().Index().UserId(), round, id,
                                          std::move(answered));
                  }});
}

void ArenaTabFighting::ShowBattleReports(ArenaDuelRow& duelRow) {
  const Duel& duel = duels_.Of(duelRow);
  const models::Warrior *a = Find(duel->TeamA()), *b = Find(duel->TeamB());
  // The row hides its reports button in the same case, as both names are needed for the titles.
  if (a == nullptr || b == nullptr) return;
  OpenScreen<ArenaDuelReportUI>(duel->Id(), a->UserName(), b->UserName());
}

// --- Its life ---

void ArenaTabFighting::OnSwitch(bool active) {
  if (active) {
    ModelWatch::On(*this).Watch(
        [](PlayerState&) { return ModelWatch::Objects{&ArenaNow(), &OwnArena()}; },
        [this] {
          if (ArenaNow().Id() != arenaSessionId) return ShowLatestResult();
          RefreshCurrentRound(false);
        });
  }
  if (activeGroup) {
    activeGroup->OnSwitch(active);
  } else if (active) {
    ShowLatestResult();
  }
}

void ArenaTabFighting::Clean() {
  tabGroupStage->Clean();
  duels_.Show({});
  listWarriors.clear();
  // Without an active group the next OnSwitch starts as on a first visit.
  activeGroup = nullptr;
  selectedRoundId = arenaSessionId = 0;
  latestRoundId = kUnknown;
}

void ArenaTabFighting::OnUISecond() {
  // Once the tournament is over the number is negative and there is nothing more to count. The
  // group stage gets its tick from here, and only while it is the active group.
  if (latestRoundId >= 0) RefreshRunningRoundTimer();
  if (activeGroup == Ref<UIGroup>(tabGroupStage.Get())) tabGroupStage->OnUISecond();
}
