#pragma once

#include "city/quests/quest_cells.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/model_watch.h"
#include "framework/ui_controller.h"
#include "models/forward/quests.h"
#include "platform/ui/slider.h"
#include "platform/ui/toggle.h"

// A page of the quest window: a list that follows its quest lines from the first time it is shown.
class QuestTab : public UIGroup {
 public:
  void OnSwitch(bool active) override;

  Ref<TableView> m_tableView;
  Maybe<Object> empty;

 protected:
  virtual void Begin() = 0;  // binds the list
  virtual ModelWatch::Objects Lines(PlayerState& player) = 0;
  virtual void Reload(bool visible) = 0;  // `visible`: the list stays where it is

  // The active quests of a line, without those that no table knows.
  static std::vector<QuestPtr> ActiveQuests(const models::QuestLine& line);
  static GiftPtr GiftOf(const models::QuestLine& line, const models::Quest& quest);
  // Takes a quest's reward, and shows it.
  static void Claim(const models::Quest& quest);

 private:
  bool begun_ = false;
};

class QuestTabMain : public QuestTab {
 public:
  void GetReward(MainQuestCell& cell);
  void ToggleQuestSuggestion(ui::Toggle& toggle);
  MainQuestCell* GetQuestCell(int row) const;  // none when it is out of view

  Ref<MainQuestCell> rowTemplate;
  Ref<ui::Toggle> suggestQuest;

 protected:
  void Begin() override;
  ModelWatch::Objects Lines(PlayerState& player) override;
  void Reload(bool visible) override;

 private:
  ListRows<QuestPtr, MainQuestCell> quests_;
};

class QuestTabAchievement : public QuestTab {
 public:
  void GetReward(AchievementQuestCell& cell);

  Ref<AchievementQuestCell> rowTemplate;

 protected:
  void Begin() override;
  ModelWatch::Objects Lines(PlayerState& player) override;
  void Reload(bool visible) override;

 private:
  ListRows<QuestPtr, AchievementQuestCell> quests_;
};

// A chest for having finished so many quests in a day.
class DailyChest : public Component {
 public:
  void Show(bool opened, bool reached);

  Ref<ui::Image> chest;
  Ref<Object> glow, objOpen;
};

class QuestTabDaily : public QuestTab {
 public:
  void GetReward(DailyQuestCell& cell);
  void ShowBonusRewards(int chest);  // 0 to 2
  void RefreshTimer();               // until the server's next day

  Ref<DailyQuestCell> rowTemplate;
  Ref<ui::Label> progress;
  Ref<ui::Slider> progressBar;
  Refs<DailyChest> chests;
  Ref<CountdownLabel> refreshTimer;

 protected:
  void Begin() override;
  ModelWatch::Objects Lines(PlayerState& player) override;
  void Reload(bool visible) override;

 private:
  struct Daily {
    QuestPtr quest;
    GiftPtr gift;
  };
  ListRows<Daily, DailyQuestCell> quests_;
  int finished_ = 0;
};
