#pragma once

#include "battle/playback/ground.h"

namespace battle {

// A camp that is built in the course of the battle; its outline is where the men run to.
struct Camp {
  Vec2 at;
  int team = 0;
  bool shown = false;
  Line outline;
};

// Makes the men of a route half transparent as they arrive, then says that they lie in wait.
Task HideAmbushers(Field& field, SoldierRoute& route);

// A wing's lane: the winner goes on into the enemy's flank.
class TH1_BattleGround final : public BattleGround {
 public:
  using BattleGround::BattleGround;
  SoldierRoute* NextRouteAtk = nullptr;
  SoldierRoute* NextRouteDef = nullptr;

 protected:
  void OnBattleFinished(int winTeamId) override;
  bool LooksOn() const override { return !HasTurnsLeft() || BattleGround::LooksOn(); }

 private:
  Task PlayWinBattle(int winTeamId);
};

// Where one wing lies in wait for the other.
class TH1_AmbushBattleGround final : public BattleGround {
 public:
  using BattleGround::BattleGround;
  SoldierGroup* TH1_Ambusher = nullptr;
  SoldierRoute* TH1_RouteAmbushing = nullptr;  // back into hiding
  SoldierRoute* TH1_RouteAmbushed = nullptr;   // onward, for those who beat the ambush
  std::optional<BattleAmbushDmgInfo> DmgAmbush;

  void Triggerred(SoldierGroup& group);
  bool HasTurnsLeft() const override {
    return (DmgAmbush && !IsReady()) || BattleGround::HasTurnsLeft();
  }

 protected:
  void OnAllUnitsReady() override { field_.RunShow(PlayAmbushResults()); }
  void OnBattleFinished(int winTeamId) override;

 private:
  Task PlayAmbushResults();
  Task PlayWinBattle(int winTeamId);
};

// The vanguards': the winner camps and comes to the centre later.
class TP_BattleGround final : public BattleGround {
 public:
  using BattleGround::BattleGround;
  Camp* objCampAtk = nullptr;
  Camp* objCampDef = nullptr;

 protected:
  void OnBattleFinished(int winTeamId) override;

 private:
  Task PlayWinBattle(int winTeamId);
};

// The centre: vanguard and wings join in, and its end is the battle's.
class TQ_BattleGround final : public BattleGround {
 public:
  using BattleGround::BattleGround;
  SoldierGroup* TP = nullptr;  // the vanguard that camped
  Camp* objCampTP = nullptr;
  std::vector<BattleAssaultDmgInfo> AssaultResults;
  std::vector<SoldierGroup*> AssaultSoldierGroups;

  void AddAssaultSoldierGroup(SoldierGroup& group);
  bool HasBegun() const { return began_; }
  void Join(SoldierGroup& group);  // leaves whatever it does and wherever it lies
  bool HasTurnsLeft() const override {
    return (!AssaultResults.empty() && !began_) || BattleGround::HasTurnsLeft();
  }
  void PlayAnyway() override {
    if (!IsReady() || began_) BattleGround::PlayAnyway();  // else it only waited for others
  }

 protected:
  void OnAllUnitsReady() override { field_.Run(WaitForOthers()); }
  void OnBattleFinished(int winTeamId) override;
  // Who has not come by his turn comes now.
  SoldierGroup* Call(int team, SoldierGroupId group) override;
  // Vanguards and wings have the field first, with their standards behind them; the centre waits
  // behind them.
  BattleOrder::Rooms KeepsBack(int team) const override;

 private:
  Task WaitForOthers();
  void JoinIdle();  // whose fights nobody decides any more
  Task PlayAssaultResults();
  Task ShowBattleResult();
  bool began_ = false;
};

// A defended supply camp: when it falls, the battle is lost.
class VL_BattleGround final : public BattleGround {
 public:
  using BattleGround::BattleGround;
  SoldierGroup* CampSoldierGroup = nullptr;
  Camp* objCamp = nullptr;
  int camp_team = 0;

  void BattleTriggerred(SoldierGroup& group);

 protected:
  void OnBattleFinished(int winTeamId) override;

 private:
  Task PlayWinBattle(int winTeamId);
  bool isAddedCampGroup = false;
};

}  // namespace battle
