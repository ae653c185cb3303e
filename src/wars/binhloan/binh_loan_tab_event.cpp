/*
 * Shows a fight with the boss and sends the player's attacks. OnSwitch binds the tab as soon as
 * there is a session; from then on the watched models and two countdowns call Refresh, which draws
 * from `session` and `binhloan`. Both point at the live models until the end of a fight was seen
 * here, then at copies, so the drawing code has to read them and not the player's data. The army
 * is put together anew for each attack and for the mark that warns about it.
 */
#include "wars/binhloan/binh_loan_tab_event.h"

#include <algorithm>

#include "battle/formation/setup_activity_formation_ui.h"
#include "battle/formation/setup_attack_ui.h"
#include "battle/screens/battle_report_ui.h"
#include "calls/boss.h"
#include "data/live/binh_loan.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/player_settings.h"
#include "data/rules/army.h"
#include "data/rules/contests.h"
#include "data/rules/forces.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/rules/turns.h"
#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/boss.h"
#include "models/arena.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "session/game_states.h"
#include "session/requests/fights.h"
#include "texts/wars.h"
#include "wars/arena/arena_top_row.h"
#include "wars/binhloan/binh_loan_dialogs.h"

UI_BIND(BinhLoanAttackLogRow, logText, btnReport, btnPlay)
UI_BIND(BinhLoanDmgTopCell, formatRankColor, badge, rank, unranked, leaderName, damageText)
UI_BIND(BinhLoanDmgTopRow, content)
UI_BIND(BinhLoanTabEvent, objGroupNotSpawned, objGroupWaiting, objGroupRunning, objEventEnded,
        mayReturn, btnSpoils, objNotifyForce, waitingTimerText, timerText, atkCooldownTimerText,
        costAttackItem, btnAttack, btnBuyBuffItem, bossImage, bonusDmgText, bonusCriticalText,
        spawnerBossText, health, flight, myTopDmgRecord, myLatestLog, tableViewLeaderboard,
        tableViewLogs, cellTemplateLeaderboard, cellTemplateLog, AttackBoss, ShowForce,
        ShowBuyBuffItem, ShowTopChampion, ShowAttackReward, ShowAttackReportRow, PlayAttackLogRow)

ModelWatch::Objects FightWithBoss(PlayerState& player) {
  // The session may not exist yet, so it joins the list only when there is one; the player's own
  // models are watched either way.
  ModelWatch::Objects watched = {&player.Game(), &player.Battle().Binhloan()};
  if (live::BinhLoanSession(player)) watched.push_back(live::BinhLoanSession(player).Get());
  return watched;
}

// --- Rows ---

void BinhLoanAttackLogRow::ShowLog(const std::string& playerName,
                                   const models::AttackBossDmgLog& log) {
  // Kept for the report and replay buttons, which hand the whole row back to the tab and ask it
  // for this id.
  script_ = log.ScriptId();
  // A log without a time of update holds no blow, so its text and both buttons are hidden.
  const bool fought = log.LastUpdateAt() > 0;
  logText->SetShown(fought);
  btnReport->SetActive(fought);
  btnPlay->SetActive(fought);
  const std::string damage = StringHelper::FormatNumberDecimal(log.Dmg());
  logText->SetText(log.IsCritical() ? texts::RebelsHitHard(playerName, damage)
                                    : texts::RebelsHit(playerName, damage));
}

void BinhLoanDmgTopCell::Show(int rnk, const std::string& UserName, int64_t damage) {
  leaderName->SetText(UserName);
  damageText->SetText(StringHelper::FormatNumberDecimal(damage));
  ShowRankBadge(*badge, rnk);
  const bool ranked = rnk > 0;
  // Place 0 reads "--"; colours are used only where the cell asks for them.
  rank->SetText(!ranked ? "--" : formatRankColor ? ColoredRank(rnk) : fmt::to_string(rnk));
  if (unranked) unranked->SetActive(!ranked && damage == 0);  // else a name may need the line
}

int BinhLoanDmgTopCell::OwnRank(const Ranking& ranking) {
  // The place is the position in the list plus one, so the list must come sorted: found at index 2
  // gives 3, not found gives 0.
  const auto own = std::ranges::find(ranking, Player().Index().UserId(),
                                     [](const auto& record) { return record->UserId(); });
  return own == ranking.end() ? 0 : static_cast<int>(own - ranking.begin()) + 1;
}

// --- What is shown ---

void BinhLoanTabEvent::OnSwitch(bool active) {
  if (!active) return;
  // Without a session Bind leaves early, so each later switch to the tab tries again until one is
  // there.
  if (!session) Bind();
  Refresh();
  RefreshNotifyForce();
}

void BinhLoanTabEvent::Bind() {
  constexpr int kBoss = 145;
  bossImage->SetSprite(GameAssets::GetHeroImage(kBoss));
  // What follows runs once, because OnSwitch skips Bind when `session` is set. A second run would
  // add the countdown handlers again.
  if (!live::BinhLoanSession()) return;
  session = live::BinhLoanSession();
  binhloan = Shared<const models::BinhLoan>(Player().Battle().Binhloan());
  // Places are counted from 0 here, while the cell takes 0 for unranked, hence the added one.
  top_.Bind(*tableViewLeaderboard, *cellTemplateLeaderboard,
            [](BinhLoanDmgTopRow& row, const auto& record, int place) {
              row.content->Show(place + 1, record->UserName(), record->Power());
            });
  logs_.Bind(*tableViewLogs, *cellTemplateLog, [](BinhLoanAttackLogRow& row, const auto& log) {
    row.ShowLog(log->AttackerName(), *log);
  });
  // He comes out, or the men have rested.
  for (const Ref<CountdownLabel>& time : {waitingTimerText, atkCooldownTimerText}) {
    time->finished.Add(this, [this] { Refresh(); });
  }
  ModelWatch::On(*this).Watch(FightWithBoss, [this] { Refresh(); });
}

bool BinhLoanTabEvent::IsOver() const {
  // Needs a session; callers run only after Bind has found one.
  return session->FinishedAt() > 0;
}

// The next boss may come while this screen still tells how the last one ended. What the player did
// and got in that fight may be heard after its end. Who opens the screen later waits for the next.
void BinhLoanTabEvent::KeepWhatIsOver() {
  // Set for good by the first refresh that finds the fight unfinished. Without it, a fight that
  // was over from the start would be kept too.
  saw_him_fight_ |= !IsOver();
  if (!IsOver() || !saw_him_fight_) return;
  const models::BinhLoan& now = Player().Battle().Binhloan();
  // The session shown is no longer the live one, as after the copy below. The player's part is
  // then renewed only while it has the same start; with another start it belongs to the next
  // fight.
  if (session != live::BinhLoanSession()) {
    if (now.StartAt() != session->StartAt()) return;
  } else {
    auto boss = Shared<models::BossBinhLoanSession>::Make();
    // From here on the session differs from the live one, so later refreshes take the branch above
    // and don't copy it again.
    boss->Copy(*session);
    session = boss;
  }
  auto own = Shared<models::BinhLoan>::Make();
  own->Copy(now);
  binhloan = own;
}

void BinhLoanTabEvent::Refresh() {
  if (!session) return;
  // Has to come first: it may replace both models from which everything below is drawn.
  KeepWhatIsOver();
  RefreshBinhLoan();
  RefreshTimers();
  const bool spawned = session->StartAt() != 0;
  // With a start at 1000, the tab waits at 990 and runs from 1000 on. A start of 0 means not
  // spawned. A finished fight still counts as running here, so its lists stay visible under the
  // message about its end.
  const bool running = spawned && ServerNow() >= session->StartAt();
  objGroupNotSpawned->SetActive(!spawned);
  TellOfReturn();
  objGroupWaiting->SetActive(spawned && !running);
  objGroupRunning->SetActive(running);
  if (!running) return;
  spawnerBossText->SetText(texts::RebelsCalledBy(session->SpawnerName()));
  health->Show(*session);
  top_.Show(session->DmgLeaderboard().CopyValues(), true);
  logs_.Show(session->ChallengeReports().CopyValues(), true);
  const bool over = IsOver();
  objEventEnded->SetShown(over);
  // Health left at the end means that he got away; none left means that he was beaten.
  objEventEnded->SetText(session->HealOfBoss() > 0 ? texts::RebelsFled() : texts::RebelsFell());
  btnSpoils->SetActive(over && !DataHelper::IsEmptyGift(binhloan->Reward()));
  btnAttack->GetObject().SetActive(!over);
  btnAttack->SetEnableButton(!over);
  btnBuyBuffItem->SetEnableButton(!over);
}

void BinhLoanTabEvent::TellOfReturn() {
  // Asks the live battle, not the kept copy, since this is about the next visit. A result of 0
  // hides the labels.
  const int64_t from = DataHelper::BossReturnsFrom(Player().Battle());
  for (const Ref<ui::Label> label : mayReturn) {
    label->SetShown(from > 0);
    if (from > 0) label->SetText(texts::RebelsReturn(UIHelper::LocalHour(from)));
  }
}

void BinhLoanTabEvent::RefreshBinhLoan() {
  bonusDmgText->SetText(fmt::format("+{}%", binhloan->BuffDmg()));
  bonusCriticalText->SetText(fmt::format("+{}%", binhloan->BuffCritical()));
  const models::Index& own = Player().Index();
  myLatestLog->ShowLog(texts::RebelsHitLast(), binhloan->LastReport());
  myLatestLog->SetShown(binhloan->LastReport().LastUpdateAt() > 0);
  myTopDmgRecord->Show(BinhLoanDmgTopCell::OwnRank(session->DmgLeaderboard().CopyValues()),
                       own.UserName(), binhloan->MyDmgRecord().Power());
}

void BinhLoanTabEvent::RefreshTimers() {
  constexpr int32_t kAttackTurns = 11;
  // A time that has passed, or any time once the fight is over, becomes 0, so that no countdown
  // runs for it.
  const auto ahead = [this](int64_t at) { return IsOver() || at <= ServerNow() ? 0 : at; };
  const int64_t rest = ahead(binhloan->AtkCooldownAt());
  waitingTimerText->SetEnd(ahead(session->StartAt()));
  timerText->SetEnd(ahead(session->ExpiredAt()));
  atkCooldownTimerText->SetEnd(rest);
  // The price takes the place of the countdown: it appears only when no rest is left and the fight
  // goes on.
  costAttackItem->SetShown(!IsOver() && rest == 0);
  costAttackItem->ShowResourceCost(resource::kTurns, DataHelper::GetConstValue(kAttackTurns),
                                   turns::RealTurns());
}

// --- The player's army ---

// Served in the order in which the player has drawn them up; nobody goes without soldiers.
ForceData BinhLoanTabEvent::RefreshAttackForce() {
  using namespace DataHelper::troop;
  const PlayerState& player = Player();
  // A copy from which each troop takes its men, so that two troops of one type can't both count
  // the same soldiers. With 100 in the camp and two troops that want 80 each, the first gets 80
  // and the second 20, if their leaders can lead that many.
  std::vector<int64_t> camp = player.Game().Soldiers().CopyValues();
  ForceData force;
  for (const auto& [role, planned] : army::GetPVPForce(AttackForceFormationIndex(), player)) {
    if (planned.empty()) continue;
    ForceData::mapped_type& troop = force[role] = DataHelper::RecordOf(planned);
    // A negative type becomes 0 before the cast, which would otherwise turn it into a huge index.
    // Type 0 is then refused below, as is a type beyond the end of the camp.
    const auto type = static_cast<size_t>(std::max(troop[kSoldierType], 0));
    int64_t count = 0;
    const models::Hero* leader = army::GetHero(troop[kLeaderId], player);
    if (leader != nullptr && type > 0 && type < camp.size()) {
      const int64_t led = DataHelper::SoldiersLedBy(*leader, troop[kSoldierType]);
      // The smallest of what was planned, what is left in the camp and what the leader can lead,
      // but not below 0.
      count = std::max<int64_t>(std::min({int64_t{troop[kDeployedSoldiers]}, camp[type], led}), 0);
      camp[type] -= count;
      troop[kDeployedSoldiers] = static_cast<int32_t>(count);
    }
    // The troop stays in the force under its role but loses its leader, which marks it as not
    // going.
    if (count == 0) troop[kLeaderId] = 0;
  }
  return force;
}

void BinhLoanTabEvent::RefreshNotifyForce() {
  const ForceData force = RefreshAttackForce();
  const bool missing =
      DataHelper::NumDeploySoldiers(force) < DataHelper::NumMaxDeploySoldiers(force, Player());
  // Fewer soldiers than possible is no reason by itself: the mark also needs room for more of
  // them, unless the check of the force already reports something.
  objNotifyForce->SetActive(DataHelper::CheckNotifyForces(force) != 0 ||
                            (missing && DataHelper::HasRoomForSoldiers(force, Player())));
}

void BinhLoanTabEvent::ShowForce() {
  // The index is saved before Close, because closing runs the refresh of the mark, which reads the
  // chosen formation again.
  const auto choose = [](SetupAttackUI& setup, const ForceData&, int32_t index) {
    PlayerSettings::LocalAttackForceFormation = index;
    setup.Close();
  };
  const WhenClosed closed{WhileAlive(this, [this] { RefreshNotifyForce(); })};
  auto* setup = GameUI::Instance().OpenNow<SetupAttackUI>(closed, &SetupAttackUI::ShowAttack,
                                                          AttackForceFormationIndex(), choose);
  // OpenNow may give no screen.
  if (setup) setup->SetShowConfirm(true);
}

// --- The attack ---

void BinhLoanTabEvent::AttackBoss() {
  // A rest that has ended makes the attack free at once. Otherwise a dialog opens first, with a
  // reference to this tab.
  if (ServerNow() >= binhloan->AtkCooldownAt()) return DoAttack(0);
  OpenScreen<BinhLoanSkipAttackCooldownUI>(Ref(this));
}

void BinhLoanTabEvent::DoAttack(int32_t cash) {
  const NamedPrice named(cash);
  // The force is built at the moment of sending, so it fits the soldiers now in the camp and not
  // those at the last refresh.
  NET_BinhLoanAtkBoss(cash, RefreshAttackForce(),
                      WhileAlive(this,
                                 [this](const std::shared_ptr<AtkBossBinhloanResponse>& reply) {
                                   if (!reply->Success()) return;
                                   RefreshNotifyForce();
                                   // A successful attack may come without a reward; then nothing
                                   // flies.
                                   if (!reply->Reward) return;
                                   flight->PlayCollectRewardEffects(*reply->Reward);
                                 }),
                      true);
}

// --- What opens from here ---

void BinhLoanTabEvent::ShowBuyBuffItem() {
  OpenScreen<BinhLoanBuyBuffItemUI>();
}

void BinhLoanTabEvent::ShowTopChampion() {
  NET_BinhLoanFetchTopChampion([](const std::shared_ptr<FetchBinhLoanTopChampionResponse>& reply) {
    if (!reply->Success()) return;
    OpenScreen<BinhLoanTopChampionUI>(LinesOf(*reply->Top));
  });
}

void BinhLoanTabEvent::ShowAttackReward() {
  // Both the heading and the gift come from the kept models, so they speak of the fight on the
  // screen even when the next one has begun.
  OpenScreen<BinhLoanAttackBossRewardUI>(
      IsOver() ? BinhLoanAttackBossRewardUI::Ended : BinhLoanAttackBossRewardUI::Earning,
      Shared<const models::Gift>(binhloan->Reward()));
}

void BinhLoanTabEvent::ShowAttackReportRow(const BinhLoanAttackLogRow& row) {
  // The id is that of the session shown, to which the row belongs, and not that of whichever fight
  // is live. Without a script nothing opens.
  NET_BinhLoanPullScript(session->Id(), row.ScriptId(), [](const auto& script) {
    if (script) BattleReportUI::OpenOfEvent(script, false, false);
  });
}
void BinhLoanTabEvent::PlayAttackLogRow(const BinhLoanAttackLogRow& row) {
  NET_BinhLoanPullScript(session->Id(), row.ScriptId(), [](const auto& script) {
    if (script) ShowBattle(script, false);
  });
}
