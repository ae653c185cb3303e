#pragma once

#include <cstdint>
#include <string>

#include "framework/table_view.h"
#include "models/forward/arena.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// The number of a place in a ranking; the first twenty have colours.
std::string ColoredRank(int32_t rank);
// Medals for the first three, a plain badge for all others.
void ShowRankBadge(ui::Image& badge, int32_t rank);

// One player of a ranking: his place, his leading hero, and what the ranking counts.
class ArenaTopCell : public Component {
 public:
  // Below 0 there is no badge; 0 is a player whom the ranking doesn't hold.
  void Show(int32_t rnk, int32_t WarlordId, const std::string& UserName, const std::string& UserId,
            int64_t numWin);
  void Show(int32_t rnk, const models::TopRecord& record);
  std::string RankText(int32_t rnk) const;

  bool formatRankColor = false;  // the first twenty in colours
  Ref<ui::Image> badge, leaderImage;
  Ref<ui::Label> rank;  // on its badge
  Ref<ui::Label> leaderName, leaderId, winCount;
};

// Players side by side, as many as the template has cells: a row of a RankingList.
class ArenaTopRow : public TableViewCell {
 public:
  Refs<ArenaTopCell> cells;
};
