// What the player does on the board of the ThanhDam war, and the dialogs that it opens.
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/costs.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "messages/tile_war.h"
#include "models/fights.h"
#include "platform/core/while_alive.h"
#include "session/game_states.h"
#include "texts/wars.h"
#include "wars/thanhdam/tile_battle_ui.h"
#include "wars/tiles/log_texts.h"
#include "wars/tiles/tile_battle_top_ui.h"
#include "wars/tiles/tile_dialogs.h"

namespace {

// The values are compared with LastAction(), so their order counts: Defeated is 0 and Moved is 1.
// Any other number is treated as some other action.
enum Action { Defeated, Moved };  // that the player waits after

}  // namespace

// --- On the board ---

void TileBattleUI::Touch(int tile) {
  if (!CanFight()) return;
  // The order of these tests sets what a touch means. A selected item comes first, so it can be
  // cast on a base or on the player's own tile as well.
  if (items->IsItemSelected()) return items->CastOn(tile);
  if (tile == dataSource->Position()) {
    isPlayerSelected = !isPlayerSelected;
    return mapRect->SelectPlayer(isPlayerSelected);
  }
  // Bases don't react here; ShowBase opens their dialogs.
  if (TileGrid::IsCellBase(tile)) return;
  if (!isPlayerSelected) return ShowTile(tile);
  TouchAsPlayer(tile);
}

bool TileBattleUI::WasBeaten() const {
  // Defeated is 0, which a LastAction that was never set may equal too, so a time of death is
  // required as well.
  return dataSource->LastAction() == Defeated && dataSource->DiedAt() > 0;
}

void TileBattleUI::TouchAsPlayer(int tile) {
  if (!TileGrid::IsWithinStep(dataSource->Position(), tile)) {
    return ShowMessage(texts::TileMoveTitle(), texts::TileTooFar());
  }
  // The lock includes its last second: with LockTo equal to the current time the player is still
  // offered the skip.
  if (dataSource->LockTo() < ServerNow()) return MoveToCell(tile, false, 0, nullptr);
  ShowSkipMove(tile);
}

void TileBattleUI::MoveToCell(int tile, bool isSkip, int32_t costCash,
                              std::function<void()> onSuccess) {
  dataSource->MoveTile(
      battleId, tile, isSkip, costCash,
      WhileAlive(this, [this, onSuccess](const std::shared_ptr<TdcMoveResponse>& reply) {
        if (!reply->Success()) return;
        // The new wait is shown first, then onSuccess closes the dialog that asked for payment,
        // and only then does the board or the battle follow.
        RefreshWaiting();
        if (onSuccess) onSuccess();
        // Without a script, or with an id of 0 or less, there is no fight to show and the figure
        // just moves.
        if (!reply->Script || reply->Script->Id() <= 0) return UpdatePlayerPos();
        ShowBattle(reply->Script, false);
      }));
}

// Somebody who was defeated pays for new troops, others for being faster.
void TileBattleUI::ShowSkipMove(int tile) {
  constexpr int32_t kMovePrice = 13, kActionPrice = 14;
  const PlayerState& player = Player();
  const int32_t action = dataSource->LastAction();
  // How far into the battle the player fell: a start at 1000 and a death at 1300 give 300. Without
  // a death DiedAt may be 0, and the limit keeps the result from going negative.
  const int64_t lived = std::max<int64_t>(0, dataSource->DiedAt() - battleData->StartAt());
  TileBattleSkipMoveUI::Wait wait{.until = dataSource->LockTo()};
  if (action == Defeated) {
    wait.defeated = true;
    // Both prices depend on that time, and the gold price on the player's level too.
    wait.price = DataHelper::TileBattleCostRebornGold(lived, player.Game().Level());
    wait.cash = DataHelper::TileBattleCostRebornCash(lived);
  } else {
    // Skipping costs 5 after a move and 10 after any other action, while the cash price is looked
    // up by its id.
    wait.price = action == Moved ? 5 : 10;
    wait.cash = stock::GetPrice(action == Moved ? kMovePrice : kActionPrice, player);
  }
  const auto pay = [this, tile, until = wait.until, cash = wait.cash](TileBattleSkipMoveUI& dialog,
                                                                      bool isCash) {
    if (dataSource->LockTo() != until) return dialog.Close();  // another wait, at another price
    // Cash 0 with isSkip true means paying in gold. The dialog closes only after a successful
    // reply.
    MoveToCell(
        tile, true, isCash ? static_cast<int32_t>(cash) : 0,
        WhileAlive(&dialog, [&dialog, held = lost_answers::Await(&dialog)] { dialog.Close(); }));
  };
  OpenScreen<TileBattleSkipMoveUI>(ClosesWith(this), wait, pay);
}

// --- Tiles and bases, looked at closely ---

Shared<models::Tile>& TileBattleUI::GetTile(int tileId) {
  Shared<models::Tile>& tile = tilesData[tileId];
  // Callers use the tile without a null test: ShowTile asks for the version even of a tile that
  // was never fetched.
  if (!tile) tile = Shared<models::Tile>::Make();
  return tile;
}

void TileBattleUI::FetchTile(int tile, int64_t version, OnTile then) {
  dataSource->GetTile(
      battleId, tile, version,
      WhileAlive(this, [this, tile, then](const std::shared_ptr<TdcGetTileResponse>& reply) {
        if (!reply->Success()) return;
        const Shared<models::Tile>& data = GetTile(tile);
        // A reply without tile data leaves the stored tile as it is, and `then` runs with that
        // one.
        if (!reply->TileData.IsNone()) data->Sync(reply->TileData, nullptr);
        then(data);
      }));
}

// The dialog class and the template name are separate, since one class serves both a tile and a
// base, each with its own layout.
template <class Dialog>
void TileBattleUI::OpenTile(const char* name, const Shared<models::Tile>& data, bool teamA) {
  const ShownTileWar war{battleId, *dataSource, *battleData, dataSource->GetTeamAIcon(*battleData),
                         dataSource->GetTeamBIcon(*battleData)};
  OpenScreen<Dialog>(Template{name}, ClosesWith(this), war, data, teamA);
}

void TileBattleUI::ShowTile(int tile) {
  FetchTile(tile, GetTile(tile)->Version(), [this, tile](const Shared<models::Tile>& data) {
    const int32_t owner = data->OwnerId();
    // Owner 1 is team A, 2 is team B and 0 is nobody.
    if (owner == (playerIsTeamA ? 1 : 2)) {
      return OpenTile<TileBattlePlayerUI>("TileBattlePlayerUI", data, playerIsTeamA);
    }
    // For a player of team A, owner 2 opens the enemy dialog, and so does owner 0 where there is
    // no boss. The boss dialog is left for a tile with a boss that nobody owns.
    if (owner != 0 || !TileBoard::HasBoss(tile)) {
      return OpenTile<TileBattleEnemyUI>("TileBattleEnemyUI", data, !playerIsTeamA);
    }
    OpenTile<TileBattleBossUI>("TileBattleBossUI", data, playerIsTeamA);
  });
}

void TileBattleUI::ShowBase(bool teamA) {
  if (!CanAct()) return;
  // Sends the version of the whole battle data, where ShowTile sends that of the single tile.
  FetchTile(teamA ? TileGrid::TILE_BASE_A : TileGrid::TILE_BASE_B, battleData->DataVersion(),
            [this, teamA](const Shared<models::Tile>& data) {
              if (teamA == playerIsTeamA) {
                OpenTile<TileBattlePlayerUI>("TileBattlePlayerBaseUI", data, teamA);
              } else {
                OpenTile<TileBattleEnemyUI>("TileBattleEnemyBaseUI", data, teamA);
              }
            });
}

// --- The other dialogs ---

std::string TileBattleUI::ForceTitle() {
  return texts::TileWarForce();
}

void TileBattleUI::ShowShop() {
  // The shop and the forces require CanAct(), while help, rankings and log open without it.
  if (CanAct()) OpenShop("TileBattleShopUI", *items);
}

void TileBattleUI::ShowHelp() {
  GameUI::Instance().OpenNow<UIController>(Template{"TileBattleHelpUI"}, ClosesWith(this));
}

void TileBattleUI::ShowRank() {
  TileBattleTopUI::Open(*this, playerIsTeamA, battleId, battleData, *dataSource, rankings_);
}

void TileBattleUI::ShowLog() {
  OpenLog(battleData->Logs(), false);
}

void TileBattleUI::ShowSetupForces() {
  const int position = dataSource->Position();
  if (!CanAct()) return;
  // True only while the player stands in the base of his own team; the other team's base doesn't
  // count.
  OpenForces(playerIsTeamA ? TileGrid::IsCellBaseA(position) : TileGrid::IsCellBaseB(position));
}

// --- What the dialogs ask ---

GameAssets::Sprite TileBattleUI::LogIcon(int32_t myGuildId, const models::TileBattleLog& logData) {
  return UIHelper::TileBattleLogIcon(myGuildId, logData);
}
std::string TileBattleUI::LogText(int32_t myGuildId, const models::TileBattleLog& logData) {
  return UIHelper::TileBattleLogText(myGuildId, logData);
}
