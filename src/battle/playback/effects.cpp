#include "battle/playback/effects.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr float kUntilStored = 9;  // longer than anything flies

// Seconds that each is seen.
constexpr std::pair<int, float> kSeconds[] = {{BattleEffectObject::EFF_TEXT_JUMP, 1.3f},
                                              {BattleEffectObject::EFF_ASSAULT, 1.2f},
                                              {BattleEffectObject::EFF_TACTICS_NAME, 1.6f},
                                              {BattleEffectObject::EFF_SPARK, 0.4f},
                                              {BattleEffectObject::EFF_SMOKE, 1.1f},
                                              {BattleEffectObject::EFF_HERO_TALK, 2.6f},
                                              {BattleEffectObject::EFF_ROCK_FLY, kUntilStored},
                                              {BattleEffectObject::EFF_ROCK_AREA, 0.9f},
                                              {BattleEffectObject::EFF_FIRE_FLY, kUntilStored},
                                              {BattleEffectObject::EFF_FIRE_AREA, 2.4f},
                                              {BattleEffectObject::EFF_CLASH, 1.1f},
                                              {BattleEffectObject::EFF_SCENE, 7}};
static_assert(std::size(kSeconds) == BattleEffectObject::kEnd - 1);

// The middle of these, and how far they reach from it.
std::pair<float, float> Spread(std::vector<float>& places) {
  constexpr float kOuter = 1.4f;
  const size_t astray = places.size() / 5;
  std::ranges::sort(places);
  const float first = places[astray], last = places[places.size() - 1 - astray];
  return {(first + last) / 2, (last - first) / 2 * kOuter};
}

}  // namespace

std::optional<Extent> ExtentOf(const SoldierGroup& troop) {
  std::vector<float> across, along;
  for (const bool farther : {false, true}) {
    for (const SoldierUnit* man : troop.Units) {
      if (man->lost || man->aside != farther) continue;
      across.push_back(man->Seen().x);
      along.push_back(man->Seen().y);
    }
    if (!across.empty()) break;
  }
  if (across.empty()) return std::nullopt;
  const auto [x, wide] = Spread(across);
  const auto [y, deep] = Spread(along);
  return Extent{{x, y}, {wide, deep}};
}

BattleEffectObject& BattleEffects::Take() {
  auto rests = std::ranges::find(effects_, false, &BattleEffectObject::active);
  if (rests == effects_.end()) rests = effects_.emplace(effects_.end());
  std::string text = std::move(rests->Text), hero = std::move(rests->Hero);
  text.clear();
  hero.clear();
  *rests = {};
  rests->Text = std::move(text);  // keeps its room
  rests->Hero = std::move(hero);
  rests->active = true;
  rests->number = ++taken_;
  return *rests;
}

BattleEffectObject& BattleEffects::Get(int id) {
  BattleEffectObject& effect = Take();
  effect.EffectId = id;
  effect.duration = std::ranges::find(kSeconds, id, &std::pair<int, float>::first)->second;
  return effect;
}

BattleEffectObject& BattleEffects::GetScene(int strategy) {
  BattleEffectObject& effect = Get(BattleEffectObject::EFF_SCENE);
  effect.TacticsId = strategy;
  return effect;
}

void BattleEffects::Say(int id, const SoldierGroup& troop, std::string text) {
  BattleEffectObject& effect = Get(id);
  effect.at = troop.Place();
  effect.troop = &troop;
  effect.Text = std::move(text);
}

void BattleEffects::Step(float seconds) {
  for (BattleEffectObject& effect : effects_) {
    if (!effect.active) continue;
    effect.time += seconds;
    if (effect.IsCompleted() && !effect.held) effect.active = false;
  }
}

float Throw::Fall() const {
  return gravity != 0 ? gravity : -2 * (from.y - to.y) / (seconds * seconds);
}

Vec2 Throw::Speed() const {
  const Vec2 way = to - from;
  return {way.x / seconds,
          gravity != 0 ? (way.y - 0.5f * gravity * seconds * seconds) / seconds : 0};
}

Vec2 Throw::At(float time) const {
  const Vec2 speed = Speed();
  return from + speed * time + Vec2{0, 0.5f * Fall() * time * time};
}

float Throw::Angle(float time) const {
  const Vec2 speed = Speed();
  return std::atan2(speed.y + Fall() * time, speed.x) * 180 / 3.14159265f;
}

}  // namespace battle
