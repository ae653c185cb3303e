#pragma once

#include <string_view>
#include <vector>

#include "platform/core/component.h"
#include "platform/core/event.h"
#include "platform/core/geometry.h"

// Shapes in the world that notice each other and push nothing.
namespace sense {

// A disabled one neither notices nor is noticed.
class Sensor : public Component {
 public:
  enum class Shape { Circle, Box, Line };

  Shape shape = Shape::Circle;
  Vec2 offset;               // of the shape, in the object's own measure
  float radius = 0.5f;       // of a circle
  Vec2 size{1, 1};           // of a box
  std::vector<Vec2> points;  // of a line, from end to end

  // Another one begins to overlap. What began in the same step is still told after a handler has
  // disabled this sensor.
  Event<Sensor&> entered;

  void OnEnabled() override;
  void OnDisabled() override;
};
bool ReadText(std::string_view text, Sensor::Shape& shape);  // circle, box or line

// Whether a sensor covers the point; `layers` has the bit 1 << layer of each layer that counts.
bool IsAnyAt(Vec2 point, uint32_t layers);

struct Hit {
  Sensor* sensor;
  Vec2 point;
  float distance;
};
// All that an endless ray meets on one layer, nearest first.
std::vector<Hit> Ray(Vec2 from, Vec2 direction, int layer);

}  // namespace sense
