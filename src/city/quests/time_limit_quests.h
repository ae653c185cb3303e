#pragma once

#include "city/quests/quest_tabs.h"
#include "city/send_hero_ui.h"
#include "models/forward/quests.h"

// Quests that a hero does for turns. After one, the whole line rests; the server offers others from
// time to time, or at once for an item or cash. The player's own line and the guild's look alike.
class QuestTabTimeLimit : public QuestTab {
 public:
  void Init(int refreshCost, int resetItem, int questLine);  // ids of the price and the item
  void RefreshQuests();
  void SkipDelayTime();
  void DoQuest(TimeLimitQuestCell& cell);

  Ref<TimeLimitQuestCell> rowTemplate;
  Ref<CountdownLabel> timeRefresh;
  Ref<CountdownLabel> timeRest;  // hides the way to skip it
  Ref<ItemView> costCash;
  Maybe<Object> objContent;
  Maybe<Object> objLockedNotify;  // of the guild's, for those without a guild

 protected:
  void Begin() override;
  ModelWatch::Objects Lines(PlayerState& player) override;
  void Reload(bool visible) override;

 private:
  const models::QuestLine& Line() const;

  struct Timed {
    QuestPtr quest;
    GiftPtr gift;
  };
  ListRows<Timed, TimeLimitQuestCell> quests_;
  int costRefresh = 0;
  int resetQuestItemId = 0;
  int questLineId = 0;
};

// Who goes.
class QuestAssignHeroUI : public SendHeroUI {
 public:
  void Show(const QuestPtr& quest, const GiftPtr& gift, int questLine);

  Ref<ui::Label> title, description, timer;
  Ref<ui::Image> questGiftType;
  Ref<RewardStrip> itemViews;

 protected:
  int64_t Turns(int64_t chosen, int64_t ability) override;
  void Send(int64_t chosen, int32_t heroId, int64_t turns) override;

 private:
  int32_t quest_ = 0;
  int line_ = 0;
};
