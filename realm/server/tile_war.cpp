/*
 * Runs timed wars on a grid of tiles, one war to a room, between two sides that start with up to
 * ten fighters each. War::Of opens the war that is due and calls Step, which then repeats itself
 * every three seconds: it lets unplayed fighters act, pays merit and shares the map, until the
 * stop time hands over to End. Moves and attacks go through Go, which uses Take, Fight and Fell to
 * change owners, strengths and merit. Share later sends these changes to watchers and copies each
 * played fighter's state into his player. The wars and the last rankings are held in static maps,
 * so they outlive a single request.
 */
#include "realm/server/tile_war.h"

#include <algorithm>

#include "data/rules/rewards.h"
#include "realm/models/battle.h"
#include "realm/models/player.h"
#include "realm/server/people.h"
#include "tables/rules.h"
#include "wars/thanhdam/tile_grid.h"

namespace realm::tile_war {

// kStep is tied to more than the timer: Live pays merit in a window of this length, and StartOf
// keeps a finished war for two steps. kEvery sets the rooms apart and also numbers the wars in
// Fight.
constexpr int64_t kWar = 1800, kEvery = 600, kStep = 3;  // seconds
constexpr size_t kEachSide = 10;
// These must match Type in the tile table: bosses are 4 and 5, the special tiles 6 to 8.
// BringsMerit and Open compare by range, so the order matters.
enum Kind { BigBoss = 4, SmallBoss, FirstSpecial, LastSpecial = 8 };

const tables::TileInfo& Info(int32_t tile) {
  return RowOf<tables::TileInfo>(tile);
}

bool HasBoss(int32_t tile) {
  return Info(tile).Type == BigBoss || Info(tile).Type == SmallBoss;
}

// To who holds it.
static bool BringsMerit(int32_t tile) {
  return Info(tile).Type >= FirstSpecial && Info(tile).Type <= LastSpecial;
}

// --- Rooms ---

int64_t StartOf(int32_t room, int64_t now) {
  constexpr int64_t kHour = 3600, kAfter = 2 * kStep;  // until its end has been told
  Turn::Require(room > 0 && room <= kRooms, "Không có bãi chiến này.");
  const int64_t first = (room - 1) * kEvery;
  // Gives the war that is running or, failing that, the next one; each room has one an hour. Room
  // 2 has first = 600: at 9605 the division gives 1 and the start is 7800, whose war stopped at
  // 9600. At 9606 it gives 2, and the start becomes 11400.
  return (now - kWar - kAfter - first) / kHour * kHour + kHour + first;
}

int32_t MembersOf(const Realm& realm, int32_t room) {
  const auto players = std::ranges::count_if(realm.people, [room](const auto& entry) {
    return entry.second.player.Battle->Tdc.RoomId == room;
  });
  // Both sides count as full even before the war is opened, so an empty room shows 20.
  return static_cast<int32_t>(2 * kEachSide) + static_cast<int32_t>(players);
}

// The first in the list is never offered.
TdcFetchRoomsResponse Rooms(const Realm& realm) {
  // The 0 put first makes the index in both lists equal to the room's number.
  TdcFetchRoomsResponse told{.NumOfMembers = {0}, .NumOfTime = {0}};
  for (int32_t room = 1; room <= kRooms; ++room) {
    told.NumOfMembers.push_back(MembersOf(realm, room));
    told.NumOfTime.push_back(StartOf(room, realm.Clock()));
  }
  return told;
}

void Join(const Realm& realm, Player& player, int32_t room) {
  // Comes before the changes, because StartOf also checks the room's number.
  const int64_t start = StartOf(room, realm.Clock());
  TileBattle& own = player.Battle->Tdc;
  own.RoomId = room;
  own.ViewOnly = false;
  own.Time = {start, start + kWar};
  own.Heroes.clear();
}

// --- The war of a room ---

std::map<int32_t, War>& War::All() {
  // Step leaves a timer holding the address of its War. Entries of a std::map stay where they are
  // when others are added, so that address holds as long as no entry is erased.
  static std::map<int32_t, War> wars;
  return wars;
}

std::map<int32_t, std::vector<GMember>>& War::Last() {
  static std::map<int32_t, std::vector<GMember>> rankings;
  return rankings;
}

War& War::Of(Realm& realm, int32_t room) {
  constexpr int64_t kEarly = 300;
  const int64_t now = realm.Clock(), start = StartOf(room, now);
  Turn::Require(start - kEarly <= now, "Bãi chiến này chưa mở.");
  War& war = All()[room];
  if (war.map.StartAt != start) {
    // For six seconds after the end StartOf still names the old start, while End has already
    // cleared StartAt. Without this check the finished war would be opened again.
    Turn::Require(now < start + kWar, "Trận Thanh Đàm này vừa xong.");
    war.Open(realm, room, start);
    // Begins the chain of timers. It belongs inside this branch: a call on every visit would start
    // another chain, and the war would run too fast.
    war.Step(realm, start);
  }
  // Go, Earn and Weaken read now_, so a request between two steps must bring it up to date.
  war.now_ = now;
  return war;
}

// The guild of who has registered, if he has one, against another.
void War::Open(Realm& realm, int32_t room, int64_t start) {
  constexpr int32_t kLastTitle = 5;
  *this = {};
  // Seeded by the start, so the same start begins the same sequence of random numbers.
  random_.seed(static_cast<uint32_t>(start));
  int32_t own = room;
  for (const auto& [id, person] : realm.people) {
    const int32_t guild = person.player.Communication->GuildId;
    // With players of several guilds registered, the last one in the order of realm.people
    // decides.
    if (person.player.Battle->Tdc.RoomId == room && guild > 0) own = guild;
  }
  // Without a guild, the room's number stands in for side A. The other side steps over a number
  // already used: room 3 gives 3 against 4, but if guild 4 has registered, 4 against 5.
  map = {.TeamAId = own,
         .TeamBId = own == room + 1 ? room + 2 : room + 1,
         .StartAt = start,
         .StopAt = start + kWar,
         .DataVersion = 1,
         .TeamAIcon = 1,
         .TeamBIcon = 4,
         .Id = room,
         .MaxAStrong = kFresh,
         .MaxBStrong = kFresh};
  for (int32_t tile = 0; tile < TileGrid::kTiles; ++tile) {
    const bool guarded = Info(tile).Type >= FirstSpecial || (Info(tile).Type == 3 && tile % 4 == 1);
    // Guards belong to tiles without an owner; a level of 12 gives 1 + 12 / 6 = 3 of them. Once a
    // tile is owned, Share replaces this number with a count of fighters.
    map.BriefTiles[tile] = {.Id = tile, .NumOfWarrior = guarded ? 1 + Info(tile).Level / 6 : 0};
    if (HasBoss(tile)) boss_strong_[tile] = kFresh;
  }
  for (const int32_t team : {kTeamA, kTeamB}) {
    int32_t place = 0;
    for (const GMember& member :
         Volunteers(realm, team == kTeamA ? map.TeamAId : map.TeamBId, kEachSide)) {
      // Titles follow the order of Volunteers: 1, 2, 3, 4, then 5 for all the rest.
      fighters.push_back({.id = std::stoi(member.UserId),
                          .name = member.UserName,
                          .team = team,
                          .title = std::min(++place, kLastTitle),
                          .warlord = member.Warlord,
                          .power = member.Power,
                          .tile = BaseOf(team)});
    }
  }
}

std::vector<GMember> War::LastRanking(Realm& realm, int32_t team) {
  // End fills in both sides together, so one check is enough. The war made here is a local one
  // that is opened but not stepped: it starts no timer and isn't found by Of.
  if (Last().empty()) {  // of one before anybody can remember
    War war;
    war.Open(realm, 1, 0);
    for (Fighter& fighter : war.fighters) fighter.peak = fighter.power / 100;
    for (const int32_t each : {kTeamA, kTeamB}) Last()[each] = war.Ranking(each);
  }
  return Last()[team];
}

int32_t War::BaseOf(int32_t team) {
  return team == kTeamA ? TileGrid::TILE_BASE_A : TileGrid::TILE_BASE_B;
}

// The result points into fighters, so don't keep it across Enlist, Forget or Open, which change
// that list.
Fighter* War::Find(int32_t id) {
  const auto found = std::ranges::find(fighters, id, &Fighter::id);
  return found == fighters.end() ? nullptr : &*found;
}

std::vector<Fighter*> War::On(int32_t tile, int32_t team) {
  std::vector<Fighter*> here;
  for (Fighter& fighter : fighters) {
    if (fighter.tile == tile && fighter.team == team) here.push_back(&fighter);
  }
  return here;
}

// Can be called again for the same person, who then keeps his place and strength. Whoever isn't in
// side B's guild fights for side A, also when he has no guild.
Fighter& War::Enlist(const Person& person) {
  const int32_t id = std::stoi(person.id);
  if (Fighter* there = Find(id)) return *there;
  const Player& player = person.player;
  const int32_t team = player.Communication->GuildId == map.TeamBId ? kTeamB : kTeamA;
  return fighters.emplace_back(Fighter{.id = id,
                                       .name = player.Index->UserName,
                                       .team = team,
                                       .title = 2,
                                       .warlord = player.Index->Warlord,
                                       .power = player.Battle->Tdc.Power,
                                       .tile = BaseOf(team)});
}

void War::Leave(const std::string& person) {
  // Goes through all the rooms, so ShowTo, which calls this first, leaves a person watching one
  // map at most.
  for (auto& [room, war] : All()) war.watchers_.erase(person);
}

void War::Forget(const std::string& person) {
  Leave(person);
  for (auto& [room, war] : All()) {
    std::erase_if(war.fighters,
                  [id = std::stoi(person)](const Fighter& one) { return one.id == id; });
  }
}

static Person* PlayerOf(Realm& realm, const Fighter& fighter) {
  Person* person = realm.Find(fmt::to_string(fighter.id));
  // Null means that nobody plays this fighter now: Live may then move him, and Share, Fell and End
  // pass him over.
  return person != nullptr && !person->session.empty() ? person : nullptr;
}

// --- What is seen ---

void War::Share(Realm& realm) {
  for (auto& [id, brief] : map.BriefTiles) {
    const int32_t owner = id == BaseOf(kTeamA)   ? kTeamA
                          : id == BaseOf(kTeamB) ? kTeamB
                                                 : brief.Owner;
    // Tiles without an owner are left out, because their number counts the guards still standing,
    // which Go takes down one by one.
    if (owner != 0) brief.NumOfWarrior = static_cast<int32_t>(On(id, owner).size());
  }
  ++map.DataVersion;
  // Built from the map as last shared and as it is now, so shared_ may take the new map only
  // afterwards.
  const TdcGetMapResponse changes{.Map = Blob(shared_, map)};
  for (const std::string& id : watchers_) realm.Push(push::kTileWarMap, changes, realm.Find(id));
  shared_ = map;
  for (const Fighter& fighter : fighters) {
    Person* person = PlayerOf(realm, fighter);
    if (person == nullptr) continue;
    TileBattle& own = person->player.Battle->Tdc;
    own.Team = fighter.team == kTeamA ? map.TeamAId : map.TeamBId;
    own.Title = fighter.title;
    own.Position = fighter.tile;
    ShowHimself(fighter, own);
    own.LockTo = fighter.lock_to;
    own.LastAction = fighter.last;
    own.DiedAt = fighter.died_at;
  }
}

TdcGetMapResponse War::ShowTo(const std::string& person) {
  Leave(person);
  watchers_.insert(person);
  return {.Map = BlobAgain(map)};
}

Tile War::LookAt(int32_t id) {
  const TileBrief& brief = map.BriefTiles[id];
  Tile tile{.Id = id,
            .OwnerId = id == BaseOf(kTeamA)   ? kTeamA
                       : id == BaseOf(kTeamB) ? kTeamB
                                              : brief.Owner,
            .MissionA = brief.MissionA,
            .BossReturnAt = brief.BossReturnAt,
            .NpcLevel = Info(id).Level,
            .NumOfWarrior = brief.NumOfWarrior,
            .MissionB = brief.MissionB,
            .ExcelId = id,
            .DataVersion = static_cast<int32_t>(map.DataVersion)};
  if (HasBoss(id)) {
    tile.CurNpcStrong = boss_strong_[id];
    tile.MaxNpcStrong = kFresh;
  }
  // A tile nobody owns has 0 here, which matches no fighter, so its lists stay empty even when
  // guards stand on it.
  for (const Fighter* fighter : On(id, tile.OwnerId)) {
    tile.ListWarriorName.push_back(fighter->name);
    tile.ListWarlordId.push_back(fighter->warlord);
  }
  return tile;
}

std::vector<GMember> War::Ranking(int32_t team) const {
  std::vector<GMember> ranking;
  // In the order of fighters, not sorted by merit; earned_at goes along for whoever sorts them.
  for (const Fighter& fighter : fighters) {
    if (fighter.team != team) continue;
    ranking.push_back({.Id = fighter.id,
                       .UserId = fmt::to_string(fighter.id),
                       .UserName = fighter.name,
                       .Warlord = fighter.warlord,
                       .Power = fighter.power,
                       .TileBattleCongHuan = fighter.peak,
                       .TileBattleTitle = fighter.title,
                       .SortLastUpdate = fighter.earned_at});
  }
  return ranking;
}

// --- Its steps ---

void War::Step(Realm& realm, int64_t of) {
  now_ = realm.Clock();
  // Must return without setting a timer, since End clears this war.
  if (now_ >= map.StopAt) return End(realm);
  // Of lets people in up to 300 seconds early; until the start the map is shared but nobody is
  // moved here.
  if (now_ >= map.StartAt) Live(realm);
  Share(realm);
  realm.After(kStep, [this, &realm, of] {
    if (map.StartAt == of) Step(realm, of);  // else another war has begun here
  });
}

// One of each side whom nobody plays acts; held places bring merit, and bosses return.
void War::Live(Realm& realm) {
  constexpr int64_t kPays = 30;
  for (const int32_t team : {kTeamA, kTeamB}) {
    std::vector<Fighter*> ready;
    for (Fighter& fighter : fighters) {
      // Fighters who are played are left to their players, even when they stand idle.
      if (fighter.team == team && fighter.lock_to < now_ && !PlayerOf(realm, fighter)) {
        ready.push_back(&fighter);
      }
    }
    if (ready.empty()) continue;
    Fighter& mover = *ready[random_() % ready.size()];
    if (const int32_t tile = Choose(mover); tile >= 0) Go(realm, mover, tile);
  }
  for (Fighter& fighter : fighters) {
    // The window is as long as a step, so steps three seconds apart hit it once in 30 seconds: one
    // at 61 pays (61 % 30 = 1), the next at 64 doesn't. The merit goes to each fighter standing on
    // such a tile.
    if (now_ % kPays < kStep && BringsMerit(fighter.tile)) Earn(fighter, Info(fighter.tile).Profit);
  }
  for (auto& [tile, strong] : boss_strong_) {
    if (strong == 0 && map.BriefTiles[tile].BossReturnAt <= now_) strong = kFresh;
  }
}

// Towards the enemy's camp, rather where there is something to win.
int32_t War::Choose(const Fighter& fighter) {
  const int32_t way = fighter.team == kTeamA ? 1 : -1;
  int32_t best = -1, worth = -100;
  for (int32_t columns = -1; columns <= 1; ++columns) {
    for (int32_t rows = -1; rows <= 1; ++rows) {
      const int32_t tile = TileGrid::Beside(fighter.tile, columns, rows);
      if (tile == fighter.tile || !TileGrid::IsValidCellId(tile, true)) continue;
      // Go refuses a tile whose boss is away, so it must not be chosen.
      if (HasBoss(tile) && boss_strong_[tile] == 0) continue;
      const bool own = map.BriefTiles[tile].Owner == fighter.team;
      // For side A, a step of (1, 1) onto a tile not its own is worth 2 + 2 plus 0 to 3, so 4 to
      // 7; a step of (1, 0) onto its own is worth 1 - 2 plus the same, so -1 to 2. Chance decides
      // between close values, and a tie keeps the first found.
      const int32_t value =
          way * (columns + rows) + (own ? -2 : 2) + static_cast<int32_t>(random_() % 4);
      if (value > worth) {
        worth = value;
        best = tile;
      }
    }
  }
  return best;
}

void War::Earn(Fighter& fighter, int32_t merit) {
  fighter.merit += merit;
  // peak is what Ranking shows and what End reckons the prize from.
  fighter.peak += merit;
  fighter.earned_at = now_;
  (fighter.team == kTeamA ? map.TeamACongHuan : map.TeamBCongHuan) += merit;
}

void War::Weaken(Fighter& fighter, int32_t by) {
  constexpr int64_t kHealing = 45;
  fighter.strong -= by;
  // Whoever still has strength stays where he is. At zero he is restored at once but sent to his
  // base and locked for 45 seconds. Fight calls this with 0 just to carry out a defeat it has
  // already set.
  if (fighter.strong > 0) return;
  fighter.strong = kFresh;
  fighter.tile = BaseOf(fighter.team);
  fighter.last = Defeated;
  fighter.died_at = now_;
  fighter.lock_to = now_ + kHealing;
}

void War::Take(Fighter& fighter, int32_t tile) {
  constexpr int32_t kMerit = 5;
  fighter.tile = tile;
  int32_t& owner = map.BriefTiles[tile].Owner;
  // Merit is for a change of owner; a walk onto a tile of his own side brings none.
  if (std::exchange(owner, fighter.team) != fighter.team) Earn(fighter, kMerit);
}

std::optional<FightingScript> War::Go(Realm& realm, Fighter& fighter, int32_t tile) {
  TileBrief& target = map.BriefTiles[tile];
  Turn::Require(!HasBoss(tile) || boss_strong_[tile] > 0, "Tướng giữ ô này chưa trở lại.");
  fighter.last = Moved;
  // Set before the fight, so that a defeat in Weaken can replace both the action and the lock with
  // its own.
  fighter.lock_to = now_ + Info(tile).Delay;
  // The sides are 1 and 2, so this gives the other one.
  const int32_t enemy = 3 - fighter.team;
  const std::vector<Fighter*> defenders = On(tile, enemy);
  const bool guarded = HasBoss(tile) || (target.Owner == 0 && target.NumOfWarrior > 0);
  // An enemy's tile with nobody on it is taken without a fight.
  if (!guarded && (target.Owner != enemy || defenders.empty())) {
    Take(fighter, tile);
    return std::nullopt;
  }
  FightingScript script = Fight(realm, fighter, guarded ? nullptr : defenders.front(), tile);
  if (HasBoss(tile)) {
    // A boss can need several victories, and the tile isn't taken even when he falls: the attacker
    // stays where he was.
    if (script.IsAttackerWin && boss_strong_[tile] == 0) Fell(realm, fighter, tile);
  } else if (script.IsAttackerWin) {
    // The beaten defender is already back at his base, but the list was made before the fight,
    // hence the - 1. With two defenders the first victory leaves 1, and the attacker doesn't move
    // in yet.
    const auto left = guarded ? --target.NumOfWarrior : std::ssize(defenders) - 1;
    if (left == 0) Take(fighter, tile);
  }
  return script;
}

TileBattleLog& War::Note(const Fighter& attacker, int32_t tile, const std::string& defender,
                         int32_t defender_title) {
  // Counts on from the last line and not from the size, because Fight drops the oldest lines and
  // their numbers must not come back.
  const int32_t id = map.Logs.empty() ? 1 : map.Logs.rbegin()->first + 1;
  return map.Logs[id] = {.Id = id,
                         .Pos = tile,
                         .AttackTeam = attacker.team == kTeamA ? map.TeamAId : map.TeamBId,
                         .AttackTitle = attacker.title,
                         .AttackName = attacker.name,
                         .DefendTitle = defender_title,
                         .DefendName = defender};
}

FightingScript War::Fight(Realm& realm, Fighter& attacker, Fighter* defender, int32_t tile) {
  constexpr int32_t kNobodys = 7;                      // the title of troops on neither side
  constexpr int32_t kWars = 20'000, kLines = 100'000;  // until their numbers begin anew
  constexpr size_t kKept = 60;
  constexpr int32_t kBlow = 500;  // what a victory takes of a boss's strength
  const auto army = [&](const Fighter& fighter) {
    Side side = ArmyInWar(realm, fighter.id, fighter.name, &Battle::Tdc, fighter.strong);
    // Towers strengthen their side while it holds them.
    for (const auto& [id, brief] : map.BriefTiles) {
      if (brief.Owner != fighter.team) continue;
      const int32_t more = fighter.team == kTeamA ? Info(id).BonusHpA : Info(id).BonusHpB;
      // Reckoned anew for each fight, so the bonus goes as soon as the tile is lost.
      for (auto& [role, troop] : side.army) troop.SoldierHp += more;
    }
    return side;
  };
  Side other;
  if (defender != nullptr) {
    other = army(*defender);
  } else {
    // A higher level gives a lower number: level 10 asks for 71 - 20 = 51.
    other = Guest(71 - 2 * Info(tile).Level);
    other.who.UserId.clear();  // nobody's troops can't be written to
    other.who.UserName =
        HasBoss(tile) ? NameOf(RowOf<tables::TileTypeInfo>(Info(tile).Type).Name) : "Quân giữ ô";
    // A boss fights with the strength he has left, other guards with half of kFresh.
    Thin(other, HasBoss(tile) ? boss_strong_[tile] : kFresh / 2);
  }
  TileBattleLog& line =
      Note(attacker, tile, other.who.UserName, defender != nullptr ? defender->title : kNobodys);
  const auto war = static_cast<int32_t>(map.StartAt / kEvery % kWars);
  const int32_t id = war * kLines + line.Id * 2;
  FightingScript script = realm::Fight(army(attacker), std::move(other), id, now_);
  const bool won = script.IsAttackerWin;
  line.AttackScriptId = id;
  line.DefendScriptId = id + 1;
  line.AttackText = won ? 1 : 2;
  line.DefendText = won ? 4 : 3;
  line.AttCongHuan = won ? 20 : 5;
  line.DefCongHuan = defender == nullptr ? 0 : won ? 5 : 15;
  // Copied before either reward is filled in, so each side's script shows its own merit alone.
  FightingScript& seen = scripts[id + 1] = script;
  seen.IsAttacker = false;
  Fill(seen.Reward, std::array{reward::kResource, resource::kMerit, line.DefCongHuan});
  Fill(script.Reward, std::array{reward::kResource, resource::kMerit, line.AttCongHuan});
  scripts[id] = script;
  while (scripts.size() > 2 * kKept) scripts.erase(scripts.begin());
  while (map.Logs.size() > kKept) map.Logs.erase(map.Logs.begin());

  attacker.last = Fought;
  Earn(attacker, line.AttCongHuan);
  const auto pay = [](Fighter& fighter, bool stands, const std::map<int32_t, Troop>& army) {
    // A winner keeps at least 1, or the Weaken that follows would send him home as beaten; a loser
    // gets 0 for just that purpose.
    fighter.strong = stands ? std::max(1, StrongAfter(army, fighter.strong)) : 0;
  };
  pay(attacker, won, script.AttackerArmy);
  Weaken(attacker, 0);
  if (defender != nullptr) {
    Earn(*defender, line.DefCongHuan);
    pay(*defender, !won, script.DefenderArmy);
    Weaken(*defender, 0);
  } else if (HasBoss(tile) && won) {
    boss_strong_[tile] = std::max(0, boss_strong_[tile] - kBlow);
  }
  return script;
}

// A gift for who has felled a boss, another for each of his side: rows of two types.
void War::Fell(Realm& realm, const Fighter& winner, int32_t tile) {
  constexpr int32_t kAway = 90;
  TileBrief& place = map.BriefTiles[tile];
  // His strength stays at 0 until Live finds this time reached and restores him.
  place.BossReturnAt = static_cast<int32_t>(now_) + kAway;
  for (const std::string& id : watchers_) {
    realm.Push(push::kTileWarNews,
               {.Msg = fmt::format("{} hạ được tướng giữ ô!", Plain(winner.name))}, realm.Find(id));
  }
  for (const Fighter& fighter : fighters) {
    Person* person = PlayerOf(realm, fighter);
    if (person == nullptr || fighter.team != winner.team) continue;
    // Types 1 and 2 are for a big boss, 3 and 4 for a small one, the lower of each pair for the
    // winner. He is told apart by address, so winner must be the entry in fighters itself and not
    // a copy.
    const int32_t type = (Info(tile).Type == BigBoss ? 1 : 3) + (&fighter == &winner ? 0 : 1);
    TdcBossRewardResponse won;
    won.Reward.Title = &fighter == &winner ? "Ngài hạ được tướng giữ ô" : "Phe ngài hạ tướng giữ ô";
    for (const tables::TDCBossRewardInfo& row : tables::TDCBossRewardInfo::mapInfo) {
      if (row.Type == type) Fill(won.Reward, {row.Reward.begin(), row.Reward.size()});
    }
    Give(person->player, won.Reward);
    realm.Push(push::kTileWarBossFell, won, person);
  }
}

void War::End(Realm& realm) {
  // Has to come first, as the clearing at the end takes the fighters with it.
  for (const int32_t team : {kTeamA, kTeamB}) Last()[team] = Ranking(team);
  for (const Fighter& fighter : fighters) {
    Person* person = PlayerOf(realm, fighter);
    if (person == nullptr) continue;
    const int32_t ahead = map.TeamACongHuan - map.TeamBCongHuan;
    // On a tie ahead is 0, and both sides win.
    const bool won = fighter.team == kTeamA ? ahead >= 0 : ahead <= 0;
    const TdcFinishedResponse result{.IsWin = won, .Reward = PrizeOf(won, fighter.peak)};
    PayForWar(*person, now_, "Thanh Đàm", result.Reward);
    // Cleared before the rooms are sent out below, so that MembersOf no longer counts him.
    person->player.Battle->Tdc.RoomId = 0;
    realm.Push(push::kTileWarOver, result, person);
  }
  realm.Push(push::kTileWarRooms, Rooms(realm));
  *this = {};
}

}  // namespace realm::tile_war
