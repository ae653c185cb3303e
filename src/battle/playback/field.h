#pragma once

#include <optional>
#include <string>

#include "battle/playback/effects.h"
#include "battle/playback/records.h"
#include "battle/playback/route.h"
#include "battle/playback/soldiers.h"
#include "platform/core/task.h"

namespace battle {

class BattleGround;

// What the parts of a battle ask of the whole.
class Field {
 public:
  virtual ~Field() = default;

  virtual BattleEffects& Effects() = 0;
  virtual void PlayCombatClip() = 0;
  virtual void PlayTacticsClip(int tacticsId) = 0;
  virtual void PlaySoldierMoveSfx(const SoldierGroup& group) = 0;

  // Tells whose turn it is and what he sets out to do; before that, it waits until the turn before
  // could be read, at whatever place it was.
  virtual Task Announce(std::string message) = 0;
  virtual void ShowLog(const std::string& message) = 0;
  virtual void PlayerTakeDamge(int teamId, SoldierGroupId groupId, int damage) = 0;

  // Troops that take part; none when the side has no such troop.
  virtual SoldierGroup* GetSoldierGroup(int teamId, SoldierGroupId groupId) = 0;
  virtual const BattleTeamData& TeamData(int teamId) const = 0;
  virtual int PlayerTeam() const = 0;

  virtual void AddActiveRoute(SoldierGroup& group, SoldierRoute& route) = 0;
  virtual void RemoveSoldierRoute(const SoldierGroup& group) = 0;
  virtual SoldierRoute* FindActiveRoute(const SoldierGroup& group) = 0;

  // The fog.
  virtual bool IsVisible(Vec2 position) const = 0;
  virtual void RemoveFromFog(SoldierGroup& group) = 0;
  virtual void SetFollowing(bool following) = 0;  // the camera

  virtual BattleGround& CentreGround() = 0;
  // A turn is about somebody there: until its last one men fight less elsewhere, so that one sees
  // where to look.
  virtual void LookAt(const BattleGround& ground) = 0;
  virtual bool LooksElsewhere(const BattleGround& ground) const = 0;
  // Whether something that comes before the centre's decision is still to be seen.
  virtual bool IsCentreEarly() const = 0;
  // Whether anywhere men fight whose turns are still to be seen.
  virtual bool IsFightOn() const = 0;
  // How far the fights of others reach from the field's middle on a team's side, at this height.
  virtual float RoomTaken(int teamId, float height) const = 0;
  // Ends the fights around the centre that no turn decides any more; returns who was in them.
  virtual std::vector<SoldierGroup*> DisbandIdle() = 0;
  virtual bool IsBattleEnded() const = 0;
  virtual void GameOver() = 0;

  // Runs until it ends or the battle's scene goes. While a `show` runs, the battle waits for it.
  virtual void Run(Task task) = 0;
  virtual void RunShow(Task task) = 0;
};

// What a troop does now, called by who leads it.
HeroCry* CallOut(Field& field, const SoldierGroup* group, std::string deed);

// Along the line a man runs to, at a place of his own.
using Line = std::vector<Vec2>;

// Runs to a line and is gone: flight, and men who build a camp. Who has others in his way runs to
// this height first, and on along it.
Task RunToLine(SoldierUnit& unit, const Line& line, float speed, std::optional<float> along = {});

}  // namespace battle
