#pragma once

#include <map>
#include <memory>
#include <string>

#include "battle/playback/ground_variants.h"
#include "platform/json/json.h"

namespace battle {

// What is switched on or off by who takes part.
enum class BattleObjectId {
  TP_ATK_CAMP,
  TP_ATK_BATTLE,
  TP_DEF_CAMP,
  TP_DEF_BATTLE,
  TP_BATTLE,
  TQ1_ATK_BATTLE,
  TQ2_ATK_BATTLE,
  TQ3_ATK_BATTLE,
  TQ1_DEF_BATTLE,
  TQ2_DEF_BATTLE,
  TQ3_DEF_BATTLE,
  TQ_BATTLE,
  VL_TQ_ATK_BATTLE,
  VL_TQ_DEF_BATTLE,
  VL_ATK_CAMP,
  VL_DEF_CAMP,
  VL_ATK_TH1,
  VL_ATK_TH2,
  VL_DEF_TH1,
  VL_DEF_TH2,
  VL_ATK_BATTLE,
  VL_DEF_BATTLE,
  TH1_ATK_CAMP,
  TH1_DEF_CAMP,
  TH1_ATK,
  TH1_DEF,
  TH1_BATTLE,
  TH1_ASSAULT_ATK,
  TH1_ASSAULT_DEF,
  TH2_ATK_CAMP,
  TH2_DEF_CAMP,
  TH2_ATK,
  TH2_DEF,
  TH2_BATTLE,
  TH2_ASSAULT_ATK,
  TH2_ASSAULT_DEF,
  TH1_DEF_AMBUHSING,
  TH1_ATK_AMBUSHED,
  TH1_ATK_AMBUSHED_BATTLE,
  TH1_ATK_AMBUHSING,
  TH1_DEF_AMBUSHED,
  TH1_DEF_AMBUSHED_BATTLE,
  VL_ATK_REGISTER_TH1,
  VL_ATK_REGISTER_TH2,
  VL_DEF_REGISTER_TH1,
  VL_DEF_REGISTER_TH2,
  TH2_DEF_AMBUHSING,
  TH2_ATK_AMBUSHED,
  TH2_ATK_AMBUSHED_BATTLE,
  TH2_ATK_AMBUHSING,
  TH2_DEF_AMBUSHED,
  TH2_DEF_AMBUSHED_BATTLE,
  TH1_DEF_AMBUSHED_START,
  TH1_ATK_AMBUSHED_START,
  TH2_DEF_AMBUSHED_START,
  TH2_ATK_AMBUSHED_START,
};
inline constexpr int kBattleObjects = 56;

// The land of a battle: where troops begin, their ways, and the areas that change what they do. One
// side and one wing's lane are drawn (content/settings/BattleField.json), the others mirrored.
class FieldMap {
 public:
  explicit FieldMap(Field& field);

  float BattleDelayStart = 1;
  float TQ_DelayByTP = 0, TQ_DelayByTH = 0, VL_Def_DelayByTQ = 0;

  SoldierGroup& Group(int team, SoldierGroupId id) {
    return groups_[team - 1][static_cast<int>(id)];
  }
  SoldierRoute& StartRoute(int team, SoldierGroupId id);

  // These two troops of a side begin, march and arrive where the other did.
  void ChangeRows(int team, SoldierGroupId one, SoldierGroupId other);

  BattleGround* Ground(BattleObjectId id);  // none when it is no ground
  template <class T>
  T& Ground(BattleObjectId id) {
    return static_cast<T&>(*Ground(id));
  }
  const std::vector<BattleGround*>& Grounds() const { return in_order_; }  // as battles go

  // Which objects are on, for these two sides.
  void Switch(const Teams& teams);
  bool IsOn(BattleObjectId id) const { return on_[static_cast<int>(id)]; }

  // Front men who have walked into an area that waits for them. Each area does so once.
  void NoticeGroups();
  const std::map<std::string, Camp>& Camps() const { return camps_; }
  // The middles of what grows where a wing can lie in wait.
  const std::vector<Vec2>& Thickets() const { return thickets_; }

 private:
  enum class Does { Nothing, Join, Register, JoinCamp, Assault, Hide, GoOn, Spring, BuildCamp };
  struct Sides;
  struct ObjectRow;
  static const ObjectRow kRows[];

  struct Trigger {
    BattleObjectId object;
    Does does;
    int team;
    SoldierGroupId group;
    BattleGround* ground = nullptr;
    std::string name;
    Rect area;
    bool armed = true;
  };

  Trigger& Arrival(int team, SoldierGroupId id);  // where it joins its fight
  void ReadRoutes(const json::Value& file);
  std::unique_ptr<BattleGround> MakeGround(const std::string& name, Vec2 at, int team,
                                           SoldierGroupId lane);
  void MakeGrounds(const json::Value& file);
  void MakeTriggers(const json::Value& file);
  SoldierRoute& Route(std::string_view name, int team, SoldierGroupId lane);
  void Fire(const Trigger& trigger, SoldierGroup& group);
  Task BuildCamp(Trigger trigger, SoldierGroup& group);
  void CampIsBuilt(const Trigger& trigger, SoldierGroup& group, Camp& camp);
  Task LeaveCamp(SoldierGroup& group, SoldierRoute& route, Camp& camp);

  Field& field_;
  std::array<std::array<SoldierGroup, kGroups>, 2> groups_;
  std::map<std::string, SoldierRoute, std::less<>> routes_;  // "TH1_NEXT/2" is the defender's
  std::map<BattleObjectId, std::unique_ptr<BattleGround>> grounds_;
  std::vector<BattleGround*> in_order_;
  std::vector<Trigger> triggers_;
  std::map<std::string, Camp> camps_;
  std::vector<Vec2> thickets_;
  std::array<bool, kBattleObjects> on_{};
};

}  // namespace battle
