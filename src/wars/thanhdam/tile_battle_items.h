#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "wars/thanhdam/tile_board.h"
#include "wars/tiles/data_sources.h"

// The war items at hand. One is used at once; the others are taken up first, and then aimed at a
// tile of the board.
class TileBattleItems : public Component {
 public:
  enum Item { NhanSam = 61, ThanHanh, ChatDoc, DongHo };

  void Show(ITileBattleDataSource& source, TileBoard& board);
  void Start() { started_ = true; }
  void RefreshUsableItems();
  void Refresh();  // when what is at hand has changed
  void RefreshEachSecond();

  void UseItem(int32_t itemId);
  bool IsItemSelected() const { return selectedItemId != 0; }
  void CastOn(int tile);
  void RefreshTargets();  // the tiles have changed hands

  Event<> used;  // at once: merit and strength may have changed

  Ref<ItemView> itemNhanSam, itemThanHanh, itemChatDoc, itemDongHo;
  Ref<GrayscaleButton> btnNhanSam, btnThanHanh, btnChatDoc, btnDongHo;
  Refs<TileBattleRunningTimerGroup> itemTimers;
  Ref<Object> objSelectedItem;

 private:
  int32_t GetItemCount(int32_t itemId) const { return _source->Items().ValueOr(itemId, 0); }
  int64_t GetDelayItemTime(int32_t itemId) const {
    return _source->DelayItems().ValueOr(itemId, 0);
  }
  bool CheckCanUseItem(int32_t itemId) const;
  void SelectItem(int32_t itemId);
  void CancelUseItem();
  TileBoard::Cells Targets() const;

  ITileBattleDataSource* _source = nullptr;
  Ref<TileBoard> _board;
  bool started_ = false;
  int32_t selectedItemId = 0;  // 0: none
  int32_t inventoryVersion = 0, delayItemVersion = 0;
};
