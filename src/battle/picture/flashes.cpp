/*
 * Turns the battle's active flashes into sprites for the scenery, choosing for each the picture
 * that fits its age. Load has to run first, as a kind without pictures is passed over.
 */
#include "battle/picture/flashes.h"

#include <algorithm>
#include <cmath>

namespace battle {

void FlashesPicture::Load() {
  // In the order of the kinds in Flash, which index this list; the first two share their pictures.
  constexpr std::array<const char*, Flash::kKinds> kNames = {
      "scene-clash",   "scene-clash",  "effect-spark",     "effect-dust",
      "scene-boulder", "scene-impact", "scene-fire-flies", "scene-fire"};
  for (size_t kind = 0; kind < kNames.size(); ++kind) pictures_[kind] = FindSeries(kNames[kind]);
}

void FlashesPicture::Collect() {
  constexpr float kBurnsDown = 0.35f, kPicturesASecond = 12, kBefore = 0.05f;
  for (const Flash& flash : scenery_.Battle().Effects().Flashes()) {
    const Series& series = pictures_[flash.kind];
    if (!flash.active || series.empty()) continue;
    const bool flies = flash.kind == Flash::Boulder || flash.kind == Flash::Firebrand;
    const bool burns = flash.kind == Flash::Fire;
    const auto count = static_cast<float>(series.size());
    // What flies or burns repeats at 12 pictures a second: with 6 of them, 0.75 seconds give 1.5,
    // so part is 0.5 and picture 3 shows. The others play once over their duration, and 0.999
    // keeps the index below the count.
    const float part = flies || burns ? std::fmod(flash.time * kPicturesASecond / count, 1.0f)
                                      : std::min(flash.time / flash.duration, 0.999f);
    // In its last 0.35 seconds a fire loses height but not width.
    const float burnt = burns ? std::min((flash.duration - flash.time) / kBurnsDown, 1.0f) : 1;
    const Vec2 at = flash.Place();
    const float seen = scenery_.Seen(at);
    if (seen <= 0 || (flash.kind == Flash::Dust && strategies_.IsUnderWater(at))) continue;
    scenery_.Put({flies ? Depth(Depth::Flying) : Depth(at.y - kBefore),
                  series[static_cast<size_t>(part * count)],
                  at,
                  {flash.mirrored ? -flash.scale : flash.scale, flash.scale * burnt},
                  flash.turn,
                  Faded({}, flash.alpha * seen),
                  burns});
  }
}

}  // namespace battle
