#include "wars/tiles/war_items.h"

#include <algorithm>
#include <cmath>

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
  ModelWatch::On(*this).Watch(
      [this](PlayerModel&) {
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
  constexpr std::string_view kAfterWar = ": ";  // which one it is for can be seen
  const auto& item = tables::ItemInfo::mapInfo.OrUnknown(itemId);
  const std::string does = GameAssets::GetLocalizeText(item.EffectDetail);
  const size_t war = does.find(kAfterWar);
  return texts::ItemDoes(GameAssets::GetLocalizeText(item.Name),
                         war == std::string::npos ? does : does.substr(war + kAfterWar.size()));
}

bool TileWarItems::IsFree(int32_t itemId, int64_t locked_until) {
  constexpr double kMoments = 2;
  const double left = static_cast<double>(locked_until + 1) - ServerNow2();  // its second counts
  if (left <= 0) return true;
  soon_.Stop();
  if (left <= kMoments) {
    soon_ = StartTask(UseWhenFree(itemId, static_cast<float>(left)));
  } else {
    const std::string still = WhatItStillDoes(itemId);
    ShowMessageTimer(texts::ItemTitle(), still.empty() ? texts::ItemWaits() : still, locked_until);
  }
  return false;
}

Task TileWarItems::UseWhenFree(int32_t itemId, float seconds) {
  constexpr float kSurely = 0.05f;
  co_await Seconds(seconds + kSurely);
  if (IsItemSelected()) co_return;
  UseItem(itemId);
  came_by_itself_ = IsItemSelected();
}

// Who has one in hand and touches another that is used at once means that one: the first goes back.
void TileWarItems::UseItem(int32_t itemId) {
  if (source_->ViewOnly()) return refused();
  if (GetItemCount(itemId) == 0 && WhatItStillDoes(itemId).empty()) {
    if (IsItemSelected()) return CancelUseItem();
    return missing(itemId);
  }
  if (!started_) return said(texts::ItemsFromStart());
  if (const Object* place = PlaceOfAimed(itemId)) {
    if (IsItemSelected() || CheckCanUseItem(itemId)) SelectItem(itemId, *place);
    return;
  }
  CancelUseItem();
  if (CheckCanUseItem(itemId)) UseAtOnce(itemId);
}

void TileWarItems::UseAtOnce(int32_t itemId) {
  if (const std::string why = WhyKeepIt(itemId); !why.empty()) return said(why);
  source_->UseItem(itemId, {}, WhileAlive(this, [this, itemId](bool success) {
                     if (!success) return;
                     // What works from the next fight on rests from then on, too.
                     const auto& rest = tables::ItemInfo::mapInfo.OrUnknown(itemId).Params;
                     const bool rests = LockedUntil(itemId) > ServerNow() && !rest.empty();
                     const std::string then = GetItemCount(itemId) == 0 ? texts::ItemWasLast()
                                              : rests                   ? texts::ItemRests(rest[0])
                                                                        : "";
                     said(WhatItDoes(itemId) + (then.empty() ? "" : "\n" + then));
                     ShowUsableItems();
                     used(itemId);
                   }));
}

std::string TileWarItems::WhyKeepGinseng() const {
  return source_->Strong() >= source_->MaxStrong() ? texts::ArmyIsFresh() : "";
}

// The same item again is put back, but not when it has just come to hand after a wait: whoever
// touches it then has not seen that yet.
void TileWarItems::SelectItem(int32_t itemId, const Object& place) {
  const bool unseen = std::exchange(came_by_itself_, false);
  if (selectedItemId == itemId) return unseen ? void() : CancelUseItem();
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
