#pragma once

#include <functional>
#include <memory>

#include "battle/playback/field_map.h"
#include "battle/playback/view.h"
#include "platform/core/component.h"

namespace battle {

// What a battle tells the screen over it.
class Hud {
 public:
  virtual ~Hud() = default;
  virtual void Announce(const std::string& message) = 0;  // its outcome is not seen yet
  virtual void ShowLog(const std::string& message) = 0;
  virtual void TakeDamge(int teamId, int damage, int soldierType) = 0;
  virtual void Skip() = 0;  // the battle is over, or can't be shown
};

// Plays a fighting script on the scene "battle": brings both armies onto the field, moves all its
// parts each frame, and hands out what they share. Whoever draws the battle only reads it.
class BattleController final : public Component, public Field {
 public:
  enum class State { Init = 0, Playing = 1 };

  void Init(const models::FightingScript& fightingScript, Hud& hud);
  void EndBattle();
  State GetState() const { return state_; }

  const std::deque<SoldierUnit>& Soldiers() const { return soldiers_; }
  const SoldierGroupHeroManager& Avatars() const { return avatars_; }
  const CloseUp& GetView() const { return view_; }
  bool LooksAround() const { return camera_.IsLed(); }
  const FogManager& GetFog() const { return fog_; }
  const FieldMap& Map() const { return *map_; }

  // Field.
  const BattleEffects& Effects() const { return effects_; }
  BattleEffects& Effects() override { return effects_; }
  void PlayCombatClip() override;
  void PlayTacticsClip(int tacticsId) override;
  void PlaySoldierMoveSfx(const SoldierGroup& group) override;
  Task Announce(std::string message) override;
  void ShowLog(const std::string& message) override;
  void PlayerTakeDamge(int teamId, SoldierGroupId groupId, int damage) override;
  SoldierGroup* GetSoldierGroup(int teamId, SoldierGroupId groupId) override;
  const BattleTeamData& TeamData(int teamId) const override { return teams_[teamId - 1]; }
  int PlayerTeam() const override { return player_team_; }
  void AddActiveRoute(SoldierGroup& group, SoldierRoute& route) override;
  void RemoveSoldierRoute(const SoldierGroup& group) override;
  SoldierRoute* FindActiveRoute(const SoldierGroup& group) override;
  bool IsVisible(Vec2 position) const override { return fog_.IsVisible(position); }
  void RemoveFromFog(SoldierGroup& group) override { fog_.RemoveGroup(group); }
  void SetFollowing(bool following) override { camera_.IsFollowing = following; }
  BattleGround& CentreGround() override { return *map_->Ground(BattleObjectId::TQ_BATTLE); }
  void LookAt(const BattleGround& ground) override { looked_at_ = &ground; }
  bool LooksElsewhere(const BattleGround& ground) const override {
    return looked_at_ != nullptr && looked_at_ != &ground && looked_at_->HasTurnsLeft();
  }
  bool IsCentreEarly() const override;
  bool IsFightOn() const override;
  float RoomTaken(int teamId, float height) const override;
  std::vector<SoldierGroup*> DisbandIdle() override;
  bool IsBattleEnded() const override { return ended_; }
  void GameOver() override { hud_->Skip(); }
  int64_t Frames() const { return frames_; }  // since it began
  void Run(Task task) override { StartTask(std::move(task)); }
  void RunShow(Task task) override { shows_.push_back(StartTask(std::move(task))); }

  void OnFrame() override;
  void OnLateFrame() override;

 private:
  struct QueueRoute {
    SoldierRoute* Route;
    float DelayTime;
  };

  void BuildMap(const BattleResult& result);
  void LineUpCentre(const BattleGroundResult& centre);
  void CreateTeam(int teamId, float centreTime);
  void SetupFormation(SoldierGroup& group, const BattleTroop& troop);
  void ProcessBattleResult(BattleResult result);
  void LoadClips(const BattleGroundResult& ground);
  void PointView();

  void StartQueuedRoutes(float seconds);
  void MoveAll(float seconds);
  // When nothing moves any more, what is left is shown where it is; then the battle ends.
  void WatchForRest(float seconds);

  Hud* hud_ = nullptr;
  std::unique_ptr<FieldMap> map_;
  Teams teams_;
  int player_team_ = kAttacker;
  std::deque<SoldierUnit> soldiers_;
  SoldierGroupHeroManager avatars_;
  BattleEffects effects_;
  std::map<int, sound::ClipPtr> tactics_clips_;  // by strategy
  FocusCamera camera_{1280, 720};
  CloseUp view_;
  FogManager fog_;

  std::vector<QueueRoute> queued_;
  std::vector<SoldierRoute*> active_;
  std::vector<BattleGround*> battles_;  // still fought
  std::vector<TaskHandle> shows_;
  State state_ = State::Init;
  bool ended_ = false;
  float since_told_ = 1e9f;
  const BattleGround* looked_at_ = nullptr;
  int turns_asked_ = 0, turns_told_ = 0;
  bool hurries_ = false;  // nobody else comes to the centre
  float resting_ = 0;
  int64_t frames_ = 0;
};

}  // namespace battle
