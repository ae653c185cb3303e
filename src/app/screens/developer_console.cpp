#include "app/screens/developer_console.h"

#include "calls/account.h"
#include "data/settings.h"
#include "framework/common_ui/game_ui.h"
#include "platform/core/while_alive.h"
#include "platform/core/world.h"
#include "platform/view/templates.h"

UI_BIND(DeveloperConsole, command, line, showLabel, Send, ShowOrHide, Close)

void DeveloperConsole::Open() {
  if (!GameSettings::Instance().CheatEnable || !GameUI::Exists()) return;
  if (World::Instance().Find<DeveloperConsole>() != nullptr) return;
  const auto& layers = GameUI::Instance().UILayers();
  view::Instantiate<DeveloperConsole>("UI/DeveloperConsole",
                                      *layers[GameUI::UI_LAYER_POPUP]->Parent());
}

// A refused line stays to be mended.
void DeveloperConsole::Send() {
  NET_Cheat(command->Value(), WhileAlive(this, [this](bool success) {
              if (success) command->SetValue("");
            }));
}

void DeveloperConsole::ShowOrHide() {
  const bool show = !line->IsActiveSelf();
  line->SetActive(show);
  showLabel->SetText(show ? "Hide" : "Show");
}

void DeveloperConsole::Close() {
  GetObject().Destroy();
}
