/*
 * Puts two developer tools over the game's screens: a console that sends typed commands to the
 * server, and a frame counter. Each checks its own setting first and is then created from a
 * template under the parent of the popup layer.
 */
#include "app/screens/developer_console.h"

#include "calls/account.h"
#include "data/settings.h"
#include "framework/common_ui/game_ui.h"
#include "platform/core/clock.h"
#include "platform/core/while_alive.h"
#include "platform/core/world.h"
#include "platform/view/templates.h"

UI_BIND(DeveloperConsole, command, line, showLabel, Send, ShowOrHide, Close)
UI_BIND(FrameRate)

namespace {

// Over all screens.
Object& Top() {
  return *GameUI::Instance().UILayers()[GameUI::UI_LAYER_POPUP]->Parent();
}

}  // namespace

void DeveloperConsole::Open() {
  // GameUI has to exist before Top() is called, which reaches the layer through its instance.
  if (!GameSettings::Instance().CheatEnable || !GameUI::Exists()) return;
  if (World::Instance().Find<DeveloperConsole>() != nullptr) return;
  view::Instantiate<DeveloperConsole>("UI/DeveloperConsole", Top());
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
  // The label names what the next press will do.
  showLabel->SetText(show ? "Hide" : "Show");
}

void DeveloperConsole::Close() {
  GetObject().Destroy();
}

void FrameRate::Show() {
  if (GameSettings::Instance().ShowFPS) view::Instantiate<FrameRate>("UI/FrameRate", Top());
}

void FrameRate::OnFrame() {
  constexpr float kSpan = 0.5f;
  ++frames_;
  seconds_ += clocks::FrameSeconds();
  if (seconds_ < kSpan) return;
  // Both sums return to zero as they are read, so a rate covers its own span of at least half a
  // second: 33 frames in 0.55 seconds show 60.
  const float rate = static_cast<float>(std::exchange(frames_, 0)) / std::exchange(seconds_, 0.0f);
  GetObject().Get<ui::Label>()->SetText(std::to_string(std::lround(rate)));
}
