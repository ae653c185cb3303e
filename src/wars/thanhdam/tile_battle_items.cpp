#include "wars/thanhdam/tile_battle_items.h"

#include <utility>

#include "data/player/server_clock.h"
#include "framework/dialogs.h"
#include "platform/core/clock.h"
#include "platform/core/while_alive.h"
#include "tables/equipment.h"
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
  return selectedItemId == ThanHanh ? board_->GetAllyCells(source_->Position())
                                    : board_->GetNeighbourEnemyCells(source_->Position());
}

void TileBattleItems::RefreshTargets() {
  if (!started_ || !IsItemSelected()) return;
  const TileBoard::Cells targets = Targets();
  if (!targets.empty() || is_cast_) {
    aimed_at_ = targets;
    went_back_ = 0;
    return board_->HighLightCells(targets);
  }
  said(WhyNone());
  went_back_at_ = clocks::GameSeconds();
  went_back_ = selectedItemId;
  CancelUseItem();
}

void TileBattleItems::ShowTargets() {
  aimed_at_.clear();
  RefreshTargets();
}

// Whoever still touches where it could be used wants no march there: he hears that it is gone.
bool TileBattleItems::WasMeantBy(int tile) {
  constexpr double kAims = 0.7, kLooks = 8;
  const double gone = clocks::GameSeconds() - went_back_at_;
  if (went_back_ == 0 || gone < kAims) return went_back_ != 0;
  const int32_t item = std::exchange(went_back_, 0);
  if (gone >= kLooks || !aimed_at_.contains(tile)) return false;
  said(IsJustBeaten() ? texts::ItemBackInCamp()
                      : texts::ItemPutBack(GameAssets::NameOf<tables::ItemInfo>(item)));
  return true;
}

bool TileBattleItems::IsJustBeaten() const {
  return source_->LastAction() == 0 && source_->LockTo() >= ServerNow();
}

// Shoes carry nobody out of the camp before his army has recovered: nothing is lit for them.
bool TileBattleItems::CheckCanUseItem(int32_t itemId) {
  return (itemId != ThanHanh || !IsRecovering()) && TileWarItems::CheckCanUseItem(itemId);
}

bool TileBattleItems::IsRecovering() const {
  if (!IsJustBeaten()) return false;
  ShowMessageTimer(texts::WaitTitle(), texts::DefeatedWait(), source_->LockTo());
  return true;
}

// Whoever reaches for it in the moment of a defeat hears of that.
std::string TileBattleItems::WhyKeepIt(int32_t) const {
  const std::string why = WhyKeepGinseng();
  return !why.empty() && IsJustBeaten() ? texts::ArmyIsFreshInCamp() : why;
}

std::string TileBattleItems::WhyNone() const {
  if (IsJustBeaten()) return texts::ItemBackInCamp();
  return selectedItemId == ThanHanh ? texts::ItemNoOwnTile() : texts::ItemNoEnemyNear();
}

// Whoever stood there may just have left.
std::string TileBattleItems::WhyNotOn(int tile) const {
  const bool near =
      TileGrid::IsWithinStep(source_->Position(), tile) && !TileGrid::IsCellBase(tile);
  return near && selectedItemId != ThanHanh ? texts::ItemNoEnemyHere() : texts::ItemNoTarget();
}

void TileBattleItems::CastOn(int tile) {
  if (selectedItemId == ThanHanh && IsRecovering()) return;
  if (!Targets().contains(tile)) {
    return ShowMessage(texts::ItemTitle(), WhyNotOn(tile));
  }
  is_cast_ = true;
  source_->UseItem(selectedItemId, {tile}, WhileAlive(this, [this](bool success) {
                     is_cast_ = false;
                     if (!success) return RefreshTargets();
                     const int32_t item = selectedItemId;
                     CancelUseItem();
                     used(item);
                   }));
}
