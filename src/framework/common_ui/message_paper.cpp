/*
 * Fits a message's board to its text: the scrolled text gets its full height, FitBoard sizes the
 * board, and the result is then raised, cut or scaled to the limits.
 */
#include "framework/common_ui/message_paper.h"

#include <algorithm>

#include "framework/common_ui/dialog_anim.h"
#include "platform/core/object.h"
#include "platform/ui/layout.h"
#include "platform/ui/screen.h"
#include "platform/ui/scroll_view.h"

void FitMessage(const UIController& dialog) {
  constexpr float kLeast = 88, kAround = 100;
  const float most = ui::Screen::Instance().units.y - kAround;
  auto* scroll = dialog.GetObject().GetBelow<ui::ScrollView>();
  if (scroll != nullptr) {
    // The layout must settle before its height is read.
    scroll->Content().Get<ui::LayoutGroup>()->SettleNow();
    scroll->GetObject().Place().SetHeight(scroll->Content().Place().Height());
  }
  FitBoard(dialog);
  Object* frame = dialog.GetObject().FindBelow("frame");
  const Object* body = frame ? frame->FindBelow("body") : nullptr;
  if (body == nullptr) return;
  Transform& board = frame->Place();
  // A body 60 high lacks 28, which the board gains.
  const float missing = kLeast - body->Place().Size().y;
  if (missing > 0) board.SetSize(board.Size() + Vec2{0, missing});
  const float over = board.Height() - most;
  if (scroll != nullptr && over > 0) {  // a text to read keeps its size
    Transform& text = scroll->GetObject().Place();
    text.SetHeight(text.Height() - over);
    board.SetSize(board.Size() - Vec2{0, over});
  }
  // Without a scroll view, a board of 1200 where 900 fit is drawn at 0.75; nothing is enlarged.
  board.SetScale(std::min(1.0f, most / board.Height()));
}
