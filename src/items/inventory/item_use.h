#pragma once

#include <cstdint>
#include <vector>

#include "framework/ui_controller.h"

// What using an item leads to: a request, or a screen that asks what it is used for.
namespace item_use {

// Whether using the item does anything.
bool CanUse(int32_t itemId);
// `count`: one, or all that the player has, of which up to ten are used at once.
void UseItem(int32_t itemId, int32_t count);

// Asks first when the stores have no room for all that is in the chests.
void OpenChests(int32_t itemId, int32_t count, Ref<UIController> asked = nullptr);

// Uses an item, shows what it gave, and closes `asked` when the server agrees.
void Send(int32_t itemId, const std::vector<int32_t>& params, int32_t count,
          Ref<UIController> asked = nullptr);

}  // namespace item_use
