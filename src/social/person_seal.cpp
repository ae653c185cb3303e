#include "social/person_seal.h"

#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "platform/core/object.h"

UI_BIND(PersonSeal, face)

namespace {

// Somebody of whom only the name is known wears the same common face wherever he is named.
const draw::Sprite* CommonFace(const std::string& name) {
  constexpr int kWomen[] = {1, 4}, kMen[] = {0, 2, 3, 5, 6, 7};
  uint32_t sum = 0;
  for (const char letter : name) sum = sum * 131 + static_cast<uint8_t>(letter);
  sum >>= 7;
  return draw::FindSprite(fmt::format("Townsfolk/{}", DataHelper::IsWomansName(name)
                                                          ? kWomen[sum % std::size(kWomen)]
                                                          : kMen[sum % std::size(kMen)]));
}

}  // namespace

void PersonSeal::Show(int32_t warlord, const std::string& name) {
  ShowPicture(warlord > 0 ? GameAssets::GetHeroAvatar(warlord) : CommonFace(name));
}

void PersonSeal::ShowPicture(const draw::Sprite* picture) {
  face->SetSprite(picture);
}
