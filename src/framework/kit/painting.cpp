/*
 * Loads large pictures by name, and for Scenery fits them into the room left on the screen. Fit
 * runs on enabling and in each late frame: it places the view, compares its height with
 * leastHeight, and loads the texture when the view is switched on.
 */
#include "framework/kit/painting.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "data/sprites.h"
#include "platform/core/object.h"

UI_BIND(Painting, picture)
UI_BIND(Scenery, picture, leastHeight, below, view, painting)

void Painting::OnCreated() {
  GetObject().Get<ui::RawImage>()->SetTexture(GameAssets::GetPainting(picture));
}

void Scenery::Show(std::string other) {
  picture = std::move(other);
  // While the view is off the new name is just kept; Fit loads it once there is room.
  if (view->IsActiveSelf()) painting->SetTexture(GameAssets::GetPainting(picture));
}

void Scenery::Fit() {
  // Must come before the height is measured, as it moves the top edge.
  if (below) StandBelow(below->Place());
  const bool room = GetObject().Place().Height() >= leastHeight;
  if (room != view->IsActiveSelf()) {
    view->SetActive(room);
    if (room) painting->SetTexture(GameAssets::GetPainting(picture));
  }
  if (room) ShowMiddle();
}

void Scenery::StandBelow(const Transform& page) {
  Transform& place = GetObject().Place();
  constexpr float kGap = 16;
  const float top = page.OffsetMin().y - kGap - GetObject().Parent()->Place().Height();
  if (std::abs(place.OffsetMax().y - top) < 0.01F) return;
  place.SetOffsets(place.OffsetMin(), {place.OffsetMax().x, top});
}

void Scenery::ShowMiddle() {
  constexpr float kGround = 0.2F;  // of what is left out
  const Vec2 place = painting->GetObject().Place().Size();
  const draw::TexturePtr& texture = painting->GetTexture();
  if (!texture || place.x <= 0 || place.y <= 0) return;
  // Place's shape over picture's shape. A 400x100 place and a 200x100 texture give 2, so the full
  // width and half the height are seen, starting at 0.5 * 0.2 = 0.1.
  const float wider = place.x * static_cast<float>(texture->Height()) /
                      (place.y * static_cast<float>(texture->Width()));
  const Vec2 seen{std::min(1.0F, wider), std::min(1.0F, 1 / wider)};
  painting->SetPart({(1 - seen.x) / 2, (1 - seen.y) * kGround, seen.x, seen.y});
}
