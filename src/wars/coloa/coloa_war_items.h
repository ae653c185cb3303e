#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/number_run.h"
#include "framework/common_ui/touch_parts.h"
#include "wars/coloa/coloa_war_map.h"
#include "wars/tiles/data_sources.h"
#include "wars/tiles/map_cells.h"

// The war items at hand. Two are used at once; the other two are taken up and then aimed at a
// warrior on the map, and can only be used now and then.
class CoLoaWarItems : public Component {
 public:
  enum Item { XaTien = 80, BaoHo, CoVu, NhanSam };

  void Show(ITileBattleDataSource& source, CoLoaWarMap& map);
  void Start() { started_ = true; }
  void RefreshUsableItems();
  void Refresh();            // each frame while the war runs
  void RefreshEachSecond();  // how long items are still locked

  void UseItem(int32_t itemId);
  void CastItemOnPlayer(CoLoaBattlePlayer& player);

  Event<> used;  // something was used: merit and strength may have changed

  Ref<ItemView> itemNhanSam, itemCoVu;
  Ref<ui::Image> itemXaTien, itemBaoHo;
  Ref<GrayscaleButton> btnNhanSam, btnCoVu;
  Refs<TileBattleRunningTimerGroup> itemTimers;
  Refs<RunningReadyItemTimer> itemReadyTimers;
  Ref<Object> objSelectedItem, objItemXaTien, objItemBaoHo;

 private:
  bool CheckCanUseItem(int32_t itemId) const;
  bool CheckCanUseReadyItem(int32_t itemId) const;
  void SelectItem(int32_t itemId);
  void CancelUseItem();
  int64_t LockedUntil(int32_t itemId) const { return _source->DelayItems().ValueOr(itemId, 0); }

  ITileBattleDataSource* _source = nullptr;
  Ref<CoLoaWarMap> _map;
  bool started_ = false;
  int32_t selectedItemId = 0;  // 0: none
  int32_t inventoryVersion = 0, delayItemVersion = 0;
};
