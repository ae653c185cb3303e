/*
 * Runs one rebel boss shared by the whole realm through a cycle of gathering, fight, quiet and
 * waiting for a new call. Live runs for each person, and through it Pass moves the shared boss on
 * once for each clock value. Blows of players and of simulated neighbours both go through Strike,
 * which keeps health, reports and leaderboard in step. Rewards gather in each player's own
 * Binhloan record until Finish hands them out, and Live starts that record afresh when the boss's
 * Id changes.
 */
#include <algorithm>
#include <random>

#include "data/rules/features.h"
#include "data/rules/forces.h"
#include "data/rules/rewards.h"
#include "realm/messages/boss.h"
#include "realm/messages/chat.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/boss.h"
#include "realm/models/fights.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/armies.h"
#include "realm/server/chronicle.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "tables/battles.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/rules.h"

// The boss of the rebels. Somebody calls him out; then the whole realm strikes him until he falls
// or gets away. After a while he can be called again.
namespace realm {
namespace {

// All in seconds. A call is followed by 60 of gathering and up to 1800 of fight; 900 after the end
// the boss is cleared away, and then players have 600 to call the next before a guest does. kRest
// is the pause between two blows of one fighter.
constexpr int64_t kGathering = 60, kFight = 1800, kQuiet = 900, kCallable = 600, kRest = 180;
// Neighbours alone strike about every 9 seconds for some 47,000, so they need around 190 blows, or
// about 1,700 of the 1,800 seconds.
constexpr int32_t kHealth = 9'000'000;  // a realm that strikes together needs most of the time
constexpr int kNeighbours = 24;
constexpr size_t kReports = 30;
// A guest's script id is this base plus a multiple of kNeighbours plus his number, so the
// remainder gives him back. Ids made in Attack reach at most 7,999,999 and cannot be mistaken for
// one.
constexpr int32_t kGuestScripts = 9'000'000;  // theirs are fought when somebody wants to see them

// Still true after the boss has fallen or fled, until Pass clears the record; IsFought is the
// narrower test.
bool IsThere(const BossBinhLoanSession& boss) {
  return boss.StartAt > 0;
}
bool IsFought(const BossBinhLoanSession& boss, int64_t now) {
  return IsThere(boss) && boss.FinishedAt == 0 && boss.StartAt <= now;
}
// Clearing the record stores the moment in SpawnedAt. Once somebody has called, the same field
// holds the time of the call, so ask this only when IsThere is false.
int64_t CallableFrom(const BossBinhLoanSession& boss) {
  return boss.SpawnedAt;  // while there is none
}
// Others neither hear of him nor call him out.
bool MayFight(const Player& player) {
  return (player.Game->GameFeature & feature::kBinhLoan) != 0;
}
void RequireFighter(const Player& player) {
  Turn::Require(MayFight(player), "Ngài chưa đủ cấp để ra trận dẹp loạn.");
}

// Those who play here hear of every blow, at most once in a few seconds.
void Tell(Realm& realm) {
  // Remembers what was last told, to be passed to Blob beside the present state. The health losses
  // are emptied only after the push, so each is sent once, and Pass takes an empty list to mean
  // that no blow waits to be told.
  static BossBinhLoanSession told;
  realm.Push(push::kRebelBossChanged, {.Data = Blob(told, *realm.boss)});
  told = *realm.boss;
  realm.boss->DecBossHp.clear();
}

// Replaces the whole record, so leaderboard, reports and FinishedAt start empty. The raised Id is
// what makes Live reset every fighter's own record. Called at 1000, the fight starts at 1060 and
// expires at 2860.
void Call(Realm& realm, const std::string& name, const std::string& id, int64_t at) {
  *realm.boss = {.Id = realm.boss->Id + 1,
                 .HealOfBoss = kHealth,
                 .MaxHp = kHealth,
                 .SpawnedAt = at,
                 .StartAt = at + kGathering,
                 .ExpiredAt = at + kGathering + kFight,
                 .SpawnerName = name,
                 .SpawnerId = id};
}

void Strike(BossBinhLoanSession& boss, const Index& who, AttackBossDmgLog blow) {
  blow.AttackerName = who.UserName;
  blow.AttackerId = who.UserId;
  // The last blow counts only for the health that was left: 50,000 against 12,000 is recorded as
  // 12,000. Health never falls below zero, and the leaderboard adds up to what the boss has lost.
  blow.Dmg = std::min(blow.Dmg, boss.HealOfBoss);
  boss.HealOfBoss -= blow.Dmg;
  boss.DecBossHp.push_back(blow.Dmg);
  // Newest first: Finish, Attack and NeighboursStrike rely on the front being the latest blow.
  boss.ChallengeReports.insert(boss.ChallengeReports.begin(), blow);
  if (boss.ChallengeReports.size() > kReports) boss.ChallengeReports.resize(kReports);
  auto& board = boss.DmgLeaderboard;
  auto own = std::ranges::find(board, who.UserId, &TopRecord::UserId);
  if (own == board.end()) {
    own = board.insert(board.end(), {.UserId = who.UserId,
                                     .UserName = who.UserName,
                                     .WarlordId = who.Warlord,
                                     .KingdomId = who.KingdomId});
  }
  own->Power += blow.Dmg;
  // Finish reads places straight from this order. Sorting comes last because it leaves the
  // iterator pointing at whoever lands in that spot.
  std::ranges::sort(board, std::greater(), &TopRecord::Power);
}

void Add(Gift& all, const Gift& one) {
  const auto add = [](auto& to, const auto& from, auto type) {
    for (const auto& [place, cell] : from) {
      const auto same = std::ranges::find_if(
          to, [&](const auto& entry) { return entry.second.*type == cell.*type; });
      if (same != to.end()) {
        same->second.Quantity += cell.Quantity;
      } else {
        // A new kind goes under the next free number, which holds as long as the keys run from 0
        // without gaps.
        to[static_cast<int32_t>(to.size())] = cell;
      }
    }
  };
  add(all.Resources, one.Resources, &ResourceCell::ResourceType);
  add(all.Items, one.Items, &ItemCell::ItemType);
}

void AddRank(Gift& reward, int32_t row) {
  const auto* info = tables::BinhLoanTopRewardInfo::mapInfo.Find(row);
  // A row that is not in the table gives nothing; Finish passes -1 for places without a prize.
  if (info == nullptr) return;
  Gift prize;
  for (const tables::Ints& one : info->Reward) Fill(prize, {one.begin(), one.size()});
  Add(reward, prize);
}

// Runs once for each boss, since a set FinishedAt ends IsFought. Call it with the time of the last
// blow or of the expiry, not with the time it was noticed.
void Finish(Realm& realm, int64_t at) {
  BossBinhLoanSession& boss = *realm.boss;
  boss.FinishedAt = at;
  const bool fell = boss.HealOfBoss <= 0;
  // Health falls only through Strike, so a fallen boss has at least one report and its front is
  // the killing blow.
  const std::string killer = fell ? boss.ChallengeReports.front().AttackerId : "";
  *realm.last_boss = {.Top = boss.DmgLeaderboard,
                      .SpawnerName = boss.SpawnerName,
                      .KillerName = fell ? boss.ChallengeReports.front().AttackerName : "",
                      .StartAt = boss.StartAt,
                      .FinishedAt = at};
  const std::string end = fell ? fmt::format("{} giáng nhát cuối, hạ thủ lĩnh giặc!",
                                             Plain(realm.last_boss->KillerName))
                               : "Thủ lĩnh giặc đã rút chạy.";
  for (int32_t place = 0; place < std::ssize(boss.DmgLeaderboard); ++place) {
    Person* person = realm.Find(boss.DmgLeaderboard[static_cast<size_t>(place)].UserId);
    // Guests stand on the leaderboard too; whoever is not found among the realm's people keeps his
    // place but gets no prize.
    if (person == nullptr) continue;
    BinhLoan& own = person->player.Battle->Binhloan;
    // Places 1 to 3 take rows 1 to 3, 4 to 10 row 4, 11 to 20 row 5, 21 to 50 row 6, and later
    // ones nothing. The killer gets row 0 on top of his place.
    AddRank(own.Reward, place < 3    ? place + 1
                        : place < 10 ? 4
                        : place < 20 ? 5
                        : place < 50 ? 6
                                     : -1);
    if (person->id == killer) AddRank(own.Reward, 0);
    if (place == 0) ++own.ChampionCount;
    own.LastDmgRecord = own.MyDmgRecord;
    const std::string how =
        person->id == killer ? "Thủ lĩnh giặc gục dưới nhát cuối cùng của ngài!" : end;
    // Hands over everything at once: the rewards Attack gathered blow by blow and the prizes added
    // just above.
    Give(person->player, own.Reward);
    BinhLoanFinishedResponse last{fell, own.Reward};
    last.Reward.Title = person->id == killer ? "Hạ được thủ lĩnh giặc"
                        : fell               ? "Dẹp xong giặc loạn"
                                             : "Thủ lĩnh giặc rút chạy";
    last.Reward.Description = fmt::format("{} Ngài đứng thứ {} về sát thương.", how, place + 1);
    // Once his client knows of the last blow.
    realm.After(0.2, [&realm, person, last] { realm.Push(push::kRebelBossGone, last, person); });
  }
}

// What neighbours have done since the last time. They rest after a blow like everybody, and each
// strikes about as hard as he is strong.
void NeighboursStrike(BossBinhLoanSession& boss, int64_t now) {
  const std::vector<AttackBossDmgLog>& blows = boss.ChallengeReports;
  const auto rests = [&blows](int32_t neighbour, int64_t at) {
    return std::ranges::any_of(blows, [&](const AttackBossDmgLog& blow) {
      return blow.ScriptId >= kGuestScripts &&
             (blow.ScriptId - kGuestScripts) % kNeighbours == neighbour &&
             blow.LastUpdateAt + kRest > at;
    });
  };
  const int64_t until = std::min(now, boss.ExpiredAt);
  while (boss.HealOfBoss > 0) {
    const int64_t last = blows.empty() ? boss.StartAt : blows.front().LastUpdateAt;
    // Seeded with the time of the latest blow, so every call draws the same next moment until that
    // blow has fallen. A fresh seed each second would keep redrawing the wait.
    std::mt19937 random(static_cast<uint32_t>(last));
    const auto below = [&random](int32_t end) {
      return static_cast<int32_t>(random() % static_cast<uint32_t>(end));
    };
    // Between 6 and 12 seconds after the latest blow, whether a player or a neighbour struck it.
    const int64_t next = last + 6 + below(7);
    if (next > until) return;
    int32_t neighbour = below(kNeighbours);
    // Moves on to the next neighbour who is not resting. After a full round of 24 the search gives
    // up and the one first drawn strikes anyway.
    for (int tried = 0; tried < kNeighbours && rests(neighbour, next); ++tried) {
      neighbour = (neighbour + 1) % kNeighbours;
    }
    // As 7 and 24 share no factor, each neighbour has a strength of his own, from 27,000 to
    // 53,450. Number 5 gets 35 % 24 = 11, so 27,000 + 12,650 = 39,650.
    const int32_t strength = 27'000 + neighbour * 7 % kNeighbours * 1150;
    const bool hard = below(6) == 0;
    Strike(
        boss, Guest(neighbour).who,
        {.Dmg = strength / 100 * (90 + below(21)) * (hard ? 2 : 1) + below(100),
         .ScriptId = kGuestScripts + static_cast<int32_t>(next % 100'000) * kNeighbours + neighbour,
         .LastUpdateAt = next,
         .IsCritical = hard});
  }
}

// Once a second, however many people there are.
void Pass(Realm& realm, int64_t now) {
  static int64_t passed = 0;
  // Live calls this for each person, but only the first call with a new clock value does the work.
  if (std::exchange(passed, now) == now) return;
  BossBinhLoanSession& boss = *realm.boss;
  const BossBinhLoanSession before = boss;
  if (boss.Id == 0) {  // the realm remembers one, and fights the next
    constexpr int64_t kYesterday = 86400;
    // Called a day ago, this boss is fought to its end right here, which fills the last
    // leaderboard. The next was called 300 seconds ago, so its fight began 240 seconds ago and the
    // branch below catches up on its blows.
    Call(realm, Guest(7).who.UserName, Guest(7).who.UserId, now - kYesterday);
    NeighboursStrike(boss, now);
    Finish(realm, boss.ChallengeReports.front().LastUpdateAt);
    Call(realm, Guest(2).who.UserName, Guest(2).who.UserId, now - 5 * kGathering);
  }
  if (IsFought(boss, now)) {
    NeighboursStrike(boss, now);
    if (boss.HealOfBoss <= 0) Finish(realm, boss.ChallengeReports.front().LastUpdateAt);
    // The FinishedAt check keeps a boss that fell just above from being finished a second time.
    if (boss.FinishedAt == 0 && now >= boss.ExpiredAt) Finish(realm, boss.ExpiredAt);
  } else if (boss.FinishedAt > 0 && now >= boss.FinishedAt + kQuiet) {
    // Only the Id and the moment of clearing remain. StartAt becomes 0, so IsThere is false and
    // the boss can be called; the same Id lets fighters keep their own records until that happens.
    boss = {.Id = boss.Id, .SpawnedAt = now};
    for (const auto& [id, person] : realm.people) {
      if (!MayFight(person.player)) continue;
      realm.Push(push::kRebelBossWaits, {.InformExpiredAt = now + kCallable}, &person);
    }
  } else if (!IsThere(boss) && now >= CallableFrom(boss) + kCallable) {
    // Nobody called him within the 600 seconds, so a guest does.
    Call(realm, Guest(5).who.UserName, Guest(5).who.UserId, now);
  }
  static int64_t told_at = 0;
  const bool changed = boss.Id != before.Id || boss.FinishedAt != before.FinishedAt ||
                       boss.StartAt != before.StartAt;
  // A new stage is told at once, while mere blows wait until 3 seconds after the last telling
  // here. Attack and CallOut tell without waiting.
  if (changed || (!boss.DecBossHp.empty() && now >= told_at + 3)) {
    told_at = now;
    Tell(realm);
  }
}

// Everybody's own calendar of it.
void Live(Realm& realm, Person& person, int64_t now) {
  if (person.player.Index->KingdomId == 0) return;
  Pass(realm, now);
  const BossBinhLoanSession& boss = *realm.boss;
  BinhLoan& own = person.player.Battle->Binhloan;
  if (!MayFight(person.player)) {
    own = {};
    return;
  }
  if (own.Id != boss.Id) {
    // A new boss clears rewards, purchases, buffs and the pause between blows. Championships and
    // the record of the last fight outlive him.
    own = {.Id = boss.Id, .ChampionCount = own.ChampionCount, .LastDmgRecord = own.LastDmgRecord};
  }
  const bool there = IsThere(boss);
  // With no boss there, SpawnedAt holds the moment of clearing, which must not pass for a call.
  own.SpawnedAt = there ? boss.SpawnedAt : 0;
  own.StartAt = boss.StartAt;
  own.ExpiredAt = boss.ExpiredAt;
  own.FinishedAt = boss.FinishedAt;
  own.ActivateStartAt = own.ActivateEndAt = 0;
  if (there && boss.FinishedAt == 0) return;
  const int64_t from = there ? boss.FinishedAt + kQuiet : CallableFrom(boss);
  // With an end at 5000, calling opens at 5900, so the calendar shows 5899 to 6500. Both stay 0
  // while a fight is ahead or going on.
  own.ActivateStartAt = from - 1;
  own.ActivateEndAt = from + kCallable;
}

// --- What is asked ---

void Fetch(Turn& turn, const ask::BinhloanFetchData&) {
  turn.Answer(BinhloanFetchDataResponse{.Data = Blob(*turn.realm.boss)});
}

void AskForBoss(Turn& turn, const ask::BinhloanCheckInformBoss&) {
  const BossBinhLoanSession& boss = *turn.realm.boss;
  turn.Answer(BinhloanCheckInformBossResponse{
      .InformExpiredAt =
          IsThere(boss) || !MayFight(turn.player()) ? 0 : CallableFrom(boss) + kCallable});
}

void CallOut(Turn& turn, const ask::SpawnBossBinhLoan&) {
  RequireFighter(turn.player());
  // A beaten boss is still there during the quiet time, so he also blocks a new call.
  Turn::Require(!IsThere(*turn.realm.boss),
                "Đã có người đánh trống gọi hắn ra trước rồi. Mời ngài vào Thi tài, Bình Loạn đánh "
                "cùng mọi người.");
  const Index& who = *turn.player().Index;
  Call(turn.realm, who.UserName, who.UserId, turn.realm.Clock());
  Gift reward;
  Fill(reward, std::array{reward::kResource, resource::kBinhLoanCoins, 100});
  Fill(reward, std::array{reward::kItem, 9, 1});
  Give(turn.player(), reward);
  turn.Answer(SpawnBossBinhLoanResponse{.Reward = reward});
  Tell(turn.realm);
}

// Those who stand in the way of somebody with so many men. They give way: each blow reaches him.
Side Rebels(int64_t men) {
  constexpr int32_t kLeader = 145, kOther = 138;
  // No two are the same hero: each has a name of his own, by which reports can be followed.
  struct Captain {
    int32_t role, soldiers, hero, named_like;  // a troop on the way to the first castle
  };
  constexpr Captain kCaptains[] = {{0, 5, kOther, 1}, {1, 6, 139, 7},     {2, 4, 140, 10},
                                   {3, 2, 146, 4},    {4, 2, kLeader, 0}, {5, 2, 148, 13}};
  Side side;
  side.who.UserName = NameOf(tables::HeroInfo::mapInfo[kLeader].Name);
  side.who.Warlord = kLeader;
  side.who.Level = 15;
  for (const auto& [role, kind, leader, named_like] : kCaptains) {
    // All but the leader are made from the same hero and then given an Id of their own, which has
    // to match the troop's LeaderId below.
    side.heroes.push_back(MakeHero(leader == kLeader ? kLeader : kOther, 90));
    side.heroes.back().Id = leader;
    if (named_like > 0) side.heroes.back().NpcName = RowOf<tables::PvETroopInfo>(named_like).Name;
    side.army[role] = {
        .Id = role + 1,
        .LeaderId = leader,
        .SoldierType = kind,
        .SoldierLevel = 5,
        .DeployedSoldiers = std::max(10, static_cast<int32_t>(men / (kind == 4 ? 160 : 10))),
        .Role = role,
        .Tactic = 1};
  }
  return side;
}

// Counts soldiers as deployed, without the Unit factor that Attack applies to strength.
int64_t MenOf(const Side& side) {
  int64_t men = 0;
  for (const auto& [role, troop] : side.army) men += troop.DeployedSoldiers;
  return men;
}

FightingScript Charge(Side side, int32_t id, int64_t at) {
  // The rebels are measured from the side before it is moved into the fight.
  Side rebels = Rebels(MenOf(side));
  return Fight(std::move(side), std::move(rebels), id, at);
}

// Attack keeps scripts under this name and PullScript recalls them by it.
constexpr std::string_view kBlow = "rebels";

// Nobody beats him in one battle: what counts is how much it took from him.
void TellOfBlow(FightingScript& script, const AttackBossDmgLog& blow, int32_t left = 0) {
  script.Reward.Title = "Đã giáng đòn";
  script.Reward.Description = fmt::format("Thủ lĩnh giặc mất {} sinh lực", Grouped(blow.Dmg));
  script.Reward.Description +=
      left > 0 ? fmt::format(", còn {}. Quà được trao khi giặc tan.", Grouped(left)) : ".";
}

Gift Earned(int32_t blow) {
  constexpr int32_t kCoins = 6;
  Gift earned;
  // Each blow earns row 6 and one of rows 1 to 5: a blow of 37 gives 1 + 37 % 5 = 3.
  for (const int32_t row : {kCoins, 1 + blow % (kCoins - 1)}) {
    const auto& reward = RowOf<tables::BinhLoanAttackRewardInfo>(row).Reward;
    Fill(earned, {reward.begin(), reward.size()});
  }
  return earned;
}

void Attack(Turn& turn, const ask::AtkBossBinhloan& asked) {
  constexpr int32_t kTurns = 11, kSkipCash = 12, kUsualHard = 15;
  const int64_t now = turn.realm.Clock();
  Player& player = turn.player();
  BinhLoan& own = player.Battle->Binhloan;
  BossBinhLoanSession& boss = *turn.realm.boss;
  const auto price = [](int32_t id) { return RowOf<tables::GameConstValuesInfo>(id).Value; };
  RequireFighter(player);
  // Health is checked as well, because a boss struck down stays unfinished until the next Pass. A
  // blow in between would take the front report and with it the killer's prize.
  Turn::Require(IsFought(boss, now) && boss.HealOfBoss > 0, "Giặc không còn ở đây.");
  Side ours = FromCamp(player, March(player, Accepted(player, asked.formation)));
  RequireArmy(ours.army);
  if (own.AtkCooldownAt > now) {
    // Striking during the rest needs the exact price in the request, so nobody pays a sum he has
    // not agreed to.
    Turn::Require(asked.cash == price(kSkipCash), "Quân còn đang nghỉ.");
    PayCash(player, asked.cash);
  }
  PayTurns(player, price(kTurns), now);

  int64_t strength = 0;
  for (const auto& [role, troop] : ours.army) {
    strength +=
        int64_t{troop.DeployedSoldiers} * RowOf<tables::SoldierInfo>(troop.SoldierType).Unit;
  }
  const int32_t number = ++own.MyDmgRecord.Id;
  // One number from 0 to 99, drawn from the time and the count of blows, decides the hard blow,
  // the damage and the extra reward.
  const auto dice = static_cast<int32_t>((now * 31 + number * 17) % 100);
  const bool hard = dice < kUsualHard + own.BuffCritical;
  // Strength 5000 with dice 40 gives 5000 * 795 / 100 = 39,750, and a BuffDmg of 10 makes it
  // 43,725. A hard blow doubles the result.
  const int64_t damage = strength * (775 + dice / 2) / 100 * (100 + own.BuffDmg) / 100;
  // The blow's number modulo 8 tells apart blows a player strikes within the same second.
  const auto script = static_cast<int32_t>(now % 1'000'000 * 8 + number % 8);
  FightingScript fought = Charge(std::move(ours), script, now);
  fought.Reward = Earned(dice);
  Strike(boss, *player.Index,
         {.Dmg = static_cast<int32_t>(damage * (hard ? 2 : 1)),
          .ScriptId = script,
          .LastUpdateAt = now,
          .IsCritical = hard});
  // Read back from the front because Strike may have cut the damage to the health left.
  own.LastReport = boss.ChallengeReports.front();
  own.MyDmgRecord.Power += own.LastReport.Dmg;
  own.AtkCooldownAt = now + kRest;
  // Only gathered here; Finish gives it out when the boss is gone.
  Add(own.Reward, fought.Reward);
  TellOfBlow(fought, own.LastReport, boss.HealOfBoss);
  chronicle::Keep(turn.realm.TheOptions().folder, kBlow, fought);
  turn.Answer(AtkBossBinhloanResponse{.Script = fought, .Reward = fought.Reward});
  Tell(turn.realm);  // whoever struck last reads of it before the end comes, with the next second
}

void PullScript(Turn& turn, const ask::BinhloanPullscript& asked) {
  const int32_t id = asked.script_id;
  if (id < kGuestScripts) {
    const auto script = chronicle::Recall(turn.realm.TheOptions().folder, kBlow, id);
    return turn.Answer(BinhloanPullscriptResponse{.Script = script});
  }
  // A guest's battle is not stored but fought anew. Id 9,000,053 leads to neighbour 53 % 24 = 5.
  // The damage is told only while the blow is among the latest reports.
  FightingScript script = Charge(Guest((id - kGuestScripts) % kNeighbours), id, turn.realm.Clock());
  const auto& blows = turn.realm.boss->ChallengeReports;
  const auto blow = std::ranges::find(blows, id, &AttackBossDmgLog::ScriptId);
  if (blow != blows.end()) TellOfBlow(script, *blow);
  turn.Answer(BinhloanPullscriptResponse{.Script = script});
}

void BuyBuff(Turn& turn, const ask::BuyBuffBinhLoanItem& asked) {
  constexpr int32_t kDamage = 1;
  const auto* info = tables::BinhLoanBuffItemInfo::mapInfo.Find(asked.shop_id);
  BinhLoan& own = turn.player().Battle->Binhloan;
  Turn::Require(info != nullptr && asked.quantity > 0, "Không có món này.");
  Turn::Require(IsThere(*turn.realm.boss) && turn.realm.boss->FinishedAt == 0, "Giặc đã tan.");
  // The count lives in the fighter's own record, so Max holds for one boss and starts again with
  // the next.
  int32_t& bought = own.BoughtItems[info->id];
  Turn::Require(bought + asked.quantity <= info->Max, "Đã mua đủ số.");
  PayCash(turn.player(), int64_t{info->Price} * asked.quantity);
  bought += asked.quantity;
  (info->id == kDamage ? own.BuffDmg : own.BuffCritical) += info->Bonus * asked.quantity;
}

void BuyGoods(Turn& turn, const ask::BuyShopBinhLoanItem& asked) {
  const auto* info = tables::ShopBinhLoanInfo::mapInfo.Find(asked.shop_id);
  Turn::Require(info != nullptr && asked.quantity > 0, "Không có món này.");
  PayCoins(turn.player().Game->BinhLoanCoin, resource::kBinhLoanCoins,
           int64_t{info->Price} * asked.quantity);
  Gift bought;
  // A copy, because the third number, the quantity, is multiplied and the table must stay as it
  // is.
  std::vector<int32_t> goods(info->Reward[0].begin(), info->Reward[0].end());
  goods[2] *= asked.quantity;
  Fill(bought, goods);
  Give(turn.player(), bought);
  turn.Answer(BuyShopBinhLoanItemResponse{.Reward = bought});
}

void FetchChampions(Turn& turn, const ask::FetchBinhLoanTopChampion&) {
  FetchBinhLoanTopChampionResponse answer;
  const auto add = [&answer](const Index& who, int32_t count) {
    answer.Top.push_back({.UserId = who.UserId,
                          .UserName = who.UserName,
                          .WarlordId = who.Warlord,
                          .KingdomId = who.KingdomId,
                          .Power = count});
  };
  // Nine guests with 10 down to 2 championships keep the list from being empty; players with at
  // least one are sorted in among them.
  for (int32_t guest = 0; guest < 9; ++guest) add(Guest(guest).who, 10 - guest);
  for (const auto& [id, person] : turn.realm.people) {
    const int32_t count = person.player.Battle->Binhloan.ChampionCount;
    if (count > 0) add(*person.player.Index, count);
  }
  std::ranges::sort(answer.Top, std::greater(), &TopRecord::Power);
  turn.Answer(answer);
}

void FetchLast(Turn& turn, const ask::FetchBinhLoanLastLeaderboard&) {
  turn.Answer(*turn.realm.last_boss);
}

const bool kRules = Register(
    {Fetch, AskForBoss, CallOut, Attack, PullScript, BuyBuff, BuyGoods, FetchChampions, FetchLast});
// The boss moves only through this registration, so he stands still while nobody with land is
// passed over. The missed blows are made up later.
const bool kPassing = RegisterPassing(Live);

}  // namespace
}  // namespace realm
