#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "framework/ui_controller.h"

// What using an item leads to: a request, or a screen that asks what it is used for.
namespace item_use {

// Screens of other rooms, which tell here how they open.
enum class Screen { Recruit, VipPoints, VipTime, Heroes, HeroCards, Strategies };
struct Use {
  int32_t itemId = 0;
  int32_t count = 0;  // how many the player may use at once
};
bool Register(Screen screen, std::function<void(const Use& use)> open);  // true, for a constant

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
