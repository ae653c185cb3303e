/*
 * Derives all attributes and the power of heroes from what is stored about pieces and heroes.
 * Reckon is the way in: it values each piece in the inventory through AttributesOf, then builds
 * each hero from his bare figures, companions, worn pieces, set and title. Nothing is carried over
 * from the last reckoning, so it can run after any change and as often as one likes. Handlers call
 * it at once, and a registered passing job repeats it.
 */
#include <algorithm>

#include "data/rules/equipment.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "realm/models/battle.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "realm/server/rules/heroes.h"
#include "realm/server/rules/strengths.h"
#include "tables/heroes.h"
#include "tables/rules.h"

// What pieces give, and what heroes are with them.
namespace realm {
namespace {

// By their numbers in the tables.
int32_t Attributes::* const kByNumber[] = {
    &Attributes::Strength,  &Attributes::Agility,      &Attributes::Intelligence,
    &Attributes::Soldiers,  &Attributes::Heal,         &Attributes::NeTranh,
    &Attributes::ChinhXac,  &Attributes::DefChienPhap, &Attributes::DefMuuLuoc,
    &Attributes::ChienPhap, &Attributes::MuuLuoc,      &Attributes::GiapChien};

// An id without a row in the table adds nothing.
void AddGem(Attributes& given, int32_t id) {
  const tables::GemInfo* gem = tables::GemInfo::mapInfo.Find(id);
  if (gem == nullptr) return;
  given.GiapChien += gem->GiapChien;
  given.Heal += gem->Heal;
  given.ChienPhap += gem->ChienPhap;
  given.MuuLuoc += gem->MuuLuoc;
  given.NeTranh += gem->NeTranh;
  given.ChinhXac += gem->ChinhXac;
  given.DefChienPhap += gem->DefChienPhap;
  given.DefMuuLuoc += gem->DefMuuLuoc;
}

// Looks at the piece alone, not at who wears it. An EquipId of 0 is an empty place and gives
// nothing.
Attributes AttributesOf(const Equip& equip) {
  Attributes given;
  if (equip.EquipId == 0) return given;
  const tables::EquipInfo& info = KindOf(equip);
  const tables::StarInfo* star = DataHelper::GetEquipStarInfo(info, equip.Star);
  const float grows = star ? star->DevPoint : 0;
  const auto strength = [&](int32_t base) {
    // A kind that lacks an attribute in its table doesn't gain it through level, star or quality.
    if (base <= 0) return 0;
    // Seals have their own formula and quality table, and their enchantment adds percent. A level
    // without a row in SealEnchantInfo adds 0.
    if (info.Type == 6) {
      const auto* enchant = tables::SealEnchantInfo::mapInfo.Find(equip.SealEnchantLevel);
      return DataHelper::SealAttribute(base, grows, enchant ? enchant->BonusPercent : 0,
                                       equip.Level,
                                       RowOf<tables::SealQualityInfo>(equip.Quality).Bonus, true);
    }
    return DataHelper::EquipmentAttribute(base, grows, equip.Level,
                                          RowOf<tables::QualityInfo>(equip.Quality).Bonus);
  };
  given.Strength = strength(info.Strength);
  given.Agility = strength(info.Agility);
  given.Intelligence = strength(info.Intelligence);
  for (const int32_t gem : {equip.Gem1, equip.Gem2, equip.Gem3}) AddGem(given, gem);
  for (const auto& [id, value] : {std::pair(equip.SealExtra1Id, equip.SealExtra1Value),
                                  std::pair(equip.SealExtra2Id, equip.SealExtra2Value),
                                  std::pair(equip.SealExtra3Id, equip.SealExtra3Value)}) {
    // Id 0 is a closed row. Others are places in kByNumber, so a row with id 3 and value 25 adds
    // 25 Soldiers, on top of what gems gave.
    if (id > 0 && id < std::ssize(kByNumber)) given.*kByNumber[id] += value;
  }
  // The wearer isn't known here, so both values are worked out and Reckon picks one.
  if (equip.PerHeroId > 0) {
    given.PerEffectWithHero = PerEffect(equip, equip.PerEffectValue, equip.PerLevel, true);
    given.PerEffectWithoutHero = PerEffect(equip, equip.PerEffectValue, equip.PerLevel, false);
  }
  // Only shown beside the present effect; Reckon doesn't add it to a hero.
  if (equip.NextPerHeroId > 0) {
    given.NextPerEffectWithHero = PerEffect(equip, equip.NextPerEffectValue, equip.PerLevel, true);
    given.NextPerEffectWithoutHero =
        PerEffect(equip, equip.NextPerEffectValue, equip.PerLevel, false);
  }
  return given;
}

// Who has all his companions around him, and what it adds.
void StandTogether(Player& player, Hero& hero) {
  hero.ActiveCompanions.clear();
  for (const DataHelper::Ids& bond : DataHelper::GetHeroCompanionInfo(hero.Id)) {
    // The first number of a bond is its own id, the rest are the heroes it needs: {12, 3, 7} is
    // bond 12 and holds when the player has both 3 and 7. Owning them is enough.
    const bool all = std::all_of(bond.begin() + 1, bond.end(), [&player](int32_t companion) {
      return player.Heroes->Heroes_.contains(companion);
    });
    if (!all) continue;
    hero.ActiveCompanions.push_back(bond.front());
    const bool thinks = RowOf<tables::HeroInfo>(hero.Id).Clazz == 2;
    (thinks ? hero.Attributes.Intelligence : hero.Attributes.Strength) +=
        RowOf<tables::CompanionInfo>(bond.front()).Bonus;
  }
}

// What all six pieces of one set bring together; the poorest of them counts.
void AddSet(Hero& hero) {
  // The helmet names the set. A place that is empty or holds another kind ends the matter without
  // any bonus.
  const int32_t set = hero.Helmet.EquipId == 0 ? 0 : KindOf(hero.Helmet).Kind;
  int32_t quality = DataHelper::kTopQuality;
  for (size_t place = 0; place < 6; ++place) {
    const Equip& piece = hero.*kWorn[place].piece;
    if (piece.EquipId == 0 || KindOf(piece).Kind != set) return;
    quality = std::min(quality, piece.Quality);
  }
  // Set and quality share one key: set 7 with a poorest piece of quality 4 looks up 4007.
  const tables::SetEquipInfo* bonus = tables::SetEquipInfo::mapInfo.Find(set + quality * 1000);
  if (bonus == nullptr) return;
  hero.Attributes.MuuLuoc += bonus->MuuLuoc;
  hero.Attributes.DefMuuLuoc += bonus->KhangMuuLuoc;
  hero.Attributes.ChienPhap += bonus->ChienPhap;
  hero.Attributes.DefChienPhap += bonus->KhangChienPhap;
  hero.Attributes.NeTranh += bonus->NeTranh;
  hero.Attributes.ChinhXac += bonus->ChinhXac;
  hero.Attributes.GiapChien += bonus->GiapChien;
  hero.Attributes.Heal += bonus->SinhLuc;
}

}  // namespace

void Reckon(Player& player) {
  // Cleared first, so that pieces sold, merged or fed away leave nothing behind.
  player.Inventory->EquipAttributes.clear();
  for (const auto& [id, equip] : player.Inventory->Equips) {
    player.Inventory->EquipAttributes[id] = AttributesOf(equip);
  }
  for (auto& [id, hero] : player.Heroes->Heroes_) {
    LearnAbilities(hero);
    // Starts again from the bare hero. Everything below adds to these figures, and without this
    // line each reckoning would pile on top of the last.
    hero.Attributes = MakeHero(id, hero.Level, hero.Loyal, hero.RebornCount).Attributes;
    StandTogether(player, hero);
    for (const Worn& worn : kWorn) {
      const Equip& piece = hero.*worn.piece;
      const Attributes given = hero.*worn.attributes = AttributesOf(piece);
      // The personal effect isn't among the numbered attributes, so it has to be added on its own
      // below.
      for (const auto attribute : kByNumber) hero.Attributes.*attribute += given.*attribute;
      // PerEffectId 0 is a real place, Strength, hence the test for 0 or more. cmp_less compares
      // the signed id with the unsigned size without converting it.
      if (piece.PerHeroId > 0 && piece.PerEffectId >= 0 &&
          std::cmp_less(piece.PerEffectId, std::size(kByNumber))) {
        hero.Attributes.*kByNumber[piece.PerEffectId] +=
            piece.PerHeroId == id ? given.PerEffectWithHero : given.PerEffectWithoutHero;
      }
    }
    AddSet(hero);
    AddTitle(player, hero);
    // Last, because it is drawn from the finished attributes; anything added later would be
    // missing from it.
    hero.Power = PowerOf(hero.Attributes);
  }
}

namespace {

// Also what somebody was given by other rules.
const bool kPassing =
    RegisterPassing([](Realm&, Person& person, int64_t) { Reckon(person.player); });

}  // namespace
}  // namespace realm
