#include "realm/server/tile_war.h"

#include <algorithm>
#include <random>

#include "realm/messages/tile_war.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "tables/guild.h"
#include "wars/thanhdam/tile_grid.h"

namespace realm::tile_war {
namespace {

constexpr int32_t kFight = 20, kHealing = 45;  // seconds
constexpr int64_t kFever = 300;
enum Kind { BigBoss = 4, SmallBoss = 5, FirstSpecial = 6, LastSpecial = 8 };

int32_t Chance(int32_t below) {
  static std::mt19937 random(20);
  return std::uniform_int_distribution<int32_t>(0, below - 1)(random);
}

const tables::TileInfo& Info(int32_t tile) {
  return RowOf<tables::TileInfo>(tile);
}
bool HasBoss(int32_t tile) {
  return Info(tile).Type == BigBoss || Info(tile).Type == SmallBoss;
}
std::string NameOf(int32_t tile) {
  return fmt::format("{}{}", "ABCDEFG"[tile / TileGrid::kColumns], tile % TileGrid::kColumns + 1);
}

}  // namespace

// --- Rooms ---

Rooms& Rooms::Of(const Realm& realm) {
  static Rooms rooms;
  rooms.Renew(realm.Clock());
  return rooms;
}

int64_t Rooms::StartOf(int32_t room) const {
  Turn::Require(room > 0 && room < std::ssize(starts_), "Không có bãi chiến này.");
  return starts_[static_cast<size_t>(room)];
}

void Rooms::Join(int32_t room, int64_t start) {
  Set(room, start);
  ++members_[static_cast<size_t>(room)];
}

TdcFetchRoomsResponse Rooms::Told() const {
  return {.NumOfMembers = {members_.begin(), members_.end()}, .NumOfTime = starts_};
}

void Rooms::Renew(int64_t now) {
  constexpr int64_t kDay = 86400;
  const int64_t today = NextMidnight(now) - kDay;
  if (starts_.empty()) {
    starts_ = {0};
    for (const int hour : kHours) starts_.push_back(today + hour * 3600);
  }
  starts_[0] = today - kDay;
  for (size_t i = 1; i < starts_.size(); ++i) {
    if (now >= starts_[i] + kWar) starts_[i] = today + kDay + kHours[i - 1] * 3600;
  }
}

void Join(const Realm& realm, Player& player, int32_t room) {
  constexpr int64_t kWait = 25;  // seconds, until a war begins
  Rooms& rooms = Rooms::Of(realm);
  const int64_t start = std::min(rooms.StartOf(room), realm.Clock() + kWait);
  rooms.Join(room, start);
  TileBattle& own = player.Battle->Tdc;
  own.RoomId = room;
  own.ViewOnly = false;
  own.Time = {start, start + kWar};
  own.Items.clear();
}

// --- The war of a room ---

War& War::Of(Realm& realm, int32_t room) {
  constexpr int64_t kEarly = 300;
  const int64_t start = Rooms::Of(realm).StartOf(room);
  Turn::Require(start - kEarly <= realm.Clock(), "Bãi chiến này chưa mở.");
  static std::map<int32_t, War> wars;
  War& war = wars[room];
  if (war.map.StartAt != start) war.Open(realm, room, start);
  return war;
}

std::vector<GMember>& War::LastRanking(int32_t team) {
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

int32_t War::BaseOf(int32_t team) {
  return team == kTeamA ? TileGrid::TILE_BASE_A : TileGrid::TILE_BASE_B;
}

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

void War::Share(Realm& realm) {
  Draw();
  ++map.DataVersion;
  const TdcGetMapResponse changes{.Map = Blob(shared_, map)};
  for (const std::string& id : watchers) realm.Push(push::kTileWarMap, changes, realm.Find(id));
  shared_ = map;
  for (const Fighter& fighter : fighters) {
    if (Person* person = realm.Find(fmt::to_string(fighter.id))) {
      ShowSelf(person->player.Battle->Tdc, fighter);
    }
  }
}

TdcGetMapResponse War::Whole() {
  Draw();
  return {.Map = Blob(map)};
}

void War::Tell(Realm& realm, const std::string& text) const {
  for (const std::string& id : watchers) {
    realm.Push(push::kTileWarNews, {.Msg = text}, realm.Find(id));
  }
}

void War::ShowSelf(TileBattle& own, const Fighter& fighter) const {
  own.Team = GuildOf(fighter.team);
  own.Title = fighter.title;
  own.Position = fighter.tile;
  own.Strong = fighter.strong;
  own.MaxStrong = kFresh;
  own.CongHuan = fighter.merit;
  own.PeakCongHuan = fighter.peak;
  own.LockTo = fighter.lock_to;
  own.LastAction = fighter.last;
  own.DiedAt = fighter.died_at;
}

Tile War::LookAt(int32_t id) {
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
  for (const Fighter* fighter : On(id, tile.OwnerId)) {
    tile.ListWarriorName.push_back(fighter->name);
    tile.ListWarlordId.push_back(fighter->warlord);
  }
  return tile;
}

std::vector<GMember> War::Ranking(int32_t team) const {
  std::vector<GMember> ranking;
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

std::optional<FightingScript> War::Go(Realm& realm, Fighter& fighter, int32_t tile) {
  TileBrief& target = map.BriefTiles[tile];
  const int32_t enemy = 3 - fighter.team;
  const int64_t now = realm.Clock();
  fighter.last = Moved;
  fighter.lock_to = now + Info(tile).Delay;
  if (HasBoss(tile)) return StrikeBoss(realm, fighter, tile);
  if (target.Owner == 0 && target.NumOfWarrior > 0) {
    FightingScript script = Fight(realm, fighter, nullptr, tile);
    if (script.IsAttackerWin && --target.NumOfWarrior == 0) Take(realm, fighter, tile);
    return script;
  }
  const std::vector<Fighter*> defenders = On(tile, enemy);
  if (target.Owner != enemy || defenders.empty()) {
    Take(realm, fighter, tile);
    return std::nullopt;
  }
  FightingScript script = Fight(realm, fighter, defenders.front(), tile);
  if (script.IsAttackerWin && defenders.size() == 1) Take(realm, fighter, tile);
  return script;
}

void War::Earn(const Realm& realm, Fighter& fighter, int32_t merit) {
  fighter.merit += merit;
  fighter.peak += merit;
  fighter.earned_at = realm.Clock();
  (fighter.team == kTeamA ? map.TeamACongHuan : map.TeamBCongHuan) += merit;
}

void War::Weaken(Realm& realm, Fighter& fighter, int32_t by) {
  fighter.strong -= by;
  if (fighter.strong > 0) return;
  fighter.strong = kFresh;
  fighter.tile = BaseOf(fighter.team);
  fighter.last = Defeated;
  fighter.died_at = realm.Clock();
  fighter.lock_to = realm.Clock() + kHealing;
}

TileBattleLog& War::Note(const Fighter& attacker, int32_t tile, const std::string& defender,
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

void War::Open(Realm& realm, int32_t room, int64_t start) {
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
    const bool guarded = Info(tile).Type >= FirstSpecial || (Info(tile).Type == 3 && tile % 4 == 1);
    map.BriefTiles[tile] = {.Id = tile, .NumOfWarrior = guarded ? 1 + Info(tile).Level / 6 : 0};
    if (HasBoss(tile)) boss_strong[tile] = kFresh;
  }
  for (int32_t i = 0; i < 2 * kEachSide; ++i) {
    const int32_t team = 1 + i % 2, number = 6 + i;
    const Side guest = Guest(number);
    fighters.push_back({.id = kFirstGuest + number,
                        .name = guest.who.UserName,
                        .team = team,
                        .title = 1 + i / 3,
                        .warlord = guest.who.Warlord,
                        .power = 9400 - 310 * i,
                        .tile = BaseOf(team)});
  }
  Step(realm, start);
}

void War::Step(Realm& realm, int64_t of) {
  realm.After(kStep, [this, &realm, of] {
    if (map.StartAt != of) return;  // another war has begun here
    const int64_t now = realm.Clock();
    if (now >= map.StopAt) return End(realm);
    if (now >= map.StartAt) Live(realm, now);
    Step(realm, of);
  });
}

void War::Live(Realm& realm, int64_t now) {
  for (const int32_t team : {kTeamA, kTeamB}) {
    std::vector<Fighter*> ready;
    for (Fighter& fighter : fighters) {
      const bool plays = realm.Find(fmt::to_string(fighter.id)) != nullptr;
      if (!plays && fighter.team == team && fighter.lock_to < now) ready.push_back(&fighter);
    }
    if (ready.empty()) continue;
    Fighter& mover = *ready[static_cast<size_t>(Chance(static_cast<int32_t>(ready.size())))];
    if (const int32_t tile = Choose(mover); tile >= 0) Go(realm, mover, tile);
  }
  if (++steps_ % 10 == 0) PayHolders(realm);
  for (auto& [tile, strong] : boss_strong) {
    if (strong <= 0 && map.BriefTiles[tile].BossReturnAt <= now) strong = kFresh;
  }
  if (now >= map.StopAt - kFever && now < map.StopAt - kFever + kStep) {
    Tell(realm, "Chỉ còn năm phút!");
  }
  Share(realm);
}

int32_t War::Choose(const Fighter& fighter) {
  const int32_t way = fighter.team == kTeamA ? 1 : -1;
  int32_t best = -1, worth = -100;
  for (int32_t columns = -1; columns <= 1; ++columns) {
    for (int32_t rows = -1; rows <= 1; ++rows) {
      const int32_t tile = TileGrid::Beside(fighter.tile, columns, rows);
      if (tile == fighter.tile || !TileGrid::IsValidCellId(tile, true)) continue;
      if (HasBoss(tile) && boss_strong[tile] <= 0) continue;
      const bool own = map.BriefTiles[tile].Owner == fighter.team;
      const int32_t value = way * (columns + rows) + (own ? -2 : 2) + Chance(4);
      if (value > worth) {
        worth = value;
        best = tile;
      }
    }
  }
  return best;
}

void War::PayHolders(Realm& realm) {
  for (Fighter& fighter : fighters) {
    const tables::TileInfo& info = Info(fighter.tile);
    if (info.Type >= FirstSpecial && info.Type <= LastSpecial) Earn(realm, fighter, info.Profit);
  }
}

void War::Take(Realm& realm, Fighter& fighter, int32_t tile) {
  TileBrief& target = map.BriefTiles[tile];
  fighter.tile = tile;
  if (target.Owner == fighter.team) return;
  target.Owner = fighter.team;
  Earn(realm, fighter, 5);
  const int32_t kind = Info(tile).Type;
  if (kind < FirstSpecial || kind > LastSpecial) return;
  Tell(realm, fmt::format("{} chiếm ô {}!", fighter.name, NameOf(tile)));
}

Side War::ArmyOf(Realm& realm, const Fighter& fighter) {
  Side side =
      realm::ArmyOf(realm, fmt::to_string(fighter.id),
                    [](const Battle& battle) -> const auto& { return battle.Tdc.ForceInCombat; });
  Thin(side, fighter.strong);
  return side;
}

Side War::Guards(int32_t tile) {
  Side side = Guest(71 - 2 * Info(tile).Level);
  side.who.UserName = HasBoss(tile) ? "Voi trận" : "Quân giữ ô";
  side.who.UserId = "0";
  Thin(side, HasBoss(tile) ? kFresh : 250 + 50 * Info(tile).Level);
  return side;
}

FightingScript War::Fight(Realm& realm, Fighter& attacker, Fighter* defender, int32_t tile) {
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
  Fill(script.Reward, std::array{1, resource::kMerit, line.AttCongHuan});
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
  Weaken(realm, *defender, won ? kFresh : 150);
  return script;
}

std::optional<FightingScript> War::StrikeBoss(Realm& realm, Fighter& fighter, int32_t tile) {
  constexpr int32_t kAway = 90;
  Turn::Require(boss_strong[tile] > 0, "Nơi này đang bỏ trống, chờ tướng giữ ô trở lại.");
  FightingScript script = Fight(realm, fighter, nullptr, tile);
  boss_strong[tile] -= script.IsAttackerWin ? 500 : 250;
  if (boss_strong[tile] > 0) return script;
  map.BriefTiles[tile].BossReturnAt = static_cast<int32_t>(realm.Clock()) + kAway;
  Earn(realm, fighter, 60);
  Tell(realm, fmt::format("{} hạ được tướng giữ ô {}!", fighter.name, NameOf(tile)));
  Reward(realm, fighter, Info(tile).Type == BigBoss ? 1 : 3);
  return script;
}

// A gift for who has felled a boss, another for each of his guild: rows of two types.
void War::Reward(Realm& realm, const Fighter& winner, int32_t type) {
  for (const Fighter& fighter : fighters) {
    Person* person = realm.Find(fmt::to_string(fighter.id));
    if (person == nullptr || fighter.team != winner.team) continue;
    TdcBossRewardResponse won;
    won.Reward.Title = "Chiến lợi phẩm";
    for (const tables::TDCBossRewardInfo& row : tables::TDCBossRewardInfo::mapInfo) {
      const bool own = row.Type == type && &fighter == &winner;
      if (own || row.Type == type + 1) Fill(won.Reward, {row.Reward.begin(), row.Reward.size()});
    }
    Give(person->player, won.Reward);
    realm.After(1, [&realm, person, won] { realm.Push(push::kTileWarBossFell, won, person); });
  }
}

void War::Draw() {
  for (auto& [id, brief] : map.BriefTiles) {
    if (brief.Owner != 0) brief.NumOfWarrior = static_cast<int32_t>(On(id, brief.Owner).size());
  }
  for (const int32_t team : {kTeamA, kTeamB}) {
    map.BriefTiles[BaseOf(team)].NumOfWarrior = static_cast<int32_t>(On(BaseOf(team), team).size());
  }
}

void War::End(Realm& realm) {
  map.StopAt = map.StartAt;  // also for clients whose clock is behind
  Share(realm);
  const bool a_wins = map.TeamACongHuan > map.TeamBCongHuan;
  for (const int32_t team : {kTeamA, kTeamB}) LastRanking(team) = Ranking(team);
  for (const Fighter& fighter : fighters) {
    Person* person = realm.Find(fmt::to_string(fighter.id));
    if (person == nullptr) continue;
    TdcFinishedResponse result{.IsWin = a_wins == (fighter.team == kTeamA)};
    Fill(result.Reward, std::array{1, resource::kGold, result.IsWin ? 50000 : 20000});
    Fill(result.Reward, std::array{2, 12, result.IsWin ? 3 : 1});
    Give(person->player, result.Reward);
    person->player.Battle->Tdc.RoomId = 0;
    person->player.Battle->Tdc.Time.clear();
    realm.Push(push::kTileWarOver, result, person);
    const bool a = fighter.team == kTeamA;
    const auto before = std::ranges::count_if(fighters, [&](const Fighter& other) {
      return other.team == fighter.team && other.peak > fighter.peak;
    });
    Herald(realm, *person,
           {.sender = "Trận Thanh Đàm",
            .title = result.IsWin ? "Thắng trận Thanh Đàm" : "Thua trận Thanh Đàm",
            .news = fmt::format("Trận Thanh Đàm: quân ngài {} chiến công, quân địch {}.",
                                a ? map.TeamACongHuan : map.TeamBCongHuan,
                                a ? map.TeamBCongHuan : map.TeamACongHuan),
            .more = fmt::format("Ngài lập {} chiến công, đứng thứ {} bên mình.", fighter.peak,
                                before + 1)});
  }
  watchers.clear();
  map.StartAt = 0;
  realm.Push(push::kTileWarRooms, Rooms::Of(realm).Told());
}

}  // namespace realm::tile_war
