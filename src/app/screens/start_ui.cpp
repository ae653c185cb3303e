/*
 * Loads the title picture and logo, and tells the loading display to stand aside as long as this
 * screen is the last one in the top frame of the normal layer.
 */
#include "app/screens/start_ui.h"

#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/loading_ui.h"
#include "platform/files/files.h"
#include "platform/view/bind.h"

UI_BIND(StartUI, picture, logo)

void StartUI::OnUIStart() {
  for (const auto& [image, path] :
       {std::pair(picture, "art/title.png"), std::pair(logo, "art/logo.png")}) {
    // The lambda copies the pointer to the literal, so it does not depend on the loop's variables.
    image->SetTexture(draw::Texture::FromPng(path, [path] { return files::Read(path); }));
  }
}

void StartUI::OnFrame() {
  // Waits are shown at the side while nothing else stands there: nobody covers this picture.
  const auto& shown = GameUI::Instance().TopFrame(UIManager::UI_LAYER_NORMAL).ActiveControllers;
  GameUI::Instance().loadingUI->StandAside(!shown.empty() && shown.back().Controller.Get() == this);
}

// OnFrame sets the flag anew only while it runs, so leaving the screen either way has to clear it.
void StartUI::OnUIDeactive() {
  GameUI::Instance().loadingUI->StandAside(false);
}
void StartUI::OnUIRemoved() {
  GameUI::Instance().loadingUI->StandAside(false);
}
