#include "events/festival_parts.h"

#include "data/client_texts.h"
#include "framework/item_texts.h"
#include "framework/ui_helper.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/files/files.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "tables/rules.h"

UI_BIND(FestivalGround, picture)
UI_BIND(Treasures, places, tip)

void FestivalGround::OnCreated() {
  const std::string path = fmt::format("art/Festival/{}.png", picture);
  GetObject().Get<ui::RawImage>()->SetTexture(
      draw::Texture::FromPng(path, [path] { return files::Read(path); }));
}

namespace {

std::string NameOf(const models::Gift& gift) {
  const auto named = [](int32_t kind, int32_t id) {
    const int32_t reward[] = {kind, id};
    return UIHelper::GetRewardName(reward);
  };
  const auto first = [](const auto& parts) -> const auto& { return (*parts.begin()).value; };
  if (!gift.Equips().empty()) {
    const models::Equip& equip = first(gift.Equips());
    return UIHelper::EquipmentName(equip.EquipId(), equip.Quality());
  }
  if (!gift.Items().empty()) return named(2, first(gift.Items()).ItemType());
  if (!gift.Gems().empty()) return named(5, first(gift.Gems()).GemId());
  if (!gift.Resources().empty()) return named(1, first(gift.Resources()).ResourceType());
  if (gift.Cards().empty()) return {};
  const auto* hero = tables::HeroInfo::mapInfo.Find(first(gift.Cards()).HeroId());
  return hero == nullptr ? "" : texts::HeroCard(GameAssets::GetLocalizeText(hero->Name));
}

}  // namespace

void Treasures::Show(const SyncArrayObject<models::Gift>& gifts) {
  for (int i = 0; i < places.Count(); ++i) {
    GiftView& place = *places[i];
    const bool there = static_cast<size_t>(i) < gifts.size();
    place.GetObject().SetActive(there);
    if (!there) continue;
    const models::Gift& gift = gifts[static_cast<size_t>(i)];
    place.ShowGift(gift);
    place.GetObject().Get<GiftItemTipView>()->SetGift(NameOf(gift), tip.Get());
  }
}

std::string HeroAndLand(int32_t heroId) {
  const auto* hero = tables::HeroInfo::mapInfo.Find(heroId);
  if (hero == nullptr) return {};
  const tables::KingdomInfo& land = tables::KingdomInfo::mapInfo[hero->Kingdom];
  return text::Format("{0} ({1})", UIHelper::HeroName(*hero),
                      GameAssets::GetLocalizeText(land.Name));
}
