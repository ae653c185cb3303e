#pragma once

#include "framework/ui_controller.h"
#include "session/requests/ask.h"
#include "social/guild/guild_list_view.h"
#include "social/guild/guild_view.h"

// The player's guild, or the list of all guilds while he has none. Joining, founding, leaving and
// being sent away change from one to the other.
class GuildSceneUI : public UIController {
 public:
  // Fetches what the list begins with.
  static void FetchFirstGuilds(OnSuccess onResponse);

  void Show() override;  // the player's guild, or the list
  void ShowGuildList(const GuildPage& first);
  void ShowGuild();

  Ref<ui::Label> title;
  Ref<GuildListView> tabGuildList;
  Ref<GuildView> tabGuild;

 protected:
  void OnUIActive() override;

 private:
  void Begin();
  void Refresh();
  Task ShowWhenLoaded();

  TaskHandle waiting_;
  int32_t guildId = 0;       // the guild that is shown; 0: the list
  bool has_joined_ = false;  // while this screen was open
};
