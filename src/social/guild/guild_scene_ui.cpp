#include "social/guild/guild_scene_ui.h"

#include "app/feature_states.h"
#include "calls/guild.h"
#include "data/player/player_model.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/kit/model_watch.h"
#include "messages/guild.h"
#include "models/guild.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"

UI_BIND(GuildSceneUI, title, tabGuildList, tabGuild, Close)

static const bool kShown = RegisterStateScreen<GuildSceneUI>(
    GameFlow::Guild, [](GuildSceneUI& guild, auto onClose) { guild.Show(std::move(onClose)); });

void GuildSceneUI::Show(std::function<void()> onClose) {
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  guildId = -1;
  tabGuildList->Switch(false);
  tabGuild->Switch(false);
  ModelWatch::On(*this).Watch(
      [](PlayerModel& player) { return ModelWatch::Objects{&player.Communication()}; },
      [this] { Refresh(); });
}

void GuildSceneUI::Refresh() {
  const int32_t now = PlayerModel::Instance().Communication().GuildId();
  if (now == guildId) return;
  guildId = now;
  tabGuild->Switch(false);
  tabGuildList->Switch(false);
  if (guildId > 0) {
    GameFlow::Instance().FirstGuilds.reset();
    StartTask(ShowGuild());
    return;
  }
  const auto show = [this](const GameFlow::GuildPage& page) {
    title->SetText("Bang hội");
    tabGuildList->Switch(true);
    tabGuildList->Show(page.guilds, page.count);
  };
  if (const auto& first = GameFlow::Instance().FirstGuilds) return show(*first);
  NET_FetchGuildList(0, GuildListView::NUM_GUILDS_PER_PAGE,
                     WhileAlive(this, [show](const std::shared_ptr<FetchListGuildResponse>& reply) {
                       if (reply->Success()) show(GuildPageOf(*reply));
                     }));
}

// The guild's own data may still be under way.
Task GuildSceneUI::ShowGuild() {
  const int32_t awaited = guildId;
  while (PlayerModel::Instance().GuildData().Id() == 0) co_await NextFrame();
  if (awaited != guildId) co_return;
  title->SetText(PlayerModel::Instance().GuildData().Name());
  tabGuild->Switch(true);
}

void GuildSceneUI::Close() {
  DialogAnim::Of(*this).Close();
}
