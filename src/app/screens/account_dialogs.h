#pragma once

#include <functional>
#include <string>

#include "data/player_settings.h"
#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "platform/ui/input_field.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"

// The small dialogs behind the settings. What a server refuses leaves them open, as they were.

class UpdatePlayerInfoUI : public UIController {
 public:
  void Show(std::function<void()> onClose);
  void Confirm();

  Ref<ui::InputField> _nameInput, _idInput, _phoneInput, _emailInput;
};

// Both want a word typed, so that nobody does it by a slip.
class ResetAccountUI : public UIController {
 public:
  void Show(std::function<void(const std::string&)> onConfirm, std::function<void()> onClose);
  void Confirm();

  Ref<ui::InputField> inputConfirm;
  Ref<ItemView> costReset;
  Ref<Object> objFree;

 private:
  std::function<void(const std::string&)> _onConfirm;
};

class DeleteAccountUI : public UIController {
 public:
  void Show(std::function<void(const std::string&)> onConfirm, std::function<void()> onClose);
  void Confirm();

  Ref<ui::InputField> inputConfirm;

 private:
  std::function<void(const std::string&)> _onConfirm;
};

// Which reminders the player wants while the game is away.
class NotiSettingsUI : public UIController {
 public:
  void Show(NotiSettings& settings, std::function<void()> onClose);
  void ToggleValueChanged(ui::Toggle& toggle);

  Ref<ui::Toggle> _toggleUpgrade, _toggleResearch, _toggleRecruitSoldier, _toggleRecruitTicket,
      _togglePatrol, _toggleDelayQuest, _toggleSaleOff, _toggleArena, _toggleTDC, _toggleColoa,
      _toggleChieuHien;

 private:
  NotiSettings* _settings = nullptr;  // the player's own
};
