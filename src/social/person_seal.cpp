#include "social/person_seal.h"

#include "data/sprites.h"

UI_BIND(PersonSeal, face)

void PersonSeal::Show(int32_t warlord) {
  constexpr int32_t kPeasant = 1;
  ShowPicture(warlord > 0 ? GameAssets::GetHeroAvatar(warlord)
                          : GameAssets::GetSoldierIcon(kPeasant));
}

void PersonSeal::ShowPicture(const draw::Sprite* picture) {
  face->SetShown(picture != nullptr);
  face->SetSprite(picture);
}
