/*
 * Turns a quest from the player's model into the texts, icons, fill and buttons of one list row.
 * The derived cells call the shared QuestCell::Show first and then overwrite or add what differs
 * for their kind, so that order matters. Static facts such as name, group and reward come from the
 * quest tables by id, and progress comes from the model. Gifts are flattened into number tuples
 * for the reward strip. The views of a timed quest are filled through a separate struct, so that a
 * row and a dialog can share the code.
 */
#include "city/quests/quest_cells.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/rules/quests.h"
#include "data/rules/rewards.h"
#include "data/sprites.h"
#include "data/tables.h"
#include "data/texts.h"
#include "framework/story_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "models/player.h"

UI_BIND(QuestCell, questType, title, description, progress, howFar, rewardViews, objGetReward,
        objNotFinished, objLine)
UI_BIND(MainQuestCell, objNewbieGuide)
UI_BIND(AchievementQuestCell)
UI_BIND(DailyQuestCell)
UI_BIND(TimeLimitQuestCell, timer, questGiftType, objDoQuest, runningTimer, BeReady)

namespace {

// Goes where a resource type would, so a hero's experience is shown through the same tuples as
// resources.
constexpr int32_t kExperience = 36;

// The id must be in the table, because the result of Find is dereferenced unchecked.
// QuestTab::ActiveQuests drops the quests that would break this.
const QuestInfo2& InfoOf(const models::Quest& quest) {
  return *QuestInfo2::mapInfo.Find(quest.QuestId());
}

// A text without parameters skips the formatter and is used as it stands.
std::string Description(const QuestInfo2& quest) {
  const std::string text = GameAssets::GetLocalizeText(quest.Info->Des);
  return quest.DesParams.empty() ? text : text::FormatList(text, quest.DesParams);
}

}  // namespace

// A tuple is kind, id, quantity: five of item type 12 become {reward::kItem, 12, 5}. Resources
// come before items.
std::vector<std::vector<int32_t>> ResourcesAndItems(const models::Gift& gift) {
  std::vector<std::vector<int32_t>> tuples;
  for (const auto& [key, cell] : gift.Resources()) {
    tuples.push_back({reward::kResource, cell.ResourceType(), cell.Quantity()});
  }
  for (const auto& [key, cell] : gift.Items()) {
    tuples.push_back({reward::kItem, cell.ItemType(), cell.Quantity()});
  }
  return tuples;
}

std::vector<std::vector<int32_t>> GemsAndExperience(const models::Gift& gift) {
  std::vector<std::vector<int32_t>> tuples;
  for (const auto& [key, cell] : gift.Gems()) {
    tuples.push_back({reward::kGem, cell.GemId(), cell.Quantity()});
  }
  // Heroes are not summed: two that gain 100 each give two tuples of 100.
  for (const auto& [key, hero] : gift.UpdatedHeroes()) {
    tuples.push_back({reward::kResource, kExperience, static_cast<int32_t>(hero.GainExp())});
  }
  return tuples;
}

// Leaves progress and rewardViews to the derived cells, which count and reward differently. The
// Maybe fields are tested because a row may lack them.
void QuestCell::Show(const models::Quest& quest, const std::string& name, const std::string& wanted,
                     bool showLine) {
  questType->SetSprite(GameAssets::GetQuestIcon(InfoOf(quest).Info->Group));
  title->SetText(name);
  description->SetText(wanted);
  if (howFar) {
    // The casts come before the division, as whole numbers would give 0 until the quest is done; 3
    // of 4 fills 0.75.
    howFar->SetFillAmount(static_cast<float>(quest.Done()) / static_cast<float>(quest.Need()));
  }
  if (objGetReward) objGetReward->SetActive(IsDone(quest));
  if (objNotFinished) objNotFinished->SetActive(!IsDone(quest));
  objLine->SetActive(showLine);
}

void MainQuestCell::Show(const models::Quest& quest, bool showLine) {
  const QuestInfo2& info = InfoOf(quest);
  const PlayerState& player = Player();
  QuestCell::Show(quest, UIHelper::GetQuestName(info, player), UIHelper::GetQuestDes(info, player),
                  showLine);
  const bool guided = info.Info->Line == quest_line::kTutorial;
  // An unfinished quest shows one of these two objects, the guide's for the tutorial line and the
  // other for the rest; a finished one shows neither. This replaces what the base call set for
  // objNotFinished, and here that object must be bound.
  objNewbieGuide->SetActive(guided && !IsDone(quest));
  objNotFinished->SetActive(!guided && !IsDone(quest));
  // Has to follow the base call, which has just set the icon of the group.
  if (info.Info->Group == kTutorialGroup) {
    questType->SetSprite(GameAssets::GetTutorQuestIcon(quest.QuestId()));
  }
  progress->SetText(text::Format("{0}/{1}", StringHelper::FormatNumber(quest.Done()),
                                 StringHelper::FormatNumber(quest.Need())));
  rewardViews->Show(info.Info->Reward);
}

void AchievementQuestCell::Show(const models::Quest& quest, int32_t counted, bool showLine) {
  const tables::QuestInfo& info = *InfoOf(quest).Info;
  // The goal is the first description parameter if there is one, else the quest's own need. With a
  // parameter of 500 and 200 counted, the label reads from 200 and 500 and the bar fills to 0.4.
  const auto needed = info.DesParams.empty() ? quest.Need() : info.DesParams[0];
  const std::string goal = StringHelper::FormatNumber(needed);
  QuestCell::Show(quest, GameAssets::GetLocalizeText(info.Name),
                  GameAssets::GetLocalizeText(info.Des, goal), showLine);
  // Replaces the fill that the base call took from Done and Need. The reward objects still go by
  // those two, not by `counted`.
  if (howFar) howFar->SetFillAmount(static_cast<float>(counted) / static_cast<float>(needed));
  progress->SetText(text::Format("{0}/{1}", StringHelper::FormatNumber(counted), goal));
  rewardViews->Show(info.Reward);
}

void DailyQuestCell::Show(const models::Quest& quest, const models::Gift* gift, bool showLine) {
  const QuestInfo2& info = InfoOf(quest);
  QuestCell::Show(quest, GameAssets::GetLocalizeText(info.Info->Name), Description(info), showLine);
  progress->SetText(text::Format("{0}/{1}", quest.Done(), quest.Need()));
  // The gift may be null, and then the strip gets an empty list.
  rewardViews->Show(gift ? ResourcesAndItems(*gift) : std::vector<std::vector<int32_t>>());
}

void TimedQuestViews::Show(const models::Quest& quest, const models::Gift& gift) const {
  constexpr int32_t kFirstGrade = 2;  // that has a chest of its own
  std::string name = GameAssets::GetLocalizeText(InfoOf(quest).Info->Name);
  const int32_t grade = quest.DelayType();
  // Grade 4 and those above it get a colour each side of the split; lower grades keep the plain
  // name.
  if (grade >= 4) name = UIHelper::Colored(grade == 4 ? "gain" : "plum", name);
  title.SetText(name);
  timer.SetText(UIHelper::RunningTimer(quest.DelaySecond()));
  // Icons are numbered from 0, so grade 2 takes icon 0 and grade 4 takes icon 2.
  questGiftType.SetSprite(GameAssets::GetTimeLimitQuestGiftIcon(quest.DelayType() - kFirstGrade));
  std::vector<std::vector<int32_t>> rewards = ResourcesAndItems(gift);
  for (auto& more : GemsAndExperience(gift)) rewards.push_back(std::move(more));
  itemViews.Show(rewards);
}

void TimeLimitQuestCell::BeReady() {
  objDoQuest->SetActive(true);
}

void TimeLimitQuestCell::Show(const models::Quest& quest, const models::Gift& gift,
                              int64_t finishedAt, bool showLine) {
  QuestCell::Show(quest, "", Description(InfoOf(quest)), showLine);
  // Comes after the base call, so that the title written here is the one that stays.
  TimedQuestViews{*title, *timer, *questGiftType, *rewardViews}.Show(quest, gift);
  runningTimer->SetEnd(finishedAt);
  // Left is read after SetEnd, so it belongs to this quest line's end and not to an earlier one.
  // If the time is already up the button shows at once, without waiting for BeReady.
  objDoQuest->SetActive(runningTimer->Left() == 0);
}
