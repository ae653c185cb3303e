#pragma once

#include <cstdint>

#include "data/player/player.h"
#include "models/forward/inventory.h"

// What the player has.
namespace stock {

// Resources by their ids in ResourceTypeInfo; 0 for what such a question does not cover.
int64_t GetResource(int32_t resourceType, const PlayerState& player = Player());
int64_t GetMaxResource(int32_t resourceType, const PlayerState& player = Player());
// What comes in an hour, as the server reckons it.
int64_t GetProfit(int32_t resourceType, const PlayerState& player = Player());
// Whether so much more fills its store, where production stops.
bool Fills(int32_t resourceType, int64_t more, const PlayerState& player = Player());
// What can be spent in dialogs.
int64_t GetResourceAvailable(int32_t resourceType, const PlayerState& player = Player());
int64_t GetMilitaryEquip(int32_t soldierType, const PlayerState& player = Player());

int32_t GetItemCount(int32_t itemId, const PlayerState& player = Player());
int32_t GetGemCount(int32_t gemId, const PlayerState& player = Player());
int32_t GetHeroCardCount(int32_t heroId, const PlayerState& player = Player());
int32_t NumItemSlots(const PlayerState& player = Player());
int32_t NumGemSlots(const PlayerState& player = Player());

const models::Attributes* GetEquipAttributes(int32_t equipId, const PlayerState& player = Player());
// Of hero 0: in the inventory.
const models::Equip* GetEquip(int32_t id, int32_t heroId, const PlayerState& player = Player());

// The server's list of prices in cash; these are named where more than one asks for them.
namespace price {
enum : int32_t { kHeroAbility = 8, kGuild = 12, kBuilders = 24 };
}
int32_t GetPrice(int32_t priceId, const PlayerState& player = Player());

}  // namespace stock
