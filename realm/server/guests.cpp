#include "realm/server/guests.h"

#include "realm/battles.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/player.h"
#include "realm/server/people.h"
#include "tables/heroes.h"

namespace realm {

Side Guest(int32_t number) {
  constexpr const char* kFamilies[] = {"Trần", "Lê", "Phạm", "Nguyễn", "Đinh",
                                       "Lý",   "Hồ", "Mạc",  "Vũ"};
  constexpr const char* kNames[] = {"Kiên", "Hùng", "Sơn", "Thao", "Bách", "Lâm", "Thanh", "Vân"};
  Side side;
  side.who.UserId = std::to_string(kFirstGuest + number);
  side.who.UserName = std::string(kFamilies[number * 5 % 9]) + " " + kNames[number * 3 % 8];
  side.who.KingdomId = 1 + number % 5;
  side.who.Level = 9 - number / 18;
  const int32_t strength = 115 - number;  // in percent of a lord's
  constexpr int32_t kKinds[] = {5, 3, 6, 1, 2, 6}, kMen[] = {380, 640, 640, 700, 820, 700};
  constexpr int32_t kLevel = 38;  // the same hero serves several, and is seen at one time
  int32_t place = 0;
  for (const int32_t role : {0, 1, 2, 3, 4, 5}) {
    const int32_t id = 1 + (number * 7 + place * 11) % 50;
    if (tables::HeroInfo::mapInfo.Find(id) == nullptr) continue;
    side.heroes.push_back(MakeHero(id, kLevel));
    side.army[role] = {.Id = role + 1,
                       .LeaderId = id,
                       .SoldierType = kKinds[place],
                       .SoldierLevel = 3,
                       .DeployedSoldiers = kMen[place] * strength / 100,
                       .Role = role,
                       .Tactic = 1};
    ++place;
  }
  side.who.Warlord = side.heroes.empty() ? 0 : side.heroes.front().Id;
  return side;
}

Side GuestAs(int32_t number, const std::string& id, const std::string& name, int32_t warlord) {
  Side side = Guest(number);
  side.who.UserId = id;
  side.who.UserName = name;
  side.who.Warlord = warlord;
  return side;
}

Side ArmyOf(Realm& realm, const std::string& id, DrawnUp drawn_up) {
  const Person* person = realm.Find(id);
  if (person == nullptr) return Guest(std::stoi(id) - kFirstGuest);
  const Player& player = person->player;
  Side side{.who = *player.Index, .army = March(player, drawn_up(*player.Battle))};
  side.heroes = Leaders(player, side.army);
  return side;
}

void Thin(Side& side, int32_t strong) {
  for (auto& [role, troop] : side.army) {
    troop.DeployedSoldiers = std::max(1, troop.DeployedSoldiers * strong / kFresh);
  }
  side.strong = strong;
}

FightingScript Fight(Side attacker, Side defender, int32_t id, int64_t at) {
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
  FightingScript script = Decide(std::move(opening)).script;
  script.Reward = {};  // nobody plunders here
  return script;
}

}  // namespace realm
