/*
 * Gathers a frame's things and draws them from back to front. Begin must come first in each frame:
 * it empties the list, resets the light and sets the battle, canvas and view that the drawing
 * uses. Draw sorts what was gathered; DrawAtOnce skips the sorting, so its things lie beneath
 * whatever is drawn later.
 */
#include "battle/picture/scenery.h"

#include <algorithm>
#include <cmath>

namespace battle {

Series FindSeries(std::string_view name) {
  Series series;
  // Numbers must run on from 0, for the first gap ends the series.
  for (int i = 0; const auto* sprite = draw::FindSprite(fmt::format("{}-{}", name, i)); ++i) {
    series.push_back(sprite);
  }
  return series;
}

const draw::Sprite* Turning(const Series& series, float part) {
  // Negative parts wrap too: -0.25 becomes 0.75, the last of four pictures. The series must not be
  // empty.
  const float turned = part - std::floor(part);  // a hair below a whole number, this is 1
  const auto count = static_cast<float>(series.size());
  return turned < 1 ? series[static_cast<size_t>(turned * count)] : series.back();
}

void Scenery::Begin(const BattleController& battle, draw::Canvas& canvas, const Affine2& view,
                    float left, float right) {
  battle_ = &battle;
  canvas_ = &canvas;
  view_ = view;
  left_ = left;
  right_ = right;
  items_.clear();
  light.Begin();
}

void Scenery::DrawAtOnce(const Item& item) const {
  constexpr float kGlimmer = 0.3f;  // of a fire on what is no man
  const draw::Sprite& sprite = *item.sprite;
  const Rect rect{-sprite.pivot.x * sprite.size.x, (sprite.pivot.y - 1) * sprite.size.y,
                  sprite.size.x, sprite.size.y};
  const CloseUp& seen = battle_->GetView();
  const Depth& depth = item.depth;
  // A standing thing sinks with the ground at its depth, not at its own height, so that a man in
  // the air keeps above his place.
  const float ground = depth.layer == Depth::Standing ? depth.y
                       : depth.layer == Depth::Flying ? seen.Near()
                                                      : item.at.y;
  canvas_->Draw(
      sprite, rect,
      view_ * Affine2::Place(item.at - Vec2{0, seen.Sinks(ground)}, item.turn, item.scale * kUnit),
      item.shines ? item.color : light.On(item.at, item.color, 0, kGlimmer));
}

void Scenery::Draw() {
  std::ranges::sort(items_, [](const Item& a, const Item& b) {
    if (a.depth.layer != b.depth.layer) return a.depth.layer < b.depth.layer;
    // Higher on the field is farther away and comes first; x settles ties, lest neighbours
    // flicker.
    return a.depth.y != b.depth.y ? a.depth.y > b.depth.y : a.at.x < b.at.x;
  });
  for (const Item& item : items_) DrawAtOnce(item);
}

}  // namespace battle
