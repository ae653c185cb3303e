/*
 * Runs one war after another on a board of three lanes, held in a single War object that the
 * handlers reach through War::Of. Timers drive it: Announce starts Wait, which polls until Begin,
 * and Step then re-arms itself until End rewards the fighters and announces the next war. A step
 * plays the moves announced in the step before, sends fighters out of the camps and plans the next
 * moves. Between steps the players' requests change the same fighters. ShowSelves copies a
 * fighter's state to his player, and Share sends the changed map to the watchers.
 */
#include <algorithm>
#include <random>

#include "data/rules/costs.h"
#include "realm/battles.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "tables/equipment.h"
#include "tables/guild.h"

// The war for the castle of Cổ Loa. It waits for the player: it begins half a minute after he has
// registered, or opened the map. Members of the guilds fight on both sides; each step of the war
// takes three seconds.
namespace realm {
namespace {

// Cells are numbered through the lanes, 3 times 19 being 57: lane 1 holds cells 19 to 37, so cell
// / kLane is the lane and cell % kLane the place in it. kAtHome is no cell.
constexpr int32_t kCells = 57, kLane = 19, kAtHome = -1;
constexpr int32_t kDefenders = 1, kAttackers = 2;
constexpr int32_t kStep = 3, kRest = 25, kWar = 8 * 60;  // seconds
constexpr int32_t kFresh = 1000, kCastle = 4000;         // strength
enum Item { kXaTien = 80, kBaoHo, kCoVu, kNhanSam };
enum Ranking { kGuilds = 10, kBestAttackers, kBestDefenders };

// The first five tell what a move has done and go into MoveInfo; Walks and Attacks announce a move
// and go into NextMoveInfo.
enum Status { GoesOut = 1, WinsCell, HitsCastle, WinsAndHitsCastle, Loses, Walks, Attacks };

// merit is what can be spent, peak the sum ever earned in this war: Earn raises both, and Buy
// lowers merit alone, so shopping costs no rank.
struct Fighter {
  int32_t id = 0;
  std::string name;
  int32_t guild = 0, warlord = 0;
  int32_t strong = kFresh, merit = 0, peak = 0;
  int32_t cell = kAtHome;
  int64_t back_at = 0;     // after a defeat
  int64_t cheered_to = 0;  // fights better
};

int32_t Next(int32_t cell, int32_t side) {
  return cell + (side == kAttackers ? 1 : -1);
}
// The camp at a side's end of a lane, and the last cell that it can reach.
int32_t CampOf(int32_t lane, int32_t side) {
  return lane * kLane + (side == kAttackers ? 0 : kLane - 1);
}
// One cell short of the enemy's camp. In lane 1 the attackers go from camp 19 up to 36, the
// defenders from camp 37 down to 20.
int32_t LastOf(int32_t lane, int32_t side) {
  return lane * kLane + (side == kAttackers ? kLane - 2 : 1);
}
// False for kAtHome too, since -1 % 19 is -1 in C++.
bool IsCamp(int32_t cell) {
  return cell % kLane == 0 || cell % kLane == kLane - 1;
}

// Gives 0 to below - 1, so below must be at least 1. The seed is fixed and the generator static,
// so each run of the program draws the same sequence.
int32_t Chance(int32_t below) {
  static std::mt19937 random(20);
  return std::uniform_int_distribution<int32_t>(0, below - 1)(random);
}

// Declared ahead because War::End sends it, while its body needs the whole of War.
ColoaFetchRegisterDataResponse Registration(Realm& realm, const Player& player);

class War {
 public:
  CoLoaSession session;
  std::vector<int32_t> attackers;  // guilds
  std::vector<Fighter> fighters;
  std::map<int32_t, FightingScript> scripts;
  std::map<int32_t, std::vector<TopRecord>> last;  // rankings of the war before
  ColoaGetMapResponse message;
  std::set<std::string> watchers;  // who has the map open
  bool runs = false;

  // One war serves the whole process. The empty StartTime marks the first use, and Announce fills
  // it, so later calls find the war under way. The timers keep a reference to the realm, which
  // must outlive them.
  static War& Of(Realm& realm) {
    static War war;
    if (war.session.StartTime.empty()) war.Announce(realm);
    return war;
  }

  // Registration is open for a while; whoever registers is not kept waiting.
  void Announce(Realm& realm) {
    const int64_t now = realm.Clock();
    const int32_t owner = session.OwnerGuildId > 0 ? session.OwnerGuildId : 1;
    session = {.Id = session.Id + 1, .DataVersion = 1, .HealOfCastle = kCastle, .MaxHp = kCastle};
    session.OwnerGuildId = owner;
    session.OwnerGuildIcon = Guilds(realm)[owner].Icon;
    session.CreateTime = now;
    session.AtkHpBonusDlm = {0, 10};
    session.DefHpBonusDlm = {5, 0};
    session.RegisterTime = {now - 3600, now + 180};
    SetStart(now + 210);
    attackers.clear();
    for (const auto& [id, guild] : Guilds(realm)) {
      // The first two guilds by id, apart from the owner, are entered without asking. Others can
      // join through Enrol.
      if (id != owner && attackers.size() < 2) attackers.push_back(id);
    }
    fighters.clear();
    scripts.clear();
    watchers.clear();
    message = {};
    runs = false;
    Wait(realm);
  }

  // Only ever brings the war forward: a start within 30 seconds, or already past, is left alone.
  // Otherwise registration closes in 10 seconds and the war begins in 30. Wait reads StartTime
  // anew each second, so its timer needs no change.
  void Hurry(Realm& realm) {
    constexpr int32_t kSoon = 30;
    const int64_t now = realm.Clock();
    if (session.StartTime[0] <= now + kSoon) return;
    session.RegisterTime[1] = now + kSoon / 3;
    SetStart(now + kSoon);
  }

  // Any guild but the owner counts as attacking, even one that is not in the war; TakesPart is the
  // test for that.
  int32_t SideOf(int32_t guild) const {
    return guild == session.OwnerGuildId ? kDefenders : kAttackers;
  }
  bool TakesPart(int32_t guild) const {
    return guild > 0 && (guild == session.OwnerGuildId ||
                         std::ranges::find(attackers, guild) != attackers.end());
  }
  Fighter* Find(int32_t id) {
    const auto found = std::ranges::find(fighters, id, &Fighter::id);
    return found == fighters.end() ? nullptr : &*found;
  }
  // Gives the first in the order of fighters. Outside the camps a cell holds one fighter at most;
  // in a camp, this order decides who goes out first.
  Fighter* At(int32_t cell) {
    const auto found = std::ranges::find(fighters, cell, &Fighter::cell);
    return found == fighters.end() ? nullptr : &*found;
  }

  // A second call for the same person does nothing, so opening the map again keeps his merit and
  // place. The id must be a number, or std::stoi throws. Adding may move the vector, so no Fighter
  // pointer may be held across this call.
  void Enlist(const Person& person) {
    const int32_t id = std::stoi(person.id);
    if (Find(id) != nullptr) return;
    fighters.push_back({.id = id,
                        .name = person.player.Index.UserName,
                        .guild = person.player.Communication.GuildId,
                        .warlord = person.player.Index.Warlord});
  }

  // What has changed, to everybody who looks at the map.
  void Share(Realm& realm) {
    // Map carries the difference from shared_, the state that was shared last. shared_ is
    // therefore renewed at each call, before anything else changes.
    message.Map = Blob(shared_, session);
    shared_ = session;
    for (const std::string& id : watchers) realm.Push(164, message, realm.Find(id));
  }

  // The map as it is now, for somebody who opens it.
  ColoaGetMapResponse Whole() {
    DrawCells();
    // Also what is nothing now, for those who lost their connection on the way.
    CoLoaSession other;
    // Only differences go into the map, so the cells to compare with hold values that no real cell
    // has. An empty cell, with owner 0 and no warriors, then still differs from -1 and is sent.
    for (const auto& [id, cell] : session.Cells) {
      other.Cells[id] = {
          .Id = -1, .CurWarrior = "?", .Owner = -1, .NumOfWarrior = -1, .OwnerId = -1};
    }
    ColoaGetMapResponse all = message;
    all.Map = Blob(other, session);
    return all;
  }

  void Tell(Realm& realm, const std::string& text) {
    for (const std::string& id : watchers) {
      realm.Push(160, ColoaEventNotifyResponse{.Msg = text}, realm.Find(id));
    }
  }

  // What the players see of themselves.
  void ShowSelves(Realm& realm) {
    for (const Fighter& fighter : fighters) {
      Person* person = realm.Find(fmt::to_string(fighter.id));
      if (person == nullptr) continue;
      TileBattle& own = person->player.Battle.Coloa;
      own.Position = fighter.cell;
      own.Strong = fighter.strong;
      own.MaxStrong = kFresh;
      own.CongHuan = fighter.merit;
      own.PeakCongHuan = fighter.peak;
      own.LockTo = fighter.back_at;
    }
  }

  // At zero or below the fighter falls and goes home. Arrows take 300 each, so a fresh fighter of
  // 1000 stands at 700, 400 and 100 and falls with the fourth.
  void Weaken(Realm& realm, Fighter& fighter, int32_t by) {
    fighter.strong -= by;
    if (fighter.strong <= 0) Fall(realm, fighter);
  }

  // An id other than kGuilds and kBestAttackers gives the defenders. The order is by peak, the
  // highest first; equal ones may stand in either order.
  std::vector<TopRecord> Ranking(Realm& realm, int32_t id) {
    if (id == kGuilds) return GuildRanking(realm);
    std::vector<TopRecord> ranking;
    for (const Fighter& fighter : fighters) {
      if (SideOf(fighter.guild) != (id == kBestAttackers ? kAttackers : kDefenders)) continue;
      ranking.push_back({.UserId = fmt::to_string(fighter.id),
                         .UserName = fighter.name,
                         .WarlordId = fighter.warlord,
                         .KingdomId = 9000 + fighter.id % 97 * 31,
                         .Power = fighter.peak});
    }
    std::ranges::sort(ranking, std::greater(), &TopRecord::Power);
    return ranking;
  }

 private:
  CoLoaSession shared_;

  void SetStart(int64_t start) { session.StartTime = {start, start + kWar}; }

  // Looks once a second and starts itself again until the time has come. Announce calls it once
  // for each war; a second chain would run the steps twice.
  void Wait(Realm& realm) {
    realm.After(1, [this, &realm] {
      if (realm.Clock() < session.StartTime[0]) return Wait(realm);
      Begin(realm);
    });
  }

  // Beside the players, each side has seven of its members on the field.
  void Begin(Realm& realm) {
    constexpr int32_t kEachSide = 7, kFirstGuest = 8001, kFirst = 18;
    runs = true;
    for (int32_t i = 0; i < 2 * kEachSide; ++i) {
      // The first seven guests fight for the owner, the others take turns among the attacking
      // guilds: with two of them, the second gets four and the first three. attackers must not be
      // empty, as its size is the divisor.
      const int32_t guild = i < kEachSide ? session.OwnerGuildId
                                          : attackers[static_cast<size_t>(i) % attackers.size()];
      const Side guest = Guest(kFirst + i);
      fighters.push_back({.id = kFirstGuest + kFirst + i,
                          .name = guest.who.UserName,
                          .guild = guild,
                          .warlord = guest.who.Warlord,
                          .back_at = realm.Clock() + i % kEachSide * 2});
    }
    Step(realm);
  }

  // --- A step: one side moves as it was told, then the next is told ---

  void Step(Realm& realm) {
    const int64_t now = realm.Clock();
    // Leaving here without a new timer is what stops the steps. The castle's fall is thus noticed
    // at the step after the last blow, once the watchers have seen it.
    if (now >= session.StartTime[1] || session.HealOfCastle <= 0) return End(realm);
    // Takes the moves planned in the last step and empties the field for Plan. The first step
    // finds nothing announced and only sends fighters out.
    const auto announced = std::exchange(message.NextMoveInfo, {});
    message.MoveInfo.clear();
    message.DecHpOfCastle.clear();
    ++session.MoveStep;
    const int32_t side = Mover(session.MoveStep);
    for (const auto& [id, move] : InOrder(announced, side)) Play(realm, move, side);
    // The order matters: moves free the first cells for those in the camps, and Plan must see
    // where everybody ended up. The cells, the leaders and the players' own state are brought up
    // to date before Share sends them.
    SendOut(realm, side);
    Plan(Mover(session.MoveStep + 1));
    message.MoveStep = session.MoveStep;
    message.NextStepAt = now + kStep;
    message.NextStepIsAttacker = Mover(session.MoveStep + 1) == kAttackers;
    message.NumOnline = static_cast<int32_t>(fighters.size() + watchers.size());
    ++session.DataVersion;
    DrawCells();
    RankLeaders(realm);
    ShowSelves(realm);
    Share(realm);
    realm.After(kStep, [this, &realm] { Step(realm); });
  }

  // Attackers move twice, defenders once.
  static int32_t Mover(int32_t step) { return step % 3 == 0 ? kDefenders : kAttackers; }

  static std::vector<std::pair<int32_t, CLMoveInfo>> InOrder(
      const std::map<int32_t, CLMoveInfo>& moves, int32_t side) {
    std::vector<std::pair<int32_t, CLMoveInfo>> ordered(moves.begin(), moves.end());
    // The foremost must move first to make room. Attackers walk to higher cells, so with two at 5
    // and 6 the one at 6 goes first. For defenders the ascending order of the map already does
    // this.
    if (side == kAttackers) std::ranges::reverse(ordered);
    return ordered;
  }

  void Play(Realm& realm, const CLMoveInfo& announced, int32_t side) {
    Fighter* mover = At(announced.AttCell);
    if (mover == nullptr || SideOf(mover->guild) != side) return;  // arrows have felled him
    const int32_t to = announced.DefCell;
    // Only attackers can arrive, at the last cell before the defenders' camp, such as 17 in lane
    // 0. Defenders stop at their last cell and hold it.
    const bool arrives = side == kAttackers && to == LastOf(to / kLane, side);
    int32_t status = arrives ? HitsCastle : GoesOut;
    if (Fighter* other = At(to)) {
      if (SideOf(other->guild) == side) return;  // still in the way
      // Fight sends the loser home. If the mover won, the cell is therefore free when he enters it
      // below; if he lost, he has already left the board.
      if (!Fight(realm, *mover, *other, to)) {
        message.MoveInfo[announced.AttCell] = {announced.AttCell, to, Loses};
        return;
      }
      status = arrives ? WinsAndHitsCastle : WinsCell;
    }
    message.MoveInfo[announced.AttCell] = {announced.AttCell, to, status};
    mover->cell = to;
    if (arrives) Storm(realm, *mover);
  }

  void Storm(Realm& realm, Fighter& fighter) {
    // A fighter at full strength takes 80 + 1000 / 5 = 280, so the castle's 4000 last for fourteen
    // such blows and fall with the fifteenth. The minimum keeps the castle from going below zero.
    const int32_t lost = std::min(session.HealOfCastle, 80 + fighter.strong / 5);
    session.HealOfCastle -= lost;
    message.DecHpOfCastle.push_back(lost);
    Earn(fighter, 60);
    // Resting takes him off the board at once, so the cell before the castle is free again. Half
    // of 25 is 12 seconds here, in whole numbers.
    Rest(realm, fighter, kRest / 2);
    Tell(realm, fmt::format("{} đã tới chân thành!", fighter.name));
  }

  // Who has rested takes his place in a camp; the first of each camp goes out when there is room.
  void SendOut(Realm& realm, int32_t side) {
    for (Fighter& fighter : fighters) {
      // Guests of both sides return to a random lane by themselves; players choose their camp
      // through GoOut.
      const bool plays = realm.Find(fmt::to_string(fighter.id)) != nullptr;
      if (plays || fighter.cell != kAtHome || fighter.back_at > realm.Clock()) continue;
      fighter.cell = CampOf(Chance(3), SideOf(fighter.guild));
      fighter.strong = kFresh;
    }
    for (int32_t lane = 0; lane < 3; ++lane) {
      const int32_t camp = CampOf(lane, side), first = Next(camp, side);
      Fighter* next = At(camp);
      // A fighter of either side on the first cell keeps the camp waiting. One fighter per lane
      // goes out in a step, and only for the side whose step it is.
      if (next == nullptr || At(first) != nullptr) continue;
      next->cell = first;
      message.MoveInfo[camp] = {camp, first, GoesOut};
    }
  }

  void Plan(int32_t side) {
    for (const Fighter& fighter : fighters) {
      const int32_t from = fighter.cell;
      // Camps are left to SendOut, and who stands on his last cell has nowhere to go.
      if (from == kAtHome || IsCamp(from) || SideOf(fighter.guild) != side ||
          from == LastOf(from / kLane, side)) {
        continue;
      }
      const Fighter* other = At(Next(from, side));
      // Who has one of his own before him waits, unless that one moves on, too.
      if (other != nullptr && SideOf(other->guild) == side && !MovesOn(*other, side)) continue;
      const bool meets = other != nullptr && SideOf(other->guild) != side;
      message.NextMoveInfo[from] = {from, Next(from, side), meets ? Attacks : Walks};
    }
  }
  // Follows the row of comrades ahead until it meets an empty cell, an enemy or the end of the
  // lane. Attackers at 4, 5 and 6 all walk if 7 is empty; if an enemy holds 7, the one at 6
  // attacks and the others wait, since he may not win the cell.
  bool MovesOn(const Fighter& fighter, int32_t side) {
    if (fighter.cell == LastOf(fighter.cell / kLane, side)) return false;
    const Fighter* other = At(Next(fighter.cell, side));
    return other == nullptr || (SideOf(other->guild) == side && MovesOn(*other, side));
  }

  // --- Fights ---

  static Side ArmyOf(Realm& realm, const Fighter& fighter) {
    // A guest's id is this base plus his number, as Begin made it, so 8019 is guest 18. Both must
    // use the same base.
    constexpr int32_t kFirstGuest = 8001;
    Side side;
    if (const Person* person = realm.Find(fmt::to_string(fighter.id))) {
      side.who = person->player.Index;
      side.army = March(person->player, person->player.Battle.Coloa.ForceInCombat);
      side.heroes = Leaders(person->player, side.army);
    } else {
      side = Guest(fighter.id - kFirstGuest);
    }
    for (auto& [role, troop] : side.army) {
      // The army shrinks with its fighter's strength: 400 soldiers at strength 700 become 280. At
      // least one soldier remains in each troop, even at very low strength.
      troop.DeployedSoldiers = std::max(1, troop.DeployedSoldiers * fighter.strong / kFresh);
    }
    side.strong = fighter.strong;
    if (fighter.cheered_to > realm.Clock()) side.morale = 150;
    return side;
  }

  // Settles a meeting at once and returns whether the attacker won. Merit goes to both, 20 to the
  // winner and 5 to the loser. Neither pointer held by Play is disturbed, as no fighter is added
  // or removed.
  bool Fight(Realm& realm, Fighter& attacker, Fighter& defender, int32_t cell) {
    // Each fight leaves two scripts, so the last 60 fights are kept. Ids grow, and the map's first
    // entry is the oldest.
    constexpr size_t kKept = 60;
    // Ids count up by two: war 1 has 10001, 10003 and so on. The number comes from the size of
    // CombatLogs, so removing entries there would give an id twice.
    const int32_t id = session.Id * 10000 + static_cast<int32_t>(session.CombatLogs.size()) * 2 + 1;
    FightingScript script =
        realm::Fight(ArmyOf(realm, attacker), ArmyOf(realm, defender), id, realm.Clock());
    const bool won = script.IsAttackerWin;
    Fighter &winner = won ? attacker : defender, &loser = won ? defender : attacker;
    session.CombatLogs[id] = {.Id = id,
                              .Pos = cell,
                              .AttackTeam = attacker.guild,
                              .AttackName = attacker.name,
                              .DefendName = defender.name,
                              .AttackScriptId = id,
                              .AttackText = won ? 7 : 8,
                              .DefendText = won ? 10 : 9,
                              .DefendScriptId = id + 1};
    scripts[id] = script;
    // The same fight is stored again under the even id, with IsAttacker off, for the defender. The
    // first copy must be stored before this change.
    script.IsAttacker = false;
    scripts[id + 1] = std::move(script);
    while (scripts.size() > 2 * kKept) scripts.erase(scripts.begin());
    Earn(winner, 20);
    Earn(loser, 5);
    // Winning costs 150 to 349, so a fresh fighter is left with 651 to 850. The floor of 100 means
    // that a victory alone does not send anybody home.
    winner.strong = std::max(100, winner.strong - 150 - Chance(200));
    Fall(realm, loser);
    return won;
  }

  void Fall(Realm& realm, Fighter& fighter) {
    fighter.strong = 0;
    Rest(realm, fighter, kRest);
  }

  static void Rest(Realm& realm, Fighter& fighter, int32_t seconds) {
    fighter.cell = kAtHome;
    fighter.back_at = realm.Clock() + seconds;
    // DiedAt is written for players after any rest, also after storming the castle. GoOut reckons
    // the price of an early return from it.
    if (Person* person = realm.Find(fmt::to_string(fighter.id))) {
      person->player.Battle.Coloa.DiedAt = realm.Clock();
    }
  }

  static void Earn(Fighter& fighter, int32_t merit) {
    fighter.merit += merit;
    fighter.peak += merit;
  }

  // --- What is shown ---

  void DrawCells() {
    for (int32_t cell = 0; cell < kCells; ++cell) {
      const auto here = std::ranges::count(fighters, cell, &Fighter::cell);
      const Fighter* fighter = At(cell);
      const int32_t camp = cell % kLane == 0 ? kAttackers : kDefenders;
      // A camp belongs to its side even when empty; another cell belongs to whoever stands there,
      // or to 0. A camp may hold several fighters, so it shows their number without a name, and
      // ListReserves tells who they are.
      session.Cells[cell] = {.Id = cell,
                             .CurWarrior = fighter && !IsCamp(cell) ? fighter->name : "",
                             .Owner = IsCamp(cell) ? camp
                                      : fighter    ? SideOf(fighter->guild)
                                                   : 0,
                             .NumOfWarrior = static_cast<int32_t>(here),
                             .OwnerId = fighter && !IsCamp(cell) ? fighter->id : 0};
    }
  }

  std::vector<TopRecord> GuildRanking(Realm& realm) {
    std::map<int32_t, TopRecord> guilds;
    for (const Fighter& fighter : fighters) {
      TopRecord& guild = guilds[fighter.guild];
      guild.Id = fighter.guild;
      guild.UserName = Guilds(realm)[fighter.guild].Name;
      // WarlordId holds the guild's icon here, and End passes it on as the castle's flag.
      guild.WarlordId = Guilds(realm)[fighter.guild].Icon;
      guild.KingdomId += 9000;
      guild.Power += fighter.peak;
    }
    std::vector<TopRecord> ranking;
    for (const auto& [id, guild] : guilds) ranking.push_back(guild);
    std::ranges::sort(ranking, std::greater(), &TopRecord::Power);
    return ranking;
  }

  void RankLeaders(Realm& realm) {
    session.Top2AttGuilds.clear();
    for (const TopRecord& guild : GuildRanking(realm)) {
      // Keeps the two best attacking guilds in order. The first of them becomes the owner if the
      // castle falls.
      if (guild.Id == session.OwnerGuildId || session.Top2AttGuilds.size() == 2) continue;
      session.Top2AttGuilds.push_back(guild);
    }
  }

  // --- The end ---

  void End(Realm& realm) {
    const bool fallen = session.HealOfCastle <= 0;
    // The rankings must be saved before Announce clears the fighters, for FetchLastRanking reads
    // them during the next war.
    for (const int32_t id : {kGuilds, kBestAttackers, kBestDefenders}) {
      last[id] = Ranking(realm, id);
    }
    for (const Fighter& fighter : fighters) {
      Person* person = realm.Find(fmt::to_string(fighter.id));
      if (person == nullptr) continue;
      // Attackers win if the castle has fallen, defenders if it has not. This must be settled
      // before the owner changes below, because SideOf depends on the owner.
      const bool won = (SideOf(fighter.guild) == kAttackers) == fallen;
      ColoaFinishedResponse result{.IsWin = won};
      Fill(result.Reward, std::array{1, 4, won ? 60000 : 20000});
      Fill(result.Reward, std::array{2, 12, won ? 3 : 1});
      Give(person->player, result.Reward);
      realm.Push(161, result, person);
    }
    for (const std::string& id : watchers) realm.Find(id)->player.Battle.Coloa.RoomId = 0;
    if (fallen && !session.Top2AttGuilds.empty()) {
      session.OwnerGuildId = session.Top2AttGuilds[0].Id;
      realm.Push(171,
                 ColoaNotifyOwnerResponse{.ColoaFlagIcon = session.Top2AttGuilds[0].WarlordId});
    }
    // Announce clears the watchers, so a copy is needed to send them the times of the next war.
    const std::set<std::string> all = watchers;
    Announce(realm);
    for (const std::string& id : all) {
      realm.Push(167, Registration(realm, realm.Find(id)->player), realm.Find(id));
    }
  }
};

// --- Before the war ---

ColoaFetchRegisterDataResponse Registration(Realm& realm, const Player& player) {
  const War& war = War::Of(realm);
  const int64_t start = war.session.StartTime[0];
  const auto guild = [&](int32_t id) {
    Guild found = Guilds(realm)[id];
    found.Members.clear();
    found.Power = found.Glory / 9;
    found.ColoaBonusAttStrong = 10 * (id % 3);
    found.ColoaBonusDefStrong = 20;
    found.MaxDailyJoinColoa = 3;
    return found;
  };
  // Seven hours are added before the hour and minute are taken: a start of 19800 becomes 45000,
  // which is 12 and 30.
  constexpr int64_t kZone = 7 * 3600;
  ColoaFetchRegisterDataResponse answer{.SessionId = war.session.Id,
                                        .StartTime = war.session.StartTime,
                                        .RegisterTime = war.session.RegisterTime,
                                        .OwnerGuild = guild(war.session.OwnerGuildId)};
  answer.Hours = {static_cast<int32_t>((start + kZone) / 3600 % 24),
                  static_cast<int32_t>((start + kZone) / 60 % 60)};
  for (const int32_t id : war.attackers) answer.RegisterGuilds.push_back(guild(id));
  if (const int32_t own = player.Communication.GuildId; own > 0) {
    answer.MyGuild = guild(own);
    answer.MyGuild.NumDailyJoinedColoa = war.TakesPart(own) ? 1 : 0;
  }
  return answer;
}

void FetchRegistration(Turn& turn, const ask::ColoaFetchRegisterData&) {
  turn.Answer(Registration(turn.realm, turn.player()));
}

void Enrol(Turn& turn, const ask::ColoaRegister&) {
  War& war = War::Of(turn.realm);
  const int32_t guild = turn.player().Communication.GuildId;
  Turn::Require(guild > 0, "Ngài chưa vào hội nào.");
  Turn::Require(!war.TakesPart(guild), "Hội đã ghi danh rồi.");
  Turn::Require(turn.realm.Clock() <= war.session.RegisterTime[1], "Đã hết giờ ghi danh.");
  war.attackers.push_back(guild);
  // Comes after the guild is entered. The new start is then copied to the player, and the push
  // below reads the registration again when it fires.
  war.Hurry(turn.realm);
  turn.player().Battle.Coloa.Time = war.session.StartTime;
  Person& person = turn.person();
  turn.realm.After(0.1, [&realm = turn.realm, &person] {
    realm.Push(167, Registration(realm, person.player), &person);
  });
}

void SetForce(Turn& turn, const ask::ColoaSetupForce& asked) {
  // Changes the standing force alone. Open copies it to ForceInCombat on the first visit to a war,
  // so a later change does not reach that war.
  TileBattle& own = turn.player().Battle.Coloa;
  own.Force = Accepted(turn.player(), asked.formation);
  own.Power = 0;
  for (const auto& [role, troop] : own.Force) {
    if (troop.LeaderId > 0) own.Power += turn.player().Heroes.Heroes_[troop.LeaderId].Power;
  }
}

// --- The war ---

void Open(Turn& turn, bool watches) {
  War& war = War::Of(turn.realm);
  Player& player = turn.player();
  TileBattle& own = player.Battle.Coloa;
  // RoomId remembers the war that was opened last. Items, purchases and force are set up once for
  // each war; opening the map again leaves them as they are.
  const bool comes = own.RoomId != war.session.Id;
  own.RoomId = war.session.Id;
  own.ViewOnly = watches;
  own.Team = player.Communication.GuildId;
  own.Time = war.session.StartTime;
  war.watchers.insert(turn.person().id);
  if (comes) {
    own.Position = kAtHome;
    own.LockTo = own.DiedAt = 0;
    own.BoughtItems.clear();
    own.BoughtItemsWithCash.clear();
    const auto start = static_cast<int32_t>(war.session.StartTime[0]);
    own.Items = {{kXaTien, 5}, {kBaoHo, 5}, {kCoVu, 1}, {kNhanSam, 1}};
    own.UseItemsDelay = {{kXaTien, start}, {kBaoHo, start}};
    own.ForceInCombat = own.Force;
    own.Heroes.clear();
    for (const auto& [role, troop] : own.Force) {
      if (troop.LeaderId > 0) own.Heroes[troop.LeaderId] = player.Heroes.Heroes_[troop.LeaderId];
    }
  }
  // Enlisting comes before ShowSelves, so that a newcomer's own state is filled in when the map is
  // answered. Watchers get the map without becoming fighters.
  if (!watches) war.Enlist(turn.person());
  war.ShowSelves(turn.realm);
  turn.Answer(war.Whole());
}

void GetMap(Turn& turn, const ask::ColoaGetMap&) {
  Turn::Require(War::Of(turn.realm).TakesPart(turn.player().Communication.GuildId),
                "Hội của ngài không dự trận này.");
  War::Of(turn.realm).Hurry(turn.realm);
  Open(turn, false);
}
void Watch(Turn& turn, const ask::ViewColoa&) {
  Open(turn, true);
}

// The reference points into the vector of fighters and is good only while nobody is added. Who
// merely watches is refused.
Fighter& Own(Turn& turn) {
  Fighter* own = War::Of(turn.realm).Find(std::stoi(turn.person().id));
  Turn::Require(own != nullptr, "Ngài không dự trận này.");
  return *own;
}

void SetForceInCombat(Turn& turn, const ask::ColoaSetupForceInCombat& asked) {
  Turn::Require(Own(turn).cell == kAtHome, "Quân đang ở ngoài trận.");
  turn.player().Battle.Coloa.ForceInCombat = Accepted(turn.player(), asked.formation);
}

void ListReserves(Turn& turn, const ask::ColoaGetListDuPhong& asked) {
  ColoaGetListDuPhongResponse answer;
  for (const Fighter& fighter : War::Of(turn.realm).fighters) {
    if (fighter.cell != asked.cell_id) continue;
    answer.ListWarrior.push_back({.UserId = fmt::to_string(fighter.id),
                                  .UserName = fighter.name,
                                  .Power = 9000 + fighter.id % 97 * 31,
                                  .WarlordId = fighter.warlord});
  }
  turn.Answer(answer);
}

void GoOut(Turn& turn, const ask::ColoaXuatChien& asked) {
  constexpr int32_t kGold = 4;
  War& war = War::Of(turn.realm);
  Fighter& own = Own(turn);
  Player& player = turn.player();
  const TileBattle& state = player.Battle.Coloa;
  const int64_t now = turn.realm.Clock();
  const int32_t side = war.SideOf(own.guild);
  Turn::Require(war.runs, "Trận chưa bắt đầu.");
  Turn::Require(own.cell == kAtHome, "Quân của ngài đã ở ngoài trận.");
  // The range is checked before the lane is worked out. For an attacker only cells 0, 19 and 38
  // pass, for a defender 18, 37 and 56.
  Turn::Require(asked.cell_id >= 0 && asked.cell_id < kCells &&
                    asked.cell_id == CampOf(asked.cell_id / kLane, side),
                "Đây không phải trại của phe mình.");
  Turn::Require(std::ranges::any_of(state.ForceInCombat,
                                    [](const auto& entry) { return entry.second.LeaderId > 0; }),
                "Chưa sắp đội quân.");
  if (own.back_at >= now) {
    Turn::Require(asked.is_skip, "Còn phải nghỉ một lúc nữa.");
    // The price depends on how far into the war he last left the field: falling two minutes after
    // the start gives 120.
    const int64_t fought = state.DiedAt - war.session.StartTime[0];
    if (asked.skip_cash > 0) {
      PayCash(player, DataHelper::CoLoa_CostRebornCash(fought));
    } else {
      Pay(player, kGold, DataHelper::CoLoa_CostRebornGold(fought, player.Game.Level));
    }
  }
  own.back_at = 0;
  own.strong = kFresh;
  // He enters the camp, not the lane; SendOut moves him on when his side has a step and the first
  // cell is empty. Until then others ahead of him in the list go first.
  own.cell = asked.cell_id;
  war.ShowSelves(turn.realm);
}

void UseItem(Turn& turn, const ask::ColoaUseItem& asked) {
  constexpr int32_t kProtected = 30, kCheered = 60;
  War& war = War::Of(turn.realm);
  Fighter& own = Own(turn);
  TileBattle& state = turn.player().Battle.Coloa;
  const auto now = static_cast<int32_t>(turn.realm.Clock());
  Turn::Require(war.runs, "Trận chưa bắt đầu.");
  Turn::Require(state.Items[asked.item_id] > 0, "Ngài không còn món này.");
  // These two are aimed at somebody, whose fighter id is the first option; the others work on the
  // user himself.
  if (asked.item_id == kXaTien || asked.item_id == kBaoHo) {
    Turn::Require(!asked.option.empty(), "Chưa nhắm vào ai.");
    Fighter* target = war.Find(asked.option[0]);
    Turn::Require(target != nullptr && target->cell != kAtHome, "Người này không còn ở đó.");
    const bool enemy = war.SideOf(target->guild) != war.SideOf(own.guild);
    if (asked.item_id == kXaTien) {
      Turn::Require(enemy, "Đây là quân mình.");
      // An id without an entry reads as 0 and is open to arrows. Protection set at 100 still holds
      // at 130 and ends at 131.
      Turn::Require(war.session.BuffBaoHo[target->id] < now, "Người này đang được che chở.");
      war.Weaken(turn.realm, *target, 300);
      war.Tell(turn.realm, fmt::format("{} bắn tên vào quân {}.", own.name, target->name));
    } else {
      Turn::Require(!enemy, "Đây là quân địch.");
      war.session.BuffBaoHo[target->id] = now + kProtected;
      // Protection also raises the morale: ArmyOf looks at cheered_to and gives 150 in place of
      // 100.
      target->cheered_to = now + kProtected;
      war.Share(turn.realm);
    }
  } else {
    Turn::Require(state.UseItemsDelay[asked.item_id] < now, "Còn phải chờ mới dùng lại được.");
    state.UseItemsDelay[asked.item_id] = now + tables::ItemInfo::mapInfo[asked.item_id].Params[0];
    if (asked.item_id == kCoVu) {
      own.cheered_to = now + kCheered;
    } else {
      own.strong = kFresh;
    }
  }
  // Taken last, so that a refusal above costs nothing.
  --state.Items[asked.item_id];
  war.ShowSelves(turn.realm);
}

// Adds up the price of each further piece, where the last step of the ladder repeats. With prices
// 10, 20, 30 and one bought, three more cost 20 + 30 + 30 = 80. The ladder must not be empty.
int32_t LadderCost(const tables::Ints& ladder, int32_t bought, int32_t count) {
  int32_t cost = 0;
  for (int32_t i = bought; i < bought + count; ++i) {
    cost += ladder[std::min(static_cast<size_t>(i), ladder.size() - 1)];
  }
  return cost;
}

void Buy(Turn& turn, const ask::ColoaBuyItem& asked) {
  constexpr int32_t kMerit = 39;
  const tables::TileBattleShopInfo* offer = tables::TileBattleShopInfo::mapInfo.Find(asked.shop_id);
  Turn::Require(offer != nullptr && asked.quantity > 0, "Không bán món này.");
  Player& player = turn.player();
  TileBattle& state = player.Battle.Coloa;
  const bool with_cash = asked.cash > 0;
  // Purchases with cash and without are counted apart, so each climbs its own ladder. The limit
  // Max applies only without cash, and 0 means no limit.
  int32_t& bought = (with_cash ? state.BoughtItemsWithCash : state.BoughtItems)[offer->id];
  const int32_t cost =
      LadderCost(with_cash ? offer->CashPrice : offer->NeedResQuantity, bought, asked.quantity);
  if (with_cash) {
    PayCash(player, cost);
  } else {
    Turn::Require(offer->Max == 0 || bought + asked.quantity <= offer->Max, "Đã mua đủ món này.");
    if (offer->NeedResType == kMerit) {
      // Merit is kept on the fighter, so paying with it needs a place in the war. ShowSelves below
      // brings the player's copy up to date.
      Fighter& own = Own(turn);
      Turn::Require(own.merit >= cost, "Không đủ chiến công.");
      own.merit -= cost;
    } else {
      Pay(player, offer->NeedResType, cost);
    }
  }
  bought += asked.quantity;
  state.Items[offer->Reward[1]] += offer->Reward[2] * asked.quantity;
  War::Of(turn.realm).ShowSelves(turn.realm);
  TdcBuyItemResponse answer;
  Fill(answer.Reward, std::array{2, offer->Reward[1], offer->Reward[2] * asked.quantity});
  turn.Answer(answer);
}

void FetchRanking(Turn& turn, const ask::ColoaTop& asked) {
  War& war = War::Of(turn.realm);
  ColoaTopResponse answer{.DataVersion = war.session.DataVersion};
  // A caller who already has this version gets an empty list. The version rises with each step.
  if (asked.data_version != answer.DataVersion) {
    answer.TopArray = war.Ranking(turn.realm, asked.top_id);
  }
  turn.Answer(answer);
}
void FetchLastRanking(Turn& turn, const ask::ColoaLastTop& asked) {
  turn.Answer(ColoaTopResponse{.TopArray = War::Of(turn.realm).last[asked.top_id]});
}

void PullScript(Turn& turn, const ask::ColoaPullFightingScript& asked) {
  const auto& scripts = War::Of(turn.realm).scripts;
  // Scripts of old fights are dropped during the war, and Announce clears the rest, so an id from
  // the logs may find nothing.
  const auto found = scripts.find(asked.script_id);
  Turn::Require(found != scripts.end(), "Trận này đã lâu, không ai còn nhớ.");
  turn.Answer(ColoaPullFightingScriptResponse{.Script = found->second});
}

const bool kRules =
    Register({FetchRegistration, Enrol, SetForce, GetMap, Watch, SetForceInCombat, ListReserves,
              GoOut, UseItem, Buy, FetchRanking, FetchLastRanking, PullScript});

}  // namespace
}  // namespace realm
