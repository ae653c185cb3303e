#pragma once

#include "models/forward/arena.h"
#include "wars/arena/arena_duel_row.h"
#include "wars/arena/arena_group_stage.h"
#include "wars/arena/arena_tab_result.h"

// A step of the way to the champion, in the column that leads through all of them.
class ArenaPhase : public Component {
 public:
  static constexpr int kGroups = 0, kResult = -1;  // the others are knockout rounds

  void SetOpen(bool open);
  void Choose();
  bool IsChosen() const;

  int round = kGroups;
  Ref<ui::Label> timer;
  Ref<Object> bonusMorale;
};

// What is fought: groups, knockout rounds with their duels, the result. It opens on what is running
// and goes on with it.
class ArenaTabFighting : public UIGroup, public IRefreshUIListener {
 public:
  void OnTabChanged(const ArenaPhase& phase);
  void VoteA(ArenaDuelRow& duelRow);
  void VoteB(ArenaDuelRow& duelRow);
  void ActivateMorale(ArenaDuelRow& duelRow);
  void ShowBattleReports(ArenaDuelRow& duelRow);

  void OnCreated() override;
  void OnSwitch(bool active) override;
  void Clean() override;
  void OnUISecond() override;

  Refs<ArenaPhase> phases;
  Ref<ArenaTabGroupStage> tabGroupStage;
  Ref<UIGroup> tabRound;
  Ref<ArenaTabResult> tabResult;
  Ref<TableView> m_tableView;
  Ref<ArenaDuelRow> m_cellTemplate;
  Maybe<ArenaDuelRow> lastDuels;  // a larger row, for rounds of one or two duels
  Maybe<Object> yard;             // a picture below the final

 private:
  static constexpr int32_t kUnknown = -2;
  using Duel = Shared<const models::ArenaDuel>;
  void ShowLatestResult();
  void RefreshRunningRoundTimer();
  void RefreshRoundsStatus();
  void RefreshMoraleBadges();
  void RefreshRound(int32_t round);
  void RefreshCurrentRound(bool reload);
  const models::Warrior* Find(const std::string& id) const;
  bool IsVoteTimeUp(int64_t at) const;
  void Vote(const models::ArenaDuel& duel, const std::string& warriorId);

  ListRows<Duel, ArenaDuelRow> duels_;
  ArenaWarriors listWarriors;
  Ref<UIGroup> activeGroup;
  int32_t selectedRoundId = 0;
  int32_t arenaSessionId = 0;
  int32_t latestRoundId = kUnknown;
  int64_t preServerTime = 0;
};
