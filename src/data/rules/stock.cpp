/*
 * Looks up how much the player has of resources, items, gems, cards and equipment, and what things
 * cost. For resources one table of rules joins the public numbers to the places where the amounts
 * stand. The stock, its capacity and its hourly profit are arrays with the same index, so one
 * helper reads all three. GetResourceAvailable goes through the function in the rule instead,
 * which also reaches amounts kept outside the stock. What isn't known or held comes back as 0 or
 * null, except a price.
 */
#include "data/rules/stock.h"

#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/resources.h"
#include "data/rules/turns.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"
#include "models/quests.h"
#include "tables/equipment.h"

namespace stock {
namespace {

// Where the amount of a resource stands: in the stock, whose capacity is known, or elsewhere.
struct ResourceRule {
  int32_t type;
  int32_t stock;                                    // index in Resource; -1 for none
  int64_t (*available)(const PlayerState& player);  // none: not spent in dialogs
};
// A row with index -1 gives 0 for stock, capacity and profit, and can be read through
// GetResourceAvailable only. A row without a function is the other way round. Resources with no
// row, such as merit, give 0 everywhere.
constexpr ResourceRule kResources[] = {
    {resource::kTurns, -1, [](const PlayerState& p) { return turns::RealTurns(p); }},
    {resource::kFood, models::Resource::KEY_FOOD,
     [](const PlayerState& p) { return GetResource(resource::kFood, p); }},
    {resource::kGold, models::Resource::KEY_GOLD,
     [](const PlayerState& p) { return GetResource(resource::kGold, p); }},
    {resource::kCash, -1, [](const PlayerState& p) { return p.Game().Cash(); }},
    {resource::kPeasants, models::Resource::KEY_PEASANT, nullptr},
    {resource::kShields, models::Resource::KEY_SHIELD, nullptr},
    {resource::kBows, models::Resource::KEY_BOW, nullptr},
    {resource::kElephants, models::Resource::KEY_ELEPHANT, nullptr},
    {resource::kHorses, models::Resource::KEY_HORSE, nullptr},
    {resource::kSwords, models::Resource::KEY_SWORD, nullptr},
    {resource::kGuildCoins, -1,
     [](const PlayerState& p) {
       // The points may be empty, so that is checked before the coins are read.
       const auto& points = p.Communication().GuildPoint();
       return points.empty() ? int64_t{0} : int64_t{points.Coin()};
     }},
    {resource::kArenaCoins, -1, [](const PlayerState& p) { return int64_t{p.Game().ArenaCoin()}; }},
    {resource::kHoaCuong, models::Resource::KEY_HOA_CUONG, nullptr},
    {resource::kChieuHienCoins, -1,
     [](const PlayerState& p) { return int64_t{p.Game().ChieuHienCoin()}; }},
    {resource::kHungBao, -1, [](const PlayerState& p) { return p.Game().HungBao(); }},
    {resource::kBinhLoanCoins, -1,
     [](const PlayerState& p) { return int64_t{p.Game().BinhLoanCoin()}; }},
};

const ResourceRule* FindResource(int32_t type) {
  for (const ResourceRule& rule : kResources) {
    if (rule.type == type) return &rule;
  }
  return nullptr;
}

int64_t AmountIn(const models::Resource& amounts, int32_t type) {
  const ResourceRule* rule = FindResource(type);
  // The index is tested for being negative before the cast, as -1 would turn into a huge unsigned
  // number.
  if (rule == nullptr || rule->stock < 0) return 0;
  const auto index = static_cast<size_t>(rule->stock);
  // An array that is shorter than the index, or still empty, counts as holding nothing.
  return index < amounts.size() ? amounts[index] : 0;
}

}  // namespace

int64_t GetResource(int32_t resourceType, const PlayerState& player) {
  return AmountIn(player.Game().Resource(), resourceType);
}

int64_t GetMaxResource(int32_t resourceType, const PlayerState& player) {
  return AmountIn(player.Game().MaxResource(), resourceType);
}

int64_t GetProfit(int32_t resourceType, const PlayerState& player) {
  return AmountIn(player.Castle().Profit(), resourceType);
}

bool Fills(int32_t resourceType, int64_t more, const PlayerState& player) {
  const int64_t most = GetMaxResource(resourceType, player);  // none: as much as one gets
  // Reaching the capacity is enough: 900 in stock and 100 more fill a store of 1000. A capacity of
  // 0 means no limit, so nothing ever fills it.
  return most > 0 && GetResource(resourceType, player) + more >= most;
}

int64_t GetResourceAvailable(int32_t resourceType, const PlayerState& player) {
  const ResourceRule* rule = FindResource(resourceType);
  return rule && rule->available ? rule->available(player) : 0;
}

int64_t GetMilitaryEquip(int32_t soldierType, const PlayerState& player) {
  constexpr int32_t kEquipment[] = {30, 31, 32, 33, 34};  // of types 2 to 6
  // Type 2 takes index 0 and so resource 30, type 6 takes index 4 and resource 34. Other types
  // have no equipment and give 0 before the array is touched.
  return soldierType < 2 || soldierType > 6 ? 0 : GetResource(kEquipment[soldierType - 2], player);
}

int32_t GetItemCount(int32_t itemId, const PlayerState& player) {
  return player.Inventory().Items().ValueOr(itemId, 0);
}

int32_t GetGemCount(int32_t gemId, const PlayerState& player) {
  return player.Inventory().Gems().ValueOr(gemId, 0);
}

int32_t GetHeroCardCount(int32_t heroId, const PlayerState& player) {
  return player.Inventory().Cards().ValueOr(heroId, 0);
}

int32_t NumItemSlots(const PlayerState& player) {
  int32_t slots = 0;
  for (const auto& [id, count] : player.Inventory().Items()) {
    // Slots go by kinds, not by pieces: twenty of one item take one slot. Items used up, missing
    // from the table, or marked there without a slot or as not visible take none.
    const auto* item = count > 0 ? tables::ItemInfo::mapInfo.Find(id) : nullptr;
    if (item != nullptr && item->Slot > 0 && item->Visible > 0) ++slots;
  }
  return slots;
}

int32_t NumGemSlots(const PlayerState& player) {
  int32_t slots = 0;
  // Unlike items, gems aren't checked against a table; every kind with a count above 0 takes a
  // slot.
  for (const auto& [id, count] : player.Inventory().Gems()) slots += count > 0 ? 1 : 0;
  return slots;
}

const models::Attributes* GetEquipAttributes(int32_t equipId, const PlayerState& player) {
  return player.Inventory().EquipAttributes().Find(equipId);
}

// Hero 0 stands for the inventory; for any other hero only the seven pieces he wears are searched.
// The result points into the player's state, so it shouldn't be kept beyond a change there; null
// means that the piece isn't in that place.
const models::Equip* GetEquip(int32_t id, int32_t heroId, const PlayerState& player) {
  if (heroId == 0) return player.Inventory().Equips().Find(id);
  const models::Hero* hero = army::GetHero(heroId, player);
  if (hero == nullptr) return nullptr;
  for (const models::Equip* worn :
       {&hero->Armor(), &hero->Weapon(), &hero->Helmet(), &hero->Gloves(), &hero->Riding(),
        &hero->Boots(), &hero->Seal()}) {
    // An empty place is passed over before its id is read.
    if (!worn->empty() && worn->Id() == id) return worn;
  }
  return nullptr;
}

int32_t GetPrice(int32_t priceId, const PlayerState& player) {
  // A fallback of 0 would make a thing without a price look free; this one puts it out of reach
  // instead.
  constexpr int32_t kUnaffordable = 99'999'999;  // for what the server has named no price
  return player.Price().Prices().ValueOr(priceId, kUnaffordable);
}

}  // namespace stock
