#include "social/guild/guild_scene_ui.h"

#include "app/guild_state.h"
#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/kit/model_watch.h"
#include "models/guild.h"
#include "platform/core/object.h"

UI_BIND(GuildSceneUI, title, tabGuildList, tabGuild, Close)

static const bool kScreen = RegisterGuildScreen(
    {.ShowGuild =
         [](UIController& screen, auto onClose) {
           static_cast<GuildSceneUI&>(screen).ShowGuild(std::move(onClose));
         },
     .ShowGuildList =
         [](UIController& screen, const GameFlow::GuildPage& first, auto onClose) {
           static_cast<GuildSceneUI&>(screen).ShowGuildList(first, std::move(onClose));
         }});

void GuildSceneUI::Begin(std::function<void()> onClose) {
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  guildId = PlayerModel::Instance().Communication().GuildId();
  ModelWatch::On(*this).Watch(
      [](PlayerModel& player) { return ModelWatch::Objects{&player.Communication()}; },
      [this] {
        const int32_t now = PlayerModel::Instance().Communication().GuildId();
        if (std::exchange(guildId, now) != now) RefreshGuildUI();
      });
}

void GuildSceneUI::ShowGuildList(const GameFlow::GuildPage& first, std::function<void()> onClose) {
  Begin(std::move(onClose));
  title->SetText(texts::AllGuilds());
  tabGuild->Switch(false);
  tabGuildList->Switch(true);
  tabGuildList->Show(first.guilds, first.count);
}

void GuildSceneUI::ShowGuild(std::function<void()> onClose) {
  Begin(std::move(onClose));
  title->SetText(PlayerModel::Instance().GuildData().Name());
  tabGuildList->Switch(false);
  tabGuild->Switch(true);
}
