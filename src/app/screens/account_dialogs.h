#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "platform/ui/input_field.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"

class GameFlow;

// The small dialogs behind the settings. What a server refuses leaves them open, as they were.

// Leads out of the castle to the very beginning, and calls `leave` on the way.
void StartAnew(void (GameFlow::*leave)());

class UpdatePlayerInfoUI : public UIController {
 public:
  void Show() override;
  void Confirm();
  bool HoldsWork() const override { return true; }

  Ref<ui::InputField> _nameInput, _idInput, _phoneInput, _emailInput;
};

// A word has to be typed, so that nobody resets his account by a slip. The server judges it.
class ResetAccountUI : public UIController {
 public:
  void Show() override;
  void Confirm();
  bool EndsLogin() const override { return true; }

  Ref<ui::Label> wordNeeded;
  Ref<ui::InputField> inputConfirm;
  Ref<ItemView> costReset;
  Ref<Object> objFree;
};

class DeleteAccountUI : public UIController {
 public:
  void Show() override;
  void Confirm();
  bool EndsLogin() const override { return true; }

  Ref<ui::Label> wordNeeded;
  Ref<ui::InputField> inputConfirm;
};

// Which reminders the player wants while the game is away.
class NotiSettingsUI : public UIController {
 public:
  void Show() override;
  void ToggleValueChanged(ui::Toggle& toggle);

  Ref<ui::Toggle> _toggleUpgrade, _toggleResearch, _toggleRecruitSoldier, _toggleRecruitTicket,
      _togglePatrol, _toggleDelayQuest, _toggleSaleOff, _toggleArena, _toggleTDC, _toggleColoa,
      _toggleChieuHien;
};
