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
  void RefreshTargets();  // the tiles have changed hands
  // A touch that still aims one that has gone back by itself.
  bool WasMeantBy(int tile);

  Ref<ItemView> itemNhanSam, itemThanHanh, itemChatDoc, itemDongHo;
  Ref<GrayscaleButton> btnNhanSam, btnThanHanh, btnChatDoc, btnDongHo;

 private:
  bool CheckCanUseItem(int32_t itemId) override;
  const Object* PlaceOfAimed(int32_t itemId) const override;
  std::string WhyKeepIt(int32_t) const override;
  void ShowTargets() override;
  void HideTargets() override { board_->HideHighLightCells(); }
  TileBoard::Cells Targets() const;
  bool IsJustBeaten() const;  // and rests in the camp
  bool IsRecovering() const;  // the same, and says so
  std::string WhyNone() const;
  std::string WhyNotOn(int tile) const;

  Ref<TileBoard> board_;
  TileBoard::Cells aimed_at_;  // where the last one could be used
  int32_t went_back_ = 0;      // it has by itself, and nothing was touched since
  double went_back_at_ = 0;
  bool is_cast_ = false;  // and the server hasn't answered
};
