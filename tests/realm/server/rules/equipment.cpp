/*
 * Handlers for equipment and seal requests, and the reckoning of what worn pieces give to heroes.
 * A piece lives either in the player's store, keyed by its id, or in one of the slots of a hero
 * listed in kWorn, and Find looks in both. A typical handler finds the piece, checks the request
 * with Turn::Require, takes items or gold, writes the new state and then calls Reckon. Reckon
 * throws away the derived figures and builds them again from the stored state, so handlers change
 * only levels, ids and values and don't adjust hero attributes themselves. The clock stands in for
 * dice wherever a result is random.
 */
#include <algorithm>
#include <array>

#include "data/rules/equipment.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "realm/server/people.h"
#include "realm/server/rules/heroes.h"
#include "tables/equipment.h"
#include "tables/heroes.h"

// Equipment and seals: worn, bettered, refined, used up.
namespace realm {
namespace {

// kGold is the number that Pay and Stock take for gold. kTopQuality bounds equipment and seals
// alike, and is where AddSet starts its search for the lowest quality.
constexpr int32_t kGold = 4, kTopQuality = 5;

// The dereference relies on Require not returning when its condition is false, so callers get a
// valid table row or no result at all. An empty slot has EquipId 0, so callers that may meet one
// test for that first.
const tables::EquipInfo& KindOf(const Equip& equip) {
  const tables::EquipInfo* info = tables::EquipInfo::mapInfo.Find(equip.EquipId);
  Turn::Require(info != nullptr, "Không có trang bị này.");
  return *info;
}

bool IsSeal(const Equip& equip) {
  return KindOf(equip).Type == 6;
}

// For seals the cap follows from quality alone. For other equipment it also depends on the present
// level and on BreakThroughExp, so it can move as the piece changes and must be asked for anew.
int32_t HighestLevel(const Equip& equip) {
  return IsSeal(equip)
             ? DataHelper::SealLevelMax(equip.Quality)
             : DataHelper::EquipmentLevelMax(equip.Level, equip.Quality, equip.BreakThroughExp);
}

// In the store, or on the hero who wears it.
Equip& Find(Player& player, int32_t id, int32_t hero_id) {
  // When the named hero doesn't wear the piece, the search falls through to the store, so a hero
  // id is a hint and not a condition. The result refers to the live piece: writes through it are
  // kept, but it must not be used after that piece is moved or erased.
  if (hero_id > 0) {
    Hero& hero = HeroOf(player, hero_id);
    for (const Worn& worn : kWorn) {
      if ((hero.*worn.piece).Id == id) return hero.*worn.piece;
    }
  }
  const auto equip = player.Inventory.Equips.find(id);
  Turn::Require(equip != player.Inventory.Equips.end(), "Trang bị không còn.");
  return equip->second;
}

// The refined bonus weighs more on the hero it was refined for. With value 5, level 2 and quality
// 3 it is 20 + 6 + 3 = 29 for that hero and 10 + 2 + 3 = 15 for another.
int32_t PerEffect(const Equip& equip, int32_t value, int32_t level, bool with_hero) {
  return (with_hero ? 4 : 2) * value + (with_hero ? 3 : 1) * level + equip.Quality;
}

// By their numbers in the tables.
int32_t Attributes::* const kByNumber[] = {
    &Attributes::Strength,  &Attributes::Agility,      &Attributes::Intelligence,
    &Attributes::Soldiers,  &Attributes::Heal,         &Attributes::NeTranh,
    &Attributes::ChinhXac,  &Attributes::DefChienPhap, &Attributes::DefMuuLuoc,
    &Attributes::ChienPhap, &Attributes::MuuLuoc,      &Attributes::GiapChien};

// Sockets hold 0 when empty and a negative number when not drilled, so an id without a table row
// is ordinary here and adds nothing.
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

// Works out what one piece gives by itself, whoever wears it. The refined bonus is left as two
// separate figures, with and without its hero, because only Reckon knows the wearer and can pick
// one.
Attributes AttributesOf(const Equip& equip) {
  Attributes given;
  if (equip.EquipId == 0) return given;
  const tables::EquipInfo& info = KindOf(equip);
  const tables::StarInfo* star = DataHelper::GetEquipStarInfo(info, equip.Star);
  // Without a star row the growth is 0, and the formulas below work from the base value, level and
  // quality bonus.
  const float grows = star ? star->DevPoint : 0;
  const auto strength = [&](int32_t base) {
    // A stat that this kind lacks stays at 0, whatever the level, star or quality.
    if (base <= 0) return 0;
    if (info.Type == 6) {
      const auto* enchant = tables::SealEnchantInfo::mapInfo.Find(equip.SealEnchantLevel);
      return DataHelper::SealAttribute(base, grows, enchant ? enchant->BonusPercent : 0,
                                       equip.Level,
                                       tables::SealQualityInfo::mapInfo[equip.Quality].Bonus, true);
    }
    return DataHelper::EquipmentAttribute(base, grows, equip.Level,
                                          tables::QualityInfo::mapInfo[equip.Quality].Bonus);
  };
  given.Strength = strength(info.Strength);
  given.Agility = strength(info.Agility);
  given.Intelligence = strength(info.Intelligence);
  for (const int32_t gem : {equip.Gem1, equip.Gem2, equip.Gem3}) AddGem(given, gem);
  for (const auto& [id, value] : {std::pair(equip.SealExtra1Id, equip.SealExtra1Value),
                                  std::pair(equip.SealExtra2Id, equip.SealExtra2Value),
                                  std::pair(equip.SealExtra3Id, equip.SealExtra3Value)}) {
    // Id 0 marks a row that isn't open, so index 0 of kByNumber can't be reached from a seal row.
    // The upper bound keeps a stored id from reading past the array.
    if (id > 0 && id < std::ssize(kByNumber)) given.*kByNumber[id] += value;
  }
  if (equip.PerHeroId > 0) {
    given.PerEffectWithHero = PerEffect(equip, equip.PerEffectValue, equip.PerLevel, true);
    given.PerEffectWithoutHero = PerEffect(equip, equip.PerEffectValue, equip.PerLevel, false);
  }
  // The waiting result of Refine is figured at the present PerLevel, so it can be compared with
  // the current one. Reckon doesn't add these two figures to the hero.
  if (equip.NextPerHeroId > 0) {
    given.NextPerEffectWithHero = PerEffect(equip, equip.NextPerEffectValue, equip.PerLevel, true);
    given.NextPerEffectWithoutHero =
        PerEffect(equip, equip.NextPerEffectValue, equip.PerLevel, false);
  }
  return given;
}

// Who has all his companions around him, and what it adds.
void StandTogether(Player& player, Hero& hero) {
  // Reckon runs again and again on the same hero, so the list is emptied first or bonds would pile
  // up in it.
  hero.ActiveCompanions.clear();
  for (const DataHelper::Ids& bond : DataHelper::GetHeroCompanionInfo(hero.Id)) {
    // The first number of a bond is its key in CompanionInfo and the rest are hero ids, hence the
    // start at begin() + 1. Owning the companions is enough.
    const bool all = std::all_of(bond.begin() + 1, bond.end(), [&player](int32_t companion) {
      return player.Heroes.Heroes_.contains(companion);
    });
    if (!all) continue;
    hero.ActiveCompanions.push_back(bond.front());
    const bool thinks = tables::HeroInfo::mapInfo[hero.Id].Clazz == 2;
    (thinks ? hero.Attributes.Intelligence : hero.Attributes.Strength) +=
        tables::CompanionInfo::mapInfo[bond.front()].Bonus;
  }
}

// What all six pieces of one set bring together; the poorest of them counts.
void AddSet(Hero& hero) {
  // The helmet names the set that the other pieces are measured against. The first missing or
  // differing piece ends the method, so there is no bonus for part of a set.
  const int32_t set = hero.Helmet.EquipId == 0 ? 0 : KindOf(hero.Helmet).Kind;
  int32_t quality = kTopQuality;
  for (size_t place = 0; place < 6; ++place) {
    const Equip& piece = hero.*kWorn[place].piece;
    if (piece.EquipId == 0 || KindOf(piece).Kind != set) return;
    quality = std::min(quality, piece.Quality);
  }
  // Set and quality share one key. Set 12 with qualities 5, 4, 5, 5, 3, 5 has a lowest quality of
  // 3 and looks up 3012.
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

// Builds the derived figures of the store and of the heroes from scratch. Nothing is carried over
// from the last run, so it may be called after any change and as often as needed without counting
// a bonus twice.
void Reckon(Player& player) {
  player.Inventory.EquipAttributes.clear();
  for (const auto& [id, equip] : player.Inventory.Equips) {
    player.Inventory.EquipAttributes[id] = AttributesOf(equip);
  }
  for (auto& [id, hero] : player.Heroes.Heroes_) {
    // This assignment wipes all earlier bonuses, so it has to come before the companions, pieces,
    // set and title are added. An attribute change made elsewhere and not stored in some source
    // read here is lost at this point.
    hero.Attributes = MakeHero(id, hero.Level, hero.Loyal, hero.RebornCount).Attributes;
    StandTogether(player, hero);
    for (const Worn& worn : kWorn) {
      const Equip& piece = hero.*worn.piece;
      // The piece's own figures are stored beside its slot and also copied for the sums below.
      const Attributes given = hero.*worn.attributes = AttributesOf(piece);
      for (const auto attribute : kByNumber) hero.Attributes.*attribute += given.*attribute;
      if (piece.PerHeroId > 0) {
        // PerEffectId is an index into kByNumber, so that array's order is part of the meaning of
        // stored pieces. Refine draws 0 to 2, which are Strength, Agility and Intelligence.
        hero.Attributes.*kByNumber[piece.PerEffectId] +=
            piece.PerHeroId == id ? given.PerEffectWithHero : given.PerEffectWithoutHero;
      }
    }
    AddSet(hero);
    AddTitle(player, hero);
    // Power reads the finished sums and so comes last. Strength 100, Intelligence 80, Agility 60
    // and 500 soldiers give 2 * 240 + 500 = 980.
    hero.Power =
        2 * (hero.Attributes.Strength + hero.Attributes.Intelligence + hero.Attributes.Agility) +
        hero.Attributes.Soldiers;
  }
}

// --- Wearing ---

void TakeOff(Player& player, Hero& hero, const Worn& worn) {
  // An empty slot has Id 0 and needs no room in the store, so it passes even when the store is
  // full. Attributes are not touched here; the caller must call Reckon afterwards.
  Equip& piece = hero.*worn.piece;
  if (piece.Id == 0) return;
  Turn::Require(
      static_cast<int32_t>(player.Inventory.Equips.size()) < player.Inventory.MaxEquipSize,
      "Kho trang bị đã đầy.");
  player.Inventory.Equips[piece.Id] = piece;
  piece = {};
}

namespace {

void PutOn(Player& player, Hero& hero, int32_t id) {
  const auto found = player.Inventory.Equips.find(id);
  Turn::Require(found != player.Inventory.Equips.end(), "Trang bị không còn.");
  // The piece is copied because erasing it ends the life of what found points to. Erasing before
  // TakeOff also frees one place, so a swap works with a full store: 100 of 100 becomes 99, and
  // the old piece brings it back to 100.
  const Equip piece = found->second;
  player.Inventory.Equips.erase(found);
  // The Type of a piece is its index in kWorn, so the order of kWorn must match the types in the
  // table. Type 6, the seal, goes to the seventh slot.
  const Worn& worn = kWorn[static_cast<size_t>(KindOf(piece).Type)];
  TakeOff(player, hero, worn);
  hero.*worn.piece = piece;
}

void Wear(Turn& turn, const ask::UseEquipment& asked) {
  Player& player = turn.player();
  Hero& hero = HeroOf(player, asked.hero_id);
  if (asked.is_remove) {
    for (const Worn& worn : kWorn) {
      // If the hero doesn't wear the piece, nothing is moved. An id of 0 matches only empty slots,
      // which TakeOff passes over.
      if ((hero.*worn.piece).Id == asked.equip_id) TakeOff(player, hero, worn);
    }
  } else {
    PutOn(player, hero, asked.equip_id);
  }
  Reckon(player);
}

void WearAll(Turn& turn, const ask::FastPutOnEquip& asked) {
  Player& player = turn.player();
  // When two ids in the list share a type, the later one sends the earlier back to the store. One
  // Reckon after the loop serves them all.
  for (const int32_t id : asked.equips) PutOn(player, HeroOf(player, asked.hero), id);
  Reckon(player);
}

void TakeAllOff(Turn& turn, const ask::TakeOffAllEquip& asked) {
  Player& player = turn.player();
  Hero& hero = HeroOf(player, asked.hero_id);
  // Only the slots of types 0 to 5 are emptied, so a seal stays on the hero.
  for (size_t slot = 0; slot < 6; ++slot) TakeOff(player, hero, kWorn[slot]);
  Reckon(player);
}

// --- Bettering equipment ---

void Level(Turn& turn, const ask::LevelUpItem& asked) {
  Player& player = turn.player();
  Equip& equip = Find(player, asked.equip_id, asked.hero_id);
  Turn::Require(asked.up_to_level > equip.Level && asked.up_to_level <= HighestLevel(equip),
                "Đã đến cấp cao nhất.");
  const Figures figures(player, turn.realm.Clock());
  // The cost covers the whole span from the present level to the asked one, so it has to be worked
  // out before Level is overwritten.
  Pay(player, kGold,
      DataHelper::CostGoldUpgradeEquipment(
          DataHelper::GoldUpgradeLevelEquipment(equip.Level, asked.up_to_level), figures.model));
  equip.Level = asked.up_to_level;
  Reckon(player);
}

void Quality(Turn& turn, const ask::EnhanceItemQuality& asked) {
  Player& player = turn.player();
  Equip& equip = Find(player, asked.equip_id, asked.hero_id);
  // Quality rises one step at a time, and only once the piece has reached the level limit of its
  // present quality. The price stands on the row of the quality being reached.
  Turn::Require(asked.up_to_quality == equip.Quality + 1 && equip.Quality < kTopQuality &&
                    equip.Level >= tables::QualityInfo::mapInfo[equip.Quality].MaxLevel,
                "Chưa nâng phẩm chất được.");
  const tables::QualityInfo& next = tables::QualityInfo::mapInfo[asked.up_to_quality];
  Take(player.Inventory.Items, next.NeedItemId, next.NeedItemQuantity);
  equip.Quality = asked.up_to_quality;
  Reckon(player);
}

void Star(Turn& turn, const ask::PromoteItem& asked) {
  Player& player = turn.player();
  Equip& equip = Find(player, asked.equip_id, asked.hero_id);
  Turn::Require(asked.up_to_star == equip.Star + 1 && equip.Star < 5, "Đã đủ năm sao.");
  const tables::StarInfo* next = DataHelper::GetEquipStarInfo(KindOf(equip), asked.up_to_star);
  // Item 6 is also what BreakDown gives back as HacThach. If the table has no row for the next
  // star, the step takes none.
  Take(player.Inventory.Items, 6, next ? next->NeedHacThach : 0);
  equip.Star = asked.up_to_star;
  Reckon(player);
}

// One number holds the whole state of a socket: negative is not drilled, 0 is drilled and empty,
// and above 0 is the id of the gem. The reference lets Drill and Place write straight into the
// piece.
int32_t& Socket(Equip& equip, int32_t id) {
  Turn::Require(id >= 1 && id <= 3, "Không có ổ này.");
  return id == 1 ? equip.Gem1 : id == 2 ? equip.Gem2 : equip.Gem3;
}

void Drill(Turn& turn, const ask::UnlockItemSocket& asked) {
  Player& player = turn.player();
  int32_t& socket = Socket(Find(player, asked.equip_id, asked.hero_id), asked.socket_id);
  Turn::Require(socket < 0, "Ổ này đã đục rồi.");
  Take(player.Inventory.Items, 7, tables::GemSocketInfo::mapInfo[asked.socket_id].NeedDui);
  // An empty socket adds no attributes, so no Reckon is needed.
  socket = 0;
}

void Place(Turn& turn, const ask::PlaceGemOnItem& asked) {
  Player& player = turn.player();
  int32_t& socket = Socket(Find(player, asked.equip_id, asked.hero_id), asked.socket_id);
  Turn::Require(socket >= 0, "Ổ này chưa đục.");
  std::map<int32_t, int32_t>& gems = player.Inventory.Gems;
  // The old gem goes back before the new one is counted. Putting gem 12 over gem 12 with none in
  // stock therefore works: the count goes 0, 1, 0. A gem_id of 0 or less only empties the socket.
  if (socket > 0) ++gems[socket];
  socket = 0;
  if (asked.gem_id <= 0) return;
  Turn::Require(gems[asked.gem_id] > 0, "Không còn viên ngọc này.");
  --gems[asked.gem_id];
  socket = asked.gem_id;
}

void BreakLimit(Turn& turn, const ask::BreakThrough& asked) {
  Player& player = turn.player();
  Equip& equip = Find(player, asked.equip_id, asked.hero);
  // Breaking through is for pieces of level 50 or more whose cap is still below 60. The exp gained
  // goes into BreakThroughExp, which HighestLevel reads, and that is how the cap can rise.
  Turn::Require(equip.Level >= 50 && HighestLevel(equip) < 60, "Chưa đột phá được.");
  const Figures figures(player, turn.realm.Clock());
  for (const int32_t id : asked.material) {
    // Materials are looked up among stored pieces only, so what a hero wears can't be used up. The
    // piece itself is refused as its own material.
    const models::Equip* material = figures.model.Inventory().Equips().Find(id);
    Turn::Require(material != nullptr && id != asked.equip_id, "Nguyên liệu không còn.");
    equip.BreakThroughExp += DataHelper::EquipLimitBreakMaterialExp(*material);
  }
  for (const int32_t id : asked.material) player.Inventory.Equips.erase(id);
  Reckon(player);
}

void BreakDown(Turn& turn, const ask::BreakDownItem& asked) {
  Player& player = turn.player();
  const Figures figures(player, turn.realm.Clock());
  std::map<int32_t, int32_t>& items = player.Inventory.Items;
  for (const int32_t id : asked.equip_id) {
    const models::Equip* equip = figures.model.Inventory().Equips().Find(id);
    Turn::Require(DataHelper::EquipmentCanBreak(equip), "Trang bị này không tháo được.");
    // An id listed twice is still found in the figures, which were built before the loop, but the
    // second erase returns 0 and the request is refused. The gift is then read from the figures
    // and not from the erased entry.
    Turn::Require(player.Inventory.Equips.erase(id) == 1, "Trang bị không còn.");
    const DataHelper::BreakGift gift = DataHelper::EquipmentBreakGift(*equip);
    *Stock(player, kGold) += gift.Gold;
    const std::pair<int32_t, int32_t> parts[] = {
        {6, gift.HacThach}, {2, gift.LucThiet}, {3, gift.HoangThiet}, {4, gift.XichThiet},
        {5, gift.TuThiet},  {66, gift.TinhSa},  {67, gift.DacCheNgan}};
    for (const auto& [item, count] : parts) {
      // The test keeps entries with a count of 0 out of the item map.
      if (count > 0) items[item] += count;
    }
  }
  Reckon(player);
}

// --- Refining towards a hero ---

void Refine(Turn& turn, const ask::DacChe& asked) {
  Player& player = turn.player();
  Equip& equip = Find(player, asked.equip_id, asked.hero_id);
  // A result that is still waiting must be settled first, or the new one would overwrite it.
  Turn::Require(equip.PerCanNext == 0, "Hãy chọn kết quả lần trước đã.");
  if (asked.need_tinh_sa > 0) {
    Take(player.Inventory.Items, 67, asked.need_tinh_sa);
  } else {
    Take(player.Inventory.Items, 68, 1);
  }
  PayCash(player, asked.cash);
  // One draw from 0 to 9 decides everything. Below 8 succeeds unless success is guaranteed, and
  // the same number picks hero, effect and value: 7 with five heroes gives the hero at index 2,
  // effect 1 and value 8. Payment has been made by now, so a failure costs the same.
  const auto chance = static_cast<int32_t>(turn.realm.Clock() % 10);
  const bool success = asked.op_4_is_100_success || chance < 8;
  turn.Answer(DacCheResponse{success});
  if (!success) return;
  const auto& heroes = player.Heroes.Heroes_;
  auto any = heroes.begin();
  std::advance(any, chance % static_cast<int32_t>(heroes.size()));
  equip.NextPerHeroId = asked.op_1_is_keep_hero           ? equip.PerHeroId
                        : asked.op_1_specific_hero_id > 0 ? asked.op_1_specific_hero_id
                                                          : any->first;
  const bool keep_type = asked.op_2_is_keep_eff_type_only || asked.op_2_is_keep_eff_value_and_value;
  equip.NextPerEffectId = keep_type ? equip.PerEffectId : chance % 3;
  equip.NextPerEffectValue =
      asked.op_2_is_keep_eff_value_and_value ? equip.PerEffectValue : 1 + chance;
  // The result only waits in the Next fields; the current bonus stays in force until Settle.
  equip.PerCanNext = 1;
  Reckon(player);
}

void Settle(Turn& turn, const ask::DacCheConfirm& asked) {
  Equip& equip = Find(turn.player(), asked.equip_id, asked.hero_id);
  Turn::Require(equip.PerCanNext > 0, "Không có gì để chọn.");
  if (asked.apply_new) {
    // PerLevel is not replaced, so levels earned on the old effect carry over to the new one.
    equip.PerHeroId = equip.NextPerHeroId;
    equip.PerEffectId = equip.NextPerEffectId;
    equip.PerEffectValue = equip.NextPerEffectValue;
  }
  // Kept or refused, the waiting result is cleared. PerCanNext at 0 opens the way for the next
  // Refine.
  equip.NextPerHeroId = equip.NextPerEffectId = equip.NextPerEffectValue = equip.PerCanNext = 0;
  Reckon(turn.player());
}

// Both replies carry the same two field names, so one template fills either. It looks one level
// ahead of the piece it is given.
template <class Reply>
Reply NextValues(const Equip& equip) {
  return {
      .PerEffectWithHero = PerEffect(equip, equip.PerEffectValue, equip.PerLevel + 1, true),
      .PerEffectWithoutHero = PerEffect(equip, equip.PerEffectValue, equip.PerLevel + 1, false)};
}

void ReviewRefined(Turn& turn, const ask::DacCheLevelUpReview& asked) {
  turn.Answer(
      NextValues<DacCheLevelUpReviewResponse>(Find(turn.player(), asked.equip_id, asked.hero_id)));
}

void LevelRefined(Turn& turn, const ask::DacCheLevelUp& asked) {
  Player& player = turn.player();
  Equip& equip = Find(player, asked.equip_id, asked.hero_id);
  Turn::Require(equip.PerHeroId > 0 && equip.PerLevel < 10, "Đặc chế đã đến cấp cao nhất.");
  Take(player.Inventory.Items, 66, tables::DacCheLevelInfo::mapInfo[equip.PerLevel + 1].NeedTinhSa);
  ++equip.PerLevel;
  Reckon(player);
  // The level has already gone up, so the reply describes the one after it: going from 3 to 4
  // answers with the figures for 5.
  turn.Answer(NextValues<DacCheLevelUpResponse>(equip));
}

// --- Seals ---

Equip& FindSeal(Player& player, int32_t id, int32_t hero) {
  Equip& seal = Find(player, id, hero);
  Turn::Require(IsSeal(seal), "Đây không phải ấn tín.");
  return seal;
}

void FeedSeal(Turn& turn, const ask::LevelUpSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  const int32_t most = HighestLevel(seal);
  Turn::Require(seal.Level < most, "Đã đến cấp cao nhất.");
  const Figures figures(player, turn.realm.Clock());
  // For a seal, BreakThroughExp holds the exp gathered in total, not what was gathered since the
  // last level. The sum runs in 64 bits so that many materials can't overflow it.
  int64_t exp = seal.BreakThroughExp;
  for (const int32_t id : asked.material) {
    const models::Equip* material = figures.model.Inventory().Equips().Find(id);
    Turn::Require(material != nullptr && id != asked.seal_id, "Nguyên liệu không còn.");
    const bool is_seal = tables::EquipInfo::mapInfo[material->EquipId()].Type == 6;
    exp += is_seal ? DataHelper::SealUpgradeLevelMaterialSealExp(*material)
                   : DataHelper::SealUpgradeLevelMaterialEquipExp(*material);
  }
  const auto needed = [](int32_t level) { return tables::SealExpTreeInfo::mapInfo[level].Exp; };
  // Exp beyond what the highest level needs is dropped and not charged. With 900 gathered, 400
  // added and 1200 needed, it stops at 1200 and gold is due for 300. The max keeps a seal that
  // already holds more from losing exp or giving a negative cost. The capped value fits 32 bits
  // again.
  exp = std::min<int64_t>(exp, std::max(needed(most), seal.BreakThroughExp));
  Pay(player, kGold, DataHelper::CostGoldUpgradeSeal(exp - seal.BreakThroughExp, figures.model));
  seal.BreakThroughExp = static_cast<int32_t>(exp);
  while (seal.Level < most && exp >= needed(seal.Level + 1)) ++seal.Level;
  for (const int32_t id : asked.material) player.Inventory.Equips.erase(id);
  Reckon(player);
}

void BetterSeal(Turn& turn, const ask::EnhanceSealQuality& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  // The seal must stand at the level cap of its present quality before it can go up one step.
  Turn::Require(seal.Quality < kTopQuality && asked.up_to_quality == seal.Quality + 1 &&
                    seal.Level >= HighestLevel(seal),
                "Chưa nâng phẩm chất được.");
  const tables::SealQualityInfo& next = tables::SealQualityInfo::mapInfo[asked.up_to_quality];
  Take(player.Inventory.Items, 75, next.NeedAnThach);
  Pay(player, kGold, next.NeedGold);
  seal.Quality = asked.up_to_quality;
  Reckon(player);
}

void MergeSeals(Turn& turn, const ask::FusionSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal, asked.hero);
  Turn::Require(
      seal.Quality < kTopQuality && asked.material.size() == 2 && seal.Level >= HighestLevel(seal),
      "Chưa hợp ấn được.");
  for (const int32_t id : asked.material) {
    // Hero 0 makes the search skip worn pieces, so both materials must come from the store. The
    // main seal may be worn; it keeps its id and place and gains one quality.
    const Equip& other = FindSeal(player, id, 0);
    Turn::Require(id != seal.Id && other.Quality == seal.Quality && other.Level == seal.Level,
                  "Ba ấn phải giống nhau.");
  }
  for (const int32_t id : asked.material) player.Inventory.Equips.erase(id);
  ++seal.Quality;
  Reckon(player);
  turn.Answer(
      FusionSealResponse{.NewSeal = seal, .NewSealId = seal.Id, .NewHeroOwner = asked.hero});
}

void Enchant(Turn& turn, const ask::EnchantSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  const tables::SealEnchantInfo* next =
      tables::SealEnchantInfo::mapInfo.Find(seal.SealEnchantLevel + 1);
  // No row for the next level means the seal is at its highest. The asked level must be that next
  // one, so a repeated request for a level already gained is refused.
  Turn::Require(next && asked.up_to_level == next->id, "Đã cường hóa hết mức.");
  // The engravers' fair makes it cheaper and surer, and forgives some failures.
  EventEnhanceSeal& fair = player.Activity.EventEnhanceSeal;
  Take(player.Inventory.Items, 76,
       fair.Hide ? next->NeedCuongHoaThach : next->NeedCuongHoaThachSaleOff);
  Take(player.Inventory.Items, 77, asked.use_num_of_bua_binh_an);
  Take(player.Inventory.Items, 78, asked.use_num_of_tinh_thiet);
  Pay(player, kGold, next->NeedGold);
  const int32_t from = seal.SealEnchantLevel;
  const int32_t bonus = fair.Hide ? 0 : fair.BonusEnhancePercent;
  // With 30 percent and a fair bonus of 10, remainders 0 to 39 succeed. Items and gold are already
  // spent, whatever the outcome.
  const bool success = turn.realm.Clock() % 100 < next->SuccessPercent + bonus;
  const auto& safe = DataHelper::sSealSafeLevels;
  if (success) {
    // A failure costs nothing more at a safe level or when at least one bua_binh_an was used.
    // Otherwise an open fair with free failures left gives up one of those, and only after that
    // does the seal drop a level.
    ++seal.SealEnchantLevel;
  } else if (std::ranges::find(safe, from) == safe.end() && asked.use_num_of_bua_binh_an == 0) {
    if (!fair.Hide && fair.FreeFailedCount > 0) {
      --fair.FreeFailedCount;
    } else {
      --seal.SealEnchantLevel;
    }
  }
  Reckon(player);
  turn.Answer(EnchantSealResponse{success, from, seal.SealEnchantLevel});
}

struct ExtraRow {
  int32_t Equip::* id;
  int32_t Equip::* value;
};
// Rows stand in the order of extra_id 1 to 3, so the index is extra_id - 1.
constexpr std::array<ExtraRow, 3> kRows = {{{&Equip::SealExtra1Id, &Equip::SealExtra1Value},
                                            {&Equip::SealExtra2Id, &Equip::SealExtra2Value},
                                            {&Equip::SealExtra3Id, &Equip::SealExtra3Value}}};

// No two rows of a seal are of one kind.
void Engrave(Equip& seal, const ExtraRow& row, int64_t luck) {
  // Kinds run from 3 to 11, the entries of kByNumber after Strength, Agility and Intelligence. A
  // change in that array's order or length must be matched here.
  constexpr int32_t kFirst = 3, kKinds = 9;
  const auto is_taken = [&](int32_t id) {
    return std::ranges::any_of(
        kRows, [&](const ExtraRow& other) { return other.id != row.id && seal.*other.id == id; });
  };
  // A taken kind moves on to the next, wrapping around. The other two rows can block at most two
  // of nine kinds, so the loop ends. The row's own old kind may be drawn again.
  auto kind = static_cast<int32_t>(luck % kKinds);
  while (is_taken(kFirst + kind)) kind = (kind + 1) % kKinds;
  seal.*row.id = kFirst + kind;
  // Values run from 10 to 69. Luck 100 gives kind 3 + 1 = 4 and value 10 + 700 % 60 = 50.
  seal.*row.value = 10 + static_cast<int32_t>(luck * 7 % 60);
}

void OpenRow(Turn& turn, const ask::OpenExtraOfSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  // Row 1 opens at quality 3, row 2 at 4 and row 3 at 5.
  Turn::Require(asked.extra_id >= 1 && asked.extra_id <= 3 && seal.Quality >= 2 + asked.extra_id,
                "Phẩm chất chưa đủ.");
  const ExtraRow& row = kRows[static_cast<size_t>(asked.extra_id) - 1];
  Turn::Require(seal.*row.id == 0, "Dòng này đã mở.");
  Pay(player, kGold, tables::SealExtraRowInfo::mapInfo[asked.extra_id].NeedGoldToOpen);
  Engrave(seal, row, turn.realm.Clock());
  Reckon(player);
}

void ChangeRows(Turn& turn, const ask::ChangeExtraOfSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  PayCash(player, asked.cash);
  const bool kept[] = {asked.keep_row_1, asked.keep_row_2, asked.keep_row_3};
  for (size_t i = 0; i < kRows.size(); ++i) {
    if (seal.*kRows[i].id > 0 && !kept[i]) {
      // The shift by 5 gives each row its own luck at the same clock reading. Rows are redrawn in
      // turn, so an earlier one also avoids the old kind of a later one that is about to change.
      Engrave(seal, kRows[i], turn.realm.Clock() + static_cast<int64_t>(i) * 5);
    }
  }
  Reckon(player);
}

void ChangeKingdom(Turn& turn, const ask::ChangeKingdomOfSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  PayCash(player, player.Price.Prices[21]);
  // Steps through 1 to 5 and from 5 back to 1; a seal at 0 goes to 1. AttributesOf doesn't read
  // the kingdom, so there is nothing to reckon.
  seal.SealKingdom = 1 + seal.SealKingdom % 5;
}

// Initialising this constant is what registers the handlers, so a new one has to be added to the
// list to be reached.
const bool kRules =
    Register({Wear,     WearAll,    TakeAllOff, Level,   Quality, Star,          Drill,
              Place,    BreakLimit, BreakDown,  Refine,  Settle,  ReviewRefined, LevelRefined,
              FeedSeal, BetterSeal, MergeSeals, Enchant, OpenRow, ChangeRows,    ChangeKingdom});

// Also what somebody was given by other rules.
const bool kPassing =
    RegisterPassing([](Realm&, Person& person, int64_t) { Reckon(person.player); });

}  // namespace
}  // namespace realm
