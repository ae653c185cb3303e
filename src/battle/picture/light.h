#pragma once

#include <vector>

#include "platform/core/geometry.h"
#include "platform/draw/canvas.h"

namespace battle {

Color Faded(Color color, float alpha);

// The light on a battle: storm and night lie on everything, and fires shine in them.
class Light {
 public:
  void Begin();                           // a frame, in clear daylight
  void Darken(Color to, float strength);  // the whole land
  void FallNight(Color night);            // the darkest of a frame counts
  void Burn(Vec2 at, float strength) { fires_.push_back({at, strength}); }  // a fire at night

  bool IsNight() const { return night_.a > 0; }
  Color OnLand() const { return land_; }
  // The light on a thing. `spared`: so much of the daylight stays. `reached`: so much of the light
  // of fires falls on it.
  Color On(Vec2 at, Color color, float spared, float reached = 1) const;
  void DrawNight(draw::Canvas& canvas, const Affine2& view, const Rect& seen);

  struct Fire {
    Vec2 at;
    float strength;
  };
  const std::vector<Fire>& Fires() const { return fires_; }

 private:
  float Firelight(Vec2 at) const;  // from 0, in the dark, to 1

  Color land_, night_;
  std::vector<Fire> fires_;
  draw::Mesh sky_;
};

}  // namespace battle
