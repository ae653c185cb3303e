/*
 * Moves equipment between the store and the heroes, and raises, refines or dismantles it for a
 * price. A piece lies either in Inventory->Equips or in one slot of a hero, and PutOn and TakeOff
 * move it between the two. Find gives the bettering handlers a reference to the piece wherever it
 * lies, so that they change it in place. Changes of level, quality, star or refinement end with
 * Reckon. Refining takes two requests: Refine lays a new result beside the present one, and Settle
 * must take or drop it before Refine will run again.
 */
#include "realm/server/rules/equipment.h"

#include "data/rules/equipment.h"
#include "models/inventory.h"
#include "realm/messages/equipment.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "realm/server/figures.h"
#include "realm/server/people.h"
#include "realm/server/rules/strengths.h"

// Equipment: worn, bettered, refined, used up.
namespace realm {

// An unknown EquipId is refused here, so callers get a valid row and need no null test.
const tables::EquipInfo& KindOf(const Equip& equip) {
  const tables::EquipInfo* info = tables::EquipInfo::mapInfo.Find(equip.EquipId);
  Turn::Require(info != nullptr, "Không có trang bị này.");
  return *info;
}

bool IsSeal(const Equip& equip) {
  return KindOf(equip).Type == 6;
}

// A seal's limit hangs on quality alone. For other pieces BreakThroughExp counts too, which is how
// BreakLimit raises it.
int32_t HighestLevel(const Equip& equip) {
  return IsSeal(equip)
             ? DataHelper::SealLevelMax(equip.Quality)
             : DataHelper::EquipmentLevelMax(equip.Level, equip.Quality, equip.BreakThroughExp);
}

// With a hero_id above 0 the hero's slots are searched first, and a miss falls through to the
// store. The reference holds only while the piece stays where it is.
Equip& Find(Player& player, int32_t id, int32_t hero_id) {
  if (hero_id > 0) {
    Hero& hero = HeroOf(player, hero_id);
    for (const Worn& worn : kWorn) {
      if ((hero.*worn.piece).Id == id) return hero.*worn.piece;
    }
  }
  const auto equip = player.Inventory->Equips.find(id);
  Turn::Require(equip != player.Inventory->Equips.end(), "Trang bị không còn.");
  return equip->second;
}

// With value 5, level 2 and quality 3, the right hero gets 4*5 + 3*2 + 3 = 29, and another gets
// 2*5 + 1*2 + 3 = 15.
int32_t PerEffect(const Equip& equip, int32_t value, int32_t level, bool with_hero) {
  return (with_hero ? 4 : 2) * value + (with_hero ? 3 : 1) * level + equip.Quality;
}

// --- Wearing ---

void TakeOff(Player& player, Hero& hero, const Worn& worn) {
  Equip& piece = hero.*worn.piece;
  // An Id of 0 marks an empty slot, so callers may take off a slot without looking first.
  if (piece.Id == 0) return;
  Turn::Require(
      static_cast<int32_t>(player.Inventory->Equips.size()) < player.Inventory->MaxEquipSize,
      "Kho trang bị đã đầy. Ngài mở rộng kho, hoặc bán bớt món cũ.");
  // piece refers to the slot itself, so it must be copied into the store before the slot is
  // cleared.
  player.Inventory->Equips[piece.Id] = piece;
  piece = {};
}

namespace {

void PutOn(Player& player, Hero& hero, int32_t id) {
  const auto found = player.Inventory->Equips.find(id);
  Turn::Require(found != player.Inventory->Equips.end(), "Trang bị không còn.");
  // The piece is copied because erasing destroys the stored one. Erasing before TakeOff also makes
  // room for the old piece: in a full store of 50, one leaves, 49 remain, and the swap still fits.
  const Equip piece = found->second;
  player.Inventory->Equips.erase(found);
  const Worn& worn = kWorn[static_cast<size_t>(KindOf(piece).Type)];
  TakeOff(player, hero, worn);
  hero.*worn.piece = piece;
}

void Wear(Turn& turn, const ask::UseEquipment& asked) {
  Player& player = turn.player();
  Hero& hero = HeroOf(player, asked.hero_id);
  if (asked.is_remove) {
    for (const Worn& worn : kWorn) {
      if ((hero.*worn.piece).Id == asked.equip_id) TakeOff(player, hero, worn);
    }
  } else {
    PutOn(player, hero, asked.equip_id);
  }
  Reckon(player);
}

void WearAll(Turn& turn, const ask::FastPutOnEquip& asked) {
  Player& player = turn.player();
  // If two listed pieces share a type, the later one stays on and the earlier returns to the
  // store.
  for (const int32_t id : asked.equips) PutOn(player, HeroOf(player, asked.hero), id);
  Reckon(player);
}

void TakeAllOff(Turn& turn, const ask::TakeOffAllEquip& asked) {
  Player& player = turn.player();
  Hero& hero = HeroOf(player, asked.hero_id);
  // Slots 0 to 5 only. PutOn uses the type as the slot number, so the seal, type 6, stays on.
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
  // The price covers the whole span from the present level to the one asked for, as several levels
  // may be gained at once.
  Pay(player, resource::kGold,
      DataHelper::CostGoldUpgradeEquipment(
          DataHelper::GoldUpgradeLevelEquipment(equip.Level, asked.up_to_level), figures.model));
  equip.Level = asked.up_to_level;
  Reckon(player);
}

void Quality(Turn& turn, const ask::EnhanceItemQuality& asked) {
  Player& player = turn.player();
  Equip& equip = Find(player, asked.equip_id, asked.hero_id);
  // The level needed comes from the row of the present quality, while the price below comes from
  // the row of the next one.
  const int32_t needed = RowOf<tables::QualityInfo>(equip.Quality).MaxLevel;
  Turn::Require(asked.up_to_quality == equip.Quality + 1 && equip.Quality < DataHelper::kTopQuality,
                "Phẩm chất đã cao nhất.");
  Turn::Require(equip.Level >= needed,
                fmt::format("Trang bị cần đạt cấp {} rồi mới nâng phẩm chất được.", needed));
  const tables::QualityInfo& next = RowOf<tables::QualityInfo>(asked.up_to_quality);
  Take(player, &Inventory::Items, next.NeedItemId, next.NeedItemQuantity);
  equip.Quality = asked.up_to_quality;
  Reckon(player);
}

void Star(Turn& turn, const ask::PromoteItem& asked) {
  Player& player = turn.player();
  Equip& equip = Find(player, asked.equip_id, asked.hero_id);
  Turn::Require(asked.up_to_star == equip.Star + 1 && equip.Star < 5, "Đã đủ năm sao.");
  const tables::StarInfo* next = DataHelper::GetEquipStarInfo(KindOf(equip), asked.up_to_star);
  Take(player, &Inventory::Items, 6, next ? next->NeedHacThach : 0);
  equip.Star = asked.up_to_star;
  Reckon(player);
}

// A socket holds three states in one number: below 0 it is not drilled, 0 is drilled but empty,
// and above 0 is the id of the gem in it. Drill and Place rely on this.
int32_t& Socket(Equip& equip, int32_t id) {
  Turn::Require(id >= 1 && id <= 3, "Không có ổ này.");
  return id == 1 ? equip.Gem1 : id == 2 ? equip.Gem2 : equip.Gem3;
}

void Drill(Turn& turn, const ask::UnlockItemSocket& asked) {
  Player& player = turn.player();
  int32_t& socket = Socket(Find(player, asked.equip_id, asked.hero_id), asked.socket_id);
  Turn::Require(socket < 0, "Ổ này đã đục rồi.");
  Take(player, &Inventory::Items, 7, RowOf<tables::GemSocketInfo>(asked.socket_id).NeedDui);
  socket = 0;
}

void Place(Turn& turn, const ask::PlaceGemOnItem& asked) {
  Player& player = turn.player();
  int32_t& socket = Socket(Find(player, asked.equip_id, asked.hero_id), asked.socket_id);
  Turn::Require(socket >= 0, "Ổ này chưa đục. Ngài đục ổ rồi mới khảm được ngọc.");
  std::map<int32_t, int32_t>& gems = player.Inventory->Gems;
  // The old gem goes back before the new one is looked for, so the same gem can be set again even
  // when the bag held none. A gem_id of 0 or less just empties the socket.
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
  Turn::Require(equip.Level >= 50, "Trang bị cần đạt cấp 50 rồi mới đột phá được.");
  Turn::Require(HighestLevel(equip) < 60, "Trang bị này đã đột phá hết mức.");
  const Figures figures(player, turn.realm.Clock());
  for (const int32_t id : asked.material) {
    const models::Equip* material = figures.model.Inventory().Equips().Find(id);
    // The piece may not serve as its own material, or the loop below would erase the very piece
    // being raised.
    Turn::Require(material != nullptr && id != asked.equip_id, "Nguyên liệu không còn.");
    equip.BreakThroughExp += DataHelper::EquipLimitBreakMaterialExp(*material);
  }
  for (const int32_t id : asked.material) player.Inventory->Equips.erase(id);
  Reckon(player);
}

void BreakDown(Turn& turn, const ask::BreakDownItem& asked) {
  Player& player = turn.player();
  const Figures figures(player, turn.realm.Clock());
  std::map<int32_t, int32_t>& items = player.Inventory->Items;
  for (const int32_t id : asked.equip_id) {
    const models::Equip* equip = figures.model.Inventory().Equips().Find(id);
    Turn::Require(DataHelper::EquipmentCanBreak(equip), "Trang bị này không tháo được.");
    // erase returns how many entries it removed, so an id listed twice is refused instead of being
    // paid for twice.
    Turn::Require(player.Inventory->Equips.erase(id) == 1, "Trang bị không còn.");
    for (const auto& [item, count] : DataHelper::EquipmentBreakGift(*equip).Parts()) {
      // Among the parts, item 0 stands for gold and goes to the resources, not to the items.
      if (item == 0) {
        player.Game->Resource.Gold += count;
      } else if (count > 0) {
        items[item] += static_cast<int32_t>(count);
      }
    }
  }
  Reckon(player);
}

// --- Refining towards a hero ---

void Refine(Turn& turn, const ask::DacChe& asked) {
  Player& player = turn.player();
  Equip& equip = Find(player, asked.equip_id, asked.hero_id);
  // PerCanNext is 1 while a result waits for Settle; a second try would overwrite it.
  Turn::Require(equip.PerCanNext == 0, "Hãy chọn kết quả lần trước đã.");
  const auto& heroes = player.Heroes->Heroes_;
  const bool for_anybody = !asked.op_1_is_keep_hero && asked.op_1_specific_hero_id <= 0;
  // Drawing a hero at random needs at least one, since std::next must not step past the end of an
  // empty map.
  Turn::Require(!for_anybody || !heroes.empty(), "Ngài chưa có tướng nào để rèn cho vừa tay.");
  if (asked.need_tinh_sa > 0) {
    Take(player, &Inventory::Items, 67, asked.need_tinh_sa);
  } else {
    Take(player, &Inventory::Items, 68, 1);
  }
  PayCash(player, asked.cash);
  // The price is already paid, so a failed try costs it and leaves the piece as it was. Of the ten
  // values 0 to 9, the eight from 0 to 7 succeed.
  const bool success = asked.op_4_is_100_success || turn.Luck(10) < 8;
  turn.Answer(DacCheResponse{success});
  if (!success) return;
  equip.NextPerHeroId = for_anybody ? std::next(heroes.begin(), turn.Luck(heroes.size()))->first
                        : asked.op_1_is_keep_hero ? equip.PerHeroId
                                                  : asked.op_1_specific_hero_id;
  // Keeping the value keeps the type as well, so a kept value is never joined to a newly drawn
  // effect.
  const bool keep_type = asked.op_2_is_keep_eff_type_only || asked.op_2_is_keep_eff_value_and_value;
  equip.NextPerEffectId = keep_type ? equip.PerEffectId : turn.Luck(3);
  equip.NextPerEffectValue =
      asked.op_2_is_keep_eff_value_and_value ? equip.PerEffectValue : 1 + turn.Luck(10);
  equip.PerCanNext = 1;
  Reckon(player);
}

void Settle(Turn& turn, const ask::DacCheConfirm& asked) {
  Equip& equip = Find(turn.player(), asked.equip_id, asked.hero_id);
  Turn::Require(equip.PerCanNext > 0, "Không có gì để chọn.");
  if (asked.apply_new) {
    equip.PerHeroId = equip.NextPerHeroId;
    equip.PerEffectId = equip.NextPerEffectId;
    equip.PerEffectValue = equip.NextPerEffectValue;
  }
  // The waiting result is wiped whether it was taken or not, which lets Refine run again. PerLevel
  // is untouched, so refined levels carry over to the new result.
  equip.NextPerHeroId = equip.NextPerEffectId = equip.NextPerEffectValue = equip.PerCanNext = 0;
  Reckon(turn.player());
}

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
  // Only a piece already refined for a hero has a PerHeroId above 0. The price is read from the
  // row of the level about to be reached.
  Turn::Require(equip.PerHeroId > 0 && equip.PerLevel < 10, "Đặc chế đã đến cấp cao nhất.");
  Take(player, &Inventory::Items, 66,
       RowOf<tables::DacCheLevelInfo>(equip.PerLevel + 1).NeedTinhSa);
  ++equip.PerLevel;
  Reckon(player);
  // PerLevel has already risen, so the reply looks one level further: after going from 3 to 4 it
  // shows the effects of level 5.
  turn.Answer(NextValues<DacCheLevelUpResponse>(equip));
}

const bool kRules = Register({Wear, WearAll, TakeAllOff, Level, Quality, Star, Drill, Place,
                              BreakLimit, BreakDown, Refine, Settle, ReviewRefined, LevelRefined});

}  // namespace
}  // namespace realm
