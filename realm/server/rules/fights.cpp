/*
 * Lets the players of a server find, spy on and raid each other. Neighbours fills a thinly peopled
 * server before listing it, Ranking sorts that list by glory, and FetchOpponents cuts a window out
 * of it. A raid checks both sides, takes its turns, lets the armies fight, and then moves goods
 * and glory before Report files the script. Spying leaves a report with both sides. Scripts and a
 * spy's findings are kept in the chronicle, from which the pull requests read them again.
 */
#include <algorithm>
#include <random>
#include <ranges>
#include <set>

#include "data/rules/buildings.h"
#include "data/rules/features.h"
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
#include "realm/server/armies.h"
#include "realm/server/chronicle.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "realm/server/rules/fights.h"
#include "realm/server/rules/guild.h"
#include "realm/server/settlers.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"

// Players against players: the ranking, spies, raids and what is told of them.
namespace realm {
namespace {

namespace building = DataHelper::building;

constexpr int32_t kTurnsToSpy = 3, kTurnsToRaid = 10;
// The shield is in seconds, four hours. A winner gains the full glory, and a loser gives up at
// most half as much, 80.
constexpr int64_t kShield = 4 * 3600, kGlory = 160;
constexpr std::string_view kRaid = "raid";

// Adds thirty lords at once to a server with at most twelve people. Afterwards it has more than
// twelve, so further calls return early and it can be run before each listing.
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
    // As 11 and 30 share no divisor, i * 11 % 30 takes each value from 0 to 29 once, which
    // scatters the ranks. The last term stays below the step of 800, so no two of these amounts
    // are equal: i = 1 gives 800 * (11 - 15) + 53 = -3147. Beginners rise evenly instead, with 160
    // for i = 2.
    Honour(person.player,
           begins ? 60 + 25 * i * i : 800 * (i * 11 % kMost - kMost / 2) + i * i * 53 % 770);
    Index& index = *person.player.Index;
    index.UserName = NameHere(realm, kNames[i]);
    FitPalace(person.player);
    constexpr int32_t kLeast = 72;
    Vary(person.player, i, kLeast);
    // No two neighbours look alike.
    const auto heroes = std::ssize(person.player.Heroes->Heroes_);
    // The insertion in the condition both tests a face and claims it. If it is taken, the next
    // follower is tried; when they run out, the last one stays even if somebody else has it.
    for (int32_t place = 1; !faces.insert(index.Warlord).second && place < heroes; ++place) {
      index.Warlord = FollowerOf(std::stoi(person.id), place);
    }
    // One in four is under truce and can't be raided yet: half an hour for i = 1, two and a half
    // hours for i = 5.
    index.ProtectTo = i % 4 == 1 ? realm.Clock() + 1800 * i : 0;
    // Two out of three get a place through Settle.
    if (i % 3 != 2) Settle(realm, person, i * 5);
  }
}

}  // namespace

void Vary(Player& player, int number, int32_t least) {
  constexpr int32_t kPeasants = 1, kWings[] = {3, 6, 2};
  for (auto* army : {&player.Battle->DefendForce1, &player.Battle->PvpAtkForce1}) {
    for (auto& [role, troop] : *army) {
      if ((role == 1 || role == 2) && troop.SoldierType != kPeasants) {
        // The wing depends on the number and the role, so neighbours differ: number 0 in role 1
        // takes the entry at position 1, kind 6. Peasants stay peasants, and other roles keep
        // their kind.
        troop.SoldierType = kWings[static_cast<size_t>(number + role) % std::size(kWings)];
      }
      // The share runs from least to least + 49 percent, so with 72 an army may also grow, up to
      // 121. Number 1 in role 1 has 72 + 60 % 50 = 82 percent, making 410 of 500. It scales what
      // is there, so a second call would compound.
      troop.DeployedSoldiers = troop.AliveSoldier =
          troop.DeployedSoldiers * (least + (number * 37 + role * 23) % 50) / 100;
    }
  }
}

void FitPalace(Player& player) {
  Building& palace = player.Castle->Buildings[building::kHeadquarters];
  // Steps down until the lord's level allows the headquarters. The table must have a row for each
  // level tried, since the pointer is used unchecked.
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
  // Asking for the list may therefore add people to the realm.
  Populate(realm, server);
  std::vector<Person*> all;
  for (auto& [id, person] : realm.people) {
    if (person.server == server) all.push_back(&person);
  }
  return all;
}

namespace {

std::vector<Person*> Ranking(Realm& realm, const std::string& server) {
  std::vector<Person*> ranking = Neighbours(realm, server);
  // Highest glory first, so a smaller index means a better rank. The order among equals isn't
  // fixed.
  std::ranges::sort(ranking, std::greater(),
                    [](const Person* person) { return person->player.Index->Glory; });
  return ranking;
}

// --- Lists of names: id, name, id, name ---

void ChangeNames(Turn& turn, std::vector<std::string>& names, const std::string& who, bool add) {
  // An addition looks the person up; a removal takes the id as it was sent, without a lookup.
  const std::string id = add ? turn.Other(who).id : who;
  const auto at = std::ranges::find(names, id);
  if (!add) {
    Turn::Require(at != names.end(), "Người này không có trong danh sách.");
    // The id and the name after it go together, which relies on the list holding whole pairs.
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
  // From 1,000,000 with 250,000 hidden, 750,000 / 25 = 30,000 is taken. A store smaller than its
  // hidden part gives 0 and not a negative amount, and the upper limit lets Plunder narrow the
  // result to 32 bits.
  return std::clamp<int64_t>((stock - hidden) / kShare, 0, kMost);
}

// Who guards a castle: the army on watch, or else those who are at hand.
std::map<int32_t, Troop> Guards(const Player& player) {
  // The player is constant here: the improvised army below is made up from the size of his camp,
  // and no soldiers are taken out of it.
  std::map<int32_t, Troop> army = March(player, OnWatch(*player.Battle));
  if (!army.empty()) return army;
  constexpr int32_t kPeasants = 1, kInfantry = 2, kCavalry = 5, kFew = 30;
  const SoldierQuantity& camp = player.Game->Soldiers;
  auto hero = player.Heroes->Heroes_.begin();
  for (const int32_t role : {3, 4, 0, 1}) {
    // Roles are filled in this order with one hero each, so a player with two heroes has troops in
    // roles 3 and 4 only, and one with none has no guards.
    if (hero == player.Heroes->Heroes_.end()) break;
    // The infantry is shared by three; where no soldiers are left, the villagers come.
    const int64_t there = role == 0 ? camp.Cavalry : camp.Infantry / 3;
    const int32_t kind = there < kFew ? kPeasants : role == 0 ? kCavalry : kInfantry;
    // The upper limit is 420 men for role 3, 460 for 4, 300 for 0 and 340 for 1. With 3000
    // infantry each share is 1000, so role 3 gets 420; with 60 the share is 20, and 30 peasants
    // come instead.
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
  // One above the highest id in both lists, so a new scouting report shares its id with no report
  // the player already has. Empty lists give 1.
  int32_t next = 1;
  for (const auto& [id, report] : battle.CombatReports) next = std::max(next, id + 1);
  for (const auto& [id, report] : battle.ScoutReports) next = std::max(next, id + 1);
  return next;
}

std::string Findings(const Person& other) {
  // Describes the stores and guards as they are at this moment. To show the same text later it has
  // to be kept, as SendSpies does.
  const Player& his = other.player;
  const Resource& stores = his.Game->Resource;
  std::string found = fmt::format("Trong kho: <b>{}</b> vàng, <b>{}</b> lương.",
                                  Grouped(stores.Gold), Grouped(stores.Food));
  for (const auto& [role, troop] : Guards(his)) {
    found += fmt::format("\n<b>{}</b>: {} {}", NameOf(RowOf<tables::HeroInfo>(troop.LeaderId).Name),
                         Grouped(troop.DeployedSoldiers),
                         NameOf(RowOf<tables::SoldierInfo>(troop.SoldierType).Name));
  }
  return found;
}

ScoutResult Found(Turn& turn, const Person& other, int32_t id, int64_t at, bool own) {
  // The level is that of the player who asks, and at least 1.
  const int32_t level = std::max(1, turn.player().Castle->SpyScore.Level);
  return {.Id = id,
          .CreateAt = at,
          .EnemyInfo = *other.player.Index,
          .IsMyScout = own,
          .ScoutLevel = level,
          .Text = Findings(other)};
}

// Both sides hear of it; returns what the spy's own report is called.
int32_t Spy(Realm& realm, Person& spy, Person& other, int64_t at) {
  const auto report = [at](Person& whose, const Person& enemy, bool own) {
    // Each side numbers its own reports, so the same visit may have different ids for the two.
    const int32_t id = NextReport(*whose.player.Battle);
    whose.player.Battle->ScoutReports[id] = {.Id = id,
                                             .CreateAt = at,
                                             .IsMyScout = own,
                                             .EnemyName = enemy.player.Index->UserName,
                                             .EnemyId = enemy.id};
    return id;
  };
  report(other, spy, false);
  Announce(realm, other,
           fmt::format("Thành ngài bị do thám, người của {} đã vào xem!",
                       Plain(spy.player.Index->UserName)));
  return report(spy, other, true);
}

void SendSpies(Turn& turn, const ask::Scout& asked) {
  Person& other = turn.Other(asked.enemy_id);
  const int64_t now = turn.realm.Clock();
  // Paid before anything is written, so a spy without turns leaves no trace with either side.
  PayTurns(turn.player(), kTurnsToSpy, now);
  // The same moment goes into the report and the findings; PullScouting matches them by it.
  const int32_t id = Spy(turn.realm, turn.person(), other, now);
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
  // Ids are one above the highest present, so one could come back after the newest reports are
  // gone. The time tells whether the kept findings belong to this report.
  if (found && found->CreateAt == report->second.CreateAt) {
    return turn.Answer(PullScoutResponse{.ScoutResult = *found});
  }
  // Without kept findings the castle is described as it is now, under the old id and time. This
  // serves the side that was spied upon, since Spy itself keeps none.
  turn.Answer(PullScoutResponse{.ScoutResult =
                                    Found(turn, turn.Other(report->second.EnemyId), report->first,
                                          report->second.CreateAt, report->second.IsMyScout)});
}

// --- Raids ---

std::map<int32_t, Troop> AskedArmy(const Player& player, const Formation& asked) {
  using namespace DataHelper::troop;
  std::map<int32_t, Troop> army;
  for (const auto& [role, troop] : asked) {
    // A place without a leader or soldiers is left out, so the army may come out empty; Raid
    // passes it to RequireArmy.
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
    // A store that yields nothing gets no cell.
    if (amount == 0) continue;
    *Stock(loser, id) -= amount;
    *Stock(winner, id) += amount;
    // Cells are numbered by how many there are already: gold 0 and food 1, or food 0 if no gold
    // was taken.
    taken[static_cast<int32_t>(taken.size())] = {.ResourceType = id,
                                                 .Quantity = static_cast<int32_t>(amount)};
  }
  return taken;
}

// Who loses a castle never loses his rank by it.
int64_t FameToLose(const Player& player) {
  const int64_t least = RowOf<tables::WarlordTitleInfo>(player.Game->Level).NeedGlory;
  // With 1030 glory and 1000 needed for the level, 30 is lost and not 80; at or below the
  // threshold nothing is lost.
  return std::clamp<int64_t>(player.Game->Glory - least, 0, kGlory / 2);
}

// Both sides hear of it, and can see it again. Who attacks gives up his own truce, but for a
// newcomer's: nothing warns him.
void Report(Realm& realm, Person& attacker, Person& defender, const FightingScript& script) {
  Index& own = *attacker.player.Index;
  if (own.ProtectTo != own.CreateAt + kFirstTruce) own.ProtectTo = 0;
  const std::string& raider = own.UserName;
  const CombatReport report{.Id = script.Id,
                            .AttackerId = attacker.id,
                            .AttackerName = raider,
                            .IsWin = script.IsAttackerWin,
                            .CreateAt = script.CreateAt,
                            .DefenderId = defender.id,
                            .DefenderName = defender.player.Index->UserName};
  for (const std::string& id : {attacker.id, defender.id}) {
    realm.Find(id)->player.Battle->CombatReports[script.Id] = report;
  }
  // PullScript can later show the fight only because the script is kept here under the same id as
  // both reports.
  chronicle::Keep(realm.TheOptions().folder, kRaid, script);
  Announce(realm, defender,
           script.IsAttackerWin ? fmt::format("Thành ngài vừa bị {} phá!", Plain(raider))
                                : fmt::format("Quân canh đã đánh lui {}!", Plain(raider)));
}

void Raid(Turn& turn, const ask::Pvp& asked) {
  Person& defender = turn.Other(asked.enemy_id);
  Player &own = turn.player(), &other = defender.player;
  const int64_t now = turn.realm.Clock();
  // The checks, down to that of the army, stand before PayTurns, so a raid refused by them costs
  // no turns.
  RequireRank(*own.Game, feature::kFightsFromLevel);
  Turn::Require(other.Game->Level >= feature::kFightsFromLevel,
                "Chủ thành này chưa đến cấp giao chiến.");
  Turn::Require(other.Index->ProtectTo < now,
                "Thành này đang đình chiến. Mời ngài chọn thành khác.");
  std::map<int32_t, Troop> army = AskedArmy(own, asked.formation);
  RequireArmy(army);
  PayTurns(own, kTurnsToRaid, now);
  Side guards = FromCamp(other, Guards(other));
  // The stronger those are who stand against them, the more the raiders learn.
  constexpr int64_t kLeast = 900;
  // Reckoned before the fight, because the guards are moved into it. A power of 3000 teaches 1000;
  // one of 2000 would give 666 and is raised to 900. A defeat teaches a third of it.
  const int64_t lesson = std::max<int64_t>(kLeast, PowerOf(guards.army, guards.heroes) / 3);
  FightingScript script =
      Fight(FromCamp(own, std::move(army)), std::move(guards), NextScript(now), now);
  if (script.IsAttackerWin) {
    script.Reward.Resources = Plunder(own, other);
    // Opens a new truce for the loser, which the check of ProtectTo above holds against further
    // raiders.
    other.Index->ProtectTo = now + kShield;
    Honour(own, kGlory);
    Honour(other, -FameToLose(other));
    // NewDeeds reads this counter when it is asked for "raids won", so the key must keep its
    // wording.
    ++turn.person().notes["did raids won"];
    // The client names the earlier raid being avenged; an id that isn't among his reports is
    // passed over.
    const auto avenged = own.Battle->CombatReports.find(asked.revenge_script_id);
    if (avenged != own.Battle->CombatReports.end()) avenged->second.Revenged = true;
  }
  Teach(own, script.AttackerArmy, script.IsAttackerWin ? lesson : lesson / 3, script.Reward);
  // Report files the script as it stands, so the reward must be complete by now.
  Report(turn.realm, turn.person(), defender, script);
  turn.Answer(PvpResponse{.Script = script});
}

// Whoever may be attacked and looks at his neighbours finds, once, that one of them has been with
// him.
void SendRival(Realm& realm, Person& person) {
  const int64_t now = realm.Clock();
  const Player& player = person.player;
  if (player.Game->Level < feature::kFightsFromLevel || player.Index->ProtectTo >= now) return;
  // This comes after the checks above, so somebody too low in level or under truce keeps his one
  // visit for later. It is used up even if no fitting rival is found.
  if (std::exchange(person.notes["raided"], 1) != 0) return;
  for (Person* other : Ranking(realm, person.server)) {
    const int32_t guild = other->player.Communication->GuildId;
    const bool friendly = guild > 0 && guild == player.Communication->GuildId;
    // The highest in the ranking who has the same level and isn't of the same guild is taken. A
    // guild of 0 means none, so two players without one aren't friends.
    if (other == &person || friendly || other->player.Index->Level != player.Index->Level) continue;
    Spy(realm, *other, person, now);
    // The fight is told but has no further price: Plunder and Honour aren't called, so goods and
    // glory stay, and no shield is given.
    return Report(realm, *other, person,
                  Fight(FromCamp(other->player, Guards(other->player)),
                        FromCamp(player, Guards(player)), NextScript(now), now));
  }
}

void FetchOpponents(Turn& turn, const ask::FetchOpponens& asked) {
  SendRival(turn.realm, turn.person());
  const auto ranking = Ranking(turn.realm, turn.person().server);
  const auto pivot = std::ranges::find(ranking, asked.pivot, &Person::id) - ranking.begin();
  // A search without a match ends one past the last index, which is refused here.
  Turn::Require(pivot < std::ssize(ranking), "Không tìm thấy người này.");
  FetchOpponensResponse answer;
  // With pivot 10 and five asked for on either side, the window runs from index 5 to 15, as last
  // is exclusive. Both ends are cut to the list.
  const auto last = std::min<int64_t>(std::ssize(ranking), pivot + asked.lower_size + 1);
  for (auto i = std::max<int64_t>(0, pivot - asked.higher_size); i < last; ++i) {
    // The pivot itself is left out unless the client wants it kept.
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

// SendRival has no request of its own; it runs when somebody fetches opponents.
const bool kRules =
    Register({FetchOpponents, UpdateBookmarks, SendSpies, PullScouting, Raid, PullScript});

}  // namespace
}  // namespace realm
