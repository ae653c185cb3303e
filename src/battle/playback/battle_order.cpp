#include "battle/playback/battle_order.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr float kRowHeight = 1.5f;
constexpr int kMiddle = 1, kLowest = 2;
constexpr float kStageRoom = 1.7f;  // of grass behind those who fight in the lowest row
constexpr float kBetweenFronts = 0.26f, kBetweenLines = 0.75f;
constexpr float kApart = 1.6f;  // what it is worth to stand before one's rival
constexpr float kTall = 3;      // what it costs elephants to leave the middle row
constexpr float kNearFront = 3;
constexpr float kCrowded = 0.2f;  // what a long row costs, by the square of its length
constexpr float kLean = 0.9f, kLeanSpeed = 0.12f;
constexpr float kMarch = 1.3f, kHurry = 2.1f, kUnseen = 16;  // of the common speed
constexpr float kNever = 100;                                // an effort that nobody makes
constexpr float kStage = 5.6f;  // from the front: who is farther behind needn't be in the picture
constexpr float kBeyondEdge = 8.2f, kOutOfSight = 9;

float TallCost(int row) {
  return kTall * std::abs(static_cast<float>(row - kMiddle));
}

}  // namespace

float BattleOrder::Height(int row) const {
  return middle_.y - static_cast<float>(row) * kRowHeight;
}

bool BattleOrder::Waits(int team) const {
  return std::ranges::any_of(rooms_[team - 1], [](float room) { return room > 0; });
}

float BattleOrder::GapNear(float height) const {
  const float row = std::min(std::floor((height - middle_.y) / kRowHeight), -1.0f);
  return middle_.y + (row + 0.5f) * kRowHeight;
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
  const auto found = std::ranges::find_if(places_, [&](const Place& place) {
    return place.troop.Group().Team == team && !place.troop.InBack() && place.row == row &&
           place.line == line;
  });
  return found == places_.end() ? nullptr : &*found;
}

bool BattleOrder::IsBefore(const Place& place, const TroopBlock& troop, int row) {
  const TroopBlock& other = place.troop;
  return other.Group().Team == troop.Group().Team && !other.InBack() && place.row == row &&
         (other.At().x - troop.At().x) * troop.Forward() > 0;
}

// Into the nearest row that has room, behind those who stand before it. Elephants go to the middle
// one, where they hide the fewest.
void BattleOrder::Add(SoldierGroup& group, const SoldierGroup* rival) {
  const std::vector<SoldierUnit*> men = group.AliveUnits();
  if (men.empty()) return;
  const Vec2 middle = GetCenterPoint(men);
  const float forward = group.Team == kAttacker ? 1.0f : -1.0f;
  const bool in_back = (middle.x - front_) * forward > 1;
  TroopBlock troop(group, in_back);
  const Place* opposite = rival != nullptr ? Find(rival) : nullptr;
  // Who comes late and from afar chooses; others stay in their row.
  const bool chooses = complete_ && std::abs(middle.x - front_) > kNearFront;
  const float change = chooses ? 1.0f : 2.0f;
  const auto effort = [&](int row) {
    float length = 0;  // of those before it, or of the enemies in whose back it stands
    for (const Place& place : places_) {
      const bool enemy = place.troop.Group().Team != group.Team && place.row == row;
      if (in_back ? enemy : IsBefore(place, troop, row)) length += place.troop.Depth();
    }
    const float apart = opposite != nullptr && opposite->row != row ? kApart : 0;
    const float tall = troop.IsTall() ? TallCost(row) : 0;
    return std::abs(Height(row) - middle.y) * change + apart + tall + kCrowded * length * length;
  };
  int row = 0;
  for (int other = 1; other < kRows; ++other) {
    if (effort(other) < effort(row)) row = other;
  }
  int line = in_back ? 1 : 0;
  if (!in_back) {
    const auto before = [&](const Place& place) { return IsBefore(place, troop, row); };
    line = static_cast<int>(std::ranges::count_if(places_, before));
    for (Place& place : places_) {
      const TroopBlock& other = place.troop;
      const bool behind = other.Group().Team == group.Team && !other.InBack() && place.row == row;
      if (behind && place.line >= line) ++place.line;
    }
  }
  places_.push_back({std::move(troop), row, line});
  joined_[group.Team - 1] += static_cast<int>(men.size());
  changed_ = true;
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
float BattleOrder::Effort(const Place& place, int row) {
  if (place.troop.InBack()) return place.line > 0 || place.row == row ? 0 : kNever;
  if (place.line == 0 && place.row == row) return 0;
  const int team = place.troop.Group().Team;
  const int rows = std::abs(place.row - row);
  const bool is_free = At(team, row, 0) == nullptr;
  float effort = static_cast<float>(rows + place.line) + (is_free ? 0 : 3);
  if (place.troop.IsTall()) effort += TallCost(row);
  return effort;
}

void BattleOrder::Step(Place& place, int row) {
  if (place.line == 0 && (place.troop.InBack() || place.row == row)) return;
  if (place.troop.InBack()) {
    place.row = row;
    place.line = 0;
    return;
  }
  const int team = place.troop.Group().Team;
  place.line = -1;
  for (Place& other : places_) {
    if (other.troop.Group().Team == team && !other.troop.InBack() && other.row == row) ++other.line;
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
      if (place.troop.Group().Team != team || place.troop.InBack()) continue;
      if (place.line == 0 && At(BattleHelper::EnemyTeamId(team), place.row, 0) != nullptr) continue;
      if (best == nullptr || Effort(place, row) < Effort(*best, row)) best = &place;
    }
    if (best != nullptr && Effort(*best, row) < kNever) Step(*best, row);
  }
}

int BattleOrder::CheapestRow(const Place& own, const Place& other, int but) {
  constexpr float kFarther = 0.5f;  // what is behind others is seen less
  const auto effort = [&](int row) {
    return Effort(own, row) + Effort(other, row) + kFarther * static_cast<float>(kLowest - row);
  };
  int row = -1;
  for (int next = 0; next < kRows; ++next) {
    if (next != but && (row < 0 || effort(next) < effort(row))) row = next;
  }
  return row;
}

void BattleOrder::LineUp(Place& own, Place& other, int row) {
  for (Place* place : {&own, &other}) {
    Step(*place, row);
    place->hurries = true;
  }
  changed_ = true;
}

void BattleOrder::Face(const SoldierGroup* first, const SoldierGroup* second) {
  for (Place& place : places_) place.hurries = false;
  Place* const own = Find(first);
  Place* const other = Find(second);
  if (own == nullptr || other == nullptr) return;
  stage_ = told_ = CheapestRow(*own, *other, -1);
  LineUp(*own, *other, stage_);
}

bool BattleOrder::Prepare(const SoldierGroup* first, const SoldierGroup* second) {
  Place* const own = Find(first);
  Place* const other = Find(second);
  if (own == nullptr || other == nullptr) return true;
  const auto fights = [&](const Place* place) { return place->row == stage_ && place->line == 0; };
  const int next = CheapestRow(*own, *other, stage_);
  if (fights(own) || fights(other)) {
    // His next enemy comes near meanwhile, when there is room.
    Place* const free = !fights(own) ? own : !fights(other) ? other : nullptr;
    if (free == nullptr || (free->troop.IsTall() && next != kMiddle)) return false;
    const Place* const front = At(free->troop.Group().Team, next, 0);
    if (front == nullptr) {
      Step(*free, next);
      free->hurries = changed_ = true;
    }
    return false;
  }
  stage_ = next;
  LineUp(*own, *other, stage_);
  return true;
}

void BattleOrder::TurnTo(const SoldierGroup* group) {
  if (const Place* place = Find(group)) told_ = place->row;
}

bool BattleOrder::HasCome(const SoldierGroup* group) const {
  const Place* const place = Find(group);
  if (place == nullptr) return true;
  if (place->troop.WayAround()) return false;
  return !changed_ && !place->troop.Walks() && !Waits(place->troop.Group().Team);
}

// Behind its enemy, unless another wing is there already.
void BattleOrder::Strike(const SoldierGroup* wing, const SoldierGroup* enemy) {
  Place* const place = Find(wing);
  const Place* const target = Find(enemy);
  if (place == nullptr || !place->troop.InBack()) return BringUp(wing);
  if (place->line == 0) return;
  int row = target != nullptr ? target->row : place->row;
  const bool taken = std::ranges::any_of(places_, [&](const Place& other) {
    return other.troop.Forward() == place->troop.Forward() && other.troop.InBack() &&
           other.line == 0 && other.row == row;
  });
  if (taken) row = (row + 1) % kRows;
  Step(*place, row);
  place->hurries = changed_ = true;
}

// Who had no turn for the longest time makes room.
void BattleOrder::BringUp(const SoldierGroup* group) {
  Place* const place = Find(group);
  if (place == nullptr) return;
  if (place->troop.InBack()) return Strike(group, nullptr);
  place->called = ++calls_;
  place->hurries = true;
  told_ = place->row;
  if (place->line == 0) return;
  const auto cost = [&](int row) {
    const Place* front = At(group->Team, row, 0);
    return std::pair(front != nullptr ? front->called : -1, Effort(*place, row));
  };
  int row = 0;
  for (int next = 1; next < kRows; ++next) {
    if (cost(next) < cost(row)) row = next;
  }
  Step(*place, row);
  told_ = row;
  changed_ = true;
}

void BattleOrder::FindDistances() {
  const auto reach = [&](int team, int row, int line) {
    float rear = kBetweenFronts / 2 - kBetweenLines;
    for (int i = 0; i < line; ++i) {
      if (const Place* place = At(team, row, i)) {
        rear = place->ahead + place->troop.Depth();
      }
    }
    return rear;
  };
  const int lines = static_cast<int>(places_.size());
  for (int line = 0; line < lines; ++line) {
    for (Place& place : places_) {
      if (place.troop.InBack() || place.line != line) continue;
      place.ahead =
          reach(place.troop.Group().Team, place.row, line) + kBetweenLines + place.troop.Lead();
      if (place.row == kLowest && line == 1) place.ahead += kStageRoom;
    }
  }
  for (Place& place : places_) {
    if (!place.troop.InBack()) continue;
    const int enemy = BattleHelper::EnemyTeamId(place.troop.Group().Team);
    if (place.line > 0 || !place.around) {
      place.ahead = kOutOfSight + place.troop.Lead();
    } else if (At(enemy, place.row, 0) != nullptr || place.ahead > kOutOfSight) {
      // Who has come, and won, stays there.
      place.ahead = reach(enemy, place.row, 1) + kBetweenFronts + place.troop.Lead();
    }
  }
}

// When nobody is left in the upper row, the lower one closes up.
void BattleOrder::CloseRows() {
  const auto in_row = [&](int row) {
    return std::ranges::any_of(places_, [&](const Place& place) { return place.row == row; });
  };
  if (in_row(0)) return;
  for (Place& place : places_) --place.row;
}

void BattleOrder::Arrange() {
  for (const int team : {kAttacker, kDefender}) CloseLines(team);
  for (const int team : {kAttacker, kDefender}) {
    if (!complete_ || stage_ >= 0) break;
    FillFront(team);
  }
  if (complete_ && stage_ < 0) CloseRows();
  FindDistances();
  for (Place& place : places_) GoAroundOthers(place);
}

// Whether the straight way there leads through none of its own side.
bool BattleOrder::IsFree(const Place& place, Vec2 to) const {
  constexpr int kSteps = 8;
  const Vec2 from = place.troop.At();
  const float forward = place.troop.Forward();
  return std::ranges::none_of(places_, [&](const Place& other) {
    if (&other == &place || other.troop.Forward() != forward) return false;
    for (int i = 1; i < kSteps; ++i) {
      const Vec2 at = from + (to - from) * (static_cast<float>(i) / kSteps);
      const float ahead = (at.x - other.troop.At().x) * forward;  // of the other one's front
      const bool beside = ahead < place.troop.Depth() && ahead > -other.troop.Depth();
      if (beside && std::abs(at.y - other.troop.At().y) < kRowHeight / 2) return true;
    }
    return false;
  });
}

// Two who change places in the upper row both step a little aside; in the lower one who goes back
// passes below the other, and whoever is farther down already stays there. So four troops do it
// without meeting. Elephants keep to their row, and all pass below them.
void BattleOrder::GoAroundOthers(Place& place) {
  constexpr float kHalf = kRowHeight / 2;
  constexpr float kBelowAll = 0.8f;
  const Vec2 from = place.troop.At(), to = Post(place);
  if (place.troop.InBack() && !place.around) {  // above the upper row, behind all who fight there
    constexpr float kAbove = 0.6f;
    const bool meets = from.y > Height(0) - kAbove;
    return place.troop.GoAround(meets ? Height(0) + kAbove : from.y);
  }
  const std::optional<float> now = place.troop.WayAround();
  if (now && std::abs(*now - to.y) < kHalf + 0.1f) return;
  // With whom it changes places.
  const auto other = std::ranges::find_if(places_, [&](const Place& passed) {
    const bool beside = passed.troop.Forward() == place.troop.Forward() && passed.row == place.row;
    return beside && (passed.troop.At().x - from.x) * (Post(passed).x - to.x) < 0;
  });
  const bool changes_row = std::abs(from.y - to.y) > kHalf;
  if (changes_row && other == places_.end() && IsFree(place, to)) return;
  if (!changes_row && (other == places_.end() || place.troop.IsTall())) return;
  const bool back = (to.x - from.x) * place.troop.Forward() < 0;
  float way = to.y - kHalf;
  if (changes_row) {
    if (from.y > to.y) way = to.y + kHalf;
  } else if (!other->troop.IsTall()) {
    const bool lowest = place.row == kRows - 1;
    if (lowest && !back) return;
    if (!lowest) way = to.y + (back ? kHalf : -kHalf) / 2;
  }
  const float lowest_way = Height(kRows - 1) - kBelowAll;
  place.troop.GoAround(from.y < lowest_way ? from.y : std::max(way, lowest_way));
}

// --- Each frame ---

void BattleOrder::LeanFront(float seconds) {
  std::array<float, 2> left{};
  for (const Place& place : places_) {
    left[place.troop.Group().Team - 1] += static_cast<float>(place.troop.Count());
  }
  for (int side = 0; side < 2; ++side) left[side] /= static_cast<float>(std::max(joined_[side], 1));
  const float wanted = middle_.x + (left[0] - left[1]) * kLean;
  const float step = kLeanSpeed * seconds;
  front_ += std::clamp(wanted - front_, -step, step);
}

Vec2 BattleOrder::Post(const Place& place) {
  const float forward = place.troop.Forward();
  const bool in_back = place.troop.InBack();
  const bool waits = !in_back && Waits(place.troop.Group().Team);
  Vec2 post{front_ - forward * place.ahead, Height(place.row)};
  if (waits) {
    constexpr float kNobodyBefore = 1;
    post.x -= forward * std::max(rooms_[place.troop.Group().Team - 1][place.row], kNobodyBefore);
  } else if (!in_back && !HasTurn(place.row)) {  // looks on, with room for the champions
    const Place* first = At(place.troop.Group().Team, place.row, 0);
    const bool rides = first != nullptr && first->troop.Group().SoldierType == kRiders;
    post.x -= forward * (rides ? 0.8f : 0.4f);
  }
  // Who waits for others stays about where he has come to, but never among those before him.
  constexpr float kStepBack = 0.8f;
  if (waits && (post.x - place.troop.At().x) * forward < -kStepBack) {
    post.x = place.troop.At().x;
    for (const Place& other : places_) {
      if (!IsBefore(other, place.troop, place.row)) continue;
      const float rear = other.troop.At().x - forward * (place.ahead - other.ahead);
      if ((rear - post.x) * forward < 0) post.x = rear;
    }
  }
  return post;
}

TroopBlock::Orders BattleOrder::OrdersFor(const Place& place) {
  constexpr float kShot = 5;
  const int team = place.troop.Group().Team;
  if (place.troop.Walks()) return {};
  if (place.troop.InBack()) {
    const bool meets = At(BattleHelper::EnemyTeamId(team), place.row, 0) != nullptr;
    return {.strikes = place.line == 0 && meets};
  }
  if (Waits(team)) return {};
  const Place* enemy = At(BattleHelper::EnemyTeamId(team), place.row, 0);
  const bool meets = enemy != nullptr && !enemy->troop.Walks();
  if (place.troop.Group().SoldierType == kArchers) {
    const float away = std::abs(place.troop.At().x - front_);
    return {.shoots = meets && away < kShot ? away + 1.2f : 0};
  }
  const bool crowds = meets && enemy->troop.IsTall() && !place.troop.IsTall();
  return {.strikes = meets && HasTurn(place.row) && place.line == 0, .crowds = crowds};
}

// Who comes from behind, and of those who face each other the attacker, runs into the enemy.
void BattleOrder::Attack(Place& place, float seconds) {
  const int team = place.troop.Group().Team;
  const bool in_back = place.troop.InBack();
  if (!in_back && (team == kDefender || place.line > 0)) return;
  Place* enemy = At(BattleHelper::EnemyTeamId(team), place.row, 0);
  if (enemy == nullptr) return;
  const bool champions = !in_back && !HasTurn(place.row);
  if (champions) {
    const auto sends = [&](const Place& from) {
      return !from.troop.IsTall() && !from.troop.Walks() && !Waits(from.troop.Group().Team) &&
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
  place.melee.Fight(forward > 0 ? own : others, forward > 0 ? others : own, middle, champions,
                    seconds, blows_);
}

void BattleOrder::Move(float seconds, float speed) {
  for (Place& place : places_) changed_ |= place.troop.ForgetLost();
  if (changed_) {
    std::erase_if(places_, [](const Place& place) { return place.troop.Count() == 0; });
    Arrange();
    changed_ = false;
  }
  LeanFront(seconds);
  blows_.clear();
  for (Place& place : places_) Attack(place, seconds);
  for (Place& place : places_) {
    const bool unseen = std::abs(place.troop.At().x - front_) > kBeyondEdge;
    if (place.troop.InBack() && !place.around && unseen) place.around = changed_ = true;
    const float pace = speed * (unseen ? kUnseen : place.hurries ? kHurry : kMarch);
    place.troop.Walk(Post(place), pace * seconds);
    place.troop.MoveMen(OrdersFor(place), seconds, pace * 1.15f);
    for (SoldierUnit* unit : place.troop.Group().Units) {
      unit->aside = std::abs(unit->Seen().x - front_) > kStage;
    }
  }
}

void BattleOrder::Dissolve() {
  for (Place& place : places_) place.troop.Dissolve();
  places_.clear();
}

}  // namespace battle
