/*
 * Fills the settings dialogs from the player's data and acts on what is confirmed there. Resetting
 * and deleting an account send the typed word, and on success go by LeaveLogin and StartAnew to
 * GameFlow::DropLogin, which ends play and sets up the network without the old login. The reminder
 * switches send no request from here: they read and write the player's settings through one table.
 */
#include "app/screens/account_dialogs.h"

#include "app/game_flow.h"
#include "calls/account.h"
#include "data/player/player.h"
#include "data/player_settings.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/dialogs.h"
#include "models/player.h"
#include "session/sound/scene_sound.h"
#include "texts/common.h"
#include "texts/launch.h"

UI_BIND(UpdatePlayerInfoUI, _nameInput, _idInput, _phoneInput, _emailInput, Confirm)
UI_BIND(ResetAccountUI, wordNeeded, inputConfirm, costReset, objFree, Confirm)
UI_BIND(DeleteAccountUI, wordNeeded, inputConfirm, Confirm)
UI_BIND(NotiSettingsUI, _toggleUpgrade, _toggleResearch, _toggleRecruitSoldier,
        _toggleRecruitTicket, _togglePatrol, _toggleDelayQuest, _toggleSaleOff, _toggleArena,
        _toggleTDC, _toggleColoa, _toggleChieuHien, ToggleValueChanged)

void StartAnew(void (GameFlow::*leave)()) {
  GameFlow::Instance().Net().HangUp("User relogin!");  // what it still told would be lost
  SceneSound::Instance().FadeOutSound();
  // `leave` is handed on as a callback instead of being called here, and is applied to the
  // GameFlow found when it runs.
  GameFlow::Instance().HomeShowGameState(GameFlow::Init, nullptr, false,
                                         [leave] { (GameFlow::Instance().*leave)(); });
}

void UpdatePlayerInfoUI::Show() {
  const models::Game& game = Player().Game();
  _nameInput->SetValue(game.AccName());
  _idInput->SetValue(game.AccCccd());
  _phoneInput->SetValue(game.AccPhone());
  _emailInput->SetValue(game.AccEmail());
}

void UpdatePlayerInfoUI::Confirm() {
  // Only name and email are required; the id and phone number may go out empty.
  if (_nameInput->Value().empty() || _emailInput->Value().empty()) {
    return ShowMessage(texts::Notice(), texts::NameAndEmailNeeded());
  }
  NET_UpdateAccInfo(_nameInput->Value(), _idInput->Value(), _phoneInput->Value(),
                    _emailInput->Value(), CloseOnSuccess(*this));
}

namespace {

// Names an entry for stock::GetPrice; it isn't the amount to pay.
constexpr int32_t kResetPrice = 1;

// Shared by reset and deletion. `held` is never read: it is captured so that what Await returned
// lives as long as the callback does. A refusal does nothing here, which leaves the dialog open
// for another try.
auto LeaveLogin(UIController& dialog) {
  return [held = lost_answers::Await(&dialog)](bool success) {
    if (success) StartAnew(&GameFlow::DropLogin);
  };
}

}  // namespace

void ResetAccountUI::Show() {
  const PlayerState& player = Player();
  const int32_t price = stock::GetPrice(kResetPrice, player);
  wordNeeded->SetText(texts::AccountWordNeeded());
  // Just one of the two is shown: a price of 0 shows `objFree`, a price of 20 shows the cost
  // beside the player's cash.
  objFree->SetActive(price == 0);
  costReset->SetShown(price != 0);
  if (price != 0) costReset->ShowResourceCost(resource::kCash, price, player.Game().Cash());
}

void ResetAccountUI::Confirm() {
  // The price is worked out again instead of being kept from Show, so the request carries the one
  // that holds at this moment. The word is sent as typed, apart from trimming, without being
  // compared here.
  NET_ResetAccount(inputConfirm->Trimmed(), stock::GetPrice(kResetPrice), LeaveLogin(*this));
}

void DeleteAccountUI::Show() {
  wordNeeded->SetText(texts::AccountWordNeeded());
}

void DeleteAccountUI::Confirm() {
  NET_DeleteAccount(inputConfirm->Trimmed(), LeaveLogin(*this));
}

namespace {

// Pairs a toggle with its setting by member pointers, so that Show and ToggleValueChanged go
// through the same list. A new reminder needs its pair in kSwitches, or its toggle is neither
// filled in nor stored.
struct Switch {
  Ref<ui::Toggle> NotiSettingsUI::* toggle;
  bool NotiSettings::* on;
};
constexpr Switch kSwitches[] = {
    {&NotiSettingsUI::_toggleUpgrade, &NotiSettings::Upgrade},
    {&NotiSettingsUI::_toggleResearch, &NotiSettings::Research},
    {&NotiSettingsUI::_toggleRecruitSoldier, &NotiSettings::RecruitSoldier},
    {&NotiSettingsUI::_toggleRecruitTicket, &NotiSettings::RecruitTicket},
    {&NotiSettingsUI::_togglePatrol, &NotiSettings::Patrol},
    {&NotiSettingsUI::_toggleDelayQuest, &NotiSettings::DelayQuest},
    {&NotiSettingsUI::_toggleSaleOff, &NotiSettings::SaleOff},
    {&NotiSettingsUI::_toggleArena, &NotiSettings::Arena},
    {&NotiSettingsUI::_toggleTDC, &NotiSettings::TDC},
    {&NotiSettingsUI::_toggleColoa, &NotiSettings::Coloa},
    {&NotiSettingsUI::_toggleChieuHien, &NotiSettings::ChieuHien}};

}  // namespace

void NotiSettingsUI::Show() {
  const NotiSettings& settings = PlayerSettings::Notifications();
  // Set silently, so that filling in the dialog isn't taken for the player's own change.
  for (const Switch& each : kSwitches) (this->*each.toggle)->SetOnSilently(settings.*each.on);
}

// One handler serves all the toggles. It finds the pair by comparing addresses and writes that one
// setting, leaving the others alone.
void NotiSettingsUI::ToggleValueChanged(ui::Toggle& toggle) {
  for (const Switch& each : kSwitches) {
    if ((this->*each.toggle).Get() == &toggle)
      PlayerSettings::Notifications().*each.on = toggle.IsOn();
  }
}
