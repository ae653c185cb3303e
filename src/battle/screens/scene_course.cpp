/*
 * Works out where and when the things of a strategy's scene are to be seen, afresh from the
 * effect's clock, place, reach and outcome, with no state kept between frames. StayOf and Ends
 * bound the time of a thing, and Spot gives its place. The water hangs together: FloodOf sets its
 * ground and Flowed how far it has come, and the front, the breadth and what is wet are measured
 * from these.
 */
#include "battle/screens/scene_course.h"

#include <algorithm>
#include <cmath>

namespace battle::course {
namespace {

// The water comes from the side the troop faces and runs to its rear: with the middle at 0, a
// reach of 3 and forward 1, Flowed of 0, 0.5 and 1 puts the front at 3, 0 and -3.
float WaterFront(const BattleEffectObject& scene) {
  const Flood flood = FloodOf(scene);
  return flood.middle.x + Forward(scene) * flood.reach.x * (1 - 2 * Flowed(scene));
}

}  // namespace

// Equal numbers give equal values in every frame, so nothing jumps: with a step of 0.618, numbers
// 0, 1 and 2 give 0.618, 0.236 and 0.854. Floor serves negative numbers too.
float Scattered(int number, float step) {
  const float value = static_cast<float>(number + 1) * step;
  return value - std::floor(value);
}

// Both `comes` and `goes` are divided by and must be above zero. From 1 until 3 with 0.5 for each,
// time 1.25 gives 0.5.
float Lasts(float time, float from, float until, float comes, float goes) {
  return std::clamp(std::min((time - from) / comes, (until - time) / goes), 0.0f, 1.0f);
}

float Forward(const BattleEffectObject& scene) {
  return scene.troop->Hero != nullptr ? scene.troop->Hero->forward : 1;
}

bool Misses(const BattleEffectObject& scene) {
  return !scene.works && SceneOf(scene.TacticsId).falls;
}

float Ends(const BattleEffectObject& scene) {
  constexpr float kGivesUp = 0.3f;
  return scene.works || Misses(scene) ? kShown : kBlow + kGivesUp;
}

// Twice the reach and a bit moves the whole spread clear of the troop: with a reach of 1, what was
// aimed at -1 lands at 1.5.
Vec2 Missed(const BattleEffectObject& scene, Vec2 aim) {
  constexpr float kPast = 0.5f;
  const float side = scene.mirrored ? -1 : 1;
  return aim + Vec2{side * (2 * scene.reach.x + kPast), 0};
}

bool IsLarge(const SceneThings& things) {
  return things.count <= 3 && things.lingers == 0 && things.where != Where::AtFeet;
}

Stay StayOf(const BattleEffectObject& scene, const SceneThings& things, int number) {
  constexpr float kApart = 0.4f, kComes = 0.16f, kAtOnce = 0.05f, kDiesDown = 0.5f;
  // What has a time of its own starts so that even the latest is over by kShown.
  const float apart = things.lasts > 0               ? kShown - kFirst - things.lasts
                      : things.where == Where::Front ? 0  // one wave
                                                     : kApart;
  const float begins = kFirst + apart * Scattered(number, 0.5698403f);
  if (things.lasts > 0) return {begins, begins + things.lasts, kComes, kGoes};
  // What topples stays until kShown even in a failure that ends early, or its fall would be cut
  // off.
  const float ends = (things.topples ? kShown : Ends(scene)) + things.lingers;
  if (IsLarge(things)) return {begins, ends, kAtOnce, kAtOnce};
  return {begins, ends, kComes, things.shines ? kDiesDown : kGoes};
}

Flood FloodOf(const BattleEffectObject& scene) {
  constexpr float kAhead = 0.65f, kBehind = 2.2f, kAside = 0.5f;
  // The middle moves back by 0.775 and the half length grows by 1.425, which leaves 0.65 before
  // the troop and 2.2 behind it.
  const Vec2 reach = scene.reach + Vec2{(kAhead + kBehind) / 2, kAside};
  return {scene.at - Vec2{Forward(scene) * (kBehind - kAhead) / 2, 0}, reach};
}

// A wave is there at once, and comes fast.
float Flowed(const BattleEffectObject& scene) {
  constexpr float kRuns = 1.9f, kWave = 0.13f, kFails = 0.2f;
  // At time 0 this is 0.13, eased to 0.243. That is above kFails already, so a failed flood stands
  // at 0.2 from the start.
  const float came = std::clamp(kWave + scene.time / kRuns, 0.0f, 1.0f);
  return std::min(came * (2 - came), scene.works ? 1 : kFails);
}

// It spreads to both sides as it comes; what fails is a narrow stream.
float Breadth(const BattleEffectObject& scene) {
  constexpr float kSpreads = 1.3f, kStream = 0.5f;
  return std::min(kSpreads * std::sqrt(Flowed(scene)), 1.0f) * (scene.works ? 1 : kStream);
}

bool IsWet(const BattleEffectObject& scene, Vec2 at) {
  constexpr float kShore = 0.3f, kFoam = 0.15f, kTapers = 0.4f, kBroad = 0.8f;
  const Flood flood = FloodOf(scene);
  const float forward = Forward(scene), out = (at.x - flood.middle.x) * forward;
  const float aside = std::abs(at.y - flood.middle.y) / flood.reach.y;
  return (at.x - WaterFront(scene)) * forward > kFoam && aside < kBroad * Breadth(scene) &&
         out < flood.reach.x - kShore - kTapers * aside * aside;
}

Vec2 ToLair(const BattleEffectObject& scene, int i) {
  constexpr Vec2 kAway{1.7f, -0.4f};
  return {(i % 2 == 0 ? 1 : -1) * Forward(scene) * kAway.x, kAway.y};
}

Vec2 Spot(const BattleEffectObject& scene, Where where, int i, int count) {
  constexpr float kOutside = 0.12f, kApart = 0.3f, kStandard = 1.3f, kDeep = 2;
  const Vec2 reach = scene.reach;
  // The middles of equal parts between -1 and 1: four things get -0.75, -0.25, 0.25 and 0.75. The
  // count must not be 0.
  const float across = static_cast<float>(2 * i + 1) / static_cast<float>(count) - 1;
  const float forward = Forward(scene);
  switch (where) {
    case Where::Before:
      return scene.at + Vec2{forward * (reach.x + kApart), -across * reach.y};
    case Where::Behind: {
      constexpr int kAbreast = 4;
      constexpr float kRank = 0.42f, kOutOfLine = 0.14f, kBroad = 1.15f;
      const int rank = i / kAbreast, row = i % kAbreast;
      const float behind = kApart + kRank * static_cast<float>(rank);
      const float aside = 1 - 2 * static_cast<float>(row) / (kAbreast - 1);
      return scene.at + Vec2{-forward * (reach.x + behind + kOutOfLine * static_cast<float>(row)),
                             aside * reach.y * kBroad};
    }
    case Where::Flanks: {  // two ranks on each side
      constexpr float kFromMiddle = 0.3f, kBeyond = 0.15f, kRank = 0.17f, kOutOfLine = 0.15f;
      // Sides alternate, as in ToLair, which has to agree. Number 6 of 8 is on the forward side,
      // in the second rank and the outer file.
      const float side = i % 2 == 0 ? forward : -forward;
      const int file = i / 4, last = std::max(count / 4 - 1, 1);
      const auto rank = static_cast<float>(i / 2 % 2);
      const float part = static_cast<float>(file) / static_cast<float>(last);
      const float out = kFromMiddle + (reach.x + kBeyond - kFromMiddle) * part;
      return scene.at + Vec2{side * (out + rank * kOutOfLine), -reach.y - kOutside - rank * kRank};
    }
    case Where::Lair:
      return Spot(scene, Where::Flanks, i, count) + ToLair(scene, i);
    case Where::Below:
      return scene.at + Vec2{forward * across * reach.x, -reach.y - kOutside / 2};
    case Where::Above:
      return scene.at + Vec2{forward * across * reach.x, reach.y + kOutside};
    case Where::Front: {
      constexpr float kBulges = 0.3f, kBehind = 0.1f, kBeside = 0.22f;
      const float ahead = kBulges * (1 - across * across) - kBehind - kApart * Scattered(i, 0.77f);
      return {WaterFront(scene) - forward * ahead,
              scene.at.y - across * Breadth(scene) * (reach.y + kBeside)};
    }
    case Where::Camp:
      return scene.at + Vec2{-forward * (reach.x + kStandard + kDeep * Scattered(i, 0.6180340f)),
                             -across * reach.y};
    default:
      return scene.at + Vec2{(Scattered(i, 0.6180340f) * 2 - 1) * (reach.x + kOutside),
                             (Scattered(i, 0.7548777f) * 2 - 1) * (reach.y + kOutside)};
  }
}

}  // namespace battle::course
