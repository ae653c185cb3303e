/*
 * Lets the player pick a server and then a character on it, or ask for a new one. SetServerList
 * comes first and makes an empty group for each server; SetCharacters sorts the characters into
 * those groups and rewrites the dropdown's entries. RefreshSelectedServer then fills the rows,
 * again at each change of the dropdown. A choice leaves through OnSelectCharacter as a server id
 * and an index.
 */
#include "app/screens/select_character_ui.h"

#include "app/screens/launch_pages.h"
#include "framework/common_ui/dialog_anim.h"
#include "models/player.h"
#include "texts/launch.h"

UI_BIND(SelectCharacterUI, _characterViews, _dropdownServers, _btnCreateNewCharacter, Version,
        SelectCharacter, CreateNewChar, ChangeAccount, ShowPrivacy, ShowPolicy,
        OnDropdownValueChanged)

void SelectCharacterUI::SetServerList(int selectedIdx,
                                      std::vector<ClientSettings::ServerConfig> serverList) {
  _serverList = std::move(serverList);
  _characters.clear();
  std::vector<std::string> names;
  for (const auto& server : _serverList) {
    // The bare lookup creates an empty group, so that at() in WhatIsOn finds one for each listed
    // server, even without characters.
    _characters[server.ServerId];
    names.push_back(server.ServerName);
  }
  _dropdownServers->SetEntries(std::move(names));
  _dropdownServers->SetValueSilently(std::max(selectedIdx, 0));
}

void SelectCharacterUI::SetCharacters(const Characters& characters) {
  for (const auto& character : characters) {
    // Characters of a server that is not listed are dropped. The others are added to what the
    // group holds, and only SetServerList empties it.
    const auto server = _characters.find(character->ServerId());
    if (server != _characters.end()) server->second.push_back(character);
  }
  std::vector<std::string> entries;
  entries.reserve(_serverList.size());
  for (const auto& server : _serverList) entries.push_back(WhatIsOn(server));
  _dropdownServers->SetEntries(std::move(entries));
  RefreshSelectedServer();
}

// Who plays there, or that nobody can.
std::string SelectCharacterUI::WhatIsOn(const ClientSettings::ServerConfig& server) const {
  const Characters& here = _characters.at(server.ServerId);
  // Closed comes first: a server with a nonzero status is shown as closed even if the player has a
  // character there.
  if (server.Status != 0) return texts::ServerClosed(server.ServerName);
  if (here.empty()) return texts::ServerWithoutCastle(server.ServerName);
  return texts::ServerWithCastle(server.ServerName, here.front()->CharacterName());
}

const ClientSettings::ServerConfig* SelectCharacterUI::Selected() const {
  const auto at = static_cast<size_t>(_dropdownServers->Value());
  return at < _serverList.size() ? &_serverList[at] : nullptr;
}

void SelectCharacterUI::RefreshSelectedServer() {
  const auto* server = Selected();
  // One arm is a temporary, so the result is a copy of the group, kept alive by the reference
  // until the method ends.
  const Characters& here = server ? _characters[server->ServerId] : Characters();
  for (int i = 0; i < _characterViews.Count(); ++i) {
    const bool shown = static_cast<size_t>(i) < here.size();
    _characterViews[i]->SetShown(shown);
    if (!shown) continue;
    const models::Character& who = *here[static_cast<size_t>(i)];
    // The row remembers i as its Index, which SelectCharacter later reports.
    _characterViews[i]->Show(i, who.WarlordId(), who.CharacterName(), who.CharacterId(),
                             who.KingdomLevel());
  }
  // A new character is offered only where the server has none yet.
  _btnCreateNewCharacter->SetActive(here.empty());
  FitBoard(*this);
}

void SelectCharacterUI::Show() {
  Version->SetText(launch_pages::VersionLine());
  launch_pages::HideDeadLinks(GetObject());
}

void SelectCharacterUI::SelectCharacter(CharacterInfoView& row) {
  if (OnSelectCharacter && Selected()) OnSelectCharacter(Selected()->ServerId, row.Index);
}

void SelectCharacterUI::CreateNewChar() {
  // An index of -1 asks for a new character.
  if (OnSelectCharacter && Selected()) OnSelectCharacter(Selected()->ServerId, -1);
}

void SelectCharacterUI::ChangeAccount() {
  if (OnChangeAccount) OnChangeAccount();
}

void SelectCharacterUI::ShowPrivacy() {
  launch_pages::ShowPrivacy();
}

void SelectCharacterUI::ShowPolicy() {
  launch_pages::ShowPolicy();
}
