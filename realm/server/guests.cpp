#include "realm/server/guests.h"

#include <algorithm>
#include <functional>
#include <ranges>

#include "data/player/server_clock.h"
#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "realm/battles.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/player.h"
#include "realm/server/figures.h"
#include "realm/server/people.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace realm {

// As a lord's ranks let six heroes lead more men; arms don't.
static void Promote(Hero& hero) {
  constexpr int32_t kMost = 190;
  hero.Attributes.Soldiers += std::min(2 * hero.Level, kMost);
}

// What arms and rank add as a hero grows: about as much as to those of who plays here.
static void Equip(Hero& hero) {
  const int32_t percent = 100 + 3 * hero.Level / 2;
  for (const auto attribute :
       {&Attributes::Strength, &Attributes::Intelligence, &Attributes::Agility}) {
    hero.Attributes.*attribute = hero.Attributes.*attribute * percent / 100;
  }
}

// With heroes of a level, who lead as many as `men` says of each of them and of a lord's troop.
static Side Guest(int32_t number, int32_t level, int32_t reborn, bool equipped,
                  const std::function<int32_t(int32_t led, int32_t lords)>& men) {
  constexpr const char* kFamilies[] = {"Trần", "Lê", "Phạm", "Nguyễn", "Đinh",
                                       "Lý",   "Hồ", "Mạc",  "Vũ"};
  constexpr int32_t kMixed = 72;  // each family has each of the first eight names once
  constexpr const char* kNames[] = {"Kiên",  "Hùng", "Sơn", "Thao", "Bách", "Lâm",
                                    "Thanh", "Vân",  "Đạt", "Quý",  "Tuấn"};
  const int32_t name = number < kMixed ? number * 3 % 8 : 8 + (number - kMixed) / 9;
  Side side;
  side.who.UserId = std::to_string(kFirstGuest + number);
  side.who.UserName = std::string(kFamilies[number * 5 % 9]) + " " + kNames[name];
  side.who.KingdomId = 1 + number % 5;
  side.who.Level = 9 - number / 24;
  side.who.Glory = RowOf<tables::WarlordTitleInfo>(side.who.Level).NeedGlory * 11 / 10;
  constexpr int32_t kKinds[] = {5, 3, 6, 2, 2, 2}, kMen[] = {380, 640, 640, 700, 820, 700};
  constexpr int32_t kTrained = 3, kBestTrained = 6;
  constexpr int32_t kLearning = 10;  // levels of heroes, for one of soldiers
  const int32_t trained = equipped ? std::min(1 + level / kLearning, kBestTrained) : kTrained;
  int32_t place = 0;
  for (const int32_t role : {0, 1, 2, 3, 4, 5}) {
    const int32_t id = FollowerOf(kFirstGuest + number, place);
    if (tables::HeroInfo::mapInfo.Find(id) == nullptr) continue;
    side.heroes.push_back(MakeHero(id, level, 100, reborn));
    Hero& leader = side.heroes.back();
    Promote(leader);
    if (equipped) Equip(leader);
    leader.Power = PowerOf(leader.Attributes);
    const int32_t led = LedBy(leader, kKinds[place]);
    side.army[role] = {.Id = role + 1,
                       .LeaderId = id,
                       .SoldierType = kKinds[place],
                       .SoldierLevel = trained,
                       .DeployedSoldiers = men(led, kMen[place]),
                       .Role = role,
                       .Tactic = 1};
    ++place;
  }
  std::vector<int32_t> heroes;
  for (const Hero& hero : side.heroes) heroes.push_back(hero.Id);
  side.who.Warlord = FaceFor(side.who.UserName, heroes, 0);
  return side;
}

bool IsGuest(std::string_view id) {
  return id.size() == 4 && id >= std::to_string(kFirstGuest) &&
         id < std::to_string(kFirstGuest + kGuests);
}

Side Guest(int32_t number) {
  constexpr int32_t kLevel = 38;  // the same hero serves several, and is seen at one time
  return Guest(number, kLevel, 0, false, [number](int32_t led, int32_t lords) {
    return std::min(led, lords * (115 - number) / 100);
  });
}

Side GuestOf(std::string_view id) {
  return Guest(std::stoi(std::string(id)) - kFirstGuest);
}

int32_t PowerOf(const std::map<int32_t, Troop>& army, const std::vector<Hero>& heroes) {
  constexpr int32_t kOfLevel = 10;  // percent that each level of its soldiers adds to a troop
  int32_t power = 0;
  for (const auto& [role, troop] : army) {
    const int32_t men = troop.DeployedSoldiers * RowOf<tables::SoldierInfo>(troop.SoldierType).Unit;
    power += men * (100 + kOfLevel * (troop.SoldierLevel - 1)) / 100;
  }
  for (const Hero& hero : heroes) power += hero.Power;
  return power;
}

Side GuestOfPower(int32_t number, int32_t power) {
  static constexpr int32_t kHighest = 105, kReborn = 5;  // at the highest level one is born again
  const auto grown = [number](int32_t level) {
    return Guest(number, std::min(level, kHighest), std::max(0, level - kHighest), true,
                 [](int32_t led, int32_t) { return led; });
  };
  const auto levels = std::views::iota(2, kHighest + kReborn + 1);
  const auto above = std::ranges::partition_point(levels, [&](int32_t level) {
    const Side guest = grown(level);
    return PowerOf(guest.army, guest.heroes) <= power;
  });
  return grown(*above - 1);
}

// By how many percent they are better than others of their level: what was studied counts, their
// land, the season, a privilege.
static void Strengthen(const Player& player, std::map<int32_t, Troop>& army) {
  const Figures figures(player, ServerNow());
  const auto more = [](int64_t with, int64_t without) {
    return static_cast<int32_t>((with * 100 + without / 2) / std::max<int64_t>(1, without) - 100);
  };
  for (auto& [role, troop] : army) {
    const int32_t kind = troop.SoldierType, level = troop.SoldierLevel;
    const auto& plain =
        RowOf<tables::SoldierDetailInfo>(DataHelper::FindSoldierDetailId(kind, level));
    troop.SoldierDmg = more(DataHelper::SoldierDmg(kind, level, figures.model), plain.Dmg);
    troop.SoldierHp = more(DataHelper::SoldierHP(kind, level, figures.model), plain.HP);
  }
}

static void Command(Side& side) {
  for (auto& [role, troop] : side.army) {
    const auto leader = std::ranges::find(side.heroes, troop.LeaderId, &Hero::Id);
    if (leader == side.heroes.end()) continue;
    const HGeneralissimo& learnt = leader->Generalissimo;
    const auto added =
        DataHelper::AddedBy({learnt.Slot1, learnt.Slot2, learnt.Slot3}, troop.SoldierType);
    troop.SoldierDmg += added.damage;
    troop.SoldierHp += added.health;
  }
}

static Side Led(const Player& player, std::map<int32_t, Troop> army) {
  Strengthen(player, army);
  Side side{.who = *player.Index, .army = std::move(army)};
  side.heroes = Leaders(player, side.army);
  Command(side);
  return side;
}

Side FromCamp(const Player& player, std::map<int32_t, Troop> army) {
  Side side = Led(player, std::move(army));
  side.morale = player.Game->NhietHuyet;
  return side;
}

static Side ArmyOf(const Person& person, DrawnUp drawn_up) {
  const auto& army = drawn_up(*person.player.Battle);
  return Led(person.player, March(person.player, HasLeader(army) ? army : Mustered(person)));
}

Side ArmyOf(Realm& realm, const std::string& id, DrawnUp drawn_up) {
  if (const Person* known = realm.Find(id)) return ArmyOf(*known, drawn_up);
  const std::optional<Person> other = Imagine(realm, id, {});
  return other ? ArmyOf(*other, drawn_up) : GuestOf(id);
}

static int64_t MenOf(const std::map<int32_t, Troop>& army, int32_t Troop::* counted) {
  int64_t men = 0;
  for (const auto& [role, troop] : army) {
    if (troop.LeaderId <= 0) continue;
    men += int64_t{RowOf<tables::SoldierInfo>(troop.SoldierType).Unit} * troop.*counted;
  }
  return men;
}

Survivors SurvivorsOf(const std::map<int32_t, Troop>& army) {
  Survivors left;
  for (const auto& [role, troop] : army) left[role] = troop.AliveSoldier;
  return left;
}

int32_t Thin(Side& side, int32_t strong, const Survivors& left) {
  const int64_t all = MenOf(side.army, &Troop::DeployedSoldiers);
  for (auto& [role, troop] : side.army) {
    const auto found = left.find(role);
    const int32_t men =
        found != left.end() ? found->second : troop.DeployedSoldiers * strong / kFresh;
    troop.DeployedSoldiers = std::max(1, men);
  }
  side.strong = strong;
  const int64_t here = MenOf(side.army, &Troop::DeployedSoldiers);
  return static_cast<int32_t>(here * kFresh / std::max<int64_t>(1, all));
}

void Thin(Survivors& left, int32_t before, int32_t strong) {
  for (auto& [role, men] : left) men = men * strong / before;
}

int64_t MenLeft(const std::map<int32_t, Troop>& army) {
  return MenOf(army, &Troop::AliveSoldier);
}

int32_t StrongAfter(const std::map<int32_t, Troop>& army, int32_t strong) {
  const int64_t came = MenOf(army, &Troop::DeployedSoldiers);
  return came <= 0 ? 0 : static_cast<int32_t>(strong * MenLeft(army) / came);
}

// Each kind deals more to another: so much of it as others lead that one.
static void Face(std::map<int32_t, Troop>& army, const std::map<int32_t, Troop>& enemies) {
  std::map<int32_t, int64_t> places;  // by kind
  int64_t all = 0;
  for (const auto& [role, enemy] : enemies) {
    const int32_t unit = tables::SoldierInfo::mapInfo.OrUnknown(enemy.SoldierType).Unit;
    places[enemy.SoldierType] += int64_t{enemy.DeployedSoldiers} * unit;
    all += int64_t{enemy.DeployedSoldiers} * unit;
  }
  for (auto& [role, troop] : army) {
    const tables::Ints& more =
        tables::SoldierInfo::mapInfo.OrUnknown(troop.SoldierType).GiveMoreDamageTo;
    if (more.size() < 2 || all == 0) continue;
    troop.SoldierDmg += static_cast<int32_t>(places[more[0]] * more[1] / all);
  }
}

FightingScript Fight(Side attacker, Side defender, int32_t id, int64_t at) {
  const std::map<int32_t, Troop> attackers = attacker.army, defenders = defender.army;
  Face(attacker.army, defender.army);
  Face(defender.army, attacker.army);
  FightingScript opening;
  opening.Id = id;
  opening.CreateAt = at;
  opening.IsAttacker = true;
  opening.Attacker = attacker.who;
  opening.Defender = defender.who;
  opening.AttackerArmy = std::move(attacker.army);
  opening.DefenderArmy = std::move(defender.army);
  opening.AttackerHeroes = std::move(attacker.heroes);
  opening.DefenderHeroes = std::move(defender.heroes);
  opening.AttNhietHuyet = attacker.morale;
  opening.DefNhietHuyet = defender.morale;
  opening.AttStrong = attacker.strong;
  opening.DefStrong = defender.strong;
  FightingScript script = Decide(std::move(opening), DataHelper::StrategyChance).script;
  // The report shows what a troop brings to every battle, whomever it meets.
  for (auto& [role, troop] : script.AttackerArmy) troop.SoldierDmg = attackers.at(role).SoldierDmg;
  for (auto& [role, troop] : script.DefenderArmy) troop.SoldierDmg = defenders.at(role).SoldierDmg;
  script.Reward = {};  // nobody plunders here
  return script;
}

}  // namespace realm
