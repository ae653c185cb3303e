/*
 * Aims items at the board: Targets names the tiles that the selected item can hit, RefreshTargets
 * lights them, and CastOn sends a touched one to the data source. Lighting and casting share
 * Targets, so they follow one rule. Show has to run first, because it sets the board that Targets
 * reads.
 */
#include "wars/thanhdam/tile_battle_items.h"

#include "data/player/server_clock.h"
#include "framework/dialogs.h"
#include "platform/core/while_alive.h"
#include "texts/wars.h"

UI_BIND(TileBattleItems, itemNhanSam, itemThanHanh, itemChatDoc, itemDongHo, btnNhanSam,
        btnThanHanh, btnChatDoc, btnDongHo)

void TileBattleItems::Show(ITileBattleDataSource& source, TileBoard& board) {
  board_ = &board;
  Begin(source);
}

void TileBattleItems::ShowUsableItems() {
  ShowItem(NhanSam, *itemNhanSam, *btnNhanSam);
  ShowItem(ThanHanh, *itemThanHanh, *btnThanHanh);
  ShowItem(ChatDoc, *itemChatDoc, *btnChatDoc);
  ShowItem(DongHo, *itemDongHo, *btnDongHo);
  for (const auto timer : itemTimers) timer->ShowTimer(LockedUntil(timer->TimerId));
}

const Object* TileBattleItems::PlaceOfAimed(int32_t itemId) const {
  switch (itemId) {
    case ThanHanh:
      return &itemThanHanh->GetObject();
    case ChatDoc:
      return &itemChatDoc->GetObject();
    case DongHo:
      return &itemDongHo->GetObject();
    default:
      return nullptr;
  }
}

TileBoard::Cells TileBattleItems::Targets() const {
  // ThanHanh reaches tiles of the player's own guild at any distance; another item reaches only
  // enemy troops beside him.
  return selectedItemId == ThanHanh ? board_->GetAllyCells(source_->Position())
                                    : board_->GetNeighbourEnemyCells(source_->Position());
}

void TileBattleItems::RefreshTargets() {
  if (started_ && IsItemSelected()) board_->HighLightCells(Targets());
}

void TileBattleItems::CastOn(int tile) {
  constexpr int32_t kDefeated = 0;
  // Shoes carry nobody out of the camp before his army has recovered.
  if (selectedItemId == ThanHanh && source_->LastAction() == kDefeated &&
      source_->LockTo() >= ServerNow()) {
    return ShowMessageTimer(texts::WaitTitle(), texts::DefeatedWait(), source_->LockTo());
  }
  // The targets are worked out afresh, so a tile lost or emptied since it was lit is refused.
  if (!Targets().contains(tile)) return ShowMessage(texts::ItemTitle(), texts::ItemNoTarget());
  // A failed use leaves the item selected for another try.
  source_->UseItem(selectedItemId, {tile}, WhileAlive(this, [this](bool success) {
                     if (success) CancelUseItem();
                   }));
}
