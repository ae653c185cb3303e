#include "framework/common_ui/system_font_message_ui.h"

#include "platform/view/bind.h"

UI_BIND(Message_SystemFontUI)
UI_BIND(MessageAction_SystemFontUI)
