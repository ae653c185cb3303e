#include "battle/playback/field_map.h"

#include <algorithm>

#include "platform/core/log.h"
#include "platform/files/resources.h"

namespace battle {
namespace {

using enum SoldierGroupId;

constexpr std::string_view kObjectNames[] = {"TP_ATK_CAMP",
                                             "TP_ATK_BATTLE",
                                             "TP_DEF_CAMP",
                                             "TP_DEF_BATTLE",
                                             "TP_BATTLE",
                                             "TQ1_ATK_BATTLE",
                                             "TQ2_ATK_BATTLE",
                                             "TQ3_ATK_BATTLE",
                                             "TQ1_DEF_BATTLE",
                                             "TQ2_DEF_BATTLE",
                                             "TQ3_DEF_BATTLE",
                                             "TQ_BATTLE",
                                             "VL_TQ_ATK_BATTLE",
                                             "VL_TQ_DEF_BATTLE",
                                             "VL_ATK_CAMP",
                                             "VL_DEF_CAMP",
                                             "VL_ATK_TH1",
                                             "VL_ATK_TH2",
                                             "VL_DEF_TH1",
                                             "VL_DEF_TH2",
                                             "VL_ATK_BATTLE",
                                             "VL_DEF_BATTLE",
                                             "TH1_ATK_CAMP",
                                             "TH1_DEF_CAMP",
                                             "TH1_ATK",
                                             "TH1_DEF",
                                             "TH1_BATTLE",
                                             "TH1_ASSAULT_ATK",
                                             "TH1_ASSAULT_DEF",
                                             "TH2_ATK_CAMP",
                                             "TH2_DEF_CAMP",
                                             "TH2_ATK",
                                             "TH2_DEF",
                                             "TH2_BATTLE",
                                             "TH2_ASSAULT_ATK",
                                             "TH2_ASSAULT_DEF",
                                             "TH1_DEF_AMBUHSING",
                                             "TH1_ATK_AMBUSHED",
                                             "TH1_ATK_AMBUSHED_BATTLE",
                                             "TH1_ATK_AMBUHSING",
                                             "TH1_DEF_AMBUSHED",
                                             "TH1_DEF_AMBUSHED_BATTLE",
                                             "VL_ATK_REGISTER_TH1",
                                             "VL_ATK_REGISTER_TH2",
                                             "VL_DEF_REGISTER_TH1",
                                             "VL_DEF_REGISTER_TH2",
                                             "TH2_DEF_AMBUHSING",
                                             "TH2_ATK_AMBUSHED",
                                             "TH2_ATK_AMBUSHED_BATTLE",
                                             "TH2_ATK_AMBUHSING",
                                             "TH2_DEF_AMBUSHED",
                                             "TH2_DEF_AMBUSHED_BATTLE",
                                             "TH1_DEF_AMBUSHED_START",
                                             "TH1_ATK_AMBUSHED_START",
                                             "TH2_DEF_AMBUSHED_START",
                                             "TH2_ATK_AMBUSHED_START"};
static_assert(std::size(kObjectNames) == kBattleObjects);

constexpr std::string_view kGroupNames[] = {"TH1", "TH2", "VL", "TP", "TQ1", "TQ2", "TQ3"};
constexpr Vec2 kArea{0.5f, 1.0f};  // longer than any step between columns
constexpr float kFlight = 9;       // how far they flee: out of sight
constexpr float kRestInCamp = 13;

BattleObjectId Named(std::string_view name) {
  const auto found = std::ranges::find(kObjectNames, name);
  return static_cast<BattleObjectId>(found - kObjectNames);
}

std::string Replaced(std::string text, std::string_view what, std::string_view with) {
  const size_t at = text.find(what);
  return at == std::string::npos ? text : text.replace(at, what.size(), with);
}
// "TH1_ATK_CAMP" of another side and lane.
std::string NameFor(std::string_view name, int team, SoldierGroupId lane) {
  std::string own(name);
  if (team == kDefender) own = Replaced(own, "ATK", "DEF");
  if (lane == TH2) own = Replaced(own, "TH1", "TH2");
  return own;
}

// Both sides and, where the name has one, both lanes.
template <class Use>
void ForEachMirror(std::string_view name, const Use& use) {
  const bool has_side = name.find("ATK") != std::string_view::npos;
  const bool has_lane = name.find("TH1") != std::string_view::npos;
  for (const int team : {kAttacker, kDefender}) {
    for (const SoldierGroupId lane : {TH1, TH2}) {
      if ((team == kDefender && !has_side) || (lane == TH2 && !has_lane)) continue;
      use(NameFor(name, team, lane), team, lane);
    }
  }
}

class Mirror {
 public:
  explicit Mirror(const json::Value& file)
      : middle_(static_cast<float>(file["LaneMiddle"].Number())) {}
  Vec2 Place(const json::Value& pair, int team, SoldierGroupId lane) const {
    const auto x = static_cast<float>(pair.Items().at(0).Number());
    const auto y = static_cast<float>(pair.Items().at(1).Number());
    return {team == kDefender ? -x : x, lane == TH2 ? 2 * middle_ - y : y};
  }

 private:
  float middle_;
};

}  // namespace

// Who takes part, as one object of a side and a lane sees it.
struct FieldMap::Sides {
  const BattleTeamData& own;
  const BattleTeamData& other;
  SoldierGroupId lane;

  const std::optional<THTroop>& Wing(const BattleTeamData& team) const {
    return lane == TH1 ? team.TH1 : team.TH2;
  }
  bool OwnWing() const { return Wing(own).has_value(); }
  bool OtherWing() const { return Wing(other).has_value(); }
  bool OwnHides() const { return OwnWing() && Wing(own)->IsAmbush; }
  bool OtherHides() const { return OtherWing() && Wing(other)->IsAmbush; }
  static bool Defends(const BattleTeamData& team) { return team.VL && team.VL->IsDefending; }
};

// An object of the attacker's side and the first lane; the others follow. TH1 as the group is the
// lane's wing.
struct FieldMap::ObjectRow {
  std::string_view name;
  bool (*is_on)(const Sides&);
  Does does = Does::Nothing;
  SoldierGroupId group = Any;
  bool of_enemy = false;  // the other side's group sets it off
  std::string_view ground = {};
};

const FieldMap::ObjectRow FieldMap::kRows[] = {
    {"TP_ATK_CAMP", [](const Sides& s) { return s.own.TP && !s.other.TP; }, Does::BuildCamp, TP},
    {"TP_ATK_BATTLE", [](const Sides& s) { return s.own.TP && s.other.TP; }, Does::Join, TP, false,
     "TP_BATTLE"},
    {"TQ1_ATK_BATTLE", [](const Sides& s) { return s.own.TQ[0].has_value(); }, Does::Join, TQ1,
     false, "TQ_BATTLE"},
    {"TQ2_ATK_BATTLE", [](const Sides& s) { return s.own.TQ[1].has_value(); }, Does::Join, TQ2,
     false, "TQ_BATTLE"},
    {"TQ3_ATK_BATTLE", [](const Sides& s) { return s.own.TQ[2].has_value(); }, Does::Join, TQ3,
     false, "TQ_BATTLE"},
    {"VL_TQ_ATK_BATTLE", [](const Sides& s) { return s.own.VL && !s.Defends(s.own); }, Does::Join,
     VL, false, "TQ_BATTLE"},
    {"VL_ATK_CAMP", [](const Sides& s) { return s.Defends(s.own); }, Does::BuildCamp, VL, false,
     "VL_ATK_BATTLE"},
    {"VL_ATK_REGISTER_TH1", [](const Sides& s) { return s.Defends(s.own); }, Does::Register, TH1,
     true, "VL_ATK_BATTLE"},
    {"VL_ATK_TH1", [](const Sides& s) { return s.Defends(s.own); }, Does::JoinCamp, TH1, true,
     "VL_ATK_BATTLE"},
    {"TH1_ATK_CAMP", [](const Sides& s) { return s.OwnWing() && !s.OwnHides() && !s.OtherWing(); },
     Does::BuildCamp, TH1},
    {"TH1_ATK",
     [](const Sides& s) {
       return s.OwnWing() && s.OtherWing() && !s.OwnHides() && !s.OtherHides();
     },
     Does::Join, TH1, false, "TH1_BATTLE"},
    {"TH1_ASSAULT_ATK", [](const Sides& s) { return s.OwnWing() && !s.Defends(s.other); },
     Does::Assault, TH1},
    {"TH1_ATK_AMBUHSING", [](const Sides& s) { return s.OwnHides(); }, Does::Hide, TH1},
    {"TH1_ATK_AMBUSHED_START", [](const Sides& s) { return s.OtherHides(); }, Does::GoOn, TH1},
    {"TH1_ATK_AMBUSHED", [](const Sides& s) { return s.OtherHides(); }, Does::Spring, TH1, false,
     "TH1_ATK_AMBUSHED_BATTLE"},
    {"TH1_ATK_AMBUSHED_BATTLE", [](const Sides& s) { return s.OtherHides(); }},
    {"TP_BATTLE", [](const Sides&) { return true; }},
    {"TQ_BATTLE", [](const Sides&) { return true; }},
    {"TH1_BATTLE", [](const Sides&) { return true; }},
    {"VL_ATK_BATTLE", [](const Sides&) { return true; }},
};

FieldMap::FieldMap(Field& field) : field_(field) {
  const json::Value file = resources::Json("Settings/BattleField");
  const Mirror mirror(file);
  const auto seconds = [&](const char* name) { return static_cast<float>(file[name].Number()); };
  BattleDelayStart = seconds("BattleDelayStart");
  TQ_DelayByTP = seconds("TQ_DelayByTP");
  TQ_DelayByTH = seconds("TQ_DelayByTH");
  VL_Def_DelayByTQ = seconds("VL_Def_DelayByTQ");

  for (const int team : {kAttacker, kDefender}) {
    for (int i = 0; i < kGroups; ++i) {
      const auto id = static_cast<SoldierGroupId>(i);
      SoldierGroup& group = Group(team, id);
      group.GroupId = id;
      group.Team = team;
      group.anchor = mirror.Place(file["Groups"][kGroupNames[id == TH2 ? 0 : i]], team, id);
    }
  }
  for (const auto& [name, place] : file["Camps"].AllMembers()) {
    ForEachMirror(name, [&](const std::string& own, int team, SoldierGroupId lane) {
      const Vec2 at = mirror.Place(place, team, lane);
      camps_[own] = {at, team, false, {at + Vec2{-0.8f, 0.05f}, at + Vec2{0.8f, 0.05f}}};
    });
  }
  for (const auto& [name, place] : file["Thickets"].AllMembers()) {
    ForEachMirror(name, [&](const std::string&, int team, SoldierGroupId lane) {
      thickets_.push_back(mirror.Place(place, team, lane));
    });
  }
  ReadRoutes(file);
  MakeGrounds(file);
  MakeTriggers(file);
}

void FieldMap::ReadRoutes(const json::Value& file) {
  const Mirror mirror(file);
  for (const auto& [name, values] : file["Routes"].AllMembers()) {
    for (const int team : {kAttacker, kDefender}) {
      for (const SoldierGroupId lane : {TH1, TH2}) {
        if (lane == TH2 && !name.starts_with("TH1")) continue;
        SoldierRoute& route = routes_[fmt::format("{}/{}", NameFor(name, kAttacker, lane), team)];
        route.WaitPerCol = static_cast<float>(values["WaitPerCol"].Number());
        for (const json::Value& leg : values["Legs"].Items()) {
          GroupPath& path = route.Routes.emplace_back();
          path.Speed = static_cast<float>(leg["Speed"].Number(1));
          path.Lanes = leg["Lanes"].Int();
          const bool curve = leg.Has("Curve");
          path.Path.kind = curve ? SoldierPath::Bezier : SoldierPath::Polygon;
          path.Path.NumOfSegments = leg["Segments"].Int(8);
          for (const json::Value& node : leg[curve ? "Curve" : "Line"].Items()) {
            path.Path.nodes.push_back(mirror.Place(node, team, lane));
          }
        }
      }
    }
  }
}

SoldierRoute& FieldMap::Route(std::string_view name, int team, SoldierGroupId lane) {
  return routes_[fmt::format("{}/{}", NameFor(name, kAttacker, lane), team)];
}

SoldierRoute& FieldMap::StartRoute(int team, SoldierGroupId id) {
  return routes_[fmt::format("{}/{}", kGroupNames[static_cast<int>(id)], team)];
}

void FieldMap::ChangeRows(int team, SoldierGroupId one, SoldierGroupId other) {
  if (one == other) return;
  std::swap(Group(team, one).anchor, Group(team, other).anchor);
  std::swap(StartRoute(team, one).Routes, StartRoute(team, other).Routes);
  std::swap(Arrival(team, one).area, Arrival(team, other).area);
}

FieldMap::Trigger& FieldMap::Arrival(int team, SoldierGroupId id) {
  return *std::ranges::find_if(triggers_, [&](const Trigger& trigger) {
    return trigger.team == team && trigger.group == id && trigger.does == Does::Join;
  });
}

std::unique_ptr<BattleGround> FieldMap::MakeGround(const std::string& name, Vec2 at, int team,
                                                   SoldierGroupId lane) {
  if (name == "TP_BATTLE") {
    auto ground = std::make_unique<TP_BattleGround>(field_, at);
    ground->objCampAtk = &camps_["TP_ATK_CAMP"];
    ground->objCampDef = &camps_["TP_DEF_CAMP"];
    return ground;
  }
  if (name == "TQ_BATTLE") return std::make_unique<TQ_BattleGround>(field_, at);
  if (name.starts_with("VL")) {
    auto ground = std::make_unique<VL_BattleGround>(field_, at);
    ground->objCamp = &camps_[NameFor("VL_ATK_CAMP", team, lane)];
    ground->camp_team = team;
    return ground;
  }
  if (name.find("AMBUSHED") != std::string::npos) {
    const int other = BattleHelper::EnemyTeamId(team);
    auto ground = std::make_unique<TH1_AmbushBattleGround>(field_, at);
    ground->TH1_Ambusher = &Group(other, lane);
    ground->TH1_RouteAmbushing = &Route("TH1_BACK", other, lane);
    ground->TH1_RouteAmbushed = &Route("TH1_NEXT", team, lane);
    return ground;
  }
  auto ground = std::make_unique<TH1_BattleGround>(field_, at);
  ground->NextRouteAtk = &Route("TH1_NEXT", kAttacker, lane);
  ground->NextRouteDef = &Route("TH1_NEXT", kDefender, lane);
  return ground;
}

void FieldMap::MakeGrounds(const json::Value& file) {
  const Mirror mirror(file);
  for (const auto& [name, place] : file["Grounds"].AllMembers()) {
    ForEachMirror(name, [&](const std::string& own, int team, SoldierGroupId lane) {
      const Vec2 at = mirror.Place(place, team, lane);
      auto ground = MakeGround(own, at, team, lane);
      for (const int side : {kAttacker, kDefender}) {  // at what height is up to those who flee
        const Vec2 home{at.x + (side == kAttacker ? -kFlight : kFlight), at.y};
        ground->RunAwayLines[side - 1] = {home, home};
      }
      grounds_[Named(own)] = std::move(ground);
    });
  }
  for (const std::string_view name :
       {"TP_BATTLE", "TH1_BATTLE", "TH2_BATTLE", "TH1_ATK_AMBUSHED_BATTLE",
        "TH1_DEF_AMBUSHED_BATTLE", "TH2_ATK_AMBUSHED_BATTLE", "TH2_DEF_AMBUSHED_BATTLE",
        "VL_ATK_BATTLE", "VL_DEF_BATTLE", "TQ_BATTLE"}) {
    in_order_.push_back(grounds_.at(Named(name)).get());
  }
}

BattleGround* FieldMap::Ground(BattleObjectId id) {
  const auto found = grounds_.find(id);
  return found == grounds_.end() ? nullptr : found->second.get();
}

void FieldMap::MakeTriggers(const json::Value& file) {
  const Mirror mirror(file);
  for (const ObjectRow& row : kRows) {
    if (row.does == Does::Nothing) continue;
    ForEachMirror(row.name, [&](const std::string& own, int team, SoldierGroupId lane) {
      const Vec2 at = mirror.Place(file["Areas"][row.name], team, lane);
      triggers_.push_back({.object = Named(own),
                           .does = row.does,
                           .team = row.of_enemy ? BattleHelper::EnemyTeamId(team) : team,
                           .group = row.group == TH1 ? lane : row.group,
                           .ground = Ground(Named(NameFor(row.ground, team, lane))),
                           .name = own,
                           .area = {at.x - kArea.x / 2, at.y - kArea.y / 2, kArea.x, kArea.y}});
    });
  }
}

void FieldMap::Switch(const Teams& teams) {
  for (const ObjectRow& row : kRows) {
    ForEachMirror(row.name, [&](const std::string& own, int team, SoldierGroupId lane) {
      on_[static_cast<int>(Named(own))] = row.is_on({teams[team - 1], teams[2 - team], lane});
    });
  }
}

void FieldMap::NoticeGroups() {
  for (Trigger& trigger : triggers_) {
    if (!trigger.armed || !IsOn(trigger.object)) continue;
    SoldierGroup& group = Group(trigger.team, trigger.group);
    if (field_.CentreGround().HasJoined(group)) continue;
    const SoldierFormationConfig& formation =
        BattleConfigs::Instance().GetFormation(group.SoldierType);
    const auto touches = [&](Vec2 at, float reach) {
      const Vec2 nearest{std::clamp(at.x, trigger.area.x, trigger.area.x + trigger.area.w),
                         std::clamp(at.y, trigger.area.y, trigger.area.y + trigger.area.h)};
      return (nearest - at).Length() <= reach;
    };
    constexpr float kWhole = 0.5f;
    const bool entered =
        std::ranges::any_of(group.LeadingUnits, [&](const SoldierGroup::LeadingUnit& leading) {
          if (!leading.noticed || leading.unit->lost) return false;
          // A wing's first men may have fought there; it is all of them who fall upon the centre.
          if (trigger.does == Does::Assault) return touches(group.Middle(), kWhole);
          return touches(leading.unit->at + formation.ColliderOffset, formation.ColliderRadius);
        });
    if (!entered) continue;
    trigger.armed = false;
    Fire(trigger, group);
  }
}

void FieldMap::Fire(const Trigger& trigger, SoldierGroup& group) {
  const auto go = [&](std::string_view route) {
    field_.RemoveSoldierRoute(group);
    field_.AddActiveRoute(group, Route(route, group.Team, group.GroupId));
  };
  switch (trigger.does) {
    case Does::Nothing:
      break;
    case Does::Join:
      trigger.ground->AddSoldierGroup(group);
      break;
    case Does::Register:
      trigger.ground->RegisterGroup(group.GroupId, group.Team);
      break;
    case Does::JoinCamp:
      static_cast<VL_BattleGround*>(trigger.ground)->BattleTriggerred(group);
      break;
    case Does::Assault:
      go("TH1_AROUND");
      Ground<TQ_BattleGround>(BattleObjectId::TQ_BATTLE).AddAssaultSoldierGroup(group);
      break;
    case Does::Hide:
      go("TH1_HIDE");
      field_.Run(HideAmbushers(field_, Route("TH1_HIDE", group.Team, group.GroupId)));
      break;
    case Does::GoOn:
      go("TH1_ON");
      break;
    case Does::Spring:
      static_cast<TH1_AmbushBattleGround*>(trigger.ground)->Triggerred(group);
      break;
    case Does::BuildCamp:
      field_.RunShow(BuildCamp(trigger, group));
      break;
  }
}

// The men run into it one by one as they arrive.
Task FieldMap::BuildCamp(Trigger trigger, SoldierGroup& group) {
  Camp& camp = camps_[trigger.name];
  camp.shown = true;
  group.SetActiveLeadingColliders(false);
  SoldierRoute* route = field_.FindActiveRoute(group);
  std::vector<int> marching;
  for (int i = 0; route != nullptr && i < route->UnitCount(); ++i) {
    if (route->IsUnitFollowingRoute(i)) marching.push_back(i);
  }
  co_await Seconds(0.5f);
  if (route != nullptr) route->Stop();
  while (!marching.empty()) {
    std::erase_if(marching, [&](int i) {
      if (route->IsUnitFollowingRoute(i)) return false;
      field_.RunShow(
          RunToLine(route->Unit(i), camp.outline, BattleConfigs::Instance().SpeedBuildCamp()));
      return true;
    });
    co_await NextFrame();
  }
  CampIsBuilt(trigger, group, camp);
}

void FieldMap::CampIsBuilt(const Trigger& trigger, SoldierGroup& group, Camp& camp) {
  if (group.GroupId == TP) {
    auto& centre = Ground<TQ_BattleGround>(BattleObjectId::TQ_BATTLE);
    centre.TP = &group;
    centre.objCampTP = &camp;
  } else if (group.GroupId == VL) {
    static_cast<VL_BattleGround*>(trigger.ground)->CampSoldierGroup = &group;
  } else {
    field_.RunShow(LeaveCamp(group, Route("TH1_NEXT", group.Team, group.GroupId), camp));
  }
}

Task FieldMap::LeaveCamp(SoldierGroup& group, SoldierRoute& route, Camp& camp) {
  co_await Seconds(kRestInCamp);
  camp.shown = false;
  group.Appear(SoldierUnit::RUN);
  field_.PlaySoldierMoveSfx(group);
  field_.AddActiveRoute(group, route);
}

}  // namespace battle
