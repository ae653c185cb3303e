/*
 * Shows the dialog through its DialogAnim, which takes over the closing callback.
 */
#include "framework/common_ui/plain_dialog_ui.h"

#include "framework/common_ui/dialog_anim.h"
#include "platform/view/bind.h"

UI_BIND(PlainDialogUI)

void PlainDialogUI::Show(std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
}
