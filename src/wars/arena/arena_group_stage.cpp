/*
 * Runs the tab of the arena's group stage, with the player's own standing and fights on one side
 * and the news of all fights on the other. OnSwitch fills both and then watches two models: a
 * change of OwnArena redraws the player's side, a change of ArenaNow the news. The tick of each
 * second redraws only the status, the timer and the button. Challenge and SkipCooldown just send
 * requests and change no model here.
 */
#include "wars/arena/arena_group_stage.h"

#include <algorithm>
#include <cmath>

#include "calls/arena.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/arena.h"
#include "data/rules/costs.h"
#include "data/sprites.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/arena.h"
#include "models/fights.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "session/game_states.h"
#include "texts/wars.h"
#include "wars/arena/arena_fights.h"

UI_BIND(ArenaGroupStageLogRow, textLine)
UI_BIND(ArenaGroupStageReportRow, Log, Timer, ReportType)
UI_BIND(ArenaTabGroupStage, Avatar, Name, Id, StrengthText, PowerText, StatusText, TimerText,
        BtnText, BtnFight, m_tableViewHistory, m_tableView, m_cellTemplateHistory, m_cellTemplate,
        emptyHistory, emptyLog, Challenge, SkipCooldown, PlayReport, ShowReport)

namespace {

// The oldest first.
std::vector<Shared<const models::CombatReport>> InOrder(
    const SyncMapObject<models::CombatReport>& reports) {
  std::vector<Shared<const models::CombatReport>> ordered;
  for (const auto& [id, report] : reports) ordered.emplace_back(report);
  // Reports of the same second are ordered by id, so that their order doesn't change from one
  // refresh to the next.
  std::ranges::sort(ordered, {},
                    [](const auto& report) { return std::pair(report->CreateAt(), report->Id()); });
  return ordered;
}

std::string Told(const models::CombatReport& report, const std::string& attacker,
                 const std::string& defender) {
  return report.IsWin() ? texts::ArenaAttackWon(attacker, defender)
                        : texts::ArenaAttackLost(attacker, defender);
}

}  // namespace

void UIHelper::SetCombatReport3(ui::Label& label, const models::CombatReport& report) {
  label.SetText(Told(report, report.AttackerName(), report.DefenderName()));
}
std::string UIHelper::GetCombatReport3(const models::CombatReport& report) {
  return Told(report, Colored("gold", report.AttackerName()),
              Colored("gold", report.DefenderName()));
}

void ArenaGroupStageLogRow::Show(int height, const std::string& content) {
  // The height serves as the reuse identifier, so a row of 53 is used again only where 53 is
  // needed.
  kind_ = std::to_string(height);
  textLine->SetText(content);
}

void ArenaGroupStageReportRow::Show(const models::CombatReport& combatReport) {
  // The icon tells the player's part in the fight, not its outcome; that is in the text.
  const bool attacked = combatReport.AttackerId() == Player().Index().UserId();
  ReportType->SetSprite(attacked ? "icon_attack" : "icon_defend");
  UIHelper::SetCombatReport3(*Log, combatReport);
  Timer->SetText(UIHelper::LocalClock(combatReport.CreateAt()));
}

void ArenaTabGroupStage::OnCreated() {
  playerReports.Bind(
      *m_tableViewHistory, *m_cellTemplateHistory,
      [](ArenaGroupStageReportRow& cell, const Report& report) { cell.Show(*report); },
      emptyHistory.Get());
}

// --- The player ---

void ArenaTabGroupStage::RefreshPlayerArena() {
  const models::Index& player = Player().Index();
  Avatar->SetSprite(GameAssets::GetHeroAvatar(player.Warlord()));
  Name->SetText(player.UserName());
  Id->SetText(text::Format("({0})", player.UserId()));
  StrengthText->SetText(std::to_string(OwnArena().Strong()));
  PowerText->SetText(StringHelper::FormatNumber(OwnArena().Power()));
  playerReports.Show(InOrder(OwnArena().ChallengeReports()));
  m_tableViewHistory->ReloadAtScroll(1);
  // Called here too, so that the status is right at once and not only at the next second.
  RefreshArenaTimer();
}

// The first case that applies decides, and the order matters: not registered, not yet open, over,
// already among the last 64, resting, free to fight. So a player who isn't registered reads that
// even after the groups have closed, and only the last case enables the button.
void ArenaTabGroupStage::RefreshArenaTimer() {
  const int64_t now = ServerNow();
  const int64_t to_begin = DataHelper::ArenaGroupsOpen(ArenaNow()) - now;
  const bool over = now >= DataHelper::ArenaGroupsClose(ArenaNow());
  const int64_t to_rest = OwnArena().CanChallengeAt() - now;

  std::string status;
  bool may_fight = false, rests = false, goes_on = false;
  if (!OwnArena().DailyRegistered()) {
    const bool too_low = Player().Game().Level() <= DataHelper::kTooLowForArena;
    status = too_low ? texts::ArenaLevelLow() : texts::ArenaNotRegistered();
  } else if (to_begin > 0) {
    status = texts::ArenaGroupsOpenIn(UIHelper::RunningTimer(to_begin));
  } else if (over) {
    status = texts::ArenaGroupsOver();
  } else if (OwnArena().IsInsideRound64()) {  // also while he rests: nobody pays to wait
    goes_on = true;
    status = texts::ArenaInLast64();
  } else if (to_rest > 0) {
    // `status` stays empty here, since the timer is shown in its place.
    rests = true;
    TimerText->SetText(UIHelper::RunningTimer(to_rest));
  } else {
    may_fight = true;
    status = texts::ArenaCanFight();
  }
  StatusText->SetShown(!rests);
  StatusText->SetText(status);
  TimerText->GetObject().Parent()->SetActive(rests);
  BtnText->SetText(goes_on ? texts::ArenaWait() : texts::ArenaFight());
  BtnFight->SetEnableButton(may_fight);
}

void ArenaTabGroupStage::Challenge() {
  NET_ArenaChallenge([](const std::shared_ptr<ArenaChallengeResponse>& reply) {
    if (reply->Success() && reply->Script) ShowBattle(reply->Script, false);
  });
}

// The price follows from the time left at the moment of the press, so it is worked out anew each
// time and not taken from the shown timer.
void ArenaTabGroupStage::SkipCooldown() {
  const int64_t left = OwnArena().CanChallengeAt() - ServerNow();
  NET_ArenaSkipCooldown(DataHelper::CashToSkipArenaChallenge(left), {});
}

// No duel id is given, so it stays 0 and the fight is found as a challenge by its report's id.
void ArenaTabGroupStage::PlayReport(ArenaGroupStageReportRow& cell) {
  const Report& report = playerReports.Of(cell);
  PlayArenaFight({.attacker_id = report->AttackerId(), .script_id = report->Id()});
}
void ArenaTabGroupStage::ShowReport(ArenaGroupStageReportRow& cell) {
  const Report& report = playerReports.Of(cell);
  ReportArenaFight({.attacker_id = report->AttackerId(), .script_id = report->Id()});
}

// --- What is heard of all others ---

void ArenaTabGroupStage::RefreshArenaSession() {
  constexpr size_t kNewest = 30;
  arenaReports = InOrder(ArenaNow().ChallengeReports());
  // The oldest are at the front, so they are dropped: of 45 reports the first 15 go and the newest
  // 30 stay. The check is needed, as with fewer than 30 `end() - kNewest` would lie before the
  // beginning.
  if (arenaReports.size() > kNewest)
    arenaReports.erase(arenaReports.begin(), arenaReports.end() - kNewest);
  emptyLog->SetActive(arenaReports.empty());
  m_tableView->ReloadAtScroll(1);
}

int ArenaTabGroupStage::GetNumberOfRowsForTableView(TableView&) {
  return static_cast<int>(arenaReports.size());
}

// Measures the text in the template's label, so this must be the same text that
// GetCellForRowInTableView shows later. A text 40.2 high gives 40.2 + 12 = 52.2, rounded up to 53.
// The whole number also keeps the heights few enough for rows to be shared.
float ArenaTabGroupStage::GetHeightForRowInTableView(TableView&, int row) {
  constexpr float kWidth = 488, kGap = 12;
  ui::Label& label = *m_cellTemplate->textLine;
  label.SetText(UIHelper::GetCombatReport3(*arenaReports[static_cast<size_t>(row)]));
  return std::ceil(label.PreferredHeight(kWidth) + kGap);
}

// The template first takes on the row's height, since its identifier is what GetReusableCell goes
// by. The cell found then gets the same height with the real text.
TableViewCell* ArenaTabGroupStage::GetCellForRowInTableView(TableView& table, int row) {
  const int height = static_cast<int>(std::ceil(table.LengthAt(row)));
  m_cellTemplate->Show(height, "");  // so that one of this height is found
  auto* cell = table.GetReusableCell(*m_cellTemplate);
  cell->Show(height, UIHelper::GetCombatReport3(*arenaReports[static_cast<size_t>(row)]));
  return cell;
}

// --- Its life ---

void ArenaTabGroupStage::OnSwitch(bool active) {
  if (!active) return;
  // The table asks this object for its rows, so it must be set before RefreshArenaSession reloads
  // the table.
  m_tableView->SetDataSource(this);
  RefreshPlayerArena();
  RefreshArenaSession();
  ModelWatch& watch = ModelWatch::On(*this);
  // The objects are looked up by a function and not fixed once, because ArenaNow can return
  // another session later.
  watch.Watch([](PlayerState&) { return ModelWatch::Objects{&OwnArena()}; },
              [this] { RefreshPlayerArena(); });
  watch.Also([](PlayerState&) { return ModelWatch::Objects{&ArenaNow()}; },
             [this] { RefreshArenaSession(); });
}

// Lets go of the reports; the next OnSwitch fills both lists again.
void ArenaTabGroupStage::Clean() {
  playerReports.Show({});
  arenaReports.clear();
}
