/*
 * Handles taps on war items: UseItem either spends an item at once or takes it in hand to be
 * aimed, and a further tap can put it back. Subclasses say where aimed items lie and how targets
 * are marked. Begin must run first, since counts and locks are read from the source it stores.
 */
#include "wars/tiles/war_items.h"

#include "data/player/server_clock.h"
#include "data/texts.h"
#include "framework/common_ui/name_on_hold.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "platform/core/while_alive.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/wars.h"

UI_BIND(TileWarItems, itemTimers, objSelectedItem, UseItem)

void TileWarItems::Begin(ITileBattleDataSource& source) {
  source_ = &source;
  objSelectedItem->SetActive(false);
  ShowUsableItems();
  // Redraws the items when their counts or lock times change.
  ModelWatch::On(*this).Watch(
      [this](PlayerState&) {
        return ModelWatch::Objects{&source_->Items(), &source_->DelayItems()};
      },
      [this] { ShowUsableItems(); });
}

void TileWarItems::RefreshEachSecond() {
  for (const auto timer : itemTimers) {
    if (timer->RunningTimer) timer->RefreshTimer(false);
  }
}

int32_t TileWarItems::GetItemCount(int32_t itemId) const {
  return source_->ViewOnly() ? 0 : source_->Items().ValueOr(itemId, 0);
}

void TileWarItems::ShowItem(int32_t itemId, ItemView& view, GrayscaleButton& button) const {
  const int32_t count = GetItemCount(itemId);
  view.ShowItem(itemId, count);
  NameOnHold::Set(view, WhatItDoes(itemId));
  button.SetEnableButton(count > 0);
}

std::string TileWarItems::WhatItDoes(int32_t itemId) {
  const auto& item = tables::ItemInfo::mapInfo.OrUnknown(itemId);
  return texts::ItemDoes(GameAssets::GetLocalizeText(item.Name),
                         GameAssets::GetLocalizeText(item.EffectDetail));
}

bool TileWarItems::IsFree(int64_t locked_until) {
  // Strictly earlier, so an item locked until 100 is still locked at 100 and free at 101.
  if (locked_until < ServerNow()) return true;
  ShowMessageTimer(texts::ItemTitle(), texts::ItemWaits(), locked_until);
  return false;
}

// Who has one in hand puts it back with any that is used at once.
void TileWarItems::UseItem(int32_t itemId) {
  if (source_->ViewOnly()) return refused();
  // Tapping an item that has run out still puts back the one in hand; the message appears when the
  // hand is empty.
  if (GetItemCount(itemId) == 0) {
    if (IsItemSelected()) return CancelUseItem();
    return ShowMessage(texts::ItemTitle(), texts::ItemMissing());
  }
  // Comes after the count check, so a missing item is reported even before the start.
  if (!started_) return refused();
  if (const Object* place = PlaceOfAimed(itemId)) {
    if (IsItemSelected() || CheckCanUseItem(itemId)) SelectItem(itemId, *place);
    return;
  }
  if (IsItemSelected()) return CancelUseItem();
  if (CheckCanUseItem(itemId)) UseAtOnce(itemId);
}

void TileWarItems::UseAtOnce(int32_t itemId) {
  source_->UseItem(itemId, {}, WhileAlive(this, [this](bool success) {
                     // A failed use changes nothing on screen and does not raise used.
                     if (!success) return;
                     ShowUsableItems();
                     used();
                   }));
}

void TileWarItems::SelectItem(int32_t itemId, const Object& place) {
  // A second tap on the item in hand puts it back.
  if (selectedItemId == itemId) return CancelUseItem();
  selectedItemId = itemId;
  objSelectedItem->SetActive(true);
  objSelectedItem->Place().SetWorldPosition(place.Place().WorldPosition());
  ShowTargets();
}

void TileWarItems::CancelUseItem() {
  selectedItemId = 0;
  objSelectedItem->SetActive(false);
  HideTargets();
}
