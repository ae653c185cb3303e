#pragma once

#include <array>
#include <memory>

#include "framework/kit/ranking_list.h"
#include "framework/kit/tab_strip.h"
#include "models/forward/guild.h"
#include "models/forward/tile_war.h"
#include "platform/ui/image.h"
#include "wars/tiles/data_sources.h"
#include "wars/tiles/people_rows.h"

// Who has earned most on either side of a ThanhDam war.
class TileBattleRankingsUI : public UIController {
 public:
  using Rankings = RankingList<models::GMember>;
  void OnTabChanged(int tab);

  Ref<TableView> m_tableView;
  Ref<TileBattleTopRow> m_cellTemplate;
  Refs<ui::Image> icons;  // the sides' emblems, on their tabs
  Ref<Object> noRanking;

 protected:
  // `sides`: the keys of both rankings. The first ranking is already there.
  void Begin(std::array<int32_t, 2> sides);
  static Rankings::Lines LinesOf(const TdcPullTopResponse& reply);

  Rankings rankings_;

 private:
  std::array<int32_t, 2> sides_{};
  bool first_known_ = true;
};

// The rankings of the running war: the player's own guild, then the other.
class TileBattleTopUI : public TileBattleRankingsUI {
 public:
  // `source` and `rankings` belong to `war`, which may be over before the ranking has come.
  static void Open(const UIController& war, bool playerIsTeamA, int32_t battleId,
                   const Shared<const models::TileMap>& battleData, ITileBattleDataSource& source,
                   const std::shared_ptr<Rankings::Cache>& rankings);
  void Show(bool playerIsTeamA, int32_t battleId, const Shared<const models::TileMap>& battleData,
            ITileBattleDataSource& source, const std::shared_ptr<Rankings::Cache>& rankings);
};

// The rankings of the last war.
class ThanhDamLastTopUI : public TileBattleRankingsUI {
 public:
  static void Open();
  void Show(Rankings::Lines hoa_lu);
};
