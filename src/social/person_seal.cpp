#include "social/person_seal.h"

#include "data/sprites.h"
#include "platform/text/unicode.h"

UI_BIND(PersonSeal, face, initial)

void PersonSeal::Show(int32_t warlord, const std::string& name) {
  ShowPicture(warlord > 0 ? GameAssets::GetHeroAvatar(warlord) : nullptr);
  size_t end = 0;
  if (!name.empty()) text::Next(name, end);
  initial->SetText(warlord > 0 ? "" : text::Upper(name.substr(0, end)));
}

void PersonSeal::ShowPicture(const draw::Sprite* picture) {
  face->SetShown(picture != nullptr);
  face->SetSprite(picture);
  initial->SetText("");
}
