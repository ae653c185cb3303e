/*
 * Makes a person's starting state, from land to letters, for a newcomer, for one of the longer
 * settled kinds, or for a neighbour whose heroes are exchanged for others. Settle picks a Start
 * and hands the same Player from helper to helper, which fill it part by part. The order matters:
 * rank comes before quests, castle and heroes before the posts, the stores before the arms, and
 * the strengths are reckoned before the army is drawn up. Times are in seconds, counted from now
 * or from when he last played.
 */
#include <algorithm>
#include <ranges>

#include "data/rules/buildings.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/offers.h"
#include "data/rules/quests.h"
#include "data/rules/rewards.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/text/unicode.h"
#include "realm/models/activity.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/armies.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "realm/server/rules/strengths.h"
#include "realm/server/settlers.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"

namespace realm {
namespace {

namespace building = DataHelper::building;

constexpr int64_t kDay = 86400;

// What a person begins with. Levels by building, from 1 to 18.
struct Start {
  std::string_view name;
  int32_t kingdom;
  // Entry 0 is building 1. A 0 means not built; a number above the building's own highest level is
  // cut down to it in Build.
  std::array<int32_t, 18> buildings;
  int32_t glory;
  int32_t heroes;
  int32_t hero_level;
  int64_t land;
  int64_t stock;  // of food and gold
  int64_t cash;
};

constexpr Start kNewcomer = {.name = "Người mới",
                             .kingdom = 4,
                             .buildings = {1, 1, 1, 1, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0},
                             .glory = 20,
                             .heroes = 4,
                             .hero_level = 3,
                             .land = 1000000,
                             .stock = 60000,
                             .cash = 200};
// The temple is older than his city, and complete.
constexpr Start kLord = {
    .name = "Lê Minh",
    .kingdom = 4,
    .buildings = {14, 13, 14, 12, 11, 10, 13, 8, 9, 14, 8, 0, 15, 9, 10, 4, 8, 9},
    .glory = 15200,
    .heroes = 14,
    .hero_level = 38,
    .land = 4000000,
    .stock = 720000,
    .cash = 3400};

// Spies serve him, the market takes his goods, and Cổ Loa is open to his guild.
constexpr Start kMarshal = {
    .name = "Trần Quang",
    .kingdom = 4,
    .buildings = {20, 19, 19, 18, 17, 17, 18, 16, 16, 19, 14, 12, 15, 15, 16, 13, 15, 15},
    .glory = 78500,
    .heroes = 24,
    .hero_level = 56,
    .land = 9000000,
    .stock = 2400000,
    .cash = 12800};

// Everything about him takes the most room.
constexpr Start kGiant = {
    .name = "Đông Phương Mẫn",
    .kingdom = 4,
    .buildings = {20, 19, 19, 18, 17, 17, 18, 16, 16, 19, 14, 12, 15, 15, 16, 13, 15, 15},
    .glory = 888'888'888,
    .heroes = 48,
    .hero_level = 98,
    .land = 8'888'888'000,
    .stock = 888'888'888,
    .cash = 88'888'888};

// So rich and late that no stock of his fits 32 bits.
constexpr Start kKing = {
    .name = "Đinh Vương",
    .kingdom = 4,
    .buildings = {30, 30, 30, 30, 30, 30, 30, 30, 30, 30, 30, 30, 30, 30, 30, 30, 30, 30},
    .glory = 2'000'000'000,
    .heroes = 60,
    .hero_level = 105,
    .land = 200'000'000'000,
    .stock = 9'000'000'000,
    .cash = 5'000'000'000};

void Build(Castle& castle, const Start& start) {
  for (int32_t id = 1; id <= 18; ++id) {
    Building& building = castle.Buildings[id];
    building.Id = id;
    const tables::BuildingInfo& info = RowOf<tables::BuildingInfo>(id);
    building.Level = std::min(start.buildings[static_cast<size_t>(id - 1)], info.MaxLv);
    building.Staff.resize(static_cast<size_t>(info.NumOfStaff));
  }
  // Of a newcomer's 1000000, the farm gets 300000, the workshop 250000, training 120000 and the
  // president 200000; a quarry that is built takes 50000 more. The levels must be set by now,
  // since the quarry's decides on its share.
  const int64_t land = start.land;
  castle.Land = {.LandTotal = land,
                 .LandFarm = land * 30 / 100,
                 .LandWorkshop = land * 25 / 100,
                 .LandTrainingGroup = land * 12 / 100,
                 .LandPresident = land * 20 / 100,
                 .LandQuarry = castle.Buildings[building::kQuarry].Level > 0 ? land * 5 / 100 : 0};
  // What is left, not a share of its own, so that the parts add up to the total however the
  // divisions round: for a newcomer 130000 without a quarry, 80000 with one.
  castle.Land.LandWaste = land - castle.Land.LandFarm - castle.Land.LandWorkshop -
                          castle.Land.LandTrainingGroup - castle.Land.LandPresident -
                          castle.Land.LandQuarry;
  for (const auto& [id, of] : std::initializer_list<std::pair<int32_t, int64_t>>{
           {building::kFarm, castle.Land.LandFarm},
           {building::kWorkshop, castle.Land.LandWorkshop},
           {building::kTrainingGround, castle.Land.LandTrainingGroup},
           {building::kQuarry, castle.Land.LandQuarry}}) {
    // One place for ten of land, and nine in ten of them taken: a newcomer's farm has 30000 places
    // and 27000 workers, which Settle halves afterwards.
    castle.Buildings[id].MaxWorker = of / 10;
    castle.Buildings[id].CurWorker = of / 10 * 9 / 10;
  }
  castle.NumUpgradeSlot = 1;
  castle.Popularity = 88;
  castle.Pop = land * 15 / 100;
}

// Instead of as many from their kingdom, whom everybody there would have: people of his own, who
// have grown until they are as strong as those.
void Exchange(std::map<int32_t, Hero>& heroes, int32_t neighbour) {
  const auto best_first = [](const Hero& hero) { return std::pair(-hero.Power, hero.Id); };
  std::vector<Hero> others, own;
  for (const auto& [id, hero] : heroes) others.push_back(hero);
  std::ranges::sort(others, {}, best_first);
  others.resize(std::min<size_t>(others.size(), kFollowers));
  for (int32_t place = 0; place < std::ssize(others); ++place) {
    own.push_back(MakeHero(FollowerOf(neighbour, place), others[0].Level));
  }
  const auto leaders = std::min<std::ptrdiff_t>(kArmyRoles, std::ssize(own));
  // The first places, as many as the army has roles, are sorted among themselves, and the rest
  // apart. So the leading followers are matched with the strongest of the others, even if one
  // further down is stronger than they are.
  std::ranges::sort(own.begin(), own.begin() + leaders, {}, best_first);
  std::ranges::sort(own.begin() + leaders, own.end(), {}, best_first);
  heroes.clear();
  for (size_t i = 0; i < own.size(); ++i) {
    constexpr int32_t kHighest = 105;
    constexpr int64_t kAlone = 102;  // percent: who comes from far away has no companions here
    // Levels 1 to 104, as iota leaves out its end; when none of them is enough, the person gets
    // 105.
    const auto levels = std::views::iota(1, kHighest);
    // A binary search for the lowest level that is strong enough; it counts on Power never falling
    // as the level rises. Against a Power of 1000 the mark is 1020: with 1010 at level 40 and 1030
    // at 41, he gets 41.
    const auto grown = std::ranges::partition_point(levels, [&](int32_t level) {
      return MakeHero(own[i].Id, level).Power < others[i].Power * kAlone / 100;
    });
    const int32_t level = grown == levels.end() ? kHighest : *grown;
    heroes[own[i].Id] = MakeHero(own[i].Id, level, others[i].Loyal);
  }
}

// People of the own kingdom, the lesser ones first; the last is the lord's own portrait.
void Gather(Player& player, const Start& start, int32_t neighbour) {
  std::vector<const tables::HeroInfo*> all;
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    if (hero.Kingdom == start.kingdom && hero.id < DataHelper::kFirstNpc) all.push_back(&hero);
  }
  std::ranges::sort(all, {},
                    [](const tables::HeroInfo* hero) { return std::pair(hero->Talent, hero->id); });
  // A kingdom without heroes leaves the player without any, and the warlord unset.
  if (all.empty()) return;
  const size_t count = std::min(all.size(), static_cast<size_t>(start.heroes));
  for (size_t i = 0; i < count; ++i) {
    // A newcomer's four are at 3, 6, 9 and 3 again. Every fourth, beginning with the first, is at
    // 92 in loyalty, the others at 100.
    const auto level = static_cast<int32_t>(start.hero_level + 3 * (i % 3));
    player.Heroes->Heroes_[all[i]->id] = MakeHero(all[i]->id, level, i % 4 == 0 ? 92 : 100);
  }
  if (neighbour > 0) Exchange(player.Heroes->Heroes_, neighbour);
  // Exchange has emptied the map of the heroes chosen above, so a neighbour's warlord can't be one
  // of them; the follower of place 0 is among those it made.
  const int32_t warlord = neighbour > 0 ? FollowerOf(neighbour, 0) : all[count - 1]->id;
  player.Heroes->WarlordId = warlord;
  player.Index->Warlord = warlord;
}

// Heroes take the first posts that are built, one each; who has long ruled thinks of the others,
// too.
void Employ(Player& player, bool everywhere) {
  if (player.Heroes->Heroes_.empty()) return;
  auto hero = player.Heroes->Heroes_.begin();
  std::vector<int32_t> posts = {building::kHeadquarters, building::kFarm,  building::kWorkshop,
                                building::kBarracks,     building::kHouse, building::kLab,
                                building::kShieldFactory};
  for (const auto& [id, building] : player.Castle->Buildings) {
    if (everywhere && std::ranges::find(posts, id) == posts.end()) posts.push_back(id);
  }
  const std::ptrdiff_t free = everywhere ? 3 : 1;
  for (const int32_t id : posts) {
    Building& building = player.Castle->Buildings[id];
    if (building.Level == 0 || building.Staff.empty()) continue;
    // Some stay without a post. A newcomer's four heroes fill three posts at most; then one is
    // left and this returns.
    if (std::distance(hero, player.Heroes->Heroes_.end()) <= free) return;
    // Building and hero point to each other, so a change to one side needs the same on the other.
    building.Staff[0] = hero->first;
    hero->second.Job = {.Id = id, .Proficiency = 60};
    ++hero;
  }
}

void Research(Player& player, int32_t cell, int32_t level) {
  // The key is the cell times a hundred plus the level: cell 43 at 3 marks 4301, 4302 and 4303.
  // The lower levels are marked as well, and a level has to stay below 100.
  for (int32_t i = 1; i <= level; ++i) player.Activity->Researched[cell * 100 + i] = 1;
}

// In the campaign, by who has this rank.
int32_t VictoriesOf(int32_t level) {
  constexpr int32_t kForces = 20, kLatest = 5;  // of a castle; beaten of the last one
  // Two levels for a castle, less one castle: level 10 gives 4 castles and 85 victories, level 1
  // gives none and 5, and from kTopLordLevel on it is 9 castles and 185.
  const int32_t castles = level >= DataHelper::kTopLordLevel ? 9 : std::max(1, level / 2) - 1;
  return castles * kForces + kLatest;
}

// The first of a row that he hasn't got behind him.
void OpenNext(Player& player, int32_t quest, int32_t done) {
  const auto& all = tables::QuestInfo::mapInfo;
  const auto* next = all.Find(quest);
  // Goes on while the goal is reached, and equal is reached: with goals of 3, 5 and 8 and 5 done,
  // the one of 8 is opened. A row that ends first opens nothing.
  for (size_t i = 0; i < all.size() && next != nullptr && next->Need <= done; ++i) {
    next = all.Find(next->Next);  // a row may be a ring
  }
  if (next != nullptr) OpenQuest(player, player.Activity->QuestMain, next->id, done);
}

// Goals that he has behind him are done with; he is halfway to the others.
void OpenQuests(Player& player, bool newcomer) {
  Activity& activity = *player.Activity;
  activity.QuestTutor.LineId = quest_line::kTutorial;
  activity.QuestMain.LineId = quest_line::kMain;
  activity.QuestAchievement.LineId = quest_line::kAchievements;
  activity.QuestDaily.LineId = quest_line::kDaily;
  activity.QuestDelay.LineId = quest_line::kTimed;
  activity.QuestGuild.LineId = quest_line::kGuild;
  if (newcomer) OpenQuest(player, activity.QuestTutor, 1);
  const int32_t victories = newcomer ? 0 : VictoriesOf(player.Game->Level);
  if (newcomer) {
    OpenQuest(player, activity.QuestMain, 20);
  } else {
    constexpr int32_t kHeadquarters = 28, kRoad = 41;
    // Two rows, measured by different things: the first by the level of the headquarters, the
    // other by victories. The castle must be built by now.
    OpenNext(player, kHeadquarters, player.Castle->Buildings[building::kHeadquarters].Level);
    OpenNext(player, kRoad, victories);
  }
  for (const tables::QuestInfo& quest : tables::QuestInfo::mapInfo) {
    constexpr int32_t kVictories = 2;
    // Goals of victories that he has already won are passed over, so that they don't take the
    // place of one beyond them in their group.
    if (quest.Line == quest_line::kAchievements && quest.Params[0] == kVictories &&
        quest.Need <= victories)
      continue;
    // One goal for a group: the first that the table brings, as long as none is active there. Half
    // of it counts as done, so a goal of 15 starts at 7.
    if (quest.Line == quest_line::kAchievements &&
        !activity.QuestAchievement.ActiveGroups.contains(quest.Group)) {
      OpenQuest(player, activity.QuestAchievement, quest.id, newcomer ? 0 : quest.Need / 2);
    }
  }
}

// Soon something happens of every kind that a phone reminds of, but for wars and the guild's tasks:
// their time comes when one registers, or has done one. What he began when he last played may be
// over.
void FillCalendar(Player& player, int64_t now, int64_t last_played) {
  constexpr int32_t kHour = 3600;
  player.Castle->RecruitSoldierTime.Infantry = last_played + kHour / 30;  // as so many take
  player.Battle->Arena.FinishedRegisterAt = now + 5 * kHour;
  if (last_played < now) return;
  player.Activity->Summon = {.PatrolDailyCount = 1, .PatrolFreeAt = now + kHour / 4};
  if (player.Heroes->Heroes_.size() <= 3) return;
  // The second to last by id. When Employ goes everywhere it stops at three heroes without posts,
  // so this one is free; the check above makes sure that there are enough to step back over.
  Hero& away = std::prev(player.Heroes->Heroes_.end(), 2)->second;
  away.TaskId = 6;
  away.TaskFinishedAt = player.Activity->Summon.PatrolFreeAt;
}

std::vector<Hero*> TheStrongestFirst(Player& player) {
  std::vector<Hero*> heroes;
  for (auto& [id, hero] : player.Heroes->Heroes_) heroes.push_back(&hero);
  std::ranges::sort(heroes, std::greater(), &Hero::Power);
  return heroes;
}

// To those who stand next to the warlord.
void GrantTitles(Player& player) {
  std::vector<Hero*> heroes = TheStrongestFirst(player);
  std::erase(heroes, &player.Heroes->Heroes_[player.Heroes->WarlordId]);
  constexpr int32_t kTitles[] = {5, 4, 3};
  for (size_t rank = 0; rank < std::min(heroes.size(), std::size(kTitles)); ++rank) {
    player.Heroes->Titles[kTitles[rank]] = heroes[rank]->Id;
  }
}

// As far as the quality lets a piece grow.
int32_t LevelOf(int32_t quality, int32_t wanted) {
  const auto* row = tables::QualityInfo::mapInfo.Find(quality);
  return row ? std::min(wanted, row->MaxLevel) : wanted;
}

// The strongest are armed first: one in full, each of the others with less.
void Arm(Player& player) {
  // FillArmoury must have run before: it numbers its pieces from 1 without looking at what is
  // worn, and could otherwise give an id that is already taken.
  const std::vector<Hero*> heroes = TheStrongestFirst(player);
  constexpr int32_t kPlaces = 6;
  constexpr int32_t kPieces[] = {6, 5, 3, 2};
  constexpr int32_t kSets[] = {5, 4, 3, 3};
  constexpr int32_t kGems[] = {12, 52, 42, 72, 62, 32};
  for (size_t rank = 0; rank < std::min(heroes.size(), std::size(kPieces)); ++rank) {
    for (int32_t place = 0; place < kPieces[rank]; ++place) {
      const bool best = rank == 0 && place == 2;
      // Six kinds make a set, so a set of 5 gives 25 to 30, one of 4 begins at 19 and one of 3 at
      // 13. By rank the levels are 37, 27, 17 and 17, unless the quality allows less, and the
      // stars 4, 3, 2 and 1. The first two ranks take their first gem from the list by place, but
      // the third piece of the strongest has one of its own, and carries his id and an effect.
      heroes[rank]->*kWorn[static_cast<size_t>(place)].piece = {
          .Id = NextEquipId(player),
          .EquipId = (kSets[rank] - 1) * kPlaces + place + 1,
          .Gem1 = best       ? 43
                  : rank < 2 ? kGems[place]
                             : place % 2 - 1,
          .Gem2 = best ? 21 : -1,
          .Gem3 = -1,
          .Quality = kSets[rank] - 1,
          .Star = 4 - static_cast<int32_t>(rank),
          .Level = LevelOf(kSets[rank] - 1, 10 * kSets[rank] - 13),
          .PerHeroId = best ? heroes[rank]->Id : 0,
          .PerEffectId = best ? 9 : 0,
          .PerEffectValue = best ? 6 : 0,
          .PerLevel = best ? 2 : 0};
    }
  }
}

// Pieces of several sets, some with a gem; then one ready for more than their levels, with others
// of its set; and seals.
void FillArmoury(Inventory& store) {
  // Counts from 1 by itself, so the store must have no pieces yet, or they would be overwritten.
  int32_t last = 0;
  const auto add = [&](int32_t kind, int32_t quality, int32_t star, int32_t level) -> Equip& {
    ++last;
    return store.Equips[last] = {.Id = last,
                                 .EquipId = kind,
                                 .Gem1 = -1,
                                 .Gem2 = -1,
                                 .Gem3 = -1,
                                 .Quality = quality,
                                 .Star = star,
                                 .Level = LevelOf(quality, level)};
  };
  for (int32_t i = 1; i <= 12; ++i) {
    // Kinds 13 to 24, with qualities 2, 3 and 1 in turn. The third, for one, is kind 15 of quality
    // 1 with 3 stars, at level 13 if that quality goes so far.
    Equip& piece = add(12 + i, 1 + i % 3, i % 4, 10 + i);
    if (i % 3 == 0) piece.Gem1 = 11, piece.Gem2 = 0;
  }
  for (int32_t i = 13; i <= 16; ++i) add(12 + i, i == 15 ? 5 : 4, 3, i == 15 ? 50 : 35);

  const auto add_seal = [&](int32_t kind, int32_t quality, int32_t level) -> Equip& {
    Equip& seal = add(kind, quality, 0, level);
    seal.BreakThroughExp = RowOf<tables::SealExpTreeInfo>(level).Exp;
    return seal;
  };
  for (int i = 0; i < 3; ++i) {
    Equip& seal = add_seal(37, 3, 30);
    seal.SealKingdom = 2;
    seal.SealEnchantLevel = 4;
    seal.SealExtra1Id = 9;
    seal.SealExtra1Value = 40;
  }
  Equip& best = add_seal(39, 4, 26);
  best.SealKingdom = 1;
  best.SealEnchantLevel = 12;
  best.SealExtra1Id = 4;
  best.SealExtra1Value = 75;
}

// Something of everything.
void FillStores(Inventory& store) {
  store.Items = {{2, 60},  {3, 25},  {6, 48},  {7, 12},  {8, 3},   {9, 7},   {10, 4}, {11, 24},
                 {12, 9},  {13, 5},  {14, 2},  {15, 30}, {16, 18}, {17, 6},  {18, 1}, {19, 3},
                 {20, 2},  {22, 3},  {23, 3},  {24, 1},  {25, 1},  {30, 2},  {38, 1}, {43, 1},
                 {52, 2},  {55, 12}, {56, 20}, {59, 12}, {66, 80}, {67, 45}, {69, 4}, {70, 5},
                 {75, 30}, {76, 90}, {77, 6},  {78, 9},  {87, 1},  {90, 1}};
  store.Gems = {{11, 14}, {12, 3}, {21, 9}, {22, 4},  {31, 6},
                {41, 5},  {43, 1}, {51, 2}, {61, 11}, {84, 1}};
  int32_t cards = 3;
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    // No chance in it: after 3 come 26, 4, 33 and 53, the same each time while the table keeps its
    // order. The remainder keeps the number between 0 and 60.
    store.Cards[hero.id] = cards = (cards * 7 + 5) % 61;
  }
  FillArmoury(store);
}

// A city of some weeks: something is being built and studied, something lies in the stores.
void Live(Player& player, int64_t now, int64_t last_played) {
  Building& house = player.Castle->Buildings[building::kHouse];
  house.UpgradingLevel = house.Level + 1;
  const auto next = DataHelper::FindBuildingLevel(house.Id, house.UpgradingLevel);
  // Half of the building time is left, counted from when he last played, so for a lord two days
  // away it may be over. Without a row for the next level it is an hour and a half.
  house.FinishedUpgradeAt = last_played + (next ? next->seconds / 2 : 5400);
  player.Castle->NumUpgradeSlot = 2;
  for (const auto& [cell, level] : std::initializer_list<std::pair<int32_t, int32_t>>{
           {1, 3},  {44, 4}, {43, 3}, {45, 2}, {46, 2}, {6, 1},  {10, 4}, {11, 3},
           {14, 3}, {13, 2}, {12, 1}, {20, 1}, {21, 1}, {31, 1}, {32, 1}, {33, 1},
           {34, 1}, {35, 1}, {36, 1}, {38, 3}, {39, 2}, {50, 3}, {49, 3}}) {
    Research(player, cell, level);
  }
  // Level 4 of cell 43: the list above has to bring that cell to 3 and no further, or he would
  // study what he knows.
  constexpr int32_t kStudy = 4304;
  player.Activity->Researching[kStudy] =
      static_cast<int32_t>(last_played + RowOf<tables::ResearchInfo>(kStudy).Seconds / 2);
  FillCalendar(player, now, last_played);
  player.Game->Soldiers = {.Peasant = 3200,
                           .Infantry = 5200,
                           .Archers = 3100,
                           .FlailElephant = 120,
                           .Cavalry = 900,
                           .Sword = 1800};
  player.Battle->SoldierLevel = {
      .Peasant = 1, .Infantry = 4, .Archers = 3, .FlailElephant = 1, .Cavalry = 2, .Sword = 3};
  FillStores(*player.Inventory);
  constexpr int32_t kRebirths = 4;
  Hero& warlord = player.Heroes->Heroes_[player.Heroes->WarlordId];
  warlord.RebornCount = kRebirths;
  warlord.StrategyLevel.TotalPoints =
      DataHelper::StrategyPoints(RowOf<tables::HeroInfo>(warlord.Id), kRebirths);
  player.Game->ChieuHienCard = 32;
  player.Game->ChieuHienCoin = 460;
  player.Game->Vip = {.Level = 3, .Exp = 820, .ExpireAt = static_cast<int32_t>(now + 20 * kDay)};
}

void FillPurse(Game& game, const Start& start, bool newcomer, int64_t now) {
  game.Turn = newcomer ? 120 : 340;
  game.LastUpdateTurn = now;
  game.Cash = start.cash;
  game.HungBao = newcomer ? 0 : 260;
  game.NhietHuyet = newcomer ? 100 : 82;
  game.Season = 1;
  game.NextSeasonAt = now + 18000;
  game.NextMidnightAt = NextMidnight(now);
  game.Resource = {.Gold = start.stock,
                   .Food = start.stock,
                   .Shield = newcomer ? 0 : 900,
                   .Bow = newcomer ? 0 : 700,
                   .Horse = newcomer ? 0 : 260,
                   .Elephant = newcomer ? 0 : 40,
                   .Sword = newcomer ? 0 : 5000,
                   .Peasant = newcomer ? 3200 : 36000,
                   .HoaCuong = newcomer ? 0 : 4200};
  game.Soldiers.Peasant = game.Resource.Peasant;
}

// He has read those that came before he last played.
void WriteLetters(Player& player, bool newcomer, int64_t now) {
  const auto write = [&](const char* title, const std::string& words, int64_t ago) -> Gift& {
    const int32_t id = ++player.Inbox->GenId;
    Gift& letter = player.Inbox->Inbox_[id];
    // The two weeks run from the writing: a letter of three days ago has eleven left.
    letter = {.Id = id, .CreateAt = now - ago, .ExpireAt = now - ago + 14 * kDay};
    letter.Title = title;
    letter.Description = words;
    letter.SenderName = "Triều đình";
    // Index has to be filled before this. For a lord who last played two days ago, the letter of
    // three days ago is read and the one of a day and two hours ago is new.
    letter.IsNew = letter.CreateAt > player.Index->LastLogin;
    return letter;
  };
  if (!newcomer) {
    write("Lời khen của triều đình",
          "Trấn của ngài đường sá thông, kho lẫm đầy, trộm cướp vắng. Quan kinh lược đi qua đã "
          "tâu lại từng điều. Mong ngài giữ được như thế.",
          3 * kDay);
    write("Đê sông Cái đã hàn khẩu",
          "Nhờ phu các trấn góp sức, khúc đê vỡ tháng trước nay đã liền. Ruộng hai bên bờ kịp vụ "
          "chiêm.",
          kDay + 7300);
  }
  Gift& welcome =
      newcomer
          ? write("Gạo mừng thành mới", "Chút lương thực này giúp ngài lúc đầu.", 0)
          : write("Lộc cơm mới",
                  "Mùa này được lúa, triều đình chia lộc cho các trấn. Phần của ngài đây.", 5400);
  // Set by hand: a newcomer's letter is written at the very moment of his last login, which
  // wouldn't count as new, and neither would a marshal's from an hour and a half ago.
  welcome.IsNew = true;
  Fill(welcome, std::array{reward::kResource, resource::kFood, 5000});
  Fill(welcome, std::array{reward::kItem, 12, 2});
}

std::map<int32_t, int32_t> PriceList() {
  return {{1, 100}, {2, 20},  {3, 20},   {4, 180}, {5, 30},   {6, 280}, {7, 50},
          {8, 10},  {9, 20},  {10, 180}, {11, 10}, {12, 500}, {13, 10}, {14, 15},
          {15, 20}, {16, 20}, {17, 20},  {18, 20}, {19, 20},  {20, 20}, {21, 100},
          {22, 20}, {23, 40}, {24, 250}, {25, 20}, {26, 20},  {27, 20}, {28, 20}};
}

}  // namespace

// Names change just in a giant's realm: lengthened, then cut to 15 UTF-16 units. The addition
// alone is longer than that, so even a short name fills the room.
std::string NameHere(const Realm& realm, std::string_view name) {
  constexpr size_t kLongest = 15;
  if (realm.TheOptions().as != "giant") return std::string(name);
  const std::string longer = std::string(name) + " Thượng Phương Mẫn";
  return std::string(text::Utf16Prefix(longer, kLongest));
}

// A kind that isn't among the four makes a newcomer. Whatever the person had as a player is
// replaced. A newcomer's id needs at least three characters, as his name takes what follows them,
// and a neighbour's has to begin with a number, which Gather is given.
void Settle(Person& person, std::string_view kind, int64_t now, int32_t kingdom) {
  constexpr std::pair<std::string_view, const Start*> kSettled[] = {
      {"lord", &kLord}, {"marshal", &kMarshal}, {"giant", &kGiant}, {"king", &kKing}};
  const auto* settled =
      std::ranges::find(kSettled, kind, &std::pair<std::string_view, const Start*>::first);
  const bool newcomer = settled == std::end(kSettled);
  Start start = newcomer ? kNewcomer : *settled->second;
  if (kingdom != 0) start.kingdom = kingdom;
  constexpr std::string_view kNewcomerOf = "newcomer-";  // and the number of his land
  // Just the last character is read, so the number has one digit. It goes before the kingdom
  // passed in: newcomer-3 gives 3.
  if (kind.starts_with(kNewcomerOf)) start.kingdom = kind.back() - '0';
  const bool is_played = kingdom == 0 || kind == "stranger";
  const int64_t last_played = is_played && kind == "lord" ? now - 2 * kDay : now;
  Player& player = person.player = {};
  person.intro_step = kind == "stranger" ? 0 : 1000;
  // With a kingdom given, a stranger goes on and is settled as a newcomer.
  if (kind == "stranger" && kingdom == 0) {  // nobody yet
    player.Index->UserId = person.id;
    player.Game->Level = 1;  // his first level is no news that interrupts the story
    return;
  }

  *player.Index = {
      .UserId = person.id,
      .UserName = std::string(start.name) + (newcomer ? " " + person.id.substr(3) : ""),
      .LastLogin = last_played,
      .KingdomId = start.kingdom,
      .ProtectTo = newcomer ? now + kFirstTruce : 0,
      .CreateAt = now - (newcomer ? 0 : 30 * kDay)};
  // OpenQuests counts victories from Game->Level, so the rank has to be there first. FillPurse
  // sets its fields one by one and leaves the level as it is.
  Honour(player, start.glory);
  FillPurse(*player.Game, start, newcomer, now);
  if (newcomer) {  // his first army can be armed as his kingdom is known for
    constexpr int32_t kMen = 600, kLong = 1500, kSoon = 5;
    const int32_t soldiers = RowOf<tables::KingdomInfo>(start.kingdom).SoldierBonus[0];
    const auto& info = RowOf<tables::SoldierInfo>(soldiers);
    // Who makes more of them comes late to some: horses and elephants must last longer.
    const int32_t maker = info.MaterialType - resource::kShields + building::kShieldFactory;
    // The line above counts on the makers following one another in the order of the materials. One
    // that needs headquarters of 5 or less means 600 men, another 1500; with a Unit of 4 that is a
    // stock of 150 or 375. It replaces what FillPurse has put there.
    const bool soon = RowOf<tables::BuildingInfo>(maker).RequireHQLevel <= kSoon;
    *Stock(player, info.MaterialType) = (soon ? kMen : kLong) / info.Unit;
  }
  player.Price->Prices = PriceList();

  Build(*player.Castle, start);
  if (newcomer)
    player.Castle->Buildings[building::kFarm].CurWorker /= 2;  // the guide asks for more
  Gather(player, start, is_played ? 0 : std::stoi(person.id));
  const bool is_old_hand = is_played && kind == "marshal";
  Employ(player, is_old_hand);
  player.Activity->Jackpot = {
      .NextRefreshAt = now + 6 * 3600, .FreeTicket = 1, .CurCashReward = 21480};
  OpenQuests(player, newcomer);
  if (!newcomer) {  // foot that is being trained, and half of what his achievements ask for
    person.notes = {{"recruits 2", 2000},
                    {"did victories", VictoriesOf(player.Game->Level)},
                    {"did raids won", 10},
                    {"did soldiers", 50000},
                    {"did LevelUpItem", 15}};
  }
  player.Inventory->MaxItemSize = player.Inventory->MaxGemSize = 50;
  player.Inventory->MaxEquipSize = 60;
  // Kept by a newcomer; for the others Live puts a longer list in its place.
  player.Inventory->Items = {{9, 1}, {11, 5}, {12, 1}, {15, 3}};
  player.Battle->SoldierLevel = {.Peasant = 1};
  if (!newcomer) {
    Live(player, now, last_played);
    // Arm and GrantTitles go by Power. Live has just given the warlord his rebirths, and for the
    // marshal they are counted before heroes are put in order; for the others that waits for the
    // Reckon below.
    if (is_old_hand) Reckon(player);  // he knows what rebirths are worth
    Arm(player);
    GrantTitles(player);
  }
  if (kind == "marshal" || kind == "giant") {
    constexpr int32_t kSpies = 2;
    Research(player, kSpies, 1);
  }
  // After the arms, the titles and the research, so that they can count, and before the army is
  // drawn up.
  Reckon(player);  // his rank lets heroes lead more
  DrawUp(player, newcomer ? 1 : 2);
  WriteLetters(player, newcomer, now);
}

}  // namespace realm
