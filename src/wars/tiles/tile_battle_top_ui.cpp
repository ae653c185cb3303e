/*
 * Ranks guild members by merit for the two sides of a war, one tab per side. Begin binds the list
 * and adds both sides; OnTabChanged then shows the side whose index matches the tab, so sides and
 * icons must share one order. The two screens differ in where their lines come from. The running
 * war's screen asks for the player's own guild before it opens and keeps the sorted reply in a
 * cache shared with the war, while the last war's screen is handed its first ranking and fetches
 * by side.
 */
#include "wars/tiles/tile_battle_top_ui.h"

#include "calls/tile_war.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/opening.h"
#include "messages/tile_war.h"
#include "models/guild.h"
#include "models/tile_war.h"
#include "platform/core/while_alive.h"

UI_BIND(TileBattleRankingsUI, m_tableView, m_cellTemplate, icons, noRanking, OnTabChanged, Close)
UI_BIND(TileBattleTopUI)
UI_BIND(ThanhDamLastTopUI)

namespace {

// More merit first; of equal merit who had it earlier, then who has the higher title.
bool IsBefore(const models::GMember& a, const models::GMember& b) {
  const auto key = [](const models::GMember& member) {
    // Merit is negated so that the ascending tuple order puts the highest first: 500 and 300
    // become -500 and -300. Widening to 64 bits first keeps the negation from overflowing.
    return std::tuple(-int64_t{member.TileBattleCongHuan()}, member.SortLastUpdate(),
                      member.TileBattleTitle());
  };
  return key(a) < key(b);
}

// Passing the negated flag gives the other guild, which is how Show gets its second side.
int32_t OwnGuild(bool playerIsTeamA, const models::TileMap& battleData) {
  return playerIsTeamA ? battleData.TeamAId() : battleData.TeamBId();
}

}  // namespace

void TileBattleRankingsUI::Begin(std::array<int32_t, 2> sides) {
  sides_ = sides;
  rankings_.order = IsBefore;
  rankings_.Bind(*m_tableView, noRanking.Get());
  for (const int32_t side : sides) {
    rankings_.Add(side, *m_cellTemplate,
                  [](TileBattleTopRow& row, const models::GMember& member, Rankings::Place place) {
                    // The row takes a place counted from 0, so rank 1 is passed as 0.
                    row.Show(place.rank - 1, member);
                  });
  }
}

void TileBattleRankingsUI::OnTabChanged(int tab) {
  for (int i = 0; i < icons.Count(); ++i) {
    SetGrey(*icons[i], i != tab);
  }
  // The flag is spent on the first visit to tab 0. Opening tab 1 leaves it alone, because the
  // exchange is not evaluated then.
  const bool known = tab == 0 && std::exchange(first_known_, false);
  rankings_.Show(sides_[static_cast<size_t>(tab)], known);
}

TileBattleRankingsUI::Rankings::Lines TileBattleRankingsUI::LinesOf(
    const TdcPullTopResponse& reply) {
  return reply.TopArray ? ::LinesOf(*reply.TopArray) : Rankings::Lines();
}

// --- The running war ---

// The war goes on behind it.
void TileBattleTopUI::Open(const UIController& war, bool playerIsTeamA, int32_t battleId,
                           const Shared<const models::TileMap>& battleData,
                           ITileBattleDataSource& source,
                           const std::shared_ptr<Rankings::Cache>& rankings) {
  const int32_t own = OwnGuild(playerIsTeamA, *battleData);
  // Version 0 stands for having nothing cached for this guild yet.
  const int32_t version = rankings->contains(own) ? rankings->at(own).version : 0;
  const auto open = [=, &war, &source](const std::shared_ptr<TdcPullTopResponse>& reply) {
    if (!reply->Success()) return;
    // An empty reply leaves the cached lines and their version in place, and the screen opens all
    // the same.
    if (Rankings::Lines lines = LinesOf(*reply); !lines.empty()) {
      std::ranges::sort(lines, [](const auto& a, const auto& b) { return IsBefore(*a, *b); });
      (*rankings)[own] = {std::move(lines), reply->DataVersion};
    }
    GameUI::Instance().OpenNow<TileBattleTopUI>(ClosesWith(&war), playerIsTeamA, battleId,
                                                battleData, std::ref(source), rankings);
  };
  // The callback uses war and source by reference, so it is tied to the life of war.
  source.PullTop(battleId, own, version, WhileAlive(&war, open));
}

void TileBattleTopUI::Show(bool playerIsTeamA, int32_t battleId,
                           const Shared<const models::TileMap>& battleData,
                           ITileBattleDataSource& source,
                           const std::shared_ptr<Rankings::Cache>& rankings) {
  const GameAssets::Sprite signs[] = {source.GetTeamAIcon(*battleData),
                                      source.GetTeamBIcon(*battleData)};
  // The player's own emblem comes first, in the same order as the sides given to Begin below.
  icons[0]->SetSprite(signs[playerIsTeamA ? 0 : 1]);
  icons[1]->SetSprite(signs[playerIsTeamA ? 1 : 0]);
  rankings_.cache = rankings;
  rankings_.fetch = [&source, battleId](int32_t guild, int32_t version,
                                        const Rankings::Arrived& arrived) {
    source.PullTop(battleId, guild, version, [arrived](const auto& reply) {
      if (reply->Success()) arrived(LinesOf(*reply), reply->DataVersion);
    });
  };
  Begin({OwnGuild(playerIsTeamA, *battleData), OwnGuild(!playerIsTeamA, *battleData)});
}

// --- The last war ---

constexpr int32_t kHoaLu = 1, kTayPhuLiet = 2;

// A ranking that can't be had is an empty one.
void ThanhDamLastTopUI::Open() {
  NET_TDC_PullLastTop(kHoaLu,
                      [](const auto& reply) { OpenScreen<ThanhDamLastTopUI>(LinesOf(*reply)); });
}

void ThanhDamLastTopUI::Show(Rankings::Lines hoa_lu) {
  rankings_.once = true;
  // The version goes unused, since this call takes just the side.
  rankings_.fetch = [](int32_t side, int32_t, const Rankings::Arrived& arrived) {
    NET_TDC_PullLastTop(side, [arrived](const auto& reply) {
      if (reply->Success()) arrived(LinesOf(*reply), reply->DataVersion);
    });
  };
  Begin({kHoaLu, kTayPhuLiet});
  // Keep follows Begin, which adds the side that these lines belong to.
  rankings_.Keep(kHoaLu, std::move(hoa_lu));
}
