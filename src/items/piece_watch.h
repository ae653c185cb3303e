#pragma once

#include <functional>

#include "data/rules/equipment.h"

class UIController;

// Whether the player still has the hero who wears it, or without one the piece in his store.
bool IsOwned(const models::Equip& piece, int32_t hero_id);

// For a dialog that makes something of a piece: draws it, now and whenever the player's state has
// changed, and closes it once the piece has left that hero or the store.
void FollowPiece(UIController& dialog, const DataHelper::EquipPtr& piece, int32_t hero_id,
                 const std::function<void()>& draw);
