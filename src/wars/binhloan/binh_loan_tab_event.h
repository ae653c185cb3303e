#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/model_watch.h"
#include "framework/ui_controller.h"
#include "models/forward/arena.h"
#include "models/forward/boss.h"
#include "protocol/messages/message.h"
#include "protocol/sync/sync_object.h"
#include "wars/binhloan/boss_effects.h"

// What the pages of the boss watch: the player's part in the fight, and the boss himself.
ModelWatch::Objects FightWithBoss(PlayerState& player);

// An attack on the boss: who struck him, and how hard.
class BinhLoanAttackLogRow : public TableViewCell {
 public:
  void ShowLog(const std::string& playerName, const models::AttackBossDmgLog& log);
  int32_t ScriptId() const { return script_; }

  Ref<ui::Label> logText;
  Ref<Object> btnReport, btnPlay;

 private:
  int32_t script_ = 0;
};

// A player and the damage that he has done.
class BinhLoanDmgTopCell : public Component {
 public:
  // `rnk` 0: he is not in the ranking.
  void Show(int rnk, const std::string& UserName, int64_t damage);
  using Ranking = std::vector<Shared<const models::TopRecord>>;
  static int OwnRank(const Ranking& ranking);  // the player's place; 0 when he has none

  bool formatRankColor = false;  // the first twenty in colours
  Ref<ui::Image> badge;
  Ref<ui::Label> rank, leaderName, damageText;
  Maybe<Object> unranked;  // said of who hasn't struck yet
};

class BinhLoanDmgTopRow : public TableViewCell {
 public:
  Ref<BinhLoanDmgTopCell> content;
};

// The boss: whether he is there, how much he can still take, who has done how much to him, and the
// player's own attack.
class BinhLoanTabEvent : public UIGroup {
 public:
  void AttackBoss();
  void DoAttack(int32_t cash);            // pays for the rest that he skips
  static ForceData RefreshAttackForce();  // with whom the player attacks now
  void ShowForce();
  void ShowBuyBuffItem();
  void ShowTopChampion();
  void ShowAttackReward();
  void ShowAttackReportRow(const BinhLoanAttackLogRow& row);
  void PlayAttackLogRow(const BinhLoanAttackLogRow& row);

  void OnSwitch(bool active) override;

  Ref<Object> objGroupNotSpawned, objGroupWaiting, objGroupRunning;  // one of them is shown
  Ref<ui::Label> objEventEnded;                                      // says how the fight ended
  Refs<ui::Label> mayReturn;
  Ref<Object> objNotifyForce, btnSpoils;
  Ref<CountdownLabel> waitingTimerText, timerText, atkCooldownTimerText;
  Ref<ItemView> costAttackItem;
  Ref<GrayscaleButton> btnAttack, btnBuyBuffItem;
  Ref<ui::Image> bossImage;
  Ref<ui::Label> bonusDmgText, bonusCriticalText, spawnerBossText;
  Ref<BossHealth> health;
  Ref<RewardFlight> flight;
  Ref<BinhLoanDmgTopCell> myTopDmgRecord;
  Ref<BinhLoanAttackLogRow> myLatestLog;
  Ref<TableView> tableViewLeaderboard, tableViewLogs;
  Ref<BinhLoanDmgTopRow> cellTemplateLeaderboard;
  Ref<BinhLoanAttackLogRow> cellTemplateLog;

 private:
  void Bind();
  void KeepWhatIsOver();
  void Refresh();
  void TellOfReturn();
  void RefreshBinhLoan();
  void RefreshTimers();
  void RefreshNotifyForce();

  bool IsOver() const;

  // Once the end of a fight was seen here, copies that no news can change.
  Shared<const models::BossBinhLoanSession> session;
  Shared<const models::BinhLoan> binhloan;
  bool saw_him_fight_ = false;
  ListRows<Shared<const models::TopRecord>, BinhLoanDmgTopRow> top_;
  ListRows<Shared<const models::AttackBossDmgLog>, BinhLoanAttackLogRow> logs_;
};
