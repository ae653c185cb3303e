#include "wars/tiles/war_screen.h"

#include "data/player/player_model.h"
#include "framework/ui_helper.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "platform/core/object.h"

void TileWarScreen::ShowNewest(TileBattleLogText& shown,
                               const SyncMapObject<models::TileBattleLog>& logs) {
  const models::TileBattleLog* newest = nullptr;
  for (const auto& [id, line] : logs) {
    if (newest == nullptr || line.Id() > newest->Id()) newest = &line;
  }
  shown.GetObject().SetActive(newest != nullptr);
  if (newest) shown.Show(*newest, MyTeamId(), *this);
}

void TileWarScreen::ShowLatestChat(ChatLine& shown) {
  constexpr int kHeight = 40;
  const PlayerModel& player = PlayerModel::Instance();
  const models::ChatRecord* said = player.LatestChat();
  const bool own = said && said->UserId() == player.Index().UserId();
  shown.Show(0, kHeight, said ? UIHelper::ChatLineContent(*said, false, own) : "", nullptr);
}
