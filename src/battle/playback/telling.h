#pragma once

#include <array>
#include <map>
#include <string>

#include "battle/playback/armies.h"
#include "battle/playback/effects.h"

namespace battle {

// What a battle tells the screen over it.
class Hud {
 public:
  virtual ~Hud() = default;
  virtual void Announce(const std::string& message) = 0;  // a turn, before its blow
  virtual void ShowLog(const std::string& message) = 0;
  // What the last line had no room for; false when there is nothing more.
  virtual bool ShowRest() { return false; }
  virtual void TakeDamge(int teamId, int damage, int soldierType) = 0;
  // Whether any of a kind are on the field: others rest in a camp, or have fled.
  virtual void ShowPresence(int /*team*/, int /*soldiers*/, bool /*there*/) {}
  // How many of a kind have fled by now: they live, but fight no more.
  virtual void ShowFled(int /*team*/, int /*soldiers*/, int64_t /*men*/) {}
  virtual void Skip() = 0;  // the battle is over, or can't be shown
};

// Tells turns, one after the other and each long enough to be read.
class Telling {
 public:
  Telling(Hud& hud, Armies& armies, BattleEffects& effects)
      : hud_(hud), armies_(armies), effects_(effects) {}

  // Tells whose turn it is and what he sets out to do, once the last line could be read.
  Task Announce(std::string message);
  // Tells what came of a turn, in two steps when it is long.
  void ShowLog(const std::string& message);
  Task Finish();  // until the last line could be read
  // Shows lost soldiers in the header, in the troop's bar and as a number.
  void CountLosses(int team, SoldierGroupId id, int lost, int left);
  // Marks a troop that has a turn.
  void PointOut(int team, SoldierGroupId id, float seconds);
  HeroCry* CallOut(const SoldierGroup* group, std::string deed);  // none without a group
  void GameOver() { hud_.Skip(); }
  bool HasTold() const { return since_told_ < kNever; }
  void Step(float seconds);

 private:
  using Kinds = std::array<uint32_t, 2>;  // by team, a bit for each kind of soldiers
  void TellWhoIsThere();
  void TellWhoHasFled();
  Hud& hud_;
  Armies& armies_;
  BattleEffects& effects_;
  static constexpr float kNever = 1e6f;
  float since_told_ = 2 * kNever;
  bool may_go_on_ = false;  // the last line may have had no room for all
  Kinds there_{~0u, ~0u};
  std::map<std::pair<int, SoldierGroupId>, int> left_;  // soldiers of troops that have lost some
  std::map<std::pair<int, int>, int64_t> fled_;         // by team and kind
};

// What is heard of a battle.
class BattleSounds {
 public:
  void Load(const BattleGroundResult& turns);  // before the fight, so that it doesn't halt
  void PlayCombatClip() const;
  void PlayTacticsClip(int tacticsId);
  void PlaySoldierMoveSfx(const SoldierGroup& group) const;  // of the player's own troops only

 private:
  std::map<int, sound::ClipPtr> tactics_;
};

// All that the show of a turn needs.
struct Stage {
  Armies& armies;
  BattleEffects& effects;
  Telling& telling;
  BattleSounds& sounds;

  // A troop's losses are told, and so many of its men fall.
  void Lose(int team, const BattleTakeDmgInfo& losses) const;
};

}  // namespace battle
