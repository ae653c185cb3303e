/*
 * Fills a gem's cell from its id and count; ShowGem ends in SetQuanlity, which can also be called
 * alone to renew the number without touching the icon or the effect.
 */
#include "items/inventory/gem_view.h"

#include "data/sprites.h"
#include "framework/effect_texts.h"
#include "framework/item_texts.h"
#include "framework/string_helper.h"
#include "texts/items.h"

UI_BIND(InventoryGemView, gemIcon, gemName, quanlity, gemEffect, effectValue)

void InventoryGemView::ShowGem(int32_t gemId, int64_t count) {
  gemIcon->SetSprite(GameAssets::GetGemIcon(gemId));
  gemName->SetText(UIHelper::GemName(gemId));
  UIHelper::SetGemEffectInfo(gemId, *gemEffect, *effectValue);
  SetQuanlity(count);
}

void InventoryGemView::SetQuanlity(int64_t count) {
  quanlity->SetText(texts::HeldCount(StringHelper::FormatNumberDecimal(count)));
}
