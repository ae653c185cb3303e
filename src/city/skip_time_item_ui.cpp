/*
 * Lists the time items on offer for one wait and shortens it, either by buying an offer after a
 * question or by using owned items while a button is held. During a hold the counts and the end
 * time shown are local and run ahead of the player's state; EndUseItem then sends the whole use in
 * one request. Refresh takes both back from the player's state and lets the dialog close itself
 * again.
 */
#include "city/skip_time_item_ui.h"

#include <algorithm>

#include "calls/city.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "tables/equipment.h"
#include "tables/shops.h"
#include "texts/city.h"
#include "texts/common.h"

UI_BIND(SkipTimeItemRow, itemIcon, itemDesc, itemAmount, itemEffect, objBtnUse, objBtnBuy, cost,
        line)
UI_BIND(SkipTimeItemUI, timer, m_tableView, rowTemplate, BuyItem)

using DataHelper::ItemOfOffer;

void SkipTimeItemRow::Show(int shopId, int amount, bool showLine) {
  const tables::ShopInfo& offer = tables::ShopInfo::mapInfo.OrUnknown(shopId);
  const int item = ItemOfOffer(shopId);
  itemIcon->SetSprite(GameAssets::GetItemIcon(item));
  itemDesc->SetText(GameAssets::GetLocalizeText(offer.Name));
  itemAmount->SetText(texts::InStock(StringHelper::FormatNumberDecimal(amount)));
  itemEffect->SetText(
      GameAssets::GetLocalizeText(tables::ItemInfo::mapInfo.OrUnknown(item).EffectDetail));
  cost->ShowResourceCost(resource::kCash, offer.Cash, Player().Game().Cash());
  objBtnUse->SetActive(amount > 0);
  objBtnBuy->SetActive(amount <= 0);
  cost->SetShown(amount <= 0);
  if (line) line->SetActive(showLine);
}

void SkipTimeItemUI::Show(const SpeedUpTarget& target) {
  target_ = target;
  GetObject().Get<FastUseTimeItemsUI>()->SetDelegate(this);
  // The row reads the dialog's own count, which falls during a hold. The last row gets no line.
  offers_.Bind(*m_tableView, *rowTemplate, [this](SkipTimeItemRow& row, int32_t shopId, int at) {
    row.Show(shopId, GetItemCount(ItemOfOffer(shopId)), at + 1 < offers_.Count());
  });
  offers_.Show(DataHelper::SkipTimeItems());
  // Also when an answer was lost with the connection.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Inventory()}; },
      [this] {
        // A refresh during a hold would overwrite the counts that are already reduced here.
        if (!GetObject().Get<FastUseTimeItemsUI>()->IsHolding()) Refresh();
      });
  Refresh();
}

void SkipTimeItemUI::Refresh() {
  inventory.clear();
  for (const auto& [item, count] : Player().Inventory().Items()) {
    inventory[item] = count;
  }
  _finishedAt = target_.FinishedAt();
  autoClose = true;
  m_tableView->ReloadVisible();
  RefreshTimer();  // last: it closes the dialog when the work is done
}

void SkipTimeItemUI::RefreshTimer() {
  const int64_t rest = _finishedAt - ServerNow();
  // While a hold is on, autoClose is false and the timer stays at 0 instead of closing the dialog.
  if (rest <= 0 && autoClose) return Close();
  timer->SetText(UIHelper::RunningTimer(std::max<int64_t>(rest, 0)));
}

void SkipTimeItemUI::BuyItem(SkipTimeItemRow& row) {
  const int32_t shopId = offers_.Of(row);
  const int32_t price = tables::ShopInfo::mapInfo.OrUnknown(shopId).Cash;
  // Copies the ids and the price, since the player answers the question later. Buying names an
  // offer and leaves the item at 0; EndUseItem does the reverse.
  const auto buy = [target = target_, shopId, price](const OnSuccess& answered) {
    NET_BuyReduceCooldown(shopId, price, target.research_id, target.building_id, 0, 1, answered);
  };
  const auto warn = [buy](const OnSuccess& answered) {
    Ask({.title = texts::SkipWaitTitle(),
         .message = texts::SkipMoreThanNeeded(),
         .yes = texts::BuyAnyway(),
         .no = texts::ThinkAgain()},
        [buy, answered] { buy(answered); });
  };
  Question question{.title = texts::SpeedUpTitle(),
                    .message = texts::SpeedUpQuestion(),
                    .cost = price,
                    .request = buy,
                    .after = WhileAlive(this, [this] { Refresh(); })};
  // The warning takes the place of the request, so that the purchase is sent only after a second
  // yes.
  if (CheckConfirmSkip(TimePerItem(ItemOfOffer(shopId)))) question.request = warn;
  AskThenRequest(std::move(question));
}

bool SkipTimeItemUI::CheckConfirmSkip(int seconds) const {
  // An item of 3600 seconds brings the warning with 2000 seconds left, since 2520 is more, but not
  // with 3000.
  return static_cast<double>(seconds) * 0.7 > static_cast<double>(_finishedAt - ServerNow());
}

int SkipTimeItemUI::GetItemCount(int itemId) {
  const auto found = inventory.find(itemId);
  return found == inventory.end() ? 0 : found->second;
}

int SkipTimeItemUI::TimePerItem(int itemId) {
  const tables::ItemInfo* item = tables::ItemInfo::mapInfo.Find(itemId);
  // An unknown item or one without parameters counts as 0 seconds, which raises no warning while
  // time is left.
  return item == nullptr || item->Params.empty() ? 0 : item->Params[0];
}

int SkipTimeItemUI::StartUseItem(Object& button) {
  const auto* row = button.GetAbove<SkipTimeItemRow>();
  if (row == nullptr) return 0;
  autoClose = false;
  return ItemOfOffer(offers_.Of(*row));
}

void SkipTimeItemUI::EndUseItem(int itemId, int count) {
  // Nothing was used, so nothing is sent, and the timer may close the dialog again.
  if (count <= 0) {
    autoClose = true;
    return;
  }
  // autoClose stays false until the answer. Refresh runs whether it succeeded or not, which puts
  // the counts back after a refusal.
  NET_BuyReduceCooldown(0, 0, target_.research_id, target_.building_id, itemId, count,
                        WhileAlive(this, [this](bool) { Refresh(); }));
}

void SkipTimeItemUI::RefreshUsed(int itemId, int count) {
  // Only the local copy changes; at 0 the row's button turns from use to buy.
  inventory[itemId] -= count;
  m_tableView->ReloadVisible();
}

void SkipTimeItemUI::RefreshShowTime(int64_t finishedAt) {
  _finishedAt = finishedAt;
  RefreshTimer();
}
