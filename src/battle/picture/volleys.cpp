/*
 * Works out, for the frame at hand, where the things stand that a strategy brings down on a troop,
 * and finds the picture series for them. Collect derives each thing's place from its number and
 * the strategy's time alone, so no positions are kept between frames. What rolls goes on to
 * CollectRock; the rest is put in flight or lying at its goal, and CollectStuck adds arrows to the
 * men if the strategy works. Times count from a thing's blow: negative means that it still falls.
 */
#include "battle/picture/volleys.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/picture/scene_course.h"

namespace battle {

using namespace course;

namespace {

constexpr float kBefore = 0.01f;  // whoever stands at the same place

}  // namespace

// Asked for in every frame, by names that stay.
const Series& ScenePictures::Of(std::string_view name, int army) {
  // The key holds only a view, so the characters of a name must outlive this object. An empty
  // series is kept too: a picture that isn't found is searched for once, not in every frame. Later
  // insertions leave the returned references valid.
  const auto [found, is_new] = found_.try_emplace({name, army});
  if (!is_new) return found->second;
  const char* own = name.ends_with('-') ? kArmies[army] : "";
  found->second = FindSeries(fmt::format("scene-{}{}", name, own));
  if (found->second.empty()) found->second = FindSeries(name);
  return found->second;
}

// Down from the hills at the meadow's edge and on among the men, in lower and lower leaps, and in
// dust wherever it strikes; there it lies.
void VolleysPicture::CollectRock(const SceneVolley& volley, float side, const Rock& rock) {
  constexpr float kPuff = 0.6f, kRolls = 1.1f, kRound = 2, kCloud = 1.3f, kFainter = 0.5f;
  constexpr float kLeap = 0.3f, kHigh = 0.32f, kLower = 0.55f;
  constexpr Vec2 kShadow{1.15f, 1.5f};
  const auto& [aim, since, size, turned, rolls] = rock;
  const Series &rocks = pictures_.Of(volley.flies), &clouds = pictures_.Of("impact");
  const Vec2 edge{aim.x - volley.way.x * side, std::min(aim.y - volley.way.y, CloseUp::kFar)};
  // Share of the roll that is done: 0.75 after half of kRolls, and 1 from then end on, where the
  // rock rests.
  const auto slower = [](float time) {
    const float part = std::min(time / kRolls, 1.0f);
    return part * (2 - part);
  };
  // Both branches give the aim at time 0, so the fall passes into the roll without a jump.
  const auto place = [&](float time) {
    return time < 0 ? aim + (edge - aim) * (-time / volley.flight)
                    : aim + Vec2{side * rolls * slower(time), 0};
  };
  // Leaps count from the start of the fall, 0.3 seconds each. Every one is a parabola; their tops
  // are 0.32, 0.176, then about 0.097.
  const float leaps = (since + volley.flight) / kLeap, leap = leaps - std::floor(leaps);
  const float above = 4 * kHigh * std::pow(kLower, std::floor(leaps)) * leap * (1 - leap);
  const Vec2 ground = place(since);
  // slower() begins with a slope of 2 / kRolls, which the factor kRolls / 2 evens out: the rock
  // keeps its two rounds a second at the blow, then slows down and stops 1.1 rounds later.
  const float rounds = kRound * (since < 0 ? since : slower(since) * kRolls / 2);
  if (const draw::Sprite* shadow = soldiers_.Of(0, kRiders).shadow) {
    for (const float part : {1.0f, 0.85f, 0.7f}) {  // darkest in its middle
      const Vec2 wide = kShadow * (size * part * (1 - kFainter * above));
      scenery_.Put({{Depth::Lying, ground.y}, shadow, ground, wide, 0, Color()});
    }
  }
  scenery_.Put(
      {ground.y, Turning(rocks, rounds + turned), ground + Vec2{0, above}, {size, size}, 0, {}});
  for (int i = 0; i < 4 && !clouds.empty(); ++i) {
    // The ground is struck at each full leap. A cloud lasts as long as two leaps and stays where
    // the rock struck, not where it is now.
    const float struck = static_cast<float>(i) * kLeap - volley.flight;
    const float age = (since - struck) / kPuff;
    if (age < 0 || age >= 1) continue;
    const Vec2 at = place(struck);
    const float wide = kCloud * size;
    scenery_.Put({at.y - kBefore, Turning(clouds, age), at, {wide, wide}, 0, Color()});
  }
}

void VolleysPicture::Collect(const StrategyScene& effect, const SceneVolley& volley) {
  constexpr float kAstray = 12, kRound = 2, kStops = 0.2f;
  const Series &flies = pictures_.Of(volley.flies), &lands = pictures_.Of(volley.lands);
  if (flies.empty() || lands.empty()) return;
  const float side = effect.mirrored ? -1 : 1;
  const Vec2 way{volley.way.x * side, volley.way.y};
  const float rolls = Misses(effect) ? std::min(volley.rolls, kStops) : volley.rolls;
  const float falls = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  for (int i = 0; i < volley.count; ++i) {
    const float ends = kShown + (kTraces - kShown) * Scattered(i, 0.43f);
    const float there = Lasts(effect.time, 0, ends, kGoes, kGoes);
    const Vec2 target = Spot(effect, Where::Among, i, volley.count);
    // What rolls comes to rest there.
    const Vec2 aim = (Misses(effect) ? Missed(effect, target) : target) - Vec2{side * rolls, 0};
    // With a flight of 0.5, `lasts` of 2 and a share of 0.25, the blow comes at 1.0. The share
    // hangs on the number, so it is the same in every frame.
    const float since = effect.time - volley.flight - volley.lasts * Scattered(i, kInTime);
    if (since < -volley.flight) continue;
    const float size = volley.size * (1 + volley.uneven * (Scattered(i, kInSize) - 0.6f));
    if (volley.rolls > 0) {
      if (there > 0)
        CollectRock(volley, side, {aim, since, size * there, Scattered(i, kInTurn), rolls});
      continue;
    }
    if (since < 0) {
      const draw::Sprite* turning = Turning(flies, effect.time * kRound + Scattered(i, kInTurn));
      const float turn = falls + kAstray * (Scattered(i, kInTurn) - 0.5f);
      scenery_.Put({Depth::Flying,
                    turning,
                    aim + way * (since / volley.flight),
                    {size, size},
                    turn,
                    Color()});
      continue;
    }
    // One in `stays` remains lying, so `stays` must not be 0. Only the height shrinks with
    // `there`.
    if (i % volley.stays == 0) {
      scenery_.Put({aim.y, lands.front(), aim, {side * size, size * there}, 0, Color()});
    }
  }
  if (volley.sticks && effect.works) CollectStuck(effect, volley);
}

// Arrows in shields and saddles, as long as their men live.
void VolleysPicture::CollectStuck(const StrategyScene& effect, const SceneVolley& volley) {
  constexpr float kShield = 0.27f, kSaddle = 0.45f, kAside = 0.06f;
  const float side = effect.mirrored ? -1 : 1;
  const Series& sticks = pictures_.Of("arrow-sticks");
  for (const SoldierUnit* man : effect.troop->Units) {
    const int number = Number(*man);
    if (man->lost || number % 3 == 0 || sticks.empty()) continue;
    // The moment comes from the man's own number, not from an arrow that Collect shows.
    if (effect.time < volley.flight + volley.lasts * Scattered(number, kAsideBy)) continue;
    const bool rides = man->SoldierType == kRiders || man->SoldierType == kElephants;
    const Vec2 at = man->at;
    scenery_.Put({at.y - 0.005f,
                  sticks.front(),
                  at + Vec2{-kAside * side, rides ? kSaddle : kShield},
                  {side, 1},
                  0,
                  Color()});
  }
}

}  // namespace battle
