#include "wars/coloa/coloa_war_items.h"

#include <algorithm>
#include <utility>

#include "data/live/coloa.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/name_on_hold.h"
#include "platform/core/while_alive.h"
#include "tables/equipment.h"
#include "texts/wars.h"

UI_BIND(CoLoaWarItems, itemNhanSam, itemCoVu, itemXaTien, itemBaoHo, countXaTien, countBaoHo,
        btnNhanSam, btnCoVu, itemReadyTimers, objItemXaTien, objItemBaoHo, drumsWait, drumsLeft)

namespace {

// An aimed item can be used for a while, then it rests.
struct Cycle {
  int32_t rest = 0, ready = 0;  // seconds
};
Cycle CycleOf(int32_t itemId) {
  const auto& params = tables::ItemInfo::mapInfo.OrUnknown(itemId).Params;
  return {params.ValueOr(0, 0), params.ValueOr(1, 0)};
}

}  // namespace

void CoLoaWarItems::Show(ITileBattleDataSource& source, CoLoaWarMap& map) {
  map_ = &map;
  itemXaTien->SetSprite(GameAssets::GetItemIcon(XaTien));
  itemBaoHo->SetSprite(GameAssets::GetItemIcon(BaoHo));
  used.Add(this, [this](int32_t item) {
    if (item != CoVu) return;
    live::CoLoaWar& war = live::CoLoa();
    war.drums = {.battle_id = war.CoLoaBattleId, .rested_until = LockedUntil(CoVu)};
    ShowUsableItems();
  });
  Begin(source);
}

void CoLoaWarItems::ShowUsableItems() {
  ShowDrums();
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

void CoLoaWarItems::ShowDrums() {
  const bool wait = DrumsWait();
  auto& drums = live::CoLoa().drums;
  if (wait && drums.work_until > 0) {
    drums.kept_left = std::max<int64_t>(0, std::exchange(drums.work_until, 0) - ServerNow());
  }
  if (!wait) drums.work_until = LockedUntil(CoVu);
  drumsWait->SetActive(wait);
  drumsLeft->SetText(drums.kept_left > 0 ? texts::DrumsLeft(drums.kept_left)
                                         : texts::DrumsForNext());
}

void CoLoaWarItems::Refresh() {
  if (source_->ViewOnly() || !started_) return;
  for (const auto timer : itemReadyTimers) {
    timer->RefreshTimer();
    if (selectedItemId == timer->TimerId && timer->RunningTimer()) CancelUseItem();
  }
  const bool beaten = source_->Position() < 0 && source_->Strong() == 0;
  if (selectedItemId == BaoHo && for_own_army_ && beaten) {
    CancelUseItem();
    said(texts::ItemBackInCamp());
  }
}

const Object* CoLoaWarItems::PlaceOfAimed(int32_t itemId) const {
  return itemId == XaTien ? objItemXaTien.Get() : itemId == BaoHo ? objItemBaoHo.Get() : nullptr;
}

void CoLoaWarItems::ShowTargets() {
  if (selectedItemId == BaoHo) {
    for_own_army_ = source_->Position() >= 0;
    map_->HighLightAllies();
  } else {
    map_->HighLightEnemies();
  }
}

bool CoLoaWarItems::CheckCanUseItem(int32_t itemId) {
  return PlaceOfAimed(itemId) ? CheckCanUseReadyItem(itemId)
                              : TileWarItems::CheckCanUseItem(itemId);
}

// Until the next fight, from which on they work and rest.
bool CoLoaWarItems::DrumsWait() const {
  const live::CoLoaWar& war = live::CoLoa();
  return war.drums.battle_id == war.CoLoaBattleId && war.drums.rested_until == LockedUntil(CoVu);
}

std::string CoLoaWarItems::WhatItStillDoes(int32_t itemId) const {
  if (itemId != CoVu) return "";
  const int64_t left = live::CoLoa().drums.kept_left;
  if (DrumsWait()) return left > 0 ? texts::DrumsKept(left) : texts::DrumsWait();
  return ServerNow() < LockedUntil(itemId) ? texts::DrumsWork() : "";
}

std::string CoLoaWarItems::WhyKeepIt(int32_t itemId) const {
  if (itemId == CoVu) {
    constexpr int64_t kNoMoreFights = 20;
    const auto& war = live::CoLoa().CoLoaBattleData;
    const bool ends = war && war->StartTime()[1] - ServerNow() < kNoMoreFights;
    return DrumsWait() ? texts::DrumsWait() : ends ? texts::DrumsTooLate() : "";
  }
  const std::string fresh = WhyKeepGinseng();
  return fresh.empty() && source_->Position() < 0 ? texts::ArmyRecovers() : fresh;
}

bool CoLoaWarItems::CheckCanUseReadyItem(int32_t itemId) {
  const int64_t now = ServerNow(), locked = LockedUntil(itemId);
  if (locked <= 0) return true;  // never used
  if (now < locked) return IsFree(itemId, locked);
  const Cycle cycle = CycleOf(itemId);
  const int64_t round = int64_t{cycle.rest} + cycle.ready;
  const int64_t ends = locked + (round > 0 ? (now - locked) / round * round : 0) + cycle.ready;
  return now <= ends || IsFree(itemId, ends + cycle.rest);
}

void CoLoaWarItems::CastItemNear(Vec2 place) {
  if (!IsItemSelected()) return;
  if (CoLoaBattlePlayer* target = map_->TargetNear(place)) return CastItemOnPlayer(*target);
  said(texts::NobodyStandsThere());
}

void CoLoaWarItems::CastItemOnPlayer(CoLoaBattlePlayer& player) {
  // Among comrades on the march nobody hits himself for sure: he is sheltered first.
  if (selectedItemId == BaoHo) {
    CoLoaBattlePlayer* own = map_->OwnBeside(player);
    if (own && !map_->IsGone(*own) && !map_->IsSheltered(*own)) return CastItemOnPlayer(*own);
  }
  map_->Name(player);
  if (!IsItemSelected()) return;
  // What he is told stands below the map, where it covers nobody whom he may aim at next.
  if (map_->IsOfOtherSide(player)) {  // a slip of the finger, with the battle going on
    const Vec2 place =
        map_->GetObject().Place().FromWorld(player.GetObject().Place().WorldPosition());
    if (CoLoaBattlePlayer* meant = map_->TargetNear(place)) return CastItemOnPlayer(*meant);
    return said(selectedItemId == BaoHo ? texts::ShieldIsForAllies()
                                        : texts::ArrowsAreForEnemies());
  }
  const bool is_gone = map_->IsGone(player);
  if (is_gone || map_->IsSheltered(player)) {
    return said(is_gone ? texts::WarriorIsGone() : texts::WarriorIsSheltered());
  }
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
