// What the player does in the war for the castle, and what the dialogs are told that it opens.
#include "calls/coloa_war.h"
#include "data/player/player.h"
#include "data/rules/costs.h"
#include "framework/common_ui/game_ui.h"
#include "messages/coloa_war.h"
#include "models/battle.h"
#include "models/coloa_war.h"
#include "models/guild.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "platform/core/while_alive.h"
#include "texts/wars.h"
#include "wars/coloa/coloa_war_battle_ui.h"
#include "wars/coloa/coloa_war_player_ready_ui.h"
#include "wars/coloa/coloa_war_rank_ui.h"
#include "wars/tiles/log_texts.h"

namespace {

// The position of a player who stands on no cell; both the way out and the setting up of forces
// test for it.
constexpr int32_t kOffTheMap = -1;

}  // namespace

// --- Going out ---

void CoLoaWarBattleUI::Go(int cellId) {
  // The checks run from the general to the particular, and the server is asked only when all have
  // passed. An unknown cell ends it silently, an enemy camp with a message.
  if (!CanFight()) return;
  const models::ColoaCell* cell = _battleData->Cells().Find(cellId);
  if (cell == nullptr) return;
  if (map->IsEnemyCell(*cell)) return Tell(texts::CampIsTheirs());
  // The reply comes later, so the callback is tied to the life of this screen and holds its own
  // copy of the cell id. A failed reply opens no dialog. The warriors are copied out of the reply,
  // and the dialog then owns them.
  NET_COLOA_FetchDuPhong(cellId, WhileAlive(this, [this, cellId](const auto& reply) {
                           if (reply->Success()) {
                             ShowReserves(cellId, reply->ListWarrior->CopyValues());
                           }
                         }));
}

// Opens the dialog for going out with the prices of the moment. For a start at 1000 and a death at
// 1600 the price rules get 600; a death time before the start, such as 0, counts as 0 and not as a
// negative span.
void CoLoaWarBattleUI::ShowReserves(int32_t cellId,
                                    std::vector<Shared<const models::CLWarrior>> warriors) {
  // The later one falls, the more it costs to come back at once.
  const int64_t fought = std::max<int64_t>(0, dataSource->DiedAt() - _battleData->StartTime()[0]);
  const bool waits = IsWaitingReborn();
  const int32_t level = Player().Game().Level();
  // Both prices are 0 unless he waits to be reborn. Only the gold depends on his level. The lock
  // is handed over as a point in time, not as what is left of it.
  const CoLoaWarPlayerReadyUI::WayOut way{
      .cell = cellId,
      .open = dataSource->Position() == kOffTheMap,
      .locked_until = dataSource->LockTo(),
      .gold = waits ? DataHelper::CoLoa_CostRebornGold(fought, level) : 0,
      .cash = waits ? DataHelper::CoLoa_CostRebornCash(fought) : 0};
  GameUI::Instance().OpenNow<CoLoaWarPlayerReadyUI>(ClosesWith(this), way, std::move(warriors));
}

void CoLoaWarBattleUI::SetupForces() {
  // The same test as for `open` in ShowReserves().
  OpenForces(dataSource->Position() == kOffTheMap);
}

// --- Shop, ranking, chronicle, help ---

void CoLoaWarBattleUI::ShowShop() {
  OpenShop("CoLoaWarShopUI", *items);
}

void CoLoaWarBattleUI::ShowRank() {
  CoLoaWarRankUI::Open(*this, battleId);
}

void CoLoaWarBattleUI::ShowLog() {
  OpenLog(_battleData->CombatLogs(), true);
}

void CoLoaWarBattleUI::ShowHelp() {
  // The help needs no class of its own: a plain controller shows the template.
  GameUI::Instance().OpenNow<UIController>(Template{"CoLoaWarBattleHelpUI"}, ClosesWith(this));
}

// --- For the dialogs ---

GameAssets::Sprite CoLoaWarBattleUI::LogIcon(int32_t myGuildId,
                                             const models::TileBattleLog& logData) {
  return UIHelper::CLLogIcon(myGuildId, logData);
}
// Unlike the icon, the text also depends on which guild owns the castle.
std::string CoLoaWarBattleUI::LogText(int32_t myGuildId, const models::TileBattleLog& logData) {
  return UIHelper::CLLogText(myGuildId, _battleData->OwnerGuildId(), logData);
}
std::string CoLoaWarBattleUI::ForceTitle() {
  return texts::CastleWarForce();
}
// Sides go by guild here: Show() compares this id with the owner's, so whoever isn't of the owning
// guild is treated as an attacker.
int32_t CoLoaWarBattleUI::MyTeamId() const {
  return Player().Communication().GuildId();
}
