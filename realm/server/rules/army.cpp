/*
 * Answers a lord's orders to recruit, hasten recruits, raise morale, calm his people and take in
 * newcomers, and applies what time alone brings to soldiers, seasons and people. An order checks
 * its conditions with Turn::Require, takes the price and then changes the player's records.
 * Recruiting spans both halves: Recruit stores an end time and a note with the size of the batch,
 * SkipRecruiting may bring that time forward, and Muster moves the batch into the army once it has
 * passed. A person's notes carry such state from one call to the next.
 */
#include <algorithm>
#include <cmath>

#include "data/rules/army.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/heroes.h"
#include "data/rules/offers.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "platform/text/unicode.h"
#include "realm/messages/city.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/player.h"
#include "realm/server/armies.h"
#include "realm/server/figures.h"
#include "realm/server/people.h"
#include "tables/city.h"
#include "tables/rules.h"

// Soldiers and their morale, and what the people think of their lord.
namespace realm {
namespace {

using Quantity = int64_t SoldierQuantity::*;
// Indexed by soldier type, in step with kLevels: 0 is the total, 1 the peasants, and 2 to 6 the
// types that can be recruited.
constexpr Quantity kSoldiers[] = {&SoldierQuantity::Total,         &SoldierQuantity::Peasant,
                                  &SoldierQuantity::Infantry,      &SoldierQuantity::Archers,
                                  &SoldierQuantity::FlailElephant, &SoldierQuantity::Cavalry,
                                  &SoldierQuantity::Sword};
using Level = int32_t SoldierLevel::*;
// The total has no level, so index 0 is null and must not be dereferenced; Muster starts at 2.
constexpr Level kLevels[] = {nullptr,
                             &SoldierLevel::Peasant,
                             &SoldierLevel::Infantry,
                             &SoldierLevel::Archers,
                             &SoldierLevel::FlailElephant,
                             &SoldierLevel::Cavalry,
                             &SoldierLevel::Sword};

// Key of the note that holds the size of a batch. While the note exists, these recruits have not
// yet joined the army.
std::string Batch(int32_t type) {
  return "recruits " + std::to_string(type);
}

// When the villages may send arms for a few more.
std::string VillagesSend(int32_t type) {
  return fmt::format("villages send {}", type);
}

// Whoever leads an errand is at hand; it takes his lord's turns.
const models::Hero& Leader(const Figures& figures, int32_t id) {
  // Callers keep their Figures alive as long as they use the leader, since he is looked up in its
  // model.
  const models::Hero* hero = army::GetHero(id, figures.model);
  Turn::Require(hero != nullptr, "Cần một võ tướng đứng ra.");
  Turn::Require(!DataHelper::IsHeroBusy(hero),
                "Võ tướng này đang có việc. Ngài chọn người khác, hoặc chờ người ấy về.");
  return *hero;
}

// The first ever have practised in their villages.
int64_t SecondsToTrain(int64_t soldiers, int64_t most, const PlayerState& player) {
  constexpr int64_t kFullBatch = 900;
  constexpr int32_t kRecruited = 4;  // a goal of achievements
  if (player.Activity().Achievement().ValueOr(kRecruited, 0) == 0) return 0;
  // Time grows with the share of the largest batch: 50 of 100 take 450 seconds, 100 take 900. The
  // inner floor avoids a division by zero, the outer one gives a tiny batch at least a second.
  return std::max<int64_t>(1, kFullBatch * soldiers / std::max<int64_t>(1, most));
}

void Recruit(Turn& turn, const ask::RecruitSoldier& asked) {
  constexpr int32_t kFirst = 2, kLast = 6, kFood = 3, kPeasants = 24;
  Player& player = turn.player();
  const int32_t type = asked.soldier_type;
  Turn::Require(type >= kFirst && type <= kLast, "Không có loại quân này.");
  const Figures figures(player, turn.realm.Clock());
  const models::Hero& leader = Leader(figures, asked.staff);
  const tables::SoldierInfo& soldier = RowOf<tables::SoldierInfo>(type);
  const auto barracks = DataHelper::CapacityOf(DataHelper::Capacity::BarrackSoliders,
                                               figures.model.Castle(), figures.model);
  // Capacity is counted in men and divided by the men in one unit. The quantity asked for is in
  // units, which is why peasants are paid as count times Unit further down.
  const int64_t most =
      (barracks.total + DataHelper::MaxRecruitSoldiersOfHero(&leader, barracks.base)) /
      soldier.Unit;
  const int64_t count = asked.soldier_quantity;
  Turn::Require(figures.model.Battle().SoldierLevel()[static_cast<size_t>(type)] > 0,
                "Chưa biết luyện loại quân này. Ngài học ở Viện nghiên cứu trước đã.");
  // Each type has one end time, so a second batch of the same type must wait while other types can
  // train beside it.
  Turn::Require(player.Castle->RecruitSoldierTime.*kSoldiers[type] <= turn.realm.Clock(),
                "Toán trước còn đang luyện. Ngài rút ngắn, hoặc chờ họ xong.");
  Turn::Require(count > 0 && count <= most,
                "Một lượt không tuyển được chừng ấy người. Nâng Doanh trại để tuyển nhiều hơn.");
  PayTurns(turn.player(), DataHelper::TurnToRecruitSoldiers(count, most), turn.realm.Clock());
  Pay(player, kFood, DataHelper::FoodCostRecruitSoldiers(count, soldier, figures.model));
  Pay(player, soldier.MaterialType, count);
  Pay(player, kPeasants, count * soldier.Unit);
  // When training takes zero seconds the end is now, and the next Muster already takes the batch
  // in.
  player.Castle->RecruitSoldierTime.*kSoldiers[type] =
      turn.realm.Clock() + SecondsToTrain(count, most, figures.model);
  turn.person().notes[Batch(type)] = count;
  constexpr int64_t kOnTheirWay = 60;  // until then he sees that he has used up his own
  turn.person().notes[VillagesSend(type)] = turn.realm.Clock() + kOnTheirWay;
  turn.person().notes["did soldiers"] += count;
  turn.person().notes[fmt::format("did soldiers {}", type)] += count;
}

void SkipRecruiting(Turn& turn, const ask::SkipRecruitSoldierDelay& asked) {
  Player& player = turn.player();
  Turn::Require(asked.soldier_type >= 2 && asked.soldier_type <= 6, "Không có loại quân này.");
  int64_t& end = player.Castle->RecruitSoldierTime.*kSoldiers[asked.soldier_type];
  const int64_t left = end - turn.realm.Clock();
  Turn::Require(left > 0, "Toán này đã luyện xong.");
  // The price follows from the seconds left, so they are read before the end moves to now. The
  // batch itself stays in its note for Muster.
  PayCash(player, DataHelper::CashToSkipUpgradeBuilding(left));
  end = turn.realm.Clock();
}

void Encourage(Turn& turn, const ask::TrainSoldier& asked) {
  Player& player = turn.player();
  const Figures figures(player, turn.realm.Clock());
  const models::Hero& leader = Leader(figures, asked.staff);
  Turn::Require(
      asked.increase_nhiet_huyet > 0 && player.Game->NhietHuyet + asked.increase_nhiet_huyet <= 100,
      "Quân sĩ không hăng hái hơn được nữa.");
  const int64_t academy = DataHelper::CapacityOf(DataHelper::Capacity::MilitaryAcademyMorale,
                                                 figures.model.Castle(), figures.model)
                              .base;
  const int64_t most = DataHelper::MoraleInOneGo(&leader, academy, figures.model);
  // The most in one go only goes into the number of turns; it does not limit the request. The
  // limit is the 100 checked above: from 90 a lord may ask for 10, not 11.
  PayTurns(player, DataHelper::TurnToIncreaseMorale(asked.increase_nhiet_huyet, most),
           turn.realm.Clock());
  player.Game->NhietHuyet += asked.increase_nhiet_huyet;
}

void Relieve(Turn& turn, const ask::PhatChuan& asked) {
  constexpr int32_t kFood = 3;
  Player& player = turn.player();
  const Figures figures(player, turn.realm.Clock());
  const models::Hero& leader = Leader(figures, asked.staff);
  Turn::Require(asked.popularity > 0 &&
                    player.Castle->Popularity + asked.popularity <= player.Castle->MaxPopularity,
                "Lòng dân đã yên.");
  const int64_t people = DataHelper::FoodCostIncreasePoppularity(figures.model);
  const int64_t spent =
      1000 - std::llround(DataHelper::PopularityEffectCostFoodOfHero(&leader) * 1000);
  PayTurns(turn.player(), DataHelper::TurnToIncreasePopularity(asked.popularity),
           turn.realm.Clock());
  // Food for one point is reckoned in thousandths and rounded up before it is multiplied. With a
  // hero's effect of 0.15 and 33 food a point, 850 * 33 = 28050 becomes 29, so four points cost
  // 116.
  Pay(player, kFood, asked.popularity * ((spent * people + 999) / 1000));
  player.Castle->Popularity += asked.popularity;
}

void TakeSupport(Turn& turn, const ask::TakePopSupport&) {
  Castle& castle = *turn.player().Castle;
  Turn::Require(castle.PopSupport > 0, "Dân còn trên đường, chưa tới thành. Ngài chờ ít phút nữa.");
  castle.Pop += std::exchange(castle.PopSupport, 0);
  constexpr int64_t kOnTheirWay = 300;
  // Without this note LookAfterPeople would fill PopSupport again on its next call.
  turn.person().notes["people come"] = turn.realm.Clock() + kOnTheirWay;
}

// The court sends people, and every day some lose heart until somebody feeds them.
void LookAfterPeople(Realm&, Person& person, int64_t now) {
  constexpr int32_t kSent = 500, kLosesADay = 2, kNeverBelow = 60;
  Castle& castle = *person.player.Castle;
  if (person.player.Index->KingdomId == 0) return;  // he has no land yet
  if (castle.PopSupport == 0 && person.notes["people come"] <= now) castle.PopSupport = kSent;
  const int64_t today = DataHelper::findServerDay(now);
  // The exchange stores today at once, so people lose heart at most once for each day number. Days
  // on which this was not called are not made up for.
  if (std::exchange(person.notes["day of hunger"], today) == today) return;
  if (castle.Popularity > kNeverBelow) {
    // From 61 it falls to 60, not 59. A popularity already at 60 or lower is left alone.
    castle.Popularity = std::max(kNeverBelow, castle.Popularity - kLosesADay);
  }
}

// A past end time is not enough, because it is also past when nobody trains; the note tells
// whether there is a batch.
bool IsTrained(const Person& person, int32_t type, int64_t now) {
  return person.notes.contains(Batch(type)) &&
         person.player.Castle->RecruitSoldierTime.*kSoldiers[type] <= now;
}

void ChangeSeason(Realm&, Person& person, int64_t now) {
  constexpr int64_t kSeason = 18000;
  Game& game = *person.player.Game;
  // Catches up on missed seasons: 40000 seconds after NextSeasonAt, three have passed. Season runs
  // from 1 to 4 and starts again at 1; a NextSeasonAt of 0 means no change.
  while (game.NextSeasonAt > 0 && game.NextSeasonAt <= now) {
    game.Season = game.Season % 4 + 1;
    game.NextSeasonAt += kSeason;
  }
}

// Recruits whose time has come join the others, and a few more can always be armed.
void Muster(Realm&, Person& person, int64_t now) {
  constexpr int64_t kArmed = 20;
  constexpr int32_t kPeasants = 1;
  Player& player = person.player;
  SoldierQuantity& army = player.Game->Soldiers;
  int64_t total = 0;
  for (int32_t type = 2; type <= 6; ++type) {
    if (IsTrained(person, type, now)) {
      const auto batch = person.notes.find(Batch(type));
      army.*kSoldiers[type] += batch->second;
      // The note goes with the batch, or the same recruits would be added again on the next call.
      person.notes.erase(batch);
    }
    const auto sent = person.notes.find(VillagesSend(type));
    const bool on_their_way = sent != person.notes.end() && sent->second > now;
    if (player.Battle->SoldierLevel.*kLevels[type] > 0 && !person.notes.contains(Batch(type)) &&
        !on_their_way) {
      const auto& soldier = RowOf<tables::SoldierInfo>(type);
      int64_t& arms = *Stock(player, soldier.MaterialType);
      // A floor, not a gift on each call: with a Unit of 10 the stock is raised to 2 if it is
      // lower and otherwise stays.
      arms = std::max(arms, kArmed / soldier.Unit);
    }
    total += army.*kSoldiers[type];
  }
  // The total covers types 2 to 6 only. Peasants are counted apart, from the resource less those
  // on watch.
  army.Total = total;
  army.Peasant = player.Game->Resource.Peasant;
  for (const auto& [role, troop] : OnWatch(*player.Battle)) {
    if (troop.SoldierType == kPeasants) army.Peasant -= troop.DeployedSoldiers;
  }
  army.Peasant = std::max<int64_t>(0, army.Peasant);  // some may have learnt to fight meanwhile
}

// Initialising this constant registers the handlers at program start. The && stops at the first
// false, so the later ones would then not be registered.
const bool kRules = Register({Recruit, SkipRecruiting, Encourage, Relieve, TakeSupport}) &&
                    RegisterPassing(Muster) && RegisterPassing(ChangeSeason) &&
                    RegisterPassing(LookAfterPeople);

}  // namespace

}  // namespace realm
