#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "battle/playback/soldiers.h"

// All that is shown over a battle besides men and portraits.
namespace battle {

// Elephants that charge reach a troop's first rank after so many seconds, and run on through it.
inline constexpr float kChargeReaches = 1.15f, kChargeSpeed = 4.6f;

// Something that is seen for a moment.
struct Effect {
  float time = 0;
  float duration = 1;
  bool active = false;
  bool held = false;  // stays after its end, until whoever shows it gives it back
  int number = 0;     // the later it was shown, the higher

  bool IsCompleted() const { return time >= duration; }
};

// Words that jump up at a troop.
struct TroopWords : Effect {
  const SoldierGroup* troop = nullptr;
  Vec2 at;
  std::string text;
  bool of_ambush = false;  // ends when the troop breaks out of its ambush
};

// What a hero's troop does, and perhaps what he says of it.
struct HeroCry : Effect {
  const SoldierGroupHero* hero = nullptr;
  std::string name, deed, speech;
};

struct Flash : Effect {
  enum Kind { Assault, Clash, Spark, Dust, Boulder, Impact, Firebrand, Fire, kKinds };

  Kind kind = Spark;
  Vec2 at;
  const SoldierUnit* on = nullptr;  // a man with whom it moves
  Vec2 beside;                      // its place, seen from that man
  float scale = 1;
  bool mirrored = false;
  float turn = 0;  // degrees
  float alpha = 1;

  Vec2 Place() const { return on ? on->at + beside : at; }
};

// What a strategy does on the ground of a whole troop.
struct StrategyScene : Effect {
  int strategy = 0;
  const SoldierGroup* troop = nullptr;
  const SoldierGroup* by = nullptr;  // who uses it
  bool works = true;
  std::optional<bool> duel;  // whether who challenged wins it; none: nobody came
  bool mirrored = false;     // comes from the right
  Vec2 at, reach;            // the middle of its ground, and from there to the edges

  static constexpr float kBlow = 1.1f;  // seconds until its blow
};

// Where most of a troop's men are seen: whoever has strayed or follows far behind doesn't count.
struct Extent {
  Vec2 middle, reach;  // from there to its edges
};
std::optional<Extent> ExtentOf(const SoldierGroup& troop);  // none when all are gone

// Hands out effects and takes them back when they have ended.
class BattleEffects {
 public:
  TroopWords& Say(const SoldierGroup& troop, std::string text, bool of_ambush = false);
  HeroCry& Cry(const SoldierGroupHero* hero, std::string name, std::string deed);
  Flash& GetBattleEffect(Flash::Kind kind);
  StrategyScene& GetScene(int strategy);
  static void StoreBattleEffect(Effect& effect) { effect.active = false; }
  void Step(float seconds);

  // Effects that have ended stay in these lists and are not active.
  const std::deque<TroopWords>& Words() const { return words_; }
  const std::deque<HeroCry>& Cries() const { return cries_; }
  const std::deque<Flash>& Flashes() const { return flashes_; }
  const std::deque<StrategyScene>& Scenes() const { return scenes_; }

 private:
  template <class T>
  T& Take(std::deque<T>& pool, float seconds);

  int taken_ = 0;
  std::deque<TroopWords> words_;
  std::deque<HeroCry> cries_;
  std::deque<Flash> flashes_;
  std::deque<StrategyScene> scenes_;
};

// Where something thrown is after a part of its way, and where it points.
struct Throw {
  Vec2 from, to;
  float seconds;
  float gravity;  // 0: it leaves level and falls onto its aim

  Vec2 At(float time) const;
  float Angle(float time) const;

 private:
  Vec2 Speed() const;
  float Fall() const;
};

}  // namespace battle
