/*
 * Plays the result of one ground of the battle, which is settled beforehand, as a scene. Groups
 * join one by one; they enter the fights and the row, and a task waits until they stand. The
 * script then goes through the tactics and after them the exchanges of blows. Each exchange takes
 * its dead and its beaten troop out of fights_ and starts tasks for falling and fleeing. Between
 * the turns MovePairs keeps fights and row in motion frame by frame.
 */
#include "battle/playback/ground.h"

#include <algorithm>
#include <cmath>

#include "battle/strategies/strategies.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "platform/text/format.h"

namespace battle {
namespace {

constexpr float kBetweenTactics = 2, kGetUp = 1.2f, kAfterTactics = 1.5f, kBetweenBlows = 1.5f;
// Losses are shown this long after a blow is announced. The beaten flee a little after them, and
// the battle may end only after the second wait.
constexpr float kBeforeBlow = 0.5f, kBeforeFlight = 0.3f, kAfterFlight = 0.7f;
constexpr float kFallDelay = 0.6f, kTallFallDelay = 0.1f, kLiesSeconds = 1;
constexpr float kBlowSeconds = 2.8f;  // that everybody sees who strikes whom

// Who flees is so until he is out of sight, others until they are in their thicket.
bool IsInTheWay(const SoldierUnit& leaving) {
  constexpr float kEdge = 5.8f, kThicket = 2.6f;
  const float way = leaving.lost ? kEdge : kThicket;
  // Measured from the field's middle at x = 0. At x = 4 a fleeing man still counts, as 4 < 5.8,
  // but one on his way to a thicket does not, as 4 > 2.6.
  return leaving.shown && leaving.leaves && std::abs(leaving.Seen().x) < way;
}

std::string LossText(int lost) {
  // The loss comes in as a positive count and is shown with its sign turned: 12 men lost read as
  // -12.
  return fmt::format("<color=red><size=3>{}</size></color>",
                     text::FormatNumber(int64_t{-lost}, "#,0"));
}

}  // namespace

HeroCry* CallOut(Field& field, const SoldierGroup* group, std::string deed) {
  // Without a troop or its leader nobody calls out, so callers have to reckon with null.
  if (group == nullptr || group->Hero == nullptr) return nullptr;
  const BattleTroop* troop = field.TeamData(group->Team).Find(group->GroupId);
  return &field.Effects().Cry(group->Hero, troop ? troop->LeaderName() : "", std::move(deed));
}

// The soldier is held by reference until the task ends and has to outlive it. The place on the
// line is worked out once, before the first frame is awaited.
Task RunToLine(SoldierUnit& unit, const Line& line, float speed, std::optional<float> along) {
  unit.ChangeState(SoldierUnit::RUN);
  // A line needs two points to have a stretch to run to. Without one he keeps the running state
  // but stays where he is and is not taken away.
  if (line.size() < 2) co_return;
  unit.leaves = true;
  constexpr int kKeepsWeapon = 25;  // of a hundred who flee
  if (unit.lost && chance::Int(0, 100) >= kKeepsWeapon) unit.clip = SoldierUnit::Flee;
  // Draws a stretch, not a point: a line of four points has three, numbered 0 to 2, so that
  // `segment + 1` stays within it.
  const int segment = chance::Int(0, static_cast<int>(line.size()) - 1);
  unit.Settle();
  const Vec2 from = unit.at;
  Vec2 to = line[segment] + (line[segment + 1] - line[segment]) * chance::Real(0, 1);
  Vec2 turn = from;
  if (along) {
    // A little scatter, so that those who use the same gap do not run in single file.
    to.y = *along + chance::Real(-0.25f, 0.25f);
    // The first leg is slanted: for every two units of height he gains one towards his goal. From
    // (0, 0) to a goal at (5, 2) he turns at (1, 2).
    turn = {from.x + std::copysign(std::abs(to.y - from.y) / 2, to.x - from.x), to.y};
  }
  unit.Face(to - from);
  // Without `along` the turn is where he starts, so the first leg is 0 long and he runs straight.
  const float first = (turn - from).Length(), whole = first + (to - turn).Length();
  constexpr float kOnFoot = 1.25f, kRiding = 2.3f;
  const float seconds = whole / (speed * (unit.SoldierType == kRiders ? kRiding : kOnFoot));
  // If there is no way to go, `seconds` is 0 and the loop is skipped, so nothing is divided by it.
  for (float time = 0; time < seconds; time += clocks::FrameSeconds()) {
    const float part = time / seconds, gone = part * whole;
    // He stops on the spot, neither lost nor hidden: whoever clears `leaves` takes him over from
    // here.
    if (!unit.leaves) co_return;  // somebody called him back
    // `gone` is the length covered over both legs: below `first` he is on the slanted one, beyond
    // it on the level one. The 0.01 keeps a second leg without length from dividing by zero.
    unit.at = gone < first ? from + (turn - from) * (gone / first)
                           : turn + (to - turn) * ((gone - first) / std::max(whole - first, 0.01f));
    co_await NextFrame();
  }
  // The last frame seldom falls on the end exactly, so he is set there.
  unit.at = to;
  unit.Lose();
  unit.shown = false;
}

// --- Who comes ---

void BattleGround::AddSoldierGroup(SoldierGroup& group) {
  // Who fights in the centre stays there.
  if (HasJoined(group) || field_.CentreGround().HasJoined(group)) return;
  // Asked before the group is added, since afterwards the list would not be empty and its front
  // could be the group itself.
  const bool first = joined_.empty();
  const bool other_side = !first && group.Team != joined_.front()->Team;
  joined_.push_back(&group);
  waiting_.push_back(&group);
  const int newcomers = fights_.Add(group);
  order_.Add(group, FirstRival(group));
  if (first) {
    // One watching task for the ground, started by the first group; it looks after the later ones
    // too.
    field_.Run(CheckReady());
  } else if (matched_) {
    // Fights are already on: only the new numbers, from `newcomers` to the end of the team's list,
    // look for a place in them.
    std::vector<int> numbers;
    for (int i = newcomers; i < static_cast<int>(fights_.Team(group.Team).size()); ++i) {
      numbers.push_back(i);
    }
    fights_.MatchLate(group.Team, std::move(numbers));
  } else if (other_side) {
    // The first group of the other side sets off the matching of everybody present, once. Those
    // still marching then stop, as they have an enemy to run to.
    fights_.MatchAll();
    matched_ = true;
    for (const SoldierGroup* moving : moving_) {
      if (SoldierRoute* route = field_.FindActiveRoute(*moving)) route->Stop();
    }
    moving_.clear();
  }
  SoldierRoute* route = field_.FindActiveRoute(group);
  if (route == nullptr) {
    MakeReady(group);
  } else if (matched_ || order_.Waits(group.Team)) {
    route->Stop();
  } else {
    // No enemy yet: it marches on, and is remembered so that it can be stopped when one comes.
    moving_.push_back(&group);
  }
}

// With whom it comes to blows first, if he has come.
const SoldierGroup* BattleGround::FirstRival(const SoldierGroup& group) const {
  // The blows are searched in the order they are played, and the first with this group decides. If
  // the rival has not joined yet, the answer is null, as it is when the group has no blow.
  for (int i = 0; i < CombatCount(); ++i) {
    const BattleCombatDmgInfo& blow = battleResult->CombatResult[i];
    const bool attacks = group.Team == kAttacker;
    if ((attacks ? blow.Atk : blow.Def).GroupId != group.GroupId) continue;
    return FindJoined(BattleHelper::EnemyTeamId(group.Team),
                      (attacks ? blow.Def : blow.Atk).GroupId);
  }
  return nullptr;
}

BattleGround::Opponents BattleGround::Call(const BattleCombatDmgInfo& blow) {
  return {Call(kAttacker, blow.Atk.GroupId), Call(kDefender, blow.Def.GroupId)};
}

void BattleGround::LineUpFor(int blow) {
  if (blow >= CombatCount()) return;
  const auto [first, second] = Call(battleResult->CombatResult[blow]);
  order_.Face(first, second);
}

// True also when there is no further blow, so that the script does not line up anybody afterwards.
bool BattleGround::PrepareFor(int blow) {
  if (blow >= CombatCount()) return true;
  const auto [first, second] = Call(battleResult->CombatResult[blow]);
  return order_.Prepare(first, second);
}

Task BattleGround::AwaitTroops(const SoldierGroup* first, const SoldierGroup* second) {
  // A limit, so that a troop that does not arrive cannot hold up the script: after six seconds it
  // goes on regardless.
  constexpr float kLongest = 6;
  for (float time = 0; time < kLongest; time += clocks::FrameSeconds()) {
    co_await NextFrame();  // in which they are told to come
    if (order_.HasCome(first) && order_.HasCome(second)) co_return;
  }
}

void BattleGround::MakeReady(const SoldierGroup& group) {
  for (FightUnit& unit : fights_.Team(group.Team)) {
    // The team's list holds the men of all its troops, so they are told apart by their group.
    if (unit.Group == &group) unit.IsReadyAtk = true;
  }
}

// True once all of the group stand in place.
bool BattleGround::UpdateReady(SoldierGroup& group) {
  const SoldierRoute* route = field_.FindActiveRoute(group);
  if (route == nullptr) {
    MakeReady(group);
    return true;
  }
  bool all = true;
  // Man by man: who has left the route may charge at once, while his comrades still march. The
  // group as a whole counts only when the last one stands.
  for (int i = 0; i < route->UnitCount(); ++i) {
    if (route->IsUnitFollowingRoute(i)) {
      all = false;
    } else if (FightUnit* unit = fights_.Find(route->Unit(i))) {
      unit->IsReadyAtk = true;
    }
  }
  return all;
}

void BattleGround::BeReady() {
  ready_ = true;
  order_.Complete();
  OnAllUnitsReady();
}

Task BattleGround::CheckReady() {
  // Counts groups, not men, and is taken once at the start.
  const int wanted = GetRegisterGroupsCount(kAttacker) + GetRegisterGroupsCount(kDefender);
  // Also ends when PlayAnyway has made the ground ready before all have come.
  for (int arrived = 0; !ready_;) {
    if (arrived >= wanted) BeReady();
    // A group that stands is struck off waiting_, so it is counted once. The count is checked at
    // the top of the loop: with two wanted, the ground is ready one frame after the second
    // arrives.
    arrived += static_cast<int>(
        std::erase_if(waiting_, [&](SoldierGroup* group) { return UpdateReady(*group); }));
    co_await NextFrame();
  }
  // Those who come later charge, too, once they stand.
  while (!finished_) {
    std::erase_if(waiting_, [&](SoldierGroup* group) { return UpdateReady(*group); });
    co_await NextFrame();
  }
}

SoldierGroup* BattleGround::FindJoined(int team, SoldierGroupId id) const {
  for (SoldierGroup* group : joined_) {
    if (group->Team == team && group->GroupId == id) return group;
  }
  return nullptr;
}

SoldierGroup* BattleGround::FindWinner(int team) const {
  for (SoldierGroup* group : joined_) {
    // The first of that side to have joined, whichever troop it is; null if none has.
    if (group->Team == team) return group;
  }
  return nullptr;
}

void BattleGround::Cheer(const SoldierGroup& group) const {
  for (SoldierUnit* unit : group.Units) {
    if (!unit->lost) unit->ChangeState(SoldierUnit::WIN);
  }
}

int BattleGround::TacticsCount() const {
  // No result counts as an empty one, so the loops of the script simply do not run.
  return battleResult ? static_cast<int>(battleResult->TacticsResult.size()) : 0;
}
int BattleGround::CombatCount() const {
  return battleResult ? static_cast<int>(battleResult->CombatResult.size()) : 0;
}

void BattleGround::OnBattleFinished(int /*winTeamId*/) {
  // Lets the watching task in CheckReady end.
  finished_ = true;
  order_.Dissolve();
}

std::vector<SoldierGroup*> BattleGround::Disband() {
  finished_ = true;
  order_.Dissolve();
  // A copy: the list of the ground itself stays as it is.
  return joined_;
}

float BattleGround::RoomTaken(int team, float height) const {
  constexpr float kFar = 4.5f;     // beyond it he is in nobody's way
  constexpr float kBeside = 0.4f;  // so far from the row he has left it
  constexpr float kFromEnemy = 1.2f;
  constexpr float kLane = 0.75f;  // half of its height
  float taken = 0;
  for (const SoldierGroup* group : joined_) {
    // Troops of the centre take no room from themselves.
    if (field_.CentreGround().HasJoined(*group)) continue;
    const float apart = group->Team != team ? kFromEnemy : 0;
    const bool leaves = field_.FindActiveRoute(*group) != nullptr;
    for (const SoldierUnit* unit : group->Units) {
      if (std::abs(unit->Seen().y - height) > kLane) continue;
      // How far he stands on the asking side of the middle, where the attacker's side is the one
      // with negative x. For the attacker, x = -3 gives 3.
      const float back = unit->Seen().x * (team == kAttacker ? -1.0f : 1.0f);
      // Somebody with a route who has left the row is on his way out and no longer blocks it.
      if (leaves && std::abs(unit->Seen().y - order_.Middle().y) > kBeside) continue;
      const bool busy = unit->shown && !unit->lost && unit->GetState() != SoldierUnit::IDLE;
      // An enemy needs more distance: at 3 back he takes 3 + 1.2 = 4.2 and counts, at 3.5 it is
      // 4.7, beyond 4.5, and he does not. The farthest one decides, and 0 means that nobody is
      // there.
      if (busy && back + apart < kFar) taken = std::max(taken, back + apart);
    }
  }
  return taken;
}

void BattleGround::GoesAway(SoldierUnit& man) {
  man.leaves = true;
  leaving_.push_back(&man);
}

bool BattleGround::IsBeingLeft() const {
  // Men are not struck off leaving_ when they are gone. Each call looks at where they are now
  // instead.
  return std::ranges::any_of(leaving_, [](const SoldierUnit* man) { return IsInTheWay(*man); });
}

// --- The fight between the turns ---

void BattleGround::MovePairs(float seconds, float speed) {
  fights_.Move(seconds, speed);
  // The row is told who holds back and who looks on before it moves, and its blows are read only
  // after that.
  for (const int team : {kAttacker, kDefender}) order_.KeepBack(team, KeepsBack(team));
  order_.LookOn(LooksOn());
  order_.Move(seconds, speed);
  for (const Melee::Blow& blow : order_.Blows()) ShowBlow(blow);
}

// Sparks where steel meets steel; who is hit, or braces himself, raises dust.
void BattleGround::ShowBlow(const Melee::Blow& blow) {
  const auto show = [&](Flash::Kind kind, float size) {
    Flash& effect = field_.Effects().Get(kind);
    effect.at = blow.at;
    effect.scale = size;
    effect.mirrored = chance::Int(0, 2) == 1;
  };
  // Each blow shows something: a hit gives sparks, and dust as well if it raises any; a braced one
  // only dust; one with neither still gives sparks.
  if (blow.hurts || !blow.dust) show(Flash::Spark, chance::Real(0.7f, 1.1f));
  if (blow.dust) show(Flash::Dust, blow.hurts ? 0.8f : 0.6f);
}

// --- The script ---

void BattleGround::CheckPlayBattleResult() {
  // The script runs at most once, however often this is asked, and as a show, so the battle waits
  // for it.
  if (should_play_ && !played_) field_.RunShow(PlayBattleResult());
}

void BattleGround::PlayAnyway() {
  if (!ready_) {
    BeReady();
  } else {
    should_play_ = true;
  }
  CheckPlayBattleResult();
}

Task BattleGround::PlayBattleResult() {
  // Set before the first wait, so that a second request during the script finds it taken.
  played_ = true;
  const int tactics = TacticsCount(), blows = CombatCount();
  for (int i = 0; i < tactics && !field_.IsBattleEnded(); ++i) {
    const BattleTacticsDmgInfo& tactic = battleResult->TacticsResult[i];
    // A tactic names the team that suffers it, so who uses it is on the other side.
    const SoldierGroup* const user =
        Call(BattleHelper::EnemyTeamId(tactic.TeamId), tactic.AttackerGroupId);
    const SoldierGroup* const target = Call(tactic.TeamId, tactic.GroupId);
    order_.BringUp(user);
    order_.BringUp(target);
    co_await AwaitTroops(user, target);
    co_await field_.Announce(tactic.Log);
    // Not awaited: the tactic runs on by itself while the script only waits its fixed time. It is
    // the last result only if no blows follow.
    field_.RunShow(PlayBattleTacticsDmg(tactic, blows == 0 && i == tactics - 1));
    co_await Seconds(kBetweenTactics);
    const bool tossed = FindStrategy(tactic.TacticsId)->mood == SoldierUnit::Flung;
    // Men who were flung need time to stand up before the next turn, so the gap grows from 2 to
    // 3.2 seconds.
    if (tossed && tactic.IsSuccess) co_await Seconds(kGetUp);
  }
  LineUpFor(0);
  if (tactics > 0) co_await Seconds(kAfterTactics);
  for (int i = 0; i < blows && !field_.IsBattleEnded(); ++i) {
    const BattleCombatDmgInfo& blow = battleResult->CombatResult[i];
    const SoldierGroup* const attacker = FindJoined(kAttacker, blow.Atk.GroupId);
    order_.TurnTo(attacker);
    co_await AwaitTroops(attacker, FindJoined(kDefender, blow.Def.GroupId));
    // The next two may already come up while this blow is played. If that is not possible, they
    // are lined up after it.
    const bool next_comes = PrepareFor(i + 1);
    co_await PlayBattleCombatDmg(blow, i == blows - 1);
    if (!next_comes) LineUpFor(i + 1);
    if (i < blows - 1) co_await Seconds(kBetweenBlows);
  }
  done_ = true;
}

Vec2 BattleGround::PlaceOf(int team, SoldierGroupId id) const {
  // Asks the whole field, so it also finds a troop that has not joined this ground.
  const SoldierGroup* group = field_.GetSoldierGroup(team, id);
  return group ? group->Place() : Vec2();
}

void BattleGround::PointOut(int team, SoldierGroupId id, float seconds) {
  field_.LookAt(*this);
  const SoldierGroup* group = field_.GetSoldierGroup(team, id);
  if (group != nullptr && group->Hero != nullptr) group->Hero->Act(seconds);
}

void BattleGround::CountLosses(int team, SoldierGroupId id, int lost, int left) {
  // Reported even if the troop is not on the field; only the leader's bar and the text need it.
  field_.PlayerTakeDamge(team, id, lost);
  const SoldierGroup* group = field_.GetSoldierGroup(team, id);
  if (group == nullptr) return;
  if (group->Hero != nullptr) {
    group->Hero->SetHP(left, BattleHelper::GetOrignalSoldiersOfGroup(field_.TeamData(team), id));
  }
  field_.Effects().Say(*group, LossText(lost));
}

// Takes its data by value, as the task runs on over many frames.
Task BattleGround::PlayBattleCombatDmg(BattleCombatDmgInfo info, bool isLastResult) {
  co_await field_.Announce(info.Log);
  PointOut(kAttacker, info.Atk.GroupId, kBlowSeconds);
  PointOut(kDefender, info.Def.GroupId, kBlowSeconds);
  field_.PlayCombatClip();
  co_await Seconds(kBeforeBlow);
  field_.ShowLog(info.Log);
  // Two sets of numbers: Dead is how many figures fall on the ground, Dead2 and Alive2 are what is
  // counted and shown. With Dead 3 and Dead2 1200, three men fall and the text tells of 1200.
  CountLosses(kAttacker, info.Atk.GroupId, info.Atk.Dead2, info.Atk.Alive2);
  CountLosses(kDefender, info.Def.GroupId, info.Def.Dead2, info.Def.Alive2);
  field_.Run(
      Clash(FindJoined(kAttacker, info.Atk.GroupId), FindJoined(kDefender, info.Def.GroupId)));
  // Both losses go in with one call, so that men who die in the same exchange are not given new
  // opponents.
  const std::vector<FightUnit*> fallen = fights_.Kill(
      {{kAttacker, info.Atk.GroupId, info.Atk.Dead}, {kDefender, info.Def.GroupId, info.Def.Dead}},
      !isLastResult);
  // Before the deaths are played, because it may change which soldier an entry stands for.
  fights_.LetFightersFall(fallen);
  PlayDeadUnits(fallen);
  co_await Seconds(kBeforeFlight);
  // The side that has not won flees. If the winner is neither of the two, both do.
  if (info.WinTeamId != kDefender) {
    SoldierGroupSurrenderAndRunAway(info.Def.GroupId, kDefender, !isLastResult);
  }
  if (info.WinTeamId != kAttacker) {
    SoldierGroupSurrenderAndRunAway(info.Atk.GroupId, kAttacker, !isLastResult);
  }
  co_await Seconds(kAfterFlight);
  if (isLastResult) OnBattleFinished(info.WinTeamId);
}

Task BattleGround::Clash(const SoldierGroup* first, const SoldierGroup* second) {
  constexpr float kFar = 2, kStaggers = 0.6f, kApart = 0.08f, kSizes[] = {1.3f, 1.05f, 1.5f};
  constexpr int kPlaces = 3;
  const std::optional<Rect> one = first ? first->Ground() : std::nullopt;
  const std::optional<Rect> other = second ? second->Ground() : std::nullopt;
  if (!one || !other) co_return;
  const Rect& left = one->Center().x < other->Center().x ? *one : *other;
  const Rect& right = &left == &*one ? *other : *one;
  // The gap between the facing edges: with the left troop ending at -1 and the right one starting
  // at 1.5 it is 2.5, too far for blades.
  if (right.x - (left.x + left.w) > kFar) co_return;  // arrows, not blades
  // Some have run in among the enemy: who stands face to face meets at the front, or before an
  // elephant's head.
  constexpr float kNear = 1.5f, kTrunk = 1.1f;
  const float between = (left.x + left.w + right.x) / 2;
  // Halfway between the facing edges, unless that is within 1.5 of the row's front: then the front
  // itself, so that the sparks stay in line with it.
  float line = std::abs(between - order_.Front()) < kNear ? order_.Front() : between;
  for (const SoldierGroup* group : {first, second}) {
    // Only elephants against others move the line, to 1.1 before the elephants' edge. Between two
    // troops of elephants it stays.
    if (group->SoldierType != kElephants || first->SoldierType == second->SoldierType) continue;
    const bool from_left = (group == first) == (&left == &*one);
    line = from_left ? left.x + left.w + kTrunk : right.x - kTrunk;
  }
  for (const SoldierGroup* group : {first, second}) {
    for (SoldierUnit* unit : group->Units) {
      // Who stands near the line staggers, on either side, whether he falls or not.
      if (std::abs(unit->Seen().x - line) < kStaggers) unit->Suffer(SoldierUnit::Struck, 0, 0.6f);
    }
  }
  const float low = std::max(left.y, right.y);
  const float high = std::min(left.y + left.h, right.y + right.h);
  for (int i = 0; i < kPlaces; ++i) {
    Flash& clash = field_.Effects().Get(Flash::Clash);
    // From the upper end of the height both troops share to its lower end, in even steps: between
    // 2 and 0 the three flashes appear at 2, 1 and 0.
    clash.at = {line, high + (low - high) * static_cast<float>(i) / (kPlaces - 1)};
    clash.scale = kSizes[i];
    clash.mirrored = i % 2 == 1;
    co_await Seconds(kApart);
  }
}

// The sound and the count come even when `died` is 0 and no figure falls.
void BattleGround::PlayGroupTakeDamage(int teamId, SoldierGroupId groupId, int died, int alive2,
                                       int died2) {
  field_.PlayCombatClip();
  if (died > 0) TakeDamage(died, groupId, teamId);
  CountLosses(teamId, groupId, died2, alive2);
}

Task BattleGround::ShowBattleTextEffect(std::vector<std::string> lines, const SoldierGroup* troop) {
  if (troop == nullptr) co_return;
  for (std::string& line : lines) {
    // A quarter of a second lies between the lines, so that they rise one after the other and not
    // on top of each other.
    field_.Effects().Say(*troop, std::move(line));
    co_await Seconds(0.25f);
  }
}

Task BattleGround::PlayStrike(BattleStrikeInfo info, bool isLastResult) {
  // A strike hurts one side only: TeamId is the one that is hit.
  const int striker_team = BattleHelper::EnemyTeamId(info.TeamId);
  PointOut(striker_team, info.AttackerGroupId, kBlowSeconds);
  PointOut(info.TeamId, info.GroupId, kBlowSeconds);
  co_await Seconds(0.25f);

  const SoldierGroup* target = FindJoined(info.TeamId, info.GroupId);
  // If the target has not joined this ground, the strike lands where the troop stands on the
  // field.
  const Vec2 middle = target ? target->Front() : PlaceOf(info.TeamId, info.GroupId);
  const SoldierUnit* front = target ? target->AnyLeadingUnit() : nullptr;
  Flash& strike = field_.Effects().Get(Flash::Assault);
  // It is watched over many frames below, so it is held until it has run out and is then given
  // back with Store.
  strike.held = true;
  strike.at = front ? front->Seen() : middle;
  while (!strike.HasReached(0.6f)) co_await NextFrame();
  // From here the blow lands: log, sound, sparks and losses wait until the strike has run six
  // tenths of its way.
  field_.ShowLog(info.Log);
  field_.PlayCombatClip();
  field_.Run(Clash(FindJoined(striker_team, info.AttackerGroupId), target));
  if (info.Died > 0) TakeDamage(info.Died, info.GroupId, info.TeamId);
  CountLosses(info.TeamId, info.GroupId, info.Died2, info.Alive2);
  while (!strike.IsCompleted()) co_await NextFrame();
  BattleEffects::Store(strike);
  // Nobody has won by this strike, so nobody flees and the ground stays as it is.
  if (info.WinTeamId <= 0) co_return;
  co_await Seconds(kBeforeFlight);
  SoldierGroupSurrenderAndRunAway(info.GroupId, info.TeamId, !isLastResult);
  co_await Seconds(kAfterFlight);
  if (isLastResult) OnBattleFinished(info.WinTeamId);
}

// --- Deaths and flight ---

void BattleGround::TakeDamage(int deadCount, SoldierGroupId groupId, int teamId) {
  // One side loses and the fights go on, so the survivors get new opponents at once, even after
  // the last result.
  PlayDeadUnits(fights_.Kill({{teamId, groupId, deadCount}}, true));
}

void BattleGround::PlayDeadUnits(const std::vector<FightUnit*>& units) {
  for (FightUnit* unit : units) {
    // Entered with his group right away, although he falls only after a short random delay.
    unit->Group->AddDeadUnit(*unit->Unit);
    field_.RunShow(PlayDeadUnit(*unit));
  }
}

Task BattleGround::PlayDeadUnit(FightUnit& unit) {
  const bool tall = unit.Unit->SoldierType == kElephants;
  co_await Seconds(chance::Real(0, tall ? kTallFallDelay : kFallDelay));
  // Stops his own running and striking in Fights::Move. His opponents strike on until the second
  // flag, 0.3 seconds after he has come to lie.
  unit.IsFadedDead = true;
  unit.Unit->ChangeState(SoldierUnit::DIE);
  while (unit.Unit->Progress() < 1) co_await NextFrame();
  for (float time = 0; time < kLiesSeconds; time += clocks::FrameSeconds()) {
    if (time >= 0.3f * kLiesSeconds) unit.IsFadedDead2 = true;
    co_await NextFrame();
  }
  unit.IsFadedDead2 = true;  // also when a slow frame jumped over it: others wait for this
  unit.Unit->shown = false;
}

void BattleGround::SoldierGroupSurrenderAndRunAway(SoldierGroupId groupId, int teamId,
                                                   bool isContinue) {
  SoldierGroup* group = FindJoined(teamId, groupId);
  if (group == nullptr) return;
  field_.RemoveFromFog(*group);
  std::vector<SoldierUnit*> units;
  for (const FightUnit* unit : fights_.Remove(teamId, groupId, isContinue)) {
    // Those chosen to die in the same exchange may still be among the removed; they play their
    // death and must not run as well.
    if (!unit->IsDead) units.push_back(unit->Unit);
  }
  PlayRunAwayUnits(units, *group);
}

void BattleGround::PlayRunAwayUnits(const std::vector<SoldierUnit*>& units, SoldierGroup& group) {
  // Switched off for all who have joined, not only for the group that flees.
  for (SoldierGroup* joined : joined_) joined->SetActiveLeadingColliders(false);
  for (SoldierUnit* unit : units) {
    if (unit->lost) continue;
    // Who flees is entered like one who fell, so he is out of the troop while he can still be seen
    // running.
    group.AddDeadUnit(*unit);
    field_.RunShow(RunToLine(*unit, RunAwayLines[group.Team - 1],
                             BattleConfigs::Instance().SpeedRunAway(),
                             order_.GapNear(unit->Seen().y)));
    GoesAway(*unit);
  }
  // After the loop, when all who flee have been entered.
  group.CleanDeadUnits();
}

}  // namespace battle
