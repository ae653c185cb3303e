/*
 * Steps the parts that play a battle by hand, with fixed slices of time, and then compares where
 * men, portraits and views have ended up within small tolerances. The tests build troops through
 * the fixture or set up loose men, hand them to an order, camera, close-up or fog, and repeat its
 * update until things have settled. Nothing moves on its own: time passes only by the seconds each
 * call is given. Troops hold pointers to their men, so the men have to outlive the troops and stay
 * at their addresses.
 */
#include <deque>
#include <map>
#include <set>

#include "battle/loaded.h"
#include "battle/picture/scene_course.h"
#include "battle/picture/scenery.h"
#include "battle/playback/battle_order.h"
#include "battle/playback/effects.h"
#include "battle/playback/field_map.h"
#include "battle/playback/view.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/random.h"

using namespace battle;

namespace {

// Groups of men, as the field lays them out.
struct BattleParts : Loaded {
  // The men all start on the one point `front`, so any spacing a test finds later comes from the
  // part under test. The returned reference stays good while further troops are added, since a
  // deque doesn't move its elements when it grows at the end.
  SoldierGroup& Group(int team, SoldierGroupId id, int men, Vec2 front = {}) {
    SoldierGroup& group = groups.emplace_back();
    group.Team = team;
    group.GroupId = id;
    group.SoldierType = 1;
    for (int i = 0; i < men; ++i) {
      SoldierUnit& unit = soldiers.emplace_back();
      unit.SoldierType = 1;
      unit.at = front;
      group.Units.push_back(&unit);
    }
    return group;
  }
  World world;
  // Troops point into this, so it can't be a vector: growing one would move the men and leave
  // those pointers dangling.
  std::deque<SoldierUnit> soldiers;
  std::deque<SoldierGroup> groups;
};

}  // namespace

// Troops stay apart however many come, and those who fight next meet in front without walking
// through the others.
TEST_F(BattleParts, TroopsFightInBlocksWithAirBetween) {
  // The smallest rectangle around a troop, with x and y as its lowest corner. Width and height
  // need a second pass, because they are measured from a corner that is final only after the
  // first.
  const auto area = [](const SoldierGroup& group) {
    Rect area{1e9f, 1e9f, 0, 0};
    for (const SoldierUnit* unit : group.Units) {
      area.x = std::min(area.x, unit->at.x);
      area.y = std::min(area.y, unit->at.y);
    }
    for (const SoldierUnit* unit : group.Units) {
      area.w = std::max(area.w, unit->at.x - area.x);
      area.h = std::max(area.h, unit->at.y - area.y);
    }
    return area;
  };
  // The first pair names the type and the bare braces after it take it over. The largest case has
  // 14 troops of 20, which is 280 men.
  for (const auto& [attackers, defenders] : {std::pair(1, 1), {3, 1}, {2, 5}, {7, 7}}) {
    SCOPED_TRACE(fmt::format("{} against {}", attackers, defenders));
    // Each round starts afresh. The last round's order is gone by now, so nothing still refers to
    // the troops that are dropped here.
    groups.clear();
    soldiers.clear();
    BattleOrder order({0, -1.5f});
    for (const int team : {kAttacker, kDefender}) {
      for (int i = 0; i < (team == kAttacker ? attackers : defenders); ++i) {
        const float x = team == kAttacker ? -2.0f : 2.0f;
        order.Add(Group(team, static_cast<SoldierGroupId>(i), 20, {x, -1.5f}));
      }
    }
    // Men who stand on somebody of another troop where one looks.
    const auto crowded = [&] {
      // Only men within 5 of the middle are looked at, though the one they stand on may be
      // outside.
      constexpr float kStage = 5;
      int count = 0;
      for (size_t i = 0; i < soldiers.size(); ++i) {
        const Vec2 at = soldiers[i].at;
        if (std::abs(at.x) > kStage) continue;
        // Counts men and not pairs: two on one spot make two, and a man with several others on him
        // still makes one.
        count += std::ranges::any_of(soldiers, [&](const SoldierUnit& other) {
          const Vec2 apart = other.at - at;
          return &other != &soldiers[i] && std::abs(apart.x) < 0.1f && std::abs(apart.y) < 0.08f;
        });
      }
      return count;
    };
    int most = 0;
    // Runs 600 steps of 0.05, half a minute. `most` starts again at zero, so after the second call
    // it tells only of the walk that `Face` caused. Every man is compared with every other, hence
    // a look at each fifth step only.
    const auto settle = [&] {
      most = 0;
      for (int i = 0; i < 600; ++i) {
        order.Move(0.05f, 1);
        for (SoldierUnit& man : soldiers) man.Step(0.05f);
        if (i % 5 == 0) most = std::max(most, crowded());
      }
      for (size_t a = 0; a < groups.size(); ++a) {
        for (size_t b = 0; b < a; ++b) {
          if (groups[a].Team != groups[b].Team) continue;
          const Rect one = area(groups[a]), other = area(groups[b]);
          // The gap between two rectangles, negative where they overlap. With one from 0 to 2 and
          // the other starting at 2.5, it is 2.5 - 0 - 2 = 0.5. A gap in either direction is
          // enough to keep troops apart.
          const float beside = std::max(one.x - other.x - other.w, other.x - one.x - one.w);
          const float above = std::max(one.y - other.y - other.h, other.y - one.y - one.h);
          EXPECT_TRUE(beside > 0.2f || above > 0.5f) << a << " and " << b;
        }
      }
    };
    settle();
    // Where there are many, both wait behind others.
    const SoldierGroup& reserve = groups[std::min(4, attackers - 1)];
    // Defenders were added after all attackers, so theirs begin at index `attackers`. For 7
    // against 7 this pairs troop 4 with troop 9, the third defender; for 1 against 1 it is 0 and
    // 1.
    const SoldierGroup& enemy = groups[attackers + std::min(2, defenders - 1)];
    order.Face(&reserve, &enemy);
    settle();
    EXPECT_LT(most, 17);  // some pass through each other
    EXPECT_NEAR(area(reserve).y, area(enemy).y, 0.1f);
    // From the right edge of the attackers to the left edge of the defenders, so they have to
    // stand within 1 of each other.
    EXPECT_LT(area(enemy).x - area(reserve).x - area(reserve).w, 1);
  }
}

// Until somebody says who fights whom, only he changes his row who stands behind another, where an
// enemy has nobody before him.
TEST_F(BattleParts, TroopsStayInTheRowsWhereTheyHaveLinedUp) {
  BattleOrder order({0, 0});
  const auto add = [&](int team, int row) -> const SoldierGroup& {
    const float x = team == kAttacker ? -2.0f : 2.0f;
    SoldierGroup& group = Group(team, SoldierGroupId::TQ1, 20, {x, order.Height(row)});
    order.Add(group);
    return group;
  };
  constexpr int kLowest = BattleOrder::kRows - 1, kAbove = kLowest - 1;
  // Both attackers start on the same spot, and the one added first is expected to move up, to the
  // row where a defender has nobody before him.
  const SoldierGroup &behind = add(kAttacker, kLowest), &first = add(kAttacker, kLowest);
  const SoldierGroup &enemy = add(kDefender, kLowest), &other = add(kDefender, kAbove);
  order.Open();
  for (int i = 0; i < 400; ++i) order.Move(0.05f, 1);
  for (const auto& [group, row] :
       {std::pair(&behind, kAbove), {&other, kAbove}, {&first, kLowest}, {&enemy, kLowest}}) {
    EXPECT_NEAR(GetCenterPoint(group->Units).y, order.Height(row), 0.2f);
  }
}

// Whoever joins a row in which somebody has his turn stands behind him, wherever he comes from.
TEST_F(BattleParts, NobodyPushesInBeforeWhoHasHisTurn) {
  BattleOrder order({0, 0});
  const auto add = [&](int team, float x) -> const SoldierGroup& {
    SoldierGroup& group = Group(team, SoldierGroupId::TQ1, 20, {x, 0});
    order.Add(group);
    return group;
  };
  const auto settle = [&] {
    for (int i = 0; i < 200; ++i) order.Move(0.05f, 1);
  };
  const SoldierGroup &first = add(kAttacker, -4), &enemy = add(kDefender, 4);
  order.Face(&first, &enemy);
  settle();
  // He begins in the middle, nearer to the enemy's side than the first troop did at -4, and must
  // still end up more than 1 behind it.
  const SoldierGroup& late = add(kAttacker, 0);
  settle();
  EXPECT_GT(GetCenterPoint(first.Units).x, GetCenterPoint(late.Units).x + 1);
}

// The second pair follows far behind the first.
TEST_F(BattleParts, ATurnWaitsForTheNextElephants) {
  BattleOrder order({0, 0});
  SoldierGroup& elephants = Group(kAttacker, SoldierGroupId::TQ1, 4, {-2, 0});
  // The kind is set on the troop and on each of its units, and before `Add`, so that the order
  // knows them as elephants from the start.
  elephants.SoldierType = kElephants;
  for (SoldierUnit* elephant : elephants.Units) elephant->SoldierType = kElephants;
  order.Add(elephants);
  const auto settle = [&] {
    for (int i = 0; i < 400; ++i) order.Move(0.05f, 1);
  };
  settle();
  EXPECT_TRUE(order.HasCome(&elephants));
  // The leading pair falls. One step later the troop no longer counts as arrived, and it does
  // again once the pair behind has had time to walk up.
  for (int i = 0; i < 2; ++i) elephants.AddDeadUnit(*elephants.Units[i]);
  order.Move(0.05f, 1);
  EXPECT_FALSE(order.HasCome(&elephants));
  settle();
  EXPECT_TRUE(order.HasCome(&elephants));
}

// Whenever one looks, the first of both sides have met face to face, some strike, and some are
// down.
TEST_F(BattleParts, FirstRanksRunIntoTheEnemy) {
  BattleOrder order({0, -1.5f});
  const SoldierGroup& own = Group(kAttacker, SoldierGroupId::TQ1, 20, {-2, -1.5f});
  const SoldierGroup& enemy = Group(kDefender, SoldierGroupId::TQ1, 20, {2, -1.5f});
  // `Add` wants a troop it may change. The cast is allowed because the troops themselves aren't
  // const, only these references to them.
  for (const SoldierGroup* group : {&own, &enemy}) order.Add(const_cast<SoldierGroup&>(*group));
  order.Open();
  // Sideways there is no lower limit, so a defender who has pushed past an attacker still counts
  // as met.
  const auto meets = [&](const SoldierUnit* man) {
    constexpr Vec2 kReach{0.8f, 0.06f};
    return std::ranges::any_of(own.Units, [&](const SoldierUnit* other) {
      const Vec2 apart = man->at - other->at;
      return apart.x < kReach.x && std::abs(apart.y) < kReach.y;
    });
  };
  int looks = 0, met = 0, strike = 0, down = 0;
  for (int i = 0; i < 1200; ++i) {
    order.Move(0.05f, 1);
    for (SoldierUnit& man : soldiers) man.Step(0.05f);
    // The first 200 steps, ten seconds, are left for the approach. After that each tenth step is a
    // look, 100 in all, so the limits below come to more than 90, 80 and 70 looks.
    if (i < 200 || i % 10 != 0) continue;
    ++looks;
    met += std::ranges::count_if(enemy.Units, meets) > 2;
    strike += std::ranges::count_if(soldiers, &SoldierUnit::IsStriking) > 1;
    down += std::ranges::any_of(soldiers, [](const SoldierUnit& man) {
      return man.clip == SoldierUnit::Felled || man.clip == SoldierUnit::Stumble;
    });
  }
  EXPECT_GT(met, looks * 9 / 10);
  EXPECT_GT(strike, looks * 8 / 10);
  EXPECT_GT(down, looks * 7 / 10);
}

TEST_F(BattleParts, PortraitsPassToTheLivingAndStayApart) {
  SoldierGroupHeroManager avatars;
  SoldierGroup& first = Group(kAttacker, SoldierGroupId::TQ1, 3, {0, 0});
  SoldierGroup& second = Group(kAttacker, SoldierGroupId::TQ2, 3, {0.1f, 0.05f});
  for (SoldierGroup* group : {&first, &second}) {
    group->Hero = avatars.CreateAvatar(1, 5);
    group->PassStandard();
  }
  // The troops stand only 0.1 apart, so the portraits have to be pushed away from each other over
  // these five seconds.
  for (int i = 0; i < 100; ++i) avatars.UpdatePosition(0.05f);
  const Vec2 apart = first.Hero->at - second.Hero->at;
  EXPECT_TRUE(std::abs(apart.x) > 0.5f || std::abs(apart.y) > 0.5f);
  // The lead must pass on without another call of `PassStandard`. The indices below rely on the
  // dead keeping their places in `Units`.
  first.AddDeadUnit(*first.Units[0]);
  EXPECT_EQ(first.Hero->LeadingUnit, first.Units[1]);
  first.AddDeadUnit(*first.Units[1]);
  first.AddDeadUnit(*first.Units[2]);
  EXPECT_FALSE(first.Hero->shown);
  second.Hero->SetHP(5, 0);
  EXPECT_EQ(second.Hero->hp, 1);
}

TEST_F(BattleParts, WhoPassesAStandardGoesRoundIt) {
  constexpr float kFrame = 1.0f / 30, kRoom = 0.7f, kStep = 0.06f;
  SoldierUnit man;
  man.at = {-2, 0.01f};
  for (int i = 0; i < 90; ++i) {
    man.Step(kFrame);
    // The test pushes him 5.4 in all, which would take him from -2 to 3.4 on a free path. Ending
    // beyond 2 leaves some loss for the detour but none for getting stuck.
    man.at.x += kStep;
    man.GoRound({0, 0}, kRoom, kFrame);
    EXPECT_GT(man.at.Length(), kRoom - 0.01f);
  }
  EXPECT_GT(man.at.x, 2);
}

TEST_F(BattleParts, TheDeadChangeNoMore) {
  SoldierUnit unit;
  unit.ChangeState(SoldierUnit::DIE);
  // Noted rather than named, so the test holds whichever way of falling was chosen.
  const SoldierUnit::Clip falls = unit.clip;
  unit.ChangeState(SoldierUnit::WIN);
  unit.Lose();
  unit.Pose(SoldierUnit::Strikes);
  EXPECT_EQ(unit.GetState(), SoldierUnit::DIE);
  EXPECT_EQ(unit.clip, falls);
}

TEST_F(BattleParts, NoTwoDoTheSameForLong) {
  constexpr size_t kMen = 30;
  std::vector<SoldierUnit> men(kMen);
  // Sets the mood anew before each step, as a running battle would ask for it, and counts the
  // clips only at the end. The men keep their state between calls, so each call goes on where the
  // last one stopped.
  const auto doing = [&](SoldierUnit::Mood mood, float seconds) {
    for (float time = 0; time < seconds; time += 0.05f) {
      for (SoldierUnit& man : men) {
        man.fights = true;
        man.Pose(mood);
        man.Step(0.05f);
      }
    }
    std::map<SoldierUnit::Clip, size_t> deeds;
    for (const SoldierUnit& man : men) ++deeds[man.clip];
    return deeds;
  };
  for (const auto mood : {SoldierUnit::Stands, SoldierUnit::Presses, SoldierUnit::Strikes}) {
    const auto deeds = doing(mood, 3);
    EXPECT_GE(deeds.size(), 2u) << static_cast<int>(mood);
    EXPECT_FALSE(deeds.contains(SoldierUnit::Run)) << static_cast<int>(mood);
  }
  // What befalls them comes first, and passes.
  for (SoldierUnit& man : men) man.Suffer(SoldierUnit::Flooded, 0.5f, 1);
  // The times add up to about 0.3, 1.0 and 2.2 seconds after the blow. That fits a wait of 0.5
  // followed by a stumble of 1, over at 1.5.
  EXPECT_FALSE(doing(SoldierUnit::Strikes, 0.3f).contains(SoldierUnit::Stumble));
  EXPECT_TRUE(doing(SoldierUnit::Strikes, 0.7f).contains(SoldierUnit::Stumble));
  EXPECT_FALSE(doing(SoldierUnit::Strikes, 1.2f).contains(SoldierUnit::Stumble));
}

TEST_F(BattleParts, FeetKeepToTheGround) {
  SoldierUnit man;
  man.ChangeState(SoldierUnit::RUN);
  man.Step(0.1f);
  const float before = man.Progress();
  man.Step(0.1f);
  EXPECT_EQ(man.Progress(), before);  // he has not moved
  man.at.x += 0.4f;
  man.Step(0.1f);
  // 0.4 of ground makes 0.5 of progress, so a whole round takes 0.8. Progress follows the ground
  // covered between two steps and not the time, and runs backward with him.
  EXPECT_NEAR(man.Progress() - before, 0.5f, 0.01f);
  man.at.x -= 0.4f;  // backward, facing the enemy
  man.Step(0.1f);
  EXPECT_NEAR(man.Progress(), before, 0.01f);
}

TEST_F(BattleParts, TheCameraKeepsToTheMap) {
  // The widths fit a view 7.2 high and at least 12.8 wide: 1600 / 720 * 7.2 is 16, while 1024 /
  // 768 * 7.2 would be only 9.6 and is widened.
  EXPECT_NEAR(FocusCamera(1280, 720).ViewWidth(), 12.8f, 0.01f);
  EXPECT_NEAR(FocusCamera(1024, 768).ViewWidth(), 12.8f, 0.01f);
  EXPECT_NEAR(FocusCamera(1600, 720).ViewWidth(), 16, 0.01f);
  FocusCamera camera(1280, 720);
  camera.DragCamera({-5000, 0});
  EXPECT_NEAR(camera.X(), 3.2f, 0.01f);
  camera.ZoomCamera(100);
  EXPECT_NEAR(camera.ViewWidth(), FocusCamera::mapW, 0.01f);
  EXPECT_NEAR(camera.X(), 0, 0.01f);

  SoldierGroup& back = Group(kAttacker, SoldierGroupId::VL, 2, {-8, 0});
  SoldierGroup& front = Group(kAttacker, SoldierGroupId::TQ1, 2, {4, 0});
  FocusCamera wide(1280, 720);
  wide.Back = &back;
  wide.Front = {&front};
  wide.IsFollowing = true;
  for (int i = 0; i < 3000; ++i) wide.Focus(0.05f, true);
  // The troops stand at -8 and 4, so the middle is -2 and the span 12, with 1 to spare on either
  // side. With the rear at -15 the same sum would ask for 21, more than the map has.
  EXPECT_NEAR(wide.ViewWidth(), 14, 0.1f);
  EXPECT_NEAR(wide.X(), -2, 0.1f);
  for (SoldierUnit* unit : back.Units) unit->at.x = -15;
  for (int i = 0; i < 3000; ++i) wide.Focus(0.05f, true);
  EXPECT_NEAR(wide.ViewWidth(), FocusCamera::mapW, 0.1f) << "nothing lies beyond the field";
}

TEST_F(BattleParts, TheFieldStaysWhereItIsUnderATouch) {
  FocusCamera camera(1280, 720);
  camera.IsFollowing = true;
  ui::Input& input = ui::Input::Instance();
  input.PointerDown(0, {640, 360});
  world.Frame(0.02f);
  // The camera takes over the 1.5 it is given as its own place when the finger comes down, so the
  // view doesn't jump.
  camera.HandleInput(input, 1.5f, 0.02f);
  EXPECT_TRUE(camera.IsLed());
  EXPECT_NEAR(camera.X(), 1.5f, 0.01f);
}

TEST_F(BattleParts, FewMenAreSeenFromCloserAndWhole) {
  FocusCamera camera(1280, 720);
  camera.IsFollowing = true;
  std::deque<SoldierUnit> men(2);
  men[0].at = {-2, 0};
  men[1].at = {3, -1.5f};
  CloseUp near;
  // No time passes in this first call, yet the view must already be close: it starts on the men
  // and eases only afterwards.
  near.Follow(camera, men, 0);
  EXPECT_LT(near.Height(), 6);
  men[1].at = {3.8f, -3};
  for (int i = 0; i < 1000; ++i) near.Follow(camera, men, 0.05f);
  for (const SoldierUnit& man : men) {
    // Half the width of a 16:9 picture of this height.
    EXPECT_LT(std::abs(man.at.x - near.Middle().x), near.Height() * 16 / 9 / 2);
    EXPECT_LT(std::abs(man.at.y - near.Middle().y), near.Height() / 2);
  }
}

TEST_F(BattleParts, AnEnemyWhoCanBeSeenInTheMistIsShownWhole) {
  FocusCamera camera(1280, 720);
  std::deque<SoldierUnit> men(2);
  men[0].colorIdx = 1;
  men[0].at = {-2, 0};
  men[1].at = {2, -3};
  // Hidden by the mist but seen all the same, so the view has to reach below his feet at -3.
  men[1].in_fog = men[1].seen = true;
  CloseUp view;
  view.Follow(camera, men, 0);
  EXPECT_LT(view.Middle().y - view.Height() / 2, men[1].at.y);
}

TEST_F(BattleParts, TheLandStandsCloseBehindWhoFightsLow) {
  constexpr float kRiver = 2;
  FocusCamera camera(1280, 720);
  camera.IsFollowing = true;
  std::deque<SoldierUnit> men(2);
  men[0].at = {-2, -3};
  men[1].at = {2, -4};
  CloseUp view;
  view.Follow(camera, men, 0);
  const float top = view.Middle().y + view.Height() / 2;
  // `Sinks` tells how much lower a place is drawn. The river has to come down into the picture,
  // while the ground under the fighters stays put.
  EXPECT_LT(kRiver - view.Sinks(kRiver), top);
  EXPECT_EQ(view.Sinks(men[0].at.y), 0);
  // Who stands farther off is still seen farther off.
  float seen = -10;
  for (float y = -5; y < 5; y += 0.1f) {
    EXPECT_GT(y - view.Sinks(y), seen);
    seen = y - view.Sinks(y);
  }
  men[1].at.y = 0.5f;  // nobody is drawn over the river
  for (int i = 0; i < 1000; ++i) view.Follow(camera, men, 0.05f);
  EXPECT_NEAR(view.Sinks(kRiver), 0, 0.01f);
}

TEST_F(BattleParts, TheFogHidesWhoIsFar) {
  FogManager fog;
  SoldierGroup& own = Group(kAttacker, SoldierGroupId::TP, 1, {0, 0});
  SoldierGroup& near = Group(kDefender, SoldierGroupId::TP, 1, {1, 0});
  SoldierGroup& far = Group(kDefender, SoldierGroupId::TQ1, 1, {11, 0});
  fog.AddAlly(own);
  fog.AddEnemy(near);
  fog.AddEnemy(far);
  fog.Update(0.1f);
  EXPECT_FALSE(near.Units[0]->in_fog);
  EXPECT_TRUE(far.Units[0]->in_fog);
  // The near enemy is now 10 away, but what has been uncovered stays so while the man lives.
  own.Units[0]->at.x = -9;  // he draws back, and still sees what he saw
  fog.Update(0.1f);
  EXPECT_FALSE(near.Units[0]->in_fog);
  own.AddDeadUnit(*own.Units[0]);  // what he saw closes within some seconds
  fog.Update(0.4f);
  EXPECT_TRUE(fog.IsVisible({1, 0}));
  // 4.6 seconds after his death, counting the 0.4 from before.
  fog.Update(4.2f);
  EXPECT_FALSE(fog.IsVisible({0, 0}));
}

TEST_F(BattleParts, WhatIsThrownLandsOnItsAim) {
  // Thrown level, it falls with the square of time: halfway it is at 2 - 2 * 0.25 = 1.5, where a
  // straight line would be at 1. Another last value bends the path but must not shift the landing.
  const Throw stone{{0, 2}, {3, 0}, 0.5f, 0};
  EXPECT_NEAR(stone.At(0.25f).x, 1.5f, 0.001f);
  EXPECT_NEAR(stone.At(0.25f).y, 1.5f, 0.001f);
  EXPECT_EQ(stone.Angle(0), 0);
  const Throw fire{{0, 2}, {2, 0}, 0.4f, -3};
  EXPECT_NEAR(fire.At(0.4f).x, 2, 0.001f);
  EXPECT_NEAR(fire.At(0.4f).y, 0, 0.001f);
}

// Those who follow far behind, and one astray among the enemy, don't move what befalls their troop.
TEST_F(BattleParts, StrategiesLieOverMostOfTheMen) {
  std::deque<SoldierUnit> men(12);
  SoldierGroup troop;
  for (size_t i = 0; i < men.size(); ++i) {
    men[i].at = {static_cast<float>(i % 5) - 2, static_cast<float>(i % 2)};
    troop.Units.push_back(&men[i]);
  }
  men[10].at.x = 30;
  men[11].at.x = -50;
  men[11].aside = true;
  const std::optional<Extent> extent = ExtentOf(troop);
  ASSERT_TRUE(extent);
  // The ten who keep together average 0. Counting the one at 30 in a plain mean would give 30 /
  // 11, about 2.7, and fail.
  EXPECT_NEAR(extent->middle.x, 0, 0.6f);
  EXPECT_LT(extent->reach.x, 4);
  for (SoldierUnit& man : men) man.lost = true;
  EXPECT_FALSE(ExtentOf(troop));
}

TEST_F(BattleParts, AFloodReachesMenOnlyWhenItWorks) {
  SoldierGroup troop;
  StrategyScene flood;
  flood.troop = &troop;
  flood.at = {1, -2};
  flood.reach = {0.8f, 0.4f};
  const auto wets = [&](float time, bool works) {
    flood.time = time;
    flood.works = works;
    return course::FloodOf(flood).Wets(flood.at);
  };
  EXPECT_FALSE(wets(0, true));
  EXPECT_FALSE(wets(0.2f, true));  // it is still on its way
  EXPECT_TRUE(wets(course::kBlow, true));
  for (const float time : {0.2f, course::kBlow, course::kShown}) EXPECT_FALSE(wets(time, false));
}

// Nobody begins beyond the field's end.
TEST_F(BattleParts, TheFieldIsSound) {
  EXPECT_EQ(BattleConfigs::Instance().FormationSoldiers.size(), 6u);
  const FieldMap map;
  for (const int team : {kAttacker, kDefender}) {
    for (int id = 0; id < kGroups; ++id) {
      // Mirrors the defenders, so that one check serves both sides: a start at 5 becomes -5,
      // behind the middle and short of the field's end.
      const float forward = team == kAttacker ? 1 : -1;
      const float x = map.Start(team, static_cast<SoldierGroupId>(id)).x * forward;
      EXPECT_LT(x, 0) << id;
      EXPECT_GT(x, -FocusCamera::mapW / 2) << id;
    }
  }
}

TEST(BattlePictures, ASeriesGoesRoundForAnyNumber) {
  const draw::Sprite first, middle, last;
  // Whole rounds drop out: -0.3 is 0.7 of a round, the third of three. -1e-8 is the hard case,
  // since adding 1 to it rounds to exactly 1 in a float, which would point past the last picture.
  for (const auto& [part, sprite] : {std::pair(0.0f, &first),
                                     {0.5f, &middle},
                                     {-0.3f, &last},
                                     {-1e-8f, &last},
                                     {7.0f, &first}}) {
    EXPECT_EQ(Turning({&first, &middle, &last}, part), sprite) << part;
  }
}
