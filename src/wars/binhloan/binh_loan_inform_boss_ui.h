#pragma once

#include <cstdint>

#include "framework/ui_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Tells that the rebels' chief may be called to battle: once across the screen, when that
// interrupts nothing, then by a small seal, which hides behind windows.
class BinhLoanInformBossUI : public UIController {
 public:
  // The chief may be called until `expiredAt`. Nothing is told while the opening story plays.
  static void Announce(int64_t expiredAt);
  void Show(int64_t expiredAt);
  void DoInform();
  void DrawBack();

  Refs<ui::Label> timerText;
  Ref<ui::Image> news;
  Ref<Object> seal;
  // Where the news ends, from the screen's upper edge; 0 while none is told.
  static float NewsReachTo();
  static inline bool seal_gives_way = false;  // the castle has something else to show there
  bool OnBackKey() override;                  // closes the news; the seal ignores the key

 protected:
  void OnUIRefresh() override;

 private:
  void TellNews();
  void Draw();

  int64_t expired_at_ = 0;
  int64_t fight_before_ = 0;  // a change means that somebody has called the chief
  int64_t second_ = 0;
  double drawn_back_at_ = 0;
  bool is_new_ = false;
};
