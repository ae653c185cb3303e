/*
 * Works out how dark the field is and colours things by it. FindLight gathers the field's light,
 * the night and the fires from the active scenes; the other methods read these three, so it must
 * run before them in each frame. Lit dims a colour by the field's light alone, and LitAt gives
 * part of the daylight back to who is spared or stands near a fire.
 */
#include <algorithm>

#include "battle/screens/battle_picture.h"
#include "battle/screens/scene_course.h"

// The light on a battle: storm and night lie on everything, and fires shine in them.
using namespace battle;
using namespace battle::course;

void BattlePicture::Darken(Color to, float strength) {
  const auto darken = [strength](uint8_t& light, uint8_t part) {
    // At strength 0.5 a part of 55 takes a light of 255 down to 155. Several scenes multiply, and
    // white changes nothing.
    light = static_cast<uint8_t>(light * (1 - strength * static_cast<float>(255 - part) / 255));
  };
  darken(light_.r, to.r);
  darken(light_.g, to.g);
  darken(light_.b, to.b);
}

// Night and storm lie on everything.
void BattlePicture::FindLight() {
  constexpr float kFalls = 0.3f, kLifts = 0.5f;
  light_ = {};
  night_ = {0, 0, 0, 0};
  fires_.clear();
  for (const BattleEffectObject& effect : battle_->Effects().All()) {
    if (!effect.active || effect.EffectId != BattleEffectObject::EFF_SCENE) continue;
    const Scene& scene = SceneOf(effect.TacticsId);
    // A scene in the fog darkens the field only as far as its place is seen.
    const float strength = Lasts(effect.time, 0, Ends(effect), kFalls, kLifts) * Seen(effect.at);
    Darken(scene.field, strength);
    const Color night = Faded(scene.night, strength * static_cast<float>(scene.night.a) / 255);
    // Fires are gathered only from scenes that bring a night.
    if (night.a == 0) continue;
    // Nights do not add up: the deepest one counts.
    if (night.a > night_.a) night_ = night;
    if (!effect.works) continue;  // nothing caught fire
    for (const SceneThings& things : scene.things) {
      for (int i = 0; things.shines && i < things.count; ++i) {
        fires_.push_back({PlaceOf(effect, things.where, i, things.count),
                          StayOf(effect, things, i).There(effect.time)});
      }
    }
  }
}

// Deepest in the sky: the land keeps some moonlight, and around its fires a warm one.
void BattlePicture::DrawNight(draw::Canvas& canvas, const Affine2& view) {
  constexpr float kLow = 0.6f;
  if (night_.a == 0) return;
  const CloseUp& seen = battle_->GetView();
  const float half = seen.Height() / 2;
  night_sky_.Clear();
  night_sky_.AddSolid({left_, seen.Middle().y - half, right_ - left_, 2 * half}, night_);
  for (const size_t below : {0, 3}) {
    // Two corners get 0.6 of the night's alpha, so 200 becomes 120 there and the sheet shades from
    // one to the other.
    night_sky_.vertices[below].color = Faded(night_, kLow * static_cast<float>(night_.a) / 255);
  }
  canvas.Draw(night_sky_, view);
}

// On the grass around each fire.
void BattlePicture::CollectFirelight() {
  constexpr float kWide = 0.85f;
  constexpr Color kGlow{255, 146, 58, 170};
  const Sprites& pool = Pictures("soil");
  if (pool.empty()) return;
  for (const Fire& fire : fires_) {
    // The smaller pool lies within the larger and makes the middle brighter.
    for (const float part : {1.0f, 0.6f}) {
      const float size = kWide * part * fire.strength;
      // Twice kBeneath sorts it before what lies at kBeneath itself, and `shines` keeps the night
      // from dimming it.
      items_.push_back({2 * kBeneath, pool.front(), fire.at, {size, size}, 0, kGlow, true});
    }
  }
}

float BattlePicture::Firelight(Vec2 at) const {
  constexpr float kReaches = 3, kDeeper = 1.6f;
  float light = 0;
  for (const Fire& fire : fires_) {
    const Vec2 way = at - fire.at;
    // Falls evenly from 1 at the fire to 0 at 3 units sideways, or 1.875 up and down, since depth
    // counts 1.6 times.
    const float near = 1 - Vec2{way.x, way.y * kDeeper}.Length() / kReaches;
    // The strongest fire counts, not the sum. Beyond all of them the light stays 0, as the
    // negative values lose.
    light = std::max(light, near * fire.strength);
  }
  return light;
}

// Who is spared stays in the light of day, and who is near a fire in its own.
Color BattlePicture::LitAt(Vec2 at, Color color, float spared, float reached) const {
  constexpr float kBright = 1.5f;
  constexpr Color kWarm{255, 226, 186};
  // With full strength and `reached` at 1, whoever is within one unit of a fire is fully lit.
  const float fire = reached * std::min(Firelight(at) * kBright, 1.0f);
  const float part = std::max(spared, fire);
  const auto mix = [part, fire](uint8_t dark, uint8_t light, uint8_t warm) {
    // Daylight tinted by the fire: a blue of 200 comes to about 146 in full firelight. Spared
    // without a fire, the colour moves toward its own daylight value.
    const float lit = static_cast<float>(light) * (1 - fire * static_cast<float>(255 - warm) / 255);
    return static_cast<uint8_t>(static_cast<float>(dark) + (lit - static_cast<float>(dark)) * part);
  };
  const Color lit = Lit(color);
  return {mix(lit.r, color.r, kWarm.r), mix(lit.g, color.g, kWarm.g), mix(lit.b, color.b, kWarm.b),
          color.a};
}

Color BattlePicture::Lit(Color color) const {
  const auto lit = [](uint8_t own, uint8_t light) {
    // The product is an int, so 255 * 255 does not overflow before the division.
    return static_cast<uint8_t>(own * light / 255);
  };
  return {lit(color.r, light_.r), lit(color.g, light_.g), lit(color.b, light_.b), color.a};
}
