#include "realm/server/tile_war.h"

#include <algorithm>

#include "realm/messages/chat.h"
#include "realm/messages/tile_war.h"
#include "realm/models/battle.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/castle_war.h"
#include "tables/guild.h"
#include "wars/thanhdam/tile_grid.h"

namespace realm::tile_war {

const tables::TileInfo& Info(int32_t tile) {
  return RowOf<tables::TileInfo>(tile);
}

bool HasBoss(int32_t tile) {
  return Info(tile).Type == BigBoss || Info(tile).Type == SmallBoss;
}

std::string PlaceOf(int32_t tile) {
  return fmt::format("{}{}", "ABCDEFG"[tile / TileGrid::kColumns], tile % TileGrid::kColumns + 1);
}

bool BringsMerit(int32_t tile) {
  return Info(tile).Type >= FirstSpecial && Info(tile).Type <= LastSpecial;
}

// --- Rooms ---

int64_t StartOf(int32_t room, int64_t now) {
  constexpr int64_t kHour = 3600, kAfter = 2 * kStep;  // until its end has been told
  Turn::Require(room > 0 && room <= kRooms, "Không có bãi chiến này.");
  const int64_t first = (room - 1) * kEvery;
  return (now - kWar - kAfter - first) / kHour * kHour + kHour + first;
}

// How many of a guild come to the war that begins then: not always the same.
int32_t SideOf(int64_t start) {
  constexpr int64_t kSpread = 5;
  return kEachSide - static_cast<int32_t>(start / kEvery * 3 % kSpread);
}

// They fill while their hour comes near.
int32_t MembersOf(const Realm& realm, int32_t room) {
  constexpr int64_t kOneComes = 180;
  const int64_t now = realm.Clock(), start = StartOf(room, now);
  const auto others =
      static_cast<int32_t>(2 * SideOf(start) - std::max<int64_t>(0, start - now) / kOneComes);
  return others + static_cast<int32_t>(std::ranges::count_if(realm.people, [&](const auto& entry) {
           const TileBattle& own = entry.second.player.Battle->Tdc;
           return own.RoomId == room && !own.Time.empty() && own.Time[0] == start;
         }));
}

// The first in the list is never offered.
TdcFetchRoomsResponse Rooms(const Realm& realm) {
  TdcFetchRoomsResponse told{.NumOfMembers = {0}, .NumOfTime = {0}};
  for (int32_t room = 1; room <= kRooms; ++room) {
    told.NumOfMembers.push_back(MembersOf(realm, room));
    told.NumOfTime.push_back(StartOf(room, realm.Clock()));
  }
  return told;
}

void Join(const Realm& realm, Player& player, int32_t room) {
  const int64_t start = StartOf(room, realm.Clock());
  TileBattle& own = player.Battle->Tdc;
  own.RoomId = room;
  own.ViewOnly = false;
  own.Time = {start, start + kWar};
  own.Heroes.clear();
}

// --- The war of a room ---

std::map<int32_t, War>& War::All() {
  static std::map<int32_t, War> wars;
  return wars;
}

War& War::Of(Realm& realm, int32_t room) {
  constexpr int64_t kEarly = 300;
  const int64_t start = StartOf(room, realm.Clock());
  Turn::Require(start - kEarly <= realm.Clock(), "Bãi chiến này chưa mở.");
  War& war = All()[room];
  if (war.map.StartAt != start) {
    Turn::Require(realm.Clock() < start + kWar, "Trận Thanh Đàm này vừa xong.");
    war.Open(realm, room, start);
    war.CatchUp(realm);
    war.Step(realm, start);
  }
  war.now_ = realm.Clock();
  return war;
}

void War::EndLate(Realm& realm, const Person& person) {
  const TileBattle& own = person.player.Battle->Tdc;
  const auto open = All().find(own.RoomId);
  if (open != All().end() && open->second.map.StartAt == own.Time[0]) return;  // it ends by itself
  War war;
  war.Open(realm, own.RoomId, own.Time[0]);
  war.PlayUnseen(realm, war.map.StopAt);
  war.Enlist(person);
  war.End(realm);
}

const std::vector<GMember>& War::LastRanking(Realm& realm, int32_t team) {
  constexpr int64_t kRemembered = 12 * 3600;
  const int64_t now = realm.Clock();
  if (realm.last_tile_war < now - kRemembered || realm.last_tile_war > now) {
    const int64_t start = (now - kWar) / kEvery * kEvery;
    War war;
    war.Open(realm, static_cast<int32_t>(start / kEvery % kRooms) + 1, start);
    war.PlayUnseen(realm, war.map.StopAt);
    war.Remember(realm);
  }
  return realm.tile_war_rankings[team];
}

void War::PlayUnseen(Realm& realm, int64_t until) {
  unseen_ = true;
  for (; now_ < until; now_ += kStep) Live(realm, now_);
  unseen_ = false;
}

// What has passed before somebody came. Of the last minute he can see the fights again.
void War::CatchUp(Realm& realm) {
  constexpr int64_t kTold = 60;
  const int64_t now = realm.Clock();
  PlayUnseen(realm, now - kTold);
  map.Logs.clear();
  scripts.clear();
  for (; now_ < now; now_ += kStep) Live(realm, now_);
}

void War::Remember(Realm& realm) const {
  realm.last_tile_war = map.StartAt;
  for (const int32_t team : {kTeamA, kTeamB}) realm.tile_war_rankings[team] = Ranking(team);
}

Person* War::PlayerOf(Realm& realm, const Fighter& fighter) {
  Person* person = realm.Find(fmt::to_string(fighter.id));
  return person != nullptr && !person->session.empty() ? person : nullptr;
}

Person* War::Onlooker(Realm& realm, const Fighter& fighter) const {
  Person* person = PlayerOf(realm, fighter);
  const bool looks = person != nullptr && watchers.contains(person->id) && realm.IsHere(*person);
  return looks ? person : nullptr;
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
  const Player& player = person.player;
  if (Fighter* there = Find(id)) {
    there->power = player.Battle->Tdc.Power;
    return *there;
  }
  const int32_t team = player.Communication->GuildId == map.TeamBId ? kTeamB : kTeamA;
  Fighter& fighter = fighters.emplace_back(Fighter{.id = id,
                                                   .name = player.Index->UserName,
                                                   .team = team,
                                                   .title = 2,
                                                   .warlord = player.Index->Warlord,
                                                   .power = player.Battle->Tdc.Power,
                                                   .tile = BaseOf(team)});
  // He was here before the realm itself was away: his merit is his, and his guild's.
  const TileBattle& before = player.Battle->Tdc;
  if (before.PeakCongHuan > 0) {
    Earn(fighter, before.PeakCongHuan);
    fighter.merit = before.CongHuan;
    fighter.strong = before.Strong;
  }
  return fighter;
}

void War::Share(Realm& realm) {
  Draw();
  ++map.DataVersion;
  const TdcGetMapResponse changes{.Map = Blob(shared_, map)};
  for (const std::string& id : watchers) realm.Push(push::kTileWarMap, changes, realm.Find(id));
  shared_ = map;
  for (const Fighter& fighter : fighters) {
    if (Person* person = PlayerOf(realm, fighter)) {
      ShowSelf(person->player.Battle->Tdc, fighter);
    }
  }
}

TdcGetMapResponse War::ShowTo(const std::string& person) {
  for (auto& [room, war] : All()) war.watchers.erase(person);
  watchers.insert(person);
  Draw();
  return {.Map = BlobAgain(map)};
}

void War::Leave(const std::string& person) {
  for (auto& [room, war] : All()) {
    if (war.now_ + 2 * kStep >= war.map.StopAt || war.watchers.erase(person) == 0) continue;
    if (Fighter* own = war.Find(std::stoi(person))) own->left_with = own->peak;
  }
}

void War::Forget(const std::string& person) {
  for (auto& [room, war] : All()) {
    std::erase_if(war.fighters,
                  [id = std::stoi(person)](const Fighter& one) { return one.id == id; });
    war.watchers.erase(person);
  }
}

void War::Tell(Realm& realm, const std::string& text) const {
  for (const std::string& id : watchers) {
    realm.Push(push::kTileWarNews, {.Msg = text}, realm.Find(id));
  }
}

// What he hasn't been told since he came back.
static std::string EarnedAway(Fighter& fighter) {
  const int32_t before = std::exchange(fighter.left_with, -1);
  if (before < 0 || fighter.peak <= before) return "";
  return fmt::format("Lúc ngài vắng, quân ngài lập {} chiến công.", Grouped(fighter.peak - before));
}

void War::TellOfDefeat(Realm& realm, int32_t id) {
  Fighter* fighter = Find(id);
  if (fighter == nullptr || fighter->defeat.empty()) return;
  Person* person = Onlooker(realm, *fighter);
  if (person == nullptr) {  // he has left, and hears where he is now; what to do, when he is back
    const Person* away = PlayerOf(realm, *fighter);
    const std::string told = fmt::format("Trận Thanh Đàm: {}.", fighter->defeat);
    if (away == nullptr) return;
    return realm.Push(push::kAnnouncement, SystemMsgResponse{.Msg = told, .Count = 1}, away);
  }
  const char* then = fighter->lock_to < now_ ? "Quân đã gom lại ở trại, từ đó ngài đi tiếp."
                                             : "Quân về trại, gom lại xong thì từ đó đi tiếp.";
  const std::string earned = EarnedAway(*fighter);  // a second message would hide this one
  realm.Push(push::kTileWarNews, {.Msg = fighter->defeat + ". " + (earned.empty() ? then : earned)},
             person);
}

void War::TellOfMerit(Realm& realm, int32_t id) {
  Fighter* fighter = Find(id);
  const Person* person = fighter == nullptr ? nullptr : Onlooker(realm, *fighter);
  if (person == nullptr) return;
  const std::string earned = EarnedAway(*fighter);
  if (!earned.empty()) realm.Push(push::kTileWarNews, {.Msg = earned}, person);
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

// The guild of who has registered, if he has one, against another.
void War::Open(Realm& realm, int32_t room, int64_t start) {
  constexpr int32_t kFirstGuilds = 8, kLastTitle = 5;
  *this = {};
  now_ = start;
  random_.seed(static_cast<uint32_t>(start / kEvery));
  const auto one_of_the_first = [&] {
    const int32_t rank = 1 + Chance(random_, kFirstGuilds);
    const auto found = std::ranges::find_if(
        Guilds(realm), [rank](const auto& entry) { return entry.second.Rank == rank; });
    return found == realm.guilds.end() ? realm.guilds.begin()->first : found->first;
  };
  int32_t own = one_of_the_first(), other = own;
  for (const auto& [id, person] : realm.people) {
    const TileBattle& state = person.player.Battle->Tdc;
    const int32_t guild = person.player.Communication->GuildId;
    if (state.RoomId == room && !state.Time.empty() && state.Time[0] == start && guild > 0) {
      own = other = guild;
    }
  }
  while (other == own) other = one_of_the_first();
  map = {.TeamAId = own,
         .TeamBId = other,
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
  // Both sides call as many, and leave enough of theirs at home for the other war. Who has nobody
  // left, as that has begun, meets one enemy and no crowd.
  constexpr int32_t kLeft = 3;
  const std::set<int32_t> busy = castle_war::War::Of(realm).Fighting(start, start + kWar);
  int32_t side = SideOf(start);
  for (const int32_t team : {kTeamA, kTeamB}) {
    const auto come = [&](const std::set<int32_t>& elsewhere) {
      constexpr int32_t kAll = 1000;
      return static_cast<int32_t>(
          std::ssize(Volunteers(realm, GuildOf(team), kAll, random_, elsewhere)));
    };
    const int32_t here = come({});
    side = std::min({side, here - std::min(kLeft, here / 2), std::max(1, come(busy))});
  }
  for (const int32_t team : {kTeamA, kTeamB}) {
    int32_t place = 0;
    for (const GMember& member : Volunteers(realm, GuildOf(team), side, random_, busy)) {
      fighters.push_back({.id = std::stoi(member.UserId),
                          .name = member.UserName,
                          .team = team,
                          .title = std::min(1 + place * 2 / 3, kLastTitle),
                          .warlord = member.Warlord,
                          .power = member.Power,
                          .tile = BaseOf(team)});
      ++place;
    }
  }
}

std::set<int32_t> War::Fighting(int64_t from, int64_t to) {
  std::set<int32_t> fighting;
  for (const auto& [room, war] : All()) {
    if (war.map.StartAt >= to || war.map.StopAt <= from) continue;
    for (const Fighter& fighter : war.fighters) fighting.insert(fighter.id);
  }
  return fighting;
}

void War::Step(Realm& realm, int64_t of) {
  realm.After(kStep, [this, &realm, of] {
    if (map.StartAt != of) return;  // another war has begun here
    now_ = realm.Clock();
    const int64_t now = now_;
    if (now >= map.StopAt) return End(realm);
    if (now >= map.StartAt) Live(realm, now);
    Share(realm);
    Step(realm, of);
  });
}

void War::Live(Realm& realm, int64_t now) {
  for (const int32_t team : {kTeamA, kTeamB}) {
    std::vector<Fighter*> ready;
    for (Fighter& fighter : fighters) {
      const bool plays = PlayerOf(realm, fighter) != nullptr;
      if (!plays && fighter.team == team && fighter.lock_to < now && !IsNeededHere(fighter)) {
        ready.push_back(&fighter);
      }
    }
    if (ready.empty()) continue;
    const auto called =
        std::ranges::find_if(ready, [](const Fighter* fighter) { return fighter->called_to >= 0; });
    Fighter& mover =
        called != ready.end()
            ? **called
            : *ready[static_cast<size_t>(Chance(random_, static_cast<int32_t>(ready.size())))];
    if (TileGrid::IsWithinStep(mover.tile, mover.called_to)) mover.called_to = -1;
    if (const int32_t tile = Choose(mover); tile >= 0) Go(realm, mover, tile);
  }
  if (++steps_ % 10 == 0) PayHolders();
  for (auto& [tile, strong] : boss_strong) {
    if (strong > 0 || map.BriefTiles[tile].BossReturnAt > now) continue;
    strong = kFresh;
    guards_left.erase(tile);
  }
  constexpr int64_t kFever = 300;
  if (now >= map.StopAt - kFever && now < map.StopAt - kFever + kStep) {
    Tell(realm, "Chỉ còn năm phút!");
  }
}

int32_t Steps(int32_t from, int32_t to) {
  constexpr int32_t kColumns = TileGrid::kColumns;
  return std::max(std::abs(from % kColumns - to % kColumns),
                  std::abs(from / kColumns - to / kColumns));
}

bool War::IsOrderedTo(int32_t tile, int32_t team) const {
  const TileBrief& brief = map.BriefTiles.at(tile);
  return (team == kTeamA ? brief.MissionA : brief.MissionB) != 0;
}

// Who alone stands where his leaders want somebody stays, and while enemies are near also who alone
// holds what brings merit.
bool War::IsNeededHere(const Fighter& fighter) {
  if (On(fighter.tile, fighter.team).size() > 1) return false;
  if (IsOrderedTo(fighter.tile, fighter.team)) return true;
  if (!BringsMerit(fighter.tile)) return false;
  return std::ranges::any_of(fighters, [&fighter](const Fighter& other) {
    return other.team != fighter.team && TileGrid::IsWithinStep(other.tile, fighter.tile);
  });
}

// Whoever has half beaten a boss himself may finish it, if he still stands beside it and doesn't
// wait long.
bool War::IsLeftToPlayer(int32_t boss) const {
  constexpr int64_t kHesitates = 20;
  return std::ranges::any_of(fighters, [&](const Fighter& fighter) {
    return fighter.tired == boss && TileGrid::IsWithinStep(fighter.tile, boss) &&
           now_ <= fighter.lock_to + kHesitates;
  });
}

// Nobody falls upon a player who may still be looking at his victory.
bool War::IsSpared(int32_t tile) const {
  constexpr int64_t kLooks = 20;
  return std::ranges::any_of(fighters, [&](const Fighter& fighter) {
    return fighter.tile == tile && fighter.won_at > 0 && now_ <= fighter.won_at + kLooks;
  });
}

int32_t War::Choose(const Fighter& fighter) {
  constexpr int32_t kOrder = 20;  // counts more than all else
  const int32_t way = fighter.team == kTeamA ? 1 : -1;
  int32_t best = -1, worth = -100;
  for (int32_t columns = -1; columns <= 1; ++columns) {
    for (int32_t rows = -1; rows <= 1; ++rows) {
      const int32_t tile = TileGrid::Beside(fighter.tile, columns, rows);
      if (tile == fighter.tile || !TileGrid::IsValidCellId(tile, true)) continue;
      if (HasBoss(tile) && (boss_strong[tile] <= 0 || IsLeftToPlayer(tile))) continue;
      const bool own = map.BriefTiles[tile].Owner == fighter.team;
      if (!own && IsSpared(tile)) continue;
      const bool ordered = IsOrderedTo(tile, fighter.team) && On(tile, fighter.team).empty();
      const bool nears = fighter.called_to >= 0 &&
                         Steps(tile, fighter.called_to) < Steps(fighter.tile, fighter.called_to);
      const int32_t value = way * (columns + rows) + (own ? -2 : 2) + Chance(random_, 4) +
                            (ordered || nears ? kOrder : 0);
      if (value > worth) {
        worth = value;
        best = tile;
      }
    }
  }
  return best;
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
  Remember(realm);
  map.StopAt = map.StartAt;  // also for clients whose clock is behind
  Share(realm);
  const bool drawn = map.TeamACongHuan == map.TeamBCongHuan;  // then nobody has lost
  const bool a_wins = map.TeamACongHuan > map.TeamBCongHuan;
  for (const Fighter& fighter : fighters) {
    Person* person = PlayerOf(realm, fighter);
    if (person == nullptr) continue;
    TdcFinishedResponse result{.IsWin = drawn || a_wins == (fighter.team == kTeamA)};
    FillPrize(result.Reward, person->player, result.IsWin, fighter.peak);
    Give(person->player, result.Reward);
    for (const auto& [reward, times] : fighter.spoils) Fill(result.Reward, reward, times);
    if (realm.IsHere(*person)) {
      realm.ShowChanges();  // his client tells which stores the reward has filled
      realm.Push(push::kTileWarOver, result, person);
    }
    Gift all = result.Reward;  // with what he has seen before
    for (const auto& [reward, times] : fighter.felled) Fill(all, reward, times);
    person->player.Battle->Tdc.RoomId = 0;
    person->player.Battle->Tdc.Time.clear();
    const bool a = fighter.team == kTeamA;
    const auto before = std::ranges::count_if(fighters, [&](const Fighter& other) {
      const auto rank = [](const Fighter& one) {  // as its list has them
        return std::tuple(-one.peak, one.earned_at, one.title);
      };
      return other.team == fighter.team && rank(other) < rank(fighter);
    });
    Herald(realm, *person,
           {.sender = "Trận Thanh Đàm",
            .title = drawn          ? "Hòa trận Thanh Đàm"
                     : result.IsWin ? "Thắng trận Thanh Đàm"
                                    : "Thua trận Thanh Đàm",
            .news = fmt::format("Trận Thanh Đàm: quân ngài {} chiến công, quân địch {}.",
                                Grouped(a ? map.TeamACongHuan : map.TeamBCongHuan),
                                Grouped(a ? map.TeamBCongHuan : map.TeamACongHuan)),
            .more = fmt::format("Ngài lập {} chiến công, đứng thứ {} bên mình.",
                                Grouped(fighter.peak), before + 1) +
                    Brought(all)});
  }
  watchers.clear();
  map.StartAt = 0;
}

}  // namespace realm::tile_war
