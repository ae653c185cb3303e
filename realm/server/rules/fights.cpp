#include <algorithm>
#include <random>
#include <ranges>
#include <set>

#include "data/rules/buildings.h"
#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "platform/text/format.h"
#include "realm/messages/chat.h"
#include "realm/messages/fights.h"
#include "realm/messages/friends.h"
#include "realm/models/activity.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/heroes.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/chronicle.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"

// Players against players: the ranking, spies, raids and what is told of them.
namespace realm {
namespace {

namespace building = DataHelper::building;

constexpr int32_t kTurnsToSpy = 3, kTurnsToRaid = 10;
constexpr int64_t kShield = 4 * 3600, kGlory = 160;
constexpr std::string_view kRaid = "raid";

void Populate(Realm& realm, const std::string& server) {
  constexpr const char* kNames[] = {
      "Đông A",       "Phi Vân",   "Hổ Quyền",    "Sông Thao", "Minh Nguyệt",  "Trúc Lâm",
      "Cờ Lau",       "Tây Đô",    "Bến Tượng",   "Bạch Hạc",  "Hoa Lư",       "Ải Chi Lăng",
      "Yết Kiêu",     "Cô Bơ",     "Đồng Nhân",   "Chí Linh",  "Lửa Rơm",      "Rùa Vàng",
      "Kình Ngư",     "Sao Khuê",  "Ông Gióng",   "Vạn Kiếp",  "Tre Đằng Ngà", "Đò Lèn",
      "Nguyễn Trọng", "Gươm Lạnh", "Ông Ba Mươi", "Mây Ba Vì", "Chàng Lía",    "Gió Lào"};
  constexpr int kMost = static_cast<int>(std::size(kNames));
  constexpr int kSettled = 12;
  const auto neighbours = std::ranges::count_if(
      realm.people, [&](const auto& entry) { return entry.second.server == server; });
  if (neighbours > kSettled) return;
  const std::string& as = realm.TheOptions().as;
  const char* kind = as == "giant" ? "giant" : LivesAmongMarshals(realm) ? "marshal" : "lord";
  // Where somebody begins, others do so, too.
  constexpr int kBeginners = 12;
  const int beginners = as == "stranger" || as.starts_with("newcomer") ? kBeginners : 0;
  std::set<int32_t> faces;
  for (int i = 0; i < kMost; ++i) {
    constexpr int32_t kKingdoms[] = {1, 2, 3, 5};  // a lord's own is the fourth
    const bool begins = i < beginners;
    Person& person = realm.Add(begins ? "newcomer" : kind, server, kKingdoms[i % 4]);
    Honour(person.player,
           begins ? 60 + 25 * i * i : 800 * (i * 11 % kMost - kMost / 2) + i * i * 53 % 770);
    Index& index = *person.player.Index;
    index.UserName = NameHere(realm, kNames[i]);
    FitPalace(person.player);
    constexpr int32_t kLeast = 72;
    Vary(person.player, i, kLeast);
    std::vector<int32_t> heroes;  // no two neighbours look alike
    for (int32_t place = 0; place < std::ssize(person.player.Heroes->Heroes_); ++place) {
      const int32_t hero = FollowerOf(std::stoi(person.id), place);
      if (!faces.contains(hero)) heroes.push_back(hero);
    }
    index.Warlord = FaceFor(index.UserName, heroes, 0);
    faces.insert(index.Warlord);
    index.ProtectTo = i % 4 == 1 ? realm.Clock() + 1800 * i : 0;
    if (i % 3 != 2) Settle(realm, person, i * 5);
  }
}

}  // namespace

void Vary(Player& player, int number, int32_t least) {
  constexpr int32_t kPeasants = 1, kWings[] = {3, 6, 2};
  for (auto* army : {&player.Battle->DefendForce1, &player.Battle->PvpAtkForce1}) {
    for (auto& [role, troop] : *army) {
      if ((role == 1 || role == 2) && troop.SoldierType != kPeasants) {
        troop.SoldierType = kWings[static_cast<size_t>(number + role) % std::size(kWings)];
      }
      troop.DeployedSoldiers = troop.AliveSoldier =
          troop.DeployedSoldiers * (least + (number * 37 + role * 23) % 50) / 100;
    }
  }
}

void FitPalace(Player& player) {
  Building& palace = player.Castle->Buildings[building::kHeadquarters];
  while (DataHelper::FindBuildingLevel(palace.Id, palace.Level)->require_lord >
         player.Game->Level) {
    --palace.Level;
  }
}

bool LivesAmongMarshals(const Realm& realm) {
  const std::string& as = realm.TheOptions().as;
  return as == "marshal" || as == "president" || as == "defender" || as == "finalist";
}

std::vector<Person*> Neighbours(Realm& realm, const std::string& server) {
  Populate(realm, server);
  std::vector<Person*> all;
  for (auto& [id, person] : realm.people) {
    if (person.server == server) all.push_back(&person);
  }
  return all;
}

namespace {

// Those whom nobody plays live on, too. Every ten minutes each wins some fame or loses some, and
// his stores go up and down around a level that rises slowly. Of a long silence only a day counts,
// so that nobody outruns a player who was away.
void LiveOn(Person& person, int64_t now) {
  if (!person.session.empty()) return;
  constexpr int64_t kStep = 600, kDay = 86400 / kStep, kUsual = 100;
  const int64_t step = now / kStep;
  int64_t& lived = person.notes["lived on"];
  const bool first = lived == 0;
  if (first) lived = step - 1;
  lived = std::max(lived, step - kDay);
  int64_t won = 0;
  while (lived < step) {
    std::mt19937 luck(static_cast<uint32_t>(std::stoll(person.id) * 100'003 + ++lived));
    constexpr int64_t kPart = 10'000, kMostFame = 100'000;
    const auto fame = std::min<int64_t>(person.player.Game->Glory + won, kMostFame);
    const int64_t share = static_cast<int64_t>(luck() % 15) - 5;  // of so many parts
    if (!first) won += (fame * share + static_cast<int64_t>(luck() % kPart)) / kPart;
    for (const auto& [id, note] : {std::pair(resource::kGold, "gold"), {resource::kFood, "food"}}) {
      int64_t& stock = *Stock(person.player, id);
      int64_t& usual = person.notes[note];
      usual = first ? stock : usual + usual / 2000;
      const int64_t aim = usual * (kUsual / 2 + static_cast<int64_t>(luck() % kUsual)) / kUsual;
      stock += (aim - stock) / (first ? 1 : 6);
    }
  }
  if (won != 0) Honour(person.player, won);
}

std::vector<Person*> Ranking(Realm& realm, const std::string& server) {
  std::vector<Person*> ranking = Neighbours(realm, server);
  for (Person* person : ranking) LiveOn(*person, realm.Clock());
  std::ranges::sort(ranking, std::greater(),
                    [](const Person* person) { return person->player.Index->Glory; });
  return ranking;
}

// --- Lists of names: id, name, id, name ---

void ChangeNames(Turn& turn, std::vector<std::string>& names, const std::string& who, bool add) {
  const std::string id = add ? turn.Other(who).id : who;
  const auto at = std::ranges::find(names, id);
  if (!add) {
    Turn::Require(at != names.end(), "Người này không có trong danh sách.");
    names.erase(at, at + 2);
    return;
  }
  Turn::Require(at == names.end(), "Người này đã có trong danh sách.");
  names.insert(names.end(), {id, turn.Other(id).player.Index->UserName});
}
void UpdateBookmarks(Turn& turn, const ask::UpdateBookmarkedOpponents& asked) {
  ChangeNames(turn, turn.player().Activity->BookmarkedOpponents, asked.dest_user_id,
              asked.is_add_action);
}

// What a raid may take of a store: a share of what lies there, but for what is hidden.
int64_t Spoils(int64_t stock, int64_t hidden) {
  constexpr int64_t kShare = 25, kMost = 20'000'000;  // one part in so many
  return std::clamp<int64_t>((stock - hidden) / kShare, 0, kMost);
}

// Who guards a castle: the army on watch, or else those who are at hand.
std::map<int32_t, Troop> Guards(const Player& player) {
  std::map<int32_t, Troop> army = March(player, OnWatch(*player.Battle));
  if (!army.empty()) return army;
  constexpr int32_t kPeasants = 1, kInfantry = 2, kCavalry = 5, kFew = 30;
  const SoldierQuantity& camp = player.Game->Soldiers;
  auto hero = player.Heroes->Heroes_.begin();
  for (const int32_t role : {3, 4, 0, 1}) {
    if (hero == player.Heroes->Heroes_.end()) break;
    // The infantry is shared by three; where no soldiers are left, the villagers come.
    const int64_t there = role == 0 ? camp.Cavalry : camp.Infantry / 3;
    const int32_t kind = there < kFew ? kPeasants : role == 0 ? kCavalry : kInfantry;
    const auto men = static_cast<int32_t>(std::clamp<int64_t>(there, kFew, 300 + 40 * role));
    army[role] = March(
        player,
        {.LeaderId = hero->first, .SoldierType = kind, .DeployedSoldiers = men, .Role = role});
    ++hero;
  }
  return army;
}

// --- Spies ---

int32_t NextReport(const Battle& battle) {
  int32_t next = 1;
  for (const auto& [id, report] : battle.CombatReports) next = std::max(next, id + 1);
  for (const auto& [id, report] : battle.ScoutReports) next = std::max(next, id + 1);
  return next;
}

// As stores are written everywhere: 2,4M, 720k.
std::string Shortened(int64_t amount) {
  constexpr int64_t kThousands = 10'000, kMillions = 1'000'000;
  const auto real = static_cast<double>(amount);
  return amount >= kMillions    ? text::Format("{0:0.#}M", real / 1e6)
         : amount >= kThousands ? text::Format("{0:0.#}k", real / 1e3)
                                : Grouped(amount);
}

// From which level on spies find something out, as their building promises.
enum Finds {
  Stores = 2,
  Weapons,
  HalfSure,
  NearlySure,
  Soldiers,
  Centre,
  Everybody,
  Levels,
  Kinds,
  Wings,
  Stances,
  Strategies,
  Outfits
};

// So many, give or take what spies of this level may err by. They err alike each time.
std::string Counted(int64_t men, int32_t level, int32_t enemy) {
  constexpr int32_t kParts[] = {-2, 1, -1, 2};
  if (level >= Soldiers) return fmt::format("<b>{}</b> người", Grouped(men));
  const int64_t most = level >= NearlySure ? men / 4 : men / 2;
  const int64_t guess = men + most * kParts[enemy % std::size(kParts)] / 2;
  return fmt::format("chừng <b>{}</b> người", Grouped(std::max<int64_t>(guess / 10 * 10, 10)));
}

std::string Told(const Player& his, const Troop& troop, int32_t level) {
  constexpr const char* kRoles[] = {"Tiên phong", "Tả dực",     "Hữu dực",   "Hậu cần",
                                    "Trung quân", "Trung quân", "Trung quân"};
  constexpr const char* kStances[] = {"xuất kích", "phòng thủ", "mai phục"};
  const Hero& hero = his.Heroes->Heroes_.at(troop.LeaderId);
  std::string told = fmt::format("{}: <b>{}</b>", kRoles[std::clamp(troop.Role, 0, 6)],
                                 NameOf(tables::HeroInfo::mapInfo.OrUnknown(troop.LeaderId).Name));
  if (level >= Levels) told += fmt::format(" cấp {}", hero.Level);
  const std::string kind = NameOf(tables::SoldierInfo::mapInfo.OrUnknown(troop.SoldierType).Name);
  if (level >= Wings) {
    told += fmt::format(", {} {}", Grouped(troop.DeployedSoldiers), kind);
  } else if (level >= Kinds) {
    told += ", " + kind;
  }
  if (level >= Stances) told += fmt::format(", {}", kStances[std::clamp(troop.Tactic, 1, 3) - 1]);
  if (level >= Strategies) {
    for (const int32_t strategy : {hero.Strategy.Slot1, hero.Strategy.Slot2, hero.Strategy.Slot3}) {
      if (strategy <= 0) continue;
      told += ", " + NameOf(tables::StrategyInfo::mapInfo.OrUnknown(strategy).Name);
    }
  }
  if (level >= Outfits) {
    for (const auto& [worn, attributes] : kWorn) {
      const Equip& piece = hero.*worn;
      if (piece.EquipId <= 0) continue;
      told +=
          fmt::format(", {} +{}", NameOf(tables::EquipInfo::mapInfo.OrUnknown(piece.EquipId).Name),
                      piece.Level);
    }
  }
  return told + ".";
}

std::string Findings(const Person& other, int32_t level) {
  const Player& his = other.player;
  const Resource& stores = his.Game->Resource;
  const std::map<int32_t, Troop> guards = Guards(his);
  std::string found =
      fmt::format("Thành có người ở, Tướng phủ cấp <b>{}</b>.",
                  std::as_const(his.Castle->Buildings).at(building::kHeadquarters).Level);
  if (level >= Stores) {
    found += fmt::format("\nTrong kho: <b>{}</b> vàng, <b>{}</b> lương.", Shortened(stores.Gold),
                         Shortened(stores.Food));
    const Resource& hidden = his.Game->SafeResource;
    found += fmt::format("\nThắng thì lấy được chừng <b>{}</b> vàng, <b>{}</b> lương.",
                         Shortened(Spoils(stores.Gold, hidden.Gold)),
                         Shortened(Spoils(stores.Food, hidden.Food)));
  }
  if (level >= Weapons) {
    found += fmt::format("\nBinh khí: <b>{}</b> khiên, <b>{}</b> cung, <b>{}</b> đao kiếm.",
                         Shortened(stores.Shield), Shortened(stores.Bow), Shortened(stores.Sword));
  }
  if (level >= HalfSure) {
    int64_t men = 0;
    for (const auto& [role, troop] : guards) men += troop.DeployedSoldiers;
    found += fmt::format("\nQuân canh: {}.", Counted(men, level, std::stoi(other.id)));
  }
  constexpr int32_t kFirstOfCentre = 4;
  std::string centre;
  for (const auto& [role, troop] : guards) {
    if (level >= Everybody) {
      found += "\n" + Told(his, troop, level);
    } else if (level == Centre && role >= kFirstOfCentre) {
      centre += fmt::format("{}<b>{}</b>", centre.empty() ? "\nTrung quân: " : ", ",
                            NameOf(tables::HeroInfo::mapInfo.OrUnknown(troop.LeaderId).Name));
    }
  }
  if (!centre.empty()) found += centre + ".";
  if (level >= Soldiers) return found;
  const auto& next = tables::SpyCenterLevelInfo::mapInfo.OrUnknown(level + 1);
  return found + fmt::format("\nTài do thám lên {} thì: {}", level + 1, NameOf(next.Des));
}

ScoutResult Found(Turn& turn, const Person& other, int32_t id, int64_t at, bool own) {
  const int32_t level = std::max(1, turn.player().Castle->SpyScore.Level);
  return {.Id = id,
          .CreateAt = at,
          .EnemyInfo = *other.player.Index,
          .IsMyScout = own,
          .ScoutLevel = level,
          .Text = Findings(other, level)};
}

// Both sides hear of it; returns what the spy's own report is called.
int32_t Spy(Person& spy, Person& other, int64_t at) {
  const auto report = [at](Person& whose, const Person& enemy, bool own) {
    const int32_t id = NextReport(*whose.player.Battle);
    whose.player.Battle->ScoutReports[id] = {.Id = id,
                                             .CreateAt = at,
                                             .IsMyScout = own,
                                             .EnemyName = enemy.player.Index->UserName,
                                             .EnemyId = enemy.id};
    return id;
  };
  report(other, spy, false);
  return report(spy, other, true);
}

void TellOfSpies(Realm& realm, Person& whose, const Person& spy) {
  const std::string& name = spy.player.Index->UserName;
  Herald(
      realm, whose,
      {.sender = "Trạm canh",
       .title = "Có người do thám",
       .news = fmt::format("Thành ngài bị do thám, người của {} đã vào xem!", name),
       .more = fmt::format("Có khi họ định đánh: mở Đối thủ, chọn Bố phòng để thêm quân canh. Muốn "
                           "tìm {}, ngài dùng mã {}.",
                           name, spy.id)});
}

void SendSpies(Turn& turn, const ask::Scout& asked) {
  Person& other = turn.Other(asked.enemy_id);
  const int64_t now = turn.realm.Clock();
  PayTurns(turn.player(), kTurnsToSpy, now);
  const int32_t id = Spy(turn.person(), other, now);
  TellOfSpies(turn.realm, other, turn.person());
  const ScoutResult found = Found(turn, other, id, now, true);
  chronicle::KeepFindings(turn.realm.TheOptions().folder, turn.person().id, found);
  turn.Answer(ScoutResponse{.ScoutResult = found});
}

void PullScouting(Turn& turn, const ask::PullScout& asked) {
  const auto& reports = turn.player().Battle->ScoutReports;
  const auto report = reports.find(asked.scout_report_id);
  Turn::Require(report != reports.end(), "Tin này đã cũ.");
  const auto found =
      chronicle::Findings(turn.realm.TheOptions().folder, turn.person().id, report->first);
  if (found && found->CreateAt == report->second.CreateAt) {
    return turn.Answer(PullScoutResponse{.ScoutResult = *found});
  }
  turn.Answer(PullScoutResponse{.ScoutResult =
                                    Found(turn, turn.Other(report->second.EnemyId), report->first,
                                          report->second.CreateAt, report->second.IsMyScout)});
}

// --- Raids ---

std::map<int32_t, Troop> AskedArmy(const Player& player, const Formation& asked) {
  using namespace DataHelper::troop;
  std::map<int32_t, Troop> army;
  for (const auto& [role, troop] : asked) {
    if (troop[kLeaderId] <= 0 || troop[kDeployedSoldiers] <= 0) continue;
    army[role] = March(player, {.LeaderId = troop[kLeaderId],
                                .SoldierType = troop[kSoldierType],
                                .DeployedSoldiers = troop[kDeployedSoldiers],
                                .Role = role,
                                .Tactic = troop[kTactic]});
  }
  return army;
}

std::map<int32_t, ResourceCell> Plunder(Player& winner, Player& loser) {
  std::map<int32_t, ResourceCell> taken;
  const Resource& hidden = loser.Game->SafeResource;
  for (const auto& [id, safe] :
       {std::pair(resource::kGold, hidden.Gold), {resource::kFood, hidden.Food}}) {
    const int64_t amount = Spoils(*Stock(loser, id), safe);
    if (amount == 0) continue;
    *Stock(loser, id) -= amount;
    *Stock(winner, id) += amount;
    taken[static_cast<int32_t>(taken.size())] = {.ResourceType = id,
                                                 .Quantity = static_cast<int32_t>(amount)};
  }
  return taken;
}

void TellOfRaid(Realm& realm, Person& raided, const FightingScript& script, int64_t fame) {
  const std::string& raider = script.Attacker.UserName;
  std::string lost;
  for (const auto& [place, cell] : script.Reward.Resources) {
    lost += fmt::format("{}{} {}", lost.empty() ? "lấy mất " : " và ", Grouped(cell.Quantity),
                        cell.ResourceType == resource::kGold ? "vàng" : "lương");
  }
  if (lost.empty()) lost = "nhưng của trong kho ngầm vẫn còn nguyên";
  if (fame > 0) lost += fmt::format(", uy danh giảm {}", Grouped(fame));
  const std::string news =
      script.IsAttackerWin ? fmt::format("Thành ngài vừa bị {} phá, {}!", raider, lost)
                           : fmt::format("Thành ngài giữ vững, quân canh đã đánh lui {}!", raider);
  std::string more = "Mở Đối thủ, chọn Chiến báo để xem lại trận này";
  more += script.IsAttackerWin ? " và báo thù; chọn Bố phòng để thêm quân canh." : ".";
  const int64_t truce = raided.player.Index->ProtectTo;
  if (script.IsAttackerWin && truce > realm.Clock()) {
    more += fmt::format(" Thành được đình chiến đến {}.", HourOf(truce));
  }
  Herald(realm, raided,
         {.sender = "Trạm canh",
          .title = script.IsAttackerWin ? "Thành bị đánh phá" : "Quân canh thắng trận",
          .news = news,
          .more = more,
          .times = script.IsAttackerWin ? 3 : 2,
          .at = script.CreateAt});
}

// Who loses a castle never loses his rank by it.
int64_t FameToLose(const Player& player) {
  const int64_t least = RowOf<tables::WarlordTitleInfo>(player.Game->Level).NeedGlory;
  return std::clamp<int64_t>(player.Game->Glory - least, 0, kGlory / 2);
}

// Fights it and tells both sides. Whoever attacks: who takes a castle gains fame, and who couldn't
// hold it loses up to half as much.
FightingScript Clash(Realm& realm, Person& attacker, std::map<int32_t, Troop> army,
                     Person& defender, int64_t now) {
  Player &own = attacker.player, &other = defender.player;
  static int32_t fought = 0;
  const auto id = static_cast<int32_t>(now % 1'000'000 * 100 + ++fought % 100);
  Side guards = FromCamp(other, Guards(other));

  // The stronger those are who stand against them, the more the raiders learn.
  constexpr int64_t kLeast = 900;
  const int64_t lesson = std::max<int64_t>(kLeast, PowerOf(guards.army, guards.heroes) / 3);

  FightingScript script = Fight(FromCamp(own, std::move(army)), std::move(guards), id, now);
  if (script.IsAttackerWin) script.Reward.Resources = Plunder(own, other);
  Teach(own, script.AttackerArmy, script.IsAttackerWin ? lesson : lesson / 3, script.Reward);
  own.Battle->CombatReports[script.Id] =
      other.Battle->CombatReports[script.Id] = {.Id = script.Id,
                                                .AttackerId = attacker.id,
                                                .AttackerName = own.Index->UserName,
                                                .IsWin = script.IsAttackerWin,
                                                .CreateAt = now,
                                                .DefenderId = defender.id,
                                                .DefenderName = other.Index->UserName};
  const int64_t lost = script.IsAttackerWin ? FameToLose(other) : 0;
  if (script.IsAttackerWin) {
    other.Index->ProtectTo = now + kShield;
    Honour(own, kGlory);
    Honour(other, -lost);
  }
  chronicle::Keep(realm.TheOptions().folder, kRaid, script);
  TellOfRaid(realm, defender, script, lost);
  return script;
}

void Raid(Turn& turn, const ask::Pvp& asked) {
  Person& other = turn.Other(asked.enemy_id);
  Player& own = turn.player();
  const int64_t now = turn.realm.Clock();
  Turn::Require(other.player.Index->ProtectTo < now,
                "Thành này đang đình chiến. Mời ngài chọn thành khác.");
  std::map<int32_t, Troop> army = AskedArmy(own, asked.formation);
  RequireArmy(army);
  PayTurns(own, kTurnsToRaid, now);
  const FightingScript script = Clash(turn.realm, turn.person(), std::move(army), other, now);
  if (script.IsAttackerWin) {
    ++turn.person().notes["did raids won"];
    const auto avenged = own.Battle->CombatReports.find(asked.revenge_script_id);
    if (avenged != own.Battle->CombatReports.end()) avenged->second.Revenged = true;
  }
  turn.Answer(PvpResponse{.Script = script});
}

Person* Rival(Realm& realm, const Person& person) {
  const auto ranking = Ranking(realm, person.server);
  const auto rival = std::ranges::find_if(ranking, [&](const Person* other) {
    return other != &person && PresenceOf(*other, realm.Clock()) == 0 &&
           other->player.Index->Level == person.player.Index->Level && !IsAtPeace(person, *other);
  });
  return rival == ranking.end() ? nullptr : *rival;
}

// Once, whoever has looked at his neighbours hears from one of them, unless a truce protects him:
// first come his spies, then his army.
const std::string kRaidedAt = "raided", kRaider = "raider";
constexpr int64_t kSpiesAhead = 300;

void SendRivalsSpies(Realm& realm, Person& person) {
  int64_t& raided = person.notes[kRaidedAt];
  if (raided != 0 || person.player.Index->ProtectTo > realm.Clock()) return;
  raided = 1;
  Person* rival = Rival(realm, person);
  if (rival == nullptr) return;
  raided = realm.Clock() + kSpiesAhead;
  person.notes[kRaider] = std::stoi(rival->id);
  Spy(*rival, person, realm.Clock());
  TellOfSpies(realm, person, *rival);
}

void SendRival(Realm& realm, Person& person, int64_t now) {
  const auto raided = person.notes.find(kRaidedAt);
  if (raided == person.notes.end() || raided->second <= 1 || raided->second > now) return;
  const int64_t then = std::exchange(raided->second, 1);  // he may have been away since
  Person* rival = realm.Find(fmt::to_string(person.notes[kRaider]));
  if (rival == nullptr || person.player.Index->ProtectTo > then || IsAtPeace(person, *rival)) {
    return;
  }
  int64_t& truce = rival->player.Index->ProtectTo;
  truce = std::min(truce, then);  // who marches out has none, and can be paid back
  Clash(realm, *rival, Guards(rival->player), person, then);
}

void FetchOpponents(Turn& turn, const ask::FetchOpponens& asked) {
  const auto ranking = Ranking(turn.realm, turn.person().server);
  SendRivalsSpies(turn.realm, turn.person());
  const auto pivot = std::ranges::find(ranking, asked.pivot, &Person::id) - ranking.begin();
  Turn::Require(pivot < std::ssize(ranking), "Không tìm thấy người này.");
  FetchOpponensResponse answer;
  const auto last = std::min<int64_t>(std::ssize(ranking), pivot + asked.lower_size + 1);
  for (auto i = std::max<int64_t>(0, pivot - asked.higher_size); i < last; ++i) {
    if (i != pivot || asked.keep_pivot) answer.Opponents.push_back(*ranking[i]->player.Index);
  }
  turn.Answer(answer);
}

void PullScript(Turn& turn, const ask::PullFightingScript& asked) {
  FightingScript script = chronicle::Recall(turn.realm.TheOptions().folder, kRaid, asked.script_id);
  script.IsAttacker = script.Defender.UserId != turn.person().id;  // so do onlookers read it
  if (!script.IsAttacker) script.Reward.UpdatedHeroes.clear();     // only the raider's have learnt
  turn.Answer(PullFightingScriptResponse{.Script = script});
}

const bool kRules =
    Register({FetchOpponents, UpdateBookmarks, SendSpies, PullScouting, Raid, PullScript}) &&
    RegisterPassing(SendRival);

}  // namespace
}  // namespace realm
