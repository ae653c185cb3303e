/*
 * Turns the heroes, camp and formations of a player into armies that can fight, and keeps the
 * camp's numbers in step with the guard. A formation comes in through Accepted, which checks it
 * role by role, or from DrawUp, which makes a new player's first ones. March then drops the places
 * without men or leader, and Leaders copies the heroes in the same order of roles. Soldiers on
 * watch are not in the camp, so whoever changes the formation that OnWatch gives first calls Watch
 * with -1 and afterwards with 1.
 */
#include <algorithm>

#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/armies.h"
#include "tables/rules.h"

namespace realm {

using namespace DataHelper::troop;
using Army = std::map<int32_t, FormationTroop>;

// Gives a reference, so callers add and subtract in place. Kinds count from 1 in the order of this
// list: 5 is Cavalry, and 0 or 7 is refused. LevelOf keeps the same order, so a new kind has to go
// into both.
int64_t& Camp(Player& player, int32_t kind) {
  SoldierQuantity& camp = player.Game->Soldiers;
  int64_t* const kinds[] = {&camp.Peasant,       &camp.Infantry, &camp.Archers,
                            &camp.FlailElephant, &camp.Cavalry,  &camp.Sword};
  if (kind < 1 || kind > 6) throw Refusal{"Không có loại quân này."};
  return *kinds[kind - 1];
}

// The level follows the present glory and can fall with it, while the two peaks stay. The copies
// in Index are what others read of him, so they change here too.
void Honour(Player& player, int64_t glory) {
  Game& game = *player.Game;
  game.Glory += static_cast<decltype(game.Glory)>(glory);
  game.PeakGlory = std::max(game.PeakGlory, game.Glory);
  game.Level = DataHelper::GloryLevel(game.Glory);
  game.PeakLevel = std::max(game.PeakLevel, game.Level);
  player.Index->Glory = game.Glory;
  player.Index->Level = game.Level;
  // Made anew with one entry for each role from 0 to 6, by the present level and not the peak.
  // DrawUp and Accepted use the role as an index into it without checking its length.
  player.Battle->UnlockRole.clear();
  for (int32_t role = 0; role < kArmyRoles; ++role) {
    player.Battle->UnlockRole.push_back(RowOf<tables::CBRoleInfo>(role).UnlockLevel <= game.Level);
  }
}

void Teach(Player& player, const std::map<int32_t, Troop>& army, int64_t exp, Gift& brought) {
  brought.UpdatedHeroes.clear();
  for (const auto& [role, troop] : army) {
    // Throws if the player no longer has the leader, so an army has to be taught before any of its
    // heroes leaves him.
    Hero& hero = player.Heroes->Heroes_.at(troop.LeaderId);
    // BeforeExp has to be read before the next line adds to it.
    brought.UpdatedHeroes[role] = {.HeroType = hero.Id, .GainExp = exp, .BeforeExp = hero.Exp};
    hero.Exp += exp;
    // A hero whose level is already above what his experience gives keeps it.
    hero.Level = std::max(hero.Level, DataHelper::HeroLevelFromExp(hero.Exp));
  }
}

// The choice counts from zero while the names count from one: 1 means DefendForce2, and whatever
// is neither 1 nor 2 means the first. One template serves both the const and the mutable OnWatch.
static auto& Guards(auto& battle) {
  return battle.SelectedDefForce == 1   ? battle.DefendForce2
         : battle.SelectedDefForce == 2 ? battle.DefendForce3
                                        : battle.DefendForce1;
}
const Army& OnWatch(const Battle& battle) {
  return Guards(battle);
}
Army& OnWatch(Battle& battle) {
  return Guards(battle);
}

void Watch(Player& player, int from_camp) {
  for (const auto& [role, troop] : OnWatch(*player.Battle)) {
    // A place without men may have no valid kind, and Camp would throw for it.
    if (troop.DeployedSoldiers > 0) {
      Camp(player, troop.SoldierType) -= int64_t{from_camp} * troop.DeployedSoldiers;
    }
  }
}

// Rounds down: a hero with room for 1000 leads 333 of a kind whose Unit is 3.
int32_t LedBy(const Hero& hero, int32_t kind) {
  return hero.Attributes.Soldiers / RowOf<tables::SoldierInfo>(kind).Unit;
}

void DrawUp(Player& player, int defences) {
  Army army;
  std::vector<const Hero*> leaders;
  for (const auto& [id, hero] : player.Heroes->Heroes_) leaders.push_back(&hero);
  // The strongest come first, and of equals the one with the lower number, so the result is the
  // same each time.
  std::ranges::sort(leaders, {},
                    [](const Hero* hero) { return std::pair(-hero->Power, hero->Id); });
  auto hero = leaders.begin();
  // Each gets his share of the camp, and one stays at home.
  const auto shares = 1 + std::ranges::count_if(player.Battle->UnlockRole,
                                                [](const auto& open) { return open != 0; });
  constexpr int32_t kFilled[] = {kSupply,    kCentre,     kVanguard,  kLeftWing,
                                 kRightWing, kCentre + 1, kLastCentre};
  // The order decides who gets which place: the strongest hero takes the first open one. A closed
  // place uses up no hero. With three places open there are four shares, so a camp of 400 gives a
  // troop 100 at most.
  for (const int32_t role : kFilled) {
    // The entry is made before the checks, so closed places and those without a hero are in the
    // army too, empty.
    FormationTroop& troop = army[role] = {.Role = role, .Tactic = 1};
    if (player.Battle->UnlockRole[static_cast<size_t>(role)] == 0) continue;
    if (hero == leaders.end()) continue;
    // The centre shares one kind of soldiers.
    const int32_t kind = defences == 1 ? 1 : role == kVanguard ? 5 : role <= kRightWing ? 3 : 2;
    troop.LeaderId = (*hero)->Id;
    troop.SoldierType = kind;
    troop.DeployedSoldiers = troop.AliveSoldier =
        static_cast<int32_t>(std::min<int64_t>(LedBy(**hero, kind), Camp(player, kind) / shares));
    ++hero;
  }
  Battle& battle = *player.Battle;
  // The same men stand in several formations, since an attack takes nobody from the camp until it
  // marches. The third attack is emptied again below.
  battle.PvpAtkForce1 = battle.PvpAtkForce2 = battle.PvpAtkForce3 = battle.DefendForce1 = army;
  for (auto& [role, troop] : battle.PvpAtkForce3) troop = {.Role = role, .Tactic = 1};
  if (defences > 1) battle.DefendForce2 = army;
  // Comes last: the shares above are counted from a full camp, and the formation on watch has to
  // be in place before its men are taken out.
  Watch(player, 1);
}

Army Accepted(const Player& player, const Formation& asked) {
  return Accepted(player, asked, player.Heroes->Heroes_);
}

Army Accepted(const Player& player, const Formation& asked,
              const std::map<int32_t, Hero>& leaders) {
  Army army;
  // Goes through the roles and not through what was asked, so unknown roles are ignored and
  // missing ones stay empty. What follows relies on Require not returning when its condition is
  // false.
  for (int32_t role = 0; role < kArmyRoles; ++role) {
    FormationTroop& troop = army[role] = {.Role = role, .Tactic = 1};
    const auto found = asked.find(role);
    if (found == asked.end() || found->second[kLeaderId] <= 0) continue;
    const auto& wanted = found->second;
    const auto hero = leaders.find(wanted[kLeaderId]);
    Turn::Require(hero != leaders.end(), "Không có võ tướng này.");
    Turn::Require(player.Battle->UnlockRole[static_cast<size_t>(role)] != 0,
                  "Vị trí này chưa mở. Ngài lên cấp thì mở được.");
    const auto* kind = tables::SoldierInfo::mapInfo.Find(wanted[kSoldierType]);
    Turn::Require(kind != nullptr, "Không có loại quân này.");
    // Widened to 64 bits so that a huge number cannot overflow. With room for 1000 and a Unit of
    // 3, 333 men pass as 999 and 334 fail as 1002. The camp is not asked here.
    Turn::Require(
        wanted[kDeployedSoldiers] >= 0 &&
            int64_t{wanted[kDeployedSoldiers]} * kind->Unit <= hero->second.Attributes.Soldiers,
        "Võ tướng không cầm nổi chừng ấy quân. Người ấy lên cấp thì cầm được nhiều hơn.");
    troop.LeaderId = wanted[kLeaderId];
    troop.SoldierType = wanted[kSoldierType];
    troop.DeployedSoldiers = troop.AliveSoldier = wanted[kDeployedSoldiers];
    troop.Tactic = std::max(1, wanted[kTactic]);
  }
  return army;
}

Army Filled(const Player& player, Army army) {
  for (auto& [role, troop] : army) {
    const auto hero = player.Heroes->Heroes_.find(troop.LeaderId);
    // An empty place, or one whose leader is gone, stays as it was.
    if (hero == player.Heroes->Heroes_.end()) continue;
    troop.DeployedSoldiers = troop.AliveSoldier = LedBy(hero->second, troop.SoldierType);
  }
  return army;
}

Army AtFullStrength(const Player& player) {
  const Army& army = player.Battle->PvpAtkForce1;
  return army.empty() ? Accepted(player, {}) : Filled(player, army);
}

bool HasLeader(const Army& army) {
  return std::ranges::any_of(army, [](const auto& entry) { return entry.second.LeaderId > 0; });
}

// Unlike Camp it refuses nothing: a kind of 0 counts as 1 and one of 9 as 6, and a level below 1
// counts as 1.
static int32_t LevelOf(const SoldierLevel& levels, int32_t kind) {
  constexpr int32_t SoldierLevel::* kKinds[] = {
      &SoldierLevel::Peasant,       &SoldierLevel::Infantry, &SoldierLevel::Archers,
      &SoldierLevel::FlailElephant, &SoldierLevel::Cavalry,  &SoldierLevel::Sword};
  return std::max(1, levels.*kKinds[std::clamp(kind, 1, 6) - 1]);
}

Troop March(const Player& player, const FormationTroop& troop) {
  Turn::Require(player.Heroes->Heroes_.contains(troop.LeaderId), "Không có võ tướng này.");
  return {.Id = troop.Role + 1,
          .LeaderId = troop.LeaderId,
          .SoldierType = troop.SoldierType,
          .SoldierLevel = LevelOf(player.Battle->SoldierLevel, troop.SoldierType),
          .DeployedSoldiers = troop.DeployedSoldiers,
          .Role = troop.Role,
          .Tactic = std::max(1, troop.Tactic)};
}

std::map<int32_t, Troop> March(const Player& player, const Army& army) {
  std::map<int32_t, Troop> marching;
  for (const auto& [role, troop] : army) {
    // The leader is checked here so that one who is gone leaves out his troop, where the March of
    // a single troop would refuse the whole call. The result may be empty.
    if (troop.DeployedSoldiers > 0 && player.Heroes->Heroes_.contains(troop.LeaderId)) {
      marching[role] = March(player, troop);
    }
  }
  return marching;
}

// These are copies in the order of roles, so what the heroes learn later does not show in them. A
// leader the player lacks makes at() throw, which cannot happen to an army fresh from March.
std::vector<Hero> Leaders(const Player& player, const std::map<int32_t, Troop>& army) {
  std::vector<Hero> heroes;
  for (const auto& [role, troop] : army) {
    heroes.push_back(player.Heroes->Heroes_.at(troop.LeaderId));
  }
  return heroes;
}

}  // namespace realm
