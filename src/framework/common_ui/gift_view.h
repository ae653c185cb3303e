#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/reward_views.h"
#include "models/forward/heroes.h"
#include "models/forward/inventory.h"
#include "models/forward/mail.h"
#include "models/forward/player.h"

// A reward as tables and lists write it: its kind, then what the kind needs.
//   1 resource, quantity       2 item, quantity     3 equipment, quality, level, stars
//   5 gem, quantity            6 a hero             3 seal, quality, level, enchantment
//   10 a random seal           11 hero by sub id, number of cards
using RewardTuple = std::span<const int32_t>;

// One reward, whatever it is: shows that of its views which fits. A template leaves out those that
// it has no use for.
class GiftView : public Component {
 public:
  // What can't be shown leaves the place empty.
  void ShowGift(RewardTuple reward);
  void ShowGift(const models::ResourceCell& cell);
  void ShowGift(const models::ItemCell& cell);
  void ShowGift(const models::GemCell& cell);
  void ShowGift(const models::Equip& equip);
  void ShowGift(const models::Hero& hero);
  void ShowGift(const models::CardCell& cell);
  void ShowGift(const models::Gift& gift);  // the first entry; an empty gift changes nothing

  Maybe<ItemView> resourceView, itemView;
  Maybe<EquipCell> equipView;
  Maybe<HeroCardView> cardView;
  Maybe<ui::Image> TalentBg, heroView;
  Maybe<Object> randomSeal;

  void OnCreated() override;

 private:
  enum class Part { None, Resource, Item, Equip, Hero, Card, RandomSeal };
  void ShowOnly(Part part);
  void ShowEquip(RewardTuple reward);
  ItemView& Resources() { return resourceView ? *resourceView : *itemView; }

  const draw::Sprite* any_hero_ = nullptr;  // what the template shows for a hero that is not named
};

// Says what a reward is while a finger rests on its picture. The sheet below all screens has one.
class GiftItemTipController : public Component {
 public:
  void OnHoldBegin(const std::string& name);
  void OnHoldEnd();
  bool IsShowing() const { return showing_; }

  Ref<Object> Tip;
  Ref<ui::Label> HoldingEquipName;

  void OnFrame() override;

 private:
  void KeepInSight();

  bool holding_ = false;
  bool showing_ = false;
  float held_ = 0;
};

// Tells a reward's name while a finger rests on its picture, which has
// `+ EventTrigger down=OnHoldBegin() up=OnHoldEnd()`.
class GiftItemTipView : public Component {
 public:
  void SetGift(const std::string& name, const std::string& held = "");
  void OnHoldBegin();
  void OnHoldEnd();
  void OnDisabled() override { OnHoldEnd(); }  // its screen may close under the finger

  Maybe<ui::Label> caption;  // the name, where there is room for it
  std::string GiftName;

 private:
  bool held_ = false;
};
