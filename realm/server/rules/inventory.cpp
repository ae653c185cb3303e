/*
 * Carries out what a player does with his stores: throwing things away, buying room, joining gems
 * and using items. Use takes the item first, offers it to Teach, and otherwise picks the effect by
 * the item's UseHandler. Effects on privileges or a hero are applied at once with an empty answer,
 * while rewards are gathered in one Gift, given at the end and shown in the answer.
 */
#include <algorithm>

#include "data/rules/equipment.h"
#include "realm/messages/equipment.h"
#include "realm/messages/inventory.h"
#include "realm/models/activity.h"
#include "realm/models/events.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/armies.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "realm/server/rules/heroes.h"
#include "realm/server/rules/strengths.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/rules.h"

// What lies in the stores: used, joined, thrown away, and more room for it.
namespace realm {
namespace {

// The kinds of store as requests name them. Discard and Extend test for equipment and gems and
// treat any other value as items.
enum Store : int32_t { kItems = 11, kEquipment = 35, kGems = 37 };

void Discard(Turn& turn, const ask::DeleteInventory& asked) {
  Inventory& inventory = *turn.player().Inventory;
  if (asked.type == kEquipment) {
    // Erasing by key returns how many went, so a piece that isn't there is refused. Its attributes
    // lie in a second map under the same id and must go with it.
    Turn::Require(inventory.Equips.erase(asked.id) == 1, "Trang bị không còn.");
    inventory.EquipAttributes.erase(asked.id);
  } else {
    Take(turn.player(), asked.type == kGems ? &Inventory::Gems : &Inventory::Items, asked.id,
         asked.quantity);
  }
}

void Extend(Turn& turn, const ask::ExtendInventory& asked) {
  Player& player = turn.player();
  Inventory& inventory = *player.Inventory;
  // Refers to the one limit that is to grow, so the check, the payment and the growth below serve
  // all three stores.
  int32_t& size = asked.type == kEquipment ? inventory.MaxEquipSize
                  : asked.type == kGems    ? inventory.MaxGemSize
                                           : inventory.MaxItemSize;
  Turn::Require(size < 200, "Kho đã rộng hết cỡ.");
  PayCash(player, player.Price->Prices[7]);
  // Grows by 10 but stops at 200: 195 becomes 200, for the same price.
  size = std::min(200, size + 10);
}

// The place of a gem that is set in a piece.
int32_t& SetGem(Equip& equip, int32_t gem) {
  // Returns the slot itself, so the caller can replace the gem in place. If the same gem is set
  // more than once, the first slot is taken.
  for (int32_t Equip::* place : {&Equip::Gem1, &Equip::Gem2, &Equip::Gem3}) {
    if (equip.*place == gem) return equip.*place;
  }
  throw Refusal{"Trang bị này không khảm viên ngọc ấy."};
}

void JoinGems(Turn& turn, const ask::LevelUpGem& asked) {
  Player& player = turn.player();
  const tables::GemInfo* gem = tables::GemInfo::mapInfo.Find(asked.material_gem_id);
  // Null both for an unknown gem and for one with nothing to grow into, so one check covers the
  // two.
  const tables::GemInfo* next = gem ? tables::GemInfo::mapInfo.Find(gem->UpgradeTo) : nullptr;
  Turn::Require(next != nullptr, "Viên ngọc này đã lớn hết cỡ.");
  Turn::Require(asked.quantity > 0, "Chưa chọn viên nào.");
  // The quantity is widened before multiplying, so the sum in gold is reckoned in 64 bits.
  Pay(player, resource::kGold, int64_t{asked.quantity} * next->NeedGold);
  std::map<int32_t, int32_t>& gems = player.Inventory->Gems;
  if (asked.equip_id == 0) {
    // If the next size needs 3, joining 2 takes 6 from the store and adds 2.
    Take(player, &Inventory::Gems, gem->id, asked.quantity * next->NeedMaterial);
    gems[next->id] += asked.quantity;
  } else {  // one that is set grows where it is, and counts among those that are joined
    // With a need of 3, only 2 come from the store, as the one in the piece is the third. The
    // piece must really hold this gem, or SetGem throws.
    Take(player, &Inventory::Gems, gem->id, next->NeedMaterial - 1);
    SetGem(Find(player, asked.equip_id, asked.hero_id), gem->id) = next->id;
    Reckon(player);
  }
}

// Exp keeps only the progress since the last level, and the row of the next level holds its cost.
// With costs of 100 and 200, 350 points from nothing give two levels and leave 50. The loop also
// ends when there is no further row.
void AddPrivilegePoints(Vip& vip, int32_t points) {
  vip.Exp += points;
  const auto next = [&vip] { return tables::VipInfo::mapInfo.Find(vip.Level + 1); };
  for (const auto* level = next(); level && vip.Exp >= level->Exp; level = next()) {
    vip.Exp -= level->Exp;
    ++vip.Level;
  }
}

// They begin at once: also the gift of the day.
void AddPrivilegeDays(Player& player, int32_t days, int64_t now) {
  constexpr int32_t kDay = 86400, kDailyGift = 4;
  int32_t& end = player.Game->Vip.ExpireAt;
  // Days are added to the end if it is still ahead, otherwise to now, so time left is kept and
  // time long past isn't filled up.
  end = std::max(end, static_cast<int32_t>(now)) + days * kDay;
  const auto gift = player.Activity->Events.find(kDailyGift);
  if (gift == player.Activity->Events.end()) return;
  int32_t& today = gift->second[EventVip::KEY_TODAY_STATUS];
  // Raises a status of 0 to 1 but leaves a higher one, so buying more days doesn't set it back.
  today = std::max(today, 1);
}

void Use(Turn& turn, const ask::UseItem& asked) {
  Player& player = turn.player();
  const tables::ItemInfo* item = tables::ItemInfo::mapInfo.Find(asked.item_id);
  Turn::Require(item != nullptr && item->Usable > 0, "Vật phẩm này không dùng ở đây.");
  Take(player, &Inventory::Items, asked.item_id, asked.quantity);
  // Books and tallies end here; only items that teach nothing reach the switch.
  if (Teach(player, *item, asked.option)) return turn.Answer(UseItemResponse{});
  const tables::Ints& params = item->Params;
  const int32_t chosen = asked.option.empty() ? 0 : asked.option[0];
  Gift gift;
  gift.Title = "Phần thưởng";
  // Every reward is multiplied by the number of items used, so the cases below give counts for a
  // single one.
  const auto give = [&](int32_t kind, int32_t id, int32_t count) {
    const int32_t reward[] = {kind, id, count * asked.quantity};
    Fill(gift, reward);
  };
  switch (item->UseHandler) {
    case 1:
      AddPrivilegePoints(player.Game->Vip, params[0] * asked.quantity);
      return turn.Answer(UseItemResponse{});
    case 3:
      AddPrivilegeDays(player, params[0] * asked.quantity, turn.realm.Clock());
      return turn.Answer(UseItemResponse{});
    case 8:
      UseOnHero(player, *item, chosen, asked.quantity);
      return turn.Answer(UseItemResponse{});
    case 26:
      for (int32_t i = 0; i < 5; ++i) {
        // When there are fewer than five amounts, the last serves for the rest: with 100 and 50,
        // id 30 gets 100 and ids 31 to 34 get 50 each.
        give(1, 30 + i, params[std::min(static_cast<size_t>(i), params.size() - 1)]);
      }
      break;
    case 27:
      give(1, params[0], params[1]);
      break;
    case 31:
    case 32:
      // Without an option the choice is 0, and it must name a hero in the table before it becomes
      // a reward.
      Turn::Require(tables::HeroInfo::mapInfo.Find(chosen) != nullptr, "Chưa chọn võ tướng.");
      give(11, chosen, params[1]);
      break;
    case 33:
      // The two parameters are the first and last id that may be chosen, both included.
      Turn::Require(chosen >= params[0] && chosen <= params[1], "Chưa chọn sách.");
      give(2, chosen, 1);
      break;
    default:  // a gem of the smallest size
      // If Luck gives 0 to 7, the ids are 11, 21 and so on to 81. There is one draw for the whole
      // quantity, so five used together give five of the same gem.
      give(5, 11 + 10 * turn.Luck(8), 1);
  }
  Give(player, gift);
  turn.Answer(UseItemResponse{gift});
}

const bool kRules = Register({Discard, Extend, JoinGems, Use});

}  // namespace
}  // namespace realm
