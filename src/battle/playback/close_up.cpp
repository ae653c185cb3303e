#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "battle/playback/view.h"

// How close the picture comes, and what stands in its middle. Lengths are those of the field.
namespace battle {
namespace {

// The land worth seeing, and up to where it is always seen behind the men: where three lanes fight
// that is the shore.
constexpr float kLowest = -5.4f, kHighest = 5, kEdge = 12.8f;
constexpr float kShore = 1.5f, kHills = 3;
constexpr float kTwoRows = 2.9f;  // three lanes need more room

// What a piece of ground behind the men loses of its length.
float Shortened(float length) {
  return length * 0.75f;
}

// Parts of the picture's height, taken by words and buttons.
constexpr float kWordsAbove = 0.25f, kWordsBelow = 0.15f;
constexpr float kLand = 0.02f, kWideLand = 0.065f;  // before the lowest men, when there is room
constexpr float kSky = 0.6f;                        // at most, when there is room

bool IsWanted(const SoldierUnit& man) {
  return man.standard != nullptr && man.standard->called && !man.aside;
}

// The men whom the picture shall have, with their standards.
struct Crowd {
  bool fights = false;
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  float highest_feet = -1e9f;
  std::array<float, 2> sum{}, count{};  // of both armies, the enemy's first
  float left = 1e9f, right = -1e9f;     // of those whom the turn is about: they are always seen

  bool IsEmpty() const { return low.x >= high.x; }
  bool IsWide() const { return highest_feet - low.y > kTwoRows; }
  float Wanted() const { return std::max(right - left, 0.0f); }
  void Add(const SoldierUnit& man) {
    constexpr float kHead = 1.3f, kTall = 2.1f, kFeet = 0.2f;
    constexpr float kAhead = 0.8f, kBehind = 1.4f;  // there flies their standard
    constexpr float kTail = 1.05f;                  // an elephant's, with it before that
    const Vec2 at = man.at;
    const bool tall = man.SoldierType == kElephants, right_side = man.army == kAttacker;
    const float head = tall ? kTall : kHead, behind = tall ? kTail : kBehind;
    low = {std::min(low.x, at.x - (right ? behind : kAhead)), std::min(low.y, at.y - kFeet)};
    high = {std::max(high.x, at.x + (right ? kAhead : behind)), std::max(high.y, at.y + head)};
    highest_feet = std::max(highest_feet, at.y);
    if (IsWanted(man)) {
      left = std::min(left, at.x - (right_side ? behind : kAhead));
      right = std::max(right, at.x + (right_side ? kAhead : behind));
    }
    sum[man.colorIdx] += at.x;
    ++count[man.colorIdx];
  }
};

// The mist veils men before it hides them.
bool IsHidden(const SoldierUnit& man) {
  return man.in_fog && !man.seen;
}

// Once the enemy is near, those count who have to do with him.
Crowd WhoCounts(const std::deque<SoldierUnit>& men) {
  constexpr float kMapEdge = FocusCamera::mapW / 2;
  constexpr float kNear = 4;  // to the field's middle: he comes into the fight
  constexpr float kComes = 5.6f;
  const auto any = [&](const auto& is) {
    return std::ranges::any_of(
        men, [&](const SoldierUnit& man) { return !man.lost && !IsHidden(man) && is(man); });
  };
  const auto fights = [&](int color) {
    return any(
        [&](const SoldierUnit& man) { return man.fights && !man.aside && man.colorIdx == color; });
  };
  const bool near =
      any([&](const SoldierUnit& man) { return !man.leaves && std::abs(man.at.x) < kNear - 1; });
  const bool met = any([](const SoldierUnit& man) { return man.colorIdx == 0; });
  Crowd crowd{.fights = fights(0) && fights(1)};
  for (const SoldierUnit& man : men) {
    // Of a troop that comes out of the mist, the rear will be seen as well.
    if (!man.shown || man.lost || (IsHidden(man) && !met) || man.aside) continue;
    const float away = std::abs(man.at.x);
    const bool comes = !man.IsWaiting() && !man.leaves && away < kComes;
    const bool rests = man.IsWaiting() && met && !man.Hides();
    const bool counts = crowd.fights ? man.fights || comes : away <= kNear || (!near && !rests);
    if (IsWanted(man) || (counts && away <= kMapEdge)) crowd.Add(man);
  }
  return crowd;
}

// From where the ground behind them is seen shorter.
float NearEnd(const Crowd& crowd, const FocusCamera& camera) {
  constexpr float kBehind = 0.4f;
  if (crowd.IsEmpty() || camera.IsLed()) return CloseUp::kFar;
  return std::min(crowd.highest_feet + kBehind, CloseUp::kFar);
}

float ShoreBehind(const Crowd& crowd, float near) {
  return (crowd.IsWide() ? kShore : kHills) - Shortened(CloseUp::kFar - near);
}

float HeightFor(const Crowd& crowd, float near, const FocusCamera& camera) {
  constexpr float kClosest = 1.6f, kFarthest = 1.05f;
  constexpr float kWider = 1.36f;
  const float height = 2 * camera.OrthographicSize(), usual = 2 * camera.UsualSize();
  if (crowd.IsEmpty() || camera.IsLed()) return height;
  const float aspect = camera.Aspect();
  const bool whole = !crowd.fights || crowd.IsWide() || crowd.Wanted() > usual / kFarthest * aspect;
  const float full = whole ? usual * kWider : usual;
  const Vec2 size = crowd.high - crowd.low;
  const float needed =
      std::max({size.y / (1 - kWordsAbove - kWordsBelow),
                (ShoreBehind(crowd, near) - crowd.low.y) / (1 - kWordsBelow), size.x / aspect});
  return std::clamp(needed, usual / kClosest, full / kFarthest);
}

float MiddleAcross(const Crowd& crowd, float width, const FocusCamera& camera) {
  constexpr float kAside = 0.1f;  // of the free room: so far from its middle they may be
  if (crowd.IsEmpty() || camera.IsLed()) return camera.X();
  const float spare = (width - (crowd.high.x - crowd.low.x)) / 2;
  float centre = (crowd.low.x + crowd.high.x) / 2;
  // When not all have room, the player's own rear is left out.
  const bool both = crowd.count[0] > 0 && crowd.count[1] > 0;
  const auto mean = [&](size_t army) { return crowd.sum[army] / crowd.count[army]; };
  if (spare < 0 && both) centre += mean(0) > mean(1) ? -spare : spare;
  if (crowd.Wanted() > 0) {
    const float room = std::max(width - crowd.Wanted(), 0.0f) / 2;
    const float wanted = (crowd.left + crowd.right) / 2;
    centre = std::clamp(centre, wanted - room, wanted + room);
  }
  const float aside = crowd.fights ? 0 : std::max(spare, 0.0f) * kAside;
  return std::clamp(camera.X(), centre - aside, centre + aside);
}

float MiddleUpwards(const Crowd& crowd, float near, float height) {
  if (crowd.IsEmpty()) return (kLowest + kHighest) / 2;
  const float shore = ShoreBehind(crowd, near);
  const float above_words = crowd.low.y + (0.5f - kWordsBelow) * height;
  float below_words = crowd.high.y - (0.5f - kWordsAbove) * height;
  // When there isn't room for both, as little as can be is covered of heads and of feet.
  below_words = std::min(below_words, (below_words + above_words) / 2);
  const float under_sky = shore - (0.5f - kSky) * height;
  const float land = crowd.IsWide() ? kWideLand : kLand;
  // What is told below never lies on the men, whatever is seen behind them.
  const float shows_shore = std::min(shore - height / 2, above_words);
  return std::max({below_words, std::min(above_words - land * height, under_sky), shows_shore});
}

}  // namespace

float CloseUp::Sinks(float y) const {
  return Shortened(std::clamp(y - near_, 0.0f, kFar - near_));
}

void CloseUp::Follow(const FocusCamera& camera, const std::deque<SoldierUnit>& men, float seconds) {
  constexpr float kPace = 1.8f, kCloses = 0.65f;
  const Crowd crowd = WhoCounts(men);
  const float near = NearEnd(crowd, camera);
  const float height = HeightFor(crowd, near, camera);
  const float width = height * camera.Aspect();
  Vec2 middle{MiddleAcross(crowd, width, camera), MiddleUpwards(crowd, near, height)};

  const float room = std::max(kHighest - kLowest - height, 0.0f) / 2;
  const float land = (kLowest + kHighest) / 2;
  middle.y = std::clamp(middle.y, land - room, land + room);
  const float reach = std::max(kEdge - width / 2, 0.0f);
  middle.x = std::clamp(middle.x, -reach, reach);

  const bool follows = std::exchange(aspect_, camera.Aspect()) == camera.Aspect();
  const auto part = [&](float pace) {
    return follows ? std::clamp(seconds * pace, 0.0f, 1.0f) : 1;
  };
  // Closer it comes slowly: those who fell are still to be seen.
  const float rises = part(height < height_ ? kCloses : kPace);
  height_ += (height - height_) * rises;
  near_ += (near - near_) * rises;
  middle_.y += (middle.y - middle_.y) * rises;
  // A finger that draws the land has it at once.
  middle_.x += (middle.x - middle_.x) * (camera.IsLed() ? 1 : part(kPace));
  // It may still be farther away than it wants to be.
  const float land_left = std::max(kEdge - height_ * width / height / 2, 0.0f);
  middle_.x = std::clamp(middle_.x, -land_left, land_left);
}

}  // namespace battle
