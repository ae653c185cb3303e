/*
 * Copies a piece's numbers out of its model into plain figures, and draws the common marks from
 * those figures alone, so a piece that the player does not own can be drawn the same way. Seals
 * and other equipment share the widgets: whether the piece is a seal decides its border, its
 * highest level and which marks are hidden. Views derive from the component and call the drawing
 * with the hero who holds the piece.
 */
#include "items/equip_marks.h"

#include "data/rules/equipment.h"
#include "data/sprites.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/equipment.h"

namespace {

constexpr int32_t kSeal = 6;

// Lets a template leave the mark out: a missing object is passed over.
void SetActive(const Maybe<Object>& object, bool active) {
  if (object) object->SetActive(active);
}

}  // namespace

UI_BIND(EquipMarks, hints, closeUp, equipBorder, equipIcon, equipLevel, sealLevel, sealEnchantLevel,
        equipStars, objHintLevelUp, objHintSealLevelUp, equipGems, objPerEquip,
        objPerEquipHeroActive)

EquipFigures EquipFigures::Of(const models::Equip& equip) {
  // For anything but a seal, the enchantment and the engraved rows keep their zeros.
  EquipFigures figures{.equip_id = equip.EquipId(),
                       .quality = equip.Quality(),
                       .level = equip.Level(),
                       .star = equip.Star(),
                       .gems = {equip.Gem1(), equip.Gem2(), equip.Gem3()},
                       .limit_break_exp = equip.BreakThroughExp(),
                       .per_hero_id = equip.PerHeroId()};
  if (!figures.IsSeal()) return figures;  // which may come without a seal's numbers
  figures.enchant_level = equip.SealEnchantLevel();
  figures.rows = {{{equip.SealExtra1Id(), equip.SealExtra1Value()},
                   {equip.SealExtra2Id(), equip.SealExtra2Value()},
                   {equip.SealExtra3Id(), equip.SealExtra3Value()}}};
  return figures;
}

// An id that the table does not know counts as ordinary equipment.
bool EquipFigures::IsSeal() const {
  const tables::EquipInfo* info = tables::EquipInfo::mapInfo.Find(equip_id);
  return info != nullptr && info->Type == kSeal;
}

void EquipMarks::ShowMarks(const EquipFigures& piece, int32_t owner_hero_id) {
  const bool seal = piece.IsSeal();
  equipIcon->SetSprite(closeUp ? GameAssets::GetEquipView(piece.equip_id)
                               : GameAssets::GetEquipIcon(piece.equip_id));
  equipBorder->SetSprite(seal ? GameAssets::GetSealBorder(piece.quality)
                              : GameAssets::GetEquipBorder(piece.quality));

  // A view without a place for a seal's level or hint takes the equipment's.
  const bool own_level = seal && sealLevel;
  // Just one of the two level labels is seen at a time when the template has both.
  equipLevel->SetShown(!own_level);
  if (sealLevel) sealLevel->SetShown(own_level);
  (own_level ? *sealLevel : *equipLevel).SetText(text::WriteNumber(int64_t{piece.level}));
  // A seal's limit follows from its quality alone; that of equipment also from its level and its
  // breakthrough experience.
  const int32_t most =
      seal ? DataHelper::SealLevelMax(piece.quality)
           : DataHelper::EquipmentLevelMax(piece.level, piece.quality, piece.limit_break_exp);
  const bool own_hint = seal && objHintSealLevelUp;
  // The hints exclude each other, and both go at the limit: level 29 of 30 shows one, level 30
  // none.
  SetActive(objHintLevelUp, hints && !own_hint && piece.level < most);
  SetActive(objHintSealLevelUp, hints && own_hint && piece.level < most);

  const int32_t stars = seal ? 0 : piece.star;
  // The stars share a parent, which is hidden as a whole when there are none. With 3 stars,
  // indices 0 to 2 are lit.
  if (equipStars.Count() > 0) equipStars[0]->Parent()->SetActive(stars > 0);
  for (int i = 0; i < equipStars.Count(); ++i) equipStars[i]->SetActive(i < stars);

  for (int i = 0; i < equipGems.Count(); ++i) {
    // The remainder keeps the index within the three gems however many images the template has. A
    // seal takes -1, which hides its sockets.
    const int32_t gem = seal ? -1 : piece.gems[static_cast<size_t>(i) % piece.gems.size()];
    // The parent is the socket and the image is the gem: -1 hides both, 0 shows an empty socket, a
    // higher number shows the gem's icon.
    equipGems[i]->GetObject().Parent()->SetActive(gem >= 0);
    equipGems[i]->SetShown(gem > 0);
    if (gem > 0) equipGems[i]->SetSprite(GameAssets::GetGemIcon(gem));
  }

  if (sealEnchantLevel) {
    const bool enchanted = seal && piece.enchant_level > 0;
    sealEnchantLevel->GetObject().Parent()->SetActive(enchanted);
    if (enchanted) sealEnchantLevel->SetText(text::Format("+{0}", piece.enchant_level));
  }
  const bool made_for = !seal && piece.per_hero_id > 0;
  SetActive(objPerEquip, made_for);
  // Asking first whether it was made for someone keeps a piece with hero id 0 from matching a
  // missing owner, who is 0 too.
  SetActive(objPerEquipHeroActive, made_for && piece.per_hero_id == owner_hero_id);
}
