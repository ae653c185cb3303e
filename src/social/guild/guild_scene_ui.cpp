#include "social/guild/guild_scene_ui.h"

#include "calls/guild.h"
#include "data/player/player.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "messages/guild.h"
#include "models/guild.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "session/requests/account.h"
#include "texts/common.h"
#include "texts/social.h"

UI_BIND(GuildSceneUI, title, tabGuildList, tabGuild, Close)

void GuildSceneUI::FetchFirstGuilds(OnSuccess onResponse) {
  constexpr int32_t kAPage = 6;
  NET_FetchGuildList(0, kAPage, [onResponse = std::move(onResponse)](const auto& reply) {
    if (reply->Success()) live::First().guilds = GuildPageOf(*reply);
    if (onResponse) onResponse(reply->Success());
  });
}

void GuildSceneUI::Show() {
  // Kept from an earlier visit, it may still know him without his guild.
  guildId = Player().Communication().GuildId();
  has_joined_ = false;
  Refresh();
}

// What changed while something else lay over it is no news: he has founded the guild himself, or
// has read their letter.
void GuildSceneUI::OnUIActive() {
  const int32_t now = Player().Communication().GuildId();
  if (IsStarted && std::exchange(guildId, now) != now) Refresh();
}

void GuildSceneUI::Refresh() {
  waiting_.Stop();
  if (Player().Communication().GuildId() > 0) {
    live::First().guilds.reset();
    waiting_ = StartTask(ShowWhenLoaded());
  } else if (live::First().guilds) {
    ShowGuildList(*live::First().guilds);
  } else {
    FetchFirstGuilds(WhileAlive(this, [this](bool success) {
      if (success) Refresh();
    }));
  }
}

Task GuildSceneUI::ShowWhenLoaded() {
  co_await Until([] { return Player().GuildData().Id() != 0; });
  ShowGuild();
  if (!std::exchange(has_joined_, false)) co_return;
  if (!IsActive) co_return;  // he has gone on to something else
  // It has changed under his eyes, perhaps under his finger: other buttons stand there now.
  ShowMessage(texts::Notice(), texts::JoinedGuild(Player().GuildData().Name()));
}

void GuildSceneUI::Begin() {
  guildId = Player().Communication().GuildId();
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Communication()}; },
      [this] {
        const int32_t now = Player().Communication().GuildId();
        if (std::exchange(guildId, now) == now) return;
        has_joined_ = now > 0;
        Refresh();
      });
}

void GuildSceneUI::ShowGuildList(const GuildPage& first) {
  Begin();
  title->SetText(texts::AllGuilds());
  tabGuild->Switch(false);
  tabGuildList->Switch(true);
  tabGuildList->Show(first.guilds, first.count);
}

void GuildSceneUI::ShowGuild() {
  Begin();
  title->SetText(texts::GuildHouse());
  tabGuildList->Switch(false);
  tabGuild->Switch(true);
}
