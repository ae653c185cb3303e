#pragma once

#include <functional>

#include "app/game_flow.h"
#include "framework/ui_controller.h"

// The state Guild: its one screen shows the player's own guild, or all guilds to who has none. The
// feature that has the screen tells how it is filled; without it the castle has no way there.
struct GuildScreen {
  using OnClose = std::function<void()>;
  std::function<void(UIController& screen, OnClose onClose)> ShowGuild;
  std::function<void(UIController& screen, const GameFlow::GuildPage& first, OnClose onClose)>
      ShowGuildList;
};
bool RegisterGuildScreen(GuildScreen guild);

// After the player has founded, joined or left a guild.
void RefreshGuildUI();
