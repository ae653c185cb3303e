/*
 * Keeps the one guild screen filled. Opening the state stores the screen and its way back, then
 * RefreshGuildUI picks the content: the player's own guild once its data have come, the first page
 * of all guilds if it is held, or else a request for that page which on success runs the refresh
 * again. RegisterGuildScreen supplies the two functions that draw these.
 */
#include "app/guild_state.h"

#include "app/feature_states.h"
#include "app/requests/account.h"
#include "app/requests/guild.h"
#include "models/guild.h"
#include "platform/core/while_alive.h"

namespace {

struct Shown {
  GuildScreen guild;
  Ref<UIController> screen;
  std::function<void()> back;
  TaskHandle waiting;
};

Shown& TheGuild() {
  static Shown shown;
  return shown;
}

// A task of the screen: it ends with it, whether the data come or not.
Task ShowWhenLoaded() {
  co_await Until([] { return PlayerModel::Instance().GuildData().Id() != 0; });
  TheGuild().guild.ShowGuild(*TheGuild().screen, [] {
    NET_ListenUISync(LiveScreen::Guild, false);
    TheGuild().back();
  });
}

}  // namespace

void RefreshGuildUI() {
  Shown& shown = TheGuild();
  if (!shown.screen) return;
  // An earlier wait is ended first, or two refreshes in a row could show the guild twice.
  shown.waiting.Stop();
  GameFlow& game = GameFlow::Instance();
  if (PlayerModel::Instance().Communication().GuildId() > 0) {
    game.FirstGuilds.reset();
    shown.waiting = shown.screen->StartTask(ShowWhenLoaded());
  } else if (game.FirstGuilds) {
    shown.guild.ShowGuildList(*shown.screen, *game.FirstGuilds, shown.back);
  } else {
    NET_FetchFirstGuilds(WhileAlive(shown.screen.Get(), [](bool success) {
      if (success) RefreshGuildUI();
    }));
  }
}

bool RegisterGuildScreen(GuildScreen guild) {
  TheGuild().guild = std::move(guild);
  return RegisterStateScreen(GameFlow::Guild,
                             [](UIController& screen, std::function<void()> onClose) {
                               TheGuild().screen = &screen;
                               TheGuild().back = std::move(onClose);
                               RefreshGuildUI();
                             });
}
