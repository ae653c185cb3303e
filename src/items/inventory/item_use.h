#pragma once

#include <cstdint>
#include <vector>

#include "framework/ui_controller.h"

// What using an item leads to: a request, or a screen that asks what it is used for.
namespace item_use {

// Whether anything comes of using it.
bool CanUse(int32_t itemId);
// One, or as many as he has: up to ten are used at once.
void UseItem(int32_t itemId, int32_t count);

// Asks first when part of what is in them would be lost.
void OpenChests(int32_t itemId, int32_t count, Ref<UIController> asked = nullptr);

// For the screens: uses it, shows what it gave, and closes `asked` when the server agrees.
void Send(int32_t itemId, const std::vector<int32_t>& params, int32_t count,
          Ref<UIController> asked = nullptr);

}  // namespace item_use
