#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/screens/character_info_view.h"
#include "data/settings.h"
#include "framework/ui_controller.h"
#include "models/forward/player.h"
#include "platform/ui/drop_down.h"
#include "platform/view/bind.h"
#include "protocol/sync/sync_object.h"

// The account's characters by game server, for those who have a choice.
class SelectCharacterUI : public UIController {
 public:
  using Characters = std::vector<Shared<const models::Character>>;

  void SetServerList(int selectedIdx, std::vector<ClientSettings::ServerConfig> serverList);
  void SetCharacters(const Characters& characters);
  void RefreshSelectedServer();
  void Show() override;

  // The row's place in the list of its server; -1 for a new character.
  std::function<void(const std::string& serverId, int index)> OnSelectCharacter;
  std::function<void()> OnChangeAccount;

  void SelectCharacter(CharacterInfoView& row);
  void CreateNewChar();
  void ChangeAccount();
  void ShowPrivacy();
  void ShowPolicy();
  void OnDropdownValueChanged() { RefreshSelectedServer(); }

  Refs<CharacterInfoView> _characterViews;
  Ref<ui::DropDown> _dropdownServers;
  Ref<Object> _btnCreateNewCharacter;
  Ref<ui::Label> Version;

 private:
  std::string WhatIsOn(const ClientSettings::ServerConfig& server) const;
  const ClientSettings::ServerConfig* Selected() const;

  std::vector<ClientSettings::ServerConfig> _serverList;
  std::map<std::string, Characters> _characters;  // by server
};
