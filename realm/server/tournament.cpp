#include "realm/server/tournament.h"

#include <algorithm>
#include <random>
#include <utility>

#include "realm/messages/arena.h"
#include "realm/messages/chat.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/castle_war.h"
#include "realm/server/chronicle.h"
#include "realm/server/guests.h"
#include "tables/rules.h"

namespace realm::tournament {

constexpr int64_t kMinute = 60;
constexpr int32_t kLast = 64;
constexpr int32_t kQualified = 15;  // so strong that nobody can push him out of the last 64
RoundHours HoursOf(const ArenaSession& arena, int32_t round) {
  const int64_t* start = &arena.Time[static_cast<size_t>(kFinalEnds - 3 * round)];
  return {start[0], start[1], start[2], start[3]};
}

static std::vector<int64_t> Hours(int64_t begin) {
  std::vector<int64_t> hours(kNextBegins + 1, begin);
  hours[kCloses] = begin + 10 * kMinute;
  hours[kGroupsOpen] = begin + 11 * kMinute;
  hours[kGroupsClose] = begin + 26 * kMinute;
  for (int32_t round = DataHelper::kFirstArenaRound; round >= 1; --round) {
    int64_t* start = &hours[static_cast<size_t>(kFinalEnds - 3 * round)];
    start[1] = start[0] + kMinute / 2;
    start[2] = start[0] + 4 * kMinute;
    start[3] = start[0] + 6 * kMinute;
  }
  hours[kNextBegins] = hours[kFinalEnds] + 5 * kMinute;
  return hours;
}

std::vector<ArenaDuel>& DuelsOf(ArenaSession& arena, int32_t round) {
  std::vector<ArenaDuel>* const rounds[] = {&arena.Round2,  &arena.Round4,  &arena.Round8,
                                            &arena.Round16, &arena.Round32, &arena.Round64};
  return *rounds[std::clamp(round, 1, DataHelper::kFirstArenaRound) - 1];
}

int32_t Running(ArenaSession& arena) {
  if (!arena.Champion.empty()) return -1;
  for (int32_t round = 1; round <= DataHelper::kFirstArenaRound; ++round) {
    if (!DuelsOf(arena, round).empty()) return round;
  }
  return 0;
}

Warrior* Find(ArenaSession& arena, const std::string& id) {
  const auto found = std::ranges::find(arena.ListWarrior, id, &Warrior::UserId);
  return found == arena.ListWarrior.end() ? nullptr : &*found;
}

// --- Armies ---

int32_t PowerOf(const Player& player, const std::map<int32_t, FormationTroop>& drawn_up) {
  const std::map<int32_t, Troop> army = March(player, drawn_up);
  return PowerOf(army, Leaders(player, army));
}

// Who fights with the army that he has drawn up; none for a guest, also when somebody has met him.
static Person* FindResident(Realm& realm, const std::string& id) {
  return IsGuest(id) ? nullptr : realm.Find(id);
}

static Side SideOf(Realm& realm, const Warrior& warrior, int32_t round) {
  Side side = IsGuest(warrior.UserId)
                  ? GuestOfPower(std::stoi(warrior.UserId) - kFirstGuest, warrior.Power)
                  : ArmyOf(realm, warrior.UserId,
                           [](const Battle& battle) -> const auto& { return battle.Arena.Force; });
  if (round > 0 && warrior.ActiveMoraleRound == round) {
    side.morale += DataHelper::FindMoraleBonusPercentOfActiveRound(round);
  }
  return side;
}

void LeadAtHome(Realm& realm, Person& guest) {
  const Warrior* warrior = Find(*realm.arena, guest.id);
  if (warrior == nullptr) return;
  const Side side = SideOf(realm, *warrior, 0);
  Player& player = guest.player;
  for (const Hero& led : side.heroes) {
    Hero& own = player.Heroes->Heroes_.try_emplace(led.Id, led).first->second;
    own.Level = led.Level;
    own.Exp = led.Exp;
    own.RebornCount = led.RebornCount;
  }
  Reckon(player);
  const int32_t trained = side.army.begin()->second.SoldierLevel;
  player.Battle->SoldierLevel = {.Peasant = trained,
                                 .Infantry = trained,
                                 .Archers = trained,
                                 .FlailElephant = trained,
                                 .Cavalry = trained,
                                 .Sword = trained};
  auto& army = player.Battle->PvpAtkForce1;
  for (auto& [role, troop] : army) {
    const auto led = side.army.find(role);
    troop = {.Role = role, .Tactic = 1};
    if (led == side.army.end()) continue;
    troop.LeaderId = led->second.LeaderId;
    troop.SoldierType = led->second.SoldierType;
  }
  OnWatch(*player.Battle) = army = Filled(player, std::move(army));
}

// Battles of this run, by their ids.
static std::map<int32_t, FightingScript>& Fought() {
  static std::map<int32_t, FightingScript> fought;
  return fought;
}

constexpr std::string_view kChallenge = "challenge";

FightingScript Challenged(const Realm& realm, int32_t id) {
  return chronicle::Recall(realm.TheOptions().folder, kChallenge, id);
}

static FightingScript& Record(Side attacker, Side defender, int32_t id, int64_t at) {
  return Fought()[id] = realm::Fight(std::move(attacker), std::move(defender), id, at);
}

// --- Coins ---

static void Earn(Realm& realm, const std::string& id, int32_t coins, int32_t Arena::* counted) {
  Person* person = FindResident(realm, id);
  if (person == nullptr) return;
  person->player.Game->ArenaCoin += coins;
  person->player.Battle->Arena.*counted += coins;
}

// --- Groups: everybody challenges everybody, and grows stronger by it ---

constexpr int64_t kEachFight = 4;  // seconds

static int32_t NumberOf(const ArenaSession& arena, int32_t number) {  // of a battle
  return arena.Id * 1'000'000 + number;
}

static void Report(ArenaSession& arena, const CombatReport& report) {
  constexpr size_t kKept = 40;
  arena.ChallengeReports[report.Id] = report;
  while (arena.ChallengeReports.size() > kKept) {
    arena.ChallengeReports.erase(std::ranges::min_element(
        arena.ChallengeReports, {}, [](const auto& entry) { return entry.second.CreateAt; }));
  }
}

constexpr int32_t kForVictory = 3, kForDefeat = 1;  // points
static void Count(Warrior& winner, Warrior& loser) {
  winner.Strong += kForVictory;
  loser.Strong += kForDefeat;
}

const FightingScript& Challenge(Realm& realm, Warrior& attacker, Warrior& defender, int64_t now) {
  ArenaSession& arena = *realm.arena;
  const std::string& folder = realm.TheOptions().folder;
  int32_t id = NumberOf(arena, 900'000);
  while (chronicle::Knows(folder, kChallenge, id)) ++id;
  constexpr int32_t kCoins = 42, kPrize = 5;
  FightingScript& script = Record(SideOf(realm, attacker, 0), SideOf(realm, defender, 0), id, now);
  script.Reward.Resources = {{0, {.ResourceType = kCoins, .Quantity = kPrize}}};
  chronicle::Keep(folder, kChallenge, script);
  Count(script.IsAttackerWin ? attacker : defender, script.IsAttackerWin ? defender : attacker);
  const CombatReport report = {.Id = id,
                               .AttackerId = attacker.UserId,
                               .AttackerName = attacker.UserName,
                               .IsWin = script.IsAttackerWin,
                               .CreateAt = now,
                               .DefenderId = defender.UserId,
                               .DefenderName = defender.UserName};
  Report(arena, report);
  for (const Warrior* warrior : {&attacker, &defender}) {
    Person* person = FindResident(realm, warrior->UserId);
    if (person == nullptr) continue;
    Arena& own = person->player.Battle->Arena;
    own.Strong = warrior->Strong;
    own.IsInsideRound64 = own.Strong >= kQualified;
    own.ChallengeReports[id] = report;
  }
  Earn(realm, script.IsAttackerWin ? attacker.UserId : defender.UserId, kPrize,
       &Arena::DailyCoinFromFighting);
  return script;
}

std::string LastMet(const Person& person) {
  const auto& reports = person.player.Battle->Arena.ChallengeReports;
  const auto last = std::ranges::max_element(
      reports, {}, [](const auto& entry) { return std::pair(entry.second.CreateAt, entry.first); });
  if (last == reports.end()) return "";
  const CombatReport& fight = last->second;
  return fight.AttackerId == person.id ? fight.DefenderId : fight.AttackerId;
}

// Him who was called out and didn't see it. As long as he hasn't read the letter, it goes on with
// the next fight.
static void TellOfChallenge(Realm& realm, Person& person, const FightingScript& script,
                            int64_t at) {
  constexpr int64_t kNews = 60;
  constexpr const char *kSender = "Võ đài", *kTitle = "Có người thách đấu ngài";
  const bool won = !script.IsAttackerWin;
  const std::string how =
      fmt::format("{} thách đấu và {}, ngài thêm {} điểm", script.Attacker.UserName,
                  won ? "thua quân ngài" : "thắng quân ngài", won ? kForVictory : kForDefeat);
  if (realm.Clock() - at <= kNews) {
    Herald(realm, person,
           {.news = fmt::format("Võ đài: {}! Xem lại trận ở Thi tài, Võ đài, Thi đấu.", how),
            .times = 2,
            .until = realm.arena->Time[kGroupsClose]});
  }
  const std::string line = fmt::format("\n{}: {}.", HourOf(at), how);
  for (auto& [id, letter] : person.player.Inbox->Inbox_) {
    if (!letter.IsNew || letter.Title != kTitle ||
        letter.CreateAt < realm.arena->Time[kGroupsOpen]) {
      continue;
    }
    letter.Description += line;
    letter.ExpireAt += at - std::exchange(letter.CreateAt, at);  // it lies among the newest
    return;
  }
  WriteTo(person, at, kSender, kTitle,
          "Vòng loại võ đài, quân ngài ra sân khi có người thách đấu. Mở Thi tài, Võ đài, Thi đấu "
          "để xem lại từng trận." +
              line);
}

// The one who fights at this moment. Who lives here is called out like all others, which alone
// doesn't lead him to the last 64.
static void PassGroupTime(Realm& realm, int64_t at) {
  ArenaSession& arena = *realm.arena;
  std::mt19937 random(static_cast<uint32_t>(at));
  const auto anybody = [&]() -> Warrior& {
    return arena.ListWarrior[random() % arena.ListWarrior.size()];
  };
  Warrior &attacker = anybody(), &defender = anybody();
  if (&attacker == &defender || FindResident(realm, attacker.UserId)) return;
  if (Person* person = FindResident(realm, defender.UserId)) {
    if (LastMet(*person) == attacker.UserId) return;
    return TellOfChallenge(realm, *person, Challenge(realm, attacker, defender, at), at);
  }
  const bool wins =
      attacker.Power * static_cast<int64_t>(80 + random() % 45) >= defender.Power * int64_t{100};
  Count(wins ? attacker : defender, wins ? defender : attacker);
  Report(arena, {.Id = NumberOf(arena, static_cast<int32_t>(at / kEachFight % 800'000)),
                 .AttackerId = attacker.UserId,
                 .AttackerName = attacker.UserName,
                 .IsWin = wins,
                 .CreateAt = at,
                 .DefenderId = defender.UserId,
                 .DefenderName = defender.UserName});
}

// --- Knockout rounds ---

static void DrawFirstRound(Realm& realm) {
  ArenaSession& arena = *realm.arena;
  std::ranges::sort(arena.ListWarrior, std::greater(), [](const Warrior& warrior) {
    return std::pair(warrior.Strong, warrior.Power);
  });
  if (arena.ListWarrior.size() > kLast) arena.ListWarrior.resize(kLast);
  std::vector<std::string> drawn;
  for (const Warrior& warrior : arena.ListWarrior) {
    drawn.push_back(warrior.UserId);
    if (Person* person = FindResident(realm, warrior.UserId)) {
      person->player.Battle->Arena.IsInsideRound64 = true;
    }
  }
  std::ranges::shuffle(drawn, std::mt19937(static_cast<uint32_t>(arena.Id)));
  // Whoever lives here finds himself on top.
  std::ranges::partition(drawn,
                         [&](const std::string& id) { return FindResident(realm, id) != nullptr; });
  for (size_t i = 0; i + 1 < drawn.size(); i += 2) {
    const Person* person = FindResident(realm, drawn[i]);
    if (person != nullptr && i + 2 < drawn.size() && LastMet(*person) == drawn[i + 1]) {
      std::swap(drawn[i + 1], drawn[i + 2]);
    }
    arena.Round64.push_back(
        {.Id = 600 + static_cast<int32_t>(i / 2), .TeamA = drawn[i], .TeamB = drawn[i + 1]});
  }
}

static void DrawRoundAfter(ArenaSession& arena, int32_t round) {
  const std::vector<ArenaDuel>& won = DuelsOf(arena, round);
  for (size_t i = 0; i + 1 < won.size(); i += 2) {
    DuelsOf(arena, round - 1)
        .push_back({.Id = (round - 1) * 100 + static_cast<int32_t>(i / 2),
                    .TeamA = won[i].Winner,
                    .TeamB = won[i + 1].Winner});
  }
}

const FightingScript& FightOf(Realm& realm, const ArenaDuel& duel, int32_t index) {
  const int32_t id = NumberOf(*realm.arena, duel.Id * 10 + index);
  if (const auto known = Fought().find(id); known != Fought().end()) return known->second;
  // His heroes learn, so a battle of who lives here can't be fought again as it was.
  constexpr std::string_view kDuel = "duel";
  const std::string& folder = realm.TheOptions().folder;
  const bool grows =
      FindResident(realm, duel.TeamA) != nullptr || FindResident(realm, duel.TeamB) != nullptr;
  if (grows && chronicle::Knows(folder, kDuel, id)) {
    return Fought()[id] = chronicle::Recall(folder, kDuel, id);
  }
  const int32_t round = duel.Id / 100;
  Side a = SideOf(realm, *Find(*realm.arena, duel.TeamA), round);
  Side b = SideOf(realm, *Find(*realm.arena, duel.TeamB), round);
  if (index >= kFightsOfDuel / 2) std::swap(a, b);
  const FightingScript& script =
      Record(std::move(a), std::move(b), id, HoursOf(*realm.arena, round).vote_closes);
  if (grows) chronicle::Keep(folder, kDuel, script);
  return script;
}

struct Survivors {  // of all battles of a duel
  int64_t a = 0, b = 0;
};

static std::string_view NameOfRound(int32_t round) {
  constexpr std::string_view kRounds[] = {"trận chung kết", "bán kết", "tứ kết",
                                          "vòng 16",        "vòng 32", "vòng 64"};
  return kRounds[round - 1];
}

static bool TookPart(const Person& person, const ArenaSession& arena) {
  const auto attended = person.notes.find("arena");
  return attended != person.notes.end() && attended->second == arena.Id &&
         person.player.Battle->Arena.DailyRegistered;
}

// At once: the next round is drawn only later, and who has lost would never hear of it.
static void TellOfDuel(Realm& realm, const ArenaDuel& duel, int32_t round, const Survivors& men) {
  ArenaSession& arena = *realm.arena;
  if (HoursOf(arena, round).ends <= realm.Clock()) return;  // long past
  for (const bool a : {true, false}) {
    Person* person = FindResident(realm, a ? duel.TeamA : duel.TeamB);
    if (person == nullptr || !TookPart(*person, arena)) continue;
    const bool won = duel.Winner == person->id;
    const std::string score =
        fmt::format("{}:{}", a ? duel.TeamAWin : duel.TeamBWin, a ? duel.TeamBWin : duel.TeamAWin);
    const std::string& other = Find(arena, a ? duel.TeamB : duel.TeamA)->UserName;
    const std::string why =
        duel.TeamAWin != duel.TeamBWin
            ? ""
            : fmt::format(" (hết bốn trận, ngài còn {} suất quân, bên kia còn {})",
                          Grouped(a ? men.a : men.b), Grouped(a ? men.b : men.a));
    Herald(realm, *person,
           {.sender = "Võ đài",
            .title = fmt::format("{} {}", won ? "Thắng" : "Thua", NameOfRound(round)),
            .news = fmt::format("Võ đài, {}: ngài {} {} {}{}.", NameOfRound(round),
                                won ? "thắng" : "thua", other, score, why),
            .more = "Mở Thi tài, Võ đài để xem lại các trận."});
  }
}

static void DecideRound(Realm& realm, int32_t round) {
  constexpr int32_t kWonVote = 40;
  for (ArenaDuel& duel : DuelsOf(*realm.arena, round)) {
    Survivors men;
    for (int32_t i = 0; i < kFightsOfDuel; ++i) {
      const bool a_attacks = i < kFightsOfDuel / 2;
      const FightingScript& fight = FightOf(realm, duel, i);
      ++(fight.IsAttackerWin == a_attacks ? duel.TeamAWin : duel.TeamBWin);
      men.a += MenLeft(a_attacks ? fight.AttackerArmy : fight.DefenderArmy);
      men.b += MenLeft(a_attacks ? fight.DefenderArmy : fight.AttackerArmy);
    }
    // Two each: who has kept more of his men goes on.
    const bool a_wins = std::pair(duel.TeamAWin, men.a) >= std::pair(duel.TeamBWin, men.b);
    duel.Winner = a_wins ? duel.TeamA : duel.TeamB;
    TellOfDuel(realm, duel, round, men);
    Earn(realm, duel.Winner, 20 * (DataHelper::kFirstArenaRound + 1 - round),
         &Arena::DailyCoinFromFighting);
    for (auto& [id, person] : realm.people) {
      const auto attended = person.notes.find("arena");
      if (attended == person.notes.end() || attended->second != realm.arena->Id) continue;
      const Arena& votes = person.player.Battle->Arena;
      for (size_t i = 0; i < votes.DailyVoteUserId.size(); ++i) {
        // It holds for later rounds, which have lower numbers.
        if (votes.DailyVoteUserId[i] == duel.Winner && votes.DailyVoteRound[i] >= round) {
          Earn(realm, id, kWonVote, &Arena::DailyCoinFromVote);
        }
      }
    }
  }
}

static std::string HowFar(ArenaSession& arena, const std::string& id) {
  for (int32_t round = 1; round <= DataHelper::kFirstArenaRound; ++round) {
    for (const ArenaDuel& duel : DuelsOf(arena, round)) {
      if (duel.TeamA == id || duel.TeamB == id) {
        return fmt::format("Ngài vào tới {}.", NameOfRound(round));
      }
    }
  }
  return "Ngài dừng ở vòng loại.";
}

// Whoever lives here hears against whom he fights next, while there is time to do something for it.
static void CallToRound(Realm& realm, int32_t round) {
  ArenaSession& arena = *realm.arena;
  const int64_t fights = HoursOf(arena, round).vote_closes;
  if (fights <= realm.Clock()) return;
  for (const ArenaDuel& duel : DuelsOf(arena, round)) {
    for (const auto& [own, other] : {std::pair(duel.TeamA, duel.TeamB), {duel.TeamB, duel.TeamA}}) {
      Person* person = FindResident(realm, own);
      if (person == nullptr || !TookPart(*person, arena)) continue;
      Herald(realm, *person,
             {.sender = "Võ đài",
              .title = fmt::format("Ngài vào {}", NameOfRound(round)),
              .news = fmt::format("Ngài vào {} của võ đài! Lúc {} đấu với {}.", NameOfRound(round),
                                  HourOf(fights), Find(arena, other)->UserName),
              .more = Find(arena, own)->ActiveMoraleRound == 0
                          ? "Mở Thi tài, Võ đài để khích lệ quân sĩ trước giờ ra sân."
                          : "Kỳ này ngài đã khích lệ quân sĩ rồi, chỉ còn chờ giờ ra sân.",
              .until = fights});
    }
  }
}

static void ConsoleThoseLeftOut(Realm& realm) {
  ArenaSession& arena = *realm.arena;
  if (HoursOf(arena, DataHelper::kFirstArenaRound).vote_closes <= realm.Clock()) return;
  for (auto& [id, person] : realm.people) {
    if (!TookPart(person, arena) || Find(arena, id) != nullptr) continue;
    Herald(realm, person,
           {.sender = "Võ đài",
            .title = "Vòng loại đã xong",
            .news = "Vòng loại võ đài đã xong, lần này ngài chưa vào được vòng 64.",
            .more = "Mở Thi tài, Võ đài: ngài vẫn bầu chọn được, đoán trúng thì có xu. Kỳ sau, "
                    "thách đấu nhiều hơn để thêm điểm."});
  }
}

// Whoever took part finds his result in a letter, also when he was away at the end.
static void TellResults(Realm& realm) {
  ArenaSession& arena = *realm.arena;
  const auto name = [&](const std::string& id) -> const std::string& {
    return Find(arena, id)->UserName;
  };
  const ArenaDuel& last = arena.Round2.front();
  const std::string& second = last.Winner == last.TeamA ? last.TeamB : last.TeamA;
  std::string table = fmt::format("Á quân: {}. Vào bán kết:", name(second));
  for (const ArenaDuel& duel : arena.Round4) {
    table += fmt::format(" {}{}", name(duel.Winner == duel.TeamA ? duel.TeamB : duel.TeamA),
                         &duel == &arena.Round4.back() ? "." : ",");
  }
  const bool is_ahead = arena.Time[kNextBegins] > realm.Clock();  // else he was away for long
  const std::string next =
      is_ahead ? fmt::format("Kỳ sau ghi danh từ {}.", HourOf(arena.Time[kNextBegins]))
               : "Mở Thi tài để xem kỳ này ghi danh lúc nào.";
  for (auto& [id, person] : realm.people) {
    if (!TookPart(person, arena)) continue;
    const Arena& own = person.player.Battle->Arena;
    const bool won = id == arena.Champion;
    Herald(realm, person,
           {.sender = "Võ đài",
            .title = won ? "Quán quân võ đài" : "Kết quả võ đài",
            .news = won ? "Ngài thắng trận cuối và là quán quân võ đài!"
                        : fmt::format("Võ đài đã có quán quân: {}!", name(arena.Champion)),
            .more = fmt::format("{} Cả kỳ ngài được {} xu võ đài. {} {}",
                                won ? "Tên ngài được ghi vào Bảng vàng." : HowFar(arena, id),
                                own.DailyCoinFromFighting + own.DailyCoinFromVote, table, next)});
  }
}

static void Crown(Realm& realm) {
  ArenaSession& arena = *realm.arena;
  std::mt19937 random(static_cast<uint32_t>(arena.Id));
  arena.Champion = arena.Round2.front().Winner;
  arena.LuckyWarrior = arena.ListWarrior[random() % arena.ListWarrior.size()].UserId;
  arena.CoinOfChampion = 500;
  arena.CoinOfLuckyWarrior = 200;
  arena.CoinOfLuckyVoter = 100;
  const Index voter = Guest(static_cast<int32_t>(random() % kGuests)).who;
  arena.LuckyVoterInfo = {
      .UserId = voter.UserId, .UserName = voter.UserName, .Warlord = voter.Warlord};
  for (const auto& [id, person] : realm.people) {
    if (person.player.Battle->Arena.DailyVoteUserId.empty()) continue;
    const Index& who = *person.player.Index;
    arena.LuckyVoterInfo = {.UserId = id, .UserName = who.UserName, .Warlord = who.Warlord};
  }
  arena.LuckyVoter = arena.LuckyVoterInfo.UserId;
  Earn(realm, arena.Champion, arena.CoinOfChampion, &Arena::DailyCoinFromFighting);
  Earn(realm, arena.LuckyWarrior, arena.CoinOfLuckyWarrior, &Arena::DailyCoinFromFighting);
  Earn(realm, arena.LuckyVoter, arena.CoinOfLuckyVoter, &Arena::DailyCoinFromVote);

  if (Person* person = FindResident(realm, arena.Champion)) {
    ++person->player.Battle->Arena.ChampionCount;
  }
  TellResults(realm);
  auto record = std::ranges::find(arena.TopChampion, arena.Champion, &TopRecord::UserId);
  if (record == arena.TopChampion.end()) {
    const Warrior& champion = *Find(arena, arena.Champion);
    record = arena.TopChampion.insert(record, {.UserId = champion.UserId,
                                               .UserName = champion.UserName,
                                               .WarlordId = champion.Warlord,
                                               .KingdomId = champion.Kingdom});
  }
  ++record->Power;
  std::ranges::sort(arena.TopChampion, std::greater(), &TopRecord::Power);
}

// --- Its hours ---

Warrior Listed(const Index& who, int32_t power) {
  return {.UserId = who.UserId,
          .UserName = who.UserName,
          .Power = power,
          .Kingdom = who.KingdomId,
          .Warlord = who.Warlord};
}

// The lists stay open until a war for the castle is nearly over: nobody has to choose between that
// and the groups or the last rounds.
static std::vector<int64_t> HoursBesideWars(int64_t begin) {
  const int64_t groups = Hours(begin)[kGroupsOpen];
  std::vector<int64_t> hours = Hours(begin + castle_war::NextEnd(groups) - groups);
  std::fill_n(hours.begin(), static_cast<size_t>(kCloses), begin);
  return hours;
}

static void Begin(ArenaSession& arena, int64_t now) {
  std::vector<TopRecord> champions = std::move(arena.TopChampion);
  for (int32_t i = 0; i < 9 && champions.size() < 9; ++i) {
    const Index who = Guest(i * 5).who;
    champions.push_back({.UserId = who.UserId,
                         .UserName = who.UserName,
                         .WarlordId = who.Warlord,
                         .KingdomId = who.KingdomId,
                         .Power = 1 + (9 - i) * (9 - i) / 6});
  }
  arena = {.Id = arena.Id + 1,
           .TopChampion = std::move(champions),
           .Time = HoursBesideWars(now),
           .DataVersion = now};
}

// Of the strongest who plays here: guests come to measure themselves with him.
static int32_t PowerToMeet(const Realm& realm) {
  int32_t power = 0;
  for (const auto& [id, person] : realm.people) {
    if (person.notes.contains("arena")) power = std::max(power, person.player.Battle->Arena.Power);
  }
  return power;
}

// Guests arrive one after the other while the lists are open, more than there are places. They are
// of all strengths, in percent of his.
static void Arrive(Realm& realm, int64_t now) {
  constexpr int32_t kStrongest = 110, kWeakest = 50, kAtFirst = 70;
  ArenaSession& arena = *realm.arena;
  const int64_t begins = arena.Time[0], closes = arena.Time[kCloses];
  const auto due = std::min<int64_t>(
      kGuests, kAtFirst + (kGuests - kAtFirst) * (now - begins) / (closes - begins));
  const auto here = std::ranges::count_if(arena.ListWarrior, IsGuest, &Warrior::UserId);
  const int64_t power = here < due ? PowerToMeet(realm) : 0;
  for (auto arrived = static_cast<int32_t>(here); arrived < due; ++arrived) {
    const int32_t number = arrived * 31 % kGuests;
    const int64_t percent = kStrongest - (kStrongest - kWeakest) * number / kGuests;
    const Side guest = GuestOfPower(number, static_cast<int32_t>(power * percent / 100));
    arena.ListWarrior.insert(arena.ListWarrior.begin(),
                             Listed(guest.who, PowerOf(guest.army, guest.heroes)));
    if (Person* met = realm.Find(guest.who.UserId)) LeadAtHome(realm, *met);
  }
  arena.NumOfRegister = static_cast<int32_t>(arena.ListWarrior.size());
}

static void Cheer(ArenaSession& arena, int32_t round, int64_t at) {
  std::mt19937 random(static_cast<uint32_t>(at));
  for (ArenaDuel& duel : DuelsOf(arena, round)) {
    duel.TeamAVote += static_cast<int32_t>(random() % 3);
    duel.TeamBVote += static_cast<int32_t>(random() % 3);
  }
}

// What happened between two moments, in its order.
static void PassTime(Realm& realm, int64_t since, int64_t now) {
  ArenaSession& arena = *realm.arena;
  const auto& hours = arena.Time;
  if (Running(arena) == 0) {
    Arrive(realm, now);
    const int64_t until = std::min(now, hours[kGroupsClose] - 1);
    for (int64_t at = std::max(since, hours[kGroupsOpen]) / kEachFight + 1;
         at * kEachFight <= until; ++at) {
      PassGroupTime(realm, at * kEachFight);
    }
    if (now < hours[kGroupsClose]) return;
    DrawFirstRound(realm);
    CallToRound(realm, DataHelper::kFirstArenaRound);
    ConsoleThoseLeftOut(realm);
  }
  constexpr int64_t kEachCheer = 10;
  for (int32_t round = Running(arena); round >= 1; --round) {
    const RoundHours of_round = HoursOf(arena, round);
    for (int64_t at = std::max(since, of_round.vote_opens) / kEachCheer + 1;
         at * kEachCheer <= std::min(now, of_round.vote_closes); ++at) {
      Cheer(arena, round, at);
    }
    if (now >= of_round.vote_closes && DuelsOf(arena, round).front().Winner.empty()) {
      DecideRound(realm, round);
    }
    if (now < of_round.ends) return;
    if (round > 1) {
      DrawRoundAfter(arena, round);
      CallToRound(realm, round - 1);
    } else {
      Crown(realm);
    }
  }
}

// Whoever looks on hears of it.
void Tell(Realm& realm, const ArenaSession& before) {
  realm.Push(push::kArenaChanged, {.Data = Blob(before, *realm.arena)});
}

// The data's version is the moment up to which the tournament has been played.
void Hold(Realm& realm, int64_t now) {
  ArenaSession& arena = *realm.arena;
  const bool begins = arena.Id == 0 || now < arena.Time[0] || now >= arena.Time[kNextBegins];
  if (!begins && now <= arena.DataVersion) return;
  const ArenaSession before = arena;
  const auto took_part = [&](const auto& entry) { return TookPart(entry.second, arena); };
  if (begins && Running(arena) >= 0 && std::ranges::any_of(realm.people, took_part)) {
    PassTime(realm, arena.DataVersion, arena.Time[kNextBegins] - 1);  // it ended meanwhile
  }
  if (begins) Begin(arena, now);
  PassTime(realm, arena.DataVersion, now);
  arena.DataVersion = before.DataVersion;
  const bool changed =
      Show(TypeOf<ArenaSession>(), &before) != Show(TypeOf<ArenaSession>(), &arena);
  arena.DataVersion = now;
  if (changed) Tell(realm, before);
}

void Forget(Realm& realm, const std::string& person) {
  ArenaSession& arena = *realm.arena;
  if (Running(arena) != 0) return;
  const ArenaSession before = arena;
  arena.NumOfRegister -= static_cast<int32_t>(
      std::erase_if(arena.ListWarrior, [&](const Warrior& one) { return one.UserId == person; }));
  Tell(realm, before);
}

void SendToFinal(Realm& realm, Person& person) {
  constexpr int64_t kIntoFinal = kMinute;  // its vote is open
  ArenaSession& arena = *realm.arena;
  Player& player = person.player;
  const int64_t now = realm.Clock();
  const int32_t coins = player.Game->ArenaCoin;
  const auto force = AtFullStrength(player);
  const int32_t power = PowerOf(player, force);
  const auto is_there = [&] {
    const ArenaDuel& last = arena.Round2.front();
    return last.TeamA == person.id || last.TeamB == person.id;
  };
  int tries = 0;
  do {  // tournament after tournament, until he has won his way there
    player.Game->ArenaCoin = coins;
    player.Battle->Arena = {.Force = force,
                            .Power = power,
                            .DailyRegistered = true,
                            .IsInsideRound64 = true,
                            .Strong = kQualified};
    Begin(arena, now);
    person.notes["arena"] = arena.Id;
    arena.Time = Hours(now);
    const int64_t begun = now - kIntoFinal - (HoursOf(arena, 1).begins - now);
    arena.Time = Hours(begun);
    arena.ListWarrior.push_back(Listed(*player.Index, power));
    arena.ListWarrior.back().Strong = kQualified;
    PassTime(realm, begun, now);
  } while (!is_there() && ++tries < 100);
  arena.DataVersion = now;
}

}  // namespace realm::tournament
