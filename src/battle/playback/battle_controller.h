#pragma once

#include <memory>

#include "battle/playback/script_player.h"
#include "battle/playback/view.h"
#include "models/forward/fights.h"
#include "platform/core/component.h"

namespace battle {

// Plays a fighting script on the scene "battle": brings both armies onto the field and moves all
// its parts each frame. Whoever draws the battle only reads it.
class BattleController final : public Component {
 public:
  enum class State { Init = 0, Playing = 1 };

  void Init(const models::FightingScript& fightingScript, Hud& hud);
  void EndBattle();
  void ShowOutcome();  // of a battle that was skipped
  State GetState() const { return state_; }
  bool IsBattleEnded() const { return ended_; }
  int PlayerTeam() const { return player_team_; }
  int64_t Frames() const { return frames_; }  // since the battle began

  const Armies& Troops() const { return *armies_; }
  SoldierGroup* GetSoldierGroup(int team, SoldierGroupId id) { return armies_->Find(team, id); }
  const std::deque<SoldierUnit>& Soldiers() const { return armies_->Soldiers(); }
  const SoldierGroupHeroManager& Avatars() const { return armies_->Avatars(); }
  const BattleEffects& Effects() const { return effects_; }
  const CloseUp& GetView() const { return view_; }
  bool LooksAround() const { return camera_.IsLed(); }
  const FogManager& GetFog() const { return fog_; }
  bool IsVisible(Vec2 position) const { return fog_.IsVisible(position); }

  void OnFrame() override;
  void OnLateFrame() override;

 private:
  void PointView();
  // Sparks where steel meets steel; who is hit, or braces himself, raises dust.
  void ShowBlow(const Melee::Blow& blow);

  int player_team_ = kAttacker;
  std::unique_ptr<Armies> armies_;
  BattleEffects effects_;
  BattleSounds sounds_;
  std::unique_ptr<Telling> telling_;
  std::unique_ptr<ScriptPlayer> player_;
  TaskHandle playing_;
  FocusCamera camera_{1280, 720};
  CloseUp view_;
  FogManager fog_;
  State state_ = State::Init;
  bool ended_ = false;
  int64_t frames_ = 0;
};

}  // namespace battle
