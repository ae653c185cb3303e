#include "framework/kit/treasures.h"

#include "data/rules/offers.h"
#include "framework/item_texts.h"
#include "models/mail.h"
#include "platform/core/object.h"

UI_BIND(Treasures, places)

void Treasures::Show(const SyncArrayObject<models::Gift>& gifts) {
  for (int i = 0; i < places.Count(); ++i) {
    GiftView& place = *places[i];
    const auto at = static_cast<size_t>(i);
    const bool there = at < gifts.size() && !DataHelper::IsEmptyGift(gifts[at]);
    place.GetObject().SetActive(there);
    if (!there) continue;
    place.ShowGift(gifts[at]);
    place.GetObject().Get<GiftItemTipView>()->SetGift(UIHelper::GetGiftName(gifts[at]));
  }
}
