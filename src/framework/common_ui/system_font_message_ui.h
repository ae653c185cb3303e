#pragma once

#include "framework/common_ui/message_ui.h"

// Messages in whatever letters a person may use: names and words from outside, in any script. They
// don't close by the back key.
class Message_SystemFontUI : public MessageUI {
 public:
  void Show(const std::string& title, const std::string& message);
  bool OnBackKey() override { return false; }
};

class MessageAction_SystemFontUI : public MessageActionUI {
 public:
  bool OnBackKey() override { return false; }
};
