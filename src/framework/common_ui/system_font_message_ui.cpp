/*
 * Puts the title in capitals before the base dialog shows it; the message stays unchanged.
 */
#include "framework/common_ui/system_font_message_ui.h"

#include "platform/text/unicode.h"
#include "platform/view/bind.h"

UI_BIND(Message_SystemFontUI)
UI_BIND(MessageAction_SystemFontUI)

void Message_SystemFontUI::Show(const std::string& title, const std::string& message) {
  MessageUI::Show(text::Upper(title), message);
}
