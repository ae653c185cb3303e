#include "app/screens/account_dialogs.h"

#include "calls/account.h"
#include "data/player/player_model.h"
#include "data/player_settings.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/dialogs.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "texts/common.h"
#include "texts/launch.h"

UI_BIND(UpdatePlayerInfoUI, _nameInput, _idInput, _phoneInput, _emailInput, Confirm)
UI_BIND(ResetAccountUI, inputConfirm, costReset, objFree, Confirm)
UI_BIND(DeleteAccountUI, inputConfirm, Confirm)
UI_BIND(NotiSettingsUI, _toggleUpgrade, _toggleResearch, _toggleRecruitSoldier,
        _toggleRecruitTicket, _togglePatrol, _toggleDelayQuest, _toggleSaleOff, _toggleArena,
        _toggleTDC, _toggleColoa, _toggleChieuHien, ToggleValueChanged)

void UpdatePlayerInfoUI::Show(std::function<void()> onClose) {
  const models::Game& game = Player().Game();
  _nameInput->SetValue(game.AccName());
  _idInput->SetValue(game.AccCccd());
  _phoneInput->SetValue(game.AccPhone());
  _emailInput->SetValue(game.AccEmail());
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
}

void UpdatePlayerInfoUI::Confirm() {
  if (_nameInput->Value().empty() || _emailInput->Value().empty()) {
    return ShowMessage(texts::Notice(), texts::NameAndEmailNeeded());
  }
  NET_UpdateAccInfo(_nameInput->Value(), _idInput->Value(), _phoneInput->Value(),
                    _emailInput->Value(), WhileAlive(this, [this](bool success) {
                      if (success) Close();
                    }));
}

void ResetAccountUI::Show(std::function<void(const std::string&)> onConfirm,
                          std::function<void()> onClose) {
  constexpr int32_t kResetPrice = 1;
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onConfirm = std::move(onConfirm);
  const PlayerModel& player = Player();
  const int32_t price = stock::GetPrice(kResetPrice, player);
  objFree->SetActive(price == 0);
  costReset->GetObject().SetActive(price != 0);
  if (price != 0) costReset->ShowResourceCost(resource::kCash, price, player.Game().Cash());
}

void ResetAccountUI::Confirm() {
  _onConfirm(inputConfirm->Value());
}

void DeleteAccountUI::Show(std::function<void(const std::string&)> onConfirm,
                           std::function<void()> onClose) {
  _onConfirm = std::move(onConfirm);
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
}

void DeleteAccountUI::Confirm() {
  _onConfirm(inputConfirm->Value());
}

namespace {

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

void NotiSettingsUI::Show(NotiSettings& settings, std::function<void()> onClose) {
  _settings = &settings;
  for (const Switch& each : kSwitches) (this->*each.toggle)->SetOnSilently(settings.*each.on);
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
}

void NotiSettingsUI::ToggleValueChanged(ui::Toggle& toggle) {
  for (const Switch& each : kSwitches) {
    if ((this->*each.toggle).Get() == &toggle) _settings->*each.on = toggle.IsOn();
  }
}
