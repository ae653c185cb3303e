#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/number_run.h"
#include "framework/common_ui/touch_parts.h"
#include "wars/tiles/data_sources.h"
#include "wars/tiles/map_cells.h"

// The war items at hand. Some are used at once; the others are taken up first, and then aimed at
// something on the map.
class TileWarItems : public Component {
 public:
  void Start() { started_ = true; }
  virtual void ShowUsableItems() = 0;
  void RefreshEachSecond();  // how long items are still locked

  void UseItem(int32_t itemId);
  bool IsItemSelected() const { return selectedItemId != 0; }

  Event<> used;     // merit and strength may have changed
  Event<> refused;  // the player only watches, or the war has yet to begin

  Refs<TileBattleRunningTimerGroup> itemTimers;
  Ref<Object> objSelectedItem;

 protected:
  void Begin(ITileBattleDataSource& source);
  void ShowItem(int32_t itemId, ItemView& view, GrayscaleButton& button) const;
  int32_t GetItemCount(int32_t itemId) const;  // 0 for who only watches
  int64_t LockedUntil(int32_t itemId) const { return source_->DelayItems().ValueOr(itemId, 0); }
  static bool IsFree(int64_t locked_until);  // if not, says how long it takes
  void CancelUseItem();
  static std::string WhatItDoes(int32_t itemId);  // the item's name and effect

  virtual bool CheckCanUseItem(int32_t itemId) { return IsFree(LockedUntil(itemId)); }
  // Where an aimed item lies; nullptr for items used at once.
  virtual const Object* PlaceOfAimed(int32_t itemId) const = 0;
  virtual void ShowTargets() = 0;  // marks what the item in hand can be aimed at
  virtual void HideTargets() = 0;

  ITileBattleDataSource* source_ = nullptr;
  bool started_ = false;
  int32_t selectedItemId = 0;  // 0: none

 private:
  void UseAtOnce(int32_t itemId);
  void SelectItem(int32_t itemId, const Object& place);
};
