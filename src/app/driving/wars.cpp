/*
 * Lists the ways to open the screens of war: campaign, battles and reports, formations, arena, and
 * the boss, tile and Co Loa wars. Many of them can't be opened alone, so their way names the
 * screen it starts from and either calls a method of that screen or finds its parts in the World.
 * Such ways form chains, and the order along a chain must be kept. Live data such as reports,
 * duels and tiles is searched when the way is taken, and Lack is thrown when there is nothing to
 * show.
 */
#include "app/driving/ways.h"
#include "battle/formation/setup_activity_formation_ui.h"
#include "battle/formation/setup_attack_ui.h"
#include "battle/formation/setup_battle_formation_ui.h"
#include "battle/formation/setup_defense_ui.h"
#include "battle/formation/setup_formation_soldier_ui.h"
#include "battle/formation/setup_formation_strategy_ui.h"
#include "battle/formation/setup_formation_view.h"
#include "battle/pvp/black_list_ui.h"
#include "battle/pvp/fighting_reports_ui.h"
#include "battle/pvp/fighting_ui.h"
#include "battle/pvp/opponent_info_ui.h"
#include "battle/pvp/scout_report_ui.h"
#include "battle/screens/battle_report_ui.h"
#include "battle/screens/battle_ui.h"
#include "battle/script_file.h"
#include "calls/fights.h"
#include "data/live/arena.h"
#include "data/live/thanh_dam.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "events/activity_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/opening.h"
#include "messages/fights.h"
#include "models/arena.h"
#include "models/battle.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "session/game_states.h"
#include "session/requests/fights.h"
#include "wars/arena/arena_duel_report_ui.h"
#include "wars/binhloan/binh_loan_dialogs.h"
#include "wars/binhloan/binh_loan_inform_boss_ui.h"
#include "wars/binhloan/binh_loan_tab_event.h"
#include "wars/binhloan/binh_loan_ui.h"
#include "wars/campaign/campaign_dialogs.h"
#include "wars/campaign/campaign_ui.h"
#include "wars/campaign/pve_battle_ui.h"
#include "wars/coloa/coloa_war_battle_ui.h"
#include "wars/coloa/coloa_war_player_ready_ui.h"
#include "wars/coloa/coloa_war_rank_ui.h"
#include "wars/coloa/coloa_war_register_ui.h"
#include "wars/thanhdam/thanh_dam_war_ui.h"
#include "wars/thanhdam/tile_battle_ui.h"
#include "wars/thanhdam/tile_board.h"
#include "wars/thanhdam/tile_grid.h"
#include "wars/tiles/tile_battle_top_ui.h"
#include "wars/tiles/tile_dialogs.h"

namespace ways {
namespace {

// Passed or called only on opening, so the minute counts from then: at server time 1000 it gives
// 1060. Worked out along with the list, it might already be past.
int64_t InAMinute() {
  return ServerNow() + 60;
}

// One that is always there.
Shared<models::FightingScript> AFight() {
  // The fight is read from a script instead of the player's own battles, so the battle and its
  // report can be shown to somebody who has never fought.
  return battle::ReadScript("roles");
}

void ReadWhatSpiesSay() {
  for (const auto& [id, report] : Player().Battle().ScoutReports()) {
    // Returns in the first pass, so only the first report is asked for. The result itself comes
    // from the server, and the screen opens later, from a successful reply; after a failed one
    // nothing is opened here.
    return NET_PullScoutResult(report.Id(), report.EnemyId(), [](const auto& reply) {
      if (reply->Success()) ScoutReportUI::Open(reply->ScoutResult);
    });
  }
  throw Lack("there were no spies");
}

void ReadADuel() {
  const auto& session = live::ArenaSession();
  // Pointers, so that the lists of duels aren't copied into the array. The rounds are tried in
  // this order: if Round2 is empty and Round4 has duels, the first of Round4 is shown.
  for (const auto* round : {&session->Round2(), &session->Round4(), &session->Round8()}) {
    for (const models::ArenaDuel& duel : *round) {
      return OpenScreen<ArenaDuelReportUI>(duel.Id(), duel.TeamA(), duel.TeamB());
    }
  }
  throw Lack("there are no duels yet");
}

// The editor of the defence has the same name as the one of attacks.
Task PlaceDefenders() {
  World::Instance().Find<SetupFormationView>()->ShowUpdateFormation();
  // Searched for anew at each call, as the editor doesn't exist yet when the waiting begins.
  const auto editor = [] { return World::Instance().Find<SetupBattleFormationUI>(); };
  // Without this wait the next line could call a method on an editor that hasn't been opened.
  co_await Until([editor] { return editor() != nullptr; });
  editor()->ChangeFormation();
}

// Needs the editor to be open, for both it and the cell are used without a test. The table sees to
// that by naming SetupBattleFormationUI as the screen to start from.
void ChangeSoldiers() {
  auto* editor = World::Instance().Find<SetupBattleFormationUI>();
  editor->ChangeSoldier(*World::Instance().Find<SetupBattleFormationCell>());
}

// Rests on the same condition as ChangeSoldiers, with the same choice of cell: the one that Find
// returns.
void ChangeStrategy() {
  auto* editor = World::Instance().Find<SetupBattleFormationUI>();
  editor->ChangeTactics(*World::Instance().Find<SetupBattleFormationCell>());
}

// The first tile of the war that is such a one.
template <class Is>
void TouchTile(const Is& is) {
  for (const auto& [id, tile] : live::ThanhDam().MapTDC->BriefTiles()) {
    // The id is tested before `is` sees the tile, so the callers' tests need not deal with ids
    // that aren't valid on the grid.
    if (!TileGrid::IsValidCellId(tile.Id(), true) || !is(tile)) continue;
    // Hands the tile to the board as a touch would, and leaves it to the board which dialog
    // follows. That is why the ways below choose a kind of tile and not a screen.
    return World::Instance().Find<TileBoard>()->touched(tile.Id());
  }
  throw Lack("there is no such tile now");
}

}  // namespace

// The names of the starting screens link the ways together. ArenaDuelReportUI starts from ArenaUI,
// which is pressed in ActivityUI, which is opened from the castle, so renaming one of them breaks
// those that come after it. PlaceDefenders is handed to GameUI to run, since it is a task and
// lasts beyond the call.
Ways WarWays() {
  constexpr int32_t kFirst = 1;
  return {
      FromCastle("CampaignUI", "ShowCampaign"),
      To<PvEBattleUI>(kFirst, Nothing()),
      To<NPCForceInfoUI>(kFirst, 0, NPCForceInfoUI::Current),
      Press("CampaignChestUI", "PvEBattleUI", &PvEBattleUI::ShowChest, 0),

      FromCastle("FightingUI", "ShowFighting"),
      To<FightingReportsUI>(),
      To<OpponentInfoUI>([] { return Shared<const models::Index>(Player().Index()); }),
      {"BlackListUI", BlackListUI::OpenBlackList},
      {"BookmarkedListUI", BlackListUI::OpenBookmarks},
      {"BattleReportUI", [] { BattleReportUI::Open(AFight(), true); }},
      {"BattleUI", [] { ShowBattle(AFight(), false); }},
      Press("BattleRewardUI", "BattleUI", &BattleUI::Skip),
      {"ScoutReportUI", ReadWhatSpiesSay},

      To<SetupAttackUI>(&SetupAttackUI::ShowAttack, 0, Nothing()),
      To<SetupDefenseUI>(&SetupDefenseUI::ShowDefense),
      Press("SetupBattleFormationUI", "SetupAttackUI", &SetupFormationView::ShowUpdateFormation),
      Press("SetupAtkFormationPositionUI", "SetupBattleFormationUI",
            &SetupBattleFormationUI::ChangeFormation),
      {"SetupFormationPositionUI", [] { GameUI::Instance().StartTask(PlaceDefenders()); },
       "SetupDefenseUI"},
      {"SetupFormationSoldierUI", ChangeSoldiers, "SetupBattleFormationUI"},
      {"SetupFormationStrategyUI", ChangeStrategy, "SetupBattleFormationUI"},

      FromCastle("ActivityUI", "ShowActivity"),
      Press("ArenaUI", "ActivityUI", &ActivityUI::Arena),
      {"ArenaDuelReportUI", ReadADuel, "ArenaUI"},

      Press("BinhLoanUI", "ActivityUI", &ActivityUI::BinhLoan),
      Press("BinhLoanAttackBossRewardUI", "BinhLoanUI", &BinhLoanTabEvent::ShowAttackReward),
      Press("BinhLoanTopChampionUI", "BinhLoanUI", &BinhLoanTabEvent::ShowTopChampion),
      Press("BinhLoanBuyBuffItemUI", "BinhLoanUI", &BinhLoanTabEvent::ShowBuyBuffItem),
      Press("BinhLoanResultUI", "BinhLoanUI", &BinhLoanUI::ShowLastDmgLeaderboard),
      {"BinhLoanSkipAttackCooldownUI",
       [] {
         // Looked up when the way is taken, because the tab exists only while BinhLoanUI is open.
         // The dialog gets a Ref to it.
         const Ref<BinhLoanTabEvent> fight = World::Instance().Find<BinhLoanTabEvent>();
         OpenScreen<BinhLoanSkipAttackCooldownUI>(fight);
       },
       "BinhLoanUI"},
      To<BinhLoanSpawnBossUI>(InAMinute),
      {"BinhLoanInformBossUI", [] { BinhLoanInformBossUI::Announce(InAMinute()); }},

      Press("ThanhDamWarUI", "ActivityUI", &ActivityUI::TDC),
      Press("ThanhDamLastTopUI", "ThanhDamWarUI", &ThanhDamWarUI::ShowLastTop),
      Press("SetupActivityFormationUI", "ThanhDamWarUI", &ThanhDamWarUI::SetupWarForce),
      {"TDCRegisterRoomUI", [] { OpenScreen<TDCRegisterRoomUI>(); }, "ThanhDamWarUI"},
      FromCastle("TileBattleUI", "ShowTDC"),
      Press("TileBattleShopUI", "TileBattleUI", &TileBattleUI::ShowShop),
      Press("TileBattleHelpUI", "TileBattleUI", &TileBattleUI::ShowHelp),
      Press("TileBattleTopUI", "TileBattleUI", &TileBattleUI::ShowRank),
      Press("TileBattleLogUI", "TileBattleUI", &TileBattleUI::ShowLog),
      Press("TileBattlePlayerBaseUI", "TileBattleUI", &TileBattleUI::ShowBase, true),
      Press("TileBattleEnemyBaseUI", "TileBattleUI", &TileBattleUI::ShowBase, false),
      {"TileBattleEnemyUI",
       [] {
         // Owner 0 means that neither side holds the tile. The boss is ruled out here, as the next
         // way wants just those tiles that have one.
         TouchTile(
             [](const auto& tile) { return tile.Owner() == 0 && !TileBoard::HasBoss(tile.Id()); });
       },
       "TileBattleUI"},
      {"TileBattleBossUI",
       [] {
         // The other half of the unowned tiles. When no boss is left on them, TouchTile throws
         // Lack.
         TouchTile(
             [](const auto& tile) { return tile.Owner() == 0 && TileBoard::HasBoss(tile.Id()); });
       },
       "TileBattleUI"},
      {"TileBattlePlayerUI",
       [] {
         const models::TileMap& map = *live::ThanhDam().MapTDC;
         // Tiles name their owner by side, 1 or 2, and not by the id of the team. If TeamAId is 70
         // and the player's team is 70, his tiles are those with owner 1; with another team they
         // are those with owner 2.
         const int32_t own = Player().Battle().Tdc().Team() == map.TeamAId() ? 1 : 2;
         // `own` is captured by value and compared with each tile, so the first valid tile of the
         // player's own side is touched.
         TouchTile([own](const auto& tile) { return tile.Owner() == own; });
       },
       "TileBattleUI"},
      To<TileBattleSkipMoveUI>(
          [] { return TileBattleSkipMoveUI::Wait{.until = InAMinute(), .price = 5, .cash = 15}; },
          Nothing()),

      Press("ColoaWarRegisterUI", "ActivityUI", &ActivityUI::ColoaWar),
      Press("CoLoaWarHelpUI", "ColoaWarRegisterUI", &ColoaWarRegisterUI::ShowHelp),
      Press("CoLoaWarLastRankUI", "ColoaWarRegisterUI", &ColoaWarRegisterUI::ShowLastTop),
      FromCastle("CoLoaWarBattleUI", "ShowColoaWar"),
      Press("CoLoaWarShopUI", "CoLoaWarBattleUI", &CoLoaWarBattleUI::ShowShop),
      Press("CoLoaWarBattleHelpUI", "CoLoaWarBattleUI", &CoLoaWarBattleUI::ShowHelp),
      Press("CoLoaWarRankUI", "CoLoaWarBattleUI", &CoLoaWarBattleUI::ShowRank),
      To<CoLoaWarPlayerReadyUI>(CoLoaWarPlayerReadyUI::WayOut{.open = true},
                                CoLoaWarPlayerReadyUI::Warriors::Lines()),
  };
}

}  // namespace ways
