#include "wars/thanhdam/tile_battle_items.h"

#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "platform/core/while_alive.h"

UI_BIND(TileBattleItems, itemNhanSam, itemThanHanh, itemChatDoc, itemDongHo, btnNhanSam,
        btnThanHanh, btnChatDoc, btnDongHo, itemTimers, objSelectedItem, UseItem)

void TileBattleItems::Show(ITileBattleDataSource& source, TileBoard& board) {
  _source = &source;
  _board = &board;
  objSelectedItem->SetActive(false);
  RefreshUsableItems();
}

void TileBattleItems::RefreshUsableItems() {
  inventoryVersion = _source->Items().Version();
  delayItemVersion = _source->DelayItems().Version();
  const auto show = [&](int32_t item, ItemView& view, GrayscaleButton& button) {
    const int32_t count = GetItemCount(item);
    view.ShowItem(item, count);
    button.SetEnableButton(count > 0);
  };
  show(NhanSam, *itemNhanSam, *btnNhanSam);
  show(ThanHanh, *itemThanHanh, *btnThanHanh);
  show(ChatDoc, *itemChatDoc, *btnChatDoc);
  show(DongHo, *itemDongHo, *btnDongHo);
  for (const auto timer : itemTimers) timer->ShowTimer(GetDelayItemTime(timer->TimerId));
}

void TileBattleItems::Refresh() {
  if (_source->DelayItems().Version() != delayItemVersion ||
      _source->Items().Version() != inventoryVersion) {
    RefreshUsableItems();
  }
}

void TileBattleItems::RefreshEachSecond() {
  for (const auto timer : itemTimers) {
    if (timer->RunningTimer) timer->RefreshTimer(false);
  }
}

void TileBattleItems::UseItem(int32_t itemId) {
  GameUI& screens = GameUI::Instance();
  if (_source->ViewOnly()) return screens.ShowMessage(texts::Notice(), texts::OnlyWatching());
  if (GetItemCount(itemId) == 0) {
    if (IsItemSelected()) return CancelUseItem();
    return screens.ShowMessage(texts::ItemTitle(), texts::ItemMissing());
  }
  if (!started_) return;
  if (itemId != NhanSam) {
    if (IsItemSelected() || CheckCanUseItem(itemId)) SelectItem(itemId);
    return;
  }
  if (!IsItemSelected() && CheckCanUseItem(itemId)) {
    _source->UseItem(itemId, {}, WhileAlive(this, [this](bool success) {
                       if (!success) return;
                       RefreshUsableItems();
                       used();
                     }));
  }
  CancelUseItem();
}

bool TileBattleItems::CheckCanUseItem(int32_t itemId) const {
  const int64_t until = GetDelayItemTime(itemId);
  if (until < PlayerModel::ServerNow()) return true;
  GameUI::Instance().ShowMessageTimer(texts::ItemTitle(), texts::ItemWaits(), until);
  return false;
}

// The same item again is put back.
void TileBattleItems::SelectItem(int32_t itemId) {
  if (selectedItemId == itemId) return CancelUseItem();
  selectedItemId = itemId;
  const ItemView& view = itemId == DongHo    ? *itemDongHo
                         : itemId == ChatDoc ? *itemChatDoc
                                             : *itemThanHanh;
  objSelectedItem->SetActive(true);
  objSelectedItem->Place().SetWorldPosition(view.GetObject().Place().WorldPosition());
  RefreshTargets();
}

void TileBattleItems::CancelUseItem() {
  selectedItemId = 0;
  objSelectedItem->SetActive(false);
  _board->HideHighLightCells();
}

TileBoard::Cells TileBattleItems::Targets() const {
  return selectedItemId == ThanHanh ? _board->GetAllyCells(_source->Position())
                                    : _board->GetNeighbourEnemyCells(_source->Position());
}

void TileBattleItems::RefreshTargets() {
  if (started_ && IsItemSelected()) _board->HighLightCells(Targets());
}

void TileBattleItems::CastOn(int tile) {
  GameUI& screens = GameUI::Instance();
  const bool isDefeated =
      _source->LastAction() == 0 && _source->LockTo() >= PlayerModel::ServerNow();
  if (selectedItemId == ThanHanh && isDefeated) {
    return screens.ShowMessageTimer(texts::WaitTitle(), texts::DefeatedWait(), _source->LockTo());
  }
  if (!Targets().contains(tile)) {
    return screens.ShowMessage(texts::ItemTitle(), texts::ItemNoTarget());
  }
  _source->UseItem(selectedItemId, {tile}, WhileAlive(this, [this](bool success) {
                     if (success) CancelUseItem();
                   }));
}
