#include "wars/coloa/coloa_war_items.h"

#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "platform/core/while_alive.h"
#include "tables/equipment.h"

UI_BIND(CoLoaWarItems, itemNhanSam, itemCoVu, itemXaTien, itemBaoHo, btnNhanSam, btnCoVu,
        itemTimers, itemReadyTimers, objSelectedItem, objItemXaTien, objItemBaoHo, UseItem)

namespace {

// An aimed item can be used for a while, then it rests.
struct Cycle {
  int32_t rest = 0, ready = 0;  // seconds
};
Cycle CycleOf(int32_t itemId) {
  const auto& params = tables::ItemInfo::mapInfo[itemId].Params;
  return {params[0], params[1]};
}

bool IsFree(int64_t lockedUntil) {
  if (lockedUntil < PlayerModel::ServerNow()) return true;
  GameUI::Instance().ShowMessageTimer(texts::ItemTitle(), texts::ItemWaits(), lockedUntil);
  return false;
}

}  // namespace

void CoLoaWarItems::Show(ITileBattleDataSource& source, CoLoaWarMap& map) {
  _source = &source;
  _map = &map;
  itemXaTien->SetSprite(GameAssets::GetItemIcon(XaTien));
  itemBaoHo->SetSprite(GameAssets::GetItemIcon(BaoHo));
  RefreshUsableItems();
}

void CoLoaWarItems::RefreshUsableItems() {
  const bool watches = _source->ViewOnly();
  inventoryVersion = _source->Items().Version();
  delayItemVersion = _source->DelayItems().Version();
  const auto show = [&](int32_t item, ItemView& view, GrayscaleButton& button) {
    const int32_t count = watches ? 0 : _source->Items().ValueOr(item, 0);
    view.ShowItem(item, count);
    button.SetEnableButton(count > 0);
  };
  show(NhanSam, *itemNhanSam, *btnNhanSam);
  show(CoVu, *itemCoVu, *btnCoVu);
  if (watches) {
    for (const auto timer : itemTimers) timer->GetObject().SetActive(false);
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
  if (_source->ViewOnly()) return;
  if (started_) {
    for (const auto timer : itemReadyTimers) {
      timer->RefreshTimer();
      if (selectedItemId == timer->TimerId && timer->RunningTimer()) CancelUseItem();
    }
  }
  if (_source->DelayItems().Version() != delayItemVersion ||
      _source->Items().Version() != inventoryVersion) {
    RefreshUsableItems();
  }
}

void CoLoaWarItems::RefreshEachSecond() {
  for (const auto timer : itemTimers) {
    if (timer->RunningTimer) timer->RefreshTimer(false);
  }
}

// --- Using them ---

void CoLoaWarItems::UseItem(int32_t itemId) {
  GameUI& screens = GameUI::Instance();
  if (_source->ViewOnly()) return screens.ShowMessage(texts::Notice(), texts::OnlyWatching());
  if (_source->Items().ValueOr(itemId, 0) == 0) {
    if (selectedItemId > 0) return CancelUseItem();
    return screens.ShowMessage(texts::ItemTitle(), texts::ItemMissing());
  }
  if (!started_) return;
  if (itemId == CoVu || itemId == NhanSam) {
    if (selectedItemId == 0 && CheckCanUseItem(itemId)) {
      _source->UseItem(itemId, {}, WhileAlive(this, [this](bool success) {
                         if (!success) return;
                         RefreshUsableItems();
                         used();
                       }));
    }
    return CancelUseItem();
  }
  if (selectedItemId > 0 || CheckCanUseReadyItem(itemId)) SelectItem(itemId);
}

bool CoLoaWarItems::CheckCanUseItem(int32_t itemId) const {
  return IsFree(LockedUntil(itemId));
}

bool CoLoaWarItems::CheckCanUseReadyItem(int32_t itemId) const {
  const int64_t now = PlayerModel::ServerNow(), locked = LockedUntil(itemId);
  if (now < locked) return IsFree(locked);
  const Cycle cycle = CycleOf(itemId);
  const int64_t round = int64_t{cycle.rest} + cycle.ready;
  const int64_t ends = locked + (round > 0 ? (now - locked) / round * round : 0) + cycle.ready;
  return now <= ends || IsFree(ends + cycle.rest);
}

// The same item again is put back.
void CoLoaWarItems::SelectItem(int32_t itemId) {
  if (selectedItemId == itemId) return CancelUseItem();
  selectedItemId = itemId;
  const Object& place = itemId == BaoHo ? *objItemBaoHo : *objItemXaTien;
  objSelectedItem->SetActive(true);
  objSelectedItem->Place().SetWorldPosition(place.Place().WorldPosition());
  if (itemId == BaoHo) {
    _map->HighLightAllies();
  } else {
    _map->HighLightEnemies();
  }
}

void CoLoaWarItems::CancelUseItem() {
  selectedItemId = 0;
  objSelectedItem->SetActive(false);
  _map->HideHighLightPlayers();
}

void CoLoaWarItems::CastItemOnPlayer(CoLoaBattlePlayer& player) {
  if (selectedItemId == 0) return;
  _source->UseItem(
      selectedItemId, {player.PlayerId},
      WhileAlive(this, [this, item = selectedItemId, target = Ref(&player)](bool success) {
        if (!success) return;
        RefreshUsableItems();
        if (item == XaTien && target && target->GetObject().IsActive()) {
          _map->StartTask(_map->ShowArrowEffect(target));
        }
      }));
}
