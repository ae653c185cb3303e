/*
 * Makes the sides that meet in battle and lets them fight. A Side comes either from Guest, which
 * invents an opponent from a number, or from a player through Led or FromCamp, where his bonuses
 * and his leaders' commands are worked into the troops. Fight adds what each kind of soldier gains
 * against the enemy it meets, has the battle decided and returns its script. Thin, MenLeft and
 * StrongAfter carry the losses of one battle over to the next.
 */
#include "realm/server/guests.h"

#include <algorithm>

#include "data/player/server_clock.h"
#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "realm/battles.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/player.h"
#include "realm/server/armies.h"
#include "realm/server/figures.h"
#include "realm/server/people.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace realm {

// Nothing here is left to chance: the name, rank and numbers of men follow from the number. It has
// to stay from 0 to 98, since 99 would give name 8 + 27 / 9 = 11, past the end of kNames.
Side Guest(int32_t number) {
  constexpr const char* kFamilies[] = {"Trần", "Lê", "Phạm", "Nguyễn", "Đinh",
                                       "Lý",   "Hồ", "Mạc",  "Vũ"};
  constexpr int32_t kMixed = 72;  // each family has each of the first eight names once
  constexpr const char* kNames[] = {"Kiên",  "Hùng", "Sơn", "Thao", "Bách", "Lâm",
                                    "Thanh", "Vân",  "Đạt", "Quý",  "Tuấn"};
  constexpr int32_t kLevel = 38, kTrained = 3, kByRank = 76;
  // Among the first 72 numbers no full name comes twice, because 9 and 8 share no divisor, nor do
  // the factors 5 and 3 with them. After that the last three names take nine numbers each: 72 to
  // 80 get "Đạt", 81 to 89 "Quý".
  const int32_t name = number < kMixed ? number * 3 % 8 : 8 + (number - kMixed) / 9;
  Side side;
  side.who.UserId = std::to_string(kFirstGuest + number);
  side.who.UserName = std::string(kFamilies[number * 5 % 9]) + " " + kNames[name];
  side.who.KingdomId = 1 + number % 5;
  // Falls by one every 24 guests: 9 for numbers 0 to 23, 5 from 96 on. The glory is then a tenth
  // above what that level needs.
  side.who.Level = 9 - number / 24;
  side.who.Glory = RowOf<tables::WarlordTitleInfo>(side.who.Level).NeedGlory * 11 / 10;
  // Both arrays are read by role and must stay of equal length.
  constexpr int32_t kKinds[] = {5, 3, 6, 2, 2, 2}, kMen[] = {380, 640, 640, 700, 820, 700};
  for (int32_t role = 0; role < std::ssize(kKinds); ++role) {
    Hero& leader =
        side.heroes.emplace_back(MakeHero(FollowerOf(kFirstGuest + number, role), kLevel));
    // The soldiers are raised before the power is worked out from the attributes, so that it
    // includes them.
    leader.Attributes.Soldiers += kByRank;
    leader.Power = PowerOf(leader.Attributes);
    // A higher number brings fewer men: of 640, guest 0 has 736 and guest 50 has 416, unless his
    // leader can lead only fewer.
    side.army[role] = {.Id = role + 1,
                       .LeaderId = leader.Id,
                       .SoldierType = kKinds[role],
                       .SoldierLevel = kTrained,
                       .DeployedSoldiers =
                           std::min(LedBy(leader, kKinds[role]), kMen[role] * (115 - number) / 100),
                       .Role = role,
                       .Tactic = 1};
  }
  side.who.Warlord = side.heroes.front().Id;
  return side;
}

bool IsGuest(std::string_view id) {
  // Texts of digits compare like numbers only when they are equally long, hence the test of the
  // size. The bounds must have four digits too; the upper one is no longer a guest.
  return id.size() == 4 && id >= std::to_string(kFirstGuest) &&
         id < std::to_string(kFirstGuest + kGuests);
}

int32_t PowerOf(const std::map<int32_t, Troop>& army, const std::vector<Hero>& heroes) {
  constexpr int32_t kOfLevel = 10;  // percent that each level of its soldiers adds to a troop
  int32_t power = 0;
  for (const auto& [role, troop] : army) {
    const int32_t men = troop.DeployedSoldiers * RowOf<tables::SoldierInfo>(troop.SoldierType).Unit;
    // Level 1 adds nothing: 250 men of level 3 count as 250 * 120 / 100 = 300.
    power += men * (100 + kOfLevel * (troop.SoldierLevel - 1)) / 100;
  }
  for (const Hero& hero : heroes) power += hero.Power;
  return power;
}

int32_t PowerOf(const Player& player, const std::map<int32_t, FormationTroop>& drawn_up) {
  const std::map<int32_t, Troop> army = March(player, drawn_up);
  return PowerOf(army, Leaders(player, army));
}

// By how many percent they are better than others of their level: what was studied counts, their
// land, the season, a privilege.
static void Strengthen(const Player& player, std::map<int32_t, Troop>& army) {
  const Figures figures(player, ServerNow());
  const auto more = [](int64_t with, int64_t without) {
    // Gives the gain in whole percent, rounded to the nearest: 7 against 6 is 703 / 6 = 117, so
    // 17. The lower bound of 1 keeps a plain figure of 0 from dividing by zero.
    return static_cast<int32_t>((with * 100 + without / 2) / std::max<int64_t>(1, without) - 100);
  };
  for (auto& [role, troop] : army) {
    const int32_t kind = troop.SoldierType, level = troop.SoldierLevel;
    const auto& plain =
        RowOf<tables::SoldierDetailInfo>(DataHelper::FindSoldierDetailId(kind, level));
    // These fields hold percents and not the figures themselves. They are overwritten here, so
    // this must run before Command, which adds to them.
    troop.SoldierDmg = more(DataHelper::SoldierDmg(kind, level, figures.model), plain.Dmg);
    troop.SoldierHp = more(DataHelper::SoldierHP(kind, level, figures.model), plain.HP);
  }
}

// What their leaders' commands add to the soldiers of each kind.
static void Command(Side& side) {
  constexpr int32_t kDamage = 1;
  for (auto& [role, troop] : side.army) {
    const auto leader = std::ranges::find(side.heroes, troop.LeaderId, &Hero::Id);
    if (leader == side.heroes.end()) continue;
    const HGeneralissimo& learnt = leader->Generalissimo;
    for (const int32_t id : {learnt.Slot1, learnt.Slot2, learnt.Slot3}) {
      const auto* command = tables::GeneralissimoInfo::mapInfo.Find(id);
      // A slot whose id isn't in the table is passed over, and so is a command for another kind of
      // soldier than the one he leads now.
      if (command == nullptr || command->SoldierType != troop.SoldierType) continue;
      (command->BonusType == kDamage ? troop.SoldierDmg : troop.SoldierHp) += command->Effect;
    }
  }
}

Side Led(const Player& player, std::map<int32_t, Troop> army) {
  Strengthen(player, army);
  Side side{.who = *player.Index, .army = std::move(army)};
  // Read from side.army, as the parameter has been moved away by now. The leaders must be in place
  // before Command, which looks them up by the LeaderId of a troop.
  side.heroes = Leaders(player, side.army);
  Command(side);
  return side;
}

Side Led(const Player& player, const std::map<int32_t, FormationTroop>& drawn_up) {
  return Led(player, March(player, drawn_up));
}

Side FromCamp(const Player& player, std::map<int32_t, Troop> army) {
  Side side = Led(player, std::move(army));
  // Only here does the player's present NhietHuyet come in; Led leaves the morale as a Side has it
  // from the start.
  side.morale = player.Game->NhietHuyet;
  return side;
}

static int64_t MenOf(const std::map<int32_t, Troop>& army, int32_t Troop::* counted) {
  int64_t men = 0;
  for (const auto& [role, troop] : army) {
    // Troops that nobody leads don't count. The caller picks the field to add up, so that those
    // who came and those left are counted by the same rule.
    if (troop.LeaderId <= 0) continue;
    men += int64_t{RowOf<tables::SoldierInfo>(troop.SoldierType).Unit} * troop.*counted;
  }
  return men;
}

void Thin(Side& side, int32_t strong) {
  for (auto& [role, troop] : side.army) {
    // At half of kFresh, 600 become 300. At least one stays, so no troop is emptied. It works on
    // the present number, so a second call on the same side would thin it again.
    troop.DeployedSoldiers = std::max(1, troop.DeployedSoldiers * strong / kFresh);
  }
  side.strong = strong;
}

int64_t MenLeft(const std::map<int32_t, Troop>& army) {
  return MenOf(army, &Troop::AliveSoldier);
}

int32_t StrongAfter(const std::map<int32_t, Troop>& army, int32_t strong) {
  const int64_t came = MenOf(army, &Troop::DeployedSoldiers);
  // The share of men left is taken of the strength they came with: strong 80 with 250 left of 1000
  // gives 20, rounded down. An army that brought nobody gets 0 instead of a division by zero.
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
    // The table gives the kind that suffers more and by how many percent. With 50 percent against
    // a kind that makes up 300 of 1000 enemies, 300 * 50 / 1000 = 15 is added; if nobody leads
    // that kind, 0.
    troop.SoldierDmg += static_cast<int32_t>(places[more[0]] * more[1] / all);
  }
}

int32_t NextScript(int64_t now) {
  constexpr int32_t kASecond = 100;
  static int32_t fought = 0;
  // Time 1,234,567 gives 23,456,700 plus the counter's last two digits, so a hundred battles
  // within one second get different ids. The remainder keeps the result below 100 million, well
  // within 32 bits.
  return static_cast<int32_t>(now % 1'000'000 * kASecond + ++fought % kASecond);
}

FightingScript Fight(Side attacker, Side defender, int32_t id, int64_t at) {
  // Kept from before Face raises the damage, to be put back into the script after the battle. Face
  // reads only the kinds and numbers of the enemy, so the order of its two calls doesn't matter.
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
