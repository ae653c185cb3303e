/*
 * Plays a running war step by step on three lanes of cells. Step reads the clock, lets Move change
 * the board, publishes the result in message_ and sets the timer for the next step, until IsOver
 * hands over to End. Each Move plays what the step before announced in NextMoveInfo and announces
 * the next one, so session, message_ and the cells of the fighters must agree between steps.
 * Fights pass through Fight, whose loser goes by Fall and Rest back home, from where ComeBack puts
 * those without a player on a road again.
 */
#include <algorithm>
#include <array>

#include "data/rules/rewards.h"
#include "realm/messages/coloa_war.h"
#include "realm/models/battle.h"
#include "realm/models/coloa_war.h"
#include "realm/models/fights.h"
#include "realm/models/tile_war.h"
#include "realm/server/castle_war.h"
#include "tables/equipment.h"

namespace realm::castle_war {

// The full rest follows a defeat and half of it, 12 seconds in whole numbers, a hit on the castle.
// Who is relieved or makes way rests 0 seconds.
constexpr int32_t kRest = 25, kBlockade = 30;  // seconds

// These numbers go out in message_, so their order matters. The first five tell how a move ended
// (MoveInfo), the last two what is planned (NextMoveInfo).
enum Status { GoesOut = 1, WinsCell, HitsCastle, WinsAndHitsCastle, Loses, Walks, Attacks };

// Attackers walk towards higher cells, defenders towards lower ones. It doesn't check for the end
// of the lane, so callers compare with LastOf first.
static int32_t Next(int32_t cell, int32_t side) {
  return cell + (side == kAttackers ? 1 : -1);
}
// The last cell of a lane that a side can reach.
static int32_t LastOf(int32_t lane, int32_t side) {
  // One cell short of the enemy's camp. Lane 1 has cells 19 to 37: attackers get as far as 36,
  // defenders as far as 20.
  return lane * kLane + (side == kAttackers ? kLane - 2 : 1);
}

bool War::IsOver() const {
  return now_ >= session.StartTime[1] || session.HealOfCastle <= 0;
}

void War::Step() {
  // Read once, so that rests, blockades and shelter are all measured against the same moment
  // within a step.
  now_ = realm_.Clock();
  if (IsOver()) return End();
  Move();
  message_.MoveStep = session.MoveStep;
  message_.NextStepAt = now_ + kStep;
  message_.NextStepIsAttacker = Mover(session.MoveStep + 1) == kAttackers;
  // Only watchers without a fighter are added, since the others are counted already: 10 fighters
  // and 3 watchers, 2 of whom fight, make 11.
  const auto onlookers = std::ranges::count_if(
      watchers, [this](const std::string& id) { return Find(std::stoi(id)) == nullptr; });
  message_.NumOnline = static_cast<int32_t>(std::ssize(fighters) + onlookers);
  RankLeaders();
  ShowSelves();
  Share();
  // Whoever is there sees at once how it ends.
  const auto left = static_cast<int32_t>(session.StartTime[1] - now_);
  // The last wait is cut to what is left of the war: with 2 seconds to go the next step comes in
  // 2. When the castle falls in Move, End waits for that next step too, so the final blow is
  // shared first.
  realm_.After(std::clamp(left, 1, kStep), [this] {
    Step();
    if (runs) realm_.ShowChanges();
  });
}

// The order matters. Moves are played first to free cells; Relieve and MakeWay may send men home,
// whom ComeBack can put in a camp at once and SendOut can send out in the same step. Plan comes
// last because it reads where everybody stands by then.
void War::Move() {
  // Taking the plan out also empties it for Plan. It was made for Mover(MoveStep + 1), which is
  // the very side that moves once MoveStep is raised below.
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
  // Steps 1 and 2 are the attackers', 3 the defenders', 4 and 5 the attackers' again.
  return step % 3 == 0 ? kDefenders : kAttackers;
}

std::vector<std::pair<int32_t, CLMoveInfo>> War::InOrder(const std::map<int32_t, CLMoveInfo>& moves,
                                                         int32_t side) {
  std::vector<std::pair<int32_t, CLMoveInfo>> ordered(moves.begin(), moves.end());
  // The foremost must go first, or those behind him find their cell still taken. The map is sorted
  // by starting cell, which suits defenders, who walk down; for attackers at 5 and 6 the one at 6
  // has to leave before the other can enter.
  if (side == kAttackers) std::ranges::reverse(ordered);
  return ordered;
}

// The announcement may be out of date, so both cells are looked up again: an enemy who has come to
// the target since is fought, and a move into a comrade is dropped without a trace in MoveInfo.
void War::Play(const CLMoveInfo& announced, int32_t side) {
  Fighter* mover = At(announced.AttCell);
  if (mover == nullptr || SideOf(mover->guild) != side) return;  // arrows have felled him
  const int32_t to = announced.DefCell;
  const bool arrives = side == kAttackers && to == LastOf(to / kLane, side);
  int32_t status = arrives ? HitsCastle : GoesOut;
  if (Fighter* other = At(to)) {
    if (SideOf(other->guild) == side) return;  // still in the way
    // Fight sends the loser home itself. After a defeat the mover's cell must not be touched any
    // more; after a victory the target is free.
    if (!Fight(*mover, *other, to)) {
      message_.MoveInfo[announced.AttCell] = {announced.AttCell, to, Loses};
      return;
    }
    status = arrives ? WinsAndHitsCastle : WinsCell;
  }
  message_.MoveInfo[announced.AttCell] = {announced.AttCell, to, status};
  mover->cell = to;
  if (arrives) return Storm(*mover);
  // Attackers on their last cell have left through Storm above, so only defenders begin a blockade
  // here.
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
    // He rests for 0 seconds, so ComeBack can place him in this same step if nobody plays him; a
    // player has to choose a camp himself.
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
  // The end is tested before each step, so the search never enters the enemy's camp. An attacker
  // at 5 looks at 6, then at 7, and gets whoever stands there first, friend or enemy.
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
    // The one ahead stays only if his way is free and no enemy is within two cells of him.
    // Otherwise he is stuck or about to fight, and the player gets his place.
    if (MovesOn(*ahead, side) && (meets == nullptr || SideOf(meets->guild) == side)) continue;
    Rest(*ahead, 0);
    // ComeBack reads this instead of asking NextRoad, so he returns to the same lane. It has to be
    // set before ComeBack runs, later in this Move.
    ahead->called_to = lane;
    realm_.Push(push::kCastleWarNews,
                {.Msg = fmt::format("Quân {} nhường đường cho ngài lên đánh, về trại rồi theo sau.",
                                    ahead->name)},
                person);
  }
}

void War::Storm(Fighter& fighter) {
  // A stronger fighter does more harm: with 600 left he takes 80 + 120 = 200, but never more than
  // the castle still has.
  const int32_t lost = std::min(session.HealOfCastle, 80 + fighter.strong / 5);
  session.HealOfCastle -= lost;
  // Nobody loses his castle while he isn't there.
  if (unseen_) session.HealOfCastle = std::max(session.HealOfCastle, 1);
  message_.DecHpOfCastle.push_back(lost);
  // Must come before Rest, which would hand back whatever is still listed as used.
  fighter.used.clear();  // all of it has served
  Earn(fighter, 60);
  Rest(fighter, kRest / 2);
  Tell(fighter, fmt::format("đánh vào thành, thành mất {} sinh lực!", Grouped(lost)),
       AfterRest(fighter));
  for (const int32_t part : {2, 4}) {
    const int32_t mark = kCastle / part;
    // Only the blow that crosses a mark calls people back. With a mark of 1000, a hit of 200 that
    // takes the castle from 1100 to 900 does so; the next one, from 900, doesn't.
    if (session.HealOfCastle > mark || session.HealOfCastle + lost <= mark) continue;
    CallBack(fmt::format("Thành Cổ Loa chỉ còn {} sinh lực, trận đang cần ngài!",
                         Grouped(session.HealOfCastle)));
  }
}

// At most one fighter leaves each camp per step, and none while a comrade stands on the first
// cell. Plan leaves out those in camps, so their moves appear in MoveInfo without having been
// announced.
void War::SendOut(int32_t side) {
  for (int32_t lane = 0; lane < 3; ++lane) {
    const int32_t camp = CampOf(lane, side), first = Next(camp, side);
    // Whoever has waited longest; a player keeps the place that he was told.
    const auto turn = [this](const Fighter& fighter) {
      // Pairs compare by waiting time first. On a tie false sorts before true, so a player goes
      // before one whom nobody plays.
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
    next->Rest();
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
    // Who stands on his last cell has nowhere to go: a defender there waits for Relieve to fetch
    // him.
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

// Follows the column of comrades ahead until it meets a free cell (yes), an enemy or the last cell
// (no). With attackers at 4, 5 and 6 all move if 7 is free; with an enemy at 7 only the one at 6
// gets a plan, to attack. Every call is one cell further on, so it ends.
bool War::MovesOn(const Fighter& fighter, int32_t side) {
  if (fighter.cell == LastOf(fighter.cell / kLane, side)) return false;
  const Fighter* other = At(Next(fighter.cell, side));
  return other == nullptr || (SideOf(other->guild) == side && MovesOn(*other, side));
}

// From arrows; he fights better, too.
bool War::IsSheltered(const Fighter& fighter) const {
  // The map holds the time at which shelter ends. An entry of 0, as Rest leaves it, counts as
  // none.
  const auto sheltered = session.BuffBaoHo.find(fighter.id);
  return sheltered != session.BuffBaoHo.end() && sheltered->second > now_;
}

Side War::ArmyOf(const Fighter& fighter) {
  Side side =
      realm::ArmyOf(realm_, fmt::to_string(fighter.id),
                    [](const Battle& battle) -> const auto& { return battle.Coloa.ForceInCombat; });
  Thin(side, fighter.strong, fighter.left);
  // As many men as were drawn up, but tougher.
  const int32_t more =
      SideOf(fighter.guild) == kDefenders ? kDefendersBonus : AttackersBonus(fighter.guild);
  for (auto& [role, troop] : side.army) troop.SoldierHp += more;
  constexpr int32_t kCheered = 150, kBySheltering = 50;
  // Drums set the morale and shelter adds to it, so this order counts: both together give 200.
  if (fighter.cheered_to > now_) side.morale = kCheered;
  if (IsSheltered(fighter)) side.morale += kBySheltering;
  return side;
}

constexpr int32_t kOfWinner = 20, kOfLoser = 5;  // merit that a fight brings

bool War::Fight(Fighter& attacker, Fighter& defender, int32_t cell) {
  constexpr int32_t kCheered = 60;
  for (Fighter* fighter : {&attacker, &defender}) {
    // Drums used before a fight start to run only now. Cheer saved by Fall goes on where it
    // stopped, else it lasts 60 seconds: at 1000 that is until 1020 with 20 left, or until 1060.
    // This must be settled before Record, where ArmyOf compares the time with now_.
    if (fighter->cheered_to != kFromNextFight) continue;
    const int32_t left = std::exchange(fighter->cheer_left, 0);
    fighter->cheered_to = now_ + (left > 0 ? left : kCheered);
    if (Person* person = PlayerOf(*fighter)) {  // he sees how long it lasts
      fighter->drums_rested = std::exchange(person->player.Battle->Coloa.UseItemsDelay[kDrums],
                                            static_cast<int32_t>(fighter->cheered_to));
    }
  }
  // With unseen_ set no script is made or kept: chance decides, weighted by power times strength.
  // The factors are widened to 64 bits because their product may not fit into 32.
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
  // A winner keeps at least 100: from 200, a loss of 150 or more would leave 50 or less, so he
  // gets 100. This also keeps him apart from the beaten, whom GiveBackItems knows by a strength of
  // 0.
  const int32_t before = std::exchange(winner.strong, std::max(100, left));
  if (seen != nullptr) winner.left = SurvivorsOf(won ? seen->AttackerArmy : seen->DefenderArmy);
  winner.used.clear();  // it has helped him
  // Read before Fall sets it to 0, for the message below.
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
  // Each fight takes two numbers, the attacker's odd one and the next for the defender. In session
  // 7 the first fight gets 70001 and 70002, the third 70005 and 70006. There is room for 5000
  // fights before the numbers of session 8 begin.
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
  // Copies the script as it is at the call, so the change to IsAttacker below reaches only the
  // defender's report. The merit comes from the same constants that Fight passes to Earn, so
  // report and gain agree.
  const auto bringing = [&script](int32_t merit) {
    FightingScript seen = script;
    Fill(seen.Reward, std::array{reward::kResource, resource::kMerit, merit});
    return seen;
  };
  scripts[id] = bringing(won ? kOfWinner : kOfLoser);
  script.IsAttacker = false;
  scripts[id + 1] = bringing(won ? kOfLoser : kOfWinner);
  // Fight goes on using this reference; it stays valid because a std::map doesn't move its entries
  // when others are added.
  return scripts[id];
}

// Whatever was used on him since his last fight has served nobody when he goes home unbeaten. Who
// is beaten had it too late only in that same step.
void War::GiveBackItems(Fighter& fighter) {
  const bool beaten = fighter.strong == 0;
  // The list is emptied as it is read, so nothing can be given back twice.
  for (const auto& [item, by, at] : std::exchange(fighter.used, {})) {
    Person* giver = realm_.Find(fmt::to_string(by));
    // For the beaten only a recent use counts: with a step of 3 seconds and a defeat at 100, an
    // item used at 97 comes back and one used at 96 doesn't.
    if (giver == nullptr || (beaten && at + kStep < now_)) continue;
    TileBattle& own = giver->player.Battle->Coloa;
    const std::string news = GiveBack(own, item, by == fighter.id ? "ngài" : fighter.name);
    int32_t& rests_until = own.UseItemsDelay[item];
    // The waiting time is cleared only if it can stem from this use. With a wait of 60, a use at
    // 100 accounts for anything up to 160; if it says 190, a later use has set it and it stays.
    const bool is_latest = rests_until <= at + RowOf<tables::ItemInfo>(item).Params[0];
    if (is_latest) rests_until = 0;  // else he has used another since
    realm_.Push(push::kCastleWarNews, {.Msg = news}, giver);
  }
}

void War::Fall(Fighter& fighter) {
  // Must precede Rest, because GiveBackItems tells a defeat by this 0.
  fighter.strong = 0;
  if (Person* person = PlayerOf(fighter)) {
    TileBattle& own = person->player.Battle->Coloa;
    own.DiedAt = now_;
    // A player keeps the rest of his cheer for his next fight: cheered until 1060 and beaten at
    // 1040, he has 20 seconds left. The item's waiting time goes back to what it was before Fight
    // replaced it.
    if (fighter.cheered_to > now_ && fighter.cheered_to != kFromNextFight) {
      fighter.cheer_left = static_cast<int32_t>(fighter.cheered_to - now_);
      fighter.cheered_to = kFromNextFight;
      own.UseItemsDelay[kDrums] = fighter.drums_rested;
    }
  }
  Rest(fighter, kRest);
}

void War::Rest(Fighter& fighter, int32_t seconds) {
  // Needs the strength as the fight left it, and runs for everyone who goes home, beaten or not.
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
    // The cell is set before the next fighter is looked at, so NextRoad counts him already and
    // those who return together spread over the roads.
    fighter.cell = CampOf(called_to >= 0 ? called_to : NextRoad(side), side);
    fighter.back_at = now_;  // he waits behind those who stand there already
  }
}

// Who defends goes where attackers meet nobody, else where most are left to him; who attacks where
// fewest defend, and of such roads to the one that fewest have taken. Some care only that they
// defend no road without attackers: else no castle would ever fall, or each. A player has come to
// fight: the enemy seeks him.
int32_t War::NextRoad(int32_t side) {
  constexpr int32_t kDontCare = 3, kSeekPlayers = 2;  // one of so many
  for (const Fighter& fighter : fighters) {
    const bool out = fighter.cell != kAtHome && SideOf(fighter.guild) != side;
    // Every enemy player who is out gets his own throw, one in two, so the more of them there are,
    // the likelier it is that one is sought.
    if (out && PlayerOf(fighter) != nullptr && Chance(random_, kSeekPlayers) == 0) {
      return fighter.cell / kLane;
    }
  }
  struct Road {
    int32_t own = 0, enemies = 0;
  };
  std::array<Road, 3> roads;
  for (const Fighter& fighter : fighters) {
    if (fighter.cell == kAtHome) continue;
    Road& road = roads[static_cast<size_t>(fighter.cell / kLane)];
    ++(SideOf(fighter.guild) == side ? road.own : road.enemies);
  }
  if (Chance(random_, kDontCare) == 0) {
    const int32_t any = Chance(random_, 3);
    if (side == kAttackers || roads[static_cast<size_t>(any)].enemies > 0) return any;
  }
  // The greatest pair wins. For attackers, roads with 2, 1 and 1 enemies and 1, 3 and 0 of their
  // own give (-2,-1), (-1,-3) and (-1,0): the third. For defenders an open road with 1 enemy,
  // (1,1), beats one with 3 enemies and 1 defender, (0,2). On a tie the lowest lane is taken.
  const auto need = [side](const Road& road) {
    if (side == kAttackers) return std::pair(-road.enemies, -road.own);
    const bool is_open = road.own == 0 && road.enemies > 0;
    return std::pair(is_open ? 1 : 0, road.enemies - road.own);
  };
  return static_cast<int32_t>(std::ranges::max_element(roads, {}, need) - roads.begin());
}

}  // namespace realm::castle_war
