/*
 * Shows the guild, attacker and defender rankings of a castle war in one table. Both dialogs
 * install their own fetch function and then call Begin, which sets up the rows and stores the
 * guild lines that came with the opening reply. Begin shows nothing itself: a ranking appears when
 * OnTabChanged asks for it.
 */
#include "wars/coloa/coloa_war_rank_ui.h"

#include "calls/coloa_war.h"
#include "data/player/player.h"
#include "framework/common_ui/game_ui.h"
#include "framework/opening.h"
#include "messages/coloa_war.h"
#include "models/arena.h"
#include "models/player.h"
#include "platform/core/while_alive.h"

UI_BIND(CoLoaRankingsUI, m_tableView, guildTemplate, memberTemplate, noRanking, OnTabChanged, Close)
UI_BIND(CoLoaWarRankUI)
UI_BIND(CoLoaWarLastRankUI)

void CoLoaRankingsUI::Begin(Rankings::Lines guilds, int32_t version) {
  const auto write_member = [](TileBattleTopRow& row, const models::TopRecord& member,
                               Rankings::Place place) {
    // ShowTop takes an index from 0, while place.rank counts from 1.
    row.ShowTop(place.rank - 1, member, place.own);
  };
  rankings_.own = [](const models::TopRecord& record) {
    return record.UserName() == Player().Index().UserName();
  };
  rankings_.Bind(*m_tableView, noRanking.Get());
  rankings_.Add(Guilds, *guildTemplate,
                [](GuildRow& row, const models::TopRecord& guild, Rankings::Place place) {
                  row.ShowTop(place.rank - 1, guild);
                });
  rankings_.Add(Attackers, *memberTemplate, write_member);
  rankings_.Add(Defenders, *memberTemplate, write_member);
  rankings_.Keep(Guilds, std::move(guilds), version);
}

void CoLoaRankingsUI::OnTabChanged(int tab) {
  // Tabs count from 0 and follow the order of the enum: tab 0 is Guilds (10), tab 2 is Defenders
  // (12). The exchange passes true on the first call and false from then on.
  rankings_.Show(Guilds + tab, std::exchange(guilds_known_, false));
}

// The war goes on behind it.
void CoLoaWarRankUI::Open(const UIController& war, int32_t roomId) {
  // Version 0 is sent because no lines are held yet. The callback uses `war` by reference, hence
  // the WhileAlive guard around it.
  NET_COLOA_PullTop(roomId, Guilds, 0, WhileAlive(&war, [roomId, &war](const auto& reply) {
                      if (!reply->Success()) return;
                      GameUI::Instance().OpenNow<CoLoaWarRankUI>(
                          ClosesWith(&war), roomId, LinesOf(*reply->TopArray), reply->DataVersion);
                    }));
}

void CoLoaWarRankUI::Show(int32_t roomId, Rankings::Lines guilds, int32_t version) {
  // The room is captured by value, since fetch is called after Show has returned. After a failed
  // reply `arrived` isn't called.
  rankings_.fetch = [roomId](int32_t ranking, int32_t known, const Rankings::Arrived& arrived) {
    NET_COLOA_PullTop(roomId, ranking, known, [arrived](const auto& reply) {
      if (reply->Success()) arrived(LinesOf(*reply->TopArray), reply->DataVersion);
    });
  };
  Begin(std::move(guilds), version);
}

// A ranking that can't be had is an empty one.
void CoLoaWarLastRankUI::Open() {
  NET_COLOA_PullLastTop(Guilds, [](const auto& reply) {
    // Opens even without lines, whereas the dialog of the running war stays shut when its request
    // fails.
    OpenScreen<CoLoaWarLastRankUI>(reply->TopArray ? LinesOf(*reply->TopArray) : Rankings::Lines());
  });
}

void CoLoaWarLastRankUI::Show(Rankings::Lines guilds) {
  rankings_.once = true;
  // The known version is ignored, as this request has no place for it.
  rankings_.fetch = [](int32_t ranking, int32_t, const Rankings::Arrived& arrived) {
    NET_COLOA_PullLastTop(ranking, [arrived](const auto& reply) {
      if (reply->Success()) arrived(LinesOf(*reply->TopArray), reply->DataVersion);
    });
  };
  Begin(std::move(guilds), 0);
}
