/*
 * Puts a newer build before the player, either as a question he may skip or as an error box that
 * keeps coming back; both lead to the store page through the device's browser.
 */
#include "session/client_update.h"

#include "data/settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "platform/device/device.h"
#include "protocol/wire/link.h"

void ShowUpdateClient(const Watched* login, std::function<void()> then) {
  Ask({.title = "NEW VERSION!!",
       .message = "Please update to new version!!!",
       .yes = "UPDATE NOW",
       .no = "SKIP",
       .closed = std::move(then),
       .asker = login},
      [] { Device::Instance().browser->Open(ClientSettings::Instance().StoreURL()); });
}

void RequireClientUpdate() {
  // Its callback ends by showing the same box again, so nothing here leads past it.
  GameUI::Instance().ShowNetError(
      "UPDATE CLIENT!!", wire::NET_ERROR_CLIENT, "Please update to new version!!", [] {
        Device::Instance().browser->Open(ClientSettings::Instance().StoreURL());
        RequireClientUpdate();  // who comes back without it finds nothing else to do here
      });
}
