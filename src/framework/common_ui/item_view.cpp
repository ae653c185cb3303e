/*
 * Shows an item, a gem or a resource as an icon, a name to be read on holding, and a count. The
 * forms that know a price also tell the button above whether the player has enough.
 */
#include "framework/common_ui/item_view.h"

#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/name_on_hold.h"
#include "framework/effect_texts.h"
#include "framework/item_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "platform/text/format.h"
#include "platform/ui/selectable.h"

UI_BIND(ItemView, shortNumbers, onButton, Icon, Quanlity)

using StringHelper::FormatNumber, StringHelper::FormatNumberDecimal;

void ItemView::ShowItem(int32_t itemId, int64_t quantity) {
  ShowItem(itemId, FormatNumberDecimal(quantity));
}
// The button is set back to affordable, so that an earlier cost doesn't linger on a view that is
// used again.
void ItemView::ShowItem(int32_t itemId, const std::string& text) {
  Icon->SetSprite(GameAssets::GetItemIcon(itemId));
  NameOnHold::Set(*this, UIHelper::NameAndUse(itemId));
  Quanlity->SetText(text);
  TellButton(true);
}
void ItemView::ShowItemCost(int32_t itemId, int64_t required, int64_t owned) {
  ShowItem(itemId, UIHelper::RequireMaterialCount(required, owned));
  // This has to follow ShowItem, which has just called the price affordable. Owning exactly what
  // is required is enough: 5 of 5 passes, 4 of 5 doesn't.
  TellButton(required <= owned);
}
void ItemView::ShowGem(int32_t gemId, int64_t quantity) {
  Icon->SetSprite(GameAssets::GetGemIcon(gemId));
  NameOnHold::Set(*this, UIHelper::GemName(gemId));
  Quanlity->SetText(FormatNumberDecimal(quantity));
}
void ItemView::ShowResource(int32_t resourceType, int64_t quantity) {
  Icon->SetSprite(GameAssets::GetResourceIcon(resourceType));
  NameOnHold::Set(*this, UIHelper::ResourceName(resourceType));
  Quanlity->SetText(shortNumbers ? FormatNumber(quantity) : FormatNumberDecimal(quantity));
}
void ItemView::ShowResourceCost(int32_t resourceType, int64_t cost, int64_t total) {
  Icon->SetSprite(GameAssets::GetResourceIcon(resourceType));
  NameOnHold::Set(*this, UIHelper::ResourceName(resourceType));
  Quanlity->SetText(UIHelper::Cost(cost, total));
  TellButton(cost <= total);
}
void ItemView::ShowPrice(int32_t resourceType, int64_t price) {
  // What the player has is looked up at this moment; a later change of the stock needs another
  // call.
  ShowResourceCost(resourceType, price, stock::GetResourceAvailable(resourceType));
}
void ItemView::ShowResourceMax(int32_t resourceType, int64_t value, int64_t max) {
  Icon->SetSprite(GameAssets::GetResourceIcon(resourceType));
  NameOnHold::Set(*this, UIHelper::ResourceName(resourceType));
  Quanlity->SetText(text::Format("{0}/{1}", value, max));
}

// A price that isn't shown is none.
void ItemView::TellButton(bool is_enough) const {
  if (!onButton) return;
  if (auto* button = GetObject().GetAbove<ui::Selectable>()) {
    // Whether the price is shown is read only now, so a caller who hides it has to do so before
    // filling it in.
    button->SetTooDear(!is_enough && GetObject().IsActiveSelf());
  }
}
