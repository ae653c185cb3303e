#pragma once

#include <functional>

#include "framework/ui_controller.h"
#include "social/guild/guild_list_view.h"
#include "social/guild/guild_view.h"

// The player's guild; or, for one who has none, all there are. Joining, founding, leaving and being
// sent away change from one to the other.
class GuildSceneUI : public UIController {
 public:
  void ShowGuildList(const GameFlow::GuildPage& first, std::function<void()> onClose);
  void ShowGuild(std::function<void()> onClose);

  Ref<ui::Label> title;
  Ref<GuildListView> tabGuildList;
  Ref<GuildView> tabGuild;

 private:
  void Begin(std::function<void()> onClose);

  int32_t guildId = 0;  // whose page it shows; 0 is all of them
};
