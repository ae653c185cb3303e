#include "framework/kit/painting.h"

#include "data/sprites.h"
#include "platform/core/object.h"
#include "platform/ui/image.h"
#include "platform/view/bind.h"

UI_BIND(Painting, picture)

void Painting::OnCreated() {
  GetObject().Get<ui::RawImage>()->SetTexture(GameAssets::GetPainting(picture));
}
