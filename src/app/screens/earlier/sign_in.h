/*
 * Declares the sign-in screen, the server list and the role form, which know nothing of the
 * network and hand each choice to a std::function. Each has to be given its callbacks by Init,
 * ShowServerList or Show before its buttons have an effect, since an empty one is skipped.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/settings.h"
#include "framework/ui_controller.h"
#include "models/forward/player.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/image.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"

// Server, role and account on one screen. This screen and the two below open from code alone.
class LoginUI : public UIController {
 public:
  using OnServer = std::function<void(const std::string& serverId)>;
  // All five share one type, so a swapped pair still compiles. Facebook comes before Google here,
  // unlike in the fields below.
  void Init(OnServer onPlay, OnServer onPlayDevice, OnServer onPlayFB, OnServer onPlayGoogle,
            OnServer onPlayApple);
  void ShowWaiting();
  // Takes its own copy of the list, because Report looks up ids in it at each later press.
  void SetServerList(int selectedIdx, std::vector<ClientSettings::ServerConfig> serverList);
  void SetSelectedServer(const std::string& serverName);
  void ShowRole(const models::Index& role);

  void PlayGame() { Report(_onPlay); }
  void CreateByDeviceId() { Report(_onPlayDevice); }
  void CreateByGoogle();
  void CreateByFacebook();
  void CreateByApple() { Report(_onPlayApple); }
  void ShowChangeAccount();
  void CloseChangeAccount();
  void ShowPrivacy();
  void ShowPolicy();

  Ref<ui::Label> Version, roleName, selectedServerName;
  Ref<ui::Image> TalentBg, warlord;
  Ref<Object> GroupContent, GroupChangeAccount, BtnCloseChangeAccount;
  Ref<ui::DropDown> DropdownServers;

 protected:
  void OnUIRefresh() override;

 private:
  // Calls the callback with the id of the server now in the dropdown; does nothing if there is
  // none.
  void Report(const OnServer& to) const;

  std::vector<ClientSettings::ServerConfig> _serverList;
  OnServer _onPlay, _onPlayDevice, _onPlayGoogle, _onPlayFB, _onPlayApple;
};

// A list of servers, one of them switched on.
class SelectServerUI : public UIController {
 public:
  void ShowServerList(int selectedIdx, const std::vector<ClientSettings::ServerConfig>& serverList,
                      std::function<void(int)> onConfirm);
  void Confirm();

  Ref<ui::Toggle> sample;

 private:
  std::vector<Ref<ui::Toggle>> _activeOptions;
  std::function<void(int)> _onConfirm;
};

// A role's name and kingdom.
class CreateRoleUI : public UIController {
 public:
  using OnCreateRole = std::function<void(const std::string& name, int kingdomId)>;
  // The kingdom's id is passed on, not its place in the dropdown.
  void Show(OnCreateRole onCreateRole);
  void Confirm();

  Ref<ui::InputField> roleName;
  Ref<ui::DropDown> kingdomDropdown;

 private:
  OnCreateRole _onCreateRole;
};
