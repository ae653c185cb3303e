#pragma once

#include "city/quests/quest_tabs.h"
#include "city/send_hero_ui.h"
#include "models/forward/quests.h"

// Quests that heroes are sent on, the player's own or the guild's. After one the others rest for a
// while; the server offers new ones from time to time, or at once for an item or cash.
class QuestTabTimeLimit : public QuestTab {
 public:
  void Init(int refreshCost, int resetItem, int questLine);  // ids of the price and the item
  void RefreshQuests();
  void SkipDelayTime();
  void DoQuest(TimeLimitQuestCell& cell);

  Ref<TimeLimitQuestCell> rowTemplate;
  Ref<CountdownLabel> timeRefresh;
  Ref<CountdownLabel> timeRest;  // until the next quest can begin
  Ref<ItemView> costCash;
  Maybe<Object> objContent;
  Maybe<Object> objLockedNotify;  // tells who has no guild that these quests need one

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

// Chooses the hero for a quest.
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
