/*
 * Draws one piece of equipment or one seal in full, and the extra strength it gives to a single
 * hero. An owned piece is first turned into EquipFigures, so that it takes the same way through
 * the code as bare figures. ShowOverview sets the marks and the name, ShowStrengths the base
 * strengths, and ShowEffects the lines of gems or seal rows. The last two take a function that
 * makes the text, which is where equipment and seals differ. PerHeroFigures joins a piece with its
 * attributes for PerHeroEquipView.
 */
#include "items/inventory_equip_view.h"

#include "data/rules/equipment.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/effect_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/equipment.h"
#include "tables/heroes.h"

UI_BIND(InventoryEquipView, equipName, objStr, objInt, objAgi, objSoldiers, equipStr, equipInt,
        equipAgi, equipSoldiers, objGems, effectGems, lights)
UI_BIND(AttributeStat, statIcon, statType, statValue)
UI_BIND(PerHeroEquipView, heroName, statEquip, statHero)

using StringHelper::FormatNumberDecimal;

void InventoryEquipView::ShowOverview(const EquipFigures& piece, int32_t owner_hero_id) {
  ShowMarks(piece, owner_hero_id);
  if (equipName) equipName->SetText(UIHelper::EquipmentName(piece.equip_id, piece.quality));
  // ShowEffects may switch this on again for a seal that has rows, so it has to run after the
  // overview.
  if (objGems && piece.IsSeal()) objGems->SetActive(false);
}
void InventoryEquipView::ShowEquipOverview(const models::Equip& equip, int32_t owner_hero_id) {
  ShowOverview(EquipFigures::Of(equip), owner_hero_id);
}
void InventoryEquipView::ShowSealOverview(const models::Equip& seal) {
  ShowOverview(EquipFigures::Of(seal));
}

// `write` gives the text for a base strength.
template <class Write>
void InventoryEquipView::ShowStrengths(const EquipFigures& piece, const Write& write) {
  const tables::EquipInfo& info = tables::EquipInfo::mapInfo.OrUnknown(piece.equip_id);
  const auto show = [&](const Maybe<Object>& line, const Maybe<ui::Label>& value, int32_t base) {
    // A strength with a base of 0 loses its line, and its old text stays unseen below it.
    if (line) line->SetActive(base > 0);
    if (value && base > 0) value->SetText(write(base));
  };
  show(objStr, equipStr, info.Strength);
  show(objInt, equipInt, info.Intelligence);
  show(objAgi, equipAgi, info.Agility);
  if (objSoldiers) objSoldiers->SetActive(false);
}

// Three lines, each there when its source is above 0. `write` fills one and gives its picture.
template <class Write>
void InventoryEquipView::ShowEffects(const std::array<int32_t, 3>& sources, const Write& write) {
  // A view without such lines leaves objGems as the overview set it.
  if (effectGems.Count() == 0) return;
  bool any = false;
  for (int i = 0; i < effectGems.Count(); ++i) {
    const int32_t source = sources[static_cast<size_t>(i) % sources.size()];
    effectGems[i]->SetActive(source > 0);
    if (source <= 0) continue;
    any = true;
    // Hidden labels count too, and their order below the line decides: the first is the name, the
    // second the value. A line with fewer than two is still shown, but gets no text or picture.
    const std::vector<ui::Label*> labels =
        effectGems[i]->GetAllBelow<ui::Label>(Object::Inactive::Include);
    if (labels.size() < 2) continue;
    const GameAssets::Sprite picture = write(i, *labels[0], *labels[1]);
    if (auto* sign = effectGems[i]->GetBelow<ui::Image>()) sign->SetSprite(picture);
  }
  // One source above 0 is enough to show the whole block; with {0, 0, 0} it is hidden.
  if (objGems) objGems->SetActive(any);
}

void InventoryEquipView::ShowEquipment(const EquipFigures& piece, int32_t owner_hero_id,
                                       bool growth) {
  ShowOverview(piece, owner_hero_id);
  const tables::EquipInfo& info = tables::EquipInfo::mapInfo.OrUnknown(piece.equip_id);
  const tables::StarInfo* star = DataHelper::GetEquipStarInfo(info, piece.star);
  const tables::QualityInfo* quality = tables::QualityInfo::mapInfo.Find(piece.quality);
  // Without a star row this is 0, and the growth text reads +0.00.
  const float grows = star ? star->DevPoint : 0;
  ShowStrengths(piece, [&](int32_t base) {
    // The growth doesn't depend on the base: with a DevPoint of 1.5, each strength that is shown
    // reads +1.50.
    if (growth) return text::Format("+{0:0.00}", grows);
    return "+" + FormatNumberDecimal(DataHelper::EquipmentAttribute(base, grows, piece.level,
                                                                    quality ? quality->Bonus : 0));
  });
  ShowEffects(piece.gems, [&](int i, ui::Label& name, ui::Label& value) {
    const int32_t gem = piece.gems[static_cast<size_t>(i)];
    UIHelper::SetGemEffectInfo(gem, name, value);
    return GameAssets::GetGemIcon(gem);
  });
}

void InventoryEquipView::ShowEquipment(const models::Equip& equip, int32_t owner_hero_id,
                                       bool growth) {
  ShowEquipment(EquipFigures::Of(equip), owner_hero_id, growth);
}

void InventoryEquipView::ShowSeal(const EquipFigures& piece, bool kingdom_bonus, bool growth) {
  ShowOverview(piece);
  const tables::EquipInfo& info = tables::EquipInfo::mapInfo.OrUnknown(piece.equip_id);
  const tables::StarInfo* star = DataHelper::GetEquipStarInfo(info, piece.star);
  const tables::SealQualityInfo* quality = tables::SealQualityInfo::mapInfo.Find(piece.quality);
  const float grows = star ? star->DevPoint : 0;
  // Takes the enchantment as an argument, because the text needs the strength twice: once with 0
  // and once with the piece's own level.
  const auto strength = [&](int32_t base, int32_t enchant) {
    const tables::SealEnchantInfo* bonus = tables::SealEnchantInfo::mapInfo.Find(enchant);
    return DataHelper::SealAttribute(base, grows, bonus ? bonus->BonusPercent : 0, piece.level,
                                     quality ? quality->Bonus : 0, kingdom_bonus);
  };
  ShowStrengths(piece, [&](int32_t base) {
    if (growth) return text::Format("+{0:0.00}", grows);
    return UIHelper::HeroStats(strength(base, 0), strength(base, piece.enchant_level));
  });
  const auto& rows = piece.rows;
  // The kind serves as the source, so a row of kind 0 hides its line whatever its value is.
  ShowEffects({rows[0].kind, rows[1].kind, rows[2].kind},
              [&](int i, ui::Label& name, ui::Label& value) {
                const EquipFigures::Row& row = rows[static_cast<size_t>(i)];
                UIHelper::SetExtraEffectInfo(name, value, row.kind, row.value);
                return GameAssets::GetAttributeIcon(row.kind);
              });
}

void InventoryEquipView::ShowSeal(const models::Equip& seal, int32_t ownerKingdomId, bool growth) {
  // The figures are passed on without the owner's kingdom, so the comparison is made here.
  ShowSeal(EquipFigures::Of(seal), seal.SealKingdom() == ownerKingdomId, growth);
}

void InventoryEquipView::Celebrate() {
  if (!lights) return;
  lights->SetShown(true);
  lights->Play("growth");
}

void AttributeStat::ShowStat(int32_t type, int64_t value) {
  statIcon->SetSprite(GameAssets::GetAttributeIcon(type));
  statType->SetText(GameAssets::NameOf<tables::AttibuteInfo>(type) + ":");
  statValue->SetText(FormatNumberDecimal(value));
}

AttributesPtr AttributesOf(const models::Equip& owned) {
  // Looked up by the piece's id. When this gives null, PerHeroFigures keeps both its values at 0.
  const models::Attributes* known = stock::GetEquipAttributes(owned.Id());
  return known ? AttributesPtr(*known) : nullptr;
}

PerHeroFigures PerHeroFigures::Of(const models::Equip& equip, const AttributesPtr& attributes) {
  PerHeroFigures figures{
      .hero_id = equip.PerHeroId(), .level = equip.PerLevel(), .effect_id = equip.PerEffectId()};
  // The hero, level and effect come from the piece itself and are set even without attributes;
  // only the two values need them.
  if (attributes && !attributes->empty()) {
    figures.without_hero = attributes->PerEffectWithoutHero();
    figures.with_hero = attributes->PerEffectWithHero();
  }
  return figures;
}
PerHeroFigures PerHeroFigures::NextOf(const models::Equip& equip, const AttributesPtr& attributes) {
  // No level is set here, so it stays 0.
  PerHeroFigures figures{.hero_id = equip.NextPerHeroId(), .effect_id = equip.NextPerEffectId()};
  if (attributes && !attributes->empty()) {
    figures.without_hero = attributes->NextPerEffectWithoutHero();
    figures.with_hero = attributes->NextPerEffectWithHero();
  }
  return figures;
}

void PerHeroEquipView::Show(const PerHeroFigures& figures, int32_t owner_hero_id) {
  constexpr Color kGrey{0x5A, 0x5A, 0x5A, 0xFF}, kActive{0x20, 0x8D, 0x25, 0xFF};
  statEquip->ShowStat(figures.effect_id, figures.without_hero);
  statHero->ShowStat(figures.effect_id, figures.with_hero);
  const bool active = figures.hero_id == owner_hero_id;
  SetGrey(*statHero->statIcon, !active);
  if (!active) heroName->SetGradient(std::nullopt);
  // The label of the other line is not recoloured here, so it gives back the normal colour after a
  // grey one.
  statHero->statType->SetColor(active ? statEquip->statType->GetColor() : kGrey);
  statHero->statValue->SetColor(active ? kActive : kGrey);
  heroName->SetColor(active ? kActive : kGrey);
  const tables::HeroInfo* hero = tables::HeroInfo::mapInfo.Find(figures.hero_id);
  // An unknown hero gives an empty text rather than a pair of empty brackets.
  heroName->SetText(hero ? text::Format("({0})", GameAssets::GetLocalizeText(hero->Name)) : "");
}
