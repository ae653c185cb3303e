#pragma once

#include <functional>

#include "framework/ui_controller.h"
#include "social/guild/guild_list_view.h"
#include "social/guild/guild_view.h"

// The player's guild; or, for one who has none, all there are. Joining, founding, leaving and being
// sent away change from one to the other.
class GuildSceneUI : public UIController {
 public:
  void Show(std::function<void()> onClose);
  void Close();

  Ref<ui::Label> title;
  Ref<GuildListView> tabGuildList;
  Ref<GuildView> tabGuild;

 private:
  void Refresh();
  Task ShowGuild();

  int32_t guildId = -1;  // whose page it shows
};
