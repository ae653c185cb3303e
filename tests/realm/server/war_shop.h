#pragma once

#include "realm/messages.h"

// The shop of both guild wars.
namespace realm {

// `cash` 0 pays with the offer's resource, or with `merit`, as often as the offer allows.
TdcBuyItemResponse SellForWar(Player& player, TileBattle& state, int32_t& merit, int32_t offer,
                              int32_t quantity, int32_t cash);

}  // namespace realm
