#include <algorithm>

#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "data/rules/equipment.h"
#include "data/rules/features.h"
#include "data/rules/offers.h"
#include "data/rules/quests.h"
#include "data/rules/turns.h"
#include "realm/messages/quests.h"
#include "realm/models/activity.h"
#include "realm/models/city.h"
#include "realm/models/guild.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"

namespace realm {
namespace {

using namespace quest_action;
using namespace quest_line;

QuestLine* Line(Activity& activity, int32_t line) {
  QuestLine* lines[] = {&activity.QuestTutor, &activity.QuestMain,  &activity.QuestAchievement,
                        &activity.QuestDaily, &activity.QuestDelay, &activity.QuestGuild};
  return line >= kTutorial && line <= kGuild ? lines[line - 1] : nullptr;
}

// --- How far a quest is ---

// Tasks that count what somebody has asked for and got since the quest was opened.
struct Deed {
  int32_t action;
  const char* request;
};
constexpr Deed kDeeds[] = {{kRecruitHero, "RecruitHero"},
                           {kSoldiers, "soldiers"},
                           {kStudy, "Research"},
                           {kVictories, "victories"},
                           {kPopularSupport, "TakePopSupport"},
                           {kRelief, "PhatChuan"},
                           {kPieces, "LevelUpItem"},
                           {kDonations, "DonateGuild"},
                           {kWorldChat, "WorldChat"},
                           {kSpying, "Scout"},
                           {kGifts, "GiftToStudent"},
                           {kUpgrades, "UpgradeBuilding"},
                           {kResearch, "Research"},
                           {kAbilities, "ChangeHeroAbility"},
                           {kPurchases, "purchases"},
                           {kTurns, "turns"},
                           {kEnchanting, "EnchantSeal"},
                           {kErrands, "QuestDoCooldownQuest"}};
// Achievements name their goal by its number; they count from the first day.
constexpr Deed kGoals[] = {{2, "victories"}, {3, "raids won"}, {4, "soldiers"}, {5, "LevelUpItem"}};

template <size_t N>
int64_t Done(Person& person, const Deed (&deeds)[N], int32_t which) {
  const auto* deed = std::ranges::find(deeds, which, &Deed::action);
  return deed == std::end(deeds) ? 0 : person.notes[fmt::format("did {}", deed->request)];
}

// What the own land is known for: the guide speaks of these soldiers, and only they count for him.
int32_t FavouredSoldiers(const Player& player) {
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(player.Index->KingdomId);
  return kingdom == nullptr || kingdom->SoldierBonus.empty() ? 0 : kingdom->SoldierBonus[0];
}

bool CanTrain(const Player& player, int32_t soldiers) {
  constexpr int32_t kTraining = 3;
  return std::ranges::any_of(player.Activity->Researched, [soldiers](const auto& researched) {
    const auto* known = tables::ResearchInfo::mapInfo.Find(researched.first);
    return known && known->Effect.size() > 1 && known->Effect[0] == kTraining &&
           known->Effect[1] == soldiers;
  });
}

// Of the campaign.
int64_t OpenedChests(const Player& player) {
  constexpr int32_t kOpened = 2;
  int64_t opened = 0;
  for (const auto& [id, castle] : player.Castle->Campaign) {
    const auto chests = {castle.Chest1, castle.Chest2, castle.Chest3, castle.Chest4, castle.Chest5};
    opened += std::ranges::count(chests, kOpened);
  }
  return opened;
}

// What the person's state itself answers; none for other tasks.
std::optional<int64_t> Stands(const Player& player, const tables::QuestInfo& quest) {
  const int32_t first = quest.Params.empty() ? 0 : quest.Params[0];
  const auto building = player.Castle->Buildings.find(first);
  const bool stands = building != player.Castle->Buildings.end();
  switch (quest.Action) {
    case kBuildingLevel:
      return stands ? building->second.Level : 0;
    case kWorkers:
      return stands ? building->second.CurWorker : 0;
    case kAtWork:
      return std::ranges::count_if(player.Heroes->Heroes_,
                                   [](const auto& hero) { return hero.second.Job.Id > 0; });
    case kHero:
      return std::ranges::any_of(player.Heroes->Heroes_, [first](const auto& hero) {
        const auto* info = tables::HeroInfo::mapInfo.Find(hero.first);
        return info && info->SubID == first;
      });
    case kInGuild:
      return player.Communication->GuildId > 0;
    case kPatrols:  // of the day, as the patrol itself counts them
      return player.Activity->Summon.PatrolDailyCount;
    case kChests:
      return OpenedChests(player);
    default:
      return std::nullopt;
  }
}

// An achievement's own counter, which the client shows. What is more than the present goal counts
// for the next.
int64_t Achieved(Person& person, const tables::QuestInfo& quest) {
  constexpr int32_t kHeroes = 1;
  const int32_t goal = quest.Params.empty() ? 0 : quest.Params[0];
  const int64_t counted =
      goal == kHeroes ? std::ssize(person.player.Heroes->Heroes_) : Done(person, kGoals, goal);
  int32_t& shown = person.player.Activity->Achievement[goal];
  const int64_t wanted = quest.DesParams.empty() ? quest.Need : quest.DesParams[0];
  shown = static_cast<int32_t>(std::min(std::max<int64_t>(shown, counted), wanted));
  return shown;
}

// The guide has asked for the same before.
bool AsksForMore(const tables::QuestInfo& quest) {
  return std::ranges::any_of(tables::QuestInfo::mapInfo, [&quest](const tables::QuestInfo& one) {
    return one.Line == kTutorial && one.Action == quest.Action && one.id < quest.id;
  });
}

int64_t Progress(Person& person, int32_t line, const tables::QuestInfo& quest) {
  if (line == kAchievements) return Achieved(person, quest);
  if (const auto stands = Stands(person.player, quest)) return *stands;
  const int32_t favoured = line == kTutorial ? FavouredSoldiers(person.player) : 0;
  if (favoured > 0 && quest.Action == kStudy) return CanTrain(person.player, favoured);
  if (favoured > 0 && quest.Action == kSoldiers) {
    return person.notes[fmt::format("did soldiers {}", favoured)];
  }
  const int64_t done = Done(person, kDeeds, quest.Action);
  // Who was ahead of the guide has done the first task of its kind; "more" counts from then on.
  if (line == kTutorial && !AsksForMore(quest)) return done;
  constexpr int32_t kRoads = 2;
  if (line == kRoads && quest.Action == kVictories) return done;  // since his first day
  const auto from = person.notes.try_emplace(fmt::format("quest {} from", quest.id), done).first;
  return done - from->second;
}

// They are spent in many ways, and those that have come back meanwhile are stored with the payment.
void CountTurns(Person& person) {
  const Game& game = *person.player.Game;
  int64_t &stored = person.notes["turns"], &since = person.notes["turns since"];
  const int64_t passed = since == 0 ? 0 : game.LastUpdateTurn - since;
  const int64_t had =
      std::max(stored, std::min(stored + passed / turns::kSecondsForOne, int64_t{turns::kMost}));
  person.notes["did turns"] += std::max<int64_t>(0, had - game.Turn);
  stored = game.Turn;
  since = game.LastUpdateTurn;
}

void Count(Realm&, Person& person, int64_t) {
  CountTurns(person);
  for (int32_t line = kTutorial; line <= kDaily; ++line) {
    for (auto& [group, quest] : Line(*person.player.Activity, line)->ActiveGroups) {
      const auto* info = tables::QuestInfo::mapInfo.Find(quest.QuestId);
      if (info == nullptr || quest.Done >= quest.Need) continue;
      quest.Done = static_cast<int32_t>(
          std::clamp<int64_t>(Progress(person, line, *info), quest.Done, quest.Need));
    }
  }
}

// --- What time brings ---

// Four errands of the line, another choice each time; the better ones take longer.
void Offer(Person& person, int32_t which, int64_t now) {
  constexpr int64_t kStands = 4 * 3600, kOffered = 4, kFirstGrade = 3, kGrades = 3;
  QuestLine& line = *Line(*person.player.Activity, which);
  line.ActiveGroups.clear();
  line.Rewards.clear();
  line.RefreshDelayQuestAt = now + kStands;
  std::vector<const tables::QuestInfo*> known;
  for (const tables::QuestInfo& quest : tables::QuestInfo::mapInfo) {
    if (quest.Line == which) known.push_back(&quest);
  }
  const int64_t turn = person.notes[fmt::format("offers {}", which)]++;
  for (int64_t i = 0; i < std::min<int64_t>(kOffered, std::ssize(known)); ++i) {
    const tables::QuestInfo& quest = *known[static_cast<size_t>((turn + i) % std::ssize(known))];
    const auto grade = static_cast<int32_t>((turn + i) % kGrades);
    OpenQuest(person.player, line, quest.id);
    Quest& opened = line.ActiveGroups[quest.Group];
    opened.DelayType = kFirstGrade + grade;
    opened.DelaySecond = 900 * (1 + grade);
    for (auto& [key, cell] : line.Rewards.back().Resources) cell.Quantity *= 1 + grade;
  }
}

bool HasSeal(const Player& player) {
  return std::ranges::any_of(player.Inventory->Equips,
                             [](const auto& piece) { return IsSeal(piece.second); }) ||
         std::ranges::any_of(player.Heroes->Heroes_,
                             [](const auto& hero) { return hero.second.Seal.Id > 0; });
}

// Nobody is asked for what his level, his buildings or his studies don't allow yet.
bool CanDo(const Player& player, const tables::QuestInfo& quest) {
  namespace building = DataHelper::building;
  const int32_t level = player.Game->Level, opened = player.Game->GameFeature;
  const auto stands = [&player](int32_t id) { return player.Castle->Buildings.at(id).Level > 0; };
  switch (quest.Action) {
    case kSoldiers:
      return stands(building::kBarracks);
    case kPatrols:
      return level >= feature::kPatrolsFromLevel;
    case kPieces:
      return (opened & feature::kEquipLevel) != 0;
    case kDonations:
      return player.Communication->GuildId > 0;
    case kSpying:
      return level >= feature::kFightsFromLevel && (opened & feature::kSpies) != 0;
    case kGifts:
      return !player.Communication->Students.empty();
    case kResearch:
      return stands(building::kLab);
    case kAbilities: {  // nobody is asked to pay for it
      constexpr int32_t kFreeChange = 52;
      const auto charms = player.Inventory->Items.find(kFreeChange);
      return charms != player.Inventory->Items.end() && charms->second >= quest.Need;
    }
    case kEnchanting:
      return level >= DataHelper::kSealsFromLevel && HasSeal(player);
    default:
      return true;
  }
}

// What becomes possible during the day joins the others.
void OpenDaily(Person& person) {
  QuestLine& daily = person.player.Activity->QuestDaily;
  for (const tables::QuestInfo& quest : tables::QuestInfo::mapInfo) {
    if (quest.Line != kDaily || daily.ActiveGroups.contains(quest.Group) ||
        std::ranges::count(daily.ListFinishedQuestId, quest.id) > 0 ||
        !CanDo(person.player, quest)) {
      continue;
    }
    OpenQuest(person.player, daily, quest.id);
    person.notes.erase(fmt::format("quest {} from", quest.id));
  }
}

void Renew(Realm&, Person& person, int64_t now) {
  Activity& activity = *person.player.Activity;
  for (const int32_t line : {kTimed, kGuild}) {
    if (Line(activity, line)->RefreshDelayQuestAt <= now) Offer(person, line, now);
  }
  const int64_t today = DataHelper::findServerDay(now);
  const auto day = person.notes.try_emplace("day of quests", today).first;
  if (std::exchange(day->second, today) != today) {
    activity.Summon.PatrolDailyCount = 0;
    activity.QuestDaily = {.LineId = kDaily};
  }
  if (person.player.Index->KingdomId != 0) OpenDaily(person);  // who has no land yet has none
}

// --- What the player asks ---

// Takes a quest off its line; its reward.
Gift Finish(QuestLine& line, int32_t group) {
  const int32_t id = line.ActiveGroups[group].QuestId;
  line.ActiveGroups.erase(group);
  line.ListFinishedQuestId.push_back(id);
  const auto reward = std::ranges::find(line.Rewards, id, &Gift::Id);
  if (reward == line.Rewards.end()) return {};
  Gift given = *reward;
  line.Rewards.erase(reward);
  return given;
}

void TakeReward(Turn& turn, const ask::QuestGetReward& asked) {
  Player& player = turn.player();
  QuestLine* line = Line(*player.Activity, asked.quest_line);
  Turn::Require(line != nullptr && asked.quest_line <= kDaily, "Không có nhiệm vụ này.");
  const auto quest = line->ActiveGroups.find(asked.quest_group);
  Turn::Require(quest != line->ActiveGroups.end() && quest->second.QuestId == asked.quest_id,
                "Nhiệm vụ này đã xong.");
  Turn::Require(quest->second.Done >= quest->second.Need, "Nhiệm vụ chưa xong.");
  QuestGetRewardResponse answer{.Reward = Finish(*line, asked.quest_group)};
  Give(player, answer.Reward);
  if (const auto* info = tables::QuestInfo::mapInfo.Find(asked.quest_id); info && info->Next > 0) {
    OpenQuest(player, *line, info->Next);
  }
  // Who needs no guide any more goes out to conquer.
  constexpr int32_t kRoadOfConquest = 39;
  if (line == &player.Activity->QuestTutor && line->ActiveGroups.empty()) {
    OpenQuest(player, player.Activity->QuestMain, kRoadOfConquest);
  }
  turn.Answer(answer);
}

void OpenChest(Turn& turn, const ask::QuestOpenChest& asked) {
  QuestLine& daily = turn.player().Activity->QuestDaily;
  const auto* chest = std::ranges::find(kDailyChests, asked.chest_id, &BonusChest::id);
  Turn::Require(chest != std::end(kDailyChests), "Không có rương này.");
  Turn::Require(std::ssize(daily.ListFinishedQuestId) >= chest->needed,
                fmt::format("Xong {} việc trong ngày thì mở được rương này.", chest->needed));
  Turn::Require(std::ranges::count(daily.ListOpenedChestId, asked.chest_id) == 0,
                "Rương đã mở rồi.");
  daily.ListOpenedChestId.push_back(asked.chest_id);
  QuestOpenChestResponse answer;
  for (const auto& reward : chest->rewards) Fill(answer.Reward, reward);
  Give(turn.player(), answer.Reward);
  turn.Answer(answer);
}

QuestLine& TimedLine(Turn& turn, int32_t line) {
  Turn::Require(line == kTimed || line == kGuild, "Không có nhiệm vụ này.");
  Turn::Require(line == kTimed || turn.player().Communication->GuildId > 0,
                "Ngài chưa vào hội nào. Mời ngài mở Bang hội mà xin vào.");
  return *Line(*turn.player().Activity, line);
}

void SendHero(Turn& turn, const ask::QuestDoCooldownQuest& asked) {
  constexpr int32_t kTurns = 10;
  QuestLine& line = TimedLine(turn, asked.quest_line);
  const auto quest = line.ActiveGroups.find(asked.quest_group);
  Turn::Require(quest != line.ActiveGroups.end(), "Việc này đã có người làm.");
  Turn::Require(line.FinishedDelayQuestAt <= turn.realm.Clock(),
                "Người của ngài còn đang nghỉ. Ngài rút ngắn, hoặc chờ họ nghỉ xong.");
  HeroOf(turn.player(), asked.staff);  // refuses when he is not there
  PayTurns(turn.player(), kTurns, turn.realm.Clock());
  line.FinishedDelayQuestAt = turn.realm.Clock() + quest->second.DelaySecond;
  const int32_t errand = quest->second.QuestId;
  QuestDoCooldownQuestResponse answer{.Reward = Finish(line, asked.quest_group)};
  answer.Reward.Title = "Xong việc: " + NameOf(RowOf<tables::QuestInfo>(errand).Name);
  Give(turn.player(), answer.Reward);
  turn.Answer(answer);
}

void Refresh(Turn& turn, const ask::QuestRefreshCooldownQuest& asked) {
  constexpr int32_t kResetItem = 8;
  TimedLine(turn, asked.quest_line);
  Player& player = turn.player();
  if (player.Inventory->Items[kResetItem] > 0) {
    --player.Inventory->Items[kResetItem];
  } else {
    PayCash(player, player.Price->Prices[asked.quest_line == kGuild ? 20 : 2]);
  }
  Offer(turn.person(), asked.quest_line, turn.realm.Clock());
}

void SkipRest(Turn& turn, const ask::QuestSkipCooldownQuest& asked) {
  QuestLine& line = TimedLine(turn, asked.quest_line);
  const int64_t left = line.FinishedDelayQuestAt - turn.realm.Clock();
  Turn::Require(left > 0, "Người của ngài đã nghỉ xong.");
  PayCash(turn.player(), DataHelper::CashToSkipDelayQuest(left));
  line.FinishedDelayQuestAt = turn.realm.Clock();
}

const bool kRules = Register({TakeReward, OpenChest, SendHero, Refresh, SkipRest}) &&
                    RegisterPassing(Renew) && RegisterPassing(Count);

}  // namespace
}  // namespace realm
