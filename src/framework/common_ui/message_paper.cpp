#include "framework/common_ui/message_paper.h"

#include "framework/common_ui/dialog_anim.h"
#include "platform/core/object.h"

void FitMessage(const UIController& dialog) {
  constexpr float kLeast = 88;
  FitBoard(dialog);
  Object* frame = dialog.GetObject().FindBelow("frame");
  const Object* body = frame ? frame->FindBelow("body") : nullptr;
  if (body == nullptr) return;
  const float missing = kLeast - body->Place().Size().y;
  if (missing > 0) frame->Place().SetSize(frame->Place().Size() + Vec2{0, missing});
}
