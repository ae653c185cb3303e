#include "session/client_update.h"

#include "data/settings.h"
#include "framework/common_ui/game_ui.h"
#include "platform/device/device.h"
#include "protocol/wire/link.h"

void ShowUpdateClient(std::function<void(UIController&)> onShown) {
  GameUI::Instance().ShowMessageAction(
      "NEW VERSION!!", "Please update to new version!!!",
      [onShown = std::move(onShown)](MessageActionUI& dialog) {
        dialog.SetNameActions({"UPDATE NOW"});
        dialog.SetNameCancel("SKIP");
        if (onShown) onShown(dialog);
      },
      [](MessageActionUI& dialog, int) {
        Device::Instance().browser->Open(ClientSettings::Instance().StoreURL());
        dialog.Cancel();
      });
}

void RequireClientUpdate() {
  GameUI::Instance().ShowNetError(
      "UPDATE CLIENT!!", wire::NET_ERROR_CLIENT, "Please update to new version!!", [] {
        Device::Instance().browser->Open(ClientSettings::Instance().StoreURL());
        RequireClientUpdate();  // who comes back without it finds nothing else to do here
      });
}
