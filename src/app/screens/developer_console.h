#pragma once

#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A line to the game server for its developers, over all screens. Only where the build's settings
// switch it on.
class DeveloperConsole : public Component {
 public:
  static void Open();  // at each login; does nothing in a build for players

  void Send();
  void ShowOrHide();
  void Close();

  Ref<ui::InputField> command;
  Ref<Object> line;
  Ref<ui::Label> showLabel;
};

// How many frames a second there are, where the build's settings ask for it.
class FrameRate : public Component {
 public:
  static void Show();
  void OnFrame() override;

 private:
  int frames_ = 0;
  float seconds_ = 0;
};
