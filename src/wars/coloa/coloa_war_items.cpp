/*
 * Ties the war's items to their buttons, counts and timers, and decides when an aimed one may be
 * cast. Show comes first, since it stores the map and passes the source to the base class.
 * ShowUsableItems then redraws everything, while Refresh keeps the timers of aimed items going.
 * CastItemOnPlayer sends the selected item with the touched warrior's id.
 */
#include "wars/coloa/coloa_war_items.h"

#include "data/player/server_clock.h"
#include "framework/common_ui/name_on_hold.h"
#include "platform/core/while_alive.h"
#include "tables/equipment.h"

UI_BIND(CoLoaWarItems, itemNhanSam, itemCoVu, itemXaTien, itemBaoHo, countXaTien, countBaoHo,
        btnNhanSam, btnCoVu, itemReadyTimers, objItemXaTien, objItemBaoHo)

namespace {

// An aimed item can be used for a while, then it rests.
struct Cycle {
  int32_t rest = 0, ready = 0;  // seconds
};
Cycle CycleOf(int32_t itemId) {
  // A missing param counts as 0, so both times can be 0; CheckCanUseReadyItem must not divide by
  // their sum then.
  const auto& params = tables::ItemInfo::mapInfo.OrUnknown(itemId).Params;
  return {params.ValueOr(0, 0), params.ValueOr(1, 0)};
}

}  // namespace

void CoLoaWarItems::Show(ITileBattleDataSource& source, CoLoaWarMap& map) {
  map_ = &map;
  itemXaTien->SetSprite(GameAssets::GetItemIcon(XaTien));
  itemBaoHo->SetSprite(GameAssets::GetItemIcon(BaoHo));
  Begin(source);
}

void CoLoaWarItems::ShowUsableItems() {
  ShowItem(NhanSam, *itemNhanSam, *btnNhanSam);
  ShowItem(CoVu, *itemCoVu, *btnCoVu);
  for (const auto& [item, count] : {std::pair(XaTien, countXaTien), {BaoHo, countBaoHo}}) {
    count->SetShown(!source_->ViewOnly());
    count->SetText(fmt::to_string(GetItemCount(item)));
  }
  for (const auto& [item, aimed] : {std::pair(XaTien, objItemXaTien), {BaoHo, objItemBaoHo}}) {
    auto& button = *aimed->Get<GrayscaleButton>();
    button.SetEnableButton(!source_->ViewOnly());
    NameOnHold::Set(button, WhatItDoes(item));
  }
  if (source_->ViewOnly()) {
    for (const auto timer : itemTimers) timer->SetShown(false);
    return;
  }
  if (!started_) return;
  for (const auto timer : itemTimers) timer->ShowTimer(LockedUntil(timer->TimerId));
  for (const auto timer : itemReadyTimers) {
    const Cycle cycle = CycleOf(timer->TimerId);
    timer->ShowTimer(LockedUntil(timer->TimerId), cycle.rest, cycle.ready);
  }
}

void CoLoaWarItems::Refresh() {
  if (source_->ViewOnly() || !started_) return;
  for (const auto timer : itemReadyTimers) {
    timer->RefreshTimer();
    // Tested after the timer was refreshed, so that a selection ends in the same frame in which
    // its timer is found running.
    if (selectedItemId == timer->TimerId && timer->RunningTimer()) CancelUseItem();
  }
}

const Object* CoLoaWarItems::PlaceOfAimed(int32_t itemId) const {
  return itemId == XaTien ? objItemXaTien.Get() : itemId == BaoHo ? objItemBaoHo.Get() : nullptr;
}

void CoLoaWarItems::ShowTargets() {
  selectedItemId == BaoHo ? map_->HighLightAllies() : map_->HighLightEnemies();
}

bool CoLoaWarItems::CheckCanUseItem(int32_t itemId) {
  return PlaceOfAimed(itemId) ? CheckCanUseReadyItem(itemId)
                              : TileWarItems::CheckCanUseItem(itemId);
}

bool CoLoaWarItems::CheckCanUseReadyItem(int32_t itemId) {
  const int64_t now = ServerNow(), locked = LockedUntil(itemId);
  if (locked <= 0) return true;  // never used
  if (now < locked) return IsFree(locked);
  const Cycle cycle = CycleOf(itemId);
  const int64_t round = int64_t{cycle.rest} + cycle.ready;
  // From `locked` on, ready and rest take turns, ready first. With ready 10, rest 30 and locked
  // 100, use begins at 100, 140 and 180. At 145 one round has passed, `ends` is 150 and the item
  // can be used; at 155 the next chance is 180.
  const int64_t ends = locked + (round > 0 ? (now - locked) / round * round : 0) + cycle.ready;
  return now <= ends || IsFree(ends + cycle.rest);
}

void CoLoaWarItems::CastItemOnPlayer(CoLoaBattlePlayer& player) {
  map_->Name(player);
  if (!IsItemSelected()) return;
  // The answer comes later: the item is captured by value because the selection may change, and
  // the target is tested again because the figure may be gone or inactive by then.
  source_->UseItem(
      selectedItemId, {player.PlayerId},
      WhileAlive(this, [this, item = selectedItemId, target = Ref(&player)](bool success) {
        if (!success) return;
        ShowUsableItems();
        if (item == XaTien && target && target->GetObject().IsActive()) {
          map_->StartTask(map_->ShowArrowEffect(target));
        }
      }));
}
