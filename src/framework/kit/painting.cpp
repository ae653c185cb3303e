#include "framework/kit/painting.h"

#include "data/sprites.h"
#include "platform/core/object.h"

UI_BIND(Painting, picture)
UI_BIND(Scenery, picture, leastHeight, view, painting)

void Painting::OnCreated() {
  GetObject().Get<ui::RawImage>()->SetTexture(GameAssets::GetPainting(picture));
}

void Scenery::Fit() {
  const bool room = GetObject().Place().Height() >= leastHeight;
  if (room == view->IsActiveSelf()) return;
  view->SetActive(room);
  if (room) painting->SetTexture(GameAssets::GetPainting(picture));
}
