#include "realm/server/tile_war.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "data/rules/rewards.h"
#include "realm/messages/chat.h"
#include "realm/messages/tile_war.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/castle_war.h"
#include "realm/server/things.h"
#include "tables/guild.h"
#include "tables/rules.h"
#include "wars/thanhdam/tile_grid.h"

namespace realm::tile_war {
namespace {

constexpr int32_t kHealing = 45;   // seconds
constexpr int32_t kVictory = 500;  // what it takes of a boss's strength
constexpr int64_t kFever = 300;
enum Kind { BigBoss = 4, SmallBoss = 5, FirstSpecial = 6, LastSpecial = 8 };

const tables::TileInfo& Info(int32_t tile) {
  return RowOf<tables::TileInfo>(tile);
}
bool HasBoss(int32_t tile) {
  return Info(tile).Type == BigBoss || Info(tile).Type == SmallBoss;
}
std::string BossOf(int32_t tile) {
  return realm::NameOf(RowOf<tables::TileTypeInfo>(Info(tile).Type).Name);
}
// Nobody is thrown back by a victory.
void Tire(Fighter& winner, int32_t by) {
  constexpr int32_t kLeast = 100;
  winner.strong = std::max(std::min(winner.strong, kLeast), winner.strong - by);
}
// The great elephant doesn't come alone: two troops ride on elephants.
void Mount(Side& side) {
  constexpr int32_t kElephants = 4;
  const auto unit = [](int32_t kind) { return RowOf<tables::SoldierInfo>(kind).Unit; };
  for (const int32_t role : {0, 1}) {
    const auto found = side.army.find(role);
    if (found == side.army.end()) continue;
    Troop& troop = found->second;
    troop.DeployedSoldiers =
        std::max(1, troop.DeployedSoldiers * unit(troop.SoldierType) / unit(kElephants));
    troop.SoldierType = kElephants;
  }
}

}  // namespace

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
  const std::string defeat = std::exchange(fighter->defeat, {});
  const char* then = fighter->lock_to < now_ ? ". Quân đã gom lại ở trại, từ đó ngài đi tiếp."
                                             : ". Quân về trại, gom lại xong thì từ đó đi tiếp.";
  realm.Push(push::kTileWarNews, {.Msg = defeat + then}, person);
}

void War::TellOfMerit(Realm& realm, int32_t id) {
  Fighter* fighter = Find(id);
  const Person* person = fighter == nullptr ? nullptr : Onlooker(realm, *fighter);
  if (person == nullptr) return;
  const int32_t before = std::exchange(fighter->left_with, -1);
  if (before < 0 || fighter->peak <= before) return;
  realm.Push(push::kTileWarNews,
             {.Msg = fmt::format("Lúc ngài vắng, quân ngài lập {} chiến công.",
                                 Grouped(fighter->peak - before))},
             person);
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
  const int32_t before = fighter.merit;
  std::optional<FightingScript> script = Enter(realm, fighter, tile);
  if (!script) return script;
  // With what the tile has brought, or its boss.
  TileBattleLog& line = map.Logs[logs_];
  line.AttCongHuan = fighter.merit - before;
  Fill(script->Reward, std::array{reward::kResource, resource::kMerit, line.AttCongHuan});
  scripts[line.AttackScriptId].Reward = script->Reward;
  return script;
}

std::optional<FightingScript> War::Enter(Realm& realm, Fighter& fighter, int32_t tile) {
  TileBrief& target = map.BriefTiles[tile];
  const int32_t enemy = 3 - fighter.team;
  const int64_t now = now_;
  // An order that comes to nothing costs no time.
  Turn::Require(!HasBoss(tile) || boss_strong[tile] > 0,
                fmt::format("Tướng giữ ô này đã bị hạ, còn {} giây nữa mới trở lại.",
                            std::max<int64_t>(1, target.BossReturnAt - now)));
  fighter.last = Moved;
  fighter.defeat.clear();
  fighter.ForgetBlows();
  fighter.won_at = 0;
  fighter.tired = -1;
  fighter.lock_to = now + Info(tile).Delay;
  if (HasBoss(tile)) return StrikeBoss(realm, fighter, tile);
  if (target.Owner == 0 && target.NumOfWarrior > 0) {
    FightingScript script = Fight(realm, fighter, nullptr, tile);
    if (script.IsAttackerWin && --target.NumOfWarrior == 0) Take(realm, fighter, tile);
    if (script.IsAttackerWin) TellOfOthers(realm, fighter, tile, target.NumOfWarrior);
    return script;
  }
  const std::vector<Fighter*> defenders = On(tile, enemy);
  if (target.Owner != enemy || defenders.empty()) {
    Take(realm, fighter, tile);
    return std::nullopt;
  }
  FightingScript script = Fight(realm, fighter, defenders.front(), tile);
  if (script.IsAttackerWin && defenders.size() == 1) Take(realm, fighter, tile);
  if (script.IsAttackerWin) TellOfOthers(realm, fighter, tile, std::ssize(defenders) - 1);
  return script;
}

void War::Earn(Fighter& fighter, int32_t merit) {
  fighter.merit += merit;
  fighter.peak += merit;
  fighter.earned_at = now_;
  (fighter.team == kTeamA ? map.TeamACongHuan : map.TeamBCongHuan) += merit;
}

bool War::Weaken(Realm& realm, Fighter& fighter, int32_t by, const std::string& enemy,
                 int32_t tile) {
  fighter.strong -= by;
  if (fighter.strong > 0) return true;
  fighter.strong = kFresh;
  fighter.tile = BaseOf(fighter.team);
  fighter.last = Defeated;
  fighter.died_at = now_;
  fighter.lock_to = now_ + kHealing;
  // He may still look at his victory.
  constexpr int64_t kJustWon = 30;
  const bool just_won = fighter.won_at > 0 && now_ - fighter.won_at <= kJustWon;
  const std::string place = PlaceOf(tile);
  fighter.defeat =
      just_won ? fmt::format("Vừa thắng xong, quân ngài bị {} đánh tan ở ô {}", enemy, place)
               : fmt::format("{} đánh tan quân ngài ở ô {}", enemy, place);
  fighter.blows = {};
  if (PlayerOf(realm, fighter) == nullptr) return false;
  // Once his client shows the battle: it keeps the news until that is over.
  realm.After(
      1, [&realm, room = map.Id, id = fighter.id] { Of(realm, room).TellOfDefeat(realm, id); });
  return false;
}

static std::string CostOf(int32_t lost) {
  return lost > 0 ? fmt::format("Mất {} sinh lực.", Grouped(lost))
                  : "Trận ấy ngài không mất sinh lực.";
}

// Who was attacked, or poisoned, and still stands. He is told at once: while he watches a battle
// his client keeps it for him.
void War::TellOfBlow(Realm& realm, Fighter& defender, int32_t lost,
                     const std::string& enemy) const {
  if (PlayerOf(realm, defender) == nullptr) return;
  Fighter::Blows& blows = defender.blows;
  std::erase(blows.by, enemy);
  blows.by.push_back(enemy);
  blows.lost += lost;
  ++blows.times;
  blows.told = false;
  realm.After(
      0, [&realm, room = map.Id, id = defender.id] { Of(realm, room).TellOfBlows(realm, id); });
}

// All since he last did something himself: it begins alike, and takes the place of what he was told
// before, which he may not have read. What he has lost stays true, whenever he reads it.
void War::TellOfBlows(Realm& realm, int32_t id) {
  constexpr size_t kNamed = 2;
  Fighter* struck = Find(id);
  if (struck == nullptr || struck->blows.by.empty() || struck->blows.told) return;
  Person* person = Onlooker(realm, *struck);
  if (person == nullptr) return;
  Fighter::Blows& blows = struck->blows;
  blows.told = true;
  const std::string who =
      blows.by.size() > kNamed
          ? fmt::format("{} và {} đội nữa", blows.by.back(), blows.by.size() - 1)
          : fmt::format("{}", fmt::join(blows.by, ", "));
  std::string cost =
      blows.lost > 0 ? fmt::format("mất {} sinh lực", Grouped(blows.lost)) : "không mất sinh lực";
  // He may have read of the first already.
  if (blows.times > std::ssize(blows.by)) cost += fmt::format(" cả {} lần", blows.times);
  realm.ShowChanges();
  realm.Push(push::kTileWarNews,
             {.Msg = fmt::format("Địch đánh quân ngài ở ô {}: {}, địch là {}.",
                                 PlaceOf(struck->tile), cost, who)},
             person);
}

// After a fight of his own.
void War::TellSoon(Realm& realm, const Fighter& fighter, const std::string& news) {
  Person* person = PlayerOf(realm, fighter);
  if (person == nullptr) return;
  realm.After(1, [&realm, news, person] { realm.Push(push::kTileWarNews, {.Msg = news}, person); });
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
    if (strong <= 0 && map.BriefTiles[tile].BossReturnAt <= now) strong = kFresh;
  }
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

void War::PayHolders() {
  for (Fighter& fighter : fighters) {
    if (BringsMerit(fighter.tile)) Earn(fighter, Info(fighter.tile).Profit);
  }
}

void War::Take(Realm& realm, Fighter& fighter, int32_t tile) {
  TileBrief& target = map.BriefTiles[tile];
  fighter.tile = tile;
  if (target.Owner == fighter.team) return;
  target.Owner = fighter.team;
  Earn(fighter, 5);
  if (!BringsMerit(tile)) return;
  Tell(realm, fmt::format("{} chiếm ô {}!", fighter.name, PlaceOf(tile)));
}

Side War::ArmyOf(Realm& realm, const Fighter& fighter) const {
  Side side =
      realm::ArmyOf(realm, fmt::to_string(fighter.id),
                    [](const Battle& battle) -> const auto& { return battle.Tdc.ForceInCombat; });
  Thin(side, fighter.strong);
  // Towers strengthen their side while it holds them: as many men as were drawn up, but tougher.
  int32_t more = 0;
  for (const auto& [tile, brief] : map.BriefTiles) {
    if (brief.Owner != fighter.team) continue;
    more += fighter.team == kTeamA ? Info(tile).BonusHpA : Info(tile).BonusHpB;
  }
  for (auto& [role, troop] : side.army) troop.SoldierHp += more;
  return side;
}

Side War::Guards(int32_t tile) {
  Side side = Guest(71 - 2 * Info(tile).Level);
  side.who.UserId.clear();  // nobody's troops can't be written to
  side.who.UserName = HasBoss(tile) ? BossOf(tile) : "Quân giữ ô";
  if (Info(tile).Type == BigBoss) Mount(side);
  Thin(side, HasBoss(tile) ? boss_strong.at(tile) : 250 + 50 * Info(tile).Level);
  return side;
}

FightingScript War::Fight(Realm& realm, Fighter& attacker, Fighter* defender, int32_t tile) {
  constexpr size_t kKept = 120;
  constexpr int32_t kGuards = 8000;  // what they are worth
  constexpr int32_t kNobodys = 7;    // the title of troops on neither side
  const Side other = defender ? ArmyOf(realm, *defender) : Guards(tile);
  TileBattleLog& line = defender
                            ? Note(attacker, tile, other.who.UserName, defender->title)
                            : Note(attacker, tile, other.who.UserName + " trung lập", kNobodys);
  const int32_t id = map.Id * 100000 + line.Id * 2;
  FightingScript script;
  if (unseen_) {
    script.IsAttackerWin = Prevails(random_, attacker.power * int64_t{attacker.strong},
                                    (defender ? defender->power : kGuards) * int64_t{other.strong});
  } else {
    script = realm::Fight(ArmyOf(realm, attacker), other, id, now_);
  }
  const bool won = script.IsAttackerWin;
  line.AttackScriptId = id;
  line.DefendScriptId = id + 1;
  line.AttackText = won ? 1 : 2;
  line.DefendText = won ? 4 : 3;
  line.AttCongHuan = won ? 20 : 5;
  line.DefCongHuan = defender == nullptr ? 0 : won ? 5 : 15;  // nobody's troops earn nothing
  scripts[id] = script;
  FightingScript seen = script;
  seen.IsAttacker = false;
  if (defender) {
    Fill(seen.Reward, std::array{reward::kResource, resource::kMerit, line.DefCongHuan});
  }
  scripts[id + 1] = std::move(seen);
  while (scripts.size() > kKept) scripts.erase(scripts.begin());
  while (map.Logs.size() > kKept / 2) map.Logs.erase(map.Logs.begin());

  // Of a fight that nobody sees only the outcome is known, and what it usually costs.
  const auto loss = [&](const Fighter& fighter, const std::map<int32_t, Troop>& army, int usual) {
    return unseen_ ? usual : fighter.strong - StrongAfter(army, fighter.strong);
  };
  Earn(attacker, line.AttCongHuan);
  attacker.last = Fought;
  const int32_t before = attacker.strong;
  const std::string& enemy = other.who.UserName;
  if (won) {
    if (PlayerOf(realm, attacker) != nullptr) attacker.won_at = now_;
    Tire(attacker, loss(attacker, script.AttackerArmy, 120));
    TellSoon(realm, attacker, "Quân ngài thắng trận. " + CostOf(before - attacker.strong));
  } else if (Weaken(realm, attacker, loss(attacker, script.AttackerArmy, 450), enemy, tile)) {
    TellSoon(realm, attacker,
             fmt::format("{} giữ vững. Quân ngài mất {} sinh lực.", enemy,
                         Grouped(before - attacker.strong)));
  }
  if (defender == nullptr) return script;
  Earn(*defender, line.DefCongHuan);
  if (won) {
    GiveBackItems(realm, *defender, attacker);
    Weaken(realm, *defender, kFresh, attacker.name, tile);
  } else {
    const int32_t stood = defender->strong;
    Tire(*defender, loss(*defender, script.DefenderArmy, 150));
    TellOfBlow(realm, *defender, stood - defender->strong, attacker.name);
  }
  return script;
}

// Whatever was used on him just before somebody else beat him has come too late.
void War::GiveBackItems(Realm& realm, Fighter& beaten, const Fighter& by) {
  for (const UsedItem& used : std::exchange(beaten.used, {})) {
    Person* giver = realm.Find(fmt::to_string(used.by));
    if (giver == nullptr || used.by == by.id || used.at + kStep < now_) continue;
    TileBattle& own = giver->player.Battle->Tdc;
    own.UseItemsDelay[used.item] = 0;
    const std::string news = GiveBack(own, used.item, used.by == beaten.id ? "ngài" : beaten.name);
    realm.Push(push::kTileWarNews, {.Msg = news}, giver);
  }
}

// Of a boss, for who has felled him or for another of his side.
static std::vector<std::span<const int32_t>> SpoilsOf(int32_t tile, bool winner) {
  const int32_t type = Info(tile).Type == BigBoss ? 1 : 3;
  std::vector<std::span<const int32_t>> spoils;
  for (const tables::TDCBossRewardInfo& row : tables::TDCBossRewardInfo::mapInfo) {
    if (row.Type == type + 1 || (winner && row.Type == type))
      spoils.emplace_back(row.Reward.begin(), row.Reward.size());
  }
  return spoils;
}

std::optional<FightingScript> War::StrikeBoss(Realm& realm, Fighter& fighter, int32_t tile) {
  constexpr int32_t kAway = 90;
  FightingScript script = Fight(realm, fighter, nullptr, tile);
  int32_t& left = boss_strong[tile];
  // Who loses may tire him, but doesn't fell him.
  left = script.IsAttackerWin ? left - kVictory : std::max(1, left - kVictory / 2);
  if (left > 0) {
    TellOfBoss(realm, fighter, tile);
    return script;
  }
  map.BriefTiles[tile].BossReturnAt = static_cast<int32_t>(now_) + kAway;
  Earn(fighter, 60);
  Gift share;
  for (const auto& reward : SpoilsOf(tile, false)) Fill(share, reward);
  const std::string his_share = fmt::format("phần ngài: {}.", GoodsOf(share));
  for (const std::string& id : watchers) {
    const Fighter* seen_by = Find(std::stoi(id));
    if (seen_by == &fighter) continue;  // he has yet to watch the battle, and gets his gifts then
    const std::string whose = seen_by == nullptr              ? "cả phe có quà!"
                              : seen_by->team != fighter.team ? "phe địch có quà!"
                                                              : his_share;
    if (seen_by != nullptr && seen_by->tired == tile) {
      TellSoon(realm, *seen_by,
               fmt::format("{} ô {}: {} hạ được sau trận của ngài, {}", BossOf(tile), PlaceOf(tile),
                           fighter.name, whose));
      continue;
    }
    realm.Push(
        push::kTileWarNews,
        {.Msg = fmt::format("{} hạ được tướng giữ ô {}, {}", fighter.name, PlaceOf(tile), whose)},
        realm.Find(id));
  }
  for (Fighter& one : fighters) {  // the next one there is fresh
    if (one.tired == tile) one.tired = -1;
  }
  Reward(realm, fighter, tile);
  return script;
}

void War::TellOfOthers(Realm& realm, const Fighter& winner, int32_t tile, int64_t left) {
  if (left == 0) return;
  TellSoon(realm, winner,
           fmt::format("Sau trận của ngài, ô {} còn {} đội địch: thắng hết mới chiếm được.",
                       PlaceOf(tile), left));
}

// What is said of the same boss later begins alike, and takes its place.
void War::TellOfBoss(Realm& realm, Fighter& fighter, int32_t tile) {
  const int32_t left = boss_strong[tile];
  if (PlayerOf(realm, fighter) != nullptr) fighter.tired = tile;
  TellSoon(realm, fighter,
           fmt::format("{} ô {}: còn {} sức sau trận của ngài, thắng thêm {} trận nữa là hạ được.",
                       BossOf(tile), PlaceOf(tile), left, (left + kVictory - 1) / kVictory));
}

// A gift for who has felled a boss, another for each of his guild: rows of two types. The others
// may be anywhere by now: they find it in their bags, and see it when the war is over.
void War::Reward(Realm& realm, const Fighter& winner, int32_t tile) {
  for (Fighter& fighter : fighters) {
    Person* person = PlayerOf(realm, fighter);
    if (person == nullptr || fighter.team != winner.team) continue;
    const bool own = &fighter == &winner;
    TdcBossRewardResponse won;
    won.Reward.Title = fmt::format("Thanh Đàm: hạ {}", BossOf(tile));
    for (const auto& reward : SpoilsOf(tile, own)) {
      Fill(won.Reward, reward);
      if (!own) ++fighter.spoils[{reward.begin(), reward.end()}];
    }
    Give(person->player, won.Reward);
    if (!own) continue;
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
                    Brought(result.Reward)});
  }
  watchers.clear();
  map.StartAt = 0;
}

}  // namespace realm::tile_war
