#include "realm/server/castle_war.h"

#include <algorithm>
#include <array>

#include "data/rules/heroes.h"
#include "data/rules/rewards.h"
#include "realm/messages/chat.h"
#include "realm/messages/coloa_war.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/coloa_war.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/tile_war.h"

namespace realm::castle_war {

constexpr int32_t kStep = 3, kRest = 25, kBlockade = 30, kWar = 8 * 60;  // seconds
constexpr int64_t kEvery = 20 * 60, kCloses = 2 * 60;                    // one war after the other
constexpr int32_t kMostOfDay = 12;                                       // attacks of a guild
constexpr int32_t kCastle = 4000, kDefendersBonus = 20;

enum Status { GoesOut = 1, WinsCell, HitsCastle, WinsAndHitsCastle, Loses, Walks, Attacks };

// All have learnt to storm walls, some of them better: on the whole as much as walls help who
// defends. Like the defenders' it is a part of their men, in percent.
static int32_t AttackersBonus(int32_t guild) {
  return 10 + 10 * (guild % 3);
}

static int32_t Next(int32_t cell, int32_t side) {
  return cell + (side == kAttackers ? 1 : -1);
}
// The last cell of a lane that a side can reach.
static int32_t LastOf(int32_t lane, int32_t side) {
  return lane * kLane + (side == kAttackers ? kLane - 2 : 1);
}
static const char* RoadOf(int32_t cell) {
  return kRoads[static_cast<size_t>(cell / kLane)];
}

constexpr int32_t kNumbers = 100'000;  // then they begin anew

static int32_t IdOf(int64_t start) {
  return static_cast<int32_t>(start / kEvery % kNumbers) + 1;  // 0 is none
}

static void ForgetEarlierDays(Guild& guild, int64_t start) {
  constexpr int64_t kDay = 86400;
  const int64_t today = (start + kDay - NextMidnight(start)) / kEvery;
  std::erase_if(guild.DailyColoaRegisterRooms, [start, today](int32_t id) {
    return (IdOf(start) - id + kNumbers) % kNumbers > today;
  });
}

static int32_t RegisteredToday(const Guild& guild) {
  return static_cast<int32_t>(std::ssize(guild.DailyColoaRegisterRooms));
}

// Whether anybody of a guild has the level for it.
static bool CanFight(const Guild& guild) {
  return std::ranges::any_of(guild.Members, [](const auto& entry) {
    return DataHelper::GloryLevel(entry.second.Glory) >= kLeastLevel;
  });
}

int64_t NextStart(int64_t now) {
  return (now / kEvery + 1) * kEvery;
}

int64_t TimeTo(int64_t before, int64_t now) {
  return NextStart(now + before) - before - now;
}

int64_t NextEnd(int64_t now) {
  return NextStart(now - kWar) + kWar;
}

War::War(Realm& realm) : realm_(realm) {
  KeepHours();
}

War& War::Of(Realm& realm) {
  static War war(realm);
  if (!war.runs && war.KeepHours()) war.TellLobbies();
  return war;
}

// The next war, once the last one is over. Of those that nobody has seen only the latest is told.
bool War::KeepHours() {
  const int64_t over = (realm_.Clock() - kWar) / kEvery * kEvery;  // it began then
  if (over < starts_ && starts_ <= over + 2 * kEvery) {
    if (session.OwnerGuildId == Holder(realm_)) return false;
    Announce(starts_);  // the castle was given away meanwhile
    return true;
  }
  const bool early = realm_.last_castle_war == IdOf(over + kEvery);  // the castle has fallen
  if (!early && realm_.last_castle_war != IdOf(over)) {
    Announce(over);
    Begin();
    PlayUnseen(session.StartTime[1]);
    Remember();
  }
  Announce(over + (early ? 2 : 1) * kEvery);
  return true;
}

void War::TellLobbies() {
  for (const auto& [id, person] : realm_.people) {
    if (person.session.empty()) continue;
    realm_.Push(push::kCastleWarRegistered, Registration(realm_, person.player), &person);
  }
}

void War::Announce(int64_t start) {
  const int32_t owner = Holder(realm_);
  starts_ = start;
  session = {.Id = IdOf(start), .DataVersion = 1, .HealOfCastle = kCastle, .MaxHp = kCastle};
  session.OwnerGuildId = owner;
  session.OwnerGuildIcon = GuildOf(realm_, owner).Icon;
  session.CreateTime = start - kEvery + kWar;
  session.DefHpBonusDlm = {kDefendersBonus};
  session.RegisterTime = {session.CreateTime, start - kCloses};
  session.StartTime = {start, start + kWar};
  random_.seed(static_cast<uint32_t>(session.Id));
  attackers.clear();
  std::vector<int32_t> others;
  for (auto& [id, guild] : Guilds(realm_)) {
    ForgetEarlierDays(guild, start);
    if (id == owner) continue;
    const bool registered = std::ranges::find(guild.DailyColoaRegisterRooms, session.Id) !=
                            guild.DailyColoaRegisterRooms.end();
    const Person* leader = realm_.Find(guild.President);
    const bool played = leader != nullptr && !leader->session.empty();  // he decides himself
    if (registered) attackers.push_back(id);
    if (!registered && !played && RegisteredToday(guild) < kMostOfDay) others.push_back(id);
  }
  // On the map only their signs tell them apart.
  const auto has_own_sign = [this](int32_t id) {
    const int32_t sign = GuildOf(realm_, id).Icon;
    return sign != session.OwnerGuildIcon && std::ranges::none_of(attackers, [&](int32_t other) {
             return GuildOf(realm_, other).Icon == sign;
           });
  };
  constexpr size_t kSome = 3;
  while (attackers.size() < kSome && !others.empty()) {
    const auto alike = std::ranges::partition(others, has_own_sign);
    const auto distinct = std::ssize(others) - std::ssize(alike);
    const auto among = static_cast<int32_t>(distinct > 0 ? distinct : std::ssize(others));
    const auto one = others.begin() + Chance(random_, among);
    Guild& guild = Guilds(realm_)[*one];
    others.erase(one);
    // Who is too small for it comes only where nobody else does.
    if (!CanFight(guild) && (!attackers.empty() || !others.empty())) continue;
    attackers.push_back(guild.Id);
    guild.DailyColoaRegisterRooms.push_back(session.Id);
  }
  fighters.clear();
  watchers.clear();
  away_.clear();
  message_ = {};
  runs = false;
}

// Whoever has the defenders' bonus.
int32_t War::Holder(Realm& realm) {
  std::map<int32_t, Guild>& guilds = Guilds(realm);
  const auto holder = std::ranges::find_if(
      guilds, [](const auto& entry) { return entry.second.ColoaBonusDefStrong > 0; });
  if (holder != guilds.end()) return holder->first;
  GiveCastle(realm, guilds.begin()->first);
  return guilds.begin()->first;
}

void War::GiveCastle(Realm& realm, int32_t to) {
  for (auto& [id, guild] : Guilds(realm)) {
    guild.ColoaBonusDefStrong = id == to ? kDefendersBonus : 0;
  }
}

int32_t War::SideOf(int32_t guild) const {
  return guild == session.OwnerGuildId ? kDefenders : kAttackers;
}

bool War::TakesPart(int32_t guild) const {
  return guild > 0 &&
         (guild == session.OwnerGuildId || std::ranges::find(attackers, guild) != attackers.end());
}

Fighter* War::Find(int32_t id) {
  const auto found = std::ranges::find(fighters, id, &Fighter::id);
  return found == fighters.end() ? nullptr : &*found;
}

Fighter* War::At(int32_t cell) {
  const auto found = std::ranges::find(fighters, cell, &Fighter::cell);
  return found == fighters.end() ? nullptr : &*found;
}

Person* War::PlayerOf(const Fighter& fighter) const {
  Person* person = realm_.Find(fmt::to_string(fighter.id));
  return person != nullptr && !person->session.empty() ? person : nullptr;
}

void War::Enlist(const Person& person) {
  const int32_t id = std::stoi(person.id);
  if (Fighter* there = Find(id)) {
    there->power = person.player.Battle->Coloa.Power;
    return;
  }
  // What he had earned before the realm itself was away is still his.
  const TileBattle& own = person.player.Battle->Coloa;
  fighters.push_back({.id = id,
                      .name = person.player.Index->UserName,
                      .guild = person.player.Communication->GuildId,
                      .warlord = person.player.Index->Warlord,
                      .power = own.Power,
                      .merit = own.CongHuan,
                      .peak = own.PeakCongHuan});
}

void War::Share() {
  DrawCells();
  ++session.DataVersion;  // a map without a change is none
  message_.Map = Blob(shared_, session);
  shared_ = session;
  for (const std::string& id : watchers) {
    realm_.Push(push::kCastleWarMap, message_, realm_.Find(id));
  }
}

ColoaGetMapResponse War::Whole() {
  // Also what is nothing now, for those who lost their connection on the way.
  CoLoaSession other;
  for (const auto& [id, cell] : session.Cells) {
    other.Cells[id] = {.Id = -1, .CurWarrior = "?", .Owner = -1, .NumOfWarrior = -1, .OwnerId = -1};
  }
  ColoaGetMapResponse all = message_;
  all.Map = Blob(other, session);
  return all;
}

void War::Tell(const Fighter& fighter, const std::string& what, const std::string& to_him) {
  for (const std::string& id : watchers) {
    const bool own = std::stoi(id) == fighter.id;
    const std::string who = own ? "Quân ngài" : "Quân " + fighter.name;
    realm_.Push(push::kCastleWarNews, {.Msg = who + " " + what + (own ? to_him : "")},
                realm_.Find(id));
  }
}

std::string War::AfterRest(const Fighter& fighter) const {
  if (fighter.back_at <= realm_.Clock()) return " Nay đã lại sức: ngài chạm trại sáng để ra.";
  return fighter.back_at < session.StartTime[1]
             ? " Nghỉ xong, ngài chạm trại sáng để ra lại."
             : " Trận sắp hết giờ, nghỉ xong thì không kịp ra nữa.";
}

void War::TellOfDefeat(int32_t id) {
  const Fighter* fighter = Find(id);
  if (fighter == nullptr || fighter->defeat.empty()) return;
  Person* person = PlayerOf(*fighter);
  if (person != nullptr && away_.contains(person->id)) {
    const std::string told = fmt::format("Trận Cổ Loa: {}.", fighter->defeat);
    return realm_.Push(push::kAnnouncement, SystemMsgResponse{.Msg = told, .Count = 1}, person);
  }
  realm_.Push(push::kCastleWarNews, {.Msg = fighter->defeat + "." + AfterRest(*fighter)}, person);
}

void War::TellOfMerit(int32_t id, int32_t before) {
  const Fighter* fighter = Find(id);
  if (fighter == nullptr || fighter->peak <= before) return;
  const std::string place = fighter->cell == kAtHome ? "đã về thành"
                            : IsCamp(fighter->cell)
                                ? "đang chờ trong trại"
                                : fmt::format("đang ở {}", RoadOf(fighter->cell));
  const std::string left = fighter->strong < kFresh && fighter->cell != kAtHome
                               ? fmt::format(", còn {} sinh lực", Grouped(fighter->strong))
                               : "";
  const std::string told = fmt::format("Lúc ngài vắng, quân ngài lập {} chiến công, nay {}{}.",
                                       Grouped(fighter->peak - before), place, left);
  constexpr double kAfterDefeat = 2;  // which outdates what he has heard of his army before
  realm_.After(kAfterDefeat, [this, id, told] {
    if (const Fighter* own = Find(id))
      realm_.Push(push::kCastleWarNews, {.Msg = told}, PlayerOf(*own));
  });
}

void War::TellOfPlace(int32_t id) {
  const Fighter* fighter = Find(id);
  if (fighter == nullptr || !IsCamp(fighter->cell)) return;  // he is out already
  const auto before = std::ranges::count_if(fighters, [&](const Fighter& other) {
    return other.cell == fighter->cell && other.back_at < fighter->back_at;
  });
  // With each move of his side one goes out, if the road before the camp is free.
  int32_t step = session.MoveStep;
  for (auto left = before + 1; left > 0;) {
    if (Mover(++step) == SideOf(fighter->guild)) --left;
  }
  const int64_t wait =
      message_.NextStepAt - realm_.Clock() + int64_t{step - session.MoveStep - 1} * kStep;
  realm_.Push(push::kCastleWarNews,
              {.Msg = fmt::format("Đã vào trại, đứng thứ {}, sớm nhất {} giây nữa xuất trận. Gặp "
                                  "địch, quân đi ngay trước nhường ngài đánh.",
                                  before + 1, std::max<int64_t>(wait, 1))},
              PlayerOf(*fighter));
}

void War::ShowSelves() {
  for (const Fighter& fighter : fighters) {
    Person* person = PlayerOf(fighter);
    if (person == nullptr) continue;
    TileBattle& own = person->player.Battle->Coloa;
    own.Position = fighter.cell;
    const bool rested = fighter.cell == kAtHome && fighter.back_at <= realm_.Clock();
    own.Strong = rested ? kFresh : fighter.strong;
    own.MaxStrong = kFresh;
    own.CongHuan = fighter.merit;
    own.PeakCongHuan = fighter.peak;
    own.LockTo = fighter.cell == kAtHome ? fighter.back_at : 0;
  }
}

void War::Shoot(const Fighter& archer, Fighter& target) {
  constexpr int32_t kWound = 300;
  const int32_t lost = std::min(kWound, target.strong);
  target.strong -= lost;
  const std::string cost =
      target.strong > 0
          ? fmt::format("mất {} sinh lực, còn {}", Grouped(lost), Grouped(target.strong))
          : fmt::format("mất {} sinh lực cuối cùng, tan hàng", Grouped(lost));
  for (const std::string& id : watchers) {
    const int32_t reader = std::stoi(id);
    const std::string whose = reader == archer.id ? "Tên của ngài" : "Tên của " + archer.name;
    const std::string whom = reader == target.id ? "quân ngài" : "quân " + target.name;
    realm_.Push(push::kCastleWarNews, {.Msg = fmt::format("{} trúng {}: {}.", whose, whom, cost)},
                realm_.Find(id));
  }
  if (target.strong > 0) return;
  const std::string road = RoadOf(target.cell);
  Fall(target);
  realm_.After(1, [this] {  // once the arrows have come down
    if (runs) Share();
  });
  if (PlayerOf(target) == nullptr) return;
  target.defeat = fmt::format("Tên của {} làm quân ngài tan ở {}", archer.name, road);
  TellOfDefeat(target.id);
}

void War::TellOfShelter(const Fighter& giver, const Fighter& target, int32_t seconds) {
  for (const std::string& id : watchers) {
    const int32_t reader = std::stoi(id);
    const std::string whose = reader == giver.id ? "Bảo hộ của ngài" : "Bảo hộ của " + giver.name;
    const std::string whom = reader == target.id ? "quân ngài" : "quân " + target.name;
    realm_.Push(push::kCastleWarNews,
                {.Msg = fmt::format("{} che chở {} {} giây: thêm nhiệt huyết, khỏi trúng tên.",
                                    whose, whom, seconds)},
                realm_.Find(id));
  }
}

std::vector<TopRecord> War::Ranking(int32_t id) {
  if (id == kGuilds) return GuildRanking();
  std::vector<TopRecord> ranking;
  for (const Fighter& fighter : fighters) {
    if (SideOf(fighter.guild) != (id == kBestAttackers ? kAttackers : kDefenders)) continue;
    ranking.push_back({.UserId = fmt::to_string(fighter.id),
                       .UserName = fighter.name,
                       .WarlordId = fighter.warlord,
                       .KingdomId = fighter.power,
                       .Power = fighter.peak});
  }
  std::ranges::sort(ranking, std::greater(), &TopRecord::Power);
  return ranking;
}

void War::Open(const std::string& person) {
  if (watchers.empty() && !runs) Wait();
  Share();  // he is told all of it, and like the others only what changes from now on
  watchers.insert(person);
  if (const auto left = away_.extract(person)) TellOfMerit(std::stoi(person), left.mapped());
}

void War::Leave(const std::string& person) {
  const Fighter* fighter = Find(std::stoi(person));
  if (watchers.contains(person)) away_.emplace(person, fighter != nullptr ? fighter->peak : 0);
}

void War::Forget(const std::string& person) {
  std::erase_if(fighters, [id = std::stoi(person)](const Fighter& one) { return one.id == id; });
  watchers.erase(person);
  away_.erase(person);
}

bool War::IsWatchedBy(const std::string& person) const {
  return watchers.contains(person) && !away_.contains(person);
}

void War::CallBack(const std::string& text) {
  for (const auto& [id, merit] : away_) {
    if (Find(std::stoi(id)) == nullptr) continue;
    realm_.Push(push::kAnnouncement, SystemMsgResponse{.Msg = text, .Count = 1}, realm_.Find(id));
  }
}

void War::Wait() {
  if (realm_.Clock() >= starts_) {
    Begin();
    PlayUnseen(realm_.Clock());  // what has passed before somebody came
    return Step();
  }
  realm_.After(1, [this, id = session.Id] {
    if (session.Id == id && !runs) Wait();
  });
}

int32_t War::Muster(int32_t guild, int32_t count) {
  const std::set<int32_t> busy =
      tile_war::War::Fighting(session.StartTime[0], session.StartTime[1]);
  std::vector<GMember> members = Volunteers(realm_, guild, count, random_, busy, kLeastLevel);
  // No small guild leaves a player alone there.
  if (members.empty()) members = Volunteers(realm_, guild, count, random_, busy);
  int32_t place = 0;
  for (const GMember& member : members) {
    fighters.push_back({.id = std::stoi(member.UserId),
                        .name = member.UserName,
                        .guild = guild,
                        .warlord = member.Warlord,
                        .power = member.Power,
                        .cell = CampOf(place % 3, SideOf(guild)),
                        .back_at = now_ + place * 2});
    ++place;
  }
  return place;
}

void War::Begin() {
  constexpr int32_t kEachSide = 7, kComrades = 4;
  runs = true;
  scripts.clear();  // who fought in the last war could still see them
  now_ = starts_;
  Muster(session.OwnerGuildId, kEachSide);
  // Where one guild has too few, the next sends more. A player finds comrades there.
  const auto is_played = [this](int32_t guild) {
    return std::ranges::any_of(realm_.people, [guild](const auto& entry) {
      return !entry.second.session.empty() && entry.second.player.Communication->GuildId == guild;
    });
  };
  std::vector<int32_t> guilds = attackers;
  std::ranges::partition(guilds, is_played);
  auto left = static_cast<int32_t>(std::ssize(guilds));
  int32_t missing = kEachSide;
  for (const int32_t guild : guilds) {
    const int32_t share = (missing + left - 1) / left;
    missing -= Muster(guild, is_played(guild) ? std::max(share, kComrades) : share);
    --left;
  }
  constexpr size_t kKept = 2;
  for (const Fighter& fighter : fighters) mustered_[starts_].insert(fighter.id);
  if (mustered_.size() > kKept) mustered_.erase(mustered_.begin());
  for (const auto& [id, person] : realm_.people) {  // who had come before the realm was away
    const TileBattle& own = person.player.Battle->Coloa;
    if (own.RoomId == session.Id && !own.ViewOnly) Enlist(person);
  }
}

std::set<int32_t> War::Fighting(int64_t from, int64_t to) const {
  std::set<int32_t> fighting;
  for (const auto& [begun, there] : mustered_) {
    if (begun < to && from < begun + kWar) fighting.insert(there.begin(), there.end());
  }
  return fighting;
}

void War::PlayUnseen(int64_t until) {
  unseen_ = true;
  for (; now_ + kStep < until && !IsOver(); now_ += kStep) Move();
  unseen_ = false;
}

bool War::IsOver() const {
  return now_ >= session.StartTime[1] || session.HealOfCastle <= 0;
}

void War::Step() {
  now_ = realm_.Clock();
  if (IsOver()) return End();
  Move();
  message_.MoveStep = session.MoveStep;
  message_.NextStepAt = now_ + kStep;
  message_.NextStepIsAttacker = Mover(session.MoveStep + 1) == kAttackers;
  const auto onlookers = std::ranges::count_if(
      watchers, [this](const std::string& id) { return Find(std::stoi(id)) == nullptr; });
  message_.NumOnline = static_cast<int32_t>(std::ssize(fighters) + onlookers);
  RankLeaders();
  ShowSelves();
  Share();
  // Whoever is there sees at once how it ends.
  const auto left = static_cast<int32_t>(session.StartTime[1] - now_);
  realm_.After(std::clamp(left, 1, kStep), [this] {
    Step();
    if (runs) realm_.ShowChanges();
  });
}

void War::Move() {
  const auto announced = std::exchange(message_.NextMoveInfo, {});
  message_.MoveInfo.clear();
  message_.DecHpOfCastle.clear();
  ++session.MoveStep;
  const int32_t side = Mover(session.MoveStep);
  for (const auto& [id, move] : InOrder(announced, side)) Play(move, side);
  Relieve();
  MakeWay();
  ComeBack();
  SendOut(side);
  Plan(Mover(session.MoveStep + 1));
}

int32_t War::Mover(int32_t step) {
  return step % 3 == 0 ? kDefenders : kAttackers;
}

std::vector<std::pair<int32_t, CLMoveInfo>> War::InOrder(const std::map<int32_t, CLMoveInfo>& moves,
                                                         int32_t side) {
  std::vector<std::pair<int32_t, CLMoveInfo>> ordered(moves.begin(), moves.end());
  if (side == kAttackers) std::ranges::reverse(ordered);
  return ordered;
}

void War::Play(const CLMoveInfo& announced, int32_t side) {
  Fighter* mover = At(announced.AttCell);
  if (mover == nullptr || SideOf(mover->guild) != side) return;  // arrows have felled him
  const int32_t to = announced.DefCell;
  const bool arrives = side == kAttackers && to == LastOf(to / kLane, side);
  int32_t status = arrives ? HitsCastle : GoesOut;
  if (Fighter* other = At(to)) {
    if (SideOf(other->guild) == side) return;  // still in the way
    if (!Fight(*mover, *other, to)) {
      message_.MoveInfo[announced.AttCell] = {announced.AttCell, to, Loses};
      return;
    }
    status = arrives ? WinsAndHitsCastle : WinsCell;
  }
  message_.MoveInfo[announced.AttCell] = {announced.AttCell, to, status};
  mover->cell = to;
  if (arrives) return Storm(*mover);
  if (to != LastOf(to / kLane, side)) return;
  mover->blocks_until = now_ + kBlockade;
  if (Person* person = PlayerOf(*mover)) {
    realm_.Push(push::kCastleWarNews,
                {.Msg = fmt::format("Quân ngài chặn cửa trại địch ở {}: giữ {} giây là lập công, "
                                    "rồi về thành.",
                                    RoadOf(to), kBlockade)},
                person);
  }
}

// Nobody is kept where the enemy may come no more: he is wanted on other roads.
void War::Relieve() {
  constexpr int32_t kMerit = 30;
  for (Fighter& fighter : fighters) {
    const bool blocks = fighter.cell != kAtHome && SideOf(fighter.guild) == kDefenders &&
                        fighter.cell == LastOf(fighter.cell / kLane, kDefenders);
    if (!blocks || fighter.blocks_until > now_) continue;
    Earn(fighter, kMerit);
    Rest(fighter, 0);
    Person* person = PlayerOf(fighter);
    if (person == nullptr) continue;
    realm_.Push(push::kCastleWarNews,
                {.Msg = fmt::format("Chặn xong cửa trại địch, quân ngài lập {} chiến công và đã về "
                                    "thành. Mời ngài chạm trại đang sáng để ra lại.",
                                    kMerit)},
                person);
  }
}

// The first whom one meets on the road within two steps: there may be a gap that both close.
Fighter* War::Near(int32_t cell, int32_t side) {
  for (int32_t step = 0; step < 2 && cell != LastOf(cell / kLane, side); ++step) {
    cell = Next(cell, side);
    if (Fighter* fighter = At(cell)) return fighter;
  }
  return nullptr;
}

// Whom nobody plays leaves his fight to a player who has come up behind him, and follows him.
void War::MakeWay() {
  for (const Fighter& fighter : fighters) {
    const int32_t side = SideOf(fighter.guild), lane = fighter.cell / kLane;
    Person* person = PlayerOf(fighter);
    if (person == nullptr || fighter.cell == kAtHome || IsCamp(fighter.cell) ||
        fighter.cell == LastOf(lane, side)) {
      continue;
    }
    Fighter* ahead = Near(fighter.cell, side);
    if (ahead == nullptr || SideOf(ahead->guild) != side || PlayerOf(*ahead) != nullptr) continue;
    const Fighter* meets = Near(ahead->cell, side);
    if (MovesOn(*ahead, side) && (meets == nullptr || SideOf(meets->guild) == side)) continue;
    Rest(*ahead, 0);
    ahead->called_to = lane;
    realm_.Push(push::kCastleWarNews,
                {.Msg = fmt::format("Quân {} nhường đường cho ngài lên đánh, về trại rồi theo sau.",
                                    ahead->name)},
                person);
  }
}

void War::Storm(Fighter& fighter) {
  const int32_t lost = std::min(session.HealOfCastle, 80 + fighter.strong / 5);
  session.HealOfCastle -= lost;
  // Nobody loses his castle while he isn't there.
  if (unseen_) session.HealOfCastle = std::max(session.HealOfCastle, 1);
  message_.DecHpOfCastle.push_back(lost);
  fighter.used.clear();  // all of it has served
  Earn(fighter, 60);
  Rest(fighter, kRest / 2);
  Tell(fighter, fmt::format("đánh vào thành, thành mất {} sinh lực!", Grouped(lost)),
       AfterRest(fighter));
  for (const int32_t part : {2, 4}) {
    const int32_t mark = kCastle / part;
    if (session.HealOfCastle > mark || session.HealOfCastle + lost <= mark) continue;
    CallBack(fmt::format("Thành Cổ Loa chỉ còn {} sinh lực, trận đang cần ngài!",
                         Grouped(session.HealOfCastle)));
  }
}

void War::SendOut(int32_t side) {
  for (int32_t lane = 0; lane < 3; ++lane) {
    const int32_t camp = CampOf(lane, side), first = Next(camp, side);
    // Whoever has waited longest; a player keeps the place that he was told.
    const auto turn = [this](const Fighter& fighter) {
      return std::pair(fighter.back_at, PlayerOf(fighter) == nullptr);
    };
    Fighter* next = nullptr;
    for (Fighter& fighter : fighters) {
      if (fighter.cell != camp || fighter.back_at > now_) continue;
      if (next == nullptr || turn(fighter) < turn(*next)) next = &fighter;
    }
    if (next == nullptr) continue;
    Fighter* other = At(first);
    if (other != nullptr && SideOf(other->guild) == side) continue;
    next->strong = kFresh;
    if (other != nullptr && !Fight(*next, *other, first)) {  // the camp is besieged
      message_.MoveInfo[camp] = {camp, first, Loses};
      continue;
    }
    next->cell = first;
    message_.MoveInfo[camp] = {camp, first, other != nullptr ? WinsCell : GoesOut};
  }
}

void War::Plan(int32_t side) {
  for (const Fighter& fighter : fighters) {
    const int32_t from = fighter.cell;
    if (from == kAtHome || IsCamp(from) || SideOf(fighter.guild) != side ||
        from == LastOf(from / kLane, side)) {
      continue;
    }
    const Fighter* other = At(Next(from, side));
    // Who has one of his own before him waits, unless that one moves on, too.
    if (other != nullptr && SideOf(other->guild) == side && !MovesOn(*other, side)) continue;
    const bool meets = other != nullptr && SideOf(other->guild) != side;
    message_.NextMoveInfo[from] = {from, Next(from, side), meets ? Attacks : Walks};
  }
}

bool War::MovesOn(const Fighter& fighter, int32_t side) {
  if (fighter.cell == LastOf(fighter.cell / kLane, side)) return false;
  const Fighter* other = At(Next(fighter.cell, side));
  return other == nullptr || (SideOf(other->guild) == side && MovesOn(*other, side));
}

// From arrows; he fights better, too.
bool War::IsSheltered(const Fighter& fighter) const {
  const auto sheltered = session.BuffBaoHo.find(fighter.id);
  return sheltered != session.BuffBaoHo.end() && sheltered->second > now_;
}

Side War::ArmyOf(const Fighter& fighter) {
  Side side =
      realm::ArmyOf(realm_, fmt::to_string(fighter.id),
                    [](const Battle& battle) -> const auto& { return battle.Coloa.ForceInCombat; });
  Thin(side, fighter.strong);
  Reinforce(side,
            SideOf(fighter.guild) == kDefenders ? kDefendersBonus : AttackersBonus(fighter.guild));
  constexpr int32_t kCheered = 150, kBySheltering = 50;
  if (fighter.cheered_to > now_) side.morale = kCheered;
  if (IsSheltered(fighter)) side.morale += kBySheltering;
  return side;
}

constexpr int32_t kOfWinner = 20, kOfLoser = 5;  // merit that a fight brings

bool War::Fight(Fighter& attacker, Fighter& defender, int32_t cell) {
  constexpr int32_t kCheered = 60;
  for (Fighter* fighter : {&attacker, &defender}) {
    if (fighter->cheered_to != kFromNextFight) continue;
    const int32_t left = std::exchange(fighter->cheer_left, 0);
    fighter->cheered_to = now_ + (left > 0 ? left : kCheered);
    if (Person* person = PlayerOf(*fighter)) {  // he sees how long it lasts
      fighter->drums_rested = std::exchange(person->player.Battle->Coloa.UseItemsDelay[kDrums],
                                            static_cast<int32_t>(fighter->cheered_to));
    }
  }
  const FightingScript* seen = unseen_ ? nullptr : &Record(attacker, defender, cell);
  const bool won = seen != nullptr ? seen->IsAttackerWin
                                   : Prevails(random_, attacker.power * int64_t{attacker.strong},
                                              defender.power * int64_t{defender.strong});
  Fighter &winner = won ? attacker : defender, &loser = won ? defender : attacker;
  Earn(winner, kOfWinner);
  Earn(loser, kOfLoser);
  const int32_t left =
      seen != nullptr ? StrongAfter(won ? seen->AttackerArmy : seen->DefenderArmy, winner.strong)
                      : winner.strong - 150 - Chance(random_, 200);
  const int32_t before = std::exchange(winner.strong, std::max(100, left));
  winner.used.clear();  // it has helped him
  const int32_t lost = loser.strong;
  Fall(loser);
  if (PlayerOf(loser) != nullptr) {
    loser.defeat = fmt::format("{} ({} sinh lực) đánh tan quân ngài ({})", winner.name,
                               Grouped(before), Grouped(lost));
    TellOfDefeat(loser.id);
  }
  if (Person* person = PlayerOf(winner)) {
    const bool cheered = winner.cheered_to > now_, sheltered = IsSheltered(winner);
    const char* helped = cheered && sheltered ? "được che chở và cổ vũ, "
                         : sheltered          ? "được che chở, "
                         : cheered            ? "được cổ vũ, "
                                              : "";
    realm_.Push(push::kCastleWarNews,
                {.Msg = fmt::format("Trận của ngài: {}thắng {}, mất {} sinh lực.", helped,
                                    loser.name, Grouped(std::max(0, before - winner.strong)))},
                person);
  }
  return won;
}

const FightingScript& War::Record(const Fighter& attacker, const Fighter& defender, int32_t cell) {
  const int32_t id = session.Id * 10000 + static_cast<int32_t>(session.CombatLogs.size()) * 2 + 1;
  FightingScript script = realm::Fight(ArmyOf(attacker), ArmyOf(defender), id, now_);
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
  const auto bringing = [&script](int32_t merit) {
    FightingScript seen = script;
    Fill(seen.Reward, std::array{reward::kResource, resource::kMerit, merit});
    return seen;
  };
  scripts[id] = bringing(won ? kOfWinner : kOfLoser);
  script.IsAttacker = false;
  scripts[id + 1] = bringing(won ? kOfLoser : kOfWinner);
  return scripts[id];
}

// Whatever was used on him since his last fight has served nobody when he goes home unbeaten. Who
// is beaten had it too late only in that same step.
void War::GiveBackItems(Fighter& fighter) {
  const bool beaten = fighter.strong == 0;
  for (const auto& [item, by, at] : std::exchange(fighter.used, {})) {
    Person* giver = realm_.Find(fmt::to_string(by));
    if (giver == nullptr || (beaten && at + kStep < now_)) continue;
    TileBattle& own = giver->player.Battle->Coloa;
    const std::string news = GiveBack(own, item, by == fighter.id ? "ngài" : fighter.name);
    own.UseItemsDelay[item] = 0;
    realm_.Push(push::kCastleWarNews, {.Msg = news}, giver);
  }
}

void War::Fall(Fighter& fighter) {
  fighter.strong = 0;
  if (Person* person = PlayerOf(fighter)) {
    TileBattle& own = person->player.Battle->Coloa;
    own.DiedAt = now_;
    if (fighter.cheered_to > now_ && fighter.cheered_to != kFromNextFight) {
      fighter.cheer_left = static_cast<int32_t>(fighter.cheered_to - now_);
      fighter.cheered_to = kFromNextFight;
      own.UseItemsDelay[kDrums] = fighter.drums_rested;
    }
  }
  Rest(fighter, kRest);
}

void War::Rest(Fighter& fighter, int32_t seconds) {
  GiveBackItems(fighter);
  const auto sheltered = session.BuffBaoHo.find(fighter.id);
  if (sheltered != session.BuffBaoHo.end()) sheltered->second = 0;
  fighter.back_at = now_ + seconds;
  fighter.cell = kAtHome;
  // He can go out again between two steps.
  if (PlayerOf(fighter) != nullptr && !unseen_) realm_.After(seconds, [this] { ShowSelves(); });
}

// Only who has rested stands in a camp: the map counts those who can go out.
void War::ComeBack() {
  for (Fighter& fighter : fighters) {
    if (fighter.cell != kAtHome || fighter.back_at > now_ || PlayerOf(fighter) != nullptr) continue;
    const int32_t side = SideOf(fighter.guild), called_to = std::exchange(fighter.called_to, -1);
    fighter.cell = CampOf(called_to >= 0 ? called_to : NextRoad(side), side);
    fighter.back_at = now_;  // he waits behind those who stand there already
  }
}

// Who defends goes where most attackers are left to him, who attacks where fewest defend. Some
// don't look: else no castle would ever fall, or each. A player has come to fight: the enemy seeks
// him.
int32_t War::NextRoad(int32_t side) {
  constexpr int32_t kDontLook = 4, kSeekPlayers = 2;  // one of so many
  for (const Fighter& fighter : fighters) {
    const bool out = fighter.cell != kAtHome && SideOf(fighter.guild) != side;
    if (out && PlayerOf(fighter) != nullptr && Chance(random_, kSeekPlayers) == 0) {
      return fighter.cell / kLane;
    }
  }
  if (Chance(random_, kDontLook) == 0) return Chance(random_, 3);
  std::array<int32_t, 3> attackers_more{};
  for (const Fighter& fighter : fighters) {
    if (fighter.cell == kAtHome) continue;
    attackers_more[static_cast<size_t>(fighter.cell / kLane)] +=
        SideOf(fighter.guild) == kAttackers ? 1 : -1;
  }
  return static_cast<int32_t>(std::ranges::max_element(attackers_more) - attackers_more.begin());
}

void War::Earn(Fighter& fighter, int32_t merit) {
  fighter.merit += merit;
  fighter.peak += merit;
}

void War::DrawCells() {
  for (int32_t cell = 0; cell < kCells; ++cell) {
    const auto here = std::ranges::count(fighters, cell, &Fighter::cell);
    const Fighter* fighter = At(cell);
    const int32_t camp = cell % kLane == 0 ? kAttackers : kDefenders;
    session.Cells[cell] = {.Id = cell,
                           .CurWarrior = fighter && !IsCamp(cell) ? fighter->name : "",
                           .Owner = IsCamp(cell) ? camp
                                    : fighter    ? SideOf(fighter->guild)
                                                 : 0,
                           .NumOfWarrior = static_cast<int32_t>(here),
                           .OwnerId = fighter && !IsCamp(cell) ? fighter->id : 0};
  }
}

std::vector<TopRecord> War::GuildRanking() {
  std::map<int32_t, TopRecord> guilds;
  for (const Fighter& fighter : fighters) {
    TopRecord& guild = guilds[fighter.guild];
    guild.Id = fighter.guild;
    guild.UserName = GuildOf(realm_, fighter.guild).Name;
    guild.WarlordId = GuildOf(realm_, fighter.guild).Icon;
    guild.KingdomId += fighter.power;
    guild.Power += fighter.peak;
  }
  std::vector<TopRecord> ranking;
  for (const auto& [id, guild] : guilds) ranking.push_back(guild);
  std::ranges::sort(ranking, std::greater(), [](const TopRecord& guild) {
    return std::pair(guild.Power, guild.KingdomId);  // of equal merit, the strongest
  });
  return ranking;
}

void War::RankLeaders() {
  session.Top2AttGuilds.clear();
  for (const TopRecord& guild : GuildRanking()) {
    if (guild.Id == session.OwnerGuildId || session.Top2AttGuilds.size() == 2) continue;
    session.Top2AttGuilds.push_back(guild);
  }
}

void War::Remember() {
  realm_.last_castle_war = session.Id;
  for (const int32_t id : {kGuilds, kBestAttackers, kBestDefenders}) {
    realm_.castle_rankings[id] = Ranking(id);
  }
}

// To those who were among the first of their side.
static void FillHonours(Gift& gift, int32_t merit, int64_t place) {
  constexpr int32_t kSandglass = 13, kAmongFirst = 10;
  if (merit == 0 || place > kAmongFirst) return;
  Fill(gift, std::array{reward::kItem, kSandglass, place == 1 ? 3 : place <= 3 ? 2 : 1});
}

std::string War::OutcomeFor(int32_t owner) const {
  const std::string& holder = GuildOf(realm_, owner).Name;
  return owner != session.OwnerGuildId ? fmt::format("Thành Cổ Loa đã về tay hội {}!", holder)
                                       : fmt::format("Hội {} đã giữ vững thành Cổ Loa!", holder);
}

void War::Reward(const Fighter& fighter, int32_t owner) {
  Person* person = PlayerOf(fighter);
  if (person == nullptr) return;
  const bool fallen = owner != session.OwnerGuildId;
  const int32_t side = SideOf(fighter.guild);
  const bool won = (side == kAttackers) == fallen;
  const auto ranking = Ranking(side == kAttackers ? kBestAttackers : kBestDefenders);
  const auto place =
      1 + (std::ranges::find(ranking, person->id, &TopRecord::UserId) - ranking.begin());
  ColoaFinishedResponse result{.IsWin = won};
  FillPrize(result.Reward, person->player, won, fighter.peak);
  FillHonours(result.Reward, fighter.peak, place);
  Give(person->player, result.Reward);
  if (realm_.IsHere(*person)) {
    realm_.ShowChanges();  // his client tells which stores the reward has filled
    realm_.Push(push::kCastleWarOver, result, person);
  }
  TileBattle& own = person->player.Battle->Coloa;
  own.RoomId = 0;
  // No fight has followed the drums.
  const bool unheard = fighter.cheered_to == kFromNextFight && fighter.cheer_left == 0;
  if (unheard) ++own.Items[kDrums];
  Herald(realm_, *person,
         {.sender = "Thành Cổ Loa",
          .title = won ? "Thắng trận Cổ Loa" : "Thua trận Cổ Loa",
          .news = OutcomeFor(owner),
          .more = fmt::format("Ngài lập được {} chiến công, đứng thứ {} trong {}.",
                              Grouped(fighter.peak), place,
                              side == kAttackers ? "các hội đánh thành" : "hội giữ thành") +
                  Brought(result.Reward) +
                  (unheard ? " Hồi trống cổ vũ chưa kịp dùng đã trả lại ngài." : "")});
}

void War::EndLate(Realm& realm, const Person& person) {
  War war(realm);
  // On that day nobody had registered for the wars that are to come.
  std::map<int32_t, std::vector<int32_t>> registered;
  for (const auto& [id, guild] : Guilds(realm)) registered[id] = guild.DailyColoaRegisterRooms;
  war.Announce(person.player.Battle->Coloa.Time[0]);
  for (auto& [id, guild] : Guilds(realm)) guild.DailyColoaRegisterRooms = registered[id];
  war.Begin();
  war.PlayUnseen(war.session.StartTime[1]);
  if (const Fighter* fighter = war.Find(std::stoi(person.id))) {
    war.Reward(*fighter, war.session.OwnerGuildId);
  }
}

// Of the guilds that were there, those who did something else.
void War::TellMembers(const std::string& news) {
  for (auto& [id, person] : realm_.people) {
    if (!realm_.IsHere(person) || IsWatchedBy(id) || Find(std::stoi(id)) != nullptr) continue;
    if (!TakesPart(person.player.Communication->GuildId)) continue;
    realm_.Push(push::kAnnouncement, SystemMsgResponse{.Msg = news, .Count = 1}, &person);
  }
}

void War::End() {
  const bool fallen = session.HealOfCastle <= 0 && !session.Top2AttGuilds.empty();
  const int32_t owner = fallen ? session.Top2AttGuilds[0].Id : session.OwnerGuildId;
  Remember();
  for (const Fighter& fighter : fighters) Reward(fighter, owner);
  for (const std::string& id : watchers) {
    Person& person = *realm_.Find(id);
    person.player.Battle->Coloa.RoomId = 0;
    if (!IsWatchedBy(id) || Find(std::stoi(id)) != nullptr) continue;
    Herald(realm_, person,
           {.sender = "Thành Cổ Loa",
            .title = "Trận Cổ Loa đã xong",
            .news = OutcomeFor(owner),
            .times = 2});
  }
  if (fallen) {
    TellMembers(OutcomeFor(owner));
    GiveCastle(realm_, owner);
    realm_.Push(push::kCastleOwner, {.ColoaFlagIcon = session.Top2AttGuilds[0].WarlordId});
  }
  Announce(starts_ + kEvery);
  TellLobbies();
}

// --- Before the war ---

ColoaFetchRegisterDataResponse Registration(Realm& realm, const Player& player) {
  const War& war = War::Of(realm);
  const int64_t start = war.session.StartTime[0];
  const auto guild = [&](int32_t id) {
    Guild found = GuildOf(realm, id);
    found.NumDailyJoinedColoa = RegisteredToday(found);
    found.MaxDailyJoinColoa = kMostOfDay;
    found.ColoaBonusAttStrong = AttackersBonus(id);
    found.Members.clear();
    return found;
  };
  constexpr int64_t kZone = 7 * 3600;
  ColoaFetchRegisterDataResponse answer{.SessionId = war.session.Id,
                                        .StartTime = war.session.StartTime,
                                        .RegisterTime = war.session.RegisterTime,
                                        .OwnerGuild = guild(war.session.OwnerGuildId)};
  answer.Hours = {static_cast<int32_t>((start + kZone) / 3600 % 24),
                  static_cast<int32_t>((start + kZone) / 60 % 60)};
  for (const int32_t id : war.attackers) answer.RegisterGuilds.push_back(guild(id));
  std::erase_if(answer.RegisterGuilds, [](const Guild& one) { return one.Id == 0; });
  std::ranges::sort(answer.RegisterGuilds, {}, &Guild::Rank);
  if (const int32_t own = player.Communication->GuildId; own > 0) answer.MyGuild = guild(own);
  return answer;
}

void Register(Realm& realm, Guild& guild) {
  War& war = War::Of(realm);
  Turn::Require(!war.TakesPart(guild.Id), "Hội đã ghi danh rồi.");
  Turn::Require(realm.Clock() <= war.session.RegisterTime[1], "Đã hết giờ ghi danh.");
  Turn::Require(RegisteredToday(guild) < kMostOfDay,
                "Hôm nay hội đã ghi danh đủ số trận. Mai ta đánh tiếp.");
  war.attackers.push_back(guild.Id);
  guild.DailyColoaRegisterRooms.push_back(war.session.Id);
  war.TellLobbies();
}

}  // namespace realm::castle_war
