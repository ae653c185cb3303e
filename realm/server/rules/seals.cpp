/*
 * Handles what a player asks to do with a seal, an Equip whose IsSeal holds. Each handler finds
 * the seal through FindSeal, checks the request with Turn::Require, takes the price or the
 * materials, and then changes the player's own record through the reference it got. All but
 * ChangeKingdom end with Reckon, since level, quality, enchantment and engraved rows feed the
 * attributes that Reckon derives. MergeSeals and Enchant also answer with the outcome.
 */
#include <algorithm>
#include <array>

#include "data/rules/equipment.h"
#include "data/rules/indexes.h"
#include "models/inventory.h"
#include "realm/messages/equipment.h"
#include "realm/models/activity.h"
#include "realm/models/events.h"
#include "realm/models/inventory.h"
#include "realm/models/quests.h"
#include "realm/server/figures.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "realm/server/rules/strengths.h"

// Seals: fed, merged, enchanted, engraved.
namespace realm {
namespace {

// The reference leads to the player's own record, so whatever a handler writes through it is the
// change itself. Hero 0 is what MergeSeals passes for its materials, which it then erases from the
// inventory.
Equip& FindSeal(Player& player, int32_t id, int32_t hero) {
  Equip& seal = Find(player, id, hero);
  Turn::Require(IsSeal(seal), "Đây không phải ấn tín.");
  return seal;
}

// Only a seal of the highest level becomes a better one.
void RequireGrown(const Equip& seal) {
  const int32_t most = HighestLevel(seal);
  Turn::Require(seal.Level >= most, fmt::format("Ấn cần đạt cấp {} trước đã.", most));
}

// BreakThroughExp is a running total that isn't reset on a new level, so the level follows from
// the total alone. If level 2 needs 100 and level 3 needs 300, a level 1 seal with 50 that is fed
// 270 has 320 and rises two levels at once.
void FeedSeal(Turn& turn, const ask::LevelUpSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  const int32_t most = HighestLevel(seal);
  Turn::Require(seal.Level < most, "Đã đến cấp cao nhất.");
  const Figures figures(player, turn.realm.Clock());
  int64_t exp = seal.BreakThroughExp;
  for (const int32_t id : asked.material) {
    const models::Equip* material = figures.model.Inventory().Equips().Find(id);
    Turn::Require(material != nullptr && id != asked.seal_id, "Nguyên liệu không còn.");
    const bool is_seal = RowOf<tables::EquipInfo>(material->EquipId()).Type == 6;
    exp += is_seal ? DataHelper::SealUpgradeLevelMaterialSealExp(*material)
                   : DataHelper::SealUpgradeLevelMaterialEquipExp(*material);
  }
  const auto needed = [](int32_t level) { return RowOf<tables::SealExpTreeInfo>(level).Exp; };
  // Anything above the need of the highest level is lost, but the total never falls below what the
  // seal had. With a need of 1000, a seal at 900 fed 300 stops at 1000, and gold is asked for the
  // 100 gained, not for the 300 fed.
  exp = std::min<int64_t>(exp, std::max(needed(most), seal.BreakThroughExp));
  Pay(player, resource::kGold,
      DataHelper::CostGoldUpgradeSeal(exp - seal.BreakThroughExp, figures.model));
  seal.BreakThroughExp = static_cast<int32_t>(exp);
  while (seal.Level < most && exp >= needed(seal.Level + 1)) ++seal.Level;
  for (const int32_t id : asked.material) player.Inventory->Equips.erase(id);
  Reckon(player);
}

// The request names the quality it expects to reach, which must be exactly one above the present.
// If a request to go from 3 to 4 comes twice, the second finds a seal of quality 4, where only 5
// would fit, and is refused.
void BetterSeal(Turn& turn, const ask::EnhanceSealQuality& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  Turn::Require(seal.Quality < DataHelper::kTopQuality && asked.up_to_quality == seal.Quality + 1,
                "Phẩm chất đã cao nhất.");
  RequireGrown(seal);
  // The price stands in the row of the quality to be reached, not in that of the present one.
  const tables::SealQualityInfo& next = RowOf<tables::SealQualityInfo>(asked.up_to_quality);
  Take(player, &Inventory::Items, 75, next.NeedAnThach);
  Pay(player, resource::kGold, next.NeedGold);
  seal.Quality = asked.up_to_quality;
  Reckon(player);
}

// Three like seals become one: the first keeps its id, level and wearer and gains one quality, the
// other two vanish. No gold is asked.
void MergeSeals(Turn& turn, const ask::FusionSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal, asked.hero);
  Turn::Require(seal.Quality < DataHelper::kTopQuality, "Phẩm chất đã cao nhất.");
  Turn::Require(asked.material.size() == 2, "Cần thêm hai ấn giống hệt để hợp.");
  RequireGrown(seal);
  for (const int32_t id : asked.material) {
    const Equip& other = FindSeal(player, id, 0);
    Turn::Require(id != seal.Id && other.Quality == seal.Quality && other.Level == seal.Level,
                  "Ba ấn phải cùng phẩm chất và cùng cấp.");
  }
  // Erasing waits until both materials have passed the checks, so a refusal of the second can't
  // cost the player the first.
  for (const int32_t id : asked.material) player.Inventory->Equips.erase(id);
  ++seal.Quality;
  Reckon(player);
  turn.Answer(
      FusionSealResponse{.NewSeal = seal, .NewSealId = seal.Id, .NewHeroOwner = asked.hero});
}

// The table row after the present level holds both price and chance, and a missing row means there
// is nothing further to reach. Everything is paid before the roll, so a failed try costs as much
// as a good one.
void Enchant(Turn& turn, const ask::EnchantSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  const tables::SealEnchantInfo* next =
      tables::SealEnchantInfo::mapInfo.Find(seal.SealEnchantLevel + 1);
  Turn::Require(next && asked.up_to_level == next->id, "Đã cường hóa hết mức.");
  // The engravers' fair makes it cheaper and surer, and forgives some failures.
  EventEnhanceSeal& fair = player.Activity->EventEnhanceSeal;
  Take(player, &Inventory::Items, 76,
       fair.Hide ? next->NeedCuongHoaThach : next->NeedCuongHoaThachSaleOff);
  Take(player, &Inventory::Items, 77, asked.use_num_of_bua_binh_an);
  Take(player, &Inventory::Items, 78, asked.use_num_of_tinh_thiet);
  Pay(player, resource::kGold, next->NeedGold);
  // Kept because the level may change below, while both the rule of the safe levels and the answer
  // need the one before the roll.
  const int32_t from = seal.SealEnchantLevel;
  const int32_t bonus = fair.Hide ? 0 : fair.BonusEnhancePercent;
  constexpr int32_t kFineIron = 10;  // percent, for whoever adds it
  // The help is flat: one piece gives the same ten percent as five, though as many are taken as
  // were asked for.
  const int32_t helped = asked.use_num_of_tinh_thiet > 0 ? kFineIron : 0;
  // Luck(100) gives 0 to 99. With a base of 40, a bonus of 15 and the iron's 10, the rolls 0 to 64
  // succeed. A sum of 100 or more can't fail.
  const bool success = turn.Luck(100) < next->SuccessPercent + bonus + helped;
  const auto& safe = DataHelper::sSealSafeLevels;
  if (success) {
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

// Pointers to members let one piece of code serve all three rows. The id pointer also tells a row
// from the others in Engrave.
struct ExtraRow {
  int32_t Equip::* id;
  int32_t Equip::* value;
};
// In the order of extra_id 1 to 3 and of keep_row_1 to keep_row_3; both handlers below index by
// it.
constexpr std::array<ExtraRow, 3> kRows = {{{&Equip::SealExtra1Id, &Equip::SealExtra1Value},
                                            {&Equip::SealExtra2Id, &Equip::SealExtra2Value},
                                            {&Equip::SealExtra3Id, &Equip::SealExtra3Value}}};

// No two rows of a seal are of one kind.
void Engrave(Turn& turn, Equip& seal, const ExtraRow& row) {
  // Kinds run from 3 to 11. They are places in kByNumber in strengths.cpp, so a change here must
  // stay within that table.
  constexpr int32_t kFirst = 3, kKinds = 9;
  const auto is_taken = [&](int32_t id) {
    return std::ranges::any_of(
        kRows, [&](const ExtraRow& other) { return other.id != row.id && seal.*other.id == id; });
  };
  // A taken kind passes the choice on to the next one, round the end: a roll of 8 means kind 11,
  // and if that is taken, (8 + 1) % 9 = 0 gives kind 3. With nine kinds and two other rows the
  // search always ends. The row's own old kind isn't counted as taken and may come again.
  int32_t kind = turn.Luck(kKinds);
  while (is_taken(kFirst + kind)) kind = (kind + 1) % kKinds;
  seal.*row.id = kFirst + kind;
  // From 10 to 69.
  seal.*row.value = 10 + turn.Luck(60);
}

// Row 1 needs quality 3, row 2 needs 4 and row 3 needs 5. An id of 0 marks a row that is still
// closed, which is why kinds can't start at 0.
void OpenRow(Turn& turn, const ask::OpenExtraOfSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  Turn::Require(asked.extra_id >= 1 && asked.extra_id <= 3 && seal.Quality >= 2 + asked.extra_id,
                fmt::format("Dòng này mở khi ấn có phẩm chất bậc {}.", 2 + asked.extra_id));
  const ExtraRow& row = kRows[static_cast<size_t>(asked.extra_id) - 1];
  Turn::Require(seal.*row.id == 0, "Dòng này đã mở.");
  Pay(player, resource::kGold, RowOf<tables::SealExtraRowInfo>(asked.extra_id).NeedGoldToOpen);
  Engrave(turn, seal, row);
  Reckon(player);
}

void ChangeRows(Turn& turn, const ask::ChangeExtraOfSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  PayCash(player, asked.cash);
  const bool kept[] = {asked.keep_row_1, asked.keep_row_2, asked.keep_row_3};
  for (size_t i = 0; i < kRows.size(); ++i) {
    // Closed rows stay closed, for only OpenRow opens them. Rows are engraved one after another,
    // so each new kind differs from the kept rows and from what the others hold at that moment.
    if (seal.*kRows[i].id > 0 && !kept[i]) Engrave(turn, seal, kRows[i]);
  }
  Reckon(player);
}

void ChangeKingdom(Turn& turn, const ask::ChangeKingdomOfSeal& asked) {
  Player& player = turn.player();
  Equip& seal = FindSeal(player, asked.seal_id, asked.hero_id);
  PayCash(player, player.Price->Prices[21]);
  // Goes round 1 to 5: 3 becomes 4, 5 becomes 1, and an unset 0 becomes 1. AttributesOf doesn't
  // read the kingdom, so no Reckon follows.
  seal.SealKingdom = 1 + seal.SealKingdom % 5;
}

const bool kRules =
    Register({FeedSeal, BetterSeal, MergeSeals, Enchant, OpenRow, ChangeRows, ChangeKingdom});

}  // namespace
}  // namespace realm
