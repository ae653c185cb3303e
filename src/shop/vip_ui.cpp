/*
 * Shows the player's VIP level, what each level brings, and the items that add time or points.
 * VipHeader is shared by both windows and reads everything from the player's data on each Refresh.
 * VipUI leafs through the levels separately from the player's own, and jumps back only when that
 * one changes. VipUseItemUI serves two templates with one class: a flag picks the list of offers,
 * and a watch on VIP data and inventory redraws it after a purchase or use.
 */
#include "shop/vip_ui.h"

#include <algorithm>

#include "calls/inventory.h"
#include "calls/shops.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/rules/vip.h"
#include "data/sprites.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/item_texts.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "framework/windows.h"
#include "messages/inventory.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/rules.h"
#include "tables/shops.h"
#include "texts/common.h"

UI_BIND(VipHeader, vipLevel, vipExp, vipImage, vipBar, vipBarBG, objGroupActive, objGroupDisable,
        vipTimer)
UI_BIND(VipBonus, sign, words)
UI_BIND(VipUI, header, selectedVipLevel, benefits, objNext, objPrev, objBtnAddExp, NextVip, PrevVip,
        AddVIPTime, AddVIPPoint, Close)
UI_BIND(VipUseItemCell, itemIcon, itemName, description, quanlity, saleOffPercent, cash, objBtnBuy,
        objBtnUse)
UI_BIND(VipUseItemUI, header, m_tableView, m_cellTemplate, UseVip, BuyVip, Close)

using StringHelper::FormatNumberDecimal;

namespace {

int32_t Level() {
  return vip::VipLevel();
}

const bool kWindow = RegisterWindow("VipUseTimeItemUI", VipUseItemUI::OpenTime);

}  // namespace

void VipHeader::OnCreated() {
  // Running out changes no model by itself, so the end of the countdown has to redraw the header
  // as inactive.
  vipTimer->finished.Add(this, [this] { Refresh(); });
}

void VipHeader::Refresh() {
  const models::Vip& vip = Player().Game().Vip();
  const int32_t level = Level(), points = vip.empty() ? 0 : vip.Exp();
  // Null at the top level, and also when the table has no row for the next one. Both hide the
  // points and fill the bar.
  const auto* next = level < vip::kTopVipLevel ? tables::VipInfo::mapInfo.Find(level + 1) : nullptr;
  vipExp->GetObject().Parent()->SetActive(next != nullptr);
  if (next != nullptr) {
    vipExp->SetText(
        text::Format("{0}/{1}", FormatNumberDecimal(points), FormatNumberDecimal(next->Exp)));
  }
  // 50 points of 200 fill a quarter. The test for Exp <= 0 also prevents a division by zero.
  vipBar->SetValueSilently(next == nullptr || next->Exp <= 0
                               ? 1
                               : static_cast<float>(points) / static_cast<float>(next->Exp));
  // Sent in 32 bits; without a sign they last until 2106.
  const int64_t end = vip.empty() ? 0 : static_cast<uint32_t>(vip.ExpireAt());
  // Without VIP data the end is 0, which counts as expired. The very second of expiry is no longer
  // active.
  const bool active = end > ServerNow();
  objGroupActive->SetActive(active);
  objGroupDisable->SetActive(!active);
  vipTimer->SetEnd(active ? end : 0);
  vipImage->SetSprite(GameAssets::GetVIpSprite(level));
  SetGrey(*vipImage, !active);
  SetGrey(*vipBarBG, !active);
  vipLevel->SetText(
      UIHelper::Colored(active ? "gold-dark" : "stone", text::Format("VIP {0}", level)));
}

// --- The window ---

void VipBonus::Show(int line, int32_t level, std::string_view text) {
  SetShown(!text.empty());
  sign->SetSprite(draw::FindSprite(fmt::format("vipBonus{}", (line + 1) * 100 + level)));
  words->SetText(std::string(text));
}

void VipUI::Show() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Game().Vip()}; },
      [this] { Refresh(); });
  Refresh();
}

void VipUI::Refresh() {
  header->Refresh();
  objBtnAddExp->SetActive(Level() < vip::kTopVipLevel);
  // Gaining points or time without a new level must not move the player off the page being read.
  // The starting value of -1 lets the first call through.
  if (levelVip == Level()) return;
  levelVip = Level();
  // Level 0 has no page of its own and opens the page of level 1.
  ShowVipBonus(std::max(1, levelVip));
}

void VipUI::ShowVipBonus(int32_t level) {
  selectedLevel = level;
  selectedVipLevel->SetText(text::Format("VIP {0}/{1}", level, vip::kTopVipLevel));
  // Hiding the buttons at both ends is what keeps the level between 1 and the top; NextVip and
  // PrevVip do not check it.
  objNext->SetActive(level < vip::kTopVipLevel);
  objPrev->SetActive(level > 1);
  const tables::VipInfo* info = tables::VipInfo::mapInfo.Find(level);
  const std::string brings = info ? GameAssets::GetLocalizeText(info->Description) : "";
  // Only a view into brings, which therefore has to outlive the loop.
  std::string_view rest = brings;
  for (int line = 0; line < benefits.Count(); ++line) {
    // Each pass cuts off one line. "A\nB" gives "A", then "B", then empty text, which hides the
    // remaining benefits. Without a further line break, the end is the size of the rest, and the
    // second min keeps remove_prefix within it. Lines beyond the number of benefits are not shown.
    const size_t end = std::min(rest.find('\n'), rest.size());
    benefits[line]->Show(line, level, rest.substr(0, end));
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
}

void VipUI::AddVIPTime() {
  VipUseItemUI::OpenTime();
}
void VipUI::AddVIPPoint() {
  VipUseItemUI::OpenPoints();
}

// --- What adds to them ---

void VipUseItemCell::Show(int32_t shopId) {
  ShopId = shopId;
  const tables::ShopInfo& offer = tables::ShopInfo::mapInfo.OrUnknown(shopId);
  const int32_t item = DataHelper::ItemOfOffer(shopId);
  const int32_t owned = stock::GetItemCount(item);
  itemIcon->SetSprite(GameAssets::GetItemIcon(item));
  UIHelper::SetItemUse(item, *itemName, *description);
  quanlity->SetText(texts::InStock(FormatNumberDecimal(owned)));
  // Owning 2 offers use. Owning none at a price of 50 offers buying. Owning none without a price
  // leaves the use button, disabled.
  const bool buys = offer.Cash > 0 && owned == 0;
  objBtnUse->SetShown(!buys);
  objBtnUse->SetEnableButton(owned > 0);
  objBtnBuy->SetActive(buys && offer.Cash > 0);
  cash->SetShown(buys);
  cash->ShowResource(offer.UseHungBaoOrCash > 0 ? resource::kHungBao : resource::kCash, offer.Cash);
  const bool sale = buys && offer.Cash < offer.OriginalCash;
  saleOffPercent->GetObject().Parent()->SetActive(sale);
  if (sale) {
    // From 200 down to 150 is 25 percent, and fractions are cut off. The 64 bits keep the product
    // with 100 from overflowing. A sale implies an original price above a positive one, so the
    // divisor is not 0.
    saleOffPercent->SetText(text::Format(
        "-{0}%", (int64_t{offer.OriginalCash} - offer.Cash) * 100 / offer.OriginalCash));
  }
}

void VipUseItemUI::OpenPoints() {
  OpenScreen<VipUseItemUI>(Template{"VipUseExpItemUI"}, true);
}
void VipUseItemUI::OpenTime() {
  OpenScreen<VipUseItemUI>(Template{"VipUseTimeItemUI"}, false);
}

void VipUseItemUI::OnCreated() {
  rows_.Bind(*m_tableView, *m_cellTemplate,
             [](VipUseItemCell& cell, int32_t shopId) { cell.Show(shopId); });
}

void VipUseItemUI::Show(bool isExpItem) {
  _isItemExp = isExpItem;
  // The list of offers is chosen once per opening; Refresh only redraws its rows with new counts.
  rows_.Show(isExpItem ? DataHelper::VipAddExpItems() : DataHelper::VipAddTimeItems());
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Game().Vip(), &player.Inventory()};
      },
      [this] { Refresh(); });
}

void VipUseItemUI::Refresh() {
  header->Refresh();
  rows_.Refresh();
  // At the top level points have no further use, so that window closes. The one for time stays
  // open.
  if (_isItemExp && Level() >= vip::kTopVipLevel) Close();
}

void VipUseItemUI::UseVip(VipUseItemCell& cell) {
  // An offer without an item gives 0, and then nothing is sent.
  if (const int32_t item = DataHelper::ItemOfOffer(cell.ShopId)) NET_UseItem(item, 1);
}

void VipUseItemUI::BuyVip(VipUseItemCell& cell) {
  const tables::ShopInfo& offer = tables::ShopInfo::mapInfo.OrUnknown(cell.ShopId);
  // No reply handler is passed; the watch set in Show redraws the rows when the inventory or VIP
  // data change.
  NET_BuyShopVipItem(offer.id, offer.Cash, nullptr, offer.UseHungBaoOrCash == 0, true);
}
