#pragma once

#include "wars/coloa/coloa_war_map.h"
#include "wars/tiles/war_items.h"

// Two items are used at once; the other two are aimed at a warrior on the map, and can only be used
// now and then.
class CoLoaWarItems : public TileWarItems {
 public:
  enum Item { XaTien = 80, BaoHo, CoVu, NhanSam };

  void Show(ITileBattleDataSource& source, CoLoaWarMap& map);
  void ShowUsableItems() override;
  void Refresh();  // each frame: shows when aimed items can be used
  void CastItemOnPlayer(CoLoaBattlePlayer& player);

  Ref<ItemView> itemNhanSam, itemCoVu;
  Ref<ui::Image> itemXaTien, itemBaoHo;
  Ref<ui::Label> countXaTien, countBaoHo;
  Ref<GrayscaleButton> btnNhanSam, btnCoVu;
  Refs<RunningReadyItemTimer> itemReadyTimers;
  Ref<Object> objItemXaTien, objItemBaoHo;

 private:
  bool CheckCanUseItem(int32_t itemId) override;
  bool CheckCanUseReadyItem(int32_t itemId);
  const Object* PlaceOfAimed(int32_t itemId) const override;
  void ShowTargets() override;
  void HideTargets() override { map_->HideHighLightPlayers(); }

  Ref<CoLoaWarMap> map_;
};
