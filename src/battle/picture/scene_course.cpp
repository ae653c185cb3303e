/*
 * Works out when and where the things and men of a strategy's scene are seen, from the scene's
 * time, place and reach alone. No state is kept, so callers may ask in any order and get the same
 * answer within a frame. Scattered gives each number its fixed share of chance, StayOf turns that
 * into a span of time that Lasts fades in and out, and Spot turns it into a place. What goes with
 * a torrent takes its place from FloodOf, so that it moves with the water.
 */
#include "battle/picture/scene_course.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace battle::course {
namespace {

// On the torrent's picture, from where it stands: the water among the men, and where it comes from.
constexpr Vec2 kPool{0.19f, 0}, kPoolReach{0.84f, 0.32f}, kSpring{-1.65f, -1.05f};

// How far a torrent has come. What fails doesn't reach the men.
float Flowed(const StrategyScene& scene) {
  constexpr float kRuns = 1.7f, kFails = 0.34f;
  // Fast at first, then slower: after 0.85 seconds came is 0.5 and the flow 0.75. A failed torrent
  // runs equally fast but halts at 0.34.
  const float came = std::clamp(scene.time / kRuns, 0.0f, 1.0f);
  return std::min(came * (2 - came), scene.works ? 1 : kFails);
}

}  // namespace

float Scattered(int number, float step) {
  // The 1 keeps number 0 from getting 0 for each step. Number 3 with step 0.31 gives 1.24, so
  // 0.24.
  const float value = static_cast<float>(number + 1) * step;
  return value - std::floor(value);
}

float Lasts(float time, float from, float until, float comes, float goes) {
  // The lesser of two slopes, one rising from the start and one falling to the end. A span shorter
  // than comes and goes together doesn't reach 1. Both must be above 0, as they divide.
  return std::clamp(std::min((time - from) / comes, (until - time) / goes), 0.0f, 1.0f);
}

int Number(const SoldierUnit& man) {
  return static_cast<int>(man.pace * 1e4f);
}

// He fights for the army that the enemy's troop doesn't.
int ArmyOf(const StrategyScene& scene, int player_team) {
  return (scene.mirrored ? kDefender : kAttacker) == player_team ? 1 : 0;
}

float Forward(const StrategyScene& scene) {
  return scene.troop->Hero != nullptr ? scene.troop->Hero->forward : 1;
}

bool Misses(const StrategyScene& scene) {
  return !scene.works && SceneOf(scene.strategy).falls;
}

float Ends(const StrategyScene& scene) {
  constexpr float kGivesUp = 0.3f;
  // Things that fly past need the full time to come down; others that fail are gone 0.3 seconds
  // after the blow.
  return scene.works || Misses(scene) ? kShown : kBlow + kGivesUp;
}

Vec2 Missed(const StrategyScene& scene, Vec2 aim) {
  constexpr float kPast = 0.85f, kDeep = 0.35f;  // others stand farther back
  const float side = scene.mirrored ? -1 : 1;
  // The troop's width is pressed into 0.35 on either side of the landing place, and the order of
  // the aims is kept. With the troop at 0, a reach of 2 and an aim of 1, part is 0.5 and the thing
  // lands at 3.025. The lower bound keeps a very narrow troop from flinging things far away.
  const float part = (aim.x - scene.at.x) / std::max(scene.reach.x, kDeep);
  return {scene.at.x + side * (scene.reach.x + kPast) + kDeep * part, aim.y};
}

bool IsLarge(const SceneThings& things) {
  return things.count <= 3 && things.lingers == 0 && things.where != Where::AtFeet;
}

Stay StayOf(const StrategyScene& scene, const SceneThings& things, int number) {
  constexpr float kApart = 0.4f, kComes = 0.16f, kAtOnce = 0.05f, kDiesDown = 0.5f;
  const bool together = things.where == Where::Front || things.where == Where::Apart;
  // Things with a length of their own are spread so that the last ends by kShown: with lasts 0.8
  // they begin between 0.03 and 1.4. At the front or apart all begin together.
  const float apart = together ? 0 : things.lasts > 0 ? kShown - kFirst - things.lasts : kApart;
  const float begins = kFirst + apart * Scattered(number, kInTime);
  if (things.lasts > 0) return {begins, begins + things.lasts, kComes, kGoes};
  // What topples stays to the end even if the strategy failed.
  const float ends = (things.topples ? kShown : Ends(scene)) + things.lingers;
  if (IsLarge(things)) return {begins, ends, kAtOnce, kAtOnce};
  return {begins, ends, kComes, things.shines ? kDiesDown : kGoes};
}

Flood FloodOf(const StrategyScene& scene) {
  constexpr float kBehind = 1.1f, kAhead = 0.7f, kAside = 0.28f, kAbove = 0.08f, kNearRiver = -0.9f;
  // Water comes from above to those who stand higher than -0.9, and from below to the others.
  const float rises = scene.at.y > kNearRiver ? -1 : 1;
  const float runs = -Forward(scene), flowed = Flowed(scene);
  // Sized so that the pool, not the whole picture, covers the troop with 1.1 to spare behind it
  // and 0.7 before it.
  const Vec2 size{(scene.reach.x + (kBehind + kAhead) / 2) / kPoolReach.x,
                  (scene.reach.y + kAside) / kPoolReach.y};
  const auto place = [&](Vec2 part) {
    return Vec2{runs * part.x * size.x, rises * part.y * size.y};
  };
  const Vec2 whole = scene.at + Vec2{runs * (kBehind - kAhead) / 2, kAbove} - place(kPool);
  // Place and size change together so that the spring stays put while the water grows out of it:
  // at flowed 0 the picture is a point at the spring, at 1 it lies at whole.
  return {whole + place(kSpring) * (1 - flowed), size * flowed, runs, rises, flowed};
}

float Flood::Front() const {
  return at.x + runs * (kPool.x + kPoolReach.x) * size.x;
}

float Flood::Breadth() const {
  return kPoolReach.y * size.y;
}

bool Flood::Wets(Vec2 place) const {
  constexpr float kShallow = 0.9f;
  // Undoes the picture's place, direction and size, so the pool can be tested as a circle of
  // radius 1. Before any water flows size is 0, the division gives no finite number, and the
  // comparison fails: nothing is wet.
  const float along = (place.x - at.x) * runs / size.x - kPool.x;
  const float aside = (place.y - at.y) / size.y - kPool.y;
  return Vec2{along / kPoolReach.x, aside / kPoolReach.y}.Length() < kShallow;
}

Vec2 ToLair(const StrategyScene& scene, int i) {
  constexpr Vec2 kAway{1.5f, -0.2f};
  // Even numbers go forward and odd ones back, as on the Flanks, so Lair moves each man farther
  // out on his own side.
  return {(i % 2 == 0 ? 1 : -1) * Forward(scene) * kAway.x, kAway.y};
}

Vec2 Outward(int i, int count) {
  constexpr float kRound = 2 * std::numbers::pi_v<float>;
  // Number 0 is to the right; of four, number 1 is straight up. The count must not be 0.
  const float angle = kRound * static_cast<float>(i) / static_cast<float>(count);
  return {std::cos(angle), std::sin(angle)};
}

Vec2 Spot(const StrategyScene& scene, Where where, int i, int count) {
  constexpr float kOutside = 0.12f, kApart = 0.3f;
  const Vec2 reach = scene.reach;
  // The middles of `count` equal parts from -1 to 1: four give -0.75, -0.25, 0.25 and 0.75, and
  // one alone gives 0.
  const float across = static_cast<float>(2 * i + 1) / static_cast<float>(count) - 1;
  const float forward = Forward(scene);
  switch (where) {
    case Where::Before: {
      constexpr float kBetweenArmies = 0.6f, kBeside = 0.55f;
      const float ahead = scene.at.x + forward * (reach.x + kBetweenArmies);
      const float middle =
          scene.by != nullptr ? (scene.troop->Front().x + scene.by->Front().x) / 2 : ahead;
      const float beside = i == 0 ? kBeside : -kBeside;  // the first has come to challenge them
      return {middle + forward * (scene.duel ? beside : 0), scene.at.y - reach.y / 2};
    }
    case Where::Behind: {
      constexpr int kAbreast = 4;
      constexpr float kRank = 0.42f, kOutOfLine = 0.14f, kBroad = 1.15f;
      const int rank = i / kAbreast, row = i % kAbreast;
      const float behind = kApart + kRank * static_cast<float>(rank);
      // From 1 at the top to -1 at the bottom. Number 5 is in rank 1 and row 1: 0.86 behind the
      // troop's edge, a third of the way up.
      const float aside = 1 - 2 * static_cast<float>(row) / (kAbreast - 1);
      return scene.at + Vec2{-forward * (reach.x + behind + kOutOfLine * static_cast<float>(row)),
                             aside * reach.y * kBroad};
    }
    case Where::Flanks: {  // two ranks on each side
      constexpr float kFromMiddle = 0.3f, kBeyond = 0.15f, kRank = 0.17f, kOutOfLine = 0.15f;
      const float side = i % 2 == 0 ? forward : -forward;
      // Four men share a file, two on each side. Fewer than eight men make one file, and the bound
      // keeps part from dividing by 0.
      const int file = i / 4, last = std::max(count / 4 - 1, 1);
      const auto rank = static_cast<float>(i / 2 % 2);
      const float part = static_cast<float>(file) / static_cast<float>(last);
      const float out = kFromMiddle + (reach.x + kBeyond - kFromMiddle) * part;
      return scene.at + Vec2{side * (out + rank * kOutOfLine), -reach.y - kOutside - rank * kRank};
    }
    case Where::Around: {
      constexpr Vec2 kRoom{0.6f, 0.3f};
      const Vec2 outward = Outward(i, count), ring = reach + kRoom;
      return scene.at + Vec2{outward.x * ring.x, outward.y * ring.y};
    }
    case Where::Lair:
      return Spot(scene, Where::Flanks, i, count) + ToLair(scene, i);
    case Where::Below: {
      constexpr float kOutOfLine = 0.3f;
      const float aside = count > 1 ? kOutOfLine * (Scattered(i, kInTurn) - 0.5f) : 0;
      return scene.at + Vec2{forward * across * reach.x, -reach.y - kOutside / 2 + aside};
    }
    case Where::Above:
      return scene.at + Vec2{forward * across * reach.x, reach.y + kOutside};
    case Where::Front: {
      constexpr float kBulges = 0.3f, kBehind = 0.35f;
      const Flood flood = FloodOf(scene);
      // At most -0.05, so things stay behind the water's edge. The middle runs 0.3 before the
      // shores.
      const float ahead =
          kBulges * (1 - across * across) - kBehind - kApart * Scattered(i, kInTurn);
      return {flood.Front() + flood.runs * ahead, flood.at.y - across * flood.Breadth()};
    }
    case Where::Apart: {
      constexpr int kAbreast = 3;
      constexpr Vec2 kAway{0.7f, 0.55f}, kRoom{0.62f, 0.24f};
      // One alone is behind where the others are.
      const int rank = count == 1 ? 1 : i / kAbreast;
      const int file = count == 1 ? kAbreast - 1 : i % kAbreast;
      return scene.at -
             Vec2{forward * (reach.x + kAway.x + kRoom.x * (static_cast<float>(file) - 1) +
                             kRoom.x / 2 * static_cast<float>(rank)),
                  reach.y + kAway.y - kRoom.y * static_cast<float>(rank)};
    }
    case Where::Afloat: {  // it goes along with the water
      constexpr float kCurrent = 0.55f;
      const Vec2 from = Spot(scene, Where::Among, i, count);
      // Reckoned anew from the start for each moment, so frames of uneven length don't matter;
      // after 2 seconds it is 1.1 along.
      return from - Vec2{forward * kCurrent * scene.time, 0};
    }
    case Where::Camp: {  // along the top of their palisade, which comes nearer toward the side
      constexpr float kFromMiddle = 6.1f, kWide = 1, kTop = 0.9f, kNearer = 0.04f;
      // On the field itself, wherever the troop stands: from 5.1 to 7.1 off the middle.
      return {-forward * (kFromMiddle + kWide * across), kTop - kNearer * kWide * across};
    }
    default: {  // none beyond the first rank, among those whom they face
      constexpr float kFirstRank = 0.7f;
      const float far = (Scattered(i, 0.6180340f) * 2 - 1) * (reach.x + kOutside);
      // Whoever would stand too far forward is folded back about the first rank. With a reach of
      // 1, a man at 1 is 0.3 beyond 0.7 and comes to 0.4.
      const float beyond = std::max(far * forward - kFirstRank * reach.x, 0.0f);
      // Another step than for x, or all would stand along slanting lines.
      return scene.at + Vec2{far - 2 * beyond * forward,
                             (Scattered(i, 0.7548777f) * 2 - 1) * (reach.y + kOutside)};
    }
  }
}

}  // namespace battle::course
