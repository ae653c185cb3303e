#include "social/person_seal.h"

#include "data/sprites.h"
#include "platform/core/object.h"
#include "platform/text/unicode.h"

UI_BIND(PersonSeal, face, initial)

void PersonSeal::Show(int32_t warlord, const std::string& name) {
  if (warlord > 0) return ShowPicture(GameAssets::GetHeroAvatar(warlord));
  face->SetShown(false);
  size_t end = 0;
  if (!name.empty()) text::Next(name, end);
  initial->SetText(text::Upper(name.substr(0, end)));
}

void PersonSeal::ShowPicture(const draw::Sprite* picture) {
  face->SetShown(true);
  face->SetSprite(picture);
}
