/*
 * Shows a reward in a cell and its name while a finger holds it. GiftView takes a raw tuple or a
 * model's cell, switches on the part that fits, hides the others and fills it; a whole gift is
 * shown by a single entry. GiftItemTipView passes its holds to the one controller in GameUI, which
 * counts the time and then places the shared tip at the finger.
 */
#include "framework/common_ui/gift_view.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/rules/equipment.h"
#include "data/rules/indexes.h"
#include "data/rules/rewards.h"
#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/core/world.h"
#include "platform/ui/input.h"
#include "platform/ui/layout.h"
#include "platform/ui/pointers.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/heroes.h"

UI_BIND(GiftView, resourceView, itemView, equipView, cardView, TalentBg, heroView, randomSeal)
UI_BIND(GiftItemTipController, Tip, HoldingEquipName)
UI_BIND(GiftItemTipView, caption, GiftName, OnHoldBegin, OnHoldEnd)

namespace {
constexpr float kHoldBeforeTip = 0.35f;
}

void GiftView::OnCreated() {
  // Keeps the template's picture, which stands for a hero who isn't named and would be lost once a
  // certain hero is shown.
  if (heroView) any_hero_ = heroView->GetSprite();
}

void GiftView::ShowOnly(Part part) {
  const auto show = [](Object* object, bool on) {
    if (object != nullptr) object->SetActive(on);
  };
  const auto of = [](const auto& view) { return view ? &view->GetObject() : nullptr; };
  show(of(resourceView), part == Part::Resource);
  // The item view stands in for resources in templates that have no resource view.
  show(of(itemView), part == Part::Item || (part == Part::Resource && !resourceView));
  show(of(equipView), part == Part::Equip);
  show(of(cardView), part == Part::Card);
  show(of(TalentBg), part == Part::Hero);
  show(of(heroView), part == Part::Hero);
  show(randomSeal.Get(), part == Part::RandomSeal);
}

// Starts blank, and each case checks its length, view and table row before it switches a part on.
// So a tuple that is empty, too short or of an unknown kind leaves the cell blank: an item needs
// three values, and one with just kind and id shows nothing.
void GiftView::ShowGift(RewardTuple reward) {
  ShowOnly(Part::None);
  const auto has = [&](size_t length) { return reward.size() >= length; };
  if (!has(1)) return;
  switch (reward[0]) {
    case reward::kResource:
      if (!has(3) || !tables::ResourceTypeInfo::mapInfo.Contains(reward[1])) return;
      if (!resourceView && !itemView) return;
      ShowOnly(Part::Resource);
      return Resources().ShowResource(reward[1], reward[2]);
    case reward::kItem:
      if (!has(3) || !itemView || !tables::ItemInfo::mapInfo.Contains(reward[1])) return;
      ShowOnly(Part::Item);
      return itemView->ShowItem(reward[1], int64_t{reward[2]});
    case reward::kEquipment:
      return ShowEquip(reward);
    case reward::kGem:
      if (!has(3) || !itemView || !tables::GemInfo::mapInfo.Contains(reward[1])) return;
      ShowOnly(Part::Item);
      return itemView->ShowGem(reward[1], reward[2]);
    case reward::kHero:
      // The cell may have shown a certain hero before, so the general picture is put back.
      if (heroView) heroView->SetSprite(any_hero_);
      return ShowOnly(Part::Hero);
    case reward::kRandomSeal:
      return ShowOnly(Part::RandomSeal);
    case reward::kCard: {
      if (!has(3) || !cardView) return;
      // The card's hero depends on the player's kingdom; 0 means there is none to show.
      const int32_t hero = DataHelper::HeroOnCard(Player().Index().KingdomId(), reward[1]);
      if (hero == 0) return;
      ShowOnly(Part::Card);
      return cardView->Show(hero, reward[2]);
    }
    default:
      return;
  }
}

void GiftView::ShowEquip(RewardTuple reward) {
  // Five values are needed, as the calls below read up to reward[4]; they pass the value at 3
  // before the one at 2.
  const auto* row = reward.size() < 5 ? nullptr : tables::EquipInfo::mapInfo.Find(reward[1]);
  if (row == nullptr || !equipView) return;
  ShowOnly(Part::Equip);
  if (row->Type == static_cast<int32_t>(DataHelper::Slot::Seal)) {
    equipView->ShowSealOverview(reward[1], reward[3], reward[2], reward[4]);
  } else {
    equipView->ShowEquipOverview(reward[1], reward[3], reward[2], reward[4]);
  }
}

void GiftView::ShowGift(const models::ResourceCell& cell) {
  ShowOnly(Part::Resource);
  if (resourceView || itemView) Resources().ShowResource(cell.ResourceType(), cell.Quantity());
}
void GiftView::ShowGift(const models::ItemCell& cell) {
  ShowOnly(Part::Item);
  if (itemView) itemView->ShowItem(cell.ItemType(), int64_t{cell.Quantity()});
}
void GiftView::ShowGift(const models::GemCell& cell) {
  ShowOnly(Part::Item);
  if (itemView) itemView->ShowGem(cell.GemId(), cell.Quantity());
}
void GiftView::ShowGift(const models::Equip& equip) {
  ShowOnly(Part::Equip);
  if (equipView) equipView->ShowEquipOverview(equip);
}
void GiftView::ShowGift(const models::Hero& hero) {
  ShowOnly(Part::Hero);
  // A hero without a table row gets the background of talent 0.
  const auto* row = tables::HeroInfo::mapInfo.Find(hero.Id());
  // The place is square: it takes the frame of cells, not of portraits.
  if (TalentBg) TalentBg->SetSprite(GameAssets::GetHeroCardTalentBg(row ? row->Talent : 0));
  if (heroView) heroView->SetSprite(GameAssets::GetHeroAvatar(hero.Id()));
}
void GiftView::ShowGift(const models::CardCell& cell) {
  ShowOnly(Part::Card);
  if (cardView) cardView->Show(cell.HeroId(), cell.Quantity());
}

// Shows the first entry of the first kind that has any, in the order resources, items, gems,
// equipment, heroes, cards: with two items and a hero, it is the first item. An empty gift leaves
// the cell as it was.
void GiftView::ShowGift(const models::Gift& gift) {
  const auto first = [this](const auto& entries) {
    if (entries.empty()) return false;
    ShowGift((*entries.begin()).value);
    return true;
  };
  if (first(gift.Resources()) || first(gift.Items()) || first(gift.Gems()) ||
      first(gift.Equips())) {
    return;
  }
  if (!gift.Heroes().empty()) return ShowGift(gift.Heroes()[0]);
  first(gift.Cards());
}

// While the tip is up, a further hold is ignored. Before that, a new hold replaces the name and
// starts the time again.
void GiftItemTipController::OnHoldBegin(const std::string& name) {
  if (showing_) return;
  HoldingEquipName->SetText(name);
  holding_ = true;
  held_ = 0;
}

void GiftItemTipController::OnHoldEnd() {
  holding_ = showing_ = false;
  Tip->SetActive(false);
}

void GiftItemTipController::OnFrame() {
  if (!holding_ || showing_) return;
  held_ += clocks::FrameSeconds();
  if (held_ < kHoldBeforeTip) return;
  showing_ = true;
  // Lets go of the pending clicks, so that lifting the finger after reading the tip doesn't also
  // press what lies under it.
  ui::Pointers::Instance().ForgetClicks();
  Tip->SetActive(true);
  // The row is laid out now because KeepInSight needs the size that fits the new name.
  if (auto* row = Tip->Get<ui::LayoutGroup>()) row->SettleNow();
  const ui::Camera* camera = GameUI::Instance().CameraUI();
  const Vec2 finger = ui::Input::Instance().PointerPosition();
  if (camera != nullptr) Tip->Place().SetWorldPosition(camera->ToWorld(finger));
  KeepInSight();
}

// Works in positions counted from the middle of this object. With a width of 1000 and a tip from
// -100 to 100, x stays within -400 and 400, so 450 becomes 400. Vertically only the upper edge is
// a limit. The tip must not be wider than the object, or the bounds of std::clamp would cross.
void GiftItemTipController::KeepInSight() {
  Transform& tip = Tip->Place();
  const Vec2 room = GetObject().Place().Size() / 2;
  const Rect own = tip.LocalRect();
  const Vec2 at = tip.AnchoredPosition();
  tip.SetAnchoredPosition({std::clamp(at.x, -room.x - own.x, room.x - own.x - own.w),
                           std::min(at.y, room.y - own.y - own.h)});
}

void GiftItemTipView::SetGift(const std::string& name, const std::string& held) {
  // The tip can say more than the caption; without a text of its own it repeats the name.
  GiftName = held.empty() ? name : held;
  if (caption) caption->SetText(name);
}
void GiftItemTipView::OnHoldBegin() {
  held_ = true;
  GameUI::Instance().tipController->OnHoldBegin(GiftName);
}
void GiftItemTipView::OnHoldEnd() {
  // Only a view whose own hold has begun may end it, or it would hide a tip that belongs to
  // another. GameUI may already be gone when the end arrives.
  if (!std::exchange(held_, false) || !GameUI::Exists()) return;
  GameUI::Instance().tipController->OnHoldEnd();
}
