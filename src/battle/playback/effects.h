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

struct BattleEffectObject {
  enum Id {
    EFF_TEXT_JUMP = 1,
    EFF_ASSAULT,
    EFF_TACTICS_NAME,
    EFF_SPARK,
    EFF_SMOKE,
    EFF_HERO_TALK,
    EFF_ROCK_FLY,
    EFF_ROCK_AREA,
    EFF_FIRE_FLY,
    EFF_FIRE_AREA,
    EFF_CLASH,  // where two troops strike each other
    EFF_SCENE,  // what a strategy does on the ground of a whole troop
    kEnd
  };

  int EffectId = 0;
  int TacticsId = 0;  // of a scene
  Vec2 at;
  Vec2 reach;                           // of a scene: from its middle to its edges
  const SoldierGroup* troop = nullptr;  // and whose ground it is; of a text: whom it is about
  const SoldierGroup* by = nullptr;     // who uses the strategy
  bool works = true;                    // and whether it does
  float scale = 1;
  bool mirrored = false;  // it comes from the right
  float turn = 0;         // degrees
  float alpha = 1;
  std::string Text;                        // a jumping text, or what a hero says or does
  std::string Hero;                        // who says it
  const SoldierUnit* on = nullptr;         // it goes along with him
  Vec2 beside;                             // so far from him
  const SoldierGroupHero* over = nullptr;  // or with this portrait

  float time = 0;
  float duration = 1;
  bool active = false;
  bool held = false;  // stays after its end, until whoever shows it gives it back
  int number = 0;     // the later it was shown, the higher

  bool IsCompleted() const { return time >= duration; }
  bool HasReached(float part) const { return time >= duration * part; }
  Vec2 Place() const { return on ? on->Seen() + beside : over ? over->at : at; }
};

// Where most of a troop's men are seen: whoever has strayed or follows far behind doesn't count.
struct Extent {
  Vec2 middle, reach;  // from there to its edges
};
std::optional<Extent> ExtentOf(const SoldierGroup& troop);  // none when all are gone

// Hands out effects and takes them back when they have ended.
class BattleEffects {
 public:
  BattleEffectObject& Get(int effect);
  BattleEffectObject& GetScene(int strategy);
  // A short text that jumps up at a troop.
  void Say(int effect, const SoldierGroup& troop, std::string text);
  void Store(BattleEffectObject& effect) { effect.active = false; }
  void Step(float seconds);

  const std::deque<BattleEffectObject>& All() const { return effects_; }

 private:
  BattleEffectObject& Take();
  int taken_ = 0;
  std::deque<BattleEffectObject> effects_;  // the pool: places stay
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
