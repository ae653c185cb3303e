#include "battle/picture/men.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/picture/scene_course.h"
#include "platform/core/clock.h"

namespace battle {
namespace {

constexpr float kFlight = 0.8f;  // of an arrow, in seconds
constexpr float kNextArrow = 0.1f;

// While a turn is about some troops, the others step back into the shade. Of two elephants side by
// side one is darker, so that each stands clear of the other.
Color InShade(const SoldierUnit& unit, float told) {
  constexpr float kDarker = 0.04f, kDarkHide = 0.84f;
  const float own = unit.standard ? unit.standard->acting : 0;
  const bool dark = unit.SoldierType == kElephants && unit.look == SoldierUnit::Veteran;
  const float light = (dark ? kDarkHide : 1) * (1 - kDarker * std::max(told - own, 0.0f));
  // No two have worn their clothes for equally long.
  constexpr std::array<float, 3> kWorn[] = {
      {1, 1, 1}, {0.9f, 0.88f, 0.84f}, {1, 0.96f, 0.9f}, {0.93f, 0.95f, 1}, {0.84f, 0.83f, 0.84f}};
  const auto& [red, green, blue] = kWorn[static_cast<size_t>(unit.pace * 1000) % std::size(kWorn)];
  const auto byte = [light](float part) {
    return static_cast<uint8_t>(std::lround(std::clamp(light * part, 0.0f, 1.0f) * 255));
  };
  return {byte(red), byte(green), byte(blue)};
}

// He turns over once around his middle, backward; each flies as high and as far aside as chance has
// it, so that no two are in the same place of the air.
Item Flying(Item man, float part, int number) {
  constexpr float kLowest = 0.6f, kHigher = 0.9f, kAside = 1.5f, kMiddle = 0.3f;
  constexpr float kBeyond = 0.6f;  // whoever tossed him
  const float high = kLowest + kHigher * course::Scattered(number, course::kInSize);
  const float aside = kAside * (course::Scattered(number, course::kAsideBy) - 0.5f);
  const float rises = 4 * part * (1 - part);
  man.depth = man.depth.Behind(kBeyond * std::min(2 * rises, 1.0f));
  const float way = man.scale.x * part * 2 * std::numbers::pi_v<float>;
  man.turn = way * 180 / std::numbers::pi_v<float>;
  man.at +=
      Vec2{std::sin(way) * kMiddle + aside * rises, high * rises + (1 - std::cos(way)) * kMiddle};
  return man;
}

}  // namespace

void MenPicture::Load() {
  dust_ = FindSeries("effect-dust");
  arrows_ = FindSeries("effect-arrow");
}

float MenPicture::Told() const {
  float told = 0;
  for (const auto& avatar : scenery_.Battle().Avatars().Avatars()) {
    if (avatar->LeadingUnit == nullptr) continue;
    const float front = avatar->LeadingUnit->at.x;  // he may still be on his way
    const float seen =
        std::clamp(std::min(front - scenery_.Left(), scenery_.Right() - front), 0.0f, 1.0f);
    told = std::max(told, avatar->acting * seen);
  }
  return told;
}

void MenPicture::Collect() {
  const float told = Told();
  int number = 0;
  for (const SoldierUnit& unit : scenery_.Battle().Soldiers()) {
    ++number;
    if (!unit.shown || unit.GetState() == SoldierUnit::DIE) continue;
    if (unit.colorIdx == 1 || unit.seen) CollectMan(unit, number, told);
  }
}

void MenPicture::CollectMan(const SoldierUnit& unit, int number, float told) {
  constexpr Vec2 kInTheAir{1.7f, 1.8f};  // his shadow, so that one sees where he is
  const draw::Sprite* sprite = soldiers_.Picture(unit);
  if (sprite == nullptr) return;
  const Vec2 at = unit.at;
  const Color color = InShade(unit, told);
  if (unit.Lies()) return soldiers_.PutLying(scenery_, unit, at.y, color);
  if (unit.Hides()) return thickets_.CollectHidden(unit, sprite, number);
  const float flight = unit.Flight();
  if (const draw::Sprite* shadow = soldiers_.Of(unit).shadow) {
    scenery_.DrawAtOnce(
        {Depth::Lying, shadow, at, flight > 0 ? kInTheAir : Vec2{1, 1}, 0, Color()});
  }
  const bool looks_back = unit.looks_back || strategies_.TurnsRound(unit);
  const float side = SoldierPictures::Side(unit) * (looks_back ? -1.0f : 1.0f);
  const Item man{at.y, sprite, at, Vec2{side, 1} * unit.height, 0, color};
  if (flight > 0) return soldiers_.Put(scenery_, unit, Flying(man, flight, number));
  soldiers_.Put(scenery_, unit, man);
  if (unit.shot < kFlight + kNextArrow) {  // he stands for many
    CollectArrow(unit, unit.shot, 1);
    CollectArrow(unit, unit.shot - kNextArrow, -1);
  }
  if (!strategies_.IsUnderWater(at)) CollectDust(unit, number);
}

// Feet raise it where men walk or strike, hoofs more of it; it lies low behind them.
void MenPicture::CollectDust(const SoldierUnit& unit, int number) {
  constexpr float kHoofs = 1.5f, kFeet = 0.8f, kThin = 0.9f, kBefore = 0.01f, kBehind = 0.45f;
  constexpr float kPace = 0.5f;  // of his steps
  constexpr int kOneInSoMany = 3;
  const bool strikes = unit.IsStriking() || unit.clip == SoldierUnit::Guard;
  const bool walks = unit.IsWalking() && (unit.IsMounted() || number % kOneInSoMany == 0);
  if (dust_.empty() || !(walks || strikes)) return;
  const float size = unit.IsMounted() ? kHoofs : kFeet;
  const float back = (unit.faces_left ? kBehind : -kBehind) * size;
  const Vec2 at = unit.at;
  scenery_.Put({at.y - kBefore,
                Turning(dust_, unit.Progress() * kPace + unit.at.y * 3),
                at + Vec2{back, 0},
                {unit.faces_left ? -size : size, size},
                0,
                Faded({}, kThin)});
}

// In an arc over the front, onto somebody behind it; each man shoots as far as he is quick.
void MenPicture::CollectArrow(const SoldierUnit& archer, float since, float aside) {
  constexpr float kHand = 0.38f, kRise = 0.15f, kPictureAbove = 0.26f, kSize = 0.72f;
  constexpr float kScatter = 4, kSlowest = 0.8f;
  if (arrows_.empty() || archer.aim == 0 || since < 0 || since >= kFlight) return;
  const float part = since / kFlight;
  const float farther = (archer.pace - kSlowest) * kScatter;
  const float rise = (std::abs(archer.aim) + farther) * kRise + 0.25f;
  const Vec2 way{archer.aim + std::copysign(farther, archer.aim),
                 archer.sway.y * 8 * aside - kHand};
  const Vec2 at = archer.at + way * part + Vec2{0, kHand + 4 * rise * part * (1 - part)};
  const float turn = std::atan2(way.y + 4 * rise * (1 - 2 * part), way.x);
  const Vec2 above = Vec2{-std::sin(turn), std::cos(turn)} * (kPictureAbove * kSize);
  scenery_.Put({Depth::Flying,
                arrows_[static_cast<size_t>(part * 8) % arrows_.size()],
                at - above,
                {kSize, kSize},
                turn * 180 / std::numbers::pi_v<float>,
                Color()});
  const bool lands = aside > 0 && since + clocks::FrameSeconds() >= kFlight;
  if (lands) fallen_.LeaveArrow(archer, archer.at + way + Vec2{0, kHand}, way.x < 0);
}

}  // namespace battle
