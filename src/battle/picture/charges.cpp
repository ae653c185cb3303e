#include "battle/picture/charges.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/picture/scene_course.h"

namespace battle {

using namespace course;

// The way begins at the enemy's first rank; before it they run as fast as they must.
struct ChargesPicture::Charge {
  float forward, front, run_up;

  float Pace(float way) const { return way < 0 ? run_up / kChargeReaches : kChargeSpeed; }
  float Ran(float time) const { return (time - kChargeReaches) * Pace(time - kChargeReaches); }
  float Reached(float way) const { return kChargeReaches + way / Pace(way); }
  Vec2 At(float way, float y) const { return {front + forward * way, y}; }
};

// Elephants of the army that sends them run from one edge of what is seen to the other, past their
// own ranks and before the enemy's, so that one tells them from those whom they toss; from those
// who stand firm they turn away.
void ChargesPicture::Collect(const StrategyScene& effect) {
  constexpr float kLong = 1.3f, kHead = 0.9f, kApart = 1.8f, kFarther = 0.12f;
  const float forward = effect.mirrored ? -1 : 1;
  const float front = effect.at.x - forward * effect.reach.x;
  const float run_up = (forward > 0 ? front - scenery_.Left() : scenery_.Right() - front) + kLong;
  const float nearest = effect.at.y - effect.reach.y;
  const Charge charge{forward, front, run_up};
  CollectElephant(effect, charge, kHead + kApart, nearest + kFarther);
  CollectElephant(effect, charge, kHead, nearest);
}

// One of them, so far behind the first one's head.
void ChargesPicture::CollectElephant(const StrategyScene& effect, const Charge& charge,
                                     float behind, float y) {
  constexpr float kHalts = 0.5f, kTurns = 1.7f, kStride = 1.7f, kRears = 2;
  constexpr float kLean = 5, kRocks = 3;  // degrees
  const SoldierPictures::Kind& figure =
      soldiers_.Of(ArmyOf(effect, scenery_.Battle().PlayerTeam()), kElephants);
  const float ran = charge.Ran(effect.time) - behind, halt = -kHalts - behind;
  const bool stops = !effect.works && ran > halt;
  const float back = stops ? std::max((effect.time - kTurns) * kChargeSpeed, 0.0f) : 0;
  const float way = (stops ? halt : ran) - back;
  CollectDust(charge, effect.time, behind, {way, y});
  const bool rears = stops && back == 0;
  const anim::Clip* clip =
      figure.clips[SoldierUnit::Plain][rears ? SoldierUnit::Cover : SoldierUnit::Run];
  if (clip == nullptr) return;
  const float step = rears ? effect.time * kRears : way / kStride;
  const float heads = back > 0 ? -charge.forward : charge.forward;
  const Vec2 at = charge.At(way, y), looks{heads, 1};
  if (figure.shadow != nullptr) scenery_.Put({y, figure.shadow, at, looks, 0, Color()});
  const float rocks = kRocks * std::sin(step * 2 * std::numbers::pi_v<float>);
  const float turn = rears ? 0 : -heads * (kLean + rocks);
  scenery_.Put(
      {y, clip->frames.front().At(step - std::floor(step)), at, looks, turn, Color(), true});
}

// Where it has run: up to so far.
void ChargesPicture::CollectDust(const Charge& charge, float time, float behind, Vec2 up_to) {
  constexpr float kCloud = 0.5f, kSettles = 0.6f;
  constexpr float kUneven = 0.2f, kLarge = 1.4f;  // beside a man's
  if (dust_.empty()) return;
  const int first = static_cast<int>(-charge.run_up / kCloud);
  for (int i = first; static_cast<float>(i) * kCloud < up_to.x; ++i) {
    const float way = static_cast<float>(i) * kCloud;
    const float age = (time - charge.Reached(way + behind)) / kSettles;
    if (age < 0 || age >= 1) continue;
    const float large = kLarge * (1 + Scattered(i, kInSize));
    scenery_.Put({up_to.y,
                  Turning(dust_, age),
                  charge.At(way, up_to.y + kUneven * (Scattered(i, kAsideBy) - 0.5f)),
                  {charge.forward * large, large},
                  0,
                  Color()});
  }
}

}  // namespace battle
