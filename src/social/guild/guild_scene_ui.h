#pragma once

#include "framework/ui_controller.h"
#include "session/requests/ask.h"
#include "social/guild/guild_list_view.h"
#include "social/guild/guild_view.h"

// The player's guild; or, for one who has none, all there are. Joining, founding, leaving and being
// sent away change from one to the other.
class GuildSceneUI : public UIController {
 public:
  // For players without a guild.
  static void FetchFirstGuilds(OnSuccess onResponse);

  void Show() override;  // whichever concerns the player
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
  int32_t guildId = 0;       // whose page it shows; 0 is all of them
  bool has_joined_ = false;  // under the player's eyes
};
