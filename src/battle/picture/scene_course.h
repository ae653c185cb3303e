#pragma once

#include "battle/playback/effects.h"
#include "battle/strategies/strategies.h"

// When the parts of a strategy's scene are seen, and where on its troop's ground. Nothing here
// draws, and equal scenes have equal answers.
namespace battle::course {

// In seconds; the blow falls in the middle.
inline constexpr float kFirst = 0.03f, kBlow = StrategyScene::kBlow, kShown = 2.2f, kGoes = 0.2f;
inline constexpr float kTraces = 4.2f;  // until grass covers what a strategy leaves

// A value from 0 to 1 that seems random and is always the same for a thing's number. Each trait of
// the thing has its own `step`.
float Scattered(int number, float step);
inline constexpr float kInTime = 0.5698403f, kInSize = 0.31f, kInStep = 0.37f, kInTurn = 0.77f,
                       kAsideBy = 0.57f;
// How much of a thing is seen: it comes and goes in so many seconds, from 0 to 1 and back.
float Lasts(float time, float from, float until, float comes, float goes);

// A man's own number, by his pace.
int Number(const SoldierUnit& man);
// Of the army that uses a strategy: its colour, 1 for the player's.
int ArmyOf(const StrategyScene& scene, int player_team);
float Forward(const StrategyScene& scene);  // where its target looks: 1 to the right
float Ends(const StrategyScene& scene);     // when its things go: soon after it failed

// Whether a strategy's things fly past their target, and where one then comes down: just behind it.
bool Misses(const StrategyScene& scene);
Vec2 Missed(const StrategyScene& scene, Vec2 aim);

// Whether a thing stands alone among the men.
bool IsLarge(const SceneThings& things);

// When one of the things is seen.
struct Stay {
  float begins, ends, comes, goes;

  float There(float time) const { return Lasts(time, begins, ends, comes, goes); }
};
Stay StayOf(const StrategyScene& scene, const SceneThings& things, int number);

// The place of one of `count` things or men.
Vec2 Spot(const StrategyScene& scene, Where where, int i, int count);
// From the place of a man to where he hid before: on a flank, or outside the ring of all.
Vec2 ToLair(const StrategyScene& scene, int i);
Vec2 Outward(int i, int count);

// A torrent that comes from the river, or from the field's lower edge to those who stand nearer to
// it, and runs through the troop.
struct Flood {
  Vec2 at;                // the place of its picture
  Vec2 size;              // how large the picture has grown, from 0
  float runs;             // 1 to the right
  float rises;            // 1 away from whoever looks on
  float flowed;           // the part of its way that it has run
  float Front() const;    // how far to the side it has come
  float Breadth() const;  // from its middle to its shore
  bool Wets(Vec2 place) const;
};
Flood FloodOf(const StrategyScene& scene);

}  // namespace battle::course
