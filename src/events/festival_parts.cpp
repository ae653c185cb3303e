#include "events/festival_parts.h"

#include "data/client_texts.h"
#include "framework/item_texts.h"
#include "framework/ui_helper.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "tables/rules.h"

UI_BIND(Treasures, places)

void Treasures::Show(const SyncArrayObject<models::Gift>& gifts) {
  for (int i = 0; i < places.Count(); ++i) {
    GiftView& place = *places[i];
    const bool there = static_cast<size_t>(i) < gifts.size();
    place.GetObject().SetActive(there);
    if (!there) continue;
    const models::Gift& gift = gifts[static_cast<size_t>(i)];
    place.ShowGift(gift);
    place.GetObject().Get<GiftItemTipView>()->SetGift(UIHelper::GetGiftName(gift));
  }
}

std::string HeroAndLand(int32_t heroId) {
  const auto* hero = tables::HeroInfo::mapInfo.Find(heroId);
  if (hero == nullptr) return {};
  const tables::KingdomInfo& land = tables::KingdomInfo::mapInfo[hero->Kingdom];
  return text::Format("{0} ({1})", UIHelper::HeroName(*hero),
                      GameAssets::GetLocalizeText(land.Name));
}
