/*
 * Places sensors in a small world, runs one frame at a time and compares who noticed whom. Make
 * names them sensor0, sensor1 and so on, Listen adds a handler that writes "listener<other " into
 * heard_, and Step clears that text, runs a frame and returns it. Overlaps are therefore told from
 * within Frame, and moving or switching a sensor shows at the next Step.
 */
#include "platform/sense/sensor.h"

#include <gtest/gtest.h>

#include "platform/core/world.h"

namespace sense {
namespace {

class Sensors : public testing::Test {
 protected:
  Sensor& Make(Sensor::Shape shape, Vec2 position, int layer = 0) {
    Object& object = Object::Create(fmt::format("sensor{}", count_++), world_.Root());
    object.Place().SetPosition(position);
    object.SetLayer(layer);
    Sensor& sensor = object.Add<Sensor>();
    sensor.shape = shape;
    // Only lines use the points: a bent line from (-1, 0) over the middle to (1, 1).
    sensor.points = {{-1, 0}, {0, 0}, {1, 1}};
    return sensor;
  }
  // Notes whom this one notices.
  void Listen(Sensor& sensor) {
    sensor.entered.Add(&sensor, [this, &sensor](Sensor& other) {
      heard_ += sensor.GetObject().Name() + "<" + other.GetObject().Name() + " ";
    });
  }
  std::string Step() {
    heard_.clear();
    world_.Frame(0.02f);
    return heard_;
  }

  World world_;
  int count_ = 0;
  std::string heard_;
};

TEST_F(Sensors, TellOnceWhenTwoBeginToOverlap) {
  Sensor& trigger = Make(Sensor::Shape::Box, {0, 0});
  Sensor& unit = Make(Sensor::Shape::Circle, {5, 0});
  Listen(trigger);
  EXPECT_EQ(Step(), "");
  // The box reaches 0.5 to the right and the circle has a radius of 0.5, so they meet below a
  // distance of 1.
  unit.GetObject().Place().SetPosition({0.9f, 0});
  EXPECT_EQ(Step(), "sensor0<sensor1 ");
  EXPECT_EQ(Step(), "") << "still there";
  unit.SetEnabled(false);
  EXPECT_EQ(Step(), "");
  unit.SetEnabled(true);
  EXPECT_EQ(Step(), "sensor0<sensor1 ") << "on again is in again";
  Make(Sensor::Shape::Circle, {0, 0});
  EXPECT_EQ(Step(), "sensor0<sensor2 ") << "new ones are noticed where they appear";
}

TEST_F(Sensors, AHandlerThatSwitchesOffKeepsNobodyFromHearing) {
  Sensor& trigger = Make(Sensor::Shape::Box, {0, 0});
  Make(Sensor::Shape::Circle, {0, 0});
  Sensor& doomed = Make(Sensor::Shape::Circle, {0, 0});
  std::string seen;
  trigger.entered.Add(&trigger, [&](Sensor&) {
    seen += trigger.IsEnabled() ? "on " : "off ";
    trigger.SetEnabled(false);
  });
  Step();
  // Both circles are told of in the same frame, although the first call has already switched the
  // trigger off.
  EXPECT_EQ(seen, "on off ");

  trigger.SetEnabled(true);
  trigger.entered.Clear();
  // Switching the trigger on again makes both circles new to it. The first one's arrival destroys
  // the second, which must then be dropped from the same round.
  trigger.entered.Add(&trigger, [&](Sensor&) { doomed.GetObject().Destroy(); });
  Listen(trigger);
  EXPECT_EQ(Step(), "sensor0<sensor1 ") << "what is destroyed is not told of";
}

TEST_F(Sensors, ShapesKnowWhetherTheyTouch) {
  using enum Sensor::Shape;
  struct Case {
    Sensor::Shape one, other;
    Vec2 at;
    float turn;
    bool touch;
  };
  // The numbers lie close to the limit. Two circles touch up to a distance of 1: (0.7, 0.7) is
  // 0.99 away and (0.8, 0.8) is 1.13. A box turned by 45 degrees reaches 0.707 along the axis, so
  // 0.707 + 0.5 spans the 1.1 that the unturned box misses.
  const Case cases[] = {
      {Circle, Circle, {0.7f, 0.7f}, 0, true}, {Circle, Circle, {0.8f, 0.8f}, 0, false},
      {Box, Circle, {0.9f, 0.9f}, 0, false},   {Box, Circle, {0.8f, 0.8f}, 0, true},
      {Box, Box, {0.9f, 0.9f}, 0, true},       {Box, Box, {1.1f, 0}, 0, false},
      {Box, Box, {1.1f, 0}, 45, true},         {Line, Circle, {0.5f, -0.1f}, 0, true},
      {Line, Circle, {1, -0.3f}, 0, false},    {Line, Box, {-1.4f, 0.2f}, 0, true},
      {Line, Line, {0.5f, 0.2f}, 90, true},    {Line, Line, {0, 1}, 0, false},
  };
  for (const Case& each : cases) {
    Sensor& one = Make(each.one, {0, 0});
    Sensor& other = Make(each.other, each.at);
    other.GetObject().Place().SetTurn(each.turn);
    Listen(one);
    Listen(other);
    // Two sensors are made per case, so a name in a failure leads back to its row: sensor12 is the
    // first of case 6, counted from 0.
    EXPECT_EQ(Step().empty(), !each.touch) << one.GetObject().Name();
    one.GetObject().Destroy();
    other.GetObject().Destroy();
    // Without this the sensors of one case could still be there in the next.
    world_.FreeDestroyed();
  }
}

TEST_F(Sensors, ABoxInsideABoxIsInIt) {
  Sensor& large = Make(Sensor::Shape::Box, {0, 0});
  large.size = {10, 10};
  Listen(large);
  // The small box spans 2.5 to 3.5, well within the large one's -5 to 5. No edges cross, so a test
  // of edges alone would miss it.
  Make(Sensor::Shape::Box, {3, 3});
  EXPECT_EQ(Step(), "sensor0<sensor1 ");
}

TEST_F(Sensors, RaysMeetOneLayerNearestFirst) {
  // Made first though it is farther away, so that the order of the hits can't come from the order
  // of creation.
  Sensor& line = Make(Sensor::Shape::Line, {6, 0}, 2);
  line.points = {{0, -1}, {0, 1}};
  Sensor& circle = Make(Sensor::Shape::Circle, {3, 0.3f}, 2);
  Make(Sensor::Shape::Circle, {2, 0}, 1);  // another layer
  Make(Sensor::Shape::Box, {-2, 0}, 2);    // behind
  Make(Sensor::Shape::Box, {4, 0}, 2).GetObject().SetActive(false);
  const std::vector<Hit> hits = Ray({0, 0}, {7, 0}, 2);
  ASSERT_EQ(hits.size(), 2U);
  EXPECT_EQ(hits[0].sensor, &circle);
  // The ray passes 0.3 below the centre of a circle of radius 0.5, so it enters sqrt(0.25 - 0.09)
  // = 0.4 before the centre.
  EXPECT_NEAR(hits[0].distance, 3 - 0.4f, 1e-5f);
  EXPECT_EQ(hits[1].sensor, &line);
  EXPECT_NEAR(hits[1].point.x, 6, 1e-5f);

  // Ray takes the number of a layer, but IsAnyAt takes a mask with one bit for each.
  EXPECT_TRUE(IsAnyAt({3, 0}, 1 << 2));
  EXPECT_FALSE(IsAnyAt({3, 0}, 1 << 1));
  EXPECT_FALSE(IsAnyAt({4, 0}, ~0U));
}

}  // namespace
}  // namespace sense
