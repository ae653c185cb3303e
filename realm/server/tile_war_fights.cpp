#include <fmt/ranges.h>

#include <algorithm>

#include "data/rules/rewards.h"
#include "realm/messages/tile_war.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/tile_war.h"
#include "tables/guild.h"
#include "tables/rules.h"

namespace realm::tile_war {

constexpr int32_t kHealing = 45;   // seconds
constexpr int32_t kVictory = 500;  // what it takes of a boss's strength

static std::string BossOf(int32_t tile) {
  return realm::NameOf(RowOf<tables::TileTypeInfo>(Info(tile).Type).Name);
}

// Nobody is thrown back by a victory.
static void Tire(Fighter& winner, int32_t by) {
  constexpr int32_t kLeast = 100;
  winner.strong = std::max(std::min(winner.strong, kLeast), winner.strong - by);
}

// The great elephant doesn't come alone: two troops ride on elephants.
static void Mount(Side& side) {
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

void War::RequireFoe(int32_t tile) const {
  Turn::Require(!HasBoss(tile) || boss_strong.at(tile) > 0,
                fmt::format("Tướng giữ ô này đã bị hạ, còn {} giây nữa mới trở lại.",
                            std::max<int64_t>(1, map.BriefTiles.at(tile).BossReturnAt - now_)));
}

std::optional<FightingScript> War::Enter(Realm& realm, Fighter& fighter, int32_t tile) {
  TileBrief& target = map.BriefTiles[tile];
  const int32_t enemy = 3 - fighter.team;
  const int64_t now = now_;
  RequireFoe(tile);  // an order that comes to nothing costs no time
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
    return script;
  }
  const std::vector<Fighter*> defenders = On(tile, enemy);
  if (target.Owner != enemy || defenders.empty()) {
    Take(realm, fighter, tile);
    return std::nullopt;
  }
  FightingScript script = Fight(realm, fighter, defenders.front(), tile);
  if (script.IsAttackerWin && defenders.size() == 1) Take(realm, fighter, tile);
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
  const int32_t before = std::exchange(fighter.strong, fighter.strong - by);
  if (fighter.strong > 0) {
    Thin(fighter.left, before, fighter.strong);
    return true;
  }
  fighter.Rest();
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

// In the same breath: his next order outdates whatever he has yet to hear of this one.
static std::string OthersOn(int32_t tile, int64_t left) {
  if (HasBoss(tile) || left <= 0) return "";
  return fmt::format(" Ô {} còn {} đội địch: thắng hết mới chiếm được.", PlaceOf(tile), left);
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
  Thin(side, fighter.strong, fighter.left);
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
  const int32_t strong = HasBoss(tile) ? boss_strong.at(tile) : 250 + 50 * Info(tile).Level;
  const auto left = guards_left.find(tile);
  const int32_t men = Thin(side, strong, left == guards_left.end() ? Survivors() : left->second);
  if (!HasBoss(tile)) {
    side.strong = std::min(strong, men);
    return side;
  }
  // Who attacks a boss wears him down by more than the men who fall: the others are worth less.
  constexpr int32_t kMost = 95;  // percent
  const int32_t tired = std::clamp(100 - 100 * strong / std::max(1, men), 0, kMost);
  for (auto& [role, troop] : side.army) {
    troop.SoldierDmg -= tired;
    troop.SoldierHp -= tired;
  }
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
  const int64_t held_by = defender != nullptr ? std::ssize(On(tile, defender->team))
                                              : int64_t{map.BriefTiles[tile].NumOfWarrior};
  if (won) {
    if (PlayerOf(realm, attacker) != nullptr) attacker.won_at = now_;
    Tire(attacker, loss(attacker, script.AttackerArmy, 120));
    TellSoon(
        realm, attacker,
        "Quân ngài thắng trận. " + CostOf(before - attacker.strong) + OthersOn(tile, held_by - 1));
  } else if (Weaken(realm, attacker, loss(attacker, script.AttackerArmy, 450), enemy, tile)) {
    TellSoon(realm, attacker,
             fmt::format("{} giữ vững. Quân ngài mất {} sinh lực.", enemy,
                         Grouped(before - attacker.strong)));
  }
  if (attacker.last == Fought) attacker.left = SurvivorsOf(script.AttackerArmy);
  if (defender == nullptr) {
    const bool next = won && !HasBoss(tile);  // a troop that hasn't fought yet
    guards_left[tile] = next ? Survivors() : SurvivorsOf(script.DefenderArmy);
    return script;
  }
  Earn(*defender, line.DefCongHuan);
  if (won) {
    GiveBackItems(realm, *defender, attacker);
    Weaken(realm, *defender, kFresh, attacker.name, tile);
  } else {
    const int32_t stood = defender->strong;
    Tire(*defender, loss(*defender, script.DefenderArmy, 150));
    defender->left = SurvivorsOf(script.DefenderArmy);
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
  left = script.IsAttackerWin
             ? std::clamp(left - kVictory, 0, StrongAfter(script.DefenderArmy, left))
             : std::max(1, left - kVictory / 2);
  if (left > 0) {
    TellOfBoss(realm, fighter, tile);
    return script;
  }
  TileBrief& place = map.BriefTiles[tile];
  place.BossReturnAt = static_cast<int32_t>(now_) + kAway;
  place.MissionA = place.MissionB = 0;  // they are done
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
      ++(own ? fighter.felled : fighter.spoils)[{reward.begin(), reward.end()}];
    }
    Give(person->player, won.Reward);
    if (!own) continue;
    realm.After(1, [&realm, person, won] { realm.Push(push::kTileWarBossFell, won, person); });
  }
}

}  // namespace realm::tile_war
