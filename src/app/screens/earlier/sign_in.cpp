/*
 * Runs three screens that report choices through callbacks handed to them: sign-in with a server,
 * a plain list of servers, and the naming of a new role. On the sign-in screen Init stores the
 * callbacks and hides both groups, SetServerList fills the dropdown, and ShowRole brings up the
 * role. Its sign-in buttons all go through Report, which turns the dropdown's position into a
 * server id.
 */
#include "app/screens/earlier/sign_in.h"

#include "app/screens/launch_pages.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "models/player.h"
#include "platform/ui/input.h"
#include "tables/heroes.h"
#include "tables/rules.h"

UI_BIND(LoginUI, Version, roleName, selectedServerName, TalentBg, warlord, GroupContent,
        GroupChangeAccount, BtnCloseChangeAccount, DropdownServers, PlayGame, CreateByDeviceId,
        CreateByGoogle, CreateByFacebook, CreateByApple, ShowChangeAccount, CloseChangeAccount,
        ShowPrivacy, ShowPolicy)
UI_BIND(SelectServerUI, sample, Confirm)
UI_BIND(CreateRoleUI, roleName, kingdomDropdown, Confirm)

void LoginUI::Init(OnServer onPlay, OnServer onPlayDevice, OnServer onPlayFB, OnServer onPlayGoogle,
                   OnServer onPlayApple) {
  Version->SetText(launch_pages::VersionLine());
  launch_pages::HideDeadLinks(GetObject());
  _onPlay = std::move(onPlay);
  _onPlayDevice = std::move(onPlayDevice);
  _onPlayFB = std::move(onPlayFB);
  _onPlayGoogle = std::move(onPlayGoogle);
  _onPlayApple = std::move(onPlayApple);
  ShowWaiting();
}

void LoginUI::ShowWaiting() {
  GroupContent->SetActive(false);
  GroupChangeAccount->SetActive(false);
}

void LoginUI::SetServerList(int selectedIdx, std::vector<ClientSettings::ServerConfig> serverList) {
  _serverList = std::move(serverList);
  std::vector<std::string> names;
  names.reserve(_serverList.size());
  for (const auto& server : _serverList) names.push_back(server.ServerName);
  DropdownServers->SetEntries(names);
  // With no names the clamp below would have an upper bound of -1, under its lower bound, which
  // std::clamp does not allow.
  if (names.empty()) return SetSelectedServer("");
  // An index outside the list moves to the nearest end: of three servers, -1 gives 0 and 7 gives
  // 2.
  const int first_or = std::clamp(selectedIdx, 0, static_cast<int>(names.size()) - 1);
  DropdownServers->SetValueSilently(first_or);
  SetSelectedServer(names[static_cast<size_t>(first_or)]);
}

void LoginUI::SetSelectedServer(const std::string& serverName) {
  selectedServerName->SetText(serverName);
}

void LoginUI::ShowRole(const models::Index& role) {
  GroupContent->SetActive(true);
  GroupChangeAccount->SetActive(false);
  roleName->SetText(role.UserName());
  const auto* hero = tables::HeroInfo::mapInfo.Find(role.Warlord());
  // A warlord missing from the table gets the background of talent 1.
  TalentBg->SetSprite(GameAssets::GetHeroTalentBg(hero ? hero->Talent : 1));
  warlord->SetSprite(GameAssets::GetHeroAvatar(role.Warlord()));
}

void LoginUI::Report(const OnServer& to) const {
  // A negative position turns into a huge number here, so the one comparison below refuses it as
  // well as a position past the end.
  const auto at = static_cast<size_t>(DropdownServers->Value());
  if (to && at < _serverList.size()) to(_serverList[at].ServerId);
}

void LoginUI::CreateByGoogle() {
  // The close button stays hidden after this until ShowChangeAccount shows it again.
  BtnCloseChangeAccount->SetActive(false);
  Report(_onPlayGoogle);
}

void LoginUI::CreateByFacebook() {
  BtnCloseChangeAccount->SetActive(false);
  Report(_onPlayFB);
}

void LoginUI::ShowChangeAccount() {
  BtnCloseChangeAccount->SetActive(true);
  GroupChangeAccount->SetActive(true);
}

void LoginUI::CloseChangeAccount() {
  GroupChangeAccount->SetActive(false);
}

void LoginUI::ShowPrivacy() {
  launch_pages::ShowPrivacy();
}
void LoginUI::ShowPolicy() {
  launch_pages::ShowPolicy();
}

void LoginUI::OnUIRefresh() {
  GameUI::Instance().CheckShowExitGame();
}

void SelectServerUI::ShowServerList(int selectedIdx,
                                    const std::vector<ClientSettings::ServerConfig>& serverList,
                                    std::function<void(int)> onConfirm) {
  _onConfirm = std::move(onConfirm);
  for (const auto& server : serverList) {
    // Options are cloned in the order of the servers, so an option's place in _activeOptions is
    // the index that Confirm reports.
    Object& option = sample->GetObject().Clone(*sample->GetObject().Parent());
    option.SetActive(true);
    option.FindBelow("Name")->Get<ui::Label>()->SetText(server.ServerName);
    _activeOptions.emplace_back(option.Get<ui::Toggle>());
  }
  // A negative index becomes huge in the cast and switches no option on.
  if (const auto at = static_cast<size_t>(selectedIdx); at < _activeOptions.size()) {
    _activeOptions[at]->SetOn(true);
  }
}

void SelectServerUI::Confirm() {
  // The first option that is on wins; with none on, the callback is not called.
  for (size_t i = 0; i < _activeOptions.size(); ++i) {
    if (!_activeOptions[i]->IsOn()) continue;
    if (_onConfirm) _onConfirm(static_cast<int>(i));
    return;
  }
}

void CreateRoleUI::Show(OnCreateRole onCreateRole) {
  _onCreateRole = std::move(onCreateRole);
  std::vector<std::string> kingdoms;
  for (const auto& kingdom : tables::KingdomInfo::mapInfo) {
    kingdoms.push_back(GameAssets::GetLocalizeText(kingdom.Name));
  }
  kingdomDropdown->SetEntries(std::move(kingdoms));
}

void CreateRoleUI::Confirm() {
  // The dropdown counts from 0 and kingdom ids from 1, so the first entry gives 1. This needs the
  // table to run through the ids in order without gaps.
  if (_onCreateRole) _onCreateRole(roleName->Value(), kingdomDropdown->Value() + 1);
}
