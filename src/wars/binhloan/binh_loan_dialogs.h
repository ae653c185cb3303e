#pragma once

#include <vector>

#include "framework/common_ui/gift_view.h"
#include "framework/common_ui/item_view.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/ranking_list.h"
#include "framework/kit/reward_strip.h"
#include "framework/ui_controller.h"
#include "models/forward/arena.h"
#include "models/forward/mail.h"
#include "wars/arena/arena_top_row.h"
#include "wars/binhloan/binh_loan_tab_event.h"

class BinhloanCheckInformBossResponse;
class BinhLoanFinishedResponse;

// What the server tells of the boss by itself.
void HearThatHeMayBeCalled(const std::shared_ptr<BinhloanCheckInformBossResponse>& push);
void HearThatItIsOver(const std::shared_ptr<BinhLoanFinishedResponse>& push);

// Calls the boss out, as long as nobody else has, and hands over what that earns.
class BinhLoanSpawnBossUI : public UIController {
 public:
  void Show(int64_t expiredAt);
  void Spawn();
  void ReceiveReward();
  void ShowInformBossReward(const Shared<const models::Gift>& gift);

  Refs<Object> objGroupInform, objGroupResult;  // shown before the boss is called, and after
  Ref<CountdownLabel> informTimerText;
  Ref<Object> objExpiredInform;
  Ref<RewardStrip> rewards;

 private:
  Shared<const models::Gift> _reward;
};

// Asks whether to pay for an attack before the player's men have rested.
class BinhLoanSkipAttackCooldownUI : public UIController {
 public:
  void Show(const Ref<BinhLoanTabEvent>& fight);
  void Confirm();

  Ref<CountdownLabel> timerText;
  Ref<ItemView> costCash, costTurn;

 private:
  Ref<BinhLoanTabEvent> fight_;
};

// Something that makes the player's attacks stronger for this boss.
class BinhLoanBuffView : public Component {
 public:
  void Refresh();

  int item = 1;  // of BinhLoanBuffItemInfo: 1 damage, 2 critical blows
  Ref<ui::Label> bonus, numBought;
  Ref<ItemView> cost;
  Ref<GrayscaleButton> buy;
};

class BinhLoanBuyBuffItemUI : public UIController {
 public:
  void Show() override;
  void Buy(const BinhLoanBuffView& buff);

  Refs<BinhLoanBuffView> buffs;

 private:
  void Refresh();
};

// What the player's attacks have earned: to be looked at while the boss stands, handed over across
// the whole screen when the fight has ended.
class BinhLoanAttackBossRewardUI : public UIController {
 public:
  enum State { Earning, Ended, Received };
  void Show(State state, const Shared<const models::Gift>& gift);

  Ref<RewardStrip> rewards, spoils;
  Ref<Object> frame, groupReceived,
      objNothing;  // a board during the fight, a band across the screen after it
  Ref<Object> btnViewConfirm, btnReceive, objYetToCome, objViewEnd, objMissed;
};

// How the last boss was beaten, and who did how much of it.
class BinhLoanResultUI : public UIController {
 public:
  struct Fight {
    std::string spawner, killer;
    int64_t started_at = 0, finished_at = 0;
    std::vector<Shared<const models::TopRecord>> leaderboard;
  };
  void Show(const Fight& fight);

  Ref<TableView> tableViewLeaderboard;
  Ref<BinhLoanDmgTopRow> cellTemplateLeaderboard;
  Ref<BinhLoanDmgTopCell> myTopDmgRecord;
  Ref<ui::Label> startAtText, finishedAtText, spawnerText, killerText;
  Ref<Object> facts, objNothing;

 private:
  ListRows<Shared<const models::TopRecord>, BinhLoanDmgTopRow> rows_;
};

// The players who have most often done the most damage.
class BinhLoanTopChampionUI : public UIController {
 public:
  using Ranking = RankingList<models::TopRecord>;
  void Show(Ranking::Lines topPlayers);

  Ref<TableView> m_tableView;
  Ref<ArenaTopRow> m_cellTemplate;
  Ref<ArenaTopCell> playerRank;

 private:
  Ranking top_;
};
