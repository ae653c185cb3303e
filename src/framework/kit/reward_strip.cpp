/*
 * Shows rewards as a row of pooled gift views. The Show overloads first call Clear, which hands
 * the old views back to cells_, and then Add one view for each reward. shown_ holds the views in
 * the order they were added, and Choose reports a place in that order through chosen. OnCreated
 * must have run before, as it builds the pool from the sample.
 */
#include "framework/kit/reward_strip.h"

#include <algorithm>

#include "data/rules/rewards.h"
#include "framework/item_texts.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/ui/scroll_view.h"
#include "tables/heroes.h"
#include "texts/common.h"

UI_BIND(RewardStrip, reward, chosen, centered, Choose)

void RewardStrip::OnCreated() {
  cells_ = ObjectPool<GiftView>(*reward);
  if (!centered) return;
  Transform& row = GetObject().Get<ui::ScrollView>()->Content().Place();
  // Centres the row horizontally: anchors, pivot and position change in x alone, and y keeps its
  // values.
  row.SetAnchors({0.5f, row.AnchorMin().y}, {0.5f, row.AnchorMax().y});
  row.SetPivot({0.5f, row.Pivot().y});
  row.SetAnchoredPosition({0, row.AnchoredPosition().y});
}

void RewardStrip::Clear() {
  // A view may have been destroyed meanwhile; such a one isn't stored.
  for (const Ref<GiftView>& view : shown_) {
    if (view) cells_.Store(*view);
  }
  shown_.clear();
}

GiftView& RewardStrip::Add(const std::string& name, const std::string& held) {
  GiftView& view = cells_.Get();
  view.GetObject().SetSiblingIndex(-1);
  shown_.emplace_back(&view);
  // The tip is optional on the sample. A pooled view may still carry the tip of its last reward,
  // so it is set anew, with held empty where the caller gives none.
  if (auto* tip = view.GetObject().Get<GiftItemTipView>()) tip->SetGift(name, held);
  return view;
}

void RewardStrip::Show(const tables::IntLists& rewards) {
  Clear();
  for (const tables::Ints& tuple : rewards) {
    const RewardTuple reward_tuple{tuple.begin(), tuple.size()};
    Add(UIHelper::GetGoodsName(reward_tuple), UIHelper::NameAndUse(reward_tuple))
        .ShowGift(reward_tuple);
  }
}

void RewardStrip::Show(const std::vector<std::vector<int32_t>>& rewards) {
  Clear();
  for (const auto& tuple : rewards)
    Add(UIHelper::GetRewardName(tuple)).ShowGift(RewardTuple(tuple));
}

template <class Entries, class Name>
void RewardStrip::AddAll(const Entries& entries, const Name& name) {
  // The key is unused; name and picture both come from the cell.
  for (const auto& [key, cell] : entries) Add(name(cell)).ShowGift(cell);
}

void RewardStrip::Show(const models::Gift& gift) {
  Clear();
  AddGift(gift);
}

void RewardStrip::Show(const SyncArrayObject<models::Gift>& gifts) {
  Clear();
  // AddGift doesn't clear, so several gifts end up in one row.
  for (const models::Gift& gift : gifts) AddGift(gift);
}

void RewardStrip::Choose(GiftView& view) {
  // Compares addresses, not contents, so two equal rewards stay distinct. The third view gives 2;
  // a view that isn't in the row raises nothing.
  const auto place = std::ranges::find(shown_, &view, &Ref<GiftView>::Get);
  if (place != shown_.end()) chosen(static_cast<int>(place - shown_.begin()));
}

// The order of the groups here fixes the places that chosen reports: heroes, resources, items,
// gems, equipment, cards.
void RewardStrip::AddGift(const models::Gift& gift) {
  const auto hero_name = [](int32_t id) {
    const auto* hero = tables::HeroInfo::mapInfo.Find(id);
    // An id without a table row gives an empty name, and the hero is still shown.
    return hero ? GameAssets::GetLocalizeText(hero->Name) : "";
  };
  const auto named = [](int32_t kind, int32_t id) {
    // Kind and id are enough for the name; the view takes the rest from the cell itself.
    const int32_t tuple[] = {kind, id};
    return UIHelper::GetRewardName(tuple);
  };
  for (const models::Hero& hero : gift.Heroes()) Add(hero_name(hero.Id())).ShowGift(hero);
  AddAll(gift.Resources(),
         [&](const auto& cell) { return named(reward::kResource, cell.ResourceType()); });
  AddAll(gift.Items(), [&](const auto& cell) { return named(reward::kItem, cell.ItemType()); });
  AddAll(gift.Gems(), [&](const auto& cell) { return named(reward::kGem, cell.GemId()); });
  AddAll(gift.Equips(),
         [&](const auto& cell) { return named(reward::kEquipment, cell.EquipId()); });
  // Not through AddAll's named, because a card's title is built around its hero's name.
  for (const auto& [key, cell] : gift.Cards()) {
    const int32_t hero = cell.HeroId();
    Add(texts::HeroCard(hero_name(hero))).ShowGift(cell);
  }
}
