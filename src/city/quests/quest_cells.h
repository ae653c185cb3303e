#pragma once

#include "framework/kit/countdown_label.h"
#include "framework/kit/reward_strip.h"
#include "framework/table_view.h"
#include "models/forward/mail.h"
#include "models/quests.h"

using QuestPtr = Shared<const models::Quest>;
using GiftPtr = Shared<const models::Gift>;

inline bool IsDone(const models::Quest& quest) {
  return quest.Done() >= quest.Need();
}
// Parts of a quest's gift, as reward tuples.
std::vector<std::vector<int32_t>> ResourcesAndItems(const models::Gift& gift);
std::vector<std::vector<int32_t>> GemsAndExperience(const models::Gift& gift);

// A quest in a list: what is to be done, for what, and whether the reward waits.
class QuestCell : public TableViewCell {
 public:
  Ref<ui::Image> questType;
  Ref<ui::Label> title, description;
  Maybe<ui::Label> progress;
  Maybe<ui::Image> howFar;
  Ref<RewardStrip> rewardViews;
  Maybe<Object> objGetReward, objNotFinished;
  Ref<Object> objLine;

 protected:
  void Show(const models::Quest& quest, const std::string& name, const std::string& wanted,
            bool showLine);
};

// A quest of the main line, or the guide's.
class MainQuestCell : public QuestCell {
 public:
  void Show(const models::Quest& quest, bool showLine);

  Ref<Object> objNewbieGuide;
};

class AchievementQuestCell : public QuestCell {
 public:
  void Show(const models::Quest& quest, int32_t counted, bool showLine);
};

class DailyQuestCell : public QuestCell {
 public:
  void Show(const models::Quest& quest, const models::Gift* gift, bool showLine);
};

// A quest that a hero is sent on. No other can begin until `finishedAt`.
class TimeLimitQuestCell : public QuestCell {
 public:
  void Show(const models::Quest& quest, const models::Gift& gift, int64_t finishedAt,
            bool showLine);
  void BeReady();  // from `finishedAt` on

  Ref<ui::Label> timer;
  Ref<ui::Image> questGiftType;
  Ref<Object> objDoQuest;
  Ref<CountdownLabel> runningTimer;
};

// A timed quest's name, time and rewards, in its row and in the dialog that sends a hero.
struct TimedQuestViews {
  ui::Label& title;
  ui::Label& timer;
  ui::Image& questGiftType;
  RewardStrip& itemViews;
  void Show(const models::Quest& quest, const models::Gift& gift) const;
};
