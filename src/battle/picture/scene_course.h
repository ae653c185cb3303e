#pragma once

#include "battle/playback/effects.h"
#include "battle/strategies/strategies.h"

// When the parts of a strategy's scene are seen, and where on its troop's ground. Nothing here
// draws, and equal scenes have equal answers.
namespace battle::course {

// In seconds; the blow falls in the middle.
inline constexpr float kFirst = 0.03f, kBlow = StrategyScene::kBlow, kShown = 2.2f, kGoes = 0.2f;
inline constexpr float kTraces = 4.2f;  // until grass is over all that it leaves

// Always the same for a number, anywhere from 0 to 1. No two of a scene shall be alike in when they
// come, in size, in the step they are at, in how they are turned, and in how far aside they are:
// each has its own `step`.
float Scattered(int number, float step);
inline constexpr float kInTime = 0.5698403f, kInSize = 0.31f, kInStep = 0.37f, kInTurn = 0.77f,
                       kAsideBy = 0.57f;
// From 0 to 1 and back.
float Lasts(float time, float from, float until, float comes, float goes);

// Everybody has his own pace, and by it his own number.
int Number(const SoldierUnit& man);
// By its colour, 1 for the player's.
int ArmyOf(const StrategyScene& scene, int player_team);  // who uses it
float Forward(const StrategyScene& scene);                // where the troop looks: 1 to the right
float Ends(const StrategyScene& scene);                   // who has failed soon gives up

// What comes through the air and fails comes down just behind them, before the next troop.
bool Misses(const StrategyScene& scene);
Vec2 Missed(const StrategyScene& scene, Vec2 aim);

// Stands alone among the men, and is no weather.
bool IsLarge(const SceneThings& things);

// When one of the things is seen.
struct Stay {
  float begins, ends, comes, goes;

  float There(float time) const { return Lasts(time, begins, ends, comes, goes); }
};
Stay StayOf(const StrategyScene& scene, const SceneThings& things, int number);

// A place for one of so many.
Vec2 Spot(const StrategyScene& scene, Where where, int i, int count);
// From there to where he hid who comes from both sides, or from all.
Vec2 ToLair(const StrategyScene& scene, int i);
Vec2 Outward(int i, int count);

// A torrent that comes from the river, or from the field's lower edge to those who stand nearer to
// it, and runs through the troop.
struct Flood {
  Vec2 at;                // of its picture
  Vec2 size;              // beside the picture's, grown so far
  float runs;             // 1 to the right
  float rises;            // 1 away from whoever looks on
  float flowed;           // so much of its way
  float Front() const;    // where it has come to
  float Breadth() const;  // from its middle to its shore
  bool Wets(Vec2 place) const;
};
Flood FloodOf(const StrategyScene& scene);

}  // namespace battle::course
