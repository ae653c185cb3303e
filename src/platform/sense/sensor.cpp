/*
 * Finds which shapes in the world overlap, cover a point or lie on a ray. All of this works on
 * Outline, a sensor's shape in world measure, made from where its object is at that moment.
 * Enabled sensors are listed in the world's Field, whose step compares each sensor that has
 * listeners with the others and fires `entered` for pairs it did not have in the step before.
 * IsAnyAt and Ray go through the same list whenever they are called.
 */
#include "platform/sense/sensor.h"

#include <set>

#include "platform/core/world.h"
#include "platform/view/bind.h"

namespace sense {
namespace {

// A sensor's shape in the world: a circle, or corners joined by edges.
struct Outline {
  Vec2 middle;
  float radius = 0;  // 0: corners count
  std::vector<Vec2> corners;
  bool closed = false;  // a box, whose inside counts, too
  Rect bounds;

  // A box has four edges for its four corners, the last leading back to the first corner; a line
  // of three points has two.
  size_t EdgeCount() const { return corners.empty() ? 0 : corners.size() - (closed ? 0 : 1); }
  Vec2 EdgeEnd(size_t edge) const { return corners[(edge + 1) % corners.size()]; }
};

float Dot(Vec2 a, Vec2 b) {
  return a.x * b.x + a.y * b.y;
}
float Cross(Vec2 a, Vec2 b) {
  return a.x * b.y - a.y * b.x;
}

Outline OutlineOf(const Sensor& sensor) {
  const Affine2& place = sensor.GetObject().Place().ToWorld();
  Outline outline;
  outline.middle = place * sensor.offset;
  if (sensor.shape == Sensor::Shape::Circle) {
    // Of an uneven scale the larger one counts.
    const float scale = std::max(Vec2{place.a, place.b}.Length(), Vec2{place.c, place.d}.Length());
    outline.radius = sensor.radius * scale;
    outline.bounds = {outline.middle.x - outline.radius, outline.middle.y - outline.radius,
                      2 * outline.radius, 2 * outline.radius};
    return outline;
  }
  if (sensor.shape == Sensor::Shape::Box) {
    const Vec2 half = sensor.size / 2;
    outline.closed = true;
    for (const Vec2 corner :
         {Vec2{-half.x, -half.y}, {half.x, -half.y}, {half.x, half.y}, {-half.x, half.y}}) {
      outline.corners.push_back(place * (sensor.offset + corner));
    }
  } else {
    for (const Vec2 point : sensor.points)
      outline.corners.push_back(place * (sensor.offset + point));
  }
  if (outline.corners.empty()) return outline;
  Vec2 low = outline.corners[0], high = low;
  for (const Vec2 corner : outline.corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  outline.bounds = {low.x, low.y, high.x - low.x, high.y - low.y};
  return outline;
}

bool Contains(const Outline& outline, Vec2 point) {
  if (outline.radius > 0) return (point - outline.middle).Length() <= outline.radius;
  if (!outline.closed) return false;
  int left = 0, right = 0;  // on which side of each edge; a mirrored box turns the other way
  for (size_t i = 0; i < outline.corners.size(); ++i) {
    // Needs a convex outline, as a box is: a point inside lies on the same side of each edge. One
    // on an edge gives 0 there and still counts as inside.
    const float side = Cross(outline.EdgeEnd(i) - outline.corners[i], point - outline.corners[i]);
    left += side > 0;
    right += side < 0;
  }
  return left == 0 || right == 0;
}

float DistanceToEdge(Vec2 point, Vec2 from, Vec2 to) {
  const Vec2 edge = to - from;
  const float length2 = Dot(edge, edge);
  // The nearest spot as a share of the edge: for the point (7, 4) and an edge from (0, 0) to (4,
  // 0) it is 28 / 16, held to 1, which makes the distance 5. An edge of no length counts as its
  // start.
  const float at = length2 > 0 ? std::clamp(Dot(point - from, edge) / length2, 0.0f, 1.0f) : 0;
  return (point - (from + edge * at)).Length();
}

bool Cross(Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
  const float from_ab_c = Cross(b - a, c - a), from_ab_d = Cross(b - a, d - a);
  const float from_cd_a = Cross(d - c, a - c), from_cd_b = Cross(d - c, b - c);
  // c and d must lie on different sides of ab, and a and b on different sides of cd. 0 passes, so
  // that edges which just touch count.
  return from_ab_c * from_ab_d <= 0 && from_cd_a * from_cd_b <= 0;
}

bool Touch(const Rect& a, const Rect& b) {
  return a.x <= b.x + b.w && b.x <= a.x + a.w && a.y <= b.y + b.h && b.y <= a.y + a.h;
}

bool Overlap(const Outline& a, const Outline& b) {
  if (!Touch(a.bounds, b.bounds)) return false;
  if (a.radius > 0 && b.radius > 0) return (a.middle - b.middle).Length() <= a.radius + b.radius;
  // Puts the circle first. It can't swap back, as two circles were dealt with above.
  if (b.radius > 0) return Overlap(b, a);
  if (a.radius > 0) {
    // For a circle well inside a box, too far from the edges for the loop to notice.
    if (Contains(b, a.middle)) return true;
    for (size_t i = 0; i < b.EdgeCount(); ++i) {
      if (DistanceToEdge(a.middle, b.corners[i], b.EdgeEnd(i)) <= a.radius) return true;
    }
    return false;
  }
  for (size_t i = 0; i < a.EdgeCount(); ++i) {
    for (size_t k = 0; k < b.EdgeCount(); ++k) {
      if (Cross(a.corners[i], a.EdgeEnd(i), b.corners[k], b.EdgeEnd(k))) return true;
    }
  }
  // No edge meets another, so one lies wholly inside the other or outside.
  return (!a.corners.empty() && Contains(b, a.corners[0])) ||
         (!b.corners.empty() && Contains(a, b.corners[0]));
}

// All sensors of a world.
class Field {
 public:
  Field() {
    World::Instance().AddStep(Phase::Sensors, [this] { Notice(); });
  }
  void Add(Sensor& sensor) { sensors_.push_back(&sensor); }
  void Remove(Sensor& sensor) {
    std::erase(sensors_, &sensor);
    // Its pairs go as well, so that no pointer to it stays behind and it is noticed anew when
    // enabled again.
    std::erase_if(overlaps_, [&](const Pair& pair) {
      return pair.first == &sensor || pair.second == &sensor;
    });
  }
  const std::vector<Sensor*>& Sensors() const { return sensors_; }

 private:
  using Pair = std::pair<const Sensor*, const Sensor*>;
  struct Present {
    Sensor* sensor;
    Outline outline;
    bool listens;
  };

  // All notices of a step are gathered first, so that a handler can't keep others from hearing.
  void Notice() {
    present_.clear();
    for (Sensor* sensor : sensors_) {
      present_.push_back({sensor, OutlineOf(*sensor), sensor->entered.HasListeners()});
    }
    std::set<Pair> overlaps;
    std::vector<std::pair<Ref<Sensor>, Ref<Sensor>>> begun;
    for (const Present& one : present_) {
      // A sensor without listeners can still be noticed by others. Two that both listen make two
      // pairs, one each way.
      if (!one.listens) continue;
      for (const Present& other : present_) {
        if (one.sensor == other.sensor || !Overlap(one.outline, other.outline)) continue;
        const Pair pair(one.sensor, other.sensor);
        overlaps.insert(pair);
        if (!overlaps_.contains(pair)) begun.emplace_back(one.sensor, other.sensor);
      }
    }
    // Stored before the handlers run: when one disables a sensor, Remove must strike it from these
    // new pairs.
    overlaps_ = std::move(overlaps);
    for (const auto& [one, other] : begun) {
      if (one && other) one->entered(*other);
    }
  }

  std::vector<Sensor*> sensors_;
  std::vector<Present> present_;
  std::set<Pair> overlaps_;  // listener and what it has noticed
};

Field& TheField() {
  return World::Instance().Part<Field>();
}

// Where along a ray of unit length an outline is met first, if at all.
std::optional<float> Meet(const Outline& outline, Vec2 from, Vec2 direction) {
  if (Contains(outline, from)) return 0;
  if (outline.radius > 0) {
    const Vec2 way = outline.middle - from;
    // How far along the ray the middle is passed. With radius 5 and a middle 10 ahead and 3 aside,
    // depth2 is 25 - 9 = 16, and the ray enters at 10 - 4 = 6.
    const float along = Dot(way, direction);
    const float aside2 = Dot(way, way) - along * along;
    const float depth2 = outline.radius * outline.radius - aside2;
    // The start is outside here, so the ray leads away from a circle whose middle is behind it.
    if (along < 0 || depth2 < 0) return std::nullopt;
    return along - std::sqrt(depth2);
  }
  std::optional<float> nearest;
  for (size_t i = 0; i < outline.EdgeCount(); ++i) {
    const Vec2 start = outline.corners[i], edge = outline.EdgeEnd(i) - start;
    // Solves from + direction * distance = start + edge * at. From (0, 0) along (1, 0), an edge
    // from (3, -1) to (3, 3) gives slant 4, distance 12 / 4 = 3 and at 1 / 4. Slant 0 means
    // parallel, with no single point to find.
    const float slant = Cross(direction, edge);
    if (slant == 0) continue;
    const float distance = Cross(start - from, edge) / slant;
    const float at = Cross(start - from, direction) / slant;
    if (distance >= 0 && at >= 0 && at <= 1 && (!nearest || distance < *nearest)) {
      nearest = distance;
    }
  }
  return nearest;
}

}  // namespace

void Sensor::OnEnabled() {
  TheField().Add(*this);
}

void Sensor::OnDisabled() {
  TheField().Remove(*this);
}

UI_BIND(Sensor, shape, offset, radius, size, points, entered)

bool ReadText(std::string_view text, Sensor::Shape& shape) {
  // An unknown text leaves Line in `shape`; only the result tells it from a real one.
  shape = text == "circle" ? Sensor::Shape::Circle
          : text == "box"  ? Sensor::Shape::Box
                           : Sensor::Shape::Line;
  return text == "circle" || text == "box" || text == "line";
}

bool IsAnyAt(Vec2 point, uint32_t layers) {
  const auto& sensors = TheField().Sensors();
  return std::any_of(sensors.begin(), sensors.end(), [&](const Sensor* sensor) {
    return (layers >> sensor->GetObject().Layer() & 1) != 0 && Contains(OutlineOf(*sensor), point);
  });
}

std::vector<Hit> Ray(Vec2 from, Vec2 direction, int layer) {
  std::vector<Hit> hits;
  const float length = direction.Length();
  // Meet needs a unit direction for its distances to be true ones, and one of no length can't be
  // made so.
  if (length == 0) return hits;
  direction = direction / length;
  for (Sensor* sensor : TheField().Sensors()) {
    if (sensor->GetObject().Layer() != layer) continue;
    if (const auto distance = Meet(OutlineOf(*sensor), from, direction)) {
      hits.push_back({sensor, from + direction * *distance, *distance});
    }
  }
  std::sort(hits.begin(), hits.end(),
            [](const Hit& a, const Hit& b) { return a.distance < b.distance; });
  return hits;
}

}  // namespace sense
