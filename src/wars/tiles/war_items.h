#pragma once

#include "framework/common_ui/game_ui.h"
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

  Event<int32_t> used;     // which: merit and strength may have changed
  Event<> refused;         // to who only watches
  Event<int32_t> missing;  // there is none left of what was touched
  Event<const std::string&> said;

  Refs<TileBattleRunningTimerGroup> itemTimers;
  Ref<Object> objSelectedItem;

 protected:
  void Begin(ITileBattleDataSource& source);
  void ShowItem(int32_t itemId, ItemView& view, GrayscaleButton& button) const;
  int32_t GetItemCount(int32_t itemId) const;  // none for who only watches
  int64_t LockedUntil(int32_t itemId) const { return source_->DelayItems().ValueOr(itemId, 0); }
  // Says how long it takes when not. A touch in the last moments of a wait counts when it is over.
  bool IsFree(int32_t itemId, int64_t locked_until);
  void CancelUseItem();
  static std::string WhatItDoes(int32_t itemId);  // with its name

  virtual bool CheckCanUseItem(int32_t itemId) { return IsFree(itemId, LockedUntil(itemId)); }
  virtual std::string WhatItStillDoes(int32_t) const { return ""; }  // of one that works now
  virtual std::string WhyKeepIt(int32_t itemId) const = 0;           // when it would do nothing now
  std::string WhyKeepGinseng() const;
  // Where an item lies that has to be aimed; none for those used at once.
  virtual const Object* PlaceOfAimed(int32_t itemId) const = 0;
  virtual void ShowTargets() = 0;  // of the item in hand
  virtual void HideTargets() = 0;

  ITileBattleDataSource* source_ = nullptr;
  bool started_ = false;
  int32_t selectedItemId = 0;  // 0: none

 private:
  void UseAtOnce(int32_t itemId);
  void SelectItem(int32_t itemId, const Object& place);
  Task UseWhenFree(int32_t itemId, float seconds);

  TaskHandle soon_;
  bool came_by_itself_ = false;  // to hand, once it had rested
};
