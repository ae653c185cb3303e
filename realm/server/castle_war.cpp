/*
 * Runs a war for a castle, begun anew every 20 minutes, in which fighters walk lanes of cells
 * between two camps. War::Of gives the one war and announces the next when its session is out of
 * date. The first to call Open musters the fighters and starts Step, which then calls itself
 * through the realm's timer until End pays, hands over the castle and announces again. In a step
 * Move plays what the step before had planned, then plans for the side that is next. All of it
 * works on session, message_ and fighters, and Share sends watchers what changed.
 */
#include "realm/server/castle_war.h"

#include <algorithm>

#include "data/rules/rewards.h"
#include "realm/messages/chat.h"
#include "realm/models/battle.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/people.h"
#include "realm/server/rules/guild.h"

namespace realm::castle_war {

// With a start at 2400, guilds register from 1200 to 2280 and the war is over by 2880.
constexpr int64_t kWar = 8 * 60, kEvery = 20 * 60, kCloses = 2 * 60;  // seconds
// Seconds too: between two moves, and at home after a defeat.
constexpr int32_t kStep = 3, kRest = 25;
constexpr int32_t kCells = kLanes * kLane, kCastle = 4000;
constexpr int32_t kMostOfDay = 12;             // attacks of a guild
constexpr int32_t kWalls = 20, kLadders = 10;  // percent, to each side's soldiers
// These numbers go out to players in the messages, so their order has to stay. The last two stand
// in plans for the next step, the others in moves that were made.
enum Status { GoesOut = 1, WinsCell, HitsCastle, WinsAndHitsCastle, Loses, Walks, Attacks };

// --- Its hours ---

int64_t NextStart(int64_t now) {
  // Strictly later than now: 2399 gives 2400, but 2400 gives 3600.
  return (now / kEvery + 1) * kEvery;
}

// Seconds until the moment that lies `before` seconds ahead of a start. For 120 at 1000 it is 80,
// as 1080 is two minutes before 1200; at 1100 that moment has passed, and the next is 1180 away.
// The result is never 0.
int64_t TimeTo(int64_t before, int64_t now) {
  return NextStart(now + before) - before - now;
}

War& War::Of(Realm& realm) {
  // Made at the first call and tied to the realm of that call; later calls get the same war.
  static War war(realm);
  const int64_t now = realm.Clock();
  // Out of date means never announced, over, not yet open for registration by the clock, or with
  // another holder of the castle than the guilds' data tell.
  const bool past = war.session.Id == 0 || now >= war.session.StartTime[1] ||
                    now < war.session.RegisterTime[0] || war.session.OwnerGuildId != Holder(realm);
  // A war that runs is left alone even past its hour, since its own Step ends it and pays the
  // fighters.
  if (past && !war.runs_) {
    // Going back by the length of a war finds one that is still under way: at 1500 this gives
    // 1200, whose war lasts until 1680, and at 1700 it gives 2400.
    war.Announce(NextStart(now - kWar));
    // Has to follow Announce: Registration calls War::Of again, and with a stale session that
    // would go round without end.
    war.TellLobbies();
  }
  return war;
}

// A room's number times kEvery is the start of its war, and two times with the same next midnight
// share a day. Callers pass the start of a war as `now`, so one after midnight counts for the new
// day.
static int32_t RegisteredToday(const Guild& guild, int64_t now) {
  return static_cast<int32_t>(std::ranges::count_if(
      guild.DailyColoaRegisterRooms,
      [now](int32_t id) { return NextMidnight(id * kEvery) == NextMidnight(now); }));
}

// Sets up a war that nobody has entered, dropping the fighters, watchers and scripts of the last.
// It tells no lobby, so LastRanking can use it on a war of its own.
void War::Announce(int64_t start) {
  constexpr size_t kSome = 3;
  const int32_t owner = Holder(realm_);
  // The number comes from the start alone, so the same war has the same number after a restart,
  // and the rooms that guilds have stored still match it.
  session = {.Id = static_cast<int32_t>(start / kEvery),
             .DataVersion = 1,
             .StartTime = {start, start + kWar},
             .RegisterTime = {start - kEvery, start - kCloses},
             .HealOfCastle = kCastle,
             .OwnerGuildId = owner,
             .OwnerGuildIcon = GuildOf(realm_, owner).Icon,
             .MaxHp = kCastle,
             .DefHpBonusDlm = {kWalls},
             .AtkHpBonusDlm = {kLadders}};
  attackers.clear();
  // All guilds that registered come, however many. Then others fill up to kSome: after one
  // registered guild two more can join, after four none.
  for (const bool registered : {true, false}) {  // others come where too few have registered
    for (const auto& [id, guild] : Guilds(realm_)) {
      const auto& rooms = guild.DailyColoaRegisterRooms;
      const bool comes = std::ranges::find(rooms, session.Id) != rooms.end();
      const Person* leader = realm_.Find(guild.President);
      const bool played = leader != nullptr && !leader->session.empty();  // he decides himself
      if (id == owner || comes != registered || (!comes && played)) continue;
      if (registered || attackers.size() < kSome) attackers.push_back(id);
    }
  }
  fighters.clear();
  watchers.clear();
  scripts.clear();
  message_ = {};
}

// Whoever has the defenders' bonus.
int32_t War::Holder(Realm& realm) {
  std::map<int32_t, Guild>& guilds = Guilds(realm);
  const auto holder = std::ranges::find_if(
      guilds, [](const auto& entry) { return entry.second.ColoaBonusDefStrong > 0; });
  if (holder != guilds.end()) return holder->first;
  // Nobody holds the castle yet, so the guild with the lowest number gets it. There has to be at
  // least one guild.
  GiveCastle(realm, guilds.begin()->first);
  return guilds.begin()->first;
}

void War::GiveCastle(Realm& realm, int32_t to) {
  // This bonus is the only record of who holds the castle. Clearing it for all others keeps it to
  // one holder.
  for (auto& [id, guild] : Guilds(realm)) guild.ColoaBonusDefStrong = id == to ? kWalls : 0;
}

void War::TellLobbies() {
  for (const auto& [id, person] : realm_.people) {
    if (person.session.empty()) continue;
    realm_.Push(push::kCastleWarRegistered, Registration(realm_, person.player), &person);
  }
}

// --- Who is there ---

int32_t War::SideOf(const Fighter& fighter) const {
  return fighter.guild == session.OwnerGuildId ? kDefenders : kAttackers;
}

bool War::TakesPart(int32_t guild) const {
  return guild > 0 &&
         (guild == session.OwnerGuildId || std::ranges::find(attackers, guild) != attackers.end());
}

// The pointer goes into the list of fighters, so it must not be kept across Enlist, Forget or
// Dismiss, which insert and erase.
Fighter* War::Find(int32_t id) {
  const auto found = std::ranges::find(fighters, id, &Fighter::id);
  return found == fighters.end() ? nullptr : &*found;
}

// Many may wait in one camp, and then this is the first of them in the list, which makes that
// order the order of going out.
Fighter* War::At(int32_t cell) {
  const auto found = std::ranges::find(fighters, cell, &Fighter::cell);
  return found == fighters.end() ? nullptr : &*found;
}

static bool IsPlayed(const Realm& realm, const Fighter& fighter) {
  const auto person = realm.people.find(fmt::to_string(fighter.id));
  return person != realm.people.end() && !person->second.session.empty();
}

bool War::IsSheltered(int32_t id) const {
  const auto until = session.BuffBaoHo.find(id);
  return until != session.BuffBaoHo.end() && until->second > realm_.Clock();
}

void War::Muster() {
  constexpr size_t kEachSide = 7;
  const auto call = [this](int32_t guild, size_t count) {
    for (const GMember& member : Volunteers(realm_, guild, count)) {
      fighters.push_back({.id = std::stoi(member.UserId),
                          .name = member.UserName,
                          .guild = guild,
                          .warlord = member.Warlord,
                          .power = member.Power});
    }
  };
  call(session.OwnerGuildId, kEachSide);
  // One guild is asked for 8 fighters, two for 4 each, three for 3 each, and more than seven for
  // one each. The division stands inside the loop, so it is not reached when there are no
  // attackers.
  for (const int32_t guild : attackers) call(guild, kEachSide / attackers.size() + 1);
}

void War::Enlist(const Person& person) {
  const Player& player = person.player;
  // Entering twice leaves the first entry, with its cell, strength and merit, as it is.
  if (Find(std::stoi(person.id)) != nullptr) return;
  // Who plays goes out before those who wait with him.
  fighters.insert(fighters.begin(), {.id = std::stoi(person.id),
                                     .name = player.Index->UserName,
                                     .guild = player.Communication->GuildId,
                                     .warlord = player.Index->Warlord,
                                     .power = player.Battle->Coloa.Power});
}

void War::Forget(const std::string& person) {
  std::erase_if(fighters, [id = std::stoi(person)](const Fighter& one) { return one.id == id; });
  watchers.erase(person);
}

void War::Dismiss(int32_t guild) {
  std::erase_if(fighters, [guild](const Fighter& one) { return one.guild == guild; });
  // Lobbies show the attackers, so they are told when that list has changed.
  if (std::erase(attackers, guild) > 0) TellLobbies();
}

void War::Open(const std::string& person) {
  if (!runs_) {
    // Set before the first step, so that a later visitor cannot start a second chain of steps, and
    // War::Of does not announce over this war.
    runs_ = true;
    Muster();
    Step();
  }
  watchers.insert(person);
}

// --- What is seen ---

void War::DrawCells() {
  for (int32_t cell = 0; cell < kCells; ++cell) {
    // A camp shows no single name, just how many wait there. Its owner follows from its end of the
    // lane: the first cell belongs to the attackers, the other end to the defenders.
    const Fighter* fighter = IsCamp(cell) ? nullptr : At(cell);
    session.Cells[cell] = {
        .Id = cell,
        .CurWarrior = fighter ? fighter->name : "",
        .Owner = fighter        ? SideOf(*fighter)
                 : IsCamp(cell) ? (cell % kLane == 0 ? kAttackers : kDefenders)
                                : 0,
        .NumOfWarrior = static_cast<int32_t>(std::ranges::count(fighters, cell, &Fighter::cell)),
        .OwnerId = fighter ? fighter->id : 0};
  }
}

// Watchers get the difference from what was shared last. So cells and version have to be brought
// up to date before the blob is made, and shared_ has to be set after it.
void War::Share() {
  DrawCells();
  ++session.DataVersion;
  message_.Map = Blob(shared_, session);
  shared_ = session;
  for (const std::string& id : watchers) {
    realm_.Push(push::kCastleWarMap, message_, realm_.Find(id));
  }
  for (const Fighter& fighter : fighters) {
    // Who plays has his place and the end of his rest in his own data as well, and they are
    // brought in line here at each step.
    if (!IsPlayed(realm_, fighter)) continue;
    TileBattle& own = realm_.Find(fmt::to_string(fighter.id))->player.Battle->Coloa;
    own.Position = fighter.cell;
    ShowHimself(fighter, own);
    own.LockTo = fighter.back_at;
  }
}

ColoaGetMapResponse War::Whole() {
  // Also what is nothing now, for those who lost their connection on the way.
  CoLoaSession other;
  // An empty cell looks just like a default one, so a comparison with nothing would leave it out.
  // Against -1 and "?" its zeros and its empty name count as changes, and they overwrite what the
  // player saw before.
  for (const auto& [id, cell] : session.Cells) {
    other.Cells[id] = {.Id = -1, .CurWarrior = "?", .Owner = -1, .NumOfWarrior = -1, .OwnerId = -1};
  }
  ColoaGetMapResponse all = message_;
  all.Map = Blob(other, session);
  return all;
}

// Makes one record per guild, or per fighter of one side; an id that is neither kGuilds nor
// kBestAttackers means the defenders. A guild without fighters in the war has no record.
std::vector<TopRecord> War::Ranking(int32_t id) const {
  std::map<int32_t, TopRecord> records;  // by guild, or by fighter
  for (const Fighter& fighter : fighters) {
    if (id != kGuilds && SideOf(fighter) != (id == kBestAttackers ? kAttackers : kDefenders)) {
      continue;
    }
    TopRecord& record = records[id == kGuilds ? fighter.guild : fighter.id];
    if (id == kGuilds) {
      const Guild& guild = GuildOf(realm_, fighter.guild);
      record.Id = guild.Id;
      record.UserName = guild.Name;
      record.WarlordId = guild.Icon;
    } else {
      record.UserId = fmt::to_string(fighter.id);
      record.UserName = fighter.name;
      record.WarlordId = fighter.warlord;
    }
    // The fields hold other things than their names say: KingdomId the fighters' power, and Power
    // what they earned here. Two of 300 and 200 who earned 20 and 5 give their guild 500 and 25.
    record.KingdomId += fighter.power;
    record.Power += fighter.peak;
  }
  std::vector<TopRecord> ranking;
  for (const auto& [number, record] : records) ranking.push_back(record);
  // Highest first by what was earned; power decides between equals.
  std::ranges::sort(ranking, std::greater(), [](const TopRecord& record) {
    return std::pair(record.Power, record.KingdomId);
  });
  return ranking;
}

std::vector<TopRecord> War::LastRanking(int32_t id) {
  if (last_.empty()) {  // of one before anybody can remember
    // A separate war, so the announced session and its fighters stay untouched. Its points come
    // from power alone: 5000 gives 50.
    War war(realm_);
    war.Announce(session.StartTime[0] - kEvery);
    war.Muster();
    for (Fighter& fighter : war.fighters) fighter.peak = fighter.power / 100;
    for (const int32_t each : {kGuilds, kBestAttackers, kBestDefenders}) {
      last_[each] = war.Ranking(each);
    }
  }
  return last_[id];
}

// --- Its steps ---

static int32_t Mover(int32_t step) {
  // Attackers have two steps of three: steps 1 and 2 are theirs, step 3 is the defenders'.
  return step % 3 == 0 ? kDefenders : kAttackers;
}
static int32_t Next(int32_t cell, int32_t side) {
  // Attackers walk towards higher cells of a lane, defenders towards lower ones.
  return cell + (side == kAttackers ? 1 : -1);
}
// Behind it the other side waits: attackers strike the castle there, defenders close the gate.
static bool IsLast(int32_t cell, int32_t side) {
  return IsCamp(Next(cell, side));
}

void War::Step() {
  const int64_t now = realm_.Clock();
  // A castle that falls in a move is noticed here one step later, so watchers get the last blow
  // before the war is over. After End nothing calls Step again.
  if (now >= session.StartTime[1] || session.HealOfCastle <= 0) return End();
  const bool begun = now >= session.StartTime[0];
  if (begun) Move();
  message_.MoveStep = session.MoveStep;
  message_.NextStepAt = now + kStep;
  message_.NextStepIsAttacker = Mover(session.MoveStep + 1) == kAttackers;
  message_.NumOnline = static_cast<int32_t>(std::ssize(fighters));
  // Counted after the move, so the merit of the blow that fells the castle is in it. End gives the
  // castle to the first guild of this list.
  session.Top2AttGuilds.clear();
  for (const TopRecord& guild : Ranking(kGuilds)) {
    if (guild.Id != session.OwnerGuildId && session.Top2AttGuilds.size() < 2) {
      session.Top2AttGuilds.push_back(guild);
    }
  }
  Share();
  // Until the war begins it looks each second, so the start is hardly late; from then on the pace
  // is kStep.
  realm_.After(begun ? kStep : 1, [this] { Step(); });
}

void War::Move() {
  // Taken out whole, which also leaves the list empty for Plan at the end. Players saw these moves
  // in the last message.
  const auto planned = std::exchange(message_.NextMoveInfo, {});
  message_.MoveInfo.clear();
  message_.DecHpOfCastle.clear();
  const int32_t side = Mover(++session.MoveStep);
  std::vector<CLMoveInfo> moves;  // whoever is in front goes first
  for (const auto& [id, move] : planned) moves.push_back(move);
  // This relies on the plan running by rising cell. The attackers' front is at the high end, the
  // defenders' at the low end.
  if (side == kAttackers) std::ranges::reverse(moves);
  for (const CLMoveInfo& move : moves) Play(move, side);
  const int64_t now = realm_.Clock();
  for (Fighter& fighter : fighters) {  // whom nobody plays goes into a camp by himself
    // Those who rest are passed over, and a player picks his own time and lane.
    if (fighter.cell != kAtHome || fighter.back_at > now || IsPlayed(realm_, fighter)) continue;
    // Needed for one who comes home from storming the castle, as Storm leaves his strength as it
    // was.
    fighter.strong = kFresh;
    // The number of the step shifts the lane, so the same fighter does not come back to the same
    // one each time. This stands before SendOut, so he can go out in this very step.
    fighter.cell = CampOf((fighter.id + session.MoveStep) % kLanes, SideOf(fighter));
  }
  SendOut(side);
  Plan(Mover(session.MoveStep + 1));
}

void War::Play(const CLMoveInfo& planned, int32_t side) {
  // The plan is a step old, so who stands in both cells is looked up again.
  Fighter* mover = At(planned.AttCell);
  if (mover == nullptr || SideOf(*mover) != side) return;  // arrows have felled him
  const int32_t to = planned.DefCell;
  // An attacker strikes as soon as he reaches the last cell before the defenders' camp; he does
  // not wait there for a turn.
  const bool storms = side == kAttackers && IsLast(to, side);
  int32_t status = storms ? HitsCastle : GoesOut;
  if (Fighter* other = At(to)) {
    if (SideOf(*other) == side) return;  // still in the way
    // Fight sends the loser home, so after a victory the cell is free for the mover, and after a
    // defeat he has left his own.
    status = !Fight(*mover, *other, to) ? Loses : storms ? WinsAndHitsCastle : WinsCell;
  }
  // Kept by the cell he leaves, and written before Storm can send him home.
  message_.MoveInfo[planned.AttCell] = {planned.AttCell, to, status};
  if (status == Loses) return;
  mover->cell = to;
  if (storms) Storm(*mover);
}

// Lets the first in each camp out, one to a lane. It follows the planned moves, so a first cell
// that was just left can be filled at once. Where one of his own side stands there, he waits.
void War::SendOut(int32_t side) {
  for (int32_t lane = 0; lane < kLanes; ++lane) {
    const int32_t camp = CampOf(lane, side), first = Next(camp, side);
    Fighter *next = At(camp), *other = At(first);
    if (next == nullptr || (other != nullptr && SideOf(*other) == side)) continue;
    const int32_t status = other == nullptr              ? GoesOut
                           : Fight(*next, *other, first) ? WinsCell
                                                         : Loses;
    message_.MoveInfo[camp] = {camp, first, status};
    if (status != Loses) next->cell = first;
  }
}

void War::Plan(int32_t side) {
  for (const Fighter& fighter : fighters) {
    const int32_t from = fighter.cell;
    // Attackers never rest on their last cell, so this last check holds for defenders, who stay
    // there and keep the gate shut.
    if (from == kAtHome || IsCamp(from) || SideOf(fighter) != side || IsLast(from, side)) continue;
    const Fighter* other = At(Next(from, side));
    if (other != nullptr && SideOf(*other) == side) continue;
    message_.NextMoveInfo[from] = {from, Next(from, side), other == nullptr ? Walks : Attacks};
  }
}

// Fights with both armies as strong as their fighters are now, stores a script for each side and
// returns whether the attacker won. By then the loser is at home; moving the winner is left to the
// caller.
bool War::Fight(Fighter& attacker, Fighter& defender, int32_t cell) {
  constexpr int32_t kCheered = 50, kSheltered = 50, kForVictory = 20, kForDefeat = 5;
  constexpr int32_t kWars = 100'000, kFights = 10'000;  // until their numbers begin anew
  const int64_t now = realm_.Clock();
  const auto army = [&](const Fighter& fighter) {
    Side side = ArmyInWar(realm_, fighter.id, fighter.name, &Battle::Coloa, fighter.strong);
    const int32_t more = SideOf(fighter) == kDefenders ? kWalls : kLadders;
    for (auto& [role, troop] : side.army) troop.SoldierHp += more;
    // The two add up: one who is both cheered and sheltered has 100 more morale.
    if (fighter.cheered_to > now) side.morale += kCheered;
    if (IsSheltered(fighter.id)) side.morale += kSheltered;
    return side;
  };
  // A fight takes two numbers, hence the step of two. In war 1234567 after three fights it is
  // 34567 * 10000 + 7 = 345670007, and the defender's is one more. The log has to be counted
  // before this fight enters it. The remainder keeps the number within 32 bits.
  const int32_t id =
      session.Id % kWars * kFights + static_cast<int32_t>(std::ssize(session.CombatLogs)) * 2 + 1;
  FightingScript script = realm::Fight(army(attacker), army(defender), id, now);
  const bool won = script.IsAttackerWin;
  session.CombatLogs[id] = {.Id = id,
                            .Pos = cell,
                            .AttackTeam = attacker.guild,
                            .AttackName = attacker.name,
                            .DefendName = defender.name,
                            .AttackScriptId = id,
                            .AttackText = won ? 7 : 8,
                            .DefendText = won ? 10 : 9,
                            .DefendScriptId = id + 1};
  for (const bool attacks : {true, false}) {
    Fighter& fighter = attacks ? attacker : defender;
    // True for whoever won: the attacker when `won` is true, the defender when it is false.
    const int32_t merit = attacks == won ? kForVictory : kForDefeat;
    fighter.merit += merit;
    fighter.peak += merit;
    // A copy, since each side sees the fight with its own reward and its own view of who attacks.
    FightingScript& seen = scripts[attacks ? id : id + 1] = script;
    seen.IsAttacker = attacks;
    Fill(seen.Reward, std::array{reward::kResource, resource::kMerit, merit});
  }
  Fighter &winner = won ? attacker : defender, &loser = won ? defender : attacker;
  const auto& left = won ? script.AttackerArmy : script.DefenderArmy;
  // At least 1, so that a winner with hardly a man left still holds his cell.
  winner.strong = std::max(1, StrongAfter(left, winner.strong));
  Weaken(loser, loser.strong);
  return won;
}

// Takes strength away, and at zero sends him home to rest: 30 less 50 counts as 0. His strength is
// made fresh at once, so a fighter is never left standing at 0. A shelter ends with his fall.
void War::Weaken(Fighter& fighter, int32_t by) {
  fighter.strong = std::max(0, fighter.strong - by);
  if (fighter.strong > 0) return;
  const int64_t now = realm_.Clock();
  fighter.strong = kFresh;
  fighter.cell = kAtHome;
  fighter.back_at = now + kRest;
  if (IsSheltered(fighter.id)) session.BuffBaoHo[fighter.id] = 0;
  if (!IsPlayed(realm_, fighter)) return;
  realm_.Find(fmt::to_string(fighter.id))->player.Battle->Coloa.DiedAt = now;
}

void War::Storm(Fighter& fighter) {
  constexpr int32_t kMerit = 60;
  // Part of the blow is fixed and part grows with his strength: at 100 it is 80 + 20 = 100. If the
  // castle has 60 left it loses 60, so it never goes below zero.
  const int32_t lost = std::min(session.HealOfCastle, 80 + fighter.strong / 5);
  session.HealOfCastle -= lost;
  message_.DecHpOfCastle.push_back(lost);
  fighter.merit += kMerit;
  fighter.peak += kMerit;
  // He has not fallen, so no rest is set and he may go out again soon.
  fighter.cell = kAtHome;
  for (const std::string& id : watchers) {
    realm_.Push(push::kCastleWarNews,
                {.Msg = fmt::format("{} đánh vào thành, thành mất {} sinh lực!",
                                    Plain(fighter.name), Grouped(lost))},
                realm_.Find(id));
  }
}

void War::End() {
  const bool fallen = session.HealOfCastle <= 0;
  // Rankings and prizes need the fighters, whom Announce clears below.
  for (const int32_t id : {kGuilds, kBestAttackers, kBestDefenders}) last_[id] = Ranking(id);
  for (const Fighter& fighter : fighters) {
    if (!IsPlayed(realm_, fighter)) continue;
    Person& person = *realm_.Find(fmt::to_string(fighter.id));
    // Attackers win if the castle fell, defenders if it stood.
    const bool won = fallen == (SideOf(fighter) == kAttackers);
    const ColoaFinishedResponse result{.IsWin = won, .Reward = PrizeOf(won, fighter.peak)};
    PayForWar(person, realm_.Clock(), "Cổ Loa", result.Reward);
    person.player.Battle->Coloa.RoomId = 0;
    realm_.Push(push::kCastleWarOver, result, &person);
  }
  if (fallen) {
    // The castle goes to the attacking guild that earned the most, which need not be the one that
    // struck last.
    const TopRecord& first = session.Top2AttGuilds.at(0);
    GiveCastle(realm_, first.Id);
    realm_.Push(push::kCastleOwner, {.ColoaFlagIcon = first.WarlordId});
  }
  runs_ = false;
  // Comes after GiveCastle, since the new session reads who holds the castle. Counted from the
  // start and not from now, so an early end does not shift the hours.
  Announce(session.StartTime[0] + kEvery);
  TellLobbies();
}

// --- Before the war ---

ColoaFetchRegisterDataResponse Registration(Realm& realm, const Player& player) {
  const War& war = War::Of(realm);
  const int64_t start = war.session.StartTime[0];
  const auto guild = [&](int32_t id) {
    // A copy, so that the day's numbers and the emptied list of members go into the answer and not
    // into the stored guild.
    Guild found = GuildOf(realm, id);
    found.NumDailyJoinedColoa = RegisteredToday(found, start);
    found.MaxDailyJoinColoa = kMostOfDay;
    found.ColoaBonusAttStrong = kLadders;
    found.Members.clear();
    return found;
  };
  constexpr int64_t kZone = 7 * 3600;
  ColoaFetchRegisterDataResponse answer{.SessionId = war.session.Id,
                                        .StartTime = war.session.StartTime,
                                        .RegisterTime = war.session.RegisterTime,
                                        .OwnerGuild = guild(war.session.OwnerGuildId)};
  // Moved seven hours ahead before it is split: a start at 61200 becomes 86400, shown as 0:00.
  answer.Hours = {static_cast<int32_t>((start + kZone) / 3600 % 24),
                  static_cast<int32_t>((start + kZone) / 60 % 60)};
  for (const int32_t id : war.attackers) answer.RegisterGuilds.push_back(guild(id));
  if (const int32_t own = player.Communication->GuildId; own > 0) answer.MyGuild = guild(own);
  return answer;
}

void Register(Realm& realm, Guild& guild) {
  War& war = War::Of(realm);
  Turn::Require(!war.TakesPart(guild.Id), "Hội đã ghi danh rồi.");
  Turn::Require(realm.Clock() <= war.session.RegisterTime[1], "Đã hết giờ ghi danh.");
  // Counts the day on which the war starts, so late in the evening one can register for the first
  // war of tomorrow.
  Turn::Require(RegisteredToday(guild, war.session.StartTime[0]) < kMostOfDay,
                "Hôm nay hội đã ghi danh đủ số trận. Mai ta đánh tiếp.");
  war.attackers.push_back(guild.Id);
  // Stored with the guild as well, because Announce finds the registered guilds by it if this war
  // has to be set up again.
  guild.DailyColoaRegisterRooms.push_back(war.session.Id);
  war.TellLobbies();
}

}  // namespace realm::castle_war
