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
  Refs<ui::Image> icons;  // of the sides, on their tabs
  Ref<Object> noRanking;

 protected:
  // `sides`: under which their rankings are kept. That of the first has just been fetched.
  void Begin(std::array<int32_t, 2> sides);
  static Rankings::Lines LinesOf(const TdcPullTopResponse& reply);

  Rankings rankings_;

 private:
  std::array<int32_t, 2> sides_{};
  bool first_known_ = true;
};

// Of the running war: the player's own guild, then the other.
class TileBattleTopUI : public TileBattleRankingsUI {
 public:
  // `source` and `rankings`, by guild, are those of `war`, which may be over before they have come.
  static void Open(const UIController& war, bool playerIsTeamA, int32_t battleId,
                   const Shared<const models::TileMap>& battleData, ITileBattleDataSource& source,
                   const std::shared_ptr<Rankings::Cache>& rankings);
  void Show(bool playerIsTeamA, int32_t battleId, const Shared<const models::TileMap>& battleData,
            ITileBattleDataSource& source, const std::shared_ptr<Rankings::Cache>& rankings);
};

// Of the last war.
class ThanhDamLastTopUI : public TileBattleRankingsUI {
 public:
  static void Open();
  void Show(Rankings::Lines hoa_lu);
};
