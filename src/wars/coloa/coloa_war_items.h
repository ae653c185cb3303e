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
  void Refresh();  // each frame: when the aimed ones can be used
  void CastItemOnPlayer(CoLoaBattlePlayer& player);
  void CastItemNear(Vec2 place);  // on the map

  Ref<ItemView> itemNhanSam, itemCoVu;
  Ref<ui::Image> itemXaTien, itemBaoHo;
  Ref<ui::Label> countXaTien, countBaoHo;
  Ref<GrayscaleButton> btnNhanSam, btnCoVu;
  Refs<RunningReadyItemTimer> itemReadyTimers;
  Ref<Object> objItemXaTien, objItemBaoHo;
  Ref<Object> drumsWait;  // beaten, for the next fight
  Ref<ui::Label> drumsLeft;

 private:
  bool CheckCanUseItem(int32_t itemId) override;
  bool CheckCanUseReadyItem(int32_t itemId);
  bool DrumsWait() const;
  void ShowDrums();
  std::string WhatItStillDoes(int32_t itemId) const override;
  std::string WhyKeepIt(int32_t itemId) const override;
  const Object* PlaceOfAimed(int32_t itemId) const override;
  void ShowTargets() override;
  void HideTargets() override { map_->HideHighLightPlayers(); }

  Ref<CoLoaWarMap> map_;
  // The shelter in hand: once his army is beaten, his finger would find a comrade in its place.
  bool for_own_army_ = false;
};
