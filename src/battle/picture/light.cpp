/*
 * Gathers the light of one frame and tells what colour it leaves on things. Begin clears the last
 * frame; Darken, FallNight and Burn must then come before On and DrawNight, which read what they
 * gathered. Night is a veil over the picture and doesn't enter into On.
 */
#include "battle/picture/light.h"

#include <algorithm>
#include <cmath>

namespace battle {

Color Faded(Color color, float alpha) {
  color.a = static_cast<uint8_t>(std::lround(std::clamp(alpha, 0.0f, 1.0f) * 255));
  return color;
}

void Light::Begin() {
  land_ = {};
  night_ = {0, 0, 0, 0};
  fires_.clear();
}

void Light::Darken(Color to, float strength) {
  const auto darken = [strength](uint8_t& light, uint8_t part) {
    // Calls multiply, so two storms darken more than one. With part 55 and strength 0.5, 255 falls
    // to about 155.
    light = static_cast<uint8_t>(light * (1 - strength * static_cast<float>(255 - part) / 255));
  };
  darken(land_.r, to.r);
  darken(land_.g, to.g);
  darken(land_.b, to.b);
}

void Light::FallNight(Color night) {
  if (night.a > night_.a) night_ = night;
}

// Deepest in the sky: the land keeps some moonlight, and around its fires a warm one.
void Light::DrawNight(draw::Canvas& canvas, const Affine2& view, const Rect& seen) {
  constexpr float kLow = 0.6f;
  if (!IsNight()) return;
  sky_.Clear();
  sky_.AddSolid(seen, night_);
  for (const size_t below : {0, 3}) {
    sky_.vertices[below].color = Faded(night_, kLow * static_cast<float>(night_.a) / 255);
  }
  canvas.Draw(sky_, view);
}

float Light::Firelight(Vec2 at) const {
  constexpr float kReaches = 3, kDeeper = 1.6f;
  float light = 0;
  for (const Fire& fire : fires_) {
    const Vec2 way = at - fire.at;
    // Light reaches 3 units sideways but 1.875 up and down. Farther off this is negative, and the
    // 0 above wins.
    const float near = 1 - Vec2{way.x, way.y * kDeeper}.Length() / kReaches;
    light = std::max(light, near * fire.strength);
  }
  return light;
}

Color Light::On(Vec2 at, Color color, float spared, float reached) const {
  constexpr float kBright = 1.5f;
  constexpr Color kWarm{255, 226, 186};
  const float fire = reached * std::min(Firelight(at) * kBright, 1.0f);
  const float part = std::max(spared, fire);
  const auto lit = [part, fire](uint8_t own, uint8_t land, uint8_t warm) {
    const auto dark = static_cast<float>(static_cast<uint8_t>(own * land / 255));
    const float light = static_cast<float>(own) * (1 - fire * static_cast<float>(255 - warm) / 255);
    // Own 255 on land 100, half spared and without fire, gives 177.
    return static_cast<uint8_t>(dark + (light - dark) * part);
  };
  return {lit(color.r, land_.r, kWarm.r), lit(color.g, land_.g, kWarm.g),
          lit(color.b, land_.b, kWarm.b), color.a};
}

}  // namespace battle
