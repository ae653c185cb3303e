/*
 * Lets a hero gain experience from items, used singly, bought, or held down for many. Refresh
 * copies the stock into inventory and redraws hero, level and list from it. While an item is held,
 * RefreshUsed lowers that copy ahead of the server; EndUseItem then sends the sum, and the reply
 * brings another Refresh, which puts the real stock back.
 */
#include "heroes/add_hero_exp_ui.h"

#include "calls/heroes.h"
#include "calls/inventory.h"
#include "data/rules/heroes.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/dialogs.h"
#include "framework/kit/running_number.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/follow_hero.h"
#include "messages/inventory.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/shops.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(AddExpCell, itemIcon, itemName, quanlity, description, cash, objBtnBuy, objBtnUse)
UI_BIND(AddHeroExpUI, hero, heroName, level, exp, used, expBar, m_tableView, rowTemplate, UseExp,
        BuyExp)

using DataHelper::ItemOfOffer;
using StringHelper::FormatNumberDecimal;

void AddExpCell::Show(int32_t shopId, int32_t count) {
  ShopId = shopId;
  item_ = ItemOfOffer(shopId);
  itemIcon->SetSprite(GameAssets::GetItemIcon(item_));
  const auto* item = tables::ItemInfo::mapInfo.Find(item_);
  itemName->SetText(GameAssets::NameOf<tables::ItemInfo>(item_));
  description->SetText(item ? GameAssets::GetLocalizeText(item->EffectDetail)
                            : texts::ItemUnknownDescription());
  quanlity->SetText(texts::InStock(FormatNumberDecimal(count)));
  const int32_t price = tables::ShopInfo::mapInfo.OrUnknown(shopId).Cash;
  // Buying is offered only when none is left and the price is not negative. With count 0 and price
  // 50 the buy button shows; with count 3, or a negative price, the use button does, greyed out at
  // count 0.
  const bool buys = price >= 0 && count <= 0;
  objBtnUse->SetShown(!buys);
  objBtnUse->SetEnableButton(count > 0);
  objBtnBuy->SetActive(buys);
  cash->SetShown(buys);
  cash->ShowResourceCost(resource::kCash, price, stock::GetResourceAvailable(resource::kCash));
}

void AddHeroExpUI::OnCreated() {
  listShopItems.Bind(*m_tableView, *rowTemplate, [this](AddExpCell& cell, int32_t shopId) {
    cell.Show(shopId, GetItemCount(ItemOfOffer(shopId)));
  });
}

void AddHeroExpUI::Show(HeroPtr shown) {
  GetObject().Get<FastUseExpItemsUI>()->SetDelegate(this);
  _hero = std::move(shown);
  heroName->SetText(UIHelper::HeroName(_hero->Id()));
  listShopItems.Show(DataHelper::HeroAddExpItems());
  Refresh();
  // Changes to the hero are passed over during a hold, because Refresh would overwrite inventory
  // with the stock and undo what RefreshUsed has already taken off.
  FollowHero(*this, _hero, [this] {
    if (!GetObject().Get<FastUseExpItemsUI>()->IsHolding()) Refresh();
  });
}

void AddHeroExpUI::Refresh() {
  for (const int32_t shopId : listShopItems.Shown()) {
    inventory[ItemOfOffer(shopId)] = stock::GetItemCount(ItemOfOffer(shopId));
  }
  hero->Show(*_hero);
  // At the highest level both amounts go in as 0, which RefreshShowLevelExp draws as a full bar
  // without numbers.
  const bool grows = Level() < LevelMax();
  RefreshShowLevelExp(Level(), grows ? DataHelper::HeroExp(*_hero) : 0,
                      grows ? DataHelper::HeroExpUp(*_hero) : 0);
  listShopItems.Refresh();
}

// Not a mere test: it also shows a message at the highest level, so ask only when the player
// really tries to use or buy something.
bool AddHeroExpUI::CanLearn() {
  if (Level() < LevelMax()) return true;
  ShowMessage(texts::Notice(), texts::HeroLevelIsHighest());
  return false;
}

void AddHeroExpUI::UseExp(AddExpCell& cell) {
  if (CanLearn()) Use(cell.ItemId(), 1);
}

void AddHeroExpUI::BuyExp(AddExpCell& cell) {
  if (!CanLearn()) return;
  // The item's id is copied, so the answer does not depend on what the cell shows by then.
  const auto told = [this, item = cell.ItemId()](bool success) {
    if (success) used->SetText(texts::ExpItemsGone(1, GameAssets::NameOf<tables::ItemInfo>(item)));
  };
  NET_BuyHeroItem(cell.ShopId, tables::ShopInfo::mapInfo.OrUnknown(cell.ShopId).Cash, _hero->Id(),
                  WhileAlive(this, told));
}

// After a refusal, too: what was held down has been counted already.
void AddHeroExpUI::Use(int32_t itemId, int count) {
  const auto told = [this](const auto& reply) {
    if (!reply->Success()) used->SetText("");
    Refresh();
  };
  NET_UseItemParams(itemId, {_hero->Id()}, count, WhileAlive(this, told));
}

// --- An item that is held down ---

int AddHeroExpUI::LevelMax() {
  return DataHelper::kHighestHeroLevel;
}

int64_t AddHeroExpUI::ExpOfLevel(int of) {
  const auto* row = tables::HeroExpInfo::mapInfo.Find(of);
  return row ? row->Exp : 0;
}

// 0 for an unknown item or one without parameters.
int AddHeroExpUI::ExpPerItem(int itemId) {
  const auto* item = tables::ItemInfo::mapInfo.Find(itemId);
  return item && !item->Params.empty() ? item->Params[0] : 0;
}

// Returns 0 when nothing may be used. CanLearn comes last, so its message appears only for an item
// that is in stock.
int AddHeroExpUI::StartUseItem(Object& button) {
  const auto* cell = button.GetAbove<AddExpCell>();
  held_ = 0;
  return cell && GetItemCount(cell->ItemId()) > 0 && CanLearn() ? cell->ItemId() : 0;
}

// Leaves inventory alone, as RefreshUsed has lowered it step by step.
void AddHeroExpUI::EndUseItem(int itemId, int count) {
  if (count <= 0) return;
  Use(itemId, count);
  if (!used) return;  // the dialog was closed under the finger
  used->SetText(texts::ExpItemsGone(count, GameAssets::NameOf<tables::ItemInfo>(itemId)));
}

// Here count is one step and held_ the sum since StartUseItem: steps of 1, 1 and 3 take 5 from
// inventory and show 5.
void AddHeroExpUI::RefreshUsed(int itemId, int count) {
  inventory[itemId] -= count;
  held_ += count;
  used->SetText(texts::ExpItemsGoing(held_, GameAssets::NameOf<tables::ItemInfo>(itemId)));
  listShopItems.Refresh();
}

// 150 of 600 fills a quarter of the bar; an exp_of_level of 0 fills it whole and avoids the
// division.
void AddHeroExpUI::RefreshShowLevelExp(int reached, int64_t gained, int64_t exp_of_level) {
  level->SetText(text::WriteNumber(int64_t{reached}));
  exp->SetShown(reached < LevelMax());
  ShowPart(*expBar,
           exp_of_level <= 0 ? 1 : static_cast<float>(gained) / static_cast<float>(exp_of_level));
  if (exp_of_level <= 0) return;
  exp->SetText(
      text::Format("{0}/{1}", FormatNumberDecimal(gained), FormatNumberDecimal(exp_of_level)));
}
