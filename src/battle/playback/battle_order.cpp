#include "battle/playback/battle_order.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr float kRowHeight = 1.62f;
constexpr int kMiddle = 1, kLowest = 2;
constexpr float kStageRoom = 0.4f;  // of grass behind those who fight in the lowest row
constexpr float kBetweenFronts = 0.26f, kBetweenLines = 0.75f;
constexpr float kTall = 3;  // what it costs elephants to leave the middle row
constexpr float kNearFront = 3;
constexpr float kCrowded = 0.5f;  // what a long row costs, by the square of its length
constexpr float kLean = 0.9f, kLeanSpeed = 0.12f;
constexpr float kKeepsUp = 1.15f;  // a man with his troop
// Of the common speed.
constexpr float kMarch = 1.3f, kHurry = 2.1f, kLeaves = 3, kLate = 4, kUnseen = 16;
constexpr float kTaken = 1000;  // an effort that nobody makes
constexpr float kStage = 7.2f;  // from the front: who is farther behind needn't be in the picture
constexpr float kBeyondEdge = 8.2f, kBehindCamp = 10.5f, kOutOfSight = 11.5f;
constexpr float kSeenDepth = 3.2f;  // of elephants, two of whom one sees

// The row that takes the least effort; of equal ones the upper.
template <class Effort>
int Cheapest(const Effort& effort) {
  int row = 0;
  for (int other = 1; other < BattleOrder::kRows; ++other) {
    if (effort(other) < effort(row)) row = other;
  }
  return row;
}

float TallCost(int row) {
  return kTall * std::abs(static_cast<float>(row - kMiddle));
}

}  // namespace

float BattleOrder::Height(int row) const {
  return middle_.y - static_cast<float>(row) * kRowHeight;
}

// Nobody runs along right behind elephants: it would look as if he stood on them.
float BattleOrder::GapNear(float height) const {
  const int below =
      std::clamp(static_cast<int>(std::ceil((middle_.y - height) / kRowHeight)), 1, kLowest);
  const bool elephants = std::ranges::any_of(places_, [below](const Place& place) {
    return place.row == below && place.troop.Group().SoldierType == kElephants;
  });
  if (!elephants) return Height(below) + kRowHeight / 2;
  return height > Height(below) + kRowHeight / 2 ? height : Height(below) - kRowHeight / 2;
}

BattleOrder::Place* BattleOrder::Find(const SoldierGroup* group) {
  const auto found = std::ranges::find_if(
      places_, [&](const Place& place) { return &place.troop.Group() == group; });
  return found == places_.end() ? nullptr : &*found;
}

const BattleOrder::Place* BattleOrder::Find(const SoldierGroup* group) const {
  return const_cast<BattleOrder*>(this)->Find(group);
}

BattleOrder::Place* BattleOrder::At(int team, int row, int line) {
  const auto found = std::ranges::find_if(
      places_, [&](const Place& place) { return IsIn(place, team, row) && place.line == line; });
  return found == places_.end() ? nullptr : &*found;
}

const BattleOrder::Place* BattleOrder::At(int team, int row, int line) const {
  return const_cast<BattleOrder*>(this)->At(team, row, line);
}

bool BattleOrder::IsIn(const Place& place, int team, int row) {
  return place.troop.Group().Team == team && place.LinesUp() && place.row == row;
}

bool BattleOrder::IsBefore(const Place& place, const TroopBlock& troop, int row) {
  return IsIn(place, troop.Group().Team, row) &&
         (place.troop.At().x - troop.At().x) * troop.Forward() > 0;
}

// The nearest that has room behind those who stand in it. Elephants go to the middle one, where
// they hide the fewest.
int BattleOrder::RowFor(const TroopBlock& troop, Vec2 comes_from) const {
  // Who comes late and from afar chooses; others rather stay in their row.
  constexpr float kFreely = 1, kUnwillingly = 2;
  const bool chooses = open_ && std::abs(comes_from.x - front_) > kNearFront;
  const float change = chooses ? kFreely : kUnwillingly;
  const auto effort = [&](int row) {
    float length = 0;  // of those before it
    for (const Place& place : places_) {
      if (IsBefore(place, troop, row)) length += place.troop.Depth();
    }
    const float tall = troop.IsTall() ? TallCost(row) : 0;
    return std::abs(Height(row) - comes_from.y) * change + tall + kCrowded * length * length;
  };
  return Cheapest(effort);
}

int BattleOrder::Length(int team, int row) const {
  return static_cast<int>(
      std::ranges::count_if(places_, [&](const Place& place) { return IsIn(place, team, row); }));
}

void BattleOrder::Add(SoldierGroup& group, By by) {
  group.Appear(SoldierUnit::RUN);
  const std::vector<SoldierUnit*> men = group.AliveUnits();
  if (men.empty()) return;
  const Vec2 middle = GetCenterPoint(men);
  TroopBlock troop(group, false);
  const int row = RowFor(troop, middle);
  const auto before = [&](const Place& place) {  // nobody pushes in before who has his turn
    return IsBefore(place, troop, row) || (IsIn(place, group.Team, row) && place.fights);
  };
  const int line = static_cast<int>(std::ranges::count_if(places_, before));
  for (Place& place : places_) {
    if (IsIn(place, group.Team, row) && place.line >= line) ++place.line;
  }
  if (by == By::Edge) troop.GoAround(Edge(middle.y));
  places_.push_back({std::move(troop), row, line});
  places_.back().fights = open_;
  joined_[group.Team - 1] += static_cast<int>(men.size());
  changed_ = true;
}

void BattleOrder::Remove(const SoldierGroup& group) {
  const Place* const place = Find(&group);
  if (place == nullptr) return;
  joined_[group.Team - 1] -= static_cast<int>(place->troop.Count());
  std::erase_if(places_, [&](const Place& other) { return &other == place; });
  changed_ = true;
}

void BattleOrder::Open() {
  for (Place& place : places_) place.fights = true;
  open_ = changed_ = true;
  paired_ = false;
  told_ = kNoRow;
}

// --- Who stands where ---

// Those behind a free place step up.
void BattleOrder::CloseLines(int team) {
  for (int row = 0; row < kRows; ++row) {
    int free = 0;
    for (int line = 0; line <= static_cast<int>(places_.size()); ++line) {
      if (Place* place = At(team, row, line)) place->line = free++;
    }
  }
}

// What it takes to bring a troop to the front of a row.
float BattleOrder::Effort(const Place& place, int row) const {
  constexpr float kMakesRoom = 3;  // who stands there
  if (place.line == 0 && place.row == row) return 0;
  const int team = place.troop.Group().Team;
  const int rows = std::abs(place.row - row);
  const bool is_free = At(team, row, 0) == nullptr;
  float effort = static_cast<float>(rows + place.line) + (is_free ? 0 : kMakesRoom);
  if (place.troop.IsTall()) effort += TallCost(row);
  return effort;
}

void BattleOrder::Step(Place& place, int row) {
  if (place.line == 0 && place.row == row) return;
  const int team = place.troop.Group().Team;
  for (Place& other : places_) {
    if (!IsIn(other, team, row)) continue;
    ++other.line;
    other.hurries = true;
  }
  place.row = row;
  place.line = 0;
  CloseLines(team);
}

// Where an enemy has nobody before him, the nearest who is free comes.
void BattleOrder::FillFront(int team) {
  for (int row = 0; row < kRows; ++row) {
    if (At(team, row, 0) != nullptr || At(BattleHelper::EnemyTeamId(team), row, 0) == nullptr)
      continue;
    Place* best = nullptr;
    for (Place& place : places_) {
      if (place.troop.Group().Team != team || !place.LinesUp()) continue;
      if (place.line == 0 && At(BattleHelper::EnemyTeamId(team), place.row, 0) != nullptr) continue;
      if (best == nullptr || Effort(place, row) < Effort(*best, row)) best = &place;
    }
    if (best != nullptr) Step(*best, row);
  }
}

// To which both come with the least effort, but not the taken one.
int BattleOrder::RowForBoth(const Place& own, const Place& other, int taken) const {
  constexpr float kFarther = 0.5f;  // what is behind others is seen less
  return Cheapest([&](int row) {
    if (row == taken) return kTaken;
    return Effort(own, row) + Effort(other, row) + kFarther * static_cast<float>(kLowest - row);
  });
}

void BattleOrder::LineUp(Place& own, Place& other, int row) {
  for (Place* place : {&own, &other}) {
    if (!place->LinesUp()) GoHome(*place);
    Step(*place, row);
    place->hurries = place->fights = true;
  }
  paired_ = changed_ = true;
}

void BattleOrder::Face(const SoldierGroup* first, const SoldierGroup* second) {
  for (Place& place : places_) place.hurries = false;
  Place* const own = Find(first);
  Place* const other = Find(second);
  for (Place* place : {own, other}) {
    if (place != nullptr) place->hurries = true;
  }
  if (own == nullptr || other == nullptr) return;
  told_ = RowForBoth(*own, *other, kNoRow);
  LineUp(*own, *other, told_);
}

bool BattleOrder::Prepare(const SoldierGroup* first, const SoldierGroup* second) {
  Place* const own = Find(first);
  Place* const other = Find(second);
  if (own == nullptr || other == nullptr) return true;
  const auto fights = [&](const Place* place) { return place->row == told_ && place->Meets(); };
  const int next = RowForBoth(*own, *other, told_);
  // Between the upper and the lowest row the way leads through those who fight.
  const auto passes = [&](const Place* place) { return (place->row - told_) * (next - told_) < 0; };
  if (passes(own) || passes(other)) return false;
  if (!fights(own) && !fights(other)) {
    LineUp(*own, *other, next);
    return true;
  }
  // The next enemy of one who fights comes near meanwhile, when there is room.
  Place* const free = !fights(own) ? own : !fights(other) ? other : nullptr;
  if (free == nullptr || (free->troop.IsTall() && next != kMiddle)) return false;
  if (At(free->troop.Group().Team, next, 0) == nullptr) {
    Step(*free, next);
    free->hurries = changed_ = true;
  }
  return false;
}

void BattleOrder::TurnTo(const SoldierGroup* group) {
  if (const Place* place = Find(group)) told_ = place->row;
}

bool BattleOrder::HasCome(const SoldierGroup* group) const {
  const Place* const place = Find(group);
  if (place == nullptr) return true;
  const bool in_place = place->raid == Raid::None || place->raid == Raid::Strikes;
  const bool stands = !changed_ && in_place && !place->troop.Walks() && place->troop.HasFront();
  return stands && std::ranges::none_of(places_, [&](const Place& other) {
           return other.troop.Walks() && Touch(*place, place->troop.At(), other);
         });
}

void BattleOrder::GoAround(const SoldierGroup* wing) {
  Place* const place = Find(wing);
  if (place == nullptr || place->raid != Raid::None) return;
  place->raid = Raid::GoesAround;
  changed_ = true;
}

void BattleOrder::FallUpon(const SoldierGroup* wing, const SoldierGroup* enemy) {
  for (Place& place : places_) place.hurries = false;
  Place* const striker = Find(wing);
  Place* const target = Find(enemy);
  if (striker == nullptr || target == nullptr) return;
  if (!target->LinesUp()) GoHome(*target);
  told_ = Cheapest(
      [&](int row) { return Effort(*target, row) + static_cast<float>(Length(enemy->Team, row)); });
  Step(*target, told_);
  LeaveBehind(*target);
  striker->row = told_;
  striker->called = true;
  for (Place* place : {striker, target}) place->hurries = place->fights = true;
  changed_ = true;
}

// Those behind it go to the other rows.
void BattleOrder::LeaveBehind(Place& front) {
  const int team = front.troop.Group().Team;
  for (Place& place : places_) {
    if (&place == &front || !IsIn(place, team, front.row)) continue;
    const int row = Cheapest([&](int other) {
      return other == front.row ? kTaken : static_cast<float>(Length(team, other));
    });
    place.line = Length(team, row);
    place.row = row;
    place.hurries = true;
  }
}

void BattleOrder::GoHome(const SoldierGroup* wing) {
  Place* const place = Find(wing);
  if (place != nullptr && !place->LinesUp()) GoHome(*place);
}

// Behind the last of its own side, whom the next turns may still send elsewhere.
void BattleOrder::GoHome(Place& wing) {
  wing.line = Length(wing.troop.Group().Team, wing.row);
  wing.raid = Raid::GoesHome;
  changed_ = true;
}

void BattleOrder::CrossOver(Place& wing) {
  SoldierGroup& group = wing.troop.Group();
  const auto cross = [&](Vec2& at) { at.x = 2 * front_ - at.x; };
  for (SoldierUnit* man : group.AliveUnits()) {
    cross(man->at);
    man->fights = false;
  }
  if (group.Hero != nullptr) cross(group.Hero->at);
  const bool behind = wing.raid == Raid::GoesAround;
  wing.troop = TroopBlock(group, behind);
  wing.raid = behind ? Raid::Waits : Raid::None;
  changed_ = true;
}

void BattleOrder::LookOn(const SoldierGroup* group, float seconds) {
  if (Place* place = Find(group)) place->looks_on = seconds;
}

void BattleOrder::FindDistances() {
  for (const int team : {kAttacker, kDefender}) {
    for (int row = 0; row < kRows; ++row) {
      float rear = kBetweenFronts / 2 - kBetweenLines;  // of who stands before
      for (int line = 0; Place* place = At(team, row, line); ++line) {
        place->ahead = rear + kBetweenLines + place->troop.Lead();
        if (row == kLowest && line == 1) place->ahead += kStageRoom;
        // Nobody stands half in the picture, however wide it is.
        const bool has_room =
            !place->troop.IsTall() && place->ahead + place->troop.Depth() < kStage;
        if (line > 0 && !has_room) place->ahead = std::max(place->ahead, kOutOfSight);
        rear = place->ahead + place->troop.Depth();
      }
    }
  }
  for (Place& place : places_) {
    const Place* enemy = Enemy(place);
    if (place.raid != Raid::Strikes || enemy == nullptr) continue;  // who has won stays there
    place.ahead = enemy->ahead + std::min(enemy->troop.Depth(), kSeenDepth) + kBetweenFronts +
                  place.troop.Lead();
  }
}

void BattleOrder::Arrange() {
  for (const int team : {kAttacker, kDefender}) CloseLines(team);
  if (open_ && !paired_) {
    for (const int team : {kAttacker, kDefender}) FillFront(team);
  }
  FindDistances();
  for (Place& place : places_) {
    if (const std::optional<float> way = WayPastOthers(place)) place.troop.GoAround(*way);
  }
}

// Whether one of two troops of a side, when it is there, stands on the other's ground.
bool BattleOrder::Touch(const Place& place, Vec2 at, const Place& other) {
  if (&other == &place || !IsIn(other, place.troop.Group().Team, other.row)) return false;
  const float ahead = (at.x - other.troop.At().x) * place.troop.Forward();  // of the other's front
  constexpr float kStandard = 1;  // flies behind its men, with what they have lost
  const bool beside = ahead < place.troop.Depth() + kStandard && ahead > -other.troop.Depth();
  return beside && std::abs(at.y - other.troop.At().y) < kRowHeight / 2;
}

// Whether the straight way there leads through none of its own side.
bool BattleOrder::IsFree(const Place& place, Vec2 to) const {
  constexpr int kSteps = 8;
  const Vec2 from = place.troop.At();
  return std::ranges::none_of(places_, [&](const Place& other) {
    for (int i = 1; i < kSteps; ++i) {
      if (Touch(place, from + (to - from) * (static_cast<float>(i) / kSteps), other)) return true;
    }
    return false;
  });
}

// Two who change places in an upper row both step a little aside; in the lowest one who goes back
// passes below the other. So four troops do it without meeting. Elephants keep to their row, and
// all pass below them.
std::optional<float> BattleOrder::WayPastOthers(const Place& place) const {
  constexpr float kHalf = kRowHeight / 2, kNear = kHalf + 0.1f;
  const Vec2 from = place.troop.At(), to = Post(place);
  if (place.troop.InBack()) return std::nullopt;
  const std::optional<float> now = place.troop.WayAround();
  if (now && (std::abs(*now - to.y) < kNear || *now == Edge(*now))) return now;
  const auto passed = std::ranges::find_if(places_, [&](const Place& other) {
    const bool beside = IsIn(other, place.troop.Group().Team, place.row);
    return beside && (other.troop.At().x - from.x) * (Post(other).x - to.x) < 0;
  });
  const bool passes = passed != places_.end();
  if (std::abs(from.y - to.y) > kHalf) {
    if (!passes && IsFree(place, to)) return std::nullopt;
    return to.y + (from.y > to.y ? kHalf : -kHalf);
  }
  if (!passes || place.troop.IsTall()) return std::nullopt;
  if (passed->troop.IsTall()) return to.y - kHalf;
  const bool back = (to.x - from.x) * place.troop.Forward() < 0;
  if (place.row != kLowest) return to.y + (back ? kHalf : -kHalf) / 2;
  return back ? std::optional(to.y - kHalf) : std::nullopt;
}

// --- Each frame ---

void BattleOrder::LeanFront(float seconds) {
  std::array<float, 2> left{};
  for (const Place& place : places_) {
    left[place.troop.Group().Team - 1] += static_cast<float>(place.troop.Count());
  }
  for (int side = 0; side < 2; ++side) left[side] /= static_cast<float>(std::max(joined_[side], 1));
  const float wanted = middle_.x + aside_ + (left[0] - left[1]) * kLean;
  const float step = kLeanSpeed * seconds;
  front_ += std::clamp(wanted - front_, -step, step);
  KeepOnLand();
}

void BattleOrder::StepAside(float way) {
  front_ += way - aside_;
  aside_ = way;
}

// Before a camp at the field's edge there isn't room behind the front for every troop.
void BattleOrder::KeepOnLand() {
  constexpr float kLand = 12.6f, kStandard = 1.4f;
  for (const Place& place : places_) {
    if (place.raid != Raid::None || place.line > 0) continue;
    const float deep = place.ahead + std::min(place.troop.Depth(), kSeenDepth) + kStandard;
    front_ =
        place.troop.Forward() > 0 ? std::max(front_, deep - kLand) : std::min(front_, kLand - deep);
  }
}

float BattleOrder::Edge(float height) const {
  constexpr float kFar = 0.9f, kNear = 0.85f;
  return height > Height(kLowest) + kRowHeight / 2 ? Height(0) + kFar : Height(kLowest) - kNear;
}

Vec2 BattleOrder::Post(const Place& place) const {
  constexpr float kForChampions = 0.4f, kForRiders = 0.8f, kForDuel = 0.9f, kUntilItsTurn = 1;
  const float forward = place.troop.Forward();
  const Vec2 post{front_ - forward * place.ahead, Height(place.row)};
  if (place.raid == Raid::Strikes) return post;
  if (place.raid != Raid::None) {
    const float y = place.Leaves() ? place.troop.At().y : post.y;
    return {front_ - forward * (kOutOfSight + place.troop.Lead()), y};
  }
  const Place* first = At(place.troop.Group().Team, place.row, 0);
  const Place* enemy = first != nullptr ? Enemy(*first) : nullptr;
  if (first != nullptr && (!first->fights || (enemy != nullptr && !enemy->fights))) {
    return {post.x - forward * kUntilItsTurn, post.y};
  }
  const bool look_on =
      (first != nullptr && first->looks_on > 0) || (enemy != nullptr && enemy->looks_on > 0);
  const bool makes_room = IsRaided(BattleHelper::EnemyTeamId(place.troop.Group().Team), place.row);
  if (look_on || makes_room) return {post.x - forward * kForDuel, post.y};
  if (HasTurn(place.row)) return post;
  const bool rides = first != nullptr && first->troop.Group().SoldierType == kRiders;
  return {post.x - forward * (rides ? kForRiders : kForChampions), post.y};
}

// Its men are there, and nobody is on their way.
bool BattleOrder::MayStrike(const Place& wing) const {
  constexpr float kNear = 0.5f, kBeside = 0.7f, kTallBeside = 1.1f;
  const float row = Height(wing.row);
  return std::abs(wing.troop.Group().Front().y - row) < kNear &&
         std::ranges::none_of(
             places_,
             [&](const Place& other) {
               return other.troop.Group().Team != wing.troop.Group().Team && other.troop.Walks() &&
                      other.row != wing.row &&
                      std::abs(other.troop.At().y - row) <
                          (other.troop.IsTall() ? kTallBeside : kBeside);
             });
}

bool BattleOrder::IsRaided(int team, int row) const {
  return std::ranges::any_of(places_, [&](const Place& place) {
    return place.raid == Raid::Strikes && place.row == row && place.troop.Group().Team != team;
  });
}

const BattleOrder::Place* BattleOrder::Enemy(const Place& place) const {
  return At(BattleHelper::EnemyTeamId(place.troop.Group().Team), place.row, 0);
}

TroopBlock::Orders BattleOrder::OrdersFor(const Place& place) const {
  constexpr float kShot = 5, kBehindFront = 1.2f;  // arrows fall among those who stand there
  const Place* enemy = Enemy(place);
  if (place.troop.Walks() || !place.fights || enemy == nullptr || !enemy->fights) return {};
  if (place.raid != Raid::None) return {.strikes = place.raid == Raid::Strikes};
  const bool meets = !enemy->troop.Walks();
  if (place.troop.Group().SoldierType == kArchers) {
    const float away = std::abs(place.troop.At().x - front_);
    return {.shoots = meets && away < kShot ? away + kBehindFront : 0};
  }
  const bool crowds = meets && enemy->troop.IsTall() && !place.troop.IsTall();
  const bool strikes = meets && HasTurn(place.row) && place.line == 0;
  return {.strikes = strikes && !IsRaided(enemy->troop.Group().Team, place.row), .crowds = crowds};
}

// Who comes from behind, and of those who face each other the attacker, runs into the enemy.
void BattleOrder::Attack(Place& place, float seconds) {
  const bool in_back = place.raid == Raid::Strikes;
  if (!in_back && (place.troop.Group().Team == kDefender || !place.Meets())) return;
  Place* enemy = const_cast<Place*>(Enemy(place));
  if (enemy == nullptr || !place.fights || !enemy->fights) return;
  if (std::max(place.looks_on, enemy->looks_on) > 0) return;
  if (!in_back && (IsRaided(kAttacker, place.row) || IsRaided(kDefender, place.row))) return;
  const bool champions = !in_back && !HasTurn(place.row);
  if (champions) {
    const auto sends = [](const Place& from) {
      return !from.troop.IsTall() && !from.troop.Walks() &&
             from.troop.Group().SoldierType != kArchers;
    };
    if (!sends(place) || !sends(*enemy)) return;
  } else if (!OrdersFor(place).strikes && (in_back || !OrdersFor(*enemy).strikes)) {
    return;
  }
  const float forward = place.troop.Forward();
  const Vec2 middle{in_back
                        ? place.troop.At().x + forward * (place.troop.Lead() + kBetweenFronts / 2)
                        : (place.troop.At().x + enemy->troop.At().x) / 2,
                    Height(place.row)};
  const std::vector<SoldierUnit*>& own = place.troop.Fighters(false);
  const std::vector<SoldierUnit*>& others = enemy->troop.Fighters(in_back);
  place.melee.Fight({forward > 0 ? own : others, forward > 0 ? others : own, middle, champions},
                    seconds, blows_);
}

void BattleOrder::Move(float seconds, float speed, bool looked_at) {
  for (Place& place : places_) changed_ |= place.troop.ForgetLost();
  if (changed_) {
    std::erase_if(places_, [](const Place& place) { return place.troop.Count() == 0; });
    Arrange();
    changed_ = false;
  }
  LeanFront(seconds);
  blows_.clear();
  for (Place& place : places_) {
    place.looks_on -= seconds;
    Attack(place, seconds);
  }
  for (Place& place : places_) {
    const float x = place.troop.At().x;
    const bool unseen =
        std::min(std::abs(x), std::abs(x - front_)) > (looked_at ? kBeyondEdge : kBehindCamp);
    if (unseen && !looked_at) continue;  // nobody comes through those who fight elsewhere
    const float pace = speed * (unseen                         ? kUnseen
                                : place.Leaves()               ? place.hurries ? kLate : kLeaves
                                : place.hurries || aside_ != 0 ? kHurry
                                                               : kMarch);
    place.troop.Walk(Post(place), pace * seconds);
    // His standard flies behind his men, also in the enemy's back; when that is struck, over them.
    if (SoldierGroupHero* hero = place.troop.Group().Hero; hero != nullptr) {
      const bool struck = place.Meets() && IsRaided(place.troop.Group().Team, place.row);
      hero->forward = place.Leaves() || struck ? -place.troop.Forward() : place.troop.Forward();
    }
    place.troop.MoveMen(OrdersFor(place), seconds, pace * kKeepsUp);
    const bool strikes = place.raid == Raid::Strikes;
    for (SoldierUnit* unit : place.troop.Group().Units) {
      const bool stands = unit->fights || place.troop.InBack();
      const float from = stands && !strikes ? front_ : x;  // on its way, its own first rank
      unit->aside = !looked_at || std::abs(unit->at.x - from) > kStage;
    }
    if (place.troop.Walks()) continue;
    if (place.Leaves()) CrossOver(place);
    if (place.raid == Raid::Waits && place.called && MayStrike(place)) {
      place.raid = Raid::Strikes;
      changed_ = true;
    }
  }
}

}  // namespace battle
