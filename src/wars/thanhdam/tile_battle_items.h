#pragma once

#include "wars/thanhdam/tile_board.h"
#include "wars/tiles/war_items.h"

// One item is used at once; the others are aimed at a tile of the board.
class TileBattleItems : public TileWarItems {
 public:
  enum Item { NhanSam = 61, ThanHanh, ChatDoc, DongHo };

  void Show(ITileBattleDataSource& source, TileBoard& board);
  void ShowUsableItems() override;
  void CastOn(int tile);
  void RefreshTargets();  // after tiles have changed hands

  Ref<ItemView> itemNhanSam, itemThanHanh, itemChatDoc, itemDongHo;
  Ref<GrayscaleButton> btnNhanSam, btnThanHanh, btnChatDoc, btnDongHo;

 private:
  const Object* PlaceOfAimed(int32_t itemId) const override;
  void ShowTargets() override { RefreshTargets(); }
  void HideTargets() override { board_->HideHighLightCells(); }
  TileBoard::Cells Targets() const;

  Ref<TileBoard> board_;
};
