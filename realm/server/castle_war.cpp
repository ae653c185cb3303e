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
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/tile_war.h"

namespace realm::castle_war {

constexpr int32_t kWar = 8 * 60;                       // seconds
constexpr int64_t kEvery = 20 * 60, kCloses = 2 * 60;  // one war after the other
constexpr int32_t kMostOfDay = 12;                     // attacks of a guild

// All have learnt to storm walls, some of them better: on the whole as much as walls help who
// defends.
int32_t AttackersBonus(int32_t guild) {
  return 10 + 10 * (guild % 3);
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
  const std::string earned =
      fmt::format("Lúc ngài vắng, quân ngài lập {} chiến công", Grouped(fighter->peak - before));
  // It takes the place of what he was told of his defeat, and may be all that he reads.
  const std::string told = fighter->defeat.empty()
                               ? fmt::format("{}, nay {}{}.", earned, place, left)
                               : fmt::format("{}. {}.", fighter->defeat, earned);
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
              {.Msg = fmt::format("Đã vào trại, đứng thứ {}, sớm nhất {} giây nữa xuất trận. Theo "
                                  "sát quân nào, quân ấy nhường ngài đánh.",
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
  Thin(target.left, target.strong, target.strong - lost);
  target.strong -= lost;
  const std::string cost =
      target.strong > 0
          ? fmt::format("mất {} sinh lực, còn {}", Grouped(lost), Grouped(target.strong))
          : fmt::format("mất {} sinh lực cuối cùng, tan hàng", Grouped(lost));
  for (const std::string& id : watchers) {
    const int32_t reader = std::stoi(id);
    const std::string whose =
        reader == archer.id ? "Mũi tên của ngài" : "Mũi tên của " + archer.name;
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
  target.defeat = fmt::format("Mũi tên của {} làm quân ngài tan ở {}", archer.name, road);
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
          .more = fmt::format("Ngài lập được {} chiến công, đứng thứ {} trong {}. Tới trận sau "
                              "còn xem được cả bảng: Thi tài, Cổ Loa, Trận trước.",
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
