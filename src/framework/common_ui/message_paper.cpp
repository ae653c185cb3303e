#include "framework/common_ui/message_paper.h"

#include <algorithm>

#include "framework/common_ui/dialog_anim.h"
#include "platform/core/object.h"
#include "platform/ui/screen.h"

void FitMessage(const UIController& dialog) {
  constexpr float kLeast = 88, kAround = 100;
  FitBoard(dialog);
  Object* frame = dialog.GetObject().FindBelow("frame");
  const Object* body = frame ? frame->FindBelow("body") : nullptr;
  if (body == nullptr) return;
  Transform& board = frame->Place();
  const float missing = kLeast - body->Place().Size().y;
  if (missing > 0) board.SetSize(board.Size() + Vec2{0, missing});
  board.SetScale(std::min(1.0f, (ui::Screen::Instance().units.y - kAround) / board.Height()));
}
