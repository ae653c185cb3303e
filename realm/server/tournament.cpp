/*
 * Plays a tournament by the clock: Hold takes it from the moment of its last step up to now,
 * through sign-up, group fights, knockout rounds and crowning, or begins the next. The state lies
 * in realm.arena, and Running reads from it how far things have come, so that PassTime can decide
 * and draw from there. Fights between guests are repeated from computed ids, while a player's go
 * to the chronicle. Duels name warriors by id, so whoever is drawn must stay in ListWarrior until
 * the next tournament.
 */
#include "realm/server/tournament.h"

#include <algorithm>
#include <random>

#include "realm/messages/arena.h"
#include "realm/messages/chat.h"
#include "realm/models/battle.h"
#include "realm/server/armies.h"
#include "realm/server/chronicle.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"

namespace realm::tournament {

constexpr int64_t kMinute = 60;
constexpr int32_t kQualified = 15;  // so strong that nobody can push him out of the last 64

// Four neighbouring entries of Time make up a round, and the last of them is also the first of the
// next round. The final takes entries 20 to 23, round 6 takes 5 to 8 and so begins as the groups
// close.
RoundHours HoursOf(const ArenaSession& arena, int32_t round) {
  const int64_t* start = &arena.Time[static_cast<size_t>(kFinalEnds - 3 * round)];
  return {start[0], start[1], start[2], start[3]};
}

// The hours follow from the beginning, in seconds. From 0, sign-up closes at 600, the groups fight
// from 660 to 1560, six rounds of 360 seconds end at 3720, and the next tournament begins at 4020.
static std::vector<int64_t> Hours(int64_t begin) {
  std::vector<int64_t> hours(kNextBegins + 1, begin);
  hours[kCloses] = begin + 10 * kMinute;
  hours[kGroupsOpen] = begin + 11 * kMinute;
  hours[kGroupsClose] = begin + 26 * kMinute;
  // Goes down to the final because each round writes the beginning of the next: round 6 reads
  // entry 5, set just above, and fills entry 8, where round 5 starts.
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

// Earlier rounds keep their duels, so the search goes up from the final and stops at the round
// drawn last. With rounds 6, 5 and 4 drawn it gives 4.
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

// None for a guest, also when somebody has met him.
static Person* PlayerOf(Realm& realm, const std::string& id) {
  return IsGuest(id) ? nullptr : realm.Find(id);
}

static void Earn(Realm& realm, const std::string& id, int32_t coins, int32_t Arena::* counted) {
  Person* person = PlayerOf(realm, id);
  if (person == nullptr) return;
  person->player.Game->ArenaCoin += coins;
  person->player.Battle->Arena.*counted += coins;
}

// --- Fights ---

constexpr std::string_view kChallenge = "challenge", kDuel = "duel";

// Round 0 stands for the groups, where no bonus of morale applies. A guest's army is made from his
// number, a player's is read as it is at this moment.
static Side SideOf(Realm& realm, const Warrior& warrior, int32_t round) {
  const Person* person = PlayerOf(realm, warrior.UserId);
  Side side = person == nullptr ? Guest(std::stoi(warrior.UserId) - kFirstGuest)
                                : Led(person->player, person->player.Battle->Arena.Force);
  if (round > 0 && warrior.ActiveMoraleRound == round) {
    side.morale += DataHelper::FindMoraleBonusPercentOfActiveRound(round);
  }
  return side;
}

// Both must be entries of the arena's own list, since their strength is raised in place. Between
// guests nothing is fought: the parity of the id decides, and no script comes back. The winner
// gains 3 and the loser 1, so five victories reach kQualified.
std::optional<FightingScript> Challenge(Realm& realm, Warrior& attacker, Warrior& defender,
                                        int64_t now) {
  constexpr int32_t kCoins = 42, kPrize = 5, kForVictory = 3, kForDefeat = 1;
  constexpr size_t kKept = 40;
  ArenaSession& arena = *realm.arena;
  const int32_t id = NextScript(now);
  const bool seen = PlayerOf(realm, attacker.UserId) || PlayerOf(realm, defender.UserId);
  std::optional<FightingScript> script;
  if (seen) {
    script = Fight(SideOf(realm, attacker, 0), SideOf(realm, defender, 0), id, now);
    script->Reward.Resources = {{0, {.ResourceType = kCoins, .Quantity = kPrize}}};
    chronicle::Keep(realm.TheOptions().folder, kChallenge, *script);
  }
  const bool won = script ? script->IsAttackerWin : id % 2 == 0;
  (won ? attacker : defender).Strong += kForVictory;
  (won ? defender : attacker).Strong += kForDefeat;
  Earn(realm, (won ? attacker : defender).UserId, kPrize, &Arena::DailyCoinFromFighting);
  const CombatReport report = {.Id = id,
                               .AttackerId = attacker.UserId,
                               .AttackerName = attacker.UserName,
                               .IsWin = won,
                               .CreateAt = now,
                               .DefenderId = defender.UserId,
                               .DefenderName = defender.UserName};
  arena.ChallengeReports[id] = report;
  if (arena.ChallengeReports.size() > kKept) {
    arena.ChallengeReports.erase(std::ranges::min_element(
        arena.ChallengeReports, {}, [](const auto& entry) { return entry.second.CreateAt; }));
  }
  for (const Warrior* warrior : {&attacker, &defender}) {
    Person* person = PlayerOf(realm, warrior->UserId);
    if (person == nullptr) continue;
    Arena& own = person->player.Battle->Arena;
    own.Strong = warrior->Strong;
    own.IsInsideRound64 = own.Strong >= kQualified;
    own.ChallengeReports[id] = report;
  }
  return script;
}

FightingScript Challenged(const Realm& realm, int32_t id) {
  return chronicle::Recall(realm.TheOptions().folder, kChallenge, id);
}

// The id holds tournament, duel and fight: in tournament 3, the second duel of round 2 is 201, and
// its third fight is 32012. Whoever asks first for a player's fight has it fought and kept; later
// calls get that same script.
FightingScript FightOf(Realm& realm, const ArenaDuel& duel, int32_t index) {
  ArenaSession& arena = *realm.arena;
  const std::string& folder = realm.TheOptions().folder;
  const int32_t id = arena.Id * 10'000 + duel.Id * 10 + index, round = duel.Id / 100;
  // A player's heroes learn: it can't be fought again as it was.
  const bool grows = PlayerOf(realm, duel.TeamA) || PlayerOf(realm, duel.TeamB);
  if (grows && chronicle::Knows(folder, kDuel, id)) return chronicle::Recall(folder, kDuel, id);
  Side a = SideOf(realm, *Find(arena, duel.TeamA), round);
  Side b = SideOf(realm, *Find(arena, duel.TeamB), round);
  // Fights 0 and 1 are attacks of A, 2 and 3 of B. DecideRound counts by the same halves.
  if (index >= kFightsOfDuel / 2) std::swap(a, b);
  FightingScript script = Fight(std::move(a), std::move(b), id, HoursOf(arena, round).vote_closes);
  if (grows) chronicle::Keep(folder, kDuel, script);
  return script;
}

// --- Knockout rounds ---

static void Draw(ArenaSession& arena, int32_t round, const std::vector<std::string>& warriors) {
  constexpr int32_t kCheer = 40;
  std::mt19937 random(static_cast<uint32_t>(arena.Id));
  const auto votes = [&random] { return static_cast<int32_t>(random() % kCheer); };
  // Neighbours in the list meet, so the winners of duels 0 and 1 meet in duel 0 of the next round.
  // One without a neighbour would get no duel.
  for (size_t i = 0; i + 1 < warriors.size(); i += 2) {
    DuelsOf(arena, round)
        .push_back({.Id = round * 100 + static_cast<int32_t>(i / 2),
                    .TeamA = warriors[i],
                    .TeamB = warriors[i + 1],
                    .TeamAVote = votes(),
                    .TeamBVote = votes()});
  }
}

static void DrawFirstRound(Realm& realm) {
  constexpr size_t kLast = 64;
  ArenaSession& arena = *realm.arena;
  // The strongest come first, so the cut at 64 takes the weakest. Both steps move or drop
  // warriors, and pointers from Find don't outlive them.
  std::ranges::sort(arena.ListWarrior, std::greater(), &Warrior::Strong);
  if (arena.ListWarrior.size() > kLast) arena.ListWarrior.resize(kLast);
  std::vector<std::string> drawn;
  for (const Warrior& warrior : arena.ListWarrior) {
    drawn.push_back(warrior.UserId);
    if (Person* person = PlayerOf(realm, warrior.UserId)) {
      person->player.Battle->Arena.IsInsideRound64 = true;
    }
  }
  std::ranges::shuffle(drawn, std::mt19937(static_cast<uint32_t>(arena.Id)));
  Draw(arena, DataHelper::kFirstArenaRound, drawn);
}

// Must run once for a round, since it adds to the wins and pays coins. PassTime sees to that by
// looking for a winner in the first duel.
static void DecideRound(Realm& realm, int32_t round) {
  constexpr int32_t kWonVote = 40, kWonRound = 20;
  for (ArenaDuel& duel : DuelsOf(*realm.arena, round)) {
    int64_t men = 0;  // that A has kept more than B
    for (int32_t i = 0; i < kFightsOfDuel; ++i) {
      const bool a_attacks = i < kFightsOfDuel / 2;
      const FightingScript fight = FightOf(realm, duel, i);
      // When B attacks and loses, both sides of the comparison are false, and A gets the win.
      ++(fight.IsAttackerWin == a_attacks ? duel.TeamAWin : duel.TeamBWin);
      const int64_t more = MenLeft(fight.AttackerArmy) - MenLeft(fight.DefenderArmy);
      men += a_attacks ? more : -more;
    }
    // At two victories each, the men left over from all four fights decide, and if those are equal
    // too, A goes on.
    const bool a_wins = duel.TeamAWin == duel.TeamBWin ? men >= 0 : duel.TeamAWin > duel.TeamBWin;
    duel.Winner = a_wins ? duel.TeamA : duel.TeamB;
    Earn(realm, duel.Winner, kWonRound * (DataHelper::kFirstArenaRound + 1 - round),
         &Arena::DailyCoinFromFighting);
    // A vote cast in round 4 pays 40 in rounds 4, 3, 2 and 1 as long as the warrior wins, but
    // nothing for round 5. The two lists of votes are read side by side and must be equally long.
    for (auto& [id, person] : realm.people) {
      const Arena& own = person.player.Battle->Arena;
      for (size_t i = 0; i < own.DailyVoteUserId.size(); ++i) {
        // It holds for later rounds, which have lower numbers.
        if (own.DailyVoteUserId[i] == duel.Winner && own.DailyVoteRound[i] >= round) {
          Earn(realm, id, kWonVote, &Arena::DailyCoinFromVote);
        }
      }
    }
  }
}

static TopRecord RecordOf(const Warrior& warrior, int32_t victories) {
  return {.UserId = warrior.UserId,
          .UserName = warrior.UserName,
          .WarlordId = warrior.Warlord,
          .KingdomId = warrior.Kingdom,
          .Power = victories};
}

// Setting Champion makes Running give -1, so PassTime has nothing more to do and the prizes are
// paid once.
static void Crown(Realm& realm) {
  ArenaSession& arena = *realm.arena;
  const Warrior& champion = *Find(arena, arena.Round2.front().Winner);
  const auto anybody = static_cast<size_t>(arena.Id) % arena.ListWarrior.size();
  arena.Champion = champion.UserId;
  arena.LuckyWarrior = arena.ListWarrior[anybody].UserId;
  // The strongest warrior stands in for the case that no player has voted. Of several voters the
  // last in realm.people remains.
  arena.LuckyVoterInfo = arena.ListWarrior.front();
  for (const auto& [id, person] : realm.people) {
    if (person.player.Battle->Arena.DailyVoteUserId.empty()) continue;
    const Index& who = *person.player.Index;
    arena.LuckyVoterInfo = {.UserId = id, .UserName = who.UserName, .Warlord = who.Warlord};
  }
  arena.LuckyVoter = arena.LuckyVoterInfo.UserId;
  arena.CoinOfChampion = 500;
  arena.CoinOfLuckyWarrior = 200;
  arena.CoinOfLuckyVoter = 100;
  Earn(realm, arena.Champion, arena.CoinOfChampion, &Arena::DailyCoinFromFighting);
  Earn(realm, arena.LuckyWarrior, arena.CoinOfLuckyWarrior, &Arena::DailyCoinFromFighting);
  Earn(realm, arena.LuckyVoter, arena.CoinOfLuckyVoter, &Arena::DailyCoinFromVote);
  if (Person* person = PlayerOf(realm, arena.Champion)) {
    ++person->player.Battle->Arena.ChampionCount;
  }
  auto record = std::ranges::find(arena.TopChampion, arena.Champion, &TopRecord::UserId);
  if (record == arena.TopChampion.end()) {
    record = arena.TopChampion.insert(record, RecordOf(champion, 0));
  }
  ++record->Power;
  std::ranges::sort(arena.TopChampion, std::greater(), &TopRecord::Power);
}

// --- Its hours ---

static Warrior Listed(const Index& who, int32_t power) {
  return {.UserId = who.UserId,
          .UserName = who.UserName,
          .Power = power,
          .Kingdom = who.KingdomId,
          .Warlord = who.Warlord};
}

// Of the old tournament only the number, raised by one, and the list of champions live on. An
// empty list is filled with guests 0, 5 and so on to 40, who get 9 down to 1 victories.
static void Begin(ArenaSession& arena, int64_t now) {
  constexpr int32_t kKnown = 9;
  std::vector<TopRecord> champions = std::move(arena.TopChampion);
  arena = {.Id = arena.Id + 1, .Time = Hours(now), .DataVersion = now};
  for (int32_t number = 0; number < kGuests; ++number) {
    const Side guest = Guest(number);
    arena.ListWarrior.push_back(Listed(guest.who, PowerOf(guest.army, guest.heroes)));
  }
  arena.NumOfRegister = kGuests;
  for (int32_t i = 0; champions.size() < kKnown; ++i) {
    champions.push_back(RecordOf(arena.ListWarrior[static_cast<size_t>(i) * 5], kKnown - i));
  }
  arena.TopChampion = std::move(champions);
}

// Others challenge each other, and who plays here, too.
static void PassGroupTime(Realm& realm, int64_t since, int64_t now) {
  constexpr int64_t kEach = 10;
  ArenaSession& arena = *realm.arena;
  const int64_t until = std::min(now, arena.Time[kGroupsClose]);
  for (int64_t at = std::max(since, arena.Time[kGroupsOpen]) / kEach + 1; at * kEach < until;
       ++at) {
    std::mt19937 random(static_cast<uint32_t>(at));
    const auto anybody = [&]() -> Warrior& {
      return arena.ListWarrior[random() % arena.ListWarrior.size()];
    };
    Warrior &attacker = anybody(), &defender = anybody();
    // Who draws himself as his opponent sits out. A player can be attacked here but isn't sent to
    // attack.
    if (&attacker != &defender && !PlayerOf(realm, attacker.UserId)) {
      Challenge(realm, attacker, defender, at * kEach);
    }
  }
}

static void PassTime(Realm& realm, int64_t since, int64_t now) {
  ArenaSession& arena = *realm.arena;
  if (Running(arena) == 0) {
    PassGroupTime(realm, since, now);
    if (now < arena.Time[kGroupsClose]) return;
    DrawFirstRound(realm);
  }
  // Plays as many rounds as the time allows, so a long pause is made up in one call. A round's
  // vote closes before its end, so the winners are known when the next is drawn.
  for (int32_t round = Running(arena); round >= 1; --round) {
    const RoundHours hours = HoursOf(arena, round);
    std::vector<ArenaDuel>& duels = DuelsOf(arena, round);
    if (now >= hours.vote_closes && duels.front().Winner.empty()) DecideRound(realm, round);
    if (now < hours.ends) return;
    if (round == 1) return Crown(realm);
    std::vector<std::string> winners;
    for (const ArenaDuel& duel : duels) winners.push_back(duel.Winner);
    Draw(arena, round - 1, winners);
  }
}

void Tell(Realm& realm, const ArenaSession& before) {
  realm.Push(push::kArenaChanged, {.Data = Blob(before, *realm.arena)});
}

// The data's version is the moment up to which it has been played.
void Hold(Realm& realm, int64_t now) {
  ArenaSession& arena = *realm.arena;
  // The number is asked first, so that the hours aren't read before a tournament has set them. A
  // clock that stands before the beginning starts a new one, too.
  const bool begins = arena.Id == 0 || now < arena.Time[0] || now >= arena.Time[kNextBegins];
  if (!begins && now <= arena.DataVersion) return;
  const ArenaSession before = arena;
  if (begins) Begin(arena, now);
  PassTime(realm, arena.DataVersion, now);
  // The version moves with the clock, so the old one is put back for the comparison. Otherwise
  // each step would count as a change and be told.
  arena.DataVersion = before.DataVersion;
  const bool changed =
      Show(TypeOf<ArenaSession>(), &before) != Show(TypeOf<ArenaSession>(), &arena);
  arena.DataVersion = now;
  if (changed) Tell(realm, before);
}

// Checks neither the hour nor whether he is listed already. own.Power must be set before, as it is
// copied into the list.
void Enter(Realm& realm, Person& person) {
  ArenaSession& arena = *realm.arena;
  Arena& own = person.player.Battle->Arena;
  own.DailyRegistered = true;
  person.notes["arena"] = arena.Id;
  arena.ListWarrior.push_back(Listed(*person.player.Index, own.Power));
  ++arena.NumOfRegister;
}

void Forget(Realm& realm, const std::string& person) {
  ArenaSession& arena = *realm.arena;
  if (Running(arena) != 0) return;  // his army stays in what is drawn
  arena.NumOfRegister -= static_cast<int32_t>(
      std::erase_if(arena.ListWarrior, [&](const Warrior& one) { return one.UserId == person; }));
}

void SendToFinal(Realm& realm, Person& person) {
  const int64_t now = realm.Clock();
  // Counted from 0, the final's vote opens at 3390 and closes at 3600, so 3420 lies between. The
  // tournament is begun that long ago.
  const int64_t final = Hours(0)[kFinalEnds - 3] + kMinute;  // its vote is open
  ArenaSession& arena = *realm.arena;
  const auto force = AtFullStrength(person.player);
  // Each try has a higher number, and with it another draw and new ids for its duels.
  do {  // tournament after tournament, until he has won his way there
    person.player.Battle->Arena = {.Force = force, .Power = PowerOf(person.player, force)};
    Begin(arena, now - final);
    Enter(realm, person);
    arena.ListWarrior.back().Strong = kQualified;
    PassTime(realm, arena.Time[0], now);
  } while (arena.Round2[0].TeamA != person.id && arena.Round2[0].TeamB != person.id);
  arena.DataVersion = now;
}

}  // namespace realm::tournament
