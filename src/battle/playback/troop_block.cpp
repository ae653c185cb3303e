#include "battle/playback/troop_block.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <tuple>

#include "platform/core/random.h"

namespace battle {
namespace {

constexpr float kThere = 0.05f;
constexpr float kTakesPlace = 0.4f;                // so far from his post he belongs to the line
constexpr float kStarts = 0.2f, kHalts = 0.04f;    // so far from his post a man walks, and stops
constexpr float kMeets = 0.13f;                    // so far from his enemy he goes on
constexpr float kThrown = 0.4f;                    // so far he is thrown back before he has to run
constexpr float kShifts = 0.6f;                    // of his pace, within the ranks
constexpr float kStagger = 0.5f;                   // of a step, every other file
constexpr float kTallStagger = 2.6f;               // so far the second elephant is behind the first
constexpr float kNarrow = 0.6f;                    // of the files' room, on the way past others
constexpr float kTallLower = 0.3f;                 // so that riders are seen below the headers
constexpr float kBehind = 0.15f;                   // the standard, so that it hides nobody
constexpr float kTurns = 0.25f;                    // so far a man steps back before he turns away
constexpr float kStraggles = 1.3f, kSpurt = 1.7f;  // who is so far from his troop runs after it
constexpr float kAfar = 8, kRushes = 8;            // and comes quickly to where one sees him

// Who is thrown flies backward, each another way, so that they don't lie in a heap.
Vec2 Thrown(const SoldierUnit& man) {
  constexpr float kSlowest = 0.4f, kFaster = 3.2f, kAside = 1.1f, kBack = 0.1f, kApart = 1000;
  if (man.Flight() <= 0) return {};
  const float own = man.pace * kApart, part = own - std::floor(own);
  const float speed = kSlowest + kFaster * part;
  return {man.faces_left ? speed : -speed, kBack + kAside * std::sin(own)};
}

// Whatever befalls him, he doesn't leave his place.
bool StaysPut(const SoldierUnit& man) {
  const SoldierUnit::Mood mood = man.GetMood();
  return mood == SoldierUnit::Pelted || mood == SoldierUnit::Cheers ||
         (mood == SoldierUnit::Burns && !man.IsWalking());
}

const SoldierFormationConfig& FormationOf(const SoldierGroup& group) {
  return BattleConfigs::Instance().GetFormation(group.SoldierType);
}

}  // namespace

TroopBlock::TroopBlock(SoldierGroup& group, bool in_back) : group_(&group), in_back_(in_back) {
  for (SoldierUnit* unit : group.Units) {
    if (unit->lost) continue;
    men_.push_back({unit, chance::Real(0.9f, 1.2f)});
  }
  if (men_.empty()) return;
  files_ = std::min(static_cast<int>(men_.size()), FormationOf(group).Lanes);
  FormFiles();
  CloseRanks();
  const auto behind = std::ranges::find_if(men_, [](const Man& man) { return man.rank > 0; });
  for (const Man& man : std::span(men_.begin(), behind)) at_ += man.unit->at;
  at_ = at_ / static_cast<float>(behind - men_.begin());
}

float TroopBlock::Forward() const {
  return (group_->Team == kAttacker) != in_back_ ? 1.0f : -1.0f;
}

float TroopBlock::Lead() const {
  constexpr float kTrunk = 1.45f, kFights = 0.42f, kRides = 0.62f, kShoots = 0.8f;
  if (IsTall()) return kTrunk;
  const int type = group_->SoldierType;
  const float room = type == kArchers ? kShoots : type == kRiders ? kRides : kFights;
  return FormationOf(*group_).Size.x / 2 + room;
}

bool TroopBlock::ForgetLost() {
  if (std::erase_if(men_, [](const Man& man) { return man.unit->lost; }) == 0) return false;
  std::erase_if(group_->Units, [](const SoldierUnit* unit) { return unit->lost; });
  if (men_.empty()) return true;
  if (!IsTall()) {
    CloseRanks();
    return true;
  }
  // Where an elephant lies no other can stand, until the whole rank has fallen.
  const int first = men_.front().rank;
  for (Man& man : men_) man.rank -= first;
  return true;
}

bool TroopBlock::HasFront() const {
  constexpr float kNear = 3.5f, kBearer = 1;
  return std::ranges::all_of(men_, [&](const Man& man) {
    const Vec2 way = Post(man) - man.unit->at;
    if (IsTall()) return man.rank > 0 || way.x * Forward() < kNear;  // ahead of it, it fights
    return !IsBearer(man) || way.Length() < kBearer;
  });
}

// As many men in each file, who keep about their height.
void TroopBlock::FormFiles() {
  std::ranges::sort(men_, std::greater(), [](const Man& man) { return man.unit->at.y; });
  for (size_t i = 0; i < men_.size(); ++i) {
    men_[i].file = static_cast<int>(i * static_cast<size_t>(files_) / men_.size());
  }
  std::ranges::sort(men_, std::greater(),
                    [&](const Man& man) { return man.unit->at.x * Forward(); });
}

// The men stand in their order from the front: each takes the first free place of his file, and the
// last of a long file goes to a short one. The standard stands behind all others; an elephant has
// it that is seen.
void TroopBlock::CloseRanks() {
  std::array<int, 8> lengths{};
  const auto files = std::span(lengths).first(std::min<size_t>(files_, lengths.size()));
  for (Man& man : men_) man.rank = files[man.file]++;
  for (;;) {
    const auto [shortest, longest] = std::ranges::minmax_element(files);
    if (*longest - *shortest < 2) break;
    const auto from = longest - files.begin();
    const auto last = std::ranges::find_if(
        men_, [&](const Man& man) { return man.file == from && man.rank == *longest - 1; });
    last->file = static_cast<int>(shortest - files.begin());
    last->rank = *shortest;
    --*longest;
    ++*shortest;
  }
  std::ranges::sort(men_, {}, [](const Man& man) { return std::tuple(man.rank, man.file); });
  const auto bearer = std::ranges::find_if(men_, [&](const Man& man) { return IsBearer(man); });
  if (bearer != men_.end()) {
    const auto place = IsTall() ? men_.begin() + std::min<int>(1, files_ - 1) : men_.end() - 1;
    std::swap(bearer->file, place->file);
    std::swap(bearer->rank, place->rank);
    std::iter_swap(bearer, place);
  }
  constexpr float kDeepest = 4.4f;  // whoever is farther behind is out of sight
  depth_ =
      std::min(FormationOf(*group_).Room.x * static_cast<float>(men_.back().rank + 1), kDeepest);
  group_->Units.resize(men_.size());
  std::ranges::transform(men_, group_->Units.begin(), &Man::unit);
  group_->PassStandard();
}

bool TroopBlock::IsBearer(const Man& man) const {
  return group_->Hero != nullptr && man.unit == group_->Hero->bearer;
}

void TroopBlock::Walk(Vec2 place, float step) {
  Vec2 next = place;
  if (around_ && std::abs(place.x - at_.x) < kThere) around_.reset();
  if (around_) {
    next = std::abs(*around_ - at_.y) > kThere ? Vec2{at_.x, *around_} : Vec2{place.x, *around_};
  }
  const Vec2 way = next - at_;
  const float length = way.Length();
  constexpr float kFar = 0.4f;  // for less a man doesn't set out before he has to
  const bool sets_out = !walks_;
  walks_ = around_ || length > step + (walks_ ? 0 : kThere);
  if (sets_out || !walks_ || around_ || length > kFar) far_ = walks_ && (around_ || length > kFar);
  advances_ = far_ && way.x * Forward() > 0;
  constexpr float kNear = 0.6f;
  comes_ = comes_ && (around_ || length > kNear);
  moved_ = length <= step ? way : way * (step / length);
  at_ += moved_;
}

Vec2 TroopBlock::Post(const Man& man) const {
  const Vec2 size = FormationOf(*group_).Room;
  const float stagger = man.file % 2 == 0 ? 0 : IsTall() ? kTallStagger : kStagger * size.x;
  const float back = size.x * static_cast<float>(man.rank) + stagger;
  const float above = static_cast<float>(files_ - 1) / 2 - static_cast<float>(man.file);
  Vec2 post{-Forward() * back, above * size.y * (around_ ? kNarrow : 1)};
  if (IsTall()) post.y -= kTallLower;
  if (IsBearer(man) && !IsTall()) {
    post = {-Forward() * (depth_ - size.x + kBehind), -static_cast<float>(files_ - 1) / 2 * size.y};
  }
  constexpr float kCrowds = 0.7f, kCloses = 0.17f;
  if (crowds_) post.x += Forward() * (kCrowds + kCloses * static_cast<float>(man.rank));
  post += Driven(man);
  return at_ + post + man.unit->sway;
}

// Out of his place in the ranks by what he does and what befalls him.
Vec2 TroopBlock::Driven(const Man& man) const {
  constexpr float kShrinks = 0.2f, kCarried = 0.45f, kWashed = 0.14f, kFollows = 1;
  constexpr Vec2 kRunsAbout{0.5f, 0.16f};
  const float own = man.pace * 40;  // no two go the same way
  switch (man.unit->GetMood()) {
    case SoldierUnit::Daunted:
      return {-Forward() * kShrinks * man.pace, 0};
    case SoldierUnit::Flooded:
      return {-Forward() * (kCarried + kWashed * std::sin(time_ * 3 + own)), 0};
    case SoldierUnit::Lured:
      return {-Forward() * kFollows, 0};
    case SoldierUnit::Burns:
      return {kRunsAbout.x * std::sin(time_ * 3.1f + own),
              kRunsAbout.y * std::sin(time_ * 4.3f + own)};
    default:
      return {};
  }
}

void TroopBlock::MoveMen(Orders orders, float seconds, float speed) {
  time_ += seconds;
  const bool prevailed = strikes_ && !orders.strikes && !walks_;
  strikes_ = orders.strikes;
  crowds_ = orders.crowds;
  for (Man& man : men_) {
    SoldierUnit& unit = *man.unit;
    const Bout bout = std::exchange(unit.bout, std::nullopt);
    if (walks_) unit.StopCheering();
    if (walks_ && unit.IsDown()) unit.time += seconds;  // he hurries to get up
    if (prevailed) unit.Suffer(SoldierUnit::Cheers, chance::Real(0, 0.6f), chance::Real(1, 2.5f));
    MoveMan(man, bout, seconds, speed);
    if (!unit.IsDown()) LetAct(man, bout, orders, seconds);
  }
}

// To his enemy, or to his place in the ranks.
void TroopBlock::MoveMan(Man& man, const Bout& bout, float seconds, float speed) {
  SoldierUnit& unit = *man.unit;
  const Vec2 way = (bout && bout->at ? *bout->at : Post(man)) - unit.at;
  const float length = way.Length();
  // Who is ahead of his place waits until the others have come.
  const bool ahead = advances_ && way.x * Forward() < 0;
  // A blow throws him off his feet; else he stands until it is worth some steps.
  const bool thrown = (bout && bout->met) || unit.Suffers();
  const float near = man.walks ? kHalts : thrown ? kThrown : bout ? kMeets : kStarts;
  man.walks = !unit.IsDown() && !ahead && (far_ || length > near);
  const bool stays = ahead || (unit.Suffers() ? StaysPut(unit) : !man.walks && !thrown);
  const float haste = way.x * Forward() > kAfar ? kRushes
                      : length > kStraggles     ? kSpurt
                      : far_ || bout            ? 1
                                                : kShifts;
  const float step = stays ? 0 : speed * man.pace * haste * seconds;
  Vec2 gone = length <= step ? way : way * (step / length);
  if (walks_ && comes_ && length < kStraggles && !unit.IsDown()) {  // in step with the others
    constexpr float kCatchesUp = 2;
    gone = moved_ + (way - moved_) * std::min(kCatchesUp * seconds, 1.0f);
    man.walks = true;
  }
  if (unit.IsDown()) gone = Thrown(unit) * seconds;
  unit.at += gone;
  unit.fights |= !comes_ && length < kTakesPlace;
  if (unit.fights && unit.GetState() == SoldierUnit::RUN) unit.ChangeState(SoldierUnit::ATTACK);
  // Short ways back are gone without turning away from the enemy.
  const float back = -gone.x * Forward();
  man.back = man.walks && back >= 0 ? man.back + back : 0;
  if (unit.IsDown()) return;
  const bool turns = man.back > kTurns;
  unit.faces_left = unit.GetMood() == SoldierUnit::Burns ? gone.x < 0 : (Forward() < 0) != turns;
}

void TroopBlock::LetAct(const Man& man, const Bout& bout, Orders orders, float seconds) {
  constexpr float kFarther = 0.3f;  // each rank shoots, being behind
  SoldierUnit& unit = *man.unit;
  const bool shoots = orders.shoots > 0;
  unit.aim = shoots ? Forward() * (orders.shoots + static_cast<float>(man.rank) * kFarther) : 0;
  if (bout && bout->met && !man.walks && !unit.Suffers()) {
    unit.faces_left = bout->faces_left;
    unit.Duel(*bout);
    return;
  }
  unit.Pose(MoodOf(man, orders));
  if (shoots && LetsFly(man, seconds)) unit.Volley();
}

// One rank after the other, each at one word; but no two men are equally quick.
bool TroopBlock::LetsFly(const Man& man, float seconds) const {
  constexpr int kVolleys = 2;
  constexpr float kBetween = 2.2f, kSlower = 0.6f;
  const float turn =
      static_cast<float>(man.rank % kVolleys) / kVolleys - man.pace * kSlower / kBetween;
  const auto volleys = [&](float time) { return std::floor(time / kBetween + turn); };
  return volleys(time_) != volleys(time_ - seconds);
}

SoldierUnit::Mood TroopBlock::MoodOf(const Man& man, Orders orders) const {
  if (man.walks) return SoldierUnit::Walks;
  if (orders.shoots > 0) return SoldierUnit::Shoots;
  if (!orders.strikes) {
    if (man.unit->GetState() == SoldierUnit::WIN) return SoldierUnit::Cheers;
    return IsTall() ? SoldierUnit::Stands : SoldierUnit::Waits;
  }
  if (!IsTall()) return SoldierUnit::Presses;
  return man.rank == 0 ? SoldierUnit::Strikes : SoldierUnit::Stands;
}

const std::vector<SoldierUnit*>& TroopBlock::Fighters(bool in_back) {
  fighters_.clear();
  const int type = group_->SoldierType;
  const int ranks = IsTall() || type == kRiders || type == kArchers ? 1 : 2;
  // Of elephants one has the first before oneself from behind, too: the next are out of sight.
  const bool last_first = in_back && !IsTall();
  const int last = men_.back().rank;
  for (const Man& man : men_) {
    const int rank = last_first ? last - man.rank : man.rank;
    if (rank < ranks && (IsTall() || !IsBearer(man))) fighters_.push_back(man.unit);
  }
  return fighters_;
}

}  // namespace battle
