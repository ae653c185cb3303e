#pragma once

#include "framework/kit/ranking_list.h"
#include "framework/kit/tab_strip.h"
#include "models/forward/arena.h"
#include "social/guild/guild_list_view.h"
#include "wars/tiles/people_rows.h"

// The rankings of a war for the castle: guilds, who attacked, who defended.
class CoLoaRankingsUI : public UIController {
 public:
  void OnTabChanged(int tab);

  Ref<TableView> m_tableView;
  Ref<GuildRow> guildTemplate;
  Ref<TileBattleTopRow> memberTemplate;
  Ref<Object> noRanking;

 protected:
  enum Ranking { Guilds = 10, Attackers, Defenders };  // the server's ids
  using Rankings = RankingList<models::TopRecord>;
  void Begin(Rankings::Lines guilds, int32_t version);

  Rankings rankings_;

 private:
  bool guilds_known_ = true;  // whoever opens the dialog has just fetched them
};

// The rankings of the running war.
class CoLoaWarRankUI : public CoLoaRankingsUI {
 public:
  static void Open(const UIController& war, int32_t roomId);  // the rankings close with `war`
  void Show(int32_t roomId, Rankings::Lines guilds, int32_t version);
};

// The rankings of the last war.
class CoLoaWarLastRankUI : public CoLoaRankingsUI {
 public:
  static void Open();
  void Show(Rankings::Lines guilds);
};
