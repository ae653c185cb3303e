#pragma once

#include <cstdint>

#include "data/player/player.h"
#include "models/forward/inventory.h"

// What the player has.
namespace stock {

// How much of a resource lies in the stores; 0 for those that are kept elsewhere.
int64_t GetResource(int32_t resourceType, const PlayerState& player = Player());
int64_t GetMaxResource(int32_t resourceType, const PlayerState& player = Player());
// What an hour brings of a resource.
int64_t GetProfit(int32_t resourceType, const PlayerState& player = Player());
// Whether `more` would fill the resource's store.
bool Fills(int32_t resourceType, int64_t more, const PlayerState& player = Player());
// How much of a resource dialogs can spend, also of those that are not in the stores.
int64_t GetResourceAvailable(int32_t resourceType, const PlayerState& player = Player());
int64_t GetMilitaryEquip(int32_t soldierType, const PlayerState& player = Player());

int32_t GetItemCount(int32_t itemId, const PlayerState& player = Player());
int32_t GetGemCount(int32_t gemId, const PlayerState& player = Player());
int32_t GetHeroCardCount(int32_t heroId, const PlayerState& player = Player());
int32_t NumItemSlots(const PlayerState& player = Player());
int32_t NumGemSlots(const PlayerState& player = Player());

const models::Attributes* GetEquipAttributes(int32_t equipId, const PlayerState& player = Player());
// A piece that the hero wears; of hero 0, one in the inventory.
const models::Equip* GetEquip(int32_t id, int32_t heroId, const PlayerState& player = Player());

// Ids of prices in cash.
namespace price {
enum : int32_t { kHeroAbility = 8, kGuild = 12, kBuilders = 24 };
}
int32_t GetPrice(int32_t priceId, const PlayerState& player = Player());

}  // namespace stock
