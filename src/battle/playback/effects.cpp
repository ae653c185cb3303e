/*
 * Keeps the pools of effects shown over a battle, measures the ground that a troop covers, and
 * reckons the flight of things thrown. An effect is taken from its pool with a duration, filled in
 * by the caller, aged by Step and then left inactive for the next taker. A reference to an effect
 * is therefore good only until it ends, unless it is held.
 */
#include "battle/playback/effects.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace battle {
namespace {

constexpr float kWords = 1.3f, kOfAmbush = 1.6f, kCry = 1.6f, kScene = 7;  // seconds
constexpr float kUntilStored = 9;  // longer than anything flies
// In the order of Flash::Kind; Boulder and Firebrand are the two that last until stored.
constexpr std::array<float, Flash::kKinds> kFlashes = {1.2f,         1.1f, 0.4f,         1.1f,
                                                       kUntilStored, 0.9f, kUntilStored, 2.4f};

// The middle of these, and how far they reach from it.
std::pair<float, float> Spread(std::vector<float>& places) {
  // Makes up for the men left out at both ends.
  constexpr float kOuter = 1.4f;
  // A fifth is dropped at each end: of ten sorted places the third to the eighth count, and of
  // fewer than five none is dropped. There must be at least one place.
  const size_t astray = places.size() / 5;
  std::ranges::sort(places);
  const float first = places[astray], last = places[places.size() - 1 - astray];
  return {(first + last) / 2, (last - first) / 2 * kOuter};
}

}  // namespace

std::optional<Extent> ExtentOf(const SoldierGroup& troop) {
  std::vector<float> across, along;
  for (const SoldierUnit* man : troop.Units) {
    if (man->lost || man->aside) continue;
    across.push_back(man->at.x);
    along.push_back(man->at.y);
  }
  if (across.empty()) return std::nullopt;
  const auto [x, wide] = Spread(across);
  const auto [y, deep] = Spread(along);
  return Extent{{x, y}, {wide, deep}};
}

// Reuses the first inactive effect or adds one at the end; a deque leaves references to the others
// valid as it grows. The reset wipes what the last user left, such as held.
template <class T>
T& BattleEffects::Take(std::deque<T>& pool, float seconds) {
  auto rests = std::ranges::find(pool, false, &T::active);
  if (rests == pool.end()) rests = pool.emplace(pool.end());
  *rests = {};
  rests->duration = seconds;
  rests->active = true;
  rests->number = ++taken_;
  return *rests;
}

TroopWords& BattleEffects::Say(const SoldierGroup& troop, std::string text, bool of_ambush) {
  TroopWords& words = Take(words_, of_ambush ? kOfAmbush : kWords);
  words.troop = &troop;
  words.at = troop.Place();
  words.text = std::move(text);
  words.of_ambush = of_ambush;
  return words;
}

HeroCry& BattleEffects::Cry(const SoldierGroupHero* hero, std::string name, std::string deed) {
  HeroCry& cry = Take(cries_, kCry);
  cry.hero = hero;
  cry.name = std::move(name);
  cry.deed = std::move(deed);
  return cry;
}

Flash& BattleEffects::GetBattleEffect(Flash::Kind kind) {
  Flash& flash = Take(flashes_, kFlashes[kind]);
  flash.kind = kind;
  return flash;
}

StrategyScene& BattleEffects::GetScene(int strategy) {
  StrategyScene& scene = Take(scenes_, kScene);
  scene.strategy = strategy;
  return scene;
}

void BattleEffects::Step(float seconds) {
  const auto step = [seconds](auto& pool) {
    for (Effect& effect : pool) {
      if (!effect.active) continue;
      effect.time += seconds;
      // A held effect goes on ageing, but stays active until StoreBattleEffect ends it.
      if (effect.IsCompleted() && !effect.held) effect.active = false;
    }
  };
  step(words_);
  step(cries_);
  step(flashes_);
  step(scenes_);
}

// Without gravity, the fall that covers the height in the given time from a level start: 2 down in
// 1 second gives -4. The time must not be 0.
float Throw::Fall() const {
  return gravity != 0 ? gravity : -2 * (from.y - to.y) / (seconds * seconds);
}

Vec2 Throw::Speed() const {
  const Vec2 way = to - from;
  // With gravity, the upward speed makes up for the fall: level ground, 1 second and gravity -4
  // give 2 upwards.
  return {way.x / seconds,
          gravity != 0 ? (way.y - 0.5f * gravity * seconds * seconds) / seconds : 0};
}

Vec2 Throw::At(float time) const {
  const Vec2 speed = Speed();
  return from + speed * time + Vec2{0, 0.5f * Fall() * time * time};
}

float Throw::Angle(float time) const {
  const Vec2 speed = Speed();
  // Degrees from the positive x axis: 4 across and 4 down give -45.
  return std::atan2(speed.y + Fall() * time, speed.x) * 180 / 3.14159265f;
}

}  // namespace battle
