#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/reward_strip.h"
#include "framework/ui_controller.h"
#include "models/forward/mail.h"

// Who leads a force of the campaign, how strong it is, and what it costs to attack it.
class NPCForceInfoUI : public UIController {
 public:
  enum State { NotReached = -1, Current, Beaten };
  void Show(int32_t castleId, int place, State state);  // `place`: on the castle's road
  void Attack();

  Ref<ui::Image> LeaderImage;
  Ref<ui::Label> LeaderName, NumHeroes, Soldiers, Power, turnsHeld, status;
  Ref<Object> turnsLeft;
  Ref<ItemView> cost;
  Ref<GrayscaleButton> btnAttack;

 private:
  int32_t castle_ = 0;
  int place_ = 0;
};

// What lies in a chest of the campaign.
class CampaignChestUI : public UIController {
 public:
  enum State { Closed, Ready, Opened };
  void Show(int32_t castleId, int chest, const Shared<const models::Gift>& gift, int32_t state);
  void Confirm();

  Ref<RewardStrip> rewards;
  Ref<GrayscaleButton> btnConfirm;
  Ref<ui::Label> status;

 private:
  int32_t castle_ = 0;
  int chest_ = 0;
};
