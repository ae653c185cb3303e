/*
 * Draws one player of a ranking, for the arena and for other rankings that use the same cell. The
 * rank alone decides badge, opacity and text, and the longer Show does the work for both
 * overloads.
 */
#include "wars/arena/arena_top_row.h"

#include "data/sprites.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/arena.h"
#include "platform/core/object.h"
#include "platform/text/format.h"

UI_BIND(ArenaTopCell, formatRankColor, badge, leaderImage, rank, leaderName, leaderId, winCount)
UI_BIND(ArenaTopRow, cells)

void ArenaTopCell::Show(int32_t rnk, int32_t WarlordId, const std::string& UserName,
                        const std::string& UserId, int64_t numWin) {
  leaderImage->SetSprite(GameAssets::GetHeroAvatar(WarlordId));
  leaderName->SetText(UserName);
  leaderId->SetText(text::Format("({0})", UserId));
  winCount->SetText(StringHelper::FormatNumberDecimal(numWin));
  // At -1 the badge is hidden; at 0 it is shown half transparent with "--"; from 1 on it is opaque
  // with the number.
  badge->SetShown(rnk >= 0);
  ShowRankBadge(*badge, rnk);
  rank->SetText(rnk < 1 ? "--" : RankText(rnk));
}

void ArenaTopCell::Show(int32_t rnk, const models::TopRecord& record) {
  // The record's Power is what the ranking counts here, and it lands in the label for wins.
  Show(rnk, record.WarlordId(), record.UserName(), record.UserId(), record.Power());
}

std::string ArenaTopCell::RankText(int32_t rnk) const {
  return formatRankColor ? ColoredRank(rnk) : std::to_string(rnk);
}

void ShowRankBadge(ui::Image& badge, int32_t rank) {
  constexpr int32_t kMedals = 3;
  if (rank >= 1 && rank <= kMedals) {
    badge.SetSprite(GameAssets::GetGuildRankBG(rank));
  } else {
    badge.SetSprite("level");
  }
  // Set in both cases, so a badge that was dimmed for rank 0 becomes opaque again when it gets a
  // real place.
  badge.SetAlpha(rank >= 1 ? 1 : 0.5f);
}

std::string ColoredRank(int32_t rank) {
  struct Band {
    int32_t last;
    const char* color;
  };
  constexpr Band kBands[] = {
      {1, "lacquer-light"}, {2, "plum"}, {3, "jade"}, {10, "indigo"}, {20, "gold-dark"}};
  // The first band whose end isn't passed wins, so the bands must stay in rising order. Rank 4
  // passes 1, 2 and 3 and takes the colour of the band up to 10; rank 21 passes them all and stays
  // plain.
  for (const Band& band : kBands) {
    if (rank <= band.last) return UIHelper::Colored(band.color, std::to_string(rank));
  }
  return std::to_string(rank);
}
