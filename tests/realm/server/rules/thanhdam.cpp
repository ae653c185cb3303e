/*
 * Runs a timed war of two teams on a grid of tiles, from registration to the final rewards. Enrol
 * notes a start in Rooms, and War::Of opens the room's War once that start is near; from then on a
 * callback every three seconds lets one warrior of each side act who is not a player, until End
 * pays the players and closes it. Requests reach the same War, change it through Go, Earn and
 * Weaken, and call Share so that watchers get the difference. The War holds the field, each
 * player's Battle.Tdc his registration, items and a copy of his own values.
 */
#include <algorithm>
#include <random>

#include "data/rules/costs.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "realm/server/war_shop.h"
#include "tables/equipment.h"
#include "tables/guild.h"
#include "wars/thanhdam/tile_grid.h"

// The ThanhDam war. Its rooms have their hours, but whoever registers is not kept waiting: his room
// opens half a minute later. Beside the players, each side has some of its members on the field.
namespace realm {
namespace {

constexpr int32_t kTeamA = 1, kTeamB = 2;
constexpr int32_t kLevel = 5, kFeature = 256;                         // who may come
constexpr int32_t kWait = 25, kStep = 3, kFight = 20, kHealing = 45;  // seconds
constexpr int64_t kWar = 600, kFever = 300;
constexpr int32_t kFresh = 1000;  // strength
enum Item { kNhanSam = 61, kThanHanh, kChatDoc, kDongHo };
enum Action { Defeated, Moved, Fought };
enum Kind { BigBoss = 4, SmallBoss = 5, FirstSpecial = 6, LastSpecial = 8 };

// Gives a number from 0 to below - 1, so below must be at least 1. The seed is fixed, so the
// sequence is the same after every start.
int32_t Chance(int32_t below) {
  static std::mt19937 random(20);
  return std::uniform_int_distribution<int32_t>(0, below - 1)(random);
}

// One member of a side. If the realm finds a person under his id he is a player, otherwise Live
// moves him. merit is what Buy hands to the shop, while peak is the sum earned and goes into the
// ranking. He may act again once lock_to is past, and last tells what the wait is for, which sets
// its price in SkipWait.
struct Warrior {
  int32_t id = 0;
  std::string name;
  int32_t team = kTeamA, title = 3, warlord = 0, power = 0;
  int32_t strong = kFresh, merit = 0, peak = 0;
  int32_t tile = 0;
  int32_t last = Defeated;
  int64_t lock_to = 0, died_at = 0, earned_at = 0;
};

const tables::TileInfo& Info(int32_t tile) {
  return tables::TileInfo::mapInfo[tile];
}
bool HasBoss(int32_t tile) {
  return Info(tile).Type == BigBoss || Info(tile).Type == SmallBoss;
}
// A letter for the row and a number from 1 for the column: with 7 columns, tile 9 would be B3. The
// letters suffice for seven rows.
std::string NameOf(int32_t tile) {
  return fmt::format("{}{}", "ABCDEFG"[tile / TileGrid::kColumns], tile % TileGrid::kColumns + 1);
}

// --- The rooms of the day. The first in the list is never offered ---

class Rooms {
 public:
  static Rooms& Of(const Realm& realm) {
    static Rooms rooms;
    rooms.Renew(realm.Clock());
    return rooms;
  }
  // Also the check of the room number: Join, Set and IsFull index without one, so a number from a
  // request has to pass here first.
  int64_t StartOf(int32_t room) const {
    Turn::Require(room > 0 && room < std::ssize(starts_), "Không có bãi chiến này.");
    return starts_[static_cast<size_t>(room)];
  }
  void Join(int32_t room, int64_t start) {
    Set(room, start);
    ++members_[static_cast<size_t>(room)];
  }
  void Set(int32_t room, int64_t start) { starts_[static_cast<size_t>(room)] = start; }
  bool IsFull(int32_t room) const { return members_[static_cast<size_t>(room)] >= 120; }
  TdcFetchRoomsResponse Told() const {
    return {.NumOfMembers = {members_.begin(), members_.end()}, .NumOfTime = starts_};
  }

 private:
  static constexpr int kHours[] = {9, 12, 15, 18, 20, 21};

  void Renew(int64_t now) {
    constexpr int64_t kDay = 86400, kZone = 7 * 3600;
    // Midnight at UTC+7, in UTC seconds. A room whose 600 seconds are over moves to its usual hour
    // of the next day, even if its war was brought forward: room 1, started at 08:00:25, is
    // offered for 09:00 tomorrow from 08:10:25 on.
    const int64_t today = (now + kZone) / kDay * kDay - kZone;
    if (starts_.empty()) {
      starts_ = {0};
      for (const int hour : kHours) starts_.push_back(today + hour * 3600);
    }
    starts_[0] = today - kDay;
    for (size_t i = 1; i < starts_.size(); ++i) {
      if (now >= starts_[i] + kWar) starts_[i] = today + kDay + kHours[i - 1] * 3600;
    }
  }

  std::vector<int64_t> starts_;
  std::vector<int64_t> members_{0, 84, 37, 120, 96, 113, 61};
};

// --- A war ---

class War {
 public:
  TileMap map;
  std::vector<Warrior> warriors;
  std::map<int32_t, FightingScript> scripts;
  std::set<std::string> watchers;  // who has the map open
  std::map<int32_t, int32_t> boss_strong;

  // A std::map does not move its elements, and Step needs that: its callbacks keep a pointer to
  // the War between two steps.
  static std::map<int32_t, War>& All() {
    static std::map<int32_t, War> wars;
    return wars;
  }
  // The war of a room, from five minutes before it begins.
  static War& Of(Realm& realm, int32_t room) {
    constexpr int64_t kEarly = 300;
    const int64_t start = Rooms::Of(realm).StartOf(room);
    Turn::Require(start - kEarly <= realm.Clock(), "Bãi chiến này chưa mở.");
    War& war = All()[room];
    // A different start means a new war. End leaves StartAt at 0, so the next call that passes the
    // check above opens the room afresh and wipes the old state.
    if (war.map.StartAt != start) war.Open(realm, room, start);
    return war;
  }
  // The result of the war that ended last, whatever its room, and until there is one, 12 guests a
  // side. The guest numbers i * 5 + side differ between the sides: 1, 6, 11 and so on against 2,
  // 7, 12.
  static std::vector<GMember>& LastRanking(int32_t team) {
    static std::map<int32_t, std::vector<GMember>> last;
    if (last.empty()) {
      for (const int32_t side : {kTeamA, kTeamB}) {
        for (int32_t i = 0; i < 12; ++i) {
          const Side guest = Guest(i * 5 + side);
          last[side].push_back({.Id = i,
                                .UserId = guest.who.UserId,
                                .UserName = guest.who.UserName,
                                .Warlord = guest.who.Warlord,
                                .Power = 9800 - 137 * i,
                                .TileBattleCongHuan = 640 - 47 * i - 9 * side,
                                .TileBattleTitle = 1 + std::min(5, i / 2)});
        }
      }
    }
    return last[team];
  }

  bool Runs(int64_t now) const { return map.StartAt <= now && now < map.StopAt; }
  int32_t GuildOf(int32_t team) const { return team == kTeamA ? map.TeamAId : map.TeamBId; }
  static int32_t BaseOf(int32_t team) {
    return team == kTeamA ? TileGrid::TILE_BASE_A : TileGrid::TILE_BASE_B;
  }
  Warrior* Find(int32_t id) {
    const auto found = std::ranges::find(warriors, id, &Warrior::id);
    return found == warriors.end() ? nullptr : &*found;
  }
  std::vector<Warrior*> On(int32_t tile, int32_t team) {
    std::vector<Warrior*> here;
    for (Warrior& warrior : warriors) {
      if (warrior.tile == tile && warrior.team == team) here.push_back(&warrior);
    }
    return here;
  }

  // Returns the warrior of this person and adds him at his base if he is not there yet. Who is not
  // in guild B fights for A, even without a guild. Adding may move the vector's elements, so
  // Warrior pointers and references taken before must not be used afterwards.
  Warrior& Enlist(const Person& person) {
    const int32_t id = std::stoi(person.id);
    if (Warrior* there = Find(id)) return *there;
    const Player& player = person.player;
    const int32_t team = player.Communication.GuildId == map.TeamBId ? kTeamB : kTeamA;
    return warriors.emplace_back(Warrior{.id = id,
                                         .name = player.Index.UserName,
                                         .team = team,
                                         .title = 2,
                                         .warlord = player.Index.Warlord,
                                         .power = player.Battle.Tdc.Power,
                                         .tile = BaseOf(team)});
  }

  // --- What is told ---

  // What has changed, to everybody who looks at the map, and to the players of themselves.
  void Share(Realm& realm) {
    Draw();
    ++map.DataVersion;
    for (const std::string& id : watchers) {
      realm.Push(145, TdcGetMapResponse{.Map = Blob(shared_, map)}, realm.Find(id));
    }
    // Has to follow the pushes: they tell the difference from what was shared last, and the other
    // way round nothing would seem changed.
    shared_ = map;
    for (const Warrior& warrior : warriors) {
      if (Person* person = realm.Find(fmt::to_string(warrior.id))) {
        ShowSelf(person->player.Battle.Tdc, warrior);
      }
    }
  }
  TdcGetMapResponse Whole() {
    Draw();
    return {.Map = Blob(map)};
  }
  void Tell(Realm& realm, const std::string& text) const {
    for (const std::string& id : watchers) {
      realm.Push(155, TdcEventNotifyResponse{.Msg = text}, realm.Find(id));
    }
  }
  void ShowSelf(TileBattle& own, const Warrior& warrior) const {
    own.Team = GuildOf(warrior.team);
    own.Title = warrior.title;
    own.Position = warrior.tile;
    own.Strong = warrior.strong;
    own.MaxStrong = kFresh;
    own.CongHuan = warrior.merit;
    own.PeakCongHuan = warrior.peak;
    own.LockTo = warrior.lock_to;
    own.LastAction = warrior.last;
    own.DiedAt = warrior.died_at;
  }

  Tile LookAt(int32_t id) {
    const TileBrief& brief = map.BriefTiles[id];
    Tile tile{.Id = id,
              .OwnerId = id == TileGrid::TILE_BASE_A   ? kTeamA
                         : id == TileGrid::TILE_BASE_B ? kTeamB
                                                       : brief.Owner,
              .MissionA = brief.MissionA,
              .BossReturnAt = brief.BossReturnAt,
              .NpcLevel = Info(id).Level,
              .NumOfWarrior = brief.NumOfWarrior,
              .MissionB = brief.MissionB,
              .ExcelId = id,
              .DataVersion = static_cast<int32_t>(map.DataVersion)};
    if (HasBoss(id)) {
      tile.CurNpcStrong = boss_strong[id];
      tile.MaxNpcStrong = kFresh;
    }
    // The names are those of the holding side. On a free tile OwnerId is 0 and nobody matches, so
    // guards show in NumOfWarrior alone.
    for (const Warrior* warrior : On(id, tile.OwnerId)) {
      tile.ListWarriorName.push_back(warrior->name);
      tile.ListWarlordId.push_back(warrior->warlord);
    }
    return tile;
  }

  // In the order of enlisting, not sorted. The merit told is peak, which Buy does not hand to the
  // shop.
  std::vector<GMember> Ranking(int32_t team) const {
    std::vector<GMember> ranking;
    for (const Warrior& warrior : warriors) {
      if (warrior.team != team) continue;
      ranking.push_back({.Id = warrior.id,
                         .UserId = fmt::to_string(warrior.id),
                         .UserName = warrior.name,
                         .Warlord = warrior.warlord,
                         .Power = warrior.power,
                         .TileBattleCongHuan = warrior.peak,
                         .TileBattleTitle = warrior.title,
                         .SortLastUpdate = warrior.earned_at});
    }
    return ranking;
  }

  // --- What is done ---

  // Goes to a tile, and fights for it when somebody else holds it.
  std::optional<FightingScript> Go(Realm& realm, Warrior& warrior, int32_t tile) {
    TileBrief& target = map.BriefTiles[tile];
    const int32_t enemy = 3 - warrior.team;
    const int64_t now = realm.Clock();
    // These two hold for a move without a battle. Fight and Weaken overwrite them, so they have to
    // be set first.
    warrior.last = Moved;
    warrior.lock_to = now + Info(tile).Delay / 2;
    if (HasBoss(tile)) return StrikeBoss(realm, warrior, tile);
    // On a tile without an owner NumOfWarrior is the number of guards left. Every won battle
    // removes one: with 3 guards, the third victory takes the tile.
    if (target.Owner == 0 && target.NumOfWarrior > 0) {
      FightingScript script = Fight(realm, warrior, nullptr, tile);
      if (script.IsAttackerWin && --target.NumOfWarrior == 0) Take(realm, warrior, tile);
      return script;
    }
    const std::vector<Warrior*> defenders = On(tile, enemy);
    if (target.Owner != enemy || defenders.empty()) {
      Take(realm, warrior, tile);
      return std::nullopt;
    }
    // The defenders were listed before the battle. A beaten one is sent to his base whatever his
    // strength, so if he was alone the tile is empty now and can be taken; otherwise the next one
    // must be beaten too.
    FightingScript script = Fight(realm, warrior, defenders.front(), tile);
    if (script.IsAttackerWin && defenders.size() == 1) Take(realm, warrior, tile);
    return script;
  }

  void Earn(const Realm& realm, Warrior& warrior, int32_t merit) {
    warrior.merit += merit;
    warrior.peak += merit;
    warrior.earned_at = realm.Clock();
    (warrior.team == kTeamA ? map.TeamACongHuan : map.TeamBCongHuan) += merit;
  }

  // At 0 or below he returns to his base with full strength and waits kHealing seconds. A lost
  // attack costs 450, so from 1000 he goes to 550, then 100, and the third loss brings him down.
  void Weaken(Realm& realm, Warrior& warrior, int32_t by) {
    warrior.strong -= by;
    if (warrior.strong > 0) return;
    warrior.strong = kFresh;
    warrior.tile = BaseOf(warrior.team);
    warrior.last = Defeated;
    warrior.died_at = realm.Clock();
    warrior.lock_to = realm.Clock() + kHealing;
  }

  // Ids only grow within a war, so the first entry of map.Logs is the oldest. The reference stays
  // valid while other entries come and go, and Fight and AimItem complete the line through it.
  TileBattleLog& Note(const Warrior& attacker, int32_t tile, const std::string& defender,
                      int32_t defender_title) {
    const int32_t id = ++logs_;
    return map.Logs[id] = {.Id = id,
                           .Pos = tile,
                           .AttackTeam = GuildOf(attacker.team),
                           .AttackTitle = attacker.title,
                           .AttackName = attacker.name,
                           .DefendTitle = defender_title,
                           .DefendName = defender};
  }

 private:
  // Resets everything, watchers and scripts included, by assigning an empty War in place, so the
  // address held by waiting callbacks stays the same. A callback left from an earlier war is
  // stopped by the comparison of starts in Step.
  void Open(Realm& realm, int32_t room, int64_t start) {
    constexpr int32_t kEachSide = 8;
    *this = {};
    map = {.TeamAId = 1,
           .TeamBId = 2,
           .StartAt = start,
           .StopAt = start + kWar,
           .DataVersion = 1,
           .TeamAIcon = 1,
           .TeamBIcon = 4,
           .Id = room,
           .MaxAStrong = kFresh,
           .MaxBStrong = kFresh};
    for (int32_t tile = 0; tile < TileGrid::kTiles; ++tile) {
      // Special tiles have guards, and of type 3 those with tile % 4 == 1. A guarded tile of level
      // 12 gets 1 + 12 / 6 = 3.
      const bool guarded =
          Info(tile).Type >= FirstSpecial || (Info(tile).Type == 3 && tile % 4 == 1);
      map.BriefTiles[tile] = {.Id = tile, .NumOfWarrior = guarded ? 1 + Info(tile).Level / 6 : 0};
      if (HasBoss(tile)) boss_strong[tile] = kFresh;
    }
    for (int32_t i = 0; i < 2 * kEachSide; ++i) {
      const int32_t team = 1 + i % 2, number = 6 + i;
      const Side guest = Guest(number);
      warriors.push_back({.id = kFirstGuest + number,
                          .name = guest.who.UserName,
                          .team = team,
                          .title = 1 + i / 3,
                          .warlord = guest.who.Warlord,
                          .power = 9400 - 310 * i,
                          .tile = BaseOf(team)});
    }
    Step(realm, start);
  }

  // Arranges its own next call, so the chain lasts until End is reached or a war with another
  // start has taken the room. The Realm and the War must outlive the waiting callback.
  void Step(Realm& realm, int64_t of) {
    realm.After(kStep, [this, &realm, of] {
      if (map.StartAt != of) return;  // another war has begun here
      const int64_t now = realm.Clock();
      if (now >= map.StopAt) return End(realm);
      if (now >= map.StartAt) Live(realm, now);
      Step(realm, of);
    });
  }

  // One of each side acts; now and then, held places bring merit, and bosses return.
  void Live(Realm& realm, int64_t now) {
    for (const int32_t team : {kTeamA, kTeamB}) {
      // Listed anew for the second side, because the move of the first may have sent one of its
      // warriors to the base or locked him.
      std::vector<Warrior*> ready;
      for (Warrior& warrior : warriors) {
        const bool plays = realm.Find(fmt::to_string(warrior.id)) != nullptr;
        if (!plays && warrior.team == team && warrior.lock_to < now) ready.push_back(&warrior);
      }
      if (ready.empty()) continue;
      Warrior& mover = *ready[static_cast<size_t>(Chance(static_cast<int32_t>(ready.size())))];
      if (const int32_t tile = Choose(mover); tile >= 0) Go(realm, mover, tile);
    }
    if (++steps_ % 10 == 0) PayHolders(realm);
    for (auto& [tile, strong] : boss_strong) {
      if (strong <= 0 && map.BriefTiles[tile].BossReturnAt <= now) strong = kFresh;
    }
    // The window is one step wide, so that steps three seconds apart hit it once.
    if (now >= map.StopAt - kFever && now < map.StopAt - kFever + kStep) {
      Tell(realm, "Chỉ còn năm phút!");
    }
    Share(realm);
  }

  // Towards the enemy's camp, rather where there is something to win.
  int32_t Choose(const Warrior& warrior) {
    const int32_t way = warrior.team == kTeamA ? 1 : -1;
    int32_t best = -1, worth = -100;
    for (int32_t columns = -1; columns <= 1; ++columns) {
      for (int32_t rows = -1; rows <= 1; ++rows) {
        const int32_t tile = TileGrid::Beside(warrior.tile, columns, rows);
        if (tile == warrior.tile || !TileGrid::IsValidCellId(tile, true)) continue;
        if (HasBoss(tile) && boss_strong[tile] <= 0) continue;
        const bool own = map.BriefTiles[tile].Owner == warrior.team;
        // Team A gains by higher columns and rows, team B by lower ones. For A, the diagonal ahead
        // is worth 2 + 2 plus 0 to 3 by chance if its own team does not hold it, and an own tile
        // diagonally behind -2 - 2 plus chance, so the first beats the second whatever chance
        // adds.
        const int32_t value = way * (columns + rows) + (own ? -2 : 2) + Chance(4);
        if (value > worth) {
          worth = value;
          best = tile;
        }
      }
    }
    return best;
  }

  // Goes by where a warrior stands, not by who owns the tile, and pays everyone on a special tile
  // its full Profit.
  void PayHolders(Realm& realm) {
    for (Warrior& warrior : warriors) {
      const tables::TileInfo& info = Info(warrior.tile);
      if (info.Type >= FirstSpecial && info.Type <= LastSpecial) Earn(realm, warrior, info.Profit);
    }
  }

  // Moves the warrior in without asking; whether he may is settled in Go. Five points of merit
  // come with a change of owner, none with a tile his team holds already.
  void Take(Realm& realm, Warrior& warrior, int32_t tile) {
    TileBrief& target = map.BriefTiles[tile];
    warrior.tile = tile;
    if (target.Owner == warrior.team) return;
    target.Owner = warrior.team;
    Earn(realm, warrior, 5);
    const int32_t kind = Info(tile).Type;
    if (kind < FirstSpecial || kind > LastSpecial) return;
    Tell(realm, fmt::format("{} chiếm ô {}!", warrior.name, NameOf(tile)));
  }

  Side ArmyOf(Realm& realm, const Warrior& warrior) const {
    Side side;
    if (const Person* person = realm.Find(fmt::to_string(warrior.id))) {
      side.who = person->player.Index;
      side.army = March(person->player, person->player.Battle.Tdc.ForceInCombat);
      side.heroes = Leaders(person->player, side.army);
    } else {
      side = Guest(warrior.id - kFirstGuest);
    }
    Thin(side, warrior.strong);
    return side;
  }
  static void Thin(Side& side, int32_t strong) {
    for (auto& [role, troop] : side.army) {
      // Strength is in thousandths: 300 soldiers at strength 450 march as 135. The result is at
      // least 1.
      troop.DeployedSoldiers = std::max(1, troop.DeployedSoldiers * strong / kFresh);
    }
    side.strong = strong;
  }
  // Who guards a place without a guild.
  Side Guards(int32_t tile) {
    // A higher level takes a smaller guest number and more strength: level 5 gives guest 61 at
    // 500. A boss fights at full strength whatever boss_strong says.
    Side side = Guest(71 - 2 * Info(tile).Level);
    side.who.UserName = HasBoss(tile) ? "Voi trận" : "Quân giữ ô";
    side.who.UserId = "0";
    Thin(side, HasBoss(tile) ? kFresh : 250 + 50 * Info(tile).Level);
    return side;
  }

  // `defender`: none for those who guard the tile.
  FightingScript Fight(Realm& realm, Warrior& attacker, Warrior* defender, int32_t tile) {
    constexpr size_t kKept = 120;
    const Side other = defender ? ArmyOf(realm, *defender) : Guards(tile);
    TileBattleLog& line = Note(attacker, tile, other.who.UserName, defender ? defender->title : 6);
    const int32_t id = map.Id * 100000 + line.Id * 2;
    FightingScript script = realm::Fight(ArmyOf(realm, attacker), other, id, realm.Clock());
    const bool won = script.IsAttackerWin;
    line.AttackScriptId = id;
    line.DefendScriptId = id + 1;
    line.AttackText = won ? 1 : 2;
    line.DefendText = won ? 4 : 3;
    line.AttCongHuan = won ? 20 : 5;
    line.DefCongHuan = won ? 5 : 15;
    Fill(script.Reward, std::array{1, 39, line.AttCongHuan});
    scripts[id] = script;
    FightingScript seen = script;
    seen.IsAttacker = false;
    scripts[id + 1] = std::move(seen);
    while (scripts.size() > kKept) scripts.erase(scripts.begin());
    while (map.Logs.size() > kKept / 2) map.Logs.erase(map.Logs.begin());

    Earn(realm, attacker, line.AttCongHuan);
    attacker.last = Fought;
    attacker.lock_to = realm.Clock() + kFight;
    Weaken(realm, attacker, won ? 120 : 450);
    if (defender == nullptr) return script;
    Earn(realm, *defender, line.DefCongHuan);
    // No warrior has more than kFresh, so a beaten defender falls in any case, as Go expects.
    Weaken(realm, *defender, won ? kFresh : 150);
    return script;
  }

  std::optional<FightingScript> StrikeBoss(Realm& realm, Warrior& warrior, int32_t tile) {
    constexpr int32_t kAway = 90;
    Turn::Require(boss_strong[tile] > 0, "Nơi này đang bỏ trống, chờ tướng giữ ô trở lại.");
    FightingScript script = Fight(realm, warrior, nullptr, tile);
    // The boss's strength carries over from battle to battle: two victories bring it from 1000 to
    // 0, and so do four defeats. The tile does not change its owner.
    boss_strong[tile] -= script.IsAttackerWin ? 500 : 250;
    if (boss_strong[tile] > 0) return script;
    map.BriefTiles[tile].BossReturnAt = static_cast<int32_t>(realm.Clock()) + kAway;
    Earn(realm, warrior, 60);
    Tell(realm, fmt::format("{} hạ được tướng giữ ô {}!", warrior.name, NameOf(tile)));
    if (Person* person = realm.Find(fmt::to_string(warrior.id))) {
      const bool big = Info(tile).Type == BigBoss;
      TdcBossRewardResponse won;
      won.Reward.Title = "Chiến lợi phẩm";
      for (const tables::TDCBossRewardInfo& row : tables::TDCBossRewardInfo::mapInfo) {
        if (row.Type == (big ? 1 : 3)) Fill(won.Reward, {row.Reward.begin(), row.Reward.size()});
      }
      Give(person->player, won.Reward);
      realm.After(1, [&realm, person, won] { realm.Push(156, won, person); });
    }
    return script;
  }

  void Draw() {
    for (auto& [id, brief] : map.BriefTiles) {
      // Free tiles are left alone, as their number means guards. The bases are counted separately
      // below, whatever their Owner says.
      if (brief.Owner != 0) brief.NumOfWarrior = static_cast<int32_t>(On(id, brief.Owner).size());
    }
    for (const int32_t team : {kTeamA, kTeamB}) {
      map.BriefTiles[BaseOf(team)].NumOfWarrior =
          static_cast<int32_t>(On(BaseOf(team), team).size());
    }
  }

  void End(Realm& realm) {
    map.StopAt = map.StartAt;  // also for clients whose clock is behind
    Share(realm);
    // With equal sums this is false, and team B counts as the winner.
    const bool a_wins = map.TeamACongHuan > map.TeamBCongHuan;
    for (const int32_t team : {kTeamA, kTeamB}) LastRanking(team) = Ranking(team);
    for (const Warrior& warrior : warriors) {
      Person* person = realm.Find(fmt::to_string(warrior.id));
      if (person == nullptr) continue;
      TdcFinishedResponse result{.IsWin = a_wins == (warrior.team == kTeamA)};
      Fill(result.Reward, std::array{1, 4, result.IsWin ? 50000 : 20000});
      Fill(result.Reward, std::array{2, 12, result.IsWin ? 3 : 1});
      Give(person->player, result.Reward);
      person->player.Battle.Tdc.RoomId = 0;
      person->player.Battle.Tdc.Time.clear();
      realm.Push(154, result, person);
    }
    watchers.clear();
    map.StartAt = 0;
    realm.Push(142, Rooms::Of(realm).Told());
  }

  TileMap shared_;
  int32_t logs_ = 0, steps_ = 0;
};

// --- Before the war ---

void FetchRooms(Turn& turn, const ask::TdcFetchRooms&) {
  turn.Answer(Rooms::Of(turn.realm).Told());
}

void SetForce(Turn& turn, const ask::TdcSetupForce& asked) {
  TileBattle& own = turn.player().Battle.Tdc;
  own.Force = Accepted(turn.player(), asked.formation);
  own.Power = 0;
  for (const auto& [role, troop] : own.Force) {
    if (troop.LeaderId > 0) own.Power += turn.player().Heroes.Heroes_[troop.LeaderId].Power;
  }
}

void Enrol(Turn& turn, const ask::TdcRegister& asked) {
  Rooms& rooms = Rooms::Of(turn.realm);
  TileBattle& own = turn.player().Battle.Tdc;
  // The earlier start wins, so joining a room that is about to begin or already fighting does not
  // put it off. At 08:00, room 1 gets 08:00:25 instead of 09:00. StartOf also checks the room
  // number before IsFull uses it.
  const int64_t now = turn.realm.Clock(),
                start = std::min(rooms.StartOf(asked.room_id), now + kWait);
  Turn::Require(turn.player().Game.Level >= kLevel, "Cần đạt cấp 5.");
  Turn::Require(own.RoomId == 0, "Ngài đã ghi danh rồi.");
  Turn::Require(!rooms.IsFull(asked.room_id), "Bãi chiến này đã đủ người.");
  Turn::Require(
      std::ranges::any_of(own.Force, [](const auto& entry) { return entry.second.LeaderId > 0; }),
      "Chưa sắp đội quân.");
  rooms.Join(asked.room_id, start);
  own.RoomId = asked.room_id;
  own.ViewOnly = false;
  own.Time = {start, start + kWar};
  // Empty Items tell GetMap to equip the player anew.
  own.Items.clear();
  turn.realm.Push(142, rooms.Told());
}

// Who has never registered, or has fought already, may watch the others. Rooms that have opened for
// somebody still do after the realm was started again.
void KeepRooms(Realm& realm, Person& person, int64_t now) {
  TileBattle& own = person.player.Battle.Tdc;
  // A registration lapses only when kStep seconds have passed since its end, which leaves the last
  // step time to call End.
  if (own.RoomId > 0 && (own.Time.size() < 2 || own.Time[1] + kStep < now)) own.RoomId = 0;
  if (own.RoomId > 0) Rooms::Of(realm).Set(own.RoomId, own.Time[0]);
  own.ViewOnly = own.RoomId == 0;
  if (person.player.Game.Level >= kLevel) person.player.Game.GameFeature |= kFeature;
}

// --- The war ---

War& Own(Turn& turn) {
  // Needs a registration and, through War::Of, a room that is open. Enrol sets the start at most
  // 25 seconds ahead and rooms open 300 seconds before it, so the map can be fetched right after
  // registering.
  const int32_t room = turn.player().Battle.Tdc.RoomId;
  Turn::Require(room > 0, "Ngài không dự trận này.");
  return War::Of(turn.realm, room);
}
Warrior& Self(Turn& turn, War& war) {
  // GetMap, SetForceInCombat and Buy call Enlist directly instead, so they work before the start
  // as well.
  Turn::Require(war.Runs(turn.realm.Clock()), "Trận chưa bắt đầu.");
  return war.Enlist(turn.person());
}

void GetMap(Turn& turn, const ask::TdcGetMap&) {
  War& war = Own(turn);
  Player& player = turn.player();
  TileBattle& own = player.Battle.Tdc;
  // Happens at the first look after registering. Used up items stay in the map with count 0, so it
  // does not become empty and the outfit is not given twice. Force is copied, so later changes to
  // it do not reach a war under way.
  if (own.Items.empty()) {
    own.Items = {{kNhanSam, 2}, {kThanHanh, 1}, {kChatDoc, 2}, {kDongHo, 1}};
    own.UseItemsDelay.clear();
    own.BoughtItems.clear();
    own.BoughtItemsWithCash.clear();
    own.ForceInCombat = own.Force;
    own.Heroes.clear();
    for (const auto& [role, troop] : own.Force) {
      if (troop.LeaderId > 0) own.Heroes[troop.LeaderId] = player.Heroes.Heroes_[troop.LeaderId];
    }
  }
  war.ShowSelf(own, war.Enlist(turn.person()));
  war.watchers.insert(turn.person().id);
  turn.Answer(war.Whole());
}

void Watch(Turn& turn, const ask::ViewTdc& asked) {
  War& war = War::Of(turn.realm, asked.room_id);
  turn.player().Battle.Tdc.Team = war.map.TeamAId;  // whose colours he sees as his own
  war.watchers.insert(turn.person().id);
  turn.Answer(war.Whole());
}

void LookAtTile(Turn& turn, const ask::TdcGetTile& asked) {
  Turn::Require(TileGrid::IsValidCellId(asked.tile_index, false), "Không có ô này.");
  War& war = War::Of(turn.realm, asked.room_id);
  turn.Answer(TdcGetTileResponse{.TileData = Blob(war.LookAt(asked.tile_index))});
}

// Who is in a hurry pays: for new troops after a defeat, else for being faster.
void SkipWait(Turn& turn, const War& war, const Warrior& own, int32_t cash) {
  constexpr int32_t kGold = 4, kMovePrice = 13, kActionPrice = 14;
  Player& player = turn.player();
  // The time from the start to the defeat, which goes into both prices for new troops. Of cash
  // just the sign counts: it chooses the way of paying, while the amount is worked out here.
  const int64_t lived = own.died_at - war.map.StartAt;
  if (own.last == Defeated) {
    if (cash > 0) return PayCash(player, DataHelper::TileBattleCostRebornCash(lived));
    return Pay(player, kGold, DataHelper::TileBattleCostRebornGold(lived, player.Game.Level));
  }
  const bool moved = own.last == Moved;
  if (cash > 0) return PayCash(player, player.Price.Prices[moved ? kMovePrice : kActionPrice]);
  PayTurns(player, moved ? 5 : 10, turn.realm.Clock());
}

void Move(Turn& turn, const ask::TdcMove& asked) {
  War& war = Own(turn);
  Warrior& own = Self(turn, war);
  const int32_t tile = asked.tile_index;
  Turn::Require(TileGrid::IsValidCellId(tile, true) && tile != own.tile &&
                    TileGrid::IsWithinStep(own.tile, tile),
                "Chỉ sang được ô kề bên.");
  // He is free once lock_to lies before now, as in Live. Paying does not reset lock_to; Go writes
  // a new one.
  if (own.lock_to >= turn.realm.Clock()) {
    Turn::Require(asked.is_skip, "Còn phải chờ một lúc nữa.");
    SkipWait(turn, war, own, asked.skip_cash);
  }
  TdcMoveResponse answer;
  if (auto script = war.Go(turn.realm, own, tile)) answer.Script = std::move(*script);
  war.Share(turn.realm);
  turn.Answer(answer);
}

void GiveMission(Turn& turn, const ask::TdcMakeMission& asked) {
  constexpr int32_t kMostLeaderTitle = 2, kMissions = 4;
  War& war = Own(turn);
  const Warrior& own = Self(turn, war);
  // Players are enlisted with title 2 and so pass; among the guests it takes title 1 or 2.
  Turn::Require(own.title <= kMostLeaderTitle, "Chỉ người chỉ huy đặt được lệnh.");
  Turn::Require(TileGrid::IsValidCellId(asked.tile_id, true) && asked.mission_id >= 0 &&
                    asked.mission_id < kMissions,
                "Không có lệnh này.");
  TileBrief& tile = war.map.BriefTiles[asked.tile_id];
  (own.team == kTeamA ? tile.MissionA : tile.MissionB) = asked.mission_id;
  war.Share(turn.realm);
}

void SetForceInCombat(Turn& turn, const ask::TdcSetupForceInCombat& asked) {
  War& war = Own(turn);
  const int32_t tile = war.Enlist(turn.person()).tile;
  Turn::Require(TileGrid::IsCellBase(tile), "Về doanh trại của mình mới đổi được thế trận.");
  turn.player().Battle.Tdc.ForceInCombat = Accepted(turn.player(), asked.formation);
}

// --- Items ---

void AimItem(Turn& turn, War& war, Warrior& own, int32_t item, int32_t tile) {
  constexpr int32_t kPoison = 350, kLocked = 40, kMerit = 10;
  const TileBrief& target = war.map.BriefTiles[tile];
  // Works at any distance and leaves lock_to as it is. What follows needs an enemy within a step.
  if (item == kThanHanh) {
    Turn::Require(target.Owner == own.team, "Ô này không phải của quân mình.");
    own.tile = tile;
    return;
  }
  const std::vector<Warrior*> enemies = war.On(tile, 3 - own.team);
  Turn::Require(TileGrid::IsWithinStep(own.tile, tile) && !enemies.empty(),
                "Không có quân địch ở ô ấy.");
  Warrior& enemy = *enemies.front();
  TileBattleLog& line = war.Note(own, tile, enemy.name, enemy.title);
  line.ItemId = item;
  line.AttackText = 5;
  line.DefendText = 6;
  line.AttCongHuan = kMerit;
  war.Earn(turn.realm, own, kMerit);
  if (item == kChatDoc) return war.Weaken(turn.realm, enemy, kPoison);
  // Added to a wait that is still running: with 10 seconds left, the enemy now waits 50. last
  // becomes Fought, so SkipWait asks the price of an action.
  enemy.lock_to = std::max(enemy.lock_to, turn.realm.Clock()) + kLocked;
  enemy.last = Fought;
}

void UseItem(Turn& turn, const ask::TdcUseItem& asked) {
  War& war = Own(turn);
  Warrior& own = Self(turn, war);
  TileBattle& state = turn.player().Battle.Tdc;
  const auto now = static_cast<int32_t>(turn.realm.Clock());
  const int32_t item = asked.item_id;
  Turn::Require(state.Items[item] > 0, "Ngài không còn món này.");
  Turn::Require(state.UseItemsDelay[item] < now, "Còn phải chờ mới dùng lại được.");
  if (item == kNhanSam) {
    own.strong = kFresh;
  } else {
    Turn::Require(!asked.option.empty() && TileGrid::IsValidCellId(asked.option[0], true),
                  "Chưa nhắm vào ô nào.");
    AimItem(turn, war, own, item, asked.option[0]);
  }
  // Counted down after the effect, so a refusal in AimItem costs no item.
  --state.Items[item];
  state.UseItemsDelay[item] = now + tables::ItemInfo::mapInfo[item].Params[0];
  war.Share(turn.realm);
}

void Buy(Turn& turn, const ask::TdcBuyItem& asked) {
  War& war = Own(turn);
  Warrior& own = war.Enlist(turn.person());
  TileBattle& state = turn.player().Battle.Tdc;
  turn.Answer(
      SellForWar(turn.player(), state, own.merit, asked.shop_id, asked.quantity, asked.cash));
  war.ShowSelf(state, own);
}

// --- What is asked about it ---

void FetchRanking(Turn& turn, const ask::TdcPullTop& asked) {
  const War& war = War::Of(turn.realm, asked.room_id);
  TdcPullTopResponse answer{.DataVersion = static_cast<int32_t>(war.map.DataVersion)};
  // Who has the current version already gets no list. Every Share raises the version.
  if (asked.data_version != answer.DataVersion) {
    answer.TopArray = war.Ranking(asked.team_id == war.map.TeamAId ? kTeamA : kTeamB);
  }
  turn.Answer(answer);
}
void FetchLastRanking(Turn& turn, const ask::TdcPullLastTop& asked) {
  turn.Answer(TdcPullTopResponse{.TopArray = War::LastRanking(asked.team_id)});
}

void PullScript(Turn& turn, const ask::TdcPullScript& asked) {
  const auto& scripts = War::Of(turn.realm, asked.room_id).scripts;
  const auto found = scripts.find(asked.script_id);
  // Fight keeps the scripts of the last 60 battles, and a new war in the room clears them.
  Turn::Require(found != scripts.end(), "Trận này đã lâu, không ai còn nhớ.");
  turn.Answer(TdcPullScriptResponse{.Script = found->second});
}

// RegisterPassing runs only if Register returned true.
const bool kRules =
    Register({FetchRooms, SetForce, Enrol, GetMap, Watch, LookAtTile, Move, GiveMission,
              SetForceInCombat, UseItem, Buy, FetchRanking, FetchLastRanking, PullScript}) &&
    RegisterPassing(KeepRooms);

}  // namespace
}  // namespace realm
