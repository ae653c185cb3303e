#pragma once

#include <functional>
#include <vector>

#include "platform/core/component.h"
#include "platform/core/event.h"
#include "platform/core/geometry.h"

// Shapes in the world that notice each other and push nothing.
namespace sense {

class Sensor : public Component {
 public:
  enum class Shape { Circle, Box, Line };

  Shape shape = Shape::Circle;
  Vec2 offset;               // of the shape's middle, in the object's own measure
  float radius = 0.5f;       // of a circle
  Vec2 size{1, 1};           // of a box
  std::vector<Vec2> points;  // of a line, from end to end

  // One that is off neither notices nor is noticed.
  bool on = true;

  // Another one begins to overlap. A notice of the same step still arrives after a handler has
  // switched this sensor off.
  Event<Sensor&> entered;

  void OnEnabled() override;
  void OnDisabled() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;
};

// The layer is the object's; a set of layers has the bit 1 << layer for each.
bool IsAnyAt(Vec2 point, uint32_t layers);

struct Hit {
  Sensor* sensor;
  Vec2 point;
  float distance;
};
// All that an endless ray meets on one layer, nearest first.
std::vector<Hit> Ray(Vec2 from, Vec2 direction, int layer);

}  // namespace sense
