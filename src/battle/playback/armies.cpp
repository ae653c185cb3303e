/*
 * Sets up both armies from the teams' data and carries out what the battle tells them: join a
 * fight, hide, camp, fall, flee. Each troop is a group with pointers into soldiers_, so the
 * soldiers must keep their addresses. A group stands in at most one of three orders, which Move
 * advances; longer acts of single men are coroutines that go on over many frames and are steered
 * by flags such as `leaves`. Settle brings everything to the final numbers at once, whatever is
 * still under way.
 */
#include "battle/playback/armies.h"

#include <algorithm>
#include <cmath>

#include "battle/playback/script.h"
#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "tables/rules.h"

namespace battle {
namespace {

// From one place aslant to a height, toward another.
Vec2 Aslant(Vec2 from, Vec2 to, float height) {
  // Sideways it goes half as far as up or down: from (0, -1) to height 1, toward something on the
  // right, gives (1, 1).
  return {from.x + std::copysign(std::abs(height - from.y) / 2, to.x - from.x), height};
}

// So far from his middle there is nobody else's: the loss that is written there would seem his.
float RoomOf(const SoldierUnit& man) {
  constexpr float kOnFoot = 0.3f, kRiding = 0.7f, kTall = 1.2f;
  return man.SoldierType == kElephants ? kTall : man.SoldierType == kRiders ? kRiding : kOnFoot;
}

// Runs there, around the others by way of `turn`, unless somebody calls him back.
Task RunTo(SoldierUnit& man, Vec2 turn, Vec2 to, float speed, void (*arrives)(SoldierUnit&)) {
  // `gone` is the length of path covered, and the man follows the point that belongs to it. He may
  // go half as fast again as that point, so he catches up if something has pushed him off the
  // path.
  constexpr float kOnFoot = 1.25f, kRiding = 2.3f, kCatchesUp = 1.5f;
  const Vec2 from = man.at;
  const float first = (turn - from).Length(), whole = first + (to - turn).Length();
  speed *= man.SoldierType == kRiders ? kRiding : kOnFoot;
  man.leaves = true;
  man.ChangeState(SoldierUnit::RUN);
  man.Face(to - from);
  // The exact comparison ends the loop because both steps below hand over `to` itself, without
  // arithmetic, once the path is used up and he is near enough. Who is there already arrives
  // without waiting a frame.
  for (float gone = 0; man.at != to; gone += speed * clocks::FrameSeconds()) {
    const Vec2 next = gone < first ? from + (turn - from) * (gone / first)
                      : gone < whole
                          ? turn + (to - turn) * ((gone - first) / std::max(whole - first, 0.01f))
                          : to;
    const Vec2 way = next - man.at;
    const float step = speed * kCatchesUp * clocks::FrameSeconds();
    // When he stands on the point already, the first case also keeps the division from a length of
    // 0.
    man.at = way.Length() <= step ? next : man.at + way * (step / way.Length());
    co_await NextFrame();
    // Clearing `leaves` from outside ends the run at the next frame, and `arrives` isn't called.
    if (!man.leaves) co_return;
  }
  arrives(man);
}

void Vanish(SoldierUnit& man) {
  man.Lose();
  man.shown = false;
}

void LieInWait(SoldierUnit& man) {
  // His run is over, so the flag that marks it goes; he then looks toward the enemy's side again,
  // as LayOut had him.
  man.leaves = false;
  man.ambushes = true;
  man.faces_left = man.army != kAttacker;
  man.ChangeState(SoldierUnit::IDLE);
}

Task Die(SoldierUnit& man) {
  constexpr float kDelay = 0.6f, kTallDelay = 0.1f, kLies = 1;
  // A delay by chance keeps those who are struck together from dropping in one movement.
  co_await Seconds(chance::Real(0, man.SoldierType == kElephants ? kTallDelay : kDelay));
  man.ChangeState(SoldierUnit::DIE);
  while (man.Progress() < 1) co_await NextFrame();
  co_await Seconds(kLies);
  man.shown = false;
}

// Where one stands in the ranks behind their front.
Vec2 InRanks(const SoldierFormationConfig& formation, int number, int lanes, float back) {
  // Numbers fill a rank across the lanes before the next one begins. With 4 lanes, number 5 is in
  // column 1 and lane 1: one Size.x back and half a Size.y above the middle. `back` is -1 or 1,
  // away from the enemy.
  const int column = number / lanes, lane = number % lanes;
  return {back * formation.Size.x * static_cast<float>(column),
          formation.Size.y * (static_cast<float>(lanes - 1) * 0.5f - static_cast<float>(lane))};
}

}  // namespace

// The three orders are indexed by Place, so their sequence here must match its values. They ask
// map_ for their places, so map_ has to be declared before them.
Armies::Armies(Component& runs, Teams teams, int player_team, const BattleGroundResult* centre)
    : runs_(runs),
      teams_(std::move(teams)),
      player_team_(player_team),
      orders_{BattleOrder(map_.Middle()), BattleOrder(map_.BeforeCamp(kAttacker)),
              BattleOrder(map_.BeforeCamp(kDefender))} {
  using enum SoldierGroupId;
  // The rows must be settled before the loop below, which reads each group's start from the map.
  if (centre != nullptr) {
    LineUpCentre(*centre);
  } else {  // the upper row is free for wings on their way to a camp
    for (const int team : {kAttacker, kDefender}) {
      if (!TeamData(team).Find(TQ2)) map_.ChangeStarts(team, TQ1, TQ2);
    }
  }
  for (const int team : {kAttacker, kDefender}) {
    std::array<float, 3> taken{};  // of each row, from the middle of the field
    // This sequence decides who stands in front when several groups share a row.
    for (const SoldierGroupId id : {TH1, TH2, TP, TQ1, TQ2, TQ3, VL}) {
      SoldierGroup& group = groups_[team - 1][static_cast<int>(id)];
      group.GroupId = id;
      group.Team = team;
      group.anchor = map_.Start(team, id);
      if (const BattleTroop* troop = TeamData(team).Find(id)) LayOut(group, *troop, taken);
    }
  }
  CompareTroops();
}

// Gives each standard a size by its troop's strength, from 0.68 up to 1 for the strongest: half as
// many men as the strongest gives 0.84. It needs the heroes that LayOut creates. `most` starts at
// 1, so troops without men cause no division by 0.
void Armies::CompareTroops() {
  constexpr float kSmallest = 0.68f;
  std::vector<std::pair<SoldierGroupHero*, float>> troops;
  float most = 1;
  for (auto& groups : groups_) {
    for (SoldierGroup& group : groups) {
      const BattleTroop* troop = TeamData(group.Team).Find(group.GroupId);
      if (troop == nullptr) continue;
      const int places = tables::SoldierInfo::mapInfo.OrUnknown(troop->SoldierType).Unit;
      const float men =
          std::max(static_cast<float>(troop->NumUnits2) * static_cast<float>(places), 0.0f);
      troops.emplace_back(group.Hero, men);
      most = std::max(most, men);
    }
  }
  for (const auto& [hero, men] : troops) hero->size = std::lerp(kSmallest, 1.0f, men / most);
}

// Elephants have the middle row, where they hide the fewest. Of the others those whom the first
// turns are about stand in the lowest one, before everybody's eyes, and face each other.
void Armies::LineUpCentre(const BattleGroundResult& centre) {
  using enum SoldierGroupId;
  using Rows = std::array<SoldierGroupId, 3>;  // who stands in each
  std::array<Rows, 2> rows{Rows{TQ1, TQ2, TQ3}, {TQ1, TQ2, TQ3}};
  std::array<std::array<bool, 3>, 2> taken{};
  const auto row_of = [&](int team, SoldierGroupId id) {
    return std::ranges::find(rows[team - 1], id) - rows[team - 1].begin();
  };
  // Groups outside the centre count as placed. That must be tested first, since row_of finds no
  // row for them and its result would lie beyond the array.
  const auto is_placed = [&](int team, SoldierGroupId id) {
    return id < TQ1 || id > TQ3 || taken[team - 1][row_of(team, id)];
  };
  // Exchanges the group with whoever holds the row, and does nothing once the group is placed or
  // the row taken. Callers can therefore offer rows in order of preference, and the first free one
  // wins. The map must be told before the swap, while own[row] still names the other group.
  const auto put = [&](int team, SoldierGroupId id, std::ptrdiff_t row) {
    Rows& own = rows[team - 1];
    if (is_placed(team, id) || taken[team - 1][row]) return;
    map_.ChangeStarts(team, id, own[row]);
    std::swap(own[row_of(team, id)], own[row]);
    taken[team - 1][row] = true;
  };
  for (const int team : {kAttacker, kDefender}) {
    for (const SoldierGroupId id : {TQ1, TQ2, TQ3}) {
      const BattleTroop* troop = TeamData(team).Find(id);
      if (troop == nullptr || troop->SoldierType != kElephants) continue;
      for (const int row : {1, 2, 0}) put(team, id, row);
    }
  }
  // Each side takes its own first free row, so the two stand opposite each other as long as the
  // same rows are free on both sides.
  const auto face = [&](SoldierGroupId attacker, SoldierGroupId defender) {
    if (is_placed(kAttacker, attacker) && is_placed(kDefender, defender)) return;
    for (const int row : {2, 0, 1}) {
      put(kAttacker, attacker, row);
      put(kDefender, defender, row);
    }
  };
  // Earlier turns choose first, and so get the lowest row. GroupId belongs to TeamId, so the two
  // ids change places to hand over the attacker's group first.
  for (const BattleTacticsDmgInfo& turn : centre.TacticsResult) {
    const bool attacks = turn.TeamId == kDefender;
    face(attacks ? turn.AttackerGroupId : turn.GroupId,
         attacks ? turn.GroupId : turn.AttackerGroupId);
  }
  for (const BattleCombatDmgInfo& blow : centre.CombatResult) {
    face(blow.Atk.GroupId, blow.Def.GroupId);
  }
}

// Who begins in the same row stands behind those who begin before him.
void Armies::LayOut(SoldierGroup& group, const BattleTroop& troop, std::array<float, 3>& taken) {
  constexpr float kRow = -1.35f, kBetween = 0.3f;
  constexpr int kVeterans = 35;  // of a hundred
  const SoldierFormationConfig& formation =
      BattleConfigs::Instance().GetFormation(troop.SoldierType);
  const int lanes = std::min(formation.Lanes, troop.NumUnits);
  const float back = group.Team == kAttacker ? -1 : 1;
  // A start at -1.35 belongs to row 1, one at -2.7 to row 2. `row` is how far from the middle this
  // row is occupied; it is raised below for the next group.
  float& row = taken[std::clamp(static_cast<int>(std::lround(group.anchor.y / kRow)), 0, 2)];
  const float ahead = std::max(std::abs(group.anchor.x), row + kBetween);
  group.anchor.x = std::copysign(ahead, group.anchor.x);
  row = ahead + std::abs(InRanks(formation, troop.NumUnits, lanes, back).x);
  group.SoldierType = troop.SoldierType;
  const float size = troop.SoldierType == kElephants ? 0.88f : 1;  // who is behind them is seen
  for (int i = 0; i < troop.NumUnits; ++i) {
    SoldierUnit& unit = soldiers_.emplace_back();
    unit.SoldierType = troop.SoldierType;
    unit.colorIdx = group.Team == player_team_ ? 1 : 0;
    unit.army = group.Team;
    unit.pace = formation.Pace * chance::Real(0.8f, 1.15f);
    unit.height = size * chance::Real(0.94f, 1.05f);
    unit.look = chance::Int(0, 100) < kVeterans ? SoldierUnit::Veteran : SoldierUnit::Plain;
    if (i == 1) unit.look = SoldierUnit::Officer;  // in the first rank
    // Each elephant has another cloth than those beside it.
    if (troop.SoldierType == kElephants) {
      // This replaces the officer as well. With two lanes, numbers 0 to 3 become plain, veteran,
      // veteran, plain.
      unit.look = (i + i / lanes) % 2 == 0 ? SoldierUnit::Plain : SoldierUnit::Veteran;
    }
    unit.sway = {chance::Real(-0.05f, 0.05f), chance::Real(-0.035f, 0.035f)};
    unit.at = group.anchor + InRanks(formation, i, lanes, back) + unit.sway;
    const bool centre = group.GroupId >= SoldierGroupId::TQ1;
    if (centre && troop.SoldierType == kElephants) {  // of whom one sees the first rank
      const int rank = i / lanes;
      // InRanks has already moved him by Size.x for each rank; the difference makes that Room.x.
      unit.at.x += back * (formation.Room.x - formation.Size.x) * static_cast<float>(rank);
    }
    unit.faces_left = group.Team != kAttacker;
    unit.ChangeState(SoldierUnit::IDLE);
    group.Units.push_back(&unit);
  }
  group.Hero = avatars_.CreateAvatar(group.Team == player_team_ ? 1 : 0, troop.HeroId);
  group.Hero->forward = -back;
  for (SoldierUnit* unit : group.Units) unit->standard = group.Hero;
  group.PassStandard();
}

SoldierGroup* Armies::Find(int team, SoldierGroupId id) {
  return TeamData(team).Find(id) ? &groups_[team - 1][static_cast<int>(id)] : nullptr;
}

std::vector<Vec2> Armies::Thickets() const {
  std::vector<Vec2> thickets;
  for (const int team : {kAttacker, kDefender}) {
    const BattleTeamData& data = TeamData(team);
    if (data.TH1 && data.TH1->IsAmbush) thickets.push_back(map_.Thicket(team, SoldierGroupId::TH1));
    if (data.TH2 && data.TH2->IsAmbush) thickets.push_back(map_.Thicket(team, SoldierGroupId::TH2));
  }
  return thickets;
}

// --- Where they go ---

void Armies::Leave(SoldierGroup& group) {
  // The group is taken out of every order, as its present one isn't known here. It must be out of
  // camping_ before the camp is tested, or it would keep its own camp in sight.
  for (BattleOrder& order : orders_) order.Remove(group);
  for (SoldierUnit* man : group.Units) man->fights = man->aside = false;
  std::erase(camping_, &group);
  map_.Camps()[group.Team - 1].shown = std::ranges::any_of(
      camping_, [&](const SoldierGroup* other) { return other->Team == group.Team; });
}

void Armies::Join(SoldierGroup& group, Place place) {
  // A repeated call changes nothing, so men who already stand in this order aren't lined up anew.
  if (orders_[place].Has(group) || group.IsGone()) return;
  Leave(group);
  const bool storms = place != Field && place != CampOf(group.Team);
  orders_[place].Add(group, storms ? BattleOrder::By::Edge : BattleOrder::By::Rear);
}

void Armies::GoAround(SoldierGroup& group) {
  Join(group, Field);
  orders_[Field].GoAround(&group);
}

void Armies::Hide(SoldierGroup& group) {
  Leave(group);
  const SoldierFormationConfig& formation =
      BattleConfigs::Instance().GetFormation(group.SoldierType);
  const float back = group.Team == kAttacker ? -1 : 1;
  const Vec2 thicket = map_.Thicket(group.Team, group.GroupId);
  const int count = static_cast<int>(group.Units.size());
  // At least one lane even for an empty group, because InRanks divides by it.
  const int lanes = std::min(formation.Lanes, std::max(count, 1));
  // Half the depth of the block, taken off below so that its middle lies in the thicket. The
  // height needs no such shift, as the lanes are centred already.
  const Vec2 middle = InRanks(formation, count - 1, lanes, back) / 2;
  constexpr float kOutOfLine = 3;
  for (int i = 0; i < count; ++i) {
    SoldierUnit& man = *group.Units[i];
    const Vec2 to =
        thicket + InRanks(formation, i, lanes, back) - Vec2{middle.x, 0} + man.sway * kOutOfLine;
    if (man.lost) continue;
    // Measured back from the goal: he first runs level at his own height, then aslant into his
    // place. The lost are skipped but keep their numbers, so their places stay empty.
    const Vec2 turn = Aslant(to, man.at, man.at.y);
    Run(RunTo(man, turn, to, BattleConfigs::Instance().SpeedCharge(), LieInWait));
  }
}

void Armies::MakeCamp(SoldierGroup& group) {
  constexpr float kWide = 0.8f;
  Leave(group);
  // Only after Leave, which would strike the group off this list and hide the camp.
  camping_.push_back(&group);
  Camp& camp = map_.Camps()[group.Team - 1];
  camp.shown = true;
  for (SoldierUnit* man : group.AliveUnits()) {
    const Vec2 to = camp.at + Vec2{chance::Real(-kWide, kWide), 0};
    const Vec2 turn = Aslant(to, man->at, man->at.y);  // behind those who still fight
    Run(RunTo(*man, turn, to, BattleConfigs::Instance().SpeedBuildCamp(), Vanish));
  }
}

bool Armies::IsCamping(const SoldierGroup& group) const {
  return std::ranges::find(camping_, &group) != camping_.end();
}

// Marks the heroes of these two groups as called and all others as not; either may be null.
// Returns whether the place looked at has changed.
bool Armies::Call(const SoldierGroup* first, const SoldierGroup* second, Place place) {
  for (const auto& hero : avatars_.Avatars()) {
    hero->called = (first && first->Hero == hero.get()) || (second && second->Hero == hero.get());
  }
  // Nobody stands in the way of those who storm a camp.
  constexpr float kRoom = 5.6f;
  orders_[Field].StepAside(place == DefendersCamp ? -kRoom : place == AttackersCamp ? kRoom : 0);
  return std::exchange(looked_at_, place) != place;
}

// --- Who falls, flees and cheers ---

// Whoever fights is struck first, and nobody whom one doesn't see before those one does. Of
// elephants, who are few, the one with the standard is left to be seen fleeing.
void Armies::Fall(SoldierGroup& group, int men) {
  std::vector<std::pair<float, SoldierUnit*>> order;
  for (SoldierUnit* man : group.AliveUnits()) {
    const bool last = man->SoldierType == kElephants && man == group.Hero->bearer;
    // The chance part stays below 1, so the classes don't mix: duellers get 0 to 0.9, others 1 to
    // 1.9, those aside 2 to 2.9, and the elephant with the standard 3 or more.
    const float later = last ? 3 : man->GetMood() == SoldierUnit::Duels ? 0 : man->aside ? 2 : 1;
    order.emplace_back(later + chance::Real(0, 0.9f), man);
  }
  std::ranges::sort(order);
  // A negative number fells nobody, and one too large fells everybody left.
  order.resize(std::min<size_t>(order.size(), std::max(men, 0)));
  for (const auto& [turn, man] : order) {
    // He counts as dead at once, though Die lets him drop a little later.
    group.AddDeadUnit(*man);
    Run(Die(*man));
  }
}

void Armies::Flee(int team, SoldierGroupId id) {
  SoldierGroup* const troop = Find(team, id);
  if (troop == nullptr) return;
  SoldierGroup& group = *troop;
  group.fled = true;
  constexpr float kOutOfSight = 9;
  constexpr int kKeepsWeapon = 25;  // of a hundred
  const auto order =
      std::ranges::find_if(orders_, [&](const BattleOrder& at) { return at.Has(group); });
  const float home = group.Team == kAttacker ? -kOutOfSight : kOutOfSight;
  for (SoldierUnit* man : group.AliveUnits()) {
    group.AddDeadUnit(*man);
    // Through a gap between the others if the group stands in an order, otherwise at his own
    // height. Unlike in Hide, the slanting part comes first and the level one after it.
    float along = order != orders_.end() ? order->GapNear(man->at.y) : man->at.y;
    along += chance::Real(-0.25f, 0.25f);
    const float front = order != orders_.end() ? order->Front() : 0;
    const Vec2 to{front + home, along};
    const Vec2 turn = Aslant(man->at, to, along);
    Run(RunTo(*man, turn, to, BattleConfigs::Instance().SpeedRunAway(), Vanish));
    if (chance::Int(0, 100) >= kKeepsWeapon) man->clip = SoldierUnit::Flee;
  }
}

void Armies::LookOn(const SoldierGroup& group, float seconds) {
  for (BattleOrder& order : orders_) order.LookOn(&group, seconds);
}

void Armies::Cheer(SoldierGroup& group, float seconds) {
  for (SoldierUnit* man : group.AliveUnits()) {
    man->Suffer(SoldierUnit::Cheers, chance::Real(0, 0.5f), seconds);
  }
}

void Armies::Settle() {
  for (const int team : {kAttacker, kDefender}) {
    for (int id = 0; id < kGroups; ++id) {
      SoldierGroup& group = groups_[team - 1][id];
      const BattleTroop* const troop = TeamData(team).Find(group.GroupId);
      if (troop == nullptr) continue;
      group.Hero->SetHP(troop->Left, troop->NumUnits2);
      const std::vector<SoldierUnit*> men = group.AliveUnits();
      const int lost =
          BattleHelper::ShownLosses(TeamData(team), group.GroupId, troop->NumUnits2 - troop->Left);
      // Those already gone are taken off: with 10 figures, 8 still alive and 5 lost in the end, 3
      // more must fall. If the troop doesn't stay, the rest vanish too, but without dying.
      const int fallen = lost - (troop->NumUnits - static_cast<int>(men.size()));
      for (int i = 0; i < std::ssize(men); ++i) {
        if (i >= fallen && troop->Stays) break;
        SoldierUnit& man = *men[i];
        group.AddDeadUnit(man);
        // Ends a run still under way, so that it can't move him any more.
        man.leaves = false;
        if (i < fallen && man.shown) {
          man.ChangeState(SoldierUnit::DIE);
          // Puts him at the end of his clip, so his fall isn't played.
          man.time = ClipSeconds(man.clip);
        }
        Vanish(man);
      }
      if (group.IsGone()) group.Hero->stays = 0;
      if (!IsCamping(group)) group.Appear(SoldierUnit::WIN);
    }
  }
}

// --- Each frame ---

void Armies::Move(float seconds) {
  for (const Place place : {Field, AttackersCamp, DefendersCamp}) {
    orders_[place].Move(seconds, BattleConfigs::Instance().SpeedCharge(), place == looked_at_);
  }
}

void Armies::KeepStandardsFree(float seconds) {
  for (const auto& hero : avatars_.Avatars()) {
    if (!hero->called || !hero->shown) continue;
    const Vec2 foot = hero->Foot();
    for (SoldierUnit& man : soldiers_) {
      // Only men of troops that aren't called make room, and those in hiding keep their places.
      // Call marks two heroes at most, so the soldiers are gone through no more than twice.
      if (man.shown && !man.lost && !man.standard->called && !man.Hides())
        man.GoRound(foot, RoomOf(man), seconds);
    }
  }
}

void Armies::Step(float seconds) {
  KeepStandardsFree(seconds);
  for (SoldierUnit& unit : soldiers_) {
    if (unit.shown) unit.Step(seconds);
  }
  avatars_.UpdatePosition(seconds);
}

}  // namespace battle
